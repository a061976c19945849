// Shows a transaction with all its details, and the buttons for what can be done with it.
import { html, render } from 'lit';
import { PRB, TRB } from '../../framework/core/bundles';
import { tellGap } from '../../framework/core/logger';
import { VFLR } from '../../framework/core/registries';
import { VYRDOWNLOADMGR } from '../../framework/core/script-sets';
import { TXN_DETAILS } from '../../framework/forms/container-constants';
import { headerOf } from '../../framework/forms/confirmation';
import { VYRFORMCONTAINER, type ContainerConfig } from '../../framework/forms/containers';
import { VFR } from '../../framework/forms/definitions';
import { askUser } from '../../framework/forms/dialogs';
import { FormManager } from '../../framework/forms/manager';
import { VYRFORMCONTAINERUTIL } from '../../framework/forms/transaction-utility';
import { agreed, ask, Refused, showFailure, text } from '../shell/ask';
import { defineForm, pick, type Row, type Step } from '../shell/form';
import { askTransaction, statusIn } from '../shell/made-with';
import { getFormContainerArray, type Opening } from '../shell/open';
import { asDescribed, asKnown, findWindow, storedIn } from '../payments/windows';
import { EARH } from '../shell/transactions';
import { verifyApprovalLimit } from './approval';
import { deedsFor, entitledTo } from './detail-buttons';
import { multitranselect } from './pre-confirmation';
import { reload, type ActivityRecord, type ActivityWidget } from './records';
import { processHandler } from './requests';
import './template-buttons';
import './activity.css';
import type { ControllerReply } from '../../framework/core/request';
import type { ActionButtonConfig } from '../../framework/forms/action-button';

const GENERIC_FORM = 'VYR_GEN_TXN_DTLS_FORM';
const LINKS_FORM = 'ACTIVITY_LINKS_FORM';
const LINKS = 'ACTIVITY_LINKS';

export const GENERIC_DETAILS: Opening = { form: GENERIC_FORM, container: TXN_DETAILS };

/** The buttons for this transaction: the bank describes all of them, and the transaction's status decides which show. */
async function buttonsFor(transaction: Row, status = '', details: Row = {}): Promise<ContainerConfig['ACTIONS']> {
  const { PRODUCT, SUB_PRODUCT, ACTION, allowed } = transaction;
  const wanted = allowed ? entitledTo(allowed, transaction) : deedsFor(transaction, status);
  // A standing instruction has codes of its own, so its data says with which form it was made.
  const canEdit =
    details.INPUT_MODE !== 'AUTH_DELETE' &&
    EARH.has(PRODUCT, details.INPUT_SUB_PRODUCT ?? SUB_PRODUCT, details.INPUT_FUNCTION_CODE ?? ACTION);
  const { ACTIONS = [] } = await VYRFORMCONTAINER.loadMetadata(TXN_DETAILS);
  return ACTIONS.filter(({ ACTION_ID: id }) => wanted.includes(id) && (id !== 'EDIT_TXN' || canEdit));
}

interface LoadedDetails {
  response: ControllerReply;
  fm: FormManager;
  containerConfig: ContainerConfig;
  /** The transaction that the form was opened for. */
  additionalConfig: Row;
}

/** Shows the form when the transaction is loaded. */
export function dynamicFormCallBack({ response, fm, containerConfig, additionalConfig }: LoadedDetails): void {
  const header = headerOf(response);
  if (!header) containerConfig.isTxnHdrReqd = 'N';
  fm.additionalConfig = additionalConfig;
  const told: Row = { ...(response.DETAIL as Row | undefined), ...header };
  const untold = ['OD_REJECT_REASON', 'MAKER_NAME', 'TXN_CHANGES'].filter((field) => !told[field]);
  fm.registerListener('initialized', () => fm.setVisibleFields(untold, false));
  // The same form may show a new record or a deletion: the title says which.
  VYRFORMCONTAINER.setCustomTitle(additionalConfig.ACTION_DISPVAL || text(`LBL_${fm.formId}`));
  VYRFORMCONTAINER.getWindowByFormObj(fm, TXN_DETAILS, containerConfig);
  VYRFORMCONTAINERUTIL.setTxnDetails(fm, response);
}

/** Opens a product's form for a transaction in a list, with the bank's current details. */
export async function callFormFW(
  transaction: Row,
  wanted: string,
  mode = 'view',
  { sets = [], fill, set }: Partial<Opening> = {},
): Promise<void> {
  const widget: ActivityWidget = transaction.widObj;
  const { INPUT_VER_NO, PRODUCT } = transaction;
  const own = findWindow(wanted);
  try {
    const response = await (own ? ask<Row>(...storedIn(own, transaction, 'VIEW')) : askTransaction(transaction));
    // Without its details there is nothing to decide on.
    if (!response.DETAIL) {
      tellGap(`Nobody can decide on a transaction of ${PRODUCT}: the reply with its details has no DETAIL.`);
      throw new Refused();
    }
    await new Promise<void>((loaded) => VYRDOWNLOADMGR.requestScripts([...getFormContainerArray(), ...sets], () => loaded()));
    await VFLR.load(wanted);
    // If the bank doesn't describe the product's form, the form for all transactions shows it: nobody should have to approve what they can't read.
    const formId = (await VFR.isDescribed(wanted)) ? wanted : GENERIC_FORM;
    const status = statusIn(response) ?? transaction.STATUS;
    const details = own ? asKnown(own, response.DETAIL) : (response.DETAIL as Row);
    // Decisions name the version that shows here, not the one in the list.
    const additionalConfig = { ...transaction, STATUS: status, INPUT_VER_NO: details.INPUT_VER_NO ?? INPUT_VER_NO };
    const exit = { ActivitySum_Exit_Widget_Id_jqm: widget?.widgetId, ActivitySum_Product_Code_jqm: PRODUCT };
    const fm = new FormManager({ formId, mode, modelData: { ...transaction.known, ...pick(transaction, fill), ...set, ...exit } });
    fm.addForm({ formId: LINKS_FORM, direction: 'BOTTOM' });
    fm.registerHandler('vyrexternalplugin', LINKS, () => drawLinks(additionalConfig));
    const ACTIONS = await buttonsFor(transaction, status, details);
    const containerConfig: ContainerConfig = { EXIT_ACTION: 'CUSTOM', isTxnHdrReqd: 'Y', ACTIONS };
    dynamicFormCallBack({ response: { ...response, DETAIL: details }, fm, containerConfig, additionalConfig });
  } catch (error) {
    showFailure(error);
    reload(widget);
  }
}

export async function showDetails(asked: Opening, transaction: Row): Promise<void> {
  const opening = await asDescribed(asked);
  return callFormFW(transaction, opening.form!, opening.mode, opening);
}

VFR.addFormDef(LINKS_FORM, { formId: LINKS_FORM, children: [{ itemId: LINKS, itemType: 'EXTERNAL_PLUGIN' }] });

function drawLinks(transaction: Row): HTMLElement {
  const links = document.createElement('nav');
  links.className = 'activity-links';
  const link = (key: string, open: (record: Row) => void) =>
    html`<button type="button" @click=${() => open({ data: transaction })}>${text(key, TRB.CUSER)}</button>`;
  render(
    html` ${link('LBL_APPROVERS', (record) => new processHandler().viewWorkflow(record))}
    ${link('LBL_TRANS_HIS', (record) => new processHandler().viewHistory(record))}`,
    links,
  );
  return links;
}

/** Shows the details of a row, with only those decisions that the flags allow. */
export class activityDetailsForm {
  launchForm(widObj: ActivityWidget, { data }: ActivityRecord, authorise: 'Y' | 'N', verify: 'Y' | 'N', reject: 'Y' | 'N'): void {
    const flags = { AUTHORIZE: authorise, VERIFY: verify, REJECT: reject };
    const allowed = Object.entries(flags)
      .filter(([, flag]) => flag === 'Y')
      .map(([buttonId]) => buttonId);
    void showDetails(GENERIC_DETAILS, { ...data, widObj, allowed });
  }
}

const recordOf = ({ additionalConfig: row }: FormManager): ActivityRecord => ({ widObj: row.widObj, data: row, json: row });

const decide =
  (buttonId: string, action: string): Step =>
  (fm) => {
    const record = recordOf(fm);
    return verifyApprovalLimit(record.widObj!, buttonId, [record], action, fm);
  };

const release: Step = (fm) => {
  const record = recordOf(fm);
  multitranselect.getPreConfirmationWindow(record.widObj!, 'BTN_READYREL_RELEASE', [record], fm);
};

const remove: Step = async (fm) => {
  const record = recordOf(fm);
  if (!(await agreed({ dialogType: 'WARNING', title: text('LBL_MESSAGE'), message: text('LBL_DELETE_TXN', TRB.CUSER) }))) return;
  VYRFORMCONTAINER.closeForm(fm);
  new processHandler().deleteAjaxcall(record.widObj!, record, findWindow(fm.formId));
};

/** Whether one of these functions cancels or recalls a payment. The request's details may have the function of that payment. */
export const isRecall = (...functions: unknown[]): boolean => functions.some((each) => each === 'CNTXN' || each === 'RCTXN');
/** Such a request can't be changed: the user can only close it. */
export const EditcancelHandler = (): void =>
  askUser({ dialogType: 'WARNING', title: text('LBL_CONFIRMATION'), message: text('LBL_EDIT_CONFIRM') }, () =>
    VYRFORMCONTAINER.getActiveFormContainer()?.close(),
  );

const edit: Step = (fm, button: ActionButtonConfig) => {
  const data = fm.getModelData();
  const { INPUT_FUNCTION_CODE: FUNCTION, INPUT_PRODUCT } = data;
  const { widObj, ...opened } = fm.additionalConfig as Row;
  if (isRecall(FUNCTION, opened.ACTION)) return EditcancelHandler();
  // The reference comes from the list's row: the details may be those that the form had sent, when it had no reference yet.
  const { ACTION, INPUT_HOST_CODE, TXN_REF_NUM, INPUT_VER_NO } = opened;
  const isPayment = INPUT_PRODUCT === 'PAYMNT';
  const PRODUCT = isPayment ? INPUT_PRODUCT : opened.PRODUCT;
  const SUB_PRODUCT = (isPayment && data.INPUT_SUB_PRODUCT) || opened.SUB_PRODUCT;
  Object.assign(button, {
    PRODUCT,
    SUB_PRODUCT,
    FUNCTION: FUNCTION ?? ACTION,
    ACTION,
    INPUT_HOST_CODE,
    TXN_REF_NUM,
    INPUT_VER_NO,
    STATUS: data.OD_STATUS,
    FORM_ID: (isPayment && data.FORM_ID) || opened.FORM_ID,
    ...(opened.PAYMENT_MODE && { PAYMENT_MODE: opened.PAYMENT_MODE }),
  });
  multitranselect.rememberWidget(widObj);
  VYRFORMCONTAINER.closeForm(fm);
  // A function may have several forms: the row says which one it is, as for its menu.
  EARH.executeHandler(PRODUCT, SUB_PRODUCT, button.FUNCTION as string, { ...opened, ...button });
};

const cancel: Step = (_, button) => {
  const { LBL_CONFIRMATION: title = '', LBL_CANCEL_CONFIRM: message = '' } = PRB.getFWBundle();
  askUser({ dialogType: 'WARNING', title, message }, () => VYRFORMCONTAINER.exit(button));
};

/** Hides the fields for which the bank has no value. */
const hideEmpty = (fm: FormManager): void => {
  const data = fm.getModelData();
  const empty = fm
    .getForm()
    .items.map(({ itemId }) => itemId)
    .filter((id) => !data[id]);
  fm.setVisibleFields(empty, false);
};

defineForm({
  formId: GENERIC_FORM,
  on: { vyrafterinitialized: { form: hideEmpty } },
  buttons: {
    [TXN_DETAILS]: {
      AUTHORIZE: [decide('BTN_PENDAUTH_AUTHORIZE', 'AUTHORIZE')],
      REJECT: [decide('BTN_PENDAUTH_REJECT', 'REJECT')],
      RELEASE: [release],
      DELETE_TXN: [remove],
      EDIT_TXN: [edit],
      CANCEL: [cancel],
    },
  },
});

import { VABR, VFLR } from '../core/registries';
import { clone, isEmpty } from '../core/vyr';
import { buttonBars } from './buttons';
import {
  BACK_PRECONFIRM_ACTION,
  CANCEL_PRECONFIRM_ACTION,
  CONFIRM,
  CONFIRM_PRECONFIRM_ACTION,
  PRE_CONFIRM_WIN,
  PRECONFIRM,
  PRECONFIRM_FORM_ID,
  REAUTH,
  REAUTH_CHALLENGE,
  VALIDATE,
  YES_FLAG,
} from './container-constants';
import { DEFAULT_FORM_MODE } from './constants';
import { helpWith, VYRFORMCONTAINER, type ContainerConfig } from './containers';
import { allItems } from './item-tree';
import { FormManager } from './manager';
import { VYRREAUTHENTICATION } from './signing';
import { keepTransactionForm, reopenTransactionForm } from './transaction-form';
import type { ActionButtonConfig, ActionButtonRecord } from './action-button';
import type { FormListener } from './events';
import type { ModelData } from './model';

const noCodes = { PRODUCT_CODE: '', SUBPRODUCT_CODE: '', FUNCTION_CODE: '', ACTION_CODE: '', PAGE_CODE: '', HOST_CODE: '', EVENT_TYPE: '' };

const isSigningNeeded = ({ eventPreProcessors }: ActionButtonConfig, modelData: ModelData): boolean =>
  eventPreProcessors?.[REAUTH] === YES_FLAG || !isEmpty(modelData[REAUTH_CHALLENGE]);

/** Hides a form's own buttons on its summary: they search, fill and clear. */
const hideButtons = ({ wrapperPanel }: FormManager): void => {
  for (const item of allItems(wrapperPanel?.items, true)) if (item.xtype === 'vyr-button') item.hideItem?.();
};

/** Shows the user what a button will send, before it is sent. */
export const preConfirmProcessor = {
  getPreConfirmWindow(txnForm: FormManager, pressed: ActionButtonConfig, modelData: ModelData = {}): void {
    const formObj = this.getPreConfirmMainForm(txnForm, pressed, modelData);
    if (pressed.eventPreProcessors && isSigningNeeded(pressed, modelData)) {
      VYRREAUTHENTICATION.addReauthForm(formObj, { AUTH_TYPE: pressed.authType });
    }
    keepTransactionForm(formObj, pressed);
    const config = this.isTxnHeaderReqd({ replaces: txnForm, txnHeaderLabelAlign: pressed.txnHeaderLabelAlign });
    config.ACTIONS = this.getActionButtons(pressed, modelData);
    config.tools = helpWith(pressed.containerId, txnForm.formId, pressed.buttonId);
    VYRFORMCONTAINER.setCustomTitle([pressed.containerId, pressed.subProdCode, pressed.actionCode].join('_'));
    VYRFORMCONTAINER.getWindowByFormObj(formObj, PRE_CONFIRM_WIN, config);
  },

  /** The transaction's data, only to be read. */
  getPreConfirmMainForm(txnForm: FormManager, pressed: ActionButtonConfig, modelData: ModelData = {}): FormManager {
    const formId = pressed.eventPreProcessors?.[PRECONFIRM_FORM_ID] || txnForm.formId;
    const Listener = VFLR.getListener(formId);
    const listener: FormListener | undefined = Listener && new Listener({} as { fm: FormManager });
    // A copy: what is shown or signed here must not change the form that the user may come back to.
    const shown = clone(modelData);
    const data = listener?.getFormModelData?.(shown) ?? shown;
    if (txnForm.formId.includes('FORM_PAYMNT')) {
      if (txnForm.model.getValue('AMOUNT_TYPE') === 'D') data.DEB_AMT_RADIO = 'DEBAMT';
      else data.PYMNT_AMT_RADIO = 'PYTAMT';
    }
    const { additionalConfig } = txnForm;
    const RECORDCONFIG = isEmpty(additionalConfig?.WGT_REC) ? additionalConfig : additionalConfig.WGT_REC;
    const summary = new FormManager({
      formId,
      mode: { global: DEFAULT_FORM_MODE },
      additionalConfig: { PRECONFIRM: YES_FLAG, RECORDCONFIG },
      modelData: data,
    });
    summary.takeLists(txnForm.lists);
    summary.sentBy = txnForm.sentBy;
    summary.registerListener('initialized', () => hideButtons(summary));
    return summary;
  },

  getActionButtons(pressed: ActionButtonConfig, modelData: ModelData): ActionButtonRecord[] {
    return [this.getConfirmBtn(pressed, modelData), this.getBackBtn(pressed), this.getCancelBtn(pressed)];
  },

  /** Sends what the pressed button would have sent. */
  getConfirmBtn: (pressed: ActionButtonConfig, modelData: ModelData): ActionButtonRecord => ({
    ACTION_ID: CONFIRM_PRECONFIRM_ACTION,
    CONTAINER_ID: PRE_CONFIRM_WIN,
    EVENT_ID: pressed.eventId,
    REQUEST_TYPE: isSigningNeeded(pressed, modelData) ? VALIDATE : CONFIRM,
    PRODUCT_CODE: pressed.productCode,
    SUBPRODUCT_CODE: pressed.subProdCode,
    FUNCTION_CODE: pressed.functionCode,
    ACTION_CODE: pressed.actionCode,
    PAGE_CODE: pressed.pageCode,
    HOST_CODE: pressed.hostCode,
    EVENT_TYPE: pressed.eventType,
    ACTION_TYPE: 'POSITIVE',
    POSITION: '1',
    EVENT_PREPROCESSORS: { ...pressed.eventPreProcessors, [PRECONFIRM]: 'N' },
  }),

  getCancelBtn: (pressed: ActionButtonConfig): ActionButtonRecord => ({
    ...noCodes,
    ACTION_ID: CANCEL_PRECONFIRM_ACTION,
    CONTAINER_ID: PRE_CONFIRM_WIN,
    EVENT_ID: pressed.eventId,
    REQUEST_TYPE: CONFIRM,
    ACTION_TYPE: 'NEGATIVE',
    POSITION: '2',
    EVENT_PREPROCESSORS: { [PRECONFIRM]: 'N' },
  }),

  getBackBtn: (pressed: ActionButtonConfig): ActionButtonRecord => ({
    ...noCodes,
    ACTION_ID: BACK_PRECONFIRM_ACTION,
    CONTAINER_ID: PRE_CONFIRM_WIN,
    EVENT_ID: '',
    REQUEST_TYPE: CONFIRM,
    ACTION_TYPE: 'NEGATIVE',
    POSITION: '1',
    EVENT_PREPROCESSORS: { [PRECONFIRM]: 'N' },
    TXN_FORM_ID: pressed.formObj.formId,
    TXN_CONTAINER_ID: pressed.containerId,
  }),

  /** What is only about to be sent has no reference yet, so nothing stands above it. */
  isTxnHeaderReqd: (config: ContainerConfig): ContainerConfig => ({ ...config, isTxnHdrReqd: '' }),
};

VABR.registerHandler(BACK_PRECONFIRM_ACTION, PRE_CONFIRM_WIN, ({ formObj }: ActionButtonConfig) => reopenTransactionForm(formObj));
VABR.registerHandler(CANCEL_PRECONFIRM_ACTION, PRE_CONFIRM_WIN, (config: ActionButtonConfig) =>
  buttonBars.actionCancelHandler(config, config.formObj),
);

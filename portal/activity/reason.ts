// Asks for the reason of a rejection, so that the maker knows what to correct.
import { systemPreferences } from '../../framework/core/preferences';
import { REAUTH_RESPONSE, VALIDATE } from '../../framework/forms/container-constants';
import { VYRFORMCONTAINER } from '../../framework/forms/containers';
import { askUser } from '../../framework/forms/dialogs';
import { VYREVENTMANAGER, type EventDetails } from '../../framework/forms/event-metadata';
import { FormManager } from '../../framework/forms/manager';
import { isResponseGiven, VYRREAUTHENTICATION, type SignatureKind } from '../../framework/forms/signing';
import { agreed, showFailure, text } from '../shell/ask';
import { defineForm, type Row, type Step } from '../shell/form';
import { defineWindow } from '../shell/window';
import { multitranselect } from './pre-confirmation';
import { activityCodes, reload, type ActivityWidget, type SelectedRecords } from './records';
import { sendConfirmed } from './sending';
import type { ActionButtonRecord } from '../../framework/forms/action-button';

const FORM = 'FORM_REJECTION_REASON';
const CONTAINER = 'REJECT_REASON_CONFCON_ID';
const DESKTOP_WINDOW = 'REJECT_REASON_WINDOW';

export const signedButton = (buttons: readonly ActionButtonRecord[] = []): ActionButtonRecord | undefined =>
  buttons.find(({ EVENT_PREPROCESSORS }) => EVENT_PREPROCESSORS?.REAUTH === 'Y');

/** Used for a single rejection, until its reason can be typed. */
export class rejectreason {
  /** The form that has led here, which the form for the reason replaces. */
  replaces?: FormManager;
  /** How the rejection is signed, if it is. */
  signature?: SignatureKind;
  private list: SelectedRecords = { SELECTED_RECORDS: [] };
  private confirmed?: Row;
  private isLast = multitranselect.begin();

  /** `confirmed` is what the user typed when they confirmed the rejection. */
  rejectTrans(list: SelectedRecords, widget: ActivityWidget, confirmed?: Row): void {
    for (const record of list.SELECTED_RECORDS) record.widObj ??= widget;
    this.list = list;
    this.confirmed = confirmed;
    const { product, subProduct, function: functionCode } = activityCodes;
    const next = systemPreferences.isAtDesk() ? this.rejectReasonRequest : this.rejectReasonMobileRequest;
    VYREVENTMANAGER.getEventByProd(product, subProduct, functionCode, 'REJECT_TXN', next, this);
  }

  /** For the lists of direct-debit mandates. */
  rejectTransRequest(list: SelectedRecords, widget: ActivityWidget): void {
    this.rejectTrans(list, widget);
  }

  rejectReasonMobileRequest(event: EventDetails): void {
    this.open(event, FORM, CONTAINER).catch(showFailure);
  }

  rejectReasonRequest(event: EventDetails): void {
    this.open(event, DESKTOP_WINDOW, DESKTOP_WINDOW).catch(showFailure);
  }

  private async open(eventDetails: EventDetails, formId: string, container: string): Promise<void> {
    const { ACTIONS } = await VYRFORMCONTAINER.loadMetadata(container);
    // Meanwhile the user may have gone back, or have begun to reject another transaction from a message.
    if (this.replaces?.destroyed || !this.isLast()) return;
    const additionalConfig = Object.assign(this.list, { PARAM1: this.confirmed?.PARAM1, eventDetails });
    const form = new FormManager({ formId, mode: 'edit', additionalConfig });
    const signature = signedButton(ACTIONS) ?? this.signature;
    if (signature) VYRREAUTHENTICATION.addReauthForm(form, { AUTH_TYPE: signature.AUTH_TYPE, PARAM1: this.confirmed?.PARAM1 });
    VYRFORMCONTAINER.getWindowByFormObj(form, container, { EXIT_ACTION: 'CUSTOM', replaces: this.replaces });
  }
}

interface RejectCall extends SelectedRecords {
  PARAM1?: string;
  eventDetails: EventDetails;
}

const reject: Step = async (fm, button) => {
  if (!fm.isFormValid() || !isResponseGiven(fm)) return;
  const { SELECTED_RECORDS: records, PARAM1, eventDetails }: RejectCall = fm.additionalConfig;
  if (PARAM1) fm.model.md.PARAM1 = PARAM1;
  const [{ widObj }] = records;
  await sendConfirmed({
    button: {
      ...button,
      actionCode: 'REJECT_TXN',
      pageCode: eventDetails.PAGE_CODE,
      eventId: eventDetails.EVENT_ID,
      ...(fm.findField(REAUTH_RESPONSE) && { requestType: VALIDATE }),
    },
    records,
    reloadList: () => reload(widObj),
  });
};

/** By then the question has disappeared from the screen. */
const PAUSE = 1000;

/** Goes back to the transactions that were about to be rejected. Nothing was sent. */
function showChosenAgain(fm: FormManager): void {
  const { SELECTED_RECORDS: records, PARAM1 }: RejectCall = fm.additionalConfig;
  const again = records.map((record) => ({ data: record.row ?? record, json: { ...record, REAUTH_RESET: 'N', PARAM1 } }));
  multitranselect.getPreConfirmationWindow(records[0].widObj, 'BTN_PENDAUTH_REJECT', again, fm);
}

const goBack: Step = (fm) => {
  const question = { dialogType: 'WARNING', title: text('LBL_MESSAGE'), message: text('ERR_MSG_CANCEL') } as const;
  askUser(question, () => void setTimeout(showChosenAgain, PAUSE, fm));
};

defineForm({ formId: FORM, buttons: { [CONTAINER]: { SUBMIT: [reject], CLOSE: [goBack] } } });

const leave: Step = async (fm) => {
  if (await agreed({ title: text('LBL_MESSAGE'), message: text('ERR_MSG_CANCEL') })) VYRFORMCONTAINER.closeForm(fm);
};

defineWindow({
  formId: DESKTOP_WINDOW,
  title: text('LBL_REJECT_REASON'),
  bundleKey: 'CASH',
  items: [
    { itemId: 'OD_REJECT_REASON', itemType: 'TEXTAREA', displayNmKey: 'REJECT_REASON', requiredInd: 'Y', editableInd: 'Y', maxLength: 200 },
  ],
  bar: { SUBMIT: text('LBL_REJECT'), CANCEL: text('LBL_CANCEL') },
  buttons: { [DESKTOP_WINDOW]: { SUBMIT: [reject], CANCEL: [leave] } },
});

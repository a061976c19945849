// Sends a confirmed action on one or several transactions, and shows what became of each.
import { TRB } from '../../framework/core/bundles';
import { populateErrMsgWin } from '../../framework/core/dialog';
import { tellsOutcome } from '../../framework/forms/confirmation';
import { VALIDATE } from '../../framework/forms/container-constants';
import { VYRFORMCONTAINER } from '../../framework/forms/containers';
import { tell } from '../../framework/forms/dialogs';
import { isSignatureRefused, VYRREAUTHENTICATION } from '../../framework/forms/signing';
import { jsonData, submitOnce } from '../../framework/forms/submission';
import { isAvailable } from '../../framework/views/context-menu';
import { codeParams, showFailure, text, Unanswered } from '../shell/ask';
import { asksFirst, reasonsIn } from './agreements';
import { multiselectconfirm } from './outcome';
import { activityCodes, selectedRecords, type SelectedRecord } from './records';
import { refusalIn, withDeletions, withOutcome, withReferences } from './refusals';
import { signed, textToSign } from './signing';
import type { Params } from '../../framework/binding';
import type { ControllerReply } from '../../framework/core/request';
import type { ActionButtonConfig } from '../../framework/forms/action-button';
import type { FormManager } from '../../framework/forms/manager';

interface Confirmed {
  button: ActionButtonConfig;
  records: readonly SelectedRecord[];
  /** Loads the list again, whatever the bank has answered. */
  reloadList(): void;
  /** The form behind this one, which closes with it. */
  behind?: FormManager;
  /** Further parameters, which replace those of the same name. */
  more?: Params;
}

const canBeVerified = ({ row }: SelectedRecord): boolean => isAvailable(row ?? {}, 'VERIFY_ACTIVITY_LIST') !== false;

/** Files are verified with codes of their own, those of the first file. A payment may have been chosen before it. */
function verification(records: readonly SelectedRecord[]): Params {
  const { TXN_REF_NUM, SUB_PRODUCT, ACTION } = records.find(canBeVerified) ?? records[0];
  return {
    ...codeParams({ product: 'COLREC', subProduct: SUB_PRODUCT, function: ACTION }),
    PAGE_CODE_TYPE: 'FILE_VERIFY',
    SUB_PRODUCT,
    INPUT_TXN_STATUS: 'RA',
    INPUT_REFERENCE_NO: TXN_REF_NUM,
    MODE: 'FILE_VERIFY',
    ACTION_KEY: 'ACCEPT',
  };
}

/** Resolves when the bank has answered. Only then the form closes, so that the user can correct a wrong password. */
export function sendConfirmed(confirmed: Confirmed): Promise<void> {
  const { button, records, reloadList, behind, more } = confirmed;
  const { formObj, actionCode, pageCode, eventId, requestType } = button;
  const page = pageCode || activityCodes.page;
  const [first] = records;
  const data = formObj.getModelData();
  const lost = (): void => {
    showFailure(new Unanswered({ product: first.PRODUCT, action: actionCode }));
    reloadList();
  };
  const show = async (reply: ControllerReply): Promise<void> => {
    if (isSignatureRefused(reply)) return VYRREAUTHENTICATION.validateAttempts(reply);
    if (textToSign(reply)) {
      // Whoever gives up signing lets go of all of them.
      const about = { ...first, SELECTED_RECORDS: selectedRecords(records) };
      const signature = await signed(about, textToSign(reply), { ...activityCodes, page });
      return signature && sendConfirmed({ ...confirmed, more: { ...more, ...signature } });
    }
    const isQuestion = records.length === 1 && asksFirst(reply, { ...first.row, ...first }, reloadList);
    if (String(reply.success) === 'false' && !isQuestion) return populateErrMsgWin({ result: { ERR_MESS: reasonsIn(reply) } });
    VYRFORMCONTAINER.closeForm(formObj);
    if (behind) VYRFORMCONTAINER.closeForm(behind);
    if (isQuestion) return;
    const refusals = refusalIn(reply);
    // A refused action on one transaction must not look like a confirmation. Among several, each has its own mark.
    if (refusals && records.length === 1) {
      tell({ dialogType: 'ERROR', title: text('LBL_ERROR_TITLE', TRB.CUSER), message: refusals[0] });
    } else multiselectconfirm.getConfirmationWindow(withReferences(reply, records));
    reloadList();
  };
  const read = (reply: ControllerReply) => (actionCode === 'DEL_TXN' ? withDeletions(withOutcome(reply), records) : withOutcome(reply));
  return new Promise((answered) =>
    submitOnce({
      // Another signature or reason doesn't make it a second decision.
      about: selectedRecords(records),
      tells: (reply) => tellsOutcome(read(reply)) || textToSign(reply) !== '',
      params: {
        PAGE_CODE_TYPE: page,
        INPUT_ACTION: actionCode,
        ...codeParams(activityCodes),
        EVENT_ID: eventId,
        // Without a request type, the bank wouldn't check the signature.
        REQUEST_TYPE: requestType || ('AUTH_TYPE' in data ? VALIDATE : undefined),
        SELECTED_RECORDS: selectedRecords(records),
        ...(records.length === 1 && { INPUT_VER_NO: first.INPUT_VER_NO }),
        ...(actionCode === 'VERIFY' && verification(records)),
        ...jsonData(data),
        ...more,
      },
      answered: (reply) => answered(show(read(reply))),
      lost() {
        answered();
        lost();
      },
    }),
  );
}

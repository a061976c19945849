// What a form begins with: the bank's first values for a new transaction, or a transaction that the bank has.
import { VYRFORMCONTAINER } from '../../framework/forms/containers';
import { VYRFORMCONTAINERUTIL } from '../../framework/forms/transaction-utility';
import { codeParams, Refused, request, showFailure, text, told, type Codes } from './ask';
import { get, isViewMode } from './fields';
import { isReopened } from './open';
import type { Row, Rules } from './form';
import type { FormManager } from '../../framework/forms/manager';

/** What the form was opened with: the row of a list, as a rule. */
export const opened = ({ additionalConfig }: FormManager): Row => (typeof additionalConfig === 'object' && additionalConfig) || {};
export const isPreconfirm = (fm: FormManager): boolean => VYRFORMCONTAINERUTIL.isPreconfirmEnabled(fm.additionalConfig);
/** On its way to the confirmation or back: its values stay as they were typed. */
export const isKept = (fm: FormManager): boolean => isPreconfirm(fm) || opened(fm).BACK_CONFIRM === 'Y';

/** Some lists write "VIEW", others "view". */
const isSaved = (fm: FormManager): boolean => ['edit', 'view'].includes(String(fm.model.getValue('Mode_Obj')).toLowerCase());

/** Tells that the bank sent another transaction than the one asked for, or none that the user may see. */
export function secError(reason?: string): void {
  void told({ dialogType: 'ERROR', title: text('LBL_ERROR_TITLE'), message: text(reason || 'SECURITY_ERROR') });
}

/** False, with the form closed, when a loaded transaction isn't the one that the form was opened for. */
export function securityCheck(fm: FormManager, reply: Row = {}): boolean {
  const isRefused = isSaved(fm) && reply.ERR_SECURITY === 'SECURITY_ERROR';
  const reference = reply.DETAIL?.INPUT_REFERENCE_NO;
  const isOther = Boolean(reference) && Boolean(fm.additionalConfig) && String(reference) !== String(fm.additionalConfig.TXN_REF_NUM);
  if (!isRefused && !isOther) return true;
  VYRFORMCONTAINER.closeForm(fm);
  secError(reply.ERR_SECURITY);
  return false;
}

/** Whether the bank refuses what the form must begin with, or leaves it out: then the form closes, and the user reads why. */
export function isRefused(fm: FormManager, reply: Row, isMissing = false): boolean {
  if (String(reply.success) !== 'false' && !isMissing) return false;
  VYRFORMCONTAINER.closeForm(fm);
  showFailure(new Refused(reply));
  return true;
}

/** Nobody has typed anything yet, and the bank has nothing of it: only here may a form's first values stand. */
export const isNew = (fm: FormManager): boolean => !isKept(fm) && !isSaved(fm) && !isViewMode(fm);

/** What asks for the transaction; nothing for a new one. */
export const savedRequest = (fm: FormManager): Row | false | undefined =>
  isSaved(fm) ? !isReopened(fm) && VYRFORMCONTAINERUTIL.getTxnDetails(fm.additionalConfig) : undefined;

/**
 * The bank need not repeat which transaction it was asked for, or gives back what the form had sent: nothing, as a new one. Sent without its
 * reference, a change would be a further payment.
 */
function named(fm: FormManager, reply: Row): Row {
  const { TXN_REF_NUM, INPUT_VER_NO } = opened(fm);
  const { DETAIL } = reply;
  const identity = { INPUT_REFERENCE_NO: DETAIL.INPUT_REFERENCE_NO || TXN_REF_NUM, INPUT_VER_NO: DETAIL.INPUT_VER_NO || INPUT_VER_NO };
  return { ...reply, DETAIL: { ...DETAIL, ...identity } };
}

/** Fills the form with what the bank has sent. */
export function takeReply(fm: FormManager, reply: Row = {}): false | void {
  if (!securityCheck(fm, reply) || (isSaved(fm) && isRefused(fm, reply, !reply.DETAIL))) return false;
  // Whether it waits in a batch was said by a button, and is said anew by the next.
  delete reply.DETAIL?.BATCH_MODE;
  if (reply.DETAIL) VYRFORMCONTAINERUTIL.setTxnDetails(fm, isSaved(fm) ? named(fm, reply) : reply);
  else if (String(reply.success) !== 'false') fm.model.applyModelData({ ...reply, success: undefined }, true);
}

/** For forms that ask the bank for nothing else. */
export const savedTransaction: Rules = { vyrpremodelload: { form: savedRequest }, vyrpostmodelload: { form: takeReply } };

/** For forms whose new transactions begin with values of the bank's, too. `more` goes with the question. */
export const firstValues = (codes: Codes, more?: (fm: FormManager) => Row | false): Rules => ({
  // What else asks the bank about this transaction reads its codes there.
  vyrpreinitialize: { form: (fm) => void Object.assign(fm.model.md, codeParams(codes), { PAGE_CODE_TYPE: codes.page }) },
  vyrpremodelload: {
    form: (fm) =>
      !isKept(fm) &&
      (savedRequest(fm) ?? {
        ...codeParams(codes),
        INPUT_ACTION: 'INIT_ACTION',
        INPUT_LANGUAGE_ID: 'en_US',
        PAGE_CODE_TYPE: codes.page,
        ...more?.(fm),
      }),
  },
  vyrpostmodelload: { form: takeReply },
});

/** For forms that a menu of the bank's may open to read one transaction, which it names by its reference alone. Stands after `firstValues`. */
export const byReference = (codes: Codes): Rules => ({
  vyrpremodelload: {
    form: (fm) =>
      get(fm, 'MODE') === 'DETAIL' ? request(codes, 'GET_DETAIL', { INPUT_REFERENCE_NO: get(fm, 'REFERENCE_NO') }) : undefined,
  },
});

// Forms that show or change a transaction that the bank has. The activity lists open them with its row.
import { VYRFORMCONTAINER } from '../../framework/forms/containers';
import { VYRFORMCONTAINERUTIL } from '../../framework/forms/transaction-utility';
import { text, told } from './ask';
import type { Row, Rules } from './form';
import type { FormManager } from '../../framework/forms/manager';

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
  const isOther = Boolean(reference) && Boolean(fm.additionalConfig) && reference !== fm.additionalConfig.TXN_REF_NUM;
  if (!isRefused && !isOther) return true;
  VYRFORMCONTAINER.closeForm(fm);
  secError(reply.ERR_SECURITY);
  return false;
}

/** What asks for the transaction; nothing for a new one. */
export const savedRequest = (fm: FormManager): Row | false | undefined =>
  (isSaved(fm) ? VYRFORMCONTAINERUTIL.getTxnDetails(fm.additionalConfig) : undefined);

export function takeSaved(fm: FormManager, reply: Row = {}): false | void {
  if (!securityCheck(fm, reply)) return false;
  if (reply.DETAIL) VYRFORMCONTAINERUTIL.setTxnDetails(fm, reply as never);
}

/** For forms that load nothing else. */
export const savedTransaction: Rules = { vyrpremodelload: { form: savedRequest }, vyrpostmodelload: { form: takeSaved } };

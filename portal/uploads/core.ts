// What all forms that send a file to the bank share: which files they take, whether files are encrypted, and the way from the
// file to its confirmation and back.
import { TRB } from '../../framework/core/bundles';
import { VYRFORMCONTAINER } from '../../framework/forms/containers';
import { ask, confirmed, save, saveNew, text, told, Unanswered, type Codes } from '../shell/ask';
import { change, defineButtons, type Row, type Rule, type Step } from '../shell/form';
import { reopen } from '../shell/open';
import { showAccepted } from '../shell/outcome';
import type { Params } from '../../framework/binding';
import type { ActionButtonConfig } from '../../framework/forms/action-button';
import type { FormManager } from '../../framework/forms/manager';

const tell = (message: string): void => void told({ dialogType: 'ERROR', title: text('LBL_ERROR', TRB.COMMON), message });

export interface FileKind {
  types: readonly string[];
  /** Key of the text for other files. */
  refusal: string;
  /** SIF and sif are the same. */
  anyCase?: boolean;
}

/** For `beforefileadd`: takes a file of the right kind and notes its type. Where no kind is known yet, it takes any. */
export const takeFile = (kindOf: (fm: FormManager) => FileKind | undefined): Rule => (fm, fileName) => {
  const type = String(fileName).split('.').at(-1)!;
  const kind = kindOf(fm);
  if (kind && !kind.types.includes(kind.anyCase ? type.toUpperCase() : type)) {
    tell(text(kind.refusal, TRB.COMMON));
    return false;
  }
  fm.model.md.FILE_TYPE = type.toUpperCase();
  return true;
};

/** Shows whether the bank wants this company's files encrypted. Only forms that a menu opened know for which product. */
export async function getFileEncryptionFlag(fm: FormManager, trigger: string): Promise<void> {
  const { configObject: menu } = fm.additionalConfig ?? {};
  if (!menu) return;
  const codes: Codes = { product: menu.productCode ?? 'PAYMNT', subProduct: menu.subProductCode, function: 'VSBLTY', page: 'FILE_UPLOAD' };
  const { FILE_ENCRYPTION } = await ask<Row>(codes, 'FILE_ENCRYPTION_FLAG', { TRIGGER: trigger, IGNORE_MASKING: true });
  change(fm, { set: { FILE_ENCRYPTION } });
}
export const setEncryptionIndicator = (to: FormManager, from: FormManager): void =>
  change(to, { set: { FILE_ENCRYPTION: from.model.getValue('FILE_ENCRYPTION') } });

export const showDecryptionErrDialog = (): void => tell(text('DECRYPTION_FAIL_MSG', TRB.ERR));
export const showEncryptionErrDialog = (): void => tell(text('ENCRYPTION_FAIL_MSG', TRB.ERR));

/** A file that the bank has under a reference, and that its maker has yet to confirm. */
interface PendingUpload {
  codes: Codes;
  reference: string;
  /** Where its form stood. */
  container: string;
  /** The bank may have carried out its confirmation: nobody may send the same file under another reference. */
  isUnanswered?: boolean;
}
const pendingIn = (fm: FormManager): PendingUpload => fm.additionalConfig.pending;

/** Shows the upload once more, with what the bank says about it, in the place of its form. */
export function showUpload(fm: FormManager, button: ActionButtonConfig, container: string, codes: Codes, reply: Row): Promise<void> {
  const pending: PendingUpload = { codes, reference: reply.INPUT_REFERENCE_NO, container: button.containerId };
  const extra = { ...fm.additionalConfig, BACKCONFIRM: undefined, PRECONFIRM: 'Y', pending };
  return reopen(fm, { container, mode: 'view', exit: 'CUSTOM', set: { refNo: pending.reference }, extra });
}

const about = (fm: FormManager): Row => {
  const UNIT_CRIT = fm.model.getValue('UNIT_VALUE');
  return { INPUT_REFERENCE_NO: pendingIn(fm).reference, ...(UNIT_CRIT && { UNIT_CRIT }) };
};

/** How the bank is told that what it keeps is meant, and the user what became of it. */
interface Confirmation {
  request: Params;
  /** Otherwise what the request says. */
  status?(reply: Row): string;
  /** Keys of the text and of what it is about; otherwise the sub-product has its own. */
  message?: string;
  kind?: string;
  /** What is dropped without a question. */
  dropsAtOnce?: boolean;
}
const plainConfirmation: Confirmation = { request: { MODE: 'VIEW', INPUT_TXN_STATUS: 'DR' } };

const confirm = ({ request, status, message, kind }: Confirmation): Step => async (fm) => {
  const pending = pendingIn(fm);
  const { codes } = pending;
  const reply = await saveNew<Row>(codes, 'CONFIRM_SUBMIT', { ...about(fm), INPUT_VER_NO: '1', ...request }).catch((error) => {
    pending.isUnanswered ||= error instanceof Unanswered;
    throw error;
  });
  VYRFORMCONTAINER.closeForm(fm);
  showAccepted({
    reference: reply.INPUT_REFERENCE_NO, status: status?.(reply) ?? String(request.INPUT_TXN_STATUS), functionCode: codes.function,
    message: text(message ?? `TXN_EDIT_MSG_${codes.subProduct}`), kind: text(kind ?? `TXT_MSG_${codes.subProduct}`),
    at: reply.HEADER_VALUE?.TXN_PROCESS_DATE_TIME,
  });
};

const withdraw = async (fm: FormManager, action: string): Promise<void> => {
  const { codes, isUnanswered } = pendingIn(fm);
  if (isUnanswered) throw new Unanswered();
  await save(codes, action, about(fm));
};

/** The bank keeps the file; the form comes back with all that it held. */
const goBack: Step = async (fm) => {
  const { pending, ...extra } = fm.additionalConfig;
  await withdraw(fm, 'BACK_TXN');
  await reopen(fm, { container: pending.container, mode: 'edit', exit: 'CANCEL', extra: { ...extra, PRECONFIRM: undefined, BACKCONFIRM: 'Y' } });
};

const cancel: Step = async (fm) => {
  await withdraw(fm, 'CANCEL_TXN');
  VYRFORMCONTAINER.closeForm(fm);
};

/** The buttons of a container that shows what the bank keeps until it is confirmed. */
export const confirmationButtons = (container: string, confirmation = plainConfirmation): void => defineButtons({
  [container]: {
    CONFIRM: [confirm(confirmation)], BACK: [goBack],
    CANCEL: [() => confirmation.dropsAtOnce || confirmed('LBL_CANCEL_CONFIRM', 'LBL_MESSAGE', TRB.CUSER), cancel],
  },
});

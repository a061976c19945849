// What all forms that send a file share: which files they take, whether files are encrypted, and the way from the file to its summary and back.
import { TRB } from '../../framework/core/bundles';
import { sentData } from '../../framework/forms/actions';
import { headerOf } from '../../framework/forms/confirmation';
import { VYRFORMCONTAINER } from '../../framework/forms/containers';
import { fillPlaceholders } from '../../framework/forms/fill-placeholders';
import { isResponseGiven, isSignatureRefused, VYRREAUTHENTICATION, type SignatureKind } from '../../framework/forms/signing';
import { jsonData, saysMore } from '../../framework/forms/submission';
import { ifAnswered } from '../shell/answers';
import { ask, confirmed, Refused, refusedSignature, save, saveNew, text, told, Unanswered, type Codes } from '../shell/ask';
import { change, defineButtons, type Row, type Rule, type Step } from '../shell/form';
import { get } from '../shell/fields';
import { asSent, reopen, type Answered } from '../shell/open';
import { showAccepted } from '../shell/outcome';
import { opened } from '../shell/saved';
import { usualSummary } from '../shell/bars';
import type { Params } from '../../framework/binding';
import type { ControllerReply } from '../../framework/core/request';
import type { ActionButtonConfig } from '../../framework/forms/action-button';
import type { SentForm } from '../../framework/forms/intention';
import type { FormManager } from '../../framework/forms/manager';
import type { UploadedFileState } from '../../framework/forms/upload';

const tell = (message: string): void => void told({ dialogType: 'ERROR', title: text('LBL_ERROR', TRB.COMMON), message });

export interface FileKind {
  types: readonly string[];
  /** Key of the message about other files, and its bundle, if that isn't `COMMON`. It may have a place for the list of types. */
  refusal: string;
  bundle?: string;
  /** The bank limits the length of its name. */
  hasShortName?: boolean;
  /** Capitals in the file's ending don't matter. */
  anyCase?: boolean;
}

/** The kind of file that a template takes. */
export const ofTypes = (types: readonly string[]): FileKind => ({
  types: types.map((type) => type.toUpperCase()),
  refusal: 'PROPER_FILE_TYPE',
  anyCase: true,
});

const typeOf = (fileName: string): string => fileName.split('.').at(-1)!;
const isOfKind = (fileName: string, { types, anyCase }: FileKind): boolean =>
  types.includes(anyCase ? typeOf(fileName).toUpperCase() : typeOf(fileName));
const refuseFile = ({ refusal, types, bundle = TRB.COMMON }: FileKind): void =>
  tell(fillPlaceholders(text(refusal, bundle), types.join(', ')));

/** For `beforefileadd`: accepts a file of the right kind, and notes its type. Until a kind is chosen, any file is accepted. */
export const takeFile =
  (kindOf: (fm: FormManager) => FileKind | undefined): Rule =>
  (fm, fileName) => {
    const kind = kindOf(fm);
    const longest = kind?.hasShortName && Number(fm.model.getValue('FILE_LENGTH'));
    if (longest && String(fileName).replace(/\.[^.]*$/, '').length > longest) {
      // Otherwise the file that was chosen before would be sent instead.
      fm.resetUploadPanel();
      tell(fillPlaceholders(text('ERR_PAYMNT_FILE_NAME_LENGTH', TRB.COMMON), String(longest)));
      return false;
    }
    if (kind && !isOfKind(String(fileName), kind)) {
      refuseFile(kind);
      return false;
    }
    fm.model.md.FILE_TYPE = typeOf(String(fileName)).toUpperCase();
    return true;
  };

export const filesIn = (fm: FormManager, field = 'FILEUPLOAD_NAME'): UploadedFileState[] => {
  const files: unknown = fm.model.getValue(field);
  return Array.isArray(files) ? (files as UploadedFileState[]).filter(({ filename }) => filename) : [];
};

/** Removes files that were chosen before the form knew which kind it needs. */
export function dropOtherFiles(fm: FormManager, kind: FileKind, field?: string): void {
  if (filesIn(fm, field).every(({ filename }) => isOfKind(filename, kind))) return;
  fm.resetUploadPanel();
  refuseFile(kind);
}

/** For `beforefileadd` of a form with a single file: one that has already been sent is removed, to make room for the next. */
export const makeRoom =
  (field?: string): Rule =>
  (fm) => {
    if (filesIn(fm, field).every(({ state }) => state !== 'queued')) fm.resetUploadPanel();
    return true;
  };

/** Refuses several files: the bank takes one for each reference, and the others would be lost. */
export const oneFile =
  (field?: string): Step =>
  (fm) => {
    if (filesIn(fm, field).length <= 1) return;
    tell(text('ERR_ONE_FILE'));
    return false;
  };

/** Shows whether the bank wants this company's files encrypted. Only forms that were opened from a menu know the product to ask about. */
export async function getFileEncryptionFlag(fm: FormManager, trigger: string): Promise<void> {
  const { configObject: menu } = fm.additionalConfig ?? {};
  if (!menu) return;
  const codes: Codes = { product: menu.productCode ?? 'PAYMNT', subProduct: menu.subProductCode, function: 'VSBLTY', page: 'FILE_UPLOAD' };
  // The file can also be sent without this answer.
  const reply = await ifAnswered(ask<Row>(codes, 'FILE_ENCRYPTION_FLAG', { TRIGGER: trigger, IGNORE_MASKING: true }));
  if (reply) change(fm, { set: { FILE_ENCRYPTION: reply.FILE_ENCRYPTION } });
}
export const setEncryptionIndicator = (to: FormManager, from: FormManager): void =>
  change(to, { set: { FILE_ENCRYPTION: from.model.getValue('FILE_ENCRYPTION') } });

export const showDecryptionErrDialog = (): void => tell(text('DECRYPTION_FAIL_MSG', TRB.ERR));
export const showEncryptionErrDialog = (): void => tell(text('ENCRYPTION_FAIL_MSG', TRB.ERR));

// ---- signatures

/** How the user has to sign an action on this record, with the challenge that their token has to answer; nothing if they needn't. */
export async function askSignature(record: Row): Promise<SignatureKind | undefined> {
  const codes: Codes = { product: 'CUSER', subProduct: 'CUSER', function: 'VSBLTY', page: 'REAUTHENTICATE_REQ' };
  const { response } = await ask<ControllerReply<{ REAUTH_DETAILS?: SignatureKind }>>(codes, 'REAUTHENTICATE_TXN', {
    forceCallbacks: 'true',
    REQUEST_TYPE: 'INITIATE',
    ...jsonData({ REQ_DATA: [record] }),
  });
  const details = response?.value?.REAUTH_DETAILS;
  return details?.AUTH_TYPE ? details : undefined;
}

// ---- from the file to its summary and back

/** A file that the bank has, and that its maker has yet to confirm. */
interface PendingUpload {
  codes: Codes;
  reference: string;
  /** The version that this window shows. If the upload is opened in another window, its file may be replaced. */
  version: string;
  /** The container of its form. */
  container: string;
  /** The form's values, without the bank's findings and the signature. */
  held: Row;
  /**
   * Stands for the confirmation, whatever it is signed with. After a lost answer, the same file may come again under another reference: then the
   * maker is asked whether it is the same.
   */
  sent: SentForm;
  /** No answer came to the confirmation, so the bank may have carried it out: the file can't be sent under another reference. */
  isUnanswered?: boolean;
}
const pendingIn = (fm: FormManager): PendingUpload => fm.additionalConfig.pending;

/** What the bank calls it. It may answer the request as it does all others, with a transaction's header. */
export const referenceIn = (reply: Row | void): string | undefined => reply && (reply.INPUT_REFERENCE_NO || headerOf(reply)?.OD_REF_NO);

/** The requests of forms that got no answer. */
const unanswered = new WeakMap<FormManager, () => Promise<Row>>();

/**
 * Sends the file, which its maker has yet to read and confirm. After a lost answer, the earlier request is sent again first, to learn its
 * reference: this attempt then replaces that one, which could otherwise be confirmed by mistake.
 */
export const register = (fm: FormManager, codes: Codes, action: string, params: (data: Row) => Params = jsonData): Promise<Answered> => {
  const data: Row = { ...sentData(fm) };
  const answer = async (): Promise<Row> => {
    const earlier = await unanswered
      .get(fm)?.()
      .catch((error) => {
        if (!(error instanceof Refused)) throw error;
      });
    if (referenceIn(earlier)) data.refNo = fm.model.md.refNo = referenceIn(earlier);
    const asked = params(data);
    const send = () => save<Row>(codes, action, asked, { tells: saysMore });
    unanswered.set(fm, send);
    return send().catch((error) => {
      if (!(error instanceof Unanswered)) unanswered.delete(fm);
      throw error;
    });
  };
  return asSent(fm, answer());
};

/** Shows the summary of the upload, with the bank's findings, in place of its form. `prepare` adds further parts to it. */
export async function showUpload(
  fm: FormManager,
  button: ActionButtonConfig,
  container: string,
  codes: Codes,
  sent: Answered,
  prepare?: (fm: FormManager) => void,
): Promise<void> {
  const { reply, held } = sent;
  // Without a reference it could neither be confirmed nor withdrawn.
  const reference = referenceIn(reply);
  if (!reference) throw new Refused(reply);
  const pending: PendingUpload = {
    codes,
    reference,
    version: reply.INPUT_VER_NO || '1',
    container: button.containerId,
    held,
    sent: { getModelData: () => ({}) },
  };
  const extra = { ...fm.additionalConfig, BACKCONFIRM: undefined, PRECONFIRM: 'Y', pending };
  const set = { ...reply.DETAIL, refNo: reference };
  return reopen(fm, { container, mode: 'view', exit: 'CUSTOM', set, extra, prepare }, sent);
}

const about = (fm: FormManager): Row => {
  const UNIT_CRIT = fm.model.getValue('UNIT_VALUE');
  return { INPUT_REFERENCE_NO: pendingIn(fm).reference, ...(UNIT_CRIT && { UNIT_CRIT }) };
};

/** How an upload is confirmed, and what the user is told. */
interface Confirmation {
  request: Params;
  /** The upload's new status, if it isn't the one in `request`. */
  status?(reply: Row): string;
  /** Keys of the message and of the name of its subject, if they aren't those of the sub-product. */
  message?: string;
  kind?: string;
  /** It can be cancelled without a question. */
  dropsAtOnce?: boolean;
  /** Only some banks take it back to be changed: they say so in their own description. */
  hasNoWayBack?: boolean;
  /** The request that deletes it, with its parameters. */
  cancel?: [action: string, more: Params];
  /** The bundle with the bank's text for this function and status. */
  bundle?: string;
}
/** The request confirms a draft. Then the file waits until somebody else has checked it. */
export const plainConfirmation: Confirmation = {
  request: { INPUT_FUNCTION_CODE: 'BULKUP', MODE: 'VIEW', INPUT_TXN_STATUS: 'DR' },
  status: ({ INPUT_TXN_STATUS = 'RV' }) => INPUT_TXN_STATUS,
};

const signed = (fm: FormManager): Params => {
  const { PARAM1, PARAM2, AUTH_TYPE } = fm.getModelData();
  return AUTH_TYPE ? { REQUEST_TYPE: 'VALIDATE', ...jsonData({ PARAM1, PARAM2, AUTH_TYPE }) } : {};
};

/** The user has called a new file the same as an earlier one, which the bank has had since. */
const isCopy = (fm: FormManager, { TXN_HEADER_DATA: told }: Row): boolean =>
  Boolean(told?.TXN_HEADER_DATA?.RECEIVED_ON) && !pendingIn(fm).isUnanswered && !opened(fm).TXN_REF_NUM;

const confirm =
  (confirmation: Confirmation): Step =>
  async (fm) => {
    // The bank's form may have a field for an approver's response, though its maker needn't sign.
    if (get(fm, 'AUTH_TYPE') && !isResponseGiven(fm)) return false;
    const { request, status, message, kind, bundle } = confirmation;
    const pending = pendingIn(fm);
    const { codes } = pending;
    const sent = { ...about(fm), INPUT_VER_NO: pending.version, ...request, ...signed(fm) };
    const reply = await saveNew<Row>(pending.sent, codes, 'CONFIRM_SUBMIT', sent).catch((error) => {
      pending.isUnanswered ||= error instanceof Unanswered;
      return refusedSignature(error);
    });
    if (isSignatureRefused(reply)) {
      VYRREAUTHENTICATION.validateAttempts(reply);
      return false;
    }
    // If the draft of a copy stayed, it could be sent as well. Without an answer, the list of drafts still shows it.
    if (isCopy(fm, reply)) await drop(fm, confirmation).catch(() => {});
    VYRFORMCONTAINER.closeForm(fm);
    const accepted = {
      reference: reply.INPUT_REFERENCE_NO,
      status: status?.(reply) ?? String(request.INPUT_TXN_STATUS),
      functionCode: codes.function,
    };
    if (bundle) return showAccepted({ ...accepted, bundle, reason: reply.OD_REJECT_REASON }, reply);
    showAccepted(
      {
        ...accepted,
        message: text(message ?? `TXN_EDIT_MSG_${codes.subProduct}`),
        kind: text(kind ?? `TXT_MSG_${codes.subProduct}`),
        at: reply.HEADER_VALUE?.TXN_PROCESS_DATE_TIME,
      },
      reply,
    );
  };

const withdraw = async (fm: FormManager, action: string, more: Params = {}): Promise<void> => {
  const { codes, isUnanswered } = pendingIn(fm);
  if (isUnanswered) throw new Unanswered(codes);
  await save(codes, action, { ...about(fm), ...more });
};
const drop = (fm: FormManager, { cancel: [action, more] = ['CANCEL_TXN', {}] }: Confirmation): Promise<void> => withdraw(fm, action, more);

/**
 * The way back from the summary. The form has all its values again, and the
 * bank still has the file. The next file may be another, with other findings.
 */
const goBack: Step = async (fm) => {
  const { pending, ...extra } = fm.additionalConfig;
  await withdraw(fm, 'BACK_TXN');
  fm.model.md = { ...pending.held, refNo: pending.reference };
  await reopen(fm, {
    container: pending.container,
    mode: 'edit',
    exit: 'CANCEL',
    extra: { ...extra, PRECONFIRM: undefined, BACKCONFIRM: 'Y' },
    prepare: undefined,
  });
};

const cancel =
  (confirmation: Confirmation): Step =>
  async (fm) => {
    await drop(fm, confirmation);
    VYRFORMCONTAINER.closeForm(fm);
  };

/** Asks before a rejected upload is deleted: its maker may only have looked at it again. */
const mayDrop =
  ({ dropsAtOnce }: Confirmation): Step =>
  (fm) =>
    pendingIn(fm).held.Mode_Obj === 'edit'
      ? confirmed('LBL_DELETE_TXN', 'LBL_MESSAGE', TRB.CUSER)
      : dropsAtOnce || confirmed('LBL_CANCEL_CONFIRM', 'LBL_MESSAGE', TRB.CUSER);

/** The summary of a form, and its buttons. */
export function confirmationButtons(container: string, formId: string, confirmation = plainConfirmation): void {
  usualSummary(container, formId, [...(confirmation.hasNoWayBack ? [] : ['BACK']), 'CANCEL', 'CONFIRM']);
  defineButtons({
    [container]: { CONFIRM: [confirm(confirmation)], BACK: [goBack], CANCEL: [mayDrop(confirmation), cancel(confirmation)] },
  });
}

import { approvedBy, approversOf, isLastApproval, isSent, type Deed } from './approvals';
import { isInstructionChange, refuseInstructionChange } from './bills/instructions';
import { refusePayment, unbook, withAmountTaken, type Booking } from './booking';
import { people, type Right } from './data/companies';
import { dateText, dayInWords } from './dates';
import { carryOut, effectOf, seenTo } from './effects';
import type { Ledger, User } from './ledger';
import { isRecall, refuseRecall } from './payments/recall';
import { refusals, type RefusalCode } from './refusals';
import { words, type Words } from './words';

/** A file to be verified, ready for a batch, awaiting authorisation, authorised in part, authorised, released to the host, rejected, draft, template, deleted. */
export type Status = 'RV' | 'RB' | 'RA' | 'IO' | 'AO' | 'AH' | 'RO' | 'DR' | 'TMP' | 'DE';
export type Fields = Record<string, unknown>;

/** Rows that came with a form. */
export const rowsOf = (sent: unknown): Fields[] => (Array.isArray(sent) ? (sent as Fields[]) : []);

/** A payment in a file. */
export interface FileLine extends Fields {
  ACCOUNT: string;
  AMOUNT: string;
  /** Why the bank doesn't pay it. */
  FAULT?: Words;
}

export interface Transaction {
  reference: string;
  /** Grows with every change. A change that names an older one is refused: someone else was faster. */
  version: number;
  status: Status;
  gcif: string;
  maker: string;
  madeOn: string;
  product: string;
  subProduct: string;
  functionCode: string;
  /** The name of this kind of transaction in lists. */
  name: Words;
  /** The form that it was made with, where the bank knows it. */
  formId?: string;
  /** The facts that approvers read, under the same names for every kind. */
  about?: Fields;
  /** When the bank does what was approved, where that day is still to come. */
  due?: string;
  /** The day on which the bank did it, where that came after its approval. */
  doneOn?: string;
  data: Fields;
  reason?: string;
  /** The payments of a file. They stand beside its data, which every list carries. */
  lines?: FileLine[];
  /** The outcome, where the status alone would be misleading. */
  result?: Words;
  /** The money that it has moved. */
  booking?: Booking;
  /** All that was done to it, the oldest first. */
  deeds?: Deed[];
  /** The batch with which it is approved and released. */
  batch?: string;
  /** The ID of the request with which its maker has sent it. */
  requestId?: string;
}

export type TransactionCodes = Pick<Transaction, 'product' | 'subProduct' | 'functionCode' | 'name' | 'formId'>;

export const outcome: Record<Status, Words> = {
  RV: words('Sent. Someone must check it first.', 'أُرسلت. يجب أن يتحقق منها شخص أولاً.'),
  RB: words('Ready for a batch.', 'جاهزة للإضافة إلى حزمة.'),
  RA: words('Sent for approval.', 'أُرسلت للاعتماد.'),
  IO: words('Approved by you. Someone else must approve it too.', 'تم اعتمادك. يجب أن يعتمدها شخص آخر أيضاً.'),
  AO: words('Approved.', 'اعتُمدت.'),
  AH: words('Released and accepted by the bank.', 'صُرفت وقبلها البنك.'),
  RO: words('Rejected.', 'رُفضت.'),
  DR: words('Saved as a draft.', 'حُفظت كمسودة.'),
  TMP: words('Saved as a template.', 'حُفظت كنموذج.'),
  DE: words('Deleted.', 'حُذفت.'),
};

/** The names of the statuses, as people read them. */
export const statusNames: Record<Status, Words> = {
  RV: words('To be checked', 'بانتظار التحقق'),
  RB: words('Ready for a batch', 'جاهزة للحزم'),
  RA: words('For approval', 'بانتظار الاعتماد'),
  IO: words('Approved in part', 'معتمدة جزئياً'),
  AO: words('Approved', 'معتمدة'),
  AH: words('Released', 'مصروفة'),
  RO: words('Rejected', 'مرفوضة'),
  DR: words('Draft', 'مسودة'),
  TMP: words('Template', 'نموذج'),
  DE: words('Deleted', 'محذوفة'),
};

/** Many transactions of the product for payments move no money by themselves. */
export const isPayment = (transaction: Pick<Transaction, 'product' | 'subProduct' | 'functionCode'>): boolean =>
  transaction.product === 'PAYMNT' && !effectOf(transaction);

/** Approvers sign for files of payments, and for everything that moves money between a company's own accounts. */
export const needsSignature = (transaction?: Transaction): boolean =>
  transaction?.product === 'LQDY' || Boolean(transaction?.lines && isPayment(transaction));

const saves: Record<string, Status> = { SAVE_TXN: 'RA', UPDATE_TXN: 'RA', DRAFT_TXN: 'DR', SAVE_TEMP: 'TMP' };

const moves: Record<string, { from: Status[]; to: Status; right: Right }> = {
  VERIFY: { from: ['RV'], to: 'RA', right: 'approve' },
  AUTH_TXN: { from: ['RA', 'IO'], to: 'AO', right: 'approve' },
  REJECT_TXN: { from: ['RV', 'RA', 'IO', 'AO'], to: 'RO', right: 'approve' },
  TXN_SEND: { from: ['AO'], to: 'AH', right: 'approve' },
  DEL_TXN: { from: ['DR', 'RO', 'TMP', 'RB'], to: 'DE', right: 'make' },
};

/** Every user may do what changes no transaction. */
export function isAllowed({ rights }: User, action: string): boolean {
  const right = Object.hasOwn(saves, action) ? 'make' : Object.hasOwn(moves, action) && moves[action].right;
  return !right || rights.includes(right);
}

const carriedOut = words('Approved, and carried out.', 'اعتُمد الطلب ونُفذ.');
const nowAtBank = words('Approved. The bank has the request now.', 'اعتُمد الطلب، وهو الآن لدى البنك.');
const outcomeOf = (transaction: Transaction): Words => {
  const { status, due, result } = transaction;
  if (result) return result;
  const effect = effectOf(transaction);
  if (status !== 'AH' || !effect) return outcome[status];
  if (effect === seenTo) return nowAtBank;
  return due
    ? words(`Approved. It is carried out on ${dayInWords(due).english}.`, `اعتُمد الطلب. يُنفذ في ${dayInWords(due).arabic}.`)
    : carriedOut;
};

/** What the app's confirmation shows. */
export const header = (transaction: Transaction, message = outcomeOf(transaction)) => ({
  TXN_HEADER_DATA: {
    TXN_HEADER_DATA: {
      OD_REF_NO: transaction.reference,
      OD_STATUS: transaction.status,
      INPUT_TXN_STATUS: transaction.status,
      OD_FUNCTION_ID: transaction.functionCode,
      OD_PRODUCT_CODE: transaction.product,
      OD_REJECT_REASON: transaction.reason ?? '',
      MESSAGE: message,
    },
  },
});

/** One row of a list, or the details that a form opens with. */
export const transactionRow = (transaction: Transaction): Fields => ({
  INPUT_PRODUCT: transaction.product,
  INPUT_SUB_PRODUCT: transaction.subProduct,
  INPUT_FUNCTION_CODE: transaction.functionCode,
  PAYMENT_MODE: transaction.subProduct,
  ...transaction.data,
  ...transaction.about,
  TXN_REF_NUM: transaction.reference,
  INPUT_REFERENCE_NO: transaction.reference,
  INPUT_VER_NO: String(transaction.version),
  STATUS: transaction.status,
  STATUS_DESC: statusNames[transaction.status],
  PRODUCT: transaction.product,
  SUB_PRODUCT: transaction.subProduct,
  ACTION: transaction.functionCode,
  ACTION_DISPVAL: transaction.name,
  FORM_ID: transaction.formId,
  INPUT_HOST_CODE: transaction.functionCode,
  OD_MAKER_ID: transaction.maker,
  MAKER_NAME: people.find(({ id }) => id === transaction.maker)?.name,
  OD_MAKER_DATE: transaction.madeOn,
  OD_REJECT_REASON: transaction.reason ?? '',
  OD_REQUEST_ID: transaction.requestId,
  ENABLE_MULTI_SELECT: 'Y',
});

/** Drafts, rejected transactions and private templates are visible only to their maker, all others to the whole company. */
export const visibleTo = (user: User, { gcif, maker, status, data }: Transaction): boolean =>
  gcif === user.gcif && status !== 'DE' && (maker === user.id || (status === 'TMP' && data.TEMP === 'N') || isSent(status));

export const findTransaction = ({ transactions }: Ledger, user: User, reference: unknown): Transaction | undefined =>
  transactions.find((transaction) => transaction.reference === reference && visibleTo(user, transaction));

const note = ({ deeds = [] }: Pick<Transaction, 'deeds'>, { id: by }: User, action: string, status: Status, reason?: string): Deed[] => [
  ...deeds,
  { action, by, on: new Date(), status, reason },
];

/** Also finds a transaction that the user doesn't see any more: someone else may just have rejected it. */
const ofCompany = ({ transactions }: Ledger, { gcif }: User, reference: unknown): Transaction | undefined =>
  transactions.find((transaction) => transaction.reference === reference && transaction.gcif === gcif);

/** These deposit orders can't be changed after they were signed: once one is rejected, the user makes a new one. */
const isFinal = ({ subProduct }: Transaction): boolean => ['INVSTDB', 'INVSTRED'].includes(subProduct);
/** Whether its maker may still change or delete it. A payment that is in a batch belongs to the batch. */
export const isOpen = (transaction: Transaction): boolean =>
  !isFinal(transaction) && (['DR', 'RO', 'TMP'].includes(transaction.status) || (transaction.status === 'RB' && !transaction.batch));

/**
 * A user who lost the answer to their last change still sees the version before it. They may correct that one if nobody else has done
 * anything since.
 */
function isAsSeen({ version, deeds = [] }: Transaction, { id }: User, seen: unknown): boolean {
  const since = version - Number(seen);
  return since === 0 || (since > 0 && since < version && since <= deeds.length && deeds.slice(-since).every((deed) => isOwnSave(deed, id)));
}
const isOwnSave = ({ by, action }: Deed, user: string): boolean => by === user && Object.hasOwn(saves, action);

/** Saves what a form sent: a new transaction, or a newer version of one that its maker may still change. */
export function saveTransaction(
  ledger: Ledger,
  user: User,
  action: string,
  codes: TransactionCodes,
  sent: Fields,
): Transaction | RefusalCode {
  if (!isAllowed(user, action)) return 'NOT_ENTITLED';
  const isPaid = action === 'SAVE_TXN' && isPayment(codes);
  const known = findTransaction(ledger, user, sent.INPUT_REFERENCE_NO);
  const isFile = Boolean(known?.lines);
  const status = isPaid && isFile ? 'RV' : isPaid && sent.BATCH_MODE === 'yes' ? 'RB' : saves[action];
  const refused = isPaid
    ? refusePayment(ledger, user, codes.subProduct, sent, isFile)
    : status === 'RA' && isRecall(codes)
      ? refuseRecall(ledger, user.gcif, sent)
      : status === 'RA' && isInstructionChange(codes) && refuseInstructionChange(ledger, user.gcif, codes.functionCode, sent);
  if (refused) return refused;
  // A copied payment begins anew: that the earlier one was stopped, or had payments left out, doesn't hold for the copy.
  const data = isPaid ? { ...withAmountTaken(ledger, user.gcif, sent), ENDED: undefined, SKIPPED: undefined } : sent;
  // A template that is made of a draft leaves the draft as it is.
  const isOtherKind = known && (known.status === 'TMP') !== (status === 'TMP');
  if (!data.INPUT_REFERENCE_NO || isOtherKind) {
    const made = { version: 1, gcif: user.gcif, maker: user.id, madeOn: dateText(new Date()) };
    const reference = `T${String(ledger.transactions.length + 1).padStart(6, '0')}`;
    const transaction = { ...codes, about: undefined, ...made, reference, status, data, deeds: note({}, user, action, status) };
    ledger.transactions.push(transaction);
    return transaction;
  }
  if (!known || known.maker !== user.id) return 'UNKNOWN_TXN';
  if (!isAsSeen(known, user, data.INPUT_VER_NO)) return 'ERR_CONCR_ACCESS';
  if (!isOpen(known)) return ['RA', 'RV'].includes(known.status) ? 'SENT_BEFORE' : 'ERR_CONCR_ACCESS';
  // Earlier decisions keep what the transaction said at that time.
  const before = known.deeds?.map((deed) => ({ about: known.about, ...deed }));
  const deeds = note({ deeds: before }, user, action, status);
  return Object.assign(known, { ...codes, status, data, deeds, version: known.version + 1, reason: undefined, about: undefined });
}

/** Authorises, rejects, releases or deletes one transaction. */
export function moveTransaction(
  ledger: Ledger,
  user: User,
  action: string,
  row: { TXN_REF_NUM?: unknown; INPUT_VER_NO?: unknown },
  reason?: string,
): Transaction | RefusalCode {
  const transaction = ofCompany(ledger, user, row.TXN_REF_NUM);
  const { from, to, right } = moves[action];
  if (!transaction) return 'UNKNOWN_TXN';
  if (!user.rights.includes(right) || (right === 'make' && transaction.maker !== user.id)) return 'NOT_ENTITLED';
  if (right === 'approve' && transaction.maker === user.id) return 'OWN_TRANSACTION';
  if (action === 'REJECT_TXN' && !reason?.trim()) return 'REASON_MISSING';
  if (String(transaction.version) !== String(row.INPUT_VER_NO)) return 'ERR_CONCR_ACCESS';
  if (!from.includes(transaction.status) || (to === 'DE' && !isOpen(transaction))) return 'OTHER_STATUS';
  if (to === 'AO' && approvedBy(transaction).some(({ by }) => by === user.id)) return 'APPROVED_BEFORE';
  if (to === 'AO' && !approversOf(transaction).some(({ id }) => id === user.id)) return 'VERIFIED_BEFORE';
  const status = to === 'AO' && !isLastApproval(transaction, ledger.users) ? 'IO' : to;
  const refused = status === 'AO' && carryOut(ledger, transaction);
  if (refused) return refused;
  if (status === 'RO') unbook(transaction);
  const reached = status === 'AO' && effectOf(transaction) ? 'AH' : status;
  const deeds = note(transaction, user, action, reached, reason);
  // After the first of several approvals the version stays: the other approvers may have read it already.
  const version = transaction.version + (reached === 'IO' ? 0 : 1);
  return Object.assign(transaction, { status: reached, version, reason, deeds });
}

/** One outcome among several: the app tells the user what became of each. */
export function moveOutcome(ledger: Ledger, user: User, reference: unknown, moved: Transaction | RefusalCode): object {
  if (typeof moved !== 'string') return header(moved);
  const transaction = ofCompany(ledger, user, reference);
  return { ERR_CODE: moved, ...(transaction && header(transaction, refusals[moved])) };
}

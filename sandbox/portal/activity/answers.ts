/*
 * Answers four questions about transactions: what happened to one, who has approved it or still
 * has to, whether chosen ones are too late for their day, and what the agreement of a loan says.
 * Each handler looks the transaction up through findTransaction with the ledger and the user, and
 * then shapes its fields for the screen. Names and texts stay in both languages up to the answer.
 * Only the agreement leaves a trace: it remembers who asked for it, while the others just read.
 */
import { approvedBy, awaitsApproval, stillToApprove, type Deed } from '../approvals';
import { chosenRows } from '../chosen-rows';
import { isApprovedTooLate } from '../booking';
import { companies, people } from '../data/companies';
import { dateText, dayInWords, timeText } from '../dates';
import { amountWithCurrency } from '../money';
import { forReaders } from '../reader';
import { refuse } from '../refusals';
import type { Answer, Share } from '../share';
import { findTransaction, statusNames, type Transaction } from '../transactions';
import { inBoth, words, type Words } from '../words';

/**
 * An id that belongs to nobody known is shown as it is, so the result may be a plain string.
 */
const nameOf = (id: string): Words | string => people.find((person) => person.id === id)?.name ?? id;

/**
 * Also decides in deedsOf whether a first deed is a known one, and names the actions in the audit
 * trail.
 */
export const deedNames: Record<string, Words> = {
  SAVE_TXN: words('Made', 'الإنشاء'),
  UPDATE_TXN: words('Sent again', 'إعادة الإرسال'),
  DRAFT_TXN: words('Draft', 'مسودة'),
  SAVE_TEMP: words('Template', 'نموذج'),
  VERIFY: words('Check', 'التحقق'),
  AUTH_TXN: words('Approval', 'الاعتماد'),
  REJECT_TXN: words('Rejection', 'الرفض'),
  TXN_SEND: words('Release', 'الصرف'),
  DEL_TXN: words('Deletion', 'الحذف'),
};

/** The sandbox's first transactions were there before anyone did anything. */
const deedsOf = ({ deeds, maker, madeOn, status }: Transaction): (Omit<Deed, 'on'> & { on: string })[] => {
  // The status tells how it began: DR gives a draft, TMP a template, and any other a normal save.
  const first = { DR: 'DRAFT_TXN', TMP: 'SAVE_TEMP' }[String(status)] ?? 'SAVE_TXN';
  // A saved transaction may have moved on since, so its first step gets RA instead of today's
  // status. Drafts and templates are still what they were and keep theirs.
  const made = { action: first, by: maker, on: madeOn, status: first === 'SAVE_TXN' ? ('RA' as const) : status };
  const done = (deeds ?? []).map((deed) => ({ ...deed, on: timeText(deed.on) }));
  // Adds the made-up first step only if the recorded deeds don't begin with a save or a draft: a
  // lone AUTH_TXN becomes two steps, while SAVE_TXN and AUTH_TXN stay two. Without deeds the
  // hasOwn test fails first, so done[0] is never read when it is missing.
  return Object.hasOwn(deedNames, done[0]?.action) && /^(SAVE|DRAFT)/.test(done[0].action) ? done : [made, ...done];
};

const history: Answer = ({ params, ledger, user }) => {
  const transaction = findTransaction(ledger, user, params.INPUT_REF_NO);
  // An unknown reference is no refusal here: a fixed text takes the place of the list.
  if (!transaction) return { success: 'true', VIEWHISTORY_DETAILS: 'NO_RECORD_FOUND' };
  const { reference: TXN_REF_NUM, product: PRODUCT_CODE, subProduct: SUBPROD_CODE } = transaction;
  // The newest first: its status is the transaction's.
  const entries = deedsOf(transaction)
    .toReversed()
    .map(({ action, by, on, status, reason }) => ({
      TXN_REF_NUM,
      PRODUCT_CODE,
      SUBPROD_CODE,
      STATUS_DESC: statusNames[status],
      ACTION_DATE: on,
      ACTION_BY_USER_NM: nameOf(by),
      ACTION_DESC: deedNames[action],
      REASON: reason ?? '',
    }));
  return { success: 'true', VIEWHISTORY_DETAILS: entries };
};

/**
 * Has the shape of a list with one entry, so it can stand where names would.
 */
const message = (text: Words) => [{ DISPLAY_MSG: text }];

const approvers: Answer = ({ params, ledger, user }) => {
  const transaction = findTransaction(ledger, user, params.INPUT_REF_NO);
  if (!transaction) return refuse('UNKNOWN_TXN');
  const given = approvedBy(transaction).map(({ by, on }) => ({ USER_NM: nameOf(by), ACTION_DATE: timeText(on) }));
  const isWaiting = awaitsApproval(transaction.status);
  // Once the transaction no longer waits, nobody is pending, whoever could have approved it. The
  // list is then empty and the message below takes its place.
  const pending = isWaiting ? stillToApprove(transaction, ledger.users).map(({ name }) => ({ USER_NM: name })) : [];
  const nobodyYet = message(words('Nobody has approved it yet.', 'لم يعتمدها أحد بعد.'));
  const nobodyMore = message(words('Nobody needs to approve it now.', 'لا تحتاج إلى اعتماد الآن.'));
  const APPROVER_DETAILS = { AUTHORISERS: given.length ? given : nobodyYet, PENDING_APPROVERS: pending.length ? pending : nobodyMore };
  return { success: 'true', APPROVER_DETAILS };
};

const cutOff: Answer = ({ params, ledger, user }) => {
  // One entry for each chosen row. A reference that isn't found gets an empty type and N, so the
  // others are still answered.
  const CCY_CUTOFF_DATA = chosenRows(params.SELECTED_RECORDS).map(({ TXN_REF_NUM }) => {
    const transaction = findTransaction(ledger, user, TXN_REF_NUM);
    const isLate = transaction && isApprovedTooLate(transaction);
    return { TXN_REF_NUM, TXN_TYPE: transaction?.name ?? '', CCY_CUTOFF_FLAG: isLate ? 'Y' : 'N' };
  });
  // A rejected payment never leaves, so it can't be too late for its day.
  const isBreached = params.APPROVAL_ACTION !== 'REJECT' && CCY_CUTOFF_DATA.some((each) => each.CCY_CUTOFF_FLAG === 'Y');
  // One late row is enough for the whole: of two rows with one late, approving gives Y. Rejecting
  // gives N, though the late row keeps its own Y.
  return { success: 'true', CCY_CUTOFF_BREACH: isBreached ? 'Y' : 'N', CCY_CUTOFF_DATA };
};

/** Who has printed the agreement: each printed copy is binding. */
const printedBy = new WeakMap<Transaction, Set<string>>();

/**
 * The agreement to sign on paper. It says the same as its approver reads: which account lends to which, how much, from when, and on what
 * terms.
 */
const agreement: Answer = ({ params, ledger, user }) => {
  const transaction = findTransaction(ledger, user, params.INPUT_REFERENCE_NO);
  // The optional chaining lets one test refuse both a missing transaction and one of another kind.
  if (transaction?.subProduct !== 'ETLOAN') return refuse('UNKNOWN_TXN');
  const { TXN_FROM, TXN_TO, TXN_AMOUNT, TXN_CCY, TXN_DATE, TXN_MORE } = transaction.about ?? {};
  const known = printedBy.get(transaction) ?? new Set();
  // Must be read before the current user is added, so it names those who came earlier: empty at
  // first, then the first name for the second user. The Set holds a repeated name once.
  const LA_PRINTED_BY = [...known].join(', ');
  printedBy.set(transaction, known.add(user.name.english));
  const company = companies[user.gcif];
  // Each becomes a pair with English at 0 and Arabic at 1, as the texts below rely on.
  const [from, to, terms] = [TXN_FROM, TXN_TO, TXN_MORE].map(inBoth);
  const sum = TXN_AMOUNT ? forReaders(amountWithCurrency(String(TXN_AMOUNT), String(TXN_CCY))) : '';
  const day = TXN_DATE ? dayInWords(String(TXN_DATE)) : undefined;
  return {
    success: 'true',
    LA_DATA: {
      LA_PRINTED_BY,
      LA_PARTIES: words(
        `${company.english}: ${from[0]} lends to ${to[0]}`,
        `${company.arabic}: \u2068${from[1]}\u2069 يقرض \u2068${to[1]}\u2069`,
      ),
      LA_TEXT: words(
        [sum && `The borrower receives ${sum}`, day && `From: ${day.english}`, terms[0]].filter(Boolean).join(' · '),
        [sum && `يستلم المقترض \u2068${sum}\u2069`, day && `من: \u2068${day.arabic}\u2069`, terms[1]].filter(Boolean).join(' · '),
      ),
      LA_DATE: dateText(new Date()),
      LA_SIGNED_BY: '________________________    ________________________',
    },
  };
};

export const activityAnswers: Share = {
  replies: {
    'VIEW_HISTORY VSBLTY': history,
    'VIEW_APPROVE_DETAIL VSBLTY': approvers,
    'CHECK_CUTOFF VSBLTY': cutOff,
    'LEGAL_AGREEMENT_DATA VSBLTY': agreement,
  },
};

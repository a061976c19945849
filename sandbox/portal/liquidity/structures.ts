/*
 * Answers a company's requests to build, read, change, pause and end structures of instructions
 * that sweep money between its accounts. A user edits a working copy, kept under their ID in
 * `ledger.liquidity.working`: `fetch` and `readTransaction` fill it, `takeInstruction` and
 * `takeAway` change it, and `save` turns it into a transaction. These requests leave the live
 * structures as they are; those change when a transaction takes effect, through the functions put
 * into `effects` at the end. `INPUT_VER_NO` ties the two halves together: a change carries the
 * version that it began from, and is refused if the live structure has moved on since.
 */
import { awaitsApproval } from '../approvals';
import { ownAccounts } from '../accounts/balances';
import { findAccount } from '../booking';
import { dateOrder, dateText } from '../dates';
import { effects } from '../effects';
import { nextBusinessDay } from '../payments/days';
import { refuse, type RefusalCode } from '../refusals';
import type { Answer, Call } from '../share';
import { findTransaction, saveTransaction, type Fields, type Transaction } from '../transactions';
import { words, type Pair, type Words } from '../words';
import { keyOf } from './charts';
import { heldByOther, keepAll, letGoOfAll, take } from './holds';
import { agreementBetween } from './lending';
import { side, structureKinds, type Instruction, type Structure } from './records';
import { calendarsOf, endedId, plan, renameMoves } from './sweeps';

/** The facts that a window needs before it opens. */
export const firstData = (call: Call): Fields => {
  // Calendars without days are left out, and the frequency 'C' is offered below only if one
  // remains.
  const calendars = calendarsOf(call.ledger, call.user).filter(({ days }) => days.length);
  return {
    ENTL_ACC_LIST: ownAccounts(call).map(({ number }) => number),
    NEXT_BUSINESS_DATE: nextBusinessDay(),
    ALL_HOST_DATES_MAP: { H1: { DAT_NEXTDAY: nextBusinessDay() } },
    // Structures that make loans need an agreement.
    SUB_PROD_LIST: Object.entries(structureKinds)
      .filter(([, { makesLoans }]) => !makesLoans || call.ledger.liquidity.agreements.some(({ gcif }) => gcif === call.user.gcif))
      .map(([SUB_PROD_CODE, { name, mustShare, isReversible }]) => ({
        SUB_PROD_CODE,
        SUB_PROD_DESC: name,
        MUST_SHARE: mustShare,
        REVERSAL_ALLOWED: isReversible ? 'Y' : 'N',
      })),
    SUB_PROD_EXT_EXEC_MODE_MAP: { WITHIN: '3', ACROSS: '3', LOANS: '3' },
    SUB_PROD_INT_EXEC_MODE_MAP: { WITHIN: '1,8', ACROSS: '1', LOANS: '1' },
    EXEC_FREQ_LIST: ['D', 'W', 'M', 'Y', 'O', ...(calendars.length ? ['C'] : [])],
    CAL_LIST: calendars.map(({ code, description, days }) => ({ CAL_CODE: code, CAL_DESC: description, DATES: days })),
  };
};

/**
 * An unknown or missing code counts as ACROSS, so callers always get a kind to read `mustShare`
 * and `makesLoans` from.
 */
export const kindOf = ({ SUB_PROD_CODE }: Fields) => structureKinds[String(SUB_PROD_CODE)] ?? structureKinds.ACROSS;
/**
 * Unlike `refuse`, which takes a code, this answers with a sentence of its own in both languages.
 */
const refused = (...text: Pair) => ({ response: { VALIDATION_ERROR: words(...text) } });

const notOpen = refused(
  'This is no longer open at the bank. Look whether it was sent, and open it again.',
  'لم يعد هذا مفتوحاً لدى البنك. تحقق مما إذا كان قد أُرسل ثم افتحه مجدداً.',
);

/** Whether the instruction closes a circle: the same money would be swept for ever. */
function isCircle(rows: Instruction[], { INSTR_SUB_ACC_NO: from, INSTR_MASTER_ACC_NO: to }: Instruction): boolean {
  // Collects the accounts that money reaches from `number`, step by step. With A to B and B to C
  // in place, a new instruction from C to A gives `above(A)` = [B, C], which includes C: a circle.
  // `seen` ends the recursion should the rows themselves already hold a loop.
  const above = (number: unknown, seen: unknown[]): unknown[] =>
    rows
      .filter((row) => row.INSTR_SUB_ACC_NO === number && !seen.includes(row.INSTR_MASTER_ACC_NO))
      .flatMap(({ INSTR_MASTER_ACC_NO }) => [INSTR_MASTER_ACC_NO, ...above(INSTR_MASTER_ACC_NO, [...seen, INSTR_MASTER_ACC_NO])]);
  return from === to || above(to, []).includes(from);
}

/**
 * Adds one instruction to the working copy, or changes one in it. The checks all come before the
 * first write, so a refused instruction leaves the copy as it was.
 */
export const takeInstruction: Answer = (call) => {
  const {
    params,
    data,
    ledger: {
      liquidity: { working },
    },
    user,
  } = call;
  const own = ownAccounts(call).map(({ number }) => number);
  const instruction = data as Instruction;
  const isFirst = params.ADD_MORE_SAVE_INSTR_FLG === 'ADD_MORE_ACC';
  // The first instruction starts an empty structure, which replaces the user's earlier working
  // copy only at the end, once the instruction is accepted. Later ones need a copy that is already
  // there.
  const structure = isFirst ? { INSTR_LIST: [], SUB_PROD_CODE: data.SUB_PROD_CODE } : working.get(user.id);
  if (!structure) return notOpen;
  // Both accounts must be the user's own. The lookups below rely on this when they assert that an
  // account is found.
  if (![data.INSTR_SUB_ACC_NO, data.INSTR_MASTER_ACC_NO].every((number) => own.includes(String(number)))) return refuse('INVALID_DATA');
  // Instructions that end with this change don't count: others may take their place.
  const others = structure.INSTR_LIST.filter(
    ({ INSTR_ID, INSTR_TRACKER }) => INSTR_TRACKER !== 'T' && (params.MODE !== 'UPDATE' || String(INSTR_ID) !== params.INSTR_ID),
  );
  // An instruction that is itself marked 'T' can't close a circle, so it is let through.
  if (data.INSTR_TRACKER !== 'T' && isCircle(others, instruction))
    return refused('The money would come back to the account that it leaves.', 'سيعود المال إلى الحساب الذي خرج منه.');
  const { mustShare, makesLoans } = kindOf(structure);
  const [sub, master] = [data.INSTR_SUB_ACC_NO, data.INSTR_MASTER_ACC_NO].map((number) => findAccount(call.ledger, user.gcif, number)!);
  if (mustShare.includes('INSTR_CCY_CODE') && sub.currency !== master.currency)
    return refused('This structure stays within one currency. Choose another account.', 'هذا الهيكل ضمن عملة واحدة. اختر حساباً آخر.');
  if (makesLoans && !agreementBetween(call.ledger, sub, master))
    return refused('There is no loan agreement between these accounts yet.', 'لا توجد اتفاقية قرض بين هذين الحسابين بعد.');
  // The dates are compared as the values that `dateOrder` gives. As text, '02/02/2027' would come
  // before '31/01/2027'.
  const [start, end, pausedFrom, pausedUntil] = ['INSTR_START_DATE', 'INSTR_END_DATE', 'INSTR_SUSP_START_DATE', 'INSTR_SUSP_END_DATE'].map(
    (field) => dateOrder(String(data[field])),
  );
  // An instruction may start and end on the same day. The dates of a pause count only while the
  // pause is switched on.
  if (end < start || (data.INSTR_SUSP_STATUS === 'Y' && pausedUntil < pausedFrom)) return refuse('INVALID_DATA');
  keepAll(call.ledger, user);
  // Only an UPDATE looks for an existing row; IDs are compared as text because the parameter is
  // text. If none matches, the instruction is added as a new one.
  const known = structure.INSTR_LIST.find(({ INSTR_ID }) => params.MODE === 'UPDATE' && String(INSTR_ID) === params.INSTR_ID);
  // Fields that the request doesn't bring keep their values. A new row goes last, whatever
  // priority was sent: after two rows it gets priority 3.
  if (known) Object.assign(known, instruction);
  else structure.INSTR_LIST.push({ ...instruction, INSTR_PRIORITY: structure.INSTR_LIST.length + 1 });
  working.set(user.id, structure);
  return { success: 'true' };
};

/** IDs and priorities have no gaps. */
function without(rows: Instruction[], isGone: (row: Instruction) => boolean): Instruction[] {
  // The ID follows the place in the list, and the priority follows the rank among the rows that
  // are left. Take IDs 1, 2, 3 with priorities 3, 1, 2 and remove ID 2: the first row keeps ID 1
  // and gets priority 2, the last gets ID 2 and priority 1. `order.indexOf(row)` compares objects,
  // so the rows may be copied only after the ranking.
  const left = rows.filter((row) => !isGone(row));
  const order = left.toSorted((one, other) => Number(one.INSTR_PRIORITY) - Number(other.INSTR_PRIORITY));
  return left.map((row, index) => ({ ...row, INSTR_ID: index + 1, INSTR_PRIORITY: order.indexOf(row) + 1 }));
}
/**
 * Makes an answer that removes rows from the working copy. The caller's `isGone` sees each row
 * together with the request's parameters, so one function serves different ways to choose rows.
 * The live structure is untouched until the change is saved and takes effect.
 */
export const takeAway =
  (isGone: (row: Instruction, params: Call['params']) => boolean): Answer =>
  ({
    params,
    ledger: {
      liquidity: { working },
    },
    user,
  }) => {
    const structure = working.get(user.id);
    if (!structure) return refuse('INVALID_DATA');
    structure.INSTR_LIST = without(structure.INSTR_LIST, (row) => isGone(row, params));
    return { success: 'true' };
  };

/** A copy for the user to work on, with the names of the accounts in their own language. */
function copyOf(ledger: Call['ledger'], structure: Structure): Fields & Pick<Structure, 'INSTR_LIST'> {
  // These details are spread over the row in the copy, so they replace the names and agreement
  // data that were stored with it.
  const detailsOf = (row: Instruction): Fields => {
    const [sub, master] = [row.INSTR_SUB_ACC_NO, row.INSTR_MASTER_ACC_NO].map((wanted) =>
      ledger.accounts.find(({ number }) => number === wanted)!,
    );
    // Stays false for structures that make no loans, and spreading a value that isn't an object
    // adds no fields.
    const agreement = kindOf(structure).makesLoans && agreementBetween(ledger, sub, master);
    const loan = agreement && {
      INSTR_ICL_ID: agreement.AGRMNT_ID,
      INSTR_ICL_TRACKING: 'Y',
      VIEW_TRACK_END_DATE: agreement.AGRMNT_END_DATE,
    };
    // All users who see a company's accounts may sweep them.
    const rights = { IS_BOTH_ACC_ENTITLED_FOR_CRSTAM: 'Y', IS_BOTH_ACC_ENTITLED_FOR_AMLOSR: 'Y' };
    return { ...side('SUB', sub), ...side('MASTER', master), ...loan, ...rights };
  };
  // The rows are copied as well as the structure. Otherwise `takeInstruction`, which assigns into
  // a row, would change the live structure before approval.
  return { ...structure, INSTR_LIST: structure.INSTR_LIST.map((row) => ({ ...row, ...detailsOf(row) })) };
}

/**
 * A structure without an `STR_ID` has never been in force, so nothing is found for it. Ended
 * structures are found too, and callers that care must look at `STR_STATUS`.
 */
const liveOf = ({ liquidity: { structures } }: Call['ledger'], gcif: string, structure: Fields): Structure | undefined =>
  structures.find((each) => each.gcif === gcif && structure.STR_ID && keyOf(each) === keyOf(structure));

/**
 * Why a structure can't be changed now: it has ended, somebody else is changing it, or its last change waits for approval. `mended` is the
 * user's own change, which is sent again.
 */
function whyNot({ ledger, user }: Call, structure: Fields, mended?: unknown): Words | undefined {
  if (liveOf(ledger, user.gcif, structure)?.STR_STATUS === 'T') return words('This structure has ended.', 'انتهى هذا الهيكل.');
  // Transactions without an `STR_ID` in their data are passed over: they concern something else,
  // or a structure that is still new. Without the exception for `mended`, a user who sends their
  // own change again would be stopped by that very change.
  const isWaiting = ledger.transactions.some(
    ({ gcif, status, data, reference }) =>
      gcif === user.gcif &&
      awaitsApproval(status) &&
      reference !== mended &&
      (data.STRUC_DATA as Fields)?.STR_ID &&
      keyOf(data.STRUC_DATA as Fields) === keyOf(structure),
  );
  // If both reasons apply, the user reads that somebody else holds the structure.
  return (
    heldByOther(ledger, user, keyOf(structure)) ??
    (isWaiting ? words('A change of this structure waits for approval.', 'هناك تعديل لهذا الهيكل بانتظار الاعتماد.') : undefined)
  );
}

/** A change holds the whole structure as it was when its maker began. It must not undo another change since then. */
export function isOutdated(ledger: Call['ledger'], gcif: string, structure: Fields = {}): boolean {
  // A new structure has no live one and is never outdated. Versions are compared strictly as text,
  // so a number 3 would not match '3'; whatever raises a version must store it as a string.
  const live = liveOf(ledger, gcif, structure);
  return Boolean(live) && live!.INPUT_VER_NO !== structure.INPUT_VER_NO;
}

/**
 * An account may appear in several instructions, but is listed once, in the order of its first
 * appearance.
 */
const participantsOf = ({ INSTR_LIST }: Pick<Structure, 'INSTR_LIST'>): unknown[] => [
  ...new Set(INSTR_LIST.flatMap(({ INSTR_SUB_ACC_NO, INSTR_MASTER_ACC_NO }) => [INSTR_SUB_ACC_NO, INSTR_MASTER_ACC_NO])),
];

/**
 * Serves both viewing and changing. With `isChanged`, the user also gets a working copy and holds
 * the structure against others, unless `whyNot` gives a reason. Even then the data is sent, with
 * the reason in `MANAGE_STR_NA`, so the structure can still be shown.
 */
export const fetch =
  (isChanged: boolean): Answer =>
  (call) => {
    const {
      params: { SUMMARY_SELECTED_STR_ID: STR_ID, STR_GRPID },
      ledger,
      user,
    } = call;
    const { liquidity } = ledger;
    // Matching on `gcif` keeps a user to their own company's structures: another company's key is
    // answered like one that doesn't exist.
    const found = liquidity.structures.find((each) => each.gcif === user.gcif && keyOf(each) === keyOf({ STR_ID, STR_GRPID }));
    if (!found) return refuse('INVALID_DATA');
    const own = ownAccounts(call).map(({ number }) => number);
    const STRUC_DATA = {
      ...copyOf(ledger, found),
      EXISTING_INSTR_ID_LIST: found.INSTR_LIST.map(({ INSTR_ID }) => INSTR_ID).join(','),
      ENTITLED_HOST_ACC_IDS_LIST: own,
      ...Object.fromEntries(['CRSTAM', 'AMLOSR', 'CRSTSU', 'CRSTCN'].map((change) => [`ALL_ACC_ENTITLED_FOR_${change}`, 'Y'])),
    };
    const MANAGE_STR_NA = isChanged ? whyNot(call, found) : undefined;
    if (isChanged && !MANAGE_STR_NA) {
      liquidity.working.set(user.id, copyOf(ledger, found));
      take(ledger, user, keyOf(found));
    }
    return {
      success: 'true',
      STRUC_DATA,
      INIT_DATA: firstData(call),
      PARTICIPATING_ACC_LIST: participantsOf(found),
      ...(MANAGE_STR_NA && { MANAGE_STR_NA }),
    };
  };

const kinds: Record<string, Words> = {
  CRSTRC: words('New sweep structure', 'هيكل ترحيل جديد'),
  CRSTAM: words('Change of a sweep structure', 'تعديل هيكل ترحيل'),
  AMLOSR: words('Change of a loan sweep', 'تعديل ترحيل بالقروض'),
  CRSTSU: words('Pause of a sweep structure', 'إيقاف هيكل ترحيل'),
  CRSTCN: words('End of a sweep structure', 'إنهاء هيكل ترحيل'),
};
/**
 * CRSTSU stands for a pause as well as its end. `save` takes this name when `PORTAL_SUSPEND_FLG`
 * is 'N'.
 */
const resumption = words('Resumption of a sweep structure', 'استئناف هيكل ترحيل');
/**
 * The fields that a request may set on the structure itself. Others, such as `STR_STATUS` or
 * `INPUT_VER_NO`, stay as they are in the working copy even if the request brings them.
 */
const saved = [
  'STR_ID',
  'STR_GRPID',
  'STR_NAME',
  'STR_START_DATE',
  'STR_END_DATE',
  'PORTAL_SUSPEND_FLG',
  'SUSPEND_FLG',
  'STR_SUSP_START_DATE',
  'STR_SUSP_END_DATE',
  'SUB_PROD_CODE',
];

/**
 * Saves the instructions of the working copy. The request brings only the structure's own fields, and perhaps the order of the
 * instructions.
 */
export const save: Answer = (call) => {
  const { params, data, ledger, user } = call;
  const { working } = ledger.liquidity;
  const copy = working.get(user.id);
  if (!user.rights.includes('make')) return refuse('NOT_ENTITLED');
  // The user may have opened another structure in a second window since.
  if (!copy || (copy.STR_ID && data.STR_ID && keyOf(copy) !== keyOf(data))) return notOpen;
  // A structure needs at least one instruction even as a draft. Only a draft may go without a
  // name.
  if (!copy.INSTR_LIST.length || (!String(data.STR_NAME ?? '').trim() && params.INPUT_TXN_STATUS !== 'DR')) return refuse('INVALID_DATA');
  const order = params.INPUT_ACTION === 'MULTI_INSTR_SAVE_TXN' ? (data.INSTR_LIST as Instruction[]) : [];
  // To end a structure, the live one is sent: its approver must not read changes that were never sent.
  const ending = params.INPUT_FUNCTION_CODE === 'CRSTCN' ? liveOf(ledger, user.gcif, copy) : undefined;
  // Rows are matched by ID, and what was sent for a row is laid over it. Rows that the request
  // doesn't mention stay unchanged.
  const INSTR_LIST = (ending ?? copy).INSTR_LIST.map((row) => ({
    ...row,
    ...order.find(({ INSTR_ID }) => String(INSTR_ID) === String(row.INSTR_ID)),
  }));
  // A field that the request lacks keeps the value of the copy, while one that is sent empty
  // replaces it.
  const STRUC_DATA = {
    ...copy,
    ...Object.fromEntries(saved.filter((field) => field in data).map((field) => [field, data[field]])),
    INSTR_LIST,
  };
  // These checks compare with the live structure, which a new one doesn't have yet.
  if (copy.STR_ID) {
    const problem = whyNot(call, copy, data.INPUT_REFERENCE_NO);
    if (problem) return { response: { VALIDATION_ERROR: problem } };
    // A change that was sent before has a version of its own.
    if (isOutdated(ledger, user.gcif, data.INPUT_REFERENCE_NO ? copy : { ...copy, INPUT_VER_NO: data.INPUT_VER_NO }))
      return refuse('STRUCTURE_CHANGED');
  }
  // The request uses CRSTAM for both kinds of change. Here a change of a structure that makes
  // loans gets its own code, and with it its own name.
  const functionCode = params.INPUT_FUNCTION_CODE === 'CRSTAM' && kindOf(copy).makesLoans ? 'AMLOSR' : params.INPUT_FUNCTION_CODE;
  // Only changes that `begin` will carry out are tested, since a pause or an end brings no new
  // instructions. `begin` tests again, because days can pass before the approval. The `gcif` is
  // added since a new structure's working copy has none, and `hasIdle` needs it.
  if (params.INPUT_TXN_STATUS !== 'DR' && effects.get(functionCode) === begin && hasIdle(ledger, { ...STRUC_DATA, gcif: user.gcif }))
    return refuse('NEVER_RUNS');
  // Only these two have a day to name: every other change happens with its approval, whenever the structure itself has begun.
  const days: Fields = { CRSTRC: data.STR_START_DATE, CRSTSU: data.STR_SUSP_START_DATE };
  const about = { BENE_ACC_NAME: data.STR_NAME, INPUT_VALUE_DATE: days[functionCode] };
  const sent = { STRUC_DATA, ...about, INPUT_REFERENCE_NO: data.INPUT_REFERENCE_NO || undefined, INPUT_VER_NO: data.INPUT_VER_NO };
  const codes = {
    product: 'LQDY',
    subProduct: 'SWPS',
    functionCode,
    name: functionCode === 'CRSTSU' && data.PORTAL_SUSPEND_FLG === 'N' ? resumption : kinds[functionCode],
  };
  const transaction = saveTransaction(ledger, user, params.INPUT_TXN_STATUS === 'DR' ? 'DRAFT_TXN' : 'SAVE_TXN', codes, sent);
  // `saveTransaction` gives a refusal code as text instead of a transaction when it fails. The
  // holds are then kept, so the user can correct the change and try again.
  if (typeof transaction === 'string') return refuse(transaction);
  // The copy stays until the user works on another: if this answer is lost, they may still correct the structure and send it.
  letGoOfAll(ledger, user);
  return { success: 'true', INPUT_REFERENCE_NO: transaction.reference, INPUT_TXN_STATUS: transaction.status, TXN_PROCESS_DATE_TIME: now() };
};

/**
 * The time is in UTC: from '2027-01-04T09:05:07.123Z' the slice keeps '09:05:07'.
 */
export const now = (): string => `${dateText(new Date())} ${new Date().toISOString().slice(11, 19)}`;

export const readTransaction: Answer = (call) => {
  const { params, ledger, user } = call;
  const transaction = findTransaction(ledger, user, params.INPUT_REFERENCE_NO);
  const structure = transaction?.data.STRUC_DATA as Structure | undefined;
  if (!transaction || !structure) return refuse('UNKNOWN_TXN');
  // The copy comes from the transaction and not from the live structure, so the user goes on from
  // what they sent or drafted.
  if (params.INPUT_MODE === 'EDIT') ledger.liquidity.working.set(user.id, copyOf(ledger, structure));
  // `INPUT_VER_NO` in this answer is the transaction's version, and hides the structure's. The
  // working copy keeps the structure's, which is why `save` compares the copy's version for a
  // change that already has a reference.
  return {
    success: 'true',
    INIT_DATA: firstData(call),
    STRUC_DATA: {
      ...copyOf(ledger, structure),
      INPUT_REFERENCE_NO: transaction.reference,
      INPUT_VER_NO: String(transaction.version),
      PARTICIPATING_ACC_LIST: participantsOf(liveOf(ledger, user.gcif, structure) ?? { INSTR_LIST: [] }),
      OD_REJECT_REASON: transaction.status === 'RO' ? transaction.reason : '',
    },
  };
};

/**
 * Whether a new instruction in it would never run: its days may have passed while it waited for approval. Instructions that run already may
 * be given a last day.
 */
function hasIdle(ledger: Call['ledger'], structure: Structure): boolean {
  // For a structure that isn't live yet, the list is empty and all its instructions count as new.
  const known = liveOf(ledger, structure.gcif, structure)?.INSTR_LIST.map(({ INSTR_ID }) => String(INSTR_ID)) ?? [];
  return structure.INSTR_LIST.some((row) => {
    const { INSTR_ID, INSTR_TRACKER: mark, INSTR_SUSP_STATUS: paused, INSTR_EXEC_MODE: mode, INSTR_EXE_FREQ: frequency } = row;
    // A row marked 'N' with frequency 'O' is treated as new even if its ID is already live, so its
    // day is tested again.
    const isNew = !known.includes(String(INSTR_ID)) || (mark === 'N' && frequency === 'O');
    // Modes 6 and 8 are exempt: for them, having no planned day is no reason to refuse.
    const isPlanned = !['6', '8'].includes(String(mode));
    // `plan` gives an empty text when no day is left. Rows that are ending or paused may well have
    // none.
    return isNew && mark !== 'T' && paused !== 'Y' && isPlanned && !plan(ledger, structure, row);
  });
}

/** Puts an approved change into force. Instructions that it has ended are removed. */
function begin(ledger: Call['ledger'], { data, gcif }: Transaction): RefusalCode | void {
  const { structures } = ledger.liquidity;
  const structure = data.STRUC_DATA as Structure;
  // Both tests come before the first write, so a refused change leaves the ledger as it was.
  if (isOutdated(ledger, gcif, structure)) return 'STRUCTURE_CHANGED';
  if (hasIdle(ledger, { ...structure, gcif })) return 'NEVER_RUNS';
  const known = liveOf(ledger, gcif, structure);
  // The bank has gone on sweeping while this waited.
  const lastRun = ({ INSTR_ID }: Instruction) =>
    known?.INSTR_LIST.find((row) => String(row.INSTR_ID) === String(INSTR_ID))?.LAST_ACTION_DATE;
  // The last run is looked up by ID, so this must come before `without` gives out new IDs.
  const rows: Instruction[] = structure.INSTR_LIST.map((row) => ({ ...row, LAST_ACTION_DATE: lastRun(row) }));
  const left = rows.filter(({ INSTR_TRACKER }) => INSTR_TRACKER !== 'T');
  // `INSTR_SUSP_STATUS` stands before the row and is only a default, while the fields after the
  // row replace what it holds. Clearing `INSTR_TRACKER` matters: a mark left behind would count
  // again with the next change.
  const INSTR_LIST = without(rows, (row) => !left.includes(row)).map((row) => ({
    INSTR_SUSP_STATUS: 'N',
    ...row,
    OLD_INSTR_PRIORITY: row.INSTR_PRIORITY,
    INSTR_TERMINATION_FLG: 'N',
    INSTR_TRACKER: '',
    NEXT_ACTION_DATE: plan(ledger, { ...structure, gcif }, row),
  }));
  // A live structure keeps its identity and status whatever the transaction says. A new one is
  // numbered by the length of the list: after three structures comes S4. Ending a structure only
  // marks it, so it still counts. Version '0' becomes '1' below.
  const identity = known ?? {
    gcif,
    STR_ID: `S${structures.length + 1}`,
    STR_GRPID: 'G1',
    PORTAL_SUBPROD: kindOf(structure).makesLoans ? 'ETLOAN' : 'SWPS',
    SUSPEND_FLG: 'N',
    STR_STATUS: 'A',
    INPUT_VER_NO: '0',
  };
  const { STR_ID, STR_GRPID, PORTAL_SUBPROD, SUSPEND_FLG, STR_STATUS, INPUT_VER_NO } = identity as Structure;
  const live = {
    ...structure,
    gcif,
    STR_ID,
    STR_GRPID,
    PORTAL_SUBPROD,
    // An extended pause may have ended before its approval: what was approved counts.
    SUSPEND_FLG: structure.PORTAL_SUSPEND_FLG || SUSPEND_FLG,
    PORTAL_SUSPEND_FLG: undefined,
    STR_STATUS,
    INPUT_VER_NO: String(Number(INPUT_VER_NO) + 1),
    INSTR_LIST,
  };
  if (!known) return void structures.push(live);
  Object.assign(known, live);
  // Maps the old IDs to the new ones, for moves already made. If 2 of the IDs 1, 2, 3 has ended, 1
  // stays 1, 3 becomes 2, and 2 gives -1 + 1 = 0, which falls through to `endedId`. This holds
  // only as long as `without` numbers the rows by their place in `left`.
  renameMoves(ledger, known, new Map(rows.map((row) => [row.INSTR_ID, left.indexOf(row) + 1 || endedId])));
}
/**
 * Makes an effect that changes only the fields that `changes` returns; the instructions sent with
 * the transaction are ignored. Unlike `begin`, it needs a live structure. The version goes up here
 * too, so other changes begun from the old version are refused.
 */
const alter =
  (changes: (structure: Fields) => Fields) =>
  (ledger: Call['ledger'], { data, gcif }: Transaction): RefusalCode | void => {
    const wanted = data.STRUC_DATA as Structure;
    const live = liveOf(ledger, gcif, wanted);
    if (!live || isOutdated(ledger, gcif, wanted)) return 'STRUCTURE_CHANGED';
    Object.assign(live, changes(wanted), { INPUT_VER_NO: String(Number(live.INPUT_VER_NO) + 1) });
    // New first and last days of the structure also change the next days of its instructions.
    for (const row of live.INSTR_LIST) row.NEXT_ACTION_DATE = plan(ledger, live, row);
  };
// `save` recognises these codes by their shared function, so a wrapper around `begin` here would
// switch off its early test for idle instructions.
effects.set('CRSTRC', begin);
effects.set('CRSTAM', begin);
effects.set('AMLOSR', begin);
// The request's `PORTAL_SUSPEND_FLG` becomes the live `SUSPEND_FLG`, so the same effect pauses
// with 'Y' and resumes with 'N'.
effects.set(
  'CRSTSU',
  alter(({ PORTAL_SUSPEND_FLG, STR_SUSP_START_DATE, STR_SUSP_END_DATE, STR_NAME, STR_START_DATE, STR_END_DATE }) => ({
    SUSPEND_FLG: PORTAL_SUSPEND_FLG,
    STR_SUSP_START_DATE,
    STR_SUSP_END_DATE,
    STR_NAME,
    STR_START_DATE,
    STR_END_DATE,
  })),
);
// Nothing that was sent is taken over. The structure stays in the list, and `whyNot` refuses
// further changes of it.
effects.set(
  'CRSTCN',
  alter(() => ({ STR_STATUS: 'T' })),
);

import type { Account } from '../data/accounts';
import { dateOrder, dateText, daysFromNow } from '../dates';
import type { Ledger } from '../ledger';
import { unitsOf } from '../money';
import { movedToOpenDay } from '../payments/days';
import { paid, received } from '../payments/rates';
import type { Fields, Transaction } from '../transactions';
import { words } from '../words';
import { balanceAfter } from './ahead';
import type { SweepCalendar } from './calendars';
import { agreementBetween, moveByItself, noteMove, roomFor, settleLoans } from './lending';
import type { Instruction, Structure, SweptForTheNight } from './records';

const oneDay = 24 * 60 * 60 * 1000;
const text = (value: unknown): string => String(value ?? '');

/** Whether the schedule names this day, open or closed. */
function isPlanned(row: Instruction, day: number, calendars: readonly SweepCalendar[]): boolean {
  const [start, end] = [row.INSTR_START_DATE, row.INSTR_END_DATE].map((date) => dateOrder(text(date)));
  if (day < start || day > end) return false;
  const [date, first] = [new Date(day), new Date(start)];
  const [option, unit1, unit2] = [row.INSTR_EXE_FREQ_OPTION, row.INSTR_EXE_FREQ_UNIT1, row.INSTR_EXE_FREQ_UNIT2].map(text);
  const weekday = text(date.getUTCDay() || 7);
  const isLastWeek = new Date(day + 7 * oneDay).getUTCMonth() !== date.getUTCMonth();
  const isNth = unit2 === weekday && (unit1 === 'L' ? isLastWeek : Math.ceil(date.getUTCDate() / 7) === Number(unit1));
  const lastDay = new Date(Date.UTC(date.getUTCFullYear(), date.getUTCMonth() + 1, 0)).getUTCDate();
  const isDate = date.getUTCDate() === Math.min(Number(unit2), lastDay);
  const isRight = row.EXE_FREQ_MON_YER_OPTION === 'WEEKDAY' ? isNth : isDate;
  const months = (date.getUTCFullYear() - first.getUTCFullYear()) * 12 + date.getUTCMonth() - first.getUTCMonth();
  const days = Math.round((day - start) / oneDay);
  const weekOf = (time: Date) => Math.floor((time.getTime() / oneDay + 3) / 7);
  switch (row.INSTR_EXE_FREQ) {
    case 'D':
      return days % Number(option) === 0;
    case 'W':
      return weekday === unit1 && (weekOf(date) - weekOf(first)) % Number(option) === 0;
    case 'M':
      return isRight && months % Number(option) === 0;
    case 'Y':
      return isRight && date.getUTCMonth() + 1 === Number(option);
    case 'O':
      return dateOrder(text(row.INSTR_EXEC_DATE)) === day;
    default:
      return calendars.some(({ code, days: named }) => code === row.INSTR_CAL_CODE && named.includes(dateText(date)));
  }
}

const isOpen = (day: string): boolean => movedToOpenDay(day) === day;
const openDayBefore = (day: number): string => (isOpen(dateText(new Date(day))) ? dateText(new Date(day)) : openDayBefore(day - oneDay));

/** The first day after this one on which it runs. On closed days it runs the next day, the day before, not at all, or all the same. */
export function nextRun(row: Instruction, after: string, calendars: readonly SweepCalendar[] = []): string {
  const from = dateOrder(after);
  const option = row.INSTR_HOLIDAY_OPTION || row.EXE_FREQ_DAILY_UNIT1;
  // Begins some days earlier: on a Sunday, Saturday's sweep may still be ahead, if it waits for Monday.
  const first = Math.max(from - 7 * oneDay, dateOrder(text(row.INSTR_START_DATE)) || 0);
  // A yearly day may fall on weekends twice in a row.
  for (let day = first; day < first + 1200 * oneDay; day += oneDay) {
    if (!isPlanned(row, day, calendars)) continue;
    const planned = dateText(new Date(day));
    const isKept = isOpen(planned) || option === 'U';
    const runs = isKept ? planned : option === 'P' ? openDayBefore(day) : option === 'C' ? after : movedToOpenDay(planned);
    if (dateOrder(runs) > from) return runs;
  }
  return '';
}

/** What is to be left in the account, in smallest units, by kind of sweep. */
function targetOf(row: Instruction, balance: number, currency: string): number {
  const units = (field: string) => unitsOf(text(row[field]), currency);
  const [least, most, amount] = [units('INSTR_MIN_BALANCE'), units('INSTR_MAX_BALANCE'), units('INSTR_TRANSFER_AMOUNT')];
  const filled = balance < least ? least + units('INSTR_CR_MARGIN') : balance;
  const emptied = balance > most ? most - units('INSTR_DR_MARGIN') : balance;
  switch (row.INSTR_SWP_TYPE) {
    case 'ST':
      return balance - amount;
    case 'CT':
      return filled;
    case 'DT':
      return emptied;
    case 'RB':
      return balance < least ? filled : emptied;
    case 'RT':
      return balance < least || balance > most ? amount : balance;
    default:
      return amount;
  }
}

const [sweptName, returnedName] = [words('Sweep', 'ترحيل رصيد'), words('Sweep that goes back', 'إعادة رصيد مُرحّل')];

/**
 * Moves what an account has too much to the main account, or what it lacks back from there. It never takes more than there is, and uses the
 * overdraft only if the company wants that.
 */
function sweep(ledger: Ledger, structure: Structure, row: Instruction, day: string): void {
  const { gcif, STR_NAME, PORTAL_SUBPROD } = structure;
  const find = (number: unknown) => ledger.accounts.find((account) => account.gcif === gcif && account.number === number)!;
  const [sub, master] = [find(row.INSTR_SUB_ACC_NO), find(row.INSTR_MASTER_ACC_NO)];
  const counted = (account: Account) =>
    row[account === sub ? 'INSTR_SUB_BAL_TYPE' : 'INSTR_MASTER_BAL_TYPE'] === 'A' ? balanceAfter(ledger, account, day) : account.balance;
  const over = counted(sub) - targetOf(row, counted(sub), sub.currency);
  const [debit, credit] = over > 0 ? [sub, master] : [master, sub];
  const wanted = over > 0 ? over : paid(-over, master.currency, sub.currency);
  const agreement = PORTAL_SUBPROD === 'ETLOAN' ? agreementBetween(ledger, sub, master) : undefined;
  // A sweep that makes a loan needs an agreement.
  const room = PORTAL_SUBPROD !== 'ETLOAN' ? Infinity : agreement ? roomFor(ledger, debit, agreement, day) : 0;
  const [least, most] = ['MIN', 'MAX'].map((end) => {
    const limit = unitsOf(text(row[`INSTR_SUB_${end}_${debit === sub ? 'DR' : 'CR'}_AMOUNT`]), sub.currency);
    return debit === sub ? limit : paid(limit, debit.currency, sub.currency);
  });
  const taken = Math.min(wanted, counted(debit) + (row.INSTR_FORCE_DEBIT === 'Y' ? debit.overdraft : 0), room, most || Infinity);
  if (taken <= 0 || taken < least) return;
  const booking = { debit, taken, credit, given: received(taken, debit.currency, credit.currency), currency: credit.currency };
  const about = { BENE_ACC_NAME: STR_NAME, SWEPT_BY: nameOf(structure, row), LOAN_TR_AGRMNT_ID: agreement?.AGRMNT_ID };
  moveByItself(ledger, gcif, day, sweptName, about, booking);
  if (row.INSTR_REV_IND === 'Y') ledger.liquidity.goingBack.push({ day, gcif, about, booking });
}

/** Last night's sweeps are in the balances already; people also want to read them. */
export function noteLastNight(ledger: Ledger): void {
  const [structure] = ledger.liquidity.structures;
  const row = structure.INSTR_LIST.find(({ INSTR_SWP_TYPE }) => INSTR_SWP_TYPE === 'TB')!;
  const [debit, credit] = [row.INSTR_SUB_ACC_NO, row.INSTR_MASTER_ACC_NO].map((wanted) =>
    ledger.accounts.find(({ number }) => number === wanted)!,
  );
  const about = { BENE_ACC_NAME: structure.STR_NAME, SWEPT_BY: nameOf(structure, row) };
  const booking = { debit, taken: 4_200_00, credit, given: 4_200_00, currency: credit.currency };
  noteMove(ledger, structure.gcif, daysFromNow(-1), sweptName, about, booking);
}

/** Which instruction a sweep belongs to. */
export const nameOf = ({ STR_ID, STR_GRPID }: Fields, { INSTR_ID }: Fields): string => [STR_ID, STR_GRPID, INSTR_ID].join('_');

/** Sweeps of instructions that have ended still belong to their structure, under this ID. */
export const endedId = 'ended';
/** Instructions get new IDs when one before them ends: their earlier sweeps follow them. */
export function renameMoves(ledger: Ledger, structure: Structure, ids: Map<unknown, unknown>): void {
  const names = new Map([...ids].map((pair) => pair.map((INSTR_ID) => nameOf(structure, { INSTR_ID })) as [string, string]));
  for (const { data } of ledger.transactions) {
    const name = names.get(text(data.SWEPT_BY));
    if (name) data.SWEPT_BY = name;
  }
}

/** The last sweep of a structure, or of one of its instructions. */
export const lastMove = (ledger: Ledger, structure: Structure, row?: Instruction): Transaction | undefined => {
  const names = (row ? [row] : [...structure.INSTR_LIST, { INSTR_ID: endedId }]).map((each) => nameOf(structure, each));
  return ledger.transactions.findLast(({ gcif, data }) => gcif === structure.gcif && names.includes(text(data.SWEPT_BY)));
};

/** Money that was only lent for the night goes back first, as far as it is still there. */
function giveBack(ledger: Ledger, today: string): void {
  const { goingBack } = ledger.liquidity;
  const isDue = ({ day }: SweptForTheNight) => dateOrder(day) < dateOrder(today);
  for (const { gcif, about, booking } of goingBack.filter(isDue)) {
    const { debit: credit, credit: debit, taken, given } = booking;
    const left = Math.min(given, Math.max(0, debit!.balance));
    if (!left) continue;
    const returned = left === given ? taken : received(left, debit!.currency, credit.currency);
    moveByItself(ledger, gcif, today, returnedName, about, {
      debit: debit!,
      taken: left,
      credit,
      given: returned,
      currency: credit.currency,
    });
  }
  ledger.liquidity.goingBack = goingBack.filter((each) => !isDue(each));
}

export const isPaused = ({ SUSPEND_FLG, STR_SUSP_START_DATE, STR_SUSP_END_DATE }: Structure, day: number): boolean =>
  SUSPEND_FLG === 'Y' && !(day < dateOrder(text(STR_SUSP_START_DATE))) && !(day > dateOrder(text(STR_SUSP_END_DATE)));
const isInstructionPaused = (row: Instruction, day: number): boolean =>
  isPaused(
    {
      SUSPEND_FLG: row.INSTR_SUSP_STATUS,
      STR_SUSP_START_DATE: row.INSTR_SUSP_START_DATE,
      STR_SUSP_END_DATE: row.INSTR_SUSP_END_DATE,
    } as unknown as Structure,
    day,
  );

export const calendarsOf = ({ liquidity: { calendars } }: Ledger, { gcif }: { gcif: string }): SweepCalendar[] =>
  calendars.filter((each) => each.gcif === gcif);

/** The next day of an instruction in a live structure. Today counts, unless it has run today already; days outside the structure's own or of a pause don't. */
export function plan(ledger: Ledger, structure: Structure, row: Instruction, today = dateText(new Date())): string {
  const from = dateOrder(today) - (row.LAST_ACTION_DATE === today ? 0 : oneDay);
  const before = Math.max(from, (dateOrder(text(structure.STR_START_DATE)) || 0) - oneDay);
  const next = nextRun(row, dateText(new Date(before)), calendarsOf(ledger, structure));
  if (next && isInstructionPaused(row, dateOrder(next))) {
    const last = text(row.INSTR_SUSP_END_DATE);
    return last && plan(ledger, structure, { ...row, LAST_ACTION_DATE: last }, last);
  }
  return dateOrder(next) > dateOrder(text(structure.STR_END_DATE)) ? '' : next;
}

/** When the first of its instructions runs. */
export const nextDayOf = ({ INSTR_LIST }: Structure): string =>
  INSTR_LIST.map(({ NEXT_ACTION_DATE }) => text(NEXT_ACTION_DATE))
    .filter(Boolean)
    .toSorted((one, other) => dateOrder(one) - dateOrder(other))[0] ?? '';

/** New days in a calendar change the next days of all instructions that follow it. */
export function replan(ledger: Ledger, { gcif, code }: SweepCalendar): void {
  for (const structure of ledger.liquidity.structures.filter((each) => each.gcif === gcif && each.STR_STATUS !== 'T')) {
    for (const row of structure.INSTR_LIST)
      if (row.INSTR_EXE_FREQ === 'C' && row.INSTR_CAL_CODE === code) row.NEXT_ACTION_DATE = plan(ledger, structure, row);
  }
}

/** Removes pauses that are over, so that users who change the structure later aren't asked about them. */
function endPauses(structure: Structure, day: number): void {
  const isOver = (end: unknown): boolean => dateOrder(text(end)) < day;
  if (isOver(structure.STR_SUSP_END_DATE)) Object.assign(structure, { SUSPEND_FLG: 'N', STR_SUSP_START_DATE: '', STR_SUSP_END_DATE: '' });
  for (const row of structure.INSTR_LIST)
    if (isOver(row.INSTR_SUSP_END_DATE)) Object.assign(row, { INSTR_SUSP_STATUS: 'N', INSTR_SUSP_START_DATE: '', INSTR_SUSP_END_DATE: '' });
}

function runStructure(ledger: Ledger, structure: Structure, today: string): void {
  const day = dateOrder(today);
  const due = structure.INSTR_LIST.filter((row) => dateOrder(text(row.NEXT_ACTION_DATE)) <= day);
  const between = ({ INSTR_SUB_ACC_NO, INSTR_MASTER_ACC_NO }: Instruction) => [INSTR_SUB_ACC_NO, INSTR_MASTER_ACC_NO].sort().join();
  /** The company wants only the other sweep on a day that both have. */
  const isLeftOut = (row: Instruction) =>
    row.INSTR_SUPP_OVERLAP === 'Y' && due.some((other) => other !== row && between(other) === between(row));
  for (const row of structure.INSTR_LIST.toSorted((one, other) => Number(one.INSTR_PRIORITY) - Number(other.INSTR_PRIORITY))) {
    if (!due.includes(row)) continue;
    // Noted before the sweep: whatever goes wrong then, no money moves twice for the same day.
    row.LAST_ACTION_DATE = today;
    row.NEXT_ACTION_DATE = plan(ledger, structure, row, today);
    const isOver = dateOrder(text(structure.STR_END_DATE)) < day;
    if (!isOver && !isLeftOut(row) && !isPaused(structure, day) && !isInstructionPaused(row, day)) sweep(ledger, structure, row, today);
  }
}

/**
 * Runs all sweeps that are due, in the order that the company has given them. Called before every request, so that a new day begins with
 * its sweeps done.
 */
export function runSweeps(ledger: Ledger, today = dateText(new Date())): void {
  giveBack(ledger, today);
  settleLoans(ledger, today);
  for (const structure of ledger.liquidity.structures) {
    if (structure.STR_STATUS === 'T') continue;
    endPauses(structure, dateOrder(today));
    try {
      runStructure(ledger, structure, today);
    } catch (error) {
      // One customer's structure must not keep everybody from the bank.
      console.error(`Structure ${structure.STR_ID} of ${structure.gcif} could not be swept.`, error);
    }
  }
}

/** What a structure would move now: on copies of the accounts, so that nothing stays of it. */
export function tryOut(ledger: Ledger, structure: Structure): Ledger['transactions'] {
  const today = dateText(new Date());
  const INSTR_LIST = structure.INSTR_LIST.map((row) => ({ ...row, NEXT_ACTION_DATE: today }));
  const trial = {
    ...ledger,
    accounts: ledger.accounts.map((account) => ({ ...account })),
    transactions: [...ledger.transactions],
    liquidity: { ...ledger.liquidity, goingBack: [], structures: [{ ...structure, SUSPEND_FLG: 'N', INSTR_LIST }] },
  };
  runStructure(trial, trial.liquidity.structures[0], today);
  return trial.transactions.slice(ledger.transactions.length);
}

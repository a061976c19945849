import type { Account } from '../data/accounts';
import { dateOrder, dateText } from '../dates';
import type { Ledger } from '../ledger';
import { unitsOf } from '../money';
import { movedToOpenDay } from '../payments/days';
import { paid, received } from '../payments/rates';
import { words } from '../words';
import type { SweepCalendar } from './calendars';
import type { Instruction, Structure } from './records';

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
  const first = Math.max(from + oneDay, dateOrder(text(row.INSTR_START_DATE)) || 0);
  for (let day = first; day < first + 800 * oneDay; day += oneDay) {
    if (!isPlanned(row, day, calendars)) continue;
    const planned = dateText(new Date(day));
    const option = row.EXE_FREQ_DAILY_UNIT1;
    if (isOpen(planned) || option === 'U') return planned;
    const moved = option === 'P' ? openDayBefore(day) : option === 'C' ? after : movedToOpenDay(planned);
    if (dateOrder(moved) > from) return moved;
  }
  return '';
}

/** What is to be left in the account, in smallest units, by kind of sweep. */
function targetOf(row: Instruction, { balance, currency }: Account): number {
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

/** Too much goes up, what is missing comes down: never more than there is. Nobody has asked to borrow for it. */
function sweep(ledger: Ledger, { gcif, STR_NAME }: Structure, row: Instruction, day: string): void {
  const find = (number: unknown) => ledger.accounts.find((account) => account.gcif === gcif && account.number === number)!;
  const [sub, master] = [find(row.INSTR_SUB_ACC_NO), find(row.INSTR_MASTER_ACC_NO)];
  const over = sub.balance - targetOf(row, sub);
  const [debit, credit] = over > 0 ? [sub, master] : [master, sub];
  const wanted = over > 0 ? over : paid(-over, master.currency, sub.currency);
  const taken = Math.min(wanted, debit.balance);
  if (taken <= 0) return;
  const given = received(taken, debit.currency, credit.currency);
  debit.balance -= taken;
  credit.balance += given;
  ledger.transactions.push({
    reference: `T${String(ledger.transactions.length + 1).padStart(6, '0')}`,
    version: 1,
    status: 'AH',
    gcif,
    maker: 'BANK',
    madeOn: day,
    product: 'LQDY',
    subProduct: 'SWPS',
    functionCode: 'SWEEP',
    name: words('Sweep', 'ترحيل رصيد'),
    data: { BENE_ACC_NAME: STR_NAME },
    booking: { debit, taken, credit, given, currency: credit.currency },
  });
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

/** The next day of an instruction in a live structure. Today counts, unless it has run today already; days outside the structure's own don't. */
export function plan(ledger: Ledger, structure: Structure, row: Instruction, today = dateText(new Date())): string {
  const from = dateOrder(today) - (row.LAST_ACTION_DATE === today ? 0 : oneDay);
  const before = Math.max(from, (dateOrder(text(structure.STR_START_DATE)) || 0) - oneDay);
  const next = nextRun(row, dateText(new Date(before)), calendarsOf(ledger, structure));
  return dateOrder(next) > dateOrder(text(structure.STR_END_DATE)) ? '' : next;
}

/** When the first of its instructions runs. */
export const nextDayOf = ({ INSTR_LIST }: Structure): string =>
  INSTR_LIST.map(({ NEXT_ACTION_DATE }) => text(NEXT_ACTION_DATE))
    .filter(Boolean)
    .toSorted((one, other) => dateOrder(one) - dateOrder(other))[0] ?? '';

/** Other days in a calendar are other days for all that follows it. */
export function replan(ledger: Ledger, { gcif, code }: SweepCalendar): void {
  for (const structure of ledger.liquidity.structures.filter((each) => each.gcif === gcif && each.STR_STATUS !== 'T')) {
    for (const row of structure.INSTR_LIST)
      if (row.INSTR_EXE_FREQ === 'C' && row.INSTR_CAL_CODE === code) row.NEXT_ACTION_DATE = plan(ledger, structure, row);
  }
}

function runStructure(ledger: Ledger, structure: Structure, today: string): void {
  const day = dateOrder(today);
  for (const row of structure.INSTR_LIST.toSorted((one, other) => Number(one.INSTR_PRIORITY) - Number(other.INSTR_PRIORITY))) {
    if (!(dateOrder(text(row.NEXT_ACTION_DATE)) <= day)) continue;
    // Whatever goes wrong afterwards: no money moves twice for the same day.
    row.LAST_ACTION_DATE = today;
    row.NEXT_ACTION_DATE = plan(ledger, structure, row, today);
    const isOver = dateOrder(text(structure.STR_END_DATE)) < day;
    if (!isOver && !isPaused(structure, day) && !isInstructionPaused(row, day)) sweep(ledger, structure, row, today);
  }
}

/** Runs whatever is due, each structure in the order that its owner has given it. Asked before every request: a new day has its sweeps behind it. */
export function runSweeps(ledger: Ledger, today = dateText(new Date())): void {
  for (const structure of ledger.liquidity.structures) {
    if (structure.STR_STATUS === 'T') continue;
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
    transactions: [],
    liquidity: { ...ledger.liquidity, structures: [{ ...structure, SUSPEND_FLG: 'N', INSTR_LIST }] },
  };
  runSweeps(trial, today);
  return trial.transactions;
}

import { accountName } from '../account-label';
import type { Booking } from '../booking';
import { accounts, type Account } from '../data/accounts';
import { daysFromNow } from '../dates';
import { nextBusinessDay } from '../payments/days';
import type { Fields } from '../transactions';
import { words, type Words } from '../words';
import { seededCalendars, type SweepCalendar } from './calendars';
import type { Hold } from './holds';

export interface Instruction extends Fields {
  INSTR_ID: number | string;
  INSTR_PRIORITY: number | string;
}
export interface Structure extends Fields {
  gcif: string;
  INSTR_LIST: Instruction[];
}

/** A sweep that goes back the next morning. */
export interface SweptForTheNight {
  day: string;
  gcif: string;
  about: Fields;
  booking: Booking;
}

/** All that the bank remembers about its customers' liquidity. */
export interface LiquidityBook {
  structures: Structure[];
  /** The copies that users are working on, by user ID. They count only once they are sent. */
  working: Map<string, Pick<Structure, 'INSTR_LIST'> & Fields>;
  /** Who is working on a structure or a transaction, by its reference. */
  held: Map<string, Hold>;
  agreements: (Fields & { gcif: string })[];
  calendars: SweepCalendar[];
  goingBack: SweptForTheNight[];
}

interface StructureKind {
  name: Words;
  /** Which details its accounts must have in common. */
  mustShare: string[];
  /** The money may go back the next morning. */
  isReversible?: true;
  /** Each sweep is a loan, under an agreement between the two accounts. */
  makesLoans?: true;
}
export const structureKinds: Record<string, StructureKind> = {
  WITHIN: { name: words('Within one currency', 'ضمن عملة واحدة'), mustShare: ['INSTR_CCY_CODE'], isReversible: true },
  ACROSS: { name: words('Across currencies', 'بين العملات'), mustShare: [] },
  LOANS: { name: words('With a loan for each sweep', 'بقرض لكل ترحيل'), mustShare: ['INSTR_CCY_CODE'], makesLoans: true },
};

/** The same details of an account on either side of an instruction. */
export const side = (name: 'SUB' | 'MASTER', account: Account): Fields => ({
  [`INSTR_${name}_ACC_NO`]: account.number,
  [`INSTR_${name}_ACC_NAME`]: accountName(account),
  [`INSTR_${name}_CCY_CODE`]: account.currency,
  [`${name}_ACC_HOST_ID`]: 'H1',
  [`${name}_AC_SRNO`]: account.number,
  [`${name}_REVERSAL_ALLOWED`]: 'Y',
  [`${name}_BAL_TYPES`]: 'L,A',
  [`${name}_MAX_TXN_AMT`]: '10000000',
});

const instruction = (id: number, from: Account, to: Account, type: string, amounts: Fields): Instruction => ({
  INSTR_ID: id,
  INSTR_PRIORITY: id,
  OLD_INSTR_PRIORITY: id,
  ...side('SUB', from),
  ...side('MASTER', to),
  INSTR_SWP_TYPE: type,
  ...amounts,
  INSTR_EXEC_MODE: '1',
  INSTR_EXE_FREQ: 'D',
  INSTR_EXE_FREQ_OPTION: '1',
  EXE_FREQ_DAILY_UNIT1: 'N',
  INSTR_START_DATE: daysFromNow(-90),
  INSTR_END_DATE: '',
  INSTR_SUSP_STATUS: 'N',
  INSTR_TERMINATION_FLG: 'N',
  NEXT_ACTION_DATE: nextBusinessDay(),
});

/** Last night's sweeps are in the balances already. */
export function seededLiquidity(): LiquidityBook {
  const named = (name: string) => accounts.find((account) => account.name.english === name)!;
  return {
    structures: [
      {
        gcif: 'CEDAR',
        STR_ID: 'S1',
        STR_GRPID: 'G1',
        STR_NAME: 'Daily sweep',
        SUB_PROD_CODE: 'ACROSS',
        PORTAL_SUBPROD: 'SWPS',
        STR_START_DATE: daysFromNow(-90),
        STR_END_DATE: '',
        SUSPEND_FLG: 'N',
        STR_STATUS: 'A',
        INPUT_VER_NO: '1',
        INSTR_LIST: [
          instruction(1, named('Investment reserve'), named('Payroll'), 'DT', {
            INSTR_MAX_BALANCE: '650000.00',
            INSTR_DR_MARGIN: '10000.00',
          }),
          instruction(2, named('Tax reserve'), named('Operating account'), 'TB', { INSTR_TRANSFER_AMOUNT: '200000.00' }),
          instruction(3, named('Payroll'), named('Operating account'), 'RB', {
            INSTR_MIN_BALANCE: '10000.00',
            INSTR_MAX_BALANCE: '20000.00',
            INSTR_CR_MARGIN: '2000.00',
            INSTR_DR_MARGIN: '2000.00',
          }),
        ],
      },
    ],
    working: new Map(),
    held: new Map(),
    agreements: [],
    calendars: seededCalendars(),
    goingBack: [],
  };
}

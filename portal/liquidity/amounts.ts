// How much an instruction moves: the fields of each kind of sweep, and the checks of their amounts.
import { numutil } from '../../framework/core/decimal';
import { getCurrBasedFormattedAmount, leftToRight } from '../../framework/forms/formats';
import { withoutCommas } from '../shell/fields';
import type { Row } from '../shell/form';

const [LEAST, MOST, CREDIT, DEBIT, AMOUNT] = [
  'INSTR_MIN_BALANCE',
  'INSTR_MAX_BALANCE',
  'INSTR_CR_MARGIN',
  'INSTR_DR_MARGIN',
  'INSTR_TRANSFER_AMOUNT',
];

/** Zero balance, target balance, fixed amount, credit trigger, debit trigger, range, target within a range. */
export const sweepTypes: Record<string, readonly string[]> = {
  ZB: [AMOUNT],
  TB: [AMOUNT],
  ST: [AMOUNT],
  CT: [LEAST, CREDIT],
  DT: [MOST, DEBIT],
  RB: [LEAST, MOST, CREDIT, DEBIT],
  RT: [LEAST, MOST, AMOUNT],
};
export const amountFields = [LEAST, MOST, CREDIT, DEBIT, AMOUNT];

/** The least and the most that one sweep credits to the sub account, and that it debits from it. They can stay empty. */
const [LEAST_IN, MOST_IN, LEAST_OUT, MOST_OUT] = [
  'INSTR_SUB_MIN_CR_AMOUNT',
  'INSTR_SUB_MAX_CR_AMOUNT',
  'INSTR_SUB_MIN_DR_AMOUNT',
  'INSTR_SUB_MAX_DR_AMOUNT',
];
export const limitFields = [LEAST_IN, MOST_IN, LEAST_OUT, MOST_OUT];
/** The most that the account allows for one transaction. */
export const MOST_ALLOWED = 'SUB_MAX_TXN_AMT';

type Judge = (order: (one: string, other: string) => number, values: Record<string, string>) => boolean;
const aboveZero =
  (field: string): Judge =>
  (order, values) =>
    order(values[field], '0') > 0;
const spread = ({ [LEAST]: least, [MOST]: most }: Record<string, string>): string => numutil.sub(most || '0', least || '0');
const withinSpread =
  (field: string): Judge =>
  (order, values) =>
    order(values[field], spread(values)) <= 0;
const isWithin =
  (from: string, to: string): Judge =>
  (order, { [AMOUNT]: amount, [from]: least, [to]: most }) =>
    (!least || order(amount, least) >= 0) && (!most || order(amount, most) <= 0);

const any = Object.keys(sweepTypes).join(' ');
const isAllowed =
  (field: string): Judge =>
  (order, { [field]: amount, [MOST_ALLOWED]: most }) =>
    !most || order(amount, most) <= 0;
const isAbove =
  (field: string, other: string): Judge =>
  (order, { [field]: amount, [other]: least }) =>
    !least || order(amount, least) > 0;

/** Field, the kinds of sweeps to which the rule applies, the condition, and the message. For each field the first rule that fails counts. */
const rules: [field: string, types: string, holds: Judge, message: string][] = [
  [MOST, 'RB RT', (order, values) => order(spread(values), '0') > 0, 'ERR_MAX_BAL_GREATERTHAN_MIN_BAL_CHK'],
  [CREDIT, 'CT', aboveZero(CREDIT), 'ERR_CRTRIGGER_CR_MARGIN_GREATERTHAN_CHK'],
  [CREDIT, 'RB', aboveZero(CREDIT), 'ERR_RANGEBAL_CR_MARGIN_GREATERTHAN_CHK'],
  [CREDIT, 'RB', withinSpread(CREDIT), 'ERR_CR_MARGIN_GREATERTHAN_MAX_MIN_BAL_CHK'],
  [DEBIT, 'DT', aboveZero(DEBIT), 'ERR_DRTRIGGER_DR_MARGIN_GREATERTHAN_CHK'],
  [DEBIT, 'RB', aboveZero(DEBIT), 'ERR_RANGEBAL_DR_MARGIN_GREATERTHAN_CHK'],
  [DEBIT, 'RB', withinSpread(DEBIT), 'ERR_DR_MARGIN_GREATERTHAN_MAX_MIN_BAL_CHK'],
  [AMOUNT, 'TB', aboveZero(AMOUNT), 'ERR_INSTR_TGT_BALANCE_ZERO_CHK'],
  [AMOUNT, 'ST', aboveZero(AMOUNT), 'ERR_TRANSFER_AMOUNT_GREATERTHAN_CHK'],
  [AMOUNT, 'ST', isWithin(LEAST_OUT, MOST_OUT), 'ERR_RANGECHK_INSTR_TRANSFER_AMOUNT_SWEEPT_IN'],
  [AMOUNT, 'ZB', (order, values) => order(values[AMOUNT], '0') <= 0, 'ERR_ZEROBL_TGTBAL_CHK'],
  [
    AMOUNT,
    'RT',
    (order, values) => !values[LEAST] || !values[MOST] || isWithin(LEAST, MOST)(order, values),
    'ERR_RANGECHK_RT_INSTR_TRANSFER_AMOUNT',
  ],
  [MOST_IN, any, isAllowed(MOST_IN), 'ERR_MAX_AMT_CR_TO_SUB_AC_DEFAULT_CHK'],
  [MOST_IN, any, isAbove(MOST_IN, LEAST_IN), 'ERR_MAX_MIN_CR_TO_SUB_AC_GREATERTHAN_CHK'],
  [MOST_OUT, any, isAllowed(MOST_OUT), 'ERR_MAX_AMT_DR_FROM_SUB_AC_DEFAULT_CHK'],
  [MOST_OUT, any, isAbove(MOST_OUT, LEAST_OUT), 'ERR_MAX_MIN_DR_FROM_SUB_AC_GREATERTHAN_CHK'],
];

/** Field -> key of the message about its amount. Empty fields aren't checked here. */
export function problemsIn(values: Row): Record<string, string> {
  const plain = Object.fromEntries(Object.entries(values).map(([field, value]) => [field, withoutCommas(String(value ?? ''))]));
  const order = (one = '', other = ''): number => numutil.compare2Num(one || '0', other || '0');
  const found: Record<string, string> = {};
  for (const [field, types, holds, message] of rules) {
    if (plain[field] && types.split(' ').includes(plain.INSTR_SWP_TYPE) && !holds(order, plain)) found[field] ??= message;
  }
  return found;
}

const isGiven = (amount: unknown): boolean => /[1-9]/.test(String(amount ?? ''));
/** Those of the fields that have an amount. */
export const given = (instruction: Row, fields: readonly string[] = []): string[] => fields.filter((field) => isGiven(instruction[field]));
/** "10,000.00 EUR": all amounts are in the currency of the sub account. */
export const amountIn = ({ INSTR_SUB_CCY_CODE: currency = '', ...instruction }: Row, field: string): string =>
  leftToRight(`${getCurrBasedFormattedAmount(currency, String(instruction[field]))} ${currency}`);

/** Empties amounts that were typed for another kind of sweep. */
export const withoutOthers = (values: Row): Row => ({
  ...values,
  ...Object.fromEntries(amountFields.filter((field) => !sweepTypes[values.INSTR_SWP_TYPE]?.includes(field)).map((field) => [field, ''])),
});

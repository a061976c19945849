/*
 * Builds the table of a company's account activity with its other figures, and keeps two of them
 * in step. A change in the second credit column leads to a new yearly turnover, and that to a new
 * band. The names made by `kind` tie it together, as followTurnover finds its controls through
 * them.
 */
import { type FormGroup, Validators } from '@angular/forms';
import { merge } from 'rxjs';
import { amount, choice, type Fields } from '../../core/forms/fields';
import { pattern } from '../../core/models';
import { type ActivityKind, activityFields, sumOf } from '../shared/activity';

const error = (name: string) => `AccountActivityInfo.Validation.ENTER_VALID_${name}`;

/**
 * kind('cash_trans') has the credits cash_trans_credit and cash_trans_credit_1. The second of each
 * pair is the one that the turnover is reckoned from.
 */
const kind = (name: string): ActivityKind => ({
  title: `AccountActivityInfo.${name}`,
  credit: [`${name}_credit`, `${name}_credit_1`],
  debit: [`${name}_debit`, `${name}_debit_1`],
});
export const activityKinds = ['cash_trans', 'cross_border_trans', 'trade_finance', 'other_trans'].map(kind);
export const activityTotals = kind('total_trans');

/** The texts themselves are kept. `most` belongs to the lower band. */
const turnoverBands = [
  { value: 'Upto AED 5 million', name: 'AccountActivityInfo.BAND.LOW', most: 5_000_000 },
  { value: 'AED 5 to AED 15 million', name: 'AccountActivityInfo.BAND.MIDDLE', most: 15_000_000 },
  { value: 'Above AED 15 million', name: 'AccountActivityInfo.BAND.HIGH', most: Infinity },
];
/**
 * Takes the first band that reaches far enough, so they have to stay in rising order. 5000000 is
 * still in the lowest, 5000001 in the middle one. Infinity catches the rest, which is why a number
 * always finds a band.
 */
const bandOf = (turnover: number): string => turnoverBands.find(({ most }) => turnover <= most)!.value;

const figure = (name: string) => ({ ...amount(error(name), Validators.pattern(pattern.decimalRegex)), most: 15 });

/**
 * The band starts as bandOf(0), in line with the turnover's start of '0'.
 */
export const figureFields = {
  average_transaction_value: { ...choice(error('AVERAGE_EXPECTED_VAL'), turnoverBands, bandOf(0)), wide: true },
  total_assets: figure('TOTAL_ASSETS'),
  total_liabilities: figure('TOTAL_LIABILITIES'),
  /** A loss needs the minus sign, which number keyboards lack. */
  net_income: {
    ...amount(error('NET_INCOME'), Validators.pattern(/^-?\d+(\.\d{1,2})?$/)),
    signed: true,
    most: 15,
    hint: 'AccountActivityInfo.NET_INCOME_HINT',
  },
  annual_turnover: { ...figure('ANNUAL_TURNOVER'), start: '0', locked: true, hint: 'AccountActivityInfo.ANNUAL_TURNOVER_HINT' },
  no_of_branches: { ...amount(error('NO_OF_BRANCHES'), Validators.pattern(pattern.numberOnlyRegex)), most: 5 },
} satisfies Fields;

export const activityTable: Fields = { ...activityFields(activityKinds, activityTotals, error('AVERAGE_EXPECTED_VAL')), ...figureFields };

/**
 * The turnover is what comes in over twelve such months, or the one that the bank has `known` while these are empty. Its band follows, and
 * can still be corrected.
 */
export function followTurnover({ controls }: FormGroup, known: (name: string) => unknown = () => undefined): void {
  const { annual_turnover: turnover, average_transaction_value: band } = controls;
  const month = controls[activityTotals.credit[1]];
  const cells = activityKinds.map(({ credit }) => controls[credit[1]]);
  // The cells are followed as well as their total, because they decide whose figure counts. When a
  // typed 250000 is cleared and the bank knows the same total, the month reads 250000 before and
  // after, yet the turnover has to change.
  merge(month.valueChanges, ...cells.map((cell) => cell.valueChanges)).subscribe(() => {
    // One filled cell is enough to set the bank's figure aside, and the text '0' counts as filled.
    // The 0 then lets the next line reckon the year.
    const ofBank = cells.some(({ value }) => !!value) ? 0 : sumOf([known('annual_turnover')]);
    const year = String(ofBank || sumOf([month.value * 12]));
    // Setting an equal value would still emit, and the subscription below would overwrite a band
    // that was corrected by hand.
    if (year !== turnover.value) turnover.setValue(year);
  });
  // A corrected band therefore stands until the turnover itself changes. An empty turnover counts
  // as 0.
  turnover.valueChanges.subscribe((value) => band.setValue(bandOf(Number(value))));
}

/*
 * Checks how cells, totals, turnover and band follow each other in a real form group. Both tests
 * connect addUp and followTurnover first and only then patch values, since these react to changes.
 */
import { groupOf } from '../../core/forms/fields';
import { addUp } from '../shared/activity';
import { activityKinds, activityTable, activityTotals, followTurnover } from './activity.fields';

// The rows sit at the edges of the bands: 416666 × 12 = 4999992 stays below 5 million, 1250000 ×
// 12 is exactly 15 million and still in the middle band, and another 0.1 a month goes beyond it.
it.each([
  ['416666', '', '416666', '4999992', 'Upto AED 5 million'],
  ['1250000', '', '1250000', '15000000', 'AED 5 to AED 15 million'],
  ['1250000', '0.1', '1250000.1', '15000001.2', 'Above AED 15 million'],
])('cash of %s and trade of %s come to %s a month and %s a year: %s', (cash, trade, total, turnover, band) => {
  const group = groupOf(activityTable);
  addUp(group, activityKinds, activityTotals);
  followTurnover(group);
  group.patchValue({ cash_trans_credit: '9', cash_trans_debit_1: '77', cash_trans_credit_1: cash, trade_finance_credit_1: trade });
  expect(group.getRawValue()).toMatchObject({
    total_trans_credit: '9',
    total_trans_debit_1: '77',
    total_trans_credit_1: total,
    annual_turnover: turnover,
    average_transaction_value: band,
  });
});

it('a total that the bank knows stands until one of its cells is filled, also when saved answers come back', () => {
  const group = groupOf(activityTable);
  const known = (name: string) => ({ total_trans_credit_1: 250_000, annual_turnover: 2_900_000 })[name];
  addUp(group, activityKinds, activityTotals, known);
  followTurnover(group, known);
  group.patchValue({ total_trans_credit_1: '250000', annual_turnover: '2900000' });
  const totals = () => [group.getRawValue()['total_trans_credit_1'], group.getRawValue()['annual_turnover']];
  group.patchValue({ cash_trans_credit: '', cash_trans_credit_1: '', other_trans_credit_1: '' });
  expect(totals()).toEqual(['250000', '2900000']);
  group.patchValue({ cash_trans_credit_1: '100' });
  expect(totals()).toEqual(['100', '1200']);
  // The same total as the bank's, but typed: 250000 × 12 = 3000000 replaces the known 2900000.
  group.patchValue({ cash_trans_credit_1: '250000' });
  expect(totals()).toEqual(['250000', '3000000']);
  // With its cells empty again, the bank's figures return.
  group.patchValue({ cash_trans_credit_1: '' });
  expect(totals()).toEqual(['250000', '2900000']);
});

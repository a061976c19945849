import { groupOf } from '../../core/forms/fields';
import { addUp } from '../shared/activity';
import { activityKinds, activityTable, activityTotals, followTurnover } from './activity.fields';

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

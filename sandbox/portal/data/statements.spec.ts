/*
 * Checks the statements of a newly opened ledger, once for each account, by turning the shown
 * amounts back into smallest units.
 */
import { expect, test } from 'vitest';
import { dateOrder, daysFromNow } from '../dates';
import { unitsOf } from '../money';
import { openLedger } from '../ledger';
import { statement } from './statements';

const { accounts, transactions } = openLedger();

test.each(accounts)('$number: a year of lines adds up to its balance, line by line, and never leaves its overdraft', (account) => {
  const lines = statement(account, transactions);
  // The minus is taken off before unitsOf and comes back as a factor: -45.00 becomes 4500, then
  // -4500.
  const units = (index: number, field: string) =>
    unitsOf(String(lines[index][field]).replace('-', ''), account.currency) * (String(lines[index][field]).startsWith('-') ? -1 : 1);
  const total = lines.reduce((sum, _, index) => sum + units(index, 'TXN_AMOUNT'), 0);
  expect(total).toBe(account.balance);
  expect(Math.min(...lines.map((_, index) => units(index, 'BALANCE_AMT')))).toBeGreaterThanOrEqual(-account.overdraft);
  for (let index = 1; index < lines.length; index++) {
    // Lines run from new to old: an older balance of 900 plus the newer line's 100 must give
    // 1,000.
    expect(units(index, 'BALANCE_AMT') + units(index - 1, 'TXN_AMOUNT')).toBe(units(index - 1, 'BALANCE_AMT'));
  }
  expect(dateOrder(String(lines.at(-1)!.TRANSACTION_DATE))).toBeLessThanOrEqual(dateOrder(daysFromNow(-365)));
});

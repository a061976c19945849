/*
 * Checks what the last two columns of a view show when the bank sends "0.00" as the equivalent: a
 * dash, or a real zero. The answer depends on the view, on the level (2 or 3) and on rateExist.
 * Each case is one call of shown, which runs total for both columns over the same row.
 */
import { expect, test } from 'vitest';
import { total, views } from './totals';

/** The last cells of a currency (2) or a whole group (3): an amount and what all is worth. */
const shown = (view: string, row: Record<string, string>, at: 2 | 3) =>
  views[view].columns.slice(-2).map((column) => total(views[view], row, column, at));

// CROSS_ENTITY shows both sides of addsUp. At 2 only the last column depends on TOTAL_EquiInUSD,
// so 5.00 stays. At 3 a zero in TOTAL_EQUI_AMT turns the 5.00 into a dash too.
test.each([
  ['CURRENT_DAY', 2, { TOTAL_BalBaseCur: '5.00', TOTAL_EquiInUSD: '0.00', rateExist: 'false' }, ['5.00', '–']],
  ['CURRENT_DAY', 2, { TOTAL_BalBaseCur: '0.00', TOTAL_EquiInUSD: '0.00', rateExist: 'true' }, ['0.00', '0.00']],
  ['CROSS_ENTITY', 2, { TwelveMonTotal: '5.00', TOTAL_EquiInUSD: '0.00' }, ['5.00', '–']],
  ['CROSS_ENTITY', 3, { TwelveMonTotalSum: '5.00', TOTAL_EQUI_AMT: '0.00' }, ['–', '–']],
  ['PROJECTED_CURRENCY_VIEW', 2, { TOTAL_BalBaseCur: '5.00', TOTAL_EquiInUSD: '0.00' }, ['5.00', '–']],
  ['PROJECTED_ENTITY_VIEW', 2, { TOT_BASE_ENTY_AMT: '5.00', TOT_EQUI_ENTY_AMT: '0.00' }, ['5.00', '–']],
  ['PROJECTED_ENTITY_VIEW', 3, { TOT_BASE_PRD_AMT: '5.00', TOT_EQUI_PRD_AMT: '0.00' }, ['5.00', '–']],
  ['PROJECTED_ENTITY_VIEW', 3, { TOT_BASE_PRD_AMT: '5.00', TOT_EQUI_PRD_AMT: '4.00' }, ['5.00', '4.00']],
] as const)('%s: what can’t be converted isn’t shown as no money (%i, %o)', (view, at, row, cells) => {
  expect(shown(view, row, at)).toEqual(cells);
});

// The totals of the company's cash positions, in each way to arrange them.
import { formatNumberIn } from '../../framework/forms/formats';
import type { Row } from '../shell/form';

/** Shown for a total that the bank can’t convert. It sends "0.00" for that. */
const NONE = '–';

/** A column, and the names under which an account, a currency's total and an entity's total have its value. */
export type Column = readonly [label: string, ofAccount: string, ofCurrency: string, ofGroup: string];

export interface View {
  /** The ID of its panel, and the bank's name for it. */
  panel: string;
  title: string;
  groups: 'Entities' | 'Period';
  columns: readonly Column[];
  noAccounts: string;
  /** The bank tells where it has no rate, so that any other zero is one. */
  tellsRates?: true;
  /** An entity's figures add up several currencies, so none of them is known without what it is worth. */
  addsUp?: true;
  /** The other way to arrange the projections. */
  other?: string;
}

export const equivalent: Column = ['EQUI_IN_CCY', 'EquinCCY', 'TOTAL_EquiInUSD', 'TOTAL_EQUI_AMT'];
export const balance: Column = ['BAL_BY_BSE_CCY', 'BalByBaseCCY', 'TOTAL_BalBaseCur', ''];
const horizons = ['curr', 'OneD', 'OneWk', 'TwoWk', 'OneMon', 'TwoMon', 'NineMon', 'TwelveMon'].map((name): Column => [
  `TOTAL_${name}`,
  name,
  `${name}Total`,
  `${name}TotalSum`,
]);

export const views: Record<string, View> = {
  CURRENT_DAY: {
    panel: 'CURRENTDAY_VIEW_PANEL',
    title: 'LBL_CASH_POS_TODAY',
    groups: 'Entities',
    columns: [balance, equivalent],
    noAccounts: 'SYS_ERR',
    tellsRates: true,
  },
  CROSS_ENTITY: {
    panel: 'CROSSENTITY_VIEW_PANEL',
    title: 'LBL_CASH_POS_ENTITIES',
    groups: 'Entities',
    columns: [...horizons, equivalent],
    addsUp: true,
    noAccounts: 'ENTL_NOACC_ERR',
  },
  PROJECTED_CURRENCY_VIEW: {
    panel: 'PROJECTED_VIEW_PANEL',
    title: 'LBL_CASH_POS_HEADER_BY_CCY',
    groups: 'Entities',
    columns: [balance, equivalent],
    noAccounts: 'ENTL_NOACC_ERR',
    other: 'PROJECTED_ENTITY_VIEW',
  },
  PROJECTED_ENTITY_VIEW: {
    panel: 'PROJECTED_VIEW_PANEL',
    title: 'LBL_CASH_POS_HEADER_BY_PERIOD',
    groups: 'Period',
    noAccounts: 'ENTL_NOACC_ERR',
    other: 'PROJECTED_CURRENCY_VIEW',
    columns: [
      ['BAL_BY_BSE_CCY', 'BalByBaseCCY', 'TOT_BASE_ENTY_AMT', 'TOT_BASE_PRD_AMT'],
      ['EQUI_IN_CCY', 'EquinCCY', 'TOT_EQUI_ENTY_AMT', 'TOT_EQUI_PRD_AMT'],
    ],
  },
};

export const isZero = (amount: unknown): boolean => amount === '0.00';
/** What a cell of totals shows: at 2 for a currency (or an entity within a period), at 3 for the whole group. */
export function total({ columns, tellsRates, addsUp }: View, row: Row, column: Column, at: 2 | 3): string {
  const worth = columns.at(-1)!;
  const isConverted = column === worth || (addsUp && at === 3);
  const isUnknown = isConverted && isZero(row[worth[at]]) && (!tellsRates || row.rateExist === 'false');
  return isUnknown ? NONE : formatNumberIn(String(row[column[at]] ?? ''));
}

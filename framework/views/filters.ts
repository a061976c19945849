import type { Params } from '../binding';

/** A condition on a column: the same record in the view's metadata, in the saved state of a grid and here. */
export interface Filter {
  FLD_COLUMN_ID: string;
  /** The condition's code, as in `conditions`. */
  FLD_FILTER_TYPE: string;
  /** A text or number, the first date, the last date; empty where the condition has none. */
  FLD_FILTER_VALUES: readonly string[];
}

export type Operand = 'text' | 'number' | 'list' | 'date' | 'yes';
export interface Condition {
  type: string;
  /** Key of its name in the framework's texts. */
  label: string;
  /** What the user enters for it. */
  operands: readonly Operand[];
}

const numbers: Condition[] = [
  { type: '=', label: '=', operands: ['number'] },
  { type: '>', label: '>', operands: ['number'] },
  { type: '<', label: '<', operands: ['number'] },
];

/** What a column can be filtered by. All that the user fills in hold together. */
export const conditions: Record<'text' | 'list' | 'number' | 'date', readonly Condition[]> = {
  text: [{ type: 'contains', label: 'LBL_CONTAINS', operands: ['text'] }],
  list: [{ type: 'in', label: 'LBL_CONTAINS', operands: ['list'] }],
  number: numbers,
  date: [
    { type: 'before', label: 'LBL_BEFORE', operands: ['date'] },
    { type: 'after', label: 'LBL_AFTER', operands: ['date'] },
    { type: 'dtEquals', label: 'LBL_ON', operands: ['date'] },
    { type: 'range', label: 'LBL_BETWEEN', operands: ['date', 'date'] },
    { type: 'last_n_days', label: 'LBL_LAST_DAYS', operands: ['number'] },
    { type: 'last_n_months', label: 'LBL_LAST_MONTHS', operands: ['number'] },
    { type: 'lastmonth', label: 'LBL_LAST_MONTH', operands: ['yes'] },
  ],
};

const isPeriod = /^last_n_/;
/** The bank reads it as "no time". */
const noTime = ' Select';

const toGroup = ({ FLD_COLUMN_ID, FLD_FILTER_TYPE: type, FLD_FILTER_VALUES: [text = '', from = '', to = ''] }: Filter, number: number): Params => {
  const name = `FILTER${number}`;
  return {
    [`${name}_FIELD`]: FLD_COLUMN_ID,
    [`${name}_CONSTRAINT`]: type,
    [`${name}_VALUE_TXT`]: isPeriod.test(type) ? '' : text,
    [`${name}_VALUE_DATE`]: from,
    [`${name}_VALUE_DATE2`]: to,
    [`${name}_VALUE_TIME`]: noTime,
    [`${name}_VALUE_TIME2`]: noTime,
    ...(isPeriod.test(type) && { [`${name}_VALUE_PERIOD`]: text }),
  };
};

/** In the words of a list's request: numbered groups, behind those that the request has already. */
export function toFilterParams(filters: readonly Filter[], { COLUMN_COUNT: before = 0 }: Params): Params {
  if (!filters.length) return {};
  const groups = filters.map((filter, index) => toGroup(filter, Number(before) + index + 1));
  return { ...Object.assign({}, ...groups), COLUMN_COUNT: Number(before) + filters.length, IS_FILTER_FORM: true };
}

export interface DateRange {
  columnId: string;
  from: string;
  to: string;
}

/** The filter above a list: its group has a name in the place of a number. */
export const toDateParams = ({ columnId, from, to }: DateRange): Params => ({
  FILTER_DATE_FIELD: columnId,
  FILTER_DATE_CONSTRAINT: 'range',
  FILTER_DATE_VALUE_TXT: '',
  FILTER_DATE_VALUE_DATE: from,
  FILTER_DATE_VALUE_DATE2: to,
  FILTER_DATE_VALUE_TIME: '',
  FILTER_DATE_VALUE_TIME2: 'Select',
  COLUMN_VALUE: '_DATE',
  IS_DATE_FILTER_FORM: true,
});

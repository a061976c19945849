import type { Params } from '../binding';
import { convertDateValueToUserPreferedFmt, dayNumber } from '../forms/formats';
import { choicesOf, isNumeric, isYesOrNo, type Column } from './columns';

/** A condition on a column: the same record in the view's metadata, in the saved state of a grid and here. */
export interface Filter {
  FLD_COLUMN_ID: string;
  /** The condition's code, as in `conditions`. */
  FLD_FILTER_TYPE: string;
  /** A text or number, the first date, the last date; empty where the condition has none. */
  FLD_FILTER_VALUES: readonly string[];
}

export type Operand = 'text' | 'number' | 'list' | 'date' | 'yes' | 'choice';
export interface Condition {
  type: string;
  /** Key of its name in the framework's texts. */
  label: string;
  /** What the user enters for it. */
  operands: readonly Operand[];
}

/** What a column can be filtered by. All that the user fills in hold together. */
const conditions: Record<'text' | 'list' | 'number' | 'date' | 'yesOrNo', readonly Condition[]> = {
  text: [{ type: 'contains', label: 'LBL_CONTAINS', operands: ['text'] }],
  list: [{ type: 'in', label: 'LBL_CONTAINS', operands: ['list'] }],
  yesOrNo: [{ type: 'is', label: 'LBL_SHOW_ONLY', operands: ['choice'] }],
  number: [
    { type: '=', label: '=', operands: ['number'] },
    { type: '>', label: '>', operands: ['number'] },
    { type: '<', label: '<', operands: ['number'] },
  ],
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

export function conditionsOf(column: Pick<Column, 'choices' | 'labels' | 'DATA_TYPE'>): readonly Condition[] {
  if (choicesOf(column).length) return conditions.list;
  if (isYesOrNo(column)) return conditions.yesOrNo;
  if (['date', 'datetime'].includes(column.DATA_TYPE)) return conditions.date;
  return isNumeric(column) ? conditions.number : conditions.text;
}

/** Several values as one text. A value may hold a comma. */
const listText = (values: readonly string[]): string => JSON.stringify(values);
function readList(text: string): string[] {
  try {
    return [JSON.parse(text)].flat().map(String);
  } catch {
    return text ? text.split(',') : [];
  }
}

/**
 * The filter for what the user entered; nothing when all is empty. Its first value is the text or number, its dates follow. Two days may
 * be entered in either order: the earlier one begins the range. With only one, the range is open at the other end.
 */
export function toFilter(columnId: string, { type, operands }: Condition, entered: readonly string[]): Filter | undefined {
  if (!entered.some(Boolean)) return undefined;
  const filter = (FLD_FILTER_TYPE: string, ...values: string[]) => ({
    FLD_COLUMN_ID: columnId,
    FLD_FILTER_TYPE,
    FLD_FILTER_VALUES: values,
  });
  if (operands[0] === 'list') return filter(type, listText(entered));
  if (operands[0] !== 'date') return filter(type, entered[0]);
  const days = entered.filter(Boolean).toSorted((one, other) => dayNumber(one) - dayNumber(other));
  if (type !== 'range' || days.length === 2) return filter(type, '', ...days);
  return entered[0] ? filter(type, '', days[0], lastDay) : filter(type, '', firstDay, days[0]);
}

/** They stand for the missing day of a range that is open at one end. */
export const [firstDay, lastDay] = ['01/01/1900', '31/12/2999'];
/** What the user had entered for a filter: `toFilter` the other way round. */
export const enteredFor = ({ operands }: Condition, { FLD_FILTER_VALUES: [text = '', ...days] }: Filter): string[] => {
  if (operands[0] === 'list') return readList(text);
  return operands[0] === 'date' ? days.map((day) => ([firstDay, lastDay].includes(day) ? '' : day)) : [text];
};

const isPeriod = /^last_n_/;
/** The bank reads it as "no time". */
const noTime = ' Select';

const toGroup = (
  { FLD_COLUMN_ID, FLD_FILTER_TYPE: type, FLD_FILTER_VALUES: [text = '', from = '', to = ''] }: Filter,
  number: number,
): Params => {
  const name = `FILTER${number}`;
  return {
    [`${name}_FIELD`]: FLD_COLUMN_ID,
    [`${name}_CONSTRAINT`]: type,
    [`${name}_VALUE_TXT`]: isPeriod.test(type) ? '' : text,
    [`${name}_VALUE_DATE`]: from,
    [`${name}_VALUE_DATE2`]: to,
    [`${name}_VALUE_TIME`]: noTime,
    [`${name}_VALUE_TIME2`]: noTime,
    // A filter for one day says it twice: as the user writes it, and as the bank does.
    ...(type === 'dtEquals' && { [`${name}_VALUE_DATE`]: convertDateValueToUserPreferedFmt(from), [`${name}_VALUE_TIME`]: from }),
    ...(isPeriod.test(type) && { [`${name}_VALUE_PERIOD`]: text }),
  };
};

/** The filters as parameters of a list's request: numbered groups, counted on from those that the request has already. */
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

/** The date filter above a list, as one more filter of the list. */
export const toDateFilter = ({ columnId: FLD_COLUMN_ID, from, to }: DateRange): Filter =>
  from === to
    ? { FLD_COLUMN_ID, FLD_FILTER_TYPE: 'dtEquals', FLD_FILTER_VALUES: ['', from] }
    : { FLD_COLUMN_ID, FLD_FILTER_TYPE: 'range', FLD_FILTER_VALUES: ['', from, to] };

/** The same as parameters that stand beside the filters: its group has a name in the place of a number. */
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

// The parts of a list, as its template is given them.
import type { Params, Row } from '../../../binding';
import { frameworkText } from '../../../core/bundles';
import { keepTogether } from '../../../elements/account-numbers';
import { cellText, formatCell, isNumeric, type Column } from '../../../views/columns';
import { conditionsOf } from '../../../views/filters';
import { readGroup } from '../../../views/grid-rows';
import { titleOf } from '../../desktop/views/arranged-list';
import type { listView } from './list-view';

const classes = (...names: unknown[]): string => names.filter(Boolean).join(' ');

export function heading(list: listView, column: Column, TH_INDEX: number, isHidden: boolean): Params {
  const { COL_ID, DATA_TYPE, SORTABLE_IND } = column;
  const cssClass = classes(isHidden && 'hidden', isNumeric(column) && 'text-right');
  return { COL_ID, LIST_DATA: titleOf(column, list.currency), TH_INDEX, DATA_TYPE, cssClass, isFixed: SORTABLE_IND === 'N' };
}

export function cell(list: listView, column: Column, row: Row, index: number, isHidden: boolean): Params {
  const drawn = list.cellOf(column, row);
  return {
    cssClass: classes(isHidden && 'hidden', isNumeric(column) && 'text-right', drawn.kind, row.HIGHTLIGHT),
    key: `${column.COL_ID}|${index}`,
    colKey: column.COL_ID,
    label: column.LIST_DATA,
    rowValue: keepTogether(cellText(drawn)),
    isLink: column.isLink,
  };
}

/** What the rows of a group share that the bank made. */
export function groupTitle({ columns }: listView, group: Row): string {
  const [id, value] = readGroup(group);
  const column = columns.find(({ COL_ID }) => COL_ID === id);
  return column ? `${column.LIST_DATA}: ${cellText(formatCell(column, { [id]: value }))}` : value;
}

/** The conditions in force, each with the words of its menu. */
export function filterTags(list: listView): Params[] | undefined {
  const tags = list.source.filters.columns.map(({ FLD_COLUMN_ID: ID, FLD_FILTER_TYPE: type, FLD_FILTER_VALUES: values }) => {
    const column = list.columnOf(ID);
    const condition = conditionsOf(column).find((each) => each.type === type);
    return {
      ID,
      label: column.LIST_DATA,
      searchtype: type,
      datatype: column.DATA_TYPE,
      text: [frameworkText(condition?.label ?? type), ...values.filter(Boolean)].join(' '),
    };
  });
  return tags.length ? tags : undefined;
}

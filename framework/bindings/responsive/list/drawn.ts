// The parts of a list, as its template is given them.
import type { Params, Row } from '../../../binding';
import { frameworkText } from '../../../core/bundles';
import { cellText, choicesOf, formatCell, isNumeric, type Column } from '../../../views/columns';
import { conditionsOf, enteredFor, type Condition, type Filter, type Operand } from '../../../views/filters';
import { readGroup } from '../../../views/grid-rows';
import { VWEC } from '../../../views/multi-view';
import { titleOf } from '../../desktop/views/arranged-list';
import { writeInput } from '../../desktop/views/filter-inputs';
import { opens } from '../../desktop/views/grid-input';
import type { listView } from './list-view';

const classes = (...names: unknown[]): string => names.filter(Boolean).join(' ');

export function heading(list: listView, { column, isHidden }: Place, TH_INDEX: number): Params {
  const { COL_ID, DATA_TYPE, SORTABLE_IND } = column;
  const cssClass = classes(isHidden && 'hidden', isNumeric(column) && 'text-right');
  return { COL_ID, LIST_DATA: titleOf(column, list.shown.currency), TH_INDEX, DATA_TYPE, cssClass, isFixed: SORTABLE_IND === 'N' };
}

export interface Place {
  column: Column;
  isHidden: boolean;
  /** The first on show: it names the row. */
  isFirst: boolean;
}

/** Whether pressing a row does something that its box doesn't do: the keys need a place for it. */
const isPressed = (list: listView, id: string): boolean =>
  opens(list, id) || (!list.choice && list.config.appEvents.getMVObj().isHeard(VWEC.ROW_CLICK));

export function cell(list: listView, { column, isHidden, isFirst }: Place, row: Row, index: number): Params {
  const drawn = list.cellOf(column, row);
  return {
    cssClass: classes(isHidden && 'hidden', isFirst && 'vq-first', isNumeric(column) && 'text-right', drawn.kind, row.HIGHTLIGHT),
    key: `${column.COL_ID}|${index}`,
    colKey: column.COL_ID,
    label: titleOf(column, list.shown.currency),
    rowValue: cellText(drawn),
    isLink: column.isLink,
    isFirst,
    isPressed: isFirst && isPressed(list, column.COL_ID),
  };
}

/** What the rows of a group share that the bank made. */
export function groupTitle({ columns }: listView, group: Row): string {
  const [id, value] = readGroup(group);
  const column = columns.find(({ COL_ID }) => COL_ID === id);
  return column ? `${column.LIST_DATA}: ${cellText(formatCell(column, { [id]: value }))}` : value;
}

/** What was filled in for a condition, as people read it. */
function readable(column: Column, condition: Condition, filter: Filter): string {
  const names = new Map(choicesOf(column));
  const texts: Partial<Record<Operand, (value: string) => string>> = {
    yes: () => '',
    choice: (value) => frameworkText(value === 'true' ? 'LBL_YES' : 'LBL_NO'),
    list: (value) => names.get(value) ?? value,
  };
  const values = enteredFor(condition, filter).map((value, index) => {
    const kind = condition.operands[index] ?? condition.operands[0];
    return texts[kind]?.(value) ?? writeInput(kind, value);
  });
  // A range may be open at one end.
  return condition.operands.length > 1 ? values.join(' – ').trim() : values.filter(Boolean).join(', ');
}

/** The conditions in force, each with the words of its menu. */
export function filterTags(list: listView): Params[] | undefined {
  const { lasting } = list;
  const ofColumns = list.source.filters.columns.filter((filter) => !lasting.includes(filter));
  const tags = ofColumns.map((filter) => {
    const { FLD_COLUMN_ID: ID, FLD_FILTER_TYPE: type } = filter;
    const column = list.columnOf(ID);
    const condition = conditionsOf(column).find((each) => each.type === type);
    return {
      ID,
      label: column.LIST_DATA,
      searchtype: type,
      datatype: column.DATA_TYPE,
      text: condition ? `${frameworkText(condition.label)} ${readable(column, condition, filter)}`.trim() : type,
    };
  });
  return tags.length ? tags : undefined;
}

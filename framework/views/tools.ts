import type { Row } from '../binding';
import { csvCell, withoutFormula } from '../../platform/formulas';
import { PRB, getTextFromBundle } from '../core/bundles';
import { cellText, formatCell, isNumeric, type Column } from './columns';

/** A list as it leaves the app: all its rows with all the columns that the user may see. */
export interface ExportData {
  title: string;
  columns: Column[];
  rows: Row[];
}

function field(column: Column, row: Row): string {
  const raw = row[column.COL_ID];
  // Plain numbers, so that they can be added up.
  return csvCell(withoutFormula(isNumeric(column) ? String(raw ?? '') : cellText(formatCell(column, row))));
}

/** An amount without its currency says nothing, so the currency stands beside the first amount that names it. */
function withCurrencies(columns: readonly Column[]): Column[] {
  const known = new Set(columns.map(({ COL_ID }) => COL_ID));
  return columns.flatMap((column) => {
    const { LINKED_SOURCE_CCY: COL_ID } = column;
    if (!COL_ID || known.has(COL_ID)) return [column];
    known.add(COL_ID);
    const LIST_DATA = getTextFromBundle(PRB.getFWBundleKey(), 'LBL_CURRENCY');
    return [column, { ...column, COL_ID, LIST_DATA, DATA_TYPE: 'string', LINKED_SOURCE_CCY: '' }];
  });
}

export function toCsv({ columns, rows }: ExportData): string {
  const all = withCurrencies(columns);
  const lines = [all.map(({ LIST_DATA }) => csvCell(LIST_DATA)), ...rows.map((row) => all.map((column) => field(column, row)))];
  return lines.map((line) => line.join(',')).join('\r\n');
}

// Which transactions of a list can be chosen together.
import { TRB } from '../../framework/core/bundles';
import { isEmpty } from '../../framework/core/vyr';
import { text } from '../shell/ask';
import { processDialog } from './dialogs';
import type { Row } from '../shell/form';

/** Why the last chosen row can't join the others, as the key of a text. The rows are in the order in which they were chosen. */
export function selectionRefusal(rows: readonly Row[]): string | undefined {
  const [first, ...others] = rows;
  const last = others.at(-1);
  if (!last) return undefined;
  const flag = first.ENABLE_MULTI_SELECT;
  if (isEmpty(flag) || flag === 'N') return 'LBL_SINGLE_SELECT_ERR_MSG';
  if (flag !== 'Y') return undefined;
  const country = last.COUNTRY_NAME || '';
  if (country && country !== rows.at(-2)!.COUNTRY_NAME) return 'LBL_MULTI_SELECT_COUNTRY_ERR_MSG';
  return last.ENABLE_MULTI_SELECT === 'Y' ? undefined : 'LBL_MULTI_SELECT_ERR_MSG';
}

/** One list for a desk doesn't say which of its rows can be chosen together: all can, and each action has its own rule. */
export const isFree = (widgetId: string | undefined, rows: readonly Row[]): boolean =>
  widgetId === 'WGT_ACTIVITY_LIST' && rows.every(({ ENABLE_MULTI_SELECT }) => ENABLE_MULTI_SELECT === undefined);

/** As `selectionRefusal`, for rows that were chosen all at once. */
export const refusalAmong = (rows: readonly Row[]): string | undefined =>
  rows.map((_, at) => selectionRefusal(rows.slice(0, at + 1))).find(Boolean);

/** A list whose rows can be chosen; the last chosen one is the last of its rows. */
export interface SelectableList {
  getSelectedData(): Row[];
  deselect(row: Row): void;
}
interface SelectableWidget {
  mvh: { getGridCmp(): SelectableList };
}

/** Called after each choice. Returns the rows if there are several. If the last one can't join the others, it is deselected. */
export function validatingTransactionSelect({ mvh }: SelectableWidget): Row[] | undefined {
  const list = mvh.getGridCmp();
  const rows = list.getSelectedData();
  if (rows.length < 2) return undefined;
  const refusal = selectionRefusal(rows);
  if (!refusal) return rows[0].ENABLE_MULTI_SELECT === 'Y' ? rows : undefined;
  processDialog(text('LBL_MESSAGE_TITLE', TRB.CUSER), text(refusal, TRB.CUSER));
  list.deselect(rows.at(-1)!);
  return undefined;
}

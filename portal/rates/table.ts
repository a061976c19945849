// What the windows for rates share: a table, and the tools above it.
import { binding } from '../../framework/core/binding';
import { TRB } from '../../framework/core/bundles';
import { entriesOf } from '../../framework/core/lists';
import { workspaceMetadata } from '../../framework/core/workspaces';
import { showFailure, text } from '../shell/ask';
import { drawRows, type DrawnRows, type RowColumn } from '../shell/rows';
import { askFor, type Published } from '.';
import type { Row } from '../shell/form';
import type { FormManager } from '../../framework/forms/manager';

export const say = (key: string): string => text(key, TRB.CUSER);

const tables = new WeakMap<FormManager, DrawnRows & { rows: Row[] }>();

/** The window's table. `id` is the name by which the bank's page for printing finds it. */
export function tableIn(fm: FormManager, id: string, columns: readonly RowColumn[]): HTMLElement {
  if (!tables.has(fm)) {
    const rows: Row[] = [];
    const drawn = drawRows({ columns, rows, none: say('LBL_NOTHING_CHOSEN') });
    drawn.element.id = id;
    tables.set(fm, { ...drawn, rows });
  }
  return tables.get(fm)!.element;
}

/** Takes the rows as the bank answers them. */
export function fill(fm: FormManager, rows?: Row | readonly Row[]): void {
  const table = tables.get(fm);
  table?.rows.splice(0, Infinity, ...entriesOf(rows));
  table?.redraw();
}

/** Loads the window's data again. The user's choices stay. */
export const refresh =
  (window: Published, show: (fm: FormManager) => unknown) =>
  async (fm: FormManager): Promise<void> => {
    try {
      fm.additionalConfig = await askFor(window);
      await show(fm);
    } catch (error) {
      showFailure(error);
    }
  };

export const print = (element: string) => (): void =>
  void binding().openNewWindow?.(
    `${workspaceMetadata.getContextRoot()}/telvori/jsps/PrintConfirm.jsp?elementIdForConfirmationMsg=${element}`,
    '',
    '',
  );

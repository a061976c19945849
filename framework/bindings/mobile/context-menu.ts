import { frameworkText } from '../../core/bundles';
import type { Row } from '../../binding';
import { findItem, labelOf, offeredItems, openScreen, opensFromRows, opensScreen, runItem } from '../../views/context-menu';
import type { MenuNode } from '../../views/metadata';
import type { MultiView } from '../../views/multi-view';
import { openMenu } from './menu';

interface MenuOptions {
  /** The menu's title, such as the row's first value. */
  title?: string;
  showContextIcon?: boolean;
  /** The widget that the item's handler refreshes. */
  that?: MultiView;
}

/** The menu of a list's row. */
export const contextMenuRenderer = {
  /** False when the view has no menu. */
  processAppRequest: opensFromRows,

  /** Whether the row offers anything at all. A list shows its menu button only then. */
  validateContextMenu: (viewId: string, row: Row): boolean => opensScreen(viewId) || offeredItems(viewId, row).length > 0,

  /** The view's item of that ID, or an empty list. */
  generateMenusFor: (_row: Row, viewId: string, menuId: string): MenuNode | [] => findItem(viewId, menuId) ?? [],

  getContextMenu(viewId: string, row: Row, _event?: Event, { title, that }: MenuOptions = {}): void {
    if (openScreen(viewId, row, that)) return;
    const items = offeredItems(viewId, row);
    if (!items.length) return;
    // Handlers read the row's values as `data` or, raw, as `json`: on the phone they are the same.
    const record = { data: row, json: row, that };
    openMenu(
      title ?? frameworkText('LBL_ROW_MENU'),
      items.map((item) => ({ label: labelOf(item, viewId), run: () => runItem(item, viewId, record) })),
      undefined,
      that?.openRowMenu(),
    );
  },
};

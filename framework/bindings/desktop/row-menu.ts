import type { MenuEntry, Row } from '../../binding';
import { frameworkText } from '../../core/bundles';
import { labelOf, offeredTree, openScreen, runItem } from '../../views/context-menu';
import type { AppEvents, MenuNode } from '../../views/model';
import { openMenu } from './menu';

/** The menu that the server defined for the rows of the view. */
export function openRowMenu(that: AppEvents, row: Row, at?: HTMLElement | MouseEvent): void {
  if (openScreen(that.viewId, row, that)) return;
  const record = { data: row, json: row, that };
  const entry = (node: MenuNode): MenuEntry => {
    const children = (node.child_nodes as MenuNode[]).map(entry);
    return { label: labelOf(node), ...(children.length ? { children } : { run: () => runItem(node, that.viewId, record) }) };
  };
  const entries = offeredTree(that.viewId, row).map(entry);
  if (entries.length) openMenu(frameworkText('LBL_ROW_MENU'), entries, at);
}

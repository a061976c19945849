import type { MenuEntry, Row } from '../../binding';
import { frameworkText } from '../../core/bundles';
import { workspaceMetadata } from '../../core/workspaces';
import { labelOf, offeredTree, openScreen, runItem } from '../../views/context-menu';
import type { AppEvents, MenuNode } from '../../views/model';
import { openMenu } from './menu';

/** The menu that the server defined for the rows of the view. */
export function openRowMenu(that: AppEvents, row: Row, at?: HTMLElement | MouseEvent): void {
  if (openScreen(that.viewId, row, that)) return;
  const record = { data: row, json: row, that };
  const entry = (node: MenuNode): MenuEntry => {
    const children = (node.child_nodes as MenuNode[]).map(entry);
    // What the bank calls an app is offered as one.
    const isTile = node.context_type === 'APP';
    const label = labelOf(node, that.viewId);
    return { label, isTile, ...(children.length ? { children } : { run: () => runItem(node, that.viewId, record) }) };
  };
  const entries = offeredTree(that.viewId, row).map(entry);
  if (!entries.length) return;
  const menu = openMenu(frameworkText('LBL_ROW_MENU'), entries, at, that.getMVObj().openRowMenu());
  // The layout says how many apps stand side by side.
  const { getCurrentLayoutId, getNumberOfApps } = workspaceMetadata;
  menu.style.setProperty('--tiles', String(getNumberOfApps(that.itemId, getCurrentLayoutId())));
}

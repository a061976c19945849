import type { Row } from '../binding';
import { frameworkText, PRB } from '../core/bundles';
import { asList } from '../core/lists';
import { LOGGER } from '../core/logger';
import { VMHR, ownContainers, type MenuCall } from '../core/registries';
import { VYRDOWNLOADMGR, downloadProvider } from '../core/script-sets';
import { isObject } from '../core/vyr';
import { openDetailForm } from './detail-form';
import { TMM, type AppEvents, type MenuNode } from './model';

export { VMHR };

/** The server's own list of what the row allows: IDs, or an object whose keys are the IDs. */
export function isAvailable({ MENUS_AVAILABLE: available }: Row, menuId: string): boolean | undefined {
  if (!available) return undefined;
  return isObject(available) ? Object.hasOwn(available, menuId) : asList(available).includes(menuId);
}

/** Whether the row's list and the view's condition both allow the item; undefined when neither says anything. */
export function doValidate(menuId: string, row: Row, customCondition: string[]): boolean | undefined {
  const available = isAvailable(row, menuId);
  if (available === false || !customCondition.length) return available;
  return customCondition.includes(menuId);
}

const childrenOf = (viewId: string): MenuNode[] => (TMM.getContextMenuList(viewId)?.[0]?.child_nodes ?? []).filter((node) => node !== null);

/** An item that nobody handles, and that names no form container, would do nothing. */
const doesSomething = (node: MenuNode): boolean =>
  VMHR.has(node.menu_id) || Boolean((node as MenuNode & { formContainerId?: string }).formContainerId);

/** Whether a row opens a screen in the place of a menu. */
export const opensScreen = (viewId: string): boolean => Boolean(VMHR.getCondition(viewId)?.opensScreen);
/** Opens the screen for a row of that view. False where the row has a menu instead. */
export function openScreen(viewId: string, data: Row, that?: unknown): boolean {
  if (!opensScreen(viewId)) return false;
  VMHR.getCondition(viewId)!({ data, that });
  return true;
}

/** Whether anything opens from the rows of that view: the bank's menu, or a screen. */
export const opensFromRows = (viewId: string): boolean => Boolean(TMM.getContextMenuList(viewId)?.length) || opensScreen(viewId);

/** The items that the view's own rule allows. A rule that fails allows nothing, and the list is still drawn. */
function allowedItems(viewId: string, row: Row): string[] | undefined {
  // This is asked for each row while a list is drawn, which must not open a screen.
  if (opensScreen(viewId)) return [];
  try {
    return VMHR.getCondition(viewId)?.({ data: row }) ?? [];
  } catch (error) {
    LOGGER.error(`The menu of ${viewId} can't be worked out`, error);
    return undefined;
  }
}

/** What the row's menu offers. Where nobody restricts it, that is every item of the view. */
export function offeredItems(viewId: string, row: Row): MenuNode[] {
  const allowed = allowedItems(viewId, row);
  if (!allowed) return [];
  const isFree = !VMHR.getCondition(viewId);
  return childrenOf(viewId).filter((node) => doesSomething(node) && (doValidate(node.menu_id, row, allowed) ?? isFree));
}

/** The same on the desktop: there the row's own list decides alone, and an inner menu keeps those of its items that are offered. */
export function offeredTree(viewId: string, row: Row): MenuNode[] {
  const allowed = allowedItems(viewId, row);
  if (!allowed) return [];
  // The bank leaves the list out where an inner menu is empty.
  const innerOf = ({ container_flag, child_nodes }: MenuNode) =>
    container_flag === 'Y' ? ((child_nodes ?? []) as (MenuNode | null)[]).filter((node) => node !== null) : [];
  const isOffered = (node: MenuNode) =>
    isAvailable(row, node.menu_id) ?? (!allowed.length || [node, ...innerOf(node)].some(({ menu_id }) => allowed.includes(menu_id)));
  const prune = (nodes: MenuNode[]): MenuNode[] =>
    nodes
      .filter(isOffered)
      .map((node) => ({ ...node, child_nodes: prune(innerOf(node)) }))
      .filter((node) => node.child_nodes.length > 0 || doesSomething(node));
  return prune(childrenOf(viewId));
}

/** Whether the row's menu opens with anything in it: one that is always empty would be a riddle. */
export const hasRowMenu = ({ viewId, ownMenu }: AppEvents, row: Row): boolean =>
  ownMenu ? ownMenu(row) : opensScreen(viewId) || offeredTree(viewId, row).length > 0;

export const findItem = (viewId: string, menuId: string): MenuNode | undefined =>
  childrenOf(viewId).find(({ menu_id }) => menu_id === menuId);

/** Whether none of these rows allows the item. What isn't in the view's menu is allowed for any row. */
export const fitsNone = (viewId: string, menuId: string, rows: readonly Row[]): boolean =>
  Boolean(findItem(viewId, menuId)) && rows.every((row) => isAvailable(row, menuId) === false);

/** The framework names what many lists have, a view's own texts the rest, and what the bank calls an app. */
export function labelOf({ display_key_nm: key, context_type: type }: MenuNode, viewId: string): string {
  const usual = PRB.getFWBundleValue(key);
  const own = PRB.getBundleValue(TMM.getViewMetaData(viewId)?.FLD_BUNDLE_KEY ?? '', `LBL_${key}`);
  return (type === 'APP' ? (own ?? usual) : (usual ?? own)) ?? frameworkText(`LBL_${key}`, key);
}

export type MenuItem = Omit<MenuCall, 'menuId'> & { itemId: string };

/** What the menu hands over for a chosen item: the item's codes and the row. */
function menuItemOf(node: MenuNode, wsId: string, record: MenuCall['record']): MenuItem {
  const { menu_id: itemId, productCode, subProductCode, functionCode, actionCode, pageCode, hostCode } = node as MenuNode & MenuItem;
  return { itemId, wsId, productCode, subProductCode, functionCode, actionCode, pageCode, hostCode, record };
}

/** Runs what product code registered for the item. */
export const customMenuHandler = ({ itemId: menuId, ...call }: MenuItem): unknown => VMHR.executeHandler(menuId, { menuId, ...call });

/** Runs a chosen item. An item without a handler may name the form container that it opens. */
export function runItem(node: MenuNode, viewId: string, record: MenuCall['record']): void {
  const item = menuItemOf(node, viewId, record);
  const { formContainerId, formId } = node as MenuNode & { formContainerId?: string; formId?: string };
  if (VMHR.getHandler(item.itemId) || !formContainerId) return void customMenuHandler(item);
  VYRDOWNLOADMGR.requestScripts(downloadProvider.getMergedArray(['FORM_CONTAINER']), async () => {
    if (formId) return openDetailForm({ viewId, menuId: item.itemId, formId, containerId: formContainerId }, record.data);
    if (await ownContainers.open({ ...item, containerId: formContainerId })) return;
    const { VYRFORMCONTAINER } = await import('../forms/containers');
    VYRFORMCONTAINER.getWindow(formContainerId, { contextMenuConfig: item });
  });
}

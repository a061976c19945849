import type { MenuEntry, SetLabel } from '../binding';
import { getTextFromBundle } from '../core/bundles';
import { TWMC, TWMH, ownContainers } from '../core/registries';
import { VYRDOWNLOADMGR, downloadProvider } from '../core/script-sets';
import { isObject } from '../core/vyr';
import type { MenuRecord, WorkspaceRecord } from '../core/workspaces';

/** A second press within this time belongs to the first. */
const rest = 1000;

function open(record: MenuRecord, wsId: string, setLabel: SetLabel): void {
  const {
    item_id,
    container_id: containerId = '',
    od_product_code: productCode,
    od_subprod_code: subProductCode,
    od_function_code: functionCode,
  } = record;
  const call = { wsId, productCode, subProductCode, functionCode, containerId, menuClick: 'true' };
  if (!containerId) return void TWMH.executeHandler(item_id, TWMC.EVENT_CLICK, { ...call, setLabel });
  VYRDOWNLOADMGR.requestScripts(downloadProvider.getMergedArray(['FORM_CONTAINER']), async () => {
    if (await ownContainers.open(call)) return;
    const { VYRFORMCONTAINER } = await import('../forms/containers');
    VYRFORMCONTAINER.getWindow(containerId, { contextMenuConfig: call });
  });
}

/** Does what the menus' entry of that name does. If there is none, the name is that of a form's container. */
export const openEntry = (id: string): void =>
  open({ item_id: id, display_key_nm: '', container_id: TWMH.has(id, TWMC.EVENT_CLICK) ? '' : id }, '', () => {});

function onceAtATime(run: (setLabel: SetLabel) => void): (setLabel: SetLabel) => void {
  let last = -Infinity;
  return (setLabel) => {
    if (Date.now() - last < rest) return;
    last = Date.now();
    run(setLabel);
  };
}

/** An entry without a container of its own and without a handler would do nothing. */
const doesSomething = ({ item_id, container_id }: MenuRecord): boolean => Boolean(container_id) || TWMH.has(item_id, TWMC.EVENT_CLICK);

/** What a workspace offers beside its widgets: forms, and windows that products have registered for a menu key. */
export function workspaceMenu({ WORKSPACE_ID, BUNDLE_KEY = '', MENUS }: WorkspaceRecord): MenuEntry[] {
  const entries = (records: readonly MenuRecord[]): MenuEntry[] =>
    records.filter(isObject).flatMap((record): MenuEntry[] => {
      const { item_id: id, display_key_nm, child_nodes, container_flag } = record;
      const children = entries(child_nodes ?? []);
      const entry = { id, label: getTextFromBundle(BUNDLE_KEY, display_key_nm) };
      if (children.length) return [{ ...entry, children }];
      const isLeaf = !child_nodes?.length && container_flag === 'N';
      return isLeaf && doesSomething(record) ? [{ ...entry, run: onceAtATime((setLabel) => open(record, WORKSPACE_ID, setLabel)) }] : [];
    });
  return entries(MENUS ?? []);
}

import type { MenuEntry } from '../binding';
import { getTextFromBundle } from '../core/bundles';
import { TWMC, TWMH } from '../core/registries';
import { VYRDOWNLOADMGR, downloadProvider } from '../core/script-sets';
import type { MenuRecord, WorkspaceRecord } from '../core/workspaces';

/** A second press within this time belongs to the first. */
const rest = 3000;

function open(record: MenuRecord, wsId: string): void {
  const { item_id, container_id: containerId = '', od_product_code: productCode, od_subprod_code: subProductCode, od_function_code: functionCode } = record;
  const call = { wsId, productCode, subProductCode, functionCode, containerId, menuClick: 'true' };
  if (!containerId) return void TWMH.executeHandler(item_id, TWMC.EVENT_CLICK, call);
  VYRDOWNLOADMGR.requestScripts(downloadProvider.getMergedArray(['FORM_CONTAINER']), async () => {
    const { VYRFORMCONTAINER } = await import('../forms/containers');
    VYRFORMCONTAINER.getWindow(containerId, { contextMenuConfig: call });
  });
}

function onceAtATime(run: () => void): () => void {
  let last = -Infinity;
  return () => {
    if (Date.now() - last < rest) return;
    last = Date.now();
    run();
  };
}

/** What a workspace offers beside its widgets: forms, and windows that products have registered for a menu key. */
export function workspaceMenu({ WORKSPACE_ID, BUNDLE_KEY = '', MENUS = [] }: WorkspaceRecord): MenuEntry[] {
  const entries = (records: readonly MenuRecord[]): MenuEntry[] => records
    .filter(({ child_nodes, container_flag }) => child_nodes?.length || container_flag === 'N')
    .map((record) => {
      const { item_id: id, display_key_nm, child_nodes } = record;
      const entry = { id, label: getTextFromBundle(BUNDLE_KEY, display_key_nm) };
      return child_nodes?.length ? { ...entry, children: entries(child_nodes) } : { ...entry, run: onceAtATime(() => open(record, WORKSPACE_ID)) };
    });
  return entries(MENUS);
}

import { entitledActions } from '../data/entitlements';
import { applicationLayout, preferencesOf, systemPreferencesFor } from '../data/preferences';
import * as known from '../data/script-sets';
import { appContainersOf } from '../gallery/apps';
import type { User } from '../ledger';
import { decimalPlaces, defaultCurrency } from '../money';
import type { Servlet } from '../portal-env';
import { scriptSets, workspaceMenus, workspaces } from '../registry';
import type { MenuNode } from '../share';
import { bundlesIn } from '../texts';
import { isAllowed } from '../transactions';
import { localised } from '../words';

/** A workspace's menu, without what the user may not do. */
const menuFor = (user: User, nodes: MenuNode[] = []): object[] => nodes.filter(({ needs = '' }) => isAllowed(user, needs))
  .map(({ id, container, entries }) => ({ item_id: id, display_key_nm: id, container_flag: 'N', container_id: container, child_nodes: menuFor(user, entries) }));

/** A workspace that has nothing for this device isn't there: a watch belongs to a phone. */
const isFor = (device: string) => ([, record]: [string, object]): boolean =>
  (record as { CHILD_LAYOUTS: { LD_CHANNEL_ID: string }[] }).CHILD_LAYOUTS.some(({ LD_CHANNEL_ID }) => ['A', device].includes(LD_CHANNEL_ID));

/** What the app's stores hold after a login, by the setter that takes it. */
function metadataFor(user: User, userAgent?: string): Record<string, unknown> {
  const sets = Object.entries({ ...known.scriptSets, ...Object.fromEntries(scriptSets) });
  return {
    'telvori.systempreferences.setSystemPreferences': systemPreferencesFor(userAgent),
    'telvori.preferences.setPreferences': preferencesOf(user),
    'pelmor.resourcebundle.setBundles': bundlesIn(user.language),
    'telvori.entitlement.setEntitlementMetadata': entitledActions(user),
    'vyr.globalcurrency.metadata.setCurrDecimalPlaceList': decimalPlaces,
    'vyr.globalcurrency.metadata.setDefaultCurrency': defaultCurrency,
    'pelmor.metadata.jsfilesLoader.setJsFilesLoaderMetadata': Object.fromEntries(
      sets.map(([key, files]) => [key, { URLSET: files, preserveOrder: files.length > 1 ? 'Y' : 'N' }]),
    ),
    'pelmor.metadata.jsfilesLoader.setTotalCount': new Set(sets.flatMap(([, files]) => files)).size,
    'pelmor.metadata.appcontainer.setAppContainerMetadta': { ALL_APPS: [], ...appContainersOf(user) },
    'telvori.workspace.metadata.setApplicationLayout': applicationLayout,
    'telvori.workspace.metadata.setContextRoot': '/vyr',
    'telvori.workspace.metadata.setWorkspaces': [...workspaces].filter(isFor(systemPreferencesFor(userAgent).DEVICE)).map(([id, record]) => ({ ...record, MENUS: menuFor(user, workspaceMenus.get(id)) })),
    'pelmor.metadata.prask.setPraskMetaData': [],
  };
}

/** Calls with one JSON value each, one a line. The app reads them as data. */
export const metadataServlet: Servlet = (c) => {
  const user = c.var.session.user!;
  const metadata = localised(metadataFor(user, c.req.header('user-agent')), user.language) as object;
  return c.text(Object.entries(metadata).map(([setter, value]) => `${setter}(${JSON.stringify(value)});`).join('\n'));
};

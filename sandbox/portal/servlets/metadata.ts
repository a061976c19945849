import { recordOf } from '../answers/app-store';
import { entitledActions } from '../data/entitlements';
import { applicationLayout, chosenFramework, preferencesOf, systemPreferencesFor } from '../data/preferences';
import * as known from '../data/script-sets';
import { appContainersOf } from '../gallery/apps';
import type { Ledger, User } from '../ledger';
import { decimalPlaces, defaultCurrency } from '../money';
import type { Servlet } from '../portal-env';
import { recordFor, scriptSets, workspaceMenus, workspaces } from '../registry';
import type { MenuNode } from '../share';
import { bundlesIn } from '../texts';
import { isAllowed } from '../transactions';
import { localised } from '../words';

/** A workspace's menu, without what the user may not do. */
const menuFor = (user: User, nodes: MenuNode[] = []): object[] =>
  nodes
    .filter(({ needs = '' }) => isAllowed(user, needs))
    .map(({ id, container, entries }) => ({
      item_id: id,
      display_key_nm: id,
      container_flag: 'N',
      container_id: container,
      child_nodes: menuFor(user, entries),
    }));

/** The workspaces in the order of the menu, but first the one that the user begins with. */
function firstIs(chosen: string): [string, object][] {
  const all = [...workspaces] as [string, { MENU_HEADING?: string }][];
  const at = all.findIndex(([id]) => id === chosen);
  if (at < 1) return all;
  const [[id, { MENU_HEADING, ...record }]] = all.splice(at, 1);
  // The heading above the chosen workspace stays with the others of its group.
  if (MENU_HEADING && all[at]) all[at] = [all[at][0], { ...all[at][1], MENU_HEADING }];
  return [[id, record], ...all];
}

/** A workspace without anything for this device would be a blank page. */
const isFor =
  (device: string) =>
  (record: object): boolean =>
    (record as { CHILD_LAYOUTS: { LD_CHANNEL_ID: string }[] }).CHILD_LAYOUTS.some(
      ({ LD_CHANNEL_ID: channels }) => channels === 'A' || channels.split(',').includes(device),
    );

/** Some samples are only for one kind of portal. */
function isDrawnHere(record: object): boolean {
  const { FRAMEWORKS } = record as { FRAMEWORKS?: string[] };
  return !FRAMEWORKS || FRAMEWORKS.includes(chosenFramework() ?? '');
}

interface Searched {
  WORKSPACE_ID: string;
  MENUS?: { item_id: string; child_nodes: Searched['MENUS'] }[];
  CHILD_LAYOUTS: { LAYOUT_ID: string }[];
}
const leavesOf = (nodes: Searched['MENUS'] = []): string[] =>
  nodes.flatMap(({ item_id, child_nodes }) => (child_nodes?.length ? leavesOf(child_nodes) : item_id));
/** Menu items that only show a number: searching for them would lead nowhere. */
const counts = ['PENDING', 'LQDY_REJECTED'];
/** Every page and every form can be searched for. */
const searchItems = ({ WORKSPACE_ID, MENUS, CHILD_LAYOUTS }: Searched): object[] => [
  ...leavesOf(MENUS)
    .filter((id) => !counts.includes(id))
    .map((WS_MENU_ID) => ({ ITEM_TYPE: 'FORM', WORKSPACE_ID, WS_MENU_ID })),
  ...CHILD_LAYOUTS.map(({ LAYOUT_ID }) => ({ ITEM_TYPE: 'WIDGET', WORKSPACE_ID, LAYOUT_ID })),
];

/** What the app's stores hold after a login, by the setter that takes it. */
function metadataFor(user: User, ledger: Ledger, userAgent?: string): Record<string, unknown> {
  const own = [...new Set([...scriptSets.keys()].map((key) => key.split(' ')[0]))];
  const sets = Object.entries({
    ...known.scriptSets,
    // Of a form that exists in several kinds, most companies have the first: no set names it.
    ...Object.fromEntries(own.map((key) => [key, recordFor(scriptSets, key, user.gcif) ?? []])),
  });
  const { DEVICE } = systemPreferencesFor(userAgent);
  const shown = [
    ...firstIs(user.settings.WORKSPACE).map(([id, record]) => ({ ...record, MENUS: menuFor(user, workspaceMenus.get(id)) })),
    ...user.workspaces.map(recordOf),
  ]
    .filter(isFor(DEVICE))
    .filter(isDrawnHere) as Searched[];
  return {
    'telvori.preferences.setPreferences': preferencesOf(user, ledger),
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
    'telvori.workspace.metadata.setWorkspaces': shown,
    // A phone has no menu above its workspaces.
    'pelmor.metadata.prask.setPraskMetaData': DEVICE === '5' ? [] : shown.flatMap(searchItems),
  };
}

/** Calls with one JSON value each, one a line. The app reads them as data. */
export const metadataServlet =
  (ledger: Ledger): Servlet =>
  (c) => {
    const { session } = c.var;
    const user = session.user!;
    const userAgent = c.req.header('user-agent');
    const system = systemPreferencesFor(userAgent);
    if ('CSRF_KEY_NAME' in system) session.token ??= crypto.randomUUID();
    const metadata = {
      ...(localised(metadataFor(user, ledger, userAgent), user.language) as object),
      'telvori.systempreferences.setSystemPreferences': {
        ...system,
        CSRF_UNIQUE_ID: session.token,
        CSRF_UNIQUE_ID_FOR_REQUEST: session.token,
      },
      'pelmor.metadata.URLhashencryption.setGeneratedPassword': session.hashPassword,
    };
    return c.text(
      Object.entries(metadata)
        .map(([setter, value]) => `${setter}(${JSON.stringify(value)});`)
        .join('\n'),
    );
  };

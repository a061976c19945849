import { entitledActions } from '../data/entitlements';
import { preferencesOf, systemPreferences } from '../data/preferences';
import * as known from '../data/script-sets';
import type { User } from '../ledger';
import { decimalPlaces, defaultCurrency } from '../money';
import type { Servlet } from '../portal-env';
import { scriptSets, workspaces } from '../registry';
import { bundlesIn } from '../texts';
import { localised } from '../words';

/** What the app's stores hold after a login, by the setter that takes it. */
function metadataFor(user: User): Record<string, unknown> {
  const sets = Object.entries({ ...known.scriptSets, ...Object.fromEntries(scriptSets) });
  return {
    'telvori.systempreferences.setSystemPreferences': systemPreferences,
    'telvori.preferences.setPreferences': preferencesOf(user),
    'pelmor.resourcebundle.setBundles': bundlesIn(user.language),
    'telvori.entitlement.setEntitlementMetadata': entitledActions(user),
    'vyr.globalcurrency.metadata.setCurrDecimalPlaceList': decimalPlaces,
    'vyr.globalcurrency.metadata.setDefaultCurrency': defaultCurrency,
    'pelmor.metadata.jsfilesLoader.setJsFilesLoaderMetadata': Object.fromEntries(
      sets.map(([key, files]) => [key, { URLSET: files, preserveOrder: files.length > 1 ? 'Y' : 'N' }]),
    ),
    'pelmor.metadata.jsfilesLoader.setTotalCount': new Set(sets.flatMap(([, files]) => files)).size,
    'pelmor.metadata.appcontainer.setAppContainerMetadta': { ALL_APPS: [] },
    'telvori.workspace.metadata.setApplicationLayout': 'MENULAYOUT',
    'telvori.workspace.metadata.setContextRoot': '/vyr',
    'telvori.workspace.metadata.setWorkspaces': [...workspaces.values()],
    'pelmor.metadata.prask.setPraskMetaData': [],
  };
}

/** Calls with one JSON value each, one a line. The app reads them as data. */
export const metadataServlet: Servlet = (c) => {
  const user = c.var.session.user!;
  const metadata = localised(metadataFor(user), user.language) as object;
  return c.text(Object.entries(metadata).map(([setter, value]) => `${setter}(${JSON.stringify(value)});`).join('\n'));
};

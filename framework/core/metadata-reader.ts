import { setBundles } from './bundles';
import { appContainer } from './client-metadata/app-container';
import { entitlement } from './client-metadata/entitlement';
import { globalCurrency } from './client-metadata/global-currency';
import { prask } from './client-metadata/prask';
import { jsFilesLoader } from './client-metadata/script-sets';
import { URLhashencryption } from './client-metadata/url-hash';
import { LOGGER } from './logger';
import { preferences, systemPreferences } from './preferences';
import { downloadProvider } from './script-sets';
import { isEmpty, readValue } from './vyr';
import { workspaceMetadata } from './workspaces';

type Setter = (...values: never[]) => void;

/** All that the reply after login may call. */
const setters = new Map<string, Setter>(
  Object.entries({
    'telvori.systempreferences.setSystemPreferences': systemPreferences.setSystemPreferences,
    'telvori.preferences.setPreferences': preferences.setPreferences,
    'pelmor.resourcebundle.setBundles': setBundles,
    'telvori.entitlement.setEntitlementMetadata': entitlement.setEntitlementMetadata,
    'vyr.globalcurrency.metadata.setCurrDecimalPlaceList': globalCurrency.setCurrDecimalPlaceList,
    'vyr.globalcurrency.metadata.setDefaultCurrency': globalCurrency.setDefaultCurrency,
    'pelmor.metadata.jsfilesLoader.setJsFilesLoaderMetadata': jsFilesLoader.setJsFilesLoaderMetadata,
    'pelmor.metadata.jsfilesLoader.setTotalCount': jsFilesLoader.setTotalCount,
    'pelmor.metadata.appcontainer.setAppContainerMetadta': appContainer.setAppContainerMetadta,
    'pelmor.metadata.URLhashencryption.setGeneratedPassword': URLhashencryption.setGeneratedPassword,
    'pelmor.metadata.prask.setPraskMetaData': prask.setPraskMetaData,
    'telvori.workspace.metadata.setApplicationLayout': workspaceMetadata.setApplicationLayout,
    'telvori.workspace.metadata.setContextRoot': workspaceMetadata.setContextRoot,
    'telvori.workspace.metadata.setWorkspaces': workspaceMetadata.setWorkspaces,
  }),
);

const call = /\s*([\w$.]+)\s*\(/y;
/**
 * One bracket, or all that stands before the next one. Brackets inside quoted texts don't count. One step takes many texts, because a
 * reply holds thousands.
 */
const piece = /(?:"[^"\\]*(?:\\.[^"\\]*)*"|[^"()]+){1,999}|[()]/y;

interface Call {
  name: string;
  args: string;
  end: number;
}

/** The call that begins at `start`, if one does. */
function callAt(text: string, start: number): Call | undefined {
  call.lastIndex = start;
  const name = call.exec(text)?.[1];
  if (!name) return undefined;

  let open = 1;
  piece.lastIndex = call.lastIndex;
  for (let found = piece.exec(text); found; found = piece.exec(text)) {
    if (found[0] === '(') open++;
    if (found[0] === ')') open--;
    if (!open) return { name, args: text.slice(call.lastIndex, piece.lastIndex - 1), end: piece.lastIndex };
  }
  return undefined;
}

function set({ name, args }: Call): void {
  const setter = setters.get(name);
  if (!setter) return LOGGER.error(`The metadata calls ${name}, which is no known setter.`);
  try {
    setter(...(JSON.parse(`[${args}]`, readValue) as never[]));
  } catch (error) {
    LOGGER.error(`The metadata for ${name} cannot be used.`, error);
  }
}

/** The end of a statement that is no call. */
function skip(text: string, start: number): number {
  const length = text.slice(start).search(/[;\n]/) + 1;
  const end = length ? start + length : text.length;
  if (/[^;\s]/.test(text.slice(start, end))) LOGGER.error('The metadata holds a statement that calls no setter.');
  return end;
}

/** Reads the reply after login: calls of known setters with JSON values. Anything else is logged and skipped; nothing is run. */
export function evaluateMetadata(text: string): void {
  if (isEmpty(text)) return;
  for (let at = 0; at < text.length;) {
    const found = callAt(text, at);
    if (found) set(found);
    at = found?.end ?? skip(text, at);
  }
  // Some sets belong to the binding that the preferences have just named.
  downloadProvider.reInitConstantobj();
}

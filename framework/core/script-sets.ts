import { PRB } from './bundles';
import { jsFilesLoader } from './client-metadata/script-sets';
import { LOGGER, tellGap } from './logger';
import { systemPreferences } from './preferences';
import { isEmpty } from './vyr';

/**
 * What the files of the server's script sets stand for: file name to `() => import(…)`. Pages and bindings fill it in.
 * No address from the server is ever loaded.
 */
export const scriptFiles = new Map<string, () => Promise<unknown>>();

interface ScriptRequest {
  /** Told how many files the page has loaded so far. */
  progressBar?: { updateProgress(loadedFiles: number): void };
}

const asList = (keys: string | string[]) => (Array.isArray(keys) ? keys : [keys]).filter((key) => !isEmpty(key));
const fileName = (address: string) =>
  address
    .replace(/[?#].*/s, '')
    .split('/')
    .at(-1) ?? '';

/** A file that can't be had is logged and counts as loaded, so it never holds up the rest. */
async function loadFile(address: string): Promise<void> {
  try {
    const load = scriptFiles.get(fileName(address));
    if (!load) {
      tellGap(
        `setJsFilesLoaderMetadata names "${fileName(address)}", which is none of the portal's: ${[...scriptFiles.keys()].join(', ')}.`,
      );
      throw new Error(`No module is known for "${fileName(address)}". Add it to scriptFiles.`);
    }
    await load();
  } catch (error) {
    LOGGER.info(
      (PRB.getFWBundleValue('LOWER_BROWSER_WARN') ?? '{0}').replace('{0}', () => address),
      error,
    );
  }
}

class DownloadManager {
  private loadedFiles = 0;

  /** Loads the sets' files, then calls back once. A file that the page already has costs nothing. */
  requestScripts<Request extends ScriptRequest>(keys: string | string[], callback?: (request?: Request) => void, request?: Request): void {
    void this.load(asList(keys), request).then(() => callback?.(request));
  }

  /** One after another, so that the last definition of a name never depends on timing. */
  private async load(keys: string[], request?: ScriptRequest): Promise<void> {
    const isOrdered = (key: string) => jsFilesLoader.isOrderRequired(key) === 'Y';
    const sets = [...keys.filter(isOrdered), ...keys.filter((key) => !isOrdered(key))];
    for (const address of sets.flatMap((key) => asList(jsFilesLoader.getJsMetaData(key)))) {
      await loadFile(address);
      request?.progressBar?.updateProgress(this.loadedFiles++);
    }
  }
}

export const VYRDOWNLOADMGR = new DownloadManager();

type Constants = Record<string, string | string[]>;

/** Names that stand for several sets. The sets of the fields depend on the binding in use. */
const loadConstants = (): Constants => ({
  FORM_CONTAINER: ['WSPACE_FORM_CONTAINER_FRAMEWORK_VYR', `${systemPreferences.getFramework()}_FORM_COMPONENTS`, 'FORM_FRAMEWORK'],
});

class DownloadProvider {
  private constants = new Map(Object.entries(loadConstants()));

  getConstant(key: string): string | string[] {
    const value = this.constants.get(key);
    return isEmpty(value) ? key : value;
  }

  getMergedArray(keys: string[]): string[] {
    if (Array.isArray(keys)) return keys.flatMap((key) => this.getConstant(key)).filter((key) => !isEmpty(key));
    LOGGER.info('Unexpected object here..Array expected');
    return [];
  }

  reInitConstantobj(): void {
    this.constants = new Map(Object.entries(loadConstants()));
  }
}

export const downloadProvider = new DownloadProvider();

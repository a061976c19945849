import { own } from '../vyr';

export interface AppRecord {
  APP_ID: string;
  /** "1" marks the app shown first. */
  POSITION?: string;
  IS_FAV_APP?: string;
  APP_TYPE?: string;
  RENDERER_TYPE?: string;
  /** Where the app lives, and the service that its widget runs for it. */
  WORKSPACE_ID?: string;
  LAYOUT_ID?: string;
  WIDGET_ID?: string;
  SERVICE_ID?: string;
  /** The app views set it while they build their tabs. */
  APP_DEFAULT_SELECT?: boolean;
}
export interface AppContainer {
  CHILD_APPS?: AppRecord[];
}
/** Containers by widget ID, beside the catalogue of all apps. */
export interface AppContainers {
  ALL_APPS?: AppRecord[];
  [widgetId: string]: AppContainer | AppRecord[] | undefined;
}

let containers: AppContainers | undefined;

function getAppContainerMetadata(): AppContainers | undefined;
function getAppContainerMetadata(appId: string): AppContainer | undefined;
function getAppContainerMetadata(appId?: string) {
  return appId ? own(containers ?? {}, appId) : containers;
}

export const appContainer = {
  setAppContainerMetadta: (metadata: AppContainers): void => void (containers = metadata),
  getAppContainerMetadata,
  /** Replaces the containers after a change; the catalogue stays as it was. */
  setAppMetaData(metadata: AppContainers): void {
    const catalogue = containers?.ALL_APPS;
    containers = catalogue ? { ...metadata, ALL_APPS: catalogue } : metadata;
  },
  getAllApps: (): AppRecord[] | undefined => containers?.ALL_APPS,
  setAllApps: (apps: AppRecord[]): void => void (containers = { ...containers, ALL_APPS: apps }),
};

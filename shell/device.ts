import { AppInfo, Device } from '../platform';

export type PhonePlatform = 'iOS' | 'Android';

/** What the bank is told about the phone, filled by `getDeviceProperties`. */
export const device = {
  DEVICE_ID: '',
  DEVICE_PLATFORM: 'Android' as PhonePlatform,
  DEVICE_OS_VERSION: '',
  MAJOR_OS_VERSION: '',
  DEVICE_NAME: '',
  DEVICE_MODEL: '',
  DEVICE_MANUFACTURER: '',
  /** The push service's name for this installation. */
  DEVICE_TOKENID: '',
  APP_VERSION: '',
};

let appName = '';

async function read(): Promise<void> {
  const [{ identifier }, info, app] = await Promise.all([Device.getId(), Device.getInfo(), AppInfo.get()]);
  appName = app.name;
  Object.assign(device, {
    DEVICE_ID: identifier,
    DEVICE_PLATFORM: info.operatingSystem === 'ios' ? 'iOS' : 'Android',
    DEVICE_OS_VERSION: info.osVersion,
    MAJOR_OS_VERSION: info.osVersion.split('.')[0],
    DEVICE_NAME: info.name ?? '',
    DEVICE_MODEL: info.model,
    DEVICE_MANUFACTURER: info.manufacturer,
    APP_VERSION: app.version,
  });
}

let reading: Promise<void> | undefined;
export const getDeviceProperties = (): Promise<void> => (reading ??= read());

export const deviceManager = {
  getPlatform: () => device.DEVICE_PLATFORM,
  getDeviceID: () => device.DEVICE_ID,
  getAppName: () => appName,
  getAppVersion: () => device.APP_VERSION,
  getOSVersion: () => device.DEVICE_OS_VERSION,
  getManufacturer: () => device.DEVICE_MANUFACTURER,
  getModel: () => device.DEVICE_MODEL,
  getResolution: () => `${screen.width * devicePixelRatio} x ${screen.height * devicePixelRatio}`,
};

/*
 * Gathers what identifies the phone, its system and the installed app into one shared object, read
 * directly or through synchronous getters. Until a first reading has finished, those give the
 * starting values, so await `getDeviceProperties` before relying on them. Calls that overlap share
 * one reading.
 */
import { Capacitor } from '@capacitor/core';
import type { DeviceId, DeviceInfo } from '@capacitor/device';
import { AppInfo, Device, soon } from '../platform';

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
  const [id, info, app] = await Promise.all([
    soon<Partial<DeviceId>>(Device.getId(), {}),
    soon<Partial<DeviceInfo>>(Device.getInfo(), {}),
    soon<{ name?: string; version?: string }>(AppInfo.get(), {}),
  ]);
  // Without an answer from the device plug-in, the platform comes from Capacitor and the version
  // stays as it was.
  const { operatingSystem = Capacitor.getPlatform(), osVersion = device.DEVICE_OS_VERSION } = info;
  appName = app.name ?? appName;
  // Filled in place, because importers hold this very object. A missing answer keeps the earlier
  // value, and version "14.5.1" gives the major version "14".
  Object.assign(device, {
    DEVICE_ID: id.identifier ?? device.DEVICE_ID,
    DEVICE_PLATFORM: operatingSystem === 'ios' ? 'iOS' : 'Android',
    DEVICE_OS_VERSION: osVersion,
    MAJOR_OS_VERSION: osVersion.split('.')[0],
    DEVICE_NAME: info.name ?? device.DEVICE_NAME,
    DEVICE_MODEL: info.model ?? device.DEVICE_MODEL,
    DEVICE_MANUFACTURER: info.manufacturer ?? device.DEVICE_MANUFACTURER,
    APP_VERSION: app.version ?? device.APP_VERSION,
  });
  // Asked again the next time: a phone that has just been started is slow.
  if (!device.DEVICE_ID || !osVersion || !device.APP_VERSION) reading = undefined;
}

/**
 * Holds the running or finished reading. An incomplete one clears it, so that the next call asks
 * the phone again.
 */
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

import { Capacitor, registerPlugin } from '@capacitor/core';
import { Device, type DeviceId, type DeviceInfo } from '@capacitor/device';
import { soon } from '../../../../../platform/soon';

/* What the phone's own code does for this app. A browser has no readers. */

export interface CertificateChecker {
  /** Resolves, or rejects with a message: "CONNECTION_NOT_SECURE", "CONNECTION_FAILED"… */
  check(options: { url: string; fingerprint: string }): Promise<{ message: string }>;
}

export interface DocumentReader {
  /**
   * The picture comes back as a data URL, empty when the person cancelled; a phone's reader also reads the fields, with dates as six
   * digits, year first.
   */
  read(options: { type: string }): Promise<{ picture: string; fields?: Record<string, string> }>;
}

export interface ChipReader {
  init(): Promise<{ error?: string; error_code?: string } | undefined>;
  /** What the chip holds, with dates written day first. */
  read(options: { cardNumber: string; dateOfExpiry: string; dateOfBirth: string; newCard: string }): Promise<Record<string, string>>;
}

export interface DeviceRecord {
  osVersion: string;
  uuid: string;
  name: string;
  platform: string;
}
export interface FaceCheck {
  /**
   * Takes a picture of the person who holds the phone, as a data URL, empty when they cancelled. Rejects unless it shows a living face, the
   * one on the portrait.
   */
  check(options: { portrait: string; device?: DeviceRecord }): Promise<{ picture: string }>;
}

/** A browser refuses bad certificates by itself. */
const browserChecker: CertificateChecker = { check: async () => ({ message: 'CONNECTION_SECURE' }) };
let standIns = '';
/** A server for tests names a script that plays the readers in a browser. Customers' pages must not hold it: it accepts everybody. */
export const playReaders = (script = ''): void => void (standIns = script && new URL(script, document.baseURI).href);
export const hasReaders = (): boolean => Capacitor.isNativePlatform() || !!standIns;
const readers = (): Promise<typeof import('../../../../../platform/stand-in/readers')> => import(/* @vite-ignore */ standIns);

export const CertificateChecker = registerPlugin<CertificateChecker>('CertificateChecker', { web: browserChecker });
export const DocumentReader = registerPlugin<DocumentReader>('DocumentReader', { web: async () => (await readers()).documentReader });
export const ChipReader = registerPlugin<ChipReader>('GCCardReaderPlugin', { web: async () => (await readers()).chipReader });
export const FaceCheck = registerPlugin<FaceCheck>('FaceCheck', { web: async () => (await readers()).faceCheck });

/** What the phone says of itself, as far as it does. */
export async function readDevice(): Promise<DeviceRecord> {
  const [info, id] = await Promise.all([soon<Partial<DeviceInfo>>(Device.getInfo(), {}), soon<Partial<DeviceId>>(Device.getId(), {})]);
  const { osVersion = '', model: name = '', platform = Capacitor.getPlatform() } = info;
  return { osVersion, uuid: id.identifier ?? '', name, platform };
}

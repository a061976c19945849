import { registerPlugin } from '@capacitor/core';
import { pickPicture } from './browser-document-reader';

/* What the phone's own code does for this app. In a browser the calls fail, or a stand-in answers. */

export interface CertificateChecker {
  /** Resolves, or rejects with a message: "CONNECTION_NOT_SECURE", "CONNECTION_FAILED"… */
  check(options: { url: string; fingerprint: string }): Promise<{ message: string }>;
}

export interface DocumentReader {
  /** The picture comes back as a data URL; a phone's reader also reads the fields, with dates as six digits, year first. */
  read(options: { type: string }): Promise<{ picture: string; fields?: Record<string, string> }>;
}

export interface ChipReader {
  init(): Promise<{ error?: string; error_code?: string }>;
  read(options: { cardNumber: string; dateOfExpiry: string; dateOfBirth: string; newCard: string }): Promise<Record<string, string>>;
}

/** A browser refuses bad certificates by itself. */
const browserChecker: CertificateChecker = { check: async () => ({ message: 'CONNECTION_SECURE' }) };
const browserReader: DocumentReader = { read: async () => ({ picture: await pickPicture() }) };

export const CertificateChecker = registerPlugin<CertificateChecker>('CertificateChecker', { web: browserChecker });
export const DocumentReader = registerPlugin<DocumentReader>('DocumentReader', { web: browserReader });
export const ChipReader = registerPlugin<ChipReader>('GCCardReaderPlugin');

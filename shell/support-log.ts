/*
 * Keeps a log file on the phone that can be mailed to support. Loading finds the platform's
 * directory, opens the file for entries and clears a log that is too old; until then logToFile
 * drops what it is given. Entries go through one queue, which reading waits for before it takes
 * the text. Sending gathers device facts and log into a mail draft, and tells the user when mail
 * cannot be used.
 */
import { Capacitor } from '@capacitor/core';
import { pelmorHybridUtil } from '../framework/core/hybrid-config';
import { LOGGER } from '../framework/core/logger';
import { AppInfo, Files, Mail, NativeDialog, soon, type Directory } from '../platform';
import { deviceManager, getDeviceProperties, type PhonePlatform } from './device';
import { say } from './texts';

export const VQM_LOG_CONSTANTS = { APP_STARTED: 'APP_STARTED', ERROR: 'ERROR', INFO: 'INFO' } as const;
type LogConstant = (typeof VQM_LOG_CONSTANTS)[keyof typeof VQM_LOG_CONSTANTS];

/** Minutes until the log starts afresh. */
const logExpire = 7 * 24 * 60;
const minute = 60_000;

const directories: Record<PhonePlatform, Directory> = { iOS: 'private data', Android: 'external cache' };

/** The open log file. It is there once `loadPelmorFileLogObj` has run on the page. */
export let pelmorLogger: { directory: Directory; name: string } | undefined;

export const logToFileError = (error: unknown): void => LOGGER.error('The support log cannot be used', error);

/**
 * The tail of the queue: each entry is chained to the one before, so the file keeps the order of
 * the calls.
 */
let lastEntry = Promise.resolve();

/** Never pass passwords, account data or addresses with a query: the file is mailed. */
export function logToFile(text: string, constant: LogConstant = VQM_LOG_CONSTANTS.INFO): Promise<void> {
  const file = pelmorLogger;
  if (!file) return Promise.resolve();
  const entry = `${new Date().toISOString()} ${constant} ${text}`.trimEnd();
  // The catch lies inside the chain, so an entry that fails is reported and the next one is still
  // written.
  return (lastEntry = lastEntry.then(() => Files.append({ ...file, text: `${entry}\n` })).catch(logToFileError));
}

/**
 * Whole minutes are compared, and exactly 10,080 is not yet expired: an age of 10,080.9 minutes
 * counts as 10,080, one of 10,081 is over.
 */
export const isExpired = (created: number, now: number): boolean => Math.floor((now - created) / minute) > logExpire;

export async function loadPelmorFileLogObj(callback?: () => void): Promise<void> {
  await getDeviceProperties();
  pelmorLogger = { directory: directories[deviceManager.getPlatform()], name: 'PelmorLog.txt' };
  // There is nothing to remove before the first entry.
  await Files.append({ ...pelmorLogger, text: '' });
  // Without a stored date Number(null) gives 0, the year 1970, so the first load counts as expired
  // and gets its date through deleteLogFile.
  if (isExpired(Number(localStorage.getItem('logCreatedDate')), Date.now())) await deleteLogFile();
  else await logToFile('', VQM_LOG_CONSTANTS.APP_STARTED);
  callback?.();
}

export async function deleteLogFile(): Promise<void> {
  if (!pelmorLogger) return;
  try {
    await Files.remove(pelmorLogger);
  } catch (error) {
    // The stored date stays as it was, so the next load tries again.
    return logToFileError(error);
  }
  // The date has to be set before loading again: that load would otherwise find the log expired
  // and come back here without end.
  localStorage.setItem('logCreatedDate', String(Date.now()));
  await loadPelmorFileLogObj();
  await logToFile('Logs Cleared');
}

/** The text is empty when there is no file, or none that can be read: whoever waits for it goes on. */
export async function readLogFile(callback: (text: string) => void): Promise<void> {
  await soon(lastEntry, undefined);
  const read = pelmorLogger && (await soon(Files.read(pelmorLogger), { text: '' }));
  callback(read?.text ?? '');
}

export async function getAppInfoAsString(callback: (description: string) => void): Promise<void> {
  await getDeviceProperties();
  const facts = [
    ['App Name', deviceManager.getAppName()],
    ['App Version', deviceManager.getAppVersion()],
    ['Device ID', deviceManager.getDeviceID()],
    ['Platform', deviceManager.getPlatform()],
    ['OS Version', deviceManager.getOSVersion()],
    ['Manufacturer', deviceManager.getManufacturer()],
    ['Model', deviceManager.getModel()],
    ['Resolution', deviceManager.getResolution()],
  ];
  callback(facts.map(([label, value]) => `${label} :${value}`).join('\n'));
}

/**
 * Makes a promise of a function that answers through a callback, so that sendLogs can await both
 * texts.
 */
const received = <T>(ask: (callback: (answer: T) => void) => unknown) => new Promise<T>((resolve) => ask(resolve));

/** Opens a mail to the bank's support with the log and a short description of app and device. */
export async function sendLogs(callback?: () => void): Promise<void> {
  const cannotMail = () => NativeDialog.alert({ message: say('Please configure Mail in your Mobile') });
  if (!(await soon(Mail.isAvailable(), { available: false })).available) return cannotMail();
  const description = await received(getAppInfoAsString);
  const log = await received(readLogFile);
  const draft = {
    to: pelmorHybridUtil.getSupportMailId(),
    subject: `VQ Logs - ${deviceManager.getDeviceID()}`,
    body: `${description}\n \n Please find the logs`,
    isHtml: false,
    attachments: [{ name: 'PelmorLog.txt', text: log }],
  };
  // The refusal handler stands beside the callback, not after it: it answers a draft that could
  // not be opened, not an error in the callback.
  await Mail.open(draft).then(callback, cannotMail);
}

export function showAboutPage(success?: () => void, failure?: (error: unknown) => void): void {
  if (!Capacitor.isPluginAvailable('AppInfo')) return LOGGER.log('About page skipped: the app-preferences plug-in is not registered');
  if (failure && !success) return LOGGER.log('About page was invoked with incorrect Arguments');
  AppInfo.showAbout().then(success, failure ?? ((error) => LOGGER.error(error)));
}

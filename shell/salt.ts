import { getDomainUrl, pelmorHybridUtil } from '../framework/core/hybrid-config';
import { LOGGER } from '../framework/core/logger';
import { longestSilence } from '../framework/core/time-limit';
import { isConnected, NativeDialog, PinnedHTTPS } from '../platform';

const query = 'PortalLoginServlet?transactionCode=generatesalt';

async function askPlainly(): Promise<string> {
  const reply = await fetch(getDomainUrl() + query, { credentials: 'include', signal: AbortSignal.timeout(longestSilence) });
  return reply.text();
}

async function askPinned(): Promise<string> {
  const https = new PinnedHTTPS(pelmorHybridUtil.getCertficateFingerprint());
  const { getServerIp, getServerPath } = pelmorHybridUtil;
  try {
    return (await https.send({ method: 'GET', host: getServerIp(), path: getServerPath() + query, timeout: longestSilence })).body;
  } catch (error) {
    if (await isConnected()) await NativeDialog.alert({ message: 'Insecure Network :: Qova :: 401' });
    throw error;
  }
}

/** The reply is script text. Its values are read out as data; nothing in it runs. */
export const readSalt = (reply: string): string => /\bsaltKey\s*=\s*(["'])(.*?)\1/.exec(reply)?.[2] ?? '';

let saltKey: Promise<string> = Promise.resolve('');

async function askForSalt(): Promise<string> {
  const isPinned = pelmorHybridUtil.getHybridAjaxInd() === 'true';
  try {
    return readSalt(await (isPinned ? askPinned() : askPlainly()));
  } catch (error) {
    LOGGER.info('No salt', error);
    return '';
  }
}

let isAsking = false;

/** Whoever asks meanwhile gets the same: the bank accepts only the salt that it gave last. A failed request leaves none. */
export function generateSalt(): Promise<string> {
  if (!isAsking) saltKey = askForSalt().finally(() => (isAsking = false));
  isAsking = true;
  return saltKey;
}

/** Ready for a form field or an address. Waits for the salt, and asks again when there is none. */
export async function encryptPassword(password: string): Promise<string> {
  const salt = (await saltKey) || (await generateSalt());
  if (!salt) throw new Error('The bank gave no salt.');
  // The page needs it only once there is something to encrypt.
  const { encryptJS } = await import('../framework/core/password-encryption');
  return encodeURIComponent(encryptJS(password, salt, '256'));
}

/*
 * Asks the server for its public key and hands it the encrypted session key, each by a form POST
 * that reports through `failure` or `callback`. A request takes one of two ways: the client that
 * checks the certificate, or `fetch`. Both ways meet again in `takePublicKey` and `takeProof`,
 * which judge the reply's text, so a status of 200 alone doesn't count as success.
 */
import { PinnedHTTPS, type SecureReply, type SecureRequest } from '../../../platform';
import { getDomainUrl, pelmorHybridUtil } from '../hybrid-config';
import { systemPreferences } from '../preferences';
import { longestSilence } from '../time-limit';
import { decode } from '../vyr';
import type { PublicKey } from './rsa';
import { VyrCryptProp } from './settings';

export type Failure = (reason: unknown) => void;
type Done = (text: string) => void;

const FORM = 'application/x-www-form-urlencoded';
const PUBLIC_KEY_BODY = 'generateKeyPair=true';
const keyBody = (encryptedKey: string) => `key=${encodeURIComponent(encryptedKey)}`;

const isHybrid = () => systemPreferences.isHybrid() === 'true';
/**
 * The order matters: outside the phone app `Hybrid.xml` may not be read, and asking for one of its
 * settings then throws.
 */
const isPinned = () => isHybrid() && pelmorHybridUtil.getHybridAjaxInd() === 'true';

/** True for a text that holds no public key. */
export function isError(replyText: string): boolean {
  // Both parts must be there: a reply with `n` but no `e` is as much an error as one that decodes
  // to nothing.
  const key = decode<Partial<PublicKey>>(replyText);
  return !key?.n || !key.e;
}

/** Sends through the client that checks the server's certificate. */
export async function sendSecureHttpRequest(
  owner: { request: SecureRequest },
  failure: Failure,
  callback: (reply: SecureReply) => void,
): Promise<void> {
  // Spread into a new object, so the owner's headers stay as they are; standing last, this agent
  // replaces one given there.
  const headers = { ...owner.request.headers, 'User-Agent': navigator.userAgent };
  let reply: SecureReply;
  try {
    reply = await new PinnedHTTPS(pelmorHybridUtil.getCertficateFingerprint()).send({ ...owner.request, headers });
  } catch (error) {
    return failure(error instanceof Error ? error.message : error);
  }
  // Outside the `try`, so an error thrown by `callback` rejects the promise and isn't reported as
  // a failed request. For another status `failure` gets the whole reply, not a text.
  if (reply.status === 200) callback(reply);
  else failure(reply);
}

/**
 * Path and servlet are joined without a separator: "/vyr/" gives "/vyr/GetPublicKey", so the base
 * address must end with "/".
 */
const secureRequest = (servlet: string, body: string): SecureRequest => ({
  method: 'POST',
  host: pelmorHybridUtil.getServerIp(),
  path: pelmorHybridUtil.getServerPath() + servlet,
  headers: { 'Content-type': FORM },
  body,
});

const takePublicKey = (text: string, failure: Failure, callback: Done) => (isError(text) ? failure(text) : callback(text));

function takeProof(text: string, failure: Failure, callback: Done): void {
  const proof = decode<{ key?: string }>(text)?.key;
  if (proof) callback(proof);
  else failure('The server did not answer the session key.');
}

export const getHybridPublicKey = (failure: Failure, callback: Done): Promise<void> =>
  sendSecureHttpRequest({ request: secureRequest('GetPublicKey', PUBLIC_KEY_BODY) }, failure, ({ body }) =>
    takePublicKey(body, failure, callback),
  );

export const hybridSetKey = (encryptedKey: string, failure: Failure, callback: Done): Promise<void> =>
  sendSecureHttpRequest({ request: secureRequest('HandShakeServlet', keyBody(encryptedKey)) }, failure, ({ body }) =>
    takeProof(body, failure, callback),
  );

const complaints: Record<number, string> = { 404: 'Server not found', 500: 'Internal server error' };

async function post(url: string, body: string, failure: Failure, callback: Done): Promise<void> {
  let text: string;
  try {
    const reply = await fetch(url, {
      method: 'POST',
      headers: { 'Content-type': FORM },
      body,
      credentials: 'include',
      // Every request of the page waits for the key: a server that never answers must not hold them for good.
      signal: AbortSignal.timeout(longestSilence),
    });
    if (reply.status !== 200) return failure(complaints[reply.status] ?? `The server answered ${reply.status}`);
    // Read inside the `try`, because the time limit can also strike while the body is still
    // arriving.
    text = await reply.text();
  } catch (error) {
    return failure(error instanceof Error ? error.message : error);
  }
  callback(text);
}

export async function getPublicKey(failure: Failure, callback: Done): Promise<void> {
  if (!VyrCryptProp.pubKeyURL) return failure('Server URL to obtain public key is not set');
  if (isPinned()) return getHybridPublicKey(failure, callback);
  // In the phone app a relative URL would resolve against the app's own page, hence the server's
  // full address.
  const url = isHybrid() ? `${getDomainUrl()}GetPublicKey` : VyrCryptProp.pubKeyURL;
  return post(url, PUBLIC_KEY_BODY, failure, (text) => takePublicKey(text, failure, callback));
}

export async function setKey(encryptedKey: string, failure: Failure, callback: Done): Promise<void> {
  if (isPinned()) return hybridSetKey(encryptedKey, failure, callback);
  return post(`${getDomainUrl()}HandShakeServlet`, keyBody(encryptedKey), failure, (text) => takeProof(text, failure, callback));
}

import type { Params } from '../../binding';
import { LOGGER } from '../logger';
import { toQueryString } from '../query-string';
import { decode, encode } from '../vyr';
import { VyrCrypt } from './handshake';
import { VyrCryptProp } from './settings';
import { dropKey } from './shared-key';

export { VyrCrypt, VyrCryptProp };

/** The server looks for it after decrypting, to know that both sides hold the same key. */
const MARKER = 'encrypted=true';

interface ErrorHandler {
  handle_error(error: unknown): void;
}

const errorHandler = (label: string): ErrorHandler => ({ handle_error: (error) => LOGGER.error(label, error) });
const dummy = errorHandler('Dummy Error Handler');

/** The text to send as `data`, or nothing when the handler got an error or encryption is off. */
export async function encryptQueryString(query: string, handler: ErrorHandler): Promise<string | undefined> {
  if (!VyrCryptProp.needEncryption) return undefined;
  try {
    return await VyrCrypt.encrypt(`${query}&${MARKER}`);
  } catch (error) {
    handler.handle_error(error);
    return undefined;
  }
}

/** Rejects rather than let a request leave in the clear or without its parameters. */
async function envelope(params: Params | string): Promise<{ data: string }> {
  let reason: unknown;
  const data = await encryptQueryString(typeof params === 'string' ? params : toQueryString(params), {
    handle_error(error) {
      dummy.handle_error(error);
      reason = error;
    },
  });
  if (data === undefined) throw reason;
  return { data };
}

/** Puts the encrypted envelope into a page-kit request. Await it before sending. */
export async function addEncryptionLayerToAjax(record: Params): Promise<void> {
  if (!VyrCryptProp.needEncryption) return;
  const params = record.params as Params | undefined;
  const nested = params?.data as Params | string | undefined;
  const sent = await envelope(nested ?? params ?? (record.data as Params | string | undefined) ?? record);
  if (nested) {
    record.params = sent;
    return;
  }
  // A record without `params` and `data` is itself the parameters.
  const plain = params ? ['params'] : record.data ? [] : Object.keys(record);
  for (const name of plain) delete record[name];
  record.data = sent;
}

type Callback = (reply: unknown, options: { params?: Params }) => unknown;
interface ExtRequest {
  params?: Params;
  success?: Callback;
  successhandler?: Callback;
}

/** Puts the encrypted envelope into a request's `params`; its callback sees the plain ones. Await it before sending. */
export async function addEncryptionLayerToExt(options: ExtRequest): Promise<void> {
  if (!VyrCryptProp.needEncryption) return;
  const { params = {} } = options;
  options.params = await envelope(params);
  for (const name of ['success', 'successhandler'] as const) {
    const callback = options[name];
    if (!callback) continue;
    options[name] = function (this: unknown, reply, sent) {
      return callback.call(this, reply, { ...sent, params });
    };
  }
}

interface EncryptedReply {
  status: unknown;
  statuscode: unknown;
  data: string;
}

/** Other replies may mention the three words too; only an object that has them as members is encrypted. */
function encryptedReply(text: string): EncryptedReply | undefined {
  const members = ['status', 'statuscode', 'data'];
  if (!members.every((name) => text.includes(`"${name}"`))) return undefined;
  const reply = decode<EncryptedReply | null>(text);
  return reply && members.every((name) => Object.hasOwn(reply, name)) ? reply : undefined;
}

/** Servers say it in one member or another. No ciphertext holds these letters. */
const saysUnread = (reply: EncryptedReply): boolean => Object.values(reply).some((value) => String(value).includes('DECRYPTION_ERROR'));

/**
 * Whether the server could not read the request, and so has done nothing. The request may then be sent again, under another key than this.
 */
export function isUnread(text: string, key: string): boolean {
  const reply = VyrCryptProp.needEncryption ? encryptedReply(text) : undefined;
  if (!reply || !saysUnread(reply)) return false;
  dropKey(key);
  return true;
}

const isErrorResponse = (reply: EncryptedReply) => saysUnread(reply) || typeof reply.data !== 'string' || !reply.data;

/** The plain text of a reply. Nothing when the server could not read the request, or its answer cannot be read. */
export async function decryptResponseText<Reply>(
  reply: Reply,
  replyKind?: string,
  handler: ErrorHandler = dummy,
  /** The key that the request was sent with: the session may have another one by now. */
  key?: string,
): Promise<Reply | string | undefined> {
  if (!VyrCryptProp.needEncryption) return reply;
  if (reply === undefined || reply === null) return undefined;
  const text = typeof reply === 'string' ? reply : (encode(reply) ?? '');
  const encrypted = encryptedReply(text);
  if (!encrypted) return text;
  if (isErrorResponse(encrypted)) return undefined;
  try {
    return await VyrCrypt.decrypt(encrypted.data, replyKind, key);
  } catch (error) {
    handler.handle_error(error);
    return undefined;
  }
}

/** A login form's inputs, the last one first: the login servlet reads them so. */
export async function encryptLogin(form: HTMLFormElement): Promise<string | undefined> {
  if (!VyrCryptProp.needEncryption) return undefined;
  const inputs = [...form.querySelectorAll('input')].reverse();
  // Escaped like any request: an "&" in a password must not end it.
  const values = inputs.map(({ name, value }) => `${toQueryString({ [name]: value })}&`).join('');
  return VyrCrypt.encrypt(`${values}&${MARKER}`);
}

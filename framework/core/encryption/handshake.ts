import { longestSilence } from '../time-limit';
import { isFunction } from '../vyr';
import { getPublicKey, setKey, type Failure } from './key-requests';
import type { PublicKey } from './rsa';
import { VyrCryptProp } from './settings';
import { askWindows } from './shared-key';

type Done = (text: string) => void;
type Decrypt = (base64: string, key: string, replyKind?: string) => Promise<string>;

/** Loads with its first use: most deployments never need it. */
const loadCipher = () => import('./cipher');

/** One promise for all requests that wait for the key. It is gone once settled, so a failed handshake can be tried again. */
let agreement: Promise<void> | undefined;

function asError(reason: unknown): Error {
  if (reason instanceof Error) return reason;
  return typeof reason === 'string' ? new Error(reason) : new Error('Handshake failed', { cause: reason });
}

const exchange = (): Promise<void> =>
  new Promise<void>((keyExchangeSuccess, keyExchangeFailure) => {
    setTimeout(keyExchangeFailure, longestSilence, new Error('The server takes too long to agree on a key'));
    member('exchangeKeys', keyExchangeFailure)?.(keyExchangeSuccess, (reason) => keyExchangeFailure(asError(reason)));
  });

async function findKey(): Promise<void> {
  VyrCryptProp.key = await askWindows();
  if (!VyrCryptProp.key) await exchange();
}

const agreeOnKey = (): Promise<void> => (agreement ??= findKey().finally(() => (agreement = undefined)));

/** The operation, or a report that the deployment left it out. */
function member<Name extends keyof typeof VyrCrypt>(
  name: Name,
  failure: Failure,
  complaint = `VyrCrypt.${name} is not set`,
): (typeof VyrCrypt)[Name] | undefined {
  if (isFunction(VyrCrypt[name])) return VyrCrypt[name];
  failure(complaint);
  return undefined;
}

function isCallable(callback: unknown, failure: Failure): boolean {
  if (!isFunction(callback)) failure('Sorry!!! callback is not a function ');
  return isFunction(callback);
}

/** Every operation is a member that a deployment may replace. */
export const VyrCrypt = {
  /** Hexadecimal ciphertext under the session key. Waits for the key, and rejects when none can be agreed on. */
  async encrypt(plainText: string): Promise<string> {
    if (!VyrCryptProp.needEncryption) return plainText;
    if (!VyrCryptProp.key) await agreeOnKey();
    if (!isFunction(VyrCrypt.clientEncrypt)) throw new Error('VyrCrypt.clientEncrypt is not set');
    return VyrCrypt.clientEncrypt(plainText, VyrCryptProp.key);
  },

  exchangeKeys(success: () => void, failure: Failure): void {
    const fail: Failure = (reason) => (isFunction(failure) ? failure(reason) : alert('Sorry!!! failure is not a function'));
    const finish = async (proof: string, key: string) => {
      if (!(await member('validateKey', fail)?.(proof, key, fail))) return;
      if (isFunction(success)) success();
      else fail('Sorry!!! success is not a function');
    };
    member(
      'generateSecretKey',
      fail,
      ' VyrCrypt.generateSecretKey is not set',
    )?.(fail, (key) =>
      member('getPublicKey', fail)?.(fail, (publicKey) =>
        member('encryptKey', fail)?.(fail, key, publicKey, (encryptedKey) =>
          member('setKey', fail)?.(encryptedKey, fail, (proof) => finish(proof, key).catch(fail)),
        ),
      ),
    );
  },

  async generateSecretKey(failure: Failure, callback: Done): Promise<void> {
    if (!isCallable(callback, failure)) return;
    const key = await loadCipher()
      .then(({ newKey }) => newKey(VyrCryptProp.KeyLength))
      .catch(() => '');
    if (key) callback(key);
    else failure('Sorry!! Could not generate 128 bit secret key');
  },

  getPublicKey(failure: Failure, callback: Done): void {
    if (isCallable(callback, failure)) getPublicKey(failure, callback).catch(failure);
  },

  async encryptKey(failure: Failure, key: string, publicKeyText: string, callback: Done): Promise<void> {
    if (!isCallable(callback, failure)) return;
    const encrypt = async () => (await loadCipher()).rsaEncrypt(key, JSON.parse(publicKeyText) as PublicKey);
    const encryptedKey = await encrypt().catch(() => '');
    if (encryptedKey) callback(encryptedKey);
    else failure('Sorry!!! Secret key could not be encrypted');
  },

  setKey(encryptedKey: string, failure: Failure, callback: Done): void {
    if (isCallable(callback, failure)) setKey(encryptedKey, failure, callback).catch(failure);
  },

  /** Only a server that could read the key can send it back encrypted under itself. */
  async validateKey(proof: string, key: string, failure: Failure): Promise<boolean> {
    const decrypt = member('clientDecrypt', failure);
    if (!decrypt) return false;
    if ((await decrypt(proof, key).catch(() => '')) !== key) {
      failure('Handshake failed');
      return false;
    }
    VyrCryptProp.key = key;
    return true;
  },

  /** Hexadecimal ciphertext. */
  clientEncrypt: async (plainText: string, key: string): Promise<string> => (await loadCipher()).clientEncrypt(plainText, key),

  // Replies of both kinds are UTF-8, so the kind makes no difference here.
  clientDecrypt: (async (base64, key) => (await loadCipher()).clientDecrypt(base64, key)) as Decrypt,

  decrypt: (base64: string, replyKind?: string, key = VyrCryptProp.key): Promise<string> => VyrCrypt.clientDecrypt(base64, key, replyKind),
};

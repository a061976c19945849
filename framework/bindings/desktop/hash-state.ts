import { gcm } from '@noble/ciphers/aes.js';
import { bytesToHex, bytesToUtf8, concatBytes, hexToBytes, utf8ToBytes } from '@noble/ciphers/utils.js';
import { sha256 } from '@noble/hashes/sha2.js';
import { LOGGER } from '../../core/logger';
import { CommManager } from '../../core/message-bus';

interface Cipher {
  encrypt(text: string): string;
  decrypt(text: string): string;
}

/** The same text gives the same result, so that one state has one address. */
export function secure(password: string): Cipher | undefined {
  if (!password) return undefined;
  const key = sha256(utf8ToBytes(password));
  return {
    encrypt(text) {
      const plain = utf8ToBytes(text);
      const nonce = sha256(concatBytes(key, plain)).subarray(0, 12);
      return bytesToHex(concatBytes(nonce, gcm(key, nonce).encrypt(plain)));
    },
    decrypt(text) {
      const bytes = hexToBytes(text);
      return bytesToUtf8(gcm(key, bytes.subarray(0, 12)).decrypt(bytes.subarray(12)));
    },
  };
}

/** Texts by name. `empty` alone: the address says nothing. */
export type HashData = Record<string, string | true | undefined>;

const pairsIn = (text: string): HashData =>
  Object.fromEntries(
    text
      .split('&')
      .map((pair) => pair.split('='))
      .map(([name, value]) => [decodeURIComponent(name), value && decodeURIComponent(value)]),
  );

const withoutMark = (data: HashData): HashData => ({ ...data, empty: undefined });

interface Settings {
  password?: string;
  /** Also an address that says the same as before is read. */
  readsAlways?: boolean;
}

/** What stands behind the "#" of the address: it outlives a reload, and the browser's Back brings it again. "hashupdated" tells of changes. */
export class HashManager {
  private text = '';
  /** Names keep their last value until the address says nothing. */
  private retained: HashData = {};
  private published: HashData = {};
  private readonly cipher?: Cipher;

  constructor(private readonly settings: Settings = {}) {
    this.cipher = secure(settings.password ?? '');
    CommManager.registerHandler('hashchange', 'vyr.HashManager', undefined, (hash) => this.take(String(hash)));
    addEventListener('hashchange', () => CommManager.raiseEvent('hashchange', location.hash));
    CommManager.raiseEvent('hashchange', location.hash);
  }

  getHashData = (): HashData => this.published;

  setHash(data: HashData): void {
    const pairs = Object.entries(data).filter(([, value]) => value !== undefined);
    const text = pairs.map((pair) => pair.map((each) => encodeURIComponent(String(each))).join('=')).join('&');
    location.hash = `#${this.cipher?.encrypt(text) ?? text}`;
  }

  updateHash(data: HashData): void {
    this.setHash({ ...withoutMark(this.retained), ...data });
  }

  private take(hash: string): void {
    const before = this.text;
    this.text = hash;
    if (this.settings.readsAlways || hash !== before) this.prepareData();
    CommManager.raiseEvent('hashupdated', this.published);
  }

  prepareData(): void {
    const text = this.read();
    this.retained = text ? { ...withoutMark(this.retained), ...pairsIn(text) } : { empty: true };
    this.published = { ...this.retained };
  }

  /** An address that was kept from an earlier login can't be read, and says nothing. */
  private read(): string {
    const text = this.text.slice(this.text.indexOf('#') + 1);
    try {
      return text && (this.cipher?.decrypt(text) ?? text);
    } catch (error) {
      LOGGER.info('The address is of another login', error);
      return '';
    }
  }
}

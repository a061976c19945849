import { LOGGER } from '../../core/logger';
import { CommManager } from '../../core/message-bus';
import { AddressCipher } from './address-cipher';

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

/**
 * What stands behind the "#" of the address: it outlives a reload, and the browser's Back brings it again. "hashupdated" tells of changes.
 */
export class HashManager {
  private text = '';
  /** Names keep their last value until the address says nothing. */
  private retained: HashData = {};
  private published: HashData = {};
  /** What is on its way into the address. */
  private written?: string;
  private readonly cipher?: AddressCipher;
  /** Settled once the address has been read as it is now. */
  isRead = Promise.resolve();

  constructor(private readonly settings: Settings = {}) {
    // A page that came over an open line gets no ciphers from the browser.
    if (settings.password && 'subtle' in crypto) this.cipher = new AddressCipher(settings.password);
    CommManager.registerHandler('hashchange', 'vyr.HashManager', undefined, (hash) => {
      this.isRead = this.isRead.then(() => this.take(String(hash)));
    });
    addEventListener('hashchange', () => CommManager.raiseEvent('hashchange', location.hash));
    CommManager.raiseEvent('hashchange', location.hash);
  }

  getHashData = (): HashData => this.published;

  async setHash(data: HashData): Promise<void> {
    const pairs = Object.entries(data).filter(([, value]) => value !== undefined);
    const text = pairs.map((pair) => pair.map((each) => encodeURIComponent(String(each))).join('=')).join('&');
    this.written = text;
    const sealed = (await this.cipher?.encrypt(text)) ?? text;
    if (text !== this.written) return;
    this.written = undefined;
    location.hash = `#${sealed}`;
  }

  updateHash(data: HashData): Promise<void> {
    return this.setHash({ ...withoutMark(this.retained), ...data });
  }

  private async take(hash: string): Promise<void> {
    const before = this.text;
    this.text = hash;
    if (this.settings.readsAlways || hash !== before) await this.prepareData();
    // A user who has gone on meanwhile isn't led back.
    if (this.written === undefined) CommManager.raiseEvent('hashupdated', this.published);
  }

  async prepareData(): Promise<void> {
    const data = await this.read();
    this.retained = data ? { ...withoutMark(this.retained), ...data } : { empty: true };
    this.published = { ...this.retained };
  }

  /** An address that was kept from an earlier login can't be read, and says nothing. */
  private async read(): Promise<HashData | undefined> {
    const text = this.text.slice(this.text.indexOf('#') + 1);
    if (!text) return undefined;
    try {
      return pairsIn((await this.cipher?.decrypt(text)) ?? text);
    } catch (error) {
      LOGGER.info('The address is of another login', error);
      return undefined;
    }
  }
}

import { inject, Injectable } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { database } from '../../../../../platform/database';
import { AboutYouService } from './about-you-service';
import { format, record } from './api-url';
import { NetworkService } from './network-service';

/** The device's own memory, which has room for pictures too. */
const inStore = database('onboarding', ['unsent']);
const keyRecord = record<'corpcustdevicekey', { key?: string }>('corpcustdevicekey');

const toText = (bytes: Uint8Array) => btoa(String.fromCharCode(...bytes));
const toBytes = (text: string) => Uint8Array.from(atob(text), (character) => character.charCodeAt(0));

/**
 * Keeps on this device what the bank has not got yet, also when the app closes or the session ends. It is encrypted, and the key lies
 * with the bank: somebody who finds the device needs a code to read it.
 */
@Injectable({ providedIn: 'root' })
export class UnsentAnswers {
  private readonly application = inject(AboutYouService);
  private readonly network = inject(NetworkService);
  private readonly keys = new Map<string, Promise<CryptoKey>>();
  private last: Promise<unknown> = Promise.resolve();

  /** Opens the place of one form. It needs the session; what is opened works without it. */
  async open(form: string): Promise<UnsentPlace> {
    const reference = this.application.getAppRefNumber();
    const key = await this.keyOf(reference);
    const name = `unsent.${reference}.${form}`;
    return {
      // Some browsers have no such memory, or none for private windows. What the bank has opens there all the same.
      read: () => read(name, key).catch(() => undefined),
      // A device without room changes nothing: the answers are still on the page, and on their way.
      write: (answers) => (this.last = this.last.then(() => write(name, key, answers)).catch(() => undefined)),
    };
  }

  private keyOf(reference: string): Promise<CryptoKey> {
    const key = this.keys.get(reference) ?? this.fetchKey(reference);
    this.keys.set(reference, key);
    key.catch(() => this.keys.delete(reference));
    return key;
  }

  private async fetchKey(reference: string): Promise<CryptoKey> {
    const url = format(keyRecord, reference);
    let { corpcustdevicekey: saved } = await firstValueFrom(this.network.call(url, 'GET'));
    if (!saved?.key) {
      saved = { key: toText(crypto.getRandomValues(new Uint8Array(32))) };
      await firstValueFrom(this.network.call(url, 'PUT', {}, { corpcustdevicekey: saved }));
    }
    return crypto.subtle.importKey('raw', toBytes(saved.key!), 'AES-GCM', false, ['encrypt', 'decrypt']);
  }
}

export interface UnsentPlace {
  read(): Promise<object | undefined>;
  /** Without answers it empties the place. */
  write(answers: object | undefined): Promise<unknown>;
}

interface Sealed {
  iv: Uint8Array<ArrayBuffer>;
  data: ArrayBuffer;
}

async function read(name: string, key: CryptoKey): Promise<object | undefined> {
  const sealed = await inStore<Sealed | undefined>('unsent', (store) => store.get(name));
  if (!sealed) return undefined;
  try {
    const plain = await crypto.subtle.decrypt({ name: 'AES-GCM', iv: sealed.iv }, key, sealed.data);
    return JSON.parse(new TextDecoder().decode(plain)) as object;
  } catch {
    await inStore('unsent', (store) => store.delete(name)); // written with a key that the bank no longer has
    return undefined;
  }
}

async function write(name: string, key: CryptoKey, answers: object | undefined): Promise<void> {
  if (!answers) return inStore('unsent', (store) => store.delete(name));
  const iv = crypto.getRandomValues(new Uint8Array(12));
  const data = await crypto.subtle.encrypt({ name: 'AES-GCM', iv }, key, new TextEncoder().encode(JSON.stringify(answers)));
  await inStore('unsent', (store) => store.put({ iv, data } satisfies Sealed, name));
}

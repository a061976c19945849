/*
 * Keeps the app's secrets, files and mail drafts in the browser's database. Secrets are encrypted
 * with one key that is made at first use and stored beside them; files are plain text under
 * directory and name, and drafts wait in a store that the device panel reads.
 */
import type { Files, Mail, SecureStorage } from '../plugins';
import { inStore } from './database';

const cipher = { name: 'AES-GCM', length: 256 };

/** The key can be used but not read, not even by this page: what lies on the disk is no use elsewhere. */
async function secretKey(): Promise<CryptoKey> {
  const kept = await inStore<CryptoKey | undefined>('secrets', (store) => store.get('key'));
  if (kept) return kept;
  const made = await crypto.subtle.generateKey(cipher, false, ['encrypt', 'decrypt']);
  // The key sits under a plain string and the secrets under [namespace, key] pairs, so no secret
  // can overwrite it.
  await inStore('secrets', (store) => store.put(made, 'key'));
  return made;
}

interface Sealed {
  iv: Uint8Array<ArrayBuffer>;
  data: ArrayBuffer;
}

export const secrets: SecureStorage = {
  async get({ namespace, key }) {
    const sealed = await inStore<Sealed | undefined>('secrets', (store) => store.get([namespace, key]));
    if (!sealed) return { value: null };
    const opened = await crypto.subtle.decrypt({ ...cipher, iv: sealed.iv }, await secretKey(), sealed.data);
    return { value: new TextDecoder().decode(opened) };
  },
  async set({ namespace, key, value }) {
    // AES-GCM must not use an iv twice with the same key, so each write makes a new one. It is
    // stored with the data because decrypting needs it.
    const iv = crypto.getRandomValues(new Uint8Array(12));
    const data = await crypto.subtle.encrypt({ ...cipher, iv }, await secretKey(), new TextEncoder().encode(value));
    await inStore('secrets', (store) => store.put({ iv, data }, [namespace, key]));
  },
};

/**
 * A file that doesn't exist reads as empty text, so append also creates files.
 */
const readFile = async (place: string[]) => (await inStore<string | undefined>('files', (store) => store.get(place))) ?? '';

export const files: Files = {
  async append({ directory, name, text }) {
    const before = await readFile([directory, name]);
    await inStore('files', (store) => store.put(before + text, [directory, name]));
  },
  read: async ({ directory, name }) => ({ text: await readFile([directory, name]) }),
  remove: async ({ directory, name }) => inStore('files', (store) => store.delete([directory, name])),
};

export const mail: Mail = {
  isAvailable: async () => ({ available: true }),
  async open(draft) {
    await inStore('mail', (store) => store.add(draft));
    const { notice } = await import('../sheet');
    await notice('Mail', `A draft to ${draft.to} is ready. See it on the device panel.`);
  },
};

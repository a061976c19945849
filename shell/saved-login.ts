/*
 * Keeps one login as JSON in the secure storage, written and read under the same entry; reading
 * throws when nothing is there.
 */
import { SecureStorage, type SavedLogin } from '../platform';

const entry = { namespace: 'VYR', key: 'vyrusertoken' };

export const saveLogin = (login: SavedLogin): Promise<void> => SecureStorage.set({ ...entry, value: JSON.stringify(login) });

export async function readSavedLogin(): Promise<SavedLogin> {
  const { value } = await SecureStorage.get(entry);
  if (!value) throw new Error('No login is saved on this device.');
  return JSON.parse(value);
}

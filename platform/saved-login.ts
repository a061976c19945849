import { SecureStorage, type SavedLogin } from './plugins';

const entry = { namespace: 'VYR', key: 'vyrusertoken' };
/** Whose login it is. The key store itself may want a finger before it tells. */
const owner = 'savedLoginOf';
const ownerOf = (lid: string): string => lid.trim().toUpperCase();

export async function saveLogin(login: SavedLogin): Promise<void> {
  await SecureStorage.set({ ...entry, value: JSON.stringify(login) });
  localStorage.setItem(owner, ownerOf(login.lid));
}

export async function readSavedLogin(): Promise<SavedLogin> {
  const { value } = await SecureStorage.get(entry);
  if (!value) throw new Error('No login is saved on this device.');
  return JSON.parse(value);
}

/**
 * After a login or a change of the password: where this user's login is saved, it goes on with the password that the bank has just taken.
 */
export async function renewSavedLogin(pwd: string): Promise<void> {
  const [cid = '', lid = ''] = ['customerid', 'user'].map((key) => localStorage.getItem(key) ?? '');
  if (localStorage.getItem(owner) === ownerOf(lid)) await saveLogin({ cid, lid, pwd });
}

/** The bank refuses the saved password. Tried again, it would lock the user out. */
export const forgetPassword = (login: SavedLogin): Promise<void> => saveLogin({ ...login, pwd: '' });

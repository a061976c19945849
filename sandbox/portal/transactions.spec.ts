/*
 * Plays out lost answers: a maker keeps naming version 1 while the transaction moves on, is sent
 * and is then rejected.
 */
import { expect, test } from 'vitest';
import { openLedger } from './ledger';
import { moveTransaction, saveTransaction, type Transaction } from './transactions';
import { words } from './words';

test('after a lost answer a maker can correct the version that they see, until it is sent or a colleague has acted on it', () => {
  const ledger = openLedger();
  const [amira, karim] = ['AMIRA', 'KARIM'].map((id) => ledger.users.find((user) => user.id === id)!);
  const codes = { product: 'GALLERY', subProduct: 'GALLERY', functionCode: 'PLAIN', name: words('Plain', 'عادي') };
  const { reference } = saveTransaction(ledger, amira, 'DRAFT_TXN', codes, {}) as Transaction;
  const send = (action: string) => saveTransaction(ledger, amira, action, codes, { INPUT_REFERENCE_NO: reference, INPUT_VER_NO: '1' });
  // The second save names version 1 at version 2, and passes because the one deed since then is
  // the maker's own save.
  for (const version of [2, 3]) expect(send('DRAFT_TXN')).toMatchObject({ version, status: 'DR' });
  expect(send('SAVE_TXN')).toMatchObject({ version: 4, status: 'RA' });
  expect(send('SAVE_TXN')).toBe('SENT_BEFORE');
  moveTransaction(ledger, karim, 'REJECT_TXN', { TXN_REF_NUM: reference, INPUT_VER_NO: 4 }, 'Wrong');
  // A rejected transaction is open to changes again, but its latest deed is a colleague's, so
  // version 1 no longer passes.
  expect(send('SAVE_TXN')).toBe('ERR_CONCR_ACCESS');
});

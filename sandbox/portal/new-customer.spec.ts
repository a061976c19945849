/*
 * Checks that registering the same company again overwrites its one user in place, and that
 * nothing changes any more once a login is on record.
 */
import { expect, test } from 'vitest';
import { openLedger } from './ledger';
import { welcome, type NewCustomer } from './new-customer';

test('a registration can be corrected until its user has logged in', () => {
  const ledger = openLedger();
  const customer: NewCustomer = {
    ...{ corporateId: '7100', company: 'Lina LLC', name: 'Lina Haddad', mobile: '+971 501234567', address: 'Dubai', accountNumber: '10' },
    ...{ currency: 'USD', saves: true },
    ...{ loginId: 'lina', email: 'old@lina.example', language: 'en_US', rights: ['make'] },
  };
  // Registers with the changes given and returns what the ledger then holds for this company, so a
  // second user would show up as a second pair.
  const usersAfter = (correction: Partial<NewCustomer>) => {
    welcome(ledger, { ...customer, ...correction });
    return ledger.users.filter(({ gcif }) => gcif === '7100').map(({ id, contact }) => [id, contact['EMAILID']]);
  };
  usersAfter({});
  expect(usersAfter({ loginId: 'lina.h', email: 'new@lina.example' })).toEqual([['LINA.H', 'new@lina.example']]);
  ledger.users.at(-1)!.lastLogin = '02/01/2027 10:00';
  // The original details would bring back the old ID and address if they were still accepted.
  expect(usersAfter({})).toEqual([['LINA.H', 'new@lina.example']]);
});

/*
 * Checks from a table when the bank's reply counts as a refused signature; the details and further
 * fields of a row become the one record of that reply.
 */
import { expect, test } from 'vitest';
import { isSignatureRefused } from './signing-reply';

/**
 * A reference number without an ERR_CODE beside it counts as made, which is why three attempts
 * left still mean an accepted signature in the last row.
 */
const made = { TXN_HEADER_DATA: { TXN_HEADER_DATA: { OD_REF_NO: 'T1' } } };

// Whoever reads of a refusal signs again: a payment that is already made would be made twice.
test.each([
  ['is refused by its status', { REAUTH_STATUS: 'FAILURE', SIGN_ATTEMPTS_LEFT: '2' }, made, true],
  ['is refused where only attempts are told', { SIGN_ATTEMPTS_LEFT: '2' }, {}, true],
  ['is refused where no attempt is left, though a transaction is named', { SIGN_ATTEMPTS_LEFT: 0 }, made, true],
  ['is refused where the transaction is, though it is named', { SIGN_ATTEMPTS_LEFT: '2' }, { ...made, ERR_CODE: 'SIGNATURE' }, true],
  ['is accepted where the transaction is made, though attempts are told', { SIGN_ATTEMPTS_LEFT: '3' }, made, false],
])('a signature %s', (_, REAUTH_TXN_DETAILS, more, isRefused) =>
  expect(isSignatureRefused({ RECORDS: [{ REAUTH_TXN_DETAILS, ...more }] })).toBe(isRefused),
);

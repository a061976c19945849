/*
 * Runs the password form against a simulated bank: each test logs in, opens the form, types into
 * it, submits, and checks the message shown. Two tests intervene in the traffic, by a stubbed
 * fetch or a prepared answer, and one loses an answer.
 */
import { expect, test, vi } from 'vitest';
import { screen } from '../../framework/forms/test-binding';
import { demoSecrets } from '../../sandbox/portal/data/companies';
import { openForm } from '../shell/open';
import { answers, connection, logIn, says, shows } from '../test-bank';
import '.';

test('the password can be changed in a phone, too, whose pages come from another address than the bank’s', async () => {
  await logIn();
  await openForm({ container: 'RESET_PWD_CONT' });
  await shows('RESET_PWD_CONT');
  screen.type({ OLD_PASSWORD: demoSecrets.password, NEW_PASSWORD: 'Harbour2027', CNF_PASSWORD: 'Harbour2027' });
  screen.press('SUBMIT_RESET');
  await says('Your password is changed.');
});

test('after a lost answer, the user is told that the new password may already be valid', async () => {
  await logIn();
  await openForm({ container: 'RESET_PWD_CONT' });
  await shows('RESET_PWD_CONT');
  // The form fetches its salt in the background. Waiting for it here keeps the lost answer below
  // for the password change itself.
  await vi.waitFor(() => expect(screen.form.model.getValue('SALT_KEY')).toBeTruthy());
  // The two new passwords differ, so isRepeated marks the confirmation and nothing is sent yet.
  screen.type({ OLD_PASSWORD: demoSecrets.password, NEW_PASSWORD: 'Harbuor2027', CNF_PASSWORD: 'Harbour2027' });
  screen.press('SUBMIT_RESET');
  await vi.waitFor(() => expect(screen.field('CNF_PASSWORD')?.message).toBeTruthy());
  // The mistake was in the first field.
  screen.type({ NEW_PASSWORD: 'Harbour2027' });
  connection.lostAnswers = 1;
  screen.press('SUBMIT_RESET');
  await says('may be valid already');
});

test.each([
  ['N', 'Harbour2027'],
  ['Y', undefined],
])('without a salt, the password is sent as typed only if the bank wants no encryption (%s)', async (isSaltEncryptionReq, sent) => {
  await logIn();
  const bank = globalThis.fetch;
  let request: Record<string, string> = {};
  // Stubbed before the form opens, because opening already asks for the salt.
  vi.stubGlobal('fetch', (url: string, init: RequestInit = {}) => {
    // takeSalt stores the text 'undefined' as an empty salt, so the flag alone decides: 'N' lets
    // submit go on, 'Y' makes it throw before saving.
    if (url.includes('postlogingeneratesalt')) return Promise.resolve(Response.json({ saltKey: 'undefined', isSaltEncryptionReq }));
    request = Object.fromEntries(new URLSearchParams(String(init.body)));
    return bank(url, init);
  });
  await openForm({ container: 'RESET_PWD_CONT' });
  await shows('RESET_PWD_CONT');
  screen.type({ OLD_PASSWORD: demoSecrets.password, NEW_PASSWORD: 'Harbour2027', CNF_PASSWORD: 'Harbour2027' });
  screen.press('SUBMIT_RESET');
  await says('Error');
  // For 'Y' no password request went out, so the last body recorded has no NEW_PASSWORD.
  expect(JSON.parse(request.JSON_DATA ?? '{}').NEW_PASSWORD).toBe(sent);
});

test('a bank that refuses the whole request is quoted, too, and the user may try again', async () => {
  await logIn();
  await openForm({ container: 'RESET_PWD_CONT' });
  await shows('RESET_PWD_CONT');
  answers('INIT_ACTION', () => ({
    success: 'false',
    CHANGE_PASSWORD_STATUS: 'failure',
    CHANGE_PASSWORD_STATUS_MSG: 'You had this one before.',
  }));
  screen.type({ OLD_PASSWORD: demoSecrets.password, NEW_PASSWORD: 'Harbour2027', CNF_PASSWORD: 'Harbour2027' });
  screen.press('SUBMIT_RESET');
  await says('You had this one before.');
  // A refusal only resets the form, while other errors close it.
  await shows('RESET_PWD_CONT');
});

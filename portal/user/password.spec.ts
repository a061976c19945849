import { expect, test, vi } from 'vitest';
import { screen } from '../../framework/forms/test-binding';
import { demoSecrets } from '../../sandbox/portal/data/companies';
import { openForm } from '../shell/open';
import { connection, logIn, says, shows } from '../test-bank';
import '.';

test('after a lost answer, the user is told that the new password may already be valid', async () => {
  await logIn();
  await openForm({ container: 'RESET_PWD_CONT' });
  await shows('RESET_PWD_CONT');
  await vi.waitFor(() => expect(screen.form.model.getValue('SALT_KEY')).toBeTruthy());
  screen.type({ OLD_PASSWORD: demoSecrets.password, NEW_PASSWORD: 'Harbuor2027', CNF_PASSWORD: 'Harbour2027' });
  screen.press('SUBMIT_RESET');
  await vi.waitFor(() => expect(screen.field('CNF_PASSWORD')?.message).toBeTruthy());
  // The mistake was in the first field.
  screen.type({ NEW_PASSWORD: 'Harbour2027' });
  connection.lostAnswers = 1;
  screen.press('SUBMIT_RESET');
  await says('may be valid already');
});

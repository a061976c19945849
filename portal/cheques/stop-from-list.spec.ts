/*
 * Follows one request to stop a cheque from the menu to the approval queue, for a user whose
 * account field is a list. The number chosen there has to reach ACCOUNT_NO and still be in the
 * summary.
 */
import { test } from 'vitest';
import { TWMC, TWMH } from '../../framework/core/registries';
import { screen } from '../../framework/forms/test-binding';
import { holds, logIn, says, shows } from '../test-bank';
import '.';
import '../menus/workspace';

test('a company that chooses its account from a list stops the cheques of that account', async () => {
  await logIn('BEN');
  TWMH.executeHandler('CHQ_BOOK_STOP', TWMC.EVENT_CLICK, { menuClick: 'true' });
  await shows('CONT_STOP_CHEQUE');
  screen.type({ DEBIT_ACCOUNT_NO_M: '002310450017', REASON_CODE: 'LOST' });
  // Waits until the choice has been copied to ACCOUNT_NO before the cheque is entered.
  await holds({ ACCOUNT_NO: '002310450017' });
  screen.type({ FROM: '700010' });
  screen.press('SUBMIT');
  await shows('CONT_STOP_CHEQUE_CONF');
  // A first number without a last one means a single cheque, hence the count of 1.
  await holds({ DEBIT_ACCOUNT_NO_M: '002310450017', ACCOUNT_NO: '002310450017', FROM: '700010', NO_OF_CHQ: '1' });
  screen.press('CONFIRM');
  await says('Sent for approval');
});

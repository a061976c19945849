/*
 * Orders cheque books through the test binding as a user would, by typing, pressing and choosing,
 * and then compares the fields. Each test logs in, opens the form with the Payroll account set and
 * waits for its container before it touches a field.
 */
import { test, vi } from 'vitest';
import { screen } from '../../framework/forms/test-binding';
import { openForm } from '../shell/open';
import { answers, describes, holds, logIn, shows } from '../test-bank';
import { chequeBook } from '.';
import './book';

test('the order is for the account that was chosen last, also after the summary, and for none after “Clear”', async () => {
  await logIn();
  await openForm({ ...chequeBook, set: { INPUT_DEBIT_VAL: 'Payroll •••• 7730', INPUT_DEBIT: '001204827730' } });
  await shows('CONTAINER_CHQBUK');
  const row = { INPUT_ORG_ACC_NO: 'Operating account •••• 1901', INPUT_DEBIT_ACC_NO: '001204821901' };
  screen.type({ INPUT_DEBIT_VAL_M: row.INPUT_ORG_ACC_NO, NO_BK: '2', NO_LEV: '25', AUTH: 'Rosa Blum', AUTH_ID: 'L01X00T47' });
  // Typing alone empties INPUT_DEBIT, because takeAccount gets no number from the bank's answer.
  // The chosen row brings the number, so this event must follow the typing.
  screen.form.handlerEvent('vyrafterselect', 'INPUT_DEBIT_VAL_M', row);
  screen.press('SUBMIT');
  await shows('CONTAINER_CHQPCF');
  screen.press('BACK');
  await shows('CONTAINER_CHQBUK');
  await holds({ INPUT_DEBIT_VAL_M: row.INPUT_ORG_ACC_NO, INPUT_DEBIT: row.INPUT_DEBIT_ACC_NO, ACC_NAM: 'Operating account' });

  screen.press('CLEAR');
  await vi.waitFor(() => screen.answer('yesHandler'));
  // The clear step sets CHE_DEL itself, so only that field has a value again.
  await holds({ INPUT_DEBIT_VAL_M: '', INPUT_DEBIT_VAL: '', INPUT_DEBIT: '', ACC_NAM: '', CHE_DEL: 'At Branch' });
});

test('where the accounts are a plain list, the order keeps neither number nor branch of the account before', async () => {
  await logIn();
  // This answer has a name but no branch, so COL can only stay empty or keep the old “Harbour”.
  answers('GET_INPUT_DEBIT_VAL_M', () => ({ response: { value: { ALL_RECORDS: { ACCO_NAME: 'Operating account' } } } }));
  await openForm({ ...chequeBook, set: { INPUT_DEBIT_VAL: 'Payroll •••• 7730', INPUT_DEBIT: '001204827730', COL: 'Harbour' } });
  await shows('CONTAINER_CHQBUK');
  screen.type({ INPUT_DEBIT_VAL_M: 'Operating account •••• 1901' });
  await holds({ INPUT_DEBIT_VAL: 'Operating account •••• 1901', INPUT_DEBIT: '', COL: '', ACC_NAM: 'Operating account' });
});

test('cheque books are delivered as the user has chosen, whatever the bank calls that', async () => {
  await logIn();
  // Must happen before the form is opened. deliveryCode returns “Courier” unchanged, which
  // isCollected doesn't count as collecting, so MAILINGADDRESS is shown.
  await describes(chequeBook.form, (form) => form.replaceAll('By Mail', 'Courier'));
  await openForm({ ...chequeBook, set: { INPUT_DEBIT_VAL: 'Payroll •••• 7730', INPUT_DEBIT: '001204827730' } });
  await shows('CONTAINER_CHQBUK');
  screen.type({ CHE_DEL: 'Courier', MAILINGADDRESS: 'Quay 4', NO_BK: '1', NO_LEV: '25' });
  screen.press('SUBMIT');
  await shows('CONTAINER_CHQPCF');
  await holds({ CHE_DEL: 'Courier', MAILINGADDRESS: 'Quay 4' });
});

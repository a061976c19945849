// Regular payments have codes of their own at the bank. To be corrected, each must open in the form with which it was made.
import { beforeEach, expect, test } from 'vitest';
import { sentData } from '../framework/forms/actions';
import { screen } from '../framework/forms/test-binding';
import { forms } from '../sandbox/portal/registry';
import { getEditTransaction } from './activity/dispatch';
import { answers } from './shell/answers';
import { openForm } from './shell/open';
import { findForm } from './shell/transactions';
import { logIn, shows } from './test-bank';
import '.';

beforeEach(async () => void (await logIn()));

const repeated = [...forms].filter(([, form]) => JSON.stringify(form).includes('"SI_OPTION"')).flatMap(([id]) => findForm(id) ?? []);
test.each(repeated)('$form', async ({ form, ...opening }) => {
  await openForm({ form, ...opening });
  await shows(opening.container);
  await answers(screen.form);
  const listed = { ...sentData(screen.form), FORM_ID: form, PRODUCT: 'PAYMNT', SUB_PRODUCT: 'RECPAY', ACTION: 'RECUR' };
  screen.container!.close();
  getEditTransaction(listed);
  await shows(opening.container);
  expect(screen.form.formId).toBe(form);
});

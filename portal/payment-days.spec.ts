/*
 * Opens one payment form after another and gives it two value dates: one from a record of the
 * bank, which has to arrive in the field, and then a Saturday, which has to bring the holiday
 * message. The order matters, since the field is emptied before the record comes.
 */
import { expect, test, vi } from 'vitest';
import { screen } from '../framework/forms/test-binding';
import { billPayment, gatewayPayment, nicknamePayment, utilityPayment } from './bills';
import { cardPayment, cardTopUp } from './cards';
import { domestic, inBank } from './payments/forms';
import { openForm } from './shell/open';
import { holds, logIn, shows } from './test-bank';
import './payments/core/services';

const shortForm = { ...inBank, form: 'FORM_PAYMNT_CRIBT', container: 'CONTAINER_PAYMNT_CRIBT', sets: [] };
test.each([domestic, shortForm, billPayment, gatewayPayment, nicknamePayment, utilityPayment, cardPayment, cardTopUp])(
  '$form can’t leave on a day when the bank is closed',
  async (form) => {
    await logIn();
    await openForm(form);
    await shows(form.container);
    await holds({ INPUT_VALUE_DATE: expect.any(String) });
    // Some answers of the bank have the days in a record of their own.
    screen.type({ INPUT_VALUE_DATE: '' });
    // The date is one level deeper than usual, under `VALUE_DATE`. As the field was just emptied,
    // the 14th, a Friday, can't be left from before.
    screen.form.callHandler('vyrpostmodelload', screen.form.formId, screen.form, { VALUE_DATE: { INPUT_VALUE_DATE: '14/01/2028' } });
    await holds({ INPUT_VALUE_DATE: '14/01/2028' });
    // A Saturday.
    screen.type({ INPUT_VALUE_DATE: '15/01/2028' });
    await vi.waitFor(() => expect(screen.field('INPUT_VALUE_DATE')?.message).toMatch(/is a holiday/));
  },
);

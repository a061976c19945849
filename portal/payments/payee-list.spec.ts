/*
 * Checks in four payment forms that a payee taken from the ACCO_NAME list sets BENE_ACC_NO and has
 * the amount converted, and that a later choice in the lookup empties the list. The list is added
 * to the bank's reply to GET_FORM_METADATA, so that has to be arranged before the form is opened.
 */
import { expect, test } from 'vitest';
import { screen } from '../../framework/forms/test-binding';
import { openForm } from '../shell/open';
import { answers, holds, logIn, shows } from '../test-bank';
import './core/services';
import { domestic, inBank, ownAccount } from './forms';
import { telegraphic } from './international';

interface Described {
  value: { HEADER_FORM_METADATA: { chd: object[] } };
}

test.each([ownAccount, domestic, inBank, telegraphic])(
  'a payee from the list counts as one from the lookup, and the list names nobody else than the form pays: $form',
  async (form) => {
    await logIn();
    answers('GET_FORM_METADATA', (reply) => {
      const { value } = reply.response as Described;
      value.HEADER_FORM_METADATA.chd.push({ iId: 'ACCO_NAME', iTy: 'COMBO', visibleInd: 'Y' });
      return reply;
    });
    await openForm(form);
    await shows(form.container);
    const choose = (field: string, INPUT_ORG_ACC_NO: string) => {
      const row = { INPUT_ORG_ACC_NO, BENE_ACC_NO: INPUT_ORG_ACC_NO, INPUT_DEBIT_ACC_NO: INPUT_ORG_ACC_NO, INPUT_DEBIT_CURRENCY: 'EUR' };
      screen.form.handlerEvent('vyrafterselect', field, row);
    };
    choose('INPUT_DEBIT_ORG_ACC_NO', '001204821901');
    screen.type({ INPUT_DEBIT_AMOUNT: '1000' });
    // The value joins account number, twelve hyphens and currency. With USD, 1000.00 becomes
    // 1085.00.
    const ACCO_NAME = `001204827730${'-'.repeat(12)}USD--`;
    screen.type({ ACCO_NAME });
    await holds({ ACCO_NAME, BENE_ACC_NO: '001204827730', INPUT_DEBIT_AMOUNT: '1000.00', INPUT_CREDIT_AMOUNT: '1085.00' });
    choose('BENE_ACC_NO', '002310450731');
    expect(screen.form.getModelData()).toMatchObject({ ACCO_NAME: '', BENE_ACC_NO: '002310450731' });
  },
);

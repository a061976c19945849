import { expect, test, vi } from 'vitest';
import { screen } from '../../framework/forms/test-binding';
import { ModeBasedPaymentForm } from '../payments/core/forms';
import '../payments';
import '../payments/core/services';
import { draftWindow, managersChequeWindow } from '../payments/windows';
import { EARH } from '../shell/transactions';
import { holds, logIn, shows, signed, withoutForms } from '../test-bank';

type Row = Record<string, string>;
const account = { OD_PORTAL_ACC_NO: '001204821901', COD_COUNTRY: 'DE' };
const collected = { collecBranch: 'B001', authPerson: 'Rosa Blum', icNo: 'L01X00T47' };

test.each([
  [draftWindow, 'DRAFT_PREDATA', { Address1: 'US', Address2: 'NYC' }],
  [managersChequeWindow, 'MANAGERS_PREDATA', {}],
] as const)(
  '$id makes the same payment as the form that the bank doesn’t describe, and can correct it',
  async ({ id, forms: [{ form }], codes }, kind, places) => {
    const phone = await logIn();
    withoutForms();
    const rows = async (WIDGET_ID: string): Promise<Row[]> =>
      (await phone.ask('INIT_DATA_ACTION', { WIDGET_ID, REFRESH_DATA: 'Y', limit: '99' })).response.value.ALL_RECORDS;
    ModeBasedPaymentForm.callPaymentForm(account, form, 'ADD', kind);
    await shows(id);
    await holds({ INPUT_DEBIT_CURRENCY: 'EUR' });
    const payee = (await rows('WGT_DRAFT_PAYEES')).find(({ ACCO_NAME }) => ACCO_NAME === 'Hudson Packaging')!;
    screen.form.handlerEvent('vyrafterselect', 'BENE_ACC_NO', payee);
    await vi.waitFor(() => expect(screen.form['lists'].get('collecBranch')?.[0]).toContain(collected.collecBranch));
    for (const [field, value] of Object.entries({ ...places, ...collected, AMOUNT_TYPE: 'C' })) screen.type({ [field]: value });
    screen.type({ INPUT_CREDIT_AMOUNT: '1085.00' });
    screen.press('SUBMIT');
    await signed();

    const [sent] = await rows('WGT_ACTSUM_PENDAUTH');
    expect(sent).toMatchObject({ TXN_TO: 'Hudson Packaging', TXN_AMOUNT: '1000.00', TXN_CREDIT_AMOUNT: '1085.00', TXN_CREDIT_CCY: 'USD' });
    EARH.executeHandler(codes.product, codes.subProduct, codes.function, { ...sent, FORM_ID: '' });
    await shows(id);
    await holds({ ...places, ...collected, AMOUNT_TYPE: 'C', INPUT_CREDIT_AMOUNT: '1085.00', INPUT_REFERENCE_NO: sent.TXN_REF_NUM });
  },
);

/*
 * Checks the windows for drafts and manager's cheques against the forms that a bank may describe
 * for the same payments. withoutForms makes the windows open, so it has to run before the payment
 * does. Payments are then reopened through EARH, either one that was really sent or one that a
 * prepared GET_TXN answer describes, and the fields are compared.
 */
import { expect, test, vi } from 'vitest';
import { screen } from '../../framework/forms/test-binding';
import { ModeBasedPaymentForm } from '../payments/core/forms';
import '../payments';
import '../payments/core/services';
import { draftWindow, managersChequeWindow } from '../payments/windows';
import { EARH } from '../shell/transactions';
import { answers, holds, logIn, shows, signed, withoutForms } from '../test-bank';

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
    // Taken from the bank's own list, so that the row has the fields that a real choice would hand
    // to the rules.
    const payee = (await rows('WGT_DRAFT_PAYEES')).find(({ ACCO_NAME }) => ACCO_NAME === 'Hudson Packaging')!;
    screen.form.handlerEvent('vyrafterselect', 'BENE_ACC_NO', payee);
    // The branches arrive with INIT_ACTION after the window is shown. A code typed earlier would
    // have no list to stand in.
    await vi.waitFor(() => expect(screen.form['lists'].get('collecBranch')?.[0]).toContain(collected.collecBranch));
    // One field at a time and in this order: a change of Address1 resets Address2, so the country
    // must come before the city.
    for (const [field, value] of Object.entries({ ...places, ...collected, AMOUNT_TYPE: 'C' })) screen.type({ [field]: value });
    screen.type({ INPUT_CREDIT_AMOUNT: '1085.00' });
    screen.press('SUBMIT');
    await signed();

    const [sent] = await rows('WGT_ACTSUM_PENDAUTH');
    // The user entered the credit amount, and the debit follows from it: 1085.00 USD at 1.085 is
    // 1000.00 in the account's EUR.
    expect(sent).toMatchObject({ TXN_TO: 'Hudson Packaging', TXN_AMOUNT: '1000.00', TXN_CREDIT_AMOUNT: '1085.00', TXN_CREDIT_CCY: 'USD' });
    EARH.executeHandler(codes.product, codes.subProduct, codes.function, { ...sent, FORM_ID: '' });
    await shows(id);
    // The same reference shows that the sent payment was opened for correction, not a new one
    // begun.
    await holds({ ...places, ...collected, AMOUNT_TYPE: 'C', INPUT_CREDIT_AMOUNT: '1085.00', INPUT_REFERENCE_NO: sent.TXN_REF_NUM });
  },
);

const known = { BENE_ACC_NAME: 'Hudson Packaging', BENE_CURRENCY: 'USD', DELIVERY_METHOD: 'BY_MAIL' };
/**
 * The three records hold one address under different names. What is MAIL_STATE here is DEL_STATE
 * in one form and Delivery_City in the other.
 */
const inWindow = { AddressLine1: 'Quay 4', MAIL_PINCODE: '20457', MAIL_STATE: 'Hamburg' };
const inForm = { DEL_ADDR1: 'Quay 4', DEL_PINCODE: '20457', DEL_STATE: 'Hamburg' };
const inPlaceForm = { _delMethod: 'BY_MAIL', delAddress1: 'Quay 4', Delivery_Pin: '20457', Delivery_City: 'Hamburg' };
test.each([
  ['a window', managersChequeWindow, inForm, inWindow, managersChequeWindow.id],
  ['a window', draftWindow, inPlaceForm, { ...inWindow, DELIVERY_METHOD: 'BY_MAIL' }, draftWindow.id],
  ['a phone', managersChequeWindow, inWindow, { ...inForm, REG_BENE_NAME: 'Hudson Packaging' }, 'CONTAINER_POPDMC'],
])('%s shows where a cheque that was made elsewhere is sent, and leaves no second address', async (medium, { codes }, made, shown, id) => {
  await logIn();
  if (medium === 'a window') withoutForms();
  answers('GET_TXN', () => ({ success: 'true', DETAIL: { ...known, ...made }, INIT: { ENTITLEMENT_CHECK_EDIT: 'SUCCESS' } }));
  EARH.executeHandler(codes.product, codes.subProduct, codes.function, { TXN_REF_NUM: 'T000001', INPUT_VER_NO: '1' });
  await shows(id);
  await holds(shown);
  // No name under which the address was saved may still have a value, unless it would be sent
  // beside the one the user corrects.
  expect(Object.keys(made).filter((field) => screen.form.getModelData()[field])).toEqual([]);
});

test('what a bank has written as dashes is missing in the window of a saved draft, and a text for the way of delivery is understood', async () => {
  await logIn();
  withoutForms();
  // The later DELIVERY_METHOD replaces the code from known with the text, which the window must
  // turn back into BY_MAIL.
  const DETAIL = { ...known, ...inWindow, DELIVERY_METHOD: 'By Mail', COUNTRY: '--', AddressLine2: '--', INPUT_REFERENCE_NO: 'T000001' };
  answers('GET_TXN', () => ({ success: 'true', DETAIL, INIT: { ENTITLEMENT_CHECK_EDIT: 'SUCCESS' } }));
  const { codes, id } = draftWindow;
  EARH.executeHandler(codes.product, codes.subProduct, codes.function, { OD_REF_NO: 'T000001', OD_VERSION_NO: '1' });
  await shows(id);
  await holds({ DELIVERY_METHOD: 'BY_MAIL', MAIL_STATE: 'Hamburg' });
  // Searching the whole model as text also finds dashes in fields that the window doesn't show.
  expect(JSON.stringify(screen.form.getModelData())).not.toContain('--');
  screen.press('SUBMIT');
  // COUNTRY is mandatory for a mailed draft. Had the dashes stayed, they would pass as a value and
  // no message would appear.
  await vi.waitFor(() => expect(screen.field('COUNTRY')?.message).toBeTruthy());
});

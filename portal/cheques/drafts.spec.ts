/*
 * Runs drafts and manager's cheques against a test bank, from the open form to the bank's own
 * records. Each test logs in, opens a form and waits with `shows` for its container before it
 * touches `screen`. Typed values and hand-fired `vyrafterselect` events set off the form's rules,
 * and `holds` and `vi.waitFor` wait for results that arrive later. The phone from `logIn` asks the
 * bank directly, so a test can compare what was typed with what the bank kept.
 */
import { expect, test, vi } from 'vitest';
import { VMHR } from '../../framework/core/registries';
import { FormManager } from '../../framework/forms/manager';
import { screen } from '../../framework/forms/test-binding';
import { ModeBasedPaymentForm } from '../payments/core/forms';
import '../menus/rows';
import '../payments/core/services';
import { openForm } from '../shell/open';
import { answers, holds, logIn, shows, signed } from '../test-bank';
import { draftForPlace, managersCheque } from '.';
import type { Phone } from '../../sandbox/portal/test-client';

const account = { OD_PORTAL_ACC_NO: '001204821901', COD_COUNTRY: 'DE' };
const collected = { COLL_BRANCH: 'B001', AUTH_NAME: 'Rosa Blum', AUTH_ID: 'L01X00T47' };

const balance = async (phone: Phone): Promise<string> => {
  const asked = { PRODUCT_NAME: 'PAYMNT', INPUT_SUB_PRODUCT: 'BKSIFT', INPUT_FUNCTION_CODE: 'CRIFT', WIDGET_ID: 'WGT_OWN_ACCOUNTS' };
  const { response } = await phone.ask('INIT_DATA_ACTION', asked);
  // `find` gives undefined if the bank doesn't list the account, and the test then stops here with
  // a TypeError.
  return response.value.ALL_RECORDS.find((row: Record<string, string>) => row.INPUT_DEBIT_ACC_NO === account.OD_PORTAL_ACC_NO)
    .CURR_AVAIL_BAL_AMT;
};

/** Sends the draft, and approves it as another user. */
async function sendAndApprove(phone: Phone): Promise<Record<string, string>> {
  screen.press('SUBMIT');
  await signed();
  // The reference is read from the form after signing; it is what finds the order in the
  // approver's list, where it is called TXN_REF_NUM.
  const { OD_REF_NO } = screen.form.getModelData();
  const approver = phone.another();
  await approver.login('KARIM');
  const waiting = (await approver.ask('INIT_DATA_ACTION', { WIDGET_ID: 'WGT_ACTSUM_PENDAUTH' })).response.value.ALL_RECORDS;
  const row = waiting.find(({ TXN_REF_NUM }: Record<string, string>) => TXN_REF_NUM === OD_REF_NO);
  const details = await approver.detailsOf(row);
  await approver.ask('AUTH_TXN', { SELECTED_RECORDS: JSON.stringify({ SELECTED_RECORDS: [row] }) });
  // Where both have a field, the value of the list's row wins over that of the details.
  return { ...details, ...row };
}

/** Summary and confirmation are forms of the bank's own, which know nothing of the rules for sending. */
const useOwnForms = () => {
  const named = '"PRECONFIRM_FORM_ID":"FORM_GALLERY_MORE","CONFIRM_FORM_ID":"VYR_CONFIRM_FORM"';
  // Works on the reply as text, so the flag is found at any depth, and the two form names are put
  // right behind it.
  answers('GET_FORM_CONTAINER_METADATA', (reply) =>
    JSON.parse(JSON.stringify(reply).replaceAll('"PRECONFIRM":"Y"', `"PRECONFIRM":"Y",${named}`)),
  );
};

test.each([
  ['FORM_PAYMNT_FCYDD', 'DRAFT_PREDATA', 'CONTAINER_FCYDD', '432', 'ADHOC', { BENE_ACC_NAME: 'Rosa Blum' }],
  ['FORM_PAYMNT_CRMCQ', 'MANAGERS_PREDATA', 'CONTAINER_POPDMC', '24', 'REGIS', {}],
] as const)(
  '%s: the bank debits the money once it is approved, and gets the payee’s name',
  async (form, kind, container, BENE_ACC_NO, payee_type, payee) => {
    const phone = await logIn();
    useOwnForms();
    ModeBasedPaymentForm.callPaymentForm(account, form, 'ADD', kind);
    await shows(container);
    await holds({ INPUT_DEBIT_CURRENCY: 'EUR' });
    screen.type({ payee_type, INPUT_CREDIT_AMOUNT_CURR: 'USD' });
    if (payee_type === 'REGIS') {
      screen.type({ REG_BENE_NAME: 'Anatolia Packaging' });
      screen.form.handlerEvent('vyrafterselect', 'REG_BENE_NAME', {
        ACCO_NAME: 'Anatolia Packaging',
        ALIAS_NAME: 'Anatolia',
        ADD_LINE1: 'Frankfurt',
      });
    }
    // The radio goes before the amount, since choosing it empties both amounts. With the credit
    // side typed, the debit side is worked out: 1085 USD give 1000.00 EUR, a rate of 1.085.
    screen.type({ ...payee, ...collected, PYMNT_AMT_RADIO: 'IFT_CREDIT_AMOUNT', INPUT_CREDIT_AMOUNT: '1085' });
    await holds({ INPUT_DEBIT_AMOUNT: '1000.00' });
    const sent = await sendAndApprove(phone);
    // For the registered payee, Rosa Blum is just the person who collects: TXN_TO has to name the
    // payee, and TXN_MORE still has to mention her.
    expect(sent).toMatchObject({
      BENE_ACC_NO,
      INPUT_CREDIT_AMOUNT: '1085.00',
      INPUT_DEBIT_AMOUNT: '1000.00',
      BENE_CURRENCY: 'USD',
      PYMNT_AMT_RADIO: 'IFT_CREDIT_AMOUNT',
      TXN_TO: payee_type === 'REGIS' ? 'Anatolia Packaging' : 'Rosa Blum',
      TXN_MORE: expect.stringContaining('Rosa Blum'),
    });
    // Both cases expect the same balance, so the debit of one must not carry over into the other.
    expect(await balance(phone)).toBe('72250.75');
  },
);

test.each([
  [draftForPlace, '_delMethod', 'authPerson', 'delAddress1'],
  [managersCheque, 'DELIVERY_METHOD', 'AUTH_NAME', 'DEL_ADDR1'],
])('a form asks either who collects the draft or where it is sent, field by field', async (form, way, collector, address) => {
  await logIn();
  await openForm(form);
  await shows(form.container);
  const asked = () => [collector, address].filter((field) => !screen.field(field)!.hidden);
  // With nothing chosen yet, the way of delivery is AT_BRNCH, so the form starts with the
  // collector.
  expect(asked()).toEqual([collector]);
  screen.type({ [way]: 'BY_MAIL' });
  expect(asked()).toEqual([address]);
});

test('a manager’s cheque has the paying account’s currency until the user chooses another', async () => {
  await logIn();
  await openForm(managersCheque);
  await shows('CONTAINER_POPDMC');
  // Picks an account in the given currency and returns a check for the currency to be paid out:
  // `payFrom('AED')('USD')` means paying from AED and still paying out USD.
  const payFrom = (INPUT_DEBIT_CURRENCY: string) => {
    screen.form.handlerEvent('vyrafterselect', 'INPUT_DEBIT_ORG_ACC_NO', {
      INPUT_ORG_ACC_NO: INPUT_DEBIT_CURRENCY,
      INPUT_DEBIT_ACC_NO: '001204821901',
      INPUT_DEBIT_CURRENCY,
    });
    return (CREDIT_CURR: string) => holds({ CREDIT_CURR, INPUT_CREDIT_AMOUNT_CURR: CREDIT_CURR });
  };
  await payFrom('AED')('AED');
  screen.type({ payee_type: 'ADHOC', BENE_ACC_NAME: 'Rosa Blum', ...collected, INPUT_DEBIT_AMOUNT: '10' });
  screen.press('SUBMIT');
  await shows('PRE_CONFIRM_WIN');
  // Going to the summary and back must not count as a choice by the user: the EUR account picked
  // next still brings its own currency.
  screen.press('BACK_PRECONFIRM');
  await shows('CONTAINER_POPDMC');
  await payFrom('EUR')('EUR');
  screen.type({ INPUT_CREDIT_AMOUNT_CURR: 'USD' });
  // USD was chosen by hand, so the AED account no longer replaces it.
  await payFrom('AED')('USD');
});

test.each([
  ['CNTX_INIT_DRAFT_FT', 'CONTAINER_FCYDD'],
  ['BENEFICIARY_CNTX_INIT_MANAGERS_FT', 'CONTAINER_POPDMC'],
])('%s in the list of beneficiaries opens a paper for that beneficiary, collected where the bank says', async (menu, container) => {
  const phone = await logIn();
  const codes = { PRODUCT_NAME: 'PAYMNT', INPUT_SUB_PRODUCT: 'BKSRNT', INPUT_FUNCTION_CODE: 'CRRNTS', WIDGET_ID: 'WGT_BENEFICIARIES' };
  const { response } = await phone.ask('INIT_DATA_ACTION', codes);
  const data = response.value.ALL_RECORDS.find(({ MENUS_AVAILABLE }: { MENUS_AVAILABLE: string[] }) => MENUS_AVAILABLE.includes(menu));
  answers('INIT_ACTION', (reply) => ({ ...reply, COLLECTION_BRANCH_DTLS: [{ BRANCH_CODE: 'B9', DESCRIPTION: 'Old harbour' }] }));
  // Spied on the prototype, since the form's manager can't be reached before the menu has opened
  // the form.
  const offered = vi.spyOn(FormManager.prototype, 'updateComboRawStore');
  void VMHR.executeHandler(menu, { record: { data } });
  await shows(container);
  await holds({ payee_type: 'REGIS', REG_BENE_NAME: data.ACCO_NAME });
  expect(offered).toHaveBeenCalledWith('COLL_BRANCH', ['B9'], ['Old harbour']);
  // The branches are choices for a field; the list itself must not stay among the form's values.
  expect(screen.form.getModelData()).not.toHaveProperty('COLLECTION_BRANCH_DTLS');
});

test('a payee in whose currency no draft can be paid out is refused', async () => {
  await logIn();
  await openForm(draftForPlace);
  await shows('CONTAINER_FCYDD');
  screen.type({ BENE_ACC_NO: 'Malabar Spices' });
  screen.form.handlerEvent('vyrafterselect', 'BENE_ACC_NO', { ACCO_NAME: 'Malabar Spices', INPUT_DEBIT_CURRENCY: 'INR' });
  await vi.waitFor(() => expect(screen.field('BENE_ACC_NO')?.message).toBe('No draft can be paid out in this currency.'));
});

test('a draft can be paid out where the bank has its currency, and opens in its own form again', async () => {
  const phone = await logIn();
  await openForm(draftForPlace);
  await shows('CONTAINER_FCYDD');
  screen.type({ payee_type: 'Adhoc', BENE_AC_NAME: 'Ice delivery' });
  screen.form.handlerEvent('vyrafterselect', 'BENE_CCY', { ISO_ALPHA_CURRENCY_CODE: 'GBP' });
  // The fields for the place appear after the currency is chosen, so typing has to wait for them.
  await vi.waitFor(() => expect(screen.field('Address1')).toBeDefined());
  screen.type({ Address1: 'GB' });
  screen.type({ Address2: 'LON' });
  const row = {
    INPUT_ORG_ACC_NO: 'Operating account •••• 1901',
    INPUT_DEBIT_ACC_NO: '001204821901',
    INPUT_DEBIT_CURRENCY: 'EUR',
    COUNTRY_CODE: 'DE',
  };
  screen.type({ INPUT_DEBIT_ORG_ACC_NO: row.INPUT_ORG_ACC_NO });
  // The account has to be set before an amount: without one, the amount rule in `instrument` sets
  // the debit to 0 and refuses.
  screen.form.handlerEvent('vyrafterselect', 'INPUT_DEBIT_ORG_ACC_NO', row);
  screen.type({ INPUT_DEBIT_AMOUNT: '0' });
  screen.press('SUBMIT');
  await vi.waitFor(() => expect(screen.field('INPUT_DEBIT_AMOUNT')?.message).toBeTruthy());
  screen.type({ INPUT_DEBIT_AMOUNT: '100' });
  screen.press('SAVE_AS_DRAFT');
  await shows('CONTAINER_VYR_CONFIRM');
  const { DETAIL } = await phone.ask('GET_TXN', { INPUT_REFERENCE_NO: screen.form.getModelData().OD_REF_NO });
  expect(DETAIL).toMatchObject({ STATUS: 'DR', Address1: 'GB', Address2: 'LON', CREDIT_CURR: 'GBP', INPUT_DEBIT_AMOUNT: '100.00' });
  const papers = await phone.ask('INIT_DATA_ACTION', { WIDGET_ID: 'WGT_INSTRUMENTS' });
  expect(papers.response.value.ALL_RECORDS[0].TXN_MORE).toContain('Payable in London, United Kingdom');

  const { EARH } = await import('../shell/transactions');
  (EARH.getHandler('PAYMNT', 'FRCYDD', 'CRFCDD') as (row: object) => void)(DETAIL);
  await shows('CONTAINER_FCYDD');
  // Both kinds of draft use CONTAINER_FCYDD and the same codes, so the container alone can't tell
  // which form was opened; the form id can.
  expect(screen.form.formId).toBe('FORM_PAYMNT_FRCYDD');
  await holds({ BENE_AC_NAME: 'Ice delivery', Address2: 'LON' });
});

/*
 * Tests the rules that payment forms share, on small windows made for this purpose. The windows
 * are defined once, when the module loads; each test logs in and opens one with its own values,
 * then types, raises an event or calls a rule directly, and compares the form's data. The larger
 * table covers charges, schedules, amounts and deals. The later tests deal with order in time,
 * such as a reply that arrives after the account has changed, or a currency that changes after an
 * amount was typed.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { binding, useBinding } from '../../../framework/core/binding';
import { screen } from '../../../framework/forms/test-binding';
import type { FormManager } from '../../../framework/forms/manager';
import type { ItemMetadata } from '../../../framework/forms/items';
import { openForm } from '../../shell/open';
import { send } from '../../shell/steps';
import { defineWindow } from '../../shell/window';
import { logIn, says, shows } from '../../test-bank';
import { transfer } from './transfer';
import { beneficiary, noteAccount } from './payee/beneficiary';
import { ownAccount } from '../forms';
import { chkPaymentType } from '../domestic/by-ifsc';
import { handleTransactionCharges } from './amounts/charges';
import { clearDealRateFields } from './deal/deal';
import { getLastPaymentDay } from './schedule/days';
import { scheduleRules, SIFieldValidation } from './schedule/rules';
import { extras } from './extras';
import { oneOfTwoAmounts } from './amounts/two-amounts';
import { join } from '../../shell/form';
import { applyValueDate } from './schedule/value-date';

/** A window with all fields that these functions use. */
const fields = [
  'SI_FIRST_PAY_DATE',
  'SI_LAST_PAY_DATE',
  'SI_NO_PAY',
  'EXEC_FREQ',
  'FREQ_UNIT',
  'INPUT_VALUE_DATE',
  'INPUT_DEBIT_AMOUNT',
  'INPUT_CREDIT_AMOUNT',
  'SI_OPTION',
  'PYMNT_AMT_RADIO',
  'SENDER_SHARE',
  'BENE_SHARE',
  'CHARGE1',
  'CHARGE2',
  'CHARGE3',
  'BENE_ACC_NO',
];
// The rules of the schedule, the amounts and the extras are joined, so a typed value sets off
// whichever of them listen. The tables also check names without a field here, such as PAYMENT_TYPE
// and DEAL_RATE, which are read from the form's data.
defineWindow({
  formId: 'ANY_PAYMENT',
  title: 'Payment',
  bar: { CLOSE: 'Close' },
  on: join(scheduleRules({ off: 'N', limitBox: '' }).on, oneOfTwoAmounts(), extras(ownAccount.codes)),
  items: fields.map((itemId): ItemMetadata => ({ itemId, itemType: 'TEXT', editableInd: 'Y', visibleInd: 'Y' })),
});

/**
 * Hands over a copy, so that nothing a form does to its start values reaches the objects shared by
 * the rows.
 */
async function open(set: object): Promise<FormManager> {
  await openForm({ form: 'ANY_PAYMENT', container: 'ANY_PAYMENT', set: { ...set } });
  await shows('ANY_PAYMENT');
  return screen.form;
}
beforeEach(() => logIn());

/**
 * A schedule that is right in itself: monthly from 1 May to 1 June makes two payments. Rows spread
 * it and then spoil or change single fields.
 */
const schedule = { SI_FIRST_PAY_DATE: '01/05/2024', SI_LAST_PAY_DATE: '01/06/2024', EXEC_FREQ: 'M', FREQ_UNIT: '1', SI_NO_PAY: '2' };
type Row = [what: string, act: (fm: FormManager) => unknown, before: object, after: object];

// Shares add up to 100: 12.5 leaves 87.5, and 100 leaves 0, while 100.5 and 0.0 empty both fields.
// Three payments, two months apart, from 02/05/2024 fall on 2 May, 2 July and 2 September, so the
// last day is two intervals after the first, not three. In the leap year 2024 the end of February
// is the 29th. 31/01/2027 is a Sunday and still counts as the month's end. A rupee payment of
// 199999.99 is just below the size for the other system and gives NEFT.
test.each<Row>([
  ...[
    ['12.5', '12.5', '87.5'],
    ['100', '100', '0'],
    ['100.5', '', ''],
    ['0.0', '', ''],
  ].map(([share, SENDER_SHARE, BENE_SHARE]): Row => [
    `the payee bears what is left of the charges: ${share} %`,
    () => screen.type({ SENDER_SHARE: share }),
    { BENE_SHARE: '' },
    { SENDER_SHARE, BENE_SHARE },
  ]),
  [
    'a standing instruction begins on the next business day',
    () => screen.type({ SI_OPTION: 'Y' }),
    { NEXT_BUSINESS_DATE: '03/05/2024' },
    { SI_FIRST_PAY_DATE: '03/05/2024', FREQ_UNIT: '1' },
  ],
  [
    'month ends move the first payment',
    () => screen.type({ EXEC_FREQ: 'E' }),
    { SI_FIRST_PAY_DATE: '10/02/2024' },
    { SI_FIRST_PAY_DATE: '29/02/2024', FREQ_UNIT: '1' },
  ],
  [
    'a month ends on its last day, also on a Sunday, and not a month later',
    () => screen.type({ EXEC_FREQ: 'E', SI_NO_PAY: '1' }),
    { SI_FIRST_PAY_DATE: '30/01/2027' },
    { SI_FIRST_PAY_DATE: '31/01/2027', SI_LAST_PAY_DATE: '31/01/2027' },
  ],
  [
    'payments may leave every second month',
    () => screen.type({ FREQ_UNIT: '2', SI_NO_PAY: '3' }),
    { ...schedule, SI_FIRST_PAY_DATE: '02/05/2024' },
    { SI_LAST_PAY_DATE: '02/09/2024' },
  ],
  [
    'a first payment after the last one is refused',
    (fm) => fm.handlerEvent('vyrafterselect', 'SI_FIRST_PAY_DATE', '15/06/2024'),
    { ...schedule, SI_FIRST_PAY_DATE: '15/06/2024' },
    { SI_FIRST_PAY_DATE: '' },
  ],
  [
    'a number of payments needs a first one',
    () => screen.type({ SI_NO_PAY: '3' }),
    { ...schedule, SI_FIRST_PAY_DATE: '' },
    { SI_NO_PAY: '', SI_LAST_PAY_DATE: '' },
  ],
  [
    'choosing an amount empties both',
    () => screen.type({ PYMNT_AMT_RADIO: 'PYTAMT' }),
    { INPUT_DEBIT_AMOUNT: '5' },
    { INPUT_DEBIT_AMOUNT: '', DEB_AMT_RADIO: '1', PYMNT_AMT_RADIO: 'PYTAMT', AMOUNT_TYPE: 'C' },
  ],
  [
    'charges show by name, and none below zero',
    handleTransactionCharges,
    { Mode_Obj: 'view', TXN_CHARGES: { Fee: '1,250.00', Tax: '-1' } },
    { CHARGE1: '1250.00', CHARGE2: '--' },
  ],
  [
    'a payment without its deal starts anew',
    clearDealRateFields,
    { INPUT_DEBIT_AMOUNT: '5', DEB_AMT_RADIO: '1', DEAL_RATE: '1.1' },
    { INPUT_DEBIT_AMOUNT: '', DEB_AMT_RADIO: 'DEBAMT', DEAL_RATE: '', DEAL_FLAG: '' },
  ],
  ['a large payment in rupees goes through another system', chkPaymentType, { INPUT_CREDIT_AMOUNT: '199999.99' }, { PAYMENT_TYPE: 'NEFT' }],
])('%s', async (_, act, before, after) => {
  // The start values are set before the act. Awaiting it also suits acts that return nothing, and
  // the comparison looks only at the fields that a row names.
  const fm = await open(before);
  await act(fm);
  expect(fm.getModelData()).toMatchObject(after);
});

test.each<[string, (fm: FormManager) => unknown, object, Record<string, string | undefined>]>([
  [
    'schedule',
    SIFieldValidation,
    { ...schedule, EXEC_FREQ: 'Select', PAYMENT_MODE: 'BKSIFT', FREQ_UNIT: '' },
    { SI_LAST_PAY_DATE: undefined, SI_FIRST_PAY_DATE: undefined },
  ],
])('%s: only the wrong fields are marked', async (_, act, before, marks) => {
  const fm = await open(before);
  await act(fm);
  // A mark of undefined demands that the field has no message. Both dates are right here, so the
  // wrong frequency must not mark them too.
  for (const [field, message] of Object.entries(marks)) expect(screen.field(field)?.message).toBe(message);
});

test('a payment in rupees is as large with group commas as without', async () => {
  const fm = await open({ INPUT_CREDIT_AMOUNT: '2,00,000.00' });
  // Not awaited yet: the check shows a message, and the test has to answer it before waiting for
  // the result. The Indian grouping 2,00,000.00 means 200000, which gives RTGS, where 199999.99 in
  // the table above gives NEFT.
  const checked = chkPaymentType(fm);
  await says('RTGS');
  screen.answer('okHandler');
  await checked;
  expect(fm.getModelData()).toMatchObject({ PAYMENT_TYPE: 'RTGS' });
});

const ownAccounts = transfer({ form: ownAccount, off: 'No', limitBox: '', references: {} });
test.each<[what: string, ask: (fm: FormManager) => Promise<void>]>([
  ['days', (fm) => applyValueDate(fm, 'PAYMNT', 'BKSIFT', 'CRIFT')],
  ['balances', (fm) => ownAccounts.refreshBalance(fm)],
])('the %s of an account don’t count after another one was chosen', async (_, ask) => {
  const fm = await open({ INPUT_DEBIT_ACC_NO: '001204821901', INPUT_VALUE_DATE: '01/01/2020', INPUT_AVAILABLE_BAL: '5.00 EUR' });
  // The question is left open on purpose. The account changes while the reply is on its way, so
  // the reply belongs to an account that is no longer chosen and must be dropped. The old date and
  // balance are therefore what has to remain.
  const asked = ask(fm);
  fm.model.setValue('INPUT_DEBIT_ACC_NO', '001204827730');
  await asked;
  expect(fm.getModelData()).toMatchObject({ INPUT_VALUE_DATE: '01/01/2020', INPUT_AVAILABLE_BAL: '5.00 EUR' });
});

// SUBMIT has send as its only step, so a payment that is held back here is stopped by the rules of
// beneficiary and not by a check of the button.
defineWindow({
  formId: 'TO_OTHERS',
  title: 'Transfer',
  bar: { SUBMIT: 'Send' },
  items: ['payee_type', 'BENE_AC_NO', 'pay_reg_flag', 'beneId'].map((itemId) => ({
    itemId,
    itemType: 'TEXT',
    editableInd: 'Y',
    visibleInd: 'Y',
  })),
  on: beneficiary({ lookupParams: {}, typed: 'New', wrongAccount: 'No such account.', registration: ['beneId'] }),
  buttons: { TO_OTHERS: { SUBMIT: [send] } },
});
test('a payment to an account that the bank refused is not sent', async () => {
  await openForm({ form: 'TO_OTHERS', container: 'TO_OTHERS' });
  await shows('TO_OTHERS');
  // Notes the bank's refusal directly, so the test needs no lookup of an account.
  noteAccount(screen.form, false);
  screen.type({ payee_type: 'New', pay_reg_flag: 'N' });
  expect(screen.field('beneId')?.hidden).toBe(true);
  screen.press('SUBMIT');
  await vi.waitFor(() => expect(screen.field('BENE_AC_NO')?.message).toBe('No such account.'));
  // No dialog means that neither a question nor a reply came up: the mark at the account is all
  // that the user gets.
  expect(screen.dialogs).toEqual([]);
});

/**
 * Takes the codes of a transfer between own accounts, but has its own names, so this window
 * doesn't replace the real form.
 */
const newer = { ...ownAccount, form: 'NEWER_PAYMENT', container: 'NEWER_PAYMENT', sets: [] };
const named = transfer({ form: newer, off: 'N', currency: 'PAYMENT_CURRENCY', limitBox: '', references: {} });
defineWindow({
  formId: newer.form,
  title: 'Payment',
  bar: { SUBMIT: 'Send' },
  ...named,
  on: join(named.on, oneOfTwoAmounts()),
  items: ['INPUT_DEBIT_ORG_ACC_NO', 'BENE_ACC_NO', 'PAYMENT_CURRENCY', 'INPUT_DEBIT_AMOUNT', 'INPUT_CREDIT_AMOUNT'].map((itemId) => ({
    itemId,
    itemType: 'TEXT',
  })),
});
test('a form with a field for the payment’s currency works like any other', async () => {
  await openForm(newer);
  await shows('NEWER_PAYMENT');
  const account = { INPUT_ORG_ACC_NO: 'Payroll', INPUT_DEBIT_ACC_NO: '001204827730', INPUT_DEBIT_CURRENCY: 'USD' };
  // Plays the choice of a row from the account search. The currency in that row is what the
  // payment's currency is converted against.
  screen.form.handlerEvent('vyrafterselect', 'INPUT_DEBIT_ORG_ACC_NO', account);
  screen.type({ PAYMENT_CURRENCY: 'EUR', INPUT_CREDIT_AMOUNT: '100' });
  // The payment is 100 EUR from an account in USD, so a debit of 108.50 means a rate of 1.085. The
  // debit is never typed; it has to come from the rate.
  await vi.waitFor(() => expect(screen.form.getModelData()).toMatchObject({ INPUT_DEBIT_AMOUNT: '108.50', BENE_CURRENCY: 'EUR' }));
  // Another currency has another rate, and the typed amount stays.
  screen.type({ PAYMENT_CURRENCY: 'GBP' });
  // The same 100 in GBP costs 128.25, a rate of 1.2825. Only the calculated side may move.
  await vi.waitFor(() => expect(screen.form.getModelData()).toMatchObject({ INPUT_DEBIT_AMOUNT: '128.25', INPUT_CREDIT_AMOUNT: '100.00' }));
});

test('a payment day on which the bank is closed becomes its next working day', () => {
  // 24/12/2027 is a Friday; the Saturday after it is a holiday, and so is the Sunday.
  expect(['24/12/2027', '25/12/2027'].map(getLastPaymentDay)).toEqual(['24/12/2027', '27/12/2027']);
});

test('a transfer opens the terms for its kind', async () => {
  // Replaces just the opening of a page and keeps the rest of the binding, so the test can go on
  // without a new page.
  useBinding({ ...binding(), openPage: () => {} });
  const fetched = vi.spyOn(globalThis, 'fetch');
  await openForm(ownAccount);
  await shows('CONTAINER_CRIFT');
  screen.form.handlerEvent('vyrclick', 'TI_DISC_ONE');
  // The spy lets requests through and only records them. The path ends in the product, sub-product
  // and function of the form, which is how each kind of transfer gets its own terms. The check
  // repeats until the latest request is this one.
  await vi.waitFor(() => expect(fetched.mock.lastCall?.[0]).toContain('/TermsAndConditions/en_US/TC_PAYMNT_BKSIFT_CRIFT'));
});

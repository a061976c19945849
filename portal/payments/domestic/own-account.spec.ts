/*
 * Drives the form for transfers between a customer's own accounts through its screen and checks
 * what it holds, shows and sends. Before each test a new login fills `phone` and `accounts` and
 * opens the form on an account in euros, so `choose` can find its rows and the tests begin alike.
 * Amounts, rates and refusals come from the bank after a delay; the tests therefore wait for a
 * value, page or message before the next step that depends on it. Some tests change a reply of the
 * bank, or ask it directly through `phone` what it has kept.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { sentData } from '../../../framework/forms/actions';
import { screen } from '../../../framework/forms/test-binding';
import type { Phone } from '../../../sandbox/portal/test-client';
import { getViewTranDetails } from '../../activity/dispatch';
import '../../activity/workflow';
import { answers } from '../../shell/answers';
import { answers as bankAnswers, holds, logIn, says, shows, signed } from '../../test-bank';
import '../core/services';
import { ModeBasedPaymentForm } from '../core/forms';
import { contextTemplateForm, openTemplateForm } from '../from-existing';
import './own-account';

/**
 * Asks the bank without the screen, so a test can compare what was stored with what the form
 * shows.
 */
let phone: Phone;
/**
 * Rows as the bank lists them, read once per test before the form opens. They aren't refreshed
 * after a payment.
 */
let accounts: Record<string, string>[];

/** Takes an account from the list of a lookup, as a tap on it does. */
function choose(field: string, name: string): void {
  // A name that no row has gives undefined here, and the next line then throws, so a misspelt
  // account fails the test at once.
  const row = accounts.find(({ ACCO_NAME }) => ACCO_NAME === name)!;
  // Typing gives the field only the number. The event after it carries the whole row, from which
  // the form's rules take the currency, name and branch.
  screen.type({ [field]: row.INPUT_ORG_ACC_NO });
  screen.form.handlerEvent('vyrafterselect', field, row);
}

/**
 * The wait for the currency is needed: whether a transfer has one amount or two depends on the
 * currencies of both accounts, so a payee chosen earlier would be compared with nothing.
 */
async function open(): Promise<void> {
  ModeBasedPaymentForm.callPaymentForm({ OD_PORTAL_ACC_NO: '001204821901' }, 'FORM_PAYMNT_CRIFT', 'INIT', 'SELF_PREDATA');
  await shows('CONTAINER_CRIFT');
  await holds({ INPUT_DEBIT_CURRENCY: 'EUR' });
}

beforeEach(async () => {
  phone = await logIn();
  const codes = { PRODUCT_NAME: 'PAYMNT', INPUT_SUB_PRODUCT: 'BKSIFT', INPUT_FUNCTION_CODE: 'CRIFT' };
  accounts = (await phone.ask('INIT_DATA_ACTION', { ...codes, WIDGET_ID: 'WGT_OWN_ACCOUNTS' })).response.value.ALL_RECORDS;
  await open();
});

test('the account whose row was pressed pays, also where a list numbers it as look-ups do', async () => {
  const { INPUT_DEBIT_ACC_NO } = accounts.find(({ ACCO_NAME }) => ACCO_NAME === 'Payroll')!;
  ModeBasedPaymentForm.callPaymentForm({ INPUT_DEBIT_ACC_NO }, 'FORM_PAYMNT_CRIFT', 'INIT', 'SELF_PREDATA');
  // `open` has left the form at EUR, so USD shows that the second row was used and not the first.
  await holds({ INPUT_DEBIT_CURRENCY: 'USD', INPUT_DEBIT_ACC_NO });
});

test('the account whose row was pressed pays, also where the bank answers it in a list of its own', async () => {
  const account = accounts.find(({ ACCO_NAME }) => ACCO_NAME === 'Payroll')!;
  // The business date stays at the top of the reply, and all other fields move into the single row
  // of `DEBIT_DETAILS`.
  bankAnswers('INIT_ACTION', ({ CURRENT_BUSINESS_DATE, ...reply }) => ({ CURRENT_BUSINESS_DATE, DEBIT_DETAILS: [reply] }));
  ModeBasedPaymentForm.callPaymentForm({ OD_PORTAL_ACC_NO: account.INPUT_DEBIT_ACC_NO }, 'FORM_PAYMNT_CRIFT', 'INIT', 'SELF_PREDATA');
  await holds({ INPUT_DEBIT_ACC_NO: account.INPUT_DEBIT_ACC_NO, INPUT_DEBIT_ORG_ACC_NO: account.INPUT_ORG_ACC_NO });
  choose('INPUT_DEBIT_ORG_ACC_NO', 'Tax reserve');
  // The whole of the sent data is searched as text, so the number of the former account is found
  // in whichever field it might have stayed.
  expect(JSON.stringify(sentData(screen.form))).not.toContain(account.INPUT_DEBIT_ACC_NO);
});

test('a single payment is ticked as such where the bank’s form says "N" for it', async () => {
  // This form's box knows "N" and "Y", while the rules for CLEAR set "No". After CLEAR the field
  // must still hold the box's own "N".
  Object.assign(screen.field('SI_OPTION')!.config, { rawValues: ['N', 'Y'] });
  screen.type({ SI_OPTION: 'Y' });
  screen.type({ SI_OPTION: 'N' });
  await holds({ SI_OPTION: 'N' });
  screen.type({ SI_OPTION: 'Y' });
  screen.press('CLEAR');
  // The question appears some time after the press; the answer is tried again until there is a
  // question to take it.
  await vi.waitFor(() => screen.answer('yesHandler'));
  await holds({ SI_OPTION: 'N' });
});

test('a booked rate that the bank keeps as "Yes" has its box ticked', async () => {
  const [from, to] = ['Operating account', 'Payroll'].map((name) => accounts.find(({ ACCO_NAME }) => ACCO_NAME === name)!);
  // There is no credit amount among these fields, so the 1100.00 below can only come from
  // converting 1000 at the deal's 1.1.
  const kept = {
    INPUT_DEBIT_ORG_ACC_NO: from.INPUT_ORG_ACC_NO,
    INPUT_DEBIT_ACC_NO: from.INPUT_DEBIT_ACC_NO,
    INPUT_DEBIT_CURRENCY: 'EUR',
    BENE_ACC_NO: to.INPUT_ORG_ACC_NO,
    BENE_CURRENCY: 'USD',
    INPUT_CREDIT_AMOUNT_CURR: 'USD',
    INPUT_DEBIT_AMOUNT: '1000',
  };
  ModeBasedPaymentForm.callPaymentForm({ ...kept, DEAL_FLAG: 'Yes', DEAL_REF_NO: '45017' }, 'FORM_PAYMNT_CRIFT', 'INIT', 'TEMPLATE');
  await holds({ DEAL_FLAG: 'Y', INPUT_CREDIT_AMOUNT: '1100.00' });
});

test("one amount follows from the other, at the bank's rate or at a booked one", async () => {
  choose('BENE_ACC_NO', 'Payroll');
  // The comma is accepted as a thousands separator: "1,000" becomes 1000.00, and 1000 x 1.085
  // gives 1085.00.
  screen.type({ INPUT_DEBIT_AMOUNT: '1,000' });
  await holds({
    INPUT_DEBIT_AMOUNT: '1000.00',
    INPUT_CREDIT_AMOUNT: '1085.00',
    RATE_CONV_11: expect.stringContaining('1 EUR = 1.085 USD'),
  });

  screen.type({ DEAL_FLAG: 'Y', DEAL_REF_NO: '45017' });
  await holds({ INPUT_CREDIT_AMOUNT: '1100.00', DEALER_NAME: 'Nadia Farouk' });
  // Without its tick the deal goes, number included, and the amount returns from 1100.00 to the
  // bank's 1085.00.
  screen.type({ DEAL_FLAG: '' });
  await holds({ INPUT_CREDIT_AMOUNT: '1085.00', DEAL_REF_NO: '' });

  // A new payee keeps the typed debit amount and converts it again: 1000 x 161.4 = 161400, without
  // decimals because yen have none.
  choose('BENE_ACC_NO', 'Machinery imports');
  await holds({ INPUT_DEBIT_AMOUNT: '1000.00', INPUT_CREDIT_AMOUNT: '161400' });

  // Now the credit amount leads and the debit follows: 16140 / 161.4 = 100.00. The "1" is what the
  // radio button of the amount not chosen holds.
  screen.type({ PYMNT_AMT_RADIO: 'PYTAMT', INPUT_CREDIT_AMOUNT: '16140' });
  await holds({ INPUT_DEBIT_AMOUNT: '100.00', AMOUNT_TYPE: 'C', DEB_AMT_RADIO: '1' });
});

// The typed amount is 108.50 USD. With a payee in euros no dollars are left in the transfer, so
// both amounts become empty. With a paying account in dollars the 108.50 still means the same and
// stands on both sides. The type returns to "D" either way.
test.each([
  ['BENE_ACC_NO', 'Tax reserve', ''],
  ['INPUT_DEBIT_ORG_ACC_NO', 'Investment reserve', '108.50'],
])('between accounts in one currency, the typed amount stays if its currency does (%s: %s)', async (field, account, left) => {
  choose('BENE_ACC_NO', 'Payroll');
  screen.type({ PYMNT_AMT_RADIO: 'PYTAMT', INPUT_CREDIT_AMOUNT: '108.50' });
  await holds({ INPUT_DEBIT_AMOUNT: '100.00' });
  choose(field, account);
  // An empty amount could be seen for a moment before a late reply fills it, so the pending
  // answers come first.
  await answers(screen.form);
  await holds({ INPUT_DEBIT_AMOUNT: left, INPUT_CREDIT_AMOUNT: left, AMOUNT_TYPE: 'D' });
});

// Euros have two places and 12.345 has three. The first payee needs a rate and the second doesn't;
// the credit amount must stay empty for both, rather than be worked out from a rounded figure.
test.each(['Payroll', 'Tax reserve'])(
  'an amount with more places than its currency stays as it was typed, and isn’t converted (to %s)',
  async (payee) => {
    choose('BENE_ACC_NO', payee);
    screen.type({ INPUT_DEBIT_AMOUNT: '12.345' });
    await holds({ INPUT_DEBIT_AMOUNT: '12.345', INPUT_CREDIT_AMOUNT: '' });
  },
);

test('between accounts in one currency there is one amount, and the deal of another pair of currencies is refused', async () => {
  // Tells whether the credit amount and the deal box are visible, the two fields that make sense
  // only across currencies.
  const forTwo = () => ['INPUT_CREDIT_AMOUNT', 'DEAL_FLAG'].map((field) => !screen.field(field)!.hidden);
  choose('BENE_ACC_NO', 'Payroll');
  screen.type({ INPUT_DEBIT_AMOUNT: '1000', DEAL_FLAG: 'Y', DEAL_REF_NO: '45017' });
  await holds({ INPUT_CREDIT_AMOUNT: '1100.00' });
  expect(forTwo()).toEqual([true, true]);

  // The deal is for dollars, so this payee gets the bank's own rate, 1000 x 3.983 = 3983.00, and
  // no dealer's name. The deal's number stays in its field, where SUBMIT marks it.
  choose('BENE_ACC_NO', 'Suppliers Gulf');
  await holds({ INPUT_CREDIT_AMOUNT: '3983.00', DEALER_NAME: '' });
  screen.press('SUBMIT');
  await vi.waitFor(() => expect(screen.field('DEAL_REF_NO')?.message).toBe('This deal is for EUR to USD.'));

  // One currency removes the deal altogether, so the refusal from before no longer holds up
  // SUBMIT.
  choose('BENE_ACC_NO', 'Tax reserve');
  expect(forTwo()).toEqual([false, false]);
  await holds({ INPUT_CREDIT_AMOUNT: '1000.00', DEAL_REF_NO: '' });
  screen.press('SUBMIT');
  await shows('PRE_CONFIRM_WIN');
});

test('a deal that another payment has used up is refused, and isn’t signed beside the bank’s own rate', async () => {
  const useDeal = (amount: string): void => {
    choose('BENE_ACC_NO', 'Payroll');
    screen.type({ INPUT_DEBIT_AMOUNT: amount, DEAL_FLAG: 'Y', DEAL_REF_NO: '45021' });
  };
  // 2000 at the deal's 1.095 gives 2190.00. The deal is used only once this payment is signed,
  // which is why the test goes through to the end and opens a new form.
  useDeal('2000');
  await holds({ INPUT_CREDIT_AMOUNT: '2190.00' });
  screen.press('SUBMIT');
  await signed();
  screen.press('CONF_CLOSE');
  await open();
  useDeal('100');
  await vi.waitFor(() => expect(screen.field('DEAL_REF_NO')?.message).toContain('used up'));
});

test('a deal that ends before the payment’s day is accepted for an earlier day; after the summary, the current rate counts', async () => {
  choose('BENE_ACC_NO', 'Payroll');
  const { CURRENT_BUSINESS_DATE } = screen.form.getModelData();
  screen.type({ INPUT_DEBIT_AMOUNT: '1000', INPUT_VALUE_DATE: '04/02/2030', DEAL_FLAG: 'Y', DEAL_REF_NO: '45017' });
  await vi.waitFor(() => expect(screen.field('DEAL_REF_NO')?.message).toContain('has ended'));
  // Only the day changes here. The deal's number isn't typed again, so the form itself has to
  // check the deal anew when the day does.
  screen.type({ INPUT_VALUE_DATE: CURRENT_BUSINESS_DATE });
  await holds({ INPUT_CREDIT_AMOUNT: '1100.00', DEALER_NAME: 'Nadia Farouk' });

  screen.press('SUBMIT');
  await shows('PRE_CONFIRM_WIN');
  // 1092.50 is neither the deal's 1100.00 nor the usual 1085.00, so seeing it proves that the rate
  // was asked for again after going back.
  bankAnswers('GET_EXCHANGE_RATE', (reply) => ({ ...reply, INPUT_CREDIT_AMOUNT: '1092.50' }));
  screen.press('BACK_PRECONFIRM');
  await shows('CONTAINER_CRIFT');
  await holds({ INPUT_DEBIT_AMOUNT: '1000.00', INPUT_CREDIT_AMOUNT: '1092.50' });
});

test('the days of a standing instruction follow from the first one, and it is sent with its own codes', async () => {
  choose('BENE_ACC_NO', 'Tax reserve');
  // February 2028 has 29 days, so the 15th moves to 29/02. Three payments then fall on 29/02,
  // 31/03 and 30/04.
  screen.type({ INPUT_DEBIT_AMOUNT: '250', SI_OPTION: 'Yes', SI_FIRST_PAY_DATE: '15/02/2028', EXEC_FREQ: 'E', SI_NO_PAY: '3' });
  // Each payment is for the last day of its month, even if that is a Sunday, as 30/04/2028 is.
  await holds({ SI_FIRST_PAY_DATE: '29/02/2028', SI_LAST_PAY_DATE: '30/04/2028', FREQ_UNIT: '1' });

  screen.press('SAVE_AS_DRAFT');
  await shows('CONTAINER_VYR_CONFIRM');
  const { OD_REF_NO: INPUT_REFERENCE_NO } = screen.form.getModelData();
  // The draft is read back from the bank by its reference, since the form's own data wouldn't show
  // under which codes it was stored.
  const { DETAIL } = await phone.ask('GET_TXN', { INPUT_REFERENCE_NO });
  expect(DETAIL).toMatchObject({ SUB_PRODUCT: 'RECPAY', ACTION: 'RECUR', INPUT_VALUE_DATE: '29/02/2028', STATUS: 'DR' });
});

// In the second row the payments fall on the 17th of January to April, so a chosen end of 20/04
// goes back to 17/04. In the third, 30/01 moves to the month's end, and 31/01, 29/02, 31/03 and
// 30/04 make four.
test.each([
  // Both days are Sundays. The payments are counted from the chosen day, and the last one leaves on the next working day.
  ['M', '16/01/2028', '16/04/2028', { SI_FIRST_PAY_DATE: '16/01/2028', SI_NO_PAY: '4', SI_LAST_PAY_DATE: '17/04/2028' }],
  ['M', '17/01/2028', '20/04/2028', { SI_NO_PAY: '4', SI_LAST_PAY_DATE: '17/04/2028' }],
  ['E', '30/01/2028', '30/04/2028', { SI_FIRST_PAY_DATE: '31/01/2028', SI_NO_PAY: '4', SI_LAST_PAY_DATE: '30/04/2028' }],
])('the payments are counted from the first day to the last one that was chosen (%s, %s to %s)', (EXEC_FREQ, first, last, expected) => {
  screen.type({ SI_OPTION: 'Yes', EXEC_FREQ });
  // The first day has to be entered before the last one, because the number of payments is counted
  // from it.
  for (const [field, date] of Object.entries({ SI_FIRST_PAY_DATE: first, SI_LAST_PAY_DATE: last })) {
    screen.type({ [field]: date });
    if (date) screen.form.handlerEvent('vyrafterselect', field, date);
  }
  // Nothing is awaited: the days and the count must be right as soon as the events have returned.
  expect(screen.form.getModelData()).toMatchObject(expected);
});

test('a payment without a rate can’t be signed; the user is told, and can ask for it again', async () => {
  const answer = globalThis.fetch;
  let isDown = true;
  // Only requests for a rate fail, and only while `isDown` is true; everything else still reaches
  // the bank's usual answers.
  vi.stubGlobal('fetch', async (url: string, init: RequestInit) => {
    if (isDown && String(init.body).includes('GET_EXCHANGE_RATE')) throw new Error('The connection is gone.');
    return answer(url, init);
  });
  choose('BENE_ACC_NO', 'Payroll');
  screen.type({ INPUT_DEBIT_AMOUNT: '1000', payRef: 'Reserve' });
  screen.press('SUBMIT');
  await says('Ask the bank again?');
  screen.answer('yesHandler');
  // The connection is still down at the first "yes", so the question has to come back. It is
  // restored before the second.
  await vi.waitFor(() => expect(screen.dialogs).toHaveLength(1));
  isDown = false;
  screen.answer('yesHandler');
  await holds({ INPUT_CREDIT_AMOUNT: '1085.00' });
  // Getting the rate doesn't carry on with the submission: the user stays on the form and sees the
  // amount before pressing again.
  expect(screen.container?.itemId).toBe('wrapper-owner_CONTAINER_CRIFT');

  // The press waits for the rate of the amount that was typed just before it.
  await vi.waitFor(() => expect(screen.dialogs).toEqual([]));
  screen.type({ INPUT_DEBIT_AMOUNT: '2000' });
  screen.press('SUBMIT');
  await shows('PRE_CONFIRM_WIN');
  expect(screen.form.getModelData()).toMatchObject({ INPUT_DEBIT_AMOUNT: '2000.00', INPUT_CREDIT_AMOUNT: '2170.00' });
});

const money = { INPUT_DEBIT_AMOUNT: '10', payRef: 'Reserve' };
test.each([
  ['SUBMIT', 'Operating account', money, 'can’t go to the account'],
  ['SAVE_AS_DRAFT', 'Operating account', money, 'can’t go to the account'],
  ['SAVE_TEMP', 'Tax reserve', { ...money, SI_OPTION: 'Yes' }, 'cannot be saved as a template'],
  ['SUBMIT', 'Machinery imports', money, 'too late for payments in JPY'],
])('%s of a transfer to %s: the user gets the refusal or the warning', async (button, to, values, message) => {
  choose('BENE_ACC_NO', to);
  screen.type(values);
  // Any digit from 1 to 9 will do, as the amount depends on the payee: 10.00 in euros, 1614 in
  // yen. An amount still blank doesn't match.
  await vi.waitFor(() => expect(screen.form.getModelData().INPUT_CREDIT_AMOUNT).toMatch(/[1-9]/));
  screen.press(button);
  await says(message);
});

// Neither payee nor amount is entered. The first SAVE_TEMP leads to the page for the name, and the
// second, on that page, saves.
test('a template needs no more than the account to pay from', async () => {
  screen.press('SAVE_TEMP');
  await shows('CONT_PAYMNT_TEMPLATE');
  screen.type({ INPUT_TMPLT_NAME: 'Reserve', INPUT_TMPLT_DESCPTN: 'For the winter' });
  screen.press('SAVE_TEMP');
  await shows('CONTAINER_VYR_CONFIRM');
});

test('going back at the message about the cut-off time sends nothing, and the button can be pressed again', async () => {
  choose('BENE_ACC_NO', 'Machinery imports');
  screen.type(money);
  await holds({ INPUT_CREDIT_AMOUNT: '1614' });
  screen.press('SUBMIT');
  await says('too late for payments in JPY');
  screen.answer('close_Handler');
  await vi.waitFor(() => expect(screen.dialogs).toEqual([]));
  expect(screen.container?.itemId).toBe('wrapper-owner_CONTAINER_CRIFT');

  // The press is repeated until the message is back, because the button may not take a press right
  // after the message has closed.
  await vi.waitFor(() => {
    screen.press('SUBMIT');
    expect(screen.dialogs).toHaveLength(1);
  });
  screen.answer('okHandler');
  await shows('PRE_CONFIRM_WIN');
});

// Spaces at the ends go without a message, and a refused text stays as typed for the user to
// correct. 36 characters are one more than allowed. An undefined message means that the field
// isn't marked.
test.each([
  ['payRef', ' Rent', 'Rent', undefined],
  ['payRef', ' ', '', undefined],
  ['payRef', '#1', '#1', 'Payment Details should not start with Special character.'],
  ['payRef', 'x'.repeat(36), 'x'.repeat(36), 'Payment Details should not be greater than 35 characters.'],
  ['CUST_REF', 'a;b', 'a;b', 'No special characters allowed other than dot and comma'],
  ['INPUT_DEBIT_AMOUNT', '0', '0.00', 'Please enter the Debit Amount greater than Zero.'],
])('%s "%s" is kept as "%s" and marked: %s', (field, typed, kept, message) => {
  screen.type({ [field]: typed });
  expect(screen.form.getModelData()[field]).toBe(kept);
  expect(screen.field(field)?.message).toBe(message);
});

test('a value that a rule has refused can’t be sent until it is changed', async () => {
  choose('BENE_ACC_NO', 'Tax reserve');
  screen.type({ INPUT_DEBIT_AMOUNT: '10', payRef: '#1' });
  // The press must lead the user to the refused field; the message alone was already there from
  // typing.
  const focus = vi.spyOn(screen.form, 'focus');
  screen.press('SUBMIT');
  await vi.waitFor(() => expect(focus).toHaveBeenCalledWith('payRef'));
  expect(screen.field('payRef')?.message).toMatch('should not start');
  screen.type({ payRef: 'Rent' });
  screen.press('SUBMIT');
  await shows('PRE_CONFIRM_WIN');
});

test('a payment can be read, and decided on, also from a list that has its reference under another name', async () => {
  const codes = { PRODUCT: 'PAYMNT', SUB_PRODUCT: 'BKSIFT', ACTION: 'CRIFT' };
  getViewTranDetails({}, { ...codes, REFERENCE_NO: 'T000001', OD_VERSION_NO: '1' });
  await shows('TXN_ACT_SUMRY_CON_ID');
  // `REFERENCE_NO` and `OD_VERSION_NO` of the list arrive under the names that the form's requests
  // use.
  expect(screen.form.additionalConfig).toMatchObject({ TXN_REF_NUM: 'T000001', INPUT_VER_NO: '1' });
});

test('a template is changed, and then deleted', async () => {
  // Each call asks the bank again, so the checks below see what was stored and not an earlier
  // list.
  const templates = async () => (await phone.ask('INIT_DATA_ACTION', { WIDGET_ID: 'WGT_TEMPLATE' })).response.value.ALL_RECORDS;
  const named = (name: string) => (row: Record<string, string>) => row.TEMPLATE_NAME === name;
  const monthlyTax = (await templates()).find(named('Monthly tax'));

  await contextTemplateForm(monthlyTax, 'FORM_PAYMNT_CRIFT', 'EDIT_TEMP', 'TEMPLATE');
  await shows('CONTAINER_TEMPLATE_EDIT');
  screen.type({ INPUT_DEBIT_AMOUNT: '6000' });
  await holds({ INPUT_CREDIT_AMOUNT: '6000.00' });
  screen.type({ SI_OPTION: 'Yes' });
  screen.press('EDIT_TEMP');
  await says('cannot be saved as a template');
  screen.answer('okHandler');
  screen.type({ SI_OPTION: 'No' });
  screen.press('EDIT_TEMP');
  await shows('CONTAINER_VYR_CONFIRM');
  // The same reference shows that the template was changed in place and not saved as a second one.
  expect((await templates()).find(named('Monthly tax'))).toMatchObject({
    INPUT_DEBIT_AMOUNT: '6000.00',
    TEMPLATE_REF_NO: monthlyTax.TEMPLATE_REF_NO,
  });

  // This row was read before the change, but its reference is still valid, as the check above has
  // shown.
  await openTemplateForm(monthlyTax, 'FORM_PAYMNT_CRIFT', 'view', 'TEMPLATE', 'view');
  await shows('CONTAINER_TEMPLATE_DEL');
  screen.press('DELETE');
  await vi.waitFor(() => screen.answer('yesHandler'));
  await shows('CONTAINER_VYR_CONFIRM');
  expect(screen.form.getModelData()).toMatchObject({ MESSAGE: 'The template is deleted.' });
  expect((await templates()).some(named('Monthly tax'))).toBe(false);
});

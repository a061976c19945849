/*
 * Tests the window that pays providers when the bank describes no form. The first test follows one
 * payment from entry through approval to its repetition, the second replaces a paying card by an
 * account, and the third reads a regular payment on approval. They drive the screen as a user
 * would and wait for the fields to hold the expected values, because rules and answers arrive
 * asynchronously.
 */
import { expect, test } from 'vitest';
import { VMHR } from '../../framework/core/registries';
import { screen } from '../../framework/forms/test-binding';
import { getViewTranDetails } from '../activity/dispatch';
import { openForm } from '../shell/open';
import { EARH } from '../shell/transactions';
import { answers, holds, logIn, shows, signed, withoutForms } from '../test-bank';
import '../payments';
import '../payments/core/services';
import { utilityWindow } from '../payments/windows';
import { utilityPayment } from '.';

/**
 * Twelve monthly payments: the days are written day first, so the first is on 5 January and the
 * twelfth on 5 December 2028.
 */
const repeated = { SI_FIRST_PAY_DATE: '05/01/2028', EXEC_FREQ: 'M', SI_NO_PAY: '12', SI_LAST_PAY_DATE: '05/12/2028', AMT_CAP: '500' };
/**
 * A field that the screen doesn't have gives undefined, not false, and so counts as not read. The
 * order is that of the object above, which lets the last test compare whole lists.
 */
const areRead = (): string[] => Object.keys(repeated).filter((field) => screen.field(field)?.hidden === false);

test('where the bank describes no form, a provider is paid from the account, whichever amount is fixed, and again with what is due then', async () => {
  const phone = await logIn();
  withoutForms();
  // Asks the bank directly in the same session, so the test compares with the bank's records and
  // not with what the screen shows.
  const rows = async (WIDGET_ID: string): Promise<Record<string, string>[]> =>
    (await phone.ask('INIT_DATA_ACTION', { WIDGET_ID, REFRESH_DATA: 'Y' })).response.value.ALL_RECORDS;
  await openForm(utilityPayment);
  await shows(utilityWindow.id);
  // A new payment has no schedule, so none of these fields may show.
  expect(areRead()).toEqual([]);
  // The limit is text with the currency joined on without a space, such as 50.00EUR.
  await holds({ INPUT_VALUE_DATE: expect.any(String), AVAIL_PAY_LMT_UTIL: expect.stringMatching(/\.\d\dEUR$/) });
  const accounts = await rows('WGT_OWN_ACCOUNTS');
  // The rules take currency and balance from the selected row, so the whole account goes along
  // with the event, not just its number.
  const payFrom = (name: string) => {
    const account = accounts.find(({ ACCO_NAME }) => ACCO_NAME === name)!;
    screen.type({ DEBIT_ACC_NUM_CONFIRM: account.INPUT_ORG_ACC_NO });
    screen.form.handlerEvent('vyrafterselect', 'DEBIT_ACC_NUM_CONFIRM', account);
  };
  payFrom('Machinery imports');
  // The key holds fifteen values by position: the fifth, Y, allows partial payment, the seventh
  // and eighth are the highest and lowest amount, and the ninth, the multiple, is empty, so no
  // check for multiples is asked for.
  screen.type({
    UTILITY_SERVICE_PROVIDER_NAME: 'City Power~Energy~Electricity~~Y~~50000.00~1.00~~Y~CPW~Electricity~Electricity~~Electricity',
  });
  await holds({ CURRENCY: 'EUR' });
  // With D the debited amount is the fixed one: 161400 yen at 161.4 to the euro credits 1000.00.
  screen.type({ UTILITY_ACC_NUMBER: '440871200', AMOUNT_TYPE: 'D', INPUT_DEBIT_AMOUNT: '161400' });
  await holds({ INPUT_CREDIT_AMOUNT: '1000.00' });
  screen.press('SUBMIT');
  await shows('PRE_CONFIRM_WIN');
  screen.press('BACK_PRECONFIRM');
  await shows(utilityWindow.id);
  // An amount that was typed in yen must not stay as one in dollars.
  payFrom('Payroll');
  await holds({ INPUT_DEBIT_AMOUNT: '', INPUT_CREDIT_AMOUNT: '' });
  // The same credit from a dollar account, at 1.085 dollars to the euro.
  screen.type({ INPUT_DEBIT_AMOUNT: '1085' });
  await holds({ INPUT_CREDIT_AMOUNT: '1000.00' });
  screen.press('SUBMIT');
  await signed();
  const [waiting] = await rows('WGT_ACTSUM_PENDAUTH');
  expect(waiting).toMatchObject({ TXN_AMOUNT: '1085.00', TXN_CCY: 'USD', TXN_CREDIT_AMOUNT: '1000.00' });
  const sent = await phone.detailsOf(waiting);
  // If it is sent back, it has to open in this window, not in the form for bills.
  expect(sent).toMatchObject({ FORM_ID: utilityPayment.form, AMOUNT_TYPE: 'D' });
  // A second user approves, after which the payment is looked up in the history.
  const approver = phone.another();
  await approver.login('KARIM');
  await approver.ask('AUTH_TXN', { SELECTED_RECORDS: JSON.stringify({ SELECTED_RECORDS: [sent] }) });
  const [data] = await rows('WGT_TRANS_HIST');
  // With FORM_ID emptied, the record no longer names its form, and the window must be found from
  // its other values.
  VMHR.executeHandler('CNTX_PAY_AGAIN', { menuId: 'CNTX_PAY_AGAIN', record: { data: { ...data, FORM_ID: '' } } });
  await shows(utilityWindow.id);
  // The account and the customer's number carry over, but the reference and both amounts don't:
  // the amount due is what the provider asks for now.
  await holds({
    INPUT_REFERENCE_NO: '',
    INPUT_DEBIT_ACC_NO: sent.INPUT_DEBIT_ACC_NO,
    UTILITY_ACC_NUMBER: '440871200',
    UTILITY_AMOUNTDUE: '284.60',
    INPUT_CREDIT_AMOUNT: '',
    INPUT_DEBIT_AMOUNT: '',
  });
});

test('a provider whom a card was to pay is paid from the account that is chosen in its place', async () => {
  await logIn();
  withoutForms();
  // The saved payment names a credit card as payer, so the card's field shows although this window
  // offers accounts alone.
  const DETAIL = { PAYMNT_TYPE: 'CreditCard', CARDACCTNO: '5412750000001234', INPUT_DEBIT_CURRENCY: 'EUR', INPUT_CREDIT_AMOUNT: '10' };
  answers('GET_TXN', () => ({ success: 'true', DETAIL }));
  EARH.executeHandler('PAYMNT', 'UTILPAY', 'CRUTIL', { SUB_PRODUCT: 'UTILPAY', ACTION: 'CRUTIL', TXN_REF_NUM: 'T000001', FORM_ID: '' });
  await shows(utilityWindow.id);
  expect(screen.field('CARDACCTNO')?.hidden).toBe(false);
  const account = { INPUT_ORG_ACC_NO: 'Payroll', INPUT_DEBIT_ACC_NO: '001204827730', INPUT_DEBIT_CURRENCY: 'USD' };
  screen.form.handlerEvent('vyrafterselect', 'DEBIT_ACC_NUM_CONFIRM', account);
  // The card's number must go and the type must change together; otherwise the payment would still
  // name the card.
  await holds({ PAYMNT_TYPE: 'DebitAccount', CARDACCTNO: '', INPUT_DEBIT_CURRENCY: 'USD' });
});

test('whoever approves a regular payment from a phone reads when it is made, how often, and up to which amount', async () => {
  await logIn();
  withoutForms();
  // The cap shows just when partial payment is allowed and the payment is regular, so both flags
  // are in the answer.
  answers('GET_TXN', () => ({ success: 'true', DETAIL: { SI_OPTION: 'Y', PARTIAL_PAY: 'Yes', ...repeated } }));
  getViewTranDetails({}, { PRODUCT: 'PAYMNT', SUB_PRODUCT: 'RECPAY', ACTION: 'RECUR', PAYMENT_MODE: 'UTILPAY', TXN_REF_NUM: 'T000001' });
  await shows('TXN_ACT_SUMRY_CON_ID');
  await holds(repeated);
  // Comparing the whole list fails if even one of the five fields stays hidden.
  expect(areRead()).toEqual(Object.keys(repeated));
});

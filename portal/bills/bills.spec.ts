/*
 * Runs the forms for bills, billers, invoices and standing instructions from opening to approval,
 * against a bank whose answers a test can replace with `answers`. A test opens a form, types
 * values or takes rows from the bank's lists, signs, lets a second user decide, and then reads
 * those lists again to see what the bank has kept. The helpers share the session in `phone`, which
 * is renewed before each test. Much of the order matters: answers arrive later than the typing
 * that asks for them, so `shows` and `holds` wait for a state before the next step builds on it.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { preferences } from '../../framework/core/preferences';
import { TCCHF, VMHR } from '../../framework/core/registries';
import { FormManager } from '../../framework/forms/manager';
import { screen } from '../../framework/forms/test-binding';
import { getViewTranDetails } from '../activity/dispatch';
import { openForm } from '../shell/open';
import { openingSaved } from '../shell/transactions';
import { answers, describes, holds, logIn, says, shows, signed, withoutForms } from '../test-bank';
import { holidays, lastOf, movedToOpenDay, weekend } from '../../sandbox/portal/payments/days';
import '../payments/core/services';
import '../payments/menus';
import { listOf } from '../payments/domestic/several';
import { severalAtHome } from '../payments/forms';
import {
  accountBill,
  amendment,
  billPayment,
  cancellation,
  gatewayPayment,
  invoicePayment,
  newBiller,
  nicknamePayment,
  sadadBiller,
  skipping,
  utilityPayee,
  utilityPayment,
} from '.';
import { tickInvoices } from './invoices';
import type { Phone } from '../../sandbox/portal/test-client';

/**
 * The session of the user who enters the payments. Helpers read it when they are called, so they
 * must not run before `beforeEach` has filled it.
 */
let phone: Phone;
// `void` keeps the session from being the result of the hook, because Vitest treats a function
// that a hook returns as its clean-up.
beforeEach(async () => void (phone = await logIn()));

/**
 * The default of `of` is evaluated at each call, so it is the session of the running test. An
 * approver passes their own session and gets the list as they see it.
 */
const rows = async (WIDGET_ID: string, of = phone): Promise<Record<string, string>[]> =>
  (await of.ask('INIT_DATA_ACTION', { WIDGET_ID, REFRESH_DATA: 'Y', limit: '99' })).response.value.ALL_RECORDS;

/** Takes a row of a lookup, as a tap on it does. */
async function choose(field: string, widget: string, column: string, value: string): Promise<void> {
  // The first match wins. If no row matches, the next line throws on `undefined`, so a changed
  // list of the bank ends the test here and not at a later expectation.
  const row = (await rows(widget)).find((each) => each[column] === value)!;
  screen.type({ [field]: row[column] });
  // Typing sets only the visible value. The forms take the rest, such as currency or bill, from
  // the whole row, so the event has to carry it: in the bill form it leads to `take`.
  screen.form.handlerEvent('vyrafterselect', field, row);
}
/**
 * Chooses the paying account. Its field has another name in some forms, so the caller gives it;
 * the name of the account matters where a test needs a certain currency or balance.
 */
const from = (field: string, name = 'Operating account') => choose(field, 'WGT_OWN_ACCOUNTS', 'ACCO_NAME', name);

async function sign(): Promise<void> {
  await signed();
}
/**
 * Serves forms that are sent with SUBMIT and signed in the usual window. Amendments are sent with
 * SAVE_TXN, so those tests press that button and call `sign` themselves.
 */
async function confirm(): Promise<void> {
  screen.press('SUBMIT');
  await sign();
}
/**
 * Approves or rejects the newest waiting request as a second user, in a session of their own, so
 * that `phone` stays with the maker. The result is the bank's error code, or `undefined` if it
 * accepted the decision. The reason for a rejection goes along with either action.
 */
async function decideLast(action = 'AUTH_TXN'): Promise<string | undefined> {
  const approver = phone.another();
  await approver.login('KARIM');
  // The newest request comes first in this list. Tests that send two requests rely on that: the
  // first call decides the later one, the second call the earlier one.
  const waiting = (await rows('WGT_ACTSUM_PENDAUTH', approver)).slice(0, 1);
  const { RECORDS } = await approver.ask(action, {
    SELECTED_RECORDS: JSON.stringify({ SELECTED_RECORDS: waiting }),
    OD_REJECT_REASON: 'Wrong number',
  });
  return RECORDS[0].ERR_CODE;
}
/**
 * Fails the test if the bank refuses. Where a refusal is expected, call `decideLast` and compare
 * its code.
 */
const approve = async () => expect(await decideLast()).toBeUndefined();
/**
 * An empty text means that nothing is due, while `undefined` means that no biller has this
 * nickname. A test for a paid bill must therefore compare with the empty text, or a misspelt name
 * would go unnoticed.
 */
const dueOf = async (name: string): Promise<string | undefined> =>
  (await rows('WGT_BILLERS')).find((row) => row.PAYEE_NICKNAME === name)?.UTIL_BILL_AMOUNT;
/** The key of a choice, which holds what the bank knows of the provider. */
const cityPower = 'City Power~Energy~Electricity~~Y~~50000.00~1.00~~Y~CPW~Electricity~Electricity~~Electricity';

// Each entry pairs a form with the steps that fill it, since the forms differ in field names and
// in what they fill in themselves. The expectations after `fill` are the same for all five: the
// same bill, paid from the same account.
test.each([
  [
    billPayment,
    async () => {
      // Here the biller comes before the account. The amount of the bill is known first, and
      // choosing the account then converts it; the other forms are filled the other way round.
      await choose('BILLER_ALIAS_NM', 'WGT_PAYEEM_LKUP', 'UTILITY_NICK_NAME', 'Head office power');
      await from('INPUT_DEBIT_ORG_ACC_NO', 'Payroll');
    },
  ],
  [
    nicknamePayment,
    async () => {
      await from('DEBIT_ACC_NUM_CONFIRM', 'Payroll');
      await choose('UTILITY_NICKNAME', 'WGT_PAYEEM_LKUP', 'UTILITY_NICK_NAME', 'Head office power');
      screen.type({ TI_DISC: 'DISC' });
    },
  ],
  [
    accountBill,
    async () => {
      await from('DEBIT_ACC_NUM_CONFIRM', 'Payroll');
      await choose('UTILITY_NICKNAME', 'WGT_PAYEEM_LKUP', 'UTILITY_NICK_NAME', 'Head office power');
    },
  ],
  [
    gatewayPayment,
    async () => {
      await from('DEBIT_ACC_NUM_CONFIRM', 'Payroll');
      await choose('UTILITY_SERVICE_PROVIDER_NAME', 'WGT_PAYEEM_LKUP', 'UTILITY_PROVIDER_NAME', 'City Power');
      await holds({ CURRENCY: 'EUR' });
      // This form shows what is due but leaves the amount to the user, so it is typed. The test
      // for templates further down expects it to stay empty for the same reason.
      screen.type({ INPUT_CREDIT_AMOUNT: '1284.60' });
    },
  ],
  [
    utilityPayment,
    async () => {
      await from('DEBIT_ACC_NUM_CONFIRM', 'Payroll');
      screen.type({ UTILITY_SERVICE_PROVIDER_NAME: cityPower });
      await holds({ CURRENCY: 'EUR' });
      screen.type({ UTILITY_ACC_NUMBER: '440871200' });
      // The number of the customer is what makes the form ask for the bill. Waiting for the answer
      // makes sure that the amount is typed with the bill already there.
      await holds({ UTILITY_AMOUNTDUE: '1284.60' });
      screen.type({ INPUT_CREDIT_AMOUNT: '1284.60' });
    },
  ],
])('$form pays a bill once, in the bill’s currency, also for users who write 1.234,56', async (form, fill) => {
  // Must come before the form opens, so that the whole entry runs with a comma for decimals. The
  // values in the model are still expected with a point, as the bank reads them.
  preferences.setPreferences({ AMOUNT: 'EURO' });
  await openForm(form);
  await shows(form.container);
  // The date is filled in after the window shows. Waiting for it keeps the first typed values from
  // running alongside the form's own start.
  await holds({ INPUT_VALUE_DATE: expect.any(String) });
  await fill();
  // The bill is in euros and the account in dollars: 1284.60 × 1.085 = 1393.791, which rounds to
  // 1393.79.
  await holds({ INPUT_CREDIT_AMOUNT: '1284.60', INPUT_DEBIT_AMOUNT: '1393.79' });
  // Some banks have a field there that could be typed into.
  expect(screen.field('INPUT_DEBIT_AMOUNT')?.enabled).toBe(false);
  await confirm();
  const [row] = await rows('WGT_ACTSUM_PENDAUTH');
  expect(row).toMatchObject({
    TXN_AMOUNT: '1393.79',
    TXN_CCY: 'USD',
    TXN_CREDIT_AMOUNT: '1284.60',
    TXN_CREDIT_CCY: 'EUR',
    FORM_ID: form.form,
  });
  expect(row.TXN_TO).toMatch(/Head office power|City Power/);
  // Checked before the approval: the bill stops being due as soon as its payment is sent, so that
  // it can't be paid a second time while the first payment waits.
  expect(await dueOf('Head office power')).toBe('');
  // With another format for amounts, 1,085 would be a thousand times as much.
  preferences.setPreferences({ AMOUNT: 'US' });
  getViewTranDetails({}, row);
  // The forms keep the text of the rate in one of two fields. The first that has a value counts,
  // and the result is `undefined` as long as neither has one.
  const rateRead = () => ['EXCHNG_RATE_DTLS', 'RATE_CONV_11'].map((field) => screen.form.getModelData()[field]).find(Boolean);
  // The mode is part of the condition because the form that was just sent may still be the current
  // one. Until the reading view is there, the poll sees `false` and tries again.
  await expect.poll(() => screen.form.mode === 'view' && rateRead()).toBe('1 EUR = 1.085 USD');
  screen.container!.close();
  await approve();
  // The account held 12900.00, and 12900.00 − 1393.79 = 11506.21. A payment that was booked twice
  // would leave 10112.42.
  expect((await rows('WGT_OWN_ACCOUNTS')).find(({ ACCO_NAME }) => ACCO_NAME === 'Payroll')!.CURR_AVAIL_BAL_AMT).toBe('11506.21');
});

/**
 * 99.00 stands for the bill at the time of the template and 1284.60 for the one that the bank
 * reports now, so any 99.00 that remains shows an old value.
 */
const [earlier, due] = ['99.00', '1284.60'];
// The second column adds what this form's template keeps besides the common fields, the third what
// the form must hold once the bank has answered. The last two forms show the new bill but leave
// the amount empty.
test.each([
  [billPayment, { BILLER_ALIAS_NM: 'Head office power', BILL_AVAILABLE: 'Y' }, { INPUT_CREDIT_AMOUNT: due }],
  [nicknamePayment, { PAYMENT_AMOUNT: earlier }, { UTILITY_AMOUNTDUE: due, PAYMENT_AMOUNT: due }],
  [accountBill, { PAYMENT_AMOUNT: earlier }, { UTILITY_AMOUNTDUE: due, PAYMENT_AMOUNT: due }],
  [gatewayPayment, {}, { UTILITY_AMOUNTDUE: due, INPUT_CREDIT_AMOUNT: '' }],
  [utilityPayment, {}, { UTILITY_AMOUNTDUE: due, INPUT_CREDIT_AMOUNT: '' }],
])('$form pays the bill that is due now, not the one with which its template was made', async ({ form, container }, more, now) => {
  // The same old amount stands under several names, because the forms don't agree on the field in
  // which they keep it.
  const bill = { BILL_PRESENT: 'Y', BILL_AMOUNT: earlier, UTILITY_AMOUNTDUE: earlier, INPUT_CREDIT_AMOUNT: earlier };
  const customer = {
    PROVIDER_CODE: 'CPW',
    UTILITY_SERVICE_PROVIDER_NAME: 'City Power',
    SERVICE_TYPE_CODE: 'Electricity',
    UTILITY_ACC_NUMBER: '440871200',
  };
  // `more` is spread last, so that a form can replace a common value. The dates lie in a fixed
  // year, by which a leftover is recognised below.
  const TEMPLATE_MAP = { ...customer, ...bill, INPUT_VALUE_DATE: '04/12/2026', CURRENT_BUSINESS_DATE: '04/12/2026', ...more };
  answers('VIEW_TEMP', () => ({ success: 'true', TEMPLATE_MAP }));
  const data = {
    TEMPLATE_REF_NO: 'T000001',
    OD_SUBPROD_CODE: 'UTILPAY',
    OD_PRODUCT_CODE: 'PAYMNT',
    OD_FUNCTION_CODE: 'CRUTIL',
    FORM_ID: form,
  };
  // Opens the template through the handler of its menu entry, with the kind of row that a list
  // would pass. `answers` must already be in place, since the form is built from that reply.
  VMHR.executeHandler('CNTX_INIT_TRANSACTIO', { menuId: 'CNTX_INIT_TRANSACTIO', record: { data } });
  await shows(container);
  // The bill form gets here through `nextBill`, which finds the biller again by its nickname and
  // takes over its current row. The date may be any that isn't of the template's year.
  await holds({ ...now, BILL_AMOUNT: due, INPUT_VALUE_DATE: expect.not.stringContaining('2026') });
});

test('a card pays a bill, on the day that the form offers', async () => {
  await openForm(billPayment);
  await shows(billPayment.container);
  await holds({ INPUT_VALUE_DATE: expect.any(String) });
  // Has to come before the card is chosen: a change of this mode resets the fields of the payer
  // that is no longer used.
  screen.type({ BILLPAY_MODE: 'BILLPAY_CARD' });
  await choose('CARD_NO_MASK', 'WGT_CARDS_TO_PAY', 'CARD_HOLDER_NAME', 'Amira Haddad');
  await choose('BILLER_ALIAS_NM', 'WGT_PAYEEM_LKUP', 'UTILITY_NICK_NAME', 'Waste collection');
  // The dates are enabled only once there is a payer, and a card must count as one as well as an
  // account. The filter collects the fields that are disabled, so a failure names them.
  expect(['INPUT_VALUE_DATE', 'SI_FIRST_PAY_DATE', 'SI_LAST_PAY_DATE'].filter((day) => !screen.field(day)?.enabled)).toEqual([]);
  await confirm();
  expect((await rows('WGT_ACTSUM_PENDAUTH'))[0]).toMatchObject({
    TXN_FROM: 'Travel card •••• 1234',
    TXN_AMOUNT: '96.00',
    TXN_DATE: expect.stringMatching(/\d/),
  });
});

test('a payment that begins from a biller’s row is a new one, whatever the row says of the biller’s registration', async () => {
  // The names begin with INPUT_ or TXN_, which `billerAfterSelect` leaves out of the payment. If
  // they got through, the bank would take the payment for a change of registration P000001.
  const registration = { INPUT_REFERENCE_NO: 'P000001', INPUT_VER_NO: '3', INPUT_SUB_PRODUCT: 'BILLER', TXN_REF_NUM: 'P000001' };
  const data = { ...(await rows('WGT_BILLERS'))[0], ...registration };
  await VMHR.executeHandler('CNTX_INIT_UTIL_PAY', { menuId: 'CNTX_INIT_UTIL_PAY', record: { data } });
  await shows(billPayment.container);
  await holds({ INPUT_VALUE_DATE: expect.any(String) });
  await from('INPUT_DEBIT_ORG_ACC_NO');
  // The spy still lets the requests through. It starts after the form is filled, so that it
  // records little more than the sending.
  const sent = vi.spyOn(globalThis, 'fetch');
  await confirm();
  // The bodies are URL-encoded, so they are decoded before the search. If no request saves
  // anything, `saved` is `undefined` and the next expectation fails, which keeps the negative one
  // after it from passing for nothing.
  const saved = sent.mock.calls.map(([, init]) => decodeURIComponent(String(init?.body))).find((body) => body.includes('SAVE_TXN'));
  expect(saved).toContain('UTILPAY');
  // The quotation mark after BILLER matters: it finds the sub-product as a whole value, while
  // field names such as BILLER_ALIAS_NM may occur.
  expect(saved).not.toMatch(/P000001|BILLER"/);
});

test('the bank reads that the biller’s amount is fixed, also where the bill has filled it in', async () => {
  await openForm(billPayment);
  await shows(billPayment.container);
  await from('INPUT_DEBIT_ORG_ACC_NO', 'Payroll');
  await choose('BILLER_ALIAS_NM', 'WGT_PAYEEM_LKUP', 'UTILITY_NICK_NAME', 'Sales phones');
  // 412.35 × 1.085 = 447.39975, rounded to 447.40.
  await holds({ INPUT_CREDIT_AMOUNT: '412.35', INPUT_DEBIT_AMOUNT: '447.40' });
  // Nobody has typed an amount or chosen a side here, and the form hides both radio fields. The
  // values come from `billFixed`, which `begin` sets when a new payment opens.
  await holds({ AMOUNT_TYPE: 'C', DEB_AMT_RADIO: '1', PYMNT_AMT_RADIO: 'PYTAMT' });
});

test.each([
  ['knows', (reply: object) => reply],
  ['says nothing of', () => ({ success: 'true' })],
])(
  'an amount that was typed before the customer number is what leaves the card, also if the bank %s the biller’s currency',
  async (_what, said) => {
    // The second reply has no bill at all. `updateBillDetails` then falls back to the currency of
    // the preferences, so that the amount can still be converted.
    answers('GET_BILL_DTLS', said);
    await openForm(billPayment);
    await shows(billPayment.container);
    // BILLER_CHOICE goes first because its change empties everything that belongs to a biller. The
    // country and category would be lost if they were typed before it.
    screen.type({ BILLER_CHOICE: 'ADHOC', BILLPAY_MODE: 'BILLPAY_CARD', BILLER_COUNTRY: 'DE', BILLPAY_TYPE: 'BILLPAY' });
    await choose('CARD_NO_MASK', 'WGT_CARDS_TO_PAY', 'CARD_HOLDER_NAME', 'Amira Haddad');
    // The amount stands before DATA_FLD1 on purpose: the answer to that question starts the
    // request for the bill. As nothing is due, `askForBill` converts the amount that is already
    // there.
    screen.type({ BILLER_NAME: 'City Power', BILLER_TYPE: 'Electricity', INPUT_CREDIT_AMOUNT: '500', DATA_FLD1: '440871201' });
    // The biller and the card both use euros, so 500 goes over unchanged. An empty debit amount
    // would mean that no conversion followed the bank's answer.
    await holds({ INPUT_CREDIT_CCY: 'EUR', INPUT_DEBIT_AMOUNT: '500' });
  },
);

test.each([
  [billPayment, 'INPUT_DEBIT_ORG_ACC_NO', 'BILLER_ALIAS_NM'],
  [nicknamePayment, 'DEBIT_ACC_NUM_CONFIRM', 'UTILITY_NICKNAME'],
])('the cut-off time of a bill is that of its own currency, not of the paying account’s (%#)', async (form, account, biller) => {
  await openForm(form);
  await shows(form.container);
  await from(account, 'Machinery imports');
  // Makes sure that the time for the account's currency was shown first. Without this wait, the
  // empty value below could simply be the state before any answer.
  await holds({ CUT_OFF_TIME: expect.stringContaining('JPY') });
  await choose(biller, 'WGT_PAYEEM_LKUP', 'UTILITY_NICK_NAME', 'Dubai office');
  await holds({ CUT_OFF_TIME: '' });
});

test('the amount that is due is filled in, but never in place of one that the user has typed meanwhile', async () => {
  await openForm(nicknamePayment);
  await shows(nicknamePayment.container);
  await from('DEBIT_ACC_NUM_CONFIRM');
  // Lets the test decide when the bank answers. The empty function is a start value for
  // TypeScript, which doesn't see that the promise below replaces it at once.
  let arrive = (): void => {};
  const late = new Promise<void>((done) => (arrive = done));
  // The bank may write a single bill without a list around it.
  answers('GET_BILL_DTLS', async ({ BILL_DTLS, ...reply }) => {
    await late;
    return { ...reply, BILL_DTLS: { res_bill_dtls: (BILL_DTLS as { res_bill_dtls: object[] }).res_bill_dtls[0] } };
  });
  await choose('UTILITY_NICKNAME', 'WGT_PAYEEM_LKUP', 'UTILITY_NICK_NAME', 'Head office power');
  // Typed while the request for the bill is still held back, which is the moment that this test is
  // about.
  screen.type({ PAYMENT_AMOUNT: '500' });
  arrive();
  // The bill itself and its currency are taken over, so the answer did arrive, but the amount
  // stays at 500.00 and doesn't become 1284.60.
  await holds({ BILL_AMOUNT: '1284.60', PAYMENT_AMOUNT: '500.00', PAYMENT_AMOUNT_CCY: 'EUR' });
});

test('where the bank refuses to show a bill, the user reads why, and can pay all the same', async () => {
  await openForm(nicknamePayment);
  await shows(nicknamePayment.container);
  await from('DEBIT_ACC_NUM_CONFIRM');
  // Set before the nickname is chosen, as that choice already asks for the bill.
  answers('GET_BILL_DTLS', () => ({ success: 'false', VALIDATION_ERROR: 'Nothing is due.' }));
  await choose('UTILITY_NICKNAME', 'WGT_PAYEEM_LKUP', 'UTILITY_NICK_NAME', 'Head office power');
  await says('Nothing is due.');
  // No bill has filled in an amount, so the user types one. The refusal concerned only the
  // question about the bill, and the payment goes its usual way.
  screen.type({ PAYMENT_AMOUNT: '12.50', TI_DISC: 'DISC' });
  await confirm();
});

test('a registered biller can be paid where the bank’s form hides the amount, and has a field for what the biller gets', async () => {
  // Finds the description of the amount field in the JSON text of the form. It ends at the first
  // closing brace, so it holds only as long as that description contains no nested object.
  const typed = /\{"itemId":"PAYMENT_AMOUNT"[^}]*\}/;
  // Changes the bank's description of the form in two ways: a copy of the amount field is added
  // under the name INPUT_CREDIT_AMOUNT, and the group around the amount gets another name and is
  // marked as not visible.
  await describes(accountBill.form, (form) =>
    form
      .replace(typed, (item) => `${item},${item.replaceAll('"PAYMENT_AMOUNT"', '"INPUT_CREDIT_AMOUNT"')}`)
      .replace(/"itemId":"UB_AMOUNT"(.*?)"visibleInd":"Y"/, '"itemId":"UTILITY_AMOUNT_COMP"$1"visibleInd":"N"'),
  );
  await openForm(accountBill);
  await shows(accountBill.container);
  await from('DEBIT_ACC_NUM_CONFIRM');
  await choose('UTILITY_NICKNAME', 'WGT_PAYEEM_LKUP', 'UTILITY_NICK_NAME', 'Head office power');
  await holds({ PAYMENT_AMOUNT: '1284.60' });
  // The bank's description says "N", so the form itself must have shown the group again. Otherwise
  // the user would have no place to see or change the amount.
  expect(screen.field('UTILITY_AMOUNT_COMP')?.hidden).toBe(false);
  await confirm();
});

test('what leaves the account also shows where the bank’s form has a field of its own for it', async () => {
  await describes(nicknamePayment.form, (form) => form.replaceAll('"RATE_CONV_11"', '"CONV_AMOUNT"'));
  await openForm(nicknamePayment);
  await shows(nicknamePayment.container);
  await from('DEBIT_ACC_NUM_CONFIRM');
  await choose('UTILITY_NICKNAME', 'WGT_PAYEEM_LKUP', 'UTILITY_NICK_NAME', 'Dubai office');
  screen.type({ PAYMENT_AMOUNT: '100' });
  // Waits for a text that begins with 1 to 9, because an empty field or one with 0.00 is the state
  // before the conversion.
  await vi.waitFor(() => expect(screen.field('CONV_AMOUNT')?.value).toMatch(/^[1-9]/));
  await holds({ INPUT_DEBIT_AMOUNT: screen.field('CONV_AMOUNT')?.value });
});

test('a tax is due for the chosen period; while the bank is asked, no other bill shows', async () => {
  await openForm(accountBill);
  await shows(accountBill.container);
  await from('DEBIT_ACC_NUM_CONFIRM');
  await choose('UTILITY_NICKNAME', 'WGT_PAYEEM_LKUP', 'UTILITY_NICK_NAME', 'Value added tax');
  await holds({ UTILITY_AMOUNTDUE: '6240.00' });
  screen.type({ TAX_PERIOD: 'Q1' });
  // Read directly after typing, without waiting, so no answer can have arrived yet. The amount of
  // the period before must already be gone, or a quick user could pay it for the wrong one.
  expect(screen.form.getModelData()).toMatchObject({ UTILITY_AMOUNTDUE: '--' });
  await holds({ BILL_PRESENT: 'N', UTILITY_AMOUNTDUE: '--', PAYMENT_AMOUNT: '', INPUT_DEBIT_AMOUNT: '' });
  screen.type({ TAX_PERIOD: 'Q2' });
  // Shows that a period without a bill leaves nothing behind that blocks the next one. Account and
  // tax have the same currency, so both amounts are equal.
  await holds({ PAYMENT_AMOUNT: '6240.00', INPUT_DEBIT_AMOUNT: '6240.00' });
});

test('a payment that was sent back is checked against today’s limits, which the form shows', async () => {
  // Waits for the converted amount at the end, because the check against the limit needs it when
  // the form is sent.
  const fill = async (biller: string) => {
    await from('DEBIT_ACC_NUM_CONFIRM');
    await choose('UTILITY_NICKNAME', 'WGT_PAYEEM_LKUP', 'UTILITY_NICK_NAME', biller);
    screen.type({ TI_DISC: 'DISC' });
    await holds({ INPUT_DEBIT_AMOUNT: expect.stringMatching(/\d/) });
  };
  await openForm(nicknamePayment);
  await shows(nicknamePayment.container);
  await holds({ INPUT_VALUE_DATE: expect.any(String) });
  await fill('Head office power');
  await confirm();
  expect(await decideLast('REJECT_TXN')).toBeUndefined();

  // Puts an outdated limit into the saved payment. If the form believed it, the payment could not
  // be sent again below.
  answers('GET_TXN', (reply) => ({ ...reply, DETAIL: { ...(reply.DETAIL as object), AVAIL_PAY_LIMIT: '10.00 EUR' } }));
  await openForm(openingSaved(nicknamePayment, 'edit'), (await rows('WGT_ACTSUM_REJTRAN'))[0]);
  await shows(nicknamePayment.container);
  // Five digits with a comma, such as 12,345, can't be the saved 10.00: the form has asked for the
  // limit of today.
  await holds({ AVAIL_PAY_LIMIT: expect.stringMatching(/^\d\d,\d{3}/) });
  await confirm();

  // Now the limit of today is the low one, which proves the other half: the check does refuse an
  // amount above it. This bill, 412.35, is well over 10.00.
  answers('GET_UTIL_DAILY_LIMITS', (reply) => ({ ...reply, AVAIL_PAY_LIMIT: '10.00' }));
  await openForm(nicknamePayment);
  await shows(nicknamePayment.container);
  await holds({ INPUT_VALUE_DATE: expect.any(String) });
  await fill('Sales phones');
  await holds({ AVAIL_PAY_LIMIT: '10.00 EUR' });
  screen.press('SUBMIT');
  await vi.waitFor(() => expect(screen.field('PAYMENT_AMOUNT')?.message).toContain('10.00 EUR'));
});

test.each([
  [utilityPayment, 'DEBIT_ACC_NUM_CONFIRM', { PAYMNT_TYPE: 'CreditCard' }],
  [billPayment, 'INPUT_DEBIT_ORG_ACC_NO', { BILLPAY_MODE: 'BILLPAY_CARD' }],
])('in $form, the limit of an account doesn’t hold for a card that pays instead', async (form, account, byCard) => {
  await openForm(form);
  await shows(form.container);
  await holds({ INPUT_VALUE_DATE: expect.any(String) });
  await from(account);
  // The limit must have been there before the payer changes. Only then do the empty values below
  // show that it was removed.
  await holds({ AVAIL_PAY_LIMIT: expect.stringContaining('EUR') });
  screen.type(byCard);
  await holds({ AVAIL_PAY_LIMIT: '', DAILY_PAYMNT_LIMIT: '' });
  // Empty fields alone would leave their labels in the form, so they have to be hidden as well.
  expect(screen.field('AVAIL_PAY_LIMIT')).toMatchObject({ hidden: true });
});

test.each([
  ['Debit Card', 'DEBITCARDACCTNO'],
  ['CreditCard', 'CARDACCTNO'],
])(
  'whoever reads a bill paid by "%s" reads which, also where the bank keeps the card in place of the account',
  async (PAYMNT_TYPE, card) => {
    // The bank's reply has the number of the card where an account number usually stands.
    // PAYMNT_TYPE alone tells what it is, and its two values are written differently, one with a
    // space.
    answers('GET_TXN', () => ({ success: 'true', DETAIL: { PAYMNT_TYPE, INPUT_DEBIT_ACC_NO: '5412750000001234' } }));
    await openForm(openingSaved(utilityPayment, 'view'), { TXN_REF_NUM: 'T000001' });
    await shows(utilityPayment.container);
    await holds({ [card]: '5412750000001234' });
  },
);

test('correcting a mistyped number removes its bill; an amount that was typed before the bill came is a part of it', async () => {
  await openForm(billPayment);
  await shows(billPayment.container);
  screen.type({ BILLER_CHOICE: 'ADHOC', BILLER_COUNTRY: 'DE', BILLPAY_TYPE: 'BILLPAY' });
  screen.type({ BILLER_NAME: 'City Power' });
  // The questions of the provider's services come with a request that its name has started.
  // `askForDetails` reads them when the service is chosen, so choosing it earlier would show no
  // field.
  await vi.waitFor(() => expect(screen.form.getModelData().BILLER_DTLS).toBeTruthy());
  screen.type({ BILLER_TYPE: 'Electricity' });
  screen.type({ DATA_FLD1: '440871201' });
  // Nothing is due for this number, so the form lets the user type any amount.
  await holds({ BILL_AVAILABLE: 'N' });
  screen.type({ INPUT_CREDIT_AMOUNT: '500' });
  screen.type({ DATA_FLD1: '440871200' });
  // `billKnown` receives the 500 that was typed before. The biller accepts a part, so the amount
  // stays and the choice is set to "Y", in place of the full 1284.60.
  await holds({ BILL_AMOUNT: '1284.60', INPUT_CREDIT_AMOUNT: '500', PARTIAL_PAYMENT: 'Y' });
  screen.type({ DATA_FLD1: '440871201' });
  // `forgetBill` has removed the 500 together with the bill, because it counted as a part of it.
  await holds({ BILL_AVAILABLE: 'N', INPUT_CREDIT_AMOUNT: '' });
  screen.type({ DATA_FLD1: '440871200' });
  // This time no amount was waiting, so the bill is filled in whole.
  await holds({ INPUT_CREDIT_AMOUNT: '1284.60' });
  // The right number may have a bill, too.
  answers('GET_BILL_DTLS', () => ({
    BILL_DTLS: { res_bill_dtls: [{ BILL_AVAILABLE: 'Y', UTIL_BILL_AMOUNT: '70.00', BILL_MIN_AMOUNT: '1.00', BILL_CCY: 'EUR' }] },
  }));
  screen.type({ DATA_FLD1: '440871202' });
  // The 1284.60 of the number before must be emptied before the request. Otherwise it would be
  // taken for a typed part of the new bill of 70.00.
  await holds({ BILL_AMOUNT: '70.00', INPUT_CREDIT_AMOUNT: '70.00' });
  screen.type({ BILLER_TYPE: 'Heating' });
  // Another service makes the whole bill void: `clearDynamicFields` empties its fields, and the
  // availability is unknown again, which is not the same as "N".
  await holds({ BILL_AVAILABLE: '', INPUT_CREDIT_AMOUNT: '' });
});

test('a provider’s only service can be chosen where the bank names it without a list around it', async () => {
  answers('BILLER_TYPE_DTLS', () => ({
    BILLER_TYPE_DTLS: { BILLER_TYPE_CODE: 'H', BILLER_TYPE: 'Heating', BILLER_DTLS: { FIELD_ORDER: 1, FIELD_LABEL: 'Contract' } },
  }));
  await openForm(newBiller);
  await shows(newBiller.container);
  screen.type({ BILLER_COUNTRY: 'DE', BILLPAY_TYPE: 'BILLPAY' });
  screen.type({ BILLER_NAME: 'City Power' });
  // A list is kept as two arrays of equal length, first the codes and then the names. The single
  // texts in the reply must become arrays of one, or a name could be cut into letters.
  await vi.waitFor(() => expect(screen.form.lists.get('BILLER_TYPE')).toEqual([['H'], ['Heating']]));
  screen.type({ BILLER_TYPE: 'H' });
  expect(screen.field('DATA_FLD1')?.hidden).toBe(false);
});

test('correcting the code of a network’s member removes the bill of the first one, and checks the reference again', async () => {
  await openForm(billPayment);
  await shows(billPayment.container);
  screen.type({ BILLER_CHOICE: 'ADHOC', BILLER_COUNTRY: 'DE', BILLPAY_TYPE: 'JOMPAY' });
  // The code is typed first, because the check of the reference does nothing as long as there is
  // no code.
  screen.type({ JOMPAY_BILLER_CODE: '20417', JOMPAY_REF1: '10045521' });
  await holds({ UTILITY_BILL_NO: 'EW-2040', INPUT_CREDIT_AMOUNT: '96.00' });
  screen.type({ JOMPAY_BILLER_CODE: '38102' });
  // Read before the bank can have answered. As a reference is there, the new code goes through
  // `askMember`, which removes the old bill before it asks anything.
  expect(screen.form.getModelData()).toMatchObject({ BILL_AVAILABLE: '', INPUT_CREDIT_AMOUNT: '' });
  await holds({ JOMPAY_BILLER_NAME: 'Port Authority', BILL_AVAILABLE: 'N', UTILITY_BILL_NO: '', INPUT_CREDIT_AMOUNT: '' });
  screen.type({ JOMPAY_BILLER_CODE: '99999' });
  // The code is wrong, but the mark is on the reference: the network checks the two together, and
  // the form marks the reference for either.
  await vi.waitFor(() => expect(screen.field('JOMPAY_REF1')?.message).toBeTruthy());
  screen.type({ JOMPAY_BILLER_CODE: '20417' });
  await holds({ INPUT_CREDIT_AMOUNT: '96.00' });
  // Read without waiting, which is possible because `askMember` checks the reference first and
  // asks for the bill after that. Once the amount is back, the mark must be gone.
  expect(screen.field('JOMPAY_REF1')?.message).toBeFalsy();
});

test('a part of a bill can’t be more than the bill, also if the account is chosen later', async () => {
  await openForm(billPayment);
  await shows(billPayment.container);
  await holds({ INPUT_VALUE_DATE: expect.any(String) });
  await choose('BILLER_ALIAS_NM', 'WGT_PAYEEM_LKUP', 'UTILITY_NICK_NAME', 'Dubai office');
  // Without this choice, the amount of a bill can't be typed. The choice fills in the smallest
  // amount that the biller accepts, which the next line replaces.
  screen.type({ PARTIAL_PAYMENT: 'Y' });
  screen.type({ INPUT_CREDIT_AMOUNT: '2310.01' });
  // Choosing the account converts the amount again, and that removes the mark which the typing had
  // set.
  await from('INPUT_DEBIT_ORG_ACC_NO');
  await holds({ INPUT_DEBIT_AMOUNT: expect.stringMatching(/\d/) });
  // `withinBill` therefore runs a second time before the form is sent. Without that, the amount
  // above the bill would go out once the mark had disappeared.
  screen.press('SUBMIT');
  await vi.waitFor(() => expect(screen.field('INPUT_CREDIT_AMOUNT')?.message).toBe('This is more than the bill.'));
});

test('after choosing another biller, nothing of the first one is sent', async () => {
  await openForm(billPayment);
  await shows(billPayment.container);
  await holds({ INPUT_VALUE_DATE: expect.any(String) });
  await choose('BILLER_ALIAS_NM', 'WGT_PAYEEM_LKUP', 'UTILITY_NICK_NAME', 'Head office power');
  await choose('BILLER_ALIAS_NM', 'WGT_PAYEEM_LKUP', 'UTILITY_NICK_NAME', 'Waste collection');
  // Takes the whole model as text, so that a leftover is found whatever field it is in, including
  // those that the form doesn't show.
  const held = () => JSON.stringify(screen.form.getModelData());
  // The reference of the second biller has to be there. Otherwise an empty model would also pass
  // the negative check that follows.
  expect(held()).toContain('10045521');
  expect(held()).not.toMatch(/440871200|M-20711|kWh|Energy|P0000/);
  screen.type({ BILLER_CHOICE: 'ADHOC' });
  // Typing in a biller makes the registered one void too, down to its nickname, references and
  // country.
  expect(held()).not.toMatch(/10045521|CEDAR-HQ|Elbe|"DE"/);

  screen.type({ BILLER_COUNTRY: 'DE', BILLPAY_TYPE: 'BILLPAY' });
  screen.type({ BILLER_NAME: 'Nordlicht Telecom' });
  await vi.waitFor(() => expect(screen.form.getModelData().BILLER_DTLS).toHaveLength(2));
  screen.type({ BILLER_TYPE: 'Prepaid' });
  await from('INPUT_DEBIT_ORG_ACC_NO');
  screen.type({ INPUT_CREDIT_AMOUNT: '50' });
  screen.press('SUBMIT');
  // The question became a required field when the service was chosen, though the form's own
  // description doesn't know it. The payment is sent once it is answered.
  await vi.waitFor(() => expect(screen.field('DATA_FLD1')?.message).toBeTruthy());
  screen.type({ DATA_FLD1: '0170111' });
  await confirm();
  expect((await rows('WGT_ACTSUM_PENDAUTH'))[0]).toMatchObject({ TXN_TO: 'Nordlicht Telecom', TXN_TO_ACC: '0170111', TXN_AMOUNT: '50.00' });

  expect(await decideLast('REJECT_TXN')).toBeUndefined();
  // Opens the rejected payment for correction. A typed biller's lists are not part of what was
  // saved, so they are loaded again before its service can show.
  await openForm(openingSaved(billPayment, 'edit'), (await rows('WGT_ACTSUM_REJTRAN'))[0]);
  await shows(billPayment.container);
  await holds({ BILLER_TYPE: 'Prepaid', DATA_FLD1: '0170111' });
  // No bill is due for this biller, so the amount must be open for typing. The wait covers the
  // time in which the form still loads.
  await vi.waitFor(() => expect(screen.field('INPUT_CREDIT_AMOUNT')?.enabled).toBe(true));
  screen.type({ DATA_FLD1: '0170222', INPUT_CREDIT_AMOUNT: '45' });
  await confirm();
  expect((await rows('WGT_ACTSUM_PENDAUTH'))[0]).toMatchObject({ TXN_TO_ACC: '0170222', TXN_AMOUNT: '45.00' });
});

test.each([newBiller, billPayment])('in $form, the answers to the biller’s questions can be corrected after the summary', async (form) => {
  await openForm(form);
  await shows(form.container);
  // The form that registers a biller has no such choice; there, the biller is always typed in.
  if (form === billPayment) screen.type({ BILLER_CHOICE: 'ADHOC' });
  screen.type({ BILLER_COUNTRY: 'DE', BILLPAY_TYPE: 'BILLPAY' });
  screen.type({ BILLER_NAME: 'City Power' });
  // Three questions in all come for this provider. Which of them apply is decided by the service
  // that is chosen next.
  await vi.waitFor(() => expect(screen.form.getModelData().BILLER_DTLS).toHaveLength(3));
  screen.type({ BILLER_TYPE: 'Heating', BILLER_ALIAS: 'Depot' });
  screen.type({ DATA_FLD1: '440871299' });
  if (form === billPayment) {
    await from('INPUT_DEBIT_ORG_ACC_NO');
    screen.type({ INPUT_CREDIT_AMOUNT: '50' });
  }
  screen.press('SUBMIT');
  await shows('PRE_CONFIRM_WIN');
  screen.press('BACK_PRECONFIRM');
  await shows(form.container);
  // The fields of the questions are hidden in a new form and shown under the biller's labels.
  // After the way back they must be visible again, not just filled.
  await vi.waitFor(() => expect(screen.field('DATA_FLD1')).toMatchObject({ hidden: false }));
  screen.type({ DATA_FLD1: '440871300' });
  await confirm();
  // The bank reads the answer from a field beside the question. An answer that was corrected only
  // on the screen would still arrive as the first one, 440871299.
  expect((await rows('WGT_ACTSUM_PENDAUTH'))[0]).toMatchObject({ TXN_TO_ACC: '440871300' });
});

test('approvers read the answers to what only this provider asks, and another provider gets none of them', async () => {
  await openForm(utilityPayment);
  await shows(utilityPayment.container);
  await holds({ INPUT_VALUE_DATE: expect.any(String) });
  await from('DEBIT_ACC_NUM_CONFIRM');
  const prepaid = 'Nordlicht Telecom~Phone~Prepaid~~N~~200.00~5.00~5~N~NLT~Prepaid credit~Prepaid~~Prepaid';
  screen.type({ UTILITY_SERVICE_PROVIDER_NAME: prepaid });
  await holds({ CURRENCY: 'EUR' });
  screen.type({ UTILITY_ACC_NUMBER: '0170111', INPUT_CREDIT_AMOUNT: '20', PREPAID_SMS: '0170222' });
  await holds({ INPUT_DEBIT_AMOUNT: '20.00' });
  screen.press('SUBMIT');
  // Nobody has chosen yet what the credit is for. This provider requires it, so the payment must
  // stop at that field.
  await vi.waitFor(() => expect(screen.field('PREPAID_FOR')?.message).toBeTruthy());
  screen.type({ PREPAID_FOR: 'DATA' });
  screen.press('SUBMIT');
  await shows('PRE_CONFIRM_WIN');
  expect(screen.field('PREPAID_FOR')).toMatchObject({ hidden: false });
  screen.press('BACK_PRECONFIRM');
  await shows(utilityPayment.container);
  await confirm();
  // The flag `s` lets the dot match line breaks, since the two answers may stand on separate
  // lines. The bank shows "Data" for the value DATA.
  expect((await rows('WGT_ACTSUM_PENDAUTH'))[0].TXN_MORE).toMatch(/Credit for: Data.*Send the code to: 0170222/s);

  await openForm(utilityPayment);
  await shows(utilityPayment.container);
  await holds({ INPUT_VALUE_DATE: expect.any(String) });
  // The second half uses a new form, so that the two answers come from this provider and can only
  // be removed by the change to the other one.
  screen.type({ UTILITY_SERVICE_PROVIDER_NAME: prepaid });
  screen.type({ PREPAID_FOR: 'DATA', PREPAID_SMS: '0170222' });
  screen.type({ UTILITY_SERVICE_PROVIDER_NAME: cityPower });
  await holds({ PREPAID_FOR: '', PREPAID_SMS: '' });
});

test('a new biller is checked, registered once somebody approves, then changed and deleted', async () => {
  await openForm(newBiller);
  await shows(newBiller.container);
  screen.type({ BILLER_COUNTRY: 'DE', BILLPAY_TYPE: 'BILLPAY' });
  screen.type({ BILLER_NAME: 'City Power' });
  await vi.waitFor(() => expect(screen.form.getModelData().BILLER_DTLS).toHaveLength(3));
  screen.type({ BILLER_TYPE: 'Electricity' });
  // The provider has three questions, but this service uses two of them, so the third field stays
  // hidden.
  expect([1, 2, 3].map((position) => screen.field(`DATA_FLD${position}`)!.hidden)).toEqual([false, false, true]);
  screen.type({ DATA_FLD1: '440871299', DATA_FLD2: 'M-1', BILLER_ALIAS: 'head office power' });
  // The name that is taken begins with a capital letter, so the bank compares without regard to
  // case.
  await vi.waitFor(() => expect(screen.field('BILLER_ALIAS')?.message).toBe('Another biller has this name.'));
  screen.type({ BILLER_ALIAS: 'Warehouse power' });
  await confirm();
  expect((await rows('WGT_BILLERS')).some(({ PAYEE_NICKNAME }) => PAYEE_NICKNAME === 'Warehouse power')).toBe(false);
  await approve();

  // Finds the biller by the customer number, because its nickname changes in the course of the
  // test. Each call loads the list again.
  const find = async () => (await rows('WGT_BILLERS')).find(({ UTILITY_ACC_NUMBER }) => UTILITY_ACC_NUMBER === '440871299');
  const act = async (menuId: string) => VMHR.executeHandler(menuId, { menuId, record: { data: await find(), json: await find() } });
  await act('CNTX_INIT_PAYEE_EDIT');
  await shows(newBiller.container);
  await holds({ BILLER_NAME: 'City Power', BILLER_TYPE: 'Electricity', DATA_FLD1: '440871299', DATA_FLD2: 'M-1' });
  screen.type({ BILLER_ALIAS: 'Depot power' });
  await confirm();
  await approve();
  expect(await find()).toMatchObject({ PAYEE_NICKNAME: 'Depot power', DATA_FLD_VALUE2: 'M-1' });

  // Not awaited, since the handler asks the user first. The test has to go on to give the answer.
  void act('CNTX_INIT_PAYEE_DEL');
  await says('Delete this biller?');
  screen.answer('yesHandler');
  await shows('CONTAINER_VYR_CONFIRM');
  await approve();
  expect(await find()).toBeUndefined();
});

test.each([
  ['says no more about it', { success: 'false', ERR_MESS: ['No more is known.'] }],
  ['describes it once more', { success: 'true', DETAIL: [{ UTILITY_ACC_NUMBER: '440871299' }] }],
])('a payee can be read, and only read, where the bank %s', async (_what, reply) => {
  answers('VIEW_INIT_ACTION', () => reply);
  const data = { PAYEE_NICKNAME: 'Depot', UTILITY_PROVIDER_NAME: 'City Power', UTILITY_ACC_NUMBER: '440871299', OD_REF_NO: 'P00001' };
  await VMHR.executeHandler('CELLCLICK_PAYEE', { menuId: 'CELLCLICK_PAYEE', record: { data } });
  await shows('CONT_BILLER_VIEW');
  expect(screen.field('UTILITY_ACC_NUMBER')?.value).toBe('440871299');
  expect(screen.field('PAYEE_NICKNAME')?.value).toBe('Depot');
  expect(screen.container!.config.items).toHaveLength(1);
});

test.each([
  [billPayment, { BILL_PAY_CATEGORY: 'BILLPAY', BILLER_ALIAS_NM: 'Head office power' }],
  [utilityPayment, { UTILITY_ACC_NUMBER: '440871200' }],
])('a bill that was paid shows in its own form, $form, where its list doesn’t name that', async ({ form }, DETAIL) => {
  answers('GET_TXN', () => ({ success: 'true', DETAIL }));
  await VMHR.executeHandler('CNTX_BILL_DETAILS', { menuId: 'CNTX_BILL_DETAILS', record: { data: { OD_REF_NO: 'T000001' } } });
  await shows('CONTAINER_BILLPYMNT');
  await holds(DETAIL);
  // Both forms open in the same container, so the form's own id is what tells them apart. The
  // reply names no form either; its fields have to decide.
  expect(screen.form.formId).toBe(form);
});

test('a new payee can be approved from a list that calls its request what it calls a payee', async () => {
  const sent = vi.spyOn(globalThis, 'fetch');
  await VMHR.executeHandler('CNTX_PAYEE_AUTH', {
    menuId: 'CNTX_PAYEE_AUTH',
    record: { data: { OD_REF_NO: 'T000007', OD_VERSION_NO: '2' } },
  });
  // Called again at each poll. The result is `undefined` until the request has gone out, and the
  // poll takes that as a reason to try again.
  const asked = () =>
    sent.mock.calls.map(([, init]) => decodeURIComponent(String(init?.body))).find((body) => body.includes('CHECK_CUTOFF'));
  // The row had these two values as OD_REF_NO and OD_VERSION_NO. They must reach the bank under
  // the names that it expects of a request.
  await expect.poll(asked).toMatch(/"TXN_REF_NUM":"T000007".*"ACTION":"UPBECR".*"INPUT_VER_NO":"2"/);
});

test('a member of the billers’ network keeps its references when its name is changed', async () => {
  const find = async () => (await rows('WGT_BILLERS')).find(({ PAYEE_BILLER_ID }) => PAYEE_BILLER_ID === '20417')!;
  const record = { data: await find(), json: await find() };
  await VMHR.executeHandler('CNTX_INIT_PAYEE_EDIT', { menuId: 'CNTX_INIT_PAYEE_EDIT', record });
  await shows(newBiller.container);
  screen.type({ BILLER_ALIAS: 'Depot waste' });
  await confirm();
  await approve();
  expect(await find()).toMatchObject({ PAYEE_NICKNAME: 'Depot waste', JOMPAY_REF1: '10045521', JOMPAY_REF2: 'CEDAR-HQ' });
});

test('of two changes of one biller, the later approval would undo the first, and is refused', async () => {
  // The row is read once, and both changes start from it. That is how two users would work who
  // opened the biller at the same time.
  const [power] = await rows('WGT_BILLERS');
  for (const name of ['Depot power', 'Warehouse power']) {
    await VMHR.executeHandler('CNTX_INIT_PAYEE_EDIT', { menuId: 'CNTX_INIT_PAYEE_EDIT', record: { data: power, json: power } });
    await shows(newBiller.container);
    await holds({ BILLER_ALIAS: power.PAYEE_NICKNAME });
    screen.type({ BILLER_ALIAS: name });
    await confirm();
  }
  // The newest request is decided first, so this approves "Warehouse power". What is left is the
  // older change, which was made from a state that is no longer true.
  await approve();
  expect(await decideLast()).toBe('BILLER_CHANGED');
  expect((await rows('WGT_BILLERS'))[0].PAYEE_NICKNAME).toBe('Warehouse power');
});

const payeeWindow = { form: 'BILLER_INITIATE', container: 'BILLER_INITIATE' };
test.each([
  ['older form', utilityPayee, () => {}],
  ['window that only the portal knows', payeeWindow, withoutForms],
])('the %s refuses a name that is taken, and loads the services of another provider', async (_name, opening, begin) => {
  // Must run before the form is opened, as it decides whether the bank describes any forms.
  begin();
  await openForm(opening);
  await shows(opening.container);
  screen.type({ PAYEE_NICKNAME: 'Sales phones' });
  // Here a name that is taken is emptied, while the newer form for billers keeps it and marks the
  // field.
  await holds({ PAYEE_NICKNAME: '' });
  screen.type({ PAYEE_NICKNAME: 'Depot phones', UTILITY_PROVIDER_NAME: 'Nordlicht Telecom' });
  screen.type({ UTILITY_TYPE: 'Mobile' });
  await holds({ SERVICE_DESCRIPTION: 'Mobile phones' });
  screen.type({ UTILITY_ACC_NUMBER: '555' });
  await confirm();
  await approve();
  expect(await rows('WGT_BILLERS')).toContainEqual(
    expect.objectContaining({ PAYEE_NICKNAME: 'Depot phones', PAYEE_BILLER_ID: 'NLT', UTILITY_ACC_NUMBER: '555' }),
  );
});

test('a standing instruction gets other days, and is stopped, once somebody agrees', async () => {
  const only = async () => (await rows('WGT_STANDING_INS'))[0];
  await openForm(amendment, await only());
  await shows(amendment.container);
  await holds({ EXEC_FREQ: 'M', BENE_ACC_NAME: 'Warehouse rent' });
  screen.type({ EXEC_FREQ: 'Q', SI_NO_PAY: '4' });
  await holds({ SI_LAST_PAY_DATE: expect.stringMatching(/\d/) });
  // Read after the wait, when the last day fits the new interval. It is compared with what the
  // bank has stored after the approval.
  const { SI_FIRST_PAY_DATE, SI_LAST_PAY_DATE } = screen.form.getModelData();
  const sent = vi.spyOn(globalThis, 'fetch');
  screen.press('SAVE_TXN');
  await sign();
  // The bank finds the instruction by its own number.
  expect(sent.mock.calls.map(([, init]) => String(init?.body)).find((body) => body.includes('SAVE_TXN'))).toMatch(/&HOST_REF_NO=SI\d/);
  await approve();
  expect(await only()).toMatchObject({ EXEC_FREQ: 'Q', SI_NO_PAY: '4', SI_LAST_PAY_DATE });

  const closed = { WEEKEND_LIST: weekend.join(), HOLIDAY_LIST: { holiday: holidays.map((date) => ({ date })) } };
  preferences.setPreferences({ DATE_FORMAT: 'm/d/Y', ...closed });
  // The spy sits on the prototype because a new form manager is created at each opening, and the
  // days are offered while that happens.
  const offered = vi.spyOn(FormManager.prototype, 'updateComboRawStore');
  // The third and the fourth payment of the quarterly four, each moved to an open day if it falls
  // on a weekend or holiday, as the form should offer them.
  const leftOut = [3, 4].map((payment) => movedToOpenDay(lastOf(SI_FIRST_PAY_DATE as string, 'Q', 1, payment)!));
  for (const SKIP_DATE of leftOut) {
    await openForm(skipping, await only());
    await shows(skipping.container);
    // The user writes the month first, so 03/06 would be another day.
    const monthFirst = SKIP_DATE.replace(/^(\d+)\/(\d+)/, '$2/$1');
    // Takes the latest call, since the same field was already filled in the round before. The days
    // and their texts are parallel arrays: the value keeps the day first, the text follows the
    // user's format.
    const [, days, texts] = offered.mock.calls.findLast(([field]) => field === 'SKIP_DATE')!;
    expect(texts[days.indexOf(SKIP_DATE)]).toBe(monthFirst);
    screen.type({ SKIP_DATE });
    await confirm();
    expect((await rows('WGT_ACTSUM_PENDAUTH'))[0].TXN_DATE).toBe(SKIP_DATE);
    await approve();
  }
  // The second day must be added to the first. A request that replaced the list would leave only
  // the fourth payment here.
  expect((await only()).SKIPPED).toBe(leftOut.join(', '));

  // Sends a change and then a cancellation of the same instruction before either is decided. The
  // cancellation is the newer one, so `approve` takes it first, and the change then meets an
  // instruction that has ended.
  for (const form of [amendment, cancellation]) {
    await openForm(form, await only());
    await shows(form.container);
    screen.press(form === amendment ? 'SAVE_TXN' : 'SUBMIT');
    await sign();
  }
  await approve();
  expect(await only()).toBeUndefined();
  expect(await decideLast()).toBe('INSTRUCTION_ENDED');
});

test('a regular payment to several people can get other days and be stopped, like any other', async () => {
  const paying = { DEBIT_ACC_NO: 'Operating account •••• 1901', INPUT_DEBIT_ACC_NO: '001204821901', INPUT_DEBIT_CURRENCY: 'EUR' };
  const batch = ['Anatolia Packaging', 'City Power'].map((name) => ({ ACCOUNT_NAME: name, ACCOUNT_NO: `DE ${name}`, TRAN_AMT: '10.10' }));
  // The new payment is made from one that was stopped.
  await openForm({ ...severalAtHome, set: { ...paying, BENE_BATCH: batch, ENDED: 'Y' } });
  await shows(severalAtHome.container);
  // The two payees come with the opening values, and the form has to tick them itself. Sending
  // earlier could leave them out.
  await vi.waitFor(() => expect(listOf(screen.form).chosen.size).toBe(2));
  screen.type({ SI: 'Y', INIT_DATE: '01/02/2028', EXEC_FRQ: 'M' });
  screen.type({ NO_PAY: '3' });
  // Three monthly payments from 1 February fall on 1 February, 1 March and 1 April.
  await holds({ LAST_DATE: '01/04/2028' });
  await confirm();
  await approve();
  // Two payments of 10.10 make 20.20, and by this sum the test finds the instruction again.
  const found = async () => (await rows('WGT_STANDING_INS')).find(({ INPUT_DEBIT_AMOUNT }) => INPUT_DEBIT_AMOUNT === '20.20');
  expect(await found()).toMatchObject({ BENE_ACC_NO: 'DE Anatolia Packaging, DE City Power', EXEC_FREQ: 'M', SI_NO_PAY: '3' });

  await openForm(amendment, await found());
  await shows(amendment.container);
  screen.type({ EXEC_FREQ: 'H', SI_NO_PAY: '5' });
  // Five payments, six months apart: February and August 2028, February and August 2029, February
  // 2030.
  await holds({ SI_LAST_PAY_DATE: '01/02/2030' });
  screen.press('SAVE_TXN');
  await sign();
  await approve();
  expect(await found()).toMatchObject({ EXEC_FREQ: 'H', SI_NO_PAY: '5', SI_LAST_PAY_DATE: '01/02/2030' });
  const toRelease = async () => (await rows('WGT_ACTSUM_READYREL')).find(({ TXN_AMOUNT }) => TXN_AMOUNT === '20.20');
  expect((await toRelease())!.TXN_MORE).toMatch(/Every six months.*Number of payments: 5/s);

  await openForm(cancellation, await found());
  await shows(cancellation.container);
  await confirm();
  await approve();
  expect(await found()).toBeUndefined();
  // The stop has to reach the payment that was already waiting for release too, or it would still
  // go out.
  expect(await toRelease()).toBeUndefined();
});

test('a standing instruction for the end of each month offers no interval such as every second month, from the start', async () => {
  // The interval is put into the row, not typed. No change event runs, so the form has to disable
  // the unit when it opens.
  await openForm(amendment, { ...(await rows('WGT_STANDING_INS'))[0], EXEC_FREQ: 'E' });
  await shows(amendment.container);
  await vi.waitFor(() => expect(screen.field('FREQ_UNIT')?.enabled).toBe(false));
});

test('of payments at the end of each month, the first one keeps the day that was chosen for it', async () => {
  const offered = vi.spyOn(FormManager.prototype, 'updateComboRawStore');
  const days = { EXEC_FREQ: 'E', SI_FIRST_PAY_DATE: '15/02/2028', SI_NO_PAY: '3' };
  await openForm(skipping, { ...(await rows('WGT_STANDING_INS'))[0], ...days });
  await shows(skipping.container);
  const paid = [1, 2, 3].map((payment) => lastOf(days.SI_FIRST_PAY_DATE, 'E', 1, payment));
  // The first payment stays on the 15th. From the second on, the last day of the month counts,
  // whether it has 31 or 30 days.
  expect(paid).toEqual(['15/02/2028', '31/03/2028', '30/04/2028']);
  await vi.waitFor(() => expect(offered.mock.calls.findLast(([field]) => field === 'SKIP_DATE')?.[1]).toEqual(paid));
});

test('a standing instruction can’t get an end before today, nor a second change while one waits for approval', async () => {
  // Signs step by step and stops after the button, because what follows differs: the caller waits
  // for a refusal or for the window that reports success.
  const ask = async (days: Record<string, string>): Promise<void> => {
    await openForm(amendment, (await rows('WGT_STANDING_INS'))[0]);
    await shows(amendment.container);
    screen.type(days);
    screen.press('SAVE_TXN');
    await shows('PRE_CONFIRM_WIN');
    screen.type({ PARAM2: '123456' });
    screen.press('CONFIRM_PRECONFIRM');
  };
  await ask({ EXEC_FREQ: 'W', SI_NO_PAY: '2' });
  await says('do not fit together');
  // This change is accepted but not approved. It has to go on waiting, since the next request is
  // refused because of it.
  await ask({ EXEC_FREQ: 'Q', SI_NO_PAY: '4' });
  await shows('CONTAINER_VYR_CONFIRM');
  await ask({ SI_NO_PAY: '12' });
  await says('already');
});

test('a biller of the national network is shown once more, and can be corrected before it is sent', async () => {
  await openForm(sadadBiller);
  await shows(sadadBiller.container);
  // The providers come from the bank after the window shows, and one can be chosen only when it is
  // in the list.
  await vi.waitFor(() => expect(screen.form.lists.get('BILLER_NAME')?.[0]).toContain('Traffic'));
  screen.type({ BILLER_NAME: 'Traffic', SUBSCRIBER_ID: '77001', ALIAS_NAME: 'Company visas' });
  screen.press('SUBMIT');
  await vi.waitFor(() => expect(screen.field('ALIAS_NAME')?.message).toBe('Another biller has this name.'));
  screen.type({ ALIAS_NAME: 'Fines' });
  screen.press('SUBMIT');
  await shows('CONT_SADADBILRG_PC');
  await holds({ BILLER_CODE: '093' });
  screen.press('BACK');
  await shows(sadadBiller.container);
  screen.type({ SUBSCRIBER_ID: '77002' });
  // This form has a summary page and a signing window of its own, so `confirm` can't be used here.
  const send = async () => {
    screen.press('SUBMIT');
    await shows('CONT_SADADBILRG_PC');
    screen.press('CONFIRM');
    await shows('REAUTH_FORM_CONT');
    screen.type({ PARAM2: '123456' });
    screen.press('SUBMIT_REAUTH');
    await shows('CONTAINER_VYR_CONFIRM');
  };
  await send();
  await approve();
  const data = (await rows('WGT_SADADMOI_BILLERS')).find(({ ALIAS_NAME }) => ALIAS_NAME === 'Fines')!;
  expect(data).toMatchObject({ SUBSCRIBER_ID: '77002', PROVINCE: '093' });

  await VMHR.executeHandler('CNTX_SADAD_CHANGE', { menuId: 'CNTX_SADAD_CHANGE', record: { data, json: data } });
  await shows(sadadBiller.container);
  screen.type({ SUBSCRIBER_ID: '77003' });
  await send();
  const approver = phone.another();
  await approver.login('KARIM');
  // The approver sees the field that has changed, with its value before. The alias and the
  // provider stayed the same and are not mentioned.
  expect((await rows('WGT_ACTSUM_PENDAUTH', approver))[0].TXN_MORE).toBe('Subscriber number: 77003 (before: 77002)');
});

test('invoices add up to the cent in the currency of the account, and are paid once', async () => {
  await openForm(invoicePayment);
  await shows(invoicePayment.container);
  await from('INPUT_DEBIT_ORG_ACC_NO', 'Payroll');
  screen.press('SUBMIT');
  await says('Choose the invoices to pay.');
  screen.answer('okHandler');
  tickInvoices(screen.form, 'AR-50117');
  screen.press('SUBMIT');
  await shows('PRE_CONFIRM_WIN');
  // The user chooses another account before the list has come again.
  let arrive = (): void => {};
  const late = new Promise<void>((done) => (arrive = done));
  // Holds back the list of invoices from here on. The form asks for it again on the way back from
  // the summary.
  answers('INIT_ACTION', (reply) => late.then(() => reply));
  screen.press('BACK_PRECONFIRM');
  await shows(invoicePayment.container);
  await from('INPUT_DEBIT_ORG_ACC_NO', 'Payroll');
  // The choice must outlast the time without a list, although the account was chosen again
  // meanwhile.
  expect(screen.form.getModelData()).toMatchObject({ INVOICES: 'AR-50117' });
  arrive();
  // Ticking and checking are repeated together, because the second invoice can be ticked only when
  // the list has come. The sum then covers both invoices.
  await vi.waitFor(() => {
    tickInvoices(screen.form, 'AR-50163');
    expect(screen.form.getModelData()).toMatchObject({ INPUT_DEBIT_AMOUNT: '1250.20', INVOICES: 'AR-50117, AR-50163' });
  });
  await confirm();
  await approve();
  // 12900.00 − 1250.20 = 11649.80, so the two invoices were charged as one sum and once.
  expect((await rows('WGT_OWN_ACCOUNTS')).find(({ ACCO_NAME }) => ACCO_NAME === 'Payroll')!.CURR_AVAIL_BAL_AMT).toBe('11649.80');
  const { DETAIL } = await phone.ask('INIT_ACTION', {
    PRODUCT_NAME: 'PAYMNT',
    INPUT_SUB_PRODUCT: 'ARAMCO',
    INPUT_FUNCTION_CODE: 'ARAMPAY',
  });
  // The two paid invoices are no longer offered, and the one that was left out still is.
  expect(DETAIL.map(({ INVOICE_NUMBER }: Record<string, string>) => INVOICE_NUMBER)).toEqual(['AR-50142']);
});

test('an invoice can be paid though it is the only one, but not in a currency in which the bank has no amount for it', async () => {
  const invoice = { INVOICE_NUMBER: 50117, AMOUNT_IN_SAR: 3750.75, AMOUNT_IN_USD: 1000.2 };
  // The reply reads this variable when it is sent, so the later assignment changes what the second
  // opening gets. The first value has an invoice without a dollar amount and an empty entry, which
  // the form has to skip.
  let DETAIL: unknown = [{ ...invoice, AMOUNT_IN_USD: null }, null];
  answers('INIT_ACTION', (reply) => ({ ...reply, DETAIL }));
  const payFrom = async (): Promise<void> => {
    await openForm(invoicePayment);
    await shows(invoicePayment.container);
    await from('INPUT_DEBIT_ORG_ACC_NO', 'Payroll');
    tickInvoices(screen.form, '50117');
  };
  await payFrom();
  // The account is in dollars, and for those the bank has given no amount. The mark is on the
  // account, because another one could still pay the invoice.
  expect(screen.field('INPUT_DEBIT_ORG_ACC_NO')?.message).toContain('SAR or USD');
  // Now the bank sends the invoice by itself, without a list around it, and with its number and
  // amounts as numbers. The form must still hold texts with two decimals.
  DETAIL = invoice;
  await payFrom();
  await holds({ INPUT_DEBIT_AMOUNT: '1000.20', INVOICES: '50117' });
  screen.press('SUBMIT');
  await shows('PRE_CONFIRM_WIN');
});

test('nobody reads that no invoice is open when the bank has refused to tell', async () => {
  answers('INIT_ACTION', () => ({ success: 'false', ERR_MESS: 'Not possible now' }));
  await openForm(invoicePayment);
  await says('Not possible now');
  // After the refusal no window may be open, since an empty list in it would read as if nothing
  // were owed.
  expect(screen.container).toBeUndefined();
});

test('a payee has no number where the provider gives none, also if it is the only provider', async () => {
  answers('INIT_ACTION', () => ({ success: 'true', PROVIDERS: { UTILITY_SERVICE_PROVIDER: 'RC', UTILITY_PROVIDER_ID: 7 } }));
  await openForm(utilityPayee);
  await shows(utilityPayee.container);
  screen.type({ UTILITY_PROVIDER_NAME: 'RC' });
  // The id arrives as the number 7 and is held as text. "NA" fills the customer number that this
  // provider doesn't give, and the field is closed for typing.
  await holds({ UTILITY_PROVIDER_ID: '7', UTILITY_ACC_NUMBER: 'NA' });
  expect(screen.field('UTILITY_ACC_NUMBER')?.enabled).toBe(false);
  screen.type({ UTILITY_PROVIDER_NAME: 'City Power' });
  // "NA" must disappear with the provider that caused it, or it would be registered as a real
  // number with the next one.
  await holds({ UTILITY_ACC_NUMBER: '' });
  expect(screen.field('UTILITY_ACC_NUMBER')?.enabled).toBe(true);
});

test('a transfer in the list of exceptions shows its payee', async () => {
  const transfer = (await rows('WGT_ACTSUM_PENDAUTH')).find(({ ACTION }) => ACTION === 'CRRNTS')!;
  // The registry holds a class here, not a function, so it is cast to a constructor before it is
  // used.
  const Click = TCCHF.getHandler('EXCEP_PROCESNG_VIEW') as new (config: object) => { processCellClick(...click: unknown[]): void };
  // The form's name is emptied, so the view has to be found from the other values of the row.
  new Click({}).processCellClick('TXN_REF_NUM', transfer.TXN_REF_NUM, { ...transfer, FORM_ID: '' });
  await shows('TXN_ACT_SUMRY_CON_ID');
  expect(screen.field('BENE_ACC_NAME')?.value).toBe(transfer.TXN_TO);
});

test('future bills are paid by a standing instruction, which others can look up', async () => {
  await openForm(utilityPayment);
  await shows(utilityPayment.container);
  await holds({ INPUT_VALUE_DATE: expect.any(String) });
  await from('DEBIT_ACC_NUM_CONFIRM');
  screen.type({ UTILITY_SERVICE_PROVIDER_NAME: cityPower });
  await holds({ CURRENCY: 'EUR' });
  screen.type({ UTILITY_ACC_NUMBER: '440871200' });
  await holds({ UTILITY_AMOUNTDUE: '1284.60' });
  screen.type({ INPUT_CREDIT_AMOUNT: '400', SI_OPTION: 'Y', SI_FIRST_PAY_DATE: '15/02/2028', EXEC_FREQ: 'M', SI_NO_PAY: '3' });
  // Three monthly payments from 15 February end in April. The pattern leaves the day open, as it
  // may be moved to an open one.
  await holds({ SI_LAST_PAY_DATE: expect.stringMatching(/04\/2028/) });
  await confirm();
  await approve();
  expect(await rows('WGT_STANDING_INS')).toContainEqual(
    expect.objectContaining({ BENE_ACC_NAME: 'City Power', INPUT_DEBIT_AMOUNT: '400.00', SI_NO_PAY: '3' }),
  );
  // The instruction pays 400.00 on later days, so the bill of today stays due in full. A single
  // payment would have cleared it at once.
  expect(await dueOf('Head office power')).toBe('1284.60');
});

/*
 * Drives the invoice and order forms from opening to approval against a test bank, and checks what
 * both companies then read in their lists. A test opens a form, types into it, submits and signs,
 * then lets another user of the same company approve, since a signed request takes effect only
 * after that. Nearly everything passes through the shared `phone`, the session from which the list
 * helpers read unless they are given another. Forms load their data late, so tests wait with
 * `shows` and `holds` before they type or compare. The amounts in the tests belong together: many
 * expected sums can be worked out from figures in other tests.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { dateText } from '../../sandbox/portal/dates';
import { isPaymentDay } from '../../sandbox/portal/payments/days';
import { VMHR, VWEH } from '../../framework/core/registries';
import { screen } from '../../framework/forms/test-binding';
import { answers as answered } from '../shell/answers';
import { openForm } from '../shell/open';
import { openingSaved } from '../shell/transactions';
import { answers, holds, logIn, says, shows, signed } from '../test-bank';
import '../payments/core/services';
import {
  acceptInvoice,
  acceptOrder,
  acceptPresented,
  amendedInvoice,
  amendedOrder,
  amendedPresentedOrder,
  cancelInvoice,
  cancelOrder,
  newInvoice,
  newOrder,
  payInvoice,
  payPresented,
  payVirtual,
  presentedOrder,
  registerVirtual,
  settleInvoice,
  writeOff,
} from '.';
import { typedItems } from './invoice';
import { rowsIn } from './items';
import { payAmount } from './amounts';
import { paysInvoice, presented, settlesInvoice } from './payment';
import { offered } from './test-menu';
import { inCurrency, less, over, percent, plus, times } from './sums';
import type { Phone } from '../../sandbox/portal/test-client';

/**
 * The default `of = phone` in the helpers below is evaluated at each call. A test that assigns
 * another session here therefore changes whose lists the next `rows`, `row`, `balance` and `open`
 * read.
 */
let phone: Phone;
beforeEach(async () => void (phone = await logIn('BEN')));
// One of the tables below fakes the date and doesn't put it back itself. Without this line, the
// tests after it would run days in the future.
afterEach(() => void vi.useRealTimers());

// Each sum is wrapped in a function, so it is worked out inside its own test and an error there
// fails that row alone. The tax row gives 1000.00 − 100.00 + 50 = 950.00. The yen row gives 20 ×
// 0.125 = 2.5, which becomes 3, and −0.125 becomes −0.13: a half moves away from zero on both
// sides.
test.each([
  ['three lines of 9.999', () => inCurrency(plus(...Array.from({ length: 3 }, () => inCurrency('9.999', 'EUR'))), 'EUR'), '30.00'],
  ['ten percent of 1000.00, with tax', () => inCurrency(plus(less('1000.00', times('1000.00', percent('10'))), '50'), 'EUR'), '950.00'],
  ['dinars keep three places', () => inCurrency(times('12.345', '1'), 'KWD'), '12.345'],
  ['yen have none', () => inCurrency(times('20', '0.125'), 'JPY'), '3'],
  ['halves away from zero', () => inCurrency(less('0', '0.125'), 'EUR'), '-0.13'],
  ['forty items without a lost cent', () => inCurrency(plus(...Array.from({ length: 40 }, () => '0.10')), 'EUR'), '4.00'],
  ['of nothing, nothing', () => inCurrency(over('10', ''), 'EUR'), '0.00'],
])('%s', (_, sum, expected) => expect(sum()).toBe(expected));

/**
 * Loads a list as its widget would, with up to 99 rows asked for at once so that a test needn't
 * turn pages. `more` is spread last: it adds filters such as the relationship or the currency, and
 * would also replace one of the fixed values if it had the same key.
 */
const rows = async (WIDGET_ID: string, of = phone, more = {}): Promise<Record<string, string>[]> =>
  (await of.ask('INIT_DATA_ACTION', { WIDGET_ID, REFRESH_DATA: 'Y', limit: '99', ...more })).response.value.ALL_RECORDS;
const as = async (user: string): Promise<Phone> => {
  // The login happens on a second session, so `phone` keeps its own user. Tests rely on this when
  // they let someone approve in between and then go on reading their own lists.
  const other = phone.another();
  await other.login(user);
  return other;
};
/** This user decides on the company's latest transaction. */
async function approve(user: string, action = 'AUTH_TXN'): Promise<string | undefined> {
  const approver = await as(user);
  // The first row is taken as the latest, so this helper depends on the list having the newest
  // request at its top. With two requests waiting, the first call decides on the second request,
  // and the next call on the older one. `slice` rather than an index keeps the selection an empty
  // list if nothing waits.
  const waiting = (await rows('WGT_ACTSUM_PENDAUTH', approver)).slice(0, 1);
  // The reason goes along with an approval, too, so that one request serves both `AUTH_TXN` and
  // `REJECT_TXN`.
  const { RECORDS } = await approver.ask(action, {
    SELECTED_RECORDS: JSON.stringify({ SELECTED_RECORDS: waiting }),
    OD_REJECT_REASON: 'Wrong',
  });
  // No error code means that the decision went through. That is why tests expect `undefined` for
  // success and a code such as `PRICE_CHANGED` for a refusal.
  return RECORDS[0].ERR_CODE;
}
async function choose(field: string, widget: string, value: string, more = {}): Promise<void> {
  // Any column may hold the value, so the same helper finds a company by its ID and an account by
  // its name. The match must be exact, and the first row wins. If no row matches, the form gets
  // `undefined` as its selection, because the `!` checks nothing when the test runs.
  const row = (await rows(widget, phone, more)).find((each) => Object.values(each).includes(value))!;
  screen.form.handlerEvent('vyrafterselect', field, row);
}
const click = (field: string) => screen.form.handlerEvent('vyrclick', field);

test('every change to an invoice works out its sums anew, and the buyer gets it once it is approved', async () => {
  await openForm(newInvoice);
  await shows(newInvoice.container);
  // The container can be there before its fields are. Typing has to wait for the first field that
  // is needed.
  await vi.waitFor(() => expect(screen.field('RELATIONSHIP_ID')).toBeDefined());
  screen.type({ RELATIONSHIP_ID: 'R1' });
  await choose('BUYER_NAME', 'WGT_COUNTERPARTIES', 'CEDAR', { RELATIONSHIP_ID: 'R1' });
  screen.type({ INV_CURR: 'KWD', INVOICE_NUMBER: 'HF-2000', INVOICE_DATE: '04/01/2027', INVOICE_DUE_DATE: '04/02/2027' });
  click('GRID_AWPO_ADD');
  await shows('CON_RECPAY_AMD_INV_ADDITEM');
  await choose('ITEM_CODE', 'WGT_CATALOGUE', 'SAL-1', { RELATIONSHIP_ID: 'R1', CURRENCY: 'KWD' });
  screen.type({ QUANTITY: '3' });
  await holds({ TOTAL_AMOUNT: '11.355' });
  screen.press('ADD');
  await shows(newInvoice.container);
  await holds({ GROSS_INVOICE_AMOUNT: '11.355', INVOICE_AMOUNT: '11.355' });
  screen.type({ DISCOUNT_MODE_RADIO: 'DISC_PER' });
  screen.type({ DISC_RATE: '10' });
  screen.type({ TAX_AMOUNT: '1' });
  // The discount is ten percent of 11.355, thus 1.1355, rounded to the dinar's three places:
  // 1.136. The invoice then comes to 11.355 − 1.136 + 1 = 11.219.
  await holds({ DISC_AMT: '1.136', INVOICE_AMOUNT: '11.219', INPUT_DEBIT_AMOUNT: '11.219' });
  screen.type({ EARLY_PAY_CHECKBOX: 'Y', LATE_PAY_CHECKBOX: 'Y' });
  screen.type({ EARLY_PYMNT_DAYS: '10', EARLY_PYMNT_DISC_RATE: '2', LATE_PYMNT_DAYS: '5', LATE_PYMNT_PENALTY_RATE: '1.5' });
  expect(rowsIn(screen.form, typedItems.field)).toHaveLength(1);
  screen.uploads('DOC_UPLOAD').add(new File(['signed'], 'delivery note.pdf'));
  screen.press('SUBMIT');
  await signed();
  // The buyer's list is read only after this approval, because a new invoice reaches the other
  // company no earlier.
  expect(await approve('DANA')).toBeUndefined();
  const buyer = await as('AMIRA');
  const received: Record<string, unknown> = (await rows('WGT_PAY_INV_EIPPRP', buyer))[0];
  expect(received).toMatchObject({
    INVOICE_NUMBER: 'HF-2000',
    STATUS: 'Raised',
    INVOICE_AMT: '11.219',
    SUPPLIER_NAME: 'Harbour Foods',
    DOCUMENTS: [{ FILE_NAME: 'delivery note.pdf', ENCRYPT_FILENM: expect.any(String) }],
  });

  // A discount for early payment that was promised in percent follows the new amount.
  await open('RECPAY_AMD_INV_VIEW', 'WGT_REC_INV_EIPPRP', 'HF-2000');
  // Waits until the saved terms are in the form again. If the tax were typed before that, the test
  // couldn't tell whether the early payment's discount follows the new amount or has just been
  // loaded.
  await holds({ INVOICE_AMOUNT: '11.219', DISC_RATE: '10', LATE_PYMNT_PENALTY_RATE: '1.5', EARLY_PYMNT_DISC_RATE: '2' });
  screen.type({ TAX_AMOUNT: '11' });
  // The new sum is 11.355 − 1.136 + 11 = 21.219, and two percent of it are 0.42438, shown as
  // 0.424.
  await holds({ INVOICE_AMOUNT: '21.219', EARLY_PYMNT_DISC_AMT: '0.424' });

  // What was promised as an amount stays that amount, though it comes to one percent now.
  screen.type({ EARLY_PYMNT_DISC_AMT: '0.212' });
  screen.press('SUBMIT');
  await signed();
  expect(await approve('DANA')).toBeUndefined();
  await open('RECPAY_AMD_INV_VIEW', 'WGT_REC_INV_EIPPRP', 'HF-2000');
  await holds({ INVOICE_AMOUNT: '21.219', EARLY_PYMNT_DISC_AMT: '0.212' });
  screen.type({ TAX_AMOUNT: '1' });
  // Now the rate is derived from the amount instead of the other way round: 0.212 of 11.219 is
  // 1.8896 percent, shown as 1.89. Before the tax was lowered, the same 0.212 was one percent of
  // 21.219.
  await holds({ INVOICE_AMOUNT: '11.219', EARLY_PYMNT_DISC_AMT: '0.212', EARLY_PYMNT_DISC_RATE: '1.89' });
});
/**
 * Brings a new invoice as far as its currency, with no items yet. The order of the steps matters:
 * the list of buyers is asked for by relationship, and the orders that tests choose afterwards are
 * asked for by buyer and currency.
 */
const beginIn = async (INV_CURR: string): Promise<void> => {
  await openForm(newInvoice);
  await shows(newInvoice.container);
  await vi.waitFor(() => expect(screen.field('RELATIONSHIP_ID')).toBeDefined());
  screen.type({ RELATIONSHIP_ID: 'R1' });
  await choose('BUYER_NAME', 'WGT_COUNTERPARTIES', 'CEDAR', { RELATIONSHIP_ID: 'R1' });
  screen.type({ INV_CURR });
};
test('choosing an order fills the invoice with its items, also where the bank sends numbers, and null for nothing', async () => {
  await beginIn('EUR');
  answers('FETCH_PO_ITEM_DETAILS', ({ DETAIL, ...reply }) => {
    // Only the shape of the items changes: the quantity becomes a number, and the discount becomes
    // null. The total must still be 4652.50, the same as with the bank's usual answer to this
    // order.
    const asNumbers = (item: object) => ({ ...item, QUANTITY: Number((item as { QUANTITY: string }).QUANTITY), DISC_AMTT: null });
    return { ...reply, DETAIL: (DETAIL as object[]).map(asNumbers) };
  });
  await choose('PO_NUMBER', 'WGT_OPEN_ORDERS', 'PO-301', { RELATIONSHIP_ID: 'R1', BUYER_ID: 'CEDAR', CURRENCY: 'EUR' });
  // The field itself writes the order into the form only after its rules have begun.
  screen.type({ PO_NUMBER: 'PO-301' });
  await holds({ GROSS_INVOICE_AMOUNT: '4652.50', PO_NUMBER: 'PO-301' });
});
test('chosen orders bring their items also where the bank’s list has only their numbers', async () => {
  await beginIn('EUR');
  // The orders lose `WCH_PO_NO` here but keep `PO_NUMBER`. The total at the end shows that the
  // form still found the items of the chosen order.
  answers('GET_POGRID_DTLS', ({ DETAIL }) => ({ DETAIL: (DETAIL as object[]).map((order) => ({ ...order, WCH_PO_NO: undefined })) }));
  click('PO_LOOKUP');
  await shows('CONT_RECPAY_PO_LKUP');
  const { orders, chosen } = screen.form.additionalConfig;
  // The row is taken from the form's own list and put into the form's own collection of chosen
  // orders, as a tick in the list would do. A row loaded separately would be another object.
  chosen.add(orders.find(({ PO_NUMBER }: Record<string, string>) => PO_NUMBER === 'PO-301'));
  screen.press('SUBMIT');
  await shows(newInvoice.container);
  await holds({ GROSS_INVOICE_AMOUNT: '4652.50', PO_NUMBER: 'PO-301' });
});
test('an order’s items that come late don’t get into an invoice whose currency has changed meanwhile', async () => {
  await beginIn('EUR');
  await choose('PO_NUMBER', 'WGT_OPEN_ORDERS', 'PO-301', { RELATIONSHIP_ID: 'R1', BUYER_ID: 'CEDAR', CURRENCY: 'EUR' });
  // The currency changes straight after the order is chosen, with no wait between them, so the
  // order's items are still on their way.
  screen.type({ INV_CURR: 'KWD' });
  // The answers have to be in before the check. An empty invoice would also pass while the items
  // are still under way, and the test would prove nothing. The total then has three places, since
  // the currency is now KWD.
  await answered(screen.form);
  await holds({ GROSS_INVOICE_AMOUNT: '0.000', PO_NUMBER: '' });
});
test('choosing another buyer removes the items that the first one has ordered', async () => {
  await beginIn('EUR');
  await choose('PO_NUMBER', 'WGT_OPEN_ORDERS', 'PO-301', { RELATIONSHIP_ID: 'R1', BUYER_ID: 'CEDAR', CURRENCY: 'EUR' });
  await holds({ PO_NUMBER: 'PO-301', GROSS_INVOICE_AMOUNT: '4652.50' });
  // The same buyer is chosen once more to show that this alone removes nothing. Only a different
  // `BUYER_ID` may empty the order and its items.
  await choose('BUYER_NAME', 'WGT_COUNTERPARTIES', 'CEDAR', { RELATIONSHIP_ID: 'R1' });
  await holds({ PO_NUMBER: 'PO-301' });
  // The row is made up and handed to the form directly, as this test needs a buyer other than the
  // one it has found in the list.
  screen.form.handlerEvent('vyrafterselect', 'BUYER_NAME', { BUYER_NAME: 'Another', BUYER_ID: 'OTHER' });
  await holds({ PO_NUMBER: '', GROSS_INVOICE_AMOUNT: '0.00' });
});
test('an item that is typed in place of one from the catalogue has the invoice’s currency, and no tax of the other', async () => {
  await beginIn('KWD');
  click('GRID_AWPO_ADD');
  await shows('CON_RECPAY_AMD_INV_ADDITEM');
  const catalogue = { RELATIONSHIP_ID: 'R1', CURRENCY: 'KWD' };
  // The tax is typed before there is an item. It stays when the first item is chosen, but goes as
  // soon as a second one takes that item's place, because it was meant for the first.
  screen.type({ TAX_AMT: '0.125' });
  await choose('ITEM_CODE', 'WGT_CATALOGUE', 'SAL-1', catalogue);
  await holds({ TAX_AMT: '0.125' });
  await choose('ITEM_CODE', 'WGT_CATALOGUE', 'PRW-5', catalogue);
  await holds({ TAX_AMT: '' });
  screen.form.handlerEvent('vyrclearlookup', 'ITEM_CODE', '');
  screen.type({ ITEM_CODE_TXT: 'OWN', ITEM_DESCRIPTION: 'Own', UNIT_PRICE: '1.235', QUANTITY: '3', TAX_AMT: '0.125' });
  // Three at 1.235 make 3.705. The tax of 0.125 isn't in the item's total but is added in the
  // invoice, which gives 3.830 there.
  await holds({ CURRENCY_ITEM: 'KWD', TOTAL_AMOUNT: '3.705' });
  screen.press('ADD');
  await shows(newInvoice.container);
  await holds({ INVOICE_AMOUNT: '3.830' });
});
/**
 * Finds a row by any of its values, so a document's number or an account's nickname will do. Gives
 * `undefined` if the list has no such row, although its type doesn't say so.
 */
const row = async (widget: string, number: string, of = phone) =>
  (await rows(widget, of)).find((each) => Object.values(each).includes(number))!;
const open = async (menuId: string, widget: string, number: string): Promise<void> => {
  const data = await row(widget, number);
  // A test fails here if the list wouldn't offer this entry for the row as it is now. Tests that
  // need an outdated row run the handler directly and so get around this check.
  expect(offered(widget, data)).toContain(menuId);
  VMHR.executeHandler(menuId, { menuId, record: { data } });
};
const balance = async (name: string, of = phone) =>
  (await rows('WGT_OWN_ACCOUNTS', of)).find(({ ACCO_NAME }) => ACCO_NAME === name)!.CURR_AVAIL_BAL_AMT;

// HF-1001 costs 2428.90, or 2380.32 with two percent off (2428.90 − 48.58). The discount is given
// only for paying everything at once, so a part of 1000 leaves 1428.90 and not 1380.32. HF-0990
// costs 883.00 with its penalty, so 870 leaves 13.00 open. Rows without an eighth value leave
// `typedIn` undefined, and the amount is then typed without naming a currency.
test.each([
  ['all, with its discount', 'HF-1001', '2380.32', 'EUR', '2380.32', '0.00', 'Paid'],
  ['a part', 'HF-1001', '1000', 'EUR', '1000.00', '1428.90', 'Part paid'],
  ['part of its penalty', 'HF-0990', '870', 'EUR', '870.00', '13.00', 'Part paid'],
  ['all and its penalty', 'HF-0990', '883.00', 'EUR', '883.00', '0.00', 'Paid'],
  ['dinars from an account in euro', 'HF-1002', '1243.778', 'EUR', '3729.47', '0.000', 'Paid'],
  ['dinars, typed in euro', 'HF-1002', '3729.47', 'EUR', '3729.47', '0.000', 'Paid', 'EUR'],
  ['yen from yen', 'HF-1003', '173100', 'JPY', '173100', '0', 'Paid'],
])('a buyer pays %s', async (_, number, amount, currency, leaves, toPay, status, typedIn?: string) => {
  phone = await logIn('AMIRA');
  // The only account in a currency may come without a list around it.
  answers('GET_PAYINV_ACC_VALUE', ({ DETAIL, ...reply }) => {
    const accounts = (DETAIL as { DETAIL: object[] }).DETAIL;
    return { ...reply, DETAIL: { DETAIL: accounts.length > 1 ? accounts : accounts[0] } };
  });
  await open('RECPAY_PAY_INVOICE', 'WGT_PAY_INV_EIPPRP', number);
  await shows(payInvoice.container);
  await holds({ PAYMENT_DATE: expect.any(String) });
  screen.type({ PAY_MODE: 'Online' });
  screen.type({ PAYON_MODE: 'AC' });
  await choose('PAYMENT_CCY_LKUP', 'WGT_INVOICE_CURRENCIES', currency);
  await holds({ PAYMENT_D_CCY: currency });
  // The balance is looked up by the account's name, while the form takes its number. The two
  // tables must name the same account for each currency, or the last check would compare the wrong
  // balance.
  const account = { EUR: 'Tax reserve', JPY: 'Machinery imports' }[currency]!;
  screen.type({ SEL_DEBIT_ACC_NO: { EUR: '001204829077', JPY: '001204826149' }[currency]! });
  const before = Number(await balance(account));
  // An amount that is far too high is tried first. The message has to be answered before the right
  // amount can be typed and sent, and the refused attempt must leave no trace: only one payment is
  // counted below.
  await payAmount(paysInvoice, screen.form, '9999999', typedIn);
  screen.press('SUBMIT');
  await says('more than is to pay');
  screen.answer('okHandler');
  await payAmount(paysInvoice, screen.form, amount, typedIn);
  await holds({ INPUT_DEBIT_AMOUNT: leaves });
  screen.press('SUBMIT');
  await signed();
  // Before the approval, the payment shows only as one that waits. The amount left and the status
  // change after it, and then for the buyer and the seller alike.
  expect((await row('WGT_PAY_INV_EIPPRP', number)).PAYINVOICE_COUNT).toBe('1');
  expect(await approve('KARIM')).toBeUndefined();
  expect(await row('WGT_PAY_INV_EIPPRP', number)).toMatchObject({ OUT_STANDING_AMT: toPay, STATUS: status });
  expect(await row('WGT_REC_INV_EIPPRP', number, await as('BEN'))).toMatchObject({ OUT_STANDING_AMT: toPay, STATUS: status });
  // Both sides are rounded to two places, because a difference of two numbers such as 2380.32 can
  // be off by a tiny fraction, and because yen come without any places.
  expect((before - Number(await balance(account))).toFixed(2)).toBe(Number(leaves).toFixed(2));
});

const day = 24 * 60 * 60 * 1000;
/** The bank's first working day in so many days or later. */
const openDay = (days: number): string =>
  [0, 1, 2, 3, 4, 5].map((more) => dateText(new Date(Date.now() + (days + more) * day))).find(isPaymentDay)!;
// The numbers are the days until the payment is due to leave, the amount, the days until approval
// and the days until the balance is read. An amount of 100 euros costs 108.50 dollars, at 1.085.
// In the last row, 2380.32 is the sum with its discount: after twelve days it no longer pays the
// invoice in full, so nothing may leave the account.
test.each([
  ['for another day, it leaves on that day', 6, '100', 0, 7, undefined, 108.5],
  ['in time, but approved late, it leaves at once', 0, '100', 7, 7, undefined, 108.5],
  ['with a discount that has ended by the approval, it must be made anew', 0, '2380.32', 12, 12, 'PRICE_CHANGED', 0],
])('a payment %s', async (_, on, amount, approvedAfter, seenAfter, outcome, leaves) => {
  phone = await logIn('AMIRA');
  await open('RECPAY_PAY_INVOICE', 'WGT_PAY_INV_EIPPRP', 'HF-1001');
  await shows(payInvoice.container);
  await holds({ PAYMENT_DATE: expect.any(String) });
  screen.type({ PAYMENT_DATE: openDay(on), PAY_MODE: 'Online' });
  screen.type({ PAYON_MODE: 'AC' });
  await choose('PAYMENT_CCY_LKUP', 'WGT_INVOICE_CURRENCIES', 'USD');
  screen.type({ SEL_DEBIT_ACC_NO: '001204827730' });
  await payAmount(paysInvoice, screen.form, amount);
  await submit();
  const before = Number(await balance('Payroll'));
  const began = Date.now();
  // Only `Date` is replaced. Timers stay real, so that whatever waits for an answer or a window
  // goes on working while the days jump.
  vi.useFakeTimers({ toFake: ['Date'], now: began + approvedAfter * day });
  expect(await approve('KARIM')).toBe(outcome);
  // For a payment on a later day, approval alone moves no money. The rows without such a day skip
  // this check, since there the money leaves at once.
  if (on) expect(before - Number(await balance('Payroll', await as('AMIRA')))).toBe(0);
  // `openDay` may have moved the payment by up to five days, so the same five are added here. In
  // the first row, the payment leaves on day 11 at the latest, and the balance is read on day 12.
  vi.setSystemTime(began + (seenAfter + 5) * day);
  expect(before - Number(await balance('Payroll', await as('AMIRA')))).toBe(leaves);
});

/**
 * Tests above use this constant, too. That works because their bodies run only after the whole
 * module has been loaded.
 */
const submit = async (): Promise<void> => {
  screen.press('SUBMIT');
  await signed();
};
/** The user signs, the bank refuses, and the form is there again. */
async function refused(reason: string): Promise<void> {
  screen.press('SUBMIT');
  await shows('PRE_CONFIRM_WIN');
  screen.type({ PARAM2: '123456' });
  screen.press('CONFIRM_PRECONFIRM');
  await says(reason);
  screen.answer('okHandler');
  // Only presses the button and doesn't wait for the form. A test that goes on typing has to wait
  // for its container first.
  screen.press('BACK_PRECONFIRM');
}
/** Goes back from the summary: everything stands there as it was typed, also after the bank's answers would have come. */
async function thinksAgain(container: string): Promise<void> {
  screen.press('SUBMIT');
  await shows('PRE_CONFIRM_WIN');
  screen.press('BACK_PRECONFIRM');
  await shows(container);
  // The wait has a fixed length because an answer that wrongly overwrites the form gives no sign
  // to wait for. The values themselves are compared by the caller afterwards.
  await new Promise((done) => setTimeout(done, 100));
}
test('a seller settles with a cheque, and the bank collects the rest under a mandate', async () => {
  const settle = async (values: Record<string, string>, amount: string) => {
    await open('RECPAY_REC_PAY_INVOICE', 'WGT_REC_INV_EIPPRP', 'HF-0995');
    await shows(settleInvoice.container);
    await holds({ PAYMENT_DATE: expect.any(String) });
    // The fields are typed one by one in the order in which the caller wrote them. The way of
    // paying comes first, and what belongs to it, such as the mandate, follows.
    for (const [field, value] of Object.entries(values)) screen.type({ [field]: value });
    await payAmount(settlesInvoice, screen.form, amount);
  };
  // One cent more than the cheque has left. With 500 it is accepted, and 1072.50 − 500 leaves the
  // 572.50 that the bank then collects.
  await settle({ PAY_MODE: 'Offline', PAYMENT_MODE: 'X' }, '500.01');
  await choose('PAY_REF_CHQ_LKUP', 'WGT_PAYMENT_MEANS', 'CQ-88120', { PAY_TYPE: 'X', SUPPLIER_ID: 'HARBOUR', BUYER_ID: 'CEDAR' });
  await holds({ CHQ_NO: 'CHQ-7001', PAYMENT_REF_NO: 'CQ-88120' });
  screen.press('SUBMIT');
  await says('Not enough is left');
  screen.answer('okHandler');
  await payAmount(settlesInvoice, screen.form, '500');
  await submit();
  expect(await approve('DANA')).toBeUndefined();
  expect((await row('WGT_REC_INV_EIPPRP', 'HF-0995')).OUT_STANDING_AMT).toBe('572.50');
  await settle({ PAY_MODE: 'Online', PAYON_MODE: 'DM', DEBIT_UMR: 'M-2' }, '572.5');
  await refused('no mandate');
  await shows(settleInvoice.container);
  screen.type({ DEBIT_UMR: 'M-1' });
  // Read after the refused attempt and before the one that works, so the difference at the end is
  // that of a single collection. It is the buyer's account, although the seller signs.
  const before = Number(await balance('Operating account', await as('AMIRA')));
  await submit();
  expect((await rows('WGT_ACTSUM_PENDAUTH', await as('DANA')))[0]).toMatchObject({ TXN_FROM: 'Cedar Trading', TXN_TO: 'HF-0995' });
  expect(await approve('DANA')).toBeUndefined();
  expect(await row('WGT_REC_INV_EIPPRP', 'HF-0995')).toMatchObject({ STATUS: 'Paid', OUT_STANDING_AMT: '0.00' });
  expect(before - Number(await balance('Operating account', await as('AMIRA')))).toBe(572.5);
  expect((await rows('WGT_NOTIFY', await as('AMIRA')))[0].MSG_TITLE).toMatch(/^Harbour Foods collects 572.50 EUR on .* for HF-0995$/);
});

/** An order of Cedar's for Harbour, as yet without items. */
async function beginOrder(): Promise<void> {
  // From here on, the shared session is the buyer's, so the lists that a test reads after
  // `beginOrder` are those of AMIRA unless it names someone else.
  phone = await logIn('AMIRA');
  await openForm(newOrder);
  await shows(newOrder.container);
  await holds({ PO_DATE: expect.any(String) });
  screen.type({ RELATIONSHIP_ID: 'R1' });
  await choose('SUPPLIER_NAME', 'WGT_COUNTERPARTIES', 'HARBOUR', { RELATIONSHIP_ID: 'R1' });
}

test('an order is written, changed, accepted and becomes an invoice', async () => {
  await beginOrder();
  // The completion date is set to the order's own date, which the field must refuse. A later one
  // is typed afterwards.
  screen.type({ PUR_ORD_CCY: 'EUR', PO_NUMBER: 'PO-900', PO_COMPLETION_DATE: screen.form.getModelData().PO_DATE });
  expect(screen.field('PO_COMPLETION_DATE')?.message).toMatch(/completed/);
  screen.type({ PO_COMPLETION_DATE: '01/12/2030' });
  const add = async (code: string, quantity: string) => {
    click('purchaseaddItem');
    // Waits for a field and not for a container, so this helper serves both the new order and the
    // changed one.
    await vi.waitFor(() => expect(screen.field('QUANTITY')).toBeDefined());
    await choose('ITEM_CODE', 'WGT_CATALOGUE', code, { RELATIONSHIP_ID: 'R1', CURRENCY: 'EUR' });
    screen.type({ QUANTITY: quantity });
    screen.press('ADD');
  };
  await add('ICE-2', '1001');
  await shows(newOrder.container);
  await holds({ ORDER_AMOUNT: '125.13' });
  screen.uploads('DOCUMENT_UPLOAD1').add(new File(['where to'], 'ramp.png'));
  await submit();
  expect(await approve('KARIM')).toBeUndefined();
  expect(await row('WGT_REC_PUR_EIPPRP', 'PO-900', await as('BEN'))).toMatchObject({ DOCUMENTS: [{ FILE_NAME: 'ramp.png' }] });

  await open('AMEND_PO_VIEW', 'WGT_PAY_PUR_EIPPRP', 'PO-900');
  await shows(amendedOrder.container);
  await holds({ ORDER_AMOUNT: '125.13', PO_NUMBER: 'PO-900' });
  await add('SAL-1', '10');
  await shows(amendedOrder.container);
  await thinksAgain(amendedOrder.container);
  // The first item's 125.13 and ten of the second at 11.35 make 238.63. The sum must still be
  // there after going to the summary and back, and after the wait in `thinksAgain`.
  await holds({ ORDER_AMOUNT: '238.63' });
  await submit();
  // While the change waits for approval, the buyer's list counts it. The new total is read from
  // the list only after KARIM has agreed.
  expect((await row('WGT_PAY_PUR_EIPPRP', 'PO-900')).AMENDPO_COUNT).toBe('1');
  expect(await approve('KARIM')).toBeUndefined();
  expect((await row('WGT_PAY_PUR_EIPPRP', 'PO-900')).TOTAL_PO_AMOUNT).toBe('238.63');
});

test('an order that is made from a template is a new one, and the template stays', async () => {
  await beginOrder();
  screen.type({ PUR_ORD_CCY: 'EUR', PO_NUMBER: 'PO-900', PO_COMPLETION_DATE: '01/12/2030' });
  click('purchaseaddItem');
  await shows('CON_RP_PO_ADDITEM');
  await choose('ITEM_CODE', 'WGT_CATALOGUE', 'SAL-1', { RELATIONSHIP_ID: 'R1', CURRENCY: 'EUR' });
  screen.type({ QUANTITY: '10' });
  screen.press('ADD');
  await shows(newOrder.container);
  screen.press('SAVE_TEMP');
  await shows('CONT_PAYMNT_TEMPLATE');
  screen.type({ INPUT_TMPLT_NAME: 'Salmon', INPUT_TMPLT_DESCPTN: 'Each week' });
  screen.press('SAVE_TEMP');
  await shows('CONTAINER_VYR_CONFIRM');
  VMHR.executeHandler('ORDER_AGAIN', { menuId: 'ORDER_AGAIN', record: { data: await row('WGT_ORDER_TEMPLATES', 'Salmon') } });
  await shows(newOrder.container);
  await holds({ ORDER_AMOUNT: '113.50', PO_DATE: expect.any(String) });
  // The items come from the template, but the order's number doesn't: it must be typed anew,
  // because each order needs its own.
  expect(screen.form.getModelData().PO_NUMBER).toBeFalsy();
  screen.type({ PO_NUMBER: 'PO-901' });
  await submit();
  expect(await rows('WGT_ORDER_TEMPLATES')).toHaveLength(1);
});

test('the items of an accepted order become those of an invoice, which its seller may change until the buyer decides', async () => {
  await open('ACCEPT_REJ_VIEW', 'WGT_REC_PUR_EIPPRP', 'PO-302');
  await shows(acceptOrder.container);
  // Submitted on purpose without a decision, to show that the form asks for one at the field
  // before anything is signed.
  screen.press('SUBMIT');
  await vi.waitFor(() => expect(screen.field('ACTION_TYPE')?.message).toMatch(/Accept or reject/));
  screen.type({ ACTION_TYPE: 'A' });
  await submit();
  expect(await approve('DANA')).toBeUndefined();

  await openForm(newInvoice);
  await shows(newInvoice.container);
  // Typing itself is repeated until it succeeds, which saves a separate wait for the field.
  await vi.waitFor(() => screen.type({ RELATIONSHIP_ID: 'R1' }));
  await choose('BUYER_NAME', 'WGT_COUNTERPARTIES', 'CEDAR', { RELATIONSHIP_ID: 'R1' });
  screen.type({
    INV_CURR: 'EUR',
    INVOICE_NUMBER: 'HF-1001',
    INVOICE_DATE: '04/01/2027',
    INVOICE_DUE_DATE: '04/02/2027',
    EARLY_PAY_CHECKBOX: 'Y',
  });
  screen.type({ EARLY_PYMNT_DAYS: '40' });
  await vi.waitFor(() => expect(screen.field('EARLY_PYMNT_DAYS')?.message).toMatch(/1 to 31 days/));
  // The 40 days are refused, and then the box is cleared. The invalid number has to disappear with
  // it, or it would keep the invoice from being sent although no early payment is offered any
  // more.
  screen.type({ EARLY_PAY_CHECKBOX: '' });
  await choose('PO_NUMBER', 'WGT_OPEN_ORDERS', 'PO-302', { RELATIONSHIP_ID: 'R1', CURRENCY: 'EUR' });
  await holds({ PO_NUMBER: 'PO-302', INVOICE_AMOUNT: '1287.00', EARLY_PYMNT_FLAG: 'N', EARLY_PYMNT_DAYS: '' });
  // The number HF-1001 is taken. The form lets it pass, and the bank refuses it only after the
  // signature, so the test returns to the form and corrects it there.
  await refused('this number already');
  await shows(newInvoice.container);
  screen.type({ INVOICE_NUMBER: 'HF-3000' });
  await submit();
  expect(await approve('DANA')).toBeUndefined();

  // Items that are invoiced aren't offered for a second invoice.
  const left = await rows('WGT_OPEN_ORDERS', phone, { RELATIONSHIP_ID: 'R1', CURRENCY: 'EUR' });
  expect(left.map(({ PO_NUMBER }) => PO_NUMBER)).toEqual(['PO-301']);

  await open('RECPAY_AMD_INV_VIEW', 'WGT_REC_INV_EIPPRP', 'HF-3000');
  await shows(amendedInvoice.container);
  await holds({ INVOICE_AMOUNT: '1287.00', PO_NUMBER: 'PO-302' });
  screen.type({ DISCOUNT_MODE_RADIO: 'DISC_AMT' });
  // One cent above the items' sum of 1287.00 is too much for a discount. The 87 that follow leave
  // 1200.00.
  screen.type({ DISC_AMOUNT: '1287.01' });
  expect(screen.field('DISC_AMOUNT')?.message).toMatch(/more than all items/);
  screen.type({ DISC_AMOUNT: '87' });
  await thinksAgain(amendedInvoice.container);
  await holds({ INVOICE_AMOUNT: '1200.00' });
  await submit();
  const [waiting] = await rows('WGT_ACTSUM_PENDAUTH', await as('DANA'));
  expect(waiting).toMatchObject({
    ACTION_DISPVAL: 'Changed invoice HF-3000',
    TXN_MORE: 'To pay: 1,200.00 EUR (before: 1,287.00 EUR) · Discount: 87.00 EUR (before: –)',
  });
  expect(await approve('DANA')).toBeUndefined();

  // This session is only for reading the buyer's lists. No form is opened with it in the rest of
  // the test.
  phone = await as('AMIRA');
  expect(await row('WGT_PAY_INV_EIPPRP', 'HF-3000')).toMatchObject({ INVOICE_AMT: '1200.00', AMENDED_IND: 'Y' });
});

const invoicesOrder = async (INVOICE_NUMBER: string): Promise<void> => {
  await openForm(newInvoice);
  await shows(newInvoice.container);
  await vi.waitFor(() => screen.type({ RELATIONSHIP_ID: 'R1' }));
  await choose('BUYER_NAME', 'WGT_COUNTERPARTIES', 'CEDAR', { RELATIONSHIP_ID: 'R1' });
  screen.type({ INV_CURR: 'EUR', INVOICE_NUMBER, INVOICE_DATE: '04/01/2027', INVOICE_DUE_DATE: '04/02/2027' });
  await choose('PO_NUMBER', 'WGT_OPEN_ORDERS', 'PO-301', { RELATIONSHIP_ID: 'R1', CURRENCY: 'EUR' });
  await holds({ INVOICE_AMOUNT: '4652.50' });
  await submit();
};
const cancelsOrder = async (): Promise<void> => {
  const data = await row('WGT_REC_PUR_EIPPRP', 'PO-301');
  VMHR.executeHandler('CANCEL_PO_MENU', { menuId: 'CANCEL_PO_MENU', record: { data } });
  await shows(cancelOrder.container);
  screen.type({ REMARKS: 'Sold out' });
  await submit();
};
// `approve` takes the latest request, so the second one is granted and the first one refused. If
// the order is invoiced and then cancelled, the cancellation counts, and it is the invoice that
// gets `PRICE_CHANGED`. Two invoices for one order have a code of their own.
test.each([
  ['is invoiced twice', () => invoicesOrder('HF-3001'), () => invoicesOrder('HF-3002'), 'ORDER_INVOICED'],
  ['is invoiced, then cancelled', () => invoicesOrder('HF-3001'), cancelsOrder, 'PRICE_CHANGED'],
  ['is cancelled, then invoiced', cancelsOrder, () => invoicesOrder('HF-3001'), 'PRICE_CHANGED'],
])('an order that %s at the same time: only the request that is approved first counts', async (_, first, second, refusal) => {
  await first();
  await second();
  expect(await approve('DANA')).toBeUndefined();
  expect(await approve('DANA')).toBe(refusal);
});

test('of two people who change the same invoice or order, nobody undoes what the other has done', async () => {
  const invoice = await row('WGT_REC_INV_EIPPRP', 'HF-1004');
  // Runs the menu entry on a row that was read earlier, without asking whether the list would
  // still offer it. This is how a colleague with an older list on the screen is imitated.
  const change = (menuId: string, data: object) => VMHR.executeHandler(menuId, { menuId, record: { data } });
  change('RECPAY_AMD_INV_VIEW', invoice);
  await shows(amendedInvoice.container);
  await holds({ INVOICE_AMOUNT: '14445.61' });
  await submit();
  change('RECPAY_AMD_INV_VIEW', invoice);
  await says('waits for approval already');
  screen.answer('okHandler');
  await becomes('AMIRA');
  // Must be read before DANA approves. The buyer then accepts the invoice as it was before the
  // change, and the bank has to notice.
  const received = await row('WGT_PAY_INV_EIPPRP', 'HF-1004');
  expect(await approve('DANA')).toBeUndefined();
  // The amount hasn't changed, but something else that the buyer has read.
  change('RECPAY_ACC_INV_VIEW', received);
  await shows(acceptInvoice.container);
  screen.type({ INV_ACTION: 'A' });
  await refused('changed since');

  // Kept from before the change to compare with: the row still has the number PO-302, while the
  // form must come up with PO-302-A. The form's data therefore has to come from the bank and not
  // from the row.
  const order = await row('WGT_PAY_PUR_EIPPRP', 'PO-302');
  await open('AMEND_PO_VIEW', 'WGT_PAY_PUR_EIPPRP', 'PO-302');
  await shows(amendedOrder.container);
  await holds({ ORDER_AMOUNT: '1287.00' });
  screen.type({ PO_NUMBER: 'PO-302-A' });
  await submit();
  expect(await approve('KARIM')).toBeUndefined();
  // The list is older than the change. The form shows the changed order, so it may be changed again.
  change('AMEND_PO_VIEW', order);
  await shows(amendedOrder.container);
  await holds({ PO_NUMBER: 'PO-302-A', ORDER_AMOUNT: '1287.00', CHANGES_READ: '1' });
  await submit();
});

test('“Clear” leaves nothing in a changed invoice or a new order of what was typed', async () => {
  await open('RECPAY_AMD_INV_VIEW', 'WGT_REC_INV_EIPPRP', 'HF-1004');
  await shows(amendedInvoice.container);
  await holds({ INVOICE_AMOUNT: '14445.61' });
  screen.type({ TAX_AMOUNT: '1000', EARLY_PAY_CHECKBOX: 'Y' });
  // The total rises by exactly the 1000 typed, so the items themselves carry no tax. After
  // clearing, it must fall back to 14445.61.
  await holds({ INVOICE_AMOUNT: '15445.61' });
  const beginAnew = async () => {
    screen.press('CLEAR');
    // The question comes a moment after the button is pressed, so the answer is tried until there
    // is something to answer.
    await vi.waitFor(() => screen.answer('yesHandler'));
  };
  await beginAnew();
  // The tax is again the sum of the items' taxes, and there are no terms for an early payment.
  await holds({ INVOICE_AMOUNT: '14445.61', TAX_TYPED: '', EARLY_PYMNT_FLAG: 'N' });
  await submit();

  await becomes('AMIRA');
  await openForm(newOrder);
  await shows(newOrder.container);
  // This pattern asks for at least one character, whereas `expect.any(String)` would also accept
  // an empty text. The date is kept below for comparison, so it must be filled in by now.
  await holds({ PO_DATE: expect.stringMatching(/./) });
  const { PO_DATE, BUYER_ID } = screen.form.getModelData();
  screen.type({ PO_NUMBER: 'PO-900' });
  await beginAnew();
  await holds({ PO_NUMBER: '', PO_DATE, BUYER_ID });
});

test('a presented order is sent once its list is complete, and changed under another free number', async () => {
  phone = await logIn('AMIRA');
  await openForm(presentedOrder);
  await shows(presentedOrder.container);
  await holds({ EIP_PO_DATE: expect.any(String) });
  screen.type({ EIP_RELATIONSHIP_ID: 'E1' });
  screen.type({ EIP_SELECT_CURRENCY: 'EUR', EIP_PO_NUMBER: 'PO-950', EIP_PO_COMPLETION_DATE: '01/12/2030' });
  click('purchaseaddItem');
  await shows('CON_EIP_PO_ADDITEM');
  await choose('EIP_ITEM_CODE', 'WGT_CATALOGUE', 'TUN-3', { RELATIONSHIP_ID: 'E1', CURRENCY: 'EUR' });
  // One more than the most that may be ordered of this item, to see the range named in the
  // message. Two of them then make 36.80.
  screen.type({ EIP_QUANTITY: '2001' });
  expect(screen.field('EIP_QUANTITY')?.message).toBe('Enter a quantity from 1 to 2000.');
  screen.type({ EIP_QUANTITY: '2' });
  screen.press('ADD');
  await shows(presentedOrder.container);
  screen.press('SUBMIT');
  await says('list of items is complete');
  screen.answer('okHandler');
  click('purchaseOrderFinishOrderItem');
  await submit();
  expect((await rows('WGT_ACTSUM_PENDAUTH', await as('KARIM')))[0]).toMatchObject({ TXN_TO: 'Harbour Foods', TXN_AMOUNT: '36.80' });
  expect(await approve('KARIM')).toBeUndefined();

  await open('EIP_AMEND_PO', 'WGT_EIP_OWN_ORDERS', 'PO-950');
  await shows(amendedPresentedOrder.container);
  await holds({ ORDER_AMOUNT: '36.80' });
  // A changed order needs its list marked as complete again before it can be sent, just like a new
  // one.
  click('purchaseOrderFinishOrderItem');
  // PO-801 is taken. Unlike the invoice's number above, this one is refused at the field itself,
  // before the signature.
  screen.type({ PO_NUMBER: 'PO-801', PO_COMPL_DATE: '02/12/2030' });
  screen.press('SUBMIT');
  await vi.waitFor(() => expect(screen.field('PO_NUMBER')?.message).toMatch(/number already/));
  screen.type({ PO_NUMBER: 'PO-951' });
  await submit();
  expect(await approve('KARIM')).toBeUndefined();
  await becomes('BEN');
  await open('EIP_CNR_PO_AMEND', 'WGT_SEL_PURCHASE_ORDER', 'PO-951');
  await shows('CONTAINER_EIP_PO_AMEND');
  await holds({ EIP_AMD_FRM_VAL: '01/12/2030', EIP_AMD_TO_VAL: '02/12/2030' });
});

test('a buyer takes back an order until the seller has accepted it', async () => {
  phone = await logIn('AMIRA');
  await open('CANCEL_OWN_PO', 'WGT_PAY_PUR_EIPPRP', 'PO-302');
  await shows(cancelOrder.container);
  await holds({ OTHER_PARTY: 'Harbour Foods', TOT_AMT_PO: '1287.00' });
  screen.type({ REMARKS: 'Ordered twice' });
  await submit();
  // The seller logs in before the approval, but the list is read after it, so the seller sees the
  // cancelled order without a new login.
  const seller = await as('BEN');
  expect(await approve('KARIM')).toBeUndefined();
  expect(await row('WGT_REC_PUR_EIPPRP', 'PO-302', seller)).toMatchObject({ STATUS: 'Cancelled' });
  const accepted = await row('WGT_PAY_PUR_EIPPRP', 'PO-301');
  expect(offered('WGT_PAY_PUR_EIPPRP', accepted)).not.toContain('CANCEL_OWN_PO');
});

test('whoever approves that an invoice is accepted reads by when it is to be paid', async () => {
  phone = await logIn('AMIRA');
  await open('RECPAY_ACC_INV_VIEW', 'WGT_PAY_INV_EIPPRP', 'HF-1004');
  await shows(acceptInvoice.container);
  screen.type({ INV_ACTION: 'A' });
  await submit();
  const [waiting] = await rows('WGT_ACTSUM_PENDAUTH', await as('KARIM'));
  expect(waiting.TXN_MORE).toMatch(/^HF-1004 · Decision: Accept · due on \d+ \w+ \d+$/);
  const { DETAIL } = await phone.ask('GET_TXN', { INPUT_REFERENCE_NO: waiting.TXN_REF_NUM });
  expect(DETAIL.RECORD).toMatchObject([{ INVOICE_NUMBER: 'HF-1004', BUYER_CODE: 'I-CEDAR', SUPPLIER_CODE: 'I-HARBOUR' }]);
});

test('a rejection needs its reason, and the other company reads it', async () => {
  phone = await logIn('AMIRA');
  await open('EIP_ACC_REJ_INV', 'WGT_EIPP_INVOICE_SUMM', 'EM-502');
  await shows(acceptPresented.container);
  // The decision goes from accepting to rejecting. The reason must be demanded for the choice that
  // stands at the end.
  screen.type({ INV_ACTION: 'A' });
  screen.type({ INV_ACTION: 'R' });
  screen.press('SUBMIT');
  await vi.waitFor(() => expect(screen.field('REJECT_REASON')?.message).toMatch(/why/));
  screen.type({ REJECT_REASON: 'Not ordered', REJECT_REMARKS: 'See our mail' });
  await submit();
  expect(await approve('KARIM')).toBeUndefined();
  await open('EIP_VW_REJ_REASN', 'WGT_EIPP_INVOICE_SUMM', 'EM-502');
  await shows('CONTAINER_EIP_VIEW_REJECT');
  await holds({ EIP_REASN_REJ: 'Not ordered', EIP_RMKS_REJ: 'See our mail' });
  phone = await as('BEN');
  expect(await row('WGT_EIP_OWN_INVOICES', 'EM-502')).toMatchObject({ REJECT_REASON: 'Not ordered', REJECT_REMARKS: 'See our mail' });
});

test('several invoices of one seller are paid together; single items only of one', async () => {
  phone = await logIn('AMIRA');
  const both = [await row('WGT_EIPP_INVOICE_SUMM', 'EM-501'), await row('WGT_EIPP_INVOICE_SUMM', 'EM-503')];
  const list = { refresh: vi.fn() };
  // The handler is called with the list as its `this`, because it reloads that list after the
  // payment. The mock stands in for it, so the reload can be checked.
  const press = (id: string, chosen: object[]) =>
    (VWEH.getHandler('WGT_EIPP_INVOICE_SUMM', 'bbuttonclick') as (...args: unknown[]) => void).call(list, id, chosen);
  press('EIP_INV_PAY', [...both, await row('WGT_EIPP_INVOICE_SUMM', 'EM-502')]);
  await says('with all of them');
  screen.answer('okHandler');
  press('EIP_INV_PAY', [both[0], { ...both[1], SELLER_NAME: 'Another seller in the same programme' }]);
  await says('of one company');
  screen.answer('okHandler');
  // One of them was chosen a second time after its row had changed.
  press('EIP_INV_PAY', [{ ...both[0], PAID_AMT: '1.00' }, ...both]);
  await shows(payPresented.container);
  screen.type({ EIP_PAYMENT_MODE: 'AT' });
  await choose('EIP_SEL_DEBIT_ACC_NO', 'WGT_OWN_ACCOUNTS', 'Payroll');
  await holds({ PAY_AMT_INV: '1600.00', INPUT_DEBIT_AMOUNT: '1736.00' });
  expect(screen.field('ITEMWISE_PAYMENT')?.hidden).toBe(true);
  await submit();
  // The list is loaded again: otherwise they would still look unpaid.
  expect(list.refresh).toHaveBeenCalled();
  expect(await approve('KARIM')).toBeUndefined();
  for (const number of ['EM-501', 'EM-503']) expect((await row('WGT_EIPP_INVOICE_SUMM', number)).STATUS).toBe('Paid');
});

test('of several invoices, one that a colleague has paid meanwhile leaves the others to be paid', async () => {
  phone = await logIn('AMIRA');
  const chosen = [await row('WGT_EIPP_INVOICE_SUMM', 'EM-501'), await row('WGT_EIPP_INVOICE_SUMM', 'EM-503')];
  // EM-503 is paid alone in the first round. The second round hands over both rows as they were
  // before that, so the form must find out by itself that only the 1324.00 of EM-501 are left. The
  // rows are copied into a new array each time, because `as const` makes these lists read-only.
  for (const [each, PAY_AMT_INV] of [
    [chosen.slice(1), '276.00'],
    [chosen, '1324.00'],
  ] as const) {
    (VWEH.getHandler('WGT_EIPP_INVOICE_SUMM', 'bbuttonclick') as (...args: unknown[]) => void)('EIP_INV_PAY', [...each]);
    await shows(payPresented.container);
    await holds({ PAY_AMT_INV });
    screen.type({ EIP_PAYMENT_MODE: 'AT' });
    await choose('EIP_SEL_DEBIT_ACC_NO', 'WGT_OWN_ACCOUNTS', 'Tax reserve');
    await holds({ INPUT_DEBIT_AMOUNT: PAY_AMT_INV });
    await submit();
    expect(await approve('KARIM')).toBeUndefined();
  }
  expect(await row('WGT_EIPP_INVOICE_SUMM', 'EM-501')).toMatchObject({ STATUS: 'Paid' });
});

test('an invoice with an amount that can’t be paid isn’t kept as a draft, which would come back with the whole invoice', async () => {
  phone = await logIn('AMIRA');
  await open('EIP_INV_PAY', 'WGT_EIPP_INVOICE_SUMM', 'EM-501');
  await shows(payPresented.container);
  await holds({ PAY_AMT_INV: '1324.00' });
  screen.type({ EIP_PAYMENT_MODE: 'OT' });
  // A point for thousands and a comma for cents can't be read as a number here. The message has to
  // name the invoice, since the amount belongs to one of possibly several.
  await payAmount(presented, screen.form, '1.000,00');
  screen.press('SAVE_AS_DRAFT');
  await says('EM-501: This is no valid number.');
});

test('a rejected invoice or order opens in its own form to be corrected, with its items', async () => {
  phone = await logIn('AMIRA');
  await open('RECPAY_PAY_INVOICE', 'WGT_PAY_INV_EIPPRP', 'HF-1001');
  await shows(payInvoice.container);
  await holds({ PAYMENT_DATE: expect.any(String) });
  screen.type({ PAY_MODE: 'Online' });
  screen.type({ PAYON_MODE: 'AC' });
  await holds({ PAYMENT_D_CCY: 'EUR' });
  screen.type({ SEL_DEBIT_ACC_NO: '001204829077' });
  await payAmount(paysInvoice, screen.form, '10');
  await submit();
  // KARIM sends the payment back instead of approving it. It then appears in the list of rejected
  // transactions, from which the form is opened again.
  expect(await approve('KARIM', 'REJECT_TXN')).toBeUndefined();
  const [rejected] = await rows('WGT_ACTSUM_REJTRAN');
  await openForm(openingSaved(payInvoice, 'edit'), rejected);
  await shows(payInvoice.container);
  await holds({ PAY_AMT_INV: '10.00', INPUT_DEBIT_AMOUNT: '10.00', PAYON_MODE: 'AC' });
  // The old amount of 10 has to be replaceable: the corrected payment covers the whole invoice
  // with its discount, so the invoice ends as paid.
  await payAmount(paysInvoice, screen.form, '2380.32');
  await submit();
  expect(await approve('KARIM')).toBeUndefined();
  expect((await row('WGT_PAY_INV_EIPPRP', 'HF-1001')).STATUS).toBe('Paid');
});

test('a decision that was sent back can be sent again', async () => {
  phone = await logIn('AMIRA');
  await open('RECPAY_ACC_INV_VIEW', 'WGT_PAY_INV_EIPPRP', 'HF-1004');
  await shows(acceptInvoice.container);
  screen.type({ INV_ACTION: 'A' });
  await submit();
  expect(await approve('KARIM', 'REJECT_TXN')).toBeUndefined();
  await openForm(openingSaved(acceptInvoice, 'edit'), (await rows('WGT_ACTSUM_REJTRAN'))[0]);
  await shows(acceptInvoice.container);
  await holds({ INV_ACTION: 'A' });
  await submit();
  expect(await approve('KARIM')).toBeUndefined();
  expect((await row('WGT_PAY_INV_EIPPRP', 'HF-1004')).STATUS).toBe('Accepted');
});

test('a virtual account is registered, also where the bank doesn’t name the companies, then paid into', async () => {
  phone = await logIn('AMIRA');
  // The bank refuses to name the companies, so the seller's name is typed by hand below.
  answers('CREATE_INIT_ACTION', () => ({ success: 'false' }));
  // The bank's button need not name the function under which it takes such payments.
  answers('GET_FORM_CONTAINER_METADATA', (reply) =>
    JSON.parse(JSON.stringify(reply).replaceAll('"FUNCTION_CODE":"EIPPAYDOC"', '"FUNCTION_CODE":""')),
  );
  await openForm(registerVirtual);
  await shows(registerVirtual.container);
  screen.press('SUBMIT');
  await says('Enter the number first.');
  screen.answer('okHandler');
  screen.type({ VIRTUAL_ACNT_NO: '900245000999', VR_NICK_NAME: 'Ice', AUTHENTICATION_NO: 'A1', VR_SUPPLIER_NAME: 'Harbour Foods' });
  screen.press('SUBMIT');
  // Registering has its own summary and its own window for the signature. That is why `submit`,
  // which waits for other windows, can't be used here.
  await shows('CONT_EIP_REG_VIR_CONF');
  screen.press('CONFIRM');
  await shows('REAUTH_FORM_CONT');
  screen.type({ PARAM2: '123456' });
  screen.press('SUBMIT_REAUTH');
  await shows('CONTAINER_VYR_CONFIRM');
  expect(await approve('KARIM')).toBeUndefined();
  VMHR.executeHandler('EIP_PAY_VIRTUAL', { menuId: 'EIP_PAY_VIRTUAL', record: { data: await row('WGT_EIP_VIRTUAL_ACNT', 'Ice') } });
  await shows(payVirtual.container);
  await choose('PAYMENT_CURRENCY', 'WGT_INVOICE_CURRENCIES', 'EUR');
  await choose('ACCOUNT_SELECTION', 'WGT_OWN_ACCOUNTS', 'Payroll');
  screen.type({ PAYMENT_AMOUNT: '100' });
  await holds({ INPUT_DEBIT_AMOUNT: '108.50' });
  await submit();
  expect(await approve('KARIM')).toBeUndefined();
});

test.each([
  ['CANCEL_INVOICE_VIEW_RECPAY', 'HF-1004', cancelInvoice, 'Cancelled'],
  ['INVOICE_DEBIT_WRTE_OFF', 'HF-0990', writeOff, 'Written off'],
])('a seller cancels an invoice or writes it off: %s', async (menuId, number, form, STATUS) => {
  await open(menuId, 'WGT_REC_INV_EIPPRP', number);
  await shows(form.container);
  screen.type({ REMARKS: 'Agreed' });
  await submit();
  expect(await approve('DANA')).toBeUndefined();
  expect(await row('WGT_PAY_INV_EIPPRP', number, await as('AMIRA'))).toMatchObject({ STATUS, OUT_STANDING_AMT: '0.00' });
});

/** Another user logs in. */
const becomes = async (user: string): Promise<void> => void (phone['cookie'] = (await as(user))['cookie']);
/**
 * Fills in a payment of 10 by cheque but doesn't send it. The caller may still change the amount,
 * and has to submit it.
 */
const pays = async (): Promise<void> => {
  await open('RECPAY_PAY_INVOICE', 'WGT_PAY_INV_EIPPRP', 'HF-0995');
  await shows(payInvoice.container);
  await holds({ PAYMENT_DATE: expect.any(String) });
  screen.type({ PAY_MODE: 'Offline', PAYMENT_MODE: 'X' });
  await choose('PAY_REF_CHQ_LKUP', 'WGT_PAYMENT_MEANS', 'CQ-88120', { PAY_TYPE: 'X', SUPPLIER_ID: 'HARBOUR', BUYER_ID: 'CEDAR' });
  await payAmount(paysInvoice, screen.form, '10');
};
/**
 * Like `pays`, this stops before sending. The tax of 1000 raises the invoice from 14445.61 to
 * 15445.61, a change that someone who signed for the old sum must not be bound to.
 */
const amends = async (): Promise<void> => {
  await open('RECPAY_AMD_INV_VIEW', 'WGT_REC_INV_EIPPRP', 'HF-1004');
  await shows(amendedInvoice.container);
  await holds({ INVOICE_AMOUNT: '14445.61' });
  screen.type({ TAX_AMOUNT: '1000' });
  await holds({ INVOICE_AMOUNT: '15445.61' });
};
test.each([
  [
    'an acceptance',
    'AMIRA',
    'KARIM',
    'RECPAY_ACC_INV_VIEW',
    'WGT_PAY_INV_EIPPRP',
    'HF-1004',
    acceptInvoice,
    { INV_ACTION: 'A' },
    amends,
    'BEN',
    'DANA',
    'Raised',
  ],
  [
    'a write-off',
    'BEN',
    'DANA',
    'INVOICE_DEBIT_WRTE_OFF',
    'WGT_REC_INV_EIPPRP',
    'HF-0995',
    writeOff,
    { REMARKS: 'Agreed' },
    pays,
    'AMIRA',
    'KARIM',
    'Part paid',
  ],
])(
  '%s is refused if the invoice has changed since it was signed',
  async (_, maker, approver, menuId, widget, number, form, values, meanwhile, other, othersApprover, STATUS) => {
    // The maker signs first and then waits, while the other company's change is signed and
    // approved. Only after that is the maker's own request decided on, and refused. The status at
    // the end is therefore what the other company's change has left, not what the maker wanted.
    await becomes(maker);
    await open(menuId, widget, number);
    await shows(form.container);
    screen.type(values);
    await submit();
    expect((await rows('WGT_ACTSUM_PENDAUTH', await as(approver)))[0]).toMatchObject({
      TXN_FROM: '',
      TXN_MORE: expect.stringContaining(number),
    });
    await becomes(other);
    await meanwhile();
    await submit();
    expect(await approve(othersApprover)).toBeUndefined();
    expect(await approve(approver)).toBe('PRICE_CHANGED');
    expect(await row(widget, number, await as(maker))).toMatchObject({ STATUS });
  },
);

test('the approver of an overdue invoice’s write-off reads the sum that was signed, with its penalty', async () => {
  await open('INVOICE_DEBIT_WRTE_OFF', 'WGT_REC_INV_EIPPRP', 'HF-0990');
  await shows(writeOff.container);
  await holds({ OUTSTAND_AMOUNT: '883.00' });
  screen.type({ REMARKS: 'Agreed' });
  await submit();
  expect((await rows('WGT_ACTSUM_PENDAUTH', await as('DANA')))[0].TXN_AMOUNT).toBe('883.00');
});

test('what a buyer has paid from another bank counts for each invoice, until its seller settles it with that', async () => {
  await becomes('AMIRA');
  const both = [await row('WGT_EIPP_INVOICE_SUMM', 'EM-501'), await row('WGT_EIPP_INVOICE_SUMM', 'EM-503')];
  const press = VWEH.getHandler('WGT_EIPP_INVOICE_SUMM', 'bbuttonclick') as (...args: unknown[]) => void;
  press('EIP_INV_PAY', both);
  await shows(payPresented.container);
  await holds({ PAY_AMT_INV: '1600.00' });
  screen.type({ EIP_PAYMENT_MODE: 'OT', EIP_EXT_DEBIT_ACC_NO: '12345678', EIP_DEBIT_BANK_REF_CODE: 'ELMKDEHH' });
  await submit();
  expect(await approve('KARIM')).toBeUndefined();
  // A colleague's list may be older. The form knows of the payment, and doesn't pay again by itself.
  press('EIP_INV_PAY', both);
  await shows(payPresented.container);
  // Both rows still look unpaid, but the whole 1600.00 has been reported as paid from another
  // bank. The form proposes nothing more, although the seller hasn't settled the invoices yet.
  await holds({ PAY_AMT_INV: '0.00' });
  await becomes('BEN');
  await open('RECPAY_REC_PAY_INVOICE', 'WGT_EIP_OWN_INVOICES', 'EM-503');
  await shows(settleInvoice.container);
  screen.type({ PAY_MODE: 'Offline', PAYMENT_MODE: 'E' });
  await choose('PAY_REF_EFT_LKUP', 'WGT_PAYMENT_MEANS', '12345678', { PAY_TYPE: 'E', SUPPLIER_ID: 'HARBOUR', BUYER_ID: 'CEDAR' });
  await payAmount(settlesInvoice, screen.form, '100');
  await submit();
  const buyer = await as('AMIRA');
  const toPay = async () => {
    const seen = await rows('WGT_EIPP_INVOICE_SUMM', buyer);
    // The numbers are given in a fixed order, so the comparison doesn't depend on how the bank
    // sorts its list.
    return ['EM-503', 'EM-501'].map((number) => {
      const { OUTSTANDING_AMOUNT, REPORTED_AMT } = seen.find(({ INVOICE_NUMBER }) => INVOICE_NUMBER === number)!;
      return [OUTSTANDING_AMOUNT, REPORTED_AMT];
    });
  };
  // The buyer sees nothing of the settlement before the seller's own approver has agreed.
  expect(await toPay()).toEqual([
    ['276.00', '276.00'],
    ['1324.00', '1324.00'],
  ]);
  expect(await approve('DANA')).toBeUndefined();
  // The settlement takes 100 off both figures of EM-503: 276.00 − 100 = 176.00. EM-501 was
  // reported in the same payment but not settled, so it keeps its 1324.00.
  expect(await toPay()).toEqual([
    ['176.00', '176.00'],
    ['1324.00', '1324.00'],
  ]);
});

test('what the bank says of the one that pays an invoice belongs to the code that was found, not to one that is typed', async () => {
  await becomes('AMIRA');
  const press = VWEH.getHandler('WGT_EIPP_INVOICE_SUMM', 'bbuttonclick') as (...args: unknown[]) => void;
  press('EIP_INV_PAY', [await row('WGT_EIPP_INVOICE_SUMM', 'EM-501'), await row('WGT_EIPP_INVOICE_SUMM', 'EM-503')]);
  await shows(payPresented.container);
  screen.type({ EIP_PAYMENT_MODE: 'OT' });
  screen.form.handlerEvent('vyrclick', 'EIP_BANK_LOOKUP');
  await shows('CONTAINER_IFSC_CODE');
  const bank = { DEBIT_BANK_REF_CODE: 'MNSN0000123', DEBIT_BANK_NAME: 'Monsoon Bank' };
  screen.form.handlerEvent('vyrwidgetsingleclick', 'BANK_REF_WGT', [bank]);
  await shows(payPresented.container);
  await holds({ EIP_DEBIT_BANK_REF_CODE: 'MNSN0000123', BANK_REF_NO: 'MNSN0000123', BANK_NAME: 'Monsoon Bank' });
  // Another code is typed over the one that was found. The name of the bank belonged to the old
  // code and has to go with it, or the payment would carry a name and a code that don't match.
  screen.type({ EIP_DEBIT_BANK_REF_CODE: 'ELMKDEHH' });
  await holds({ BANK_REF_NO: '', BANK_NAME: '' });
});

test('of two people who pay the same part of an invoice, the second is refused, and told that it has changed', async () => {
  await becomes('AMIRA');
  let before: unknown;
  // Keeps the first answer and gives it again to every later question. The second payer's form
  // thus still shows the invoice as it was before the first payment, and the refusal must come
  // from the bank on signing.
  answers('GET_INV_AMOUNTS', (reply) => (before ??= reply));
  await pays();
  await submit();
  expect(await approve('KARIM')).toBeUndefined();
  await pays();
  await refused('changed since');
});

test('a buyer can pay while the seller’s settlement waits for approval, which then settles what is left', async () => {
  await open('RECPAY_REC_PAY_INVOICE', 'WGT_REC_INV_EIPPRP', 'HF-0995');
  await shows(settleInvoice.container);
  await holds({ PAYMENT_DATE: expect.any(String) });
  screen.type({ PAY_MODE: 'Offline', PAYMENT_MODE: 'E' });
  await choose('PAY_REF_EFT_LKUP', 'WGT_PAYMENT_MEANS', 'EF-90011', { PAY_TYPE: 'E', SUPPLIER_ID: 'HARBOUR', BUYER_ID: 'CEDAR' });
  // A part of the 1072.50 that is open at this point. Once the buyer has paid 500, exactly these
  // 572.50 are left, so the same signed amount settles the whole rest.
  await payAmount(settlesInvoice, screen.form, '572.5');
  await submit();
  await becomes('AMIRA');
  await pays();
  await payAmount(paysInvoice, screen.form, '500');
  await submit();
  // Refused only for now: the settlement stays in the list, and DANA can approve it once KARIM has
  // decided on the buyer's payment.
  expect(await approve('DANA')).toBe('PAYMENT_WAITS');
  expect(await approve('KARIM')).toBeUndefined();
  // The settlement was for a part of the invoice. That is now all that is left, and costs no more.
  expect(await approve('DANA')).toBeUndefined();
  expect((await row('WGT_PAY_INV_EIPPRP', 'HF-0995')).STATUS).toBe('Paid');
});

test('an invoice that is paid in full is paid in full on another day, too, also where the bank writes 2,380.32', async () => {
  await becomes('AMIRA');
  // Puts a comma into amounts with four digits before the point, so 2380.32 arrives as 2,380.32.
  // Shorter amounts stay as they are.
  answers('GET_INV_AMOUNTS', (reply) => JSON.parse(JSON.stringify(reply).replace(/"(\d)(\d{3}\.\d\d)"/g, '"$1,$2"')));
  await open('RECPAY_PAY_INVOICE', 'WGT_PAY_INV_EIPPRP', 'HF-1001');
  await shows(payInvoice.container);
  await holds({ PAYMENT_DATE: expect.any(String) });
  await payAmount(paysInvoice, screen.form, '2380.32');
  screen.type({ PAYMENT_DATE: dateText(new Date(Date.now() + 20 * 24 * 60 * 60 * 1000)) });
  // After twenty days the two percent are no longer given, so the full 2428.90 is due. The form
  // has to remember that everything was to be paid, not the 2380.32 that was typed.
  await holds({ PAY_AMT_INV: '2428.90' });
});

test('until the bank has said what is left to pay, no amount is refused as too much', async () => {
  await becomes('AMIRA');
  let isLost = true;
  answers('GET_INV_AMOUNTS', (reply) => {
    if (isLost) throw new Error('The connection is gone.');
    return reply;
  });
  await open('RECPAY_PAY_INVOICE', 'WGT_PAY_INV_EIPPRP', 'HF-0995');
  await shows(payInvoice.container);
  await holds({ PAYMENT_DATE: expect.any(String) });
  await payAmount(paysInvoice, screen.form, '10');
  screen.press('SUBMIT');
  await says('Ask the bank again?');
  // Must happen before the question is answered, or the repeated request would fail like the first
  // one.
  isLost = false;
  screen.answer('yesHandler');
  // The amount typed while the bank couldn't be reached is still there, now written with two
  // places.
  await holds({ PAY_AMT_INV: '10.00' });
});

test('a row that is out of date opens no form that the bank would refuse in the end', async () => {
  // Both rows are read before the buyer does anything. Afterwards one invoice has a payment
  // waiting and the other has been accepted, which the rows don't show.
  const stale = { invoice: await row('WGT_REC_INV_EIPPRP', 'HF-1004'), payment: await row('WGT_REC_INV_EIPPRP', 'HF-0995') };
  const choose = (menuId: string, data: object) => VMHR.executeHandler(menuId, { menuId, record: { data } });
  await becomes('AMIRA');
  await pays();
  await submit();
  await open('RECPAY_ACC_INV_VIEW', 'WGT_PAY_INV_EIPPRP', 'HF-1004');
  await shows(acceptInvoice.container);
  screen.type({ INV_ACTION: 'A' });
  await submit();
  expect(await approve('KARIM')).toBeUndefined();
  await becomes('BEN');
  // The payment of AMIRA's was sent but deliberately not approved. It is this waiting payment that
  // keeps the seller's form from opening, while the second form stays closed because the invoice
  // is accepted by now.
  choose('RECPAY_REC_PAY_INVOICE', stale.payment);
  await says('payment of this invoice waits for approval already');
  choose('RECPAY_AMD_INV_VIEW', stale.invoice);
  await says('nobody has accepted yet');
});

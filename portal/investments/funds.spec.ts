/*
 * Takes orders for funds through a test bank, from a fund's row to the booked money, and tries
 * single forms with replies that lack something. A full order opens a form, chooses an account,
 * types, submits and signs, and then `approve` or `decide` acts for the named user. `screen` is
 * shared and stands for whichever form is open, so a test waits with `shows` or `holds` where the
 * next step needs the result. `answers` changes the bank's reply to one action. The expected
 * balances count from the bank's opening figures, so orders of one test must not be booked in
 * another.
 */
import { expect, test, vi } from 'vitest';
import { FormManager } from '../../framework/forms/manager';
import { screen } from '../../framework/forms/test-binding';
import { VMHR } from '../../framework/core/registries';
import { answers, holds, logIn, shows, signed } from '../test-bank';
import { getEditTransaction } from '../activity/dispatch';
import { approve, balances, choose, decide, rowsOf } from './test-investor';
import { times } from './amount';
import { openForm } from '../shell/open';
import { openingSaved } from '../shell/transactions';
import { exchange, purchase, sale, subscription, withdrawal } from '.';
import type { Phone } from '../../sandbox/portal/test-client';

// The product isn't rounded and has the decimals of both factors together: 4 and 2 give the 6 of
// 43750.000000, 1 and 2 the 3 of 0.015. An empty number of units counts as zero.
test.each([
  ['3500.0000', '12.50', '43750.000000'],
  ['0.5', '0.03', '0.015'],
  ['3', '1250', '3750'],
  ['', '2.5', '0.0'],
])('%s units at %s: %s', (units, price, product) => expect(times(units, price)).toBe(product));

/**
 * Hands the menu's handler the row with exactly this name, and waits for the container. A name
 * that the widget doesn't list would give a record without data.
 */
async function open(phone: Phone, menuId: string, widget: string, name: string, container: string): Promise<void> {
  const data = (await rowsOf(phone, widget)).find(({ FUND_NAME }) => FUND_NAME === name);
  await VMHR.executeHandler(menuId, { menuId, record: { data } });
  await shows(container);
}

// The orders build on each other: the exchange gives away all units of Bonds World, and the sale
// then finds the units of Shares Europe that came from it.
test('units are bought with yen for dollars, changed for another fund, and sold', async () => {
  const phone = await logIn();
  await open(phone, 'INV_MF_INIT', 'WGT_FUNDS', 'Bonds World', subscription.container);
  await holds({ FUND_CODE: 'Bonds', MIN_INV_AMT: '1000.00' });
  await choose(phone, 'INPUT_DEBIT_ORG_ACC_NO', 'WGT_OWN_ACCOUNTS', 'Machinery imports');
  // An amount in one currency isn't meant in another.
  screen.type({ INPUT_DEBIT_AMOUNT: '10000' });
  // The fund's least amount is 1000.00 dollars. At the rate by which 1,614,000 yen become 10,850
  // dollars, 10,000 yen are only about 67. The message comes after the rate was asked for, hence
  // the poll.
  await expect.poll(() => screen.field('INPUT_DEBIT_AMOUNT')?.message).toBe('The fund takes no amount as small as this.');
  await choose(phone, 'INPUT_DEBIT_ORG_ACC_NO', 'WGT_OWN_ACCOUNTS', 'Operating account');
  await holds({ INPUT_DEBIT_CURRENCY: 'EUR', INPUT_DEBIT_AMOUNT: '' });
  await choose(phone, 'INPUT_DEBIT_ORG_ACC_NO', 'WGT_OWN_ACCOUNTS', 'Machinery imports');
  screen.type({ INPUT_DEBIT_AMOUNT: '1614000', INVEST_ACCOUNT: 'I-CEDAR', TI_DISC: 'DISC' });
  await holds({ INPUT_CREDIT_AMOUNT: '10850.00' });
  screen.press('SUBMIT');
  await shows('PRE_CONFIRM_WIN');
  screen.press('BACK_PRECONFIRM');
  await shows(subscription.container);
  await choose(phone, 'INPUT_DEBIT_ORG_ACC_NO', 'WGT_OWN_ACCOUNTS', 'Operating account');
  // The amount must go also if the account changes after a return from the confirmation.
  await holds({ INPUT_DEBIT_CURRENCY: 'EUR', INPUT_DEBIT_AMOUNT: '' });
  await choose(phone, 'INPUT_DEBIT_ORG_ACC_NO', 'WGT_OWN_ACCOUNTS', 'Machinery imports');
  screen.type({ INPUT_DEBIT_AMOUNT: '1614000', TI_DISC: 'DISC' });
  await holds({ INPUT_CREDIT_AMOUNT: '10850.00' });
  screen.press('SUBMIT');
  await signed();
  await approve(phone, 'KARIM');
  // 1,614,000 yen have left the 7,415,000 that were there.
  expect(await balances(phone)).toMatchObject({ 'Machinery imports': '5801000' });

  await open(phone, 'INVST_MF_SWITCH', 'WGT_FUND_HOLDINGS', 'Bonds World', exchange.container);
  screen.type({ ST_FUND_CODE: 'Shares' });
  await expect
    .poll(() => {
      // The currency comes from the list of names, which the bank sends only after the kind was
      // typed. The name is typed anew on each try until that list is there.
      screen.type({ ST_FUND_NAME: 'Shares Europe' });
      return screen.form.getModelData().ST_FUND_CURR;
    })
    .toBe('EUR');
  screen.type({ TI_DISC: 'DISC' });
  screen.press('SUBMIT');
  await signed();
  // The amount depends on rate and prices, so only its form is checked: euros with exactly two
  // decimals.
  const inEuros = { TXN_CREDIT_AMOUNT: expect.stringMatching(/^\d+\.\d\d$/), TXN_CREDIT_CCY: 'EUR' };
  expect(await approve(phone, 'KARIM')).toMatchObject({ TXN_CCY: 'USD', ...inEuros });
  // No choice between all and a part was typed, so the form's first value, all units, was sent,
  // and Bonds World is gone from the list.
  expect((await rowsOf(phone, 'WGT_FUND_HOLDINGS')).map(({ FUND_NAME }) => FUND_NAME)).toEqual(['Shares Europe']);

  await open(phone, 'INVST_MF_REDEEM', 'WGT_FUND_HOLDINGS', 'Shares Europe', sale.container);
  // Kept now, because the form is submitted before the number is compared.
  const { CLR_HELD_UNIT } = screen.form.getModelData();
  screen.type({ REDEEM: 'PARTIAL_AMT', REDEEM_AMOUNT: '99999999' });
  // No poll is needed: the amount is compared with the form's own figures as soon as it changes.
  expect(screen.field('REDEEM_AMOUNT')?.message).toBe('This is more than there is.');
  // The change to all units also empties the refused amount and takes its mark away, so it can't
  // hold up the order.
  screen.type({ REDEEM: 'FULL_AMT', TI_DISC: 'DISC' });
  screen.press('SUBMIT');
  await signed();
  expect(await approve(phone, 'KARIM', 'LAYLA')).toMatchObject({ TXN_AMOUNT: expect.stringMatching(/^\d{5}\.\d\d$/), TXN_CCY: 'EUR' });
  expect(CLR_HELD_UNIT).toBe('4299.9992');
  // A full sale takes only the clear units. The 500 that stay are held, but none of them can be
  // sold.
  expect((await rowsOf(phone, 'WGT_FUND_HOLDINGS'))[0]).toMatchObject({ UNIT_HELD: '500.0000', CLR_HELD_UNIT: '0.0000' });
}, 30_000);

test('all units are sold for what the bank says that they are worth, also where its NAV is that of all units', async () => {
  await logIn();
  // 120 units times 12,000 would be 1,440,000. The bank's own figure for the clear units must win,
  // and loses its thousands separator on the way.
  const data = { FUND_CURR: 'EUR', CLR_HELD_UNIT: '120', NAV_MF: '12000', MV_CLEAR_HELD_UNIT: '12,000.00' };
  await VMHR.executeHandler('INVST_MF_REDEEM', { menuId: 'INVST_MF_REDEEM', record: { data } });
  await shows(sale.container);
  screen.type({ TI_DISC: 'DISC' });
  screen.press('SUBMIT');
  await shows('PRE_CONFIRM_WIN');
  await holds({ INPUT_DEBIT_AMOUNT: '12000.00' });
});

test('a fund is sold into another currency also where the bank doesn’t say beforehand what arrives', async () => {
  await logIn();
  // `amountArriving` runs before `send`, so without a rate it must still let the order go on to
  // the confirmation.
  answers('GET_EXCHANGE_RATE', () => ({ success: 'false' }));
  // Neither units nor a price are given: the bank's figure for the clear units is enough to sell
  // them all.
  const data = { FUND_CURR: 'USD', MV_CLEAR_HELD_UNIT: '12000.00', SETTLEMENT_CURRENCY: 'EUR' };
  await VMHR.executeHandler('INVST_MF_REDEEM', { menuId: 'INVST_MF_REDEEM', record: { data } });
  await shows(sale.container);
  screen.type({ TI_DISC: 'DISC' });
  screen.press('SUBMIT');
  await shows('PRE_CONFIRM_WIN');
});

test('the form’s own choices of investment accounts stay if the bank sends no others', async () => {
  const phone = await logIn();
  const offered = vi.spyOn(FormManager.prototype, 'updateComboRawStore');
  // Passes on the bank's real kinds of funds, but drops the rest of the reply, and with it any
  // INVEST_ACCOUNTS.
  answers('INIT_ACTION', ({ success, FUND_CODE }) => ({ success, FUND_CODE }));
  await open(phone, 'INV_MF_INIT', 'WGT_FUNDS', 'Bonds World', subscription.container);
  await holds({ MIN_INV_AMT: '1000.00' });
  // A field may be offered its choices more than once, so the names are compared as sets.
  // INVEST_ACCOUNT must not be among them.
  expect(new Set(offered.mock.calls.map(([field]) => field))).toEqual(new Set(['FUND_CODE', 'FUND_NAME']));
});

const priced = (NAV: string) => ({ FUND_NAME: 'Bonds World', FUND_CURR: 'USD', NAV });
test.each([
  ['the row’s, where the bank answers no list of funds', undefined, '101.35'],
  ['the later one, where the list has the fund twice', [priced('99.00'), priced('102.00')], '102.00'],
])('the price of a fund is %s', async (_, FUND_DETAILS, NAV) => {
  const phone = await logIn();
  answers('LOAD_FUND_NAME', () => ({ success: 'true', FUND_DETAILS }));
  await open(phone, 'INV_MF_INIT', 'WGT_FUNDS', 'Bonds World', subscription.container);
  await choose(phone, 'INPUT_DEBIT_ORG_ACC_NO', 'WGT_OWN_ACCOUNTS', 'Machinery imports');
  screen.type({ INPUT_DEBIT_AMOUNT: '1614000' });
  // The dollars that arrive follow from the exchange rate alone, so they are the same at either
  // price of a unit.
  await holds({ FUND_CURR: 'USD', NAV, INPUT_CREDIT_AMOUNT: '10850.00' });
});

async function openMoneyMarket(phone: Phone, button: string, container: string): Promise<void> {
  await open(phone, 'MMF_DETAILS', 'WGT_MMF_HOLDINGS', 'Money market euro', 'INVESTMENT_DETAILS_CONTR');
  screen.press(button);
  await shows(container);
}

test.each<[string, (phone: Phone) => Promise<void>, Record<string, string>, object]>([
  [
    'a purchase',
    async (phone) => {
      await open(phone, 'INV_MF_INIT', 'WGT_FUNDS', 'Bonds World', subscription.container);
      await choose(phone, 'INPUT_DEBIT_ORG_ACC_NO', 'WGT_OWN_ACCOUNTS', 'Machinery imports');
    },
    { INPUT_DEBIT_AMOUNT: '1614000', INVEST_ACCOUNT: 'I-CEDAR', TI_DISC: 'DISC' },
    { 'Machinery imports': '5801000' },
  ],
  [
    'a sale of a part',
    (phone) => open(phone, 'INVST_MF_REDEEM', 'WGT_FUND_HOLDINGS', 'Shares Europe', sale.container),
    { REDEEM: 'PARTIAL_AMT', REDEEM_AMOUNT: '1000.01', TI_DISC: 'DISC' },
    { 'Tax reserve': '216600.01' },
  ],
  [
    'the least purchase of a money-market fund',
    async (phone) => {
      await openMoneyMarket(phone, 'SUBSCRIBE', 'FUND_SUBSCR_CONTR');
      await choose(phone, 'INPUT_DEBIT_ORG_ACC_NO', 'WGT_FUND_ACCOUNTS', 'Operating');
      // Frees the settlement account from the paying one, so that the reopened order has to bring
      // back two different accounts.
      screen.type({ DEFAULT_TO_DEBIT: '' });
      await choose(phone, 'INPUT_SETTL_ACC_NO', 'WGT_FUND_ACCOUNTS', 'Payroll');
    },
    { INVST_AMOUNT_TXT: '1000', TRMSCONDITIONS_CHECKBOX: 'Y' },
    { 'Operating account': '47250.75' },
  ],
  [
    'a sale of a money-market fund for an amount',
    async (phone) => {
      await openMoneyMarket(phone, 'REDEEM', 'FUND_REDEMPTION_CONTR');
      await choose(phone, 'SETTLEMENT_ACC_NO', 'WGT_FUND_ACCOUNTS', 'Tax reserve');
    },
    { REDEEM_AMOUNT_TXT: '500', ACCEPTANCE_BOX: 'Y' },
    { 'Tax reserve': '216100.00' },
  ],
])(
  '%s that was rejected opens with all its values, and is booked to the cent',
  async (_, begin, values, booked) => {
    const phone = await logIn();
    await begin(phone);
    screen.type(values);
    screen.press('SUBMIT');
    await shows('PRE_CONFIRM_WIN');
    // Read before the order leaves the form, to compare it with the reopened one. These two are
    // set by the form or by `begin`, not by the typed values.
    const { SETTL_PORTAL_ACC_ID, DEFAULT_TO_DEBIT } = screen.form.getModelData();
    await signed();
    await getEditTransaction({ ...(await decide(phone, 'REJECT_TXN', 'KARIM')) });
    // The confirmation has the same values, so without this wait the next check could pass before
    // the rejected order has opened.
    await expect.poll(() => screen.container?.itemId).not.toContain('CONTAINER_VYR_CONFIRM');
    await holds({ ...values, ...(SETTL_PORTAL_ACC_ID && { SETTL_PORTAL_ACC_ID }) });
    expect(screen.form.getModelData().DEFAULT_TO_DEBIT ?? '').toBe(DEFAULT_TO_DEBIT ?? '');
    // Nothing is typed again: the reopened form must be complete enough to be sent, with the
    // accepted terms too.
    screen.press('SUBMIT');
    await signed();
    await approve(phone, 'KARIM');
    // The money moves once, though the order was submitted twice: the rejected one books nothing.
    expect(await balances(phone)).toMatchObject(booked);
  },
  30_000,
);

test('units of a money-market fund are bought, and a share of all is sold for what it is worth', async () => {
  const phone = await logIn();
  await openMoneyMarket(phone, 'SUBSCRIBE', 'FUND_SUBSCR_CONTR');
  // One cent below the least purchase of 1,000.
  screen.type({ INVST_AMOUNT_TXT: '999.99' });
  expect(screen.field('INVST_AMOUNT_TXT')?.message).toBe('The fund takes no such amount.');
  // At 10.40 a unit, 10.5 units are worth 109.20, which is also less than 1,000.
  screen.type({ INVST_UNITS_TXT: '10.5' });
  expect(screen.field('INVST_UNITS_TXT')?.message).toBe('The fund takes no such amount.');
  screen.type({ INVST_UNITS_TXT: '100' });
  await choose(phone, 'INPUT_DEBIT_ORG_ACC_NO', 'WGT_FUND_ACCOUNTS', 'Tax reserve');
  // The units take the place of the amount typed before, whose text and radio button are empty
  // now. The settlement account is filled although only the paying one was chosen.
  expect(screen.form.getModelData()).toMatchObject({
    INVST_AMOUNT_TXT: '',
    INVST_AMOUNT_RADIO: '',
    INVST_UNITS_RADIO: 'IU',
    SETTL_PORTAL_ACC_ID: '001204829077',
  });
  screen.type({ TRMSCONDITIONS_CHECKBOX: 'Y' });
  screen.press('SUBMIT');
  await signed();
  expect(await approve(phone, 'KARIM')).toMatchObject({ TXN_AMOUNT: '1040.00' });
  // 100 units at 10.40 are 1,040.00, taken from 215,600.00.
  expect(await balances(phone)).toMatchObject({ 'Tax reserve': '214560.00' });

  await openMoneyMarket(phone, 'REDEEM', 'FUND_REDEMPTION_CONTR');
  // The units were bought for 11,040.00, and are worth 11,440.00.
  screen.type({ REDEEM_AMOUNT_TXT: '11440.01' });
  // One cent more than all units are worth.
  expect(screen.field('REDEEM_AMOUNT_TXT')?.message).toContain('This is more than there is');
  screen.type({ REDEEM_PERCENTAGE_TXT: '50' });
  await choose(phone, 'SETTLEMENT_ACC_NO', 'WGT_FUND_ACCOUNTS', 'Operating');
  screen.type({ ACCEPTANCE_BOX: 'Y' });
  screen.press('SUBMIT');
  await signed();
  expect(await approve(phone, 'KARIM')).toMatchObject({ TXN_AMOUNT: '5720.00' });
  // Half of 11,440.00 is 5,720.00, which comes on top of 48,250.75.
  expect(await balances(phone)).toMatchObject({ 'Operating account': '53970.75' });
}, 30_000);

test('a money-market fund that the company doesn’t have can be found and bought, and then is in the company’s list', async () => {
  const phone = await logIn();
  await open(phone, 'MMF_SUBSCRIBE', 'WGT_MMF_SEARCH', 'Money market dollar', 'FUND_SUBSCR_CONTR');
  await choose(phone, 'INPUT_DEBIT_ORG_ACC_NO', 'WGT_FUND_ACCOUNTS', 'Tax reserve');
  // The amount is in the fund's dollars. At 1.085 dollars for a euro, 2,030 of them cost the
  // account 1,870.97 euros.
  screen.type({ INVST_AMOUNT_TXT: '2030', TRMSCONDITIONS_CHECKBOX: 'Y' });
  screen.press('SUBMIT');
  await signed();
  // The fund is in dollars, the account in euros.
  expect(await approve(phone, 'KARIM')).toMatchObject({ TXN_AMOUNT: '1870.97', TXN_CREDIT_AMOUNT: '2030' });
  // The new fund comes last in the list. 2,030 dollars buy 200 units at 10.15.
  expect((await rowsOf(phone, 'WGT_MMF_HOLDINGS')).at(-1)).toMatchObject({ FUND_NAME: 'Money market dollar', UNITS: '200.0000' });
});

// A saved order can have both units and an amount. Units other than zero count, and the amount is
// emptied; units of zero are emptied, and the amount stays as the bank wrote it.
test.each([
  [purchase, { INVST_UNITS_TXT: '150', INVST_AMOUNT_TXT: '0.00' }, { INVST_UNITS_TXT: '150', INVST_AMOUNT_TXT: '' }],
  [purchase, { INVST_UNITS_TXT: '150', INVST_AMOUNT_TXT: '1,500.00' }, { INVST_UNITS_TXT: '150', INVST_AMOUNT_TXT: '' }],
  [purchase, { INVST_UNITS_TXT: '0', INVST_AMOUNT_TXT: '1,500.00' }, { INVST_UNITS_TXT: '', INVST_AMOUNT_TXT: '1,500.00' }],
  [withdrawal, { REDEEM_UNITS_TXT: '0', REDEEM_AMOUNT_TXT: '500.00' }, { REDEEM_UNITS_TXT: '', REDEEM_AMOUNT_TXT: '500.00' }],
])('a rejected order opens as it was given, also where the bank fills the other ways: %#', async (opening, DETAIL, holding) => {
  await logIn();
  answers('GET_TXN', () => ({ success: 'true', DETAIL }));
  await openForm(openingSaved(opening, 'edit'), { TXN_REF_NUM: '1', INPUT_VER_NO: '1' });
  await shows(opening.container);
  await holds(holding);
});

test.each([
  ['SUBSCRIBE', purchase, { INVST_UNITS_TXT: '5', TRMSCONDITIONS_CHECKBOX: 'Y' }],
  ['REDEEM', withdrawal, { REDEEM_UNITS_TXT: '5', ACCEPTANCE_BOX: 'Y' }],
  ['REDEEM', withdrawal, { REDEEM_AMOUNT_TXT: '50', ACCEPTANCE_BOX: 'Y' }],
])('where the bank doesn’t say what a unit costs, it judges the order: %s %#', async (button, { container }, typed) => {
  await logIn();
  // The row has units and a least amount but no price, so the form can't tell what 5 units are
  // worth and must not refuse them.
  const data = { FUND_NAME: 'Cash', FUND_CURRENCY: 'EUR', UNITS: '100', MIN_SUBSCRIPTION: '10.00' };
  await VMHR.executeHandler('MMF_DETAILS', { menuId: 'MMF_DETAILS', record: { data } });
  await shows('INVESTMENT_DETAILS_CONTR');
  screen.press(button);
  await shows(container);
  const account = { ORG_ACC_NO: 'A1', PORTAL_ACC_ID: 'P1', CCY_CODE: 'EUR' };
  // The account goes straight to the form's event, with just the fields given here, instead of
  // being chosen from a widget's rows.
  screen.form.handlerEvent('vyrafterselect', button === 'REDEEM' ? 'SETTLEMENT_ACC_NO' : 'INPUT_DEBIT_ORG_ACC_NO', account);
  screen.type(typed);
  screen.press('SUBMIT');
  await shows('PRE_CONFIRM_WIN');
  // A typed amount is sent as it is. For units the amount stays empty, since there is no price to
  // work it out with.
  await holds({ INPUT_DEBIT_AMOUNT: 'REDEEM_AMOUNT_TXT' in typed ? '50' : '' });
});

/*
 * Plays orders from the investment desk through their whole life: choosing an offer, submitting,
 * approving, rejecting and editing, and changing a deposit that exists. Makers and approvers share
 * one screen; an approver takes it over when their session's cookie is put into the test client.
 * Between submitting and approving, the test bank may move the rate or the day, and the tests
 * check that people are told and that what they agreed to is what gets booked. Answers can be
 * replaced for banks that reply in another shape. Each step waits for the form or dialog it
 * depends on, because the answers come later than the clicks.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { readingTime } from '../../platform/reading-time';
import { screen } from '../../framework/forms/test-binding';
import { preferences, systemPreferences } from '../../framework/core/preferences';
import { VMHR } from '../../framework/core/registries';
import { openForm } from '../shell/open';
import { formOfFunction } from '../shell/transactions';
import { questionsIn } from '../activity/agreements';
import { getEditTransaction, getViewTranDetails } from '../activity/dispatch';
import { processHandler } from '../activity/requests';
import { takeSignature } from '../activity/signing';
import { answers, holds, logIn, pressTwice, says, shows } from '../test-bank';
import { dayInWords, daysFromNow } from '../../sandbox/portal/dates';
import { nextDay } from '../../sandbox/portal/investments/terms';
import { approve, balances, choose, decide, isTaken, rowsOf } from './test-investor';
import '.';
import type { Phone } from '../../sandbox/portal/test-client';
import type { Row } from '../shell/form';

/**
 * Opens the booking form and types the values one by one from top to bottom, since each choice
 * narrows the next. A value in "more" replaces the default but keeps its place in the order, so
 * another PROD_CCY is still typed before CCY_CODE.
 */
async function chooseDeposit(CCY_CODE: string, more: Record<string, string> = {}): Promise<void> {
  await openForm(formOfFunction('BOKING')!);
  await shows('InvestmentFormPanelId');
  // Any date will do: it shows that the form's first values have arrived, before the typing
  // starts.
  await holds({ BOOKING_DATE: expect.any(String) });
  for (const [field, value] of Object.entries({
    COUNTRY_ID: 'DE',
    BRN_ID: '001',
    PROD_ID: 'For a time',
    PROD_CCY: 'TDFIX',
    CCY_CODE,
    LEGAL_ENTITY: 'CRVX~1',
    BOOKING_TYPE: 'TOD',
    ...more,
  }))
    screen.type({ [field]: value });
}

/** When it starts is no question: the window asks for nothing more. */
const onCall = { PROD_ID: 'On call', PROD_CCY: 'CALL', BOOKING_TYPE: '' };

test('each choice narrows the offer of deposits, and the rate is for exactly these values', async () => {
  const phone = await logIn();
  await chooseDeposit('KWD');
  // Nobody typed these three under these names. The form derives them from the choices above.
  expect(screen.form.getModelData()).toMatchObject({ BOOK_PRD_CD: 'TDFIX', SERVICE_CCY: 'KWD', PU_CODE: '001' });
  expect(screen.field('TENOR')?.hidden).toBe(false);
  await choose(phone, 'INPUT_DEBIT_ORG_ACC_NO', 'WGT_OWN_ACCOUNTS', 'Suppliers Kuwait');
  screen.type({ TENOR: '3M', INPUT_DEBIT_AMOUNT: '100' });
  // 100 lies below the least amount of this offer. Dinars have three decimals, so 333.500 is a
  // little over three hundred.
  await expect.poll(() => screen.field('INPUT_DEBIT_AMOUNT')?.message).toContain('The bank takes from 333.500 KWD');
  screen.type({ INPUT_DEBIT_AMOUNT: '1000.5' });
  await holds({ RATE: '4.00' });
  await choose(phone, 'PPL_ACC_NUM', 'WGT_OWN_ACCOUNTS', 'Suppliers Kuwait');
  await choose(phone, 'INT_ACC_NUM', 'WGT_OWN_ACCOUNTS', 'Operating');
  screen.press('SUBMIT');
  await isTaken();
  // The 1000.5 that was typed is filled up to the three decimals of its currency.
  expect(await approve(phone, 'KARIM')).toMatchObject({ TXN_TO: 'Fixed deposit', TXN_AMOUNT: '1000.500', TXN_CCY: 'KWD' });
  // The balance was 9870.415, and 1000.500 has left it.
  expect(await balances(phone)).toMatchObject({ 'Suppliers Kuwait': '8869.915' });
  expect((await rowsOf(phone, 'WGT_DEPOSIT_SUMMARY_D')).at(-1)).toMatchObject({ DEPOSIT_AMOUNT: '1000.500', INTEREST_RATE: '4.00' });
});

// The time a user needs for reading is raised for this test, as the other tests press at once.
test('an order that is submitted right after its amount was typed isn’t sent before the user can have read the rate', async () => {
  const phone = await logIn();
  await chooseDeposit('USD');
  await choose(phone, 'INPUT_DEBIT_ORG_ACC_NO', 'WGT_OWN_ACCOUNTS', 'Operating');
  readingTime.least = 800;
  // Also resets it if the test fails midway. Otherwise later tests in this file would be held up
  // by the same wait.
  onTestFinished(() => void (readingTime.least = 0));
  screen.type({ TENOR: '3M', INPUT_DEBIT_AMOUNT: '10000' });
  screen.press('SUBMIT');
  await says('The bank has just worked out the rate');
  // Back to nothing before the dialog is answered, so the second press isn't held up as well.
  readingTime.least = 0;
  screen.answer('okHandler');
  // The dialog sent nothing, and the form now has both numbers: 10000 EUR at 1.085 are 10850.00
  // USD.
  await holds({ RATE: '4.50', PAYMENT_AMOUNT: '10850.00' });
  // The first press ends only after the answer.
  await new Promise((done) => setTimeout(done));
  screen.press('SUBMIT');
  await isTaken();
});

// Follows one order through two approvals: the first is left undecided and must release the order,
// the second is carried out at the new rate.
test('the approver of a deposit agrees to the current rate, and sees what the deposit will be worth', async () => {
  const phone = await logIn();
  await chooseDeposit('GBP');
  await choose(phone, 'INPUT_DEBIT_ORG_ACC_NO', 'WGT_OWN_ACCOUNTS', 'Tax reserve');
  screen.type({ TENOR: '3M', INPUT_DEBIT_AMOUNT: '5000' });
  await holds({ RATE: '4.30', EXCHNG_RATE_DTLS: expect.stringContaining('GBP') });
  screen.press('SUBMIT');
  await isTaken();

  // Each has a session of their own, so the maker's isn't disturbed by these logins.
  const [layla, karim] = [phone.another(), phone.another()];
  await layla.login('LAYLA');
  // The order is listed in the language of whoever reads it: Layla sees the Arabic name of the
  // product, Karim the English one.
  expect((await rowsOf(layla, 'WGT_ACTSUM_PENDAUTH')).map(({ TXN_TO }) => TXN_TO)).toContain('وديعة لأجل');
  await karim.login('KARIM');
  // From here on, KARIM uses the screen.
  phone['cookie'] = karim['cookie'];
  // From here numbers have a point for thousands and a comma for decimals. The form must show
  // 5.000,00 although the maker saw the other format.
  preferences.setPreferences({ AMOUNT: 'EURO' });
  onTestFinished(() => preferences.setPreferences({ AMOUNT: 'US' }));
  const data = (await rowsOf(phone, 'WGT_ACTSUM_PENDAUTH')).find(({ TXN_TO }) => TXN_TO === 'Fixed deposit')!;
  expect(data.TXN_MORE).toContain('Currency of the deposit: GBP');
  expect(data.TXN_MORE).toContain('It comes back in EUR');
  await new processHandler().authTranAjaxRequest({}, { data });
  // The bank's rate moved between the order and its approval. The approver has to say yes before
  // the form opens with the new one.
  await says('The rate has changed from 4.30 to 4.35 percent.');
  screen.answer('yesHandler');
  await holds({ RATE: '4.35', SERVICE_CCY: 'GBP', EXCHNG_RATE_DTLS: expect.stringContaining('5.000,00 EUR = 4.230,12 GBP') });
  expect(screen.field('SETTLEMENT_CURRENCY')).toMatchObject({ hidden: false });
  // Closing it without a decision lets go of it.
  const asked = vi.spyOn(globalThis, 'fetch');
  screen.press('LEAVE');
  await says('Leave it undecided?');
  screen.answer('yesHandler');
  await expect.poll(() => screen.container).toBeUndefined();
  // Looks for the release among the requests themselves, because nothing on the screen would show
  // that it was missing.
  expect(asked.mock.calls.some(([, init]) => String(init?.body).includes('CANCEL_TXN'))).toBe(true);
  // The order can be opened again, and the question comes back: a yes without an approval has
  // changed nothing for good.
  await new processHandler().authTranAjaxRequest({}, { data });
  await says('The rate has changed');
  screen.answer('yesHandler');
  await holds({ RATE: '4.35', SERVICE_CCY: 'GBP' });
  screen.press('AUTHORIZE');
  // The deposit must carry the 4.35 that was agreed to, not the 4.30 it was ordered at. It is
  // polled because the approval is still under way.
  await expect
    .poll(async () => (await rowsOf(phone, 'WGT_DEPOSIT_SUMMARY_D')).at(-1))
    .toMatchObject({ DEPOSIT_CCY: 'GBP', INTEREST_RATE: '4.35' });
});

// Each row has the bank's code, the data that comes with it, and the field in which the approver
// must find the new value. In the last row a rate comes along, too, but the test looks at the
// date.
test.each([
  ['INSURANCE_COST_CHANGED', { NEW_INSURENCE_COST: '12.50' }, { INSURANCE_AMOUNT: '12.50' }],
  ['BSNS_DATE_CHANGED', { NEW_BUSINESS_DATE: nextDay() }, { BOOKING_DATE: nextDay() }],
  ['ERR_CUTOFF_VALIDATION_ERROR_CD', { NEXT_BUSINESS_DATE: nextDay(), RATE: '4.20' }, { BOOKING_DATE: nextDay() }],
])('%s: the approver reads what holds now, and that is what they approve', async (ERR_CODE, DATA, now) => {
  const phone = await logIn();
  await chooseDeposit('EUR');
  await choose(phone, 'INPUT_DEBIT_ORG_ACC_NO', 'WGT_OWN_ACCOUNTS', 'Tax reserve');
  screen.type({ TENOR: '3M', INPUT_DEBIT_AMOUNT: '5000' });
  await holds({ RATE: '2.20' });
  screen.press('SUBMIT');
  await isTaken();
  // The bank's reply to the approver's first request is replaced by this warning, so the three
  // cases don't depend on the clock or on moving rates.
  answers('AUTH_TXN', () => ({ REPLY_TYPE: 'WARN', MESSAGES: { ERR_CODE, MSG_TYPE: 'WARN', WINDOW_TYPE: 'OK_CANCEL', DATA } }));
  await approveAs(phone, 'KARIM');
  await says(ERR_CODE);
  screen.answer('yesHandler');
  await holds(now);
  // Watching starts after the form is filled, so the requests below come from the press on
  // AUTHORIZE and not from opening the order.
  const asked = vi.spyOn(globalThis, 'fetch');
  screen.press('AUTHORIZE');
  await expect.poll(() => asked.mock.calls.map(([, init]) => String(init?.body)).join()).toContain('UPDATE_TXN');
  // Encodes the expected field just as a form body does, for example INSURANCE_AMOUNT=12.50. It
  // isn't enough that the screen shows the new value, it has to be sent.
  expect(asked.mock.calls.map(([, init]) => String(init?.body)).join()).toContain(String(new URLSearchParams(now)));
});

/** Another user approves this order on the same screen. */
async function approveAs(phone: Phone, name: string, what = 'Fixed deposit'): Promise<void> {
  // The cookie stays exchanged after this function. Whatever the test asks through the same phone
  // later is asked as the approver.
  const other = phone.another();
  await other.login(name);
  phone['cookie'] = other['cookie'];
  // Finds the order by the name in TXN_TO, which differs by kind of order: a product, a deposit or
  // an account. Hence the third parameter.
  const data = (await rowsOf(phone, 'WGT_ACTSUM_PENDAUTH')).find(({ TXN_TO }) => TXN_TO === what)!;
  await new processHandler().authTranAjaxRequest({}, { data });
}
/**
 * Takes the last row of the list, where the newest deposit is expected. An empty list gives
 * undefined, which the comparisons then report.
 */
const coming = async (phone: Phone): Promise<Row> => (await rowsOf(phone, 'WGT_INVST_LIST')).at(-1)!;

// Both ways to the next day: in yen the maker is asked, in dirhams the approver, who must agree to
// a new rate first.
test('a deposit that is too late for today begins on the next day, whether its maker or its approver is told, and is in the list at once', async () => {
  const phone = await logIn();
  await chooseDeposit('JPY');
  await choose(phone, 'INPUT_DEBIT_ORG_ACC_NO', 'WGT_DEPOSIT_ACCOUNTS', 'Machinery imports');
  screen.type({ TENOR: '3M', INPUT_DEBIT_AMOUNT: '900000' });
  await holds({ RATE: '0.50', BOOKING_DATE: daysFromNow(0) });
  screen.press('SUBMIT');
  await says('It is too late for today.');
  screen.answer('yesHandler');
  // Agreeing moves the date and nothing else. The amount and the rate have to survive, since the
  // order is sent from this form again.
  await holds({ BOOKING_DATE: nextDay(), INPUT_DEBIT_AMOUNT: '900000', RATE: '0.50' });
  screen.press('SUBMIT');
  await isTaken();
  await approve(phone, 'KARIM');
  expect(await coming(phone)).toMatchObject({
    DEPOSIT_NAME: `Fixed deposit, begins on ${dayInWords(nextDay()).english}`,
    DEPOSIT_AMOUNT: '900000',
  });
  // The money leaves the account at approval, though the deposit starts a day later: 8315000 less
  // 900000.
  expect(await balances(phone)).toMatchObject({ 'Machinery imports': '7415000' });

  await chooseDeposit('AED');
  await choose(phone, 'INPUT_DEBIT_ORG_ACC_NO', 'WGT_DEPOSIT_ACCOUNTS', 'Suppliers Gulf');
  screen.type({ TENOR: '3M', INPUT_DEBIT_AMOUNT: '8000' });
  await holds({ RATE: '4.40' });
  screen.press('SUBMIT');
  await isTaken();
  await approveAs(phone, 'KARIM');
  await says('The rate has changed from 4.40 to 4.45 percent.');
  screen.answer('yesHandler');
  // The yes to the rate doesn't yet move the day. That is a question of its own, asked at the
  // press on AUTHORIZE.
  await holds({ RATE: '4.45', BOOKING_DATE: daysFromNow(0) });
  screen.press('AUTHORIZE');
  await says('It is too late for today.');
  screen.answer('yesHandler');
  // The second yes must not undo the first: the new rate stays while the day moves.
  await holds({ RATE: '4.45', BOOKING_DATE: nextDay() });
  // The first press ended in a question, so the approval needs another one.
  screen.press('AUTHORIZE');
  // The last row can still be the deposit in yen for a moment, so the list is read until the new
  // one is there.
  await expect.poll(() => coming(phone)).toMatchObject({ DEPOSIT_CCY: 'AED', INTEREST_RATE: '4.45', START_DATE: nextDay() });
});

test('an order that the bank needn’t set up first is told as sent, and its approver reads a refusal in the bank’s words', async () => {
  const phone = await logIn();
  await chooseDeposit('GBP');
  await choose(phone, 'INPUT_DEBIT_ORG_ACC_NO', 'WGT_OWN_ACCOUNTS', 'Tax reserve');
  screen.type({ TENOR: '3M', INPUT_DEBIT_AMOUNT: '5000' });
  await holds({ RATE: '4.30' });
  // Replaces just what the form hears. The order itself is with the bank, or the approver couldn't
  // find it below. SETUP_REQUIRED is the text 'false' here, which would count as true if it were
  // tested as it stands.
  answers('SAVE_TXN', () => ({ TRANSACTION_REF_NO: '1', INPUT_FUNCTION_CODE: 'BOKING', SETUP_REQUIRED: 'false', MESSAGES: [] }));
  screen.press('SUBMIT');
  await says('sent for approval');
  await approveAs(phone, 'KARIM');
  await says('The rate has changed');
  screen.answer('yesHandler');
  await holds({ RATE: '4.35' });
  // The refusal names no question type, just a code and a text. The text has to reach the approver
  // unchanged.
  answers('UPDATE_TXN', () => ({ ERR_CODE: 'ERR_LIMIT', ERR_MESS: 'This is above your limit.' }));
  screen.press('AUTHORIZE');
  await says('This is above your limit.');
  // A refusal can't be overruled, so its dialog must not offer a yes.
  expect(screen.dialogs.at(-1)).not.toHaveProperty('yesHandler');
});

const question = { ERR_CODE: 'WARN_CUTOFF_VALIDATION', MSG_TYPE: 'WARN' };
// Messages alone don't make a question. They count when the reply is a warning, says it failed, or
// has header data with an empty reference. With a reference and none of these, the order is taken
// and the message is a mere note. A single message may also come without a list around it.
test.each([
  [{ REPLY_TYPE: 'WARN', MESSAGES: [question] }, true],
  [{ REPLY_TYPE: 'WARN', MESSAGES: question }, true],
  [{ success: 'false', TRANSACTION_REF_NO: '1', MESSAGES: [question] }, true],
  [{ TRANSACTION_REF_NO: '1', MESSAGES: [question] }, false],
  [{ TXN_HEADER_DATA: {}, TRANSACTION_REF_NO: '', MESSAGES: [question] }, true],
  [{ MESSAGES: [] }, false],
])('%o asks something first: %s', (reply, asks) => expect(Boolean(questionsIn(reply))).toBe(asks));

// The offer runs from 1 to 30 days, and both sides of its upper edge are tried: 31 days are
// refused, 30 get a rate.
test('a deposit can last until any day within a range, and its money can go to another bank when it is ended early', async () => {
  const phone = await logIn();
  await chooseDeposit('EUR', { PROD_CCY: 'TDSHR' });
  await choose(phone, 'INPUT_DEBIT_ORG_ACC_NO', 'WGT_DEPOSIT_ACCOUNTS', 'Tax reserve');
  screen.type({ INPUT_DEBIT_AMOUNT: '30000', TENOR: '1D-30D', LAST_DAY: daysFromNow(31) });
  await expect.poll(() => screen.field('LAST_DAY')?.message).toBe('Choose from 1 to 30 days.');
  screen.type({ LAST_DAY: daysFromNow(30) });
  // The account for the interest was never chosen. It follows the paying account until somebody
  // picks another.
  await holds({ RATE: '2.15', MATURITY_DATE: daysFromNow(30), INT_ACC_NUM: 'Tax reserve •••• 9077' });
  await choose(phone, 'PPL_ACC_NUM', 'WGT_DEPOSIT_ACCOUNTS', 'Istanbul');
  screen.press('SUBMIT');
  await isTaken();
  await approve(phone, 'KARIM', 'LAYLA');
  // 215600.00 less 30000.
  expect(await balances(phone)).toMatchObject({ 'Tax reserve': '185600.00' });

  const data = await coming(phone);
  await VMHR.executeHandler('INVST_TIDE_REDEEM', { menuId: 'INVST_TIDE_REDEEM', record: { data } });
  await shows('CONTAINER_TE_REDEEM');
  // The interest fits 2.15 percent for 30 days of a year of 360: 30000 × 0.0215 × 30 / 360 =
  // 53.75.
  await holds({ SERVICE_CATEGORY: 'Short deposit', BAL_TO_DATE: '30000.00', MATURITY_AMOUNT: '30053.75' });
  screen.press('SUBMIT');
  // Ending a deposit early asks the maker to confirm who they are before the order is taken.
  await shows('REAUTH_FORM_CONT');
  screen.type({ PARAM2: '123456' });
  screen.press('SUBMIT_REAUTH');
  await shows('CONTAINER_VYR_CONFIRM');
  // The order is for the principal, without the 53.75 that waiting until the last day would have
  // earned.
  expect(await approve(phone, 'KARIM', 'LAYLA')).toMatchObject({ TXN_AMOUNT: '30000.00' });
  // The money was directed to an account at another bank, so it has to show in the list of
  // external accounts.
  expect((await rowsOf(phone, 'WGT_EXTERNAL_ACC_SUMMARY_D'))[0]).toMatchObject({ CURRENT_BALANCE: '52410.90' });
});

test('a rejected deposit on call opens with its values, and begins on the day of its approval', async () => {
  const phone = await logIn();
  await chooseDeposit('EUR', onCall);
  await choose(phone, 'INPUT_DEBIT_ORG_ACC_NO', 'WGT_DEPOSIT_ACCOUNTS', 'Tax reserve');
  screen.type({ INPUT_DEBIT_AMOUNT: '2000.5' });
  await holds({ RATE: '1.60' });
  screen.press('SUBMIT');
  await isTaken();
  // Still the maker's screen: the rejection happens elsewhere, and the rejected order is then
  // opened for editing.
  await getEditTransaction(await decide(phone, 'REJECT_TXN', 'KARIM'));
  await shows('InvestmentFormPanelId');
  await holds({ PROD_CCY: 'CALL', INPUT_DEBIT_AMOUNT: '2000.50', RATE: '1.60' });
  // The start can't be chosen for this product, and a reopened order must not bring the question
  // back.
  expect(screen.field('BOOKING_TYPE')).toMatchObject({ hidden: true });
  await choose(phone, 'INPUT_DEBIT_ORG_ACC_NO', 'WGT_DEPOSIT_ACCOUNTS', 'Operating');
  // Both accounts for the money coming back had been taken over from the paying account, so they
  // change along with it, even in a reopened order.
  await holds({ RATE: '1.60', PPL_ACC_NUM: 'Operating account •••• 1901', INT_ACC_NUM: 'Operating account •••• 1901' });
  // An order that exists is changed with UPDATE, where a new one is sent with SUBMIT.
  screen.press('UPDATE');
  await isTaken();
  await approve(phone, 'KARIM');
  // A deposit on call has no last day, so the field is empty rather than missing.
  expect(await coming(phone)).toMatchObject({ DEPOSIT_NAME: 'Call deposit', DEPOSIT_AMOUNT: '2000.50', MATURITY_DATE: '' });
});

test('a deposit for a number of days of one’s own is never renewed, which its approver reads', async () => {
  const phone = await logIn();
  await chooseDeposit('EUR');
  await choose(phone, 'INPUT_DEBIT_ORG_ACC_NO', 'WGT_OWN_ACCOUNTS', 'Operating');
  screen.type({ TENOR: 'OFF_TENURE', INPUT_DEBIT_AMOUNT: '10000' });
  // Typed in a second step, because the number of days belongs to the choice of OFF_TENURE that
  // comes before it.
  screen.type({ NUMBER_OF_DAYS: '100' });
  await holds({ RATE: expect.any(String), AUTO_RENEW: 'SET_AS_INST' });
  screen.press('SUBMIT');
  await isTaken();
  const [waiting] = await rowsOf(phone, 'WGT_ACTSUM_PENDAUTH');
  // Asks the bank directly, to see what the approver's form would be given and not what the
  // maker's form shows.
  const { DETAIL } = await phone.ask('GET_TXN', { INPUT_REFERENCE_NO: waiting.TXN_REF_NUM });
  // The form says SET_AS_INST where the bank keeps N. The reopened order below must turn it back,
  // or the choice would look unset.
  expect(DETAIL).toMatchObject({ AUTO_RENEW: 'N', TXN_MORE: expect.stringContaining('Pay it back') });
  await getEditTransaction(await decide(phone, 'REJECT_TXN', 'KARIM'));
  await shows('InvestmentFormPanelId');
  await holds({ TENOR: 'OFF_TENURE', NUMBER_OF_DAYS: '100', AUTO_RENEW: 'SET_AS_INST' });
});

test('a deposit on call can also be approved at another rate', async () => {
  const phone = await logIn();
  // The bank may name the day on which the money starts instead of that of the booking.
  answers('GET_RATE_ACTION', (reply) => ({ ...reply, BOOKING_DATE: undefined }));
  await chooseDeposit('GBP', onCall);
  await choose(phone, 'INPUT_DEBIT_ORG_ACC_NO', 'WGT_DEPOSIT_ACCOUNTS', 'Tax reserve');
  screen.type({ INPUT_DEBIT_AMOUNT: '5000' });
  await holds({ RATE: '3.70' });
  screen.press('SUBMIT');
  await isTaken();
  // The name has to be given, since the default would look for a fixed deposit and find none.
  await approveAs(phone, 'KARIM', 'Call deposit');
  await says('The rate has changed from 3.70 to 3.75 percent.');
  screen.answer('yesHandler');
  await holds({ RATE: '3.75' });
  screen.press('AUTHORIZE');
  // The new rate has to be booked although the reply about rates had no BOOKING_DATE.
  await expect.poll(() => coming(phone)).toMatchObject({ DEPOSIT_CCY: 'GBP', INTEREST_RATE: '3.75' });
});

test('a rejected deposit for the next day keeps the rate and the days of the next day', async () => {
  const phone = await logIn();
  await chooseDeposit('EUR', { BOOKING_TYPE: 'TOM' });
  await choose(phone, 'INPUT_DEBIT_ORG_ACC_NO', 'WGT_DEPOSIT_ACCOUNTS', 'Tax reserve');
  screen.type({ TENOR: '3M', INPUT_DEBIT_AMOUNT: '5000' });
  await holds({ BOOKING_DATE: nextDay() });
  // Remembers the last day as first worked out from tomorrow. Reopening must not count again from
  // today, which would end the deposit a day early.
  const { MATURITY_DATE } = screen.form.getModelData();
  screen.press('SUBMIT');
  await isTaken();
  await getEditTransaction(await decide(phone, 'REJECT_TXN', 'KARIM'));
  await shows('InvestmentFormPanelId');
  await holds({ BOOKING_TYPE: 'TOM', BOOKING_DATE: nextDay(), MATURITY_DATE, RATE: '2.20' });
});

/**
 * Opens a form for one existing deposit and waits until its number is there, so the tests can
 * choose and type at once.
 */
const change = async (phone: Phone, functionCode: string, number: string): Promise<void> => {
  const data = (await rowsOf(phone, 'WGT_DEPOSIT_SUMMARY_D')).find(({ DEPOSIT_ID }) => DEPOSIT_ID === number)!;
  const opening = formOfFunction(functionCode)!;
  await openForm(opening, data);
  await shows(opening.container);
  await holds({ BOOKING_REFERENCE_NO: number });
};

// The third value is the name under which the approver finds the order: the deposit for
// instructions, the receiving account for a withdrawal. The fourth is the field with the day,
// which differs by function.
test.each([
  ['AMSTIR', {}, 'Three months', 'BUSINESS_DATE'],
  ['WHDRWL', { INPUT_DEBIT_AMOUNT: '30000' }, 'Operating account •••• 1901', 'WITHDRAW_DATE'],
])('%s for a deposit is approved for the next possible day, and by all necessary approvers', async (functionCode, typed, what, day) => {
  const phone = await logIn();
  await change(phone, functionCode, 'D50042');
  await choose(phone, 'PPL_ACC_NUM', 'WGT_DEPOSIT_ACCOUNTS', 'Operating');
  screen.type(typed);
  screen.press('SUBMIT');
  await isTaken();
  await approveAs(phone, 'KARIM', what);
  await says(`It is too late for today. Do it on ${dayInWords(nextDay()).english}?`);
  screen.answer('yesHandler');
  // The day that was agreed to must stand in the form before the approval, because it is sent from
  // there.
  await holds({ [day]: nextDay(), SETTLEMENT_CURRENCY: 'EUR' });
  // Presses twice, as an impatient user might. The approval still has to end in its confirmation.
  await pressTwice('AUTHORIZE');
  await shows('CONTAINER_VYR_CONFIRM');
  // The withdrawal ends in another status than the instructions, so the expected one depends on
  // the function.
  const status = functionCode === 'WHDRWL' ? 'IO' : 'AH';
  expect(screen.form.getModelData()).toMatchObject({ OD_STATUS: status });
});

test('taking money out of a deposit is sent once its maker can have read what arrives; the approver sees that in their own number format', async () => {
  const phone = await logIn();
  await change(phone, 'WHDRWL', 'D50042');
  await choose(phone, 'PPL_ACC_NUM', 'WGT_DEPOSIT_ACCOUNTS', 'Operating');
  readingTime.least = 800;
  onTestFinished(() => void (readingTime.least = 0));
  screen.type({ INPUT_DEBIT_AMOUNT: '32550' });
  screen.press('SUBMIT');
  await says('The bank has just worked out the rate');
  readingTime.least = 0;
  screen.answer('okHandler');
  // 32550 USD divided by 1.085 are 30000 EUR.
  await holds({ EXCHNG_RATE_DTLS: expect.stringContaining('32,550.00 USD = 30,000.00 EUR') });
  await choose(phone, 'PPL_ACC_NUM', 'WGT_DEPOSIT_ACCOUNTS', 'Payroll');
  // This account is in dollars like the deposit, so nothing is converted. The old text and amount
  // must go, or the order would still promise euros.
  await holds({ EXCHNG_RATE_DTLS: '', PAYMENT_AMOUNT: '' });
  await choose(phone, 'PPL_ACC_NUM', 'WGT_DEPOSIT_ACCOUNTS', 'Suppliers Kuwait');
  // Back to a foreign currency, now one with three decimals, which the amount has to show.
  await holds({ EXCHNG_RATE_DTLS: expect.stringContaining('32,550.00 USD = 10,005.225 KWD') });
  screen.press('SUBMIT');
  await isTaken();
  // Changed after the maker has submitted, so the text in the approver's form can't be a copy of
  // the maker's.
  preferences.setPreferences({ AMOUNT: 'EURO' });
  onTestFinished(() => preferences.setPreferences({ AMOUNT: 'US' }));
  await approveAs(phone, 'KARIM', 'Suppliers Kuwait •••• 5502');
  await says('It is too late for today.');
  screen.answer('yesHandler');
  // The same sums as above, written anew: 32.550,00 is the maker's 32,550.00.
  await holds({ EXCHNG_RATE_DTLS: expect.stringContaining('32.550,00 USD = 10.005,225 KWD') });
  screen.press('AUTHORIZE');
  // Somebody else has to approve so large an amount, too.
  await isTaken('Approved in part');
  // The money leaves on the day to which the user has agreed.
  const rows = await rowsOf(phone, 'WGT_DEPOSIT_SUMMARY_D');
  expect(rows.find(({ DEPOSIT_ID }) => DEPOSIT_ID === 'D50042')).toMatchObject({ DEPOSIT_AMOUNT: '80000.00' });
});

const late = 'It is too late for today.';
// Besides the function, each row has its field for the day, its field for the account, further
// values to type, and the questions in the order in which the bank and the form ask them.
test.each([
  ['DECALL', 'CALL_DATE', 'PPL_ACC_NUM', { CALLNOTICE_PERIOD: '0' }, [late, 'Without notice the bank may charge for it.']],
  ['CDTPUP', 'TOPUP_DATE', 'INPUT_DEBIT_ORG_ACC_NO', {}, [late]],
])('%s: the later day that its maker agrees to, and the notice, also stand in the order that comes back', async (...order) => {
  const [functionCode, day, account, typed, questions] = order;
  const phone = await logIn('BEN');
  await change(phone, functionCode, 'D50066');
  await choose(phone, account, 'WGT_DEPOSIT_ACCOUNTS', 'Fish market');
  screen.type({ INPUT_DEBIT_AMOUNT: '1000', ...typed });
  // Every question stops the submission, so each takes a press of its own. The later day must hold
  // after each yes, also while the question about notice is still open.
  for (const question of questions) {
    screen.press('SUBMIT');
    await says(question);
    screen.answer('yesHandler');
    await holds({ [day]: nextDay() });
    // The press ends only after the answer.
    await new Promise((done) => setTimeout(done));
  }
  screen.press('SUBMIT');
  await isTaken();
  await getEditTransaction(await decide(phone, 'REJECT_TXN', 'DANA'));
  // The rejected order must come back with the day that was agreed to and with the notice, not
  // with today and a default.
  await holds({ [day]: nextDay(), ...typed });
});

test('money out of a deposit is converted also where the bank calls its currency CURRENCY_CODE', async () => {
  const phone = await logIn();
  // Takes CCY_CODE out of the details and puts its value back as CURRENCY_CODE. The old name is
  // gone entirely, so the form can't fall back on it.
  answers('INIT_ACTION', ({ INVST_DETAILS, ...reply }) => {
    const { CCY_CODE: CURRENCY_CODE, ...details } = INVST_DETAILS as Row;
    return { ...reply, INVST_DETAILS: { ...details, CURRENCY_CODE } };
  });
  await change(phone, 'WHDRWL', 'D50042');
  await choose(phone, 'PPL_ACC_NUM', 'WGT_DEPOSIT_ACCOUNTS', 'Operating');
  screen.type({ INPUT_DEBIT_AMOUNT: '10850' });
  // Without a currency to convert from, this text would stay empty. 10850 USD at 1.085 are 10000
  // EUR.
  await holds({ EXCHNG_RATE_DTLS: expect.stringContaining('10,850.00 USD = 10,000.00 EUR') });
});

test('people read why a deposit can’t be changed', async () => {
  await logIn();
  answers('INIT_ACTION', () => ({ REPLY_TYPE: 'ERROR', ERR_MESS: 'It has ended.' }));
  await openForm(formOfFunction('WHDRWL')!);
  await says('It has ended.');
});

test('a deposit that can’t be renewed is paid out, and its new instructions say so', async () => {
  const phone = await logIn();
  // Changes one value in the bank's own reply and leaves the rest, so the form otherwise loads as
  // usual.
  answers('INIT_ACTION', (reply) => ({ ...reply, INVST_DETAILS: { ...(reply.INVST_DETAILS as Row), AUTO_RENEW: 'N' } }));
  await change(phone, 'AMSTIR', 'D50017');
  // The bank's N is shown as SET_AS_INST, the form's choice for paying out.
  await holds({ AUTO_RENEW: 'SET_AS_INST' });
});

test('new instructions are made and read at a bank whose lists have no reference for them, and which knows them under the codes of deposits', async () => {
  const phone = await logIn();
  // Removes the reference from the row and keeps it as the expected value. The form gets the row
  // without it and has to find the number some other way.
  const [{ INVST_UNIQ_REF_NO: number, ...listed }] = await rowsOf(phone, 'WGT_DEPOSIT_SUMMARY_D');
  await openForm(formOfFunction('AMSTIR')!, listed);
  await shows('AmendSSIFormPanelId');
  await holds({ BOOKING_REFERENCE_NO: number });
  await choose(phone, 'PPL_ACC_NUM', 'WGT_DEPOSIT_ACCOUNTS', 'Payroll');
  screen.press('SUBMIT');
  await isTaken();
  const [order] = await rowsOf(phone, 'WGT_ACTSUM_PENDAUTH');
  // The usual request for an order brings nothing here, so the details have to come from
  // INIT_TXN_DTLS.
  answers('GET_TXN', () => ({}));
  answers('INIT_TXN_DTLS', () => ({ INVST_DETAILS: { CURRENCY_CODE: 'EUR', PPL_ACC_NUM: '001204827730' } }));
  getViewTranDetails({}, order);
  await shows('TXN_ACT_SUMRY_CON_ID');
  // CURRENCY_CODE from the reply lands in CCY_CODE, and the reference, which the reply doesn't
  // have, comes from the listed row.
  await holds({ CCY_CODE: 'EUR', PPL_ACC_NUM: '001204827730', INPUT_REFERENCE_NO: order.TXN_REF_NUM });
});

test('new instructions for a deposit on call are taken and approved, too: the bank begins all of them under one code', async () => {
  const phone = await logIn();
  await change(phone, 'AMSTIR', 'D50055');
  await choose(phone, 'PPL_ACC_NUM', 'WGT_DEPOSIT_ACCOUNTS', 'Operating');
  screen.press('SUBMIT');
  await isTaken();
  await approve(phone, 'KARIM');
  // Opens the same deposit again after the approval, to see that the bank has kept the new
  // account.
  await change(phone, 'AMSTIR', 'D50055');
  await holds({ PPL_ACC_NUM: 'Operating account •••• 1901' });
});

test('instructions to pay the money to another bank need a digital signature', async () => {
  const phone = await logIn();
  await change(phone, 'AMSTIR', 'D50017');
  await choose(phone, 'PPL_ACC_NUM', 'WGT_DEPOSIT_ACCOUNTS', 'Istanbul');
  screen.press('SUBMIT');
  await isTaken();
  // Set after the maker is done, so it affects the approval alone.
  vi.spyOn(systemPreferences, 'getChannel').mockReturnValue('3');
  // The bank's page answers as soon as it is asked.
  const page = setInterval(() => void takeSignature({ SIGNED_DATA: 'abc' }), 10);
  // The signature is awaited during this call. The timer has to run beforehand, or the approval
  // would wait for an answer that nobody gives.
  await approveAs(phone, 'KARIM', 'Twelve months');
  clearInterval(page);
  await shows('CONTAINER_VYR_CONFIRM');
  expect(screen.form.getModelData()).toMatchObject({ OD_STATUS: 'AH' });
});

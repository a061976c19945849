/*
 * Plays a user who pays cards through the three card forms, against a simulated bank. Each test
 * logs in, opens a form and awaits its container before it touches a field, because lists, dates
 * and rates arrive later. Input goes through the screen, while the session from logIn asks the
 * bank directly for rows and for what it has stored. Choosing from a list takes two steps: typing
 * the value, then sending vyrafterselect with the row, since the rules take the other values from
 * that row. Replies replaced with bankAnswers must be in place before the step that asks for them.
 */
import { expect, test, vi } from 'vitest';
import { screen } from '../../framework/forms/test-binding';
import '../payments/core/services';
import { answers } from '../shell/answers';
import { openForm } from '../shell/open';
import { openingSaved } from '../shell/transactions';
import { answers as bankAnswers, describes, holds, logIn, says, shows, signed } from '../test-bank';
import { cardPayment, cardTopUp, otherCard } from '.';
import { payFromAccount, payOntoCard } from './payment';

/**
 * Both have the form "number-name". numberIn cuts at the first hyphen, so '5412750000001234-Travel
 * card' becomes '5412750000001234'.
 */
const card = { DEBIT_ACC_NUM: '001204821901-Operating account', CARDACCTNO: '5412750000001234-Travel card' };
/**
 * Stands in for what choosing from the lists would fill. Both CREDIT_CCY and CURRENCY are set
 * because payFromAccount reads the card's currency from the first and payOntoCard from the second.
 */
const shown = { INPUT_DEBIT_ACC_NO: '001204821901', INPUT_DEBIT_CURRENCY: 'EUR', CREDIT_CCY: 'EUR', CURRENCY: 'EUR' };

// Each row leaves out or spoils one thing: the account, the card, the amount. The second has no
// amount either, but the choice of the card is checked before the amount, so the card's message is
// the one to expect.
test.each([
  [payFromAccount, { CARDACCTNO: card.CARDACCTNO, INPUT_DEBIT_AMOUNT: '5' }, 'DEBIT_ACC_NUM', 'Choose the account to pay from.'],
  [payOntoCard, { DEBIT_ACC_NUM: card.DEBIT_ACC_NUM }, 'CARDACCTNO', 'Choose the card to pay.'],
  [payFromAccount, { ...card, INPUT_DEBIT_AMOUNT: '0.00' }, 'INPUT_DEBIT_AMOUNT', 'Enter an amount above zero.'],
] as const)('%o with %o: "%s" says "%s"', async (define, set, field, message) => {
  await logIn();
  // Both functions define rules for the same form id, so the one under test is called here, before
  // the form opens.
  define();
  await openForm({ ...cardPayment, sets: [], set });
  await shows('CONTAINER_CRDPI');
  screen.press('SUBMIT');
  await vi.waitFor(() => expect(screen.field(field)?.message).toBe(message));
});

test('the bank gets only the numbers of card and account, and the form shows them with their names again', async () => {
  const phone = await logIn();
  payFromAccount();
  await openForm({ ...cardPayment, sets: [], set: { ...card, ...shown, INPUT_DEBIT_AMOUNT: '5.00' } });
  await shows('CONTAINER_CRDPI');
  // The day isn't among the preset values, so the test waits until the form has filled it before
  // submitting.
  await holds({ INPUT_VALUE_DATE: expect.any(String) });
  // Set only now, so that the calls recorded are those from SUBMIT on. The spy still passes each
  // request through, so the bank really saves the payment.
  const asked = vi.spyOn(globalThis, 'fetch');
  screen.press('SUBMIT');
  await signed();
  const sent = asked.mock.calls.map(([, init]) => decodeURIComponent(String(init?.body))).find((body) => body.includes('SAVE_TXN'));
  // The account's number comes from INPUT_DEBIT_ACC_NO, the card's from the part before the
  // hyphen. The pattern also fixes that the two fields follow each other in this order.
  expect(sent).toMatch(/"DEBIT_ACC_NUM":"001204821901","CARDACCTNO":"5412750000001234"/);
  const [row] = (await phone.ask('INIT_DATA_ACTION', { WIDGET_ID: 'WGT_ACTSUM_PENDAUTH' })).response.value.ALL_RECORDS;
  expect(row).toMatchObject({ TXN_TO: 'Travel card •••• 1234', TXN_AMOUNT: '5.00', TXN_CCY: 'EUR' });
});

test.each<[string, 'view'?]>([['made from a template'], ['that waits for approval', 'view']])(
  'a payment %s shows what is due and available today, not when it was saved',
  async (_, mode) => {
    await logIn();
    // 77.00 and, below, 9.00 EUR are outdated on purpose: the form must replace them from the
    // current rows of card and account. The typed amount isn't among the renewed values and stays
    // 5.00.
    const saved = { CARDACCTNO: '4000120000005678', INPUT_DEBIT_ORG_ACC_NO: 'Operating account •••• 1901', PAY_DUE_AMT: '77.00' };
    await openForm({ ...cardPayment, mode, set: { ...shown, ...saved, DEBIT_AVAL_BAL: '9.00 EUR', INPUT_DEBIT_AMOUNT: '5.00' } });
    await shows('CONTAINER_CRDPI');
    await holds({ PAY_DUE_AMT: '1200.00', DEBIT_AVAL_BAL: '73,250.75 EUR', INPUT_DEBIT_AMOUNT: '5.00' });
  },
);

test('no delay is announced if only the account’s currency is past its cut-off time: the card’s still leaves today', async () => {
  const phone = await logIn();
  await openForm(cardPayment);
  await shows('CONTAINER_CRDPI');
  // The order matters: with the account alone the notice about JPY must appear, and choosing the
  // card must then remove it.
  for (const [field, widget, name] of [
    ['DEBIT_ACC_NUM', 'WGT_OWN_ACCOUNTS', 'Machinery imports'],
    ['CARDACCTNO', 'WGT_CARDS_TO_PAY', 'Travel card'],
  ]) {
    const { response } = await phone.ask('INIT_DATA_ACTION', { WIDGET_ID: widget, REFRESH_DATA: 'Y' });
    const row = response.value.ALL_RECORDS.find((each: object) => JSON.stringify(each).includes(name));
    // Rows of cards have CARD_NO, rows of accounts don't and fall back to INPUT_ORG_ACC_NO.
    screen.type({ [field]: row.CARD_NO ?? row.INPUT_ORG_ACC_NO });
    screen.form.handlerEvent('vyrafterselect', field, row);
    await holds({ CUT_OFF_TIME: field === 'CARDACCTNO' ? '' : expect.stringContaining('JPY') });
  }
});

test('a card can be chosen and paid regularly where the bank’s form has sections for its details and for the days', async () => {
  await logIn();
  // The old CREDIT_FIELD_SET must be renamed first. The other way round, CARD_TO would become
  // CREDIT_FIELD_SET and then DETAILS as well, and no section would have the name that the rules
  // look for.
  await describes(cardPayment.form, (form) =>
    form
      .replaceAll('"CREDIT_FIELD_SET"', '"DETAILS"')
      .replaceAll('"CARD_TO"', '"CREDIT_FIELD_SET"')
      .replaceAll('"CUT_OFF_TIME"', '"SI_VALUES"'),
  );
  await openForm({ ...cardPayment, sets: [] });
  await shows('CONTAINER_CRDPI');
  // No card is chosen yet, so the section is visible only because hasChoice finds it among the
  // owners of the card's field.
  await vi.waitFor(() => expect(screen.field('CARDACCTNO')?.owner).toMatchObject({ itemId: 'CREDIT_FIELD_SET', hidden: false }));
  expect(screen.field('SI_VALUES')?.hidden).toBe(true);
  screen.type({ SI_OPTION: 'Y' });
  expect(screen.field('SI_VALUES')?.hidden).toBe(false);
});

test('where the bank refuses to convert an amount, the user reads why', async () => {
  await logIn();
  // USD replaces the EUR from shown, so account and card differ in currency and the amount has to
  // be converted.
  await openForm({ ...cardPayment, sets: [], set: { ...card, ...shown, CREDIT_CCY: 'USD' } });
  await shows('CONTAINER_CRDPI');
  bankAnswers('GET_EXCHANGE_RATE', () => ({ success: 'false', ERR_MESS: ['No dollars are sold today.'] }));
  screen.type({ INPUT_DEBIT_AMOUNT: '5.00' });
  screen.press('SUBMIT');
  await says('No dollars are sold today.');
});

test('a prepaid card gets the amount that was typed, and the account pays in its own currency', async () => {
  const phone = await logIn();
  // Asks as the first user unless another session is given, which the approver's part below needs.
  const rows = async (WIDGET_ID: string, of = phone) =>
    (await of.ask('INIT_DATA_ACTION', { WIDGET_ID, REFRESH_DATA: 'Y' })).response.value.ALL_RECORDS;
  const [drivers] = (await rows('WGT_ED_CARD_SUMMARY')).filter(
    ({ PREPAID_CARD_NAME }: Record<string, string>) => PREPAID_CARD_NAME === 'Drivers',
  );
  await openForm({ ...cardTopUp, extra: drivers });
  await shows('CONTAINER_ECRDPI');
  const [account] = await rows('WGT_OWN_ACCOUNTS');
  screen.type({ DEBIT_ACC_NUM: account.INPUT_ORG_ACC_NO });
  screen.form.handlerEvent('vyrafterselect', 'DEBIT_ACC_NUM', account);
  await holds({ CARDACCTNO: expect.stringMatching(/^6011300000002202-AED-Drivers-120.50-/), CURRENCY: 'AED' });
  screen.type({ INPUT_CREDIT_AMOUNT: '398.30' });
  // At the rate of 3.983, 398.30 AED cost 398.30 / 3.983 = 100.00 in the account's currency.
  await holds({ INPUT_DEBIT_AMOUNT: '100.00' });
  screen.press('SAVE_TXN');
  await signed();

  const approver = phone.another();
  await approver.login('KARIM');
  const waiting = (await rows('WGT_ACTSUM_PENDAUTH', approver)).slice(0, 1);
  expect(waiting[0]).toMatchObject({ TXN_TO: 'Drivers', TXN_AMOUNT: '100.00', TXN_CREDIT_AMOUNT: '398.30', TXN_CREDIT_CCY: 'AED' });
  // The approver sees the amounts that were signed, though the rate has changed since.
  bankAnswers('GET_EXCHANGE_RATE', (reply) => ({ ...reply, INPUT_DEBIT_AMOUNT: '105.00' }));
  await openForm(openingSaved(cardTopUp, 'view'), waiting[0]);
  await holds({ INPUT_CREDIT_AMOUNT: '398.30', RATE_CONV_11: expect.stringContaining('3.983') });
  // The amount is checked once more after this, so that a late reply with 105.00 would be noticed.
  await answers(screen.form);
  await holds({ INPUT_DEBIT_AMOUNT: '100.00' });
  await approver.ask('AUTH_TXN', { SELECTED_RECORDS: JSON.stringify({ SELECTED_RECORDS: waiting }) });
  // The card had 120.50 and gets 398.30, which makes 518.80: the typed amount arrives, not the
  // 100.00 that the account pays.
  expect(await rows('WGT_ED_CARD_SUMMARY')).toContainEqual(
    expect.objectContaining({ PREPAID_CARD_NAME: 'Drivers', AVAILABLE_BALANCE: '518.80' }),
  );
});

test('the card of another bank needs its bank, and is sent like any other', async () => {
  const phone = await logIn();
  await openForm(otherCard);
  await shows('CONTAINER_TP_CARD');
  await holds({ INPUT_VALUE_DATE: expect.any(String) });
  const [account] = (await phone.ask('INIT_DATA_ACTION', { WIDGET_ID: 'WGT_OWN_ACCOUNTS', REFRESH_DATA: 'Y' })).response.value.ALL_RECORDS;
  screen.type({ INPUT_DEBIT_ORG_ACC_NO: account.INPUT_ORG_ACC_NO });
  screen.form.handlerEvent('vyrafterselect', 'INPUT_DEBIT_ORG_ACC_NO', account);
  await holds({ INPUT_DEBIT_CURRENCY: 'EUR' });
  screen.type({ CARD_PAY_TYPE: 'ECRDPAY' });
  // With no card chosen, codeGiven stays silent about the bank's code and leaves the message to
  // the card's own field.
  screen.press('SUBMIT');
  await vi.waitFor(() => expect(screen.field('BENE_ACC_NO_ECRDPAY')?.message).toBeTruthy());
  // Typed before the card's values, because a change of this field runs forgetCard, which would
  // empty them again.
  screen.type({ BENE_TYPE_ECRDPAY: 'ADHOC' });
  screen.type({
    BENE_ACC_NO_ADH_ECRDPAY: '4532015112830367',
    BENE_ACC_NAME_ADH_ECRDPAY: 'Mona Farid',
    BENE_COUNTRY_ADH: 'GB',
    PAYMENT_CURRENCY: 'EUR',
  });
  screen.type({ INPUT_CREDIT_AMOUNT: '1,250.00' });
  screen.press('SUBMIT');
  await vi.waitFor(() => expect(screen.field('BENE_IDEN_CODE')?.message).toBe('Please enter Sort code'));
  screen.type({ BENE_IDEN_CODE: '201530' });
  screen.press('SUBMIT');
  await signed();
  const [row] = (await phone.ask('INIT_DATA_ACTION', { WIDGET_ID: 'WGT_ACTSUM_PENDAUTH' })).response.value.ALL_RECORDS;
  expect(row).toMatchObject({ TXN_TO: 'Mona Farid', TXN_AMOUNT: '1250.00', TXN_MORE: expect.stringContaining('United Kingdom') });
  // The form's own fields are sent under the common names: BENE_ACC_NO_ADH_ECRDPAY as
  // BENE_ACC_NO_ADH, and BENE_IDEN_CODE as BENE_IDN_CODE_ADH.
  expect(await phone.detailsOf(row)).toMatchObject({ BENE_ACC_NO_ADH: '4532015112830367', BENE_IDN_CODE_ADH: '201530' });
});

test('a payment to a card of another bank opens with its currency when it is corrected, and with the countries for a new card', async () => {
  const phone = await logIn();
  const rows = async (WIDGET_ID: string, more = {}) =>
    (await phone.ask('INIT_DATA_ACTION', { WIDGET_ID, REFRESH_DATA: 'Y', ...more })).response.value.ALL_RECORDS;
  const choose = (field: string, row: Record<string, string>) => {
    screen.type({ [field]: row.BENE_ACC_NO ?? row.INPUT_ORG_ACC_NO });
    screen.form.handlerEvent('vyrafterselect', field, row);
  };
  await openForm(otherCard);
  await shows('CONTAINER_TP_CARD');
  await holds({ INPUT_VALUE_DATE: expect.any(String) });
  choose(
    'INPUT_DEBIT_ORG_ACC_NO',
    (await rows('WGT_OWN_ACCOUNTS')).find(({ ACCO_NAME }: Record<string, string>) => ACCO_NAME === 'Payroll'),
  );
  screen.type({ CARD_PAY_TYPE: 'ECRDPAY', BENE_TYPE_ECRDPAY: 'REGIS' });
  const { widgetId } = screen.field('BENE_ACC_NO_ECRDPAY')!.config as unknown as { widgetId: string };
  // The form's own vyrbeforeload gives the parameters, so the bank returns the list that a user
  // would see for the chosen account.
  const [card] = await rows(widgetId, screen.form.handlerEvent('vyrbeforeload', 'BENE_ACC_NO_ECRDPAY', {}) as object);
  choose('BENE_ACC_NO_ECRDPAY', card);
  screen.type({ PAYMENT_CURRENCY: 'EUR', INPUT_CREDIT_AMOUNT: '650' });
  screen.press('SUBMIT');
  await signed();
  const approver = phone.another();
  await approver.login('KARIM');
  const waiting = (await rows('WGT_ACTSUM_PENDAUTH')).slice(0, 1);
  await approver.ask('REJECT_TXN', { SELECTED_RECORDS: JSON.stringify({ SELECTED_RECORDS: waiting }), OD_REJECT_REASON: 'Wrong day' });
  // The bank has the card under the names that all cards have.
  const [rejected] = await rows('WGT_ACTSUM_REJTRAN');
  // Drops the fields ending in _ECRDPAY from the reply, even the type of payee, so that takeKept
  // has to fill them from the common names.
  bankAnswers('GET_TXN', (reply) => ({
    ...reply,
    DETAIL: Object.fromEntries(Object.entries(reply.DETAIL as object).filter(([field]) => !field.endsWith('_ECRDPAY'))),
  }));
  await openForm(openingSaved(otherCard, 'edit'), rejected);
  await shows('CONTAINER_TP_CARD');
  await holds({ BENE_ACC_NO_ECRDPAY: card.BENE_ACC_NO, BENE_ACC_NAME_ECRDPAY: card.ACCO_NAME, BENE_IDEN_CODE_ECRDPAY: expect.any(String) });
  await vi.waitFor(() => expect(screen.form.lists.get('BENE_COUNTRY_ADH')?.[0]).toContain('GB'));
  await holds({ PAYMENT_CURRENCY: 'EUR', INPUT_CREDIT_AMOUNT: '650.00', INPUT_DEBIT_AMOUNT: '705.25' });
});

test('a typed card isn’t sent with the bank of the registered card that was chosen before', async () => {
  const phone = await logIn();
  await openForm(otherCard);
  await shows('CONTAINER_TP_CARD');
  const params = { ...(screen.form.handlerEvent('vyrbeforeload', 'BENE_ACC_NO', {}) as object), REFRESH_DATA: 'Y' };
  const { widgetId: WIDGET_ID } = screen.field('BENE_ACC_NO')!.config as unknown as { widgetId: string };
  const [fuel] = (await phone.ask('INIT_DATA_ACTION', { ...params, WIDGET_ID })).response.value.ALL_RECORDS;
  screen.form.handlerEvent('vyrafterselect', 'BENE_ACC_NO', fuel);
  // Neither field is in cardFields. They are emptied below only because forgetCard also clears
  // what ownedBy reports for BENE_ACC_NO.
  await holds({ BENE_BANK_BIC: fuel.SWIFTCODE, beneId: fuel.BENEID });
  screen.type({ BENE_TYPE: 'ADHOC' });
  await holds({ BENE_BANK_BIC: '', beneId: '' });
});

test('a company pays only the kinds of cards that it has agreed on', async () => {
  await logIn('BEN');
  await openForm(otherCard);
  await shows('CONTAINER_TP_CARD');
  await holds({ INPUT_VALUE_DATE: expect.any(String) });
  screen.type({ CARD_PAY_TYPE: 'ECRDPAY' });
  screen.type({ BENE_TYPE_ECRDPAY: 'ADHOC' });
  // Comes last, as both changes above empty this field. Without the code, codeGiven would stop the
  // payment before mayPay asks the bank.
  screen.type({ BENE_IDEN_CODE: '201530' });
  screen.press('SUBMIT');
  await says('Your company has not agreed with the bank on paying this: A card of another bank');
});

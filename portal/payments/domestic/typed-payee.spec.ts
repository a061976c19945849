/*
 * Runs the payment forms for typed payees, cards and accounts at the bank itself against a test
 * bank, from login to the confirmation page. A test logs in, opens a form with some values already
 * set, waits for its container, types, and then waits for what the form works out or the bank
 * answers. All tests act on the one `screen`, which stands for the form that is open now, so
 * `shows` has to be awaited before anything is typed. Where a test changes the bank's answers or
 * its description of a form, it does so before opening the form.
 */
import { expect, test, vi } from 'vitest';
import { sentData } from '../../../framework/forms/actions';
import { screen } from '../../../framework/forms/test-binding';
import { openForm } from '../../shell/open';
import type { Phone } from '../../../sandbox/portal/test-client';
import { answers, describes, holds, logIn, shows, signed } from '../../test-bank';
import '../core/services';
import { byBic, domestic, inBank, ukDomestic, withinIndia } from '../forms';

/**
 * The paying account, set on opening so that no test has to choose it. It is in EUR, which is why
 * a payment in GBP is converted.
 */
const account = { INPUT_DEBIT_ORG_ACC_NO: 'Operating account •••• 1901', INPUT_DEBIT_ACC_NO: '001204821901', INPUT_DEBIT_CURRENCY: 'EUR' };

/**
 * The order matters: `test.each` puts the name into the title, and one test reads the account
 * number as `way[5]`.
 */
type Way = [name: string, form: typeof byBic, code: string, search: string, list: string, account: string, currency: string];
const ways: Way[] = [
  ['by sort code', ukDomestic, 'BRNCH_ADC_SORT_CODE', 'CONTAINER_SORT_LOOKUP', 'SORT_REF_WGT', '12345678', 'GBP'],
  ['by BIC', byBic, 'SWIFT_CODE', 'CONTAINER_BIC_CODE', 'BANK_REF_WGT', 'DE89370400440532013000', 'EUR'],
  ['within India', withinIndia, 'IFSC_CODE', 'CONT_INDPAY_IFSC', 'IFSC_REF_WGT', '50100234567891', 'INR'],
];

/**
 * Leaves the form complete but not submitted, with the bank found; the callers go on from there.
 */
async function payRosa(phone: Phone, [, form, code, search, list, BENE_AC_NO, PAYMENT_CURRENCY]: Way): Promise<void> {
  await openForm({ ...form, set: { ...form.set, ...account } });
  await shows(form.container);
  // The account number is typed in small letters, and the last check expects it in capitals. Only
  // the one by BIC has letters: de89… has to become DE89…. The currency is typed only where the
  // form has a field for it.
  screen.type({
    payee_type: 'ADHOC',
    BENE_AC_NAME: 'Rosa Blum',
    BENE_AC_NO: BENE_AC_NO.toLowerCase(),
    ...(screen.field('PAYMENT_CURRENCY') && { PAYMENT_CURRENCY }),
    INPUT_DEBIT_AMOUNT: '10',
  });
  // Waits for the conversion. A digit from 1 to 9 is required, because an amount of 0.00 would
  // mean that it isn't there yet.
  await holds({ INPUT_CREDIT_AMOUNT: expect.stringMatching(/[1-9]/) });
  // Submitted too early on purpose: a payee without a bank must be refused, with the message at
  // the code's field.
  screen.press('SUBMIT');
  await vi.waitFor(() => expect(screen.field(code)?.message).toBe('Find the bank first.'));

  // Taken from the same list that the search shows, so no bank is written into the test.
  const bank = (await phone.ask('INIT_DATA_ACTION', { WIDGET_ID: list })).response.value.ALL_RECORDS[0];
  // Three characters are enough to search with; the full code has to come from the chosen row.
  screen.type({ [code]: bank.SORT_CODE.slice(0, 3) });
  screen.form.handlerEvent('vyrclick', 'SEARCH_BTN');
  await shows(search);
  screen.form.handlerEvent('vyrwidgetsingleclick', list, [bank]);
  await shows(form.container);
  // The exact code is expected only if the row has the same value in SORT_CODE and in the form's
  // own column. Otherwise it is enough that the field holds text.
  await holds({ [code]: bank.SORT_CODE === bank[code] ? bank[code] : expect.any(String), BENE_BANK_NAME: bank.BENE_BANK_NAME, BENE_AC_NO });
}

test.each(ways)(
  'a new payee is paid %s once their bank is found, and choosing another payee removes all values of the first',
  async (...way) => {
    const [, form, code] = way;
    await payRosa(await logIn(), way);
    screen.press('SUBMIT');
    await shows('PRE_CONFIRM_WIN');

    screen.press('BACK_PRECONFIRM');
    await shows(form.container);
    // The debit amount must go as well, although it isn't part of the payee.
    screen.type({ payee_type: 'REGIS' });
    await holds({ [code]: '', BENE_BANK_NAME: '', BENE_AC_NO: '', BENE_AC_NAME: '', INPUT_DEBIT_AMOUNT: '' });
  },
);

test.each(ways)('a new payee who was paid %s, and registered, can be paid again', async (...way) => {
  const phone = await logIn();
  await payRosa(phone, way);
  screen.type({ pay_reg_flag: 'Y' });
  screen.type({ beneId: 'rosa', BENE_ALIAS_NAME: 'Rosa' });
  screen.press('SUBMIT');
  await signed();
  // The reference is read from the form's model once the payment is signed; the approver needs it
  // to find the transaction.
  const chosen = [{ TXN_REF_NUM: screen.form.getModelData().OD_REF_NO, INPUT_VER_NO: '1' }];
  // Another user on a second phone approves the payment, and only then is the list of payees read.
  const approver = phone.another();
  await approver.login('KARIM');
  await approver.ask('AUTH_TXN', { SELECTED_RECORDS: JSON.stringify({ SELECTED_RECORDS: chosen }) });
  // The high limit keeps the new payee from falling off the end of a short page.
  const payees = (await phone.ask('INIT_DATA_ACTION', { WIDGET_ID: 'WGT_BENEFICIARIES', limit: '100' })).response.value.ALL_RECORDS;
  expect(payees).toContainEqual(expect.objectContaining({ ACCO_NAME: 'Rosa Blum', BENE_ACC_NO: way[5], BANK_NAME: expect.any(String) }));
});

test('the bank gets whether a new card is to be registered, but not with another payee', async () => {
  await logIn();
  await openForm(domestic);
  await shows(domestic.container);
  screen.type({ payee_type: 'Card', CARD_NUMBER1: '4532015112830999' });
  // No card was chosen from the lookup, so BANK_NAMEE is empty and the number counts as a new
  // card.
  screen.type({ CARD_ADD_FLAG: 'Y' });
  expect(sentData(screen.form)).toMatchObject({ pay_reg_flag: 'Y' });
  // `cardGone` resets CARD_ADD_FLAG, so the value sent is that of pay_reg_flag itself, and the 'Y'
  // copied there must be gone too.
  screen.type({ payee_type: 'Registered' });
  expect(sentData(screen.form)).toMatchObject({ pay_reg_flag: '' });
});

test('a payment to a card stays one when it is saved as a template', async () => {
  await logIn();
  await openForm({ ...domestic, set: { ...domestic.set, ...account } });
  await shows(domestic.container);
  screen.type({ payee_type: 'Card', CARD_NUMBER1: '4532015112830999' });
  screen.press('SAVE_TEMP');
  await shows('CONT_PAYMNT_TEMPLATE');
  // Closing the template's window leads back to the payment, which must not have lost its kind of
  // payee.
  screen.container!.close();
  await holds({ payee_type: 'Card' });
});

test.each([
  ['in a record of its own', {}],
  ['with an error', { success: 'false' }],
  ['in a word, with an error', { success: 'false', Flag: undefined }],
])('an account that doesn’t exist at the bank, which says so %s, is refused; one that does sets the currency', async (_, said) => {
  await logIn();
  // Only the refusal is reworded. The reply for the account that exists passes unchanged, so the
  // second half of the test is the same in all three cases.
  answers('BENE_VALIDATION', (reply) => (reply.MATCH === 'false' ? { ...reply, ...said } : reply));
  await openForm({ ...inBank, set: { ...inBank.set, ...account } });
  await shows('CONTAINER_CRIBT');
  screen.type({ payee_type: 'Adhoc', BENE_AC_NAME: 'Harbour', BENE_AC_NO: '999' });
  await vi.waitFor(() => expect(screen.field('BENE_AC_NO')?.message).toBe('Nobody has this account at our bank.'));
  screen.press('SUBMIT');
  screen.type({ BENE_AC_NO: '002310450017' });
  await holds({ BENE_CURRENCY: 'GBP', INPUT_CREDIT_AMOUNT_CURR: 'GBP', ACC_VALID_FLG: 'Y' });
  // 8.46 GBP at 0.846 GBP for a euro makes 10.00 EUR. Here the debit amount follows from the
  // credit amount; the next test goes the other way.
  screen.type({ INPUT_CREDIT_AMOUNT: '8.46' });
  await holds({ INPUT_DEBIT_AMOUNT: '10.00' });
  screen.press('SUBMIT');
  await shows('PRE_CONFIRM_WIN');
});

test('an account that the bank’s form takes in three parts is checked and sent as one number', async () => {
  await logIn();
  // Copies the field's description three times under numbered names. `join` puts commas between
  // the copies, so they fit into the JSON list where the one field stood.
  const inParts = (field: string) => [1, 2, 3].map((part) => field.replace('BENE_AC_NO', `IBAN_ACCT_NO${part}`)).join();
  // The pattern takes the innermost braces around the quoted name, so BENE_AC_NAME and BENE_ACC_NO
  // aren't touched.
  await describes(inBank.form, (form) => form.replace(/\{[^{}]*"BENE_AC_NO"[^{}]*\}/, inParts));
  await openForm({ ...inBank, set: { ...inBank.set, ...account } });
  await shows('CONTAINER_CRIBT');
  // Together 009910450017, which nobody has. With 0023 as the first part it becomes 002310450017,
  // an account in GBP.
  screen.type({ payee_type: 'Adhoc', BENE_AC_NAME: 'Harbour', IBAN_ACCT_NO1: '0099', IBAN_ACCT_NO2: '1045', IBAN_ACCT_NO3: '0017' });
  await vi.waitFor(() => expect(screen.field('IBAN_ACCT_NO3')?.message).toBe('Nobody has this account at our bank.'));
  screen.type({ IBAN_ACCT_NO1: '0023' });
  await holds({ BENE_AC_NO: '002310450017', INPUT_CREDIT_AMOUNT_CURR: 'GBP' });
  screen.type({ INPUT_DEBIT_AMOUNT: '10' });
  await holds({ INPUT_CREDIT_AMOUNT: '8.46' });
  screen.press('SUBMIT');
  await shows('PRE_CONFIRM_WIN');
});

test('where the bank’s form takes both kinds of payees without a choice between them, whoever is entered is paid', async () => {
  await logIn();
  // `JSON.parse` calls this for each value, so the field is removed from whichever list it stands
  // in. The `?.` is for lists that contain null.
  const withoutChoice = (_: string, value: unknown) =>
    Array.isArray(value) ? value.filter((item) => item?.itemId !== 'payee_type') : value;
  await describes(inBank.form, (form) => JSON.stringify(JSON.parse(form, withoutChoice)));
  await openForm({ ...inBank, set: { ...inBank.set, ...account } });
  await shows('CONTAINER_CRIBT');
  const foods = { BENE_ACC_NO: '002310450280', ACCO_NAME: 'Harbour Foods', INPUT_DEBIT_CURRENCY: 'EUR' };
  const chooseFoods = () => screen.form.handlerEvent('vyrafterselect', 'BENE_ACC_NO', foods);
  // Names which of the two account fields is hidden: the one for registered payees or the one for
  // typed payees.
  const hidden = () => ['BENE_ACC_NO', 'BENE_AC_NO'].filter((field) => screen.field(field)?.hidden);
  expect(hidden()).toEqual([]);
  chooseFoods();
  expect(hidden()).toEqual(['BENE_AC_NO']);
  screen.form.handlerEvent('vyrclearlookup', 'BENE_ACC_NO');
  expect(hidden()).toEqual([]);
  screen.type({ BENE_AC_NAME: 'Rosa Blum', BENE_AC_NO: '002310450017' });
  await holds({ BENE_ACC_NO: '', BENE_ACC_NAME: '', INPUT_CREDIT_AMOUNT_CURR: 'GBP' });
  expect(sentData(screen.form)).toMatchObject({ BENE_AC_NO: '002310450017', BENE_AC_NAME: 'Rosa Blum' });
  expect(hidden()).toEqual(['BENE_ACC_NO']);
  // A draft of it still says whom to pay, and whether to register them.
  screen.type({ pay_reg_flag: 'Y' });
  // Without payee_type the reopened form can tell the kind of payee only from the values it gets.
  const kept = { ...sentData(screen.form), payee_type: undefined };
  screen.container!.close();
  await openForm({ ...inBank, set: kept });
  await shows('CONTAINER_CRIBT');
  expect(hidden()).toEqual(['BENE_ACC_NO']);
  expect(sentData(screen.form)).toMatchObject({ BENE_AC_NO: '002310450017', pay_reg_flag: 'Y' });
  screen.type({ BENE_AC_NAME: '', BENE_AC_NO: '' });
  chooseFoods();
  await holds({ BENE_AC_NO: '', BENE_AC_NAME: '', INPUT_CREDIT_AMOUNT_CURR: 'EUR' });
  // The typed field is empty, yet the registered payee's account is sent under its name.
  expect(sentData(screen.form)).toMatchObject({ BENE_AC_NO: '002310450280', BENE_AC_NAME: 'Harbour Foods' });
});

test.each(['USD', 'EUR'])('in %s, both amounts that the bank gets are the same, whichever was typed last', async (currency) => {
  await logIn();
  await openForm({ ...byBic, set: { ...byBic.set, ...account } });
  await shows(byBic.container);
  screen.type({ payee_type: 'ADHOC', PAYMENT_CURRENCY: currency, INPUT_CREDIT_AMOUNT: '50' });
  await holds({ INPUT_DEBIT_AMOUNT: expect.stringMatching(/[1-9]/) });
  screen.type({ INPUT_DEBIT_AMOUNT: '100' });
  // Fits 100 as well as a converted amount such as 108, but not the 50 that was typed first.
  await holds({ INPUT_CREDIT_AMOUNT: expect.stringMatching(/^10/), payAmt: expect.stringMatching(/^10/) });
});

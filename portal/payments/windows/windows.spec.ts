/*
 * Drives the payment windows as a user would, against a test bank: a form is opened, fields are
 * typed or chosen, a button is pressed, and then the screen, the data to be sent or the bank's own
 * record is compared. Most cases first call withoutForms, so that the app's windows open in place
 * of the bank's forms. Where a case needs an unusual reply, `answers` replaces that of one action,
 * and this has to happen before the window asks. Opening, lookups and signing are asynchronous, so
 * the tests wait for a container or a value before they go on. A second user, who approves or
 * rejects, is logged in through the same client.
 */
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { binding, useBinding } from '../../../framework/core/binding';
import { preferences } from '../../../framework/core/preferences';
import { VMHR } from '../../../framework/core/registries';
import { screen } from '../../../framework/forms/test-binding';
import type { Phone } from '../../../sandbox/portal/test-client';
import { getViewTranDetails } from '../../activity/dispatch';
import { amendment, cancellation } from '../../bills';
import { cardPayment } from '../../cards';
import { sentData } from '../../../framework/forms/actions';
import { jsonData } from '../../../framework/forms/submission';
import { answers as formAnswers } from '../../shell/answers';
import { codeParams } from '../../shell/ask';
import { openForm } from '../../shell/open';
import { EARH, type TransactionForm } from '../../shell/transactions';
import { answers, holds, logIn, says, shows, signed, withoutForms } from '../../test-bank';
import { domestic, inBank, ownAccount } from '../forms';
import { telegraphic } from '../international';
import { cloneTransactionForm } from '../from-existing';
import '../core/services';
import '..';

let phone: Phone;
// Every test starts with a new login. `void` keeps the hook from returning anything, as Vitest
// would run a returned function as cleanup.
beforeEach(async () => void (phone = await logIn()));

/**
 * Copies the current binding and changes only its code. In these tests "ext" is a desk and "jqm" a
 * phone.
 */
const atDesk = () => useBinding({ ...binding(), code: 'ext' });

// Each case needs a form of its own: the page remembers what the bank has said about a form.
test.each<[string, TransactionForm, string, () => void]>([
  ['refuses to tell', ownAccount, 'CONTAINER_CRIFT', () => [atDesk(), answers('GET_FORM_METADATA', () => ({ success: 'false' }))]],
  ['says nothing', ownAccount, 'CONTAINER_CRIFT', () => [atDesk(), answers('GET_FORM_METADATA', () => null)]],
  ['has no form, but phones do', ownAccount, 'CONTAINER_CRIFT', () => [withoutForms(), useBinding({ ...binding(), code: 'jqm' })]],
  ['has no form', ownAccount, 'OWN_FUND_TRANSFER', withoutForms],
  ['has a form', domestic, 'FT_DOM_SBMT', atDesk],
])('a payment opens either in the bank’s form or in the window: if the bank %s', async (_, form, container, prepare) => {
  // Has to come before the opening, which is when the bank is asked about the form. The first two
  // cases show that a refusal or silence doesn't count as "no form": the bank's container
  // CONTAINER_CRIFT still opens. Only a clear answer leads to OWN_FUND_TRANSFER, and on a phone
  // isDescribed doesn't even ask.
  prepare();
  await openForm(form);
  await vi.waitFor(() => expect(screen.container?.itemId).toBe(`wrapper-owner_${container}`));
});

/**
 * A saved transfer between own accounts, as a list shows it. Tests for other payments reuse its
 * reference and version, and replace SUB_PRODUCT and ACTION.
 */
const row = { PRODUCT: 'PAYMNT', SUB_PRODUCT: 'BKSIFT', ACTION: 'CRIFT', TXN_REF_NUM: 'T000001', INPUT_VER_NO: '1' };

test('a payment can be corrected also from a list that has its reference under another name', async () => {
  withoutForms();
  // Renames two fields and keeps the rest: the handler gets REFERENCE_NO "T000001" and
  // OD_VERSION_NO "1", but neither TXN_REF_NUM nor INPUT_VER_NO.
  const { TXN_REF_NUM: REFERENCE_NO, INPUT_VER_NO: OD_VERSION_NO, ...codes } = row;
  EARH.executeHandler('PAYMNT', 'BKSIFT', 'CRIFT', { ...codes, REFERENCE_NO, OD_VERSION_NO });
  await shows('OWN_FUND_TRANSFER');
  await holds({ INPUT_REFERENCE_NO: REFERENCE_NO, INPUT_DEBIT_AMOUNT: '12500.00' });
});

test('on a phone, an approver reads a payment without a form in the form for all transactions', async () => {
  withoutForms();
  // Set after withoutForms, so that the phone's code is the one in force when the payment opens.
  // asDescribed then leaves the opening as it is.
  useBinding({ ...binding(), code: 'jqm' });
  getViewTranDetails({}, { ...row, PAYMENT_MODE: 'BKSIFT' });
  await shows('TXN_ACT_SUMRY_CON_ID');
  await holds({ TXN_TO: 'Tax reserve', TXN_AMOUNT: '12500.00' });
  // The values alone would not tell which form shows them; the id proves that it is the general
  // one and not a window of the app.
  expect(screen.form.formId).toBe('VYR_GEN_TXN_DTLS_FORM');
});

// Three ways to be refused: the list of allowed products lacks this one, the bank reports failure,
// or INIT comes without the right to edit. The first two concern a new payment, the last a saved
// one.
test.each([
  ['INIT_ACTION', { SUBPRODUCT_LIST: ['BKSRNT'] }, 'You can’t make such payments', () => openForm(ownAccount)],
  ['INIT_ACTION', { success: 'false' }, 'The bank could not finish this', () => openForm(ownAccount)],
  ['GET_TXN', { INIT: {} }, 'You can’t change this payment', () => EARH.executeHandler('PAYMNT', 'BKSIFT', 'CRIFT', row)],
])('without the right to a payment, the user is told so, and the window closes (%s)', async (action, said, message, open) => {
  withoutForms();
  // Lays the refusal over the usual reply, so that everything else in it stays valid and only the
  // right can be the cause.
  answers(action, (reply) => ({ ...reply, ...said }));
  // Not awaited: the test waits for the message instead, whatever the opening itself does after a
  // refusal.
  void open();
  await says(message);
  expect(screen.container).toBeUndefined();
});

test.each([
  ['lookups', { INPUT_ORG_ACC_NO: 'Operating account', INPUT_DEBIT_ACC_NO: '001204821901', INPUT_DEBIT_CURRENCY: 'EUR' }],
  ['lists of accounts', { OD_ACC_NO: 'Operating account', OD_PORTAL_ACC_NO: '001204821901', OD_CCY_CODE: 'EUR' }],
])('the account whose row opens a payment pays, also if the bank doesn’t repeat it: a row as in %s', async (_, data) => {
  // Cuts the reply down to what a window needs to open. An account that shows up afterwards can
  // only come from the row.
  answers('INIT_ACTION', ({ CURRENT_BUSINESS_DATE, SUBPRODUCT_LIST }) => ({ success: 'true', CURRENT_BUSINESS_DATE, SUBPRODUCT_LIST }));
  // Runs twice with the same row, first for the bank's form and, after withoutForms, for the app's
  // window. Both must understand either set of names.
  const opens = async (container: string) => {
    VMHR.executeHandler('CNTX_OWN_TRANSFER', { menuId: 'CNTX_OWN_TRANSFER', record: { data } });
    await shows(container);
    await holds({ INPUT_DEBIT_ORG_ACC_NO: 'Operating account', INPUT_DEBIT_ACC_NO: '001204821901', INPUT_DEBIT_CURRENCY: 'EUR' });
  };
  await opens('CONTAINER_CRIFT');
  withoutForms();
  await opens('OWN_FUND_TRANSFER');
});

/**
 * The paying account under both of its fields: the one the user chooses in, and the number that
 * goes with it.
 */
const account = { INPUT_DEBIT_ORG_ACC_NO: '001204821901', INPUT_DEBIT_ACC_NO: '001204821901' };
const payment = { ...account, BENE_ACC_NO: '0023 1045 0280', INPUT_DEBIT_AMOUNT: '10' };
// Each case breaks one rule of a button's steps: an unknown payee, a payee equal to the paying
// account, a schedule in a template or a batch, and a draft without an account. A draft needs less
// than a payment, but not even a draft can do without the account.
test.each([
  ['SUBMIT', { ...payment, BENE_ACC_NO: '999' }, 'Nobody has this account'],
  ['SUBMIT', { ...payment, BENE_ACC_NO: '001204821901' }, 'can’t go to the account'],
  ['SAVE_TEMP', { ...payment, SI_OPTION: 'Yes' }, 'cannot be saved as a template'],
  ['READY_BATCH', { ...payment, SI_OPTION: 'Yes' }, 'can’t wait in a batch'],
  ['SAVE_AS_DRAFT', { BENE_ACC_NO: '002310450280' }, 'Choose the account'],
])('%s with %o sends nothing', async (button, values, message) => {
  withoutForms();
  await openForm(inBank);
  await shows('PAYMENTS_TO_FERQ_CUSTOMERS');
  // The business date comes with the first values. Anything set before that could be overwritten
  // by the answer.
  await holds({ CURRENT_BUSINESS_DATE: expect.any(String) });
  // Writes straight into the model, without the events of typing, so that no lookup changes the
  // values before the button checks them.
  Object.assign(screen.form.model.md, values);
  screen.press(button);
  await says(message);
  // The window is still open, so the steps stopped at the message and the user can correct the
  // payment.
  expect(screen.container?.itemId).toBe('wrapper-owner_PAYMENTS_TO_FERQ_CUSTOMERS');
});

// The statuses are those that window.ts gives to `sends`. What follows the button differs: RB is
// signed, a draft is confirmed at once, and a template first needs a name.
test.each([
  ['READY_BATCH', 'RB', signed],
  ['SAVE_AS_DRAFT', 'DR', () => shows('CONTAINER_VYR_CONFIRM')],
  [
    'SAVE_TEMP',
    'TMP',
    async () => {
      // The first SAVE_TEMP only opens this form, as templateForm is the last of its steps. The
      // second one, pressed in here, saves.
      await shows('CONT_PAYMNT_TEMPLATE');
      screen.type({ INPUT_TMPLT_NAME: 'Rent', INPUT_TMPLT_DESCPTN: 'The hall' });
      screen.press('SAVE_TEMP');
      await shows('CONTAINER_VYR_CONFIRM');
    },
  ],
])('%s saves the payment at the bank with the status %s', async (button, status, goOn) => {
  withoutForms();
  await openForm(inBank);
  await shows('PAYMENTS_TO_FERQ_CUSTOMERS');
  await holds({ CURRENT_BUSINESS_DATE: expect.any(String) });
  screen.type({ INPUT_DEBIT_ORG_ACC_NO: account.INPUT_DEBIT_ORG_ACC_NO, BENE_ACC_NO: payment.BENE_ACC_NO, INPUT_DEBIT_AMOUNT: '10' });
  // Typing doesn't choose a row, so the account number that a chosen row would bring is put into
  // the model by hand, after the events of typing.
  Object.assign(screen.form.model.md, account);
  screen.press(button);
  await goOn();
  expect(screen.form.getModelData()).toMatchObject({ OD_STATUS: status });
});

// The form's words "Our" and "Shared" must become the window's codes OUR and SHA. The account for
// the charges is passed through as it was saved.
test.each([
  ['Our', 'OUR', '001204821901'],
  ['Shared', 'SHA', ''],
])('a payment from a form that calls it “%s” shows who bears the charges', async (CHARGES_TO, word, CHARGE_ACC_NUMBER) => {
  withoutForms();
  // INIT is kept from the usual reply because it carries the right to edit; without it the window
  // would refuse to open.
  answers('GET_TXN', ({ INIT }) => ({ INIT, DETAIL: { ...payment, ...account, BENE_CURRENCY: 'EUR', CHARGES_TO, CHARGE_ACC_NUMBER } }));
  // The row's codes are replaced along with the handler's, since storedIn prefers SUB_PRODUCT and
  // ACTION of the row to the codes of the window.
  EARH.executeHandler('PAYMNT', 'TELTRF', 'CRTTT', { ...row, SUB_PRODUCT: 'TELTRF', ACTION: 'CRTTT' });
  await shows('CROSS_BORDER_TRANSFER');
  await holds({ CHARGES_TO: word, CHARGE_ACC_NUMBER });
});

test('only the amount that was typed is sent: the bank works out the other', async () => {
  withoutForms();
  await openForm(telegraphic);
  await shows('CROSS_BORDER_TRANSFER');
  await holds({ CURRENT_BUSINESS_DATE: expect.any(String) });
  screen.type({ INPUT_DEBIT_ORG_ACC_NO: account.INPUT_DEBIT_ORG_ACC_NO, BENE_ACC_NO: 'GB33BUKB20201555555555' });
  screen.type({ AMOUNT_TYPE: 'C', INPUT_CREDIT_AMOUNT: '100' });
  // The 7 is a leftover in the amount that wasn't typed. AMOUNT_TYPE is C, so only the 100 pounds
  // may go out. Were the 7 sent as well, the bank would have two amounts that don't match.
  Object.assign(screen.form.model.md, account, { BENE_CURRENCY: 'GBP', INPUT_CREDIT_AMOUNT_CURR: 'GBP', INPUT_DEBIT_AMOUNT: '7' });
  screen.press('SUBMIT');
  await signed();
  // Asks the bank for the saved payment, since the screen could still hold the old number. There
  // 100 has become 118.20 on the paying side, and the 7 is gone.
  const { DETAIL } = await phone.ask('GET_TXN', { INPUT_REFERENCE_NO: screen.form.getModelData().OD_REF_NO });
  expect(DETAIL).toMatchObject({ INPUT_CREDIT_AMOUNT: '100', INPUT_DEBIT_AMOUNT: '118.20' });
});

// The columns are the first currency, what is typed while no account is chosen, and the second
// currency. In the second case both accounts are in yen, but the 10 was typed again in between,
// when it meant euros, so it must go all the same.
test.each([
  ['EUR', [], 'JPY'],
  // Without an account, the bank's own currency, the euro, stands beside the amount.
  ['JPY', ['', '10'], 'JPY'],
])(
  'an account in another currency empties the amount, also if there was no account in between (%s, %s, %s)',
  async (first, again, then) => {
    withoutForms();
    await openForm(ownAccount);
    await shows('OWN_FUND_TRANSFER');
    await holds({ CURRENT_BUSINESS_DATE: expect.any(String) });
    // Acts as if a row had been chosen in the lookup. The currency also serves as the account's
    // name, which is enough to tell the accounts apart.
    const choose = (currency: string) =>
      screen.form.handlerEvent('vyrafterselect', 'INPUT_DEBIT_ORG_ACC_NO', { INPUT_ORG_ACC_NO: currency, INPUT_DEBIT_CURRENCY: currency });
    choose(first);
    screen.type({ INPUT_DEBIT_AMOUNT: '10' });
    // Clearing the account alone must not lose track of the currency in which the amount was
    // typed.
    screen.form.handlerEvent('vyrclearlookup', 'INPUT_DEBIT_ORG_ACC_NO');
    for (const amount of again) screen.type({ INPUT_DEBIT_AMOUNT: amount });
    choose(then);
    await holds({ INPUT_DEBIT_CURRENCY: then, INPUT_DEBIT_AMOUNT: '' });
  },
);

/** The request for a transaction's first version. */
const chosen = (TXN_REF_NUM: unknown) => ({ SELECTED_RECORDS: JSON.stringify({ SELECTED_RECORDS: [{ TXN_REF_NUM, INPUT_VER_NO: '1' }] }) });

test('a rejected card payment opens with all its values, and is sent again under its reference', async () => {
  withoutForms();
  await openForm(cardPayment);
  await shows('CREDIT_CARD_PAYMENT');
  await holds({ CURRENT_BUSINESS_DATE: expect.any(String) });
  const codes = { PRODUCT_NAME: 'PAYMNT', INPUT_SUB_PRODUCT: 'CARDPAY', INPUT_FUNCTION_CODE: 'CRDPI' };
  // Chooses the first account and the first card that the bank offers. Real rows are used so that
  // the lookups fill in all the fields that depend on them.
  for (const [field, WIDGET_ID] of Object.entries({ DEBIT_ACC_NUM: 'WGT_OWN_ACCOUNTS', CARDACCTNO: 'WGT_CARDS_TO_PAY' })) {
    const [chosen] = (await phone.ask('INIT_DATA_ACTION', { ...codes, WIDGET_ID })).response.value.ALL_RECORDS;
    screen.form.handlerEvent('vyrafterselect', field, chosen);
  }
  screen.type({ INPUT_DEBIT_AMOUNT: '20', CUST_REF: 'March' });
  screen.press('SUBMIT');
  await signed();
  // Has to be read before CONF_CLOSE, which closes the confirmation that holds it.
  const { OD_REF_NO: reference } = screen.form.getModelData();
  screen.press('CONF_CLOSE');

  // Somebody else rejects the payment, in a session of their own, while the first user stays
  // logged in.
  const approver = phone.another();
  await approver.login('KARIM');
  const { DETAIL } = await approver.ask('GET_TXN', { INPUT_REFERENCE_NO: reference });
  await approver.ask('REJECT_TXN', { ...chosen(reference), OD_REJECT_REASON: 'More' });
  // The row names no form. isInWindow would take a named form as the one that the payment was made
  // with, and not look for a window.
  EARH.executeHandler('PAYMNT', 'CARDPAY', 'CRDPI', { ...DETAIL, FORM_ID: '' });
  await shows('CREDIT_CARD_PAYMENT');
  await holds({ INPUT_REFERENCE_NO: reference, INPUT_DEBIT_AMOUNT: '20.00', CUST_REF: 'March', CARD_HOLDER_NAME: 'Amira Haddad' });
  expect(screen.form.getModelData().INPUT_DEBIT_ORG_ACC_NO).toMatch('Operating account');
  // Takes the last account in the list, to have one that differs from the first. The next check
  // makes sure that its name replaces the one from the saved payment.
  const other = (await phone.ask('INIT_DATA_ACTION', { ...codes, WIDGET_ID: 'WGT_OWN_ACCOUNTS' })).response.value.ALL_RECORDS.at(-1);
  screen.form.handlerEvent('vyrafterselect', 'DEBIT_ACC_NUM', other);
  expect(screen.form.getModelData().INPUT_DEBIT_ORG_ACC_NO).toBe(other.INPUT_ORG_ACC_NO);
  screen.type({ INPUT_DEBIT_AMOUNT: '30' });
  screen.press('SUBMIT');
  await signed();
  // The same reference shows that the rejected payment was corrected, and no second one was made.
  expect(screen.form.getModelData().OD_REF_NO).toBe(reference);
  const mended = await approver.ask('GET_TXN', { INPUT_REFERENCE_NO: reference });
  // The paying side has taken the currency of the new account, EGP, while the card keeps its own,
  // EUR.
  expect(mended.DETAIL).toMatchObject({ INPUT_DEBIT_AMOUNT: '30.00', INPUT_DEBIT_CURRENCY: 'EGP', INPUT_CREDIT_AMOUNT_CURR: 'EUR' });
});

test('a payee who was typed on a phone is read at a desk, and whoever chooses another one there pays that one', async () => {
  const codes = codeParams(inBank.codes);
  // What a phone has found out about the typed payee. It is part of typedPayee below, so these
  // values, too, must be gone once another payee is chosen.
  const found = {
    IBAN_ACCT_NO2: '0023-1045',
    COUNTRY_LKP: 'Oman',
    BENE_UNIT_ID: 'OM-2',
    SWIFT_CODE_BIL: 'FISHOMRU',
    ORG_SWIFT_CODE: 'FISHOMRUXXX',
  };
  const typedPayee = {
    payee_type: 'Adhoc',
    BENE_AC_NAME: 'Fish market',
    BENE_AC_NO: '002310450731',
    emailId: 'sales@fish.example',
    ...found,
  };
  const sent = { ...account, ...typedPayee, INPUT_DEBIT_AMOUNT: '10' };
  // Saves the draft directly at the bank, with the field names of the phone's form, as no window
  // at a desk would send them.
  const draft = await phone.ask('DRAFT_TXN', { ...codes, PAGE_CODE_TYPE: inBank.codes.page, ...jsonData(sent) });
  const { OD_REF_NO: reference } = draft.TXN_HEADER_DATA.TXN_HEADER_DATA;
  withoutForms();
  // A function, because the draft is read twice: before it is opened, and after it has been saved
  // with the other payee.
  const read = async () => (await phone.ask('GET_TXN', { INPUT_REFERENCE_NO: reference })).DETAIL;
  const [row, typed] = [
    { ...(await read()), FORM_ID: '' },
    { BENE_ACC_NO: sent.BENE_AC_NO, BENE_ACC_NAME: 'Fish market' },
  ];
  // The same row is opened in two ways, to be read and then to be changed. Both must show the
  // typed payee under the names used at a desk: BENE_AC_NO becomes BENE_ACC_NO.
  getViewTranDetails({}, row);
  await shows('TXN_ACT_SUMRY_CON_ID');
  await holds(typed);
  // The reading form is closed first, so that the next check can't find the values there.
  screen.container!.close();
  EARH.executeHandler('PAYMNT', 'BKSIBT', inBank.codes.function, row);
  await shows('PAYMENTS_TO_FERQ_CUSTOMERS');
  await holds(typed);
  const [payee] = (await phone.ask('INIT_DATA_ACTION', { ...codes, WIDGET_ID: 'WGT_PAYEES' })).response.value.ALL_RECORDS;
  screen.form.handlerEvent('vyrafterselect', 'BENE_ACC_NO', payee);
  screen.press('SAVE_AS_DRAFT');
  await shows('CONTAINER_VYR_CONFIRM');
  const saved = await read();
  expect(saved).toMatchObject({ TXN_TO: payee.ACCO_NAME, TXN_TO_ACC: payee.BENE_ACC_NO });
  // Looks for the values, not the field names, in the whole saved record. A leftover is found
  // under whatever name it was kept, and the empty list means that nothing of the typed payee
  // remains.
  expect(Object.values(typedPayee).filter((value) => JSON.stringify(saved).includes(value))).toEqual([]);
});

/**
 * A payment abroad as the bank returns it. `payRef` belongs to the payment and not to the payee,
 * so it has to survive a change of payee in each case below.
 */
const fromPhone = {
  ...account,
  INPUT_DEBIT_CURRENCY: 'EUR',
  BENE_ACC_NO: '1',
  BENE_CURRENCY: 'USD',
  INPUT_CREDIT_AMOUNT_CURR: 'USD',
  payRef: 'Invoice 9',
};
/**
 * Monthly with a unit of 2 is every second month, starting on 5 January 2028: days come first in
 * these dates.
 */
const monthly = { SI_OPTION: 'Yes', EXEC_FREQ: 'M', FREQ_UNIT: '2', SI_FIRST_PAY_DATE: '05/01/2028' };
test.each([
  ['a bank in between', { BANK_NAME_MAN: 'Old Bank', SELECT_INTER_BANK: 'Manual' }, { BANK_NAME_MAN: '', SELECT_INTER_BANK: '' }],
  ['a booked rate', { DEAL_REF_NO: '45017', DEAL_FLAG: 'Y' }, { DEAL_REF_NO: '', DEAL_FLAG: 'N' }],
  ['every second month', monthly, { FREQ_UNIT: '2' }],
])('what only the form on a phone asks for shows at a desk, too, and goes if it was for another payee: %s', async (_, known, left) => {
  withoutForms();
  answers('GET_TXN', () => ({ success: 'true', DETAIL: { ...fromPhone, ...known }, INIT: { ENTITLEMENT_CHECK_EDIT: 'SUCCESS' } }));
  EARH.executeHandler('PAYMNT', 'TELTRF', 'CRTTT', { ...row, SUB_PRODUCT: 'TELTRF', ACTION: 'CRTTT' });
  await shows('CROSS_BORDER_TRANSFER');
  // Compares with false on purpose: for a field that the window doesn't have, the result is
  // undefined, and that must not count as shown.
  const isRead = (field: string) => screen.field(field)?.hidden === false;
  expect(['payRef', Object.keys(left)[0]].filter(isRead)).toHaveLength(2);
  // Compares the object itself, so this part runs only for the case that was given `monthly`.
  if (known === monthly) {
    screen.type({ SI_NO_PAY: '6' });
    await formAnswers(screen.form);
    // Six payments have five gaps of two months: 5 January plus ten months is 5 November 2028.
    // That is a Sunday, and the expected day is the Monday after it. With the unit ignored, the
    // last payment would fall in June.
    await holds({ SI_LAST_PAY_DATE: '06/11/2028' });
  }
  // In a payee's row, INPUT_DEBIT_CURRENCY is the currency of the payee's account, which fills
  // BENE_CURRENCY.
  screen.form.handlerEvent('vyrafterselect', 'BENE_ACC_NO', { BENE_ACC_NO: '2', INPUT_DEBIT_CURRENCY: 'INR' });
  await formAnswers(screen.form);
  // The bank in between and the booked rate were meant for the first payee and must go. FREQ_UNIT
  // stays, because the schedule doesn't depend on who is paid.
  expect(sentData(screen.form)).toMatchObject({ BENE_ACC_NO: '2', payRef: 'Invoice 9', ...left });
});

test('another purpose replaces the one that was chosen on a phone', async () => {
  withoutForms();
  answers('GET_TXN', () => ({
    success: 'true',
    DETAIL: { ...fromPhone, TRANS_PURPOSE: 'Goods' },
    INIT: { ENTITLEMENT_CHECK_EDIT: 'SUCCESS' },
  }));
  EARH.executeHandler('PAYMNT', 'TELTRF', 'CRTTT', { ...row, SUB_PRODUCT: 'TELTRF', ACTION: 'CRTTT' });
  await shows('CROSS_BORDER_TRANSFER');
  // The saved purpose is known only as TRANS_PURPOSE, and the window has to show it in its own
  // field as well.
  await holds({ PURPOSE: 'Goods', TRANS_PURPOSE: 'Goods' });
  screen.type({ PURPOSE: 'Rent' });
  // Both fields are checked: if the old one still said "Goods", the bank would get two purposes.
  expect(sentData(screen.form)).toMatchObject({ PURPOSE: 'Rent', TRANS_PURPOSE: '' });
});

test('a payment whose payee gets a fixed amount keeps that in windows that only ask what leaves', async () => {
  withoutForms();
  // The payee is to get 100, and 92.17 is only what that came to on the paying side when it was
  // saved.
  const DETAIL = { ...fromPhone, DEB_AMT_RADIO: '1', PYMNT_AMT_RADIO: 'PYTAMT', INPUT_CREDIT_AMOUNT: '100', INPUT_DEBIT_AMOUNT: '92.17' };
  answers('GET_TXN', () => ({ success: 'true', DETAIL, INIT: { ENTITLEMENT_CHECK_EDIT: 'SUCCESS' } }));
  EARH.executeHandler('PAYMNT', 'BKSIFT', 'CRIFT', row);
  await shows('OWN_FUND_TRANSFER');
  // The window asks only for the debit amount, yet the payment stays fixed at 100 for the payee.
  // The 92.17 isn't sent, since it would fix the other side, too.
  expect(sentData(screen.form)).toMatchObject({ AMOUNT_TYPE: 'C', INPUT_CREDIT_AMOUNT: '100', INPUT_DEBIT_AMOUNT: '' });
});

test('a copy of a payment to somebody who was typed on a phone names them', async () => {
  withoutForms();
  // The payee is there only under the phone's names, so the window stays without a payee unless
  // they are translated.
  const DETAIL = { payee_type: 'Adhoc', BENE_AC_NAME: 'Fish market', BENE_AC_NO: '002310450731' };
  answers('GET_TXN', () => ({ success: 'true', DETAIL }));
  await cloneTransactionForm({ SUBPROD_CODE: 'BKSIBT', FUNCTION_CODE: 'CRIBT', REFERENCE_NO: 'T000001' }, inBank.form);
  await shows('PAYMENTS_TO_FERQ_CUSTOMERS');
  await holds({ BENE_ACC_NO: '002310450731', BENE_ACC_NAME: 'Fish market' });
});

/**
 * An older shape of the reply: the values are in SELECTED_DETAILS, the card's number is called
 * BENE_ACC_NO, and its currency is CCY in a list of its own. Both shapes must lead to the same
 * three fields.
 */
const oldNames = {
  SELECTED_DETAILS: { DEBIT_ACC_NO: '001', INPUT_DEBIT_ACC_NO: '001', BENE_ACC_NO: '5412' },
  CARD_INTERFACE: [{ CCY: 'EUR' }],
};
test.each([
  ['the names of the form', { DETAIL: { DEBIT_ACC_NUM: '001', CARDACCTNO: '5412', BENE_CURRENCY: 'EUR' } }],
  ['older names', oldNames],
])('a copied card payment, whose row names no form, has its account and its card: the bank answers with %s', async (_, known) => {
  withoutForms();
  answers('GET_TXN', () => ({ success: 'true', ...known }));
  const data = { SUBPROD_CODE: 'CARDPAY', FUNCTION_CODE: 'CRDPI', REFERENCE_NO: 'T000001', FORM_ID: '' };
  VMHR.executeHandler('CNTX_PAY_AGAIN', { menuId: 'CNTX_PAY_AGAIN', record: { data } });
  await shows('CREDIT_CARD_PAYMENT');
  // The copy has no reference. With that of the original it would be sent as a change to the old
  // payment.
  await holds({ DEBIT_ACC_NUM: '001', CARDACCTNO: '5412', BENE_CURRENCY: 'EUR', INPUT_REFERENCE_NO: '' });
});

test('who copies a payment to somebody else’s card pays one of the company’s own at a desk, and sends nothing of the other', async () => {
  withoutForms();
  // The other person's card number is there twice, in BENE_ACC_NO and BENE_ACC_NO_ADH, and both
  // have to go.
  const ofOther = { CARD_PAY_TYPE: 'TCRDPAY', BENE_ACC_NO: '4111', BENE_ACC_NAME: 'Rosa Blum', BENE_ACC_NO_ADH: '4111' };
  answers('GET_TXN', () => ({ success: 'true', DETAIL: ofOther }));
  await cloneTransactionForm({ SUBPROD_CODE: 'CARDPAY', FUNCTION_CODE: 'CRDPI', REFERENCE_NO: 'T000001' }, cardPayment.form);
  await shows('CREDIT_CARD_PAYMENT');
  screen.form.handlerEvent('vyrafterselect', 'CARDACCTNO', { CARDACCTNO: '5412', CURRENCY: 'EUR' });
  await formAnswers(screen.form);
  const sent = sentData(screen.form);
  expect(sent).toMatchObject({ CARDACCTNO: '5412' });
  // Lists the fields of the other payee that would still be sent with a value. Fields that are
  // sent empty don't count.
  expect(Object.keys(ofOther).filter((field) => sent[field])).toEqual([]);
});

test('a standing instruction gets other days, and is stopped, once somebody agrees', async () => {
  withoutForms();
  // Asks for fresh rows each time, as the instructions change with every approval.
  const rows = async (WIDGET_ID: string) =>
    (await phone.ask('INIT_DATA_ACTION', { WIDGET_ID, REFRESH_DATA: 'Y' })).response.value.ALL_RECORDS;
  const approver = phone.another();
  await approver.login('KARIM');
  // Works on the confirmation that is on the screen, so it has to be the form in front. The
  // reference is read before the button closes it.
  const approve = async () => {
    const { OD_REF_NO } = screen.form.getModelData();
    screen.press('CONF_CLOSE');
    await approver.ask('AUTH_TXN', chosen(OD_REF_NO));
  };

  await openForm(amendment, (await rows('WGT_STANDING_INS'))[0]);
  await shows('PAYMENT_FORM');
  // Without this field, every second month would look like every month.
  expect(screen.form.findField('FREQ_UNIT')).toBeTruthy();
  screen.type({ EXEC_FREQ: 'Q', SI_NO_PAY: '4' });
  // The last day comes from an answer to the new number of payments. Submitting earlier would send
  // the old day or none.
  await holds({ SI_LAST_PAY_DATE: expect.stringMatching(/\d/) });
  screen.press('SUBMIT');
  await signed();
  // Those who approve it read how often it pays.
  getViewTranDetails({}, (await rows('WGT_ACTSUM_PENDAUTH'))[0]);
  await shows('TXN_ACT_SUMRY_CON_ID');
  await holds({ EXEC_FREQ: 'Q' });
  // Brings back the confirmation, from which `approve` takes the reference.
  screen.container!.close();
  await approve();
  // The array must match in length, too: the instruction was changed, and not joined by a second
  // one.
  expect(await rows('WGT_STANDING_INS')).toMatchObject([{ EXEC_FREQ: 'Q', SI_NO_PAY: '4' }]);

  // The row is asked for again, so that the cancellation starts from the instruction as it was
  // just approved.
  await openForm(cancellation, (await rows('WGT_STANDING_INS'))[0]);
  await shows('CANCEL_FORM');
  screen.press('SUBMIT');
  await signed();
  await approve();
  expect(await rows('WGT_STANDING_INS')).toEqual([]);
});

test('the approver sees the account’s balance of today, not that of when the payment was made', async () => {
  withoutForms();
  await openForm(ownAccount);
  await shows('OWN_FUND_TRANSFER');
  await holds({ CURRENT_BUSINESS_DATE: expect.any(String) });
  // Registered before the format changes, so that it is put back even if a check fails, and later
  // tests read amounts as usual.
  onTestFinished(() => preferences.setPreferences({ AMOUNT: 'US' }));
  preferences.setPreferences({ AMOUNT: 'EURO' });
  const yen = { INPUT_ORG_ACC_NO: 'Machinery imports', INPUT_DEBIT_ACC_NO: '001204826149', INPUT_DEBIT_CURRENCY: 'JPY' };
  // The balance given here, 415000, differs on purpose from the bank's 7,415,000, so the last
  // check can tell which of the two the approver sees.
  screen.form.handlerEvent('vyrafterselect', 'INPUT_DEBIT_ORG_ACC_NO', { ...yen, INPUT_AVAILABLE_BAL: '415000 JPY' });
  await holds({ INPUT_AVAILABLE_BAL: '415,000 JPY' });
  screen.type({ BENE_ACC_NO: '001204821901', INPUT_DEBIT_AMOUNT: '10' });
  screen.press('SUBMIT');
  await signed();
  const TXN_REF_NUM = screen.form.getModelData().OD_REF_NO;
  // The approver reads amounts in another format than the one in which the payment was made, so a
  // text kept from then would show.
  preferences.setPreferences({ AMOUNT: 'US' });
  getViewTranDetails({}, { ...row, TXN_REF_NUM });
  await shows('TXN_ACT_SUMRY_CON_ID');
  await holds({ INPUT_AVAILABLE_BAL: '7,415,000 JPY' });
});

// An empty list is an answer, and says that the bank in between can no longer be used. A failed
// request says nothing about it, so the user's choice must not be lost.
test.each([
  ['is removed if it isn’t in the list', () => ({ success: 'true', INTER_BANK_LIST: [] }), ['', '']],
  ['stays if the bank doesn’t answer', () => Promise.reject(new Error('Gone.')), ['Hudson Trust', 'HUDTUS33XXX']],
])('the bank in between of a kept payment %s', async (_, says, [BANK_NAME, BENE_BANK_SWIFT_CODE]) => {
  withoutForms();
  const kept = { ...account, BENE_BANK_BIC: 'TYUNGB2LXXX', BANK_NAME: 'Hudson Trust', BENE_BANK_SWIFT_CODE: 'HUDTUS33XXX' };
  const INIT = { ENTITLEMENT_CHECK_EDIT: 'SUCCESS' };
  answers('GET_TXN', () => ({ success: 'true', DETAIL: kept, INIT }));
  answers('INTER_BANK', says);
  EARH.executeHandler('PAYMNT', 'TELTRF', 'CRTTT', { ...row, SUB_PRODUCT: 'TELTRF', ACTION: 'CRTTT' });
  await shows('CROSS_BORDER_TRANSFER');
  // Without this wait the second case could pass before the request has failed, because the
  // expected values are there from the start.
  await formAnswers(screen.form);
  await holds({ BANK_NAME, BENE_BANK_SWIFT_CODE });
});

test('a regular card payment from a phone isn’t turned into a single one: this window has no schedule', async () => {
  withoutForms();
  answers('INIT_ACTION', () => ({ success: 'true', SELECTED_DETAILS: { REFERENCE_NO: 'T000001', VER_NO: '1' } }));
  // The handler is that of card payments, but the row has the codes of a regular one. Opening it
  // as usual would drop its schedule without a word.
  EARH.executeHandler('PAYMNT', 'CARDPAY', 'CRDPI', { ...row, SUB_PRODUCT: 'RECPAY', ACTION: 'RECUR' });
  await says('can not be changed here');
  expect(screen.container).toBeUndefined();
});

test('a rejected card payment whose day has passed leaves on the bank’s next day', async () => {
  withoutForms();
  // The reply has two dates: the bank's next day on the outside, and in SELECTED_DETAILS the day
  // that the payment was saved with, in 2020. The first must win once the second has passed.
  const [VALUE_DATE, SELECTED_DETAILS] = [
    { INPUT_VALUE_DATE: '10/01/2028' },
    { REFERENCE_NO: 'T000001', VER_NO: '1', VALUE_DATE: '21/12/2020' },
  ];
  answers('INIT_ACTION', () => ({ success: 'true', VALUE_DATE, SELECTED_DETAILS }));
  EARH.executeHandler('PAYMNT', 'CARDPAY', 'CRDPI', { ...row, SUB_PRODUCT: 'CARDPAY', ACTION: 'CRDPI' });
  await shows('CREDIT_CARD_PAYMENT');
  await holds({ INPUT_VALUE_DATE: '10/01/2028' });
});

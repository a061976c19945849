/*
 * Drives the forms for payments abroad as a user would: a test logs in, opens a form, types and
 * chooses values, and then checks the form's model, the data it would send or the rows that the
 * bank lists afterwards. Typing and choosing start questions to the bank that finish later, so the
 * tests wait with shows, holds, says or answers before they go on. They share two things:
 * `screen`, which stands for whatever form is open at the moment, and `phone`, the session through
 * which rows are read directly. Where a test needs an unusual reply, bankAnswers must replace it
 * before the form asks.
 */
import { beforeEach, describe, expect, test, vi } from 'vitest';
import { VMHR } from '../../../framework/core/registries';
import { answersIn, sentData } from '../../../framework/forms/actions';
import { FormManager } from '../../../framework/forms/manager';
import { screen } from '../../../framework/forms/test-binding';
import type { Phone } from '../../../sandbox/portal/test-client';
import { getEditTransaction } from '../../activity/dispatch';
import { answers } from '../../shell/answers';
import { openForm } from '../../shell/open';
import '../menus';
import { answers as bankAnswers, describes, holds, logIn, says, shows, signed } from '../../test-bank';
import { wireAbroad } from '../forms';
import { crossBorder, crossPayment, declared, remote, sepa, telegraphic } from '.';
import { EARH, type TransactionForm } from '../../shell/transactions';

type Row = Record<string, string>;
let phone: Phone;
// The void drops the session from the return value, because Vitest takes a function returned by
// beforeEach for a cleanup to run after the test.
beforeEach(async () => void (phone = await logIn()));

/**
 * Waits for the form's container, since screen.form belongs to the form that was open before until
 * the new one shows. The test's own values are spread last and win over those that the form starts
 * with.
 */
async function open(form: TransactionForm, set: object = {}): Promise<void> {
  await openForm({ ...form, set: { ...form.set, ...set } });
  await shows(form.container);
}
/**
 * A field that the form lacks counts as not hidden, so false alone doesn't prove that the field is
 * there.
 */
const isHidden = (field: string): boolean => Boolean(screen.field(field)?.hidden);
/**
 * Fires the event that follows a choice in a lookup, without going through the lookup's list. A
 * test can therefore pass a row that the bank never listed, but this helper doesn't write the
 * field's text itself.
 */
const select = (field: string, row: object) => screen.form.handlerEvent('vyrafterselect', field, row);
/**
 * Asks the bank directly, past the form. The params are spread last, so a caller can replace the
 * product codes, as payees does, or add the conditions that a form puts on its own lookup.
 */
const rowsOf = async (widget: string, params: object = {}): Promise<Row[]> =>
  (
    await phone.ask('INIT_DATA_ACTION', {
      PRODUCT_NAME: 'PAYMNT',
      INPUT_SUB_PRODUCT: 'BKSIFT',
      INPUT_FUNCTION_CODE: 'CRIFT',
      WIDGET_ID: widget,
      REFRESH_DATA: 'Y',
      limit: '100',
      ...params,
    })
  ).response.value.ALL_RECORDS;
/**
 * Finds the newest row by comparing the references as text, which works while they are padded to
 * one length: 'T000010' comes after 'T000009', but 'T10' would come before 'T9'. An empty list
 * makes reduce throw, so a test fails here if nothing was stored.
 */
const latest = async (widget: string): Promise<Row> => (await rowsOf(widget)).reduce((a, b) => (a.TXN_REF_NUM > b.TXN_REF_NUM ? a : b));

/**
 * Reads the payees as the telegraphic transfer lists them; the tests of the other forms take their
 * payees from this list too.
 */
const payees = () => rowsOf('WGT_PAYEES', { INPUT_SUB_PRODUCT: 'TELTRF', INPUT_FUNCTION_CODE: 'CRTTT' });
async function payFromOperating(): Promise<void> {
  // Relies on the bank listing the operating account first. Its currency is the euro, and the
  // amounts expected below are worked out from that.
  const [operating] = await rowsOf('WGT_OWN_ACCOUNTS');
  // The text goes into the field first, then the event hands over the whole row, with the details
  // that the text alone doesn't hold.
  screen.type({ INPUT_DEBIT_ORG_ACC_NO: operating.INPUT_ORG_ACC_NO });
  select('INPUT_DEBIT_ORG_ACC_NO', operating);
}
/** Whether the form's own rules allow sending it, though fields may be empty. */
const mayGo = (): boolean => [screen.form.callHandler('vyrprevalidate', screen.form.formId, screen.form, {}) ?? true].flat().every(Boolean);
/**
 * Goes from the filled form to a signed payment. The signing begins at the summary, so a test that
 * has pressed SUBMIT itself to look at the summary calls signed alone.
 */
async function pay(): Promise<void> {
  screen.press('SUBMIT');
  await signed();
}

/** Takes a bank from the search that the form has opened. */
async function find(form: TransactionForm, bank: Row): Promise<void> {
  // The search takes the place of the form, so the click has to wait until it shows: sent earlier,
  // it would reach the payment form. The second wait is for the opposite reason, as callers go on
  // typing into the payment form at once.
  await shows('CONTAINER_BIC_CODE');
  screen.form.handlerEvent('vyrwidgetsingleclick', 'BANK_REF_WGT', [bank]);
  await shows(form.container);
}
/**
 * Serves both as a row of the bank search and as a row of the bank lookups, hence the name under
 * two keys.
 */
const tyne = {
  BENE_BANK_NAME: 'Tyne Union',
  BANK_DESCRIPTION: 'Tyne Union',
  SWIFT_CODE: 'TYUNGB2LXXX',
  BRANCH_NAME: 'Quayside',
  COUNTRY_CODE: 'GB',
  BENE_COUNTRY: 'United Kingdom',
};
const elbmark = { ...tyne, BENE_BANK_NAME: 'Elbmark Bank', SWIFT_CODE: 'ELMKDEHHXXX', COUNTRY_CODE: 'DE', BENE_COUNTRY: 'Germany' };
/**
 * An IBAN begins with its country, here GB, so this one goes with the payees at a bank in the
 * United Kingdom. The cases for banks in Germany and the United States type numbers of their own.
 */
const account = 'GB29NWBK60161331926819';

/** How a new payee is typed in each form. */
const newPayees: [string, TransactionForm, string, () => Promise<void>][] = [
  [
    'by telegraphic transfer',
    telegraphic,
    'Tyne Union',
    async () => {
      // The word for a payee who isn't registered differs by form: New here, ADHOC for the euro
      // area and crossPayment, Adhoc for crossBorder. For telegraphic transfers it also depends on
      // the user, as a test further down shows.
      screen.type({ payee_type: 'New' });
      // The country comes before the bank because the form uses it to narrow the lookup of banks.
      // Its LOCAL_CCY also becomes the currency of the payment, which is why this case types none.
      select('COUNTRY_LKP', { UNIT_DESC: 'United Kingdom', COUNTRY_NAME: 'United Kingdom', COUNTRY_CODE: 'GB', LOCAL_CCY: 'GBP' });
      select('BENE_BANK_NAME', tyne);
      screen.type({ BENE_AC_NAME: 'Rosa Blum', BENE_AC_NO: account });
    },
  ],
  [
    'in the euro area',
    sepa,
    'Elbmark Bank',
    async () => {
      // The first letters of a code are enough to search with. This form is sent to the search by
      // its button, while in crossPayment and crossBorder typing the code opens it.
      screen.type({ payee_type: 'ADHOC', SWIFT_CODE: 'ELMK' });
      screen.form.handlerEvent('vyrclick', 'SEARCH_BTN');
      await find(sepa, elbmark);
      // The account is typed in small letters, so this case also covers a number that isn't
      // written in capitals.
      screen.type({ BENE_AC_NAME: 'Rosa Blum', BENE_AC_NO: 'de02100100100006820101' });
    },
  ],
  [
    'across a border, to a bank without a code',
    crossPayment,
    'Fishermen’s Bank',
    async () => {
      screen.type({ payee_type: 'ADHOC', BENE_BANK_NAME_E: 'Fishermen’s Bank', COUNTRY_NAME_E: 'GB', CITY_NAME_E: 'Whitby' });
      // A bank without a code is described by hand, so the fields for its name and country must
      // show, and the one for a bank that was found must not.
      expect(['BENE_BANK_NAME_E', 'COUNTRY_NAME_E', 'BENE_BANK_NAME'].map(isHidden)).toEqual([false, false, true]);
      screen.type({ BENE_AC_NAME: 'Rosa Blum', BENE_AC_NO: account, PAYMENT_CURRENCY: 'GBP' });
    },
  ],
  [
    'across a border, to a bank that is found',
    crossPayment,
    'Tyne Union',
    async () => {
      // The name typed first must lose to the bank that is found: the approver is expected to see
      // Tyne Union, not the Fishermen’s Bank.
      screen.type({ payee_type: 'ADHOC', BENE_BANK_NAME_E: 'Fishermen’s Bank', SWIFT_CODE: 'TYUN' });
      await find(crossPayment, tyne);
      expect(['BENE_BANK_NAME_E', 'COUNTRY_NAME_E', 'BENE_BANK_NAME'].map(isHidden)).toEqual([true, true, false]);
      screen.type({ BENE_AC_NAME: 'Rosa Blum', BENE_AC_NO: account, PAYMENT_CURRENCY: 'GBP' });
    },
  ],
  [
    'abroad with a declaration',
    crossBorder,
    'Tyne Union',
    async () => {
      // Eight characters already name a bank; the row that is found has the full eleven, where XXX
      // stands for the main office. The bank found lies in GB although FR was chosen before.
      screen.type({ payee_type: 'Adhoc', COUNTRY_NAME: 'FR', BANK_IDENT_TYPE_BIL: 'BIC', SWIFT_CODE_BIL: 'TYUNGB2L' });
      await find(crossBorder, tyne);
      // Name and address share one field here, a line for each part. The approver should see the
      // first line, Rosa Blum, as the payee.
      screen.type({
        BENE_NAME_ADDR_AD: 'Rosa Blum\n4 Quay Street\nWhitby',
        BENE_AC_NO: account,
        INPUT_CREDIT_AMOUNT_CURR: 'GBP',
        TRANS_PURPOSE: 'Goods',
      });
    },
  ],
  [
    'abroad with a declaration, to a bank that is found in its state',
    crossBorder,
    'Lakeside Federal',
    async () => {
      screen.type({ payee_type: 'Adhoc', BANK_DET: 'BANK_NAME', COUNTRY_NAME: 'US' });
      // Lets the form say which conditions it puts on the lookup, and asks the bank with just
      // those. The row chosen is thus one that a user could have been offered at this point.
      const found = async (field: string, widget: string): Promise<Row[]> =>
        rowsOf(widget, screen.form.handlerEvent('vyrbeforeload', field, {}) as object);
      // The order matters, and the lookups can't run side by side: the conditions for the cities
      // come from the form after a state was chosen, and those for the banks after a city was.
      for (const [field, widget] of [
        ['STATE_NAME_BNL', 'WGT_STATES_ABROAD'],
        ['CITY_NAME_BNL2', 'WGT_CITIES_ABROAD'],
        ['BENE_BANK_NAME_BNL', 'WGT_BANKS_OF_CITY'],
      ])
        select(field, (await found(field, widget))[0]);
      // An account in the United States has no IBAN. The number stays text, as its leading zeros
      // would be lost otherwise.
      screen.type({ BENE_NAME_ADDR_AD: 'Rosa Blum\nMain Street 2\nBuffalo', BENE_AC_NO: '000123456789' });
      screen.type({ INPUT_CREDIT_AMOUNT_CURR: 'USD', TRANS_PURPOSE: 'Goods' });
    },
  ],
  [
    'with a declaration, at a bank known by its place',
    declared,
    'Tyne Union',
    async () => {
      screen.type({ BANK_DET: 'BANK_NAME', BENE_COUNTRY_ADH_BNL: 'GB' });
      screen.type({ BENE_CITY_ADH_BNL: 'Newcastle' });
      select('BENE_BANK_ADH_BNL', { ...tyne, LOCAL_CCY: 'GBP' });
      screen.type({ BENE_ACC_NAME_ADH: 'Rosa Blum', BENE_ACC_NO_ADH: account, PAYMENT_CURRENCY: 'GBP' });
    },
  ],
];
// The first element of a row serves the title alone. The others are the form, the bank's name that
// the approver should see, and the steps that type the payee.
test.each(newPayees)('a new payee is paid %s, and the approver sees who it is', async (_, form, bank, typePayee) => {
  await open(form);
  await payFromOperating();
  await typePayee();
  // Choosing the payee has set off questions to the bank. Typing the amount before they are
  // answered would let a late answer meet a half-finished conversion.
  await answers(screen.form);
  screen.type({ INPUT_DEBIT_AMOUNT: '10' });
  // Any digit from 1 to 9 will do: '0.00' or an empty field fails, '8.50' passes. It shows that an
  // amount was worked out without tying the test to a rate.
  await holds({ INPUT_CREDIT_AMOUNT: expect.stringMatching(/[1-9]/) });
  // The day is read before paying, because the form is no longer the one on the screen once the
  // payment is signed.
  const day = screen.form.getModelData().INPUT_VALUE_DATE;
  await pay();
  expect(await latest('WGT_ACTSUM_PENDAUTH')).toMatchObject({ TXN_TO: 'Rosa Blum', TXN_TO_BANK: bank, TXN_DATE: day, FORM_ID: form.form });
});

// The credit amount was typed, so that is the one to keep, and the debit amount is worked out
// anew. At the deal's 1.1000, 1100 costs 1000.00; at the bank's own 1.0850 it costs 1100 / 1.085 =
// 1013.82.
test('removing a deal from the list keeps the amount, at the bank’s own rate', async () => {
  await open(telegraphic);
  await payFromOperating();
  select(
    'BENE_ACC_NO',
    (await payees()).find(({ ACCO_NAME }) => ACCO_NAME === 'Hudson Packaging')!,
  );
  screen.type({ INPUT_CREDIT_AMOUNT: '1100', DEAL_FLAG: 'Y' });
  select('DEAL_REF_NO', { DEAL_REF_NO: '45017' });
  await holds({ INPUT_DEBIT_AMOUNT: '1000.00' });
  // Clearing the lookup must also empty what the deal had filled in, such as the dealer's name.
  screen.form.handlerEvent('vyrclearlookup', 'DEAL_REF_NO');
  await holds({ INPUT_CREDIT_AMOUNT: '1100.00', INPUT_DEBIT_AMOUNT: '1013.82', DEALER_NAME: '' });
});

test('an account at another bank can pay the company’s payees abroad, and the form says that the rate is the other bank’s', async () => {
  // Opens the form as the menu of an account's row does, with the row as its record, so the paying
  // account is set without being chosen in the form.
  VMHR.executeHandler('REMOTEFT', { menuId: 'REMOTEFT', record: { data: { OD_PORTAL_ACC_NO: 'X002' } } });
  await shows(remote.container);
  await holds({ INPUT_DEBIT_ORG_ACC_NO: 'Dubai sales •••• 3456', INPUT_DEBIT_CURRENCY: 'AED' });
  // No payee has been chosen yet, so the form can't convert the amount and says so. The message
  // has to be answered before the test goes on, as it stands in front of the form.
  screen.type({ INPUT_DEBIT_AMOUNT: '10' });
  await says('Choose both accounts first.');
  screen.answer('okHandler');
  select(
    'BENE_ACC_NO',
    (await payees()).find(({ ACCO_NAME }) => ACCO_NAME === 'Hudson Packaging')!,
  );
  // The same field is typed again with both accounts known, and now the other amount and the note
  // about the rate must follow.
  screen.type({ INPUT_DEBIT_AMOUNT: '100' });
  await holds({
    SWIFT_CODE: 'HUDTUS33XXX',
    INPUT_CREDIT_AMOUNT: expect.stringMatching(/[1-9]/),
    RATE_CONV_13: expect.stringContaining('own rate'),
  });
  // The other field is that of the bank in between: the money would seem to pass through the payee's own.
  expect(sentData(screen.form)).toMatchObject({ SWIFT_CODE: 'HUDTUS33XXX' });
  expect(sentData(screen.form).BENE_BANK_SWIFT_CODE).toBeFalsy();
  await pay();
  expect(await latest('WGT_ACTSUM_PENDAUTH')).toMatchObject({
    TXN_FROM: 'Dubai sales •••• 3456',
    TXN_TO: 'Hudson Packaging',
    TXN_TO_BANK: 'Hudson Trust',
  });
});

test('a payment from another bank begins with the account of the row, also where the bank answers nothing of it', async () => {
  // Leaves the business date as the one thing that the bank answers, so whatever the form shows of
  // the account must come from the row. It is set before the form opens, since the question is
  // asked on opening.
  bankAnswers('INIT_ACTION', ({ CURRENT_BUSINESS_DATE }) => ({ success: 'true', CURRENT_BUSINESS_DATE }));
  // The row alone yields the bare number '•••• 3456'; in the test above, where the bank answers,
  // the same account reads 'Dubai sales •••• 3456'.
  const of = { EXT_ACC_NUMBER: '•••• 3456', EXT_ACC_NAME: 'Dubai sales', EXT_CURRENCY: 'AED', EXT_AVAILABLE_BALANCE_AMT: '10.00' };
  VMHR.executeHandler('REMOTEFT', { menuId: 'REMOTEFT', record: { data: { ...of, OD_PORTAL_ACC_ID: 'X002' } } });
  await shows(remote.container);
  await holds({ INPUT_DEBIT_ORG_ACC_NO: '•••• 3456', INPUT_DEBIT_ACC_NO: 'X002', INPUT_DEBIT_CURRENCY: 'AED' });
});

test('a template opens in the form that it was made with, though another form makes the same kind of payment', async () => {
  await open(crossBorder);
  await payFromOperating();
  const hudson = (await payees()).find(({ ACCO_NAME }) => ACCO_NAME === 'Hudson Packaging')!;
  // The number is typed besides being chosen, because select merely fires the event, and the
  // template is checked for this number at the end.
  screen.type({ BENE_ACC_NO: hudson.BENE_ACC_NO, TRANS_PURPOSE: 'Goods' });
  select('BENE_ACC_NO', hudson);
  screen.type({ INPUT_DEBIT_AMOUNT: '10' });
  await holds({ INPUT_CREDIT_AMOUNT: expect.stringMatching(/[1-9]/) });
  // In this form the button is called TEMPLATE; in the telegraphic one it is SAVE_TEMP, the same
  // name as the button in the window that asks for the template's name.
  screen.press('TEMPLATE');
  await shows('CONT_PAYMNT_TEMPLATE');
  screen.type({ INPUT_TMPLT_NAME: 'Boxes', INPUT_TMPLT_DESCPTN: 'Each month' });
  screen.press('SAVE_TEMP');
  await shows('CONTAINER_VYR_CONFIRM');
  const data = (await rowsOf('WGT_TEMPLATE')).find(({ TEMPLATE_NAME }) => TEMPLATE_NAME === 'Boxes');
  VMHR.executeHandler('CNTX_INIT_TRANSACTIO', { menuId: 'CNTX_INIT_TRANSACTIO', record: { data } });
  // This wait is the heart of the test. A payment to this payee could also be made by telegraphic
  // transfer, and if the template opened there, this container would never show.
  await shows(crossBorder.container);
  await holds({ BENE_ACC_NAME: 'Hudson Packaging', BENE_ACC_NO: '000123456789' });
});

test('the bank in between isn’t sent as the payee’s bank, and is removed when the currency changes', async () => {
  // Euros paid to a payee in dollars bring in a bank in between without the user's doing. In this
  // form BENE_BANK_SWIFT_CODE is the code of that bank, whatever its name suggests, and SWIFT_CODE
  // is that of the payee's own bank.
  await open(telegraphic, { INPUT_DEBIT_ORG_ACC_NO: 'Operating account •••• 1901', INPUT_DEBIT_CURRENCY: 'EUR' });
  const payee = (await payees()).find(({ ACCO_NAME }) => ACCO_NAME === 'Blue Harbour Hotels')!;
  select('BENE_ACC_NO', payee);
  screen.type({ INPUT_CREDIT_AMOUNT_CURR: 'USD' });
  await holds({ SELECT_INTER_BANK: 'Lookup', BANK_NAME: 'Hudson Trust', BENE_BANK_SWIFT_CODE: 'HUDTUS33XXX' });
  screen.press('SAVE_AS_DRAFT');
  await shows('CONTAINER_VYR_CONFIRM');
  const draft = await latest('WGT_ACTSUM_SAVEDRAFT');
  // The draft must name the payee's bank, Tyne Union. Its details have to keep the two codes
  // apart, or the money would go to Hudson Trust as if the payee banked there.
  expect(draft.TXN_TO_BANK).toBe('Tyne Union');
  expect(await phone.detailsOf(draft)).toMatchObject({ BENE_BANK_SWIFT_CODE: 'HUDTUS33XXX', SWIFT_CODE: 'TYUNGB2LXXX' });

  await open(telegraphic);
  select('BENE_ACC_NO', payee);
  screen.type({ INPUT_CREDIT_AMOUNT_CURR: 'USD' });
  await holds({ BANK_NAME: 'Hudson Trust' });
  // The bank in between was found for dollars. With pounds, both its name and its code have to go,
  // as a code left behind would still be sent.
  screen.type({ INPUT_CREDIT_AMOUNT_CURR: 'GBP' });
  await answers(screen.form);
  await holds({ BANK_NAME: '', BENE_BANK_SWIFT_CODE: '' });
});

test('a payment can be sent though the bank answers the only bank in between as one record, not as a list', async () => {
  // Here INTER_BANK_LIST is a single object, where code that expects a list would find nothing to
  // search or fail.
  bankAnswers('INTER_BANK', () => ({ JSON_MAP: { INTER_BANK_LIST: { BANK_NAME: 'Hudson Trust', BENE_BANK_SWIFT_CODE: 'HUDTUS33XXX' } } }));
  await open(telegraphic);
  await payFromOperating();
  select(
    'BENE_ACC_NO',
    (await payees()).find(({ ACCO_NAME }) => ACCO_NAME === 'Blue Harbour Hotels')!,
  );
  await answers(screen.form);
  screen.type({ SELECT_INTER_BANK: 'Lookup', BANK_NAME: 'Hudson Trust', INPUT_DEBIT_AMOUNT: '10' });
  await holds({ BENE_BANK_SWIFT_CODE: 'HUDTUS33XXX' });
  screen.press('SUBMIT');
  // Reaching the summary is the proof: the form would have stayed open had it not accepted the
  // bank in between.
  await shows('PRE_CONFIRM_WIN');
});

test('a wire’s banks in between are those for its payee’s bank', async () => {
  await open(wireAbroad);
  // A made-up row is enough here. Rows of payees spell the bank's code SWIFTCODE, while the form's
  // field is SWIFT_CODE.
  select('BENE_ACC_NO', { BENE_ACC_NO: '000123456789', SWIFTCODE: 'HUDTUS33XXX', INPUT_DEBIT_CURRENCY: 'USD' });
  await answers(screen.form);
  // The payee banks at Hudson Trust, so that bank isn't among the choices in between, and its name
  // finds no code. Lakeside Federal is among them, and its code is filled in at once, without a
  // further question.
  screen.type({ BANK_NAME: 'Hudson Trust' });
  expect(screen.form.getModelData().BENE_BANK_SWIFT_CODE).toBe('');
  screen.type({ BANK_NAME: 'Lakeside Federal' });
  expect(screen.form.getModelData().BENE_BANK_SWIFT_CODE).toBe('LKSFUS44XXX');
});

test('another payee doesn’t get the first one’s bank in between, nor a code that they lack', async () => {
  // Opens with the first payee's code already in place, so the test would notice if it outlived
  // the change to a payee without one.
  await open(telegraphic, {
    INPUT_DEBIT_ORG_ACC_NO: 'Operating account •••• 1901',
    INPUT_DEBIT_CURRENCY: 'EUR',
    SWIFT_CODE: 'TYUNGB2LXXX',
  });
  const rows = await payees();
  select(
    'BENE_ACC_NO',
    rows.find(({ ACCO_NAME }) => ACCO_NAME === 'Blue Harbour Hotels')!,
  );
  await answers(screen.form);
  screen.type({ SELECT_INTER_BANK: 'Manual', BANK_NAME_MAN: 'Lakeside Federal', BENE_BANK_SWIFT_CODE_MAN: 'LKSFUS44XXX' });
  // The row's code is emptied on purpose: the form must take over the emptiness and not skip it.
  // The bank in between was typed by hand for the first payee and has to go as well.
  select('BENE_ACC_NO', { ...rows.find(({ ACCO_NAME }) => ACCO_NAME === 'Malabar Spices')!, SWIFTCODE: '' });
  await answers(screen.form);
  await holds({ SELECT_INTER_BANK: '', BANK_NAME_MAN: '', BENE_BANK_SWIFT_CODE_MAN: '' });
  screen.press('SAVE_AS_DRAFT');
  await shows('CONTAINER_VYR_CONFIRM');
  const draft = await latest('WGT_ACTSUM_SAVEDRAFT');
  // A stored row may leave out a field that was empty, so a missing value and an empty one count
  // as the same.
  expect([draft.TXN_TO, draft.SWIFT_CODE || '', draft.BENE_BANK_SWIFT_CODE_MAN || '']).toEqual(['Malabar Spices', '', '']);
});

// Covers both directions. On the way to Registered, the typed address mustn't be sent with the
// registered payee; on the way back to Adhoc, neither that payee's name nor the old address may
// reappear.
test('a registered payee isn’t paid under the address of a payee who was typed before, and that address goes', async () => {
  await open(crossBorder);
  screen.type({ payee_type: 'Adhoc', BENE_NAME_ADDR_AD: 'Rosa Blum\n4 Quay Street\nWhitby' });
  screen.type({ payee_type: 'Registered' });
  select(
    'BENE_ACC_NO',
    (await payees()).find(({ ACCO_NAME }) => ACCO_NAME === 'Hudson Packaging')!,
  );
  expect(sentData(screen.form)).toMatchObject({ BENE_ACC_NAME: 'Hudson Packaging', Address1: '', Address2: '' });
  screen.type({ payee_type: 'Adhoc' });
  await holds({ BENE_ACC_NAME: '', BENE_NAME_ADDR_AD: '' });
});

test('another bank doesn’t keep the name or the code of the one before', async () => {
  await open(crossPayment, { INTER_SWIFT_CODE: 'HUDTUS33XXX', INTER_BANK_NAME: 'Hudson Trust' });
  // A code typed over another leaves the name of the first bank wrong, so the name must be
  // emptied.
  screen.type({ INTER_SWIFT_CODE: 'LKSFUS44XXX' });
  await holds({ INTER_SWIFT_CODE: 'LKSFUS44XXX', INTER_BANK_NAME: '' });

  await open(sepa, { payee_type: 'ADHOC', SWIFT_CODE: 'ELMKDEHHXXX', BENE_BANK_NAME: 'Elbmark Bank', BRANCH_NAME: 'Hafen' });
  // The chosen row has neither a code nor a branch. Both must become empty, or the new bank's name
  // would stand beside the code of Elbmark Bank.
  select('BENE_BANK_NAME', { BANK_NAME: 'Spree Werke Bank' });
  await holds({ BENE_BANK_NAME: 'Spree Werke Bank', SWIFT_CODE: '', BRANCH_NAME: '' });
});

test('another payee brings their own currency and its cut-off time', async () => {
  await open(crossPayment);
  await payFromOperating();
  // The reply is chosen when the question arrives, by the currency that the form holds then: the
  // usual cut-off time for pounds, none for another currency. The second payee can therefore pass
  // only if the old time is removed.
  bankAnswers('GET_CCY_CUT_OFF', (reply) => (screen.form.getModelData().BENE_CURRENCY === 'GBP' ? reply : { success: 'true' }));
  const choose = async (name: string) =>
    select(
      'BENE_ACC_NO',
      (await payees()).find(({ ACCO_NAME }) => ACCO_NAME === name)!,
    );
  await choose('Blue Harbour Hotels');
  screen.type({ PAYMENT_CURRENCY: 'GBP' });
  await holds({ BENE_CURRENCY: 'GBP', CUT_OFF_STAT: '15:30 CET' });
  await choose('Hudson Packaging');
  await holds({ BENE_CURRENCY: 'USD', CUT_OFF_STAT: '' });
  // Looks through the data to be sent for any field starting with BENE_C that still says GBP.
  // Comparing with an empty list makes a failure name the field that was forgotten.
  expect(Object.entries(sentData(screen.form)).filter(([name, value]) => /^BENE_C/.test(name) && value === 'GBP')).toEqual([]);
});

test('correcting a bank’s code keeps the payee’s name, but not the account at the first bank', async () => {
  await open(crossPayment);
  screen.type({ payee_type: 'ADHOC', SWIFT_CODE: 'TYUN' });
  await find(crossPayment, tyne);
  screen.type({ BENE_AC_NAME: 'Rosa Blum', BENE_AC_NO: account });
  await answers(screen.form);
  // Typing a new code opens the search once more. The person is still the same, so their name
  // stays, but an account number belongs to the bank that keeps it.
  screen.type({ SWIFT_CODE: 'ELMK' });
  await find(crossPayment, elbmark);
  await holds({ SWIFT_CODE: 'ELMKDEHHXXX', BENE_AC_NAME: 'Rosa Blum', BENE_AC_NO: '' });
});

test('an account abroad can’t be paid before its country is known, for it hasn’t been checked', async () => {
  await open(telegraphic);
  screen.type({ payee_type: 'New', BENE_AC_NO: account });
  // False here is due to the missing country, not to the other empty fields, as mayGo passes those
  // over. The number can be checked once the country is known, so the test waits for the bank's
  // answer before it asks again.
  expect(mayGo()).toBe(false);
  select('COUNTRY_LKP', { UNIT_DESC: 'United Kingdom', COUNTRY_NAME: 'United Kingdom', COUNTRY_CODE: 'GB' });
  await answers(screen.form);
  expect(mayGo()).toBe(true);
});

// The two forms are asked in different ways: the first through its own rules alone, the second by
// pressing SUBMIT. Either way the message must land at the field of the code.
test.each([
  [crossBorder, { payee_type: 'Adhoc', COUNTRY_NAME: 'GB' }, 'SWIFT_CODE_BIL', mayGo],
  [remote, {}, 'SWIFT_CODE', () => screen.press('SUBMIT')],
])('a payment can’t be sent to a bank’s code before that bank was searched', async (form, payee, code, submit) => {
  await open(form, { INPUT_DEBIT_ORG_ACC_NO: 'Operating account •••• 1901' });
  screen.type({ ...payee, [code]: 'TYUN' });
  await shows('CONTAINER_BIC_CODE');
  // Closing the search without a choice leaves the four typed letters in the field, which name no
  // bank yet.
  screen.container!.close();
  await shows(form.container);
  submit();
  await vi.waitFor(() => expect(screen.field(code)).toMatchObject({ message: 'Find the bank first.' }));
});

test('a template keeps the bank in between that was typed in', async () => {
  await open(telegraphic);
  await payFromOperating();
  const payee = (await payees()).find(({ ACCO_NAME }) => ACCO_NAME === 'Blue Harbour Hotels')!;
  screen.type({ BENE_ACC_NO: payee.BENE_ACC_NO });
  select('BENE_ACC_NO', payee);
  await answers(screen.form);
  const between = { SELECT_INTER_BANK: 'Manual', BANK_NAME_MAN: 'Lakeside Federal', BENE_BANK_SWIFT_CODE_MAN: 'LKSFUS44XXX' };
  screen.type(between);
  screen.type({ INPUT_DEBIT_AMOUNT: '10' });
  await holds({ INPUT_CREDIT_AMOUNT: expect.stringMatching(/[1-9]/) });
  // The button opens the window for the template's name; the press further down is of a button
  // with the same name in that window, which is why the test waits in between.
  screen.press('SAVE_TEMP');
  await shows('CONT_PAYMNT_TEMPLATE');
  screen.type({ INPUT_TMPLT_NAME: 'Rooms', INPUT_TMPLT_DESCPTN: 'Each month' });
  screen.press('SAVE_TEMP');
  await shows('CONTAINER_VYR_CONFIRM');
  const data = (await rowsOf('WGT_TEMPLATE')).find(({ TEMPLATE_NAME }) => TEMPLATE_NAME === 'Rooms');
  VMHR.executeHandler('CNTX_INIT_TRANSACTIO', { menuId: 'CNTX_INIT_TRANSACTIO', record: { data } });
  await shows(telegraphic.container);
  // Opening a template asks the bank for the banks in between again. The check comes after those
  // answers, because it is they that could replace what was typed by hand.
  await answers(screen.form);
  await holds({ BENE_ACC_NO: payee.BENE_ACC_NO, ...between });
});

test('another bank of a typed payee removes the bank in between, and shows the fields that its country needs', async () => {
  await open(crossBorder, { INPUT_DEBIT_ORG_ACC_NO: 'Operating account •••• 1901' });
  screen.type({
    payee_type: 'Adhoc',
    INPUT_CREDIT_AMOUNT_CURR: 'USD',
    COUNTRY_NAME: 'GB',
    BANK_IDENT_TYPE_BIL: 'BIC',
    SWIFT_CODE_BIL: 'TYUNGB2L',
  });
  await find(crossBorder, tyne);
  await answers(screen.form);
  // A name from the list brings its code, in this form as INTER_BANK_SWIFT_CODE. The further
  // information is of a kind that the first bank's country calls for.
  screen.type({ BANK_NAME: 'Hudson Trust', BENE_ADDNL_INFO: 'Sort code 202015' });
  await holds({ INTER_BANK_SWIFT_CODE: 'HUDTUS33XXX' });
  screen.type({ SWIFT_CODE_BIL: 'ELMKDEHH' });
  await find(crossBorder, elbmark);
  // With the new bank, what was filled in for the first goes: the bank in between, its code and
  // the further information. The next check waits on its own for the field to be hidden, which may
  // come after the values.
  await holds({ BENE_BANK_BIC: 'ELMKDEHHXXX', BANK_NAME: '', INTER_BANK_SWIFT_CODE: '', BENE_ADDNL_INFO: '' });
  await vi.waitFor(() => expect(screen.field('BENE_ADDNL_INFO')?.hidden).toBe(true));
  select('STATE_NAME_BNL', { STATE: 'NY', STATE_DESCRIPTION: 'New York' });
  await holds({ STATE_CODE: 'NY', BENE_STATE: 'New York' });
});

test('after the summary, choosing another bank in between fills in that one’s code', async () => {
  // These are the values that a form gets back from the summary. They must survive the questions
  // asked on reopening, hence the check after answers and before the change.
  const set = {
    payee_type: 'Registered',
    BENE_BANK_BIC: 'TYUNGB2LXXX',
    INPUT_CREDIT_AMOUNT_CURR: 'USD',
    SELECT_INTER_BANK: 'Lookup',
    BANK_NAME: 'Hudson Trust',
    BENE_BANK_SWIFT_CODE: 'HUDTUS33XXX',
  };
  await openForm({ ...telegraphic, set, extra: { BACK_CONFIRM: 'Y' } });
  await shows(telegraphic.container);
  await answers(screen.form);
  expect(screen.form.getModelData()).toMatchObject(set);
  // The code can be found only if the choices were fetched again on the way back, though the form
  // already had a bank in between.
  screen.type({ BANK_NAME: 'Lakeside Federal' });
  await holds({ BENE_BANK_SWIFT_CODE: 'LKSFUS44XXX' });
});

// The pairs stand on both sides of the two limits: 34 letters leave three lines and 35 leave one,
// which lasts up to 66; at 67 no line is left.
test.each([
  [34, 3],
  [35, 1],
  [66, 1],
  [67, 0],
])('a name of %i letters leaves %i lines for the address', async (length, lines) => {
  await open(telegraphic, { payee_type: 'New' });
  const addresses = ['Address1', 'Address2', 'Address3'];
  screen.type({ Address1: 'A', Address2: 'B', Address3: 'C', BENE_AC_NAME: 'N'.repeat(length) });
  // A line counts if it can be typed in and still holds its text. Lines are given up from the last
  // one, so for 35 letters the answer must be Address1 alone.
  expect(addresses.filter((field) => screen.field(field)?.enabled && screen.form.getModelData()[field])).toEqual(addresses.slice(0, lines));
});

test.each([
  ['AMIRA', 'New', 'OUR', 'phoneNo'],
  ['BEN', 'Adhoc', 'Our', 'Address1'],
])(
  'each kind of telegraphic transfer has its own values for the payee’s type and for who bears the charges, and its own fields for a payee who is kept',
  async (user, payee, ours, kept) => {
    // Logs in over the session of beforeEach, because the kind of telegraphic transfer depends on
    // who the user is.
    await logIn(user);
    await open(telegraphic, { INPUT_DEBIT_ORG_ACC_NO: 'Main account •••• 0017' });
    const areHidden = () => ['BENE_INFO_ADHOC', 'CHARGE_ACC_NUMBER', kept].map(isHidden);
    screen.type({ payee_type: payee, CHARGES_TO: ours });
    // The order is that of areHidden: the payee's fields show, the account for the charges shows
    // because the payer bears them, and the field for keeping a payee is hidden until pay_reg_flag
    // is Y.
    expect(areHidden()).toEqual([false, false, true]);
    expect(screen.form.getModelData().CHARGE_ACC_NUMBER).toBe('Main account •••• 0017');
    screen.type({ CHARGES_TO: 'BEN', pay_reg_flag: 'Y' });
    expect(areHidden()).toEqual([false, true, false]);
    // Hiding the account for the charges isn't enough. It must be emptied too, now that the payee
    // bears them.
    expect(screen.form.getModelData().CHARGE_ACC_NUMBER).toBe('');
  },
);

test('a bank’s form may ask for a new payee’s country in a list, and for their currency beside it', async () => {
  await open(telegraphic, { payee_type: 'New' });
  screen.type({ BENE_AC_NO: account });
  expect(mayGo()).toBe(false);
  // Writes the country into the model, for here it is a value of a list and not a row of the
  // lookup that the other tests use.
  screen.form.model.updateValue('COUNTRY_NAME', 'GB', false);
  // The currency of the payee has to reach two fields, the one for the amount and the one for the
  // payee.
  select('BENE_CCY', { ISO_ALPHA_CURRENCY_CODE: 'GBP' });
  await answers(screen.form);
  await holds({ BENE_AC_NO: account, INPUT_CREDIT_AMOUNT_CURR: 'GBP', BENE_CURRENCY: 'GBP' });
  expect(mayGo()).toBe(true);
});

test('a stored payment that names its payee’s country only as the form lists it can be sent, and its bank chosen again', async () => {
  // Changes the description of the form before it is opened, so that it has the list of countries
  // in place of the lookup.
  await describes(telegraphic.form, (form) => form.replace('"COUNTRY_LKP"', '"COUNTRY_NAME"'));
  await open(telegraphic, { payee_type: 'New', BENE_AC_NO: account, COUNTRY_NAME: 'GB' });
  // The stored payment has COUNTRY_NAME alone. The form must work out the code from it, since both
  // the check of the account and the lookup of banks, by its CNTY, need the country.
  await holds({ COUNTRY_CODE: 'GB' });
  expect(mayGo()).toBe(true);
  expect(screen.form.handlerEvent('vyrbeforeload', 'BENE_BANK_NAME', {})).toMatchObject({ CNTY: 'GB' });
});

test('the paying account pays the charges, also after another was chosen, unless the user has named one for them', async () => {
  await open(telegraphic, { INPUT_DEBIT_ORG_ACC_NO: 'Operating account', CHARGE_ACC_NUMBER: 'Operating account', CHARGES_TO: 'OUR' });
  // Clears the lookup before choosing anew, as a user does. In that moment the paying account is
  // empty, and the form must still know whether the charges followed it.
  const paysNow = async (account: string, bears: string): Promise<void> => {
    screen.form.handlerEvent('vyrclearlookup', 'INPUT_DEBIT_ORG_ACC_NO', '');
    select('INPUT_DEBIT_ORG_ACC_NO', { INPUT_ORG_ACC_NO: account, INPUT_DEBIT_CURRENCY: 'EUR' });
    await holds({ INPUT_DEBIT_ORG_ACC_NO: account, CHARGE_ACC_NUMBER: bears });
  };
  await paysNow('Tax reserve', 'Tax reserve');
  // From here the account for the charges is the user's own choice, so it stays Payroll when the
  // paying account changes.
  screen.type({ CHARGE_ACC_NUMBER: 'Payroll' });
  await paysNow('Operating account', 'Payroll');
});

test('choosing an account in the euro area fills in its owner, and the last choice counts', async () => {
  await open(sepa);
  // The second number is typed without waiting for the answer to the first, so two questions are
  // under way. Whichever answer arrives last, the owner shown must belong to the second number.
  screen.type({ INPUT_DEBIT_ORG_ACC_NO_M_SEPA: 'DE44500105175407324931' });
  screen.type({ INPUT_DEBIT_ORG_ACC_NO_M_SEPA: 'DE89370400440532013000' });
  await answers(screen.form);
  await holds({
    BENE_ACC_NAME: 'City Power',
    BENE_ACC_NO: 'DE89370400440532013000',
    BENE_BANK_BIC: 'SPWSDEBBXXX',
    INPUT_CREDIT_AMOUNT_CURR: 'EUR',
  });
});

test('a large payment abroad needs a declaration, and answers that don’t apply aren’t sent', async () => {
  await open(crossBorder, { INPUT_DEBIT_CURRENCY: 'EUR', INPUT_DEBIT_ORG_ACC_NO: 'Operating account •••• 1901' });
  // Without a currency the amount can't be weighed, so the form refuses it and empties the field.
  screen.type({ INPUT_DEBIT_AMOUNT: '500' });
  await says('Choose the currency first.');
  expect(screen.form.getModelData().INPUT_DEBIT_AMOUNT).toBe('');
  screen.type({ INPUT_CREDIT_AMOUNT_CURR: 'EUR' });
  screen.type({ INPUT_CREDIT_AMOUNT: '20000' });
  // LLD_FLAG says that a declaration is needed, LLD_AMOUNT that the amount is the reason. Later in
  // this test a distant day makes the first Y while the second is N.
  await holds({ LLD_FLAG: 'Y', LLD_AMOUNT: 'Y' });
  const isShown = (field: string) => !screen.field(field)?.hidden;
  screen.type({ IS_SENDER_BENE: 'N', BENE_NATIONALITY: 'Foreigner', BENE_KIMS: 'K-17' });
  expect([isShown('FORM_PAYMNT_CBFT_LLD'), isShown('BENE_KIMS')]).toEqual([true, true]);
  // When the sender is also the payee, the questions about the payee are hidden. The K-17 typed
  // before mustn't be sent either, so hiding and sending are checked apart.
  screen.type({ IS_SENDER_BENE: 'Y', SENDER_NATIONALITY: 'Foreigner' });
  expect([isShown('SENDER_KIMS'), isShown('BENE_KIMS'), isShown('BENE_CATEGORY')]).toEqual([true, false, false]);
  expect(answersIn(screen.form)).toMatchObject({ SENDER_NATIONALITY: 'Foreigner', BENE_KIMS: '' });
  // At 20 the need for a declaration ends, and the answers given so far must be left out of what
  // is sent.
  screen.type({ INPUT_CREDIT_AMOUNT: '20' });
  await holds({ LLD_FLAG: 'N' });
  expect(answersIn(screen.form)).toMatchObject({ IS_SENDER_BENE: '', SENDER_NATIONALITY: '' });
  await vi.waitFor(() => expect(isShown('FORM_PAYMNT_CBFT_LLD')).toBe(false));
  // The day of a single payment doesn't count for a regular one.
  screen.type({ INPUT_VALUE_DATE: '15/02/2028' });
  await holds({ LLD_FLAG: 'Y', LLD_AMOUNT: 'N' });
  screen.type({ SI_OPTION: 'Yes' });
  await holds({ LLD_FLAG: 'N' });
});

test('nobody signs a payment abroad before the bank has said whether it needs a declaration', async () => {
  await open(crossBorder);
  await payFromOperating();
  select(
    'BENE_ACC_NO',
    (await payees()).find(({ ACCO_NAME }) => ACCO_NAME === 'Hudson Packaging')!,
  );
  await answers(screen.form);
  // Replaced after the earlier questions are settled, so the failure hits the question about the
  // amount. The handler rejects, as when a connection breaks, and doesn't answer no.
  bankAnswers('LLD_LIMIT_VALIDATION', () => Promise.reject(new Error('lost')));
  screen.type({ INPUT_DEBIT_AMOUNT: '30000', TRANS_PURPOSE: 'Goods' });
  // Working out the other amount has also written this one anew.
  await holds({ INPUT_DEBIT_AMOUNT: '30000.00' });
  // An unanswered question must not pass for an answer that no declaration is needed, so the form
  // has to stop here and say so.
  screen.press('SUBMIT');
  await says('has not answered a question');
});

test('a saved transfer with a declaration can be sent, with the places and the currency that it was made with', async () => {
  await open(declared);
  await payFromOperating();
  screen.type({ BANK_DET: 'BANK_NAME', BENE_COUNTRY_ADH_BNL: 'GB' });
  screen.type({ BENE_CITY_ADH_BNL: 'Newcastle' });
  select('BENE_BANK_ADH_BNL', { ...tyne, LOCAL_CCY: 'GBP' });
  screen.type({ BENE_ACC_NAME_ADH: 'Rosa Blum', BENE_ACC_NO_ADH: account, PAYMENT_CURRENCY: 'GBP' });
  await answers(screen.form);
  screen.type({ INPUT_DEBIT_AMOUNT: '10' });
  await holds({ INPUT_CREDIT_AMOUNT: expect.stringMatching(/[1-9]/) });
  screen.press('SAVE_AS_DRAFT');
  await shows('CONTAINER_VYR_CONFIRM');
  const draft = await latest('WGT_ACTSUM_SAVEDRAFT');
  // Opens the draft by its own product codes, as the lists do with their rows. The wait after it
  // proves that these lead back to the form with the declaration.
  EARH.executeHandler(draft.PRODUCT, draft.SUB_PRODUCT, draft.ACTION, draft);
  await shows(declared.container);
  await holds({ BENE_CITY_ADH_BNL: 'Newcastle', PAYMENT_CURRENCY: 'GBP', INPUT_CREDIT_AMOUNT: expect.stringMatching(/[1-9]/) });
  // A draft isn't fixed yet: its day can still be changed, and paying it shows that nothing the
  // bank requires was lost in storing.
  expect(screen.field('INPUT_VALUE_DATE')?.enabled).toBe(true);
  await pay();
});

// The title takes $form from the form's own property of that name.
test.each([telegraphic, crossBorder])('in $form, a regular payment can be put aside before its days are known', async (form) => {
  await open(form);
  await payFromOperating();
  screen.type({ SI_OPTION: 'Yes' });
  // No days have been typed, which would stop a payment but mustn't stop a draft. On reopening,
  // the field for the last day has to show, because SI_OPTION is still Yes.
  screen.press('SAVE_AS_DRAFT');
  await shows('CONTAINER_VYR_CONFIRM');
  getEditTransaction(await latest('WGT_ACTSUM_SAVEDRAFT'));
  await shows(form.container);
  await holds({ SI_OPTION: 'Yes' });
  expect(screen.field('SI_LAST_PAY_DATE')?.hidden).toBeFalsy();
});

test('another country of the payee sets its own currency, unless the user has chosen one', async () => {
  await open(telegraphic);
  screen.type({ payee_type: 'New' });
  const payTo = (COUNTRY_CODE: string, LOCAL_CCY: string) => select('COUNTRY_LKP', { COUNTRY_CODE, LOCAL_CCY });
  payTo('GB', 'GBP');
  // The pounds came from the first country and not from the user, so dirhams may replace them. The
  // dollars typed next are the user's, and the return to GB must leave them.
  payTo('AE', 'AED');
  await holds({ INPUT_CREDIT_AMOUNT_CURR: 'AED' });
  screen.type({ INPUT_CREDIT_AMOUNT_CURR: 'USD' });
  payTo('GB', 'GBP');
  await holds({ INPUT_CREDIT_AMOUNT_CURR: 'USD' });
});

test('another bank for a transfer with a declaration keeps the currency, and removes what only the first bank needed', async () => {
  await open(declared);
  await payFromOperating();
  select('BENE_IDN_CODE_ADH', { SWIFT_CODE: 'HUDTUS33XXX', COUNTRY_CODE: 'US', LOCAL_CCY: 'USD' });
  screen.type({ PAYMENT_CURRENCY: 'EUR', BENE_ADDNL_INFO_ADH: 'ABA 021004567' });
  // The row offers pounds, but the euros were typed by the user and stay. The further information
  // went with the bank in the United States and is removed.
  select('BENE_IDN_CODE_ADH', { SWIFT_CODE: 'TYUNGB2LXXX', COUNTRY_CODE: 'GB', LOCAL_CCY: 'GBP' });
  await answers(screen.form);
  await holds({ PAYMENT_CURRENCY: 'EUR', BENE_CURRENCY: 'EUR', BENE_ADDNL_INFO_ADH: '' });
});

test('the summary of a transfer with a declaration shows the user’s share of the charges', async () => {
  await open(declared);
  await payFromOperating();
  select('BENE_IDN_CODE_ADH', { SWIFT_CODE: 'HUDTUS33XXX', COUNTRY_CODE: 'US', LOCAL_CCY: 'USD', BANK_DESCRIPTION: 'Hudson Trust' });
  screen.type({ BENE_ACC_NAME_ADH: 'Rosa Blum', BENE_ACC_NO_ADH: '000123456789', PAYMENT_CURRENCY: 'EUR', CHARGES_TO: 'SHA' });
  screen.type({ INPUT_DEBIT_AMOUNT: '10', SENDER_SHARE: '60' });
  await answers(screen.form);
  // The two shares make up a hundred: 60 typed for the sender leaves 40 for the payee.
  expect(answersIn(screen.form)).toMatchObject({ SENDER_SHARE: '60', BENE_SHARE: '40' });
  screen.press('SUBMIT');
  await shows('PRE_CONFIRM_WIN');
  await holds({ CHARGE1: '7.50', CHARGE2: '6.00' });
  // Goes back from the summary to change who bears the charges. With OUR there is nothing to
  // share, so neither share may be sent.
  screen.press('BACK_PRECONFIRM');
  await shows(declared.container);
  screen.type({ CHARGES_TO: 'OUR' });
  expect(answersIn(screen.form)).toMatchObject({ SENDER_SHARE: '', BENE_SHARE: '' });
});

test('the summary has the rate also if the bank answers only the charges, and not until when payments leave', async () => {
  // This reply has a fee but no rate, and the next one fails, so the summary must get its rate
  // from elsewhere and show without the time.
  bankAnswers('GET_TXN_CHRG_DTLS', () => ({ success: 'true', TXN_CHARGES: { Fee: '2.50' } }));
  bankAnswers('GET_CCY_CUT_OFF', () => ({ success: 'false' }));
  await open(declared);
  await payFromOperating();
  select('BENE_IDN_CODE_ADH', { SWIFT_CODE: 'HUDTUS33XXX', COUNTRY_CODE: 'US', LOCAL_CCY: 'USD', BANK_DESCRIPTION: 'Hudson Trust' });
  screen.type({ BENE_ACC_NAME_ADH: 'Rosa Blum', BENE_ACC_NO_ADH: '000123456789', PAYMENT_CURRENCY: 'USD', INPUT_DEBIT_AMOUNT: '10' });
  await answers(screen.form);
  screen.press('SUBMIT');
  await shows('PRE_CONFIRM_WIN');
  await holds({ EXCHNG_RATE_DTLS: expect.stringContaining('1 EUR = 1.085 USD'), CHARGE1: '2.50' });
});

describe('a payment with deals', () => {
  const ROWS = 'CONTRACT_DTLS_MULTIFORM';
  // Writes into a single cell of the rows of deals, counted from 0.
  const useDeal = (row: number, deal: string) => screen.form.model.updateValue('CONTRACT_REF', deal, false, row, ROWS);
  const another = () => screen.form.handlerEvent('vyrclick', 'CONTRACT_ADD');
  // Throws if the field is missing, so unlike isHidden it can't pass for a field that isn't there.
  const isShown = (field: string) => !screen.field(field)!.hidden;
  // Brings a dollar payment to the point where deals can be chosen. The amount is typed and
  // answered before the deals are switched on, and the second wait is for the list of deals that
  // this asks for.
  async function payDollars(amount: Record<string, string>): Promise<void> {
    await open(declared);
    await payFromOperating();
    select('BENE_IDN_CODE_ADH', { SWIFT_CODE: 'HUDTUS33XXX', COUNTRY_CODE: 'US', LOCAL_CCY: 'USD', BANK_DESCRIPTION: 'Hudson Trust' });
    screen.type({ BENE_ACC_NAME_ADH: 'Rosa Blum', BENE_ACC_NO_ADH: '000123456789', PAYMENT_CURRENCY: 'USD' });
    screen.type(amount);
    await answers(screen.form);
    screen.type({ CONTRACT_APPLICABLE: 'Y' });
    await answers(screen.form);
  }

  test('uses what is left of each, and the bank’s own rate for the rest; the approver sees which', async () => {
    // Spies on the prototype, because the form that will be used doesn't exist yet. The calls
    // still go through, so the form works as usual.
    const offered = vi.spyOn(FormManager.prototype, 'updateComboRawStore');
    // The choices may be offered several times for a row; the last offer is what the user sees.
    const choicesOf = (row: number) => offered.mock.calls.findLast(([field, , , at]) => field === 'CONTRACT_REF' && at === row)?.[1];
    await payDollars({ INPUT_DEBIT_AMOUNT: '5000' });
    // A new row is refused while the last one is empty.
    another();
    await says('Choose a booked rate in the last row first.');
    screen.answer('okHandler');
    useDeal(0, '45021');
    another();
    // The second row lacks 45021, which the first row uses. The first keeps it in its own list, or
    // its choice would vanish from there.
    expect([choicesOf(0), choicesOf(1)]).toEqual([
      ['45017', '45033', '45021'],
      ['45017', '45033'],
    ]);
    // The parts come to 2190.00, 1653.00 and 1627.50, together 5470.50. The rates listed are those
    // of the two deals; the rest of the amount has no row.
    useDeal(1, '45033');
    // 2,000 at 1.0950, 1,500 at 1.1020, 1,500 at 1.0850.
    await holds({ INPUT_CREDIT_AMOUNT: '5470.50', [ROWS]: { CONTRACT_REF: ['45021', '45033'], CONTRACT_RATE: ['1.0950', '1.1020'] } });
    // The third row is left empty, and the summary must show just the two that were filled.
    another();
    screen.press('SUBMIT');
    await shows('PRE_CONFIRM_WIN');
    await holds({
      [ROWS]: { CONTRACT_REF: ['45021', '45033'] },
      EXCHNG_RATE_DTLS: expect.stringMatching(/\(45021\).*\(45033\).*own rate/),
    });
    await signed();
    const { TXN_MORE, TXN_CREDIT_AMOUNT } = await latest('WGT_ACTSUM_PENDAUTH');
    expect([TXN_CREDIT_AMOUNT, TXN_MORE]).toEqual(['5470.50', expect.stringMatching(/2,000.00 EUR at 1.0950 \(45021\).*own rate/)]);

    // Now the credit amount is fixed and the debit amount is worked out: 1100 / 1.1000 = 1000.00.
    // A single deal is offered, and no second row can be added.
    await payDollars({ PYMNT_AMT_RADIO: 'PYTAMT', INPUT_CREDIT_AMOUNT: '1100' });
    expect(choicesOf(0)).toEqual(['45017']);
    useDeal(0, '45017');
    await holds({ INPUT_DEBIT_AMOUNT: '1000.00' });
    expect(screen.field('CONTRACT_ADD')!.enabled).toBe(false);
  });

  // The numbers are what 1000 euros become without a deal: 1085.00 at 1.0850, or 1000.00 when
  // nothing is converted. The last value tells whether the form still offers deals.
  test.each([
    ['repeated', { SI_OPTION: 'Y' }, '1085.00', false],
    ['on a day after they end', { INPUT_VALUE_DATE: '15/02/2028' }, '1085.00', false],
    ['in the account’s own currency', { PAYMENT_CURRENCY: 'EUR' }, '1000.00', false],
    ['without them after all', { CONTRACT_APPLICABLE: '' }, '1085.00', true],
  ])('doesn’t use them %s', async (_, values, INPUT_CREDIT_AMOUNT, isOffered) => {
    await payDollars({ INPUT_DEBIT_AMOUNT: '1000' });
    useDeal(0, '45017');
    // Shows that the deal was in use, 1000 at 1.1000, before the change takes it away. Otherwise
    // the checks below could pass without it ever having counted.
    await holds({ INPUT_CREDIT_AMOUNT: '1100.00' });
    screen.type(values);
    await answers(screen.form);
    await holds({ INPUT_CREDIT_AMOUNT, CONTRACT_APPLICABLE: '', [ROWS]: { CONTRACT_REF: [''], CONTRACT_RATE: [''] } });
    expect([isShown('CONTRACT_APPLICABLE'), isShown(ROWS)]).toEqual([isOffered, false]);
    expect(sentData(screen.form).DEAL_REF_NO || '').toBe('');
  });

  test('that was a draft leaves out deals that another payment has used up since', async () => {
    await payDollars({ INPUT_DEBIT_AMOUNT: '2000' });
    useDeal(0, '45021');
    await holds({ INPUT_CREDIT_AMOUNT: '2190.00' });
    screen.press('SAVE_AS_DRAFT');
    await shows('CONTAINER_VYR_CONFIRM');
    // The draft's details are read before the second payment, so they still name the deal.
    const draft = await phone.detailsOf(await latest('WGT_ACTSUM_SAVEDRAFT'));
    await payDollars({ INPUT_DEBIT_AMOUNT: '2000' });
    // The deal has 2,000 euros left, as the first test shows, and this payment takes them whole.
    useDeal(0, '45021');
    await holds({ INPUT_CREDIT_AMOUNT: '2190.00' });
    await pay();
    await openForm({ ...declared, set: { ...declared.set, ...draft } });
    await shows(declared.container);
    // The amount falls from 2190.00 to 2000 at 1.0850 = 2170.00, and a message names the deal, so
    // the user learns why.
    await holds({ INPUT_CREDIT_AMOUNT: '2170.00', CONTRACT_DTLS_MULTIFORM: { CONTRACT_REF: [''] } });
    await says('ended or is used up: 45021');
  });

  test('that was kept gets the bank’s own rate once they are removed', async () => {
    await payDollars({ INPUT_DEBIT_AMOUNT: '1000' });
    useDeal(0, '45017');
    await holds({ INPUT_CREDIT_AMOUNT: '1100.00' });
    screen.press('SAVE_AS_DRAFT');
    await shows('CONTAINER_VYR_CONFIRM');
    // The bank may write the only row without a list around its values.
    const [CONTRACT_REF, CONTRACT_RATE] = ['45017', '1.1000'];
    // Keeps the rest of the reply and writes the deal and its rate as plain text. Read as a list,
    // '45017' would give its first character for the first row.
    bankAnswers('GET_TXN', ({ DETAIL, ...reply }) => ({
      ...reply,
      DETAIL: { ...(DETAIL as object), [ROWS]: { CONTRACT_REF, CONTRACT_RATE } },
    }));
    getEditTransaction(await latest('WGT_ACTSUM_SAVEDRAFT'));
    await shows(declared.container);
    await holds({ INPUT_CREDIT_AMOUNT: '1100.00', [ROWS]: { CONTRACT_REF: ['45017'] } });
    screen.type({ CONTRACT_APPLICABLE: '' });
    await holds({ INPUT_CREDIT_AMOUNT: '1085.00' });
    // Expects an empty text and not a missing field, so the data sent says outright that no deal
    // is used.
    expect(sentData(screen.form).DEAL_REF_NO).toBe('');
  });
});

test('on a phone, a purpose that was written at a desk stands behind the payment’s details', async () => {
  const DETAIL = { INPUT_DEBIT_ACC_NO: '001204821901', PURPOSE: 'Rent for May', payRef: 'Invoice 9' };
  bankAnswers('GET_TXN', () => ({ success: 'true', DETAIL }));
  EARH.executeHandler('PAYMNT', 'TELTRF', 'CRTTT', { TXN_REF_NUM: 'T000001', INPUT_VER_NO: '1' });
  await shows(telegraphic.container);
  // The two texts are joined, details first and then the purpose, and PURPOSE is emptied so that
  // it isn't sent twice.
  await holds({ PURPOSE: '', payRef: 'Invoice 9, Rent for May' });
});

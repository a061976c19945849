// Choosing another payee removes all that belonged to the first. The payment is then the same as if the second had been chosen at once, also if the
// first was in a draft or a template.
import { beforeEach, expect, test, vi } from 'vitest';
import { VMHR } from '../../framework/core/registries';
import { sentData } from '../../framework/forms/actions';
import { screen } from '../../framework/forms/test-binding';
import type { Phone } from '../../sandbox/portal/test-client';
import { answers } from '../shell/answers';
import { openForm } from '../shell/open';
import { EARH, type TransactionForm } from '../shell/transactions';
import '../menus/rows';
import { holds, logIn, shows } from '../test-bank';
import '.';
import './core/services';
import { byBic, directDebit, domestic, inBank, toCustomer, ukDomestic, wireAbroad, wireAtHome, withinIndia } from './forms';
import { crossPayment, remote, sepa, telegraphic } from './international';

type Row = Record<string, string>;
let phone: Phone;
// Each test logs in anew, and rowsOf and sign ask the bank through the phone that this login
// returns.
beforeEach(async () => void (phone = await logIn()));

/**
 * Asks the bank for the rows of a widget, as a list on the screen would. The params come last, so
 * one of them replaces a default of the same name.
 */
const rowsOf = async (widget: string, params: object = {}): Promise<Row[]> =>
  (
    await phone.ask('INIT_DATA_ACTION', {
      PRODUCT_NAME: 'PAYMNT',
      INPUT_SUB_PRODUCT: 'BKSIFT',
      INPUT_FUNCTION_CODE: 'CRIFT',
      WIDGET_ID: widget,
      limit: '100',
      REFRESH_DATA: 'Y',
      ...params,
    })
  ).response.value.ALL_RECORDS;

/**
 * Chooses by name as a user does in a lookup. The form's own vyrbeforeload handler says what to
 * ask for, so a form that narrows its list is tested with the narrowed one. If no row has the
 * name, the next use of the row throws and the test stops here.
 */
async function choose(field: string, name: string): Promise<void> {
  const { widgetId } = screen.field(field)!.config as unknown as Row;
  const row = (await rowsOf(widgetId, screen.form.handlerEvent('vyrbeforeload', field, {}) as object)).find(
    ({ ACCO_NAME }) => ACCO_NAME === name,
  )!;
  // A row that has nothing under the field's own name gives its INPUT_ORG_ACC_NO instead. An empty
  // string counts as a value and is typed as it is.
  screen.type({ [field]: row[field] ?? row.INPUT_ORG_ACC_NO });
  // Typing sets this one field. The handler gets the whole row, from which the form can take the
  // rest of the payee or account.
  screen.form.handlerEvent('vyrafterselect', field, row);
}

/** Somebody who isn't registered, and how their bank is found. */
interface Typed {
  values: Row;
  /**
   * The container that SEARCH_BTN opens, and the widget in it that lists the banks. Without it,
   * the typed values are enough for the form.
   */
  search?: [container: string, list: string];
}
type Payee = string | Typed;

async function typePayee({ values, search }: Typed): Promise<void> {
  screen.type(values);
  if (!search) return;
  const [container, list] = search;
  // Remembered before the search opens a container of its own, so that the last wait can tell when
  // the payment is on the screen again.
  const { itemId } = screen.container!;
  const [bank] = await rowsOf(list);
  screen.form.handlerEvent('vyrclick', 'SEARCH_BTN');
  await shows(container);
  screen.form.handlerEvent('vyrwidgetsingleclick', list, [bank]);
  await vi.waitFor(() => expect(screen.container!.itemId).toBe(itemId));
}

/**
 * Makes one payee the current one and has the amount converted. It can be called again in the same
 * form, which is how the tests change from one payee to another.
 */
async function payTo(payee: Payee, registered: string): Promise<void> {
  if (typeof payee !== 'string') await typePayee(payee);
  else {
    // After a typed payee, this switches the form back to registered ones before the lookup is
    // used. Forms without the field skip it, which is why the wires in the table below can pass an
    // empty string.
    if (screen.field('payee_type')) screen.type({ payee_type: registered });
    await choose('BENE_ACC_NO', payee);
  }
  await holds({ INPUT_CREDIT_AMOUNT_CURR: expect.stringMatching(/^[A-Z]{3}$/) });
  screen.type({ INPUT_DEBIT_AMOUNT: '10' });
  // Waits for a digit other than zero: 0.00 doesn't pass, 8.46 does. Without this wait the payment
  // could be signed before its amount is converted.
  await holds({ INPUT_CREDIT_AMOUNT: expect.stringMatching(/[1-9]/) });
}
/**
 * Opens a new payment and pays the payees one after the other in it, so the last of them is the
 * one that stays.
 */
async function fillIn(form: TransactionForm, registered: string, payees: Payee[]): Promise<void> {
  await openForm(form);
  await shows(form.container);
  await choose('INPUT_DEBIT_ORG_ACC_NO', 'Operating account');
  for (const payee of payees) await payTo(payee, registered);
}

/**
 * Waits for the confirmation, and reads the reference before closing it, because another form may
 * be on the screen afterwards.
 */
async function done(): Promise<string> {
  await shows('CONTAINER_VYR_CONFIRM');
  const { OD_REF_NO } = screen.form.getModelData();
  screen.press('CONF_CLOSE');
  return OD_REF_NO as string;
}
/** Signs the open payment, and returns what the bank has got. */
async function sign(): Promise<Row> {
  screen.press('SUBMIT');
  await shows('PRE_CONFIRM_WIN');
  screen.type({ PARAM2: '123456' });
  screen.press('CONFIRM_PRECONFIRM');
  const { DETAIL } = await phone.ask('GET_TXN', { INPUT_REFERENCE_NO: await done(), IGNORE_MASKING: 'true' });
  // Leaves out empty fields and those that can differ between two sendings of the same payment, so
  // that two results can be compared as a whole. The pattern matches any part of a name:
  // TXN_REF_NUM goes because it contains REF_NUM.
  return Object.fromEntries(
    Object.entries<string>(DETAIL).filter(
      ([field, value]) => value !== '' && !/REF_NUM|REFERENCE_NO|REQUEST_ID|VER_NO|_PAY_LIMIT/.test(field),
    ),
  );
}

/**
 * Saves the open payment, finds it among the drafts by its reference, and opens it through the
 * handler that is registered for its product, sub-product and action.
 */
const draft = async (): Promise<void> => {
  screen.press('SAVE_AS_DRAFT');
  const reference = await done();
  const row = (await rowsOf('WGT_ACTSUM_SAVEDRAFT')).find(({ TXN_REF_NUM }) => TXN_REF_NUM === reference)!;
  EARH.executeHandler(row.PRODUCT, row.SUB_PRODUCT, row.ACTION, row);
};
const template = async (): Promise<void> => {
  // The button has one of two IDs, depending on the form. SAVE_TEMP is pressed once more below,
  // but then in the container that asks for the template's name.
  screen.press(screen.container!.config.items.some(({ buttonId }) => buttonId === 'TEMPLATE') ? 'TEMPLATE' : 'SAVE_TEMP');
  await shows('CONT_PAYMNT_TEMPLATE');
  screen.type({ INPUT_TMPLT_NAME: 'Again', INPUT_TMPLT_DESCPTN: 'Each month' });
  screen.press('SAVE_TEMP');
  const reference = await done();
  const data = (await rowsOf('WGT_TEMPLATE')).find(({ TXN_REF_NUM }) => TXN_REF_NUM === reference)!;
  VMHR.executeHandler('CNTX_INIT_TRANSACTIO', { menuId: 'CNTX_INIT_TRANSACTIO', record: { data } });
};

const rosa = (payee_type: string, BENE_AC_NO: string, more: Row = {}): Row => ({
  payee_type,
  BENE_AC_NAME: 'Rosa Blum',
  BENE_AC_NO,
  ...more,
});

// Each row has the title, the form, the payee_type that stands for registered payees, the first
// payee, the second one, and for some forms a typed payee.
test.each<[string, TransactionForm, string, string, string, Typed?]>([
  ['to another bank', domestic, 'Registered', 'Blue Harbour Hotels', 'City Power'],
  ['within the bank', inBank, 'Registered', 'Harbour Foods, reserve', 'Harbour Foods', { values: rosa('Adhoc', '002310450017') }],
  [
    'by sort code',
    ukDomestic,
    'REGIS',
    'Blue Harbour Hotels',
    'Pier Laundry',
    { values: rosa('ADHOC', 'GB29NWBK60161331926819', { PAYMENT_CURRENCY: 'EUR' }), search: ['CONTAINER_SORT_LOOKUP', 'SORT_REF_WGT'] },
  ],
  [
    'by BIC',
    byBic,
    'REGIS',
    'City Power',
    'Anatolia Packaging',
    { values: rosa('ADHOC', 'DE89370400440532013000', { PAYMENT_CURRENCY: 'USD' }), search: ['CONTAINER_BIC_CODE', 'BANK_REF_WGT'] },
  ],
  [
    'within India',
    withinIndia,
    'REGIS',
    'Malabar Spices',
    'Charminar Tea',
    { values: rosa('ADHOC', '50100234567891'), search: ['CONT_INDPAY_IFSC', 'IFSC_REF_WGT'] },
  ],
  ['by wire at home', wireAtHome, '', 'Hudson Packaging', 'Erie Tools'],
  ['by wire abroad', wireAbroad, '', 'Blue Harbour Hotels', 'City Power'],
  ['by telegraphic transfer', telegraphic, 'Registered', 'Blue Harbour Hotels', 'Malabar Spices'],
  ['in the euro area', sepa, 'REGIS', 'City Power', 'Anatolia Packaging'],
  ['across a border', crossPayment, 'REGIS', 'Blue Harbour Hotels', 'Malabar Spices'],
])('%s', async (_, form, registered, first, second, typed) => {
  const sent = async (...payees: Payee[]): Promise<Row> => {
    await fillIn(form, registered, payees);
    return sign();
  };
  // The measure for all that follows: a payment in which the second payee was the only one.
  const alone = await sent(second);
  // A typed payee goes between the two registered ones, so the last choice has to clear what was
  // typed as well as what was chosen.
  const afterFirst = typed ? await sent(first, typed, second) : await sent(first, second);
  expect(afterFirst).toEqual(alone);
  // The other direction: nothing of a registered payee may stay behind when somebody is typed
  // instead.
  if (typed) expect(await sent(first, typed)).toEqual(await sent(typed));

  const known = Object.values(alone);
  // Values that give away the first payee, as the payment to the second doesn't have them. Those
  // of up to three characters, such as GBP or Y, are left out: they could turn up for another
  // reason.
  const onlyFirst = Object.values(await sent(first)).filter(
    (value) => typeof value === 'string' && value.length > 3 && !known.includes(value),
  );
  for (const keep of [draft, template]) {
    await fillIn(form, registered, [first]);
    await keep();
    await shows(form.container);
    await answers(screen.form);
    await payTo(second, registered);
    const again = await sign();
    // A payment from a draft or a template may have more fields than one made at once, so equality
    // would be too strict here. The next line checks that none of the values is the first payee's.
    expect(again).toMatchObject(alone);
    expect(Object.entries(again).filter(([, value]) => onlyFirst.includes(value))).toEqual([]);
  }
});

test('accounts are offered for the country of the payee’s bank, which the payment also names', async () => {
  await openForm(byBic);
  await shows(byBic.container);
  await choose('BENE_ACC_NO', 'City Power');
  await holds({ BENE_BRANCH: expect.stringMatching(/./), BENE_BRANCH_CITY: expect.stringMatching(/./), BENE_BANK_COUNTRY: 'Germany' });
  // The handler returns what the lookup would send. The form shows the country by name, Germany,
  // but the lookup needs its code, DE.
  expect(screen.form.handlerEvent('vyrbeforeload', 'INPUT_DEBIT_ORG_ACC_NO', {})).toMatchObject({ INPUT_BENE_COUNTRY: 'DE' });
});

test('a payment from an account at another bank names the branch, city and country of the payee’s bank', async () => {
  await openForm(remote);
  await shows(remote.container);
  await choose('BENE_ACC_NO', 'Blue Harbour Hotels');
  await holds({ BRANCH_NAME: expect.stringMatching(/./), CITY_NAME: expect.stringMatching(/./), COUNTRY_NAME: 'United Kingdom' });
});

test.each([
  ['CNTX_INIT_SEPA_FT', sepa, 'City Power'],
  ['BENEFICIARY_CNTX_INIT_INDTXN_FT', withinIndia, 'Malabar Spices'],
])('%s in the list of beneficiaries opens a payment to the same payee as one who is chosen in the form', async (menu, form, name) => {
  const fields = [
    'BENE_ACC_NO',
    'BENE_ACC_NAME',
    'BENE_BANK',
    'BENE_BANK_BIC',
    'BENE_BRANCH',
    'BENE_BRANCH_CITY',
    'BENE_CURRENCY',
    'beneId',
  ];
  const ofPayee = () => fields.map((field) => screen.form.getModelData()[field]);
  await openForm(form);
  await shows(form.container);
  await choose('BENE_ACC_NO', name);
  await answers(screen.form);
  // Both are taken before the menu opens the second payment, because ofPayee reads whichever form
  // is on the screen when it is called.
  const [chosen, first] = [ofPayee(), screen.form];
  const data = (await rowsOf('WGT_BENEFICIARIES')).find(({ ACCO_NAME }) => ACCO_NAME === name)!;
  await VMHR.executeHandler(menu, { record: { data } });
  // Both payments use the same container, so waiting for that alone could succeed while the first
  // form is still there.
  await vi.waitFor(() => expect(screen.form).not.toBe(first));
  await shows(form.container);
  await answers(screen.form);
  expect(ofPayee()).toEqual(chosen);
});

test('a payee whose currency isn’t offered isn’t paid in the currency of the payee before', async () => {
  await openForm(domestic);
  await shows(domestic.container);
  await choose('BENE_ACC_NO', 'Blue Harbour Hotels');
  await holds({ INPUT_CREDIT_AMOUNT_CURR: 'GBP' });
  await choose('BENE_ACC_NO', 'Malabar Spices');
  await holds({ INPUT_CREDIT_AMOUNT_CURR: '' });
});

test('another creditor or another account asks for another mandate', async () => {
  await openForm(directDebit);
  await shows(directDebit.container);
  await choose('INPUT_DEBIT_ORG_ACC_NO', 'Operating account');
  await choose('BENE_ACC_NO', 'City Power');
  // The reference is typed again in each round, so each of the two fields has to empty it by
  // itself.
  for (const [field, other] of [
    ['BENE_ACC_NO', 'Warehouse rent'],
    ['INPUT_DEBIT_ORG_ACC_NO', 'Tax reserve'],
  ]) {
    screen.type({ payRef: 'CITY-2027-1' });
    await choose(field, other);
    await holds({ payRef: '' });
  }
});

/**
 * Goes to the summary and back without signing. It waits for the telegraphic container, so it only
 * suits rows with that form.
 */
const changed = async (): Promise<void> => {
  screen.press('SUBMIT');
  await shows('PRE_CONFIRM_WIN');
  screen.press('BACK_PRECONFIRM');
  await shows(telegraphic.container);
};
// The amount is typed on the side whose currency is about to change: the credit side for another
// payee, the debit side for another account.
test.each([
  ['payee', telegraphic, 'Blue Harbour Hotels', 'INPUT_CREDIT_AMOUNT', 'BENE_ACC_NO', 'Malabar Spices'],
  ['payee at the bank', toCustomer, 'Harbour Foods', 'INPUT_CREDIT_AMOUNT', 'BENE_ACC_NO', 'Harbour Foods, reserve'],
  ['account', telegraphic, 'Blue Harbour Hotels', 'INPUT_DEBIT_AMOUNT', 'INPUT_DEBIT_ORG_ACC_NO', 'Suppliers Kuwait'],
  [
    'account after the summary',
    telegraphic,
    'Blue Harbour Hotels',
    'INPUT_DEBIT_AMOUNT',
    'INPUT_DEBIT_ORG_ACC_NO',
    'Suppliers Kuwait',
    changed,
  ],
])('choosing another %s with another currency empties the amount', async (_, form, payee, amount, field, other, first?) => {
  await fillIn(form, 'Registered', [payee]);
  screen.type({ [amount]: '1000' });
  await answers(screen.form);
  await first?.();
  await choose(field, other);
  await answers(screen.form);
  // Both sides have to go, since one was converted from the other.
  await holds({ INPUT_DEBIT_AMOUNT: '', INPUT_CREDIT_AMOUNT: '' });
});

test('an amount in the account’s currency stays when the bank names the currency of a typed payee', async () => {
  await openForm(inBank);
  await shows(inBank.container);
  await choose('INPUT_DEBIT_ORG_ACC_NO', 'Operating account');
  screen.type({ INPUT_DEBIT_AMOUNT: '1000' });
  screen.type(rosa('Adhoc', '002310450017'));
  // The 1000 is in the account's currency, which the payee doesn't change. Only the other side is
  // worked out: 846.02 in GBP.
  await holds({ INPUT_DEBIT_AMOUNT: '1000.00', INPUT_CREDIT_AMOUNT: '846.02', INPUT_CREDIT_AMOUNT_CURR: 'GBP' });
});

test('an amount that was typed beside the bank’s currency isn’t paid in that of the payee', async () => {
  await openForm(inBank);
  await shows(inBank.container);
  await choose('INPUT_DEBIT_ORG_ACC_NO', 'Suppliers Kuwait');
  screen.type({ INPUT_CREDIT_AMOUNT: '100' });
  await choose('BENE_ACC_NO', 'Harbour Foods');
  await holds({ INPUT_CREDIT_AMOUNT: '100.00', INPUT_DEBIT_AMOUNT: '33.350' });
  screen.form.handlerEvent('vyrclearlookup', 'BENE_ACC_NO');
  screen.type({ INPUT_CREDIT_AMOUNT: '100' });
  await choose('BENE_ACC_NO', 'Harbour Foods, reserve');
  // The first payee left the 100 standing, at 33.350 from the account. This one is paid in GBP, so
  // the 100 must go instead of turning into 100 pounds.
  await holds({ INPUT_CREDIT_AMOUNT: '', INPUT_CREDIT_AMOUNT_CURR: 'GBP' });
});

test.each([
  ['Operating account', '8000.00'],
  ['Machinery imports', ''],
])('8,000 euros that were typed before an account was chosen stay or go, depending on its currency (%s)', async (account, left) => {
  await openForm(inBank);
  await shows(inBank.container);
  screen.type({ INPUT_DEBIT_AMOUNT: '8000' });
  await choose('INPUT_DEBIT_ORG_ACC_NO', account);
  await answers(screen.form);
  await holds({ INPUT_DEBIT_AMOUNT: left });
});

test.each([domestic, inBank])(
  'a registered payee isn’t sent with the unit and the country of the one who was typed before: $form',
  async (form) => {
    await openForm(form);
    await shows(form.container);
    screen.type({ payee_type: form === domestic ? 'New' : 'Adhoc' });
    screen.form.handlerEvent('vyrafterselect', 'COUNTRY_LKP', {
      UNIT_ID: '002',
      UNIT_DESC: 'Oman',
      COUNTRY_CODE: 'OM',
      COUNTRY_NAME: 'Oman',
    });
    screen.type({ payee_type: 'Registered' });
    // This row says nothing about a unit or a country, so it can't overwrite Oman's. The form has
    // to empty them itself.
    screen.form.handlerEvent('vyrafterselect', 'BENE_ACC_NO', { BENE_ACC_NO: '002310450280', INPUT_DEBIT_CURRENCY: 'EUR' });
    expect(sentData(screen.form)).toMatchObject({ BENE_UNIT_ID: '', BENE_UNIT_DESC: '', COUNTRY_CODE: '' });
  },
);

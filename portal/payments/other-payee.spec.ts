// Whoever was to be paid before leaves nothing behind: a payment is the same whether its payee was the first choice or the second.
import { beforeEach, expect, test, vi } from 'vitest';
import { screen } from '../../framework/forms/test-binding';
import type { Phone } from '../../sandbox/portal/test-client';
import { openForm } from '../shell/open';
import type { TransactionForm } from '../shell/transactions';
import { holds, logIn, shows } from '../test-bank';
import './core/services';
import { byBic, domestic, inBank, ukDomestic, wireAbroad, wireAtHome, withinIndia } from './forms';
import { crossPayment, sepa, telegraphic } from './international';

type Row = Record<string, string>;
let phone: Phone;
beforeEach(async () => void (phone = await logIn()));

const rowsOf = async (widget: string, params: object = {}): Promise<Row[]> => (await phone.ask('INIT_DATA_ACTION', {
  PRODUCT_NAME: 'PAYMNT', INPUT_SUB_PRODUCT: 'BKSIFT', INPUT_FUNCTION_CODE: 'CRIFT', WIDGET_ID: widget, limit: '100', ...params,
})).response.value.ALL_RECORDS;

async function choose(field: string, name: string): Promise<void> {
  const { widgetId } = screen.field(field)!.config as unknown as Row;
  const row = (await rowsOf(widgetId, screen.form.handlerEvent('vyrbeforeload', field, {}) as object)).find(({ ACCO_NAME }) => ACCO_NAME === name)!;
  screen.type({ [field]: row[field] ?? row.INPUT_ORG_ACC_NO });
  screen.form.handlerEvent('vyrafterselect', field, row);
}

/** Somebody who isn't registered, and how their bank is found. */
interface Typed {
  values: Row;
  search?: [container: string, list: string];
}
type Payee = string | Typed;

async function typePayee({ values, search }: Typed): Promise<void> {
  screen.type(values);
  if (!search) return;
  const [container, list] = search;
  const { itemId } = screen.container!;
  const [bank] = await rowsOf(list);
  screen.form.handlerEvent('vyrclick', 'SEARCH_BTN');
  await shows(container);
  screen.form.handlerEvent('vyrwidgetsingleclick', list, [bank]);
  await vi.waitFor(() => expect(screen.container!.itemId).toBe(itemId));
}

/** What the bank gets of a payment whose payee was chosen last among these. */
async function sent(form: TransactionForm, registered: Row, payees: Payee[]): Promise<Row> {
  await openForm(form);
  await shows(form.container);
  await choose('INPUT_DEBIT_ORG_ACC_NO', 'Operating account');
  for (const payee of payees) {
    if (typeof payee !== 'string') await typePayee(payee);
    else {
      if (screen.field('payee_type')) screen.type(registered);
      await choose('BENE_ACC_NO', payee);
    }
    await holds({ INPUT_CREDIT_AMOUNT_CURR: expect.stringMatching(/^[A-Z]{3}$/) });
    screen.type({ INPUT_DEBIT_AMOUNT: '10' });
    await holds({ INPUT_CREDIT_AMOUNT: expect.stringMatching(/[1-9]/) });
  }
  screen.press('SUBMIT');
  await shows('PRE_CONFIRM_WIN');
  screen.type({ PARAM2: '123456' });
  screen.press('CONFIRM_PRECONFIRM');
  await shows('CONTAINER_VYR_CONFIRM');
  const { OD_REF_NO } = screen.form.getModelData();
  screen.press('CONF_CLOSE');
  const { DETAIL } = await phone.ask('GET_TXN', { INPUT_REFERENCE_NO: OD_REF_NO as string, IGNORE_MASKING: 'true' });
  return Object.fromEntries(Object.entries<string>(DETAIL).filter(([field, value]) => value !== '' && !/REF_NUM|REFERENCE_NO|_PAY_LIMIT/.test(field)));
}

const word: Row = { payee_type: 'Registered' };
const letters: Row = { payee_type: 'REGIS' };
const rosa = (payee_type: string, BENE_AC_NO: string, more: Row = {}): Row => ({ payee_type, BENE_AC_NAME: 'Rosa Blum', BENE_AC_NO, ...more });

test.each<[string, TransactionForm, Row, string, string, Typed?]>([
  ['to another bank', domestic, word, 'Blue Harbour Hotels', 'City Power'],
  ['within the bank', inBank, word, 'Harbour Foods, reserve', 'Harbour Foods', { values: rosa('Adhoc', '002310450017') }],
  ['by sort code', ukDomestic, letters, 'Blue Harbour Hotels', 'Pier Laundry', {
    values: rosa('ADHOC', 'GB29NWBK60161331926819', { PAYMENT_CURRENCY: 'EUR' }), search: ['CONTAINER_SORT_LOOKUP', 'SORT_REF_WGT'],
  }],
  ['by BIC', byBic, letters, 'City Power', 'Anatolia Packaging', {
    values: rosa('ADHOC', 'DE89370400440532013000', { PAYMENT_CURRENCY: 'USD' }), search: ['CONTAINER_BIC_CODE', 'BANK_REF_WGT'],
  }],
  ['within India', withinIndia, letters, 'Malabar Spices', 'Charminar Tea', {
    values: rosa('ADHOC', '50100234567891', { PAYMENT_CURRENCY: 'INR' }), search: ['CONT_INDPAY_IFSC', 'IFSC_REF_WGT'],
  }],
  ['by wire at home', wireAtHome, word, 'Hudson Packaging', 'Erie Tools'],
  ['by wire abroad', wireAbroad, word, 'Blue Harbour Hotels', 'City Power'],
  ['by telegraphic transfer', telegraphic, word, 'Blue Harbour Hotels', 'Malabar Spices'],
  ['in the euro area', sepa, word, 'City Power', 'Anatolia Packaging'],
  ['across a border', crossPayment, word, 'Blue Harbour Hotels', 'Malabar Spices'],
])('%s', async (_, form, registered, first, second, typed) => {
  const alone = await sent(form, registered, [second]);
  expect(await sent(form, registered, [first, second])).toEqual(alone);
  if (!typed) return;
  expect(await sent(form, registered, [first, typed, second])).toEqual(alone);
  expect(await sent(form, registered, [first, typed])).toEqual(await sent(form, registered, [typed]));
});

/*
 * Checks how rows from the bank's invoice and order lists lead to menu items, highlighting and
 * filled forms. The first two tables ask the registries directly and need no login. The other
 * tests log in first, replace a bank answer where its shape matters, and then open a form or hand
 * a row to a registered menu or button handler. Forms fill in later, so each of these tests waits
 * for a container before it reads the fields.
 */
import { expect, test } from 'vitest';
import { VMHR, VWEH } from '../../framework/core/registries';
import { screen } from '../../framework/forms/test-binding';
import { VWEC } from '../../framework/views/multi-view';
import { chosenText } from '../shell/choices';
import { openForm } from '../shell/open';
import { openingSaved } from '../shell/transactions';
import { answers, holds, logIn, says, shows } from '../test-bank';
import { cancelOrder, newOrder, payInvoice } from '.';
import { offered } from './test-menu';

/**
 * Day and month can be swapped in both dates without moving them to another year, so the tests
 * don't depend on how a date is read.
 */
const [past, future] = ['01/02/2020', '01/02/2099'];
/** Each list with its own names for the facts, and without the fields that it may lack. */
test.each([
  ['WGT_PAY_INV_EIPPRP', 'RECPAY_PAY_INVOICE', { STATUS: 'Accepted', OUT_STANDING_AMT: '1,250.00' }, { PAYINVOICE_COUNT: 1 }],
  ['WGT_REC_INV_EIPPRP', 'RECPAY_REC_PAY_INVOICE', { STATUS: 'Partially settled', OUT_STANDING_AMT: 12.5 }, { STATUS: 'Paid' }],
  ['WGT_EIPP_INVOICE_SUMM', 'EIP_INV_PAY', { INVOICE_AMOUNT: '1,250.00', INV_CCY: 'EUR' }, { STATUS: 'Raised' }],
  ['WGT_PAY_PUR_EIPPRP', 'AMEND_PO_VIEW', { TXN_STATUS: 'Raised', AMENDPO_COUNT: 0 }, { AMENDPO_COUNT: 1 }],
  ['WGT_REC_PUR_EIPPRP', 'ACCEPT_REJ_VIEW', { STATUS: 'Raised', PURCH_ORD_COMP_DATE: future }, { PURCH_ORD_COMP_DATE: past }],
])('%s offers %s', (widget, item, data, otherwise) => {
  // The amounts come as '1,250.00' and as the number 12.5, because a comma must not turn an open
  // amount into none.
  expect(offered(widget, data)).toContain(item);
  // `otherwise` is spread last and so replaces facts of the same name: the fifth row's completion
  // date goes from 2099 to 2020, and the item must disappear. This shows that the item depends on
  // that one fact.
  expect(offered(widget, { ...data, ...otherwise })).not.toContain(item);
});

// The third row is past its due date as well, but its PAST_DATE_FLG is 'N', which must keep it
// without a style.
test.each([
  ['WGT_EIPP_INVOICE_SUMM', { INVOICE_NUMBER: '1', INVOICE_DUE_DATE: past }, 'highred'],
  ['WGT_EIPP_INVOICE_SUMM', { INVOICE_NUMBER: '1', INVOICE_DUE_DATE: future }, ''],
  ['WGT_PAY_INV_EIPPRP', { INVOICE_NUMBER: '1', INVOICE_DUE_DATE: past, PAST_DATE_FLG: 'N' }, ''],
])('%s draws %o as "%s"', (widget, row, style) => {
  const styleOf = VWEH.getHandler(widget, VWEC.HIGHLIGHT) as (row: object) => string;
  expect(styleOf(row)).toBe(style);
});

test('a bank that names companies by their numbers, and one currency for all programmes, can be sent an order', async () => {
  await logIn('AMIRA');
  const RELATIONSHIP_ID = [{ RELATIONSHIP_ID: 'R1', PROGRAM_NAME: 'North' }];
  // Here the companies are plain numbers without names, and PO_CCY is one text instead of a list.
  // The answer is replaced before the form opens, so that the form can't start from the usual one.
  answers('GET_PO_PROGRAM_NAME', () => ({ success: 'true', DETAIL: { RELATIONSHIP_ID, INPUT_CIF: ['C1', 'C2'], PO_CCY: 'USD' } }));
  await openForm(newOrder);
  await shows(newOrder.container);
  // Two companies are offered, and the first is expected without any choice by the user.
  await holds({ BUYER_ID: 'C1' });
  screen.type({ RELATIONSHIP_ID: 'R1' });
  await holds({ PUR_ORD_CCY: 'USD' });
});

test.each(['AC', 'Account Transfer'])(
  'an invoice that names its way of payment (%s) and an account begins with both',
  async (SETLMT_MODE) => {
    const { response } = await (await logIn('AMIRA')).ask('INIT_DATA_ACTION', { WIDGET_ID: 'WGT_PAY_INV_EIPPRP', limit: '99' });
    // If the list had no invoice in EUR, `find` would give undefined and the spread below would
    // add nothing: only the two fields set there would remain.
    const invoice = response.value.ALL_RECORDS.find((row: Record<string, string>) => row.CURRENCY === 'EUR');
    const data = { ...invoice, SETLMT_MODE, ACC_NO: '001204829077' };
    VMHR.executeHandler('RECPAY_PAY_INVOICE', { menuId: 'RECPAY_PAY_INVOICE', record: { data } });
    await shows(payInvoice.container);
    // Both spellings, 'AC' and 'Account Transfer', must end as the code 'AC'.
    await holds({ PAYON_MODE: 'AC' });
    screen.type({ PAY_MODE: 'Online' });
    // Choosing to pay online must not reset the way of payment, and must bring the invoice's own
    // account with it.
    await holds({ PAYON_MODE: 'AC', SEL_DEBIT_ACC_NO: data.ACC_NO, DEBIT_ACC_CCY: 'EUR' });
  },
);

test('an issued invoice names its supplier, whom its list calls otherwise', async () => {
  await logIn('AMIRA');
  // CORPORATE_NAME_REC is one of the other names for SUPPLIER_NAME. The buyer is given too, to
  // show that the two parties aren't mixed up.
  const data = { INVOICE_NUMBER: 'I1', CORPORATE_NAME_REC: 'Cedar Trading', BUYER_NAME: 'Harbour Foods' };
  VMHR.executeHandler('REC_INV_DETAILS', { menuId: 'REC_INV_DETAILS', record: { data } });
  await shows('CONT_REC_INV_DTLS');
  await holds({ SUPPLIER_NAME: 'Cedar Trading', BUYER_NAME: 'Harbour Foods' });
});

test('whoever approves a payment sees the account, also where the bank keeps the way of payment under a name of its own', async () => {
  await logIn('AMIRA');
  const account = { SEL_DEBIT_ACC_NO: '001204829077', DEBIT_ACC_NAME: 'Tax reserve' };
  // PAYMNT_MODE has to arrive in PAYON_MODE, and PAYMENT_AMT_PAY_CCY in PAYMENT_D_CCY.
  const DETAIL = { PAY_MODE: 'Online', PAYMNT_MODE: 'AC', PAYMENT_AMT_PAY_CCY: 'EUR', ...account };
  answers('GET_TXN', () => ({ success: 'true', DETAIL }));
  await openForm(openingSaved(payInvoice, 'view'), { TXN_REF_NUM: '1' });
  await shows(payInvoice.container);
  await holds({ PAYON_MODE: 'AC', PAYMENT_D_CCY: 'EUR' });
  expect(screen.field('PAYMENT_MODE_ACCTRANS_PI')).toMatchObject({ hidden: false });
  expect(chosenText(screen.form, 'SEL_DEBIT_ACC_NO')).toBe('Tax reserve - 001204829077');
});

test('a seller cancels orders of one buyer at a time, also where the bank only says which corporate has sent them', async () => {
  await logIn('BEN');
  const press = VWEH.getHandler('WGT_SEL_PURCHASE_ORDER', VWEC.BBUT_CLICK) as (id: string, chosen: object[]) => void;
  // BUYER_NAME is empty, so CORPORATE_NAME has to take its place: two empty names would count as
  // the same buyer. Currency and status are equal, which leaves the company as the only reason to
  // refuse. The numbers differ because rows with the same reference are merged into one.
  const order = (PO_NO: string, CORPORATE_NAME: string) => ({ PO_NO, CORPORATE_NAME, BUYER_NAME: '', CURRENCY: 'EUR', STATUS: 'Open' });
  press.call({}, 'CANCEL_PO_MENU', [order('1', 'Cedar'), order('2', 'Atlas')]);
  await says('of one company');
  press.call({}, 'CANCEL_PO_MENU', [order('1', 'Cedar')]);
  await shows(cancelOrder.container);
  await holds({ OTHER_PARTY: 'Cedar' });
});

// The ID is what follows ' - ' in the programme's text. Without that part, or with null, it is
// empty text.
test.each([
  ['North - REL9', 'REL9'],
  ['North', ''],
  [null, ''],
])('the payments of an invoice in the programme %j are asked for with the ID %j', async (PROGRAM_ID, RELATIONSHIP_ID) => {
  await logIn('AMIRA');
  const data = { INVOICE_NUMBER: 'I1', PROGRAM_ID };
  VMHR.executeHandler('PAY_INV_PAYMENTS', { menuId: 'PAY_INV_PAYMENTS', record: { data } });
  await shows('CONT_PINVOICE_HIST');
  // Raises the event that comes before the list loads and looks at the parameters it gives back,
  // so the list itself needn't load.
  expect(screen.form.handlerEvent('vyrbeforeload', 'PAYMENT_DETAILS')).toMatchObject({ INVOICE_NUMBER: 'I1', RELATIONSHIP_ID });
});

/*
 * Takes payments that were made before through the portal's menus and forms: paying again,
 * cancelling, investigating and sending an advice. A login before each test yields the client
 * `phone`, which asks the bank for the rows of a widget, while `screen` types, presses and reads
 * what is open. The usual path leads from a row of the history through a menu handler to a form.
 * The handlers aren't awaited, so a test waits for a container or a message before it goes on, and
 * sets a changed answer with `answers` before the request that needs it.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { VMHR } from '../../../framework/core/registries';
import { sentData } from '../../../framework/forms/actions';
import { screen } from '../../../framework/forms/test-binding';
import { openDetailForm } from '../../../framework/views/detail-form';
import type { Phone } from '../../../sandbox/portal/test-client';
import { EARH } from '../../shell/transactions';
import { answers, holds, logIn, says, shows } from '../../test-bank';
import '../core/services';
import '..';

type Row = Record<string, string>;
let phone: Phone;
beforeEach(async () => void (phone = await logIn()));

/**
 * The default for `from` is evaluated at each call, so it is the client of the running test, not
 * the one from when this function was made.
 */
const rowsOf = async (widget: string, from = phone): Promise<Row[]> =>
  (
    await from.ask('INIT_DATA_ACTION', {
      PRODUCT_NAME: 'PAYMNT',
      INPUT_SUB_PRODUCT: 'BKSIFT',
      INPUT_FUNCTION_CODE: 'CRIFT',
      WIDGET_ID: widget,
      REFRESH_DATA: 'Y',
    })
  ).response.value.ALL_RECORDS;
/**
 * Takes the first row whose `TXN_TO` contains the text, so part of a name is enough. Without a
 * match the handler would get a record with undefined data. This resolves before the form is known
 * to be there: wait with `shows` afterwards.
 */
async function open(menuId: string, payee: string): Promise<void> {
  const data = (await rowsOf('WGT_TRANS_HIST')).find(({ TXN_TO }) => TXN_TO.includes(payee))!;
  VMHR.executeHandler(menuId, { menuId, record: { data } });
}

test('a payment that is made again gets new amounts, a new day and a reference of its own, and registers nobody again', async () => {
  const kept = { pay_reg_flag: 'Y', CARD_ADD_FLAG: 'Y', ADD_TO_REG_FLAG: 'Y', PAYMENT_AMOUNT: '99.00', SI_NO_PAY: '24' };
  answers('GET_TXN', (reply) => {
    const DETAIL = reply.DETAIL as Row;
    // `kept` is spread after the bank's own detail and wins over it, so the reply surely carries
    // the flags, the amount and the count that the new payment must lose.
    return { ...reply, DETAIL: { ...DETAIL, ...kept, Mode_Obj: 'edit', TXN_REF_NUM: DETAIL.INPUT_REFERENCE_NO } };
  });
  await open('CNTX_PAY_AGAIN', 'City Power');
  await shows('FT_DOM_SBMT');
  await holds({
    BENE_ACC_NO: 'DE89370400440532013000',
    INPUT_REFERENCE_NO: '',
    TXN_REF_NUM: '',
    INPUT_VER_NO: '',
    INPUT_DEBIT_AMOUNT: '0',
    INPUT_CREDIT_AMOUNT: '0',
    // Some bills have their amount here.
    PAYMENT_AMOUNT: '',
    // Without the day of the last payment, it would count for nothing, and typing it again wouldn't help.
    SI_NO_PAY: '',
    pay_reg_flag: '',
    CARD_ADD_FLAG: '',
    ADD_TO_REG_FLAG: 'N',
  });
  // The amounts that are typed next are kept in a draft.
  screen.type({ INPUT_DEBIT_AMOUNT: '75' });
  screen.press('SAVE_AS_DRAFT');
  await shows('CONTAINER_VYR_CONFIRM');
  // The reference is read while the confirmation is still the open form. After `CONF_CLOSE` it
  // could no longer be read from there.
  const { OD_REF_NO } = screen.form.getModelData();
  screen.press('CONF_CLOSE');
  const row = (await rowsOf('WGT_ACTSUM_SAVEDRAFT')).find(({ TXN_REF_NUM }) => TXN_REF_NUM === OD_REF_NO)!;
  EARH.executeHandler(row.PRODUCT, row.SUB_PRODUCT, row.ACTION, row);
  await shows('FT_DOM_SBMT');
  // Opening the draft must not empty the amounts as paying again did: the 75 typed above is still
  // there, and the reference that was empty is now the draft's.
  await holds({ INPUT_REFERENCE_NO: OD_REF_NO, INPUT_DEBIT_AMOUNT: '75' });
});

test('the money of a cancelled payment comes back once somebody else has approved that, and only once', async () => {
  const balance = async () =>
    (await rowsOf('WGT_OWN_ACCOUNTS')).find(({ ACCO_NAME }) => ACCO_NAME === 'Operating account')!.CURR_AVAIL_BAL_AMT;
  const before = Number(await balance());
  const cancel = async () => {
    await open('CNTX_CANCEL_PAYMENT', 'City Power');
    await shows('CANCEL_FORM_CONT');
    screen.press('SUBMIT');
    // The first press comes without a reason and must stop at the field. Only the second one,
    // after the reason is typed, leads to the question.
    await vi.waitFor(() => expect(screen.field('CNRC_REASON')?.message).toBe('Say why you cancel it.'));
    screen.type({ CNRC_REASON: 'Paid twice' });
    screen.press('SUBMIT');
    await says('Cancel this payment?');
    screen.answer('yesHandler');
    await shows('REAUTH_FORM_CONT');
    screen.type({ PARAM2: '123456' });
    screen.press('SUBMIT_REAUTH');
  };
  await cancel();
  await shows('CONTAINER_VYR_CONFIRM');
  // Renamed here because the approval below sends the reference as `TXN_REF_NUM`.
  const { OD_REF_NO: TXN_REF_NUM } = screen.form.getModelData();
  screen.press('CONF_CLOSE');
  // The second attempt passes the same steps, up to the repeated authentication, before the bank's
  // refusal is expected.
  await cancel();
  await says('asked for this payment back already');
  // Closes whatever the refused attempt has left open, one container after the other, so that the
  // form awaited next is the one opened from the pending list.
  while (screen.container) screen.container.close();
  const [data] = await rowsOf('WGT_ACTSUM_PENDAUTH');
  VMHR.executeHandler('VIEW_DETAILS_PENDAUTH_VIEW', { menuId: 'VIEW_DETAILS_PENDAUTH_VIEW', record: { data } });
  await shows('TXN_ACT_SUMRY_CON_ID');
  await holds({ TXN_TO: 'City Power', TXN_PURPOSE: 'Paid twice' });

  const karim = phone.another();
  await karim.login('KARIM');
  // The list of records travels as JSON text, inside an object that repeats the key
  // `SELECTED_RECORDS`.
  await karim.ask('AUTH_TXN', { SELECTED_RECORDS: JSON.stringify({ SELECTED_RECORDS: [{ TXN_REF_NUM, INPUT_VER_NO: '1' }] }) });
  // `balance` still asks as the first user, since `phone` hasn't changed. `before` was read ahead
  // of both attempts, so a difference of 1150 means that the money came back once.
  expect(Number(await balance()) - before).toBe(1150);
});

test('whoever takes a payment back reads which one it is, also where the bank answers only what the payment’s form had sent', async () => {
  const DETAIL = { BENE_AC_NAME: 'Rosa Blum', BENE_AC_NO: '002310450017', INPUT_DEBIT_AMOUNT: '10.00', INPUT_DEBIT_CURRENCY: 'EUR' };
  // Replaces the whole reply, so the form can find the payee only under `BENE_AC_NAME` and
  // `BENE_AC_NO`.
  answers('GET_TXN', () => ({ DETAIL }));
  await open('CNTX_CANCEL_PAYMENT', 'City Power');
  await shows('CANCEL_FORM_CONT');
  await holds({ PAID_TO: 'Rosa Blum', PAID_TO_ACC: '002310450017', PAID_AMOUNT: '10.00', PAID_CCY: 'EUR' });
  // The bank's form may use the payment's own names.
  await holds({ BENE_ACC_NAME: 'Rosa Blum', INPUT_DEBIT_AMOUNT: '10.00' });
  // The amount is in the form's model, as the line before shows, but must stay out of what is
  // sent.
  expect(sentData(screen.form).INPUT_DEBIT_AMOUNT).toBeUndefined();
});

test('a recall that the bank lists under the payment’s own codes opens in no form that would pay again', async () => {
  const [row] = await rowsOf('WGT_ACTSUM_PENDAUTH');
  // Only the codes change. The row remains that of a pending recall, but its sub-product and
  // action no longer tell it from a payment.
  const data = { ...row, SUB_PRODUCT: 'BKSRNT', PAYMENT_MODE: 'BKSRNT', ACTION: 'RCTXN', FORM_ID: '' };
  const choose = (menuId: string) => void VMHR.executeHandler(menuId, { menuId, record: { data, json: data } });
  answers('GET_TXN', ({ DETAIL }) => ({ DETAIL: { ...(DETAIL as Row), STATUS: 'RO' } }));
  choose('VIEW_DETAILS_PENDAUTH_VIEW');
  await shows('TXN_ACT_SUMRY_CON_ID');
  expect(screen.form.formId).toBe('VYR_GEN_TXN_DTLS_FORM');
  screen.press('EDIT_TXN');
  await says('can’t be changed');
  // The first message has to go before the next choice: both contain the same words, and the last
  // wait could otherwise be met by the old one.
  screen.answer('cancelHandler');
  choose('EDIT_REJTRAN_VIEW');
  await says('can’t be changed');
});

test('an investigation opens a form with the payment’s values, in which the user says what is wrong', async () => {
  const payment = (await rowsOf('WGT_TRANS_HIST')).find(({ TXN_TO }) => TXN_TO === 'Investment reserve')!;
  const [formId, containerId] = ['FORM_SERVICE_INVESTIGATION', 'CONT_SERVICE_INVESTIGATION_TXN'];
  openDetailForm({ viewId: 'PAYMENT_TRANSACTION_VIEW', menuId: 'INVESTIGATE_PAYMENT', formId, containerId }, payment);
  await shows(containerId);
  screen.press('SUBMIT');
  await vi.waitFor(() => expect(screen.field('CNRC_REASON')?.message).toBe('Say what is wrong.'));
});

// The last two rows are halves of a phone number: code 49 without a number is reported at the
// number, and 1701234 without a code at the code.
test.each<[object, string, string | undefined]>([
  [{ EMAIL_ADDR: '' }, 'EMAIL_ADDR', 'Enter an e-mail address.'],
  [{ EMAIL_ADDR: 'rosa' }, 'EMAIL_ADDR', 'This is no e-mail address.'],
  [{ EMAIL_ADDR: 'rosa@blum.example', MOBILENO_CODE: '49' }, 'MOBILE_NO', 'Enter the number.'],
  [{ EMAIL_ADDR: 'rosa@blum.example', MOBILE_NO: '1701234' }, 'MOBILENO_CODE', 'Enter the code of the country.'],
])('an advice with %o says: %s %s', async (values, field, message) => {
  await open('CNTX_VIEW_ADVICE', 'Investment reserve');
  await shows('CONT_TXN_ADV');
  screen.press('SUBMIT');
  await says('Tick that the advice');
  screen.answer('okHandler');
  screen.type({ SEND_ADV_FLAG: 'SEND_ADV', ...values });
  screen.press('SUBMIT');
  await vi.waitFor(() => expect(screen.field(field)?.message).toBe(message));
  // With both halves of the phone number empty, the e-mail address alone is enough for the advice
  // to be sent.
  screen.type({ EMAIL_ADDR: 'rosa@blum.example', MOBILENO_CODE: '', MOBILE_NO: '' });
  screen.press('SUBMIT');
  await shows('CONTAINER_VYR_CONFIRM');
});

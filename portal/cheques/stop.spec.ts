/*
 * Tests the request to stop cheques: the entry form, its summary, the confirmation and what an
 * approver then does with it. The helpers share the route: one opens the form with an account, one
 * goes on to the summary and returns the reference, and one decides on that reference as another
 * user. The bank's version of a request rises with each step, so a decision must name the version
 * that the steps before it have led to. Some tests change what the bank describes or answers, to
 * cover banks that behave differently.
 */
import { expect, test, vi } from 'vitest';
import { TWMC, TWMH, VMHR } from '../../framework/core/registries';
import { sentData } from '../../framework/forms/actions';
import { screen } from '../../framework/forms/test-binding';
import { answers, connection, describes, holds, logIn, says, shows, withoutForms } from '../test-bank';
import { openForm } from '../shell/open';
import { openingSaved } from '../shell/transactions';
import { stopCheque } from '.';
import '../menus/rows';
import '../menus/workspace';
import type { Phone } from '../../sandbox/portal/test-client';

/**
 * The row that a search for accounts delivers: the text that the user sees, with the number and
 * the currency behind it.
 */
const account = { INPUT_ORG_ACC_NO: 'Operating account •••• 1901', INPUT_DEBIT_ACC_NO: '001204821901', INPUT_DEBIT_CURRENCY: 'EUR' };

async function open(): Promise<void> {
  TWMH.executeHandler('CHQ_BOOK_STOP', TWMC.EVENT_CLICK, { menuClick: 'true' });
  await shows('CONT_STOP_CHEQUE');
  screen.type({ DEBIT_ACCOUNT_NO: account.INPUT_ORG_ACC_NO, REASON_CODE: 'LOST' });
  // The typed text alone carries no account number. The event passes the whole row, as a choice
  // from the search would.
  screen.form.handlerEvent('vyrafterselect', 'DEBIT_ACCOUNT_NO', account);
}
/** Sends the request, and waits for the summary. */
async function summarised(): Promise<string> {
  await open();
  screen.type({ FROM: '100020' });
  screen.press('SUBMIT');
  await shows('CONT_STOP_CHEQUE_CONF');
  return screen.form.getModelData().refNo;
}
/**
 * Decides as a second user and returns the error code if the bank refuses, otherwise the new
 * status. Tests can thus expect either with the same call.
 */
async function decide(phone: Phone, TXN_REF_NUM: string, action: string, version: string): Promise<string> {
  const approver = phone.another();
  await approver.login('KARIM');
  const chosen = JSON.stringify({ SELECTED_RECORDS: [{ TXN_REF_NUM, INPUT_VER_NO: version }] });
  const {
    RECORDS: [outcome],
  } = await approver.ask(action, { SELECTED_RECORDS: chosen, OD_REJECT_REASON: 'No' });
  return outcome.ERR_CODE ?? outcome.TXN_HEADER_DATA.TXN_HEADER_DATA.OD_STATUS;
}

// Each row has what is typed, what the form makes of it and the message, if any. A first number
// alone fills the last one; 100 to 104 counts as 5, both ends included. Changing the type to
// Single at the end empties both numbers.
test.each([
  [{ FROM: '100' }, { TO: '100', NO_OF_CHQ: '1' }, ''],
  [{ FROM: '100', TO: '104' }, { NO_OF_CHQ: '5' }, ''],
  [{ FROM: '0' }, { FROM: '', TO: '' }, 'above zero'],
  [{ FROM: '100', TO: '99' }, { FROM: '100', TO: '' }, 'before the first'],
  [{ FROM: '100', TO: '104', CHEQUE_TYPE: 'Single' }, { FROM: '', TO: '', NO_OF_CHQ: '1' }, ''],
])('%o makes %o', async (typed, expected, message) => {
  await logIn();
  await open();
  // Typed one by one in the order of the row, since each entry is judged by what is already there.
  for (const [field, value] of Object.entries(typed)) screen.type({ [field]: value });
  await holds(expected);
  // What would be sent must agree with what the form shows.
  expect(sentData(screen.form)).toMatchObject(expected);
  if (message) await says(message);
});

test('a confirmed range of cheques is stopped for good once it is approved', async () => {
  const phone = await logIn();
  await open();
  screen.type({ FROM: '100020' });
  screen.type({ TO: '100022' });
  screen.press('SUBMIT');
  await shows('CONT_STOP_CHEQUE_CONF');
  // Going back and sending again corrects the same request. Its range shrinks from 100022 to
  // 100021.
  screen.press('BACK');
  await shows('CONT_STOP_CHEQUE');
  screen.type({ TO: '100021' });
  screen.press('SUBMIT');
  await shows('CONT_STOP_CHEQUE_CONF');
  const { refNo } = screen.form.getModelData();
  screen.press('CONFIRM');
  await says('Sent for approval.');
  const { response } = await phone.ask('INIT_DATA_ACTION', { WIDGET_ID: 'WGT_ACTSUM_PENDAUTH' });
  expect(response.value.ALL_RECORDS[0].TXN_TO).toMatch(/100020 – 100021/);
  // Two submissions and one confirmation lead to version 3. The approval makes it 4, which the
  // attempt to reject must name.
  expect(await decide(phone, refNo, 'AUTH_TXN', '3')).toBe('AH');
  // The version is right here, so the refusal is due to the status: what is approved can't be
  // rejected any more.
  expect(await decide(phone, refNo, 'REJECT_TXN', '4')).toBe('OTHER_STATUS');
  screen.answer('close_Handler');

  await open();
  // 100021 is the last cheque of the approved range and is refused. 100022 was only in the first
  // summary, before the correction, so it can still be stopped.
  screen.type({ FROM: '100021' });
  screen.press('SUBMIT');
  await says('stopped already');
  screen.type({ FROM: '100022' });
  screen.press('SUBMIT');
  await shows('CONT_STOP_CHEQUE_CONF');
  screen.press('CANCEL');
  await vi.waitFor(() => expect(screen.container).toBeUndefined());
});

test('cheques can be stopped where the bank answers the request as all others, and doesn’t describe where it is confirmed', async () => {
  await logIn();
  withoutForms();
  // Replaces the bank's answer to SUBMIT with one that has nothing but the reference in the usual
  // header.
  answers('SUBMIT', ({ INPUT_REFERENCE_NO: OD_REF_NO }) => ({ success: 'true', TXN_HEADER_DATA: { TXN_HEADER_DATA: { OD_REF_NO } } }));
  expect(await summarised()).toBeTruthy();
  screen.press('CONFIRM');
  await says('Sent for approval.');
});

test('a short list of accounts begins with the one whose row opened the form, not with its first', async () => {
  const phone = await logIn();
  const { response } = await phone.ask('INIT_DATA_ACTION', { WIDGET_ID: 'WGT_LIQPOS_SEC' });
  // Takes the second row on purpose: with the first, a form that simply began with its first
  // account would pass too.
  const [first, data] = response.value.ALL_RECORDS;
  const addData = [first, data].map(({ OD_PORTAL_ACC_NO, OD_ACC_NAME }) => ({ rawKey: OD_PORTAL_ACC_NO, rawValue: OD_ACC_NAME }));
  const list = { itemId: 'DEBIT_ACCOUNT_NO_M', itemType: 'COMBO', xtype: 'vyr-combobox', visibleInd: 'Y', addData };
  // Inserts the list into the bank's description of the form, just before the item ACC_NAM. The $&
  // puts the matched text back after it.
  await describes(stopCheque.form, (form) => form.replace('{"itemId":"ACC_NAM"', `${JSON.stringify(list)},$&`));
  VMHR.executeHandler('CONTEXT_STOP_CHEQUE_BOOK', { menuId: 'CONTEXT_STOP_CHEQUE_BOOK', record: { data } });
  await shows('CONT_STOP_CHEQUE');
  await holds({ DEBIT_ACCOUNT_NO_M: data.OD_PORTAL_ACC_NO, ACCOUNT_NO: data.OD_PORTAL_ACC_NO });
});

test('whoever stops cheques signs the summary where the bank’s button says so', async () => {
  await logIn();
  await open();
  screen.type({ FROM: '100020' });
  // The setting is on SUBMIT of the first form, yet the signature is asked for in the summary that
  // follows.
  const button = screen.container!.config.items.find(({ buttonId }) => buttonId === 'SUBMIT')!;
  Object.assign(button, { authType: 'O', eventPreProcessors: { PRECONFIRM: 'Y', REAUTH: 'Y' } });
  screen.press('SUBMIT');
  await shows('CONT_STOP_CHEQUE_CONF');
  // Begins to watch only now, so that the requests which led to the summary don't count.
  const asked = vi.spyOn(globalThis, 'fetch');
  screen.press('CONFIRM');
  await vi.waitFor(() => expect(screen.field('PARAM2')?.message).toBeTruthy());
  // Without a code, the confirmation must stop at the field and send nothing.
  expect(asked).not.toHaveBeenCalled();
  screen.type({ PARAM2: '123456' });
  screen.press('CONFIRM');
  await says('Sent for approval.');
  // The last request must carry the code that was typed.
  expect(decodeURIComponent(String(asked.mock.lastCall?.[1]?.body))).toContain('"PARAM2":"123456"');
});

test('a request whose answer was lost is shown as rejected once it is', async () => {
  const phone = await logIn();
  const refNo = await summarised();
  // The bank receives the confirmation, but its answer doesn't arrive, so the form can't know what
  // became of the request.
  connection.lostAnswers = 1;
  screen.press('CONFIRM');
  await says('counts only once');
  screen.answer('noHandler');
  // Version 2 exists only because the bank did take the confirmation. The approver can therefore
  // reject it while the user still sees the summary.
  expect(await decide(phone, refNo, 'REJECT_TXN', '2')).toBe('RO');
  // The second confirmation doesn't send the request anew: it shows the same reference with the
  // time the bank has had it and its present status.
  screen.press('CONFIRM');
  await shows('CONTAINER_VYR_CONFIRM');
  expect(screen.form.getModelData()).toMatchObject({
    OD_REF_NO: refNo,
    MESSAGE: expect.stringMatching(/^The bank has had this since .*Rejected\.$/),
  });
});

test('cancelling the correction of a rejected request asks before the request is deleted', async () => {
  const phone = await logIn();
  const refNo = await summarised();
  screen.press('CONFIRM');
  await says('Sent for approval.');
  screen.answer('close_Handler');
  expect(await decide(phone, refNo, 'REJECT_TXN', '2')).toBe('RO');
  const { response } = await phone.ask('INIT_DATA_ACTION', { WIDGET_ID: 'WGT_ACTSUM_REJTRAN' });
  await openForm(openingSaved(stopCheque, 'edit'), response.value.ALL_RECORDS[0]);
  await shows('CONT_STOP_CHEQUE');
  // The saved values must be in the form before it is sent again.
  await holds({ FROM: '100020' });
  screen.press('SUBMIT');
  await shows('CONT_STOP_CHEQUE_CONF');
  screen.press('CANCEL');
  await says('Delete this transaction for good?');
  screen.answer('noHandler');
  // Answering no leaves the user in the summary, with the request still there.
  await shows('CONT_STOP_CHEQUE_CONF');
});

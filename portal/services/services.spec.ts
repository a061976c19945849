/*
 * Drives the service forms against a test bank, from login to the entry in the bank's lists. A
 * typical test reads a row, opens a form with it, types and presses through the shared `screen`,
 * signs, and lets a second user decide on what is now pending. It then reads the lists again,
 * because the screen alone doesn't prove what the bank has kept. `screen` stands for whatever is
 * open at the moment, so a test waits for a container or for field values before it goes on. Where
 * a test needs an unusual reply, it replaces the bank's answer to one request.
 */
import { expect, test, vi } from 'vitest';
import { screen } from '../../framework/forms/test-binding';
import { VMHR, VWEH } from '../../framework/core/registries';
import { VWEC } from '../../framework/views/multi-view';
import { preferences } from '../../framework/core/preferences';
import { getEditTransaction, getViewTranDetails } from '../activity/dispatch';
import { answers } from '../shell/answers';
import { openForm } from '../shell/open';
import { openingSaved } from '../shell/transactions';
import { answers as bankAnswers, holds, logIn, says, shows, withoutForms } from '../test-bank';
import { cardRequest, loanPayment, loanRequest, overdraft } from '.';
import '../menus/rows';
import type { Phone } from '../../sandbox/portal/test-client';

/**
 * Asks the bank anew at each call, so a row that was read earlier doesn't change with later
 * decisions. `more` adds parameters such as ACCOUNT_NUMBER, and would also replace the limit.
 */
const rowsOf = async (phone: Phone, WIDGET_ID: string, more = {}) =>
  (await phone.ask('INIT_DATA_ACTION', { WIDGET_ID, limit: '6000', ...more })).response.value.ALL_RECORDS;

/**
 * The button differs because the signature may stand in the summary itself, sent with CONFIRM, or
 * in a window of its own with SUBMIT_REAUTH.
 */
async function sign(button: string): Promise<void> {
  // The signature field may come only after an answer from the bank, so this waits up to ten
  // seconds for it.
  await vi.waitFor(() => expect(screen.field('PARAM2')).toBeDefined(), 10_000);
  screen.type({ PARAM2: '123456' });
  screen.press(button);
}

/** Another user decides on the latest pending transaction. */
async function decide(phone: Phone, decision = 'AUTH_TXN', refusal?: string): Promise<object | undefined> {
  // The approver logs in on a client of their own, so `phone` can go on reading lists for the
  // first user.
  const karim = phone.another();
  await karim.login('KARIM');
  const waiting: { TXN_REF_NUM: string }[] = await rowsOf(karim, 'WGT_ACTSUM_PENDAUTH');
  // The latest is the one whose reference sorts last as text. That equals the order of numbers
  // while references have the same length: T000002 comes after T000001.
  const row = waiting.toSorted((one, other) => one.TXN_REF_NUM.localeCompare(other.TXN_REF_NUM)).at(-1);
  const {
    RECORDS: [outcome],
  } = await karim.ask(decision, { SELECTED_RECORDS: JSON.stringify({ SELECTED_RECORDS: [row] }), OD_REJECT_REASON: 'Too much' });
  // Without a `refusal` the outcome must have no error code, so a decision that the bank
  // unexpectedly refuses fails the test here.
  expect(outcome.ERR_CODE).toBe(refusal);
  // This is the row as it was read before the decision, so its status is still the old one.
  return row;
}

/**
 * Despite the name, `decision` can also be REJECT_TXN; left out, it becomes AUTH_TXN through the
 * default in `decide`. The confirmation has to be on the screen first, as only then is the request
 * certain to be among the pending ones.
 */
async function signAndApprove(phone: Phone, button: string, decision?: string): Promise<object | undefined> {
  await sign(button);
  await shows('CONTAINER_VYR_CONFIRM');
  return decide(phone, decision);
}

test('a loan is paid in its own currency from an account in another, and both books show it', async () => {
  const phone = await logIn();
  const [loan] = await rowsOf(phone, 'WGT_LOAN_ACC_SUMMARY_D');
  await openForm({ ...loanPayment, extra: (row) => row }, loan);
  await shows('CONTAINER_LOAN_ALI');
  await holds({ LOAN_OS: '152000.00', LOAN_PYMNT_DT: expect.any(String) });
  const payroll = (await rowsOf(phone, 'WGT_OWN_ACCOUNTS')).find(({ ACCO_NAME }: { ACCO_NAME: string }) => ACCO_NAME === 'Payroll');
  screen.type({ DEBIT_ACC_NUMBER: payroll.INPUT_ORG_ACC_NO });
  // Typing sets only the number. The event hands over the account's whole row, as a choice from
  // the list does.
  screen.form.handlerEvent('vyrafterselect', 'DEBIT_ACC_NUMBER', payroll);

  // At 1.085 USD for 1 EUR, the 152000.00 EUR that are left cost 164920.00 USD, so this is two
  // cents too much.
  screen.type({ INPUT_DEBIT_AMOUNT: '164920.02' });
  await vi.waitFor(() => expect(screen.field('INPUT_DEBIT_AMOUNT')?.message).toBe('This is more than is left of the loan.'));
  screen.type({ RADIO_AMOUNT: 'DUE' });
  // The amount due is 4000.00 EUR, and 4000 × 1.085 gives the 4340.00 USD to be debited.
  await holds({ INPUT_CREDIT_AMOUNT: '4000.00', INPUT_DEBIT_AMOUNT: '4340.00', CD_FLAG: 'D' });
  screen.press('SUBMIT');
  await shows('PRE_CONFIRM_WIN');
  const paid = await signAndApprove(phone, 'CONFIRM_PRECONFIRM');
  // The approver has another number format than the maker.
  preferences.setPreferences({ AMOUNT: 'EURO' });
  // Opens the details from the row that the approver saw. The rate has to follow the new
  // preference, with a comma in 1,085.
  getViewTranDetails({}, paid!);
  await holds({ RATE_CONV_11: '1 EUR = 1,085 USD' });

  // The loan falls by the credited amount in its own currency: 152000 − 4000 = 148000, not by the
  // 4340 that left the account.
  expect((await rowsOf(phone, 'WGT_LOAN_ACC_SUMMARY_D'))[0].LOAN_OS).toBe('148000.00');
  expect(paid).toMatchObject({
    TXN_TO: 'Warehouse',
    TXN_AMOUNT: '4340.00',
    TXN_CCY: 'USD',
    TXN_CREDIT_AMOUNT: '4000.00',
    TXN_CREDIT_CCY: 'EUR',
  });
  // The payment is the first line of the statement. Its balance of 8560.00 means that the account
  // held 12900.00 before the 4340.00 went out.
  const [line] = await rowsOf(phone, 'WGT_STMT_DETAIL', { ACCOUNT_NUMBER: '001204827730' });
  expect(line).toMatchObject({ TXN_AMOUNT: '-4340.00', BALANCE_AMT: '8560.00' });
});

test('an approved overdraft limit holds for the account, and an earlier request can’t undo it', async () => {
  const phone = await logIn();
  const account = async () => (await rowsOf(phone, 'WGT_LIQPOS_SEC'))[0];
  // Read once and reused for all three requests. The last one depends on this row still having the
  // limit from before the approval.
  const record = { data: await account() };
  const request = async (NEW_OD_LMT: string) => {
    await VMHR.executeHandler('CONTEXT_OD_REQUEST', { menuId: 'CONTEXT_OD_REQUEST', record });
    await shows(overdraft.container);
    screen.type({ NEW_OD_LMT, REMARK: 'Season' });
    screen.press('SUBMIT');
    await shows('CONT_OD_REQ_PRE');
    await sign('CONFIRM');
  };
  // Both requests are made from the same old limit and wait together. Each confirmation is closed
  // before the next request opens.
  for (const limit of ['30000', '40000']) {
    await request(limit);
    await shows('CONTAINER_VYR_CONFIRM');
    screen.container?.close();
  }
  // `decide` takes the latest request, so 40000 is approved first. The next call finds the one for
  // 30000, which the bank must refuse because the limit has changed since it was made.
  await decide(phone);
  expect(await account()).toMatchObject({ OVERDRAFT_LIMIT: '40000.00', CURR_AVAIL_BAL_AMT: '88250.75' });
  await decide(phone, 'AUTH_TXN', 'LIMIT_CHANGED');

  // The list still has the old limit.
  await request('50000');
  await says('Please choose the account again');
  screen.press('BACK');
  await shows(overdraft.container);
  // A fresh row brings the current limit of 40000.00 into the form, while the 50000 already typed
  // has to survive the choice.
  const [chosen] = await rowsOf(phone, 'WGT_OWN_ACCOUNTS');
  screen.form.handlerEvent('vyrafterselect', 'DEBIT_ACCOUNT_NO', chosen);
  await holds({ CUR_OD_LMT: '40000.00', NEW_OD_LMT: '50000' });
  screen.press('SUBMIT');
  await shows('CONT_OD_REQ_PRE');
  await signAndApprove(phone, 'CONFIRM');
  expect(await account()).toMatchObject({ OVERDRAFT_LIMIT: '50000.00' });
});

test('an account takes a name that no other has, and gives it up again', async () => {
  const phone = await logIn();
  // The row is read again for each name, by its place in the list. No second user follows here: a
  // name counts as soon as it is confirmed.
  const name = async (index: number, text: string) => {
    await VMHR.executeHandler('CONTEXT_ACCOUNT_ALIAS', { menuId: '', record: { data: (await rowsOf(phone, 'WGT_LIQPOS_SEC'))[index] } });
    await shows('ACCOUNT_ALIAS_FORM_CONTAINER');
    screen.type({ INPUT_ALIAS_NAME: text });
    screen.press('SUBMIT');
    await shows('ACC_ALIAS_CONF_CONTAINER');
    screen.press('CONFIRM');
  };
  for (const given of ['Cash desk', 'Till']) {
    await name(0, given);
    await says('The name is saved.');
    screen.answer('okHandler');
  }
  // Some banks call that an error.
  bankAnswers('LIB_CREATE', (reply) => (reply.error ? { ...reply, success: 'false' } : reply));
  // "till" differs from the name just given only in its capital, so case must not count. "Tax
  // reserve" isn't given in this test, so the bank must know it already.
  for (const taken of ['till', 'Tax reserve']) {
    await name(1, taken);
    await says('Another account has this name already.');
    screen.answer('okHandler');
  }
  // The second name has replaced the first, and neither refused name has left an entry, so "Till"
  // is what the list starts with.
  const [alias] = await rowsOf(phone, 'WGT_ACC_ALIAS');
  expect(alias).toMatchObject({ ALIAS_NAME: 'Till', OD_ACC_NAME: 'Operating account' });

  await VMHR.executeHandler('CONTEXT_DELETE', { menuId: '', record: { data: alias } });
  await shows('ACC_ALIAS_DEL_FORM_CONTAINER');
  screen.press('DELETE');
  // Tries again until the question has opened and can be answered.
  await vi.waitFor(() => screen.answer('yesHandler'));
  await says('The name is deleted.');
  expect(await rowsOf(phone, 'WGT_ACC_ALIAS')).toEqual([]);
});

test('the summary of a card request and its approver show which card it is about', async () => {
  const phone = await logIn();
  const [data] = await rowsOf(phone, 'WGT_CARD_SUMMARY_D');
  await VMHR.executeHandler('CONTEXT_CARD_REQUEST', { menuId: '', record: { data } });
  await shows('CONT_CRD_REQ');
  await holds({ CRD_CARD_NO: 'C1234', CRD_HOLDER_NM: 'Amira Haddad' });
  screen.type({ CRD_REQ_TYPE: 'AOCCARD', CRD_HLDR_NM_ON_CRD: 'ROSA BLUM' });
  // The kind of request changes after a name for a new card was typed. TXN_MORE is compared as a
  // whole below, so that name must not turn up in it.
  screen.type({ CRD_REQ_TYPE: 'AOCLMT', CRD_NEW_LIMIT: '8000' });
  // The capitals in the second ending check that the file type is recognised in either case.
  for (const name of ['income.zip', 'rent.ZIP']) screen.uploads('CRD_ATTACHMENTS').add(new File(['a'], name));
  screen.type({ CRD_ATTACHMENTS_DETAILS: 'Our papers' });
  screen.press('SUBMIT');
  await shows('PRE_CONFIRM_WIN');
  await holds({ CRD_CARD_NO: 'C1234' });
  // Watches requests only from here on, so the search below sees what signing and approving send.
  // The calls still reach the test bank.
  const asked = vi.spyOn(globalThis, 'fetch');
  const row = await signAndApprove(phone, 'CONFIRM_PRECONFIRM');
  const sent = asked.mock.calls.map(([, init]) => new URLSearchParams(String(init?.body))).find((each) => each.has('REQUEST_ID'))!;
  // The single fields describe the first file, whose content "a" is one byte long. Both files
  // appear only in the row's `fileDetail`.
  expect(Object.fromEntries(sent)).toMatchObject({
    ACTUAL_NAME: 'income.zip',
    ATTACH_FILE_REFNO: expect.stringMatching(/./),
    FILE_SIZE: '1',
  });
  expect(row).toMatchObject({
    TXN_TO: '•••• 1234 Amira Haddad',
    TXN_MORE: 'What you need: Another limit · Limit: 5,000.00 EUR · New limit: 8,000.00 EUR',
    fileDetail: [{ FILE_NAME: 'income.zip', FILE_DESC: 'Our papers' }, { FILE_NAME: 'rent.ZIP' }],
  });
});

test('whoever gets a card keeps their countries when the request is corrected', async () => {
  const phone = await logIn('LAYLA');
  const [data] = await rowsOf(phone, 'WGT_CARD_SUMMARY_D');
  await VMHR.executeHandler('CONTEXT_CARD_REQUEST', { menuId: '', record: { data } });
  await shows('CONT_CRD_REQ');
  await holds({ CRD_CCY: 'EUR' });
  await answers(screen.form);
  // Three different countries, so that a value landing in the wrong field would be noticed.
  const countries = { CRD_HLDR_NATIONALITY: 'LB', CRD_HLDR_RESDNC_CNTRY: 'DE', CRD_ID_ISSUE_COUNTRY: 'AE' };
  screen.type({ CRD_REQ_TYPE: 'AOCCARD', CRD_HLDR_NM_ON_CRD: 'ROSA BLUM', CRD_HLDR_ADDR1: 'Hafen 1', CRD_HLDR_CITY: 'Hamburg' });
  screen.type({ ...countries, CRD_HLDR_ID_EXP_DATE: '31/12/2040' });
  screen.press('SUBMIT');
  await shows('PRE_CONFIRM_WIN');
  // The rejection is what gives the first user a request to correct.
  const row = await signAndApprove(phone, 'CONFIRM_PRECONFIRM', 'REJECT_TXN');
  expect(row).toMatchObject({ TXN_MORE: expect.stringContaining('Nationality: Lebanon · Lives in: Germany') });
  await getEditTransaction({ ...row });
  await shows('CONT_CRD_REQ');
  await answers(screen.form);
  await holds(countries);
  // The approver's row names the country in English, while the list in this user's form must
  // contain its Arabic name.
  expect(screen.form['lists'].get('CRD_HLDR_NATIONALITY')?.[1]).toContain('لبنان');
});

test('a card that is chosen while a corrected request still loads is the one that is sent', async () => {
  await logIn('LAYLA');
  const DETAIL = { CRD_CARD_NO: 'C1234', CRD_REQ_TYPE: 'AOCLMT', CRD_NEW_LIMIT: '8000' };
  bankAnswers('GET_TXN', () => ({ success: 'true', DETAIL }));
  // `splice` empties this list at the first country answer, so the other card is typed once,
  // however often countries are asked for. It arrives while the saved C1234 is still being filled
  // in.
  const chosen = ['C5678'];
  bankAnswers('GET_COUNTRY_INFO', (reply) => {
    for (const CRD_CARD_NO of chosen.splice(0)) screen.type({ CRD_CARD_NO });
    return reply;
  });
  await openForm(openingSaved(cardRequest, 'edit'), { TXN_REF_NUM: 'T000001' });
  await shows('CONT_CRD_REQ');
  await answers(screen.form);
  await holds({ CRD_CARD_NO: 'C5678', CRD_CARD_NO_HIDDEN: expect.stringContaining('5678') });
});

// In the second case the card lookup fails and `known` is empty, so only the limit from the
// request itself is expected.
test.each([
  ['what the bank knows of the card', { CRD_TOT_CREDIT_LMT: '5000.00' }, { CRD_TOT_CREDIT_LMT: '5000.00' }],
  ['the request itself where the bank says no more', { success: 'false' }, {}],
])('before a card request is approved, its details show %s', async (_, reply, known) => {
  await logIn('KARIM');
  bankAnswers('GET_CARD_DETAILS', () => reply);
  bankAnswers('GET_TXN', () => ({ DETAIL: { CRD_NEW_LIMIT: '8000' } }));
  // Calls the registered drill-down handler directly, with the arguments a click in the list of
  // pending requests would give.
  const open = VWEH.getHandler('WGT_ASW_MULTI_PRECON', VWEC.DRILL_DOWN) as (...drill: unknown[]) => void;
  open.call({}, 'T1', 'TXN_REF_NUM', { data: { TXN_REF_NUM: 'T1', SUB_PRODUCT: 'AOCLMT', STATUS: 'RA' } });
  await shows('TXN_ACT_SUMRY_CON_ID');
  await holds({ CRD_NEW_LIMIT: '8000', ...known });
  expect(screen.field('CRD_NEW_LIMIT_FS')?.hidden).toBe(false);
});

test('a rejected request can be corrected from where it is read, also if the bank tells its status only in the list', async () => {
  await logIn('LAYLA');
  bankAnswers('GET_TXN', () => ({ DETAIL: { CRD_NEW_LIMIT: '8000' } }));
  // The saved request in the reply has no status, so RO from this row has to decide which buttons
  // appear.
  getViewTranDetails({}, { TXN_REF_NUM: 'T1', PRODUCT: 'CORESVS', SUB_PRODUCT: 'AOCLMT', ACTION: 'LMTINIT', STATUS: 'RO' });
  await shows('TXN_ACT_SUMRY_CON_ID');
  expect(screen.container!.config.items.map(({ buttonId }) => buttonId)).toEqual(['EDIT_TXN', 'DELETE_TXN']);
});

test('a rejected request for another limit, which has codes of its own, can be corrected, also without its file', async () => {
  await logIn('LAYLA');
  const CRD_ATTACHMENTS = [{ state: 'done', filename: 'income.zip', enryptedFileName: 'F1' }];
  const DETAIL = { CRD_CARD_NO: 'C1234', CRD_NEW_LIMIT: '8000', CRD_ATTACHMENTS, FILE_NAME: 'F1', ACTUAL_NAME: 'income.zip' };
  bankAnswers('GET_TXN', () => ({ DETAIL }));
  // DETAIL doesn't say which kind of request it is. The form must get AOCLMT from the sub-product
  // in this row.
  getEditTransaction({ TXN_REF_NUM: 'T1', PRODUCT: 'CORESVS', SUB_PRODUCT: 'AOCLMT', ACTION: 'LMTINIT' });
  await shows('CONT_CRD_REQ');
  await holds({ CRD_REQ_TYPE: 'AOCLMT', CRD_NEW_LIMIT: '8000', FILE_NAME: 'F1' });
  // Taking out the only file must also empty the fields that name it, or the request would still
  // refer to it.
  screen.uploads('CRD_ATTACHMENTS').takeOut(screen.uploads('CRD_ATTACHMENTS').store[0].id);
  await holds({ FILE_NAME: '', ACTUAL_NAME: '' });
});

test('a new limit isn’t asked for in another currency than it was typed in', async () => {
  const phone = await logIn();
  const data = (await rowsOf(phone, 'WGT_CARD_SUMMARY_D')).find(({ CCY }: { CCY: string }) => CCY === 'USD');
  await VMHR.executeHandler('CONTEXT_CARD_REQUEST', { menuId: '', record: { data } });
  await shows('CONT_CRD_REQ');
  await holds({ CRD_CARD_NO: 'C5678', CRD_CCY: 'USD' });
  screen.type({ CRD_REQ_TYPE: 'AOCLMT', CRD_NEW_LIMIT: '8000' });
  // Emptying the card and choosing the same one again keeps the 8000, as the currency is USD
  // before and after. A card in EUR clears the amount, since 8000 would then mean another sum.
  screen.type({ CRD_CARD_NO: '' });
  screen.type({ CRD_CARD_NO: 'C5678' });
  await holds({ CRD_CCY: 'USD', CRD_NEW_LIMIT: '8000' });
  screen.type({ CRD_CARD_NO: '' });
  screen.type({ CRD_CARD_NO: 'C1234' });
  await holds({ CRD_CCY: 'EUR', CRD_NEW_LIMIT: '' });
});

test('a card request goes to the country of its customer, in whichever order it is filled in', async () => {
  const phone = await logIn();
  const [data] = await rowsOf(phone, 'WGT_CARD_SUMMARY_D');
  await VMHR.executeHandler('CONTEXT_CARD_REQUEST', { menuId: '', record: { data } });
  await shows('CONT_CRD_REQ');
  await holds({ COUNTRY_CODE: 'DE', COUNTRY_NAME: 'Germany' });
  // The customer is set before the kind of request and the card. Choosing the card afterwards,
  // which belongs to DE, must not replace AE.
  screen.type({ CIF_NO: 'CEDAR-AE' });
  screen.type({ CRD_REQ_TYPE: 'AOCLMT' });
  const there = { COUNTRY_CODE: 'AE', INPUT_DEBIT_COUNTRY_COD: 'AE', COUNTRY_NAME: 'United Arab Emirates' };
  await holds(there);
  screen.type({ CRD_CARD_NO: 'C1234' });
  await answers(screen.form);
  await holds(there);
  screen.type({ CIF_NO: '' });
  await holds({ COUNTRY_CODE: 'DE', INPUT_DEBIT_COUNTRY_COD: '' });
});

test('correcting a rejected request sends the new values', async () => {
  const phone = await logIn('LAYLA');
  await VMHR.executeHandler('CONTEXT_OD_REQUEST', { menuId: '', record: { data: (await rowsOf(phone, 'WGT_LIQPOS_SEC'))[0] } });
  await shows(overdraft.container);
  screen.type({ NEW_OD_LMT: '40000' });
  screen.press('SUBMIT');
  await shows('CONT_OD_REQ_PRE');
  await getEditTransaction({ ...(await signAndApprove(phone, 'CONFIRM', 'REJECT_TXN')) });
  await shows(overdraft.container);
  await holds({ NEW_OD_LMT: '40000' });
  // Another amount than the rejected one, so a summary that still showed the saved 40000 would
  // fail.
  screen.type({ NEW_OD_LMT: '9000' });
  screen.press('SUBMIT');
  await shows('CONT_OD_REQ_PRE');
  await holds({ NEW_OD_LMT: '9000' });
});

test('a loan and an overdraft are asked for also where the bank doesn’t describe the place in which the request is read once more', async () => {
  const phone = await logIn();
  // Read before `withoutForms` changes what the bank describes.
  const record = { data: (await rowsOf(phone, 'WGT_LIQPOS_SEC'))[0] };
  withoutForms();
  await openForm(loanRequest);
  await shows(loanRequest.container);
  screen.type({ LN_LOAN_TYPE: 'STOCK', LN_LOAN_AMT_EXP: '50000', LN_TENOR_B: '2', LN_TURNOVER: '900000' });
  screen.press('SUBMIT');
  await shows('CONT_LOAN_REQ_PRE');
  // Goes back and submits again without typing, so the values must outlast the way to the summary
  // and back.
  screen.press('BACK');
  await shows(loanRequest.container);
  screen.press('SUBMIT');
  await shows('CONT_LOAN_REQ_PRE');
  screen.press('CONFIRM');
  // The loan is signed in a window after CONFIRM, with a button of its own. The overdraft below
  // has the signature in its summary and is signed with CONFIRM.
  expect(await signAndApprove(phone, 'SUBMIT_REAUTH')).toMatchObject({ TXN_AMOUNT: '50000' });

  await VMHR.executeHandler('CONTEXT_OD_REQUEST', { menuId: '', record });
  await shows(overdraft.container);
  screen.type({ NEW_OD_LMT: '40000' });
  screen.press('SUBMIT');
  await shows('CONT_OD_REQ_PRE');
  expect(await signAndApprove(phone, 'CONFIRM')).toMatchObject({ TXN_AMOUNT: '40000' });
});

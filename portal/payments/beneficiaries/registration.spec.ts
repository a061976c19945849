/*
 * Runs the beneficiary forms against a test bank, from opening a form to the rows that the bank's
 * lists then hold. Tests work the forms through `screen` and ask the bank directly through
 * `phone`, which is renewed before each test. Forms, dialogs and answers come asynchronously, so a
 * step that depends on one waits with `shows`, `says`, `holds` or `vi.waitFor` first. A submitted
 * request stands in WGT_BENE_WAITING until a second user approves or rejects it. Approved
 * beneficiaries are read from WGT_BENEFICIARIES, where fields of the forms have the names of list
 * columns.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { TWMC, TWMH, VMHR } from '../../../framework/core/registries';
import { sentData } from '../../../framework/forms/actions';
import { FormManager } from '../../../framework/forms/manager';
import { screen } from '../../../framework/forms/test-binding';
import { getEditTransaction } from '../../activity/dispatch';
import { answers } from '../../shell/answers';
import { openForm } from '../../shell/open';
import { answers as altered, holds, logIn, pressTwice, says, shows, signed, withoutForms } from '../../test-bank';
import '../../menus';
import '../core/services';
import { beneficiaryAbroad, beneficiaryAcrossBorder, cardBeneficiary, newBeneficiary } from '.';
import type { Phone } from '../../../sandbox/portal/test-client';

/**
 * Assigned again before each test. The helpers below read it when they are called, so they use the
 * session of the running test.
 */
let phone: Phone;
// `void` keeps the hook from returning the phone: Vitest treats a function returned by
// `beforeEach` as a cleanup to call after the test.
beforeEach(async () => void (phone = await logIn()));

/**
 * The default of `of` is evaluated at each call, so it is the current phone and not the undefined
 * one from when the module loads. Pass another client to see a list as its user does.
 */
const rows = async (WIDGET_ID: string, of = phone) =>
  (await of.ask('INIT_DATA_ACTION', { WIDGET_ID, REFRESH_DATA: 'Y', limit: '99' })).response.value.ALL_RECORDS;

/**
 * Takes a filled form through its summary and the second password step. `container` has to be the
 * name the summary is built from, which can differ from the container the form opened in. It
 * returns right after the last press, so callers must wait for CONTAINER_VYR_CONFIRM before they
 * read lists.
 */
async function confirm(container: string): Promise<void> {
  screen.press('SUBMIT');
  await shows(`${container}_PRECONFIRM`);
  screen.press('CONFIRM');
  await shows('REAUTH_FORM_CONT');
  screen.type({ PARAM2: '123456' });
  screen.press('SUBMIT_REAUTH');
}
/**
 * Approves or rejects the single waiting request as a second user. With none or several waiting it
 * fails, so a test with two requests has to send AUTH_TXN itself.
 */
async function decide(action: 'AUTH_TXN' | 'REJECT_TXN'): Promise<void> {
  // A separate client does the approval, so `phone` remains that of the user who asked, for the
  // lists read afterwards.
  const approver = phone.another();
  await approver.login('KARIM');
  const waiting = await rows('WGT_BENE_WAITING', approver);
  expect(waiting).toHaveLength(1);
  // The rows are wrapped twice: the parameter is a JSON string of an object that has the same key
  // again. The reason is sent with an approval too, where no test looks at it.
  await approver.ask(action, { SELECTED_RECORDS: JSON.stringify({ SELECTED_RECORDS: waiting }), OD_REJECT_REASON: 'No' });
}
const approve = (): Promise<void> => decide('AUTH_TXN');

/**
 * Has no bank on purpose of the first test: neither BENE_IDEN_CODE nor BANK_NAME is set. Tests
 * that don't search for a bank must add both.
 */
const sails = {
  BENE_COMBO: 'BKSRNT',
  ACCOUNT_NAME: 'Tyne Sails',
  ALIAS_NAME: 'Sails',
  COUNTRY_NAME: 'GB',
  ACCOUNT_NO: 'GB33BUKB20201555555555',
  LOOKUPCUR1: 'GBP',
  ADD_LINE_1: 'Quay 1',
};

test('a new beneficiary is confirmed in a summary, and is in the list once somebody else approves', async () => {
  await openForm(newBeneficiary);
  await shows('CONT_PAYMNT_BENE_CREATION');
  // Differs from the number in `sails` only in the last digit, 6 for 5, so the check digits 33 no
  // longer fit.
  screen.type({ ...sails, ACCOUNT_NO: 'GB33BUKB20201555555556' });
  screen.press('SUBMIT');
  // The missing bank is reported before the wrong account: both are wrong at this first press, and
  // the account is refused only after a bank was chosen.
  await vi.waitFor(() => expect(screen.field('BENE_IDEN_CODE')?.message).toBe('Find the bank first.'));
  screen.form.handlerEvent('vyrclick', 'SEARCH_BTN');
  await shows('CONTAINER_SORT_LOOKUP');
  // The chosen row has a sort code but no BIC. The SWIFTCODE expected at the end of the test
  // therefore can't come from this row.
  screen.form.handlerEvent('vyrwidgetsingleclick', 'SORT_REF_WGT', [
    { BENE_BANK_NAME: 'Tyne Union', SORT_CODE: '201530', COUNTRY_CODE: 'GB' },
  ]);
  await shows('CONT_PAYMNT_BENE_CREATION');
  screen.press('SUBMIT');
  await says('no such account');
  screen.answer('okHandler');
  // Closing the dialog empties the account. Wait for that before typing, or the new number could
  // be emptied instead of the old one.
  await holds({ ACCOUNT_NO: '' });
  // Lower case and spaces are meant: the comparison with `sails` after BACK expects
  // GB33BUKB20201555555555, so the form has to normalise what is typed.
  screen.type({ ACCOUNT_NO: 'gb33 BUKB 2020 1555 5555 55' });

  screen.press('SUBMIT');
  await shows('CONT_PAYMNT_BENE_CREATION_PRECONFIRM');
  screen.press('BACK');
  await shows('CONT_PAYMNT_BENE_CREATION');
  // Going back from the summary must keep what was entered. The match is partial, as the form also
  // has the bank's fields by now.
  expect(screen.form.getModelData()).toMatchObject(sails);

  await confirm('CONT_PAYMNT_BENE_CREATION');
  await shows('CONTAINER_VYR_CONFIRM');
  // Checked before the approval as well, for otherwise a bank that listed the payee at once would
  // pass the test.
  expect(await rows('WGT_BENEFICIARIES')).not.toContainEqual(expect.objectContaining({ ACCO_NAME: 'Tyne Sails' }));
  await approve();
  expect(await rows('WGT_BENEFICIARIES')).toContainEqual(expect.objectContaining({ ACCO_NAME: 'Tyne Sails', SWIFTCODE: 'TYUNGB2LXXX' }));
});

test('after a lost answer, registering again makes no second beneficiary', async () => {
  // `set` fills the bank and its country along with the rest, so the form can be submitted without
  // a search.
  await openForm({
    ...newBeneficiary,
    set: { ...sails, PAYMENT_VALUE: 'BKSRNT', COUNTRY_CODE: 'GB', BENE_IDEN_CODE: '201530', BANK_NAME: 'Tyne Union' },
  });
  await shows('CONT_PAYMNT_BENE_CREATION');
  screen.press('SUBMIT');
  await shows('CONT_PAYMNT_BENE_CREATION_PRECONFIRM');
  screen.press('CONFIRM');
  await shows('REAUTH_FORM_CONT');
  screen.type({ PARAM2: '123456' });
  await pressTwice('SUBMIT_REAUTH');
  await shows('CONTAINER_VYR_CONFIRM');
  // One row shows two things: none would mean that the request was lost, two that the repeated
  // press registered the payee again.
  expect(await rows('WGT_BENE_WAITING')).toHaveLength(1);
});

test('a registered beneficiary can be changed, except who it is, and deleted, each with an approval', async () => {
  // Asks the bank anew at each call, because the row changes with an approval. It is undefined
  // once the beneficiary is deleted, which the end of the test relies on.
  const power = async () => (await rows('WGT_BENEFICIARIES')).find(({ ACCO_NAME }: { ACCO_NAME: string }) => ACCO_NAME === 'City Power');
  const choose = async (menuId: string) => VMHR.executeHandler(menuId, { record: { data: await power() } });
  // The handler's promise is not awaited; the test waits for the form it opens. That way a handler
  // that is still busy can't hold up the steps that would let it finish.
  void choose('CNTX_INIT_BENEFI_EDIT');
  await shows('CONT_PAYMNT_BENE_CREATION');
  // The account decides who is paid, so a change may not touch it, while address and tax number
  // stay open.
  expect(screen.field('ACCOUNT_NO')?.enabled).toBe(false);
  screen.type({ ADD_LINE_1: 'Turbine Street 4', TAX_ID: 'DE1' });
  await confirm('CONT_PAYMNT_BENE_CREATION');
  await shows('CONTAINER_VYR_CONFIRM');
  // What the approver reads: label, new value and the value before, joined by a dot. The address
  // was Berlin; the tax number was empty, which is shown as a dash.
  const changes = 'Address: Turbine Street 4 (before: Berlin) · Tax number: DE1 (before: –)';
  expect(await rows('WGT_BENE_WAITING')).toMatchObject([{ TXN_MORE: changes }]);
  await approve();
  // The form's ADD_LINE_1 comes back as ADDRESS_1 and its ACCOUNT_NO as BENE_ACC_NO, the same
  // pairs as in `columns` of record.ts.
  expect(await power()).toMatchObject({ ADDRESS_1: 'Turbine Street 4', BENE_ACC_NO: 'DE89370400440532013000' });

  // Typing the old tax number again isn't refused as taken.
  void choose('CNTX_INIT_BENEFI_EDIT');
  await shows('CONT_PAYMNT_BENE_CREATION');
  // DE1 is this beneficiary's own number since the first change. DE2 is typed in between so that
  // DE1 counts as a new entry and not as an untouched field.
  for (const TAX_ID of ['DE2', 'DE1']) screen.type({ TAX_ID });
  // Without this wait the list of dialogs could be empty merely because the check of the number
  // has not been answered yet.
  await answers(screen.form);
  expect(screen.dialogs).toEqual([]);

  void choose('CNTX_INIT_BENEFI_DEL');
  await says('Delete this beneficiary? City Power');
  screen.answer('yesHandler');
  await holds({ MESSAGE: expect.stringContaining('once somebody else has approved') });
  await approve();
  expect(await power()).toBeUndefined();
});

test('a beneficiary can be paid, changed and deleted also if the bank’s record has only the names of its form', async () => {
  // The record comes in two parts, as `findRecord` needs: it gives nothing if either is missing,
  // and merges them with the details winning.
  const main = { OD_REF_NO: 'B00002', ALIAS_NAME: 'Power', ACCOUNT_NAME: 'City Power', ADD_LINE_1: 'Berlin' };
  const bank = { BANK_NAME: 'Spree Bank', BENE_IDEN_CODE: 'SPREDEFFXXX', COUNTRY_CODE: 'DE' };
  const details = { SUB_PRODUCT: 'BKSRNT', ACCOUNT_NO: 'DE89370400440532013000', LOOKUPCUR1: 'EUR', ...bank };
  // Only replies that carry PARENT_VALUES are replaced. Other answers to the same action pass
  // unchanged, so the rest of the form's questions still work.
  altered('VIEW_INIT_ACTION', (reply) =>
    reply.PARENT_VALUES ? { success: 'true', PARENT_VALUES: [main], CHILD_VALUES: [details] } : reply,
  );
  // The row has nothing but the reference, so whatever the forms show must have been loaded from
  // the bank's record.
  const choose = (menuId: string) => void VMHR.executeHandler(menuId, { record: { data: { OD_REF_NO: 'B00002' } } });

  choose('CNTX_INIT_DOMESTIC_FT');
  // None of these names is in the record. `asListed` makes such a translation: BENE_ACC_NO from
  // ACCOUNT_NO, and a SWIFTCODE from BENE_IDEN_CODE, as SPREDEFFXXX fits the BIC pattern of six
  // letters, two characters and three more.
  const payee = { BENE_ACC_NO: details.ACCOUNT_NO, BENE_ACC_NAME: 'City Power', BENE_BANK_BIC: 'SPREDEFFXXX', BENE_CURRENCY: 'EUR' };
  await holds(payee);
  choose('CNTX_INIT_BENEFI_EDIT');
  // The record has no PAYMENT_VALUE. `findRecord` then takes SUB_PRODUCT, which gives the kind
  // BKSRNT here.
  await holds({ INPUT_MODE: 'AUTH_EDIT', BENE_COMBO: 'BKSRNT' });
  choose('BENE_CELL_CLICK');
  await shows('CONTAINER_PAYMNT_BENE_DEL');
  screen.press('DELETE');
  await says('Delete this beneficiary? City Power');
  screen.answer('yesHandler');
  // No form or message is awaited after the answer to the dialog, so the list itself is asked
  // until the request is in it.
  await vi.waitFor(async () => expect(await rows('WGT_BENE_WAITING')).toMatchObject([{ ACCOUNT_NAME: 'City Power' }]));
});

test('a rejected change can be corrected, and still changes the same beneficiary; a rejected deletion opens no form', async () => {
  const power = async () => (await rows('WGT_BENEFICIARIES')).find(({ ACCO_NAME }: { ACCO_NAME: string }) => ACCO_NAME === 'City Power');
  void VMHR.executeHandler('CNTX_INIT_BENEFI_EDIT', { record: { data: await power() } });
  await shows('CONT_PAYMNT_BENE_CREATION');
  screen.type({ ADD_LINE_1: 'Turbine Street 4' });
  await confirm('CONT_PAYMNT_BENE_CREATION');
  await shows('CONTAINER_VYR_CONFIRM');
  await decide('REJECT_TXN');
  getEditTransaction((await rows('WGT_ACTSUM_REJTRAN'))[0]);
  await shows('CONT_PAYMNT_BENE_CREATION');
  // Only the phone number is typed this time. That the address is approved too, at the end, shows
  // that the form opened with the values of the rejected request.
  screen.type({ PNE_NO: '+49 30 1' });
  await confirm('CONT_PAYMNT_BENE_CREATION');
  await shows('CONTAINER_VYR_CONFIRM');
  await approve();
  // Found by name in the list of registered payees, so both corrections went to the existing
  // beneficiary.
  expect(await power()).toMatchObject({ ADDRESS_1: 'Turbine Street 4', PNE_NO: '+49 30 1' });

  void VMHR.executeHandler('CNTX_INIT_BENEFI_DEL', { record: { data: await power() } });
  await says('Delete this beneficiary?');
  screen.answer('yesHandler');
  await holds({ MESSAGE: expect.stringContaining('once somebody else has approved') });
  await decide('REJECT_TXN');
  getEditTransaction((await rows('WGT_ACTSUM_REJTRAN'))[0]);
  await says('can not be changed here');
});

test('a menu may open the form for beneficiaries in a place that only the bank knows', async () => {
  TWMH.executeHandler('BENIFICIARY_BKSIBT', TWMC.EVENT_CLICK, { menuClick: 'true' });
  await shows('CONT_PAYMNT_BENE_BKSIBT');
  // `sails` comes first so that the fields after it win: another kind, country and account. The
  // bank is given directly, without a search.
  screen.type({
    ...sails,
    BENE_COMBO: 'BKSIBT',
    COUNTRY_NAME: 'DE',
    ACCOUNT_NO: '002310450731',
    BENE_IDEN_CODE: 'CRVXDEFFXXX',
    BANK_NAME: 'Corvexa',
  });
  // The form opened in CONT_PAYMNT_BENE_BKSIBT, but its summary is named after
  // CONT_PAYMNT_BENE_CREATION, so that is the name to pass.
  await confirm('CONT_PAYMNT_BENE_CREATION');
  await shows('CONTAINER_VYR_CONFIRM');
  expect(await rows('WGT_BENE_WAITING')).toMatchObject([{ ACCOUNT_NAME: 'Tyne Sails', PAYMENT_VALUE: 'BKSIBT' }]);
});

// The request's number stands in OD_REF_NO, or in BENE_ID if there is no OD_REF_NO. In the first
// row SAILS must be ignored, in the second T000001 is taken from BENE_ID.
test.each([{ OD_REF_NO: 'T000001', BENE_ID: 'SAILS' }, { BENE_ID: 'T000001' }])(
  'a new beneficiary can be approved from a list that names the request as it names beneficiaries: %o',
  async (named) => {
    await logIn('KARIM');
    void VMHR.executeHandler('CNTX_BENE_AUTH', { record: { data: { ...named, OD_VERSION_NO: '1' } } });
    await shows('ASW_PRECON_AUTHORIZE');
    // The names in which the approval form needs the request. The number moves to TXN_REF_NUM and
    // the version to INPUT_VER_NO; the product and action are not in the row at all and have to be
    // added.
    const request = { TXN_REF_NUM: 'T000001', INPUT_VER_NO: '1', SUB_PRODUCT: 'BENE', ACTION: 'CRBENE' };
    expect(screen.form.additionalConfig).toMatchObject([{ data: request }]);
  },
);

test('a rejected beneficiary is found with the reason, read, corrected with another account, or deleted', async () => {
  const rejected = () => rows('WGT_BENE_REJECTED');
  await openForm(newBeneficiary);
  await shows('CONT_PAYMNT_BENE_CREATION');
  screen.type({ ...sails, BENE_IDEN_CODE: '201530', BANK_NAME: 'Tyne Union' });
  await confirm('CONT_PAYMNT_BENE_CREATION');
  await shows('CONTAINER_VYR_CONFIRM');
  await decide('REJECT_TXN');
  const [data] = await rejected();
  expect(data).toMatchObject({ TXN_TO: 'Tyne Sails', OD_REJECT_REASON: 'No', ACCOUNT_NO: sails.ACCOUNT_NO });

  void VMHR.executeHandler('CNTX_BENE_EDIT', { record: { data, json: data } });
  await shows('CONT_PAYMNT_BENE_CREATION');
  screen.type({ ACCOUNT_NO: 'GB29NWBK60161331926819' });
  await confirm('CONT_PAYMNT_BENE_CREATION');
  await shows('CONTAINER_VYR_CONFIRM');
  // The corrected request leaves the rejected list. If it stayed, the same payee could be
  // corrected and sent a second time.
  expect(await rejected()).toEqual([]);
  await decide('REJECT_TXN');
  // The second rejection must show the new account, so the correction replaced the stored values
  // and did not just send the old request again.
  const [again] = await rejected();
  expect(again.ACCOUNT_NO).toBe('GB29NWBK60161331926819');

  void VMHR.executeHandler('CNTX_BENE_DELETE', { record: { data: again, json: again } });
  await says('Delete this beneficiary?');
  screen.answer('yesHandler');
  await holds({ MESSAGE: expect.stringContaining('was deleted') });
  expect(await rejected()).toEqual([]);
});

test.each([
  [beneficiaryAbroad, { PAYMENT_VALUE: 'TELTRF', BANK_DET: 'BANK_NAME' }, ['BANK_DET', 'BENE_IDEN_CODE', 'ACCOUNT_NO']],
  [cardBeneficiary, { PAYMENT_VALUE: 'ECRDPAY' }, ['PAY_TYPE', 'ACCOUNT_NO_ECRDPAY', 'ACCOUNT_NAME_ECRDPAY', 'COUNTRY_NAME_ECRDPAY']],
])('a change can’t make another payee of a registered beneficiary: $form', async (form, of, locked) => {
  // INPUT_MODE makes the form open as a change. The other values stand for a loaded record and are
  // compared again below with what is sent.
  const known = {
    INPUT_MODE: 'AUTH_EDIT',
    ACCOUNT_NO: '4111',
    BANK_NAME: 'Hudson Trust',
    BENE_IDEN_CODE: 'HUDTUS33XXX',
    COUNTRY_CODE: 'US',
  };
  await openForm({ ...form, set: { ...known, ...of } });
  await shows(String(form.container));
  // Collects the fields that are still enabled, so a failure names them.
  expect(locked.filter((field) => screen.field(field)?.enabled)).toEqual([]);
  // Locked fields must still be sent. Were they left out, the bank would get a change without
  // account or bank.
  expect(sentData(screen.form)).toMatchObject(known);
});

test('two changes of a beneficiary don’t undo each other: a second one is refused while the first waits, and also if it was begun before', async () => {
  const [power] = await rows('WGT_BENEFICIARIES');
  const change = () => VMHR.executeHandler('CNTX_INIT_BENEFI_EDIT', { record: { data: power } });
  // This form is opened before the competing change is made and stays unsent, so it holds the old
  // state of the beneficiary.
  void change();
  await shows('CONT_PAYMNT_BENE_CREATION');
  screen.type({ ADD_LINE_1: 'Old Street 1' });
  const codes = { INPUT_PRODUCT: 'PAYMNT', INPUT_SUB_PRODUCT: 'BENE', INPUT_FUNCTION_CODE: 'CRBENE' };
  const found = { INPUT_MODE: 'AUTH_EDIT', INPUT_REFERENCE_NO: power.OD_REF_NO };
  // Loads the record as it is now, since the competing request sends the whole record back with a
  // new address.
  const { PARENT_VALUES, CHILD_VALUES } = await phone.ask('VIEW_INIT_ACTION', { ...codes, ...found });
  // The later keys override the record: they mark a change, set the new address, and bring in
  // PARAM2 what `confirm` would otherwise type.
  const JSON_DATA = JSON.stringify({
    ...PARENT_VALUES[0],
    ...CHILD_VALUES[0],
    INPUT_MODE: 'AUTH_EDIT',
    BENE_COMBO: 'BKSRNT',
    COUNTRY_NAME: 'DE',
    ADD_LINE_1: 'New Street 2',
    PARAM2: '123456',
  });
  // Sent past the form, as if from another device. The form on the screen learns nothing of it.
  await phone.ask('SAVE_TXN', { ...codes, REQUEST_TYPE: 'VALIDATE', JSON_DATA, JSON_TO_HASH_MAP_SUPPORT_FLAG: 'JSON_DATA' });
  void change();
  await says('already');
  screen.answer('okHandler');
  // Passes only with exactly one waiting request, so the refused second attempt left none behind.
  await approve();
  // Submits the form begun at the start. Nothing is waiting any more, so it can be refused only
  // because the beneficiary is no longer the one it was filled from.
  screen.press('SUBMIT');
  await says('has changed since');
});

test('a beneficiary that was deleted twice is gone, and stays gone', async () => {
  const [{ OD_REF_NO }] = await rows('WGT_BENEFICIARIES');
  const codes = { INPUT_PRODUCT: 'PAYMNT', INPUT_SUB_PRODUCT: 'BENE', INPUT_FUNCTION_CODE: 'CRBENE' };
  // Different REQUEST_IDs make two separate requests; with the same one, the second could count as
  // a repetition of the first.
  for (const REQUEST_ID of ['1', '2'])
    await phone.ask('LIB_DELETE', { ...codes, REQUEST_ID, INPUT_MODE: 'AUTH_DELETE', REFERENCE_NO: OD_REF_NO });
  const approver = phone.another();
  await approver.login('KARIM');
  const SELECTED_RECORDS = JSON.stringify({ SELECTED_RECORDS: await rows('WGT_BENE_WAITING', approver) });
  // Both are approved in one call, and the results come in the order of the rows: the first
  // succeeds, the second finds the beneficiary gone.
  const { RECORDS } = await approver.ask('AUTH_TXN', { SELECTED_RECORDS });
  expect(RECORDS.map(({ ERR_CODE }: { ERR_CODE?: string }) => ERR_CODE)).toEqual([undefined, 'ERR_CONCR_ACCESS']);
  expect(await rows('WGT_BENEFICIARIES')).not.toContainEqual(expect.objectContaining({ OD_REF_NO }));
});

test('a refused deletion isn’t told as asked for', async () => {
  // `success` is 'true' although an error is listed, so the portal has to look at `error` before
  // it tells of a success.
  altered('LIB_DELETE', () => ({ success: 'true', error: ['BENE_IN_USE'] }));
  const [data] = await rows('WGT_BENEFICIARIES');
  void VMHR.executeHandler('CNTX_INIT_BENEFI_DEL', { record: { data } });
  await says('Delete this beneficiary?');
  screen.answer('yesHandler');
  await says('could not finish');
});

test('a payee in India is registered also where the bank’s list of branches names no country, and its verdicts stand in lists', async () => {
  // Puts the verdict in a list whether it was single or already one: [x].flat() gives [x] for a
  // plain value and leaves a list [x] as [x].
  altered('VIEW_INIT_ACTION', (reply) => (reply.HOST_RESP ? { ...reply, HOST_RESP: [reply.HOST_RESP].flat() } : reply));
  await openForm(newBeneficiary);
  await shows('CONT_PAYMNT_BENE_CREATION');
  // City Power is the name of a registered payee, chosen to raise the warning about a name in use.
  // It is replaced further down.
  screen.type({ BENE_COMBO: 'INDPAY', ACCOUNT_NAME: 'Ravi Toys', COUNTRY_NAME: 'IN', ADD_LINE_1: 'Hill Road 2', ALIAS_NAME: 'City Power' });
  await says('Another beneficiary has this name.');
  screen.answer('okHandler');
  screen.form.handlerEvent('vyrclick', 'SEARCH_BTN');
  await shows('CONT_INDPAY_IFSC');
  // The row names no country, so the IN typed before must survive the choice of the branch.
  screen.form.handlerEvent('vyrwidgetsingleclick', 'IFSC_REF_WGT', [{ BENE_BANK_NAME: 'Deccan Bank', IFSC_CODE: 'DECC0000001' }]);
  await shows('CONT_PAYMNT_BENE_CREATION');
  screen.type({ ALIAS_NAME: 'Ravi', ACCOUNT_NO: '123456789012', LOOKUPCUR1: 'INR' });
  screen.press('SUBMIT');
  await shows('CONT_PAYMNT_BENE_CREATION_PRECONFIRM');
  await holds({ COUNTRY_NAME: 'IN', BENE_IDEN_CODE: 'DECC0000001' });
});

test('a bank abroad is found by country and city, and that bank is sent', async () => {
  await openForm(beneficiaryAbroad);
  await shows('CONT_PAYMNT_BENE_TELTRF');
  screen.type({
    BANK_DET: 'BANK_NAME',
    ACCOUNT_NAME: 'Lake Toys',
    ALIAS_NAME: 'Toys',
    ADD_LINE_1: 'Main Street 2',
    COUNTRY_NAME_BNL: 'US',
  });
  // Country, state and city are typed in separate steps, from the larger place to the smaller, so
  // that each choice has taken effect before the next.
  screen.type({ STATE_NAME_BNL: 'New York' });
  screen.type({ CITY_NAME_BNL_US: 'Buffalo' });
  // Typing the bank's name alone would give no BIC; the row of the selection brings it.
  screen.form.handlerEvent('vyrafterselect', 'BANK_NAME_BNL', {
    BANK_DESCRIPTION: 'Lakeside Federal',
    SWIFT_CODE: 'LKSFUS44XXX',
    BRANCH_NAME: 'Main Street',
  });
  screen.type({ ACCOUNT_NO: '123456789', LOOKUPCUR1: 'USD', BANK_NAME_BNL: 'Lakeside Federal' });
  await confirm('CONT_PAYMNT_BENE_TELTRF');
  await shows('CONTAINER_VYR_CONFIRM');
  // The fields with endings reach the bank under common names: CITY_NAME_BNL_US as CITY_NAME,
  // COUNTRY_NAME_BNL as COUNTRY_CODE, and the row's SWIFT_CODE as BENE_IDEN_CODE.
  expect((await rows('WGT_BENE_WAITING'))[0]).toMatchObject({ BENE_IDEN_CODE: 'LKSFUS44XXX', CITY_NAME: 'Buffalo', COUNTRY_CODE: 'US' });
});

test('this bank’s cards show their holder; a card of another bank needs that bank', async () => {
  await openForm(cardBeneficiary);
  await shows('CONT_PAYMNT_BENE_TCRDPAY');
  screen.type({ ACCOUNT_NO: '4532015112830366' });
  await holds({ ACCOUNT_NAME: 'Noor Saleh', COUNTRY_CODE: 'DE' });
  screen.type({ PAY_TYPE: 'ECRDPAY' });
  // Checked without waiting: the switch must empty card and holder at once, or the holder found
  // for this bank's card would be kept for a card of another bank.
  expect(screen.form.getModelData()).toMatchObject({ ACCOUNT_NO: '', ACCOUNT_NAME: '', PAYMENT_VALUE: 'ECRDPAY' });
  // The country decides which code is asked for: with IN the message wants an IFSC code.
  screen.type({ COUNTRY_NAME_ECRDPAY: 'IN' });
  screen.press('SUBMIT');
  await vi.waitFor(() => expect(screen.field('BENE_IDEN_CODE')?.message).toBe('Please enter IFSC code'));
  // After "Clear", the form again asks for a card of this bank, and registers one.
  screen.press('CLEAR');
  await says('Empty the whole form?');
  screen.answer('yesHandler');
  await holds({ PAY_TYPE: 'TCRDPAY', PAYMENT_VALUE: 'TCRDPAY', ACCOUNT_NO_ECRDPAY: '' });
});

test.each([
  ['the bank describes', 'FORM_PAYMNT_BENE', 'CONTAINER_PAYMNT_BENE', () => {}],
  ['only the portal knows', 'BENE_INITIATE', 'BENE_INITIATE', withoutForms],
])(
  'a form that %s registers every kind: each has its own fields, and the bank gets them under common names',
  async (_, form, container, begin) => {
    // Has to run before the form is opened, as it settles whether the bank describes the form or
    // the portal uses its own.
    begin();
    await openForm({ form, container });
    await shows(container);
    // Both entries are wrong: the code has 9 characters, and the mail address has no dot after the
    // @.
    screen.type({ PAYMENT_VALUE: 'TELTRF', USER_OPTION: 'GENERIC', SWIFT_ADDR1: 'hudtus33x', MAIL_ADD: 'toys@lake' });
    expect(['SWIFT_ADDR1', 'MAIL_ADD'].map((field) => screen.field(field)?.message)).toEqual([
      'A BIC has 8 or 11 characters.',
      'This is no e-mail address.',
    ]);
    // Another kind empties the form: nothing of the first is sent.
    screen.type({ PAYMENT_VALUE: 'FRCYDD', BENE_NME: 'Lake Toys', MAIL_ADD: '' });
    const { BANK_NAME, SWIFT_CODE, COUNTRY } = { BANK_NAME: 'Hudson Trust', SWIFT_CODE: 'HUDTUS33XXX', COUNTRY: 'United States' };
    screen.form.handlerEvent('vyrafterselect', 'BANK_NAMEDD', { BANK_NAME, SWIFT_CODE, COUNTRY });
    screen.type({ BENE_ACCT_NODD: '123456789', LOOKUPCURDD: 'USD', ADD_LINE_1: 'Main Street 2' });
    screen.press('SUBMIT');
    await signed();
    // Fields ending in DD arrive under the common names, for example BENE_ACCT_NODD as
    // BENE_ACCT_NO. SWIFT_ADDR1 is empty because it belonged to the kind chosen first.
    expect((await rows('WGT_BENE_WAITING'))[0]).toMatchObject({
      ADD_LINE_1: 'Main Street 2',
      BANK_NAME,
      SWIFT_ADDR: SWIFT_CODE,
      BENE_ACCT_NO: '123456789',
      LOOKUPCUR1: 'USD',
      SWIFT_ADDR1: '',
    });

    // The approver sees it in the form that it was made with, for no other has these fields.
    screen.press('CONF_CLOSE');
    const [asked] = await rows('WGT_ACTSUM_PENDAUTH');
    VMHR.executeHandler('VIEW_DETAILS_PENDAUTH_VIEW', { menuId: 'VIEW_DETAILS_PENDAUTH_VIEW', record: { data: asked } });
    await shows('TXN_ACT_SUMRY_CON_ID');
    expect(screen.form.formId).toBe(form);

    // After a rejection it opens in that form again, with all its values.
    await decide('REJECT_TXN');
    getEditTransaction((await rows('WGT_ACTSUM_REJTRAN'))[0]);
    await shows(container);
    // The way back: the stored BENE_ACCT_NO has to return to BENE_ACCT_NODD, the field of this
    // kind.
    await holds({ PAYMENT_VALUE: 'FRCYDD', BENE_NME: 'Lake Toys', BENE_ACCT_NODD: '123456789' });

    // A change can't make another payee of it, and the approver sees that it is a change, and of what.
    screen.press('SUBMIT');
    await signed();
    await approve();
    const data = (await rows('WGT_BENEFICIARIES')).find(({ ACCO_NAME }: { ACCO_NAME: string }) => ACCO_NAME === 'Lake Toys');
    void VMHR.executeHandler('CNTX_INIT_BENEFI_EDIT', { record: { data } });
    // While the form is not there the value is undefined, not false, so this also waits for the
    // form to open.
    await vi.waitFor(() => expect(screen.field('BENE_ACCT_NODD')?.enabled).toBe(false));
    expect(['PAYMENT_VALUE', 'BENE_NME', 'BANK_NAMEDD', 'LOOKUPCURDD'].filter((field) => screen.field(field)?.enabled)).toEqual([]);
    screen.type({ BENE_ID: 'LAKE', MAIL_ADD: 'toys@lake.com' });
    screen.press('SUBMIT');
    await signed();
    expect(await rows('WGT_BENE_WAITING')).toMatchObject([
      {
        ACTION_DISPVAL: 'Change of a beneficiary',
        TXN_MORE: expect.stringContaining('Short name: LAKE (before: –) · E-mail: toys@lake.com (before: –)'),
      },
    ]);
  },
);

test('whoever looks at a payee reads their account and bank, though the bank only has the names common to all kinds', async () => {
  const account = { BENE_ACCT_NO: 'FR1420041010050500013M02606', LOOKUPCUR1: 'EUR', BENE_CNTY: 'France' };
  const bank = { SWIFT_ADDR: 'CRLOFRPP', BANKNAME: 'Credit Local', CITY_NAME: 'Lyon', USER_OPTION: 'SPECIFIC' };
  // The main part has just a name and the reply no reference, for which `findRecord` falls back to
  // the B00002 it asked with.
  altered('VIEW_INIT_ACTION', () => ({
    PARENT_VALUES: [{ BENE_NME: 'Rivage SA' }],
    CHILD_VALUES: [{ SUB_PRODUCT: 'TELTRF', ...account, ...bank }],
  }));
  void VMHR.executeHandler('BENE_CELL_CLICK', { record: { data: { OD_REF_NO: 'B00002' } } });
  await shows('CONTAINER_PAYMNT_BENE_DEL');
  // The kind TELTRF and the option SPECIFIC decide the fields: the account goes to
  // IBAN_ACCT_NUMBER, BANKNAME to BANK_NAME3_SPEC and CITY_NAME to CITY_NAME_SPEC.
  const seen = ['IBAN_ACCT_NUMBER', 'SWIFT_ADDR1', 'BANK_NAME3_SPEC', 'CITY_NAME_SPEC'].map((field) => screen.field(field)?.value);
  expect(seen).toEqual([account.BENE_ACCT_NO, 'CRLOFRPP', 'Credit Local', 'Lyon']);
});

test('the form for all kinds offers them also if the bank doesn’t list them', async () => {
  altered('INIT_ACTION', () => ({ success: 'true' }));
  // The spy sits on the prototype because the form's manager can't be reached before the form
  // opens. It still calls the real method.
  const offered = vi.spyOn(FormManager.prototype, 'updateComboRawStore');
  await openForm({ form: 'FORM_PAYMNT_BENE', container: 'CONTAINER_PAYMNT_BENE' });
  await shows('CONTAINER_PAYMNT_BENE');
  // The arguments after the field's name are two lists, the values and their labels.
  const kinds = offered.mock.calls.find(([field]) => field === 'PAYMENT_VALUE')?.slice(1, 3);
  expect(kinds).toEqual([expect.arrayContaining(['BKSRNT']), expect.arrayContaining(['Domestic transfer'])]);
});

test('the form for all kinds refuses an account number that can’t exist in the bank’s country', async () => {
  await openForm({ form: 'BENE_INITIATE', container: 'BENE_INITIATE' });
  await shows('BENE_INITIATE');
  const choose = (row: object) => screen.form.handlerEvent('vyrafterselect', 'BANK_NAME2', row);
  screen.type({ PAYMENT_VALUE: 'BKSRNT', BENE_NME: 'Elbe Paper' });
  choose({ BANK_NAME: 'Tyne Union', SWIFT_CODE: 'TYUNGB2LXXX', COUNTRY: 'United Kingdom' });
  screen.type({ BENE_ACCT_NO: 'DE89 3704 0044 0532 0130 00', LOOKUPCUR1: 'EUR' });
  screen.press('SUBMIT');
  await vi.waitFor(() => expect(screen.field('BENE_ACCT_NO')?.message).toContain('no such account'));
  // The number is kept, without its spaces, unlike in the form of the first test, which empties
  // it. So only the bank has to be chosen again.
  expect(screen.form.getModelData().BENE_ACCT_NO).toBe('DE89370400440532013000');
  // The bank was wrong, not the account.
  choose({ DOM_BANK_NAME: 'Elbmark Bank', BRANCH_NAME: 'Altona', SWIFT_CODE: 'ELMKDEHHXXX', COUNTRY: 'Germany' });
  screen.press('SUBMIT');
  await signed();
  // The second row gave the name as DOM_BANK_NAME and the branch as BRANCH_NAME; they are sent as
  // BANK_NAME and BRANCH_NAME3.
  expect((await rows('WGT_BENE_WAITING'))[0]).toMatchObject({ BANK_NAME: 'Elbmark Bank', BRANCH_NAME3: 'Altona' });
});

test('a payee abroad whose bank was typed in is paid by that bank’s BIC', async () => {
  await openForm({ form: 'BENE_INITIATE', container: 'BENE_INITIATE' });
  await shows('BENE_INITIATE');
  screen.type({ PAYMENT_VALUE: 'TELTRF', USER_OPTION: 'GENERIC', BENE_NME: 'Rivage SA' });
  screen.form.handlerEvent('vyrafterselect', 'COUNTRY_NAME', { COUNTRY_NAME: 'France', COUNTRY_CODE: 'FR' });
  screen.type({ CITY_NAME_GEN: 'Lyon', BANK_NAME3_GEN: 'Credit Local', SWIFT_ADDR1: 'CRLOFRPP', LOOKUPCUR: 'EUR' });
  screen.type({ IBAN_ACCT_NUMBER: 'FR1420041010050500013M02606' });
  screen.press('SUBMIT');
  await signed();
  await approve();
  const payee = (await rows('WGT_BENEFICIARIES')).find(({ ACCO_NAME }: { ACCO_NAME: string }) => ACCO_NAME === 'Rivage SA');
  // The typed BANK_NAME3_GEN and SWIFT_ADDR1 become BANK_NAME and SWIFTCODE. The country is the
  // name from the chosen row, not its code.
  expect(payee).toMatchObject({ BANK_NAME: 'Credit Local', SWIFTCODE: 'CRLOFRPP', INPUT_BENE_COUNTRY: 'France' });
});

test('a payee with an account at this bank is paid there, and not abroad without a bank', async () => {
  await openForm({ form: 'BENE_INITIATE', container: 'BENE_INITIATE' });
  await shows('BENE_INITIATE');
  screen.type({ PAYMENT_VALUE: 'BKSIBT', BENE_NME: 'Quay Works', BENE_ACCT_NO1: '002310450731' });
  // This bank knows its own accounts.
  await holds({ ACCT_CURRENCY1: 'GBP' });
  screen.press('SUBMIT');
  await signed();
  await approve();
  const payee = (await rows('WGT_BENEFICIARIES')).find(({ ACCO_NAME }: { ACCO_NAME: string }) => ACCO_NAME === 'Quay Works');
  expect(payee).toMatchObject({ BANK_NAME: 'Corvexa', SWIFTCODE: 'CRVXDEFFXXX' });
  // The menu for paying abroad must not be offered for an account at this bank.
  expect(payee.MENUS_AVAILABLE).not.toContain('CNTX_INIT_TELTRF_FT');

  // The form has no field for the bank, but a change must not remove it.
  screen.press('CONF_CLOSE');
  void VMHR.executeHandler('CNTX_INIT_BENEFI_EDIT', { record: { data: payee } });
  // Waits for the mode, so that the tax number is typed into the change and not before its record
  // is there.
  await holds({ INPUT_MODE: 'AUTH_EDIT' });
  screen.type({ TAX_ID: 'GB1' });
  screen.press('SUBMIT');
  await signed();
  // Only the tax number is listed as changed. Had the change dropped the bank, its name would be
  // expected here with a value before.
  expect(await rows('WGT_BENE_WAITING')).toMatchObject([{ TXN_MORE: 'Tax number: GB1 (before: –) · Transfer within the bank' }]);
});

test('giving a bank abroad in another way removes the bank before', async () => {
  await openForm({ form: 'BENE_INITIATE', container: 'BENE_INITIATE' });
  await shows('BENE_INITIATE');
  const choose = (field: string, row: object) => screen.form.handlerEvent('vyrafterselect', field, row);
  screen.type({ PAYMENT_VALUE: 'TELTRF', USER_OPTION: 'SPECIFIC' });
  choose('CITY_NAME_SPEC', { CITY: 'Buffalo' });
  choose('BANK_NAME3_SPEC', { BANK_DESCRIPTION: 'Lakeside Federal', SWIFT_CODE: 'LKSFUS44XXX', BANK_CODE: '021' });
  expect(sentData(screen.form)).toMatchObject({ BANK_NAME: 'Lakeside Federal', SWIFT_ADDR: 'LKSFUS44XXX', BANK_CODE: '021' });
  // The bank's code can't be changed: the money would go to another bank than the one that is named.
  expect(screen.field('SWIFT_ADDR1')?.enabled).toBe(false);
  screen.type({ USER_OPTION: 'GENERIC' });
  screen.type({ CITY_NAME_GEN: 'New York', BANK_NAME3_GEN: 'Hudson Trust', SWIFT_ADDR1: 'HUDTUS33XXX' });
  // The old BANK_CODE 021 must go with its bank; together with the new BIC it would describe two
  // banks at once.
  const typed = { BANK_NAME: 'Hudson Trust', SWIFT_ADDR: 'HUDTUS33XXX', CITY_NAME: 'New York', BANK_CODE: '', CITY_CODE: '' };
  expect(sentData(screen.form)).toMatchObject(typed);
  screen.type({ USER_OPTION: 'NAME' });
  choose('BANK_NAME3_BNL', { BANK_DESCRIPTION: 'Banque de la Seine', SWIFT_CODE: 'SEINFRPPXXX' });
  // This choice brings no city, so the New York typed for the previous bank has to be emptied.
  expect(sentData(screen.form)).toMatchObject({ BANK_NAME: 'Banque de la Seine', SWIFT_ADDR: 'SEINFRPPXXX', CITY_NAME: '' });
});

test('choosing another country removes the bank and the account in the first one', async () => {
  await openForm({ form: 'BENE_INITIATE', container: 'BENE_INITIATE' });
  await shows('BENE_INITIATE');
  const choose = (field: string, row: object) => screen.form.handlerEvent('vyrafterselect', field, row);
  screen.type({ PAYMENT_VALUE: 'TELTRF', USER_OPTION: 'SPECIFIC', IBAN_ACCT_NUMBER: 'FR1420041010050500013M02606' });
  choose('COUNTRY_NAME', { COUNTRY_NAME: 'France', COUNTRY_CODE: 'FR' });
  choose('CITY_NAME_SPEC', { CITY: 'Marseille' });
  choose('BANK_NAME3_SPEC', { BANK_DESCRIPTION: 'Banque du Rivage', SWIFT_CODE: 'RIVGFRPPXXX', BANK_CODE: '30004' });
  // Makes sure that the values were there, and that choosing France first did not remove the
  // account; otherwise the empty fields below would prove nothing.
  expect(sentData(screen.form)).toMatchObject({ BENE_ACCT_NO: 'FR1420041010050500013M02606', SWIFT_ADDR: 'RIVGFRPPXXX' });
  choose('COUNTRY_NAME', { COUNTRY_NAME: 'Germany', COUNTRY_CODE: 'DE' });
  // The account goes too, since an FR number can't belong to a bank in Germany.
  const gone = { BENE_ACCT_NO: '', SWIFT_ADDR: '', BANK_NAME: '', BANK_CODE: '', CITY_NAME: '' };
  expect(sentData(screen.form)).toMatchObject({ COUNTRY_NAME: 'Germany', BENE_CNTY: 'Germany', ...gone });
});

test('a bank in another country is found by its BIC, or typed in by a user who doesn’t know that', async () => {
  await openForm(beneficiaryAcrossBorder);
  await shows('CONT_PAYMNT_BENE_UKCBFT');
  // Compares with false, so a field that the form doesn't have is not counted as visible.
  const seen = () => ['BANK_NAME', 'BANK_NAME_E'].filter((field) => screen.field(field)?.hidden === false);
  await vi.waitFor(() => expect(seen()).toEqual(['BANK_NAME_E']));
  screen.form.handlerEvent('vyrclick', 'SEARCH_BTN');
  await shows('CONTAINER_BIC_CODE');
  const tyne = { BENE_BANK_NAME: 'Tyne Union', SWIFT_CODE: 'TYUNGB2LXXX', COUNTRY_CODE: 'GB', BENE_COUNTRY: 'United Kingdom' };
  screen.form.handlerEvent('vyrwidgetsingleclick', 'BANK_REF_WGT', [tyne]);
  await shows('CONT_PAYMNT_BENE_UKCBFT');
  expect(seen()).toEqual(['BANK_NAME']);
  // The bank only accepts countries that its form offers.
  expect(sentData(screen.form)).toMatchObject({ COUNTRY_NAME: 'United Kingdom', COUNTRY_NAME_E: 'GB' });

  // Emptying the BIC gives up the found bank and brings back the field in which a name can be
  // typed.
  screen.type({ BENE_IDEN_CODE: '' });
  expect(seen()).toEqual(['BANK_NAME_E']);
  screen.type({ ACCOUNT_NAME: 'Lake Toys', ALIAS_NAME: 'Toys', ADD_LINE_1: 'Main Street 2', LOOKUPCUR1: 'USD', ACCOUNT_NO: '123456789' });
  screen.type({ BANK_NAME_E: 'Village Bank', CITY_NAME_E: 'Buffalo', COUNTRY_NAME_E: 'US' });
  // Moves the created record into a PARENT_VALUES list and leaves `error` at the top, so the
  // portal has to find the reference in either shape.
  altered('LIB_CREATE', ({ error, ...record }) => ({ error, PARENT_VALUES: [record] }));
  await confirm('CONT_PAYMNT_BENE_UKCBFT');
  await shows('CONTAINER_VYR_CONFIRM');
  const [waiting] = await rows('WGT_BENE_WAITING');
  expect(waiting).toMatchObject({ BANK_NAME: 'Village Bank', COUNTRY_CODE: 'US', PAYMENT_VALUE: 'UKCBFT', OD_REF_NO: 'P00001' });
  // The approver reads the country's name, although the form sent the code US.
  expect(waiting.TXN_MORE).toContain('Buffalo, United States');
});

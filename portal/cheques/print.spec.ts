/*
 * Tests the cheque printing form and the cheque report form against the test bank, from the menu
 * entry to the approver's decision. The helpers do the common part: one asks the bank directly for
 * a list of cheques, one opens a form and fills in bank and account, and one chooses rows. Tests
 * that need an approver log in a second user from the same phone object and pass on the reference
 * of the order. What the bank lists afterwards shows whether an order took effect.
 */
import { expect, test, vi } from 'vitest';
import { TWMC, TWMH, VMHR } from '../../framework/core/registries';
import { screen } from '../../framework/forms/test-binding';
import { holds, logIn, says, shows, signed } from '../test-bank';
import { openForm } from '../shell/open';
import { openingSaved } from '../shell/transactions';
import { chequePrint } from '.';
import '../menus/rows';
import '../menus/workspace';
import type { Phone } from '../../sandbox/portal/test-client';

const ACCOUNT = '001204821901';
type Cheque = Record<string, string>;
/**
 * The values in run are spread last, so a test can narrow the range or replace a default such as
 * PRINT_ACTION.
 */
const cheques = async (phone: Phone, WIDGET_ID: string, run = {}): Promise<Cheque[]> =>
  (await phone.ask('INIT_DATA_ACTION', { WIDGET_ID, INPUT_ACCOUNT: ACCOUNT, PRINT_ACTION: 'P', ...run })).response.value.ALL_RECORDS;

/**
 * Bank and account are typed before the values in more, because a change of bank empties the
 * account, and a change of account empties the print location. The currency comes with the bank's
 * reply about the account, so waiting for it means that the reply has been taken in.
 */
async function open(entry: string, container: string, more: object): Promise<void> {
  TWMH.executeHandler(entry, TWMC.EVENT_CLICK, { menuClick: 'true' });
  await shows(container);
  for (const [field, value] of Object.entries({ INPUT_DEBIT_BANK: 'CORVEXA', INPUT_DEBIT_ACCOUNT: ACCOUNT, ...more }))
    screen.type({ [field]: value });
  await holds({ CURRENCY: 'EUR' });
}
/**
 * Raises the list's own event with the given rows. A test can thus choose cheques without a
 * search, even ones that the bank would no longer list.
 */
const choose = (list: string, rows: object[]) => screen.form.handlerEvent('vyrwidgetselected', list, rows);

test('each printed cheque has its own number, and a series must have one for all that are chosen', async () => {
  const phone = await logIn();
  const waiting = await cheques(phone, 'WGT_PRINT_DETAILS');
  await open('CHEQUE_PRINT', 'CONTAINER_CHEQUE_PRINT', { PRINT_ACTION: 'P', PRINT_LOCATION: 'HQ' });
  // Four cheques are more than the series from 200001 has left. Three are accepted further down,
  // so the limit lies between them.
  choose('WGT_PRINT_DETAILS', waiting.slice(0, 4));
  screen.type({ STATIONARY_TYPE: 'A4', INSTRUMENT_SERIES: '200001' });
  screen.press('SUBMIT');
  await vi.waitFor(() => expect(screen.field('INSTRUMENT_SERIES')?.message).toBe('Please select different series'));
  choose('WGT_PRINT_DETAILS', waiting.slice(0, 3));
  screen.press('SUBMIT');
  await shows('CONTAINER_VYR_CONFIRM');
  // Read while the confirmation is on the screen, since screen.form is another form as soon as the
  // next one opens.
  const { OD_REF_NO } = screen.form.getModelData();

  // Another user still has the old list: if both orders were approved, each debt would be paid by two cheques.
  await open('CHEQUE_PRINT', 'CONTAINER_CHEQUE_PRINT', { PRINT_ACTION: 'P', PRINT_LOCATION: 'HQ' });
  // Only the cheque at index 2 is in both orders: the first took 0 to 2, this one asks for 2 and
  // 3. One shared cheque is enough for a refusal.
  choose('WGT_PRINT_DETAILS', waiting.slice(2, 4));
  screen.type({ STATIONARY_TYPE: 'A4', INSTRUMENT_SERIES: '100001' });
  screen.press('SUBMIT');
  await says('ordered already');

  const approver = phone.another();
  await approver.login('KARIM');
  const { response } = await approver.ask('INIT_DATA_ACTION', { WIDGET_ID: 'WGT_ACTSUM_PENDAUTH' });
  expect(response.value.ALL_RECORDS[0]).toMatchObject({ TXN_TO: expect.stringContaining('City Power 318.40'), TXN_AMOUNT: '5668.40' });
  const chosen = [{ TXN_REF_NUM: OD_REF_NO, INPUT_VER_NO: '1' }];
  await approver.ask('AUTH_TXN', { SELECTED_RECORDS: JSON.stringify({ SELECTED_RECORDS: chosen }) });
  const printed = await cheques(phone, 'WGT_CHQUPDATE_DETAILS');
  // The numbers follow the order in which the cheques were chosen: 200001, 200002 and 200003 for
  // indexes 0, 1 and 2.
  expect(printed.map(({ CHEQUE_NO, PAYEE }) => [CHEQUE_NO, PAYEE])).toEqual(
    waiting.slice(0, 3).map(({ PAYEE }, index) => [String(200001 + index), PAYEE]),
  );
  // Both ends of the range count, so from 200002 to 200002 finds exactly the second cheque.
  expect(await cheques(phone, 'WGT_CHQUPDATE_DETAILS', { SERIES_FROM: '200002', SERIES_TO: '200002' })).toEqual([printed[1]]);
  // Three are gone from the list, not four: the refused order took nothing.
  expect(await cheques(phone, 'WGT_PRINT_DETAILS')).toHaveLength(waiting.length - 3);
});

test('a rejected order shows its cheques until the user searches for others', async () => {
  const phone = await logIn();
  await open('CHEQUE_PRINT', 'CONTAINER_CHEQUE_PRINT', { PRINT_ACTION: 'P', PRINT_LOCATION: 'HQ' });
  choose('WGT_PRINT_DETAILS', (await cheques(phone, 'WGT_PRINT_DETAILS')).slice(0, 2));
  screen.type({ STATIONARY_TYPE: 'A4', INSTRUMENT_SERIES: '100001' });
  screen.press('SUBMIT');
  await shows('CONTAINER_VYR_CONFIRM');
  const { OD_REF_NO: TXN_REF_NUM } = screen.form.getModelData();
  const approver = phone.another();
  await approver.login('KARIM');
  const chosen = [{ TXN_REF_NUM, INPUT_VER_NO: '1' }];
  await approver.ask('REJECT_TXN', { SELECTED_RECORDS: JSON.stringify({ SELECTED_RECORDS: chosen }), OD_REJECT_REASON: 'Too early' });

  const { response } = await phone.ask('INIT_DATA_ACTION', { WIDGET_ID: 'WGT_ACTSUM_REJTRAN' });
  await openForm(openingSaved(chequePrint, 'edit'), response.value.ALL_RECORDS[0]);
  await shows('CONTAINER_CHEQUE_PRINT');
  // Compares with false, so a field that doesn't exist yet counts as not listed.
  const isListed = () => screen.field('WGT_CHQUPDATE_DETAILS_VM')?.hidden === false;
  await vi.waitFor(() => expect(isListed()).toBe(true));
  // A search empties TOTAL_RECORDS, and without a count the form no longer shows the cheques of
  // the order.
  screen.form.handlerEvent('vyrclick', 'SEARCH_BTN');
  await vi.waitFor(() => expect(isListed()).toBe(false));
});

test('an order to print is signed where the bank’s button says so', async () => {
  const phone = await logIn();
  const [first] = await cheques(phone, 'WGT_PRINT_DETAILS');
  await open('CHEQUE_PRINT', 'CONTAINER_CHEQUE_PRINT', { PRINT_ACTION: 'P', PRINT_LOCATION: 'HQ' });
  choose('WGT_PRINT_DETAILS', [first]);
  screen.type({ STATIONARY_TYPE: 'A4', INSTRUMENT_SERIES: '100001' });
  const button = screen.container!.config.items.find(({ buttonId }) => buttonId === 'SUBMIT')!;
  // Changes the settings of the button on the open form before it is pressed, so this order has to
  // be signed.
  Object.assign(button, { authType: 'O', eventPreProcessors: { PRECONFIRM: 'Y', REAUTH: 'Y' } });
  screen.press('SUBMIT');
  await signed();
  expect(screen.form.getModelData().MESSAGE).toContain('Sent for approval');
});

test('printing an order again makes copies, of cheques that are chosen anew', async () => {
  await logIn();
  // The row has the location's text under PRINT_LOCATION and its code under PRINT_LOC_CODE. The
  // form must end up with the code, HQ.
  const known = { INPUT_DEBIT_BANK: 'CORVEXA', PORTAL_ACC_NO: ACCOUNT, PRINT_LOC_CODE: 'HQ', PRINT_LOCATION: 'Our head office' };
  const data = { ...known, REFERENCE_NO: 'T000001', PRINT_ACTION: 'P', TOTAL_RECORDS: '1', WGT_REC: [{ CHEQUE_REF: '1' }] };
  VMHR.executeHandler('CNTX_REPRINT_CHQ', { menuId: 'CNTX_REPRINT_CHQ', record: { data } });
  await shows('CONTAINER_CHEQUE_PRINT');
  await holds({ CURRENCY: 'EUR', PRINT_ACTION: 'RP', PRINT_LOCATION: 'HQ' });
  screen.press('SUBMIT');
  // The row came with one cheque and a total of 1. The complaint proves that neither was carried
  // over into the new order.
  await says('Choose the cheques first');
  // From now on, the list must not show the cheques of the order's account.
  screen.type({ INPUT_DEBIT_ACCOUNT: '001204827730' });
  await holds({ REC_CHANGED: 'Y' });
});

// The counts lie just outside the permitted range of 1 to 50.
test.each([
  [0, 'Choose the cheques first'],
  [51, 'at most 50'],
])('a report on %i cheques can’t be sent: "%s"', async (count, message) => {
  await logIn();
  await open('CHEQUE_UPDATE', 'CONTAINER_CHEQUE_UPDATE', { PRINT_STATUS: 'SPOILT' });
  // With a count of 0 no event is raised at all, as when the user never touches the list.
  if (count)
    choose(
      'WGT_CHQUPDATE_DETAILS',
      Array.from({ length: count }, (_, index) => ({ CHEQUE_NO: String(index) })),
    );
  // Choosing 51 rows has already brought up a warning. It is removed, so that the message found
  // below comes from SUBMIT.
  screen.dialogs.length = 0;
  screen.press('SUBMIT');
  await says(message);
  await shows('CONTAINER_CHEQUE_UPDATE');
});

/*
 * Checks the rules for working on lists of transactions: which rows may be chosen together, which
 * form and buttons a transaction gets, what is sent to the bank and how its answer is read. Most
 * cases call one function with small made-up records and compare the whole result. Expected texts
 * are mostly keys such as LBL_INITIATE_TOPUP, not the words a user sees. Some tests first fill
 * registries and tables that the modules share, and nothing empties them afterwards, so a new test
 * should use codes that don't collide with theirs.
 */
import { expect, test, vi } from 'vitest';
import { cutOffWarning } from './approval';
import { ActionButtonsMapByFunc, ActionButtonsMapByProd, ActionButtonsMapBySubProd, actionBtnSelector, deedsFor } from './detail-buttons';
import { EARH, getEditTransaction } from './dispatch';
import { authorised, selectedRecord, selectedRecords, withRequestFields } from './records';
import { tellsOutcome } from '../../framework/forms/confirmation';
import { withReferences } from './refusals';
import { selectionRefusal } from './selection';
import { depositMenu } from './summary';
import { transactionForm } from '../shell/transactions';

const row = (ENABLE_MULTI_SELECT: string, COUNTRY_NAME?: string) => ({ ENABLE_MULTI_SELECT, COUNTRY_NAME });

// An undefined refusal means that the rows may be chosen together. A row with N is refused with a
// different message depending on whether it comes first or later. Countries are compared with the
// row before, and a missing country differs from Kuwait.
test.each([
  ['one alone', [row('N')], undefined],
  ['two without a country', [row('Y'), row('Y')], undefined],
  ['the first stands alone', [row('N'), row('Y')], 'LBL_SINGLE_SELECT_ERR_MSG'],
  ['the second stands alone', [row('Y', 'Egypt'), row('N', 'Egypt')], 'LBL_MULTI_SELECT_ERR_MSG'],
  ['another country than the one before', [row('Y', 'Egypt'), row('Y', 'Kuwait')], 'LBL_MULTI_SELECT_COUNTRY_ERR_MSG'],
  ['a country after none', [row('Y'), row('Y', 'Kuwait')], 'LBL_MULTI_SELECT_COUNTRY_ERR_MSG'],
])('choosing several rows: %s', (_, rows, refusal) => expect(selectionRefusal(rows)).toBe(refusal));

test('a payment opens in the form for its mode; payments to all kinds of billers in that for utility payments', () => {
  const open = vi.fn();
  // Both handlers share one mock, so the calls it records cover both forms.
  EARH.registerHandler('PAYMNT', 'UTILPAY', 'CRUTIL', open);
  EARH.registerHandler('PAYMNT', 'SEPACR', 'CRSEPT', open);
  const transaction = { PRODUCT: 'PAYMNT', PAYMENT_MODE: 'online' };
  getEditTransaction(transaction);
  // These can't be changed.
  getEditTransaction({ PRODUCT: 'PAYMNT', PAYMENT_MODE: 'SEPACR' });
  // Exactly one call is expected. The mode "online" has no handler of its own and reaches the one
  // for CRUTIL; SEPACR does have a handler, yet it must not be called.
  expect(open.mock.calls).toEqual([[transaction]]);
});

test('the table of buttons that names a transaction most closely counts, and where none does, the usual one', () => {
  // Each table has a different letter for the same status, so the result shows which table was
  // used.
  const [byProduct, bySubProduct, byFunction] = [{ RA: ['A'] }, { RA: ['B'] }, { RA: ['C'] }];
  ActionButtonsMapByProd.P = byProduct;
  ActionButtonsMapBySubProd.P = { S: bySubProduct };
  ActionButtonsMapByFunc.P = { S: { F: byFunction } };
  // In turn: all three codes match, so the function's table wins; X is an unknown function, so the
  // sub-product's does; X is an unknown sub-product, so the product's does, although F exists
  // under S; and no codes at all give an empty table.
  const found = [['P', 'S', 'F'], ['P', 'S', 'X'], ['P', 'X', 'F'], []].map((codes) => actionBtnSelector(...codes));
  expect(found).toEqual([byFunction, bySubProduct, byProduct, {}]);
  expect(deedsFor({ PRODUCT: 'CORESVS', STATUS: 'RA' })).toEqual(['AUTHORIZE', 'REJECT']);
});

test('the cut-off warning names the late transactions only', () => {
  const entry = (TXN_REF_NUM: string, CCY_CUTOFF_FLAG: string) => ({ TXN_REF_NUM, CCY_CUTOFF_FLAG, TXN_TYPE: 'Transfer' });
  // T1 and T3 are late, T2 is not. Only T1 has a name, so the line for T3 has to end after its
  // type, without a loose dash.
  const CCY_CUTOFF_DATA = [{ ...entry('T1', 'Y'), name: 'Salt & Sons' }, entry('T2', 'N'), entry('T3', 'Y')];
  const warning = cutOffWarning({ CCY_CUTOFF_BREACH: 'Y', CCY_CUTOFF_DATA });
  // The lines are joined with markup, so the ampersand in a name must come out escaped.
  expect(warning).toBe('ERR_CUTOFF_TIME<br/><br/>T1 - Transfer - Salt &amp; Sons<br/>T3 - Transfer');
  // Late entries alone give no warning: the flag for the whole answer has to be set too.
  expect(cutOffWarning({ CCY_CUTOFF_DATA })).toBeUndefined();
});

test.each([
  ['at a desk', { TXN_REF_NUM: 'T1', PRODUCT: 'PAYMNT', SUB_PROD: 'BULKPAY', ACTION: 'BULKUP' }],
  ['of files', { OD_D_REF_NO: 'T1', OD_PRODUCT_CODE: 'PAYMNT', OD_SUBPROD_CODE: 'BULKPAY', INPUT_FUNCTION_CODE: 'BULKUP' }],
])('from a list %s, a request has a transaction’s codes in their order, and nothing that only the app uses', (_list, names) => {
  // The same transaction under two sets of field names; both must lead to the one string below.
  const data = { INPUT_VER_NO: '2', OD_HOST_TXN_CODE: 'IFIS', ...names };
  const entry = selectedRecord(withRequestFields({ data }).json, authorised('OD_HOST_TXN_CODE'));
  // Compared as a string because the order of the fields counts, which an object comparison would
  // miss. The sub-product appears under two names, and widObj must be gone.
  expect(selectedRecords([{ ...entry, widObj: {} }])).toBe(
    '{"SELECTED_RECORDS":[{"TXN_REF_NUM":"T1","PRODUCT":"PAYMNT","SUB_PRODUCT":"BULKPAY","SUB_PROD":"BULKPAY","ACTION":"BULKUP",' +
      '"INPUT_HOST_CODE":"IFIS","INPUT_VER_NO":"2"}]}',
  );
});

test('a transaction that the bank’s answer leaves out is shown as unknown, neither done nor refused', () => {
  const asked = [{ TXN_REF_NUM: 'T1' }, { TXN_REF_NUM: 'T2' }, { TXN_REF_NUM: 'T3' }];
  const done = { TXN_HEADER_DATA: { TXN_HEADER_DATA: { MESSAGE: 'Approved.' } } };
  // Without a reference, an answer belongs to the transaction at the same position: null leaves T1
  // unknown, the second entry settles T2, and nothing is left for T3.
  const { RECORDS } = withReferences({ RECORDS: [null, done] }, asked);
  expect(RECORDS).toMatchObject([{ isUnknown: true }, { isUnknown: false }, { isUnknown: true }]);
  // A reference outweighs the position: this answer comes first in its list but belongs to T3, so
  // T1 and T2 are the unknown ones.
  const third = { TXN_HEADER_DATA: { TXN_HEADER_DATA: { OD_REF_NO: 'T3' } } };
  expect(withReferences({ RECORDS: [third] }, asked).RECORDS).toMatchObject([
    { isUnknown: true },
    { isUnknown: true },
    { isUnknown: false },
  ]);
  // None of these counts as an outcome: an empty answer, a list with only null, or flags that
  // report no success.
  expect(
    [{}, { RECORDS: [null] }, { SUBMIT_SUCCESS: 'N', SIMULATION_SUCCESS_FLAG: 'N' }, { SIMULATION_SUCCESS_FLAG: '0' }].map(tellsOutcome),
  ).not.toContain(true);
  // One real record is enough, even beside a null.
  expect([{ RECORDS: [null, done] }, done, { ERR_CODE: '', SUBMIT_SUCCESS: 'Y' }].map(tellsOutcome)).not.toContain(false);
});

test('a deposit offers what its user may begin and the portal has a form for, always in the same order', () => {
  // Registered in another order than the labels expected below, so the menu can't simply follow
  // the order of registration.
  for (const code of ['WHDRWL', 'AMSTIR', 'CDTPUP']) {
    transactionForm({
      form: `FORM_${code}`,
      container: `CONTAINER_${code}`,
      codes: { product: 'INVST', subProduct: 'TIMEDE', function: code, page: '' },
    });
  }
  const labelsFor = (ENTL_ACTIONS_LIST?: string) => depositMenu({ ENTL_ACTIONS_LIST }).map(({ label }) => label);
  // The user's list names the top-up first, yet redemption leads the menu. DECALL gets no form in
  // this test, and AMSTIR follows a space in the list; neither adds a label.
  expect(labelsFor('CDTPUP,DECALL,WHDRWL, AMSTIR')).toEqual(['LBL_INITIATE_REDEMPTION', 'LBL_INITIATE_TOPUP']);
  // A deposit without a list of actions gives an empty menu and doesn't throw.
  expect(labelsFor()).toEqual([]);
});

/*
 * Opens stored transactions for mending or approval and checks what reaches the screen. The tests
 * log in, replace one of the test bank's answers, open a transaction through EARH or
 * getViewTranDetails, and then wait for a message, a container or form values. The replaced answer
 * must be in place before the opening call, because that call leads to the question. The bare
 * imports are there for what those modules do when loaded.
 */
import { expect, test } from 'vitest';
import { screen } from '../../framework/forms/test-binding';
import { getViewTranDetails } from '../activity/dispatch';
import { ownAccount } from '../payments/forms';
import '../cards';
import '../investments';
import '../payments';
import '../services';
import { answers, holds, logIn, says, shows } from '../test-bank';
import { EARH } from './transactions';

/**
 * The form holds this reference as INPUT_REFERENCE_NO, so the tests compare that field with
 * TXN_REF_NUM.
 */
const row = { PRODUCT: 'PAYMNT', SUB_PRODUCT: 'BKSIFT', ACTION: 'CRIFT', TXN_REF_NUM: 'T000001', INPUT_VER_NO: '1' };

// The second reply claims success but carries neither a DETAIL nor an error text, so a general
// message has to appear.
test.each([
  [{ success: 'false', ERR_MESS: 'It belongs to another company.' }, 'It belongs to another company.'],
  [{ success: 'true' }, 'The bank could not finish this'],
])('nobody changes a payment that the bank doesn’t show: %j', async (reply, message) => {
  await logIn();
  answers('GET_TXN', () => reply);
  EARH.executeHandler(row.PRODUCT, row.SUB_PRODUCT, row.ACTION, row);
  await says(message);
  // Checked after the message has come, so that a form opened along with it would be noticed.
  expect(screen.container).toBeUndefined();
});

test.each([undefined, ''])('a mended payment stays the same one, also where the bank says of its reference: %j', async (said) => {
  await logIn();
  // Starts from the test bank's usual reply; the two keys come after the spread and so replace its
  // values, even with undefined.
  answers('GET_TXN', ({ DETAIL, ...reply }) => ({
    ...reply,
    DETAIL: { ...(DETAIL as object), INPUT_REFERENCE_NO: said, INPUT_VER_NO: said },
  }));
  EARH.executeHandler(row.PRODUCT, row.SUB_PRODUCT, row.ACTION, row);
  await holds({ INPUT_REFERENCE_NO: row.TXN_REF_NUM, INPUT_VER_NO: row.INPUT_VER_NO });
});

test('the one-time password that a payment was signed with before isn’t there when it is mended and signed again', async () => {
  await logIn();
  answers('GET_TXN', ({ DETAIL, ...reply }) => ({ ...reply, DETAIL: { ...(DETAIL as object), PARAM2: '999999' } }));
  EARH.executeHandler(row.PRODUCT, row.SUB_PRODUCT, row.ACTION, row);
  // Proves that the old password did reach the form. Without this wait, the last check would also
  // pass if it had never been loaded.
  await holds({ PARAM2: '999999' });
  screen.press('SUBMIT');
  await shows('PRE_CONFIRM_WIN');
  expect(screen.field('PARAM2')?.value).toBeUndefined();
});

test('a payment that is mended from its details is the one that was read, whatever its form had sent before it had a reference', async () => {
  await logIn();
  // The empty TXN_REF_NUM competes with the row's T000001, which must still end up in the form.
  answers('GET_TXN', ({ DETAIL, ...reply }) => ({
    ...reply,
    DETAIL: { ...(DETAIL as object), TXN_REF_NUM: '' },
    TXN_HEADER_DATA: { TXN_HEADER_DATA: { OD_STATUS: 'RO' } },
  }));
  getViewTranDetails({}, row);
  await shows('TXN_ACT_SUMRY_CON_ID');
  screen.press('EDIT_TXN');
  await shows(ownAccount.container);
  await holds({ INPUT_REFERENCE_NO: row.TXN_REF_NUM });
});

// The first three cases share all their codes, so only the field in DETAIL can decide between
// their three forms.
test.each([
  ['INVST', 'INVSTMF', 'MFKING', { INPUT_DEBIT_ORG_ACC_NO: 'Operating account' }, 'FORM_INVST_MF'],
  ['INVST', 'INVSTMF', 'MFKING', { REDEEM: 'FULL_AMT' }, 'FORM_INVEST_MF_REDEEM'],
  ['INVST', 'INVSTMF', 'MFKING', { SWITCH: 'FULL_AMT' }, 'FORM_INVST_MF_SWITCH'],
  ['PAYMNT', 'CARDPAY', 'CRDPI', { CARD_PAY_TYPE: 'TCRDPAY' }, 'FORM_TP_CARD_PAYMENT'],
  ['PAYMNT', 'LOANPYM', 'CRLPT', { LOAN_PYMNT_DT: '04/01/2027' }, 'FORM_LOAN_ALI'],
  ['PAYMNT', 'UTILPAY', 'CRUTIL', { BILL_PAY_CATEGORY: 'BILLPAY' }, 'FORM_BILL_PAY'],
])(
  'where the bank doesn’t name the form of a transaction, approvers of %s %s %s with %j read it in the right one',
  async (PRODUCT, SUB_PRODUCT, ACTION, DETAIL, form) => {
    await logIn('KARIM');
    answers('GET_TXN', () => ({ DETAIL }));
    getViewTranDetails({}, { ...row, PRODUCT, SUB_PRODUCT, ACTION });
    await shows('TXN_ACT_SUMRY_CON_ID');
    expect(screen.form.formId).toBe(form);
  },
);

test('a transfer abroad opens in the only form that the bank describes for its kind', async () => {
  await logIn('KARIM');
  // Only the usual one has this field.
  answers('GET_FORM_METADATA', (reply) => (JSON.stringify(reply).includes('CORPORATE_DETAILS') ? { response: {} } : reply));
  // With the form that contains CORPORATE_DETAILS answered as empty, the opening has to settle on
  // the other one.
  getViewTranDetails({}, { ...row, SUB_PRODUCT: 'TELTRF', ACTION: 'CRTTT', TXN_REF_NUM: 'T000004' });
  await shows('TXN_ACT_SUMRY_CON_ID');
  expect(screen.form.formId).toBe('FORM_PAYMENT_CBFT');
});

import { expect, test } from 'vitest';
import { screen } from '../../framework/forms/test-binding';
import { getViewTranDetails } from '../activity/dispatch';
import { ownAccount } from '../payments/forms';
import '../payments';
import { answers, holds, logIn, says, shows } from '../test-bank';
import { EARH } from './transactions';

const row = { PRODUCT: 'PAYMNT', SUB_PRODUCT: 'BKSIFT', ACTION: 'CRIFT', TXN_REF_NUM: 'T000001', INPUT_VER_NO: '1' };

test.each([
  [{ success: 'false', ERR_MESS: 'It belongs to another company.' }, 'It belongs to another company.'],
  [{ success: 'true' }, 'The bank could not finish this'],
])('nobody changes a payment that the bank doesn’t show: %j', async (reply, message) => {
  await logIn();
  answers('GET_TXN', () => reply);
  EARH.executeHandler(row.PRODUCT, row.SUB_PRODUCT, row.ACTION, row);
  await says(message);
  expect(screen.container).toBeUndefined();
});

test.each([undefined, ''])('a mended payment stays the same one, also where the bank says of its reference: %j', async (said) => {
  await logIn();
  answers('GET_TXN', ({ DETAIL, ...reply }) => ({
    ...reply,
    DETAIL: { ...(DETAIL as object), INPUT_REFERENCE_NO: said, INPUT_VER_NO: said },
  }));
  EARH.executeHandler(row.PRODUCT, row.SUB_PRODUCT, row.ACTION, row);
  await holds({ INPUT_REFERENCE_NO: row.TXN_REF_NUM, INPUT_VER_NO: row.INPUT_VER_NO });
});

test('a payment that is mended from its details is the one that was read, whatever its form had sent before it had a reference', async () => {
  await logIn();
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

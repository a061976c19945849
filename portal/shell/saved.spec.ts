import { expect, test } from 'vitest';
import { screen } from '../../framework/forms/test-binding';
import '../payments';
import { answers, logIn, says } from '../test-bank';
import { EARH } from './transactions';

const row = { PRODUCT: 'PAYMNT', SUB_PRODUCT: 'BKSIFT', ACTION: 'CRIFT', TXN_REF_NUM: 'T000001', INPUT_VER_NO: '1' };

test.each([
  ['is lost', () => Promise.reject(new Error('The connection is gone.'))],
  ['is empty', () => null],
])('nobody changes a payment of which the bank’s answer %s', async (_, answer) => {
  await logIn();
  answers('GET_TXN', answer);
  EARH.executeHandler(row.PRODUCT, row.SUB_PRODUCT, row.ACTION, row);
  await says('The bank did not answer');
  expect(screen.container).toBeUndefined();
});

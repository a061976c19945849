import { expect, test } from 'vitest';
import { screen } from '../../framework/forms/test-binding';
import '../payments';
import { answers, logIn, says } from '../test-bank';
import { EARH } from './transactions';

const row = { PRODUCT: 'PAYMNT', SUB_PRODUCT: 'BKSIFT', ACTION: 'CRIFT', TXN_REF_NUM: 'T000001', INPUT_VER_NO: '1' };

test('nobody changes a payment that the bank refuses to show', async () => {
  await logIn();
  answers('GET_TXN', () => ({ success: 'false', ERR_MESS: 'It belongs to another company.' }));
  EARH.executeHandler(row.PRODUCT, row.SUB_PRODUCT, row.ACTION, row);
  await says('It belongs to another company.');
  expect(screen.container).toBeUndefined();
});

import { expect, test, vi } from 'vitest';
import { screen } from '../../framework/forms/test-binding';
import '../payments';
import { logIn, says } from '../test-bank';
import { EARH } from './transactions';

const row = { PRODUCT: 'PAYMNT', SUB_PRODUCT: 'BKSIFT', ACTION: 'CRIFT', TXN_REF_NUM: 'T000001', INPUT_VER_NO: '1' };

test.each([
  ['is lost', () => Promise.reject(new Error('The connection is gone.'))],
  ['is empty', () => Promise.resolve(Response.json(null))],
])('nobody changes a payment of which the bank’s answer %s', async (_, answer) => {
  await logIn();
  const bank = globalThis.fetch;
  vi.stubGlobal('fetch', (url: string, init: RequestInit = {}) =>
    new URLSearchParams(String(init.body)).get('INPUT_ACTION') === 'GET_TXN' ? answer() : bank(url, init),
  );
  EARH.executeHandler(row.PRODUCT, row.SUB_PRODUCT, row.ACTION, row);
  await says('The bank did not answer');
  expect(screen.container).toBeUndefined();
});

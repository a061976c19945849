import { expect, test, vi } from 'vitest';
import { screen } from '../../framework/forms/test-binding';
import { logIn } from '../test-bank';
import { sign, takeSignature, type Signature } from './signing';

test.each<[Signature, approves: boolean, complaints: number]>([
  [{ SIGNED_DATA: 'abc' }, true, 0],
  [{ CANCEL: 'Y' }, false, 0],
  [{}, false, 1],
])('the answer %o goes on with the approval: %s', async (signature, approves, complaints) => {
  await logIn('KARIM');
  const approveDelegate = vi.fn();
  const codes = {
    INPUT_PRODUCT: 'LQDY',
    PRODUCT_NAME: 'LQDY',
    INPUT_SUB_PRODUCT: 'SWPS',
    INPUT_FUNCTION_CODE: 'CRSTAM',
    PAGE_CODE_TYPE: 'STR',
  };
  const request = vi.spyOn(globalThis, 'fetch');
  sign({ ...codes, INPUT_REFERENCE_NO: 'L000001', INPUT_VER_NO: '1', approveDelegate }, 'Everything goes up');
  await takeSignature(signature);
  expect(approveDelegate).toHaveBeenCalledTimes(approves ? 1 : 0);
  expect(screen.dialogs).toHaveLength(complaints);
  // What isn't signed is free for others again.
  expect(request.mock.calls.some(([, init]) => String(init?.body).includes('CANCEL_TXN'))).toBe(!approves);
});

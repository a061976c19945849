import { expect, test, vi } from 'vitest';
import { systemPreferences } from '../../framework/core/preferences';
import { screen } from '../../framework/forms/test-binding';
import { logIn, says } from '../test-bank';
import { actOnSeveral } from './several';

const oneByOne = 'Please approve one transaction at a time.';

test.each([
  ['nothing', '', oneByOne],
  ['"false"', 'false', oneByOne],
  ['anything else', 'Y', undefined],
])('several are approved at once at a desk where the bank says so: it says %s', async (_, MULTI_AUTH_ENABLE_FLAG, refusal) => {
  await logIn('KARIM');
  systemPreferences.setSystemPreferences({ CHANNEL: '3', MULTI_AUTH_ENABLE_FLAG });
  const rows = ['T000001', 'T000002'].map((TXN_REF_NUM) => ({ TXN_REF_NUM, INPUT_VER_NO: '1', PRODUCT: 'PAYMNT' }));
  actOnSeveral({} as never, 'BTN_PENDAUTH_AUTHORIZE', rows);
  if (refusal) await says(refusal);
  else await vi.waitFor(() => expect(screen.container).toBeDefined(), 10_000);
});

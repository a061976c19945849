import { expect, test, vi } from 'vitest';
import { connection, logIn } from '../test-bank';
import { approve } from './approval';

test('an approval that is sent again after a lost answer is the same one, until the transaction is corrected', async () => {
  await logIn('KARIM');
  const request = vi.spyOn(globalThis, 'fetch');
  connection.lostAnswers = Infinity;
  for (const INPUT_VER_NO of ['1', '1', '3']) {
    await expect(approve({ ACTION: 'CRSTAM', KIND: 'Structure', INPUT_REFERENCE_NO: 'L000001', INPUT_VER_NO })).rejects.toThrow();
  }
  const [first, again, mended] = request.mock.calls
    .map(([, init]) => new URLSearchParams(String(init?.body)))
    .filter((sent) => sent.get('INPUT_ACTION') === 'STR_DSA_AUTH_TXN')
    .map((sent) => sent.get('REQUEST_ID'));
  expect([again, mended]).toEqual([first, expect.not.stringMatching(first!)]);
});

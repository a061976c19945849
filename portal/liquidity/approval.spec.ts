import { expect, test, vi } from 'vitest';
import { screen } from '../../framework/forms/test-binding';
import { answers, connection, logIn } from '../test-bank';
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

test.each([
  [[{ STATUS: 'success' }], 'Structure was approved.'],
  [{ STATUS: 'success' }, 'Structure was approved.'],
  [[], 'Structure was approved.'],
  [[{ STATUS: 'failure' }], undefined],
])('where the bank names no new status, an approval with the outcome %j is told as %s', async (AUTH_RESPONSE, said) => {
  await logIn('KARIM');
  answers('STR_DSA_AUTH_TXN', () => ({ AUTH_RESPONSE, PROCESS_DATE_TIME: '04/01/2027 10:00:00' }));
  const approved = approve({ ACTION: 'CRSTAM', KIND: 'Structure', INPUT_REFERENCE_NO: 'L000001', INPUT_VER_NO: '1' });
  if (!said) return expect(approved).rejects.toThrow('refused');
  await approved;
  expect(JSON.stringify(screen.dialogs.at(-1))).toContain(said);
});

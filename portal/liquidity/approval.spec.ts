/*
 * Plays an approver at a simulated bank who approves, rejects and deletes liquidity transactions.
 * `answers` sets what the bank replies to a named action, `screen` reads and works the windows and
 * questions, and a spy on `fetch` shows what was sent. A decision stays pending while a window or
 * question waits for the user, so those tests keep its promise, act on the screen and await it
 * afterwards.
 */
import { expect, test, vi } from 'vitest';
import { systemPreferences } from '../../framework/core/preferences';
import { screen } from '../../framework/forms/test-binding';
import { takeSignature } from '../activity/signing';
import { answers, connection, logIn, says, shows } from '../test-bank';
import { approve, reject, remove } from './approval';

test('an approval that is sent again after a lost answer is the same one, until the transaction is corrected', async () => {
  await logIn('KARIM');
  const request = vi.spyOn(globalThis, 'fetch');
  connection.lostAnswers = Infinity;
  // Version 1 gives the name 'L000001 1' twice, so both attempts must share a request id; version
  // 3 names another decision.
  for (const INPUT_VER_NO of ['1', '1', '3']) {
    await expect(approve({ ACTION: 'CRSTAM', KIND: 'Structure', INPUT_REFERENCE_NO: 'L000001', INPUT_VER_NO })).rejects.toThrow();
  }
  // Takes the first three approvals sent, which counts on one request per attempt: a repeat within
  // the first two would put version 1 in the place of `mended`.
  const [first, again, mended] = request.mock.calls
    .map(([, init]) => new URLSearchParams(String(init?.body)))
    .filter((sent) => sent.get('INPUT_ACTION') === 'STR_DSA_AUTH_TXN')
    .map((sent) => sent.get('REQUEST_ID'));
  expect([again, mended]).toEqual([first, expect.not.stringMatching(first!)]);
});

// A list and a bare object count alike. An empty list has no STATUS, which is then read as
// success, while the stated failure makes approve throw.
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

test.each(['LEGAL_AGREEMENT_DATA', 'STR_DSA_AUTH_TXN'])(
  'an approval on paper ends when the bank refuses %s: others can decide',
  async (refuses) => {
    await logIn('KARIM');
    vi.spyOn(systemPreferences, 'getChannel').mockReturnValue('3');
    const refusal = { success: 'false', ERR_MESS: ['Not now'] };
    // The first reply asks for an agreement on paper, the second refuses the signed approval. If
    // the agreement itself is refused, the second is never used.
    const toApproval = [{ LA_TYPE: 'NL', SIGN_TEXT: 'Everything goes up' }, refusal];
    answers('STR_DSA_AUTH_TXN', () => toApproval.shift());
    answers('LEGAL_AGREEMENT_DATA', () => (refuses === 'LEGAL_AGREEMENT_DATA' ? refusal : { LA_DATA: { LA_TEXT: 'Terms' } }));
    const request = vi.spyOn(globalThis, 'fetch');
    // Attached before the screen is touched, so that a rejection during the steps below already
    // has a handler.
    const ended = expect(
      approve({ ACTION: 'CRSTAM', KIND: 'Structure', INPUT_REFERENCE_NO: 'L000001', INPUT_VER_NO: '1' }),
    ).rejects.toThrow();
    await says('Print it now?');
    screen.answer('yesHandler');
    if (refuses !== 'LEGAL_AGREEMENT_DATA') {
      await shows('LEGAL_AGREEMENT_WINDOW');
      screen.press('CLOSE');
      await says('Is the agreement signed?');
      screen.answer('yesHandler');
      // Repeated until the queue is empty, which shows that the signature has led to the second
      // approval request.
      await vi.waitFor(() => takeSignature({ SIGNED_DATA: 'abc' }).then(() => expect(toApproval).toEqual([])));
    }
    await ended;
    // approve doesn't wait for the release, so that request may go out after the rejection.
    await vi.waitFor(() => expect(request.mock.calls.some(([, init]) => String(init?.body).includes('CANCEL_TXN'))).toBe(true));
  },
);

test('the bank gets a decision on a loan sweep under the codes by which it knows each step', async () => {
  await logIn('KARIM');
  const transaction = { ACTION: 'AMLOSR', KIND: 'Structure', INPUT_REFERENCE_NO: 'L000001', INPUT_VER_NO: '1' };
  for (const action of ['PRE_REJECT_TXN', 'REJECT_TXN', 'DELETE_DEL_TXN_SUMMARY']) answers(action, () => ({ success: 'true' }));
  const request = vi.spyOn(globalThis, 'fetch');
  const rejected = reject(transaction);
  await shows('STR_DETAIL_REJECT_REASON_WIN');
  screen.type({ TEXT_REJ_REASON: 'Too much' });
  screen.press('SUBMIT');
  await rejected;
  const deleted = remove(transaction);
  await says('Delete');
  screen.answer('yesHandler');
  await deleted;
  const sent = request.mock.calls.map(([, init]) => new URLSearchParams(String(init?.body)));
  // Holding and deleting go under CRSTAM, the rejection itself under AMLOSR. Other requests and
  // the order don't matter here.
  expect(sent.map((each) => [each.get('INPUT_ACTION'), each.get('INPUT_FUNCTION_CODE')])).toEqual(
    expect.arrayContaining([
      ['PRE_REJECT_TXN', 'CRSTAM'],
      ['REJECT_TXN', 'AMLOSR'],
      ['DELETE_DEL_TXN_SUMMARY', 'CRSTAM'],
    ]),
  );
});

test('the one-time password goes with what the bank names when it asks for one, also when it asks again', async () => {
  await logIn('KARIM');
  const demand = (REQ_REF_NO: string) => ({
    ...{ SEL_REF_NO: 'L000001-A', VERSION_NO: '2', FUNC_CODE: 'AMLOSR' },
    REAUTH_DATA: { REQ_REF_NO, DATE_TIME: `at ${REQ_REF_NO}` },
  });
  const toPassword = [demand('Q2'), { AUTH_RESPONSE: { STATUS: 'success' } }];
  answers('STR_DSA_AUTH_TXN', () => demand('Q1'));
  answers('MSG_REAUTH_TXN', () => toPassword.shift());
  const request = vi.spyOn(globalThis, 'fetch');
  const sent = () =>
    request.mock.calls
      .map(([, init]) => Object.fromEntries(new URLSearchParams(String(init?.body))))
      .filter(({ INPUT_ACTION }) => INPUT_ACTION === 'MSG_REAUTH_TXN');
  const approved = approve({ ACTION: 'CRSTAM', KIND: 'Structure', INPUT_REFERENCE_NO: 'L000001', INPUT_VER_NO: '1' });
  for (const REQ_REF_NO of ['Q1', 'Q2']) {
    // The first window closes only after the second password is answered, so the reference tells
    // which of the two forms is in front.
    await vi.waitFor(() => expect(screen.form.additionalConfig.demand.REAUTH_DATA.REQ_REF_NO).toBe(REQ_REF_NO));
    await shows('LQDY_SIGN_WINDOW');
    screen.type({ TXN_SIGN_OTP: `12${REQ_REF_NO}` });
    screen.press('CONFIRM');
    await vi.waitFor(() => expect(sent().at(-1)).toMatchObject({ OTP: `12${REQ_REF_NO}`, REQ_REF_NO, DATE_TIME: `at ${REQ_REF_NO}` }));
  }
  // The last approval's true goes back through both windows, each handing it to the promise that
  // waits for it.
  expect(await approved).toBe(true);
  const named = { INPUT_REFERENCE_NO: 'L000001-A', INPUT_VER_NO: '2', INPUT_FUNCTION_CODE: 'AMLOSR', PAGE_CODE_TYPE: 'STRC_AM' };
  expect(sent()).toEqual([expect.objectContaining(named), expect.objectContaining(named)]);
});

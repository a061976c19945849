/*
 * Checks what becomes of an approval when its signature is given, refused or given up. Some tests
 * call sign and then takeSignature, which plays the answer of the bank's page; others start from
 * sendConfirmed or from a row's handler and read the request bodies that reach fetch. The signing
 * module holds one current transaction for all its callers, so whatever a test leaves open can
 * reach into the next one.
 */
import { expect, test, vi } from 'vitest';
import { binding } from '../../framework/core/binding';
import { FormManager } from '../../framework/forms/manager';
import { screen } from '../../framework/forms/test-binding';
import { answers, logIn, says, shows } from '../test-bank';
import { multiselectconfirm } from './outcome';
import { processHandler } from './requests';
import { sendConfirmed } from './sending';
import { sign, takeSignature, type Signature } from './signing';

/**
 * The codes that release copies into its CANCEL_TXN request. Tests spread them, and replace the
 * reference where two transactions have to be told apart.
 */
const codes = {
  INPUT_PRODUCT: 'LQDY',
  PRODUCT_NAME: 'LQDY',
  INPUT_SUB_PRODUCT: 'SWPS',
  INPUT_FUNCTION_CODE: 'CRSTAM',
  PAGE_CODE_TYPE: 'STR',
  INPUT_REFERENCE_NO: 'L000001',
  INPUT_VER_NO: '1',
};

// The empty answer has neither SIGNED_DATA nor CANCEL, so it counts as a failed signing: one error
// dialog, then the same release as for a cancellation.
test.each<[Signature, approves: boolean, complaints: number]>([
  [{ SIGNED_DATA: 'abc' }, true, 0],
  [{ CANCEL: 'Y' }, false, 0],
  [{}, false, 1],
])('the signing page’s answer %o continues the approval: %s', async (signature, approves, complaints) => {
  await logIn('KARIM');
  const approveDelegate = vi.fn();
  const request = vi.spyOn(globalThis, 'fetch');
  sign({ ...codes, approveDelegate }, 'Everything goes up');
  // takeSignature awaits the delegate or the release, so the expectations below need no polling.
  await takeSignature(signature);
  expect(approveDelegate).toHaveBeenCalledTimes(approves ? 1 : 0);
  expect(screen.dialogs).toHaveLength(complaints);
  // Without a signature, others can decide on the transaction.
  expect(request.mock.calls.some(([, init]) => String(init?.body).includes('CANCEL_TXN'))).toBe(!approves);
});

test('signing a second transaction gives up the first one’s signature, and others can decide on that one', async () => {
  await logIn('KARIM');
  const [first, second] = [vi.fn(), vi.fn()];
  const request = vi.spyOn(globalThis, 'fetch');
  sign({ ...codes, approveDelegate: vi.fn(), givenUp: first }, 'Everything goes up');
  // sign cancels the current transaction first, and that runs synchronously up to the release:
  // L000001 is cleared and its givenUp called before L000002 becomes current. The signature below
  // therefore reaches the second delegate.
  sign({ ...codes, INPUT_REFERENCE_NO: 'L000002', approveDelegate: second }, 'Everything goes down');
  await takeSignature({ SIGNED_DATA: 'abc' });
  expect([first, second].map(({ mock }) => mock.calls.length)).toEqual([1, 1]);
  const released = () => request.mock.calls.map(([, init]) => new URLSearchParams(String(init?.body)).get('INPUT_REFERENCE_NO'));
  // sign doesn't await the release, hence the polling. L000002 must not appear, because a signed
  // transaction isn't released.
  await vi.waitFor(() => expect(released()).toEqual(['L000001']));
});

test('whoever gives up the signature for several transactions lets go of all of them', async () => {
  await logIn('KARIM');
  // A reply with a text in DSA_DATA_STRING is a request for a signature; textToSign would give an
  // empty string without it.
  answers('AUTH_TXN', () => ({ DSA_DATA_STRING: 'Both' }));
  const request = vi.spyOn(globalThis, 'fetch');
  const records = ['T000001', 'T000002'].map((TXN_REF_NUM) => ({ TXN_REF_NUM, INPUT_VER_NO: '1', ACTION: 'CRTTT' }));
  const formObj = new FormManager({ formId: 'CHOSEN' });
  // A phone can't open the bank's page: this gives up.
  await sendConfirmed({ button: { actionCode: 'AUTH_TXN', formObj } as never, records, reloadList() {} });
  const sent = () => request.mock.calls.map(([, init]) => Object.fromEntries(new URLSearchParams(String(init?.body))));
  // The approval comes first, then the release. Giving up resolves signed with undefined, so no
  // second approval with a signature may follow.
  await vi.waitFor(() => expect(sent()).toHaveLength(2));
  const [{ PAGE_CODE_TYPE, PRODUCT_NAME, INPUT_FUNCTION_CODE, SELECTED_RECORDS }, released] = sent();
  // Compared with the first request's own values: the release must carry the same codes and the
  // whole selection, not just one reference.
  expect(released).toMatchObject({ INPUT_ACTION: 'CANCEL_TXN', PAGE_CODE_TYPE, PRODUCT_NAME, INPUT_FUNCTION_CODE, SELECTED_RECORDS });
});

test('a page that the browser has blocked opens with the next press, and closing it gives up', async () => {
  await logIn('KARIM');
  // null means a blocked page and makes openPage ask the user. Later calls get a window that is
  // closed already.
  const openNewWindow = vi.fn().mockReturnValueOnce(null).mockReturnValue({ closed: true });
  Object.assign(binding(), { openNewWindow });
  const givenUp = vi.fn();
  sign({ ...codes, approveDelegate: vi.fn(), givenUp }, 'Everything goes up');
  await says('digital signature');
  screen.answer('yesHandler');
  // watch looks every 500 ms and needs to find the page closed twice running: the first round
  // notes it, the second gives up, so about 1000 ms pass. The timeout leaves room for that.
  await expect.poll(() => givenUp.mock.calls.length, { timeout: 3000 }).toBe(1);
  expect(openNewWindow).toHaveBeenCalledTimes(2);
});

test('a signature is sent to be checked even if the bank’s description of the button doesn’t say so', async () => {
  await logIn('KARIM');
  const request = vi.spyOn(globalThis, 'fetch');
  // AUTH_TYPE is in the form's data while the button below has no REQUEST_TYPE, so VALIDATE can't
  // have been copied from the button.
  const formObj = new FormManager({ formId: 'SIGNED', modelData: { AUTH_TYPE: 'S' } });
  const records = [{ TXN_REF_NUM: 'T000001', INPUT_VER_NO: '1' }];
  // Not awaited, since the test looks for the request while the sending is still under way.
  void sendConfirmed({ button: { actionCode: 'AUTH_TXN', formObj } as never, records, reloadList() {} });
  await vi.waitFor(() => expect(request.mock.calls.map(([, init]) => String(init?.body)).join()).toContain('REQUEST_TYPE=VALIDATE'));
  // Its outcome would open over the next test's window.
  await shows('CONTAINER_VYR_CONFIRM');
});

test('a rejection leaves with the signature that the bank wants beside its reason', async () => {
  await logIn('KARIM');
  const place = 'REJECT_REASON_CONFCON_ID';
  const ACTIONS = [{ ACTION_ID: 'SUBMIT', REQUEST_TYPE: 'CONFIRM', AUTH_TYPE: 'O', EVENT_PREPROCESSORS: { REAUTH: 'Y' } }];
  answers('GET_FORM_CONTAINER_METADATA', () => ({
    response: { value: { HEADER_FORM_CONTAINER_METADATA: { [place]: { CONTAINER_ID: place, ACTIONS } } } },
  }));
  new processHandler().rejecttranajax({}, { data: { TXN_REF_NUM: 'T000001', INPUT_VER_NO: '1' } });
  await shows(place);
  // Spied on once the window is shown, so that the request for its description isn't taken for the
  // rejection in calls[0].
  const request = vi.spyOn(globalThis, 'fetch');
  screen.type({ OD_REJECT_REASON: 'Too much', PARAM2: '123456' });
  screen.press('SUBMIT');
  await vi.waitFor(() => expect(request).toHaveBeenCalled());
  const sent = new URLSearchParams(String(request.mock.calls[0][1]?.body));
  expect(sent.get('REQUEST_TYPE')).toBe('VALIDATE');
  // AUTH_TYPE isn't typed by the user: its "O" is that of the described button. toEqual also fails
  // on any further field.
  expect(JSON.parse(sent.get('JSON_DATA')!)).toEqual({ OD_REJECT_REASON: 'Too much', AUTH_TYPE: 'O', PARAM2: '123456' });
});

/**
 * The reply around this still says success "true"; the refusal shows in REAUTH_STATUS alone.
 */
const unsigned = { REAUTH_TXN_DETAILS: { REAUTH_STATUS: 'FAILURE', SIGN_ATTEMPTS_LEFT: '2' } };
test.each([
  ['in a list', [unsigned]],
  ['by itself', unsigned],
])('an approval from a row is told as refused if the bank refuses its signature, which it answers %s', async (_how, RECORDS) => {
  await logIn('KARIM');
  answers('AUTH_TXN', () => ({ success: 'true', RECORDS }));
  await new processHandler().authTranAjaxRequest({}, { data: { TXN_REF_NUM: 'T000001', INPUT_VER_NO: '1' } });
  await says('could not be approved');
});

test('the last wrong code for several transactions isn’t told as if they were done', async () => {
  await logIn('KARIM');
  const MESSAGE = 'You have no attempts left.';
  const refused = {
    REAUTH_TXN_DETAILS: { REAUTH_STATUS: 'FAILURE', SIGN_ATTEMPTS_LEFT: '0' },
    TXN_HEADER_DATA: { TXN_HEADER_DATA: { MESSAGE } },
  };
  // Hands the reply straight to the outcome window, so no approval has to be sent first.
  multiselectconfirm.getConfirmationWindow({ success: 'true', RECORDS: [refused] });
  await says(MESSAGE);
});

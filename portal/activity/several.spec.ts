/*
 * Drives decisions on one or several transactions from the button to the outcome, against a
 * simulated bank whose replies a test can change, delay or lose. Each test logs in first, then
 * sets its faults and preferences, acts, and waits for a window or a message. The confirmation
 * window gets its rows by hand: raise calls the handlers of its list, read does so for given rows,
 * and choose first picks these from the user's own list. Buttons are pressed only after that,
 * because a decision is refused while rows are missing. The faults live on the shared connection
 * and the preferences in a shared object, so their place within a test matters.
 */
import { expect, test, vi } from 'vitest';
import { binding, useBinding } from '../../framework/core/binding';
import { systemPreferences } from '../../framework/core/preferences';
import { VMHR, VWEH } from '../../framework/core/registries';
import { workspaceMetadata } from '../../framework/core/workspaces';
import { VYRFORMCONTAINER } from '../../framework/forms/containers';
import { productService } from '../../framework/forms/product-services';
import { screen } from '../../framework/forms/test-binding';
import { VWEC } from '../../framework/views/multi-view';
import '../payments/batches/view';
import '../trade';
import { answers, connection, logIn, says, shows } from '../test-bank';
import { processHandler } from './requests';
import { actOnSeveral } from './several';
import './workflow';
import type { Phone } from '../../sandbox/portal/test-client';
import type { Row } from '../shell/form';

test.each([
  ['CONTAINER_VYR_CONFIRM', { lostAnswers: Infinity }],
  ['ACT_SUMRY_CONFCON_ID', { isStuck: true }],
  ['CONTAINER_BATCH_CONFIRM', { lostAnswers: Infinity }],
])('the outcome is told in %s even if the bank doesn’t answer for that window: %j', async (container, fault) => {
  await logIn();
  // The fault is set after the login, which would otherwise be hit by it as well.
  Object.assign(connection, fault);
  VYRFORMCONTAINER.getWindow(container);
  await shows(container);
});

// The counterpart of the test above: without the bank's answer this window must not open in a form
// of its own making, so a message is expected instead of a container.
test('a decision waits for the bank’s window, which may ask for a signature', async () => {
  await logIn();
  connection.lostAnswers = Infinity;
  VYRFORMCONTAINER.getWindow('ASW_PRECON_RELEASE');
  await says('could not do this now');
});

/**
 * Two rows that pass the rules for choosing together: both say 'Y' and neither names a country.
 * Their references differ, since actOnSeveral merges rows with the same one.
 */
const payments = ['T000001', 'T000002'].map((TXN_REF_NUM) => ({
  TXN_REF_NUM,
  INPUT_VER_NO: '1',
  PRODUCT: 'PAYMNT',
  ENABLE_MULTI_SELECT: 'Y',
}));
const oneByOne = 'Please approve one transaction at a time.';

// Only '' and 'false' forbid it, and only at a desk. With 'Y' there is no refusal, so the test
// waits for a window to open instead.
test.each([
  ['nothing', '', oneByOne],
  ['"false"', 'false', oneByOne],
  ['anything else', 'Y', undefined],
])(
  'at a desk, several transactions can be approved at once if the bank’s setting allows it: it is %s',
  async (_, MULTI_AUTH_ENABLE_FLAG, refusal) => {
    await logIn('KARIM');
    systemPreferences.setSystemPreferences({ CHANNEL: '3', MULTI_AUTH_ENABLE_FLAG });
    actOnSeveral({}, 'BTN_PENDAUTH_AUTHORIZE', payments);
    if (refusal) await says(refusal);
    else await vi.waitFor(() => expect(screen.container).toBeDefined(), 10_000);
  },
);

// Approving needs INVST in each row here, so PAYMNT is refused. Deleting isn't among the decisions
// that have this rule and goes straight to its confirmation window.
test.each([
  ['approve', 'BTN_PENDAUTH_AUTHORIZE', 'PAYMNT', 'Only investments can be approved together'],
  ['approve', 'BTN_PENDAUTH_AUTHORIZE', 'INVST', undefined],
  ['delete', 'BTN_ACTIVITY_DELETE', 'PAYMNT', undefined],
])(
  'where the list says of no row whether it can be chosen with others, people can act on several: %s, %s, %s',
  async (_, button, PRODUCT, refusal) => {
    await logIn('SAMI');
    // The setting must allow several approvals, because it is checked before the products.
    // Otherwise the first two cases would both end with the message about one at a time.
    systemPreferences.setSystemPreferences({ CHANNEL: '3', MULTI_AUTH_ENABLE_FLAG: 'Y' });
    // The undefined replaces the 'Y' of the payments. A single row with a value would bring back
    // the usual rules for choosing together.
    const rows = payments.map((row) => ({ ...row, PRODUCT, ENABLE_MULTI_SELECT: undefined }));
    actOnSeveral({ widgetId: 'WGT_ACTIVITY_LIST' }, button, rows);
    if (refusal) await says(refusal);
    else await vi.waitFor(() => expect(screen.container).toBeDefined(), 10_000);
  },
);

test('transactions of different countries aren’t decided together, also when all were chosen at once', async () => {
  await logIn('KARIM');
  // The rows are checked as if chosen one after the other: DE alone and DE, DE pass, then AE
  // differs from the DE before it and is refused.
  const rows = ['DE', 'DE', 'AE'].map((COUNTRY_NAME, at) => ({ TXN_REF_NUM: `T00000${at}`, COUNTRY_NAME, ENABLE_MULTI_SELECT: 'Y' }));
  actOnSeveral({}, 'BTN_PENDAUTH_AUTHORIZE', rows);
  await says('Transactions of different countries can’t be handled together.');
});

test('a payment that was chosen again after somebody had changed it is decided on once, as it is now', async () => {
  await logIn('KARIM');
  const changed = { ...payments[0], INPUT_VER_NO: '2' };
  actOnSeveral({}, 'BTN_PENDAUTH_REJECT', [...payments, changed]);
  // Three rows with two references become two records. The changed payment keeps the place of its
  // first choice but has the values of its last, version '2'. The lengths of the arrays must match
  // too, so a third record would fail.
  await vi.waitFor(() => expect(screen.form?.additionalConfig).toMatchObject([{ data: changed }, { data: payments[1] }]), 10_000);
});

/**
 * Looks up the handler at each call and runs it directly, in place of the list. The window must be
 * open by then, so that its handlers are registered.
 */
const raise = (event: string, ...args: unknown[]) =>
  (VWEH.getHandler('WGT_ASW_MULTI_PRECON', event) as (...args: unknown[]) => void)(...args);

// One of two chosen rows arrives in both cases. A total of '2' means that another is still to
// come, so no name is given. A total of '1' means that the bank has sent everything, and T000002
// is named as missing.
test.each([
  ['aren’t loaded yet', '2', ''],
  ['the bank doesn’t send, and the user is told which', '1', '<br/>T000002'],
])('there is no decision on transactions that %s', async (_, TOTAL_COUNT, names) => {
  await logIn('KARIM');
  systemPreferences.setSystemPreferences({ CHANNEL: '5' });
  actOnSeveral({}, 'BTN_PENDAUTH_AUTHORIZE', payments);
  await shows('ASW_PRECON_AUTHORIZE');
  // The reply brings the total and the load brings the rows, in this order. Both hold T000001
  // only.
  raise(VWEC.REPLY, { response: { value: { ALL_RECORDS: payments.slice(0, 1), TOTAL_COUNT } } }, 0);
  raise(VWEC.LOAD, payments.slice(0, 1));
  // The buttons wait until the user can have read the list.
  await vi.waitFor(() => expect(screen.form.failed).toBe(false));
  screen.press('AUTHORIZE');
  await says(`Please read all of them first. Some are not shown yet.${names}`);
});

/** Presses a button for chosen transactions, and reads them in the window that opens. */
async function read(rows: Row[], button: string, container: string): Promise<void> {
  actOnSeveral({}, button, rows);
  await shows(container);
  // The total equals the number of rows, so that the window counts as completely read and its
  // buttons can decide.
  raise(VWEC.REPLY, { response: { value: { ALL_RECORDS: rows, TOTAL_COUNT: String(rows.length) } } }, 0);
  raise(VWEC.LOAD, rows);
  await vi.waitFor(() => expect(screen.form.failed).toBe(false));
}
/** The same for these of the user's transactions. */
async function choose(phone: Phone, functions: string[], button: string, container: string): Promise<Row[]> {
  const { response } = await phone.ask('INIT_DATA_ACTION', { WIDGET_ID: 'WGT_ACTIVITY_LIST' });
  const listed: Row[] = response.value.ALL_RECORDS;
  // Each entry is an action and a status, such as 'CRIFT RA', and the first listed transaction
  // that has both is taken. The rows keep the order of the entries, which tests rely on when they
  // take them apart.
  const rows = functions.map((each) => listed.find(({ ACTION, STATUS }) => each === `${ACTION} ${STATUS}`)!);
  await read(rows, button, container);
  return rows;
}

/** Requests of this kind wait until the answer is called. */
function hold(kind: RegExp): () => Promise<void> {
  // Keeps whatever fetch is in place, so the simulated bank still answers once the wait is over.
  const answer = globalThis.fetch;
  let arrive = () => {};
  // The function given to a promise runs at once, so arrive already releases the wait when the
  // stub is first used.
  const late = new Promise<void>((arrived) => (arrive = arrived));
  vi.stubGlobal('fetch', async (url: string, init: RequestInit = {}) => {
    // Only requests whose body matches are delayed. After the release the promise stays resolved,
    // so later ones pass without waiting.
    if (kind.test(String(init.body))) await late;
    return answer(url, init);
  });
  const pause = (time = 0) => new Promise((done) => setTimeout(done, time));
  // The first pause lets a request that has just been begun reach the stub. The 300 ms after the
  // release give a late answer time to open a window, without which checking that none opened
  // would prove nothing.
  return async () => {
    await pause();
    arrive();
    await pause(300);
  };
}

test('of two decisions that are begun on a slow line, only the last one opens its window', async () => {
  await logIn('KARIM');
  systemPreferences.setSystemPreferences({ CHANNEL: '5' });
  // Matches only the cut-off check for the first payment, so the second one overtakes it.
  const arrive = hold(/CHECK_CUTOFF.*T000001/);
  // Neither call is awaited, so the second decision begins while the first is still held.
  for (const payment of payments) actOnSeveral({}, 'BTN_PENDAUTH_AUTHORIZE', [payment]);
  await shows('ASW_PRECON_AUTHORIZE');
  const asked = screen.container;
  await arrive();
  // Compares the container itself, not its name: the late first decision would open a window with
  // the same name.
  expect(screen.container).toBe(asked);
});

test('payments can be approved after the cut-off time also at a bank that calls that an error', async () => {
  await logIn('KARIM');
  // The reply is both a failure and a breach of the cut-off time. The breach must win, so that the
  // user is asked and can go on with okHandler.
  answers('CHECK_CUTOFF', () => ({ success: 'false', CCY_CUTOFF_BREACH: 'Y' }));
  systemPreferences.setSystemPreferences({ CHANNEL: '5' });
  actOnSeveral({}, 'BTN_PENDAUTH_AUTHORIZE', payments);
  await says('too late today');
  screen.answer('okHandler');
  await shows('ASW_PRECON_AUTHORIZE');
});

test('a bank that only answers where something is late lets people approve', async () => {
  await logIn('KARIM');
  // An empty answer counts as nothing being late, and the window opens without a question.
  answers('CHECK_CUTOFF', () => null);
  actOnSeveral({}, 'BTN_PENDAUTH_AUTHORIZE', payments);
  await shows('ASW_PRECON_AUTHORIZE');
});

test('a bank’s own windows have its lists of the chosen transactions, whatever their names, and tell the outcome at a desk', async () => {
  const phone = await logIn('KARIM');
  // The list has a name that the portal doesn't know, so the window has to find it by its type.
  const children = [{ itemId: 'LIST_OF_THE_BANK', itemType: 'WIDGETPANEL' }];
  answers('GET_FORM_METADATA', () => ({ response: { value: { HEADER_FORM_METADATA: { children } } } }));
  useBinding({ ...binding(), code: 'ext' });
  const [{ TXN_REF_NUM }] = await choose(phone, ['CRIFT RA'], 'BTN_PENDAUTH_AUTHORIZE', 'ASW_PRECON_AUTHORIZE');
  // Reads screen.form at each call, so the same function asks the confirmation window first and
  // the outcome window later.
  const asked = () => screen.form.handlerEvent('vyrbeforeload', screen.form.formId, {});
  // The parameter is JSON text and is compared as such, so its key and form must match exactly.
  const chosen = { SELECTED_TRANSACTIONS: JSON.stringify({ REFNOS: [TXN_REF_NUM] }) };
  expect(asked()).toMatchObject(chosen);
  screen.press('AUTHORIZE');
  await shows('ACT_SUMRY_CONFCON_ID');
  expect(asked()).toMatchObject(chosen);
  expect(screen.field('OUTCOMES')).toBeDefined();
});

test('a decision from a push message replaces another one that is open', async () => {
  await logIn('KARIM');
  systemPreferences.setSystemPreferences({ CHANNEL: '5' });
  for (const payment of payments) {
    actOnSeveral({}, 'BTN_PENDAUTH_AUTHORIZE', [payment]);
    await vi.waitFor(() => expect(screen.form.additionalConfig).toMatchObject([{ data: payment }]), 10_000);
  }
  // Closing once must leave nothing open. If the second decision had been put on top of the first,
  // the first would show again here.
  screen.container!.close();
  expect(screen.container?.itemId).toBeUndefined();
});

test('after going back from a rejection, its reason isn’t asked for later', async () => {
  const phone = await logIn('KARIM');
  await choose(phone, ['CRIFT RA'], 'BTN_PENDAUTH_REJECT', 'ASW_PRECON_REJECT');
  // Held only from here on, when the confirmation window is already open. The rejection then waits
  // for its reason while the user closes the window.
  const arrive = hold(/GET_EVENT_DTLS/);
  screen.press('REJECT');
  screen.container!.close();
  await arrive();
  expect(screen.container?.itemId).toBeUndefined();
});

test('a file can be verified together with a payment that was chosen before it', async () => {
  const phone = await logIn('KARIM');
  // The payment comes first on purpose. The codes for verifying must be taken from the first row
  // that can be verified, not simply from the first row.
  const [, file] = await choose(phone, ['CRIFT RA', 'INVFILE RV'], 'BTN_ACTIVITY_VERIFY', 'ASW_PRECON_VERIFY');
  screen.press('VERIFY');
  await shows('ACTIVITY_OUTCOMES');
  // The history is asked from the bank itself, which shows that the file was really verified and
  // not just reported so.
  const { VIEWHISTORY_DETAILS: deeds } = await phone.ask('VIEW_HISTORY', { INPUT_REF_NO: file.TXN_REF_NUM });
  expect(deeds[0].ACTION_DESC).toBe('Check');
});

test('one transaction can be decided on at a bank that answers a list of one as a single record', async () => {
  const phone = await logIn('KARIM');
  const [row] = await choose(phone, ['CRIFT RA'], 'BTN_PENDAUTH_AUTHORIZE', 'ASW_PRECON_AUTHORIZE');
  // ALL_RECORDS is a single object here instead of an array, and so is RECORDS in the answer to
  // the decision below. Both must be read as a list of one.
  raise(VWEC.REPLY, { response: { value: { ALL_RECORDS: row, TOTAL_COUNT: '1' } } }, 0);
  answers('AUTH_TXN', ({ RECORDS, ...reply }) => ({ ...reply, RECORDS: (RECORDS as Row[])[0] }));
  screen.press('AUTHORIZE');
  await shows('CONTAINER_VYR_CONFIRM');
});

test('the outcomes of several transactions name each as the confirmation window showed it, not as the list did', async () => {
  const phone = await logIn('KARIM');
  const rows = await choose(phone, ['CRIFT RA', 'CRRNTS RA'], 'BTN_PENDAUTH_AUTHORIZE', 'ASW_PRECON_AUTHORIZE');
  // A second load replaces the rows that choose has loaded. The outcomes must take name and amount
  // from it, with '6250.00' shown as '6,250.00 EUR'.
  raise(
    VWEC.LOAD,
    rows.map((row) => ({ ...row, TXN_TO: 'Mended', TXN_AMOUNT: '6250.00', TXN_CCY: 'EUR' })),
  );
  screen.press('AUTHORIZE');
  await shows('ACTIVITY_OUTCOMES');
  expect(screen.form.additionalConfig.RECORDS.map((each: Row) => each.TXN_HEADER_DATA.TXN_HEADER_DATA.name)).toEqual([
    'Mended · 6,250.00 EUR',
    'Mended · 6,250.00 EUR',
  ]);
});

// Records without a code, or no records at all, count as deleted. Only the one with
// ERR_CONCR_ACCESS is told as kept, and the other beside it is still told as deleted.
test.each([
  ['only names them', { RECORDS: [{}, {}] }, ['Deleted', 'Deleted']],
  ['says no more than yes', { success: 'true' }, ['Deleted', 'Deleted']],
  ['names what it has kept', { RECORDS: [{ ERR_CODE: 'ERR_CONCR_ACCESS' }, {}] }, [expect.stringContaining('being processed'), 'Deleted']],
])('deleted transactions are told as such where the bank %s', async (_, reply, outcomes) => {
  await logIn();
  answers('DEL_TXN', () => reply);
  await read(payments, 'BTN_ACTIVITY_DELETE', 'ASW_PRECON_DELETE');
  screen.press('DELETE');
  await shows('ACTIVITY_OUTCOMES');
  expect(screen.form.additionalConfig.RECORDS.map((each: Row) => each.TXN_HEADER_DATA.TXN_HEADER_DATA.MESSAGE)).toEqual(outcomes);
});

test('a transaction that was deleted by itself is told as such where the bank names only what it has kept', async () => {
  await logIn();
  answers('DEL_TXN', () => ({ RECORDS: [{}] }));
  // This way of deleting doesn't go through actOnSeveral or its window, so it needs a check of its
  // own. The message names the transaction by ACTION_DISPVAL.
  new processHandler().deleteAjaxcall({}, { data: { ...payments[0], ACTION_DISPVAL: 'Transfer' } });
  await says('Transfer was deleted');
});

test('after a release without an answer, the user can open the list of what is still to be released', async () => {
  const phone = await logIn('KARIM');
  const openWorkspace = vi.fn();
  Object.assign(binding(), { openWorkspace });
  await choose(phone, ['CRRNTS AO'], 'BTN_READYREL_RELEASE', 'ASW_PRECON_RELEASE');
  screen.type({ PARAM2: '123456' });
  // Set just before the button is pressed, so that the release is the request whose answer is
  // lost, not one that opened the window.
  connection.lostAnswers = 1;
  screen.press('RELEASE');
  await says('Look now whether it is listed?');
  screen.answer('yesHandler');
  await vi.waitFor(() => expect(openWorkspace).toHaveBeenCalledOnce());
  const [workspace, layout] = openWorkspace.mock.calls[0];
  // The workspace and layout are checked by what they contain: the list of what is to be released
  // must be found in them.
  expect(workspaceMetadata.getAppByLayoutId(workspace, layout, 'WGT_ACTSUM_READYREL')).toBeDefined();
});

test('after a lost answer about an entry of the trade libraries, the user stays with its list', async () => {
  await logIn('KARIM');
  const openWorkspace = vi.fn();
  Object.assign(binding(), { openWorkspace });
  workspaceMetadata.setCurrentWorkspaceId('TRADE');
  // The handler exists because the trade module is imported above for its side effects.
  VMHR.executeHandler('authorizeBank', { menuId: 'authorizeBank', record: { data: { BANK_ID: 'BK01' } } });
  await shows('CONTAINER_BANK_AUTH');
  connection.lostAnswers = 1;
  screen.press('APPROVE');
  await says('Look now whether it is listed?');
  screen.answer('yesHandler');
  // Until openWorkspace is called, the flattened calls are empty and the value is undefined, so
  // the wait tries again.
  await vi.waitFor(() => expect(openWorkspace.mock.calls.flat()[0]).toBe('TRADE'));
});

// The list follows from action, subProduct and function together. SAVE_TEMP leads to WGT_TEMPLATE
// for BKSIFT with CRIFT, but to WGT_ORDER_TEMPLATES for PYINPO with CRPOS.
test.each([
  ['a file of payments', 'SAVE_TXN', 'BULKPAY', 'BULKUP', 'WGT_FILE_UPLOAD_LIST'],
  ['a file of bills', 'SAVE_TXN', 'BULKPAY', 'SDUP', 'WGT_FILE_UPLOAD_LIST'],
  ['a file of salaries', 'SAVE_TXN', 'SALPAY', 'BULKUP', 'WGT_FILE_UPLOAD_LIST'],
  ['payments to be sent later', 'SAVE_TXN', 'FILEIMP', 'INIT', 'WGT_IMP_FILE_CARDPAY'],
  ['a file of cheques', 'SAVE_TXN', 'POSPAY', 'BULKUP', 'WGT_POSPAY_FILES'],
  ['a draft', 'DRAFT_TXN', 'BKSIFT', 'CRIFT', 'WGT_ACTSUM_SAVEDRAFT'],
  ['a template', 'SAVE_TEMP', 'BKSIFT', 'CRIFT', 'WGT_TEMPLATE'],
  ['a template of an order', 'SAVE_TEMP', 'PYINPO', 'CRPOS', 'WGT_ORDER_TEMPLATES'],
])('after a lost answer about %s, the user can open the list that has it', async (_, action, subProduct, code, list) => {
  await logIn();
  const openWorkspace = vi.fn();
  Object.assign(binding(), { openWorkspace });
  // Calls the service directly, since only the choice of the list matters here and no request has
  // to be lost.
  productService('tellUnanswered')({ action, product: 'PAYMNT', subProduct, function: code });
  await says('Look now whether it is listed?');
  screen.answer('yesHandler');
  await vi.waitFor(() => expect(openWorkspace).toHaveBeenCalledOnce());
  const [workspace, layout] = openWorkspace.mock.calls[0];
  expect(workspaceMetadata.getAppByLayoutId(workspace, layout, list)).toBeDefined();
});

test.each([
  ['cheques to print', { REFERENCE_NO: 'T000001', OD_VERSION_NO: '1' }],
  ['services', { REQ_REF_NO: 'T000001', OD_VER_NO: '1' }],
])('who has approved shows from the list of %s, too, which has its own names', async (_list, row) => {
  await logIn();
  // The spy only records the requests and lets them through, so the window still gets its answer.
  const request = vi.spyOn(globalThis, 'fetch');
  new processHandler().viewWorkflow(row);
  await shows('APPROVER_DETAILS_WINDOW');
  // Whatever the columns of the row are called, the request must carry the usual two names, next
  // to each other and in this order.
  expect(request.mock.calls.map(([, init]) => String(init?.body)).join()).toContain('INPUT_REF_NO=T000001&INPUT_VER_NO=1');
});

/*
 * Tests whether a press repeats the request before, under the same REQUEST_ID, or sends a further
 * one, and how the bank's replies are told. Requests and dialogs are replaced: a request lands in
 * sent, where the test answers it through success or failure, and a question lands in questions,
 * where press calls one of its handlers. sent keeps growing over the tests, so they take its last
 * entry. localStorage is replaced, too, and emptied before each test.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { readingTime } from '../../platform/reading-time';
import type { DialogConfig, Params } from '../binding';
import { noteTold } from '../core/told';
import { intentionOf, type Intention } from './intention';
import { jsonData, saysMore, submitOnce } from './submission';
import { noteListed } from './unanswered';

interface Sent {
  params: Params;
  success(reply: object | null): void;
  failure(reply: object): void;
}
/**
 * vi.mock is lifted above the imports, so what its factories use has to be made in vi.hoisted.
 */
const sent = vi.hoisted((): Sent[] => []);
const questions = vi.hoisted((): DialogConfig[] => []);
vi.mock('../core/request', () => ({ ajax: (request: Sent) => void sent.push(request) }));
vi.mock('../core/dialog', () => ({
  Dialog: class {
    constructor(private readonly config: DialogConfig) {}
    show = () => void questions.push(this.config);
    close = () => void questions.pop();
  },
}));

const stored = new Map<string, string>();
vi.stubGlobal('localStorage', { getItem: (name: string) => stored.get(name) ?? null, setItem: stored.set.bind(stored) });
beforeEach(() => {
  stored.clear();
  readingTime.least = 0;
});
// Fails a test that leaves a question open, whether nobody expected it or its handler didn't close
// it.
afterEach(() => expect(questions).toEqual([]));

/**
 * Yes means a further transaction, No the same one once more.
 */
const [further, same] = ['yesHandler', 'noHandler'] as const;

/** An open form, in whichever window: what people type, and what the bank puts beside it. */
class Form {
  intention?: Intention;
  private readonly data: Record<string, unknown>;

  constructor(amount = '321.45') {
    this.data = { amount, balance: '900', payees: [{ name: 'Harbour Foods' }] };
  }
  getModelData = () => this.data;
  type(amount: string): this {
    this.data.amount = amount;
    this.intention?.changed.add('amount');
    return this;
  }
  /**
   * Not noted as changed: the balance comes from the bank, and another one must not make this a
   * different request.
   */
  hears(balance: string): this {
    this.data.balance = balance;
    return this;
  }
  /**
   * No change is noted here, yet a question is expected, so the payees themselves have to be
   * compared.
   */
  addPayee(name: string): this {
    this.data.payees = [{ name: 'Harbour Foods' }, { name }];
    return this;
  }

  /** What goes out, once a question has its answer. */
  async press(answer?: typeof same | typeof further | 'closeHandler'): Promise<Sent | undefined> {
    const params = { INPUT_ACTION: 'SAVE_TXN', ...jsonData(this.data) };
    // Not awaited yet: where a question is asked, the promise settles only after its answer, which
    // is given next.
    const asking = intentionOf(this, params);
    // Until the question opens, at(-1) is undefined and the call throws, which makes waitFor try
    // again.
    if (answer) await vi.waitFor(() => questions.at(-1)![answer]!());
    const intention = await asking;
    // Closing the question gives no intention: nothing is sent, and press returns undefined.
    if (intention) submitOnce({ params, intention, tells: saysMore, answered() {}, lost() {} });
    return intention && sent.at(-1);
  }
}
const idOf = (request?: Sent) => request?.params.REQUEST_ID;
const noAnswer = { responseText: '<html>' };
const done = { success: 'true', SUBMIT_SUCCESS: 'Y' };
/** Whatever tells the outcome has opened, and stood there for a moment. */
const told = (): Promise<void> => {
  noteTold();
  return new Promise((read) => setTimeout(read, 5));
};

// The last value of a row is true for the ID of the first request, false for a new ID and
// undefined where nothing is sent. Where press gets no answer, no question may come up either.
test.each<[string, (form: Form) => Promise<Sent | undefined>, boolean | undefined]>([
  ['press again', (form) => form.press(), true],
  ['press again, beside another balance', (form) => form.hears('578.55').press(), true],
  ['change the amount, and back', (form) => form.type('1').type('321.45').press(), true],
  ['correct the amount', (form) => form.type('1').press(same), true],
  ['change the amount for a further one', (form) => form.type('1').press(further), false],
  ['change the amount, and think better of it', (form) => form.type('1').press('closeHandler'), undefined],
  ['add a payee for a further one', (form) => form.addPayee('Gulf Freight').press(further), false],
  ['open the form anew for the same one', () => new Form().press(same), true],
  ['open it anew for the same one, and mistype the amount', () => new Form('3214.5').press(same), true],
  ['open it anew for a further one', () => new Form().press(further), false],
  ['open it anew, and leave the question', () => new Form().press('closeHandler'), undefined],
  ['log in as somebody else', () => (stored.set('user', 'KARIM'), new Form().press()), false],
  [
    'come back on another day',
    () => (vi.useFakeTimers({ now: Date.now() + 25 * 60 * 60_000 }), new Form().press().finally(vi.useRealTimers)),
    false,
  ],
])('after a lost answer people %s', async (_, go, isSame) => {
  const form = new Form();
  const first = await form.press();
  first!.failure(noAnswer);
  // What is remembered must not give away the amount, the payee or the name of a field.
  expect([...stored.values()].join()).not.toMatch(/321\.45|amount|Harbour/);
  const next = await go(form);
  expect(next && idOf(next) === idOf(first)).toBe(isSame);
});

// With an open outcome, the new form has to ask, and "same" brings the first ID back. Otherwise it
// goes out unasked under a new ID. A bare success of 'true' settles nothing, while 'false' does.
test.each([
  [null, true],
  [{}, true],
  [{ success: 'true' }, true],
  [{ success: 'true', RECORDS: [null] }, true],
  [done, false],
  [{ success: 'false' }, false],
])('%j leaves the outcome open: %s', async (reply, isOpen) => {
  const first = await new Form().press();
  first!.success(reply);
  await told();
  expect(idOf(await new Form().press(isOpen ? same : undefined)) === idOf(first)).toBe(isOpen);
});

test('what the bank has done is over when its user could read that, not when the answer came', async () => {
  const first = await new Form().press();
  // Answered but not yet told, so the next form still asks.
  first!.success(done);
  expect(idOf(await new Form().press(same))).toBe(idOf(first));
  // Now the answer stands in a window behind another.
  const page = Object.assign(new EventTarget(), { hidden: true });
  // While the page is hidden, an outcome doesn't count as read: the form after it has to ask
  // again.
  vi.stubGlobal('document', page);
  sent.at(-1)!.success(done);
  await told();
  expect(await new Form().press('closeHandler')).toBeUndefined();
  page.hidden = false;
  page.dispatchEvent(new Event('visibilitychange'));
  await told();
  expect(idOf(await new Form().press())).not.toBe(idOf(first));
});

test('a press that was meant for the button before is no answer', async () => {
  const first = await new Form().press();
  first!.failure(noAnswer);
  // With an infinite reading time no press on the dialog counts, so the question stays open and
  // nothing is sent until this is back to 0.
  readingTime.least = Infinity;
  const next = new Form().press(same);
  await vi.waitFor(() => expect(questions).toHaveLength(1));
  expect(sent.at(-1)).toBe(first);
  readingTime.least = 0;
  questions[0][further]!();
  expect(idOf(await next)).not.toBe(idOf(first));
});

test('a user who has sent a further one is not asked again once a list shows the earlier', async () => {
  const first = await new Form().press();
  first!.failure(noAnswer);
  const listed = [{ OD_REQUEST_ID: idOf(first) }];
  // Nobody may have read it.
  noteListed(listed);
  // The first list names another request, so the second press must be asked again. The second list
  // names the earlier request, and after it nobody is asked.
  for (const others of [[{}, { OD_REQUEST_ID: 'other' }], listed]) {
    (await new Form().press(further))!.success(done);
    await told();
    noteListed(others);
  }
  expect(idOf(await new Form().press())).not.toBe(idOf(first));
});

test('a wrong password or an ended session says nothing about the attempt before', async () => {
  const form = new Form();
  const first = await form.press();
  first!.failure(noAnswer);
  // These replies refuse a repeat. The first request, whose answer was lost, may still have been
  // carried out, so its ID has to stay.
  (await form.press())!.failure({ responseText: '{"success":"false"}' });
  (await form.press())!.success({ success: 'true', RECORDS: [{ REAUTH_TXN_DETAILS: { REAUTH_STATUS: 'FAILURE' } }] });
  (await form.press())!.success({ success: 'true', RECORDS: [{ ERR_CODE: 'LIMIT' }] });
  await told();
  expect(idOf(await form.press())).toBe(idOf(first));
  expect(idOf(await new Form().press(same))).toBe(idOf(first));
});

test.each([
  ['after', 0],
  ['before', 1],
])('what the user has called the same in one window stays so %s the other window has its answer', async (_, order) => {
  const first = await new Form().press();
  const other = new Form();
  const second = await other.press(same);
  // Both requests carry the same ID. The other window keeps it in either order, although the first
  // has heard of success.
  const ends = [() => second!.failure(noAnswer), () => first!.success(done)];
  for (const end of order ? ends.reverse() : ends) end();
  expect(idOf(await other.press())).toBe(idOf(first));
  sent.at(-1)!.failure(noAnswer);
  expect(idOf(await new Form().press(same))).toBe(idOf(first));
});

test('a decision names its transaction: the user is not asked, and a new signature makes it no other one', () => {
  const decide = (about: string, PARAM2: string) => {
    // The decision is known by its about, so PARAM2 may go from 1 to 2 under the same ID. Success
    // for T2 leaves T1 open; T1's own success ends it at once, without told().
    submitOnce({ params: { INPUT_ACTION: 'AUTH_TXN', ...jsonData({ PARAM2 }) }, about, answered() {}, lost() {} });
    return sent.at(-1)!;
  };
  const first = decide('T1 v1', '1');
  first.failure(noAnswer);
  decide('T2 v1', '1').success({ success: 'true' });
  const again = decide('T1 v1', '2');
  expect(idOf(again)).toBe(idOf(first));
  again.success({ success: 'true' });
  expect(idOf(decide('T1 v1', '2'))).not.toBe(idOf(first));
});

test('a setting that was changed since is set anew', () => {
  const set = (LANGUAGE: string) => {
    // With neither about nor an intention, the parameters tell what is the same. Once 'ar' has
    // gone through, 'en' is a new request and no repeat of the first.
    submitOnce({ params: { INPUT_ACTION: 'UPDATE_USER_PREF', LANGUAGE }, answered() {}, lost() {} });
    return sent.at(-1)!;
  };
  const first = set('en');
  first.failure(noAnswer);
  expect(idOf(set('en'))).toBe(idOf(first));
  set('ar').success({ success: 'true' });
  expect(idOf(set('en'))).not.toBe(idOf(first));
});

test.each([
  { success: 'false', response: { VALIDATION_ERROR: 'Too much' } },
  { response: { VALIDATION_ERROR: 'Too much' } },
  { ERR_CODE: 'ERR_LIMIT', ERR_MESS: 'Too much' },
  { ERR_CODE: 'ERR_LIMIT', ERR_MESS: 'Too much', TXN_HEADER_DATA: { TXN_HEADER_DATA: { OD_REF_NO: '' } } },
  { REPLY_TYPE: 'ERROR', ERR_MESS: 'Too much' },
])('%o is a refusal, and says why', (reply) => {
  const answered = vi.fn();
  submitOnce({ params: { INPUT_ACTION: 'SAVE_TXN' }, answered, lost() {} });
  sent.at(-1)!.success(reply);
  // Whether the reason came in VALIDATION_ERROR or in ERR_MESS, it is handed on in ERR_MESS, with
  // success as the text 'false'.
  expect(answered).toHaveBeenCalledWith(expect.objectContaining({ success: 'false', ERR_MESS: 'Too much' }));
});

test.each([
  [422, true],
  [500, false],
])('reasons without a word on whether it was carried out are a refusal with status %i: %s', (status, isRefusal) => {
  const [answered, lost] = [vi.fn(), vi.fn()];
  submitOnce({ params: { INPUT_ACTION: 'SAVE_TXN' }, answered, lost });
  sent.at(-1)!.failure({ status, responseText: '{"response":{"VALIDATION_ERROR":"Too much"}}' });
  // The body is the same in both rows, so the status decides: 422 is answered with the reason, 500
  // calls lost and leaves answered alone.
  expect([answered.mock.calls[0]?.[0].ERR_MESS, lost.mock.calls.length]).toEqual(isRefusal ? ['Too much', 0] : [undefined, 1]);
});

const header = { TXN_HEADER_DATA: { TXN_HEADER_DATA: { OD_REF_NO: 'T1', INPUT_TXN_STATUS: 'RA' } } };
test.each([
  { success: 'true', ERR_CODE: 'LATE', ...header },
  { success: 'true', ERR_CODE: 'NOT_ALL', RECORDS: [{ ERR_CODE: 'ERR_LIMIT' }, header] },
  { success: 'false', SUBMIT_SUCCESS: 'Y', ...header },
])('a transaction that the bank has made isn’t told as refused, whatever else it says: %o', (reply) => {
  const answered = vi.fn();
  submitOnce({ params: { INPUT_ACTION: 'SAVE_TXN' }, answered, lost() {} });
  sent.at(-1)!.success(reply);
  // The whole reply is compared: nothing but success may change. In the second row, the record
  // that was made outweighs the refused one beside it.
  expect(answered).toHaveBeenCalledWith({ ...reply, success: 'true' });
});

test('the outcome of a single transaction counts without a list around it, too', () => {
  const answered = vi.fn();
  // This tells accepts nothing but a list, so the single record has to be wrapped before it is
  // asked.
  submitOnce({ params: { INPUT_ACTION: 'AUTH_TXN' }, tells: ({ RECORDS }) => Array.isArray(RECORDS), answered, lost() {} });
  sent.at(-1)!.success({ success: 'true', RECORDS: header });
  expect(answered).toHaveBeenCalledWith({ success: 'true', RECORDS: [header] });
});

test('a gateway that waits for the bank in vain gives no answer of the bank’s: the transaction may have been made', () => {
  const [answered, lost] = [vi.fn(), vi.fn()];
  submitOnce({ params: { INPUT_ACTION: 'SAVE_TXN' }, answered, lost });
  // The body does say false, but with status 504 it must reach lost and not answered.
  sent.at(-1)!.failure({ status: 504, responseText: '{"success":false,"message":"Timeout"}' });
  expect([answered, lost].map(({ mock }) => mock.calls.length)).toEqual([0, 1]);
});

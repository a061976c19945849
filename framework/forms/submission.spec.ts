import { beforeEach, expect, test, vi } from 'vitest';
import type { Params } from '../binding';
import { isEarlierVersionUnanswered, jsonData, notCompared, submitOnce } from './submission';

interface Sent {
  params: Params;
  success(reply: object): void;
  failure(reply: object): void;
}
const sent = vi.hoisted((): Sent[] => []);
vi.mock('../core/request', () => ({ ajax: (request: Sent) => void sent.push(request) }));

const stored = new Map<string, string>();
vi.stubGlobal('localStorage', { getItem: (name: string) => stored.get(name) ?? null, setItem: stored.set.bind(stored) });
beforeEach(() => stored.clear());
notCompared('LIMIT');

const payment = (data: object): Params => ({ INPUT_ACTION: 'SAVE_TXN', ...jsonData(data) });
function pay(data: object): Sent {
  submitOnce({ params: payment(data), answered() {}, lost() {} });
  return sent.at(-1)!;
}
const idOf = ({ params }: Sent) => params.REQUEST_ID;
const noAnswer = { responseText: '' };

test('an answer to one payment does not make the bank carry out another twice', () => {
  const [first, second] = [pay({ amount: '1' }), pay({ amount: '2' })];
  first.success({ success: 'true' });
  second.failure(noAnswer);
  expect(idOf(pay({ amount: '2' }))).toBe(idOf(second));
  expect(idOf(pay({ amount: '1' }))).not.toBe(idOf(first));
});

test.each([
  ['in another order, with another limit and signature', { to: 'A', LIMIT: '5', PARAM2: '2', amount: '1' }, true],
  ['of another amount', { amount: '2', to: 'A' }, false],
])('after a lost answer and a new start, a payment %s', (_, again, isSame) => {
  const once = { amount: '1', to: 'A', LIMIT: '9', PARAM2: '1' };
  const first = pay(once);
  first.failure(noAnswer);
  expect([...stored.values()].join()).not.toMatch(/amount/);
  expect(isEarlierVersionUnanswered(payment(again))).toBe(!isSame);
  expect(idOf(pay(again)) === idOf(first)).toBe(isSame);
  // A refusal at the door, such as that of an ended session or a wrong password, says nothing about the first attempt.
  pay(once).failure({ responseText: '{"success":"false"}' });
  pay(once).success({ success: 'false' });
  pay(once).success({ success: 'true', RECORDS: [{ REAUTH_TXN_DETAILS: { REAUTH_STATUS: 'FAILURE' } }] });
  expect(idOf(pay(once))).toBe(idOf(first));
});

test('another user, and the same payment on another day, are something else', () => {
  const first = pay({ amount: '1' });
  stored.set('user', 'KARIM');
  expect(idOf(pay({ amount: '1' }))).not.toBe(idOf(first));
  stored.delete('user');
  vi.useFakeTimers({ now: Date.now() + 25 * 60 * 60_000 });
  expect(idOf(pay({ amount: '1' }))).not.toBe(idOf(first));
  vi.useRealTimers();
});

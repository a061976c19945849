import { expect, test, vi } from 'vitest';
import { submitOnce } from './submission';

interface Sent {
  params: { REQUEST_ID: string };
  success(reply: object): void;
  failure(reply: object): void;
}
const sent = vi.hoisted((): Sent[] => []);
vi.mock('../core/request', () => ({ ajax: (request: Sent) => void sent.push(request) }));

test('an answer to one payment does not make the bank carry out another twice', () => {
  const pay = (amount: string): Sent => {
    submitOnce({ params: { INPUT_ACTION: 'SAVE_TXN' }, data: { amount }, answered() {}, lost() {} });
    return sent.at(-1)!;
  };
  const [first, second] = [pay('1'), pay('2')];
  first.success({ success: 'true' });
  second.failure({ responseText: '' });
  expect(pay('2').params.REQUEST_ID).toBe(second.params.REQUEST_ID);
});

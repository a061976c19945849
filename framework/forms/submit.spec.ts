import { expect, test, vi } from 'vitest';
import { setLogging } from '../core/logger';
import { FormManager } from './manager';
import { screen } from './test-binding';

const bank = vi.hoisted(() => ({ reply: undefined as unknown, text: '', params: {} }));
vi.mock('../core/request', () => ({
  ajax({ params, success, failure }: { params: object; success(reply: unknown): void; failure(reply: unknown): void }) {
    bank.params = params;
    if (bank.text) failure({ responseText: bank.text });
    else success(bank.reply);
  },
}));
setLogging(false);

test.each([
  ['accepted first', { SUBMIT_SUCCESS: 'Y', success: 'false' }, '', 'success'],
  ['simulated', { SIMULATION_SUCCESS_FLAG: 'N' }, '', 'success'],
  ['refused', { success: 'false' }, '', 'failure'],
  ['neither', { success: false }, '', undefined],
  ['nothing to read', undefined, '', 'failure after OK'],
  ['failed with a reply', undefined, '{"ERR_MESS":"no"}', 'failure'],
  ['failed without one', undefined, '<html>', 'failure after OK'],
])('%s', (_name, reply, text, outcome) => {
  Object.assign(bank, { reply, text });
  screen.dialogs.length = 0;
  const heard: string[] = [];
  const form = new FormManager({ formId: 'FORM', modelData: { NAME: 'typed', CODE: 'typed' } });
  form.submitForm({ params: { CODE: 'given' }, success: () => heard.push('success'), failure: () => heard.push('failure') });
  if (screen.dialogs.length) {
    screen.answer('okHandler');
    heard.push('after OK');
  }
  expect(heard.join(' ')).toBe(outcome ?? '');
  expect(bank.params).toEqual({ NAME: 'typed', CODE: 'given' });
});

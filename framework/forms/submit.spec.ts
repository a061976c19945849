/*
 * Runs a whole form through `submitForm` with only the request to the bank replaced, and checks
 * which outcome the caller hears. Each row gives either a reply or the text of a failed request,
 * and the one word expected: success, failure or unknown. The last comes from the `tellUnanswered`
 * service, as neither callback is called without an answer.
 */
import { expect, test, vi } from 'vitest';
import { FormManager } from './manager';
import { provideServices } from './product-services';

/**
 * Hoisted because `vi.mock` runs before the imports, and its factory needs this object by then.
 */
const bank = vi.hoisted(() => ({ reply: undefined as unknown, text: '', params: {} }));
vi.mock('../core/request', async (original) => ({
  ...(await original<object>()),
  ajax({ params, success, failure }: { params: object; success(reply: unknown): void; failure(reply: unknown): void }) {
    bank.params = params;
    if (bank.text) failure({ responseText: bank.text });
    else success(bank.reply);
  },
}));
const stored = new Map<string, string>();
vi.stubGlobal('localStorage', { getItem: (name: string) => stored.get(name) ?? null, setItem: stored.set.bind(stored) });

// In the first row `SUBMIT_SUCCESS` "Y" outweighs `success` "false". "N" as the simulation flag
// counts as done by itself, but not beside `success` "false".
test.each([
  ['accepted first', { SUBMIT_SUCCESS: 'Y', success: 'false' }, '', 'success'],
  ['simulated', { SIMULATION_SUCCESS_FLAG: 'N' }, '', 'success'],
  ['simulated with an error', { SIMULATION_SUCCESS_FLAG: 'Y', ERR_CODE: 'ERR_CUT_OFF' }, '', 'failure'],
  ['refused', { success: 'false', SIMULATION_SUCCESS_FLAG: 'false' }, '', 'failure'],
  ['refused, and no simulation', { success: 'false', SIMULATION_SUCCESS_FLAG: 'N' }, '', 'failure'],
  ['refused without quotes', { success: false }, '', 'failure'],
  ['nothing to read', undefined, '', 'unknown'],
  ['failed with a refusal', undefined, '{"success":"false","ERR_MESS":"no"}', 'failure'],
  ['failed without one', undefined, '<html>', 'unknown'],
])('%s', async (_name, reply, text, outcome) => {
  // Emptying `params` keeps the wait below from being met by the request of the row before.
  Object.assign(bank, { reply, text, params: {} });
  stored.clear();
  const heard: string[] = [];
  provideServices({ tellUnanswered: () => heard.push('unknown') });
  const form = new FormManager({ formId: 'FORM', modelData: { NAME: 'typed', CODE: 'typed' } });
  form.submitForm({ params: { CODE: 'given' }, success: () => heard.push('success'), failure: () => heard.push('failure') });
  // The request leaves only after `intentionOf` has resolved, hence the wait. The mock calls back
  // in the same turn in which it notes `params`, so the outcome is known once this passes.
  await vi.waitFor(() => expect(bank.params).toMatchObject({ NAME: 'typed', CODE: 'given', REQUEST_ID: expect.any(String) }));
  expect(heard.join(' ')).toBe(outcome ?? '');
});

// @vitest-environment jsdom
import { expect, test, vi } from 'vitest';
import { requestEvents } from '../../core/request-events';
import './requests';

/**
 * vi.mock is lifted above the imports, so its factory can only use a spy that is lifted with it.
 */
const { leavePortal } = vi.hoisted(() => ({ leavePortal: vi.fn() }));
vi.mock('./session', () => ({ leavePortal, startTimer: () => {} }));

test.each([
  [401, true],
  [500, false],
  [502, false],
])('a page with the status %i in the place of an answer ends the login: %s', (status, ends) => {
  leavePortal.mockClear();
  const reply = { requestID: '1', status, statusText: '', responseText: '<html><body>…</body></html>' };
  requestEvents.raise('requestexception', { failure: () => {} }, reply);
  // True becomes one call, false none; mockClear keeps the cases from adding up.
  expect(leavePortal).toHaveBeenCalledTimes(Number(ends));
});

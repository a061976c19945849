/*
 * Runs a delayed task on fake timers, so the moment of its call is exact.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { DelayedTask } from './delayed-task';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

test('runs once, only after nobody has asked for a while', () => {
  const run = vi.fn();
  const task = new DelayedTask(run, undefined, ['saved']);
  // Each repeat comes 50 ms into a 100 ms wait and restarts it, so 250 ms pass without a call.
  for (let asked = 0; asked < 5; asked++) {
    task.delay(100);
    vi.advanceTimersByTime(50);
  }
  expect(run).not.toHaveBeenCalled();
  vi.advanceTimersByTime(500);
  expect(run.mock.calls).toEqual([['saved']]);

  task.delay(100);
  task.cancel();
  vi.advanceTimersByTime(500);
  expect(run).toHaveBeenCalledTimes(1);
});

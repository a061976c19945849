// @vitest-environment jsdom
import { expect, test, vi } from 'vitest';
import { ActionBar } from './action-bar';

test('a result stays open when hasty presses hit its button, which were meant for the one before', () => {
  vi.useFakeTimers();
  const close = vi.fn();
  const { element } = new ActionBar('OUTCOME', [{ itemId: 'CLOSE', text: 'Done', handler: close }]);
  const press = (): void => element.querySelector('button')!.click();
  // Four presses come half a second apart, the last one 1.5 seconds after the first, and none may
  // reach the handler.
  for (let presses = 0; presses < 3; presses++) {
    press();
    vi.advanceTimersByTime(500);
  }
  press();
  expect(close).not.toHaveBeenCalled();
  // Once all timers have run out, one press is enough.
  vi.runAllTimers();
  press();
  expect(close).toHaveBeenCalled();
});

// @vitest-environment jsdom
import { expect, test, vi } from 'vitest';
import { afterPress } from './press';

test.each(['mouseup', 'contextmenu'])('what waits for the end of a press goes on after "%s"', (end) => {
  vi.useFakeTimers();
  const move = vi.fn();
  document.body.dispatchEvent(new MouseEvent('mousedown', { bubbles: true }));
  afterPress(move);
  expect(move).not.toHaveBeenCalled();
  document.body.dispatchEvent(new MouseEvent(end, { bubbles: true }));
  // The release only sets a timer, to let a click come first. None comes here, so the timer has to
  // run what waits.
  vi.runAllTimers();
  expect(move).toHaveBeenCalledOnce();
});

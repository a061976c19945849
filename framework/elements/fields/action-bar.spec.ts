// @vitest-environment jsdom
import { expect, test, vi } from 'vitest';
import { ActionBar } from './action-bar';

test('an outcome is not closed by a press that was meant for the button before', () => {
  vi.useFakeTimers();
  const close = vi.fn();
  const { element } = new ActionBar('OUTCOME', [{ itemId: 'CLOSE', text: 'Done', handler: close }]);
  const press = (): void => element.querySelector('button')!.click();
  press();
  expect(close).not.toHaveBeenCalled();
  vi.runAllTimers();
  press();
  expect(close).toHaveBeenCalled();
});

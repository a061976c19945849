/*
 * Registers a small dialog class that keeps the configurations of open windows in a list, then
 * raises errors and presses OK by calling `okHandler`. The tests share that list, so each must
 * close its window before the next one looks at `open[0]`.
 */
import { expect, test, vi } from 'vitest';
import type { DialogConfig } from '../binding';
import { setBundles } from './bundles';
import { PLCR } from './component-registry';
import { populateErrMsgWin, showErrorWin } from './dialog';

const open: DialogConfig[] = [];
PLCR.registerCmp(
  { COMP_TYPE: 'APP', VIEW_TYPE: 'DIALOG' },
  class {
    constructor(private readonly config: DialogConfig) {}
    show = () => void open.push(this.config);
    close = () => void open.splice(open.indexOf(this.config), 1);
    setTitle() {}
  },
);

test('an error without a message gets the standard words', () => {
  setBundles({ PELMOR: { LBL_ERROR: 'Error', SYSERROR: 'Something went wrong.' } });
  showErrorWin('');
  expect(open[0]).toMatchObject({ dialogType: 'ERROR', title: 'Error', message: 'Something went wrong.' });
  open[0].okHandler?.();
  expect(open).toEqual([]);
});

test.each([
  [{ ERR_MESS: 'Amount is missing' }, '<b>Amount is missing</b>'],
  [{ ERR_MESS: ['No amount', 'No date'] }, '<b><ul><li>No amount</li><li>No date</li></ul></b>'],
  [{ ERR_MESS: [], ERR_MESSAGE: 'No such account' }, '<b>No such account</b>'],
])('refused: %o', (result, message) => {
  // The expectation inside runs at the moment of the call: the window must already be closed when
  // the form's callback starts.
  const failure = vi.fn(() => expect(open).toEqual([]));
  const action = { result };
  populateErrMsgWin(action, failure, 'form');
  expect(open[0]).toMatchObject({ message, title: 'VALIDATION_ERRORS' });
  open[0].okHandler?.();
  expect(failure).toHaveBeenCalledWith('form', action);
});

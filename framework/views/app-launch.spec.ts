/*
 * Checks that an inline widget app opens its widget only after the workspace has called back.
 */
import { expect, test, vi } from 'vitest';
import type { Binding } from '../binding';
import { useBinding } from '../core/binding';
import { launchApp } from './app-launch';

test('an app opens only in its own workspace: the user may be asked first, and stay', async () => {
  const [openWidget, openWorkspace] = [vi.fn(), vi.fn()];
  useBinding({ openWidget, openWorkspace } as Partial<Binding> as Binding);
  const launch = launchApp({ APP_ID: 'A', APP_TYPE: 'WIDGET', RENDERER_TYPE: 'INLINE', WORKSPACE_ID: 'WS', WIDGET_ID: 'W' });
  expect(openWidget).not.toHaveBeenCalled();
  // The third argument is the callback that launchApp waits for, so calling it lets the launch go
  // on.
  openWorkspace.mock.lastCall![2]();
  await launch;
  expect(openWidget).toHaveBeenCalledOnce();
});

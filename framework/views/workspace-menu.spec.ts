/*
 * Builds a menu and presses its entries under fake timers, which also stand in for Date.now, so
 * the test decides how much time passes.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { TWMC, TWMH } from '../core/registries';
import { workspaceMenu } from './workspace-menu';

afterEach(() => vi.useRealTimers());
const setLabel = vi.fn();

const entry = (item_id: string, more = {}) => ({ item_id, display_key_nm: item_id, container_flag: 'N', ...more });

test('a menu offers what does something, once for each double click', () => {
  vi.useFakeTimers();
  const opened: unknown[] = [];
  for (const key of ['SWEEP', 'LOAN']) TWMH.registerHandler(key, TWMC.EVENT_CLICK, () => opened.push(key));
  // NOT_BUILT has neither handler nor container ID, and HEADING is a container without children,
  // so both are left out.
  const MENUS = [
    entry('CASH', { child_nodes: [entry('SWEEP'), entry('LOAN'), entry('NOT_BUILT'), entry('HEADING', { container_flag: 'Y' })] }),
  ];
  const [{ children = [] }] = workspaceMenu({ WORKSPACE_ID: 'W', WORKSPACE_DISPLAY_NM: 'W', MENUS });
  expect(children.map(({ label }) => label)).toEqual(['SWEEP', 'LOAN']);

  const [sweep, loan] = children;
  // Each entry keeps its own time: the second SWEEP is dropped, LOAN is not.
  for (const { run } of [sweep, sweep, loan]) run?.(setLabel);
  vi.advanceTimersByTime(3000);
  sweep.run?.(setLabel);
  expect(opened).toEqual(['SWEEP', 'LOAN', 'SWEEP']);
});

// @vitest-environment jsdom
import { expect, test } from 'vitest';
import { TMM } from '../../../views/model';
import type { MultiView } from '../../../views/multi-view';
import { contextMarkup, contextType, lineMarkup } from './context';

/**
 * The angle brackets in the name show later whether labels are escaped in the markup.
 */
const node = (menu_id: string, more: object = {}) => ({
  menu_id,
  display_key_nm: `<${menu_id}>`,
  context_type: 'ICON',
  formContainerId: 'C',
  ...more,
});
// STOP lies two groups deep, and PRINT is the one entry that belongs to a menu instead of a
// picture.
TMM.setContextMenuList('VIEW', [
  {
    context_type: 'ICON',
    child_nodes: [
      node('PAY'),
      node('CANCEL'),
      node('MORE', { container_flag: 'Y', child_nodes: [node('DEEP', { container_flag: 'Y', child_nodes: [node('STOP')] })] }),
      node('PRINT', { context_type: 'MENU' }),
    ],
  } as never,
]);

test('a row has a picture for each action that it allows, also for those inside groups', () => {
  const row = { MENUS_AVAILABLE: ['PAY', 'MORE', 'DEEP', 'STOP', 'PRINT'] };
  const markup = contextMarkup({ viewId: 'VIEW' } as MultiView, row, { type: contextType('VIEW'), icon: 'more', name: '' });
  // CANCEL is missing because the row doesn't list it, and PRINT because it isn't an icon. MORE
  // and DEEP are groups, so only the action inside them, STOP, gets a button.
  expect([...markup.matchAll(/data-context-id="(\w+)"/g)].map(([, id]) => id)).toEqual(['PAY', 'STOP']);
  expect(markup).toContain('title="&lt;PAY&gt;"');
  // A view without a context menu falls back to the button with a menu.
  expect(contextType('OTHER')).toBe('MENU');
  expect(lineMarkup('A|1', 'Name', '<b>')).toContain('data-item-data="A|1">&lt;b&gt;<');
});

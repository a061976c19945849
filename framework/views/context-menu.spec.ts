/*
 * Checks which menu items a row offers and what they are called. An item needs a handler or a form
 * container, and then the row's own list and the view's condition decide. Handlers, conditions and
 * menus live in shared registries, so each test uses view names of its own.
 */
import { expect, test } from 'vitest';
import { setBundles } from '../core/bundles';
import { VMHR, labelOf, offeredItems, offeredTree } from './context-menu';
import { TMM } from './model';

const item = (menu_id: string) => ({ menu_id, display_key_nm: menu_id });
// The null entry is skipped, and NOT_BUILT is never offered because nothing handles it.
for (const view of ['FREE', 'ONLY_B', 'NONE'])
  TMM.setContextMenuList(view, [{ child_nodes: [item('A'), null, item('B'), item('C'), item('NOT_BUILT')] }]);
for (const id of ['A', 'B', 'C']) VMHR.registerHandler(id, () => {});
VMHR.registerCondition('ONLY_B', () => ['B']);
// An empty answer offers nothing here, because a view with a condition isn't free.
VMHR.registerCondition('NONE', ({ data }) => (data.isOpen ? ['A'] : []));

// An empty MENUS_AVAILABLE allows nothing, while a missing one leaves the choice to the condition.
test.each([
  ['FREE', {}, ['A', 'B', 'C']],
  ['FREE', { MENUS_AVAILABLE: { A: '', B: '' } }, ['A', 'B']],
  ['FREE', { MENUS_AVAILABLE: ['C'] }, ['C']],
  ['FREE', { MENUS_AVAILABLE: {} }, []],
  ['ONLY_B', {}, ['B']],
  ['ONLY_B', { MENUS_AVAILABLE: { A: '', B: '' } }, ['B']],
  ['ONLY_B', { MENUS_AVAILABLE: { A: '' } }, []],
  ['NONE', { isOpen: true }, ['A']],
  ['NONE', {}, []],
  ['UNKNOWN', {}, []],
])('the view %s offers a row with %o the items %o', (view, row, offered) => {
  expect(offeredItems(view, row).map(({ menu_id }) => menu_id)).toEqual(offered);
});

test('a view whose rows open a screen opens none while it is drawn', () => {
  const opened: unknown[] = [];
  VMHR.registerCondition(
    'SCREEN',
    Object.assign(({ data }: { data: object }) => void opened.push(data), { opensScreen: true as const }),
  );
  // The mark opensScreen keeps the condition from being called; A stays in the tree because an
  // empty list of allowed items restricts nothing there.
  TMM.setContextMenuList('SCREEN', [{ child_nodes: [item('A')] }]);
  expect(offeredTree('SCREEN', {}).map(({ menu_id }) => menu_id)).toEqual(['A']);
  expect(opened).toEqual([]);
});

test('an inner menu without a list of items is empty, and the rest is offered', () => {
  TMM.setContextMenuList('INNER', [{ child_nodes: [{ ...item('MORE'), container_flag: 'Y' }, item('A')] }]);
  expect(offeredTree('INNER', {}).map(({ menu_id }) => menu_id)).toEqual(['A']);
});

test('an item has the name that many lists share, else the one of its own list', () => {
  setBundles({ PELMOR: { PAY: 'Pay' }, OWN: { LBL_PAY: 'Settle', LBL_SHOW: 'Show' } });
  TMM.addViewMeta('NAMED', { VIEW_MD: { FLD_BUNDLE_KEY: 'OWN' } });
  // PAY is in both bundles: the shared name wins, except for an APP, which takes the view's own. A
  // key without any text stands for itself.
  const names = [item('PAY'), { ...item('PAY'), context_type: 'APP' }, item('SHOW'), item('Plain name')];
  expect(names.map((node) => labelOf(node, 'NAMED'))).toEqual(['Pay', 'Settle', 'Show', 'Plain name']);
});

/*
 * Gives customTools a list with null entries, null fields and a child that is one object, not an
 * array, and expects the registered tool's id as its label, inside a group and beside it.
 */
import { expect, test } from 'vitest';
import { VACTH } from '../core/registries';
import { customTools } from './custom-tools';
import { MultiView } from './multi-view';

test('a gap in what the bank says of its own tools takes none of the others away', () => {
  VACTH.registerHandler('MT940', () => {});
  const tool = { MENU_ID: 'MT940', DISPLAY_NAME: null, child_nodes: null };
  const FLD_CUSTOM_TOOLS_LIST = JSON.stringify([null, { MENU_ID: 'FILES', child_nodes: tool }, tool]);
  const [files, direct] = customTools(new MultiView({ widgetId: 'W' }), { FLD_CUSTOM_TOOLS_LIST }, {} as HTMLElement);
  expect([files.children?.[0].label, direct.label]).toEqual(['MT940', 'MT940']);
});

/*
 * Checks which menu entries a node of the structure chart offers, and what running one leads to.
 * Both tests swap in a binding that keeps the offered entries instead of showing a menu, open the
 * tree's root node and run an entry. The first then looks at the request that is sent, the second
 * at the form that opens.
 */
import { expect, test, vi } from 'vitest';
import { binding, useBinding } from '../../framework/core/binding';
import { OrgTree } from '../../framework/views/org-tree';
import { screen } from '../../framework/forms/test-binding';
import { answers, holds, logIn, shows } from '../test-bank';
import { openNode } from './overview';
import type { MenuEntry } from '../../framework/binding';
import type { MultiView } from '../../framework/views/multi-view';

const account = { name: 'Operating account', accountno: '001204821901', BRANCH_IDENTIFIER: '001', HOST_ACCT_ID: 'H7' };
const flow = { STR_ID: '1', STR_GROUP_ID: '1' };
// The last column is the account number and branch expected in the request, or undefined where the
// menu must stay empty. An investment goes by its HOST_ACCT_ID with an empty branch, so H7 rather
// than 001204821901.
test.each([
  ['an account', { text: account, instDetail: ' ' }, ['001204821901', '001']],
  ['an investment', { text: { ...account, SUB_PROD: 'INVEST' }, instDetail: flow }, ['H7', '']],
  ['an investment that gets no money', { text: { ...account, SUB_PROD: 'INVEST' }, instDetail: ' ' }, undefined],
  ['an account of somebody else', { text: account, instDetail: flow, visibility: '1' }, undefined],
])('in the chart of structures, %s opens under the number and branch that the bank knows it by', async (_, node, wanted) => {
  await logIn();
  let entries: MenuEntry[] = [];
  useBinding({ ...binding(), openMenu: (_title, offered) => void (entries = offered) });
  const asked = vi.fn();
  // Taken after the log-in and before the stub, which passes each request on to it.
  const answer = globalThis.fetch;
  vi.stubGlobal('fetch', (url: string, init: RequestInit = {}) => {
    // A request without a body becomes the text "undefined", which has no INPUT_ACTION and so
    // isn't recorded.
    const sent = new URLSearchParams(String(init.body));
    if (sent.get('INPUT_ACTION') === 'GET_DETAILS') asked([sent.get('ACCT_NBR'), sent.get('BRANCH_ID')]);
    return answer(url, init);
  });
  const tree = new OrgTree([node]);
  // The casts allow bare objects that hold just the tree and the ID of the node.
  openNode({ viewObj: { chart: { tree } } } as unknown as MultiView, { id: String(tree.roots[0].id) } as HTMLElement);
  entries[0]?.run?.(() => {});
  // The request may follow the click with a delay, so the test waits for it.
  if (wanted) await vi.waitFor(() => expect(asked).toHaveBeenCalledExactlyOnceWith(wanted));
  else expect(entries).toEqual([]);
});

test('a structure is tried out from the chart, which knows it by its ID alone', async () => {
  await logIn();
  let entries: MenuEntry[] = [];
  useBinding({ ...binding(), openMenu: (_title, offered) => void (entries = offered) });
  // The node knows only the ID 77, while the form needs the whole key. The name has a hyphen of
  // its own, so the key can't simply be split at the first one.
  answers('SIMULATION_INIT', () => ({ success: 'true', STRUCTURES: { KEY: 'North - East-77', NAME: 'North - East' } }));
  const tree = new OrgTree([{ text: account, instDetail: { STR_ID: '77', STR_GROUP_ID: '1', INSTR_ID: '1' } }]);
  openNode({ viewObj: { chart: { tree } } } as unknown as MultiView, { id: String(tree.roots[0].id) } as HTMLElement);
  // Here it is the last entry that runs, not the first.
  entries.at(-1)?.run?.(() => {});
  await shows('SWPS_CONTAINER');
  await holds({ SWPSIM_SELECTED_COLS: 'North - East-77' });
  screen.container?.close();
});

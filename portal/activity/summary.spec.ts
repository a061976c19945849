/*
 * Loads the product modules for their side effects, since they register the menus, and then raises
 * a list's events to see which entries a row gets. A menu from the bank has to replace these.
 */
import { expect, test, vi } from 'vitest';
import { binding } from '../../framework/core/binding';
import { TMM } from '../../framework/views/model';
import { MultiView, VWEC } from '../../framework/views/multi-view';
import { logIn } from '../test-bank';
import '../accounts';
import '../investments';
import '../liquidity';
import '../payments';

// Entries follow the order of the menu's own items, not that of the row's rights: "CDTPUP,WHDRWL"
// still gives Withdraw before Top up.
test.each([
  ['ICLA_LIST_VIEW', { AGREEMENT_ID: 'A1' }, ['Change', 'Draw down']],
  ['ICL_LIST_VIEW', { LOAN_ID: 'L1' }, ['Report']],
  ['PSEUDO_ACCT_LIST_VIEW', { OD_ACC_NO: '1' }, ['New deposit', 'Refresh balance']],
  ['BENEFICIARY_LIST_VIEW', { BENE_ID: 'B1', PAYMENT_VALUE: 'BKSRNT' }, ['Pay', 'Draft', 'Manager’s cheque', 'Change']],
  ['INVST_LIST_VIEW', { ENTL_ACTIONS_LIST: 'CDTPUP,WHDRWL' }, ['Withdraw', 'Top up']],
  ['INVST_LIST_VIEW', { ENTL_ACTIONS_LIST: '' }, []],
])('in %s, where the bank has no menu for rows, %o offers %o', async (VIEW_ID, row, labels) => {
  await logIn();
  const openMenu = vi.fn();
  Object.assign(binding(), { openMenu });
  const list = new MultiView({ widgetId: 'WGT_OF_THE_BANK', viewId: VIEW_ID });
  const definition = { VIEW_MD: { VIEW_ID } };
  list.raiseEvent(VWEC.VIEW_CHANGE, VIEW_ID, definition);
  expect(list.ownMenu?.(row)).toBe(labels.length > 0);
  list.raiseEvent(VWEC.CONTEXT_CLICK, '', '', '', { data: row, json: row }, new Event('contextmenu'));
  // With no entries openMenu isn't called, and the missing last call counts as an empty list.
  expect(openMenu.mock.lastCall?.[1].map(({ label }: { label: string }) => label) ?? []).toEqual(labels);

  TMM.setContextMenuList(VIEW_ID, [{ child_nodes: [] }]);
  list.raiseEvent(VWEC.VIEW_CHANGE, VIEW_ID, definition);
  expect(list.ownMenu).toBeUndefined();
  // The list of menus is shared, and INVST_LIST_VIEW comes up twice in the table.
  delete TMM.contextList[VIEW_ID];
});

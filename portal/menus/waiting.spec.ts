import { expect, test } from 'vitest';
import { VFLR, VMHR } from '../../framework/core/registries';
import { workspaceMenu } from '../../framework/views/workspace-menu';
import { rowMenu } from '../shell/open';
import { holds, logIn, shows } from '../test-bank';
import { opens, waitingRowMenu, waitingWorkspaceMenu } from './waiting';
import '..';

test('an entry appears with its form, and gives way to the one of its product', async () => {
  VFLR.registerFiles({ FORM_HERE: async () => {} });
  const ran: string[] = [];
  rowMenu({ OWN: () => ran.push('product') });
  waitingRowMenu({
    OWN: () => ran.push('general'),
    ABSENT: { form: 'FORM_LATER', container: 'LATER' },
    ABSENT_TOO: opens('FORM_LATER', () => {}),
    PRESENT: opens('FORM_HERE', () => ran.push('form')),
    NEEDS_NONE: () => {},
  });
  expect(['OWN', 'ABSENT', 'ABSENT_TOO', 'PRESENT', 'NEEDS_NONE'].filter((id) => VMHR.has(id))).toEqual(['OWN', 'PRESENT', 'NEEDS_NONE']);
  for (const id of ['OWN', 'PRESENT']) VMHR.executeHandler(id, { menuId: id, record: {} });
  expect(ran).toEqual(['product', 'form']);

  waitingWorkspaceMenu({ LATER: { container: 'LATER' }, BOOK: { container: 'CONTAINER_CHQBUK' } });
  const entry = (item_id: string) => ({ item_id, display_key_nm: item_id, container_flag: 'N' });
  expect(
    workspaceMenu({ WORKSPACE_ID: 'W', WORKSPACE_DISPLAY_NM: 'W', MENUS: [entry('LATER'), entry('BOOK')] }).map(({ id }) => id),
  ).toEqual(['BOOK']);
});

const account = { OD_ACC_NO: '•••• 1901', OD_PORTAL_ACC_NO: '001204821901', OD_ACC_NAME: 'Operating account', OD_CCY_CODE: 'EUR' };
test.each([
  ['CNTX_VIEW_HISTORY', { TXN_REF_NUM: 'T000001' }, 'TXN_HISTORY_WINDOW', {}],
  ['CNTX_VIEW_WORKFLOW_DETAILS', { TXN_REF_NUM: 'T000001' }, 'APPROVER_DETAILS_WINDOW', {}],
  [
    'CONTEXT_REQUEST_CHEQUE_BOOK',
    account,
    'CONTAINER_CHQBUK',
    { INPUT_DEBIT: account.OD_PORTAL_ACC_NO, ACC_NAM: account.OD_ACC_NAME, CC: 'EUR' },
  ],
])('%s opens for a row: %o', async (menuId, data, container, values) => {
  await logIn();
  VMHR.executeHandler(menuId, { menuId, record: { data, json: data } });
  await shows(container);
  await holds(values);
});

/*
 * Shows the account rows in a grid grouped by OD_ACC_TYPE_2, with the columns and rows of the
 * accounts module, in a workspace that also names the accounts list by its widget id.
 */
import { atDesk, list, workspace } from '../build';
import type { Share } from '../share';
import { accountColumns, accountRows } from './accounts';

export const groups: Share[] = [
  list({
    widget: 'WGT_GALLERY_GROUPS',
    title: ['Accounts by type', 'الحسابات حسب النوع'],
    columns: accountColumns,
    rows: accountRows,
    kind: 'GROUP',
    more: { FLD_GROUPING_COLUMNS: ['OD_ACC_TYPE_2'] },
  }),
  atDesk(
    workspace(
      'GALLERY_GROUPS',
      ['Groups', 'المجموعات'],
      [
        [['By type', 'حسب النوع'], 'WGT_GALLERY_GROUPS'],
        [['Accounts', 'الحسابات'], 'WGT_GALLERY_ACCOUNTS'],
      ],
    ),
    'STACK',
    1,
  ),
];

/*
 * Shows the account rows as cards drawn by a template, reusing the shared account columns with a
 * priority added to each.
 */
import { list, workspace, type Column } from '../build';
import type { Share } from '../share';
import { accountColumns, accountRows } from './accounts';

const priorities: Record<string, string> = { OD_ACC_NAME: '1', CURR_AVAIL_BAL_AMT: '2', OD_ACC_NO: '3' };

export const templates: Share[] = [
  list({
    widget: 'WGT_GALLERY_TEMPLATE',
    title: ['Account cards', 'بطاقات الحسابات'],
    kind: 'TEMPLATE',
    rows: accountRows,
    columns: accountColumns.map(([id, label, type, more]): Column => {
      // The priority is spread last, so it wins over one in `more`. OD_ACC_NO gets '3', an
      // unlisted column an empty text.
      return [id, label, type, { ...more, FLD_PRIORITY: priorities[id] ?? '' }];
    }),
    more: { TEMPLATE_ID: 'GALLERY_CARDS', TEMPLATE_CONFIG: 'templates&bsol;{FRAMEWORK}&bsol;gallery-cards.vqtpl' },
  }),
  workspace('GALLERY_TEMPLATES', ['Templates', 'القوالب'], [[['Cards', 'البطاقات'], 'WGT_GALLERY_TEMPLATE']]),
];

/*
 * Shows how widgets look with no rows and after a refusal. The workspace also places
 * WGT_GALLERY_ACCOUNTS, which is declared with the other lists, so a working widget stands beside
 * them.
 */
import { list, workspace } from '../build';
import { pageOf } from '../lists';
import { refuse } from '../refusals';
import type { Answer, Share } from '../share';
import { accountColumns, accountRows } from './accounts';

/** Fails until the user refreshes the widget, to show how it recovers. */
const failsAtFirst: Answer = (call) => {
  if (call.params.REFRESH_DATA !== 'Y') return refuse('UNAVAILABLE');
  // A refresh pages the real account rows, so the widget recovers with data.
  return { response: { value: { ...pageOf(accountRows(call), call.params, call.user.language), ADDITIONAL_DATA: {} } } };
};

export const trouble: Share[] = [
  list({ widget: 'WGT_GALLERY_EMPTY', title: ['An empty list', 'قائمة فارغة'], columns: accountColumns, rows: () => [] }),
  list({
    widget: 'WGT_GALLERY_FAILS',
    title: ['Fails at first', 'تفشل في البداية'],
    columns: accountColumns,
    // These rows stay empty because the reply for FAILS, the last code below, supplies the data.
    rows: () => [],
    codes: ['GALLERY', 'GALLERY', 'FAILS'],
  }),
  { replies: { 'INIT_DATA_ACTION FAILS': failsAtFirst } },
  workspace(
    'GALLERY_TROUBLE',
    ['Trouble', 'مشكلات'],
    [[['Nothing and worse', 'لا شيء وأسوأ'], 'WGT_GALLERY_FAILS', 'WGT_GALLERY_EMPTY', 'WGT_GALLERY_ACCOUNTS']],
  ),
];

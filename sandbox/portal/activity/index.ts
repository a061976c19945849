import { multiWidget, workspace, workspaceMenu } from '../build';
import type { Share } from '../share';
import { activityAnswers } from './answers';
import { audit } from './audit';
import { inquiry } from './inquiry';
import { activityLists } from './lists';
import { activityTexts } from './texts';
import { activityWindows } from './windows';

/** What waits for approval, and what became of it. */
export const activity: Share[] = [
  ...activityWindows,
  ...activityLists,
  activityAnswers,
  activityTexts,
  ...audit,
  ...inquiry,
  workspace(
    'ACTIVITY',
    ['Activity', 'النشاط'],
    [
      [['To approve', 'للاعتماد'], 'WGT_ACTSUM_PENDAUTH'],
      [['To release', 'للصرف'], 'WGT_ACTSUM_READYREL'],
      [['Rejected', 'مرفوضة'], 'WGT_ACTSUM_REJTRAN'],
      [['Drafts', 'المسودات'], 'WGT_ACTSUM_SAVEDRAFT'],
      [['Templates', 'النماذج'], 'WGT_TEMPLATE'],
    ],
  ),
  workspaceMenu('ACCOUNTS', { SUMMARIES: { label: ['Summaries', 'ملخصات'], entries: { ACTIVITY_SUMMARY_WGT: ['Activity', 'النشاط'] } } }),
  multiWidget('WGT_N_ACTI_SUMMARY', ['Activity', 'النشاط'], 'INDEXED', {
    WGT_ACTSUM_PENDAUTH: ['To approve', 'للاعتماد'],
    WGT_ACTSUM_READYREL: ['To release', 'للصرف'],
    WGT_ACTSUM_REJTRAN: ['Rejected', 'مرفوضة'],
    WGT_ACTSUM_SAVEDRAFT: ['Drafts', 'المسودات'],
  }),
  { functions: { INVFILE: { PRODUCT: 'COLREC', SUBPROD: 'INVUPL', FUNCTION: 'INVFILE' } } },
  { scriptSets: { WSPACE_ACTIVITY_SUMMARY: ['transactions.js'] } },
];

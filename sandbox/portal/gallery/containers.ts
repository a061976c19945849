import { multiWidget, workspace } from '../build';
import type { Share } from '../share';
import type { Pair } from '../words';

const together: Record<string, Pair> = {
  WGT_GALLERY_ACCOUNTS: ['Accounts', 'الحسابات'],
  WGT_GALLERY_PENDING: ['Waiting', 'بانتظار الاعتماد'],
  WGT_GALLERY_BARS: ['Cash flow', 'التدفق النقدي'],
};

export const containers: Share[] = [
  multiWidget('WGT_GALLERY_TABS', ['Day at a glance', 'نظرة على اليوم'], 'TAB', together),
  multiWidget('WGT_GALLERY_STACK', ['One under the other', 'واحدة تحت الأخرى'], 'STACK', together),
  workspace(
    'GALLERY_CONTAINERS', ['Containers', 'الحاويات'],
    [[['Tabs', 'تبويبات'], 'WGT_GALLERY_TABS'], [['Stack', 'تكديس'], 'WGT_GALLERY_STACK']],
    ['WGT_GALLERY_TABS', 'WGT_GALLERY_STACK'],
  ),
];

/*
 * Makes one container widget for each layout code in kinds and gathers them in a workspace. An
 * entry supplies the menu name, the title and, where it differs from the default, the widgets
 * held. Both passes over kinds build the widget id through widgetOf, so the ids agree.
 */
import { atDesk, multiWidget, workspace, type Layout } from '../build';
import type { Share } from '../share';
import type { Pair } from '../words';

const together: Record<string, Pair> = {
  WGT_GALLERY_ACCOUNTS: ['Accounts', 'الحسابات'],
  WGT_GALLERY_PENDING: ['Waiting', 'بانتظار الاعتماد'],
  WGT_GALLERY_BARS: ['Cash flow', 'التدفق النقدي'],
};
/**
 * The spread order puts the icons first and gives EXPLORER four children, where the other layouts
 * fall back to the three in together.
 */
const four = { WGT_GALLERY_ICONS: ['Services', 'الخدمات'] satisfies Pair, ...together };

/** Layout code -> its name in the menu, its title, what it holds. */
const kinds: Record<string, [name: Pair, title: Pair, children?: Record<string, Pair>]> = {
  TABS: [
    ['Tabs', 'تبويبات'],
    ['Day at a glance', 'نظرة على اليوم'],
  ],
  STACK: [
    ['Stack', 'تكديس'],
    ['One under the other', 'واحدة تحت الأخرى'],
  ],
  CARD: [
    ['Cards', 'بطاقات'],
    ['One card at a time', 'بطاقة واحدة في كل مرة'],
  ],
  SWITCH: [
    ['Switch', 'تبديل'],
    ['One at a time', 'واحدة في كل مرة'],
  ],
  INDEXED: [
    ['Index', 'فهرس'],
    ['By their names', 'حسب الأسماء'],
  ],
  'TWO-COLUMN': [
    ['Two columns', 'عمودان'],
    ['Side by side', 'جنباً إلى جنب'],
  ],
  EXPLORER: [['Explorer', 'مستكشف'], ['Four regions', 'أربع مناطق'], four],
};

const widgetOf = (kind: string) => `WGT_GALLERY_${kind}`;

/**
 * TABS keeps its code in the id, WGT_GALLERY_TABS, but is built with the layout 'TAB'.
 */
export const containers: Share[] = [
  ...Object.entries(kinds).map(([kind, [, title, children = together]]) =>
    multiWidget(widgetOf(kind), title, kind === 'TABS' ? 'TAB' : kind, children),
  ),
  atDesk(
    workspace(
      'GALLERY_CONTAINERS',
      ['Containers', 'الحاويات'],
      Object.entries(kinds).map(([kind, [name]]): Layout => [name, widgetOf(kind)]),
      Object.keys(kinds).map(widgetOf),
    ),
    'R-MENU',
    2,
  ),
];

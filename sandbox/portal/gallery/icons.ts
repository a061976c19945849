import { atDesk, list, workspace } from '../build';
import type { Share } from '../share';
import type { Pair } from '../words';
import { appStrip } from './apps';

const services: Record<string, Pair> = {
  TRANSFER: ['Transfer', 'تحويل'],
  CHEQUES: ['Cheques', 'الشيكات'],
  CARDS: ['Cards', 'البطاقات'],
  DEPOSITS: ['Deposits', 'الودائع'],
  RATES: ['Rates', 'الأسعار'],
  BRANCHES: ['Branches', 'الفروع'],
};

export const icons: Share[] = [
  ...appStrip,
  list({
    widget: 'WGT_GALLERY_ICONS',
    title: ['Services', 'الخدمات'],
    columns: [],
    rows: () => [],
    kind: 'APP',
    additionalData: () => ({
      ICON_CONFIG: {
        BUNDLE_KEY: 'GALLERY_ICONS',
        ICONS: Object.keys(services).map((ICON_ID) => ({ ICON_ID, LABEL: ICON_ID, ICON_CLS: `${ICON_ID}_CLS` })),
      },
    }),
  }),
  { texts: { GALLERY_ICONS: Object.fromEntries(Object.entries(services).map(([id, label]) => [`LBL_${id}`, label])) } },
  atDesk(
    workspace(
      'GALLERY_ICONS_WS',
      ['Icons', 'الأيقونات'],
      [
        [['Services', 'الخدمات'], 'WGT_GALLERY_ICONS'],
        [['Cash flow', 'التدفق النقدي'], 'WGT_GALLERY_BARS'],
      ],
    ),
    'L-MENU',
    1,
  ),
];

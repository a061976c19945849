/*
 * Adds a list of six service icons, and a workspace pairing it with the bar chart, to whatever
 * appStrip brings.
 */
import { atDesk, iconList, workspace } from '../build';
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

/**
 * WGT_GALLERY_BARS is made in the charts module and joined by its id alone, so both sides must
 * keep the same id.
 */
export const icons: Share[] = [
  ...appStrip,
  iconList({ widget: 'WGT_GALLERY_ICONS', title: ['Services', 'الخدمات'], icons: services, bundle: 'GALLERY_ICONS' }),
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

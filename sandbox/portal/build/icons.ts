import type { Call, Share } from '../share';
import type { Pair } from '../words';
import { list } from './lists';
import { labels } from './texts';

interface IconData {
  widget: string;
  title: Pair;
  codes?: readonly [product: string, subProduct: string, functionCode: string];
  icons: Record<string, Pair>;
  /** The bundle that has the icons' labels. */
  bundle?: string;
  /** Which users see the icons; all, if it's left out. */
  isFor?: (user: Call['user']) => boolean;
}

/** A widget with an icon for each thing that can be done. */
export function iconList({ widget, title, codes, icons, bundle = widget, isFor = () => true }: IconData): Share {
  const ICONS = Object.keys(icons).map((id) => ({ ICON_ID: id, LABEL: id, ICON_CLS: `${id}_CLS` }));
  const additionalData = ({ user }: Call) => ({ ICON_CONFIG: { BUNDLE_KEY: bundle, ICONS: isFor(user) ? ICONS : [] } });
  const { texts = {}, ...share } = list({ widget, title, codes, columns: [], rows: () => [], kind: 'APP', additionalData });
  return { ...share, texts: { ...texts, [bundle]: { ...texts[bundle], ...labels(icons) } } };
}

/** Forms that a company can begin with. Phones, which have no such menu, show them as icons. */
export const startList = (data: Omit<IconData, 'isFor'>): Share => iconList({ ...data, isFor: ({ rights }) => rights.includes('make') });

/** The same as entries of a menu. */
export const startMenu = (entries: Record<string, Pair>): Record<string, { label: Pair; needs: string }> =>
  Object.fromEntries(Object.entries(entries).map(([id, label]) => [id, { label, needs: 'SAVE_TXN' }]));
/** Forms that a menu opens by their containers. */
export const formMenu = (forms: Record<string, Pair>): Record<string, { label: Pair; needs: string; container: string }> =>
  Object.fromEntries(Object.entries(forms).map(([container, label]) => [container, { label, needs: 'SAVE_TXN', container }]));

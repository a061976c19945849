import { preferences } from '../core/preferences';
import { getNeededWidthNoEl, getStringForWidth } from './text-width';

const PANEL_HEADER = 26;
const SELECTOR_FRAME = 60;

/** Pixels that an embedded list of so many rows takes; ten rows when nobody says. */
export const getWidgetheight = (rowCount?: number | string): number =>
  (Number(rowCount) || 10) * preferences.getGridCellHeight() + preferences.getGridHeaderHeight() + PANEL_HEADER;

export const getItemSelectorFieldSetHeight = (rowCount: number): number =>
  rowCount * preferences.getTextAreaRowHeight() + preferences.getTitleHeight() + SELECTOR_FRAME;

/** A value as text, cut to a width in pixels. */
export function getText(value: unknown, width: number): string {
  if (!value || value === 'null' || value === 'NULL') return '';
  const text = String(value);
  return getNeededWidthNoEl(text) > width ? `${getStringForWidth(text, width).slice(0, -3)}..` : text;
}

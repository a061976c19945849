import type { FormItem } from '../binding';

/** The items and all that they hold, but not the rows of repeating sub-forms, whose names repeat, unless `rows` is set. */
export const allItems = (items: readonly FormItem[] = [], rows = false): FormItem[] =>
  items.flatMap((item) => [item, ...(rows || item.xtype !== 'vyr-lazzyformpanel' ? allItems(item.items, rows) : [])]);

/** Without hidden items and all that they hold: nobody could correct them. */
export const shownItems = (items: readonly FormItem[] = []): FormItem[] =>
  items.filter(({ hidden }) => !hidden).flatMap((item) => [item, ...shownItems(item.items)]);

/*
 * Lays a user's saved settings over the bank's view of a list. The settings are flat texts, with
 * column keys separated by commas, and are turned here into column order, visibility, grouping,
 * sorting and filters. The bank's view is copied, never changed, because all users share it.
 */
import type { OwnView } from '../framework/views';
import type { Ledger, User } from '../ledger';
import { widgets } from '../registry';
import type { Widget } from '../share';
import type { Fields } from '../transactions';

const list = (text: unknown): string[] =>
  String(text ?? '')
    .split(',')
    .filter(Boolean);
const yesNo = (flag: boolean) => (flag ? 'Y' : 'N');

/** A view of the bank with the user's own settings. */
function shaped(system: NonNullable<Widget['VIEW_MD']>, { id, name, settings }: OwnView): NonNullable<Widget['VIEW_MD']> {
  const columns = system.FLD_COLUMN_LIST as Fields[];
  const [shown, order, groups] = [list(settings.COLUMNS_GROUP), list(settings.MULTI_SELECT), list(settings.GROUP_BY)];
  // Columns that can't be moved come first, those that were left out last.
  const place = ({ FLD_COLUMN_DISPLAY_NAME_KEY }: Fields) => {
    const key = String(FLD_COLUMN_DISPLAY_NAME_KEY);
    // With the order "B,A" and A, B and C shown, C gets -1, B 0, A 1 and any other column 2, which
    // gives C, B, A and the rest. Columns with equal places keep the bank's order, as the sort is
    // stable.
    return order.includes(key) || shown.includes(key) ? order.indexOf(key) : order.length;
  };
  // The COMBO key tells which filters exist: FILTER2_COMBO_PREF_FILTER yields "2", and the other
  // parts of filter 2 are read by that number.
  const FILTERS = Object.keys(settings)
    .flatMap((name) => /^FILTER(\d+)_COMBO_PREF_FILTER$/.exec(name)?.[1] ?? [])
    .map((n) => {
      const of = (part: string) => settings[`FILTER${n}_${part}_PREF_FILTER`];
      return { FLD_COLUMN_ID: of('COMBO'), FLD_FILTER_TYPE: of('CONSTRAINT'), FLD_FILTER_VALUES: [of('TEXT'), of('DATE'), of('DATE2')] };
    });
  // If blank, the columns keep the sorting of the bank's view.
  const sorted = String(settings.SORT_FIELD ?? '').trim();
  return {
    ...system,
    VIEW_ID: id,
    VIEW_DISPLAY_NM: name,
    FILTERS,
    ...(system.FLD_GROUPING_COLUMNS !== undefined && {
      FLD_GROUPING_COLUMNS: groups.map((key) => columns.find((column) => column.FLD_COLUMN_DISPLAY_NAME_KEY === key)?.FLD_COLUMN_ID),
    }),
    FLD_COLUMN_LIST: columns
      .toSorted((one, other) => place(one) - place(other))
      .map((column) => {
        const key = String(column.FLD_COLUMN_DISPLAY_NAME_KEY);
        return {
          ...column,
          // Columns that stand only in the details can't be left out.
          ...(column.FLD_HIDDEN_IND === 'N' && { FLD_VISIBLE_IND: yesNo(shown.includes(key)) }),
          FLD_GROUPED_IND: yesNo(groups.includes(key)),
          FLD_POS_IN_GROUP: String(groups.indexOf(key) + 1),
          ...(sorted && { FLD_SORT_POSITION: key === sorted ? '1' : '', FLD_SORT_ORDER: key === sorted ? settings.SORT_DIRECTION : '' }),
        };
      }),
  };
}

/** The metadata of a user's own view; nothing when it is none. */
export function findOwnView({ views }: Ledger, user: User, viewId?: string): Widget | undefined {
  // The owner is compared too, so the ID of another user's view finds nothing.
  const view = views.find(({ id, owner }) => id === viewId && owner === user.id);
  const widget = view && widgets.get(view.widget);
  return widget?.VIEW_MD && { ...widget, VIEW_MD: shaped(widget.VIEW_MD, view!) };
}

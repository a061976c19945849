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

/** What the user set, in the words of a view's metadata. */
function shaped(system: NonNullable<Widget['VIEW_MD']>, { id, name, settings }: OwnView): NonNullable<Widget['VIEW_MD']> {
  const columns = system.FLD_COLUMN_LIST as Fields[];
  const [shown, order, groups] = [list(settings.COLUMNS_GROUP), list(settings.MULTI_SELECT), list(settings.GROUP_BY)];
  const place = ({ FLD_COLUMN_ID }: Fields) => (order.includes(String(FLD_COLUMN_ID)) ? order.indexOf(String(FLD_COLUMN_ID)) : -1);
  const FILTERS = [1, 2]
    .filter((n) => settings[`FILTER${n}_COMBO_PREF_FILTER`])
    .map((n) => {
      const of = (part: string) => settings[`FILTER${n}_${part}_PREF_FILTER`];
      return { FLD_COLUMN_ID: of('COMBO'), FLD_FILTER_TYPE: of('CONSTRAINT'), FLD_FILTER_VALUES: [of('TEXT'), of('DATE'), of('DATE2')] };
    });
  const sorted = String(settings.SORT_FIELD ?? '').trim();
  return {
    ...system,
    VIEW_ID: id,
    VIEW_DISPLAY_NM: name,
    FILTERS,
    ...(groups.length && { FLD_GROUPING_COLUMNS: groups }),
    FLD_COLUMN_LIST: columns
      .toSorted((one, other) => place(one) - place(other))
      .map((column) => {
        const key = String(column.FLD_COLUMN_ID);
        return {
          ...column,
          FLD_VISIBLE_IND: yesNo(shown.includes(key)),
          FLD_GROUPED_IND: yesNo(groups.includes(key)),
          FLD_POS_IN_GROUP: String(groups.indexOf(key) + 1),
          ...(sorted && { FLD_SORT_POSITION: key === sorted ? '1' : '', FLD_SORT_ORDER: key === sorted ? settings.SORT_DIRECTION : '' }),
        };
      }),
  };
}

/** The metadata of a user's own view; nothing when it is none. */
export function findOwnView({ views }: Ledger, user: User, viewId?: string): Widget | undefined {
  const view = views.find(({ id, owner }) => id === viewId && owner === user.id);
  const widget = view && widgets.get(view.widget);
  return widget?.VIEW_MD && { ...widget, VIEW_MD: shaped(widget.VIEW_MD, view!) };
}

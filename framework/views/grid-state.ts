import type { Sort } from './columns';
import type { Filter } from './filters';

/** How the user left a grid. The names are those of the states that are already stored. */
export interface GridState {
  /** The currency of equivalent amounts. */
  _gvOpt?: { eqvt_ccy: string };
  _sortInfo?: { field: string; direction: string; position: 1 };
  _colProperties: { _id: string; _hidden: 'Y' | 'N'; _dataindex: string; _position: number; _width?: string }[];
  _colFilters: { _field: string; _constraint: string; _value_txt: string; _value_date: string; _value_date2: string }[];
}

/** A column as the user arranged it. Without a width it takes its share of the room. */
export interface Placed {
  id: string;
  isHidden: boolean;
  width?: string;
}

export const toState = (
  columns: readonly Placed[],
  { sort, dir = 'ASC' }: Sort,
  filters: readonly Filter[],
  currency?: string,
): GridState => ({
  ...(currency && { _gvOpt: { eqvt_ccy: currency } }),
  ...(sort && { _sortInfo: { field: sort, direction: dir, position: 1 } }),
  _colProperties: columns.map(({ id, isHidden, width }, index) => ({
    _id: id,
    _hidden: isHidden ? 'Y' : 'N',
    _dataindex: id,
    _position: index + 1,
    _width: width,
  })),
  _colFilters: filters.map(({ FLD_COLUMN_ID, FLD_FILTER_TYPE, FLD_FILTER_VALUES: [text = '', from = '', to = ''] }) => ({
    _field: FLD_COLUMN_ID,
    _constraint: FLD_FILTER_TYPE,
    _value_txt: text,
    _value_date: from,
    _value_date2: to,
  })),
});

export const savedFilters = ({ _colFilters = [] }: Partial<GridState>): Filter[] =>
  _colFilters.map(({ _field, _constraint, _value_txt, _value_date, _value_date2 }) => ({
    FLD_COLUMN_ID: _field,
    FLD_FILTER_TYPE: _constraint,
    FLD_FILTER_VALUES: [_value_txt, _value_date, _value_date2],
  }));

/** The view's columns in the saved order. The bank may have added or dropped some since: each stands there exactly once. */
export function arrange(columns: readonly Placed[], { _colProperties: saved = [] }: Partial<GridState>): Placed[] {
  const places = new Map(saved.map((each, index) => [each._id, { ...each, index }]));
  const known = columns
    .filter(({ id }) => places.has(id))
    .toSorted((one, other) => places.get(one.id)!.index - places.get(other.id)!.index);
  const next = known.values();
  return columns.map((column) => {
    if (!places.has(column.id)) return column;
    const { id } = next.next().value!;
    const { _hidden, _width } = places.get(id)!;
    return { id, isHidden: _hidden === 'Y', width: _width };
  });
}

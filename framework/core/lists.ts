import { clone, isArray, isEmpty, isObject, isPrimitive } from './vyr';

/** Whether the list holds the value. A number and its text count as equal: codes arrive as either. */
export const contains = (list: readonly unknown[], value: unknown): boolean => list.some((item) => item == value);

/** What the bank answers as a list: an empty one may come as nothing, a single entry without a list around it. */
export const asList = <Item>(answered?: Item | readonly Item[] | null): Item[] => (isEmpty(answered) ? [] : ([answered].flat() as Item[]));

/** The same without the entries that the bank couldn't read: they come as null. */
export const entriesOf = <Entry>(answered?: Entry | readonly Entry[] | null): NonNullable<Entry>[] =>
  asList(answered).filter((each) => each != null);

/** Copies of the records, gathered by a field's value, in the order in which the values first appear. */
export function groupBy<T extends object, Field extends keyof T>(list: readonly T[], field: Field): { key: T[Field]; values: T[] }[] {
  const groups = new Map<T[Field], T[]>();
  for (const record of list) groups.set(record[field], [...(groups.get(record[field]) ?? []), clone(record)]);
  return [...groups].map(([key, values]) => ({ key, values }));
}

/** What is a list in the bank's descriptions, though a single entry may stand there without one around it: a user may have just one view or right. */
const lists = new Set([
  ...['CHILD_LAYOUTS', 'CHILD_WIDGETS', 'MENUS', 'CONTEXT_MENU_LIST', 'child_nodes'],
  ...['VIEWS_LIST', 'ACC_GRP_LIST', 'FLD_COLUMN_LIST', 'FLD_GROUPING_COLUMNS', 'ADDN_PREFS', 'FILTERS', 'FLD_FILTER_VALUES'],
  ...['POSITIVE_BUTTONS', 'NEGATIVE_BUTTONS', 'TBAR_CONFIG', 'ACTIONS', 'ENTL_FUNCTIONS'],
  ...['children', 'addData', 'rawKeys', 'rawValues', 'preConfig'],
]);

/**
 * The bank's description without its nulls: one gap must not cost the user the rest. A list of plain values keeps them, as places count
 * there.
 */
export function withoutGaps<T>(described: T): T;
export function withoutGaps(described: unknown): unknown {
  if (isArray(described)) return (described.some(isPrimitive) ? described : described.filter((item) => item !== null)).map(withoutGaps);
  if (!isObject(described)) return described;
  for (const [name, member] of Object.entries(described)) {
    if (member === null) delete described[name];
    else described[name] = lists.has(name) ? asList(withoutGaps(member)) : withoutGaps(member);
  }
  return described;
}

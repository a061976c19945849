import type { Row } from '../../../binding';

export interface Group<Drawn> {
  key: string;
  level: number;
  /** Its name within the groups around it. */
  path: string;
  isOpen: boolean;
  /** The rows in it, at any depth. */
  members: readonly Drawn[];
}

const isIndex = (text: string): boolean => /^(0|[1-9]\d*)$/.test(text);

/** In the order of their first rows; whole numbers before the others, the lowest first. */
function inOrder(names: readonly string[]): string[] {
  const numbers = names.filter(isIndex).toSorted((one, other) => Number(one) - Number(other));
  return [...numbers, ...names.filter((name) => !isIndex(name))];
}

interface Rules {
  textOf(column: string, row: Row): string;
  isOpen(path: string, isInnermost: boolean): boolean;
}

/** Rows with the headings of their groups before them, down to the last level. Of a closed group only the heading stands there. */
export function groupRows<Drawn extends { index: number }>(
  rows: readonly Row[],
  drawn: readonly Drawn[],
  [column, ...inner]: readonly string[],
  rules: Rules,
  around: readonly string[] = [],
): (Group<Drawn> | Drawn)[] {
  if (!column) return [...drawn];
  const groups = new Map<string, Drawn[]>();
  for (const each of drawn) {
    const key = rules.textOf(column, rows[each.index]);
    groups.set(key, [...(groups.get(key) ?? []), each]);
  }
  return inOrder([...groups.keys()]).flatMap((key) => {
    const names = [...around, key];
    const path = JSON.stringify(names);
    const isOpen = rules.isOpen(path, !inner.length);
    const members = groups.get(key)!;
    return [{ key, level: around.length, path, isOpen, members }, ...(isOpen ? groupRows(rows, members, inner, rules, names) : [])];
  });
}

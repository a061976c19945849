import { frameworkText } from '../core/bundles';
import type { ColumnRecord } from './metadata';

/**
 * Where a column may stand among those that the rows are grouped by: "FIRST", "LAST", "BEFORE_" or "AFTER_" and another column, or
 * anywhere.
 */
export type Positions = Readonly<Record<string, string>>;

interface BrokenRule {
  /** Key of what the user reads. */
  text: 'WAR_CANT_SAME' | 'WAR_SHLD_FIRST' | 'WAR_SHLD_LAST' | 'WAR_SHLD_BEFORE' | 'WAR_SHLD_AFTER';
  column?: string;
  other?: string;
}

const positionOf = (column: string, positions: Positions) => /^(FIRST|LAST|BEFORE|AFTER)_?(.*)$/.exec(positions[column] ?? '') ?? [];

/** Why the rows can't be grouped in this order; nothing when they can. */
export function findBrokenRule(levels: readonly string[], positions: Positions): BrokenRule | undefined {
  if (new Set(levels).size < levels.length) return { text: 'WAR_CANT_SAME' };
  for (const [level, column] of levels.entries()) {
    const [, place, other = ''] = positionOf(column, positions);
    const otherLevel = levels.indexOf(other);
    const isBroken = {
      FIRST: level > 0,
      LAST: level < levels.length - 1,
      BEFORE: otherLevel >= 0 && otherLevel < level,
      AFTER: otherLevel > level,
    }[place];
    if (isBroken) return { text: `WAR_SHLD_${place}` as BrokenRule['text'], column, ...(other && { other }) };
  }
  return undefined;
}

/** Why the rows of a view can't be grouped so, in words for the user. */
export function whyBroken(
  levels: readonly string[],
  columns: readonly ColumnRecord[],
  titleOf: (column: string) => string,
): string | undefined {
  const positions = Object.fromEntries(columns.map((column) => [column.FLD_COLUMN_ID ?? '', String(column.FLD_REL_POS_IN_GROUP ?? '')]));
  const broken = findBrokenRule(levels, positions);
  if (!broken?.column) return broken && frameworkText(broken.text);
  return [frameworkText('WAR_COLMN'), titleOf(broken.column), frameworkText(broken.text), broken.other && titleOf(broken.other)]
    .filter(Boolean)
    .join(' ');
}

/** The levels with one column more. It stands beside the column that its rule names, else as far down as the rules let it. */
export function addLevel(levels: readonly string[], column: string, positions: Positions): string[] {
  const orders = Array.from({ length: levels.length + 1 }, (_, at) => levels.toSpliced(at, 0, column));
  if (positionOf(column, positions)[1] !== 'AFTER') orders.reverse();
  return orders.find((order) => !findBrokenRule(order, positions)) ?? [...levels, column];
}

/** One place up (-1) or down (1); as before where a rule forbids it. */
export function moveLevel(levels: readonly string[], column: string, step: -1 | 1, positions: Positions): readonly string[] {
  const at = levels.indexOf(column);
  const moved = levels.toSpliced(at, 1).toSpliced(Math.max(0, at + step), 0, column);
  return findBrokenRule(moved, positions) ? levels : moved;
}

// Banks have different names for the same value, and several lists of one bank may, too.
import { isEmpty } from '../../framework/core/vyr';
import type { Row } from './form';

/** What a record has under the first of these names with a value. */
export const firstIn = (row: Row, names: readonly string[]): unknown => names.map((name) => row[name]).find((value) => !isEmpty(value));

/** The name by which all code reads a value -> its other names. */
export type OtherNames = Record<string, readonly string[]>;

/** A record that also has its values under these names. */
export function inOurNames(row: Row, names: OtherNames): Row {
  const found = Object.entries(names).map(([name, others]) => [name, firstIn(row, [name, ...others])] as const);
  return { ...row, ...Object.fromEntries(found.filter(([, value]) => value !== undefined)) };
}

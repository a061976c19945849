import { isEmpty } from '../../framework/core/vyr';
import type { Row } from './form';

/** The name by which all code reads a value -> the bank's other names for it. */
export type OtherNames = Record<string, readonly string[]>;

/** A bank's record that also has its values under these names. The first name with a value counts. */
export function inOurNames(row: Row, names: OtherNames): Row {
  const found = Object.entries(names).flatMap(([name, others]) => {
    const known = [name, ...others].find((each) => !isEmpty(row[each]));
    return known ? [[name, row[known]] as const] : [];
  });
  return { ...row, ...Object.fromEntries(found) };
}

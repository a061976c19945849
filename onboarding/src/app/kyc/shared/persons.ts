import type { FormGroup } from '@angular/forms';
import type { Fields } from '../../core/forms/fields';
import { fill, renamed } from '../../core/forms/fill';
import type { OptionLists } from '../../core/forms/option-lists';
import type { Option } from '../../core/forms/options';

/** A person of the application: an applicant, a signatory, a controlling person. */
export interface Person {
  NAME: string;
  /** Country codes. */
  NATIONALITY?: string;
  COUNTRYOFRESIDENCE?: string;
  DATEOFBIRTH?: string;
}

/** What a power of attorney offers instead of typing a person again. */
export const personOptions = (persons: readonly Person[]): readonly Option[] => persons.map(({ NAME }) => ({ value: NAME, name: NAME }));

/**
 * Fills in what the application knows of a person; `names` gives each field's source. Nothing stays of the person picked before.
 * The named fields are locked where the person's value is known.
 */
export function fillPerson<F extends Fields>(
  group: FormGroup,
  fields: F,
  person: Person,
  names: { readonly [K in keyof F & string]?: keyof Person },
  lists: OptionLists,
  locks: readonly (keyof F & string)[] = [],
): void {
  for (const name of Object.keys(names)) {
    group.controls[name].enable();
    group.controls[name].setValue(fields[name].start);
  }
  fill(group, fields, renamed({ ...person }, names as Readonly<Record<string, string>>) as { [K in keyof F]?: unknown }, lists, locks);
}

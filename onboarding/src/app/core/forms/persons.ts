import type { FormGroup } from '@angular/forms';
import type { Fields, Values } from './fields';
import { fill, renamed } from './fill';
import type { OptionLists } from './option-lists';
import type { Option } from './options';
import { hasPassed, shownDate } from './wire';

/** A person of the application: an applicant, a signatory, a controlling person. */
export interface Person {
  /** Two persons may have one name. */
  ID: string;
  NAME: string;
  FAMILYNAME?: string;
  GENDER?: string;
  /** Country codes. */
  NATIONALITY?: string;
  SECONDNATIONALITY?: string;
  COUNTRYOFBIRTH?: string;
  COUNTRYOFRESIDENCE?: string;
  DATEOFBIRTH?: string;
  /** What the bank read from the person's identity documents, by ID type. */
  DOCUMENTS?: Readonly<Record<string, IdentityDocument>>;
}
export interface IdentityDocument {
  IDNUMBER?: string;
  ISSUEDATE?: string;
  EXPIRYDATE?: string;
  /** A country code. */
  ISSUECOUNTRY?: string;
}

/** Two of one name are told apart by their birthdays, which keep their order also within an Arabic line. */
export function labelOf({ ID, NAME, DATEOFBIRTH }: Person, persons: readonly Person[]): string {
  const hasNamesake = persons.some((other) => other.NAME === NAME && other.ID !== ID);
  return hasNamesake && DATEOFBIRTH ? `${NAME} (\u2066${shownDate(DATEOFBIRTH)}\u2069)` : NAME;
}

/** What a power of attorney offers instead of typing a person again. */
export const personOptions = (persons: readonly Person[]): readonly Option[] =>
  persons.map((person) => ({ value: person.ID, name: labelOf(person, persons) }));
/** The records name a person by name. */
export const nameOf = (persons: readonly Person[], id: string): string => persons.find(({ ID }) => ID === id)?.NAME ?? '';

/** Of an expired document nothing is taken over: there must be a new one, which the bank has not read yet. */
export const inForce = (document: IdentityDocument = {}): IdentityDocument => (hasPassed(shownDate(document.EXPIRYDATE)) ? {} : document);

/**
 * Fills in what the application knows of a person, or of a document; `names` gives each field's source. Nothing stays of the one
 * picked before. The named fields are locked where the value is known.
 */
export function fillPerson<F extends Fields, Source extends object = Person>(
  group: FormGroup,
  fields: F,
  person: Source,
  names: { readonly [K in keyof F & string]?: keyof Source },
  lists: OptionLists,
  locks: readonly (keyof F & string)[] = [],
): void {
  for (const name of Object.keys(names)) {
    group.controls[name].enable();
    group.controls[name].setValue(fields[name].start);
  }
  const known = renamed({ ...person } as Values, names as Readonly<Record<string, string>>);
  fill(group, fields, known as { [K in keyof F]?: unknown }, lists, locks);
}

/*
 * Describes the inputs of the self-certification as data: their checks, labels, lengths and the
 * condition under which some are asked. Small builders make the fields that resemble each other.
 * The parts are exported one by one, so that the page can show them separately, and merged into
 * one flat set for the form. `CrsFormValues` is derived from that set and types the answers from
 * which the bank's record is built.
 */
import { type ValidatorFn, Validators } from '@angular/forms';
import { date, type Field, type Fields, optional, select, text, type ValuesOf, yesNo } from '../../core/forms/fields';
import { DefaultValue, pattern } from '../../core/models';
import { controlFields, type Entity, isControlled } from './control-types';

const family = 'CRSControlPersonetails';
/**
 * `error('COUNTRY')` gives the text key CRSControlPersonetails.Validation.ENTER_VALID_COUNTRY.
 */
const error = (name: string) => `${family}.Validation.ENTER_VALID_${name}`;
const name = (key: string, fills?: string): Field<string> => ({
  ...text(error(key), Validators.pattern(pattern.formNameRegex)),
  most: 80,
  fills,
});

/** Addresses are written in any way, so only letters or digits of some script are asked for. */
const line: ValidatorFn = Validators.pattern(/[\p{L}\p{N}]/u);
/**
 * Shared by the current and the mailing address. A postal code has to start with a letter or
 * digit: "SW1A 1AA" passes, "-12" does not.
 */
const addressFields = {
  line1: { ...text(error('ADDRESS_LINE1'), line), label: `${family}.ADDRESS_LINE1`, most: 80 },
  line2: { ...optional(text(error('ADDRESS_LINE2'), line)), label: `${family}.ADDRESS_LINE2`, most: 80 },
  country: { ...select(error('COUNTRY'), 'countryLovList', DefaultValue.COUNTRY), label: `${family}.COUNTRY` },
  /** Some countries, the Emirates among them, have none. */
  postalCode: {
    ...optional(text(error('POSTAL_CODE'), Validators.pattern(/^[A-Za-z0-9][A-Za-z0-9 -]*$/))),
    label: `${family}.POSTAL_CODE`,
    only: /[A-Za-z0-9 -]/,
    most: 12,
  },
} satisfies Fields;

/**
 * The bank's names in `record.ts` are mapped from these keys, and drafts are saved under them, so
 * a renamed key no longer finds its old answers. A heading sits on the first field of its block
 * and has to move along if the order changes.
 */
export const personFields = {
  first_name: { ...name('FIRST_NAME', 'given-name'), heading: `${family}.PERSON` },
  middle_name: optional(name('MIDDLE_NAME', 'additional-name')),
  last_name: { ...name('LAST_NAME', 'family-name'), hint: 'Fields.ONE_NAME' },
  date_of_birth: date(error('DATE_OF_BIRTH'), 'past'),
  place_of_birth: name('PLACE_OF_BIRTH'),
  country_of_birth: select(error('COUNTRY_OF_BIRTH'), 'countryLovList'),
  current_address_line1: { ...addressFields.line1, heading: `${family}.CURRENT_ADDRESS`, fills: 'address-line1' },
  current_address_line2: { ...addressFields.line2, fills: 'address-line2' },
  current_address_country: addressFields.country,
  current_address_postal_code: { ...addressFields.postalCode, fills: 'postal-code' },
  mailing_address_line1: { ...addressFields.line1, heading: `${family}.MAILING_ADDRESS` },
  mailing_address_line2: addressFields.line2,
  mailing_address_country: addressFields.country,
  mailing_address_postal_code: addressFields.postalCode,
} satisfies Fields;

const deligence = (option: 1 | 2 | 3): Field<string> => ({
  ...yesNo(`${family}.Validation.SELECT_VALID_OPTION`),
  label: `${family}.CRS_DELIGENCE_OPTION${option}`,
  wide: true,
});
export const deligenceFields = {
  deligence_option1: { ...deligence(1), heading: `${family}.CRS_DELIGENCE` },
  deligence_option2: deligence(2),
  deligence_option3: deligence(3),
} satisfies Fields;

const entityName = (entity: Entity): Field<string> => ({
  ...text(error(`LEGAL_NAME_OF_ENTITY${entity}`), Validators.pattern(pattern.companyNameRegex)),
  most: 150,
  // Entity 1 is asked for in any case, the others once they are ticked in some row: with 3 ticked
  // under `trust_trustee`, the third name is asked for as well.
  when: (values) => entity === '1' || isControlled(values, entity),
});
export const entityFields = {
  legal_name_of_entity_1: { ...entityName('1'), heading: `${family}.LEGAL_NAMES` },
  legal_name_of_entity_2: entityName('2'),
  legal_name_of_entity_3: entityName('3'),
  legal_name_of_entity_4: entityName('4'),
  legal_name_of_entity_5: entityName('5'),
  legal_name_of_entity_6: entityName('6'),
} satisfies Fields;

/**
 * The page's `takeOver` names `declaration_full_name` and `declaration_date` as plain strings, so
 * renaming them here must be repeated there.
 */
export const signatureFields = {
  declaration_title: {
    ...text(error('TITLE'), Validators.pattern(pattern.titleRegEx)),
    heading: `${family}.DECLARATION`,
    most: 20,
    fills: 'honorific-prefix',
  },
  declaration_full_name: name('FULL_NAME', 'name'),
  declaration_date: date(error('DECLARATION_DATE'), 'past'),
  declaration_capacity: { ...text(error('CAPACITY'), Validators.pattern(pattern.titleRegEx)), hint: `${family}.CAPACITY_HINT`, most: 60 },
} satisfies Fields;

/**
 * All parts share one flat set of names. A name used twice would silently replace the earlier
 * field.
 */
export const crsFormFields = {
  ...personFields,
  ...deligenceFields,
  ...controlFields,
  ...entityFields,
  ...signatureFields,
} satisfies Fields;
export type CrsFormValues = ValuesOf<typeof crsFormFields>;

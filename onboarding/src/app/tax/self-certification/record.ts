import type { Values } from '../../core/forms/fields';
import { recordOf, renamed } from '../../core/forms/fill';
import { flag } from '../../core/forms/wire';
import { listOf } from '../../core/models';
import { entities, subCategories } from './control-types';
import { type CrsFormValues, entityFields, personFields, signatureFields } from './self-certification.fields';

/* The bank's record of a controlling person, built from the page's answers, and the way back. */

interface AddressRow {
  /** The current address, or the one for letters. */
  addressType: 'CA' | 'MA';
  addressLine1?: string;
  addressLine2?: string;
  postalCode?: string;
  /** A country code. */
  country?: string;
}
export interface ControlPerson {
  firstName?: string;
  middleName?: string;
  lastName?: string;
  dateOfBirth?: string;
  placeOfBirth?: string;
  countryOfBirth?: string;
  crscontrolpersonaddress?: readonly AddressRow[] | null;
  /** There once the person has signed. */
  declarationDate?: string;
}

const names = {
  first_name: 'firstName',
  middle_name: 'middleName',
  last_name: 'lastName',
  date_of_birth: 'dateOfBirth',
  place_of_birth: 'placeOfBirth',
  country_of_birth: 'countryOfBirth',
} as const;
const addressNames = {
  CA: {
    current_address_line1: 'addressLine1',
    current_address_line2: 'addressLine2',
    current_address_country: 'country',
    current_address_postal_code: 'postalCode',
  },
  MA: {
    mailing_address_line1: 'addressLine1',
    mailing_address_line2: 'addressLine2',
    mailing_address_country: 'country',
    mailing_address_postal_code: 'postalCode',
  },
} as const;
const addressTypes = ['CA', 'MA'] as const;

/** What the bank has is not typed again. Date and country of birth are often wrong in old records, so they stay open. */
export const lockedFields = [
  ...(['first_name', 'middle_name', 'last_name', 'place_of_birth'] as const),
  ...(Object.keys(addressNames.CA) as (keyof typeof addressNames.CA)[]),
  ...(Object.keys(addressNames.MA) as (keyof typeof addressNames.MA)[]),
];

/** Of several addresses of one type the last one counts. */
export function savedPerson({ crscontrolpersonaddress: addresses, ...person }: ControlPerson): Values {
  const known = listOf(addresses).filter((address) => addressTypes.includes(address?.addressType));
  const fields = known.map((address) => renamed({ ...address }, addressNames[address.addressType]));
  return Object.assign(renamed(person as Values, names), ...fields) as Values;
}

/** Capitals, blanks, hyphens and marks make no other name, nor do the two ways to write some Arabic letters. */
const spelled = (name: unknown): string =>
  String(name)
    .normalize('NFKD')
    .toLowerCase()
    .replaceAll('ى', 'ي')
    .replaceAll('ة', 'ه')
    .replace(/[^\p{L}\p{N}]/gu, '');

/** Another person may control the company by now, who was born elsewhere and lives elsewhere: nothing stays of the one before. */
export const isAnother = (person: ControlPerson | null | undefined, before: Values | undefined): boolean =>
  (['first_name', 'last_name'] as const).some((name) => {
    const now = person?.[names[name]];
    return !!before?.[name] && !!now && spelled(before[name]) !== spelled(now);
  });

export function crscontrolpersoninfo(answers: CrsFormValues) {
  return {
    ...recordOf(personFields, names, answers),
    crscontrolpersonaddress: addressTypes.map((addressType) => ({
      addressType,
      ...recordOf(personFields, addressNames[addressType], answers),
    })),
    crsDeligenceOption1: flag(answers.deligence_option1),
    crsDeligenceOption2: flag(answers.deligence_option2),
    crsDeligenceOption3: flag(answers.deligence_option3),
    typeOfControl: subCategories.map((subCategory) => ({
      subCategory,
      ...Object.fromEntries(entities.map((entity) => [`entity_${entity}`, answers[subCategory].includes(entity)])),
    })),
    ...recordOf(
      entityFields,
      {
        legal_name_of_entity_1: 'legalNameOfEntity1',
        legal_name_of_entity_2: 'legalNameOfEntity2',
        legal_name_of_entity_3: 'legalNameOfEntity3',
        legal_name_of_entity_4: 'legalNameOfEntity4',
        legal_name_of_entity_5: 'legalNameOfEntity5',
        legal_name_of_entity_6: 'legalNameOfEntity6',
      },
      answers,
    ),
    ...recordOf(
      signatureFields,
      {
        declaration_title: 'declarationTitle',
        declaration_full_name: 'declarationFullName',
        declaration_date: 'declarationDate',
        declaration_capacity: 'declarationCapacity',
      },
      answers,
    ),
  };
}

/*
 * Builds the questions about one person connected with the company, and apart from them the date
 * of the signature. `personFields` is a function because the known persons and the US ownership
 * can change while the form stands: it takes both as callbacks and passes them on to be asked
 * again. `when` and `checks` receive the present answers, so that one answer can call for another
 * question or tighten its rules.
 */
import { Validators } from '@angular/forms';
import { inFuture, inPast, notBefore, ofAge } from '../core/forms/checks';
import { area, date, type Field, type Fields, select, text, type Values, yesNo } from '../core/forms/fields';
import type { Option } from '../core/forms/options';
import { passportNumber, secondNationality } from '../core/forms/person.fields';
import { DefaultValue, pattern } from '../core/models';

const error = (name: string) => `PersonalInformation.Validation.${name}`;
/**
 * The full name, the family name and the contact person's name share this pattern and limit, so a
 * change here reaches all three.
 */
const name = (key: string) => ({ ...text(error(key), Validators.pattern(pattern.formNameRegex)), most: 80 });
/**
 * Of the countries below, that of the address alone passes a `start`; the others leave the choice
 * to the applicant.
 */
const country = (key: string, start = '') => select(error(key), 'countryLovList', start);
/** Of any country, so the country's code may stand before it. */
const telephone = (key: string): Field<string> => ({
  ...text(error(key), Validators.pattern(/^\+?\d[\d ()-]{5,}$/)),
  only: /[\d +()-]/,
  most: 20,
});
/**
 * Compares with the same constant that the country question starts with, so the emirate is asked
 * from the outset and drops out once another country is chosen.
 */
const inEmirates = (values: Values) => values['country'] === DefaultValue.COUNTRY;

/** Stands for everybody whom the bank does not know yet. */
export const someoneElse: Option = { value: 'OTHER', name: 'PersonalInformation.SOMEONE_ELSE' };

/** `persons` are those whom the bank knows and nobody named yet; the last questions are for companies that a US person owns. */
export function personFields(persons: (values: Values) => readonly Option[], isUsOwned: () => boolean) {
  // Each call makes a new object, so one question can replace its errors and checks without
  // changing the other four. `isUsOwned` is handed over and not called here, or the answer would
  // be fixed at the moment when the fields are built.
  const ofUsPerson = () => ({ ...yesNo(error('SELECT_VALID_OPTION')), when: isUsOwned });
  return {
    person: {
      ...select(error('SELECT_VALID_OPTION'), (values) => [...persons(values), someoneElse], someoneElse.value),
      // With nobody left to choose, the list would hold `someoneElse` alone, so the question is
      // left out. Two known persons make three options.
      when: (values: Values) => persons(values).length > 0,
      wide: true,
    },
    full_name: { ...name('ENTER_VALID_FULL_NAME'), fills: 'name' },
    family_name: { ...name('ENTER_VALID_FAMILY_NAME'), hint: 'Fields.ONE_NAME' },
    passport_number: { ...passportNumber(error('ENTER_VALID_PASSPORT_NUMBER')), heading: 'PersonalInformation.PASSPORT' },
    passport_date_of_issuance: date(error('ENTER_VALID_DATE_OF_ISSUANCE'), 'past'),
    country_of_issuance: country('ENTER_VALID_COUNTRY_OF_ISSUANCE'),
    passport_expiry_date: {
      ...date(error('ENTER_VALID_EXPIRY_DATE'), 'future'),
      // This property replaces any checks that come with `date`, so `required` and `inFuture` have
      // to be listed here beside the comparison with the date of issue.
      checks: ({ passport_date_of_issuance: issued }: Values) => [Validators.required, inFuture, notBefore(issued)],
    },
    gender: { ...select(error('ENTER_VALID_GENDER'), 'genderLovList'), heading: 'PersonalInformation.PARTICULARS' },
    nationality: country('ENTER_VALID_NATIONALITY'),
    alternate_nationality: secondNationality('nationality'),
    country_of_residence: country('ENTER_VALID_COUNTRY_OF_RESIDENCE'),
    country_of_birth: country('ENTER_VALID_COUNTRY_OF_BIRTH'),
    date_of_birth: {
      ...date({ required: error('ENTER_VALID_DATE_OF_BIRTH'), age: 'Fields.TOO_YOUNG' }, 'past'),
      // A person who only owns a part of the company may still be a child.
      checks: ({ authorized_signatory: signs }: Values) => [Validators.required, signs === DefaultValue.SIGNER ? ofAge : inPast],
    },
    pep_status: select(error('ENTER_VALID_PEP_STATUS'), 'pepStatusLovList'),
    authorized_signatory: select(error('ENTER_VALID_VALID_SIGNATORY'), 'signerOrNotLovList', DefaultValue.SIGNER),
    country: { ...country('ENTER_VALID_COUNTRY', DefaultValue.COUNTRY), heading: 'PersonalInformation.ADDRESS' },
    emirate: { ...select(error('ENTER_VALID_EMIRATE'), 'cityTypeLovList'), when: inEmirates },
    area_name: { ...text(error('ENTER_VALID_AREA_NAME')), most: 60 },
    building_name: { ...text(error('ENTER_VALID_BUILDING_NAME')), most: 60 },
    po_box_no: { ...text(error('ENTER_VALID_PO_BOX')), hint: 'PersonalInformation.po_box_no_hint', only: /\d/, most: 10 },
    tel_no: { ...telephone('ENTER_VALID_TEL_NO_HOME'), hint: 'PersonalInformation.tel_no_hint' },
    outside_country_tel_no: { ...telephone('ENTER_VALID_TELEPHONE_OUTSIDE_COUNTRY'), heading: 'PersonalInformation.HOME_COUNTRY' },
    address_home_country: { ...area(error('ENTER_VALID_PASSPORT_ADDRESS_IN_HOME_COUNTRY')), most: 200 },
    contact_peson_name: { ...name('ENTER_VALID_NAME'), heading: 'PersonalInformation.CONTACT_PERSON' },
    contact_person_tel_no: telephone('ENTER_VALID_TEL_NO'),
    contact_person_address: { ...area(error('ENTER_VALID_ADDRESS')), most: 200 },
    contact_person_relationship_type: { ...text(error('ENTER_VALID_RELATION_TYPE'), Validators.pattern(pattern.titleRegEx)), most: 40 },
    is_us_passport_holder: {
      ...ofUsPerson(),
      error: { required: error('SELECT_VALID_OPTION'), pattern: error('US_PASSPORT') },
      // A pattern given as a string must match the whole answer. So for a passport issued in `US`
      // only `Yes` passes, and `No` fails under the key `pattern`, for which the entry above has
      // its own message.
      checks: ({ country_of_issuance: issued }: Values) => [Validators.required, Validators.pattern(issued === 'US' ? 'Yes' : '')],
      heading: 'PersonalInformation.US_PERSON',
    },
    is_green_card_holder: ofUsPerson(),
    is_tax_resident_in_us: ofUsPerson(),
    authorization_granted_to_us_person: ofUsPerson(),
    instruction_to_tranfer_fund: ofUsPerson(),
  } satisfies Fields;
}
/**
 * Derived from the function, so a question added above is part of the type at once.
 * `corpcustsignatories` walks over the same keys and sends it without a further table.
 */
export type PersonFields = ReturnType<typeof personFields>;

/**
 * Not part of a person's questions: the record carries this date once, beside the list of persons.
 */
export const signatureFields = {
  date_of_signature: { ...date(error('ENTER_VALID_DATE_OF_SIGNATURE'), 'past'), heading: 'PersonalInformation.SIGNATURE' },
} satisfies Fields;

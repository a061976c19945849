/*
 * Translates between the form's names and the bank's. Tables pair each question with a field of a
 * record; `recordOf` uses them to send answers and `answersIn` to read them back. Where one table
 * serves both ways, the two stay in step by themselves. The contact details and FATCA come back
 * under other names than they were sent with, so each way has its own list there, and a new
 * question needs an entry in both.
 */
import type { Values, ValuesOf } from '../core/forms/fields';
import { answersIn, recordOf, renamed } from '../core/forms/fill';
import { answerOf, flag, optimizeMobileNumber } from '../core/forms/wire';
import { controlPersonFields, crsFields } from '../tax/crs/crs.fields';
import type { declarationFields } from '../tax/declarations/declarations.fields';
import { fatcaFields } from '../tax/fatca/fatca.fields';
import { accountFields } from './account-information.fields';
import { contactFields } from './contact-details.fields';
import { type PersonFields, signatureFields, someoneElse } from './personal-information.fields';

/* The bank's records of the account-opening form, built from the answers of its tabs that apply, and the way back. */

const accountNames = {
  company_name: 'companyName',
  entity_type: 'entityType',
  trade_license_number: 'tradeLicenseNumber',
  trade_licence_issue_date: 'tradeLicenseIssueDate',
  trade_licence_expiry_date: 'tradeLicenseExpiryDate',
  country_of_incorporation: 'countryOfIncorporation',
  acount_type_required: 'accountType',
  acount_currency: 'accountCurrency',
  account_class_code: 'accountClassCode',
  perffered_language: 'preferredLanguage',
  source_of_relationship: 'sourceOfRelationship',
  direct_internet_banking_services: 'internetBanking',
  telephone_banking_service: 'telephoneBanking',
  check_book_service: 'chequeBook',
  receive_account_statement: 'accountStatement',
  debit_card_services: 'debitCard',
  branch_to_receive_debit_card: 'debitCardBranch',
} as const;
/**
 * The left side of the table has the form's own spelling, which must stay as it is:
 * `acount_currency` goes out as `accountCurrency`.
 */
export const corpcustaccinfo = (account: Values) => recordOf(accountFields, accountNames, account);
/**
 * Reads the same table the other way round, so `accountCurrency` becomes `acount_currency` again.
 */
export const savedAccount = (record: Values) => answersIn(accountFields, accountNames, record);

/**
 * These names are for sending only: the box number goes out as `POBBox`, while `savedContact`
 * finds it under `POBOXNUMBER`.
 */
export const corpcustcontactdtls = (contact: Values) =>
  recordOf(
    contactFields,
    {
      building_name: 'buildingId',
      street_name: 'street',
      area_name: 'area',
      city: 'city',
      email: 'email',
      mobile_number: 'mobile',
      po_box_no: 'POBBox',
      office_phone: 'officePhone',
      office_fax_no: 'officeFax',
      full_name: 'contactPersonName',
      bank_mobile: 'contactPersonMobile',
      designation: 'contactPersonDesignation',
    },
    contact,
  );

/** The service gives its table's columns back. Numbers may have come from elsewhere, with blanks and the country's code. */
export function savedContact(record: Values) {
  // The four telephone numbers are missing from this table because they need more than a new name;
  // they are added below.
  const contact = renamed(record, {
    city: 'CITY',
    area_name: 'AREANAME',
    street_name: 'STREETNAME',
    building_name: 'BUILDINGNAME',
    email: 'EMAIL',
    po_box_no: 'POBOXNUMBER',
    full_name: 'FULLNAME',
    designation: 'DESIGNATION',
  });
  return {
    ...contact,
    mobile_number: optimizeMobileNumber(record['MOBILE']),
    office_phone: optimizeMobileNumber(record['OFFICEPHONE']),
    office_fax_no: optimizeMobileNumber(record['OFFICEFAXNO']),
    bank_mobile: optimizeMobileNumber(record['CONTACTPERSONMOBILE']),
  };
}

/**
 * Built by hand and not with `recordOf`, because the yes-or-no answers have to pass through
 * `flag`, while the status goes out as it is.
 */
export const corpcustfatca = (fatca: ValuesOf<typeof fatcaFields>) => ({
  registeredInUS: flag(fatca.entity_incorporated_in_us),
  foreignFinInstitute: flag(fatca.entity_non_us),
  status: fatca.fatca_status,
  ownedByUSPerson: flag(fatca.is_owned_by_us_person),
  tradeLicenseCheck: '1',
  registeredCertificateCheck: '1',
});
/**
 * The columns are spelled out because they differ from the names sent: `registeredInUS` comes back
 * as `ISENTITYINUS`.
 */
export const savedFatca = (record: Values) =>
  answersIn(
    fatcaFields,
    { entity_incorporated_in_us: 'ISENTITYINUS', fatca_status: 'FATCASTATUS', is_owned_by_us_person: 'ISENTITYOWNDERBYOTHER' },
    record,
  );

/** A person whom the bank knows already keeps the ID that they have there. */
export const idOf = ({ id, person }: Values): string => String(person && person !== someoneElse.value ? person : id);

/** Persons keep the form's own names. */
export function corpcustsignatories(fields: PersonFields, { personInfo, ...signature }: Values & { personInfo: readonly Values[] }) {
  // The choice still counts through `idOf`: a row with the ID `a` goes out as `12` if person `12`
  // was chosen, but as `a` for `OTHER` or without a choice.
  const asked = Object.keys(fields).filter((name) => name !== 'person'); // that one only says whom the answers were taken from
  // `recordOf` wants a table of names, so each name is paired with itself: `gender` stays
  // `gender`.
  const names = Object.fromEntries(asked.map((name) => [name, name]));
  return {
    ...recordOf(signatureFields, { date_of_signature: 'dateOfSignature' }, signature),
    persons: personInfo.map((person) => ({ id: idOf(person), ...recordOf(fields, names, person) })),
  };
}

/**
 * Serves `corpcustcrs` and `savedCrs` alike, so a change here takes effect in both directions.
 */
const crsNames = {
  legal_name: 'legalName',
  country_of_incorporation: 'countryOfIncorporation',
  entity_type: 'CRSEntityType',
  personName: 'controlPersonName',
} as const;
/**
 * The person's answers land in the same flat record as the company's and are spread after them. A
 * field name that also stood in `crsNames` would overwrite the company's answer.
 */
const controlPersonNames = {
  country_of_tax_residence: 'taxResidencyCountry',
  tin: 'taxInformationNumber',
  reason: 'reason',
  other_reason: 'otherReason',
} as const;
/** The service has a place for one controlling person. */
export const corpcustcrs = (
  { crsControlPerson: [person], ...crs }: Values & { crsControlPerson: readonly Values[] },
  { consent }: Pick<ValuesOf<typeof declarationFields>, 'consent'>,
) => ({
  ...recordOf(crsFields, crsNames, crs),
  ...recordOf(controlPersonFields, controlPersonNames, person),
  disclaimerCheck1: '1',
  disclaimerCheck2: '1',
  disclaimerCheck3: '1',
  disclaimerCheck4: '1',
  consent: flag(consent),
});
/**
 * The form keeps controlling persons in a list, so the flat record's one person is wrapped again.
 * The list has one entry even if the record says nothing of a person.
 */
export const savedCrs = (record: Values) => ({
  ...answersIn(crsFields, crsNames, record),
  crsControlPerson: [answersIn(controlPersonFields, controlPersonNames, record)],
});
/**
 * Only the text `'1'` counts as ticked; a missing field or the number 1 gives false. The consent
 * is read with `answerOf`, as it was sent with `flag`.
 */
export const savedDeclarations = (record: Values) => ({
  disclaimers_option1: record['disclaimerCheck1'] === '1',
  disclaimers_option2: record['disclaimerCheck2'] === '1',
  disclaimers_option3: record['disclaimerCheck3'] === '1',
  disclaimers_option4: record['disclaimerCheck4'] === '1',
  consent: answerOf(record['consent']),
});

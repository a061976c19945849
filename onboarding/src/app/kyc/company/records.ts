/*
 * Turns the answers of the tabs into the records that are sent, one builder for each. The builders
 * keep no state: they rename the answers, pass dates through `sentDate` and yes-or-no answers
 * through `flag`, and number the rows of lists. `KycEntityForm` calls them on saving, and
 * `KycEntityService` takes its parameter types from their results. The names on the left are those
 * in the request, so renaming one changes what is sent.
 */
import type { Fields, ValuesOf } from '../../core/forms/fields';
import { flag, sentDate } from '../../core/forms/wire';
import type { basicFields } from './basic-details.fields';
import type { bankingFields } from './banking.fields';
import type { customerFields, otherInfoFields, supplierFields } from './other-info.fields';
import type { managerFields, OwnershipFields, shareholderFields } from './ownership.fields';
import type { moreCustomersFields, moreSuppliersFields, sectionbFields, termsFields } from './section-b.fields';

/* The bank's records of the company, built from the answers of the form's tabs that apply. */

type Rows<F extends Fields> = readonly ValuesOf<F>[];
/**
 * Counts from 1, as text. It marks a position, not a company or person: once the first of three
 * rows is removed, the former '2' and '3' are sent as '1' and '2'.
 */
const serial = (index: number) => String(index + 1);

/**
 * Joins two tabs in one record. Several kinds of business become a single text, such as 'A,B' for
 * A and B. The answer on `pep` comes from a list and goes as chosen, whereas the other two from
 * banking pass through `flag`.
 */
export const corpcustkycentbasic = (basic: ValuesOf<typeof basicFields>, banking: ValuesOf<typeof bankingFields>) => ({
  natureOfBusValue: basic.nature_of_business.join(','),
  countryOfOperations: basic.country_of_operations,
  countryofHeadQuarters: basic.country_of_headquarters,
  residencyStatus: basic.residency_status,
  incorporationDate: sentDate(basic.incorporate_date),
  pepSatus: banking.pep,
  usOwnerOrShareHolder: flag(banking.shareholder),
  hawalaTrading: flag(banking.hawala_trading),
});

/**
 * The list has no head of its own, so every row carries the application's reference. The manager's
 * title travels in `titleValue`, not in `title`.
 */
export const corpcustkycentmgmt = (appRef: string, managers: Rows<typeof managerFields>) =>
  managers.map((manager, index) => ({
    appRef,
    detailSerial: serial(index),
    name: manager.name,
    nationality: manager.nationality,
    otherNationality: manager.other_nationality,
    dateOfBirth: sentDate(manager.dob_1),
    titleValue: manager.title,
    title: '',
    pepStatus: manager.pep_1,
    countryOfResidence: manager.country_of_residence_1,
    noOfYrsEstablishment: manager.establishment_years,
  }));

/**
 * Built like the managers' list, but with other names for the same things: the serial is `dtlSl`
 * here and `detailSerial` there. The share goes as the text that was entered.
 */
export const corpcustkycentshhld = (appRef: string, shareholders: Rows<typeof shareholderFields>) =>
  shareholders.map((shareholder, index) => ({
    appRef,
    dtlSl: serial(index),
    name: shareholder.full_name,
    dob: sentDate(shareholder.dob_2),
    nationality: shareholder.nationality_2,
    otherNationality: shareholder.alternate_nationality,
    countryOfBirth: shareholder.country_of_birth,
    pepStatus: shareholder.pep_2,
    countryOfResidence: shareholder.country_of_residence_2,
    sharePercentage: shareholder.shareholder_1,
    physicalAddress: shareholder.physical_address,
    tin: shareholder.tin,
    ownershipStructure: '',
  }));

/** The signatory goes by name. */
export const corpcustkycentauthsign = (appRef: string, ownership: ValuesOf<OwnershipFields>) => ({
  appRef,
  authSignType: ownership.type,
  authSignName: ownership.name_2,
  authSignNationality: ownership.nationality_3,
  authSignDOB: sentDate(ownership.dob_3),
  authSignCountry: ownership.country_of_residence_3,
  ownershipStructure: ownership.owner_struct,
  purpose: ownership.purpose,
});

/**
 * Both tabs send partners under the same property names, and `section` tells them apart: 'A' for
 * other info, 'B' for section B. Serials start at 1 in each list, so a serial alone does not
 * identify a partner.
 */
const partners = (section: 'A' | 'B', companies: readonly { name: string; country: string }[]) =>
  companies.map((company, index) => ({ section, detailSerial: serial(index), ...company }));

/**
 * Rows are not filtered here, because name and country are not optional on this tab. The lists are
 * read from their own parameters, not from `other`.
 */
export const corpcustkycentotherinfo = (
  other: ValuesOf<typeof otherInfoFields>,
  suppliers: Rows<typeof supplierFields>,
  customers: Rows<typeof customerFields>,
) => ({
  bankName: other.bank_name,
  typeOfAccount: other.type_of_acc,
  lengthOfRelationship: other.length_of_relationship,
  corpcustkycentcustomers: partners(
    'A',
    customers.map((row) => ({ name: row.customer_name, country: row.customer_country })),
  ),
  corpcustkycentsuppliers: partners(
    'A',
    suppliers.map((row) => ({ name: row.supplier_name, country: row.supplier_country })),
  ),
});

/**
 * One of the two is enough for a row to be sent; only a row with neither is dropped.
 */
const isGiven = ({ name, country }: { name: string; country: string }) => !!name || !!country;

/**
 * The differing names `Name_1` and `Name_2` are first brought into one shape, and empty rows are
 * removed before `partners` numbers the rest. So the serials have no gaps: of three rows with an
 * empty second, the third is sent as '2'. Terms are numbered without such a filter.
 */
export const corpcustkycentsectionb = (
  profile: ValuesOf<typeof sectionbFields>,
  suppliers: Rows<typeof moreSuppliersFields>,
  customers: Rows<typeof moreCustomersFields>,
  terms: Rows<typeof termsFields>,
) => ({
  parentSubsidiary: profile.parent_subsidiary,
  name: profile.Name,
  principalActivity: profile.principal_activity,
  location: profile.location,
  fileName: profile.file_name,
  size: profile.ent_size,
  history: profile.h_b_description,
  otherServices: profile.other_services,
  primaryLocations: profile.primary_locations,
  stockExchange: flag(profile.stock_exchange),
  stockName: profile.stock_name,
  stockSymbol: profile.stock_symbol,
  staffStrength: profile.staff_strength,
  website: profile.cust_website,
  corpcustkycentcustomers: partners('B', customers.map((row) => ({ name: row.Name_2, country: row.customer_country })).filter(isGiven)),
  corpcustkycentsuppliers: partners('B', suppliers.map((row) => ({ name: row.Name_1, country: row.supplier_country })).filter(isGiven)),
  corpcustkycentterms: terms.map((row, index) => ({ detailSerial: serial(index), terms: row.b_a_s_t })),
});

import type { Application } from './applications';

/** Fields that the app reads back under another name: that of a table column at the bank. */
const columns: Record<string, Record<string, string>> = {
  corpcustcontactdtls: {
    city: 'CITY',
    area: 'AREANAME',
    street: 'STREETNAME',
    buildingId: 'BUILDINGNAME',
    mobile: 'MOBILE',
    email: 'EMAIL',
    POBBox: 'POBOXNUMBER',
    officePhone: 'OFFICEPHONE',
    officeFax: 'OFFICEFAXNO',
    contactPersonName: 'FULLNAME',
    contactPersonMobile: 'CONTACTPERSONMOBILE',
    contactPersonDesignation: 'DESIGNATION',
  },
  corpcustfatca: { status: 'FATCASTATUS', registeredInUS: 'ISENTITYINUS', ownedByUSPerson: 'ISENTITYOWNDERBYOTHER' },
};

/** Every record of the application. */
export function formOf(application: Application): Record<string, unknown> {
  const { context, records } = application;
  return {
    ...(context === 'ETB' && toldBefore(records)),
    ...Object.fromEntries(Object.entries(records).map(([name, record]) => [name, columns[name] ? renamed(name, record) : record])),
    corpcustkycent: knownOfCompany(application),
    persons: personsOf(application),
    corpcustindemnity: { ...knownForIndemnity(application), ...(records['corpcustindemnity'] as object) },
    corpcustaddInfo: { corpcustcrs: records['corpcustcrs'] },
    crscontrolpersoninfo: controllingPerson(application),
    corpcustibbasic: registration(application),
  };
}

/** What a customer told when it opened its first account. */
const toldBefore = ({ corpcustbasicdtls: { name, mobile, email } }: Application['records']) => ({
  corpcustcontactdtls: {
    ...{ CITY: '2', AREANAME: 'Al Quoz', STREETNAME: '8th Street', BUILDINGNAME: 'Warehouse 3', POBOXNUMBER: '4711' },
    ...{ MOBILE: written('MOBILE', mobile), EMAIL: ` ${email} `, OFFICEPHONE: '971-4-3334455', OFFICEFAXNO: '971 43334456' },
    ...{ FULLNAME: name, CONTACTPERSONMOBILE: written('MOBILE', mobile), DESIGNATION: 'Owner' },
  },
  corpcustfatca: { FATCASTATUS: '1', ISENTITYINUS: 'No', ISENTITYOWNDERBYOTHER: 'Yes' },
});

/** The company logs in to online banking with its customer number. In most cases the applicant becomes its user. */
function registration({ context, records, documents }: Application) {
  const { customerNumber } = (records['corpCustCif'] ?? {}) as { customerNumber?: string };
  const { name, mobile, email } = records.corpcustbasicdtls;
  const { firstName, lastName } = partsOf(name);
  const user = { FIRSTNAME: firstName, LASTNAME: lastName, EMAILADDRESS: email };
  const card = { EMIRATESIDNUMBER: readOf(documents, 'EMIRATES_ID', 'ID number') };
  const inCharge = { APPOINTEDPERSONNAME: name, CONTACTNUMBER: mobile, OTHERSEMAILADDRESS: email, NAME: name, ...card };
  const saved = records['corpcustibbasic'] as object;
  const chosen = context === 'ETB' && { FULLNAME: legalName(records), requestType: '1', service: '1' };
  return {
    customerName: legalName(records),
    ...chosen,
    ...user,
    ...inCharge,
    ...saved,
    ...(customerNumber && { CORPORATEID: customerNumber }),
  };
}

/** What the bank knows of a company by the account that it has already: each month's payments, their number and amount, and where it works. */
const ofCustomer = {
  TOTAL_TRANS_CREDIT: 42,
  TOTAL_TRANS_CREDIT_1: 250_000,
  TOTAL_TRANS_DEBIT: 60,
  TOTAL_TRANS_DEBIT_1: 210_000,
  ANNUAL_TURNOVER: 3_000_000,
  primary_locations: 'Abu Dhabi, Dubai',
  cust_website: 'www.cedar.example',
  staff_strength: '2',
};

/**
 * The bank opens a case for every company that applies, and says how it classifies the company and who looks after it. The licence tells
 * its business activity.
 */
const knownOfCompany = ({ reference, context, documents, records }: Application) => ({
  RELATIONSHIP_MANAGER: 'Layla Rahman',
  CASE_ID: `AC${reference}`,
  PROFIT_CENTRE: '1010',
  RIM_CLASS: '1',
  APPLICANT_TYPE: context === 'ETB' ? '2' : '1',
  INTRODUCED_BY: context === 'REFERRAL' ? '1' : '3',
  INDICATOR: '1',
  ...(context === 'ETB' && ofCustomer),
  ...(documents.has('TRADE_LICENSE') && { SIC_CODE: '5229' }),
  // Among what it knows is also what it was told.
  NATURE_OF_BUSINESS_TEXT: member(records['corpcustkycentbasic'], 'natureOfBusValue'),
  BANK_NAME: member(records['corpcustkycentotherinfo'], 'bankName'),
});

/**
 * First values of the indemnity: the account has the company's name, and in most cases the applicant sends the instructions. For a
 * customer, the bank has settled who that is.
 */
function knownForIndemnity({ context, records, documents }: Application) {
  const { name, mobile } = records.corpcustbasicdtls;
  const pid = readOf(documents, 'EMIRATES_ID', 'ID number');
  const settled = context === 'ETB' && { CUSTOMERSIGNATURE: name, authorizedPersonName: name, AUTHORIZEDPERSONEMIRATESID: 'on file' };
  return { accountTitle: legalName(records), applicantName: name, mobileNumber: `+971 ${mobile}`, pid, ...settled };
}

const readOf = (documents: Application['documents'], type: string, text: string) =>
  documents.get(type)?.ocrResp?.find((row) => row.text === text)?.value;

/** The applicant, whose documents the bank has read, and the other signatories, whom the account-opening form names. */
export function personsOf(application: Application) {
  const applicant = applicantOf(application);
  const { persons = [] } = (application.records['corpcustsignatories'] ?? {}) as { persons?: readonly Record<string, string>[] };
  const isApplicant = (person: Record<string, string>) => person['id'] === applicant.ID;
  const told = { SECONDNATIONALITY: persons.find(isApplicant)?.['alternate_nationality'] };
  return [{ ...applicant, ...told }, ...persons.filter((person) => !isApplicant(person)).map(signatory)];
}

const signatory = (person: Record<string, string>) => ({
  ID: person['id'],
  NAME: person['full_name'],
  FAMILYNAME: person['family_name'],
  GENDER: person['gender'],
  COUNTRYOFBIRTH: person['country_of_birth'],
  NATIONALITY: person['nationality'],
  SECONDNATIONALITY: person['alternate_nationality'],
  COUNTRYOFRESIDENCE: person['country_of_residence'],
  DATEOFBIRTH: person['date_of_birth'],
  DOCUMENTS: {
    2: {
      IDNUMBER: person['passport_number'],
      ISSUEDATE: person['passport_date_of_issuance'],
      EXPIRYDATE: person['passport_expiry_date'],
      ISSUECOUNTRY: person['country_of_issuance'],
    },
  },
});

function applicantOf({ applicantId, records, documents }: Application) {
  const read = (type: string, text: string) => readOf(documents, type, text);
  const card = { IDNUMBER: read('EMIRATES_ID', 'ID number'), EXPIRYDATE: read('EMIRATES_ID', 'Valid until'), ISSUECOUNTRY: 'AE' };
  const passport = {
    IDNUMBER: read('PP', 'Passport number'),
    ISSUEDATE: read('PP', 'Issued on'),
    EXPIRYDATE: read('PP', 'Valid until'),
    ISSUECOUNTRY: 'LB',
  };
  return {
    ID: applicantId,
    NAME: records.corpcustbasicdtls.name,
    NATIONALITY: 'LB',
    COUNTRYOFRESIDENCE: 'AE',
    DATEOFBIRTH: '05 Mar 1988',
    ...(passport.IDNUMBER && { FAMILYNAME: partsOf(records.corpcustbasicdtls.name).lastName, GENDER: 'F', COUNTRYOFBIRTH: 'LB' }),
    DOCUMENTS: { ...(card.IDNUMBER && { 3: card }), ...(passport.IDNUMBER && { 2: passport }) },
  };
}

/**
 * In most cases the applicant also controls the company. The bank knows where the applicant lives, though not to which address letters go.
 * Of another person whom the tax answers name, it knows only the name until that person has certified the rest.
 */
function controllingPerson({ context, records }: Application) {
  const { name } = records.corpcustbasicdtls;
  const named = member(records['corpcustcrs'], 'controlPersonName') as string | undefined;
  const controller = partsOf(named || name);
  const certified = records['crscontrolpersoninfo'] as Partial<typeof controller> | undefined;
  const isOfAnother =
    certified?.firstName &&
    (certified.firstName !== controller.firstName || (controller.lastName && certified.lastName !== controller.lastName));
  const home = { addressType: 'CA', addressLine1: 'Marina Heights 1204', addressLine2: 'Dubai Marina, Dubai', country: 'AE' };
  const known = { dateOfBirth: '05-03-1988', crscontrolpersonaddress: [home], ...(context === 'ETB' && customerAt(home)) };
  return { ...controller, ...((!named || named === name) && known), ...(!isOfAnother && certified) };
}

/** A customer has letters from the bank, and has told it more. */
const customerAt = (home: object) => ({
  middleName: 'Salma',
  placeOfBirth: 'Beirut',
  crscontrolpersonaddress: [home, { addressType: 'MA', addressLine1: 'P.O. Box 4711', country: 'AE' }],
});

const ownDocuments = ['EMIRATES_ID', 'EIB', 'PHOTO', 'PP', 'PP2', 'RESIDENCE_VISA', 'SIGNATURE'];

/**
 * Nobody corrects name, number and address at once: then another person applies for the company, who has neither signed nor told anything
 * yet.
 */
export function noteNewApplicant(application: Application, before: Application['records']): void {
  const [old, now] = [before, application.records].map(({ corpcustbasicdtls }) => corpcustbasicdtls);
  if (old.name === now.name || old.mobile === now.mobile || old.email === now.email) return;
  application.applicantId = `applicant-${crypto.randomUUID()}`;
  for (const type of ownDocuments) application.documents.delete(type);
}

type Applicant = Pick<Application, 'applicantId' | 'records'>;
const licenceName = ({ corpcustotherissuer: licence }: Application['records']) => member(licence, 'entityName') as string | undefined;
/** The company's name on its licence. Applicants often write a shorter one at first. */
export const legalName = (records: Application['records']) => licenceName(records) ?? records.corpcustbasicdtls.companyName;

/**
 * Carries a correction of a person's or the company's name, or of the applicant's number or address, into the other records: they may have
 * taken the old value over. Records that were just `sent` stay as they are.
 */
export function carryOver(application: Applicant, before: Applicant, sent: readonly string[]): void {
  const { records } = application;
  const people = correctedNames(before, application);
  const isSamePerson = before.applicantId === application.applicantId;
  const [told, now] = [before.records, records].map((all) => {
    const { companyName, mobile, email } = all.corpcustbasicdtls;
    // When another person applies, the earlier applicant keeps their own number and address.
    return [companyName, licenceName(all), ...(isSamePerson ? [mobile, email] : [])];
  });
  if (!people.length && String(told) === String(now)) return;
  // A company may have its owner's name: then nobody can tell whose name another record holds.
  const companies = told.slice(0, 2);
  const ofBoth = [...namesIn(before).values()].filter((name) => companies.includes(name));
  const correct = (_: string, value: unknown) => {
    if (ofBoth.includes(value as string)) return value;
    const person = people.find(({ old }) => value === old.name);
    if (person) return person.corrected.name;
    const place = told.findIndex((text, index) => text && text === value && text !== now[index]);
    if (place >= 0) return now[place];
    for (const { old, corrected } of people) {
      const isPerson = ([first, last]: string[]) =>
        old.firstName && member(value, first) === old.firstName && member(value, last) === old.lastName;
      const parts = [
        ['firstName', 'lastName'],
        ['first_name', 'last_name'],
      ].find(isPerson);
      if (parts) return { ...(value as object), [parts[0]]: corrected.firstName, [parts[1]]: corrected.lastName };
    }
    return value;
  };
  for (const [name, record] of Object.entries(records)) {
    if (record && !sent.includes(name)) records[name] = JSON.parse(JSON.stringify(record, correct));
  }
}

/** Leaves out names that two persons share: nobody can tell whose name another record holds. */
function correctedNames(before: Applicant, after: Applicant) {
  const [old, corrected] = [before, after].map(namesIn);
  return [...old]
    .filter(([id, name]) => name && corrected.get(id) && corrected.get(id) !== name && ![...corrected.values()].includes(name))
    .map(([id, name]) => ({ old: { name, ...partsOf(name) }, corrected: { name: corrected.get(id), ...partsOf(corrected.get(id)) } }));
}

/** Names by person. The signatories' form lists the applicant, too, but the name in `corpcustbasicdtls` counts. */
const namesIn = ({ applicantId, records }: Applicant): Map<string, string> => {
  const { corpcustbasicdtls: applicant, corpcustsignatories: signatories } = records;
  const { persons = [] } = (signatories ?? {}) as { persons?: readonly Record<string, string>[] };
  return new Map([...persons.map((person) => [person['id'], person['full_name']] as const), [applicantId, applicant.name]]);
};
const member = (value: unknown, name: string) => (value as Record<string, unknown> | null | undefined)?.[name];
const partsOf = (name = '') => {
  const [firstName, ...others] = name.split(' ');
  return { firstName, lastName: others.join(' ') };
};

function renamed(name: string, record: unknown): Record<string, unknown> {
  const fields = record as Record<string, unknown>;
  return Object.fromEntries(Object.entries(columns[name] ?? {}).map(([field, column]) => [column, written(column, fields[field])]));
}

/** The table has answers in words, and telephone numbers with the country's code. */
function written(column: string, value: unknown): unknown {
  if (column.startsWith('IS')) return value === '1' ? 'Yes' : 'No';
  if (!/MOBILE|PHONE|FAX/.test(column) || !value) return value;
  return String(value).replace(/^(\d{2}|\d)(?=\d{7}$)/, '971-$1-');
}

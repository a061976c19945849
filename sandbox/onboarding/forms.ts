import type { Application } from './applications';

/** Where the bank's forms read a field back under the name of a table column. */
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

/** Every record of the application, its fields under both names. */
export function formOf({ records }: Application): Record<string, unknown> {
  const form = Object.entries(records).map(([name, record]) => [name, { ...(record as object), ...renamed(name, record) }]);
  const lists = Object.entries(records).filter(([, record]) => Array.isArray(record));
  return {
    ...Object.fromEntries(form),
    ...Object.fromEntries(lists),
    corpcustkycent: { RELATIONSHIP_MANAGER: 'Layla Rahman' }, // the bank names one for every new company
    persons: [{ NAME: records.corpcustbasicdtls.name, NATIONALITY: 'LB', COUNTRYOFRESIDENCE: 'AE', DATEOFBIRTH: '05 Mar 1988' }],
    corpcustaddInfo: { corpcustcrs: records['corpcustcrs'] },
    corpcustibbasic: { customerName: records.corpcustbasicdtls.companyName, ...(records['corpcustibbasic'] as object) },
  };
}

function renamed(name: string, record: unknown): Record<string, unknown> {
  const fields = record as Record<string, unknown>;
  return Object.fromEntries(Object.entries(columns[name] ?? {}).map(([field, column]) => [column, fields[field]]));
}

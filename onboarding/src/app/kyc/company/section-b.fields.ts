/*
 * Defines the fields of the form's last tab. Profile and market are two tables, so that the page
 * can show them separately, and `sectionbFields` joins them for the form group and the record. The
 * lists of further partners reuse the definitions from `other-info.fields.ts`, made optional.
 */
import { Validators } from '@angular/forms';
import { area, type Fields, optional, select, text, type Values, yesNo } from '../../core/forms/fields';
import { pattern } from '../../core/models';
import { customerFields, supplierFields } from './other-info.fields';

const error = (name: string) => `SectionB.Validation.ENTER_VALID_${name}`;
const { companyNameRegex } = pattern;
/**
 * 80 characters are the limit unless a field sets its own: `stock_symbol` takes 12,
 * `primary_locations` 200.
 */
const name = (message: string, most = 80) => ({ ...text(error(message), Validators.pattern(companyNameRegex)), most });
const hint = (field: string) => `SectionB.${field}_hint`;
/**
 * Name and symbol of the stock apply only after a 'Yes' to `stock_exchange`.
 */
const isListed = (values: Values) => values['stock_exchange'] === 'Yes';

export const profileFields = {
  parent_subsidiary: { ...name('PARENT'), hint: hint('parent_subsidiary') },
  Name: name('NAME', 150),
  principal_activity: { ...name('INPUT'), hint: hint('principal_activity') },
  location: { ...name('LOCATION'), hint: hint('location') },
  file_name: { ...name('FILE_NAME', 150), hint: hint('file_name') },
  ent_size: { ...name('SIZE'), hint: hint('ent_size') },
  h_b_description: { ...area(error('HISTORY')), hint: hint('h_b_description'), most: 500 },
} satisfies Fields;

export const marketFields = {
  other_services: select(error('INPUT'), 'getOtherSerTypeLovList'),
  primary_locations: name('LOCATION', 200),
  stock_exchange: { ...yesNo(error('INPUT')), wide: true },
  stock_name: { ...name('INPUT'), when: isListed },
  stock_symbol: { ...name('INPUT', 12), when: isListed },
  staff_strength: select(error('INPUT'), 'getStaffStrengthLovList'),
  cust_website: { ...optional(text(error('INPUT'))), most: 100, fills: 'url' },
} satisfies Fields;

/**
 * A name may occur in only one of the two tables, since the second would silently replace the
 * first.
 */
export const sectionbFields = { ...profileFields, ...marketFields } satisfies Fields;

/* Partners beside those of the section before: each may stay empty. */
export const moreSuppliersFields = {
  Name_1: { ...optional(supplierFields.supplier_name), label: 'OtherInfo.supplier_name' },
  supplier_country: optional(supplierFields.supplier_country),
} satisfies Fields;
/**
 * `Name_2` shares its label with the field it is copied from; `records.ts` maps it back to a plain
 * `name`.
 */
export const moreCustomersFields = {
  Name_2: { ...optional(customerFields.customer_name), label: 'OtherInfo.customer_name' },
  customer_country: optional(customerFields.customer_country),
} satisfies Fields;
export const termsFields = { b_a_s_t: { ...area(error('BUYING_SELLING')), most: 200 } } satisfies Fields;

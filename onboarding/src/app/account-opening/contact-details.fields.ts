/*
 * Declares the contact questions as data: helpers build each entry from an error key, and limits,
 * headings and autofill names are added on top. The keys are also what `corpcustcontactdtls` and
 * `savedContact` translate to and from the bank's names, so a key renamed here has to change there
 * too.
 */
import { Validators } from '@angular/forms';
import { email, type Fields, phone, select, text } from '../core/forms/fields';
import { mobile } from '../core/forms/person.fields';
import { pattern } from '../core/models';

/**
 * `error('EMAIL')` gives the text key `AccountInformation.Validation.ENTER_VALID_EMAIL`.
 */
const error = (name: string) => `AccountInformation.Validation.ENTER_VALID_${name}`;
const line = Validators.pattern(pattern.officeNumberRegex);

/**
 * The helper's result is spread first, so that a property written after it wins over one of the
 * same name.
 */
export const contactFields = {
  city: { ...select(error('CITY_NAME'), 'cityTypeLovList'), heading: 'ContactDetails.ADDRESS' },
  area_name: { ...text(error('AREA_NAME')), most: 60, fills: 'address-level3' },
  street_name: { ...text(error('STREET_NAME')), most: 60, fills: 'address-line1' },
  building_name: { ...text(error('BUILDING_NAME')), most: 60, fills: 'address-line2' },
  email: { ...email(error('EMAIL')), heading: 'ContactDetails.COMPANY', most: 80, fills: 'email' },
  mobile_number: mobile(error('MOBILE_NO')),
  po_box_no: { ...text(error('PO_BOX_NO')), only: /\d/, most: 10 },
  office_phone: phone(error('OFFICE_PHONE'), line),
  office_fax_no: { ...phone(error('OFFICE_FAX_NO'), line), hint: 'ContactDetails.office_fax_no_hint' },
  full_name: {
    ...text(error('FULL_NAME'), Validators.pattern(pattern.formNameRegex)),
    heading: 'ContactDetails.PERSON',
    most: 80,
    fills: 'name',
  },
  bank_mobile: mobile(error('MOBILE_NO')),
  designation: { ...text(error('DESIGNATIONS'), Validators.pattern(pattern.titleRegEx)), most: 60, fills: 'organization-title' },
} satisfies Fields;

/*
 * Defines the fields about the company's other bank and about its suppliers and customers; the
 * further partners in `section-b.fields.ts` build on the latter two.
 */
import { Validators } from '@angular/forms';
import { type Fields, select, text } from '../../core/forms/fields';
import { pattern } from '../../core/models';

const error = (name: string) => `OtherInfo.Validation.ENTER_VALID_${name}`;
const { companyNameRegex, nameRegex } = pattern;
/**
 * A function rather than a constant, so that supplier and customer each get a field object of
 * their own.
 */
const companyName = () => ({ ...text(error('NAME'), Validators.pattern(companyNameRegex)), most: 80 });

export const otherInfoFields = {
  bank_name: { ...text(error('BANK_NAME'), Validators.pattern(companyNameRegex)), most: 80 },
  type_of_acc: { ...text(error('ACC_TYPE'), Validators.pattern(nameRegex)), most: 40 },
  length_of_relationship: { ...text(error('LENGTH'), Validators.pattern(companyNameRegex)), hint: 'OtherInfo.LENGTH_HINT', most: 40 },
} satisfies Fields;

export const supplierFields = {
  supplier_name: companyName(),
  supplier_country: select(error('COUNTRY'), 'countryLovList'),
} satisfies Fields;
export const customerFields = {
  customer_name: companyName(),
  customer_country: select(error('COUNTRY'), 'countryLovList'),
} satisfies Fields;

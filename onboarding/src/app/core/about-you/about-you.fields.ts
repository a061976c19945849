/*
 * Declares the fields of the about-you form as data. Each entry starts from a shared builder,
 * which gets the key of its error text and, for the two names, a pattern; limits and hints are
 * laid over it.
 */
import { Validators } from '@angular/forms';
import { email, type Fields, text } from '../forms/fields';
import { mobile } from '../forms/person.fields';
import { pattern } from '../models';

const error = (name: string) => `AboutYouPage.Validation.${name}`;

/**
 * A key written after a spread replaces the one the builder returned. `satisfies` checks the
 * entries against Fields but keeps their exact keys for typed access.
 */
export const aboutYouFields = {
  name: { ...text(error('ENTER_VALID_NAME'), Validators.pattern(pattern.formNameRegex)), most: 60, fills: 'name' },
  mobile: { ...mobile(error('ENTER_VALID_UAE_NUMBER')), hint: 'AboutYouPage.mobile_hint', fills: 'tel-national', ticked: true },
  email: { ...email(error('ENTER_VALID_EMAIL_ADDRESS')), most: 80, fills: 'email', ticked: true },
  company_name: {
    ...text(error('ENTER_VALID_COMPANY_NAME'), Validators.pattern(pattern.companyNameRegex)),
    hint: 'AboutYouPage.company_hint',
    most: 150,
    fills: 'organization',
  },
  trade_license_number: { ...text(error('ENTER_VALID_TRADE_LICENSE_NUMBER')), only: /[A-Za-z0-9-]/, most: 20 },
} satisfies Fields;

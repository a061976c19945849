/*
 * Describes the fields of the indemnity form in one object, from which the component builds both
 * its controls and what is shown. The same object is used again to read the answers and to keep
 * the draft.
 */
import { Validators } from '@angular/forms';
import { check, date, type Fields, optional, text } from '../forms/fields';
import { emiratesId, mobile } from '../forms/person.fields';
import { pattern } from '../models';

/**
 * ACCOUNT_TITLE gives IndemnityForm.VALIDATION.ENTER_VALID_ACCOUNT_TITLE.
 */
const error = (name: string) => `IndemnityForm.VALIDATION.ENTER_VALID_${name}`;

/**
 * The keys are the names of the controls, so renaming one means changing restore, submit and locks
 * in the component. satisfies checks the shape but keeps the exact keys for the types derived from
 * them.
 */
export const indemnityFields = {
  insViaEmailCheck: { ...check('IndemnityForm.PLEASE_SELECT_REQUESTED_SERVICE'), heading: 'IndemnityForm.SERVICES' },
  insViaSmsCheck: optional(check('')),
  indemnityDate: { ...date(error('INDEMNITY_DATE')), heading: 'IndemnityForm.SIGNATURE' },
  accountTitle: { ...text(error('ACCOUNT_TITLE')), most: 150, fills: 'organization' },
  customerSignature: {
    ...text('AboutYouPage.Validation.ENTER_VALID_NAME', Validators.pattern(pattern.formNameRegex)),
    most: 80,
    fills: 'name',
  },
  authorizedPersonName: { ...optional(text('')), heading: 'IndemnityForm.AUTHORIZED_PERSON', most: 80 },
  authorizedPersonEmiratesID: emiratesId(error('AUTHORIZED_EMIRATEID')),
  authorizedPersonMobileNo: optional(mobile('AboutYouPage.Validation.ENTER_VALID_UAE_NUMBER')),
} satisfies Fields;

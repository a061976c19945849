/*
 * Declares the fields of the bureau consent: two ticks that share one error text, the signatory's
 * name, and an optional date of signature.
 */
import { Validators } from '@angular/forms';
import { check, date, type Fields, optional, text } from '../forms/fields';
import { pattern } from '../models';

const untold = 'AecbApplicationForm.PLEASE_SELECT_DISCLAIMERS';

/**
 * The keys become the control names that the component sets, patches and reads.
 */
export const aecbFields = {
  concentCheck: check(untold),
  warrantyCheck: check(untold),
  name: {
    ...text('OtherInfo.Validation.ENTER_VALID_NAME', Validators.pattern(pattern.formNameRegex)),
    heading: 'AecbApplicationForm.SIGNATURE',
    most: 80,
    fills: 'name',
  },
  dateOfSignature: optional(date('AecbApplicationForm.ENTER_VALID_DATE', 'past')),
} satisfies Fields;

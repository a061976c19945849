import { type ValidatorFn, Validators } from '@angular/forms';
import { pattern } from '../models';
import { date, type Field, phone, select, text, type Values } from './fields';

/* What several forms ask of a person. */

/** The birthday of somebody who signs. */
export const birthday = (error: string): Field<string> => date({ required: error, age: 'Fields.TOO_YOUNG' }, 'adult');

/** As it stands on the card, with its hyphens or without. */
export const emiratesId = (error: Field['error']): Field<string> => ({
  ...text(error, Validators.pattern(pattern.emiratesId)),
  only: /[\d-]/,
  most: 18,
});

export const passportNumber = (error: Field['error']): Field<string> => ({
  ...text(error, Validators.pattern(pattern.passportRegex)),
  only: /[A-Za-z0-9]/,
  most: 12,
});

export const mobile = (error: Field['error']): Field<string> => phone(error, Validators.pattern(pattern.mobileNumberRegex));

const anotherThan =
  (first: unknown): ValidatorFn =>
  ({ value }) =>
    value && value === first ? { same: true } : null;

/** For a person who has two: another one than in the field `first`. */
export const secondNationality = (first: string): Field<string> => ({
  ...select('Fields.SAME_NATIONALITY', 'countryLovList'),
  checks: (values: Values) => [anotherThan(values[first])],
  except: first,
});

import type { FormControl, ValidatorFn } from '@angular/forms';
import { startOfToday, subYears } from 'date-fns';
import { FieldValidation } from '../models';
import { dateOf, hasPassed } from './wire';

/** Blanks alone are no answer. */
export const notBlank: ValidatorFn = ({ value }) => (value && !String(value).trim() ? { whitespace: true } : null);

/** For a date that must not lie before another one. Without that one every date will do. */
export const notBefore =
  (start: unknown): ValidatorFn =>
  ({ value }) => {
    const [first, last] = [dateOf(start), dateOf(value)];
    return first && last && last < first ? { range: true } : null;
  };

export const inPast: ValidatorFn = ({ value }) => {
  const date = dateOf(value);
  return date && date > startOfToday() ? { range: true } : null;
};

export const inFuture: ValidatorFn = ({ value }) => (hasPassed(value) ? { range: true } : null);

/** The youngest who may sign for a company were born on this day. */
export const lastBirthday = (): Date => subYears(startOfToday(), FieldValidation.DATE_OF_BIRTH);

export const ofAge: ValidatorFn = ({ value }) => {
  const born = dateOf(value);
  return born && born > lastBirthday() ? { age: true } : null;
};

/** For a question that `other` has answered already, in other words: it is marked for as long as the two disagree. */
export function mustAgree(
  control: FormControl<string>,
  other: FormControl<string>,
  agrees: (answer: string, told: string) => boolean,
): void {
  control.addValidators(({ value }) => (value && other.value && !agrees(value, other.value) ? { disagrees: true } : null));
  other.valueChanges.subscribe(() => control.updateValueAndValidity());
}

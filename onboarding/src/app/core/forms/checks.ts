import type { ValidatorFn } from '@angular/forms';
import { startOfToday } from 'date-fns';
import { dateOf } from './wire';

/** Blanks alone are no answer. */
export const notBlank: ValidatorFn = ({ value }) => (value && !String(value).trim() ? { whitespace: true } : null);

export const inPast: ValidatorFn = ({ value }) => {
  const date = dateOf(value);
  return date && date > startOfToday() ? { range: true } : null;
};

export const inFuture: ValidatorFn = ({ value }) => {
  const date = dateOf(value);
  return date && date < startOfToday() ? { range: true } : null;
};

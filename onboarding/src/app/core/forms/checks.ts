import type { ValidatorFn } from '@angular/forms';
import { startOfToday } from 'date-fns';
import { dateOf } from './wire';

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

export const inFuture: ValidatorFn = ({ value }) => {
  const date = dateOf(value);
  return date && date < startOfToday() ? { range: true } : null;
};

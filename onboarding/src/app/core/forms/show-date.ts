import type { AbstractControl } from '@angular/forms';

/** "05 Mar 2024", in every language. It stands alone because the first screen should not load a date library for it. */
export function showDate(date: Date): string {
  const [, month, day, year] = date.toDateString().split(' ');
  return `${day} ${month} ${year}`;
}

/** The applicant's own day, from midnight on: the one that their calendar shows. */
export const today = (): string => showDate(new Date());
/** What the bank has no signature for is signed today, whenever it was begun. */
export function signToday(date: AbstractControl<string>, isSigned: unknown): void {
  if (!isSigned || !date.value) date.setValue(today());
}

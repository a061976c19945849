// Checks of amounts that are taken out: more than zero, and at most all that there is.
import { readAmount } from '../../framework/forms/formats';
import { text } from '../shell/ask';
import { get, isZero, withoutCommas } from '../shell/fields';
import { change, type Step } from '../shell/form';
import type { FormManager } from '../../framework/forms/manager';

export const isAbove = (amount: string, most: string): boolean =>
  most !== '' && Number(withoutCommas(amount)) > Number(withoutCommas(most));
export const isNothing = (amount: string): boolean => isZero(amount) || amount.startsWith('-');

/** Marks the field with the first message whose condition is true, or removes the mark. */
export function judge(fm: FormManager, field: string, ...problems: (readonly [message: string, holds: boolean])[]): false | undefined {
  const [message] = problems.find(([, holds]) => holds) ?? [];
  change(fm, message ? { mark: { [field]: text(message, 'INVST') } } : { unmark: [field] });
  return message ? false : undefined;
}

export const withinDeposit =
  (field: string, most: (fm: FormManager) => string): Step =>
  (fm) =>
    judge(fm, field, ['LBL_REDEM_MAND', isNothing(get(fm, field))], ['LBL_REDM_AMT', isAbove(get(fm, field), most(fm))]);

/** Turns typed units, percent or days into plain digits: users type them with their own digits and separators. */
export function plainNumber(fm: FormManager, field: string, typed: string): string {
  const plain = (typed && readAmount(typed)) || typed;
  if (plain !== typed) change(fm, { set: { [field]: plain } });
  return plain;
}

/** Multiplies units by a price, exact to the last digit. */
export function times(units: string, price: string): string {
  const both = [units, price].map((text) => withoutCommas(text || '0').split('.'));
  const places = both.reduce((sum, [, fraction = '']) => sum + fraction.length, 0);
  const digits = String(both.reduce((product, parts) => product * BigInt(parts.join('')), 1n)).padStart(places + 1, '0');
  return places ? `${digits.slice(0, -places)}.${digits.slice(-places)}` : digits;
}

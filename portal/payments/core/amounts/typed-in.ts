// Notes in which currencies a payment's two amounts were typed. If a currency changes, the amounts have to be typed again. For forms with one
// amount, in the currency of its account, `amountsOfAccount` does this.
import { getBankCurrency } from '../../../../framework/forms/formats';
import { change, type Rule, type Rules } from '../../../shell/form';
import { AMOUNTS } from '../../../shell/fields';
import { billConversion, conversionOf, currenciesOf, type Conversion } from './conversion';
import type { FormManager } from '../../../../framework/forms/manager';

const typedIn = new WeakMap<FormManager, [debit: string, credit: string]>();
export const noteCurrencies = (fm: FormManager, conversion?: Conversion): void => void typedIn.set(fm, currenciesOf(fm, conversion));
/** When the user chooses the currency itself, the amounts stay: they are meant in the new one. */
export const keepAmounts = (fm: FormManager): void => void typedIn.delete(fm);

const standing = (conversion?: Conversion): Rules => {
  const note: Rule = (fm) => noteCurrencies(fm, conversion);
  return { vyrafterinitialized: { form: note }, vyrpostmodelload: { form: note } };
};
/** Notes the currencies of a payment that opens with its amounts. These rules come after those that fill the form. */
export const amountsStand = standing();
export const billAmountsStand = standing(billConversion);

/** Whether the amounts were typed before the payee's currency was known. */
export const isFirstCurrency = (fm: FormManager): boolean => !typedIn.get(fm)?.[1];

/** Whether the amount still has its currency. */
export function keepsCurrency(fm: FormManager, typed: string, conversion = conversionOf(fm)): boolean {
  const side = typed === AMOUNTS[0] ? 0 : 1;
  const known = typedIn.get(fm);
  // Until an account or a payee is chosen, the bank's own currency stands beside the amount.
  const [before, now] = [known && (known[side] || getBankCurrency()), currenciesOf(fm, conversion)[side]];
  if (!before || before === now) return true;
  // If the account or the payee was removed, the amount waits for the next one.
  if (now) change(fm, { empty: [...AMOUNTS, ...conversion.lines], hide: conversion.boxes });
  return false;
}

// In which currencies a payment's two amounts were typed. What was typed in one isn't meant in another, and has to be typed anew. Where there is
// one amount, in the currency of its account, `amountsOfAccount` does this.
import { getBankCurrency } from '../../../../framework/forms/formats';
import { change, type Rule, type Rules } from '../../../shell/form';
import { AMOUNTS } from '../fields';
import { billConversion, conversionOf, currenciesOf, type Conversion } from './conversion';
import type { FormManager } from '../../../../framework/forms/manager';

const typedIn = new WeakMap<FormManager, [debit: string, credit: string]>();
export const noteCurrencies = (fm: FormManager, conversion?: Conversion): void => void typedIn.set(fm, currenciesOf(fm, conversion));
/** Whoever chooses the currency itself means the amount that stands there. */
export const keepAmounts = (fm: FormManager): void => void typedIn.delete(fm);

const standing = (conversion?: Conversion): Rules => {
  const note: Rule = (fm) => noteCurrencies(fm, conversion);
  return { vyrafterinitialized: { form: note }, vyrpostmodelload: { form: note } };
};
/** A stored payment, and one that comes back from its summary, have their amounts already. It stands behind the rules that fill the form. */
export const amountsStand = standing();
export const billAmountsStand = standing(billConversion);

/** Whether nobody knew yet what the payee gets when the amounts were typed. */
export const isFirstCurrency = (fm: FormManager): boolean => !typedIn.get(fm)?.[1];

/** Whether the amount still has its currency. */
export function keepsCurrency(fm: FormManager, typed: string, conversion = conversionOf(fm)): boolean {
  const side = typed === AMOUNTS[0] ? 0 : 1;
  const known = typedIn.get(fm);
  // Before there is an account or a payee, the bank's own currency stands beside the amount.
  const [before, now] = [known && (known[side] || getBankCurrency()), currenciesOf(fm, conversion)[side]];
  if (!before || before === now) return true;
  // Without an account or a payee it waits for the next.
  if (now) change(fm, { empty: [...AMOUNTS, ...conversion.lines], hide: conversion.boxes });
  return false;
}

// A payment has two amounts: the user types one, and the other follows from the rate.
import { text } from '../../../shell/ask';
import { change, type Patch, type Row, type Rule, type Rules, type Sent } from '../../../shell/form';
import { isTooFine, plainAmount } from './texts';
import { AMOUNTS, firstOf, get, isZero } from '../../../shell/fields';
import { noRate, RateConversion } from './rate';
import type { States } from '../../../shell/shown';

export type Amount = (typeof AMOUNTS)[number];
const [DEBIT, CREDIT] = AMOUNTS;

const otherThan = (amount: Amount): Amount => (amount === DEBIT ? CREDIT : DEBIT);

/** The typed amount is fixed, and the bank works out the other. An empty amount or zero needs no rate. */
export const amountTyped =
  (typed: Amount): Rule =>
  (fm, amount = '') => {
    change(fm, amountChosen(typed));
    if (!isZero(amount)) return RateConversion(fm, typed);
    change(fm, { set: { [otherThan(typed)]: amount }, hide: ['DEFAULT_RATE_CONV'] });
  };

/**
 * Which amount of a kept payment was typed: "D" or "C". Many forms keep only the choice between the two, and templates of some only CDFLAG. If the
 * other amount were taken for the typed one, it would be converted at a later rate, and the payee would get something else.
 */
const typeOfAmount = ({ AMOUNT_TYPE, PYMNT_AMT_RADIO: arrives, CDFLAG: side }: Row): string =>
  AMOUNT_TYPE || ((arrives ? arrives === '1' : !side || side === 'D') ? 'D' : 'C');
/** Every payment knows which of its amounts was typed. For after the rules that fill it. */
export const typedSide: Rules = {
  vyrpreinitialize: { form: (fm) => void (fm.model.md.AMOUNT_TYPE = typeOfAmount(fm.model.md)) },
  vyrpostmodelload: { form: (fm, { DETAIL }: Row = {}) => void (DETAIL && (fm.model.md.AMOUNT_TYPE = typeOfAmount(DETAIL))) },
};
/** Forms that tell it in CDFLAG, too, begin with one, and drafts may hold one: it says the same as the user's choice. */
export const sideSent: Sent = { CDFLAG: (flag, { AMOUNT_TYPE }) => flag && AMOUNT_TYPE };

/** The values that say which amount is typed: the two radios and the type. */
export const amountChosen = (chosen: Amount): Patch => ({
  set:
    chosen === DEBIT
      ? { DEB_AMT_RADIO: 'DEBAMT', PYMNT_AMT_RADIO: '1', AMOUNT_TYPE: 'D' }
      : { DEB_AMT_RADIO: '1', PYMNT_AMT_RADIO: 'PYTAMT', AMOUNT_TYPE: 'C' },
});

/** As `amountTyped`, for forms that write the amount with its currency's places, and refuse zero at once. */
const amountWritten =
  (typed: Amount, ...currencies: string[]): Rule =>
  (fm, value: string) => {
    if (!value) return change(fm, { reset: AMOUNTS });
    change(fm, amountChosen(typed));
    const currency = firstOf(fm, ...currencies);
    // An amount with too many places stays as it was typed, and its field says what is wrong.
    if (isTooFine(value, currency)) return RateConversion(fm, typed);
    if (typed === DEBIT) fm.model.setValue(CREDIT, value);
    const written = plainAmount(value, currency);
    fm.model.setValue(typed, written);
    if (!isZero(written)) return RateConversion(fm, typed);
    change(fm, {
      set: { [otherThan(typed)]: written },
      hide: ['OWN_RATE_CONV', 'RATE_CONV_P'],
      mark: {
        INPUT_DEBIT_AMOUNT: text('Please enter the Debit Amount greater than Zero.'),
        INPUT_CREDIT_AMOUNT: text('Please enter the Credit Amount greater than Zero.'),
      },
    });
  };
export const writtenAmounts: Record<Amount, Rule> = {
  INPUT_DEBIT_AMOUNT: amountWritten(DEBIT, 'INPUT_DEBIT_CURRENCY'),
  INPUT_CREDIT_AMOUNT: amountWritten(CREDIT, 'INPUT_CREDIT_AMOUNT_CURR', 'BENE_CURRENCY'),
};

/** For forms in which only the chosen amount can be typed. */
export const onlyChosenAmount: States = {
  [DEBIT]: (fm) => get(fm, 'AMOUNT_TYPE') !== 'C',
  [CREDIT]: (fm) => get(fm, 'AMOUNT_TYPE') === 'C',
};
/** For forms in which the user chooses an amount by typing it. */
export const eitherAmount: States = { [DEBIT]: () => true, [CREDIT]: () => true };
/** The rules of forms in which only the chosen amount can be typed: choosing the other one empties both. */
export function oneOfTwoAmounts(): Rules {
  const choice = (chosen: Amount): Rule => [{ empty: AMOUNTS }, amountChosen(chosen), noRate];
  return {
    vyrchange: {
      DEB_AMT_RADIO: choice(DEBIT),
      PYMNT_AMT_RADIO: choice(CREDIT),
      [DEBIT]: amountTyped(DEBIT),
      [CREDIT]: amountTyped(CREDIT),
    },
  };
}

// The exchange rate between a payment's two amounts: the user types one, and the bank works out the other.
import { frameworkText } from '../../../../framework/core/bundles';
import { asList } from '../../../../framework/core/lists';
import { fillPlaceholders } from '../../../../framework/forms/fill-placeholders';
import { formatNumberIn } from '../../../../framework/forms/formats';
import { answerTo } from '../../../shell/answers';
import { ask, text } from '../../../shell/ask';
import { change, type Row } from '../../../shell/form';
import { billConversion, cardConversion, conversionOf, currenciesOf, namedConversion, needsRate, type Conversion } from './conversion';
import { formatAmt, isTooFine } from './texts';
import { keepsCurrency, noteCurrencies } from './typed-in';
import { codesOf, get, isViewMode, withoutCommas } from '../../../shell/fields';
import type { FormManager } from '../../../../framework/forms/manager';

/** The rate of a payment. `BASE_CCY` says for which side's currency it is given. */
export interface TransactionCharges {
  BASE_CCY?: 'D' | 'C';
  BAS_DEB_RATE?: string;
  PAY_BAS_RATE?: string;
  TXN_CHARGES?: Record<string, string>;
  /** If several rates are used, what each of them converts. The bank's own rate has no reference. */
  CONTRACTS?: { DEAL_REF?: string; DEAL_RATE: string; DEBIT_AMOUNT: string }[];
}

/** The references of the payment's deals in their order, with commas between them, as the bank expects them. */
export const contractsIn = ({ CONTRACT_APPLICABLE, CONTRACT_DTLS_MULTIFORM: rows }: Row): string =>
  CONTRACT_APPLICABLE === 'Y' ? asList<string>(rows?.CONTRACT_REF).filter(Boolean).join() : '';

const DEBIT = 'INPUT_DEBIT_AMOUNT';
const CREDIT = 'INPUT_CREDIT_AMOUNT';

/** The rate with all its digits: rounded to a currency's places, it wouldn't fit the amounts beside it. */
const rateText = (rate = ''): string => formatNumberIn(rate.replace(/(\.\d*?)0+$/, '$1').replace(/\.$/, ''));

/** A text such as "1 EUR = 1.085 USD", with both amounts. Empty if the bank doesn't say for which side's currency it is. */
function rateLine([debit, credit]: [string, string], [paid, received]: [string, string], charges: TransactionCharges): string {
  const [debitSide, creditSide] = [
    [formatAmt(paid, debit), debit],
    [formatAmt(received, credit), credit],
  ];
  const fill = (...values: string[]) => fillPlaceholders(text('LBL_RATE1'), ...values);
  if (charges.CONTRACTS) {
    const part = ({ DEAL_REF = '', DEAL_RATE, DEBIT_AMOUNT }: (typeof charges.CONTRACTS)[number]) =>
      fillPlaceholders(
        text(DEAL_REF ? 'LBL_RATE_DEAL' : 'LBL_RATE_REST'),
        formatAmt(DEBIT_AMOUNT, debit),
        debit,
        rateText(DEAL_RATE),
        DEAL_REF,
      );
    return charges.CONTRACTS.map(part).join(' · ');
  }
  if (charges.BASE_CCY === 'D') return fill(debit, rateText(charges.BAS_DEB_RATE), credit, ...debitSide, ...creditSide);
  if (charges.BASE_CCY === 'C') return fill(credit, rateText(charges.PAY_BAS_RATE), debit, ...creditSide, ...debitSide);
  return '';
}

/** Shows the rate of a payment with two currencies, with numbers as this user writes them. */
export function getExchgRate(fm: FormManager, conversion = conversionOf(fm)): void {
  const amounts: [string, string] = [withoutCommas(get(fm, DEBIT)), withoutCommas(get(fm, CREDIT))];
  const charges = fm.model.getValue<TransactionCharges>('TXN_CHARGES');
  if (!charges || amounts[0] === amounts[1]) return;
  const { boxes, lines } = conversion;
  change(fm, { set: { [lines[0]]: rateLine(currenciesOf(fm, conversion), amounts, charges) }, show: boxes, hide: lines.slice(1) });
}

export const showBillRate = (fm: FormManager): void => getExchgRate(fm, billConversion);

/** Some forms have a copy of the credit amount, which the bank reads, too. Those for bills may show in one what leaves the account. */
const withCopy = (fm: FormManager, amounts: Row): Row => ({
  ...amounts,
  ...(get(fm, 'payAmt') && CREDIT in amounts && { payAmt: amounts[CREDIT] }),
  ...(fm.findField('CONV_AMOUNT') && DEBIT in amounts && { CONV_AMOUNT: amounts[DEBIT] }),
});

/** Among a form's settings: a line below the rate, which says that the rate may still change. */
export const indicativeRate = (): Row => ({
  RATE_CONV_13: { itemType: 'LABEL', plainLbl: frameworkText('LBL_RATE_INDICATIVE', '*Currency rates are Indicative') },
});

interface RateReply {
  INPUT_DEBIT_AMOUNT: string;
  INPUT_CREDIT_AMOUNT: string;
  /** Without it, the form shows no rate. */
  TXN_CHARGES?: TransactionCharges;
}

async function convert(fm: FormManager, changed: string, conversion: Conversion): Promise<void> {
  const typed = changed === CREDIT || changed === 'PAYMENT_AMOUNT' ? CREDIT : DEBIT;
  const amount = withoutCommas(get(fm, changed));
  const currencies = currenciesOf(fm, conversion);
  noteCurrencies(fm, conversion);
  if (!amount || currencies.includes('')) return;
  const other = typed === DEBIT ? CREDIT : DEBIT;
  // With more places than the currency has, the bank would round the amount to one that nobody typed.
  if (isTooFine(amount, currencies[typed === DEBIT ? 0 : 1]))
    return change(fm, { empty: [other, ...conversion.lines], hide: conversion.boxes });
  if (!needsRate(...currencies)) {
    // This payment needs no rate: one from the payee before must not stay.
    if (fm.model.getValue<TransactionCharges>('TXN_CHARGES')?.BASE_CCY) delete fm.model.md.TXN_CHARGES;
    return change(fm, { set: withCopy(fm, { [other]: amount }), hide: conversion.boxes, empty: conversion.lines });
  }
  // The other amount belonged to what was typed before. If no answer comes, it must not be sent with this one.
  if (!isViewMode(fm)) change(fm, { empty: [other] });
  const deals = () => contractsIn(fm.getModelData()) || get(fm, 'DEAL_REF_NO');
  const about = () => [withoutCommas(get(fm, changed)), ...currenciesOf(fm, conversion), deals()];
  const reply = await answerTo(fm, about, () =>
    ask<RateReply>(codesOf(fm, 'PMNT_TRNFR'), 'GET_EXCHANGE_RATE', {
      [typed]: amount,
      INPUT_DEBIT_CURRENCY: currencies[0],
      INPUT_CREDIT_AMOUNT_CURR: currencies[1],
      DEAL_REF_NO: deals(),
      // When a payment is changed, what it has already used of a deal is available to it again.
      INPUT_REFERENCE_NO: get(fm, 'INPUT_REFERENCE_NO'),
      INPUT_VALUE_DATE: get(fm, 'INPUT_VALUE_DATE'),
    }),
  );
  if (!reply) return;
  const { INPUT_DEBIT_AMOUNT, INPUT_CREDIT_AMOUNT, TXN_CHARGES = {} } = reply;
  fm.model.md.TXN_CHARGES = TXN_CHARGES;
  const line = rateLine(currencies, [INPUT_DEBIT_AMOUNT, INPUT_CREDIT_AMOUNT], TXN_CHARGES);
  change(fm, {
    set: withCopy(fm, { INPUT_DEBIT_AMOUNT, INPUT_CREDIT_AMOUNT, [conversion.lines[0]]: line }),
    unmark: [DEBIT, CREDIT],
    show: conversion.boxes,
  });
}

/** Fills the other amount and shows the rate. `changed` is the amount that the user typed. */
export const RateConversion = (fm: FormManager, changed: string): Promise<void> => convert(fm, changed, conversionOf(fm));
/** As `RateConversion`, for payments to a card or a loan, and for bills. */
export const RateConversionCard = (fm: FormManager, changed: string): Promise<void> => convert(fm, changed, cardConversion);
export const RateConversionUtil = (fm: FormManager, changed: string): Promise<void> => convert(fm, changed, billConversion);

const boxes = ['RATE_CONV', 'RATE_CONV_P', 'RATE_CONV_11', 'RATE_CONV_12', 'RATE_CONV_13', 'DEFAULT_RATE_CONV'];
/** Hides a rate that was for other amounts or another payee. */
export const noRate = (fm: FormManager): void => {
  const own = namedConversion(fm);
  change(fm, own ? { hide: own.boxes, empty: own.lines } : { hide: boxes });
};

/** Converts again after another account, payee or card was chosen. */
const convertAgain = (fm: FormManager, typed: string, conversion: Conversion): void | Promise<void> =>
  keepsCurrency(fm, typed, conversion) ? convert(fm, typed, conversion) : undefined;
export const convertCardAgain = (fm: FormManager, typed: string): void | Promise<void> =>
  get(fm, typed) ? convertAgain(fm, typed, cardConversion) : undefined;
export const convertBillAgain = (fm: FormManager, typed: string): void | Promise<void> =>
  get(fm, typed) ? convertAgain(fm, typed, billConversion) : undefined;

/** Converts again after another account, date or deal was chosen. */
export function convertTyped(fm: FormManager): void | Promise<void> {
  const typed = get(fm, 'AMOUNT_TYPE') === 'C' ? CREDIT : DEBIT;
  if (get(fm, typed).trim()) return convertAgain(fm, typed, conversionOf(fm));
}

/** Asks for the rate of a payment that has its amounts already. */
export function getTransactionDetails(fm: FormManager): void | Promise<void> {
  const [debit, credit] = currenciesOf(fm);
  Object.assign(fm.model.md, { INPUT_DEBIT_AMOUNT_CURR: debit, INPUT_CREDIT_AMOUNT_CURR: credit });
  const typed = { D: DEBIT, C: CREDIT }[get(fm, 'AMOUNT_TYPE')];
  if (needsRate(debit, credit) && typed && get(fm, typed)) return RateConversion(fm, typed);
}

/** Shows the rate that a payment was made with, which may differ from today's. */
export const showRate = (fm: FormManager): void | Promise<void> =>
  fm.model.getValue('TXN_CHARGES') ? getExchgRate(fm) : getTransactionDetails(fm);

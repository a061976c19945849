// Forms that have the payment's currency in a field of its own, and send some values under a second name.
import { asList } from '../../../../framework/core/lists';
import { answerTo, ifAnswered } from '../../../shell/answers';
import { ask, type Codes } from '../../../shell/ask';
import { change, readFrom, type Row, type Rule, type Rules, type Sent } from '../../../shell/form';
import { getHideAmtFldFlag } from '../../../shell/preferences';
import { isKept } from '../../../shell/saved';
import { convertAgain } from '../deal/deal';
import { AMOUNTS, codesOf, firstOf, get, isViewMode, SIDES, withoutCommas } from '../../../shell/fields';
import { nameCurrency } from './conversion';
import { noRate } from './rate';
import { keepAmounts } from './typed-in';
import { whileSo, type States } from '../../../shell/shown';
import type { FormManager } from '../../../../framework/forms/manager';

/**
 * Shows until when a payment in this currency leaves today. That is only good to know, so the payment
 * doesn't wait for it: whoever sends it too late is told so before the summary.
 */
export async function getCcyCutOffTime(fm: FormManager, subProduct: string, functionCode: string): Promise<void> {
  const currency = get(fm, 'BENE_CURRENCY');
  if (!currency) return;
  const codes = { ...codesOf(fm, 'PMNT_TRNFR'), subProduct, function: functionCode };
  const reply = await answerTo(
    fm,
    ['BENE_CURRENCY'],
    async () => (await ifAnswered(ask<Record<string, string | undefined>>(codes, 'GET_CCY_CUT_OFF', { beneCurrency: currency }))) ?? {},
  );
  if (!reply) return;
  const { CUT_OFF_TIME: time, TIME_ZONE = '' } = reply;
  // Payments from accounts at other banks, and standing instructions, have no cut-off time. That of the currency before must not stay.
  const hasNone = !time || get(fm, 'INPUT_SUB_PRODUCT') === 'RMTIFT' || get(fm, 'SI_OPTION') === 'Y';
  const shown = hasNone ? '' : `${time.slice(0, 2)}:${time.slice(2, 4)} ${TIME_ZONE}`;
  change(fm, { set: { CUT_OFF_STAT: shown, CUT_OFF_STAT_AUTH: shown } });
}

/** As `getCcyCutOffTime`, for a form that waits for the payment's day. */
export const showCutOff =
  ({ subProduct, function: functionCode }: Codes): Rule =>
  (fm) =>
    get(fm, 'INPUT_VALUE_DATE') ? getCcyCutOffTime(fm, subProduct, functionCode) : undefined;

/** Offers the currencies of the payment's two accounts. */
export function offerCurrencies(fm: FormManager): void {
  const field = 'PAYMENT_CURRENCY';
  // LOCAL_CCY is the payee's own currency, in forms where BENE_CURRENCY is the one that was chosen.
  const known = [...new Set([get(fm, 'INPUT_DEBIT_CURRENCY'), firstOf(fm, 'LOCAL_CCY', 'BENE_CURRENCY')].filter(Boolean))];
  const chosen = get(fm, field);
  fm.updateComboRawStore(field, known, known);
  // Choosing a payee has set BENE_CURRENCY to theirs. But cut-off time and deals are for the payment's currency.
  change(fm, known.includes(chosen) ? { set: { [field]: chosen, BENE_CURRENCY: chosen } } : { empty: [field], unmark: [field] });
}

const brought = new WeakMap<FormManager, string>();
/**
 * Notes the currency that comes with an account or a country. Returns true if it
 * should replace the current one, which it doesn't if the user has chosen that.
 */
export function bringCurrency(fm: FormManager, field: string, currency: string): boolean {
  const held = get(fm, field);
  const isFree = !held || held === brought.get(fm);
  brought.set(fm, currency);
  return isFree && held !== currency;
}

/** When the payment's currency goes with its account or bank: the amounts in it go, too. */
export function currencyGone(fm: FormManager): void {
  change(fm, { empty: get(fm, 'AMOUNT_TYPE') === 'C' ? AMOUNTS : ['INPUT_CREDIT_AMOUNT'] });
  noRate(fm);
}

/** Offers the countries to which this account may pay. */
export async function getAdhocCountryList(fm: FormManager): Promise<void> {
  if (!fm.findField('BENE_COUNTRY_ADH')) return;
  const { COUNTRY_LIST } = await ask<{ COUNTRY_LIST?: Row | Row[] }>(codesOf(fm, 'PMNT_TRNFR'), 'GET_ADHOC_COUNTRY_LIST', {
    INPUT_DEBIT_ACC_NO: get(fm, 'INPUT_DEBIT_ACC_NO'),
  });
  const countries: Row[] = asList(COUNTRY_LIST);
  fm.updateComboRawStore(
    'BENE_COUNTRY_ADH',
    countries.map(({ CODE }) => CODE),
    countries.map(({ DESCRIPTION }) => DESCRIPTION),
  );
}

/** The payee's country, which decides from which accounts can be paid. */
export const payeeCountry = (fm: FormManager): string =>
  firstOf(fm, 'INPUT_BENE_COUNTRY_COD', 'BENE_COUNTRY_ADH', 'BILLPAY_COUNTRY', 'BILLER_COUNTRY').replace(/^Select$/, '');

export function paymentCurrency(field: string): { shown: States; sent: Sent; on: Rules } {
  const begin = (fm: FormManager): void => {
    nameCurrency(fm, field);
    const { md } = fm.model;
    md.CDFLAG ||= 'D';
    if (!md.DEB_AMT_RADIO && !md.PYMNT_AMT_RADIO) Object.assign(md, { DEB_AMT_RADIO: 'DEBAMT', PYMNT_AMT_RADIO: '1' });
  };
  const chosen: Rule = async (fm, currency) => {
    change(fm, { set: { BENE_CURRENCY: currency, INPUT_CREDIT_CCY: currency, INPUT_CREDIT_AMOUNT_CURR: currency } });
    keepAmounts(fm);
    const { subProduct, function: functionCode } = codesOf(fm);
    await Promise.all([getCcyCutOffTime(fm, subProduct, functionCode), convertAgain(fm)]);
  };
  const isKnown = (fm: FormManager): boolean => Boolean(get(fm, 'INPUT_DEBIT_ORG_ACC_NO') && get(fm, field));
  const amountShown = (fm: FormManager): boolean => getHideAmtFldFlag() !== 'Y' || isViewMode(fm) || isKnown(fm);
  return {
    shown: { FORM_EXCHNG_RATE: (fm) => get(fm, 'EXCHNG_RATE_DTLS'), ...whileSo(amountShown, ...AMOUNTS, ...SIDES) },
    sent: {
      ...readFrom({ INPUT_CREDIT_AMOUNT_CURR: field, INPUT_CREDIT_CCY: field }),
      ...Object.fromEntries(AMOUNTS.map((amount) => [amount, (typed: unknown) => withoutCommas(String(typed ?? ''))])),
      LLD_FLAG: (flag) => flag || 'N',
    },
    on: {
      vyrpreinitialize: { form: begin },
      // A saved payment has its account, but not the list of countries. After a summary the list is still there.
      vyrafterinitialized: {
        form: (fm) => (isViewMode(fm) || isKept(fm) || !get(fm, 'INPUT_DEBIT_ACC_NO') ? undefined : getAdhocCountryList(fm)),
      },
      vyrafterselect: { INPUT_DEBIT_ORG_ACC_NO: getAdhocCountryList },
      vyrchange: { [field]: chosen },
    },
  };
}

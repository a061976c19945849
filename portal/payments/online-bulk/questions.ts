// What the bank is asked about the payment that is being typed. A question reads all it needs from the form, and only writes the bank's answer:
// it can be asked again at any time, without undoing what was typed meanwhile. An answer counts only while the form would still ask the same.
import { answerTo, ifAnswered } from '../../shell/answers';
import { ask } from '../../shell/ask';
import { offer } from '../../shell/choices';
import { AMOUNTS, codesOf, get, isZero, withoutCommas } from '../../shell/fields';
import { change, type Rule } from '../../shell/form';
import { boundValueDate } from '../../shell/payment-data';
import { nameCurrency } from '../core/amounts/conversion';
import { getCcyCutOffTime } from '../core/amounts/currency';
import { noRate, RateConversion } from '../core/amounts/rate';
import { askContracts } from '../core/deal/contracts';
import { dayOf } from '../core/schedule/days';
import { daysOfAccount } from '../core/schedule/value-date';
import { TYPE, type Kind } from './kinds';
import type { FormManager } from '../../../framework/forms/manager';

/** The currencies of the account and of the payment. Until one is chosen, the payee's own counts. */
const currenciesOf = (fm: FormManager, { prefix }: Kind): [debit: string, credit: string] => [
  get(fm, 'INPUT_DEBIT_CURRENCY'),
  get(fm, `${prefix}PAYMENT_CURRENCY`) || get(fm, 'LOCAL_CCY'),
];
export const isAcrossCurrencies = (fm: FormManager, kind: Kind): boolean => new Set(currenciesOf(fm, kind).filter(Boolean)).size > 1;

/** The rates of the booked deals that the form offers, and what they are for. */
const deals = new WeakMap<FormManager, { about: string; rates: Map<string, string> }>();
export const rateOf = (fm: FormManager, deal = ''): string | undefined => deals.get(fm)?.rates.get(deal);

/** The questions of one kind. Asked by another field's rule, the same question takes the place of the one before. */
export function questionsOf(kind: Kind): Record<'askDays' | 'offerDeals' | 'convert' | 'showCutOff' | 'checkLimit', Rule> {
  const own = (field: string) => kind.prefix + field;
  const [currency, amount, deal, day] = ['PAYMENT_CURRENCY', 'PAYMENT_AMOUNT', 'CONTRACTS', 'INPUT_VALUE_DATE'].map(own);
  return {
    /** On which days the account can pay. A chosen day stays, unless it is too early. */
    async askDays(fm) {
      const dates = await answerTo(fm, [TYPE, 'INPUT_DEBIT_ACC_NO'], () => daysOfAccount(fm, codesOf(fm)));
      if (!dates) return;
      boundValueDate(fm, dates, day);
      const [chosen, first] = [dayOf(get(fm, day)), dayOf(dates.CURRENT_BUSINESS_DATE)];
      if (first && (!chosen || chosen < first)) change(fm, { choose: { [day]: dates.CURRENT_BUSINESS_DATE } });
    },

    /** The deals that the company has booked for these two currencies, and that still count on the payment's day. */
    async offerDeals(fm) {
      if (kind.isCard) return;
      const [debit, credit] = currenciesOf(fm, kind);
      const about = [deal, debit, credit].join();
      // Deals for other currencies go at once: the bank's list for the new ones may come late, or never.
      if (deals.get(fm)?.about !== about) {
        deals.delete(fm);
        offer(fm, deal, [], 'DEAL_REF');
      }
      if (!debit || !credit || debit === credit) return change(fm, { choose: { [deal]: '' } });
      const reply = await ifAnswered(
        answerTo(fm, [TYPE, 'INPUT_DEBIT_ORG_ACC_NO', 'LOCAL_CCY', currency, day], () =>
          askContracts({
            DEBIT_ACC: get(fm, 'INPUT_DEBIT_ORG_ACC_NO'),
            DEBIT_CCY: get(fm, 'INPUT_DEBIT_CCY'),
            PAYMENT_CCY: get(fm, currency),
            PAYMENT_AMOUNT: get(fm, 'INPUT_CREDIT_AMOUNT'),
            DEBIT_AMOUNT: get(fm, amount),
            INPUT_VALUE_DATE: get(fm, day),
          }),
        ),
      );
      if (!reply) return;
      const { CONTRACTS = [] } = reply;
      const rates = new Map(CONTRACTS.map(({ DEAL_REF, DEAL_RATE }) => [DEAL_REF, DEAL_RATE]));
      deals.set(fm, { about, rates });
      // The user may have chosen one while the bank was being asked.
      const chosen = get(fm, deal);
      offer(fm, deal, CONTRACTS, 'DEAL_REF');
      change(fm, rates.has(chosen) ? { set: { [deal]: chosen } } : { choose: { [deal]: '' } });
    },

    /** Works out the amount on the other side. It is empty until the bank has answered, and the payment can't be added without it. */
    convert(fm) {
      const [typedIn, typed] = [get(fm, currency), withoutCommas(get(fm, amount))];
      const [own, other] = typedIn === get(fm, 'INPUT_DEBIT_CURRENCY') ? AMOUNTS : AMOUNTS.toReversed();
      change(fm, { set: { [own]: typed, [other]: '', DEAL_REF_NO: get(fm, deal), INPUT_VALUE_DATE: get(fm, day) } });
      nameCurrency(fm, currency);
      return typedIn && !isZero(typed) ? RateConversion(fm, own) : noRate(fm);
    },

    /** Until when it leaves today. */
    showCutOff(fm) {
      const { subProduct, function: functionCode } = codesOf(fm);
      return getCcyCutOffTime(fm, subProduct, functionCode);
    },

    /** Whether the chosen system within India takes the amount. */
    async checkLimit(fm) {
      const [typed, system] = [withoutCommas(get(fm, amount)), get(fm, own('PAYMENT_TYPE'))];
      if (!typed || !system) return;
      const reply = await answerTo(fm, [amount, own('PAYMENT_TYPE')], () =>
        ask(codesOf(fm, 'PMNT_TRNFR'), 'VALIDATE_PAY_LIMIT', {
          INPUT_CREDIT_AMOUNT: typed,
          INPUT_CREDIT_CCY: get(fm, currency),
          PAY_TYPE: system,
        }),
      );
      if (reply) change(fm, reply.ERR_MSG ? { mark: { [amount]: reply.ERR_MSG } } : { unmark: [amount] });
    },
  };
}

import { labels } from '../build';
import { dailyLimits } from '../booking';
import { businessDay } from '../payments/days';
import { euroText } from '../payments/rates';
import { begin } from '../payments/shared';
import type { Answer, Share } from '../share';
import type { Fields } from '../transactions';
import type { Pair } from '../words';

// A payment to a provider where the bank has no form for it: the day and what is left of the limit come with the first answer.

const first: Answer = (call) => {
  const { limit, used } = dailyLimits(call.ledger, call.user);
  return {
    ...(begin(call) as Fields),
    VALUE_DATE: { INPUT_VALUE_DATE: businessDay() },
    BASE_CURRENCY: 'EUR',
    USED_PAY_LIMIT: euroText(used),
    AVAIL_PAY_LIMIT: euroText(limit - used),
  };
};

/** The others are those of the form. */
const texts: Record<string, Pair> = {
  UTILITY_PAYMENT: ['Payment to a provider', 'سداد لمزود خدمة'],
  AMOUNT_TYPE: ['Which amount is fixed', 'المبلغ الثابت'],
  CREDIT_AMOUNT: ['What the provider gets', 'ما يتلقاه المزود'],
  DEBIT_AMOUNT: ['What leaves the account', 'المبلغ المخصوم'],
  USED_PAY_LMT_UTIL: ['Used payment limit', 'المستخدم من حد اليوم'],
  AVAIL_PAY_LMT_UTIL: ['Available payment limit', 'المتبقي من حد اليوم'],
};

export const providers: Share = {
  /** Bills have the same codes, and a form that the bank does describe. */
  sentBy: { CONT_BILL_PAY: ({ UTILITY_SERVICE_PROVIDER_NAME }) => (UTILITY_SERVICE_PROVIDER_NAME ? 'FORM_PAYMNT_UTIL' : 'FORM_BILL_PAY') },
  replies: { 'INIT_ACTION CRUTIL': first },
  texts: {
    FORM_PAYMNT_UTIL: labels(texts),
    BILLER_INITIATE: labels({ BILLER_INITIATE: ['Payee', 'المستفيد من الفواتير'] }),
    CASH: { DELETE_UTIL_SUCC: ['The payment to a provider was deleted.', 'حُذف السداد لمزود الخدمة.'] },
  },
};

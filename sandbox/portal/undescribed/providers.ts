import { labels } from '../build';
import { dailyLimits } from '../booking';
import { businessDay } from '../payments/days';
import { euroText } from '../payments/rates';
import { begin } from '../payments/shared';
import { refuse } from '../refusals';
import type { Answer, Share } from '../share';
import { findTransaction, transactionRow, type Fields } from '../transactions';
import type { Pair } from '../words';

// For the portal's own window that pays a provider: the first answer brings the day and what is left of the limit, or the payment to be copied.

const first: Answer = (call) => {
  const { INPUT_MODE, INPUT_REFERENCE_NO } = call.params;
  if (INPUT_MODE === 'UTIL_CLONE') {
    const copied = findTransaction(call.ledger, call.user, INPUT_REFERENCE_NO);
    return copied ? { success: 'true', DETAIL: transactionRow(copied) } : refuse('UNKNOWN_TXN');
  }
  const { limit, used } = dailyLimits(call.ledger, call.user);
  return {
    ...(begin(call) as Fields),
    VALUE_DATE: { INPUT_VALUE_DATE: businessDay() },
    BASE_CURRENCY: 'EUR',
    USED_PAY_LIMIT: euroText(used),
    AVAIL_PAY_LIMIT: euroText(limit - used),
  };
};

/** The window's other texts are those of the form. */
const texts: Record<string, Pair> = {
  UTILITY_PAYMENT: ['Payment to a provider', 'سداد لمزود خدمة'],
  AMOUNT_TYPE: ['Which amount is fixed', 'المبلغ الثابت'],
  CREDIT_AMOUNT: ['What the provider gets', 'ما يتلقاه المزود'],
  DEBIT_AMOUNT: ['What leaves the account', 'المبلغ المخصوم'],
  USED_PAY_LMT_UTIL: ['Used payment limit', 'المستخدم من حد اليوم'],
  AVAIL_PAY_LMT_UTIL: ['Available payment limit', 'المتبقي من حد اليوم'],
};

export const providers: Share = {
  /** Bills have the same codes, but the bank does describe their form. */
  sentBy: { CONT_BILL_PAY: ({ UTILITY_SERVICE_PROVIDER_NAME }) => (UTILITY_SERVICE_PROVIDER_NAME ? 'FORM_PAYMNT_UTIL' : 'FORM_BILL_PAY') },
  replies: { 'INIT_ACTION CRUTIL': first },
  texts: {
    FORM_PAYMNT_UTIL: labels(texts),
    BILLER_INITIATE: labels({ BILLER_INITIATE: ['Payee', 'المستفيد من الفواتير'] }),
    CASH: { DELETE_UTIL_SUCC: ['The payment to a provider was deleted.', 'حُذف السداد لمزود الخدمة.'] },
  },
};

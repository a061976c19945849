import { labels } from '../build';
import { dailyLimits } from '../booking';
import { euroText } from '../payments/rates';
import { begin, beginDated } from '../payments/shared';
import { refuse } from '../refusals';
import type { Answer, Share } from '../share';
import { findTransaction, transactionRow } from '../transactions';
import type { Pair } from '../words';

// For the forms that pay bills, and the portal's own window for them: the first answer brings the days and what is left of the limit.

const first: Answer = (call) => {
  const { limit, used } = dailyLimits(call.ledger, call.user);
  return { ...beginDated(call), BASE_CURRENCY: 'EUR', USED_PAY_LIMIT: euroText(used), AVAIL_PAY_LIMIT: euroText(limit - used) };
};
const copied: Answer = (call) => {
  const { INPUT_MODE, INPUT_REFERENCE_NO } = call.params;
  if (INPUT_MODE !== 'UTIL_CLONE') return begin(call);
  const found = findTransaction(call.ledger, call.user, INPUT_REFERENCE_NO);
  return found ? { success: 'true', DETAIL: transactionRow(found) } : refuse('UNKNOWN_TXN');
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
  replies: { 'INIT_ACTION UTIL_PAY': first, 'INIT_ACTION CRUTIL': copied },
  texts: {
    FORM_PAYMNT_UTIL: labels(texts),
    BILLER_INITIATE: labels({ BILLER_INITIATE: ['Payee', 'المستفيد من الفواتير'] }),
    CASH: { DELETE_UTIL_SUCC: ['The payment to a provider was deleted.', 'حُذف السداد لمزود الخدمة.'] },
  },
};

import type { Fields, Transaction } from '../transactions';

/** Only these forms keep AMOUNT_TYPE. In all others, the user's choice says which amount was typed, and in some of them CDFLAG. */
const withAmountType = [
  ...['CRIFT', 'CRRNTS', 'CUKRNT', 'MESRNT', 'CRIBT_T', 'CRTTT', 'FCYDD'].map((kind) => `FORM_PAYMNT_${kind}`),
  'FORM_PAYMENT_CBFT',
];

/** What the bank gives back of a payment, where that isn't all that it got. */
export const keptOf = ({ formId = '', data }: Pick<Transaction, 'formId' | 'data'>): Fields =>
  data.PYMNT_AMT_RADIO && !withAmountType.includes(formId) ? { AMOUNT_TYPE: undefined } : {};

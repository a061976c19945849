import { withoutOtherForms } from '../cheques/undescribed';
import type { Meddle } from '../meddle';
import type { Fields } from '../transactions';

// The same bank, had it never described its payment forms: the portal then opens windows of its own at a desk.

const forms = /FORM_(PAYMNT_CRIFT|PAYMNT_CRRNTS|PAYMNT_CRIBT_T|INTRABANK_FT|PAYMNT_CRTTT|PAYMENT_CBFT)/;
const functions = /^(CRIFT|CRRNTS|CRIBT|CRTTT)$/;

/** The account whose row has opened the window stands by itself, and the kinds of payment that the user may make. */
const firstValues = ({ CURRENT_BUSINESS_DATE, ...account }: Fields, subProduct: string): Fields => ({
  success: 'true',
  SUBPRODUCT_LIST: [subProduct],
  CURRENT_BUSINESS_DATE,
  ...(account.INPUT_DEBIT_ACC_NO ? { DEBIT_DETAILS: [account] } : {}),
});

export const withoutPaymentForms: Meddle = (params, described) => {
  const answer = withoutOtherForms(params, described);
  const { INPUT_ACTION, FORM_ID, INPUT_SUB_PRODUCT, INPUT_FUNCTION_CODE, MODE } = params;
  if (INPUT_ACTION === 'GET_FORM_METADATA' && forms.test(FORM_ID)) return JSON.stringify({ response: { value: {} } });
  if (INPUT_ACTION === 'INIT_ACTION' && functions.test(INPUT_FUNCTION_CODE))
    return JSON.stringify(firstValues(JSON.parse(answer), INPUT_SUB_PRODUCT));
  if (INPUT_ACTION === 'GET_TXN' && MODE === 'EDIT')
    return JSON.stringify({ ...JSON.parse(answer), INIT: { ENTITLEMENT_CHECK_EDIT: 'SUCCESS' } });
  // Nor does it say with which form a payment was made.
  return answer.replaceAll(new RegExp(`"FORM_ID":"${forms.source}"`, 'g'), '"FORM_ID":""');
};

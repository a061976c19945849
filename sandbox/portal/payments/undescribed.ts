import { withoutOtherForms } from '../cheques/undescribed';
import type { Meddle } from '../meddle';
import type { Fields } from '../transactions';

// The same bank, had it never described its payment forms: the portal then opens windows of its own at a desk.

const forms =
  /FORM_(PAYMNT_CRIFT|PAYMNT_CRRNTS|PAYMNT_CRIBT_T|INTRABANK_FT|PAYMNT_CRTTT|PAYMENT_CBFT|CARDPYMNT_INIT|TP_CARD_PAYMENT|RECPAY_AMNDSI|RECPAY_CNCLSI)/;
const functions = /^(CRIFT|CRRNTS|CRIBT|CRTTT|CRDPI)$/;

/** The account whose row has opened the window stands by itself, and the kinds of payment that the user may make. */
const firstValues = ({ CURRENT_BUSINESS_DATE, ...account }: Fields, subProduct: string): Fields => ({
  success: 'true',
  SUBPRODUCT_LIST: [subProduct],
  CURRENT_BUSINESS_DATE,
  DEBIT_DETAILS: account.INPUT_DEBIT_ACC_NO ? [account] : [],
});
/** The same for cards, which have names of their own. */
const firstOfCard = ({ CURRENT_BUSINESS_DATE: INPUT_VALUE_DATE, ...account }: Fields): Fields => {
  const debit = {
    ...account,
    DEBIT_ACC_NUM: account.INPUT_DEBIT_ORG_ACC_NO,
    DEBIT_ACC_NAME: account.INPUT_DEBIT_ACC_NAME,
    DEBIT_BRANCH: account.INPUT_DEBIT_BRANCH,
    DEBIT_BANK: account.BANK_NAME,
    input_debit_acc_no: account.INPUT_DEBIT_ACC_NO,
  };
  return {
    success: 'true',
    INPUT_MODE: 'CARD_INITIATE',
    ENTITLEMENT_CHECK: ['Y'],
    SELECTED_DETAILS_DEBIT: account.INPUT_DEBIT_ACC_NO ? [debit] : [],
    VALUE_DATE: { INPUT_VALUE_DATE },
  };
};

export const withoutPaymentForms: Meddle = (params, described) => {
  const answer = withoutOtherForms(params, described);
  const { INPUT_ACTION, FORM_ID, INPUT_SUB_PRODUCT, INPUT_FUNCTION_CODE, INPUT_MODE, MODE } = params;
  if (INPUT_ACTION === 'GET_FORM_METADATA' && forms.test(FORM_ID)) return JSON.stringify({ response: { value: {} } });
  if (INPUT_ACTION === 'INIT_ACTION' && functions.test(INPUT_FUNCTION_CODE) && !INPUT_MODE) {
    const known = JSON.parse(answer);
    return JSON.stringify(INPUT_FUNCTION_CODE === 'CRDPI' ? firstOfCard(known) : firstValues(known, INPUT_SUB_PRODUCT));
  }
  if (INPUT_ACTION === 'GET_TXN' && MODE === 'EDIT')
    return JSON.stringify({ ...JSON.parse(answer), INIT: { ENTITLEMENT_CHECK_EDIT: 'SUCCESS' } });
  // Nor does it say with which form a payment was made.
  return answer.replaceAll(new RegExp(`"FORM_ID":"${forms.source}"`, 'g'), '"FORM_ID":""');
};

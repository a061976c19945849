import type { Params } from '../portal-env';
import type { Fields } from '../transactions';

// What else the same bank had never described: cheque books and drafts, payments to providers, files and batches of payments, details of accounts and loans.

const forms =
  /FORM_(CHEQUES_CHQREQ|PAYMNT_FR?CYDD|PAYMNT_CRMCQ|PAYMNT_UTIL(?!_)|PAYMNT_FILE_UPLOAD|FILE_VER|(ADD|VIEW|ADD_TO)_BATCH|REJ_BAT|BATCH_CONFIRM|ACCSUM_DETAIL|LOANISS_DETAIL)/;

/** The answer as that bank gives it. */
export function withoutOtherForms({ INPUT_ACTION, FORM_ID, INPUT_SUB_PRODUCT, INPUT_FUNCTION_CODE }: Params, answer: string): string {
  if (INPUT_ACTION === 'GET_FORM_METADATA' && forms.test(FORM_ID)) return JSON.stringify({ response: { value: {} } });
  if (INPUT_ACTION === 'INIT_ACTION' && /^(CRFCDD|CRMCQ)$/.test(INPUT_FUNCTION_CODE)) {
    const { CURRENT_BUSINESS_DATE, COLLECTION_BRANCH_LIST, ...account } = JSON.parse(answer) as Fields;
    const DEBIT_DETAILS = account.INPUT_DEBIT_ACC_NO ? [account] : [];
    return JSON.stringify({
      success: 'true',
      SUBPRODUCT_LIST: [INPUT_SUB_PRODUCT],
      CURRENT_BUSINESS_DATE,
      COLLECTION_BRANCH_LIST,
      DEBIT_DETAILS,
    });
  }
  return answer.replaceAll(new RegExp(`"FORM_ID":"${forms.source}\\w*"`, 'g'), '"FORM_ID":""');
}

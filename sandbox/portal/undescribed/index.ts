import { businessDay } from '../payments/days';
import type { Meddle } from '../meddle';
import type { Fields } from '../transactions';

// The same bank without descriptions of these forms: the portal then opens its own windows on computers.

const ofBatches = ['ADD_BATCH', 'VIEW_BATCH', 'ADD_TO_BATCH', 'REJ_BAT', 'BATCH_CONFIRM'];
/** Forms for which the portal has windows of its own. */
const forms = new Set(
  [
    ['PAYMNT_CRIFT', 'PAYMNT_CRRNTS', 'PAYMNT_CRIBT_T', 'PAYMNT_CRTTT', 'INTRABANK_FT', 'PAYMENT_CBFT', 'PAYMNT_UTIL'],
    ['CARDPYMNT_INIT', 'TP_CARD_PAYMENT'],
    ['PAYMNT_FCYDD', 'PAYMNT_FRCYDD', 'PAYMNT_CRMCQ', 'CHEQUES_CHQREQ'],
    ['RECPAY_AMNDSI', 'RECPAY_CNCLSI'],
    ofBatches,
    ['PAYMNT_FILE_UPLOAD', 'FILE_VER', 'FILE_VER_PAYROLL'],
    ['ACCSUM_DETAIL', 'DPACSVS_DETAIL', 'LOANISS_DETAIL'],
  ]
    .flat()
    .map((name) => `FORM_${name}`)
    .concat('BENE_INITIATE', 'BILLER_INITIATE', 'FORM_LQDY_ICLA', 'FORM_LQDY_ICLA_AMEND', 'FORM_ACTIVE_TRANS_ICLA'),
);
const containers = new Set([
  'BENE_INITIATE',
  'BILLER_INITIATE',
  'CONTAINER_ICLA',
  'CONTAINER_ICLA_AMEND',
  'CONTAINER_ICL',
  // Here a form is read once more before it is sent.
  'CONT_LOAN_REQ_PRE',
  'CONT_OD_REQ_PRE',
  'CONTAINER_CHQPCF',
  'CONT_EIP_REG_VIR_CONF',
  'CONT_STOP_CHEQUE_CONF',
  ...ofBatches.map((name) => `CONTAINER_${name}`),
  ...['ACCSUM_DETAIL', 'DPACSVS_DETAIL', 'ISLAM_LOANSUM_DETAIL'].map((name) => `CON_FORM_${name}`),
]);
/** Menu entries that open one of these forms, and for which the portal has no window of its own: a bank without the form doesn't offer them. */
const withoutWindow = new Set(['CONTAINER_CBFT', 'PAYMNT_CUSTOMER', 'DRAFT_FOR_PLACE', 'CONTAINER_TP_CARD', 'FILE_UPLOAD']);
const isOffered = ({ item_id, WS_MENU_ID }: Fields): boolean => !withoutWindow.has(String(item_id ?? WS_MENU_ID));
/** The metadata without these entries, in the workspaces' menus and in the search. */
const offered = (metadata: string): string =>
  metadata.replace(
    /^(.*\.set(?:Workspaces|PraskMetaData))\((.*)\);$/gm,
    (_, setter: string, value: string) =>
      `${setter}(${JSON.stringify(JSON.parse(value), (_key, held) => (Array.isArray(held) ? held.filter(isOffered) : held))});`,
  );
/** Function codes of payments whose first values are answered here. Cards have their own. */
const begun = ['CRIFT', 'CRRNTS', 'CRIBT', 'CRTTT', 'CRDPI', 'CRFCDD', 'CRMCQ'];

/** First values: the kinds of payment that the user may make and, in a list of its own, the account whose row has opened the window. */
const firstValues = (
  { CURRENT_BUSINESS_DATE, COLLECTION_BRANCH_LIST, CHEQUE_INIT_DATA, ...account }: Fields,
  subProduct: string,
): Fields => ({
  success: 'true',
  SUBPRODUCT_LIST: [subProduct],
  CURRENT_BUSINESS_DATE,
  COLLECTION_BRANCH_LIST,
  CHEQUE_INIT_DATA,
  DEBIT_DETAILS: account.INPUT_DEBIT_ACC_NO ? [account] : [],
});
/** The same for cards, which have names of their own. */
const firstOfCard = ({ VALUE_DATE, ...account }: Fields): Fields => {
  const debit = {
    ...account,
    DEBIT_ACC_NUM: account.INPUT_DEBIT_ORG_ACC_NO,
    DEBIT_ACC_NAME: account.INPUT_DEBIT_ACC_NAME,
    DEBIT_BRANCH: account.INPUT_DEBIT_BRANCH,
    DEBIT_BANK: account.INPUT_DEBIT_BANK,
    input_debit_acc_no: account.INPUT_DEBIT_ACC_NO,
  };
  return {
    success: 'true',
    INPUT_MODE: 'CARD_INITIATE',
    ENTITLEMENT_CHECK: ['Y'],
    SELECTED_DETAILS_DEBIT: account.INPUT_DEBIT_ACC_NO ? [debit] : [],
    VALUE_DATE,
  };
};

/** How the bank describes the menu and the buttons of a list. Without it, the portal goes by the user's rights. */
const ofMenus = ['CONTEXT_MENU_LIST', 'FLD_BBAR_BUTTONS', 'FLD_SELECTION_TYPE', 'MENUS_AVAILABLE'];
const withoutMenus = (answer: string): string =>
  JSON.stringify(JSON.parse(answer, (name, held: unknown) => (ofMenus.includes(name) ? undefined : held)));

/** The details of a request to change or end a standing instruction call the instruction and its frequency otherwise. */
const ofInstruction = ['AUTH_DETAIL', 'AUTH_CNDETAIL'];

export const describesNoForms: Meddle = (params, answer) => {
  const { INPUT_ACTION, WIDGET_ID, PAGE_CODE_TYPE, FORM_ID, FORM_CONTAINER_ID, INPUT_SUB_PRODUCT, INPUT_FUNCTION_CODE, INPUT_MODE, MODE } =
    params;
  const isUnknown = INPUT_ACTION === 'GET_FORM_METADATA' ? forms.has(FORM_ID) : containers.has(FORM_CONTAINER_ID);
  if (isUnknown) return JSON.stringify({ response: { value: {} } });
  if (INPUT_ACTION === 'INIT_ACTION' && begun.includes(INPUT_FUNCTION_CODE) && !INPUT_MODE) {
    const known = JSON.parse(answer);
    return JSON.stringify(INPUT_FUNCTION_CODE === 'CRDPI' ? firstOfCard(known) : firstValues(known, INPUT_SUB_PRODUCT));
  }
  if (ofInstruction.includes(PAGE_CODE_TYPE))
    answer = answer.replace('"EXEC_FREQ":', '"PAY_EVERY":').replace('"SI_REF_NO":', '"OD_HOST_REF_NO":');
  if (WIDGET_ID === 'WGT_ACTIVITY_LIST') answer = withoutMenus(answer);
  if (INPUT_ACTION === 'GET_TXN' && MODE === 'EDIT')
    return JSON.stringify({ ...JSON.parse(answer), INIT: { ENTITLEMENT_CHECK_EDIT: 'SUCCESS', CURRENT_BUSINESS_DATE: businessDay() } });
  // Rows don't name the form that a transaction was made with either.
  return offered(answer).replaceAll(/"FORM_ID":"(\w+)"/g, (field, id: string) => (forms.has(id) ? '"FORM_ID":""' : field));
};

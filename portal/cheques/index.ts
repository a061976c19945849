// The forms of cheques: how each opens, what it is for, and where its rules are.
import { rowMenu, workspaceMenu } from '../shell/open';
import { transactionForm } from '../shell/transactions';

export const chequeBook = transactionForm({
  form: 'FORM_CHEQUES_CHQREQ', container: 'CONTAINER_CHQBUK', exit: 'CANCEL',
  codes: { product: 'CORESVS', subProduct: 'CHEQUES', function: 'CHQREQ', page: 'REQ_CHEQ' },
  rules: () => import('./book'),
});

rowMenu({
  CONTEXT_REQUEST_CHEQUE_BOOK: {
    ...chequeBook,
    fill: {
      INPUT_DEBIT_VAL: 'OD_ACC_NO', INPUT_DEBIT_VAL_M: 'OD_ACC_NO', INPUT_DEBIT: 'OD_PORTAL_ACC_NO', CC: 'OD_CCY_CODE',
      ACC_NAM: ({ OD_ACC_NAME, ACCOUNT_NAME }) => OD_ACC_NAME || ACCOUNT_NAME, ALIAS_NAM: 'ALIAS_NAME', ACC_TYP: 'OD_ACC_TYPE_2',
      AVAIL_BALNCE: 'CURR_AVAIL_BAL_AMT', COL: 'BRANCH_NAME', BRANCH: 'BRANCH_NAME', COUNTRY_NAME: 'TXT_NAMCOUNTRY',
      INPUT_DEBIT_COUNTRY_COD: 'COD_COUNTRY',
    },
    set: { CHE_DEL: 'At Branch' },
  },
});
workspaceMenu({ CHQ_BOOK_REQ: chequeBook });

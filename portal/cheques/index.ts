// The forms of cheques: how each opens, what it is for, and where its rules are.
import { fromAccountRow } from '../shell/account';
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
    fill: fromAccountRow({
      shown: ['INPUT_DEBIT_VAL', 'INPUT_DEBIT_VAL_M'], number: 'INPUT_DEBIT', name: 'ACC_NAM', alias: 'ALIAS_NAM', type: 'ACC_TYP', currency: 'CC',
      available: 'AVAIL_BALNCE', branch: ['COL', 'BRANCH'], country: 'COUNTRY_NAME', countryCode: 'INPUT_DEBIT_COUNTRY_COD',
    }),
    set: { CHE_DEL: 'At Branch' },
  },
});
workspaceMenu({ CHQ_BOOK_REQ: chequeBook });

// The forms of cheques: how each opens, what it is for, and where its rules are.
import { transactionForm } from '../shell/transactions';

export const chequeBook = transactionForm({
  form: 'FORM_CHEQUES_CHQREQ', container: 'CONTAINER_CHQBUK', exit: 'CANCEL',
  codes: { product: 'CORESVS', subProduct: 'CHEQUES', function: 'CHQREQ', page: 'REQ_CHEQ' },
  rules: () => import('./book'),
});

// What else has a window of the app's own. These windows stand beside their products.
import { utilityPayment } from '../../bills';
import { chequeBook, draft, draftForPlace, managersCheque } from '../../cheques';
import { kinds } from '../../uploads';
import { codes as batches } from '../batches';
import { ownWindow } from './stand-in';
import type { Codes } from '../../shell/ask';

/**
 * Importing this module is enough to register the window: ownWindow adds it to the shared list at
 * once, while the function given last runs only when the window's file is needed.
 */
export const bookWindow = ownWindow(
  { id: 'INITIATE_CHEQUE_BOOK_WINDOW', forms: [chequeBook], deleted: 'Cheque Book Request txn no Deleted successfully' },
  () => import('../../cheques/book-window'),
);
const drafts = () => import('../../cheques/draft-windows');
/**
 * Both draft forms lead to this window. Its requests take their codes from the first in the list,
 * `draft`, so the order matters.
 */
export const draftWindow = ownWindow({ id: 'DEMAND_DRAFT', forms: [draft, draftForPlace], deleted: 'DELETE_DD_SUCC' }, drafts);
export const managersChequeWindow = ownWindow({ id: 'MANAGER_CHEQUE', forms: [managersCheque], deleted: 'DELETE_MC_SUCC' }, drafts);
export const utilityWindow = ownWindow(
  { id: 'UTILITY_PAYMENT', forms: [utilityPayment], deleted: 'DELETE_UTIL_SUCC' },
  () => import('../../bills/utility-window'),
);

const ofFiles: Codes = { product: 'PAYMNT', subProduct: 'BULKPAY', function: 'BULKUP', page: 'BLK_UPLOAD' };
const files = () => import('../../uploads/window');
/**
 * `codes` stands after the spread so that those of the upload page win over any that the kind
 * brings along.
 */
export const uploadWindow = ownWindow({ id: 'FILEUPLOAD_WINDOW', forms: [{ ...kinds.BULK_PAYMENT, codes: ofFiles }] }, files);
const ofReview = { container: '', codes: ofFiles };
/**
 * Either form opens this window. Both carry the same codes, so here their order changes nothing in
 * the requests.
 */
export const fileWindow = ownWindow(
  {
    id: 'FILE_TRANSACTION_DETAIL',
    forms: [
      { ...ofReview, form: 'FORM_FILE_VER' },
      { ...ofReview, form: 'FORM_FILE_VER_PAYROLL' },
    ],
    deleted: 'DELETE_FILE_SUCC',
  },
  files,
);

/**
 * Takes what a family of windows shares first, then what differs. Each call of the resulting
 * function registers a window, so an id should be used once: findWindow returns the first entry
 * with that id.
 */
const standsFor = (codes: Codes, load: () => Promise<unknown>) => (id: string, form: string, container: string) =>
  ownWindow({ id, forms: [{ form, container, codes }] }, load);

const ofBatches = standsFor(batches, () => import('../batches/windows'));
export const criteria = ofBatches('BATCH_SEARCH', 'FORM_ADD_BATCH', 'CONTAINER_ADD_BATCH');
export const batchWindow = ofBatches('BATCH_DETAILS', 'FORM_VIEW_BATCH', 'CONTAINER_VIEW_BATCH');
export const adding = ofBatches('AddToBatch', 'FORM_ADD_TO_BATCH', 'CONTAINER_ADD_TO_BATCH');
export const reason = ofBatches('BATCH_REJECT_REASON', 'FORM_REJ_BAT', 'CONTAINER_REJ_BAT');

const details = () => import('../../accounts/windows');
const ofAccounts: Codes = { product: 'CORESVS', subProduct: 'CASASVS', function: 'VSBLTY', page: 'ACCOUNT_DETAIL_VIEW' };
const ofLoans: Codes = { product: 'LOANS', subProduct: 'LOANINQ', function: 'VSBLTY', page: 'LOAN_DETAIL_VIEW' };
/**
 * Accounts and loans have codes of their own, so each needs its own call of standsFor, though one
 * module serves both.
 */
export const accountWindow = standsFor(ofAccounts, details)('ACCOUNT_DETAIL_WIN', 'FORM_ACCSUM_DETAIL', 'CON_FORM_ACCSUM_DETAIL');
export const loanWindow = standsFor(ofLoans, details)('LOAN_DETAIL_WIN', 'FORM_LOANISS_DETAIL', 'CON_FORM_ISLAM_LOANSUM_DETAIL');

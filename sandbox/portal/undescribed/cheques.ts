/*
 * Answers the requests of the windows for cheque books and drafts, and supplies their texts and
 * the list of accounts. For cheque books, begin opens an existing order or a new one, while leaves
 * and account fill in choices and details. Both kinds of draft open with the shared first values
 * plus the branches for collection. These answers save nothing themselves; they look things up in
 * the ledger for the user who calls.
 */
import { findAccount } from '../booking';
import { labels, list, type Column } from '../build';
import { ownAccounts } from '../accounts/balances';
import { begin as firstValues, payingAccount } from '../payments/shared';
import type { Answer, Share } from '../share';
import { findTransaction, type Fields } from '../transactions';
import { words, type Pair } from '../words';
import { branches } from '../cheques/drafts';

// Requests and texts of the portal's own windows for cheque books and drafts.

const begin: Answer = ({ params, ledger, user }) => {
  const { INPUT_MODE, INPUT_REFERENCE_NO, OD_PORTAL_ACC_NO } = params;
  if (INPUT_MODE === 'CHEQUE_EDIT') {
    // Only an order that this user may see is found. Otherwise the answer is still a success, with
    // no details.
    const order = findTransaction(ledger, user, INPUT_REFERENCE_NO);
    // Reference and version come after the saved data so that they win. The data keeps the version
    // number that the form sent: after a correction of version 1 it still says 1, while the order
    // is at 2.
    const details = order && { ...order.data, INPUT_REFERENCE_NO: order.reference, INPUT_VER_NO: String(order.version) };
    return { success: 'true', INPUT_MODE, SELECTED_DETAILS: details ? [details] : [] };
  }
  const account = findAccount(ledger, user.gcif, OD_PORTAL_ACC_NO);
  return { success: 'true', INPUT_MODE, CONTACT: account ? [{ INPUT_DEBIT_ACC_NO: account.number }] : [] };
};

/** Orders of more than three books are only for thick ones. */
const leaves: Answer = ({ params }) => ({
  success: 'true',
  BKS_DTLS: (Number(params.NBR) > 3 ? ['50'] : ['25', '50']).map((NO_LEV_REQ) => ({ NO_LEV_REQ })),
});

const account: Answer = ({ params, ledger, user }) => {
  const found = findAccount(ledger, user.gcif, params.INPUT_DEBIT_ACC_NO);
  // An account that isn't found gives an empty list, not a refusal.
  const ACCDET = found ? [{ OD_CCY_CODE: found.currency, OD_ACC_TYPE: found.type, OD_ACC_NAME: found.name }] : [];
  return { success: 'true', ACCDET: { ACCDET } };
};

/**
 * Its name is also the key in the replies below, through the shorthand, so renaming it would
 * change what the windows receive. It is built once, when the module loads.
 */
const COLLECTION_BRANCH_LIST = Object.entries(branches).map(([BRANCH_CODE, { name }]) => ({ BRANCH_CODE, DESCRIPTION: words(...name) }));
/**
 * What is in more replaces first values of the same name.
 */
const beginning =
  (more: Fields): Answer =>
  (call) => ({ ...(firstValues(call) as Fields), ...more });

const columns: Column[] = [
  ['INPUT_ORG_ACC_NO', ['Account', 'الحساب']],
  ['INPUT_DEBIT_CURRENCY', ['Currency', 'العملة']],
];
/** The window's other texts are those of the form. */
const bookTexts: Record<string, Pair> = {
  INITIATE_CHEQUE_BOOK_WINDOW: ['Cheque book', 'دفتر شيكات'],
  ACC_TYP: ['Type', 'النوع'],
  CC: ['Currency', 'العملة'],
  AT_BRNCH: ['We collect them', 'نستلمها من الفرع'],
  BY_MAIL: ['Send them to us', 'أرسلوها إلينا'],
  ADD_1: ['Second line', 'السطر الثاني'],
  ADD_2: ['Third line', 'السطر الثالث'],
  PINCODE: ['Postcode', 'الرمز البريدي'],
  STATE: ['City', 'المدينة'],
  COUNTRY_CODE: ['Country', 'البلد'],
};
/**
 * One set of texts for both kinds of draft. It can't be merged with bookTexts, because they share
 * keys with different wording: AT_BRNCH is 'We collect it' here and 'We collect them' there.
 */
const draftTexts: Record<string, Pair> = {
  DEMAND_DRAFT: ['Draft', 'شيك مصرفي'],
  MANAGER_CHEQUE: ['Manager’s cheque', 'شيك مصرفي مصدق'],
  Address1: ['Payable in', 'بلد الدفع'],
  Address2: ['City', 'المدينة'],
  DRAFT_PLACE: ['Paid out', 'مكان الدفع'],
  DRAFT_DELIVERY: ['Delivery', 'التسليم'],
  AT_BRNCH: ['We collect it', 'نستلمه من الفرع'],
  BY_MAIL: ['Send it by mail', 'إرساله بالبريد'],
  collecBranch: ['Branch', 'الفرع'],
  authPerson: ['Who collects it', 'المستلم'],
  icNo: ['Number of their ID', 'رقم هويته'],
  AddressLine1: ['Address', 'العنوان'],
  AddressLine2: ['Second line', 'السطر الثاني'],
  MAIL_PINCODE: ['Postcode', 'الرمز البريدي'],
  MAIL_STATE: ['City', 'المدينة'],
  COUNTRY: ['Country', 'البلد'],
};

export const cheques: Share[] = [
  list({
    widget: 'WGT_CHEQUE_LKUP',
    title: ['Accounts', 'الحسابات'],
    codes: ['CORESVS', 'CHEQUES', 'CHQREQ'],
    columns,
    rows: (call) => ownAccounts(call).map(payingAccount),
  }),
  {
    replies: {
      'INIT_ACTION CRFCDD': beginning({ COLLECTION_BRANCH_LIST }),
      'INIT_ACTION CRMCQ': beginning({ CHEQUE_INIT_DATA: { COLLECTION_BRANCH_LIST } }),
      'INIT_ACTION CHQREQ': begin,
      'LOAD_BKS_DTLS CHQREQ': leaves,
      'LOAD_ACC_DTLS CHQREQ': account,
    },
    texts: {
      FORM_CHEQUES_CHQREQ: labels(bookTexts),
      PAYMNT_WINDOWS: labels(draftTexts),
      CASH: {
        DELETE_DD_SUCC: ['The draft was deleted.', 'حُذف الشيك المصرفي.'],
        DELETE_MC_SUCC: ['The manager’s cheque was deleted.', 'حُذف الشيك المصرفي المصدق.'],
        'Cheque Book Request txn no Deleted successfully': ['Cheque Book Request txn no Deleted successfully', 'حُذف طلب دفتر الشيكات'],
      },
    },
  },
];

/*
 * Puts together the menus of the activity, accounts, payments and files workspaces, and answers
 * how many transactions are pending or rejected. An entry is either a plain pair of English and
 * Arabic texts, or an object that adds what the entry `needs`; here that is SAVE_TXN wherever it
 * is given. The count is worked out from the ledger at each request, so no stored number has to be
 * kept in step with approvals.
 */
import { workspaceMenu } from '../build';
import { awaitsApproval, stillToApprove } from '../approvals';
import type { Answer, Share } from '../share';
import { visibleTo, type Transaction } from '../transactions';

/**
 * How many transactions wait for this user, or were rejected; only of one product, if the request names it. Liquidity has lists of its own.
 */
const count: Answer = ({ params: { COMBO_SELECT_VALUE: which, TRANSACTON_TYPE: product }, ledger, user }) => {
  // REJECTED_ITM counts what was rejected and is visible to the user, whoever made it. Any other
  // value, or none, counts what this very user still has to approve: a transaction that waits for
  // colleagues alone is left out.
  const isCounted = (each: Transaction) =>
    which === 'REJECTED_ITM'
      ? each.status === 'RO' && visibleTo(user, each)
      : awaitsApproval(each.status) && stillToApprove(each).some(({ id }) => id === user.id);
  // Only transactions with the user's own `gcif` are counted. Liquidity is left out of the general
  // count but not of one that asks for it: with two PAYMNT and one LQDY waiting for the user, a
  // request without a product gives 2, and one for LQDY gives 1. An empty product counts as none.
  const counted = ledger.transactions.filter(
    (each) => each.gcif === user.gcif && (product ? each.product === product : each.product !== 'LQDY') && isCounted(each),
  );
  // The count goes out as text, and is '0' when nothing matches.
  return { response: { value: { TOTAL_COUNT: String(counted.length) } } };
};

/** Entries that belong to no product. */
export const workspaceMenus: Share[] = [
  {
    replies: { 'ACTIVITY_COUNT_ITEM VSBLTY': count },
    texts: { PELMOR: { LBL_PENDING: ['Pending', 'بانتظار الاعتماد'], LBL_REJECTED: ['Rejected', 'مرفوضة'] } },
  },
  workspaceMenu('ACTIVITY', {
    COUNTS: {
      label: ['How many?', 'كم العدد؟'],
      entries: { PENDING: ['Waiting for me', 'بانتظار اعتمادي'], LQDY_REJECTED: ['Rejected for liquidity', 'المرفوضة للسيولة'] },
    },
  }),
  workspaceMenu('ACCOUNTS', {
    ACCOUNT_SERVICES: {
      label: ['Services', 'الخدمات'],
      entries: {
        OD_REQ: { label: ['Request an overdraft', 'طلب سحب على المكشوف'], needs: 'SAVE_TXN' },
        ACC_ALIAS_MENU_INIT: { label: ['Name an account', 'تسمية حساب'], needs: 'SAVE_TXN' },
        MULTI_ACC_STAT_DOWN: ['Statements of several accounts', 'كشوف عدة حسابات'],
      },
    },
    HELP: {
      label: ['Help', 'المساعدة'],
      entries: {
        VYR_HELP: ['User guide', 'دليل المستخدم'],
        CIRCULAR_CHARGE: ['Charges', 'الرسوم'],
        CHATS: ['Chat with the bank', 'محادثة البنك'],
      },
    },
  }),
  workspaceMenu('PAYMENTS', {
    NEW_PAYMENT: {
      label: ['New', 'جديد'],
      entries: {
        PAYMNT_DFT: { label: ['Transfer in the United Kingdom', 'تحويل داخل المملكة المتحدة'], needs: 'SAVE_TXN' },
        ONLINE_BULK_PAYMNT: { label: ['Several payments at once', 'مدفوعات متعددة'], needs: 'SAVE_TXN' },
        STATIC_TEMPLATE: ['Templates on paper', 'نماذج ورقية'],
      },
    },
    BATCHES: {
      label: ['Batches', 'الحزم'],
      entries: {
        CREATE_NEW_BATCH: { label: ['New batch', 'حزمة جديدة'], needs: 'SAVE_TXN' },
        ADD_TO_BATCH: { label: ['Add to a batch', 'إضافة إلى حزمة'], needs: 'SAVE_TXN' },
      },
    },
    PAYEES: {
      label: ['Beneficiaries', 'المستفيدون'],
      entries: {
        BENEFICIARY_REGISTRATION: { label: ['Register a beneficiary', 'تسجيل مستفيد'], needs: 'SAVE_TXN' },
        BENIFICIARY_BKSIBT: { label: ['At this bank', 'لدى هذا المصرف'], needs: 'SAVE_TXN' },
        BENIFICIARY_CRTTT: { label: ['Abroad', 'خارج البلد'], needs: 'SAVE_TXN' },
        BENIFICIARY_UKTTT: { label: ['Across a border', 'عبر الحدود'], needs: 'SAVE_TXN' },
        BENIFICIARY_TCRDINT: { label: ['Card of someone else', 'بطاقة شخص آخر'], needs: 'SAVE_TXN' },
      },
    },
  }),
  workspaceMenu('FILES', {
    UPLOADS: {
      label: ['Uploads', 'تحميل الملفات'],
      entries: {
        FILE_IMPORT: { label: ['Import a file', 'استيراد ملف'], needs: 'SAVE_TXN' },
        VIRTUAL_ACCT_UPLOAD: { label: ['Virtual accounts', 'الحسابات الافتراضية'], needs: 'SAVE_TXN' },
        EIPP_FILEUPLOAD: { label: ['Invoices to customers', 'فواتير العملاء'], needs: 'SAVE_TXN' },
        EIPP_PAY_FILEUPLOAD: { label: ['Invoices from suppliers', 'فواتير الموردين'], needs: 'SAVE_TXN' },
      },
    },
  }),
];

import { workspaceMenu } from '../build';
import { stillToApprove } from '../approvals';
import type { Answer, Share } from '../share';
import { visibleTo, type Transaction } from '../transactions';

/** What waits for this very user, or what was rejected; of one product, where the request names it. */
const count: Answer = ({ params: { COMBO_SELECT_VALUE: which, TRANSACTON_TYPE: product }, ledger, user }) => {
  const isCounted = (each: Transaction) =>
    which === 'REJECTED_ITM'
      ? each.status === 'RO' && visibleTo(user, each)
      : ['RA', 'IO'].includes(each.status) && stillToApprove(each).some(({ id }) => id === user.id);
  const counted = ledger.transactions.filter(
    (each) => each.gcif === user.gcif && (!product || each.product === product) && isCounted(each),
  );
  return { response: { value: { TOTAL_COUNT: String(counted.length) } } };
};

/** Entries that belong to no product, and those whose forms are yet to come: the app offers what it has a form for. */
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
        FORM_VA_FUND_TRANSFER: { label: ['Transfer between virtual accounts', 'تحويل بين الحسابات الافتراضية'], needs: 'SAVE_TXN' },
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
        BENIFICIARY_BKSIBT: { label: ['At this bank', 'لدى هذا البنك'], needs: 'SAVE_TXN' },
        BENIFICIARY_BKSRNT: { label: ['At another bank', 'لدى بنك آخر'], needs: 'SAVE_TXN' },
        BENIFICIARY_CRTTT: { label: ['Abroad', 'خارج البلد'], needs: 'SAVE_TXN' },
        BENIFICIARY_UKTTT: { label: ['Abroad, from the United Kingdom', 'خارج البلد من المملكة المتحدة'], needs: 'SAVE_TXN' },
        BENIFICIARY_SEPACT: { label: ['In the euro area', 'في منطقة اليورو'], needs: 'SAVE_TXN' },
        BENIFICIARY_INDTXN: { label: ['In India', 'في الهند'], needs: 'SAVE_TXN' },
        BENIFICIARY_TCRDINT: { label: ['Card of someone else', 'بطاقة شخص آخر'], needs: 'SAVE_TXN' },
        BENIFICIARY_CRMCQ: { label: ['For manager’s cheques', 'للشيكات المصرفية'], needs: 'SAVE_TXN' },
        BENIFICIARY_FRCYDD: { label: ['For drafts in foreign currencies', 'للشيكات المصرفية بعملات أجنبية'], needs: 'SAVE_TXN' },
      },
    },
  }),
  workspaceMenu('FILES', {
    UPLOADS: {
      label: ['Uploads', 'تحميل الملفات'],
      entries: {
        FILE_IMPORT: { label: ['Import a file', 'استيراد ملف'], needs: 'SAVE_TXN' },
        INV_UPLOAD_COLREC: { label: ['Invoices', 'الفواتير'], needs: 'SAVE_TXN' },
        DEBTOR_FILE_UPLOAD: { label: ['Debtors', 'المدينون'], needs: 'SAVE_TXN' },
        CHEQUE_COLL_UPLOAD: { label: ['Cheques for collection', 'شيكات للتحصيل'], needs: 'SAVE_TXN' },
        CASH_COLL_UPLOAD: { label: ['Cash for collection', 'نقد للتحصيل'], needs: 'SAVE_TXN' },
        DDI_UPLOAD: { label: ['Direct debits', 'الخصم المباشر'], needs: 'SAVE_TXN' },
        DD_MANDATE_UPLOAD: { label: ['Direct debit mandates', 'تفويضات الخصم المباشر'], needs: 'SAVE_TXN' },
        SCF_FILE_UPLOAD: { label: ['Supply chain documents', 'مستندات سلسلة التوريد'], needs: 'SAVE_TXN' },
        CP_FILEUPLOAD: { label: ['Counterparties', 'الأطراف'], needs: 'SAVE_TXN' },
        VIRTUAL_ACCT_UPLOAD: { label: ['Virtual accounts', 'الحسابات الافتراضية'], needs: 'SAVE_TXN' },
        EIPP_FILEUPLOAD: { label: ['Invoices to customers', 'فواتير العملاء'], needs: 'SAVE_TXN' },
        EIPP_PAY_FILEUPLOAD: { label: ['Invoices from suppliers', 'فواتير الموردين'], needs: 'SAVE_TXN' },
      },
    },
  }),
  workspaceMenu('INVOICES', {
    RECEIVABLES: {
      label: ['Receivables', 'المستحقات'],
      entries: {
        DEBTOR_MAINT: { label: ['New debtor', 'مدين جديد'], needs: 'SAVE_TXN' },
        RP_COUNTERPARTY: { label: ['New counterparty', 'طرف جديد'], needs: 'SAVE_TXN' },
        DD_MANUAL_TRANS: { label: ['Direct debit', 'خصم مباشر'], needs: 'SAVE_TXN' },
        CNR_CREATE_INV: { label: ['New invoice for collection', 'فاتورة جديدة للتحصيل'], needs: 'SAVE_TXN' },
        CNR_VIRTUAL_CREATEINV: { label: ['New invoice to a virtual account', 'فاتورة جديدة لحساب افتراضي'], needs: 'SAVE_TXN' },
        CNR_RAISE_MEMO: { label: ['Credit or debit note', 'إشعار دائن أو مدين'], needs: 'SAVE_TXN' },
      },
    },
    SUPPLY_CHAIN: {
      label: ['Supply chain', 'سلسلة التوريد'],
      entries: {
        SCF_CREATE_PO: { label: ['New purchase order', 'أمر شراء جديد'], needs: 'SAVE_TXN' },
        SCF_CREATE_INVOICE: { label: ['New invoice', 'فاتورة جديدة'], needs: 'SAVE_TXN' },
        SCF_DYNAMIC_DISCOUNT: { label: ['Discount for early payment', 'خصم السداد المبكر'], needs: 'SAVE_TXN' },
        SCF_RAISE_MEMO: { label: ['Buyer’s note', 'إشعار المشتري'], needs: 'SAVE_TXN' },
        SCF_RAISE_MEMO_SP: { label: ['Supplier’s note', 'إشعار المورد'], needs: 'SAVE_TXN' },
      },
    },
  }),
  workspaceMenu('TRADE', {
    NEW_TRADE: {
      label: ['New', 'جديد'],
      entries: {
        LC_ISSUANCE: { label: ['Letter of credit', 'اعتماد مستندي'], needs: 'SAVE_TXN' },
        BG_ISSUANCE: { label: ['Bank guarantee', 'خطاب ضمان'], needs: 'SAVE_TXN' },
        SG_ISSUANCE: { label: ['Shipping guarantee', 'ضمان شحن'], needs: 'SAVE_TXN' },
        PSC_ISSUANCE: { label: ['Pre-shipment credit', 'ائتمان ما قبل الشحن'], needs: 'SAVE_TXN' },
        TEL_WI_TRANS: { label: ['Telegraphic transfer', 'حوالة تلغرافية'], needs: 'SAVE_TXN' },
        BENEFICIARY: { label: ['Beneficiary library', 'مكتبة المستفيدين'], needs: 'SAVE_TXN' },
        CLAUSE: { label: ['Clause library', 'مكتبة البنود'], needs: 'SAVE_TXN' },
        BANK_LIB: { label: ['Bank library', 'مكتبة البنوك'], needs: 'SAVE_TXN' },
      },
    },
  }),
];

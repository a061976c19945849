import { container, currencyFrom, form, inCurrency, list, rowMenu, type Column } from '../build';
import { statement } from '../data/statements';
import type { Answer, Call, Rows, Share } from '../share';
import type { Fields } from '../transactions';
import type { Pair } from '../words';
import { bookOf } from './detail-view';

const mainAccount: Rows = ({ ledger, user }) => {
  const account = ledger.accounts.find(({ gcif }) => gcif === user.gcif)!;
  return statement(account, ledger.transactions);
};

/** A phone shows them by day. */
export const grouped = {
  TEMPLATE_ID: 'GROUPED',
  TEMPLATE_CONFIG: 'telvori/UITemplates/{FRAMEWORK}/customGroupingGrid.vqtpl',
  FLD_RECORDS_PER_PAGE: '25',
};
export const balanceColumn: Column = ['BALANCE_AMT', ['Balance', 'الرصيد'], 'amount', currencyFrom('OD_CCY_CODE')];

const findLine = ({ ledger, user, params }: Call): Fields | undefined => {
  const account = ledger.accounts.find(
    ({ gcif, number }) => gcif === user.gcif && number === (params.ACCOUNT_NUMBER ?? params.ACC_NO_DOWNLOAD),
  );
  return account && statement(account, ledger.transactions).find(({ TXN_REF_NUM }) => TXN_REF_NUM === params.UNIQ_TXN_REF_NO);
};
const details: Answer = (call) => {
  const line = findLine(call);
  return { success: 'true', ALL_RECORDS: line ? [line] : [], Acc_Detail: line?.PAPER ? [{ ADVICE_TYPE: line.PAPER }] : [] };
};
/** Answers where the scanned paper of a line lies. */
const paper =
  (list: string, field: string): Answer =>
  (call) => {
    const line = findLine(call);
    return { success: 'true', [list]: line ? [{ [field]: [line.PAPER, line.ACCOUNT_NUMBER, line.TXN_REF_NUM].join('/') }] : [] };
  };

const buttons = (own: Record<string, Pair>) =>
  Object.fromEntries(Object.entries({ ...own, PDF: ['Save as PDF', 'حفظ بصيغة PDF'] as const }).map(([id, label]) => [id, { label }]));
const frames: Record<string, Record<string, Pair>> = {
  CONTAINER_TRANS_VIEW: {},
  CONTAINER_TRANS: { VIEW_SWIFT_AD: ['SWIFT advice', 'إشعار سويفت'] },
  ISLM_CONTAINER_TRANSSWFT: { VIEW_SWIFT_AD: ['SWIFT advice', 'إشعار سويفت'] },
  CONTAINER_SWIFTCREDIT: { VIEW_CREDIT_ADV: ['Credit advice', 'إشعار دائن'] },
  ISLM_CONTAINER_SWIFTCREDIT: { VIEW_CREDIT_ADV: ['Credit advice', 'إشعار دائن'] },
  CONTAINER_SWIFTDEBIT: { VIEW_DEBIT_ADV: ['Debit advice', 'إشعار مدين'] },
  ISLM_CONTAINER_SWIFTDEBIT: { VIEW_DEBIT_ADV: ['Debit advice', 'إشعار مدين'] },
  CONTAINER_TRANSCHQ: { VIEW_CHQ_IMG: ['See the cheque', 'عرض الشيك'] },
};
const menu = { CNTX_INIT_TRAN_DET: ['Details', 'التفاصيل'] } as const;

export const transactions: Share[] = [
  list({
    widget: 'WGT_STMT_DETAIL',
    title: ['Operating account', 'حساب التشغيل'],
    view: 'STMT_DETAIL_VIEW',
    codes: ['CORESVS', 'CASASVS', 'VSBLTY'],
    rows: mainAccount,
    menu,
    tools: { MT940: ['Save as MT940', 'حفظ بصيغة MT940'] },
    columns: [
      ['DESCRIPTION', ['Description', 'الوصف'], 'string', { FLD_WIDTH_SHARE: '2' }],
      ['TXN_AMOUNT', ['Amount', 'المبلغ'], 'amount', currencyFrom('OD_CCY_CODE')],
      ['TXN_DATE', ['Date', 'التاريخ'], 'date'],
      balanceColumn,
      ['PAYMENT_DETAILS', ['Purpose', 'الغرض']],
      ['VALUE_DATE', ['Value date', 'تاريخ القيد'], 'date'],
      ['TXN_REF_NUM', ['Reference', 'المرجع']],
    ],
    more: grouped,
  }),
  rowMenu('WGT_ACCOUNT_TXN_SUM', menu),
  form({
    id: 'FORM_CASASVS_DETAIL_CLK',
    title: ['Transaction', 'الحركة'],
    items: [
      ['STATIC', 'DESCRIPTION', ['Description', 'الوصف']],
      ['STATIC', 'PAYMENT_DETAILS', ['Purpose', 'الغرض']],
      ['STATIC_AMOUNT', 'TXN_AMOUNT', ['Amount', 'المبلغ'], inCurrency('OD_CCY_CODE')],
      ['STATIC_AMOUNT', 'BALANCE_AMT', ['Balance afterwards', 'الرصيد بعدها'], inCurrency('OD_CCY_CODE')],
      ['STATIC_DATE', 'TRANSACTION_DATE', ['Date', 'التاريخ']],
      ['STATIC_DATE', 'VALUE_DATE', ['Value date', 'تاريخ القيد']],
      ['STATIC', 'TXN_REF_NUM', ['Reference', 'المرجع']],
      ['HIDDEN', 'OD_CCY_CODE'],
    ],
  }),
  ...Object.entries(frames).map(([id, own]) =>
    container({
      id,
      form: 'FORM_CASASVS_DETAIL_CLK',
      codes: ['CUSER', 'CUSER', 'VSBLTY', 'TRANS_DET'],
      exit: 'CLOSE',
      bundle: id,
      buttons: buttons(own),
    }),
  ),
  {
    functions: { CASAISS: { PRODUCT: 'CORESVS', SUBPROD: 'CASAISS', FUNCTION: 'VSBLTY' } },
    replies: {
      // A whole account is asked for by its number, a line by the line's own.
      'GET_DETAILS CUSER': (call) =>
        call.params.ACCT_NBR ? { success: 'true', ALL_RECORDS: [{ ALL_RECORDS: bookOf(call) }] } : details(call),
      // A position names the account by a key of its own, which is the number here.
      'DRILL_DOWN_DETAILS CUSER': (call) => ({ success: 'true', ALL_RECORDS: [{ ALL_RECORDS: bookOf(call) }] }),
      'CHQ_IMAGE_DOWNLOAD CORESVS': paper('VIEW_CHQ_IMG_STREAM', 'IMG_URL'),
      'CREDIT_ADV_DOWNLOAD CORESVS': paper('VIEW_CRDT_ADV_STREAM', 'FILE_URL'),
      'DEBIT_ADV_DOWNLOAD CORESVS': paper('VIEW_DBDT_ADV_STREAM', 'FILE_URL'),
    },
  },
];

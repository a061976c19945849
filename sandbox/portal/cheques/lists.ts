/*
 * Shows a company its requests to the bank and its drafts and manager's cheques, and lays out the
 * workspace in which these lists stand. Rows start from the ledger's transactions that the user
 * may see, last entry first, and are then narrowed by product or function code. The function
 * requests takes a test on whether a request concerns cheques: without one it lets everything
 * through, and the two opposite tests split the same requests over two lists without overlap. The
 * details reply reuses the row of the list, so both show the same facts.
 */
import { findAccount } from '../booking';
import { accountName } from '../account-label';
import { currencyFrom, list, workspace, workspaceMenu, type Column } from '../build';
import type { Answer, Call, Rows, Share } from '../share';
import { findTransaction, statusNames, transactionRow, visibleTo, type Fields, type Transaction } from '../transactions';
import { words, type Pair } from '../words';

/**
 * The visibility test comes first, so the callers below need not repeat it. The result is a new
 * array; the ledger's own order stays untouched.
 */
const ofCompany = ({ ledger, user }: Call): Transaction[] => ledger.transactions.filter((each) => visibleTo(user, each)).toReversed();

function requestRow({ ledger, user }: Call, request: Transaction): Fields {
  // Requests store their account under one of two names, and an empty INPUT_DEBIT falls through to
  // ACCOUNT_NO. If no account is found, ACC_NO stays undefined and the row is still shown. A
  // delivery time appears just for a cheque book whose status is AH; a stopped cheque gets an
  // empty text.
  const account = findAccount(ledger, user.gcif, request.data.INPUT_DEBIT || request.data.ACCOUNT_NO);
  return {
    OD_REF_NO: request.reference,
    REQ_TYPE: request.name,
    CREATE_DATE: request.madeOn,
    STATUS: statusNames[request.status],
    OD_STATUS: request.status,
    ACC_NO: account && accountName(account),
    EXP_DEL_DATE: request.subProduct === 'CHEQUES' && request.status === 'AH' ? words('In five working days', 'خلال خمسة أيام عمل') : '',
  };
}
/** What the company has asked of the bank, besides payments: about cheques, about anything else, or all. */
const requests =
  (isAsked: (isOfCheques: boolean) => boolean = () => true): Rows =>
  (call) =>
    ofCompany(call)
      .filter(({ product, subProduct }) => product === 'CORESVS' && isAsked(['CHEQUES', 'STPCHQ'].includes(subProduct)))
      .map((each) => requestRow(call, each));
/**
 * Three lists share these columns, and their keys must match the fields that requestRow returns.
 */
const requestColumns: Column[] = [
  ['REQ_TYPE', ['What', 'الطلب']],
  ['ACC_NO', ['Account', 'الحساب']],
  ['STATUS', ['Status', 'الحالة']],
  ['CREATE_DATE', ['Made on', 'تاريخ الإنشاء'], 'date'],
];
/**
 * The two menu entries that the request lists by subject and the list of instruments have in
 * common.
 */
const past: Record<string, Pair> = { CNTX_VIEW_HISTORY: ['History', 'السجل'], CNTX_VIEW_WORKFLOW_DETAILS: ['Approvers', 'المعتمدون'] };
/**
 * Answers under two reply names, so a change affects both.
 */
const details: Answer = (call) => {
  // The lookup gets the user as well as the reference. A request that isn't found still answers
  // with success and one empty row, not with an empty array or a refusal. REQ_DET is added here
  // because the lists have no use for it.
  const found = findTransaction(call.ledger, call.user, call.params.OD_REF_NO);
  return { success: 'true', Service_Request: found ? [{ ...requestRow(call, found), REQ_DET: found.about?.TXN_MORE }] : [{}] };
};

/**
 * Drafts and manager's cheques are recognised by function code, CRFCDD or CRMCQ. The fields
 * written after the spread win over equally named ones from transactionRow, and the version is
 * turned into a string.
 */
const instruments: Rows = (call) =>
  ofCompany(call)
    .filter(({ functionCode }) => ['CRFCDD', 'CRMCQ'].includes(functionCode))
    .map((each) => ({
      ...transactionRow(each),
      FUNCTION_CODE: each.functionCode,
      OD_REF_NO: each.reference,
      OD_VERSION_NO: String(each.version),
      OD_STATUS_CODE: each.status,
      VIEW_ADVICE_FLAG: 'N',
    }));

/** What a company knows of its cheques, in one place. */
export const chequeLists: Share[] = [
  list({
    widget: 'WGT_SERVICE_REQUESTS',
    title: ['Requests', 'الطلبات'],
    view: 'SERVICE_SUMMARY_VIEW',
    codes: ['CORESVS', 'CHEQUES', 'VSBLTY'],
    rows: requests(),
    columns: requestColumns,
    menu: { SERVICE_REQUEST_DETAIL: ['Details', 'التفاصيل'] },
  }),
  list({
    widget: 'WGT_CHEQUE_SUMMARY',
    title: ['Cheque books and stopped cheques', 'دفاتر الشيكات والشيكات الموقوفة'],
    view: 'CHEQUE_SUMMARY_VIEW',
    rows: requests((isOfCheques) => isOfCheques),
    columns: requestColumns,
    menu: past,
  }),
  list({
    widget: 'WGT_OTHER_SERVICES',
    title: ['Other services', 'خدمات أخرى'],
    view: 'TXN_SERVICE_VIEW',
    rows: requests((isOfCheques) => !isOfCheques),
    columns: requestColumns,
    menu: past,
  }),
  list({
    widget: 'WGT_INSTRUMENTS',
    title: ['Drafts and manager’s cheques', 'الشيكات المصرفية'],
    view: 'INSTRUMENT_LIST_VIEW',
    rows: instruments,
    columns: [
      ['TXN_TO', ['To', 'إلى']],
      ['TXN_AMOUNT', ['Amount', 'المبلغ'], 'amount', currencyFrom('TXN_CCY')],
      ['STATUS_DESC', ['Status', 'الحالة']],
      ['ACTION_DISPVAL', ['Kind', 'النوع']],
    ],
    menu: { VIEW_DETAILS_PENDAUTH_VIEW: ['Details', 'التفاصيل'], ...past },
  }),
  workspace(
    'CHEQUES',
    ['Cheques', 'الشيكات'],
    [
      [['Cheque books', 'دفاتر الشيكات'], 'WGT_CHQ_INSTRUTIL_INQ', 'WGT_SERVICE_REQUESTS'],
      [['Drafts', 'الشيكات المصرفية'], 'WGT_INSTRUMENTS'],
      [['Printing', 'الطباعة'], 'WGT_CHQPRINT_INQ', 'WGT_POSPAY_FILES'],
      [['Ordered', 'المطلوبة'], 'WGT_CHEQUE_SUMMARY', 'WGT_OTHER_SERVICES'],
    ],
  ),
  workspaceMenu('CHEQUES', {
    CHQ_BOOK_REQ: { label: ['Order a cheque book', 'طلب دفتر شيكات'], needs: 'SAVE_TXN' },
    CHQ_BOOK_STOP: { label: ['Stop a cheque', 'إيقاف شيك'], needs: 'SAVE_TXN' },
    PAY_ORDER: { label: ['Manager’s cheque', 'شيك مصرفي مصدق'], needs: 'SAVE_TXN' },
    CHEQUE_PRINT: { label: ['Print cheques', 'طباعة الشيكات'], needs: 'SAVE_TXN' },
    CHEQUE_UPDATE: { label: ['Report printed cheques', 'تحديث الشيكات المطبوعة'], needs: 'SAVE_TXN' },
    POS_PAY: { label: ['Tell the bank about cheques', 'إبلاغ البنك بالشيكات'], container: 'CONTAINER_POSPAY', needs: 'SAVE_TXN' },
  }),
  {
    replies: { 'GET_DETAILS CHEQUES': details, 'DRILL_DOWN_DETAILS CHEQUES': details },
    texts: {
      SERVICE_REQUEST_VIEW: {
        TITLE_SERVICE_REQUEST: ['Request', 'الطلب'],
        TITLE_LOAN_DTL: ['Request', 'الطلب'],
        ERR_NO_REQUEST: ['The bank has no details of this request.', 'لا توجد لدى البنك تفاصيل لهذا الطلب.'],
        LBL_OD_REF_NO: ['Reference', 'المرجع'],
        LBL_REQ_TYPE: ['What', 'الطلب'],
        LBL_ACC_NO: ['Account', 'الحساب'],
        LBL_CREATE_DATE: ['Made on', 'تاريخ الإنشاء'],
        LBL_EXP_DEL_DATE: ['Ready', 'موعد الجاهزية'],
        LBL_STATUS: ['Status', 'الحالة'],
        LBL_REQ_DET: ['Details', 'التفاصيل'],
        LBL_CLOSE: ['Close', 'إغلاق'],
      },
    },
  },
];

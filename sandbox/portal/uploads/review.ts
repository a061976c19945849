/*
 * Declares the screens on which uploaded files are checked, approved, released or rejected. Lists
 * pick files by status: RV to check, RA and IO to approve, AO to release. Two detail forms, one
 * for payments and one for salaries, are each framed twice, once with the buttons for checking and
 * once with those for approving. Both forms embed the same widget for the lines, and a separate
 * form takes the reason for a rejection. Forms, frames, lists and the workspace refer to one
 * another by id alone, so an id has to change in all of these places together.
 */
import { container, currencyFrom, form, list, needed, workspace, type Button, type Codes, type Column, type Item } from '../build';
import { productNames, waitsFor } from '../approvals';
import type { Rows, Share } from '../share';
import { isPayment, statusNames, type Status } from '../transactions';
import { inBoth, type Pair } from '../words';
import { allLines, filesAt } from './files';

// The lists in which files are checked, approved and released, and the details of a file.

const codes: Codes = ['PAYMNT', 'BULKPAY', 'BULKUP', 'FILE_VERIFY'];

/**
 * Payments and salaries share these items, and just the id and title differ, so a field added here
 * appears in both forms. The panel at the end names WGT_BULK_FILE_DETAIL, the list below whose
 * rows come from allLines. `satisfies` checks the nested items right here and still keeps their
 * exact types.
 */
const detail = (id: string, title: Pair): Share =>
  form({
    id,
    title,
    items: [
      [
        'FIELD-SET',
        'FILE_FACTS',
        ['File', 'الملف'],
        {
          items: [
            ['STATIC', 'FILE_NAME', ['File', 'الملف']],
            ['STATIC', 'UPLOAD_TYPE', ['Kind', 'النوع']],
            ['STATIC', 'AMOUNT', ['Together', 'المجموع']],
            ['STATIC', 'NO_OF_SUCCESS_TXN', ['Payments', 'عدد المدفوعات']],
            ['STATIC', 'NO_OF_FAILD_TXN', ['Lines that are not paid', 'أسطر لن تُدفع']],
            ['STATIC', 'FILE_CHARGES', ['Charges', 'الرسوم']],
            ['STATIC', 'DEBIT_ACCOUNT', ['From', 'من']],
            ['STATIC_DATE', 'VALUE_DATE', ['On', 'في']],
            ['STATIC', 'PURPOSE', ['Note', 'ملاحظة']],
            ['STATIC', 'UPLOADED_BY', ['Sent by', 'أرسلها']],
            ['STATIC_DATE', 'UPLOAD_DATE', ['Sent on', 'تاريخ الإرسال']],
            ['STATIC', 'REF_NO', ['Reference', 'المرجع']],
            ['STATIC_TEXTAREA', 'REJECT_REASON', ['Why it was rejected before', 'سبب الرفض السابق']],
          ] satisfies Item[],
        },
      ],
      [
        'WIDGETPANEL',
        'WGT_BULK_FILE_DETAIL',
        ['All lines of the file', 'جميع أسطر الملف'],
        { widgetId: 'WGT_BULK_FILE_DETAIL', maxNumLines: '10', resizableInd: 'Y' },
      ],
    ],
  });

/**
 * It has no action of its own: REJECT_TXN is sent by the SUBMIT button of
 * CONTAINER_REJREASON_UPLOAD, where a reason is required. Here the name only says which right the
 * button needs. Both button sets below share this object.
 */
const reject: Button = { label: ['Reject', 'رفض'], needs: 'REJECT_TXN', negative: true };
/**
 * The cast makes the label a pair; without it TypeScript would infer a plain array of strings,
 * which doesn't fit Button.
 */
const checked = { ACCEPT: { label: ['Checked', 'تم التحقق'], action: 'VERIFY' } as Button, REJECT: reject };
/**
 * Approving differs from checking in its action and in `sign`, which the other buttons here don't
 * set.
 */
const approved = { AUTHORIZE: { label: ['Approve', 'اعتماد'], action: 'AUTH_TXN', sign: true } as Button, REJECT: reject };
/**
 * The id also serves as the bundle, so renaming a frame renames both. It is called four times: two
 * forms, each with the buttons for checking and for approving.
 */
const frame = (id: string, formId: string, buttons: Record<string, Button>): Share =>
  container({ id, form: formId, codes, exit: 'CLOSE', bundle: id, buttons });

/**
 * The lists to check, to approve and to release all use this one array, so a change shows in the
 * three of them. The amount takes its currency from OD_TXN_CY, a field that rows must carry
 * although no column shows it.
 */
const columns: Column[] = [
  ['OD_FILE_NAME', ['File', 'الملف']],
  ['OD_FILE_AMOUNT', ['Together', 'المجموع'], 'amount', currencyFrom('OD_TXN_CY')],
  ['ACCEPT_TRANS', ['Payments', 'المدفوعات'], 'number'],
  ['FILE_STATUS', ['Status', 'الحالة']],
  ['UPLOAD_TYPE', ['Kind', 'النوع'], 'string', { place: 'details' }],
  ['MAKER_NAME', ['Sent by', 'أرسلها'], 'string', { place: 'details' }],
  ['OD_MAKER_DATE', ['Sent on', 'تاريخ الإرسال'], 'date', { place: 'details' }],
  ['OD_D_REF_NO', ['Reference', 'المرجع'], 'string', { place: 'details' }],
];
const open: Pair = ['Open', 'فتح'];
const history: Pair = ['History', 'السجل'];

/**
 * Gives one row in any case, even if nothing waits. Its statuses repeat those of the lists below,
 * RA and IO to approve and AO to release, so a status moved from one list to another must be moved
 * here too. Files in RV are not counted.
 */
const counts: Rows = ({ ledger, user }) => {
  // A transaction counts if it has lines, is a payment, is in one of the statuses and waits for
  // this very user, so two users may see different numbers. `||` turns a count of 0 into
  // undefined: the row then has no number instead of a zero.
  const waiting = (...statuses: Status[]) =>
    ledger.transactions.filter((each) => each.lines && isPayment(each) && statuses.includes(each.status) && waitsFor(user, each)).length ||
    undefined;
  return [
    {
      PRODUCT_CODE: 'PAYMNT',
      OD_PRODUCT_CODE: productNames.PAYMNT,
      TXN_PENDING_COUNT: waiting('RA', 'IO'),
      READY_FOR_RELEASE: waiting('AO'),
    },
  ];
};

/**
 * The workspace at the end arranges the lists by their widget ids. The texts after it get one
 * entry for each status, built from its code: RA becomes FILE_RA. FILE_CHECKED stands after the
 * spread, so no status name can replace it.
 */
export const review: Share[] = [
  detail('FORM_FILE_VER', ['File of payments', 'ملف مدفوعات']),
  detail('FORM_FILE_VER_PAYROLL', ['File of salaries', 'ملف رواتب']),
  frame('CONTAINER_FILE_VER', 'FORM_FILE_VER', checked),
  frame('CONTAINER_FILE_AUTH', 'FORM_FILE_VER', approved),
  frame('CONTAINER_FILE_VER_PAY', 'FORM_FILE_VER_PAYROLL', checked),
  frame('CONTAINER_FILE_AUTH_PAY', 'FORM_FILE_VER_PAYROLL', approved),
  form({
    id: 'FORM_REJREASON_FILEUPLOAD',
    title: ['Why do you reject it?', 'لماذا ترفضه؟'],
    items: [['TEXTAREA', 'REJ_REASON', ['Reason for the rejection', 'سبب الرفض'], needed({ maxLength: 200 })]],
  }),
  container({
    id: 'CONTAINER_REJREASON_UPLOAD',
    form: 'FORM_REJREASON_FILEUPLOAD',
    codes,
    exit: 'CANCEL',
    buttons: { SUBMIT: { label: ['Reject', 'رفض'], action: 'REJECT_TXN' } },
  }),
  list({
    widget: 'WGT_BULK_FILE_DETAIL',
    title: ['Lines', 'الأسطر'],
    rows: allLines,
    more: { FLD_TOOLS_LIST: '' },
    // A phone shows the first two in the row.
    columns: [
      ['NAME', ['Name', 'الاسم']],
      ['AMOUNT', ['Amount', 'المبلغ'], 'amount', currencyFrom('CURRENCY')],
      ['ACCOUNT', ['Account', 'الحساب']],
      ['LINE_NO', ['Line', 'السطر'], 'number'],
      ['FAULT', ['Problem', 'المشكلة'], 'string', { FLD_WIDTH_SHARE: '2' }],
    ],
  }),
  list({
    widget: 'WGT_FILE_UPLOAD_LIST',
    view: 'FILE_UPLOAD_LIST_VIEW',
    title: ['Files to check', 'ملفات بانتظار التحقق'],
    rows: filesAt('RV'),
    columns,
    menu: { FILE_VERIFY_OPEN: open, CNTX_VIEW_HISTORY: history },
  }),
  list({
    widget: 'WGT_FILE_UPLOAD_AUTH',
    view: 'FILE_UPLOAD_AUTH_VIEW',
    title: ['Files to approve', 'ملفات بانتظار الاعتماد'],
    rows: filesAt('RA', 'IO'),
    columns,
    menu: { FILE_AUTH_OPEN: open, CNTX_VIEW_HISTORY: history, CNTX_VIEW_WORKFLOW_DETAILS: ['Approvers', 'المعتمدون'] },
  }),
  list({
    widget: 'WGT_ACTSUM_FP_READYREL',
    view: 'FILE_UPLOAD_REL_VIEW',
    title: ['Files to release', 'ملفات للصرف'],
    rows: filesAt('AO'),
    columns,
    menu: {
      VIEW_DETAILS_READYREL_VIEW: open,
      SEND_REL_READYREL_VIEW: { label: ['Release', 'صرف'], needs: 'TXN_SEND' },
      REJECT_READYREL_VIEW: { label: ['Reject', 'رفض'], needs: 'REJECT_TXN' },
    },
  }),
  list({
    widget: 'WGT_FILEUPLOAD_COUNT',
    title: ['Files that wait for you', 'ملفات بانتظارك'],
    rows: counts,
    columns: [
      ['OD_PRODUCT_CODE', ['Product', 'المنتج']],
      ['TXN_PENDING_COUNT', ['To approve', 'للاعتماد'], 'number', { FLD_DD_REQ_IND: 'Y' }],
      ['READY_FOR_RELEASE', ['To release', 'للصرف'], 'number', { FLD_DD_REQ_IND: 'Y' }],
    ],
    more: { TEMPLATE_ID: 'SUMMARY', TEMPLATE_CONFIG: 'telvori/UITemplates/{FRAMEWORK}/transactionSumTemplate.vqtpl' },
  }),
  workspace(
    'FILES',
    ['Files', 'الملفات'],
    [
      [['To check', 'للتحقق'], 'WGT_FILE_UPLOAD_LIST'],
      [['To approve', 'للاعتماد'], 'WGT_FILE_UPLOAD_AUTH'],
      [['To release', 'للصرف'], 'WGT_ACTSUM_FP_READYREL'],
      [['Imported', 'المستوردة'], 'WGT_IMP_FILE_CARDPAY'],
      [['Beneficiaries', 'المستفيدون'], 'WGT_BENEUPLOAD_PENDAUTH', 'WGT_REJECTED_BENEUP'],
      [['How many?', 'كم العدد؟'], 'WGT_FILEUPLOAD_COUNT'],
    ],
  ),
  {
    texts: {
      CASH: {
        ...Object.fromEntries(Object.entries(statusNames).map(([status, name]) => [`FILE_${status}`, inBoth(name)])),
        FILE_CHECKED: ['Checked by you, for others to approve', 'تحققتَ منه، بانتظار اعتماد غيرك'],
      },
    },
  },
];

import { dailyLimits } from '../booking';
import { container, form, list, needed, workspaceMenu, type Codes, type Item } from '../build';
import { timeText } from '../dates';
import { euroText } from '../payments/rates';
import { accountLookup } from '../payments/shared';
import { refuse } from '../refusals';
import type { Answer, Call, Share } from '../share';
import type { Fields } from '../transactions';
import { words, type Pair, type Words } from '../words';

const codes: Codes = ['PAYMNT', 'BULKPAY', 'BULKUP', 'BLK_UPLOAD'];
const kinds: Record<string, Pair> = {
  BULKPAY: ['Bulk payment', 'دفعات مجمعة'], SALPAY: ['Salaries', 'الرواتب'], WPSUP: ['Salaries (WPS)', 'الرواتب (WPS)'], CHQUPL: ['Cheques', 'الشيكات'],
};

interface Template {
  id: string;
  name: Words;
  /** What the file itself says. */
  holds: Fields;
}
const templates: Template[] = [
  { id: 'T100', name: words('Amounts and accounts', 'المبالغ والحسابات'), holds: { DEBIT_ACC_NO: 'N', VALUE_DATE: 'N' } },
  { id: 'T200', name: words('Everything in the file', 'كل شيء في الملف'), holds: { DEBIT_ACC_NO: 'Y', VALUE_DATE: 'Y' } },
];

const items: Item[] = [
  ['COMBO', 'FILE_UPLOAD_COMBO', ['Kind of file', 'نوع الملف'], { includeSelectInd: 'Y', choices: { BULKPAY: kinds.BULKPAY, SALPAY: kinds.SALPAY, WPSUP: kinds.WPSUP } }],
  ['FIELD-SET', 'FILE_UPLOAD_TYPE_BULK', ['File', 'الملف'], { items: [
    ['COMBO', 'TXN_TYPE', ['Payments', 'المدفوعات'], needed({ includeSelectInd: 'Y', choices: {} })],
    ['COMBO', 'TEMP_NAME', ['Template', 'النموذج'], needed({ includeSelectInd: 'Y', choices: {} })],
    ['HYPERLINK', 'TEMPLATES', ['Show the template', 'عرض القالب']],
    ['UPLOADPANEL', 'FILEUPLOAD_NAME', ['File', 'الملف'], needed({ maxFileSize: 5242880 })],
    ['STATIC', 'FILE_ENCRYPTION', ['Encrypted', 'مشفر']],
  ] }],
  ['FIELD-SET', 'PRL_UPL_DEBIT_INFO_BULK', ['Account', 'الحساب'], { items: [
    ['STATIC', 'DEBIT_TYPE', ['Debit', 'الخصم']],
    ['EDITABLE_LOOKUP', 'DEBIT_ACC_NO', ['Pay from', 'الدفع من'], needed(accountLookup)],
    ['STATIC', 'DEBIT_AVAIL_BAL', ['Available', 'المتاح']],
  ] }],
  ['FIELD-SET', 'PAYROLL_TXT_PYMNT_BULK', ['Payment', 'الدفع'], { items: [
    ['DATE', 'PAY_ROLL_DATE', ['Pay on', 'تاريخ الدفع'], needed()],
    ['TEXT', 'PAY_NARRATION', ['Note', 'ملاحظة'], { maxLength: 35 }],
  ] }],
  ['FIELD-SET', 'FORM_LIMIT_CUTOFF', ['Limit', 'الحد'], { items: [
    ['STATIC', 'USED_PAY_LIMIT', ['Used today', 'المستخدم اليوم']], ['STATIC', 'AVAIL_PAY_LIMIT', ['Left of today’s limit', 'المتبقي من حد اليوم']],
  ] }],
];

const limits = ({ ledger, user }: Call): Fields => {
  const { limit, used } = dailyLimits(ledger, user);
  return { USED_PAY_LIMIT: `${euroText(used)} EUR`, AVAIL_PAY_LIMIT: `${euroText(limit - used)} EUR` };
};

const reference = (number: number): string => `U${String(number).padStart(6, '0')}`;

const register: Answer = ({ data, ledger }) => {
  const [file] = Array.isArray(data.FILEUPLOAD_NAME) ? (data.FILEUPLOAD_NAME as Fields[]) : [];
  return file?.attachmentRefNumber ? { success: 'true', INPUT_REFERENCE_NO: reference(++ledger.uploads) } : refuse('FILE');
};

export const paymentFile: Share[] = [
  workspaceMenu('PAYMENTS', { UPLOADS: { label: ['Uploads', 'تحميل الملفات'], entries: {
    BULK_PAYMENT: ['Upload payments', 'تحميل مدفوعات'], SAL_UPLOAD: ['Upload salaries', 'تحميل رواتب'],
    WPS_FILE_UPLOAD: ['Upload salaries (WPS)', 'تحميل رواتب (WPS)'], CHEQUE_UPLOAD: ['Upload cheques', 'تحميل شيكات'],
    FILE_UPLOAD: ['Upload a file', 'تحميل ملف'],
  } } }),
  form({ id: 'FORM_PAYMNT_FILE_UPLOAD', title: ['Upload', 'تحميل'], items }),
  container({
    id: 'PAYMNT_UPLOAD_CONTAINER', form: 'FORM_PAYMNT_FILE_UPLOAD', codes,
    buttons: { SUBMIT: { label: ['Continue', 'متابعة'] }, CLEAR: { label: ['Clear', 'مسح'], negative: true } },
  }),
  container({
    id: 'PAYMNT_UPLOAD_CONF_CONTAINER', form: 'FORM_PAYMNT_FILE_UPLOAD', codes, exit: 'CUSTOM',
    buttons: {
      CONFIRM: { label: ['Send', 'إرسال'] }, BACK: { label: ['Back', 'رجوع'], negative: true }, CANCEL: { label: ['Drop', 'إلغاء'], negative: true },
    },
  }),
  form({
    id: 'FRM_PAYROLL_SARIETEMP', title: ['Template', 'النموذج'],
    items: [['WIDGETPANEL', 'TEMP_WIDGET', undefined, { widgetId: 'WGT_TEMPLATE_COLUMNS' }], ['WIDGETPANEL', 'TEMP_WIDGET_WPS', undefined, { widgetId: 'WGT_TEMPLATE_COLUMNS' }]],
  }),
  container({ id: 'CONTAINER_TEMPLATE', form: 'FRM_PAYROLL_SARIETEMP', codes, exit: 'CLOSE', buttons: {} }),
  list({
    widget: 'WGT_TEMPLATE_COLUMNS', title: ['Columns', 'الأعمدة'], more: { FLD_TOOLS_LIST: '' },
    columns: [['POSITION', ['Column', 'العمود']], ['CONTENT', ['Holds', 'يحتوي']]],
    rows: () => [['1', words('Account', 'الحساب')], ['2', words('Name', 'الاسم')], ['3', words('Amount', 'المبلغ')]].map(([POSITION, CONTENT]) => ({ POSITION, CONTENT })),
  }),
  {
    functions: Object.fromEntries(Object.keys(kinds).flatMap((SUBPROD) => [
      [`${SUBPROD}_UP`, { PRODUCT: 'PAYMNT', SUBPROD, FUNCTION: 'BULKUP' }], [`${SUBPROD}_FLAG`, { PRODUCT: 'PAYMNT', SUBPROD, FUNCTION: 'VSBLTY' }],
    ])),
    replies: {
      'INIT_ACTION BULKUP': () => ({ success: 'true', DETAIL: { UNIT_VALUE: '001' } }),
      'INIT_FILE BULKUP': (call) => ({ success: 'true', DETAIL: limits(call) }),
      'TXNTYPE_LOAD BULKUP': () => ({ success: 'true', TXN_TYPES: [
        { TXN_TYPE: 'DOM', TXN_TYPE_DESC: words('In this country', 'داخل البلد') }, { TXN_TYPE: 'INT', TXN_TYPE_DESC: words('Abroad', 'إلى الخارج') },
      ] }),
      'TEMPNAME_LOAD BULKUP': () => ({ success: 'true', TEMPLATE_DETAILS: templates.map(({ id, name }) => ({ TEMPLATE_ID: id, TEMPLATE_NAME: name })) }),
      'INIT_UPLOAD BULKUP': ({ params }) => ({ success: 'true', FIELD_DETAIL: templates.find(({ id }) => id === params.TEMPLATE_NAME)?.holds }),
      'FILE_ENCRYPTION_FLAG VSBLTY': () => ({ success: 'true', FILE_ENCRYPTION: words('Yes', 'نعم') }),
      'SUBMIT_FILE BULKUP': register,
      'CONFIRM_SUBMIT BULKUP': ({ params }) =>
        ({ success: 'true', INPUT_REFERENCE_NO: params.INPUT_REFERENCE_NO, HEADER_VALUE: { TXN_PROCESS_DATE_TIME: timeText(new Date()) } }),
      'BACK_TXN BULKUP': () => ({ success: 'true', TEMPLATE: '' }),
      'CANCEL_TXN BULKUP': () => ({ success: 'true' }),
    },
    texts: {
      CASH: {
        LBL_BULK_UPLOAD: ['Upload payments', 'تحميل مدفوعات'], LBL_FORM_PAYROLL_SARIE: ['Upload salaries', 'تحميل رواتب'],
        LBL_WPS_UPLOAD: ['Upload salaries (WPS)', 'تحميل رواتب (WPS)'], LBL_CHEQUE_UPLOAD: ['Upload cheques', 'تحميل شيكات'],
        LBL_FILE_UPLOAD: ['Upload a file', 'تحميل ملف'], MAND_TEMP_NAME: ['Choose a template first.', 'اختر قالباً أولاً.'],
        ...Object.fromEntries(Object.entries(kinds).map(([kind, name]) => [`TXT_MSG_${kind}`, name])),
        ...Object.fromEntries(Object.entries(kinds).map(([kind, [english, arabic]]) =>
          [`TXN_EDIT_MSG_${kind}`, [`${english}: the bank has the file. It now needs to be checked and approved.`, `${arabic}: استلم البنك الملف، ويحتاج الآن إلى التحقق والاعتماد.`] as Pair])),
      },
      COMMON: {
        PROPER_FILE_TYPE: ['Choose a txt, xls or xml file.', 'اختر ملفاً من نوع txt أو xls أو xml.'],
        WPS_FORMAT_ERR: ['Choose a SIF file.', 'اختر ملفاً من نوع SIF.'],
      },
      CUSER: {
        LBL_MESSAGE: ['Please confirm', 'يرجى التأكيد'], LBL_CONFIRM_CLEAR: ['Empty the whole form?', 'هل تريد مسح النموذج بالكامل؟'],
        LBL_CANCEL_CONFIRM: ['Drop this upload?', 'هل تريد إلغاء هذا التحميل؟'],
      },
    },
  },
];

import { container, form, needed, type Codes, type Item } from '../build';
import type { Share } from '../share';

const codes: Codes = ['CUSER', 'CUSER', 'VSBLTY', 'ACTVY_LIST_VIEW'];
const back = { label: ['Back', 'رجوع'] as const, negative: true };
const approve = { label: ['Approve', 'اعتماد'] as const, action: 'AUTH_TXN' };
const reject = { label: ['Reject', 'رفض'] as const, action: 'REJECT_TXN', negative: true };
const release = { label: ['Release', 'صرف'] as const, action: 'TXN_SEND', sign: true };

const chosen = 'ASW_MULTI_SEL_PRECON_FORM';
const beforeSending: Share[] = [
  form({
    id: chosen, title: ['Please confirm', 'يرجى التأكيد'],
    items: [['WIDGETPANEL', 'WGT_ASW_MULTI_PRECON', undefined, { widgetId: 'WGT_ASW_MULTI_PRECON' }]],
  }),
  container({ id: 'ASW_PRECON_AUTHORIZE', form: chosen, codes, exit: 'CUSTOM', buttons: { AUTHORIZE: approve, M_CLOSE: back } }),
  container({
    id: 'ASW_PRECON_REJECT', form: chosen, codes, exit: 'CUSTOM',
    buttons: { REJECT: { ...reject, negative: false }, M_CLOSE: back },
  }),
  container({ id: 'ASW_PRECON_RELEASE', form: chosen, codes, exit: 'CUSTOM', buttons: { RELEASE: release, M_CLOSE: back } }),
];

const reason: Share[] = [
  form({
    id: 'FORM_REJECTION_REASON', title: ['Why do you reject it?', 'لماذا ترفضها؟'],
    items: [['TEXTAREA', 'OD_REJECT_REASON', ['Reason, for whoever made it', 'السبب، لمن أنشأها'], needed({ maxLength: 200 })]],
  }),
  container({
    id: 'REJECT_REASON_CONFCON_ID', form: 'FORM_REJECTION_REASON', codes, exit: 'CUSTOM',
    buttons: { SUBMIT: { label: ['Reject', 'رفض'], action: 'REJECT_TXN' }, CLOSE: back },
  }),
];

const afterwards: Share[] = [
  form({ id: 'ASW_MULTI_CONFIRM_FORM', title: ['Outcome', 'النتيجة'], items: [['EXTERNAL_PLUGIN', 'OUTCOMES']] }),
  form({
    id: 'ACT_SMRY_DELCONFIRM_FORM', title: ['Deleted', 'تم الحذف'],
    items: [['WIDGETPANEL', 'ACT_SUMRY_MT_DELCON_WGT', undefined, { widgetId: 'WGT_ACTSUM_DELCONWIN' }]],
  }),
  container({
    id: 'ACT_SUMRY_CONFCON_ID', form: 'ASW_MULTI_CONFIRM_FORM', codes, exit: 'CUSTOM',
    buttons: { CLOSE: { label: ['Done', 'تم'] } },
  }),
];

/** Every kind of payment has these. */
const anyPayment: Item[] = [
  ['STATIC', 'ACTION_DISPVAL', ['Kind', 'النوع']],
  ['STATIC', 'INPUT_DEBIT_ORG_ACC_NO', ['From', 'من']],
  ['STATIC', 'BENE_ACC_NAME', ['To', 'إلى']],
  ['STATIC_AMOUNT', 'INPUT_DEBIT_AMOUNT', ['Amount', 'المبلغ'], {
    linkedCurrComp: 'INPUT_DEBIT_CURRENCY', appendCurrencyMode: 'SUFFIX',
  }],
  ['HIDDEN', 'INPUT_DEBIT_CURRENCY'],
  ['STATIC', 'INPUT_VALUE_DATE', ['Pay on', 'تاريخ الدفع']],
  ['STATIC', 'payRef', ['Payment details', 'تفاصيل الدفع']],
  ['STATIC', 'OD_MAKER_DATE', ['Made on', 'تاريخ الإنشاء']],
];

const details: Share[] = [
  form({ id: 'VYR_GEN_TXN_DTLS_FORM', title: ['Transaction', 'المعاملة'], items: anyPayment }),
  container({
    id: 'TXN_ACT_SUMRY_CON_ID', form: 'VYR_GEN_TXN_DTLS_FORM', codes, exit: 'CUSTOM',
    buttons: {
      AUTHORIZE: approve, RELEASE: release, REJECT: reject,
      EDIT_TXN: { label: ['Change', 'تعديل'] }, DELETE_TXN: { label: ['Delete', 'حذف'], action: 'DEL_TXN', negative: true },
      CNTX_INIT_TRANSACTIO: { label: ['Use it', 'استخدامه'] }, CNTX_TEMP_EDIT: { label: ['Change', 'تعديل'] },
      CNTX_TEMP_DELETE: { label: ['Delete', 'حذف'], negative: true },
    },
  }),
];

export const activityWindows: Share[] = [...beforeSending, ...reason, ...afterwards, ...details];

/*
 * Declares the windows in which users decide on entries of the activity list. Six button windows
 * share one confirmation form and differ in the button that carries the action; two more ask for
 * the reason of a rejection and show the details of a transaction. The button constants are
 * shared, so a change to one can show in several windows. The four lists are joined at the end
 * into the one that is exported.
 */
import { container, form, needed, type Codes } from '../build';
import type { Share } from '../share';
import { toldItems } from './told';

const codes: Codes = ['CUSER', 'CUSER', 'VSBLTY', 'ACTVY_LIST_VIEW'];
const back = { label: ['Back', 'رجوع'] as const, negative: true };
const approve = { label: ['Approve', 'اعتماد'] as const, action: 'AUTH_TXN' };
/**
 * The negative flag holds only in the details window. The confirmation window spreads this object
 * and sets the flag to false, as Back is the negative button there.
 */
const reject = { label: ['Reject', 'رفض'] as const, action: 'REJECT_TXN', negative: true };
const verify = { label: ['Verify', 'تحقق'] as const, action: 'VERIFY' };
const remove = { label: ['Delete', 'حذف'] as const, action: 'DEL_TXN' };
/**
 * Carries the sign flag in both windows that use it. Approve has none, so
 * ASW_PRECON_AUTHORIZE_SIGN adds it to a copy and leaves the shared constant as it is.
 */
const release = { label: ['Release', 'صرف'] as const, action: 'TXN_SEND', sign: true };

const chosen = 'ASW_MULTI_SEL_PRECON_FORM';
const beforeSending: Share[] = [
  form({
    id: chosen,
    title: ['Please confirm', 'يرجى التأكيد'],
    items: [['WIDGETPANEL', 'WGT_ASW_MULTI_PRECON', undefined, { widgetId: 'WGT_ASW_MULTI_PRECON' }]],
  }),
  container({ id: 'ASW_PRECON_AUTHORIZE', form: chosen, codes, exit: 'CUSTOM', buttons: { AUTHORIZE: approve, M_CLOSE: back } }),
  container({
    id: 'ASW_PRECON_AUTHORIZE_SIGN',
    form: chosen,
    codes,
    exit: 'CUSTOM',
    buttons: { AUTHORIZE: { ...approve, sign: true }, M_CLOSE: back },
  }),
  container({
    id: 'ASW_PRECON_REJECT',
    form: chosen,
    codes,
    exit: 'CUSTOM',
    buttons: { REJECT: { ...reject, negative: false }, M_CLOSE: back },
  }),
  container({ id: 'ASW_PRECON_VERIFY', form: chosen, codes, exit: 'CUSTOM', buttons: { VERIFY: verify, M_CLOSE: back } }),
  container({ id: 'ASW_PRECON_DELETE', form: chosen, codes, exit: 'CUSTOM', buttons: { DELETE: remove, M_CLOSE: back } }),
  container({ id: 'ASW_PRECON_RELEASE', form: chosen, codes, exit: 'CUSTOM', buttons: { RELEASE: release, M_CLOSE: back } }),
];

/**
 * OD_REJECT_REASON is the first name under which the rejection in answers/transactions.ts looks
 * for the reason. Under a name that isn't read there, the transaction would be rejected with an
 * empty reason.
 */
const reason: Share[] = [
  form({
    id: 'FORM_REJECTION_REASON',
    title: ['Why do you reject it?', 'لماذا ترفضها؟'],
    items: [['TEXTAREA', 'OD_REJECT_REASON', ['Reason for the rejection', 'سبب الرفض'], needed({ maxLength: 200 })]],
  }),
  container({
    id: 'REJECT_REASON_CONFCON_ID',
    form: 'FORM_REJECTION_REASON',
    codes,
    exit: 'CUSTOM',
    buttons: { SUBMIT: { label: ['Reject', 'رفض'], action: 'REJECT_TXN' }, CLOSE: back },
  }),
];

const afterwards: Share[] = [
  form({
    id: 'ACT_SMRY_DELCONFIRM_FORM',
    title: ['Deleted', 'تم الحذف'],
    items: [['WIDGETPANEL', 'ACT_SUMRY_MT_DELCON_WGT', undefined, { widgetId: 'WGT_ACTSUM_DELCONWIN' }]],
  }),
];

const details: Share[] = [
  form({ id: 'VYR_GEN_TXN_DTLS_FORM', title: ['Transaction', 'المعاملة'], items: toldItems }),
  container({
    id: 'TXN_ACT_SUMRY_CON_ID',
    form: 'VYR_GEN_TXN_DTLS_FORM',
    codes,
    exit: 'CUSTOM',
    buttons: {
      AUTHORIZE: approve,
      RELEASE: release,
      REJECT: reject,
      EDIT_TXN: { label: ['Change', 'تعديل'] },
      DELETE_TXN: { label: ['Delete', 'حذف'], action: 'DEL_TXN', negative: true },
      CNTX_INIT_TRANSACTIO: { label: ['Use it', 'استخدامه'] },
      CNTX_TEMP_EDIT: { label: ['Change', 'تعديل'] },
      CNTX_TEMP_DELETE: { label: ['Delete', 'حذف'], negative: true },
    },
  }),
];

export const activityWindows: Share[] = [...beforeSending, ...reason, ...afterwards, ...details];

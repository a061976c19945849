/*
 * Holds the wording for the activity pages, in English and Arabic: one help text, and labels and
 * messages by group and key. There is almost no logic here; only the names of the statuses are
 * computed, from the same table that the transactions module exports. The result is a single
 * share, which the activity index places in its list beside the windows, lists and answers. Every
 * text is a pair with English first and Arabic second, and swapping the two would show readers the
 * wrong language.
 */
import type { Share } from '../share';
import { statusNames } from '../transactions';
import type { Pair } from '../words';

/**
 * Title and text are each a pair of their own, so the outer order is title, then text, and the
 * inner one English, then Arabic. The text speaks of checking, approving, releasing and mending,
 * which are the items that the menu of the desktop list offers by status. When those items change,
 * this text has to change with them, in both languages.
 */
const waits: readonly [title: Pair, text: Pair] = [
  ['What waits', 'ما ينتظر'],
  [
    'Transactions that wait for you: to be checked, approved, released or mended. The menu of a row has what you can do about it. Choose several rows to do it to all of them.',
    'معاملات تنتظرك: للتحقق أو الاعتماد أو الصرف أو التصحيح. في قائمة كل صف ما يمكنك فعله. اختر عدة صفوف لتنفيذه عليها معاً.',
  ],
];

/**
 * Two help topics share one text, so an edit to it shows in both. In CASH, the spread turns each
 * status into a pair under its code: X: { english: 'A', arabic: 'B' } becomes X: ['A', 'B']. It
 * stands first, so a label written out below it would win over a status with the same key. The "as
 * const" keeps each value a fixed pair instead of an array of any length. Some messages, such as
 * 'was deleted.', have no subject and only read well after one. The {0} in LBL_ROWS_CHOSEN is a
 * placeholder and has to stay in both languages.
 */
export const activityTexts: Share = {
  help: { 'Payments/Activity Summary.htm': waits, 'Transaction_workflow.htm': waits },
  texts: {
    CUSER: {
      LBL_LEGAL_AGREEMENT: ['Loan agreement', 'اتفاقية قرض'],
      LBL_LA_PARTIES: ['Parties', 'الأطراف'],
      LBL_LA_TEXT: ['Agreement', 'الاتفاقية'],
      LBL_LA_DATE: ['Date', 'التاريخ'],
      LBL_LA_SIGNED_BY: ['Signatures', 'التوقيعات'],
      LBL_PRINT: ['Print', 'طباعة'],
      LBL_SUCES: ['Done', 'تم'],
      LBL_ERROR_TITLE: ['That did not work', 'تعذر ذلك'],
      LBL_DONE: ['Done', 'تم'],
      LBL_OUTCOME: ['Outcome', 'النتيجة'],
      LBL_DELETE_TXN: ['Delete this transaction for good?', 'هل تريد حذف هذه المعاملة نهائياً؟'],
      LBL_DELT_SUBMIT_MSG: ['was deleted.', 'تم حذفها.'],
      LBL_DEL_ERR_MSG: ['could not be deleted.', 'تعذر حذفها.'],
      LBL_AUTH_SUCESS_MSG: ['was approved.', 'تم اعتمادها.'],
      LBL_DDMT_AUTH_ERR_MSG: ['It could not be approved.', 'تعذر الاعتماد.'],
      LBL_DDMT_REJ_DEL_SUCCESS_MSG: ['The mandate was deleted.', 'تم حذف التفويض.'],
      LBL_DDMT_REJ_DEL_ERR_MSG: ['The mandate could not be deleted.', 'تعذر حذف التفويض.'],
      LBL_TRANS_HIS: ['History', 'السجل'],
      LBL_NO_RECORD_FOUND: ['There is nothing to show.', 'لا يوجد ما يمكن عرضه.'],
      LBL_VIEWHIS_ERR_MSG: ['– its approvers can’t be shown now.', '– تعذر عرض المعتمدين الآن.'],
      LBL_APPROVERS: ['Approvers', 'المعتمدون'],
      LBL_APPROVED_BY: ['Approved by', 'اعتمدها'],
      LBL_STILL_TO_APPROVE: ['Can still approve', 'يمكنهم الاعتماد'],
      LBL_SELECT_MULTI_ERR_MSG: [
        'Only investments can be approved together. Please approve all others one by one.',
        'يمكن اعتماد الاستثمارات فقط معاً. يرجى اعتماد غيرها واحدة تلو الأخرى.',
      ],
      LBL_SINGLE_SELECT_ERR_MSG: [
        'The first transaction can only be handled by itself.',
        'لا يمكن التعامل مع المعاملة الأولى إلا بمفردها.',
      ],
      LBL_MULTI_SELECT_ERR_MSG: ['This transaction can only be handled by itself.', 'لا يمكن التعامل مع هذه المعاملة إلا بمفردها.'],
      LBL_MULTI_SELECT_COUNTRY_ERR_MSG: [
        'Transactions of different countries can’t be handled together.',
        'لا يمكن التعامل مع معاملات من دول مختلفة معاً.',
      ],
      ERR_CUTOFF_TIME: [
        'It is too late today for these payments. They will leave on the next working day:',
        'فات موعد هذه المدفوعات اليوم. ستُنفذ في يوم العمل التالي:',
      ],
      ASW_PRECON_AUTHORIZE_TITLE: ['Approve?', 'اعتماد؟'],
      ASW_PRECON_AUTHORIZE_SIGN_TITLE: ['Approve?', 'اعتماد؟'],
      ASW_PRECON_REJECT_TITLE: ['Reject?', 'رفض؟'],
      ASW_PRECON_VERIFY_TITLE: ['Verified?', 'تم التحقق؟'],
      ASW_PRECON_DELETE_TITLE: ['Delete for good?', 'حذف نهائياً؟'],
      ASW_PRECON_RELEASE_TITLE: ['Release?', 'صرف؟'],
    },
    CUST: {
      LBL_INITIATE_REDEMPTION: ['Withdraw', 'سحب'],
      LBL_INITIATE_INVEST: ['New deposit', 'وديعة جديدة'],
      LBL_AMEND_SETTLEMENT_INSTRUCTIONS: ['Change where it is paid out', 'تعديل تعليمات السداد'],
      LBL_INITIATE_CALL: ['Call it back', 'استدعاء'],
      LBL_INITIATE_TOPUP: ['Top up', 'زيادة'],
      LBL_AMEND: ['Change', 'تعديل'],
      LBL_GENE_REPORT: ['Report', 'تقرير'],
      LBL_BALANCE_REFRESH: ['Refresh balance', 'تحديث الرصيد'],
      LBL_INI_ICL_DRAWDOWN: ['Draw down', 'سحب دفعة'],
      LBL_MANAGE_STRUCTURE: ['Change', 'تعديل'],
    },
    CASH: {
      // Where a transaction stands, by its code.
      ...Object.fromEntries(Object.entries(statusNames).map(([code, { english, arabic }]) => [code, [english, arabic] as const])),
      LBL_REJECT_REASON: ['Reason', 'السبب'],
      LBL_REJECT: ['Reject', 'رفض'],
      LBL_CANCEL: ['Cancel', 'إلغاء'],
      LBL_EDIT_CONFIRM: ['This request can’t be changed. Leave it?', 'لا يمكن تعديل هذا الطلب. هل تريد المغادرة؟'],
      LBL_INVSTRED_DEL_NO_SUPPORT: ['A redeemed investment can’t be deleted.', 'لا يمكن حذف استثمار مسترد.'],
      LBL_INVSTRED_EDIT_NO_SUPPORT: ['A redeemed investment can’t be changed.', 'لا يمكن تعديل استثمار مسترد.'],
      LBL_SELECT_MSG: ['Please approve one transaction at a time.', 'يرجى اعتماد معاملة واحدة في كل مرة.'],
      LBL_DECIDE_ONE_BY_ONE: [
        'Sweep structures and Positive Pay files have to be read before they are approved or rejected: please choose each of them alone.',
        'يجب قراءة هياكل الترحيل وملفات الدفع الإيجابي قبل اعتمادها أو رفضها. يرجى اختيار كل منها وحده.',
      ],
      UAEPGS_EDIT_ERRMSG: ['A payment through the gateway can’t be changed.', 'لا يمكن تعديل دفعة تمت عبر البوابة.'],
      LBL_FORM_PAYMNT_CRIFT: ['Transfer between accounts', 'تحويل بين الحسابات'],
      LBL_VYR_GEN_TXN_DTLS_FORM: ['Transaction', 'المعاملة'],
    },
    PRODFUN: {
      LBL_PAYMNT: ['Payment', 'دفعة'],
      LBL_CRIFT: ['Transfer between accounts', 'تحويل بين الحسابات'],
      LBL_CRRNTS: ['Domestic transfer', 'تحويل محلي'],
      LBL_CRTTT: ['International transfer', 'تحويل دولي'],
    },
    PELMOR: { LBL_SELECT: ['Select', 'تحديد'], LBL_ROWS_CHOSEN: ['{0} selected', 'تم تحديد {0}'] },
  },
};

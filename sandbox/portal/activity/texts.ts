import type { Share } from '../share';

export const activityTexts: Share = {
  texts: {
    CUSER: {
      LBL_SUCES: ['Done', 'تم'],
      LBL_ERROR_TITLE: ['That did not work', 'تعذر ذلك'],
      LBL_DONE: ['Done', 'تم'],
      LBL_OUTCOME: ['What became of them', 'ما آلت إليه'],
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
      LBL_SINGLE_SELECT_ERR_MSG: [
        'The first transaction can only be handled by itself.', 'لا يمكن التعامل مع المعاملة الأولى إلا بمفردها.',
      ],
      LBL_MULTI_SELECT_ERR_MSG: [
        'This transaction can only be handled by itself.', 'لا يمكن التعامل مع هذه المعاملة إلا بمفردها.',
      ],
      LBL_MULTI_SELECT_COUNTRY_ERR_MSG: [
        'Transactions of different countries can’t be handled together.', 'لا يمكن التعامل مع معاملات من دول مختلفة معاً.',
      ],
      ERR_CUTOFF_TIME: [
        'It is too late today for these payments. They will leave on the next working day:',
        'فات موعد هذه المدفوعات اليوم. ستُنفذ في يوم العمل التالي:',
      ],
      ASW_PRECON_AUTHORIZE_TITLE: ['Approve?', 'اعتماد؟'],
      ASW_PRECON_REJECT_TITLE: ['Reject?', 'رفض؟'],
      ASW_PRECON_VERIFY_TITLE: ['Verified?', 'تم التحقق؟'],
      ASW_PRECON_DELETE_TITLE: ['Delete for good?', 'حذف نهائياً؟'],
      ASW_PRECON_RELEASE_TITLE: ['Release?', 'صرف؟'],
    },
    CASH: {
      LBL_REJECT_REASON: ['Reason', 'السبب'],
      LBL_REJECT: ['Reject', 'رفض'],
      LBL_CANCEL: ['Cancel', 'إلغاء'],
      LBL_EDIT_CONFIRM: ['This request can’t be changed. Leave it?', 'لا يمكن تعديل هذا الطلب. هل تريد المغادرة؟'],
      LBL_INVSTRED_DEL_NO_SUPPORT: ['A redeemed investment can’t be deleted.', 'لا يمكن حذف استثمار مسترد.'],
      LBL_INVSTRED_EDIT_NO_SUPPORT: ['A redeemed investment can’t be changed.', 'لا يمكن تعديل استثمار مسترد.'],
      UAEPGS_EDIT_ERRMSG: ['A payment through the gateway can’t be changed.', 'لا يمكن تعديل دفعة تمت عبر البوابة.'],
      LBL_FORM_PAYMNT_CRIFT: ['Transfer between accounts', 'تحويل بين الحسابات'],
      LBL_VYR_GEN_TXN_DTLS_FORM: ['Payment', 'دفعة'],
    },
    PRODFUN: {
      LBL_PAYMNT: ['Payment', 'دفعة'],
      LBL_BKSIFT: ['Transfer between accounts', 'تحويل بين الحسابات'],
      LBL_CRIFT: ['Transfer between accounts', 'تحويل بين الحسابات'],
      LBL_BKSRNT: ['Domestic transfer', 'تحويل محلي'],
      LBL_CRRNTS: ['Domestic transfer', 'تحويل محلي'],
      LBL_TELTRF: ['International transfer', 'تحويل دولي'],
      LBL_CRTTT: ['International transfer', 'تحويل دولي'],
    },
    PELMOR: {
      LBL_SELECT: ['Select', 'تحديد'],
      LBL_ROWS_CHOSEN: ['{0} selected', 'تم تحديد {0}'],
    },
  },
};

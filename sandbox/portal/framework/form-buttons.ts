/*
 * Holds the wording of buttons, questions and errors as pairs, English first and Arabic second,
 * grouped by bundle and key. There is no logic here, but {0} and {1} stand for values that are
 * filled in elsewhere, so both languages of a pair must keep the same ones; their order in the
 * sentence may differ, as in ERR_FILE_TYPE. Some wording appears under two keys, such as
 * DEBIT_ACC_TEMP_ERROR with and without LBL_, or LBL_SAVE_TEMP and LBL_TEMPLATE, and a change to
 * one leaves the other as it was.
 */
import type { Share } from '../share';

/** What the framework's own buttons and questions say. */
const texts: Share = {
  texts: {
    PELMOR: {
      LBL_SUBMIT: ['Submit', 'إرسال'],
      LBL_CONFIRM: ['Confirm', 'تأكيد'],
      LBL_CONFIRM_PRECONFIRM: ['Confirm', 'تأكيد'],
      LBL_BACK_PRECONFIRM: ['Change', 'تعديل'],
      LBL_CANCEL_PRECONFIRM: ['Cancel', 'إلغاء'],
      LBL_SUBMIT_REAUTH: ['Sign and send', 'توقيع وإرسال'],
      LBL_CANCEL_REAUTH: ['Back', 'رجوع'],
      LBL_CHALLENGE: ['Enter this in your token', 'أدخل هذا في جهاز الرمز'],
      LBL_READY_BATCH: ['For a batch', 'لحزمة'],
      LBL_SAVE_AS_DRAFT: ['Save draft', 'حفظ كمسودة'],
      LBL_SAVE_TEMP: ['Save as template', 'حفظ كنموذج'],
      LBL_TEMPLATE: ['Save as template', 'حفظ كنموذج'],
      LBL_TEMPLATE_NAME: ['Name of the template', 'اسم النموذج'],
      LBL_TEMPLATE_PURPOSE: ['What it is for', 'الغرض منه'],
      LBL_TEMPLATE_PRIVATE: ['Only I may use it', 'لاستخدامي وحدي'],
      LBL_TEMPLATE_SAVE: ['Save', 'حفظ'],
      MSG_SIGN_AT_DESK: [
        'This needs a digital signature: approve it at a computer.',
        'يتطلب هذا توقيعاً رقمياً: يرجى اعتماده من جهاز كمبيوتر.',
      ],
      MSG_SIGN_NOW: [
        'This needs your digital signature. Open the page for it now?',
        'يتطلب هذا توقيعك الرقمي. هل تريد فتح صفحة التوقيع الآن؟',
      ],
      MSG_IN_PROCESS: [
        'This is already being processed, or has changed meanwhile.',
        'هذا الطلب قيد المعالجة بالفعل، أو تغيّر في هذه الأثناء.',
      ],
      MSG_SENT_BEFORE: [
        'At {0} you sent a transaction of this kind, and the bank has not answered. If the bank has it, it stays as you sent it then. Is this the same one, or a further one?',
        'في {0} أرسلت معاملة من هذا النوع ولم يرد البنك بعد. إذا كانت قد وصلت إليه فستبقى كما أرسلتها حينها. هل هذه هي المعاملة نفسها أم معاملة إضافية؟',
      ],
      LBL_THE_SAME_ONE: ['The same one', 'المعاملة نفسها'],
      LBL_A_FURTHER_ONE: ['A further one', 'معاملة إضافية'],
      MSG_RECEIVED_BEFORE: ['The bank has had this since {0}.', 'وصلت هذه إلى البنك في {0}.'],
      LBL_UNANSWERED: ['No answer from the bank', 'لم يرد البنك'],
      MSG_UNANSWERED: [
        'The bank may have what you sent, or not. If you send the same again, it counts only once. Look now whether it is listed? An open form closes then, with what you typed.',
        'ربما وصل ما أرسلته إلى البنك وربما لم يصل. إذا أرسلته مرة أخرى كما هو فلن يُنفذ إلا مرة واحدة. هل تريد أن ترى الآن إن كان مدرجاً لدى البنك؟ عندها يُغلق النموذج المفتوح مع ما أدخلته.',
      ],
      MSG_UNANSWERED_UNLISTED: [
        'The bank may have what you sent, or not. If you send the same again, it counts only once.',
        'ربما وصل ما أرسلته إلى البنك وربما لم يصل. إذا أرسلته مرة أخرى كما هو فلن يُنفذ إلا مرة واحدة.',
      ],
      MSG_NO_FORM: [
        'This can not be changed here. You can delete it and make a new one.',
        'لا يمكن تعديل هذا هنا. يمكنك حذفه وإنشاء معاملة جديدة.',
      ],
      MSG_READ_ALL: ['Please read all of them first. Some are not shown yet.', 'يرجى قراءتها كلها أولاً. بعضها لم يُعرض بعد.'],
      MSG_READ_TERMS: [
        'The bank has just worked out the rate. Please read it, then submit again. Nothing has been sent yet.',
        'حسب البنك السعر للتو. يرجى قراءته ثم الإرسال مرة أخرى. لم يُرسل أي شيء بعد.',
      ],
      LBL_NOT_ANSWERED: ['Something is missing', 'هناك ما ينقص'],
      MSG_NOT_ANSWERED: [
        'The bank has not answered a question about this form, so it can not go on yet. Nothing has been sent. Ask the bank again?',
        'لم يُجب البنك عن سؤال يخص هذا النموذج، لذا لا يمكن المتابعة بعد. لم يُرسل أي شيء. هل تريد سؤال البنك مرة أخرى؟',
      ],
      MSG_ASK_AGAIN: ['Nothing has been sent. Ask the bank again?', 'لم يُرسل أي شيء. هل تريد سؤال البنك مرة أخرى؟'],
      ERR_BELOW_MINIMUM: ['{0} value should be greater than {1}', 'لا يمكن أن يقل {0} عن {1}.'],
      ERR_ABOVE_MAXIMUM: ['{0} value should not be greater than {1}', 'لا يمكن أن يزيد {0} على {1}.'],
      LBL_RATE_INDICATIVE: ['The rate may still change a little.', 'قد يتغير السعر قليلاً.'],
      ERR_ABOVE_DAY_LIMIT: ['Today only {0} can still be paid.', 'لا يمكن دفع أكثر من {0} اليوم.'],
      ERR_FILE_TYPE: ['{0} can’t be sent. Choose one of these kinds: {1}.', 'لا يمكن إرسال {0}. اختر أحد هذه الأنواع: {1}.'],
      ERR_FILE_EMPTY: ['{0} is empty.', 'الملف {0} فارغ.'],
      ERR_FILE_CHANGED: ['{0} has changed since you chose it. Choose it again.', 'تغيّر الملف {0} بعد اختياره. اختره من جديد.'],
      ERR_FILE_NOT_SENT: ['The bank lacks a file. Send it again or take it out.', 'لم يصل ملف إلى البنك. أعد إرساله أو احذفه.'],
      LBL_FILE_DONE: ['Sent', 'أُرسل'],
      LBL_FILE_STOPPED: ['Stopped', 'أُوقف الإرسال'],
      ERR_FILE_SIZE: ['{0} is too large. It can have at most {1} MB.', 'حجم {0} كبير جداً. الحد الأقصى {1} ميغابايت.'],
    },
    CASH: {
      LBL_CONFIRMATION: ['Please confirm', 'يرجى التأكيد'],
      DEBIT_ACC_TEMP_ERROR: ['Choose the account to pay from first.', 'اختر أولاً الحساب الذي ستدفع منه.'],
      LBL_DEBIT_ACC_TEMP_ERROR: ['Choose the account to pay from first.', 'اختر أولاً الحساب الذي ستدفع منه.'],
      DEBIT_BENE_SAME_ERROR: ['The money can’t go to the account it comes from.', 'لا يمكن التحويل إلى الحساب نفسه.'],
    },
    TRADE: { LBL_MESSAGE: ['Message', 'رسالة'] },
  },
};

/**
 * Take care when rewording what became of a transaction. MSG_READ_TERMS, MSG_NOT_ANSWERED and
 * MSG_ASK_AGAIN state that nothing has been sent, while MSG_UNANSWERED and MSG_UNANSWERED_UNLISTED
 * leave that open and promise that a repeat counts only once. A user who reads the wrong one could
 * pay twice or not at all. MSG_UNANSWERED_UNLISTED is the same message without the offer to look
 * at the list.
 */
export default [texts];

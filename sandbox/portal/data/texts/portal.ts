/*
 * Gives the wording for the portal's text codes, as pairs with the English text first and the
 * Arabic second. Four tables split the codes into groups, and the same wording may stand under
 * several codes. It is data alone: wording can change freely as long as the codes and the {0} gaps
 * stay as they are.
 */
import type { Pair } from '../../words';

export const CUSER: Record<string, Pair> = {
  ERR_ERROR_CODE: ['Something went wrong', 'حدث خطأ'],
  ERR_SORRY_MSG_FOR_FAIL: [
    'Sorry, the bank could not do this now. Please try again.',
    'عذراً، تعذر على البنك تنفيذ ذلك الآن. يرجى المحاولة مرة أخرى.',
  ],
  LBL_MESSAGE_TITLE: ['Message', 'رسالة'],
  MSG_REC_FND: ['The bank has nothing like that.', 'لا يوجد ذلك لدى البنك.'],
};

/**
 * {0} is a gap for a value, and both languages need it. With LBL_OTP_PARAM in the gap,
 * ERR_MANDATORY reads "Enter the one-time password.", so the parameter names begin in lower case
 * and have no full stop.
 */
export const COMMON: Record<string, Pair> = {
  LBL_CHANGE_PICTURE: ['Change picture', 'تغيير الصورة'],
  LBL_PICTURE_FILE: ['A picture of you (PNG or JPEG)', 'صورتك (PNG أو JPEG)'],
  LBL_UPDATE: ['Your picture', 'صورتك'],
  LBL_UPDATE_SUCCESS: ['Your new picture is in place.', 'تم حفظ صورتك الجديدة.'],
  LBL_NOT_UPDATED: ['This file can’t be your picture.', 'لا يصلح هذا الملف صورةً لك.'],
  VALIDATION_ERRORS: ['Please check', 'يرجى التحقق'],
  LBL_ERROR: ['Something went wrong', 'حدث خطأ'],
  LBL_WARN: ['Please note', 'تنبيه'],
  LBL_CONFIRMATION: ['Please confirm', 'يرجى التأكيد'],
  ERR_MANDATORY: ['Enter {0}.', 'أدخل {0}.'],
  LBL_MANDATORY_NOTE_SUFFIX: ['must be filled in', 'حقول إلزامية'],
  LBL_OTP_PARAM: ['the one-time password', 'كلمة المرور لمرة واحدة'],
  LBL_RSA_PARAM: ['the code of your token', 'رمز جهاز الأمان'],
  LBL_VASCO_PARAM: ['the code of your token', 'رمز جهاز الأمان'],
  SIGN_ATTEMPTS_LEFT_MSG: ['That was not right. Attempts left: {0}.', 'غير صحيح. المحاولات المتبقية: {0}.'],
};

/**
 * The question under ERR_MSG_CLEAR stands word for word under three codes of TRADE too, so new
 * wording has to go into all four places.
 */
export const CASH: Record<string, Pair> = {
  LBL_MESSAGE: ['Message', 'رسالة'],
  LBL_ERROR_TITLE: ['Please check', 'يرجى التحقق'],
  ERR_MSG_CLEAR: ['Empty the whole form?', 'هل تريد مسح النموذج بالكامل؟'],
  ERR_MSG_CANCEL: ['Do you want to stop here?', 'هل تريد التوقف هنا؟'],
  LBL_TEMP_NOT_POSSIBLE: ['A standing instruction cannot be saved as a template.', 'لا يمكن حفظ التعليمات الدائمة كنموذج.'],
};

export const TRADE: Record<string, Pair> = {
  LBL_WIN_CLEAR_DIALOG: ['Please confirm', 'يرجى التأكيد'],
  LBL_WIN_CLEAR_WARNING: ['Empty the whole form?', 'هل تريد مسح النموذج بالكامل؟'],
  LBL_ERR_MSG_CLEAR: ['Empty the whole form?', 'هل تريد مسح النموذج بالكامل؟'],
  CLEAR_MESSAGE: ['Empty the whole form?', 'هل تريد مسح النموذج بالكامل؟'],
  LBL_BANK_WARN_MSG: ['Please note', 'تنبيه'],
  LBL_FILE_SIZE_LIMIT_ERROR: ['The file could not be sent. It may be too large.', 'تعذر إرسال الملف. قد يكون حجمه كبيراً.'],
  ERR_PUR_NO_EXISTS: ['This purchase order number exists already.', 'رقم أمر الشراء موجود بالفعل.'],
};

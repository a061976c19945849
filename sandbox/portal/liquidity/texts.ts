/*
 * Builds one flat table of English and Arabic texts for sweep structures, their instructions and
 * loan agreements: titles, field labels, choices, questions and error messages. It is put together
 * once, when the module loads, so a lookup is a plain read by key. Small tables keyed by short
 * codes get a prefix and are spread into the big one, while the confirmations come from combining
 * each kind of transaction with each outcome. Many of those codes are the same values that the
 * sweep schedule and the sweep amounts are decided by, so a code must change in both places.
 * English stands first in a pair, Arabic second.
 */
import type { Pair } from '../words';

/**
 * Puts the prefix before each key and leaves the pairs as they are: 'LBL_HOLIDAY_' with N gives
 * LBL_HOLIDAY_N. No separator is added, so a prefix has to bring its own underscore at the end.
 * Number keys work too, since they are strings once they are in an object: 'LBL_WEEK_DAY_' with 7
 * gives LBL_WEEK_DAY_7. The result is a new object, and when it is spread into a larger one, a key
 * that occurs twice keeps the later text without any error.
 */
const under = (prefix: string, texts: Record<string, Pair>): Record<string, Pair> => Object.fromEntries(Object.entries(texts).map(([key, text]) => [prefix + key, text]));
/**
 * Numbered from Monday as 1 to Sunday as 7, which is how isPlanned in sweeps.ts counts: getUTCDay
 * gives 0 for a Sunday, and `|| 7` turns that into 7. A weekly sweep compares this number with
 * INSTR_EXE_FREQ_UNIT1, a monthly or yearly one on a weekday with INSTR_EXE_FREQ_UNIT2. If the
 * numbers here began with Sunday, a user would read one day and the sweep would run on another.
 */
const days: Record<string, Pair> = { 1: ['Monday', 'الاثنين'], 2: ['Tuesday', 'الثلاثاء'], 3: ['Wednesday', 'الأربعاء'], 4: ['Thursday', 'الخميس'], 5: ['Friday', 'الجمعة'], 6: ['Saturday', 'السبت'], 7: ['Sunday', 'الأحد'] };
/**
 * The keys run from 1 to 12, although the index and Date.UTC count months from 0. A yearly sweep
 * needs it so: isPlanned compares getUTCMonth() + 1 with INSTR_EXE_FREQ_OPTION, so an option of 3
 * means March and has to find its name under LBL_MON_3. The names themselves come from the
 * language data of the runtime, so the Arabic ones can differ between environments.
 */
const months = Object.fromEntries(Array.from({ length: 12 }, (_, month) => {
  // Both the date and its formatting must be in UTC. The date is midnight UTC on the first of the
  // month, so in a time zone behind UTC it still belongs to the month before: without `timeZone:
  // 'UTC'`, key 1 would read December there. The year has no influence on the result, as only the
  // month's name is written out.
  const name = (language: string) => new Date(Date.UTC(2026, month, 1)).toLocaleDateString(language, { month: 'long', timeZone: 'UTC' });
  // For month 0 this gives key 1 with January and its Arabic name. English has to come first, as
  // in the pairs written by hand. `as const` keeps the two names a pair for the type checker;
  // otherwise they would be a list of strings of unknown length.
  return [month + 1, [name('en'), name('ar')] as const];
}));

/** What became of each kind of transaction. */
const outcomes: Record<string, Pair> = {
  RA: ['Sent. Someone else in your company has to approve it.', 'أُرسلت. يجب أن يعتمدها شخص آخر في شركتك.'],
  EDIT_RA: ['Sent again. Someone else in your company has to approve it.', 'أُرسلت مجدداً. يجب أن يعتمدها شخص آخر في شركتك.'],
  DR: ['Saved as a draft.', 'حُفظت كمسودة.'], AH: ['Approved. It holds from now on.', 'اعتُمدت وأصبحت سارية.'], IO: ['Approved by you. Someone else must approve it too.', 'تم اعتمادك. يجب أن يعتمدها شخص آخر أيضاً.'],
};
/**
 * Each key here yields eight texts further down: a title under TXN_MSG_, five confirmations under
 * TXN_CONF_, one for each entry of outcomes, and one each under REJ_MSG_ and DEL_MSG_. CRSTSU with
 * status RA, for instance, becomes TXN_CONF_CRSTSU_RA. A new kind therefore needs only its line
 * here, and a new outcome only its line above. The combinations are made without asking whether a
 * kind can ever reach that outcome.
 */
const kinds: Record<string, Pair> = {
  CRSTRC: ['New sweep structure', 'هيكل ترحيل جديد'], CRSTAM: ['Change of a sweep structure', 'تعديل هيكل ترحيل'], AMLOSR: ['Change of a loan sweep', 'تعديل ترحيل بالقروض'],
  CRSTSU: ['Pause of a sweep structure', 'إيقاف هيكل ترحيل'], CRSTCN: ['End of a sweep structure', 'إنهاء هيكل ترحيل'],
  BILOAN: ['Loan agreement', 'اتفاقية قرض'], AMLOAN: ['Change of a loan agreement', 'تعديل اتفاقية قرض'], INLOAN: ['Loan drawdown', 'سحب قرض'],
};

/**
 * RESUME is added only for the titles, so it gets no confirmation, rejection or deletion text of
 * its own. The codes under LBL_SWP_TYPE_, LBL_EXE_FREQ_ and LBL_HOLIDAY_ are those that targetOf,
 * isPlanned and nextRun branch on. LBL_FREQ_UNIT1_ stops at 4 and goes on with L, because a fifth
 * weekday doesn't exist in every month: the 31st lies in week 5, as 31 / 7 rounds up to 5, and L
 * finds it as well as a last one in week 4. The label of INSTR_TRANSFER_AMOUNT names two things
 * since ST moves that amount, whereas TB leaves it in the account.
 */
export const texts: Record<string, Pair> = {
  ...under('TXN_MSG_', { ...kinds, RESUME: ['Resumption of a sweep structure', 'استئناف هيكل ترحيل'] }),
  ...Object.fromEntries(Object.keys(kinds).flatMap((kind) => [
    ...Object.entries(outcomes).map(([status, text]) => [`TXN_CONF_${kind}_${status}`, text]),
    [`REJ_MSG_${kind}`, ['Rejected. Whoever made it can read why.', 'رُفضت. يمكن لمن أنشأها قراءة السبب.']], [`DEL_MSG_${kind}`, ['Deleted.', 'حُذفت.']],
  ])),
  ...under('LBL_STR_STATUS_', { A: ['Active', 'سارٍ'], S: ['Paused', 'موقوف'], T: ['Ended', 'منتهٍ'] }),
  ...under('LBL_SUSP_FLAG_', { Y: ['Yes', 'نعم'], N: ['No', 'لا'] }), ...under('MNG_STR_WIN_VIEW_', { DIAG_VIEW: ['Diagram', 'مخطط'], LIST_VIEW: ['List', 'قائمة'] }),
  ...under('LBL_SWP_TYPE_', {
    ZB: ['Everything', 'كامل الرصيد'], TB: ['Keep a balance', 'إبقاء رصيد محدد'], ST: ['A fixed amount', 'مبلغ ثابت'], CT: ['Fill up when low', 'تغذية عند الانخفاض'],
    DT: ['Take off when high', 'سحب عند الارتفاع'], RB: ['Keep within a range', 'إبقاء الرصيد ضمن نطاق'], RT: ['Back to a balance when outside a range', 'العودة إلى رصيد محدد خارج النطاق'],
  }),
  ...under('LBL_EXEC_MODE_', { 1: ['At the end of the day', 'نهاية اليوم'], 3: ['At the start of the day', 'بداية اليوم'], 6: ['On an event', 'عند حدث'], 8: ['At once', 'فوراً'] }),
  ...under('LBL_EXE_FREQ_', { D: ['Daily', 'يومي'], W: ['Weekly', 'أسبوعي'], M: ['Monthly', 'شهري'], Y: ['Yearly', 'سنوي'], O: ['Once', 'مرة واحدة'], C: ['By a calendar', 'حسب تقويم'] }),
  ...under('LBL_FREQ_OPTION_', { DATE: ['A day of the month', 'يوم من الشهر'], WEEKDAY: ['A weekday', 'يوم من الأسبوع'] }),
  ...under('LBL_FREQ_UNIT1_', { 1: ['first', 'الأول'], 2: ['second', 'الثاني'], 3: ['third', 'الثالث'], 4: ['fourth', 'الرابع'], L: ['last', 'الأخير'] }),
  ...under('LBL_HOLIDAY_', { N: ['The next working day', 'يوم العمل التالي'], P: ['The working day before', 'يوم العمل السابق'], C: ['Not at all', 'لا يُنفذ'], U: ['All the same', 'يُنفذ كالمعتاد'] }),
  ...under('LBL_WEEK_DAY_', days), ...under('LBL_MON_', months),
  LBL_EVERY: ['Every', 'كل'], LBL_DAYS: ['day(s)', 'يوم'], LBL_WEEKS_ON: ['week(s) on', 'أسبوع يوم'], LBL_THE: ['The', ''], LBL_OF_EVERY: ['of every', 'من كل'], LBL_MONTHS: ['month(s)', 'شهر'],
  LBL_DAY: ['Day', 'اليوم'], LBL_OF: ['of', 'من'], LBL_INSTR_EXEC_DATE: ['Once, on', 'مرة واحدة في'], LBL_INSTR_CAL_CODE: ['Calendar', 'التقويم'],
  LBL_SUFFIX_ST: ['st', ''], LBL_SUFFIX_ND: ['nd', ''], LBL_SUFFIX_RD: ['rd', ''], LBL_SUFFIX_TH: ['th', ''],

  MNG_STR_WIN_TITLE: ['Sweep structure', 'هيكل الترحيل'], LBL_STR_NAME: ['Name', 'الاسم'], LBL_STR_START_DATE: ['From', 'من'], LBL_STR_END_DATE: ['Until', 'حتى'],
  LBL_LBL_STR_STATUS: ['Status', 'الحالة'], LBL_PORTAL_SUSPEND_FLG: ['Paused', 'موقوف'], LBL_STR_SUSP_START_DATE: ['Paused from', 'موقوف من'], LBL_STR_SUSP_END_DATE: ['Paused until', 'موقوف حتى'],
  LBL_VIEW: ['Show as', 'عرض كـ'], LBL_INSTRUCTION: ['Sweep instruction', 'تعليمة ترحيل'], LBL_SUB_PROD_CODE: ['Kind of structure', 'نوع الهيكل'],
  LBL_INSTR_SUB_ACC_NO: ['From', 'من حساب'], LBL_INSTR_MASTER_ACC_NO: ['To', 'إلى حساب'], LBL_INSTR_SUB_ACC_NAME: ['From', 'من حساب'], LBL_INSTR_MASTER_ACC_NAME: ['To', 'إلى حساب'],
  LBL_INSTR_SWP_TYPE: ['How much', 'المقدار'], LBL_INSTR_TRANSFER_AMOUNT: ['Amount, or balance to keep', 'المبلغ أو الرصيد المتبقي'], LBL_INSTR_MIN_BALANCE: ['Least', 'الحد الأدنى'], LBL_INSTR_MAX_BALANCE: ['Most', 'الحد الأقصى'],
  LBL_INSTR_CR_MARGIN: ['Fill up beyond the least by', 'التغذية فوق الحد الأدنى بمقدار'], LBL_INSTR_DR_MARGIN: ['Take off below the most by', 'السحب تحت الحد الأقصى بمقدار'],
  LBL_INSTR_EXEC_MODE: ['When', 'التوقيت'], LBL_INSTR_EXE_FREQ: ['How often', 'التكرار'], LBL_EXE_FREQ_MON_YER_OPTION: ['On', 'في'], LBL_EVERY_: ['Every', 'كل'],
  LBL_MONTH: ['Month', 'الشهر'], LBL_ORDINAL: ['Which', 'الترتيب'], LBL_WEEKDAY: ['Weekday', 'يوم الأسبوع'], LBL_EXE_FREQ_DAILY_UNIT1: ['When the bank is closed', 'عند إغلاق البنك'],
  LBL_INSTR_START_DATE: ['First day', 'اليوم الأول'], LBL_INSTR_END_DATE: ['Last day', 'اليوم الأخير'], LBL_INSTR_SUSP_STATUS: ['Paused', 'موقوفة'], LBL_INSTR_SUSP_START_DATE: ['Paused from', 'موقوفة من'], LBL_INSTR_SUSP_END_DATE: ['Paused until', 'موقوفة حتى'],
  LBL_SWEEP: ['Sweep', 'الترحيل'], LBL_VIEW_EXEC_FREQ_VALUE: ['When', 'التوقيت'], LBL_NEXT_ACTION_DATE: ['Runs next on', 'التنفيذ التالي في'], LBL_INSTR_STATUS: ['Status', 'الحالة'], LBL_INSTR_ICL_ID: ['Loan', 'القرض'],
  LBL_TIME_OF_DAY: ['Time of day', 'وقت التنفيذ'], LBL_BEFORE: ['before:', 'قبل التعديل:'], LBL_CHANGE: ['Change', 'التعديل'], ...under('LBL_CHANGE_', { NEW: ['New', 'جديدة'], AMENDED: ['Changed', 'معدّلة'], END: ['Ends', 'تنتهي'] }),
  LBL_PRIORITY: ['Order', 'الترتيب'], LBL_SUB_ACC: ['From', 'من'], LBL_MASTER_ACC: ['To', 'إلى'], LBL_NO_INSTR: ['No instructions yet.', 'لا تعليمات بعد.'],

  LBL_SUBMIT: ['Submit', 'إرسال'], LBL_SAVE_AS_DRAFT: ['Save draft', 'حفظ كمسودة'], LBL_SAVE_INSTR: ['Add to structure', 'إضافة إلى الهيكل'], LBL_SAVE_CHANGE: ['Save change', 'حفظ التعديل'], LBL_END_INSTR: ['End it', 'إنهاؤها'], LBL_CANCEL: ['Cancel', 'إلغاء'], LBL_CLOSE: ['Close', 'إغلاق'],
  LBL_ADD_INSTRUCTION: ['Add instruction', 'إضافة تعليمة'], LBL_STR_TERMI: ['End structure', 'إنهاء الهيكل'], LBL_AUTHORIZE: ['Approve', 'اعتماد'], LBL_REJECT: ['Reject', 'رفض'], LBL_EDIT: ['Change', 'تعديل'], LBL_DELETE: ['Delete', 'حذف'],
  LBL_VIEW_INSTRUCTION_DETAILS: ['Details', 'التفاصيل'], LBL_EDIT_INSTRUCTION: ['Change', 'تعديل'], LBL_AMD_INSTRUCTION: ['Change', 'تعديل'], LBL_DELETE_INSTRUCTION: ['Remove instruction', 'حذف التعليمة'],
  LBL_CASHCON_SEARCH: ['Find an account', 'البحث عن حساب'], ...under('LBL_', Object.fromEntries([1, 2].flatMap((at): [string, Pair][] => [[`SEARCH_BY_${at}`, ['Search by', 'البحث حسب']], [`CONDITION_${at}`, ['Condition', 'الشرط']], [`VALUE_${at}`, ['Value', 'القيمة']]]))),
  LBL_ACCOUNT_NUMBER: ['Account number', 'رقم الحساب'], LBL_LEGAL_ENTITY: ['Company', 'الشركة'], LBL_CONTAINS: ['contains', 'يحتوي'], LBL_BEGINS: ['begins with', 'يبدأ بـ'], LBL_IS: ['is', 'يساوي'], LBL_ACCOUNT: ['Account', 'الحساب'],
  LBL_SEARCH: ['Search', 'بحث'], LBL_RESET: ['Reset', 'إعادة ضبط'], LBL_SHOW_IN_CHART: ['Show in the chart', 'عرض في المخطط'], LBL_NOTHING_FOUND: ['Nothing found yet.', 'لا نتائج بعد.'], MSG_PAIR_CONFLICT: ['Both must be of the same kind.', 'يجب أن يكون كلاهما من النوع نفسه.'],
  LBL_VIEW_ACCOUNT: ['Account', 'الحساب'], LBL_VIEW_HIERARCHY: ['Look at the structure', 'عرض الهيكل'],
  LBL_ADD_SUB_ACC: ['Add an account that pays in', 'إضافة حساب يحوّل إليه'], LBL_ADD_MASTER_ACC: ['Add an account that it pays into', 'إضافة حساب يُحوّل منه إليه'], LBL_DELETE_ACC: ['Remove account', 'حذف الحساب'],
  INSTR_PRIORITY_WIN_TITLE: ['Order', 'الترتيب'], LBL_MSG_INSTR_PRI_DEFALUT: ['The instructions run in this order.', 'تُنفذ التعليمات بهذا الترتيب.'], LBL_MOVE_UP: ['Up', 'لأعلى'], LBL_MOVE_DOWN: ['Down', 'لأسفل'],
  LBL_SIGN_TITLE: ['Sign to approve', 'التوقيع للاعتماد'], LBL_TXN_SIGN_OTP: ['One-time password', 'كلمة المرور لمرة واحدة'], LBL_REJECT_REASON: ['Why do you reject it?', 'لماذا ترفضها؟'], LBL_TEXT_REJ_REASON: ['Reason, for whoever made it', 'السبب، لمن أنشأها'],

  LBL_WARNING: ['Please confirm', 'يرجى التأكيد'], LBL_WARNING_MSG: ['Remove this instruction?', 'هل تريد حذف هذه التعليمة؟'], LBL_DEL_ACC_WARNING_MSG: ['Remove this account and all its instructions?', 'هل تريد حذف هذا الحساب وكل تعليماته؟'],
  LBL_CANCEL_WARNING_MSG: ['Leave without saving?', 'هل تريد المغادرة دون حفظ؟'], LBL_DELETE_QUESTION: ['Delete this for good?', 'هل تريد حذف هذا نهائياً؟'],
  WIN_TTILE_CANCEL_STR: ['End structure', 'إنهاء الهيكل'], WARN_MSG_CACNCEL_STR: ['Once this is approved, nothing is swept any more. Go on?', 'بعد الاعتماد لن يُرحّل أي رصيد. هل تريد المتابعة؟'],
  WIN_TTILE_CANCEL_INSTR: ['End instruction', 'إنهاء التعليمة'], WARN_MSG_CACNCEL_INSTR: ['Once this is approved, the instruction no longer runs. Go on?', 'بعد الاعتماد لن تُنفذ التعليمة. هل تريد المتابعة؟'],
  ERR_ERROR_CODE: ['This can’t be done', 'لا يمكن إجراء ذلك'], ERR_INSTR_MANDAT_CHK: ['Add at least one instruction.', 'أضف تعليمة واحدة على الأقل.'], ERR_NOT_ENTITLED: ['You are not entitled to do this.', 'ليست لديك صلاحية لهذا الإجراء.'],
  ERR_ATLEAST_ONE_ACC_ENTL_CHK_FAIL: ['You may use none of its accounts.', 'لا يمكنك استخدام أي من حساباته.'],
  ERR_PAUSE_ALONE: ['Send the changed instructions first, and pause the structure afterwards.', 'أرسل التعليمات المعدّلة أولاً ثم أوقف الهيكل.'], ERR_GROUP_SWEEP: ['The bank sweeps this structure together with others. Please ask the bank to change it.', 'يُرحّل البنك هذا الهيكل مع غيره. يرجى طلب التعديل من البنك.'],
  ERR_STR_DATES_COMP_CHK: ['It can’t end before it begins.', 'لا يمكن أن ينتهي قبل أن يبدأ.'], ERR_STRSTART_SUSPSTART_COMP_CHK: ['The structure begins later.', 'يبدأ الهيكل لاحقاً.'],
  ERR_STREND_SUSPSTART_COMP_CHK: ['The structure ends before that.', 'ينتهي الهيكل قبل ذلك.'], ERR_STREND_SUSPEND_COMP_CHK: ['The structure ends before that.', 'ينتهي الهيكل قبل ذلك.'],
  ERR_SUSPSTART_SUSPEND_COMP_CHK: ['The pause can’t end before it begins.', 'لا يمكن أن ينتهي الإيقاف قبل أن يبدأ.'],
  ERR_INSTR_DATES_COMP_CHK: ['It can’t end before it begins.', 'لا يمكن أن تنتهي قبل أن تبدأ.'], ERR_INSTREND_STREND_DATES_CHK: ['The structure ends before that.', 'ينتهي الهيكل قبل ذلك.'],
  ERR_INSTR_SUSP_EARLY_CHK: ['The instruction begins later.', 'تبدأ التعليمة لاحقاً.'], ERR_INSTR_SUSP_LATE_CHK: ['The instruction ends before that.', 'تنتهي التعليمة قبل ذلك.'],
  ERR_KIND_ACCOUNTS_CHK: ['These accounts can’t be together in a structure of this kind.', 'لا يمكن جمع هذين الحسابين في هيكل من هذا النوع.'],
  ERR_SUBACC_MASTERACC_EQUAL_CHK: ['Choose another account: the money can’t go to where it comes from.', 'اختر حساباً آخر: لا يمكن التحويل إلى الحساب نفسه.'],
  ERR_MAX_BAL_GREATERTHAN_MIN_BAL_CHK: ['This must be more than the least.', 'يجب أن يزيد على الحد الأدنى.'],
  ERR_CRTRIGGER_CR_MARGIN_GREATERTHAN_CHK: ['Enter an amount above zero.', 'أدخل مبلغاً أكبر من الصفر.'], ERR_RANGEBAL_CR_MARGIN_GREATERTHAN_CHK: ['Enter an amount above zero.', 'أدخل مبلغاً أكبر من الصفر.'],
  ERR_DRTRIGGER_DR_MARGIN_GREATERTHAN_CHK: ['Enter an amount above zero.', 'أدخل مبلغاً أكبر من الصفر.'], ERR_RANGEBAL_DR_MARGIN_GREATERTHAN_CHK: ['Enter an amount above zero.', 'أدخل مبلغاً أكبر من الصفر.'],
  ERR_CR_MARGIN_GREATERTHAN_MAX_MIN_BAL_CHK: ['This goes beyond the range.', 'يتجاوز هذا النطاق.'], ERR_DR_MARGIN_GREATERTHAN_MAX_MIN_BAL_CHK: ['This goes beyond the range.', 'يتجاوز هذا النطاق.'],
  ERR_INSTR_TGT_BALANCE_ZERO_CHK: ['Enter an amount above zero, or sweep everything.', 'أدخل مبلغاً أكبر من الصفر أو رحّل كامل الرصيد.'], ERR_TRANSFER_AMOUNT_GREATERTHAN_CHK: ['Enter an amount above zero.', 'أدخل مبلغاً أكبر من الصفر.'],
  ERR_RANGECHK_INSTR_TRANSFER_AMOUNT_SWEEPT_IN: ['The account doesn’t allow this amount.', 'لا يسمح الحساب بهذا المبلغ.'], ERR_ZEROBL_TGTBAL_CHK: ['Everything is swept: this can’t be above zero.', 'يُرحّل كامل الرصيد: لا يمكن أن يزيد هذا على الصفر.'],
  ERR_RANGECHK_RT_INSTR_TRANSFER_AMOUNT: ['This lies outside the range.', 'هذا خارج النطاق.'],
};

/*
 * Pairs each refusal code with an English and an Arabic sentence, and builds the error reply
 * around that pair. A caller passes a code to refuse, which looks up the sentence and puts both
 * languages into ERR_MESS, so the language need not be known here. Whatever the caller passes as
 * more is spread last: an ERR_MESS given there takes the place of the standard sentence, and other
 * members are added to the reply. Note that success is the text 'false', which counts as true in a
 * plain JavaScript condition. A lookup goes through value, which wraps what was found or refuses
 * with UNKNOWN_ACTION; an empty list is an object and therefore counts as found.
 */
import { words, type Words } from './words';

/**
 * The key is also what goes out as ERR_CODE, so renaming one changes the reply and not just this
 * table. For example, refuse('RATE') gives success 'false', ERR_CODE 'RATE' and an ERR_MESS list
 * that holds the one pair about the two amounts. English comes first and Arabic second, and both
 * must say the same. Some sentences name a limit in words, such as the three attempts of
 * USER_LOCKED and SIGNATURE or the 5 MB of FILE. These are plain text, tied to no constant, so a
 * changed limit means changing the sentence in both languages too.
 */
export const refusals = {
  INVALID_LOGIN: words(
    'The details do not match. Please check them and try again.',
    'البيانات غير متطابقة. يرجى التحقق منها والمحاولة مرة أخرى.',
  ),
  USER_LOCKED: words(
    'Access is locked after three wrong attempts. Please call the bank to unlock it.',
    'تم إيقاف الدخول بعد ثلاث محاولات خاطئة. يرجى الاتصال بالبنك لإعادة تفعيله.',
  ),
  USER_SHUT_OUT: words(
    'Your company has ended your access. Only your company can give it back.',
    'أوقفت شركتك دخولك. لا يمكن إعادته إلا عن طريق شركتك.',
  ),
  STEP_EXPIRED: words('Please start again with your user ID.', 'يرجى البدء من جديد بإدخال رقم المستخدم.'),
  SALT_EXPIRED: words('The login took too long. Please try again.', 'استغرق الدخول وقتاً طويلاً. يرجى المحاولة مرة أخرى.'),
  SESSION_ENDED: words('Your session has ended. Please log in again.', 'انتهت جلستك. يرجى تسجيل الدخول من جديد.'),
  FORMAT: words('The bank could not read the request.', 'تعذر على البنك قراءة الطلب.'),
  UNAVAILABLE: words('This is not available right now. Please try again.', 'هذا غير متاح حالياً. يرجى المحاولة مرة أخرى.'),
  UNKNOWN_ACTION: words('The bank does not offer this.', 'لا يقدم البنك هذه الخدمة.'),
  NOT_ENTITLED: words('You are not entitled to do this.', 'ليست لديك صلاحية لهذا الإجراء.'),
  INVALID_DATA: words('Please check the marked details.', 'يرجى التحقق من البيانات المحددة.'),
  UNKNOWN_TXN: words('This transaction does not exist, or is not yours to change.', 'هذه المعاملة غير موجودة أو لا يمكنك تغييرها.'),
  ERR_CONCR_ACCESS: words(
    'Someone else has changed this transaction meanwhile. Please look at it again.',
    'قام شخص آخر بتغيير هذه المعاملة في هذه الأثناء. يرجى مراجعتها من جديد.',
  ),
  SENT_BEFORE: words(
    'You have sent this already, and it waits for approval. To change it, have it rejected first.',
    'لقد أرسلت هذه المعاملة بالفعل وهي بانتظار الاعتماد. لتعديلها اطلب رفضها أولاً.',
  ),
  OTHER_STATUS: words('This can’t be done with the transaction’s present status.', 'لا يمكن إجراء ذلك في الحالة الحالية للمعاملة.'),
  OWN_TRANSACTION: words('You made this transaction: someone else must approve it.', 'أنت من أنشأ هذه المعاملة: يجب أن يعتمدها شخص آخر.'),
  STRUCTURE_CHANGED: words(
    'The structure has changed since this was made, and this would undo that. Please make the change anew.',
    'تغير الهيكل بعد إعداد هذا الطلب، وسيُلغي الطلب ذلك التغيير. يرجى إعداد التعديل من جديد.',
  ),
  NEVER_RUNS: words(
    'One of these sweeps would never run: its days are over, or the bank is closed then. It needs other days.',
    'لن تُنفذ إحدى عمليات الترحيل هذه أبداً: انقضت أيامها أو أن البنك مغلق فيها. تحتاج إلى أيام أخرى.',
  ),
  AGREEMENT_CHANGED: words(
    'The agreement has changed since this was made, and this would undo that. Please make the change anew.',
    'تغيرت الاتفاقية بعد إعداد هذا الطلب، وسيُلغي الطلب ذلك التغيير. يرجى إعداد التعديل من جديد.',
  ),
  UNSIGNED: words('This needs your signature.', 'تتطلب هذه المعاملة توقيعك.'),
  APPROVED_BEFORE: words(
    'You have approved this already: someone else must approve it too.',
    'لقد اعتمدت هذه المعاملة بالفعل: يجب أن يعتمدها شخص آخر أيضاً.',
  ),
  VERIFIED_BEFORE: words('You have checked this file: someone else must approve it.', 'لقد تحققت من هذا الملف: يجب أن يعتمده شخص آخر.'),
  REASON_MISSING: words('Please give a reason for the rejection.', 'يرجى ذكر سبب الرفض.'),
  DAILY_LIMIT: words(
    'This goes beyond what your company may still pay today. Choose a lower amount, or pay tomorrow.',
    'يتجاوز هذا ما يمكن لشركتك دفعه اليوم. اختر مبلغاً أقل أو ادفع غداً.',
  ),
  LOAN_LIMIT: words('This goes beyond the limit of the agreement.', 'يتجاوز هذا حد الاتفاقية.'),
  PAYMENT_DATE: words(
    'The bank does not pay on this day. Choose a working day, from today on.',
    'لا يُنفذ البنك مدفوعات في هذا اليوم. اختر يوم عمل من اليوم فصاعداً.',
  ),
  SCHEDULE: words(
    'The dates of these payments do not fit together. Please check the first, the last and their number.',
    'تواريخ هذه المدفوعات غير متوافقة. يرجى التحقق من الأولى والأخيرة وعددها.',
  ),
  RATE: words(
    'The two amounts do not belong together at the bank’s rate. Please enter the amount again.',
    'المبلغان غير متوافقين وفق سعر البنك. يرجى إدخال المبلغ من جديد.',
  ),
  ASKS_APPROVER: words(
    'The bank has a question about this one. Please approve it by itself.',
    'لدى البنك سؤال حول هذا الطلب. يرجى اعتماده على حدة.',
  ),
  INSTRUCTION_ENDED: words('This standing instruction has ended meanwhile.', 'انتهت هذه التعليمات الدائمة في هذه الأثناء.'),
  BILLER: words('The bank knows no such biller. Please choose one from the list.', 'لا يعرف البنك هذا المفوتر. يرجى الاختيار من القائمة.'),
  BILL_AMOUNT: words('The biller does not take this amount.', 'لا يقبل المفوتر هذا المبلغ.'),
  CARD_LIMIT: words('This goes beyond the limit of the card.', 'يتجاوز هذا حد البطاقة.'),
  BILL_PAID: words(
    'This is more than is left to pay of the bill. Perhaps someone else has paid it meanwhile.',
    'يتجاوز هذا المبلغ المتبقي من الفاتورة. ربما سددها شخص آخر في هذه الأثناء.',
  ),
  NUMBER_TAKEN: words('Another one has this number already.', 'هذا الرقم مستخدم من قبل.'),
  ORDER_INVOICED: words('Another invoice asks for these items of the order already.', 'توجد فاتورة أخرى تطالب بهذه الأصناف من أمر الشراء.'),
  PRICE_CHANGED: words(
    'What this is about has changed since it was signed. Please make it anew. If it waits for approval, it must be rejected first.',
    'تغير ما يخص هذا الطلب منذ التوقيع. يرجى إنشاؤه من جديد. إذا كان بانتظار الاعتماد فيجب رفضه أولاً.',
  ),
  MANDATE: words(
    'The buyer has given no mandate with this number for such an amount.',
    'لم يمنح المشتري تفويضاً بهذا الرقم لمثل هذا المبلغ.',
  ),
  CARD_IN_USE: words(
    'Somebody’s totals are worked out with this card. They have to choose another one first.',
    'تُحسب مجاميع أحد الزملاء بهذه البطاقة. عليه اختيار بطاقة أخرى أولاً.',
  ),
  DECISION_WAITS: words('A decision on this waits for approval already.', 'يوجد قرار بشأن هذا بانتظار الاعتماد.'),
  BILLER_CHANGED: words(
    'This biller has changed since this was sent, and this would undo that. Please make the change anew.',
    'تغيرت بيانات هذا المفوتر منذ إرسال هذا الطلب، وسيُلغي الطلب ذلك التغيير. يرجى إعداد التعديل من جديد.',
  ),
  BENEFICIARY_WAITS: words(
    'Someone has asked for a change of this beneficiary already. That must be approved or rejected first.',
    'سبق أن طُلب تعديل هذا المستفيد. يجب اعتماد ذلك الطلب أو رفضه أولاً.',
  ),
  BENEFICIARY_CHANGED: words(
    'This beneficiary has changed since this was begun, and this would undo that. Please make the change anew.',
    'تغيرت بيانات هذا المستفيد منذ بدء هذا الطلب، وسيُلغي الطلب ذلك التغيير. يرجى إعداد التعديل من جديد.',
  ),
  INSTRUCTION_WAITS: words(
    'Someone has asked for other days of this standing instruction already. That must be approved or rejected first.',
    'سبق أن طُلب تعديل مواعيد هذه التعليمات الدائمة. يجب اعتماد ذلك الطلب أو رفضه أولاً.',
  ),
  PAYMENT_WAITS: words('A payment of this invoice waits for approval already.', 'توجد دفعة لهذه الفاتورة بانتظار الاعتماد.'),
  RECORD_USED: words('Not enough is left of what this is settled with.', 'المتبقي من وسيلة السداد هذه غير كافٍ.'),
  RECALLED: words(
    'Someone has asked for this payment back already. That request waits for approval.',
    'سبق أن طُلب استرداد هذه الدفعة أو إلغاؤها، والطلب بانتظار الاعتماد.',
  ),
  SAME_ACCOUNT: words('The money can’t go to the account it comes from.', 'لا يمكن التحويل إلى الحساب نفسه.'),
  FUND_LESS: words('These are more units than can be sold now.', 'عدد الوحدات أكبر مما يمكن بيعه الآن.'),
  FUND_LEAST: words('The fund takes no amount as small as this.', 'لا يقبل الصندوق مبلغاً بهذا الصغر.'),
  DEPOSIT_LESS: words('This is more than is left of the deposit.', 'المبلغ أكبر من المتبقي من الوديعة.'),
  DEPOSIT_ENDS: words(
    'Someone has asked for all of this deposit already. That must be approved or rejected first.',
    'سبق طلب استرداد كامل هذه الوديعة. يجب اعتماد ذلك الطلب أو رفضه أولاً.',
  ),
  DEPOSIT_OVER: words(
    'The last day of this deposit comes before these instructions would hold.',
    'آخر يوم في هذه الوديعة يسبق بدء سريان هذه التعليمات.',
  ),
  DEPOSIT: words(
    'The bank does not take this deposit any more. Please choose its term, amount and product again.',
    'لم يعد البنك يقبل هذه الوديعة. يرجى اختيار المدة والمبلغ والمنتج من جديد.',
  ),
  DEPOSIT_WAITS: words(
    'Someone has given other instructions for this deposit already. They must be carried out or rejected first.',
    'سبق تقديم تعليمات أخرى لهذه الوديعة. يجب تنفيذها أو رفضها أولاً.',
  ),
  DEPOSIT_CHANGED: words(
    'The instructions for this deposit have changed since this was begun, and this would undo that. Please make the change anew.',
    'تغيرت تعليمات هذه الوديعة منذ بدء هذا الطلب، وسيُلغي الطلب ذلك التغيير. يرجى إعداد التعديل من جديد.',
  ),
  LOAN_LESS: words('This is more than is left of the loan.', 'المبلغ أكبر من المتبقي من القرض.'),
  LIMIT_CHANGED: words(
    'The overdraft limit has changed since this was begun, and this would undo that. Please choose the account again in the request. If it waits for approval, it must be rejected first.',
    'تغير حد السحب على المكشوف منذ بدء هذا الطلب، وسيُلغي الطلب ذلك التغيير. يرجى اختيار الحساب من جديد في الطلب. إذا كان بانتظار الاعتماد فيجب رفضه أولاً.',
  ),
  OVERDRAWN: words('The account is overdrawn by more than this limit.', 'السحب على المكشوف في هذا الحساب أكبر من هذا الحد.'),
  FUNDS: words('There is not enough money in the account that this is paid from.', 'الرصيد غير كافٍ في الحساب الذي يُدفع منه.'),
  SIGNATURE: words(
    'The one-time password was wrong three times. Nothing was sent.',
    'كلمة المرور لمرة واحدة خاطئة ثلاث مرات. لم يُرسل شيء.',
  ),
  REPORT_NAME: words(
    'Please give the report a name that none of your others has, of letters and digits.',
    'يرجى اختيار اسم غير مستخدم للتقرير من أحرف لاتينية وأرقام.',
  ),
  SYSTEM_REPORT: words('This report is the bank’s own. It stays.', 'هذا تقرير المصرف نفسه ولا يمكن حذفه.'),
  WORKSPACE_NAME: words('Please give the workspace a name that none of your others has.', 'يرجى اختيار اسم غير مستخدم لمساحة العمل.'),
  VIEW_NAME: words('Please give the view a name that no other has.', 'يرجى اختيار اسم غير مستخدم للعرض.'),
  FILE: words(
    'The file must be a document, a picture or a table of at most 5 MB.',
    'يجب أن يكون الملف مستنداً أو صورة أو جدولاً بحجم لا يتجاوز 5 ميغابايت.',
  ),
} satisfies Record<string, Words>;

/**
 * The union of the keys above, so a misspelt code in a call of refuse does not compile, and a new
 * entry in the table extends the type by itself. This works because the table ends in satisfies:
 * that checks that each value is a Words, yet keeps the exact keys. Were the table annotated as
 * Record<string, Words>, this type would be plain string, any code would compile, and an unknown
 * one would send undefined inside ERR_MESS.
 */
export type RefusalCode = keyof typeof refusals;

/** The error reply that the app knows. */
export const refuse = (code: RefusalCode, more: { ERR_MESS?: Words[]; [member: string]: unknown } = {}) => ({
  success: 'false',
  ERR_CODE: code,
  ERR_MESS: [refusals[code]],
  ...more,
});

/** The reply in the shape that the app expects of lists and of what describes them. Nothing found is a refusal. */
export const value = (found: object | undefined) => (found ? { response: { value: found } } : refuse('UNKNOWN_ACTION'));

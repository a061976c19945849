/*
 * Answers the requests of the card payment window and holds the English and Arabic texts of the
 * payment windows, both joined in one exported share. The reply depends on INPUT_MODE: without one
 * it hands over to beginDated, otherwise it finds the stored payment by its reference and shapes
 * its row for reading or for a change. It writes nothing to the ledger itself. Window labels go
 * through labels(), while the messages under CASH are given as they stand.
 */
import { labels } from '../build';
import type { Answer, Share } from '../share';
import { refuse } from '../refusals';
import { findTransaction, header, statusNames, transactionRow, type Fields } from '../transactions';
import type { Pair } from '../words';
import { businessDay } from '../payments/days';
import { frequencies } from '../payments/sections';
import { beginDated } from '../payments/shared';

// Texts and older requests of the portal's own payment windows.

/** Cards have a single action for all requests. Its mode says what is asked for. */
const card: Answer = (call) => {
  const { INPUT_MODE, INPUT_REFERENCE_NO } = call.params;
  // This test comes before the search, so a first request, which has no payment to name yet, isn't
  // refused here as UNKNOWN_TXN.
  if (!INPUT_MODE) return beginDated(call);
  const found = findTransaction(call.ledger, call.user, INPUT_REFERENCE_NO);
  if (!found) return refuse('UNKNOWN_TXN');
  const data = transactionRow(found);
  // The row is copied, not changed. The fallback applies when INPUT_DEBIT_ORG_ACC_NO is null or
  // undefined, but not when it is an empty text: with "A" there and "B" in DEBIT_ACC_NUM the
  // result is "A", with "" and "B" it stays "".
  const known: Fields = { ...data, DEBIT_ACC_NUM: data.INPUT_DEBIT_ORG_ACC_NO ?? data.DEBIT_ACC_NUM };
  // Modes other than CARD_MODIFY, even unknown ones, get the whole row and their own mode back.
  // The header is spread last, so its fields win over those of the same name before it.
  if (INPUT_MODE !== 'CARD_MODIFY') return { success: 'true', INPUT_MODE, DETAIL: known, ...header(found, statusNames[found.status]) };
  // For a change, the same payment goes out in groups and under other names. The two days differ:
  // the outer VALUE_DATE is the current business day, the one in SELECTED_DETAILS is the day
  // stored with the payment. DEBIT_ACC_NO carries the number worked out above, INPUT_DEBIT_ACC_NO
  // the row's own field. CARD_INTERFACE is a list even though it holds a single card.
  return {
    success: 'true',
    INPUT_MODE,
    VALUE_DATE: { INPUT_VALUE_DATE: businessDay() },
    SELECTED_DETAILS: {
      REFERENCE_NO: known.INPUT_REFERENCE_NO,
      VER_NO: known.INPUT_VER_NO,
      DEBIT_ACC_NO: known.DEBIT_ACC_NUM,
      INPUT_DEBIT_ACC_NO: known.INPUT_DEBIT_ACC_NO,
      DEBIT_AMOUNT: known.INPUT_DEBIT_AMOUNT,
      VALUE_DATE: known.INPUT_VALUE_DATE,
      BENE_ACC_NO: known.CARDACCTNO,
      CUST_REF: known.CUST_REF,
      payRef: known.payRef,
    },
    CARD_INTERFACE: [
      { CCY: known.CREDIT_CCY, CARD_TYPE: known.CARD_TYPE, EMB_NAME: known.CARD_HOLDER_NAME, AVL_LIMIT: known.AVL_CREDIT_LMT },
    ],
    DEBIT_DETAILS: { od_ccy_code: known.INPUT_DEBIT_CURRENCY, acco_name: known.DEBIT_ACC_NAME },
  };
};

/**
 * Each pair is English first, then Arabic. The spread in the middle makes one label for each entry
 * of the shared frequencies, so a code "X" there becomes EXEC_FREQ_X here, and a new frequency
 * needs no second edit in this table.
 */
const texts: Record<string, Pair> = {
  OWN_FUND_TRANSFER: ['Transfer between accounts', 'تحويل بين الحسابات'],
  DOMESTIC_FUND_TRANSFER: ['Domestic transfer', 'تحويل محلي'],
  PAYMENTS_TO_FERQ_CUSTOMERS: ['Transfer within the bank', 'تحويل داخل البنك'],
  CROSS_BORDER_TRANSFER: ['Transfer abroad', 'تحويل إلى الخارج'],
  CREDIT_CARD_PAYMENT: ['Card payment', 'سداد بطاقة'],
  DEBIT_ACC_NUM: ['Pay from', 'الدفع من'],
  CARDACCTNO: ['Card to pay', 'البطاقة المراد سدادها'],
  CARD_HOLDER_NAME: ['Holder', 'حامل البطاقة'],
  AVL_CREDIT_LMT: ['Left on the card', 'المتبقي على البطاقة'],
  PAYMENT_FORM: ['Change a standing instruction', 'تعديل التعليمات الدائمة'],
  PAYMENT_FORM_SUBMIT: ['Continue', 'متابعة'],
  CANCEL_FORM: ['Stop a standing instruction', 'إيقاف التعليمات الدائمة'],
  CANCEL_FORM_SUBMIT: ['Stop it', 'إيقاف'],
  SI_WHO: ['Standing instruction', 'التعليمات الدائمة'],
  SI_REF_NO: ['Instruction', 'التعليمات'],
  PAY_FROM: ['From', 'من'],
  INPUT_DEBIT_ORG_ACC_NO: ['Pay from', 'الدفع من'],
  INPUT_AVAILABLE_BAL: ['Available', 'المتاح'],
  PAY_TO: ['To', 'إلى'],
  BENE_ACC_NO: ['Pay to', 'الدفع إلى'],
  BENE_ACC_NAME: ['Name', 'الاسم'],
  BENE_BANK: ['Bank', 'البنك'],
  BENE_CURRENCY: ['Currency', 'العملة'],
  PAY_AMOUNT: ['Amount', 'المبلغ'],
  LEAVES: ['What leaves the account is fixed', 'المبلغ المخصوم ثابت'],
  ARRIVES: ['What arrives is fixed', 'المبلغ المودع ثابت'],
  INPUT_DEBIT_AMOUNT: ['Amount', 'المبلغ'],
  INPUT_CREDIT_AMOUNT: ['Amount that arrives', 'المبلغ المودع'],
  PAY_WHEN: ['When', 'متى'],
  ONCE: ['Once', 'مرة واحدة'],
  AGAIN: ['Recurring', 'متكررة'],
  CONVERTED: ['The bank converts it at its own rate.', 'يحوّله البنك بسعر الصرف لديه.'],
  INPUT_VALUE_DATE: ['Pay on', 'تاريخ الدفع'],
  SI_FIRST_PAY_DATE: ['First payment', 'الدفعة الأولى'],
  EXEC_FREQ: ['Repeat', 'التكرار كل'],
  FREQ_UNIT: ['Every how many periods', 'عدد الفترات بين دفعتين'],
  SI_NO_PAY: ['Number of payments', 'عدد الدفعات'],
  SI_LAST_PAY_DATE: ['Last payment', 'الدفعة الأخيرة'],
  ...Object.fromEntries(Object.entries(frequencies).map(([code, name]) => [`EXEC_FREQ_${code}`, name])),
  BENE_BANK_BIC: ['BIC', 'رمز BIC'],
  PAY_THROUGH: ['Through another bank', 'عبر بنك آخر'],
  BANK_NAME: ['Bank in between', 'البنك الوسيط'],
  BENE_BNK_BRNH: ['Branch', 'الفرع'],
  BENE_COUNTRY: ['Country', 'البلد'],
  BENE_BANK_SWIFT_CODE: ['BIC', 'رمز BIC'],
  PAY_CHARGES: ['Charges', 'الرسوم'],
  CHARGES_TO: ['Who pays them', 'من يتحمل الرسوم'],
  CHARGES_TO_OUR: ['We do', 'علينا'],
  CHARGES_TO_BEN: ['The beneficiary does', 'على المستفيد'],
  CHARGES_TO_SHA: ['Each side its own', 'كل طرف يتحمل رسومه'],
  CHARGE_ACC_NUMBER: ['Account for charges', 'حساب الرسوم'],
  PAY_REFERENCES: ['References', 'المراجع'],
  INPUT_REFERENCE_NO: ['Reference of the payment', 'مرجع الدفع'],
  CUST_REF: ['Your reference', 'مرجعك'],
  PURPOSE: ['Purpose', 'الغرض'],
  payRef: ['Payment details', 'تفاصيل الدفع'],
  DEAL_REF_NO: ['Booked rate', 'سعر محجوز'],
  SUBMIT: ['Continue', 'متابعة'],
  READY_BATCH: ['For a batch', 'لحزمة'],
  SAVE_AS_DRAFT: ['Save draft', 'حفظ كمسودة'],
  SAVE_TEMP: ['Save template', 'حفظ كنموذج'],
  CLEAR: ['Clear', 'مسح'],
};

/**
 * Some keys under CASH are whole English sentences. Such a key has to stay letter for letter as it
 * is, even where it reads oddly, because the text is found by it; the wording shown is the pair
 * beside it and may change. The two LBL_CUT_OFF_STAT texts are halves of one sentence with room
 * for an hour between them, so they must be reworded together, in both languages.
 */
export const payments: Share = {
  replies: { 'INIT_ACTION CRD_INT': card },
  texts: {
    PAYMNT_WINDOWS: labels(texts),
    CASH: {
      ERR_NO_ENTITLED_ACC: ['You can’t make such payments.', 'لا يمكنك إجراء هذا النوع من الدفعات.'],
      ERR_EDIT_ENTITLED_ACC: ['You can’t change this payment any more.', 'لم يعد بإمكانك تعديل هذه الدفعة.'],
      'Please try after sometime': [
        'The bank takes no card payments now. Please try again later.',
        'لا يقبل البنك سداد البطاقات حالياً. حاول لاحقاً.',
      ],
      'Credit Card Payment Request Deleted Successfully': ['The card payment was deleted.', 'حُذف سداد البطاقة.'],
      'Please Select Execution Frequency': ['Choose how often to pay.', 'اختر عدد مرات الدفع.'],
      'Please enter no. of payments': ['Enter the number of payments.', 'أدخل عدد الدفعات.'],
      'Please Select Date': ['Choose the day of the last payment.', 'اختر يوم الدفعة الأخيرة.'],
      LBL_CUT_OFF_STAT: ['Leaves on that day if it is approved before', 'يُنفذ في ذلك اليوم إذا اعتُمد قبل الساعة'],
      LBL_CUT_OFF_STAT1: ['by the bank’s clock.', 'بتوقيت البنك.'],
      DELETE_SELF_SUCC: ['The transfer between accounts was deleted.', 'حُذف التحويل بين الحسابات.'],
      DELETE_DOMESTIC_SUCC: ['The domestic transfer was deleted.', 'حُذف التحويل المحلي.'],
      DELETE_CROSS_SUCC: ['The transfer abroad was deleted.', 'حُذف التحويل إلى الخارج.'],
      DELETE_THIRD_SUCC: ['The transfer within the bank was deleted.', 'حُذف التحويل داخل البنك.'],
    },
  },
};

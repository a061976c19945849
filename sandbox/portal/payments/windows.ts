/*
 * Gathers the English and Arabic texts of the payment windows into one share of plain data, built
 * once when the module loads. The names of payment frequencies come from `frequencies`, where each
 * code becomes a `FREQ_` key. `FREQ_D` and `FREQ_H` stand after that spread on purpose: in an
 * object literal the later key wins, so these wordings hold whatever `frequencies` says for the
 * same codes.
 */
import type { Share } from '../share';
import type { Pair } from '../words';
import { frequencies } from './sections';

// The texts of the payment windows whose fields stand in the app.

const labels: Record<string, Pair> = {
  OWN_FUND_TRANSFER: ['Transfer between accounts', 'تحويل بين الحسابات'],
  DOMESTIC_FUND_TRANSFER: ['Domestic transfer', 'تحويل محلي'],
  PAYMENTS_TO_FERQ_CUSTOMERS: ['Transfer within the bank', 'تحويل داخل البنك'],
  PAY_FROM: ['From', 'من'],
  INPUT_DEBIT_ORG_ACC_NO: ['Pay from', 'الدفع من'],
  INPUT_AVAILABLE_BAL: ['Available', 'المتاح'],
  PAY_TO: ['To', 'إلى'],
  BENE_ACC_NO: ['Pay to', 'الدفع إلى'],
  BENE_ACC_NAME: ['Name', 'الاسم'],
  BENE_BANK: ['Bank', 'البنك'],
  BENE_CURRENCY: ['Currency', 'العملة'],
  PAY_AMOUNT: ['Amount', 'المبلغ'],
  INPUT_DEBIT_AMOUNT: ['Amount', 'المبلغ'],
  PAY_WHEN: ['When', 'متى'],
  ONCE: ['Once', 'مرة واحدة'],
  AGAIN: ['Recurring', 'متكررة'],
  CONVERTED: ['The bank converts it at its own rate.', 'يحوّله البنك بسعر الصرف لديه.'],
  INPUT_VALUE_DATE: ['Pay on', 'تاريخ الدفع'],
  SI_FIRST_PAY_DATE: ['First payment', 'الدفعة الأولى'],
  EXEC_FREQ: ['Repeat', 'التكرار كل'],
  SI_NO_PAY: ['Number of payments', 'عدد الدفعات'],
  SI_LAST_PAY_DATE: ['Last payment', 'الدفعة الأخيرة'],
  ...Object.fromEntries(Object.entries(frequencies).map(([code, name]) => [`FREQ_${code}`, name])),
  FREQ_D: ['Every day', 'كل يوم'],
  FREQ_H: ['Every six months', 'كل ستة أشهر'],
  PAY_REFERENCES: ['References', 'المراجع'],
  INPUT_REFERENCE_NO: ['Reference of the payment', 'مرجع الدفع'],
  CUST_REF: ['Your reference', 'مرجعك'],
  PURPOSE: ['Purpose', 'الغرض'],
  SUBMIT: ['Continue', 'متابعة'],
  READY_BATCH: ['For a batch', 'لحزمة'],
  SAVE_AS_DRAFT: ['Save draft', 'حفظ كمسودة'],
  SAVE_TEMP: ['Save template', 'حفظ كنموذج'],
  CLEAR: ['Clear', 'مسح'],
};

/**
 * Keys in `labels` stand without a prefix, because it is added here: `PAY_FROM` becomes
 * `LBL_PAY_FROM`. The keys under `CASH` are written in full, since some begin with `ERR_` or
 * `DELETE_`. The two cut-off texts are halves of one sentence with the time between them, so
 * reword them together.
 */
export const paymentWindows: Share = {
  texts: {
    PAYMNT_WINDOWS: Object.fromEntries(Object.entries(labels).map(([key, label]) => [`LBL_${key}`, label])),
    CASH: {
      ERR_NO_ENTITLED_ACC: ['You can’t make such payments.', 'لا يمكنك إجراء هذا النوع من الدفعات.'],
      ERR_EDIT_ENTITLED_ACC: ['You can’t change this payment any more.', 'لم يعد بإمكانك تعديل هذه الدفعة.'],
      LBL_CUT_OFF_STAT: ['Leaves today if it is approved before', 'يُنفذ اليوم إذا اعتُمد قبل الساعة'],
      LBL_CUT_OFF_STAT1: ['by the bank’s clock.', 'بتوقيت البنك.'],
      DELETE_SELF_SUCC: ['The transfer between accounts was deleted.', 'حُذف التحويل بين الحسابات.'],
      DELETE_DOMESTIC_SUCC: ['The domestic transfer was deleted.', 'حُذف التحويل المحلي.'],
      DELETE_THIRD_SUCC: ['The transfer within the bank was deleted.', 'حُذف التحويل داخل البنك.'],
    },
  },
};

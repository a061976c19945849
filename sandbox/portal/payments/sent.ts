/*
 * Lists approved payments and offers what can still be done with them: recall, cancel, ask the
 * bank, or send the advice. Loading the module already registers handlers in the shared effects
 * and detailForms maps, so it must be loaded before such a request is approved or an inquiry form
 * is opened. A row's menu leads to a form, its container submits under a function code, and the
 * effect stored under that code does the work. Recalls and inquiries point to their payment
 * through REFERENCE_NO in their data, not through a link between the records.
 */
import { detailForms } from '../answers/detail-forms';
import { container, currencyFrom, form, inCurrency, list, needed, type Item } from '../build';
import { effects, seenTo } from '../effects';
import type { Ledger } from '../ledger';
import type { Rows, Share } from '../share';
import { findTransaction, header, isPayment, transactionRow, visibleTo, type Transaction } from '../transactions';
import { words } from '../words';
import { takeBack } from './recall';

// Approved payments, whether they have left or still wait for their day, and what can be done about them.

for (const type of ['RCTXN', 'CNTXN']) effects.set(type, takeBack);
/** The bank's staff investigate by hand. */
effects.set('TINVINIT', seenTo);

/**
 * Both the recall form and the inquiry form begin with these items. The amount takes its currency
 * from PAID_CCY, which has no item here but is among the values that the inquiry's detail handler
 * returns.
 */
const aboutPayment: Item[] = [
  ['STATIC', 'PAID_TO', ['Paid to', 'المستفيد']],
  ['STATIC', 'PAID_TO_ACC', ['Account', 'الحساب']],
  ['STATIC_AMOUNT', 'PAID_AMOUNT', ['Amount', 'المبلغ'], inCurrency('PAID_CCY')],
  ['STATIC_DATE', 'PAID_ON', ['On', 'في']],
];
/**
 * Tells which field plays which part in both forms, so they must keep the same field ids. The
 * reason is more than a display value: takeBack copies CNRC_REASON from the request to the payment
 * it returns.
 */
const told = { to: 'PAID_TO', account: 'PAID_TO_ACC', amount: 'PAID_AMOUNT', on: 'PAID_ON', purpose: 'CNRC_REASON' };
const inquiry = 'FORM_SERVICE_INVESTIGATION';
// Fills the inquiry form from the payment the user picked. A reference that isn't found for this
// user gives undefined rather than a half-filled form. REFERENCE_NO is handed back along with the
// visible values because isAskedFor later compares it with the payment's own reference.
detailForms.set(inquiry, ({ REFERENCE_NO }, { ledger, user }) => {
  const payment = findTransaction(ledger, user, REFERENCE_NO);
  if (!payment) return undefined;
  // Renames the payment's TXN_ values to the PAID_ ids of the form. A payment without these
  // details still opens the form, with the PAID_ values undefined.
  const { TXN_TO: PAID_TO, TXN_TO_ACC: PAID_TO_ACC, TXN_AMOUNT: PAID_AMOUNT, TXN_CCY: PAID_CCY, TXN_DATE: PAID_ON } = payment.about ?? {};
  return { FUNCTION_CODE: 'TINVINIT', REFERENCE_NO, PAID_TO, PAID_TO_ACC, PAID_AMOUNT, PAID_CCY, PAID_ON };
});

/**
 * These are the same two statuses that paymentOf accepts in the recall code. Change them together,
 * or the list would offer payments whose recall is refused. Once takeBack has set a payment to RO,
 * it drops out of this list.
 */
const isSent = (each: Transaction): boolean => isPayment(each) && ['AO', 'AH'].includes(each.status);
/**
 * Laid over the row of a payment that the bank is looking into. Its description replaces the usual
 * one, while FUNCTION_CODE and SUBPROD_CODE have other keys and so keep the payment's own values.
 */
const investigated = {
  SUB_PRODUCT: 'TINVREQ',
  ACTION: 'TINVINIT',
  STATUS_DESC: words('Released. The bank looks into it', 'مصروفة، قيد البحث لدى البنك'),
};
/** Whether somebody has asked the bank where this payment is. */
const isAskedFor = ({ transactions }: Ledger, { reference }: Transaction): boolean =>
  transactions.some(({ functionCode, status, data }) => functionCode === 'TINVINIT' && status === 'AH' && data.REFERENCE_NO === reference);
/**
 * Shows the payments added last first, working on a copy so that the ledger keeps its order. An
 * inquiry changes the row only once it has status AH itself; before that the payment looks as
 * usual. The menu depends on the status and on the right to make payments: for a maker, an AH
 * payment with a PAYMENT_MODE offers details, pay again, recall, inquiry and advice, but an AO one
 * offers details, pay again and cancel. Without that right, only details and, for AH, the advice
 * remain. RECPAY payments can't be paid again.
 */
const sent: Rows = ({ ledger, user }) =>
  ledger.transactions
    .filter((each) => isSent(each) && visibleTo(user, each))
    .toReversed()
    .map((each) => ({
      ...transactionRow(each),
      REFERENCE_NO: each.reference,
      OD_VERSION_NO: String(each.version),
      FUNCTION_CODE: each.functionCode,
      SUBPROD_CODE: each.subProduct,
      OD_STATUS_CODE: each.status,
      TXN_TYPE_DESC: each.name,
      VIEW_ADVICE_FLAG: 'Y',
      ...(isAskedFor(ledger, each) && investigated),
      MENUS_AVAILABLE: [
        'VIEW_DETAILS_READYREL_VIEW',
        ...(user.rights.includes('make')
          ? [
              ...(each.data.PAYMENT_MODE && each.subProduct !== 'RECPAY' ? ['CNTX_PAY_AGAIN'] : []),
              ...(each.status === 'AH' ? ['CNTX_RECALL_PAYMENT', 'INVESTIGATE_PAYMENT'] : ['CNTX_CANCEL_PAYMENT']),
            ]
          : []),
        ...(each.status === 'AH' ? ['CNTX_VIEW_ADVICE'] : []),
      ],
    }));

/**
 * Each id in a row's MENUS_AVAILABLE needs its label in the menu here. The third code of the
 * recall, cancel and inquiry containers is the key under which the effect was registered above, so
 * renaming one without the other would cut the request off from its effect. Both reason fields
 * stop at 140 characters, a number that the text ERR_REMARKS_MAXLENGTH repeats.
 */
export const sentPayments: Share[] = [
  list({
    widget: 'WGT_TRANS_HIST',
    view: 'PAYMENT_TRANSACTION_VIEW',
    title: ['Sent', 'المرسلة'],
    rows: sent,
    codes: ['PAYMNT', 'CNCLREQ', 'RCTXN'],
    columns: [
      ['TXN_TO', ['To', 'إلى']],
      ['TXN_AMOUNT', ['Amount', 'المبلغ'], 'amount', currencyFrom('TXN_CCY')],
      ['TXN_DATE', ['On', 'في'], 'date'],
      ['STATUS_DESC', ['Status', 'الحالة']],
      ['TXN_TYPE_DESC', ['Kind', 'النوع'], 'string', { place: 'details' }],
      ['REFERENCE_NO', ['Reference', 'المرجع']],
    ],
    menu: {
      VIEW_DETAILS_READYREL_VIEW: ['Details', 'التفاصيل'],
      CNTX_PAY_AGAIN: ['Pay again', 'الدفع مجدداً'],
      CNTX_RECALL_PAYMENT: ['Call it back', 'استرداد'],
      CNTX_CANCEL_PAYMENT: ['Cancel it', 'إلغاء'],
      INVESTIGATE_PAYMENT: {
        label: ['Ask the bank where it is', 'سؤال البنك عنها'],
        container: 'CONT_SERVICE_INVESTIGATION_TXN',
        form: inquiry,
        needs: 'SAVE_TXN',
      },
      CNTX_VIEW_ADVICE: ['Send the advice', 'إرسال الإشعار'],
    },
  }),
  form({
    id: 'CANCEL_SIGNING_FORM',
    title: ['Take a payment back', 'استرداد دفعة'],
    about: told,
    items: [...aboutPayment, ['TEXTAREA', 'CNRC_REASON', ['Reason', 'السبب'], needed({ maxLength: 140 })]],
  }),
  form({
    id: inquiry,
    title: ['Where is this payment?', 'أين هذه الدفعة؟'],
    about: told,
    items: [...aboutPayment, ['TEXTAREA', 'CNRC_REASON', ['What is wrong', 'ما المشكلة'], needed({ maxLength: 140 })]],
  }),
  container({
    id: 'CONT_SERVICE_INVESTIGATION_TXN',
    form: inquiry,
    codes: ['PAYMNT', 'TINVREQ', 'TINVINIT', 'PMNT_TRNFR'],
    buttons: { SUBMIT: { label: ['Send', 'إرسال'], action: 'SAVE_TXN', sign: true } },
  }),
  // The app uses the first container for both kinds, and says which it is.
  ...(['RCTXN', 'CNTXN'] as const).map((type) =>
    container({
      id: type === 'RCTXN' ? 'CANCEL_FORM_CONT' : 'CANCEL_PYMNT_CNTNR',
      form: 'CANCEL_SIGNING_FORM',
      codes: ['PAYMNT', 'CNCLREQ', type, 'PMNT_TRNFR'],
      buttons: { SUBMIT: { label: ['Send', 'إرسال'], action: 'SAVE_TXN', sign: true } },
    }),
  ),
  form({
    id: 'FORM_TXN_ADV',
    title: ['Send the advice', 'إرسال الإشعار'],
    items: [
      ['STATIC', 'REF_NO', ['Payment', 'الدفعة']],
      [
        'CHECKBOX_GROUP',
        'SEND_ADV_FLAG',
        undefined,
        { choices: { SEND_ADV: ['Send the advice of this payment', 'إرسال إشعار هذه الدفعة'] } },
      ],
      ['TEXT', 'EMAIL_ADDR', ['E-mail', 'البريد الإلكتروني'], { maxLength: 60, vType: 'email' }],
      ['TEXT', 'MOBILENO_CODE', ['Country code', 'رمز البلد'], { maxLength: 4 }],
      ['TEXT', 'MOBILE_NO', ['Mobile number', 'رقم الجوال'], { maxLength: 15, vType: 'NUMERIC' }],
    ],
  }),
  container({
    id: 'CONT_TXN_ADV',
    form: 'FORM_TXN_ADV',
    codes: ['PAYMNT', 'TXNADV', 'TXNADV', 'TXN_ADV'],
    buttons: { SUBMIT: { label: ['Send', 'إرسال'], action: 'SEND_ADVICE' } },
  }),
  {
    replies: {
      'SEND_ADVICE TXNADV': ({ data, ledger, user }) => {
        // The search covers only what this user may see. If nothing matches, spreading undefined
        // adds nothing, and the answer is a bare success without the payment's header. The ledger
        // is only read here, so sending the advice leaves the payment unchanged.
        const payment = ledger.transactions.find((each) => each.reference === data.REF_NO && visibleTo(user, each));
        return { success: 'true', ...(payment && header(payment, words('The advice is on its way.', 'الإشعار في الطريق.'))) };
      },
    },
    texts: {
      CASH: {
        LBL_CONFIRM_RECALL: ['Call this payment back?', 'هل تريد استرداد هذه الدفعة؟'],
        LBL_CONFIRM_CANCEL: ['Cancel this payment?', 'هل تريد إلغاء هذه الدفعة؟'],
        ERR_RECALL_REASON: ['Say why you call it back.', 'اذكر سبب الاسترداد.'],
        ERR_REANSON_CANCEL: ['Say why you cancel it.', 'اذكر سبب الإلغاء.'],
        ERR_SERVINV_REASON: ['Say what is wrong.', 'اذكر المشكلة.'],
        LBL_SERVINV_REASON: ['The text', 'النص'],
        LBL_RECALL_REASON: ['The reason', 'السبب'],
        LBL_CANCEL_REASON: ['The reason', 'السبب'],
        ERR_REMARKS_MAXLENGTH: ['has at most 140 characters.', 'لا يزيد على 140 حرفاً.'],
        ERR_SEND_ADV: ['Tick that the advice is to be sent.', 'حدد خيار إرسال الإشعار.'],
        ERR_ADDL_EMAIL: ['Enter an e-mail address.', 'أدخل عنوان بريد إلكتروني.'],
        ERR_MOBILE_NO: ['Enter the number.', 'أدخل الرقم.'],
        ERR_COUNTRY_CODE: ['Enter the code of the country.', 'أدخل رمز البلد.'],
        ERR_INVALID_EMAIL: ['This is no e-mail address.', 'هذا ليس عنوان بريد إلكتروني.'],
      },
    },
  },
];

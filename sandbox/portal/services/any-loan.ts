/*
 * Declares the screen for paying back a loan that is picked from a lookup: one form with the loan,
 * the paying account and the amount, and the container that submits it. Amounts on the loan's side
 * are in PAYMENT_CURRENCY, while what leaves the account is in INPUT_DEBIT_CURRENCY. The container
 * has the codes of the loan payment in loans.ts, and the last check for CRLPT there reads
 * LOAN_PORTAL_ACC_ID and INPUT_CREDIT_AMOUNT, so these two field names must stay the same in both
 * places.
 */
import { clear, container, form, goOn, inCurrency, needed } from '../build';
import { from, panel, references, section, when } from '../payments/sections';
import type { Share } from '../share';

/**
 * Ties the loan account field to the rows of a widget. The key column has to be one that those
 * rows carry, as CIF_NO is for the customer numbers in card-request.ts.
 */
const listed = {
  widgetId: 'WGT_LOAN_ACC_SUMMARY_D',
  widgetProductCode: 'LOANS',
  widgetSubProductCode: 'LOANINQ',
  widgetFunctionCode: 'VSBLTY',
  dsKeyColumnId: 'LOAN_OD_ACC_NO',
  columnType: 'string',
};

/** Pays back the loan whose row was pressed, or another. */
export const anyLoan: Share[] = [
  form({
    id: 'FORM_LOAN_PAYMENT',
    title: ['Loan payment', 'سداد قرض'],
    about: { to: 'BENE_ACC_NAME', account: 'BENE_ACC_NO' },
    items: [
      section(
        'LOAN_AN_TO',
        ['Loan', 'القرض'],
        ['EDITABLE_LOOKUP', 'BENE_ACC_NO', ['Loan account', 'حساب القرض'], needed(listed)],
        ['STATIC', 'BENE_ACC_NAME', ['Loan', 'القرض']],
        ['STATIC_AMOUNT', 'LOAN_OUTSTAND_AMT', ['Still to pay', 'المتبقي'], inCurrency('PAYMENT_CURRENCY')],
        ['STATIC_AMOUNT', 'DUE_AMOUNT', ['Next payment', 'الدفعة التالية'], inCurrency('PAYMENT_CURRENCY')],
        ['STATIC_DATE', 'DUE_DATE', ['Due on', 'تاريخ الاستحقاق']],
        ['HIDDEN', 'PAYMENT_CURRENCY'],
        ['HIDDEN', 'BENE_CURRENCY'],
        ['HIDDEN', 'LOAN_PORTAL_ACC_ID'],
      ),
      from,
      section(
        'LOAN_AN_AMOUNT',
        ['Amount', 'المبلغ'],
        [
          'RADIO_GROUP',
          'REQUEST_TYPE_RADIO',
          undefined,
          {
            choices: {
              DUE: ['What is due', 'المستحق'],
              BALANCE: ['All that is left', 'كامل المتبقي'],
              OTHER: ['Another amount', 'مبلغ آخر'],
            },
          },
        ],
        ['AMOUNT', 'INPUT_CREDIT_AMOUNT', ['Amount', 'المبلغ'], needed(inCurrency('PAYMENT_CURRENCY'))],
        panel(
          'FORM_EXCHNG_RATE',
          ['STATIC_AMOUNT', 'INPUT_DEBIT_AMOUNT', ['Leaves your account', 'يُخصم من حسابك'], inCurrency('INPUT_DEBIT_CURRENCY')],
          ['STATIC', 'EXCHNG_RATE_DTLS', ['Exchange rate', 'سعر الصرف']],
        ),
      ),
      when('N', 'Y'),
      references,
    ],
  }),
  container({
    id: 'CONTAINER_LOAN_AN',
    form: 'FORM_LOAN_PAYMENT',
    codes: ['PAYMNT', 'LOANPYM', 'CRLPT', 'PMNT_TRNFR'],
    buttons: { SUBMIT: goOn, CLEAR: clear },
  }),
  { texts: { CASH: { ERR_NO_LOAN: ['Choose the loan to pay.', 'اختر القرض المراد سداده.'] } } },
];

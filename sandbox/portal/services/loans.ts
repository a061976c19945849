/*
 * Covers two separate flows, asking for a loan and paying one back. A request is filled in through
 * CONT_LOAN_REQ, then CONT_LOAN_REQ_PRE presents the same form with a button that signs it and
 * sends it as SAVE_TXN. A payment has a form of its own, and the last check compares its amount
 * with what the loan still has open in the ledger. The effect and the check are put into shared
 * maps when the module loads, under the third code of each flow, so the module has to be loaded
 * before either is looked up.
 */
import { clear, container, form, goOn, inCurrency, needed, workspaceMenu, type Codes } from '../build';
import { loanRows } from '../data/holdings';
import { effects, lastChecks, seenTo } from '../effects';
import { unitsOf } from '../money';
import { references, section } from '../payments/sections';
import { accountLookup, closedDays } from '../payments/shared';
import type { Share } from '../share';

/**
 * For the two amounts of the request, whose form has no currency field that inCurrency could name.
 */
const inBanksOwn = { appendCurrencyMode: 'SUFFIX' };
/**
 * LNINIT is repeated as the key of the effect below; if it changes here, that key has to change
 * with it.
 */
const request: Codes = ['CORESVS', 'LOANREQ', 'LNINIT', 'LOAN_REQ'];
/**
 * CRLPT is likewise the key of the last check. CONTAINER_LOAN_AN in any-loan.ts has the same four
 * codes, so a change here has to be made there too.
 */
const payment: Codes = ['PAYMNT', 'LOANPYM', 'CRLPT', 'PMNT_TRNFR'];
/**
 * Hides the exchange rate panel and the fields of today's limit at first.
 */
const later = { visibleInd: 'N' };

// A loan request gets the same effect as a card request.
effects.set('LNINIT', seenTo);
/** Another payment may have reduced the loan since this one was sent. */
lastChecks.set('CRLPT', (ledger, { gcif, data }) => {
  // The search covers the loans of the paying company alone, so the id of another company's loan
  // finds nothing. The rows are read from the ledger when the check runs, so the balance is not
  // the one the user saw on the form.
  const loan = loanRows(ledger, gcif).find(({ OD_PORTAL_ACC_ID }) => OD_PORTAL_ACC_ID === data.LOAN_PORTAL_ACC_ID);
  // The check answers with the code of a refusal, or with undefined when it has no objection. A
  // missing or unknown loan id ends here, before its balance is needed.
  if (!loan) return 'INVALID_DATA';
  // Both texts go through unitsOf with the loan's currency, so that like is compared with like. As
  // plain text "900" would count as more than "1000".
  const [amount, left] = [data.INPUT_CREDIT_AMOUNT, loan.LOAN_OS].map((text) => unitsOf(String(text), String(loan.LOAN_CCY)));
  // Paying exactly what is left passes: with 500 open, 500 is accepted and any larger amount gives
  // LOAN_LESS.
  return amount > left ? 'LOAN_LESS' : undefined;
});

/** Asks for a loan, and pays one back. */
export const loans: Share[] = [
  form({
    id: 'FORM_LOAN_REQ',
    title: ['Loan request', 'طلب قرض'],
    about: { to: 'LN_LOAN_TYPE', amount: 'LN_LOAN_AMT_EXP', also: ['LN_TENOR_B', 'LN_TENOR_E', 'LN_TURNOVER'] },
    items: [
      [
        'COMBO',
        'LN_LOAN_TYPE',
        ['What for', 'الغرض'],
        needed({
          includeSelectInd: 'Y',
          choices: { STOCK: ['Stock', 'المخزون'], MACHINES: ['Machines', 'الآلات'], PROPERTY: ['Property', 'العقارات'] },
        }),
      ],
      ['AMOUNT', 'LN_LOAN_AMT_EXP', ['Amount', 'المبلغ'], needed(inBanksOwn)],
      ['SPINNER', 'LN_TENOR_B', ['Years', 'عدد السنوات'], needed({ minValue: 0, maxValue: 30 })],
      ['SPINNER', 'LN_TENOR_E', ['Months', 'عدد الأشهر'], { minValue: 0, maxValue: 11 }],
      ['AMOUNT', 'LN_TURNOVER', ['Turnover in a year', 'حجم الأعمال السنوي'], needed(inBanksOwn)],
    ],
  }),
  container({
    id: 'CONT_LOAN_REQ',
    form: 'FORM_LOAN_REQ',
    codes: request,
    buttons: { SUBMIT: { label: ['Continue', 'متابعة'] }, CLEAR: clear },
  }),
  container({
    id: 'CONT_LOAN_REQ_PRE',
    form: 'FORM_LOAN_REQ',
    codes: request,
    bundle: 'CONT_LOAN_REQ_PRE',
    buttons: {
      CONFIRM: { label: ['Send', 'إرسال'], action: 'SAVE_TXN', sign: true },
      BACK: { label: ['Change', 'تعديل'], negative: true },
    },
  }),
  workspaceMenu('ACCOUNTS', {
    ACCOUNT_SERVICES: {
      label: ['Services', 'الخدمات'],
      entries: { LOAN_REQ: { label: ['Request a loan', 'طلب قرض'], needs: 'SAVE_TXN' } },
    },
  }),
  form({
    id: 'FORM_LOAN_ALI',
    title: ['Loan payment', 'سداد قرض'],
    about: { to: 'BENE_ACC_NAME', account: 'BENE_ACC_NO', from: 'DEBIT_ACC_NUMBER', on: 'LOAN_PYMNT_DT' },
    items: [
      section(
        'LOAN_TO',
        ['Loan', 'القرض'],
        ['STATIC', 'BENE_ACC_NAME', ['Loan', 'القرض']],
        ['STATIC_AMOUNT', 'LOAN_OS', ['Still to pay', 'المتبقي'], inCurrency('LOAN_CCY')],
        ['STATIC_AMOUNT', 'DUE_AMOUNT', ['Next payment', 'الدفعة التالية'], inCurrency('LOAN_CCY')],
        ['STATIC_DATE', 'DUE_DATE', ['Due on', 'تاريخ الاستحقاق']],
        ['HIDDEN', 'LOAN_CCY'],
        ['HIDDEN', 'LOAN_PORTAL_ACC_ID'],
        ['HIDDEN', 'BENE_ACC_NO'],
      ),
      section(
        'LOAN_FROM',
        ['From', 'من'],
        ['EDITABLE_LOOKUP', 'DEBIT_ACC_NUMBER', ['Pay from', 'الدفع من'], needed(accountLookup)],
        ['STATIC', 'ACCOUNT_NAME', ['Name', 'الاسم']],
        ['STATIC_AMOUNT', 'AVAILABLE_BALANCE', ['Available', 'المتاح'], inCurrency('DEBIT_CURRENCY')],
        ['HIDDEN', 'DEBIT_CURRENCY'],
        ['HIDDEN', 'INPUT_DEBIT_CURRENCY'],
      ),
      section(
        'LOAN_AMOUNT',
        ['Amount', 'المبلغ'],
        [
          'RADIO_GROUP',
          'RADIO_AMOUNT',
          undefined,
          {
            choices: {
              DUE: ['What is due', 'المستحق'],
              BALANCE: ['All that is left', 'كامل المتبقي'],
              OTHER: ['Another amount', 'مبلغ آخر'],
            },
          },
        ],
        ['AMOUNT', 'INPUT_DEBIT_AMOUNT', ['Amount', 'المبلغ'], needed(inCurrency('INPUT_DEBIT_CURRENCY'))],
        ['HIDDEN', 'CD_FLAG'],
        [
          'PANEL',
          'LOAN_RATE_CONV',
          undefined,
          {
            ...later,
            items: [
              ['STATIC', 'RATE_CONV_11', ['Exchange rate', 'سعر الصرف']],
              ['LABEL', 'RATE_CONV_13', undefined],
            ],
          },
        ],
        ['DATE', 'LOAN_PYMNT_DT', ['Pay on', 'تاريخ الدفع'], needed({ addData: closedDays })],
      ),
      section(
        'FORM_LIMIT_CUTOFF',
        ['Today’s limit', 'حد اليوم'],
        ['STATIC', 'DAILY_PAYMNT_LIMIT', ['Limit', 'الحد'], later],
        ['STATIC', 'USED_PAY_LIMIT', ['Used', 'المستخدم'], later],
        ['STATIC', 'AVAIL_PAY_LIMIT', ['Left of today’s limit', 'المتبقي من حد اليوم'], later],
        ['STATIC', 'CUT_OFF_TIME', ['Until when', 'آخر موعد'], later],
      ),
      references,
    ],
  }),
  container({ id: 'CONTAINER_LOAN_ALI', form: 'FORM_LOAN_ALI', codes: payment, buttons: { SUBMIT: goOn, CLEAR: clear } }),
  { texts: { CASH: { ERR_ABOVE_LOAN: ['This is more than is left of the loan.', 'المبلغ أكبر من المتبقي من القرض.'] } } },
];

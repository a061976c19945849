// Repays a loan: the amount that is due, all that is left, or an amount that the user types. It is in the loan's currency, whichever account pays.
// The bank has two forms for it: one for the loan whose row was pressed, and one in which the loan is chosen.
import { AMOUNTS, get, isViewMode, isZero, withoutCommas } from '../shell/fields';
import { getDailyPaymentsLimits, todaysFields, withinDayLimit } from '../payments/core/amounts/limits';
import { convertCardAgain, getExchgRate, noRate, RateConversion, RateConversionCard } from '../payments/core/amounts/rate';
import { renewDays } from '../payments/core/schedule/value-date';
import { transfer } from '../payments/core/transfer';
import { amountChosen } from '../payments/core/amounts/two-amounts';
import { chosenAccount } from '../shell/account';
import { change, defineForm, join, lookup, pick, same, type Fill, type Form, type Rule, type Step } from '../shell/form';
import { text } from '../shell/ask';
import { inOurNames } from '../shell/names';
import { firstValues, isKept, isNew, opened } from '../shell/saved';
import { aboveZero, clear, required, send } from '../shell/steps';
import { anyLoan, anyLoanPayment, loanPayment } from '.';
import type { FormManager } from '../../framework/forms/manager';

const [TAKEN, PAID] = AMOUNTS;
/** Some banks' forms have a single amount, under the name of what leaves the account. */
const hasOneAmount = (fm: FormManager): boolean => !fm.findField(PAID);

interface Repayment {
  /** The field in which the user chooses what to pay. */
  choice: string;
  /** The field for what is left of the loan. */
  left: string;
  /** The value of the amount before the user types one. */
  none?: string;
  convert(fm: FormManager, amount: string): Promise<void>;
}

const above = (amount: string, most: string): boolean => Number(withoutCommas(amount)) > Number(withoutCommas(most));

interface RepaymentRules extends Required<Pick<Form, 'enabled' | 'on'>> {
  choose: Rule;
  takenTyped(fm: FormManager): Promise<void>;
}

function repayment({ choice, left, none = '', convert }: Repayment): RepaymentRules {
  const sources: Record<string, string> = { DUE: 'DUE_AMOUNT', BALANCE: left };
  /** The amount for the choice, if the loan has it. */
  const known = (fm: FormManager): string => get(fm, sources[get(fm, choice)] ?? '');
  const converted: Rule = (fm) => (!isZero(get(fm, PAID)) && get(fm, 'INPUT_DEBIT_CURRENCY') ? convert(fm, PAID) : undefined);
  const choose: Rule = [
    (fm) =>
      change(fm, { set: { AMOUNT_TYPE: 'C', [PAID]: known(fm) || none, [TAKEN]: hasOneAmount(fm) ? known(fm) : '' }, unmark: AMOUNTS }),
    noRate,
    converted,
  ];
  /** Nobody should pay more than is left. */
  const check = (fm: FormManager, typed: string): void => {
    const amount = get(fm, typed);
    const problem =
      isZero(amount) || amount.startsWith('-')
        ? 'ERR_INVAL_CRDT_AMT'
        : get(fm, left) && above(get(fm, PAID), get(fm, left)) && 'ERR_ABOVE_LOAN';
    change(fm, problem ? { mark: { [typed]: text(problem) } } : { unmark: [typed] });
  };
  return {
    choose,
    enabled: { [PAID]: (fm) => !known(fm) },
    on: { vyrchange: { [choice]: choose, [PAID]: [(fm) => check(fm, PAID), converted] } },
    /** For a form with one amount: what the loan gets follows from it. */
    async takenTyped(fm) {
      change(fm, { set: { AMOUNT_TYPE: 'D' }, empty: [PAID] });
      if (!isZero(get(fm, TAKEN))) await convert(fm, TAKEN);
      check(fm, TAKEN);
    },
  };
}

/** Whether the account has another currency. Then the summary and the approver also see what leaves the account. */
const crosses =
  (currency: string) =>
  (fm: FormManager): boolean =>
    Boolean(get(fm, TAKEN)) && !['', get(fm, currency)].includes(get(fm, 'INPUT_DEBIT_CURRENCY'));

// ---- the loan whose row was pressed

const ofRow: Fill = {
  ...same('LOAN_CCY', 'LOAN_OS', 'DUE_AMOUNT', 'DUE_DATE'),
  BENE_ACC_NO: 'LOAN_OD_ACC_NO',
  BENE_ACC_NAME: 'LOAN_AC_NAME',
  LOAN_PORTAL_ACC_ID: 'OD_PORTAL_ACC_ID',
  CREDIT_CCY: 'LOAN_CCY',
  INPUT_CREDIT_AMOUNT_CURR: 'LOAN_CCY',
};
/** In a list of all accounts, a loan has the columns of an account. */
const asAccount = {
  LOAN_OD_ACC_NO: ['OD_ACC_NO'],
  LOAN_AC_NAME: ['OD_ACC_NAME'],
  LOAN_CCY: ['OD_CCY_CODE'],
  OD_PORTAL_ACC_ID: ['OD_PORTAL_ACC_NO'],
};
const takeLoan = (fm: FormManager): void => {
  const isFromAccounts = isNew(fm) && get(fm, 'exdata') === 'LOAN';
  // A saved payment has its loan already.
  if (isKept(fm) || !(opened(fm).LOAN_OD_ACC_NO || isFromAccounts)) return;
  change(fm, {
    set: {
      ...pick(inOurNames(opened(fm), asAccount), ofRow),
      AMOUNT_TYPE: 'C',
      RADIO_AMOUNT: 'OTHER',
      CD_FLAG: 'O',
      LOAN_PYMNT_DT: get(fm, 'CURRENT_BUSINESS_DATE'),
    },
  });
};
/** The bank's codes for the choice. */
const flags: Record<string, string> = { DUE: 'D', BALANCE: 'B' };
/** Copies the day to the name that the bank reads. */
const takeDate: Step = (fm) => void (fm.model.md.INPUT_VALUE_DATE = get(fm, 'LOAN_PYMNT_DT'));
const isAsked = (fm: FormManager): boolean => !isViewMode(fm);
const ofPressed = repayment({ choice: 'RADIO_AMOUNT', left: 'LOAN_OS', convert: RateConversionCard });

defineForm({
  formId: loanPayment.form,
  shown: {
    ...Object.fromEntries(['CARD_RATE_CONV', 'LOAN_RATE_CONV'].map((box) => [box, crosses('LOAN_CCY')])),
    ...Object.fromEntries(['TERMS_N_COND', 'TI_DISC', 'MAND', 'AVAILABLE_BALANCE', 'STATUS_OF'].map((part) => [part, isAsked])),
  },
  enabled: { ...ofPressed.enabled, [TAKEN]: ofPressed.enabled[PAID], LOAN_PYMNT_DT: (fm) => get(fm, 'DEBIT_ACC_NUMBER') },
  on: join(
    firstValues(loanPayment.codes),
    chosenAccount(
      {
        shown: 'DEBIT_ACC_NUMBER',
        number: 'INPUT_DEBIT_ACC_NO',
        name: 'ACCOUNT_NAME',
        type: 'ACCOUNT_TYPE',
        alias: 'ALIAS_NAME',
        currency: ['INPUT_DEBIT_CURRENCY', 'DEBIT_CURRENCY'],
        available: 'AVAILABLE_BALANCE',
        country: 'INPUT_DEBIT_COUNTRY',
        countryCode: ['INPUT_DEBIT_COUNTRY_COD', 'REQ_COUNTRY_CODE'],
        unit: 'UNIT_ID',
      },
      {
        clear: [
          { hide: todaysFields, unmark: ['DEBIT_ACC_NUMBER', 'LOAN_PYMNT_DT'] },
          (fm) => change(fm, { set: { AMOUNT_TYPE: 'C', [TAKEN]: hasOneAmount(fm) ? get(fm, PAID) : '' } }),
        ],
      },
    ),
    {
      vyrpreinitialize: { form: { hide: todaysFields } },
      vyrchange: { RADIO_AMOUNT: (fm, kind) => change(fm, { set: { CD_FLAG: flags[kind] ?? 'O' } }), [TAKEN]: ofPressed.takenTyped },
    },
    ofPressed.on,
    withinDayLimit,
    {
      vyrpostmodelload: { form: [takeLoan, renewDays] },
      // The day of a saved payment moves to the bank's next one if it has passed.
      vyrchange: { INPUT_VALUE_DATE: (fm, day) => change(fm, { set: { LOAN_PYMNT_DT: day } }) },
      // The rate is written again in the reader's own number format.
      vyrafterinitialized: { form: (fm) => (isViewMode(fm) ? getExchgRate(fm) : undefined) },
      vyrafterselect: {
        DEBIT_ACC_NUMBER: [(fm) => convertCardAgain(fm, get(fm, 'AMOUNT_TYPE') === 'D' ? TAKEN : PAID), (fm) => getDailyPaymentsLimits(fm)],
      },
    },
  ),
  buttons: {
    [loanPayment.container]: {
      SUBMIT: [(fm, button) => aboveZero({ [hasOneAmount(fm) ? TAKEN : PAID]: 'ERR_INVAL_CRDT_AMT' })(fm, button), takeDate, send],
      CLEAR: [clear(), (fm) => takeLoan(fm)],
    },
  },
});

// ---- the loan that the user chooses

const CHOICE = 'REQUEST_TYPE_RADIO';
const { container } = anyLoanPayment;
const shared = transfer({ form: anyLoanPayment, off: 'N', currency: 'PAYMENT_CURRENCY', limitBox: 'FORM_LIMIT_CUTOFF', references: {} });
const ofChosen = repayment({ choice: CHOICE, left: 'LOAN_OUTSTAND_AMT', none: '0.0', convert: RateConversion });
const begin = (fm: FormManager): void => {
  if (isViewMode(fm)) return;
  change(fm, { set: { AMOUNT_TYPE: 'C', ...(!get(fm, CHOICE) && !isKept(fm) && { [CHOICE]: 'DUE' }) } });
};

defineForm({
  formId: anyLoanPayment.form,
  shown: { ...shared.shown, FORM_EXCHNG_RATE: crosses('PAYMENT_CURRENCY') },
  enabled: { ...shared.enabled, ...ofChosen.enabled },
  sent: shared.sent,
  on: join(shared.on, lookup('BENE_ACC_NO', { fill: anyLoan, clear: [{ empty: [TAKEN] }, noRate] }), ofChosen.on, {
    vyrafterinitialized: { form: begin },
    vyrchange: { [PAID]: amountChosen(PAID) },
    vyrafterselect: { BENE_ACC_NO: ofChosen.choose },
  }),
  buttons: {
    [container]: {
      SUBMIT: [required({ BENE_ACC_NO: 'ERR_NO_LOAN' }), aboveZero({ [PAID]: 'ERR_INVAL_CRDT_AMT' }), ...shared.buttons[container].SUBMIT],
      CLEAR: [...shared.buttons[container].CLEAR, begin],
    },
  },
});

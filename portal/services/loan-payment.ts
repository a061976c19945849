// Repays a loan: the amount that is due, all that is left, or an amount that the user types.
// The bank has two forms for it: one for the loan whose row was pressed, where the user types what leaves the account, and one in which the
// loan is chosen, where it is what the loan gets.
import { AMOUNTS, get, isEntered, isViewMode, isZero, withoutCommas } from '../shell/fields';
import { leavesConverted } from '../payments/core/amounts/conversion';
import { getDailyPaymentsLimits, todaysFields, withinDayLimit } from '../payments/core/amounts/limits';
import { convertCardAgain, getExchgRate, indicativeRate, noRate, RateConversion, RateConversionCard } from '../payments/core/amounts/rate';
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
import { whileSo } from '../shell/shown';
import type { FormManager } from '../../framework/forms/manager';

const [TAKEN, PAID] = AMOUNTS;

interface Repayment {
  /** The field in which the user chooses what to pay. */
  choice: string;
  /** The field for what is left of the loan. */
  left: string;
  /** The field for the amount: in the account's currency, or in the loan's. */
  typed: typeof TAKEN | typeof PAID;
  /** The value of the amount before the user types one. */
  none?: string;
  convert(fm: FormManager, amount: string): Promise<void>;
}

const above = (amount: string, most: string): boolean => Number(withoutCommas(amount)) > Number(withoutCommas(most));

function repayment({ choice, left, typed, none = '', convert }: Repayment): Required<Pick<Form, 'enabled' | 'on'>> & { choose: Rule } {
  const sources: Record<string, string> = { DUE: 'DUE_AMOUNT', BALANCE: left };
  /** The amount for the choice, if the loan has it. */
  const known = (fm: FormManager): string => get(fm, sources[get(fm, choice)] ?? '');
  const converted = async (fm: FormManager, amount: string): Promise<void> => (isZero(get(fm, amount)) ? undefined : convert(fm, amount));
  /** What a loan asks for is in its own currency: what leaves the account follows from it. */
  const choose: Rule = [
    (fm) => change(fm, { set: { AMOUNT_TYPE: 'C', [TAKEN]: '', [PAID]: known(fm), [typed]: known(fm) || none }, unmark: AMOUNTS }),
    noRate,
    (fm) => converted(fm, PAID),
  ];
  /** Nobody should pay more than is left. */
  const isTooMuch = (fm: FormManager): boolean => Boolean(get(fm, left)) && above(get(fm, PAID), get(fm, left));
  const check = (fm: FormManager): void => {
    const amount = get(fm, typed);
    const problem = isZero(amount) || amount.startsWith('-') ? 'ERR_INVAL_CRDT_AMT' : isTooMuch(fm) && 'ERR_ABOVE_LOAN';
    change(fm, problem ? { mark: { [typed]: text(problem) } } : { unmark: [typed] });
  };
  /** Another account converts the amount again, which removes the mark of a wrong one. */
  const withinLoan = (fm: FormManager): false | void => {
    if (!isTooMuch(fm)) return;
    check(fm);
    return false;
  };
  const take: Rule = async (fm) => {
    change(fm, { set: { AMOUNT_TYPE: typed === TAKEN ? 'D' : 'C' }, empty: AMOUNTS.filter((amount) => amount !== typed) });
    check(fm);
    await converted(fm, typed);
    check(fm);
  };
  return {
    choose,
    enabled: { [typed]: (fm) => !known(fm) },
    on: { vyrprevalidate: { form: withinLoan }, vyrchange: { [choice]: choose, [typed]: take } },
  };
}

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
/** Until an account is chosen, the amount is what the loan gets. */
const asLoanGets = (fm: FormManager): void =>
  change(fm, { set: { AMOUNT_TYPE: 'C', INPUT_DEBIT_AMOUNT_CURR: get(fm, 'LOAN_CCY'), [TAKEN]: get(fm, PAID) } });
const takeLoan = (fm: FormManager): void => {
  const isFromAccounts = isNew(fm) && get(fm, 'exdata') === 'LOAN';
  // A saved payment has its loan already.
  if (isKept(fm) || !(opened(fm).LOAN_OD_ACC_NO || isFromAccounts)) return;
  change(fm, {
    set: {
      ...pick(inOurNames(opened(fm), asAccount), ofRow),
      RADIO_AMOUNT: 'OTHER',
      CD_FLAG: 'O',
      LOAN_PYMNT_DT: get(fm, 'CURRENT_BUSINESS_DATE'),
    },
  });
  if (!get(fm, 'INPUT_DEBIT_CURRENCY')) asLoanGets(fm);
};
/** The bank's codes for the choice. */
const flags: Record<string, string> = { DUE: 'D', BALANCE: 'B' };
/** Copies the day to the name that the bank reads. */
const takeDate: Step = (fm) => void (fm.model.md.INPUT_VALUE_DATE = get(fm, 'LOAN_PYMNT_DT'));
const ofPressed = repayment({ choice: 'RADIO_AMOUNT', left: 'LOAN_OS', typed: TAKEN, convert: RateConversionCard });

defineForm({
  formId: loanPayment.form,
  shown: {
    LOAN_RATE_CONV: leavesConverted('LOAN_CCY'),
    FORM_LIMIT_CUTOFF: (fm) => isEntered(fm) && get(fm, 'AVAIL_PAY_LIMIT'),
    ...whileSo(isEntered, 'TERMS_N_COND', 'TI_DISC', 'MAND', 'AVAILABLE_BALANCE', 'STATUS_OF'),
  },
  enabled: { ...ofPressed.enabled, LOAN_PYMNT_DT: (fm) => get(fm, 'DEBIT_ACC_NUMBER') },
  on: join(
    firstValues(loanPayment.codes),
    chosenAccount(
      {
        shown: 'DEBIT_ACC_NUMBER',
        number: 'INPUT_DEBIT_ACC_NO',
        name: 'ACCOUNT_NAME',
        type: 'ACCOUNT_TYPE',
        alias: 'ALIAS_NAME',
        currency: ['INPUT_DEBIT_CURRENCY', 'DEBIT_CURRENCY', 'INPUT_DEBIT_AMOUNT_CURR'],
        available: 'AVAILABLE_BALANCE',
        country: 'INPUT_DEBIT_COUNTRY',
        countryCode: ['INPUT_DEBIT_COUNTRY_COD', 'REQ_COUNTRY_CODE'],
        unit: 'UNIT_ID',
      },
      {
        fill: { STATUS_OF: 'STATUS_AS_OF' },
        clear: [{ empty: todaysFields, hide: todaysFields, unmark: ['DEBIT_ACC_NUMBER', 'LOAN_PYMNT_DT'] }, asLoanGets],
      },
    ),
    {
      vyrpreinitialize: {
        form: [{ hide: todaysFields }, () => ({ ...indicativeRate(), INPUT_DEBIT_AMOUNT: { linkedCurrComp: 'INPUT_DEBIT_AMOUNT_CURR' } })],
      },
      vyrchange: { RADIO_AMOUNT: (fm, kind) => change(fm, { set: { CD_FLAG: flags[kind] ?? 'O' } }) },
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
      SUBMIT: [aboveZero({ [TAKEN]: 'ERR_INVAL_CRDT_AMT' }), takeDate, send],
      CLEAR: [clear(), (fm) => takeLoan(fm)],
    },
  },
});

// ---- the loan that the user chooses

const CHOICE = 'REQUEST_TYPE_RADIO';
const { container } = anyLoanPayment;
const shared = transfer({ form: anyLoanPayment, off: 'N', currency: 'PAYMENT_CURRENCY', limitBox: 'FORM_LIMIT_CUTOFF', references: {} });
const ofChosen = repayment({ choice: CHOICE, left: 'LOAN_OUTSTAND_AMT', typed: PAID, none: '0.0', convert: RateConversion });
const begin = (fm: FormManager): void => {
  if (isViewMode(fm)) return;
  change(fm, { set: { AMOUNT_TYPE: 'C', ...(!get(fm, CHOICE) && !isKept(fm) && { [CHOICE]: 'DUE' }) } });
};

defineForm({
  formId: anyLoanPayment.form,
  shown: { ...shared.shown, FORM_EXCHNG_RATE: leavesConverted('PAYMENT_CURRENCY') },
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

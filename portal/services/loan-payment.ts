// Pays back a loan: what is due, all that is left, or an amount of the user's own. The amount is in the loan's currency, whichever account pays.
import { getDailyPaymentsLimits } from '../payments/core/limits';
import { RateConversionCard } from '../payments/core/rate';
import { chosenAccount } from '../shell/account';
import { get, isViewMode, isZero, withoutCommas } from '../shell/fields';
import { change, defineForm, join, pick, same, type Fill, type Rule, type Step } from '../shell/form';
import { text } from '../shell/ask';
import { firstValues, isKept, opened } from '../shell/saved';
import { aboveZero, clear, send } from '../shell/steps';
import { loanPayment } from '.';
import type { FormManager } from '../../framework/forms/manager';

const { codes, container, form: formId } = loanPayment;
const PAID = 'INPUT_CREDIT_AMOUNT';

const loan: Fill = {
  ...same('LOAN_CCY', 'LOAN_OS', 'DUE_AMOUNT', 'DUE_DATE'),
  BENE_ACC_NO: 'LOAN_OD_ACC_NO',
  BENE_ACC_NAME: 'LOAN_AC_NAME',
  LOAN_PORTAL_ACC_ID: 'OD_PORTAL_ACC_ID',
  CREDIT_CCY: 'LOAN_CCY',
  INPUT_CREDIT_AMOUNT_CURR: 'LOAN_CCY',
};
const takeLoan = (fm: FormManager): void => {
  // A payment that the bank has already brings its loan itself.
  if (!opened(fm).LOAN_OD_ACC_NO || isKept(fm)) return;
  change(fm, {
    set: {
      ...pick(opened(fm), loan),
      AMOUNT_TYPE: 'C',
      RADIO_AMOUNT: 'OTHER',
      CD_FLAG: 'O',
      LOAN_PYMNT_DT: get(fm, 'CURRENT_BUSINESS_DATE'),
    },
  });
};

/** Where the amount comes from, and what the bank calls that. */
const amounts: Record<string, [field: string, flag: string]> = { DUE: ['DUE_AMOUNT', 'D'], BALANCE: ['LOAN_OS', 'B'] };
const convert: Rule = (fm) => (get(fm, PAID) && get(fm, 'INPUT_DEBIT_CURRENCY') ? RateConversionCard(fm, PAID) : undefined);
const chooseAmount: Rule = (fm, kind) => {
  const [field, flag] = amounts[kind] ?? [];
  change(fm, {
    hide: ['LOAN_RATE_CONV'],
    unmark: [PAID],
    empty: ['INPUT_DEBIT_AMOUNT'],
    set: { [PAID]: field ? get(fm, field) : '', CD_FLAG: flag ?? 'O' },
    [field ? 'disable' : 'enable']: [PAID],
  });
};
const above = (amount: string, most: string): boolean => Number(withoutCommas(amount)) > Number(withoutCommas(most));
/** More than is left would be paid for nothing. */
const checkAmount: Rule = (fm, amount = '') => {
  const problem = isZero(amount) || amount.startsWith('-') ? 'ERR_INVAL_CRDT_AMT' : above(amount, get(fm, 'LOAN_OS')) && 'ERR_ABOVE_LOAN';
  change(fm, problem ? { mark: { [PAID]: text(problem) } } : { unmark: [PAID] });
};

/** The bank's own name for the day. */
const takeDate: Step = (fm) => void (fm.model.md.INPUT_VALUE_DATE = get(fm, 'LOAN_PYMNT_DT'));

/** Whoever confirms or approves sees what leaves the account, too. */
const isConverted = (fm: FormManager): boolean =>
  Boolean(get(fm, 'INPUT_DEBIT_AMOUNT')) && get(fm, 'INPUT_DEBIT_CURRENCY') !== get(fm, 'LOAN_CCY');

defineForm({
  formId,
  shown: {
    CARD_RATE_CONV: isConverted,
    TERMS_N_COND: (fm) => !isViewMode(fm),
    TI_DISC: (fm) => !isViewMode(fm),
    MAND: (fm) => !isViewMode(fm),
    AVAILABLE_BALANCE: (fm) => !isViewMode(fm),
  },
  on: join(
    firstValues(codes),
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
        clear: {
          empty: ['INPUT_DEBIT_AMOUNT'],
          hide: ['LOAN_RATE_CONV', 'AVAIL_PAY_LIMIT'],
          disable: ['LOAN_PYMNT_DT'],
          unmark: ['DEBIT_ACC_NUMBER', 'LOAN_PYMNT_DT'],
        },
      },
    ),
    {
      vyrpostmodelload: { form: takeLoan },
      vyrafterselect: { DEBIT_ACC_NUMBER: [{ enable: ['LOAN_PYMNT_DT'] }, convert, (fm) => getDailyPaymentsLimits(fm)] },
      vyrchange: { RADIO_AMOUNT: [chooseAmount, convert], [PAID]: [checkAmount, convert] },
    },
  ),
  buttons: {
    [container]: { SUBMIT: [aboveZero({ [PAID]: 'ERR_INVAL_CRDT_AMT' }), takeDate, send], CLEAR: [clear(), (fm) => takeLoan(fm)] },
  },
});

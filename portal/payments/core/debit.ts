// What comes with the paying account: its balance, days, limits and rates, and the purposes that it can pay for.
import { answerTo, ifAnswered } from '../../shell/answers';
import { askRows, codeParams } from '../../shell/ask';
import { change, lookup, type Row, type Rules } from '../../shell/form';
import { ACCOUNT, accountAndCurrency, askCustomer, debitAccount, getPurposeOfTransfer, noAccount } from './account';
import { payeeCountry } from './amounts/currency';
import { generateCutoffTimeMessages, getDailyPaymentsLimits, todaysFields } from './amounts/limits';
import { getExchgRate } from './amounts/rate';
import { balanceText } from './amounts/texts';
import { callInitiateErrorWin, checkPaymentDetails } from './checks';
import { markNoRecords } from './choices';
import { checkValueDateExceedsExpiryDate, convertAgain } from './deal/deal';
import { get, isOn, isViewMode } from '../../shell/fields';
import { applyValueDate } from './schedule/value-date';
import type { FormManager } from '../../../framework/forms/manager';
import type { Transfer } from './transfer';

const balances = ['INPUT_AVAILABLE_BAL', 'INPUT_FROZEN_AMT', 'INPUT_OVERDRAFT_LIMIT', 'UNCOLLECT_BAL'] as const;

/** The fields that the account's row fills. */
export const paying = ({ currency }: Pick<Transfer, 'currency'>) => (currency ? accountAndCurrency : debitAccount);

export const debitLookup = ({ form: { codes }, currency }: Transfer): Rules =>
  lookup(ACCOUNT, {
    params: (fm) => ({
      ...codeParams(codes),
      BALANCE_REQUIRED: true,
      sort: true,
      ...(currency && payeeCountry(fm) && { INPUT_BENE_COUNTRY: payeeCountry(fm) }),
    }),
    fill: paying({ currency }),
    owns: [...balances, 'INPUT_AVAL_CREDIT', todaysFields, 'SI_ENTL_CHECK'],
  });

/** Loads the day's limit and cut-off time, which only count for single payments. */
export async function askDayLimits(fm: FormManager): Promise<void> {
  if (isOn(fm, 'SI_OPTION') || !get(fm, 'REQ_COUNTRY_CODE') || !get(fm, 'INPUT_VALUE_DATE')) return;
  await Promise.all([
    getDailyPaymentsLimits(fm),
    generateCutoffTimeMessages(fm),
    isOn(fm, 'DEAL_FLAG') && checkValueDateExceedsExpiryDate(fm),
  ]);
}

function hostAccepts(fm: FormManager, { RES_STATUS: status }: Row): false | void {
  if (!status || status === 'SUCCESS') return;
  void callInitiateErrorWin(status, fm, noAccount);
  return false;
}

export interface DebitRules {
  on: Rules;
  /** Loads the account's balances. `askedBy` is the field that wants them. */
  refreshBalance(fm: FormManager, askedBy?: string): Promise<void>;
}
export function debitRules({ form: { codes }, references, balanceField = 'INPUT_AVAILABLE_BAL' }: Transfer): DebitRules {
  async function refreshBalance(fm: FormManager, askedBy = ACCOUNT): Promise<void> {
    const account = get(fm, 'INPUT_DEBIT_ACC_NO');
    if (!account) return;
    const rows = await answerTo(fm, ['INPUT_DEBIT_ACC_NO'], () =>
      ifAnswered(askRows(codes, 'GET_ACC_BALANCE', { INPUT_DEBIT_ACC_NO: account })),
    );
    if (!rows) return;
    const [row] = rows;
    if (!row) return markNoRecords(fm, askedBy);
    const found = { ...row, INPUT_AVAILABLE_BAL: row[balanceField] };
    const shown = balances.map((field) => [field, balanceText(found[field as keyof typeof found], get(fm, 'INPUT_DEBIT_CURRENCY'))]);
    change(fm, { set: Object.fromEntries(shown) });
  }

  /** Another account was chosen: it has its own days, limits and rates, and its own longest payment details. */
  async function chosen(fm: FormManager): Promise<void> {
    const date = get(fm, 'INPUT_VALUE_DATE') || get(fm, 'CURRENT_BUSINESS_DATE');
    change(fm, { set: { INPUT_VALUE_DATE: date } });
    await Promise.all([applyValueDate(fm, codes.product, codes.subProduct, codes.function), askCustomer(fm)]);
    if (get(fm, 'payRef')) checkPaymentDetails(references)(fm, get(fm, 'payRef'));
    await Promise.all([askDayLimits(fm), convertAgain(fm), getPurposeOfTransfer(fm)]);
  }

  /** For a payment that opens with an account: loads what choosing the account would have loaded. */
  async function completed(fm: FormManager): Promise<void> {
    if (isViewMode(fm)) {
      getExchgRate(fm);
      await Promise.all([refreshBalance(fm), getPurposeOfTransfer(fm)]);
      return;
    }
    if (get(fm, 'INPUT_DEBIT_ACC_NO')) await Promise.all([refreshBalance(fm), chosen(fm)]);
  }

  return { refreshBalance, on: { vyrpostmodelload: { form: completed }, vyrafterselect: { [ACCOUNT]: [hostAccepts, chosen] } } };
}

// Pays a card from one of the company's accounts.
import { chosenAccount } from '../shell/account';
import { codeParams, text, told } from '../shell/ask';
import { get, isEntered, isOn, isViewMode } from '../shell/fields';
import {
  change,
  defineForm,
  join,
  lookup,
  take,
  type Fill,
  type Patch,
  type Row,
  type Rule,
  type Rules,
  type Sent,
  type Step,
} from '../shell/form';
import { renewed } from '../shell/renewed';
import { firstValues, isKept, isNew, opened } from '../shell/saved';
import { whileSo } from '../shell/shown';
import { aboveZero, needs, required, send } from '../shell/steps';
import { leavesConverted } from '../payments/core/amounts/conversion';
import { balanceText } from '../payments/core/amounts/texts';
import { callInitiateErrorWin } from '../payments/core/checks';
import {
  followCurrency,
  generateCutoffTimeMessages,
  getDailyPaymentsLimits,
  limitFields,
  withinDayLimit,
} from '../payments/core/amounts/limits';
import { convertCardAgain, RateConversionCard, showRate } from '../payments/core/amounts/rate';
import { clearPayment, noSchedule, schedule, scheduleRules, SI_FIELDS } from '../payments/core/schedule/rules';
import { notBefore, openDays, renewDays } from '../payments/core/schedule/value-date';
import { templateForm } from '../payments/core/templates/form';
import { templateDelete } from '../payments/core/templates/stored';
import { cardPayment } from '.';
import { fromCard, ofCard } from './row';
import type { FormItem } from '../../framework/binding';
import type { FormManager } from '../../framework/forms/manager';
import type { TransactionForm } from '../shell/transactions';

interface CardPayment {
  form: TransactionForm;
  /** The field for the typed amount, and the one for the card's currency. */
  typed: 'INPUT_DEBIT_AMOUNT' | 'INPUT_CREDIT_AMOUNT';
  currency: 'CREDIT_CCY' | 'CURRENCY';
  /** Value of SI_OPTION for a single payment. */
  off: 'N' | 'No';
  /** The rules for choosing the card, if it isn't one of the company's credit cards. */
  card?: Rules;
  /** The message when no card is chosen. */
  noCard?: string;
}

/** The choices of cards, and of accounts in older payments, have a number and a name. Only the number is sent. */
const numberIn = (chosen = ''): string => chosen.split('-')[0];
export const byNumber: Sent = { DEBIT_ACC_NUM: (chosen, data) => data.INPUT_DEBIT_ACC_NO || numberIn(chosen), CARDACCTNO: numberIn };

export const paidFrom = {
  shown: ['DEBIT_ACC_NUM', 'INPUT_DEBIT_ORG_ACC_NO'],
  number: 'INPUT_DEBIT_ACC_NO',
  name: 'DEBIT_ACC_NAME',
  alias: 'DEB_ALIAS_NAME',
  type: 'ACC_TYPE',
  currency: ['INPUT_DEBIT_CURRENCY', 'INPUT_DEBIT_AMOUNT_CURR'],
  overdraft: 'OVER_DRAFT_LMT',
  bank: 'DEBIT_BANK',
  branch: 'INPUT_DEBIT_BRANCH',
  countryCode: 'REQ_COUNTRY_CODE',
  customer: 'CIF_NO',
  unit: 'UNIT_ID',
};
const accountGone: Patch = {
  empty: ['INPUT_VALUE_DATE'],
  unmark: ['DEBIT_ACC_NUM', 'INPUT_VALUE_DATE'],
  hide: [...limitFields, 'RATE_CONV', 'DEFAULT_RATE_CONV', 'FORM_LIMIT_CUTOFF', 'CUT_OFF_TIME'],
};

const cardFields = [
  'CARDACCTNO',
  'BENE_ACC_NO',
  'CrdAccNo',
  'CARD_BANK',
  'CARD_PRODUCT',
  'CARD_TYPE',
  'CARD_HOLDER_NAME',
  'CARD_EXP_DATE',
  'CARD_COUNTRY',
  'CARD_COUNTRY_COD',
  'CREDIT_LIMIT',
  'AVL_CREDIT_LMT',
  'LAST_BILLED_AMT',
  'OUT_AMT',
  'CURRENT_OUTSTANDING',
  'MINIMUM_AMOUNT',
  'PAY_DUE_AMT',
  'PAY_DUE_DATE',
  'CURRENCY',
];
export const paidCard: Fill = { ...fromCard(...cardFields), CREDIT_CCY: ofCard('CURRENCY'), INPUT_CREDIT_AMOUNT_CURR: ofCard('CURRENCY') };

/** Values of a card that change from day to day. */
const dues = fromCard(
  ...['AVL_CREDIT_LMT', 'LAST_BILLED_AMT', 'OUT_AMT', 'CURRENT_OUTSTANDING', 'MINIMUM_AMOUNT', 'PAY_DUE_AMT', 'PAY_DUE_DATE'],
);
const ownCard = (typed: string): Rules =>
  join(lookup('CARDACCTNO', { fill: paidCard, clear: { empty: [typed] } }), {
    vyrpostmodelload: {
      form: renewed('CARDACCTNO', (fm, row) => numberIn(String(ofCard('CARDACCTNO')(row))) === numberIn(get(fm, 'CARDACCTNO')), dues),
    },
  });
const balance: Fill = { DEBIT_AVAL_BAL: ({ INPUT_AVAILABLE_BAL }) => balanceText(INPUT_AVAILABLE_BAL) };
const renewBalance = renewed('DEBIT_ACC_NUM', (fm, row) => row.INPUT_DEBIT_ACC_NO === get(fm, 'INPUT_DEBIT_ACC_NO'), balance);

const DETAILS = 'CREDIT_FIELD_SET';
/** Some banks' forms have the choice of the card among its details: hidden, nobody could choose one. */
const hasChoice = (item?: FormItem): boolean => item !== undefined && (item.itemId === DETAILS || hasChoice(item.owner));

const openedFrom = (fm: FormManager): Row | false =>
  get(fm, 'exdata') === 'ACCOUNT_CARDPAY' && { PREDATA_MODE: 'ACCOUNT_CARDPAY', INPUT_DEBIT_ACC_NO: opened(fm).OD_PORTAL_ACC_NO };

/** Shows the day's limit and cut-off time, once the account and the day are known. */
const dated = async (fm: FormManager): Promise<void> => {
  if (!get(fm, 'REQ_COUNTRY_CODE') || !get(fm, 'INPUT_VALUE_DATE')) return;
  change(fm, { show: ['DAILY_PAYLIMIT_CARD_PAY'] });
  await Promise.all([getDailyPaymentsLimits(fm), generateCutoffTimeMessages(fm)]);
};
const hostAccepts: Rule = (fm, { RES_STATUS: status }) => {
  if (!status || status === 'SUCCESS') return;
  void callInitiateErrorWin(status, fm, () => {
    take(fm, 'DEBIT_ACC_NUM', { DEBIT_ACC_NUM: '' });
    change(fm, accountGone);
  });
  return false;
};
const dateOffered = (fm: FormManager): void =>
  change(fm, { set: { INPUT_VALUE_DATE: get(fm, 'INPUT_VALUE_DATE') || get(fm, 'CURRENT_BUSINESS_DATE') } });
/** A copy, or a payment from a template, has its account already, but no day of its own. */
const dateOfCopy = (fm: FormManager): void => {
  if (!isNew(fm) || !get(fm, 'DEBIT_ACC_NUM')) return;
  dateOffered(fm);
  notBefore(fm, get(fm, 'CURRENT_BUSINESS_DATE'));
};

export function payCard({
  form,
  typed,
  currency,
  off,
  card: choice = ownCard(typed),
  noCard = 'COVERED_CARD_ACC_ERROR',
}: CardPayment): void {
  const { codes, container } = form;
  const repetition = scheduleRules({ off, limitBox: 'DAILY_PAYLIMIT_CARD_PAY', allowsSameDay: true });

  const payer = chosenAccount(paidFrom, {
    params: () => ({ ...codeParams(codes), sort: true }),
    fill: balance,
    clear: accountGone,
    orOpened: true,
  });
  const convert = (fm: FormManager) => (get(fm, typed) ? RateConversionCard(fm, typed) : undefined);
  const convertAgain = (fm: FormManager) => convertCardAgain(fm, typed);
  const amountTyped: Rule = (fm) => {
    if (!get(fm, 'DEBIT_ACC_NUM') && !get(fm, 'CARDACCTNO'))
      void told({ dialogType: 'ERROR', title: text('MESSAGE'), message: text('Please select one of Debit/Credit number') });
    return convert(fm);
  };
  const prepare: Rule = (fm) =>
    void Object.assign(fm.model.md, {
      PAYMENT_MODE: codes.subProduct,
      TXN_TYPE: codes.subProduct,
      AMOUNT_TYPE: typed === 'INPUT_DEBIT_AMOUNT' ? 'D' : 'C',
    });
  const loaded: Rule = (fm) =>
    change(fm, {
      set: {
        DEBIT_ACC_NUM: get(fm, 'INPUT_DEBIT_ORG_ACC_NO') || get(fm, 'DEBIT_ACC_NUM'),
        // A payment that was made among several has the card's currency only under the name that all payments have.
        [currency]: get(fm, currency) || get(fm, 'INPUT_CREDIT_AMOUNT_CURR'),
      },
    });

  const submit: Step[] = [
    required({ DEBIT_ACC_NUM: 'DEBIT_ACC_ERROR', CARDACCTNO: noCard }),
    aboveZero({ [typed]: 'ERR_INVAL_CRDT_AMT' }),
    (fm) => change(fm, { set: { INPUT_CREDIT_AMOUNT_CURR: get(fm, currency) } }),
    schedule,
    send,
  ];

  defineForm({
    formId: form.form,
    sent: byNumber,
    masked: ['CARDACCTNO'],
    enabled: { ...repetition.enabled, INPUT_VALUE_DATE: (fm) => get(fm, 'DEBIT_ACC_NUM') },
    shown: {
      [DETAILS]: (fm) => get(fm, 'CARDACCTNO') || hasChoice(fm.findField('CARDACCTNO')),
      CARD_RATE_CONV: leavesConverted(currency),
      ...whileSo((fm) => get(fm, 'DEBIT_ACC_NUM'), 'SI_OPTION', 'SI_OPTION_COMP', 'SI_OPTION_LABEL'),
      SI_VALUES: (fm) => isOn(fm, 'SI_OPTION'),
      SP_AMOUNT: (fm) => get(fm, 'AMOUNT_OPTION') === 'Specific Amount',
      NOTES_MAND: isEntered,
      NOTES_COND: isEntered,
    },
    on: join(firstValues(codes, openedFrom), openDays, repetition.on, payer, choice, withinDayLimit, {
      vyrpreinitialize: { form: prepare },
      vyrpostmodelload: { form: [loaded, dateOfCopy, repetition.show, dated, renewDays, renewBalance] },
      // A payment that is only read shows the rate with which it was made, which may differ from today's.
      vyrafterinitialized: {
        form: [
          repetition.show,
          followCurrency,
          (fm) => (isViewMode(fm) ? showRate(fm) : convert(fm)),
          (fm) => (isKept(fm) && !isViewMode(fm) ? dated(fm) : undefined),
        ],
      },
      vyrafterselect: { DEBIT_ACC_NUM: [hostAccepts, dateOffered, convertAgain, dated], CARDACCTNO: convertAgain },
      vyrchange: { [typed]: amountTyped, INPUT_VALUE_DATE: dated },
    }),
    buttons: {
      [container]: {
        SUBMIT: submit,
        SAVE_TXN: submit,
        SAVE_TEMP: [needs('LBL_DEBIT_ACC_TEMP_ERROR', 'DEBIT_ACC_NUM'), noSchedule('LBL_TEMP_NOT_POSSIBLE'), templateForm],
        CLEAR: [clearPayment({ set: { SI_OPTION: off }, hide: [...SI_FIELDS, 'CARD_RATE_CONV'] })],
      },
      [`${container}_DEL`]: { DELETE: [(_fm, button) => templateDelete(button)] },
    },
  });
}

/** The user types what leaves the account. */
export const payFromAccount = (): void => payCard({ form: cardPayment, typed: 'INPUT_DEBIT_AMOUNT', currency: 'CREDIT_CCY', off: 'N' });
/** The user types what arrives on the card. */
export const payOntoCard = (): void => payCard({ form: cardPayment, typed: 'INPUT_CREDIT_AMOUNT', currency: 'CURRENCY', off: 'No' });

// What every transfer form does: rules and steps made from the few values in which the forms differ.
import { binding } from '../../../framework/core/binding';
import { takeOpened } from '../../shell/account';
import { answerTo, ifAnswered } from '../../shell/answers';
import { askRows, codeParams } from '../../shell/ask';
import { change, join, lookup, type Buttons, type Patch, type Row, type Rules, type Sent, type Step } from '../../shell/form';
import { firstValues, isKept, opened } from '../../shell/saved';
import { clear, drop, needs, send } from '../../shell/steps';
import { launchTermsAndConditions } from '../../shell/terms';
import { formatAmount } from './amounts/texts';
import { payeeSent } from './payee/sent';
import { noDealRepeated } from './deal/booked-rate';
import { contracts, dropUnused } from './deal/contracts';
import { extras, shares } from './extras';
import {
  amountsAboveZero,
  callInitiateErrorWin,
  checkCustomerReference,
  checkPaymentDetails,
  cutOff,
  forBatch,
  otherAccount,
  type References,
} from './checks';
import { getTtypeDescription, markNoRecords } from './choices';
import { checkValueDateExceedsExpiryDate, convertAgain, initializeDealFields } from './deal/deal';
import { AMOUNTS, get, isOn, isViewMode } from './fields';
import { followCurrency, generateCutoffTimeMessages, getDailyPaymentsLimits, withinDayLimit } from './amounts/limits';
import { payeeCountry, paymentCurrency } from './amounts/currency';
import { getTxnChargesDtls, handleTransactionCharges } from './amounts/charges';
import { getExchgRate, showRate } from './amounts/rate';
import { asSchedule, noSchedule, schedule, scheduleRules, SI_FIELDS } from './schedule/rules';
import { templateForm } from './templates/form';
import { templateDelete } from './templates/stored';
import { ACCOUNT, accountWithLimits, debitAccount, getPurposeOfTransfer, noAccount } from './account';
import { payeeType } from './payee/beneficiary';
import { applyValueDate, openDays } from './schedule/value-date';
import type { FormManager } from '../../../framework/forms/manager';
import type { States } from '../../shell/shown';
import type { TransactionForm } from '../../shell/transactions';

const dates = ['INPUT_VALUE_DATE', 'SI_FIRST_PAY_DATE', 'SI_LAST_PAY_DATE'];
const balances = ['INPUT_AVAILABLE_BAL', 'INPUT_FROZEN_AMT', 'INPUT_OVERDRAFT_LIMIT', 'UNCOLLECT_BAL'] as const;

/** An account whose row the form was opened from. */
export const openedAccount = (fm: FormManager): Row | false => {
  const kind = get(fm, 'exdata');
  return /_PREDATA$|^WIRE/.test(kind) && { PREDATA_MODE: kind, INPUT_DEBIT_ACC_NO: opened(fm).OD_PORTAL_ACC_NO };
};

/** A payment that is begun anew leaves on the bank's next day. */
export const today: Step = (fm) => change(fm, { set: { INPUT_VALUE_DATE: get(fm, 'CURRENT_BUSINESS_DATE') } });

export interface Transfer {
  form: TransactionForm;
  /** What the bank's first values depend on, beside the account. */
  asks?: Row;
  /** Value of SI_OPTION for a single payment. */
  off: string;
  /** The field that holds the currency of the payment, in forms that have one. */
  currency?: string;
  /** The line with the daily limit. */
  limitBox: string;
  /** A standing instruction may end on the day that it begins. */
  allowsSameDay?: boolean;
  /** One can't be for every second month. */
  isEveryPeriod?: boolean;
  /** What the user may write for the beneficiary to read. */
  references: References;
  /** Values of `payee_type`, where the payment goes to others: typed in, or registered. */
  payees?: readonly [typed: string, registered: string];
  /** Field of the payee's BIC, in forms where the usual one is that of a bank in between. */
  payeeBic?: string;
  /** Where the bank's reply has the available balance. */
  balanceField?: string;
  /** Gives the form the fields that its payment needs. It changes no value of a payment that is only shown. */
  show?(fm: FormManager): void;
  /** How the user is asked before the form is emptied, where it isn't asked as usual. */
  question?: readonly [message: string, title: string];
}

export interface TransferPattern {
  shown: States;
  enabled: States;
  on: Rules;
  sent: Sent;
  buttons: Buttons;
  /** What the form's own lookups are asked with. */
  lookupParams: Row;
  /** Asks the bank for the balances of the debit account, for `askedBy`. */
  refreshBalance(fm: FormManager, askedBy?: string): Promise<void>;
}

export function transfer(options: Transfer): TransferPattern {
  const {
    form,
    off,
    currency,
    limitBox,
    allowsSameDay,
    isEveryPeriod,
    references,
    payees,
    balanceField = 'INPUT_AVAILABLE_BAL',
    question = [],
  } = options;
  const { codes, container } = form;
  const paying = currency ? accountWithLimits : debitAccount;
  const checkDetails = checkPaymentDetails(references);
  const plain = codeParams(codes);
  const named = currency ? paymentCurrency(currency) : { shown: {}, sent: {}, on: {} };
  const booked = currency ? contracts(currency) : { shown: {}, enabled: {}, sent: {}, on: {} };
  // These are only there to be read.
  const unsaved = currency ? [drop('EXCHNG_RATE_DTLS', 'INPUT_AVAILABLE_BAL')] : [];
  const repetition = scheduleRules({ off, limitBox, allowsSameDay, isEveryPeriod });

  function prepare(fm: FormManager): Row {
    Object.assign(fm.model.md, {
      ...(!currency && { PAYMENT_MODE: codes.subProduct }),
      AMOUNT_TYPE: get(fm, 'AMOUNT_TYPE') || 'D',
      ...(payees && { payee_type: get(fm, 'payee_type') || payees[1] }),
    });
    return initializeDealFields(fm, {});
  }

  function show(fm: FormManager): void {
    repetition.show(fm);
    options.show?.(fm);
  }

  function loaded(fm: FormManager, reply: Row = {}): void {
    show(fm);
    if (get(fm, 'CLONE_PAY') !== 'YES') return;
    change(fm, {
      set: { INPUT_DEBIT_AMOUNT: '0', INPUT_CREDIT_AMOUNT: '0', INPUT_VALUE_DATE: reply.CURRENT_BUSINESS_DATE },
      unmark: [...AMOUNTS, 'INPUT_VALUE_DATE'],
    });
  }

  async function drawn(fm: FormManager): Promise<void> {
    if (!isKept(fm)) return;
    show(fm);
    await Promise.all([showRate(fm), getPurposeOfTransfer(fm), !isViewMode(fm) && valueDate(fm)]);
  }

  /** The day's limit and cut-off count for single payments. */
  async function valueDate(fm: FormManager): Promise<void> {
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

  /** A new debit account has its own days, limits and rates, and its own length of payment details. */
  async function debitChosen(fm: FormManager): Promise<void> {
    const date = get(fm, 'INPUT_VALUE_DATE') || get(fm, 'CURRENT_BUSINESS_DATE');
    change(fm, { set: { INPUT_VALUE_DATE: date } });
    if (!isOn(fm, 'SI_OPTION')) await applyValueDate(fm, codes.product, codes.subProduct, codes.function);
    if (get(fm, 'payRef')) checkDetails(fm, get(fm, 'payRef'));
    await Promise.all([valueDate(fm), convertAgain(fm), getPurposeOfTransfer(fm)]);
  }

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
    const shown = balances.map((field) => [field, formatAmount(found[field as keyof typeof found], get(fm, 'INPUT_DEBIT_CURRENCY'))]);
    change(fm, { set: Object.fromEntries(shown) });
  }

  /** A payment that comes with its account needs what choosing the account would have brought. */
  async function completed(fm: FormManager): Promise<void> {
    if (isViewMode(fm)) {
      getExchgRate(fm);
      await Promise.all([refreshBalance(fm), getPurposeOfTransfer(fm)]);
      return;
    }
    if (get(fm, 'INPUT_DEBIT_ACC_NO')) await Promise.all([refreshBalance(fm), debitChosen(fm)]);
  }

  // What the payment costs is read before it is signed, where the form has a place for it.
  const hasCharges = (fm: FormManager): boolean => Boolean(fm.findField('FORM_TXN_CHARGES'));
  const askCharges: Step = (fm) =>
    hasCharges(fm) ? getTxnChargesDtls('PMNT_TRNFR', codes.product, codes.subProduct, codes.function, fm) : undefined;
  const showCharges = (fm: FormManager): void => {
    if (!hasCharges(fm)) return;
    if (isViewMode(fm)) handleTransactionCharges(fm);
    else change(fm, { hide: ['FORM_TXN_CHARGES'] });
  };

  const acceptTerms = (fm: FormManager, accepted: unknown) =>
    accepted ? change(fm, { unmark: [binding().code === 'jqm' ? 'TI_DISC' : 'TERMS_N_COND'] }) : undefined;

  const cleared: Patch = {
    set: { SI_OPTION: off, EXEC_FREQ: 'Select', DEB_AMT_RADIO: 'DEBAMT', AMOUNT_TYPE: 'D', ...(payees && { payee_type: payees[1] }) },
    hide: [...SI_FIELDS, 'FREQ_UNIT', 'DEFAULT_RATE_CONV'],
    show: [limitBox],
  };

  const debitLookup = lookup(ACCOUNT, {
    params: (fm) => ({
      ...plain,
      BALANCE_REQUIRED: true,
      sort: true,
      ...(currency && payeeCountry(fm) && { INPUT_BENE_COUNTRY: payeeCountry(fm) }),
    }),
    fill: paying,
    owns: [...balances, 'INPUT_AVAL_CREDIT', 'USED_PAY_LIMIT', 'AVAIL_PAY_LIMIT', 'DEBIT_CURR'],
  });
  return {
    lookupParams: plain,
    refreshBalance,
    // Whoever signs reads when the payment leaves.
    shown: { CUT_OFF_TIME: (fm) => get(fm, 'CUT_OFF_TIME') && !isOn(fm, 'SI_OPTION'), ...shares, ...named.shown, ...booked.shown },
    // Which days there are depends on the account.
    enabled: { ...repetition.enabled, ...booked.enabled, ...Object.fromEntries(dates.map((field) => [field, (fm) => get(fm, ACCOUNT)])) },
    sent: { ...(payees && payeeSent(payees[0], options.payeeBic)), ...named.sent, ...booked.sent },
    on: join(
      firstValues(codes, (fm) => ({ ...options.asks, ...openedAccount(fm) })),
      openDays,
      repetition.on,
      debitLookup,
      named.on,
      withinDayLimit,
      {
        vyrpreinitialize: { form: prepare },
        vyrpostmodelload: { form: [takeOpened(ACCOUNT, paying), loaded, completed] },
        vyrafterinitialized: { form: [getTtypeDescription, followCurrency, drawn, showCharges] },
        vyrafterselect: { [ACCOUNT]: [hostAccepts, debitChosen] },
        vyrchange: {
          SI_OPTION: [noDealRepeated, valueDate],
          INPUT_VALUE_DATE: valueDate,
          payRef: checkDetails,
          CUST_REF: checkCustomerReference(references),
          TI_DISC: acceptTerms,
        },
        vyrclick: {
          TI_DISC_ONE: (fm) =>
            launchTermsAndConditions(codes.product, codes.subProduct, codes.function, get(fm, 'INPUT_DEBIT_COUNTRY_COD')),
        },
      },
      booked.on,
      extras(codes),
    ),
    buttons: {
      [container]: {
        SUBMIT: [schedule, otherAccount, amountsAboveZero, cutOff, askCharges, dropUnused, send],
        SAVE_AS_DRAFT: [...unsaved, currency ? schedule : asSchedule, needs('DEBIT_ACC_DRAFT_ERROR', ACCOUNT), otherAccount, send],
        SAVE_TEMP: [
          ...unsaved,
          ...(payees ? [payeeType(...payees)] : []),
          needs('DEBIT_ACC_TEMP_ERROR', ACCOUNT),
          otherAccount,
          noSchedule('LBL_TEMP_NOT_POSSIBLE'),
          templateForm,
        ],
        READY_BATCH: [forBatch, noSchedule('LBL_BATCH_NOT_POSSIBLE'), otherAccount, amountsAboveZero, cutOff, send],
        CLEAR: [clear(cleared, ...question), today],
        DELETE: [(_fm, button) => templateDelete(button)],
      },
    },
  };
}

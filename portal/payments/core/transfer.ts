// What all transfer forms share. The few values in which they differ are arguments.
import { takeOpened } from '../../shell/account';
import { codeParams } from '../../shell/ask';
import { change, join, type Buttons, type Row, type Rules, type Sent, type Steps } from '../../shell/form';
import { firstValues, isKept, opened } from '../../shell/saved';
import { drop, needs, send } from '../../shell/steps';
import { ACCOUNT, getPurposeOfTransfer } from './account';
import { askCharges } from './amounts/charges';
import { paymentCurrency } from './amounts/currency';
import { followCurrency, withinDayLimit } from './amounts/limits';
import { showRate } from './amounts/rate';
import { sideSent, typedSide } from './amounts/two-amounts';
import { amountsStand } from './amounts/typed-in';
import { amountsAboveZero, checkCustomerReference, checkPaymentDetails, cutOff, forBatch, otherAccount, type References } from './checks';
import { standingInstruction } from './codes';
import { noDealRepeated } from './deal/booked-rate';
import { contracts, dropUnused } from './deal/contracts';
import { convertAgain, initializeDealFields } from './deal/deal';
import { askDayLimits, debitLookup, debitRules, paying, type DebitRules } from './debit';
import { extras, shares } from './extras';
import { AMOUNTS, get, isOn, isViewMode } from '../../shell/fields';
import { payeeType } from './payee/beneficiary';
import { BIC_OF_PAYEE, onlyTyped, payeeSent } from './payee/sent';
import { asSchedule, clearPayment, noSchedule, schedule, scheduleRules, SI_FIELDS } from './schedule/rules';
import { openDays } from './schedule/value-date';
import { templateForm } from './templates/form';
import { templateDelete } from './templates/stored';
import { whileSo, type States } from '../../shell/shown';
import type { ItemSettings } from '../../../framework/forms/items';
import type { FormManager } from '../../../framework/forms/manager';
import type { TransactionForm } from '../../shell/transactions';

export const dates = ['INPUT_VALUE_DATE', 'SI_FIRST_PAY_DATE', 'SI_LAST_PAY_DATE'];

/** The account from whose row the form was opened, as the bank is asked about it. */
export const openedAccount = (fm: FormManager): Row | false => {
  const kind = get(fm, 'exdata');
  return /_PREDATA$|^WIRE/.test(kind) && { PREDATA_MODE: kind, INPUT_DEBIT_ACC_NO: opened(fm).OD_PORTAL_ACC_NO };
};

export interface Transfer {
  form: TransactionForm;
  /** What the bank's first values depend on, besides the account. */
  asks?: Row;
  /** Value of SI_OPTION for a single payment. */
  off: string;
  /** The field that holds the currency of the payment, in forms that have one. */
  currency?: string;
  /** The line with the daily limit. */
  limitBox: string;
  /** A standing instruction may end on the day that it begins. */
  allowsSameDay?: boolean;
  /** A standing instruction can't skip months or weeks. */
  isEveryPeriod?: boolean;
  /** What the payment details, which the beneficiary reads, may look like. */
  references: References;
  /** For payments to somebody else, the values of `payee_type` for a typed and for a registered payee, and any further ones. */
  payees?: readonly [typed: string, registered: string, ...others: string[]];
  /** The field for the BIC of the payee's bank, where the usual one is that of the bank in between. */
  payeeBic?: string;
  /** Where the bank's reply has the available balance. */
  balanceField?: string;
  /** What this form's fields have otherwise than the bank describes them. */
  settings?(): Record<string, ItemSettings>;
  /** Shows the fields that this payment needs. It must not change values: the payment may only be read. */
  show?(fm: FormManager): void;
  /** The question before the form is emptied, if it isn't the usual one. */
  question?: readonly [message: string, title: string];
}

interface TransferPattern {
  shown: States;
  enabled: States;
  on: Rules;
  sent: Sent;
  buttons: Buttons;
  /** The codes with which the form's own lookups are loaded. */
  lookupParams: Row;
  refreshBalance: DebitRules['refreshBalance'];
}

function buttonsOf({ form: { codes }, off, currency, limitBox, payees, question }: Transfer): Record<string, Steps> {
  // These values are only for reading.
  const unsaved = currency ? [drop('EXCHNG_RATE_DTLS', 'INPUT_AVAIL_CREDIT', 'INPUT_AVAILABLE_BAL')] : [];
  const defaults = { EXEC_FREQ: 'Select', DEB_AMT_RADIO: 'DEBAMT', AMOUNT_TYPE: 'D' };
  return {
    SUBMIT: [schedule, otherAccount, amountsAboveZero, cutOff, askCharges(codes), dropUnused, send],
    SAVE_AS_DRAFT: [...unsaved, currency ? schedule : asSchedule, needs('DEBIT_ACC_DRAFT_ERROR', ACCOUNT), otherAccount, send],
    SAVE_TEMP: [
      ...unsaved,
      ...(payees ? [payeeType(...payees)] : []),
      needs('DEBIT_ACC_TEMP_ERROR', ACCOUNT),
      otherAccount,
      noSchedule('LBL_TEMP_NOT_POSSIBLE'),
      templateForm,
    ],
    READY_BATCH: [forBatch, noSchedule('LBL_BATCH_NOT_POSSIBLE'), otherAccount, amountsAboveZero, cutOff, askCharges(codes), send],
    CLEAR: [
      clearPayment(
        {
          set: { SI_OPTION: off, ...defaults, ...(payees && { payee_type: payees[1] }) },
          hide: [...SI_FIELDS, 'FREQ_UNIT', 'DEFAULT_RATE_CONV'],
          show: [limitBox],
        },
        ...(question ?? []),
      ),
    ],
    DELETE: [(_fm, button) => templateDelete(button)],
  };
}

export function transfer(options: Transfer): TransferPattern {
  const { form, currency, references, payees } = options;
  const { codes, container } = form;
  const named = currency ? paymentCurrency(currency) : { shown: {}, sent: {}, on: {} };
  const booked = currency ? contracts(currency) : { shown: {}, enabled: {}, sent: {}, on: {} };
  const repetition = scheduleRules(options);
  const debit = debitRules(options);

  function prepare(fm: FormManager): Row {
    Object.assign(fm.model.md, {
      ...(!currency && { PAYMENT_MODE: codes.subProduct }),
      ...(payees && { payee_type: get(fm, 'payee_type') || payees[1] }),
    });
    return initializeDealFields(fm, options.settings?.() ?? {});
  }
  function show(fm: FormManager): void {
    repetition.show(fm);
    options.show?.(fm);
  }
  function loaded(fm: FormManager, reply: Row = {}): void {
    show(fm);
    // All regular payments have the same code, which names no form. When a single
    // payment is made from one, it needs its form's own code to open again.
    if (get(fm, 'PAYMENT_MODE') === standingInstruction.subProdCode) fm.model.setValue('PAYMENT_MODE', codes.subProduct);
    if (get(fm, 'CLONE_PAY') !== 'YES') return;
    // If CLONE_PAY stayed in a draft or a template, opening that would empty its amounts again.
    delete fm.model.md.CLONE_PAY;
    change(fm, {
      set: { INPUT_DEBIT_AMOUNT: '0', INPUT_CREDIT_AMOUNT: '0', INPUT_VALUE_DATE: reply.CURRENT_BUSINESS_DATE },
      unmark: [...AMOUNTS, 'INPUT_VALUE_DATE'],
    });
  }
  async function drawn(fm: FormManager): Promise<void> {
    // The bank got all payees in the fields for typed ones. If it keeps them only there, nobody would read whom a payment is for.
    if (!payees || get(fm, 'payee_type') === payees[1]) change(fm, { set: onlyTyped(fm.getModelData(), options.payeeBic ?? BIC_OF_PAYEE) });
    if (!isKept(fm)) return;
    show(fm);
    // The rate may have changed since the summary, which may have been refused for that.
    const rate = isViewMode(fm) ? showRate : convertAgain;
    await Promise.all([rate(fm), getPurposeOfTransfer(fm), !isViewMode(fm) && askDayLimits(fm)]);
  }

  return {
    lookupParams: codeParams(codes),
    refreshBalance: debit.refreshBalance,
    // Shown in the summary, too: whoever signs sees when the payment leaves.
    shown: { CUT_OFF_TIME: (fm) => get(fm, 'CUT_OFF_TIME') && !isOn(fm, 'SI_OPTION'), ...shares, ...named.shown, ...booked.shown },
    // The possible days depend on the account.
    enabled: { ...repetition.enabled, ...booked.enabled, ...whileSo((fm) => get(fm, ACCOUNT), ...dates) },
    sent: { ...sideSent, ...(payees && payeeSent(payees[0], options.payeeBic)), ...named.sent, ...booked.sent },
    on: join(
      firstValues(codes, (fm) => ({ ...options.asks, ...openedAccount(fm) })),
      typedSide,
      openDays,
      repetition.on,
      debitLookup(options),
      named.on,
      withinDayLimit,
      {
        vyrpreinitialize: { form: prepare },
        vyrpostmodelload: { form: [takeOpened(ACCOUNT, paying(options)), loaded] },
        vyrafterinitialized: { form: [followCurrency, drawn] },
        vyrchange: {
          SI_OPTION: [noDealRepeated, askDayLimits],
          INPUT_VALUE_DATE: askDayLimits,
          payRef: checkPaymentDetails(references),
          CUST_REF: checkCustomerReference(references),
        },
      },
      amountsStand,
      debit.on,
      booked.on,
      extras(codes),
    ),
    buttons: { [container]: buttonsOf(options) },
  };
}

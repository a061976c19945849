// What every transfer form does: rules and steps made from the few values in which the forms differ.
import { binding } from '../../../framework/core/binding';
import { vTypeRegistry } from '../../../framework/forms/field-sync';
import { VYRFORMCONTAINERUTIL } from '../../../framework/forms/transaction-utility';
import { ask, codeParams, confirmed, type Codes } from '../../shell/ask';
import { change, join, lookup, type Buttons, type Fill, type Patch, type Row, type Rules, type Step } from '../../shell/form';
import { savedRequest, takeSaved } from '../../shell/saved';
import { send } from '../../shell/steps';
import { formatAmount } from './amounts';
import {
  amountsAboveZero, callInitiateErrorWin, checkCustomerReference, checkPaymentDetails, cutOff, otherAccount,
} from './checks';
import { markNoRecords } from './choices';
import { checkValueDateExceedsExpiryDate, convertAgain, initializeDealFields } from './deal';
import { AMOUNTS, get, isOn, isViewMode } from './fields';
import { generateCutoffTimeMessages, getDailyPaymentsLimits } from './limits';
import { getExchgRate, showRate } from './rate';
import { noSchedule, schedule, scheduleRules } from './schedule-rules';
import { templateDelete } from './templates';
import { clearDebitLookUp } from './transaction-utility';
import { applyValueDate } from './value-date';
import type { FormManager } from '../../../framework/forms/manager';

/** Debit field <- field of an account's row. */
const debitAccount: Fill = {
  INPUT_DEBIT_ORG_ACC_NO: 'INPUT_ORG_ACC_NO', INPUT_DEBIT_ACC_NO: 'INPUT_DEBIT_ACC_NO', INPUT_DEBIT_ACC_NAME: 'ACCO_NAME',
  INPUT_DEBIT_ACC_TYPE: 'ACC_TYPE', ACC_TYPE_DESC: 'ACC_TYPE_DESC', deb_alias_name: 'ALIAS_NAME', DEBIT_CUST_NAME: 'DEBIT_CUST_NAME',
  INPUT_DEBIT_CURRENCY: 'INPUT_DEBIT_CURRENCY', INPUT_DEBIT_AMOUNT_CURR: 'INPUT_DEBIT_CURRENCY', INPUT_DEBIT_BRANCH: 'INPUT_DEBIT_BRANCH',
  INPUT_DEBIT_BANK: 'BANK_NAME', INPUT_DEBIT_COUNTRY: 'INPUT_DEBIT_COUNTRY', INPUT_DEBIT_COUNTRY_COD: 'COUNTRY_CODE',
  REQ_COUNTRY_CODE: 'COUNTRY_CODE', UNIT_ID: 'UNIT_ID', CIF_NO: 'CIF_NO', STATUS_AS_OF: 'STATUS_AS_OF',
  INPUT_AVAILABLE_BAL: ({ INPUT_AVAILABLE_BAL, INPUT_DEBIT_CURRENCY }) => formatAmount(INPUT_AVAILABLE_BAL, INPUT_DEBIT_CURRENCY),
};
const balances = ['INPUT_AVAILABLE_BAL', 'INPUT_FROZEN_AMT', 'INPUT_OVERDRAFT_LIMIT', 'UNCOLLECT_BAL'] as const;

const opened = ({ additionalConfig }: FormManager): Row => (typeof additionalConfig === 'object' && additionalConfig) || {};
export const isPreconfirm = (fm: FormManager): boolean => VYRFORMCONTAINERUTIL.isPreconfirmEnabled(fm.additionalConfig);
/** On its way to the confirmation or back: its values stay as they were typed. */
const isKept = (fm: FormManager): boolean => isPreconfirm(fm) || opened(fm).BACK_CONFIRM === 'Y';

/** Empties the form, once the user has agreed. It then has its defaults again, and leaves on the bank's next day. */
export const clearForm = (defaults: Patch): Step => async (fm) => {
  if (!(await confirmed('ERR_MSG_CLEAR', 'LBL_MESSAGE'))) return;
  fm.reset();
  change(fm, defaults);
  change(fm, { set: { INPUT_VALUE_DATE: get(fm, 'CURRENT_BUSINESS_DATE') } });
};

interface BalanceReply {
  response?: { value?: { ALL_RECORDS?: Row[] } };
}

export interface Transfer {
  codes: Codes;
  container: string;
  /** Value of SI_OPTION for a single payment. */
  off: string;
  /** The line with the daily limit. */
  limitBox: string;
  /** Ends the name of the preference with the longest payment details. */
  detailsLimit: string;
  /** Where the bank's reply has the available balance. */
  balanceField?: string;
  /** Takes an account out that the host doesn't pay from. */
  clearDebit?(fm: FormManager): void;
  /** Gives the form the fields that its payment needs. It changes no value of a payment that is only shown. */
  show?(fm: FormManager): void;
}

export interface TransferPattern {
  on: Rules;
  buttons: Buttons;
  /** What the form's own lookups are asked with. */
  lookupParams: Row;
  /** Asks the bank for the balances of the debit account, for `askedBy`. */
  refreshBalance(fm: FormManager, askedBy?: string): Promise<void>;
}

export function transfer(options: Transfer): TransferPattern {
  const { codes, container, off, limitBox, detailsLimit, balanceField = 'INPUT_AVAILABLE_BAL', clearDebit = clearDebitLookUp } = options;
  const checkDetails = checkPaymentDetails(detailsLimit);
  const plain = codeParams(codes);
  const repetition = scheduleRules({ off, limitBox });

  function prepare(fm: FormManager): Row {
    vTypeRegistry.setVtype('specialChar', /[A-Za-z0-9 ]/, /[^_.]/, 'In-valid Director Name.');
    vTypeRegistry.setVtype('dealNo', /[0-9,]/, /[0-9,]/, 'Please enter the valid Deal Reference Number');
    // What else asks the bank about this payment reads its codes there.
    Object.assign(fm.model.md, plain, {
      PAGE_CODE_TYPE: codes.page, PAYMENT_MODE: codes.subProduct, AMOUNT_TYPE: get(fm, 'AMOUNT_TYPE') || 'D',
    });
    return initializeDealFields(fm, {});
  }

  function load(fm: FormManager): Row | false {
    if (isKept(fm)) return false;
    const mode = get(fm, 'exdata');
    return savedRequest(fm) ?? {
      ...plain, INPUT_ACTION: 'INIT_ACTION', INPUT_LANGUAGE_ID: 'en_US', PAGE_CODE_TYPE: codes.page,
      ...(mode.endsWith('_PREDATA') && { PREDATA_MODE: mode, INPUT_DEBIT_ACC_NO: opened(fm).OD_PORTAL_ACC_NO }),
    };
  }

  function show(fm: FormManager): void {
    repetition.show(fm);
    options.show?.(fm);
  }

  function loaded(fm: FormManager, reply: Row = {}): false | void {
    if (takeSaved(fm, reply) === false) return false;
    if (!reply.DETAIL && reply.CURRENT_BUSINESS_DATE) fm.model.applyModelData({ ...reply, success: undefined }, true);
    show(fm);
    if (get(fm, 'CLONE_PAY') !== 'YES') return;
    change(fm, {
      set: { INPUT_DEBIT_AMOUNT: '0', INPUT_CREDIT_AMOUNT: '0', INPUT_VALUE_DATE: reply.CURRENT_BUSINESS_DATE },
      unmark: [...AMOUNTS, 'INPUT_VALUE_DATE'], enable: ['BENE_ACC_NO'],
    });
  }

  async function drawn(fm: FormManager): Promise<void> {
    if (!isKept(fm)) return;
    show(fm);
    await Promise.all([showRate(fm), !isViewMode(fm) && valueDate(fm)]);
  }

  /** The day's limit and cut-off count for single payments. */
  async function valueDate(fm: FormManager): Promise<void> {
    if (isOn(fm, 'SI_OPTION') || !get(fm, 'REQ_COUNTRY_CODE') || !get(fm, 'INPUT_VALUE_DATE')) return;
    await Promise.all([
      getDailyPaymentsLimits(fm), generateCutoffTimeMessages(fm), isOn(fm, 'DEAL_FLAG') && checkValueDateExceedsExpiryDate(fm),
    ]);
  }

  function hostAccepts(fm: FormManager, { RES_STATUS: status }: Row): false | void {
    if (!status || status === 'SUCCESS') return;
    void callInitiateErrorWin(status, fm, clearDebit);
    return false;
  }

  /** A new debit account has its own days, limits and rates, and its own length of payment details. */
  async function debitChosen(fm: FormManager): Promise<void> {
    const date = get(fm, 'INPUT_VALUE_DATE') || get(fm, 'CURRENT_BUSINESS_DATE');
    change(fm, { set: { INPUT_VALUE_DATE: date }, enable: ['INPUT_VALUE_DATE', 'SI_FIRST_PAY_DATE', 'SI_LAST_PAY_DATE'] });
    if (!isOn(fm, 'SI_OPTION')) await applyValueDate(fm, codes.product, codes.subProduct, codes.function);
    if (get(fm, 'payRef')) checkDetails(fm, get(fm, 'payRef'));
    await Promise.all([valueDate(fm), convertAgain(fm)]);
  }

  async function refreshBalance(fm: FormManager, askedBy = 'INPUT_DEBIT_ORG_ACC_NO'): Promise<void> {
    const account = get(fm, 'INPUT_DEBIT_ACC_NO');
    if (!account) return;
    const { response } = await ask<BalanceReply>(codes, 'GET_ACC_BALANCE', { INPUT_DEBIT_ACC_NO: account });
    // Another account has been chosen meanwhile, and brought its own balances.
    if (get(fm, 'INPUT_DEBIT_ACC_NO') !== account) return;
    const row = response?.value?.ALL_RECORDS?.[0];
    if (!row) return markNoRecords(fm, askedBy);
    const found = { ...row, INPUT_AVAILABLE_BAL: row[balanceField] };
    const shown = balances.map((field) => [field, formatAmount(found[field as keyof typeof found], get(fm, 'INPUT_DEBIT_CURRENCY'))]);
    change(fm, { set: Object.fromEntries(shown) });
  }

  /** A payment that comes with its account needs what choosing the account would have brought. */
  async function completed(fm: FormManager): Promise<void> {
    if (isViewMode(fm)) {
      getExchgRate(fm);
      return refreshBalance(fm);
    }
    if (get(fm, 'INPUT_DEBIT_ACC_NO')) await Promise.all([refreshBalance(fm), debitChosen(fm)]);
  }

  const acceptTerms = (fm: FormManager, accepted: unknown) =>
    accepted ? change(fm, { unmark: [binding().code === 'jqm' ? 'TI_DISC' : 'TERMS_N_COND'] }) : undefined;

  const debitLookup = lookup('INPUT_DEBIT_ORG_ACC_NO', {
    params: () => ({ ...plain, BALANCE_REQUIRED: true, sort: true }), fill: debitAccount,
  });
  return {
    lookupParams: plain,
    refreshBalance,
    on: join(repetition.on, debitLookup, {
      vyrpreinitialize: { form: prepare },
      vyrpremodelload: { form: load },
      vyrpostmodelload: { form: [loaded, completed] },
      vyrafterinitialized: { form: drawn },
      vyrafterselect: { INPUT_DEBIT_ORG_ACC_NO: [hostAccepts, debitChosen] },
      vyrchange: {
        SI_OPTION: valueDate, INPUT_VALUE_DATE: valueDate, payRef: checkDetails, CUST_REF: checkCustomerReference, TI_DISC: acceptTerms,
      },
    }),
    buttons: {
      [container]: {
        SUBMIT: [schedule, otherAccount, amountsAboveZero, cutOff, send],
        READY_BATCH: [
          { set: { BATCH_MODE: 'yes' } }, noSchedule('LBL_BATCH_NOT_POSSIBLE'), otherAccount, amountsAboveZero, send,
        ],
        DELETE: [(_fm, button) => templateDelete(button)],
      },
    },
  };
}

// Drafts and manager's cheques: the bank debits an account and issues a paper, which the payee collects or gets by mail.
import { refuse } from '../shell/ask';
import { AMOUNTS, get, isViewMode, isZero } from '../shell/fields';
import { change, join, merge, type Patch, type Rule, type Rules, type Sent, type Step } from '../shell/form';
import { opened } from '../shell/saved';
import { drop, needs, send } from '../shell/steps';
import { clearPayment } from '../payments/core/schedule/rules';
import { bookedRate, crosses, hasDeal, noDeal } from '../payments/core/deal/booked-rate';
import { amountsAboveZero, cutOff, forBatch, otherAccount } from '../payments/core/checks';
import { getAdhocCountryList, showCutOff } from '../payments/core/amounts/currency';
import { limitFields } from '../payments/core/amounts/limits';
import { convertTyped, noRate, RateConversion } from '../payments/core/amounts/rate';
import { templateForm } from '../payments/core/templates/form';
import { transfer } from '../payments/core/transfer';
import { onlyChosenAmount, type Amount } from '../payments/core/amounts/two-amounts';
import { askedFor, isMail } from './delivery';
import type { FormManager } from '../../framework/forms/manager';
import type { Form } from '../shell/form';
import { handedOver } from './handed-over';
import { whileSo } from '../shell/shown';
import type { TransactionForm } from '../shell/transactions';

const [DEBIT, CREDIT] = AMOUNTS;
const ACCOUNT = 'INPUT_DEBIT_ORG_ACC_NO';

/** Empties the amounts and the rate: the user has to type others. */
export function amountsGone(fm: FormManager): void {
  noRate(fm);
  change(fm, { empty: [...AMOUNTS, 'RATE_CONV_11', 'RATE_CONV_12'], unmark: AMOUNTS });
}

/** The values that say which amount the user types: the two radios and the type. */
const typedAmount = (amount: Amount): Patch => ({
  set:
    amount === DEBIT
      ? { DEB_AMT_RADIO: 'IFT_DEBIT_AMOUNT', PYMNT_AMT_RADIO: '1', AMOUNT_TYPE: 'D' }
      : { DEB_AMT_RADIO: '1', PYMNT_AMT_RADIO: 'IFT_CREDIT_AMOUNT', AMOUNT_TYPE: 'C' },
});
const choice =
  (amount: Amount): Rule =>
  (fm, value) => {
    if (!String(value).startsWith('IFT_')) return;
    change(fm, typedAmount(amount));
    amountsGone(fm);
  };
/** If both currencies are the same, there is only the typed amount, and no rate. */
function fitAmounts(fm: FormManager): void {
  if (crosses(fm)) return;
  void convertTyped(fm);
  change(fm, { ...noDeal, ...typedAmount(DEBIT), set: { ...noDeal.set, ...typedAmount(DEBIT).set } });
}

/** Sets the currency that is paid out. Requests read it under different names. */
export function payOutIn(fm: FormManager, currency: string): void {
  change(fm, { set: { CREDIT_CURR: currency, BENE_CURRENCY: currency, INPUT_CREDIT_AMOUNT_CURR: currency } });
  amountsGone(fm);
  change(fm, noDeal);
  fitAmounts(fm);
}

interface Instrument {
  form: TransactionForm;
  /** The values of `payee_type` for a typed and for a registered payee. */
  payees: readonly [typed: string, registered: string];
  /** The field for the way of delivery: "AT_BRNCH" or "BY_MAIL". */
  delivery: keyof typeof askedFor;
  /** Further fields that are emptied with the paying account. */
  ofAccount?: readonly string[];
  /** The parameters for the list of accounts. */
  accountParams?: (fm: FormManager) => object;
  /** Called before an amount is converted; `false` stops that. */
  beforeAmount?: (fm: FormManager) => unknown;
  /** The payee's values under the names that the bank reads. */
  sent: Sent;
  /** A further step for saving a draft, which may be incomplete. */
  asDraft?: Step;
  on: Rules;
  shown: NonNullable<Form['shown']>;
}

export function instrument({
  form,
  payees,
  delivery,
  ofAccount = [],
  accountParams,
  beforeAmount,
  sent,
  asDraft = () => {},
  on,
  shown,
}: Instrument): Form {
  const shared = transfer({
    form,
    off: 'No',
    limitBox: 'DAILY_PAYMNT_LIMIT',
    references: { plain: true },
    payees,
    show: (fm) => (isViewMode(fm) ? undefined : change(fm, typedAmount(get(fm, 'AMOUNT_TYPE') === 'C' ? CREDIT : DEBIT))),
  });

  const isMailed = (fm: FormManager): boolean => isMail(get(fm, delivery));
  const amount =
    (typed: Amount): Rule =>
    (fm, value = '') => {
      if (!value) return;
      if (!get(fm, ACCOUNT)) {
        change(fm, { set: { INPUT_DEBIT_AMOUNT: '0' } });
        return void refuse('DEBIT_BENE_MAND_ERROR', 'LBL_MESSAGE');
      }
      if (beforeAmount?.(fm) === false) return;
      change(fm, { set: { AMOUNT_TYPE: typed === DEBIT ? 'D' : 'C' } });
      if (!isZero(value)) return RateConversion(fm, typed);
      change(fm, { set: { [typed === DEBIT ? CREDIT : DEBIT]: value } });
    };
  // The list of currencies may be either field.
  const otherCurrency: readonly Rule[] = [payOutIn, showCutOff(form.codes)];
  const cleared: Patch = {
    empty: ['CHARGES_TO', 'INPUT_VALUE_DATE', ...ofAccount],
    unmark: [ACCOUNT, 'INPUT_VALUE_DATE'],
    hide: limitFields,
  };

  return {
    formId: form.form,
    enabled: { ...shared.enabled, ...onlyChosenAmount },
    sent: {
      ...bookedRate.sent,
      ...sent,
      DEB_AMT_RADIO: (_radio, { AMOUNT_TYPE }) => (AMOUNT_TYPE === 'C' ? '1' : 'IFT_DEBIT_AMOUNT'),
      PYMNT_AMT_RADIO: (_radio, { AMOUNT_TYPE }) => (AMOUNT_TYPE === 'C' ? 'IFT_CREDIT_AMOUNT' : '1'),
    },
    shown: {
      ...shared.shown,
      DEB_AMT_RADIO: (fm) => crosses(fm) && !isViewMode(fm),
      PYMNT_AMT_RADIO: (fm) => crosses(fm) && !isViewMode(fm),
      INPUT_CREDIT_AMOUNT: crosses,
      CUT_OFF_STAT: (fm) => get(fm, 'CUT_OFF_STAT') && !isViewMode(fm),
      ...bookedRate.shown,
      DEAL_RATE: hasDeal,
      ...whileSo((fm) => !isMailed(fm), ...askedFor[delivery].atBranch),
      ...whileSo(isMailed, ...askedFor[delivery].byMail),
      ...shown,
    },
    on: merge(
      join(
        shared.on,
        bookedRate.on,
        {
          vyrpreinitialize: {
            form: (fm) =>
              void Object.assign(fm.model.md, {
                [delivery]: get(fm, delivery) || 'AT_BRNCH',
                INPUT_DEBIT_COUNTRY_COD: get(fm, 'INPUT_DEBIT_COUNTRY_COD') || opened(fm).COD_COUNTRY || '',
              }),
          },
          vyrpostmodelload: {
            form: (fm) => change(fm, { set: handedOver(fm.getModelData(), delivery === '_delMethod' ? 'placeForm' : 'form') }),
          },
          vyrclearlookup: { [ACCOUNT]: [cleared, getAdhocCountryList] },
          vyrafterselect: { [ACCOUNT]: fitAmounts },
          vyrchange: {
            DEB_AMT_RADIO: choice(DEBIT),
            PYMNT_AMT_RADIO: choice(CREDIT),
            [DEBIT]: amount(DEBIT),
            [CREDIT]: amount(CREDIT),
            INPUT_CREDIT_AMOUNT_CURR: otherCurrency,
            CREDIT_CURR: otherCurrency,
          },
        },
        on,
      ),
      { vyrbeforeload: { [ACCOUNT]: (fm) => ({ ...shared.lookupParams, BALANCE_REQUIRED: true, ...accountParams?.(fm) }) } },
    ),
    buttons: {
      [form.container]: {
        SUBMIT: [otherAccount, amountsAboveZero, cutOff, send],
        SAVE_AS_DRAFT: [drop('INPUT_AVAILABLE_BAL', 'INPUT_AVAL_CREDIT'), asDraft, needs('DEBIT_ACC_DRAFT_ERROR', ACCOUNT), send],
        SAVE_TEMP: [needs('DEBIT_ACC_TEMP_ERROR', ACCOUNT), otherAccount, templateForm],
        READY_BATCH: [forBatch, otherAccount, amountsAboveZero, send],
        CLEAR: [
          clearPayment(
            { empty: ofAccount, set: { payee_type: payees[1], [delivery]: 'AT_BRNCH' } },
            'ERR_CLEAR_WARN_MSG',
            'LBL_CONFIRMATION',
          ),
          typedAmount(DEBIT),
          noRate,
        ],
      },
    },
  };
}

// Drafts and manager's cheques: the bank takes money from an account and writes it out to somebody, who collects it or gets it by mail.
import { ifAnswered } from '../shell/answers';
import { refuse } from '../shell/ask';
import { change, join, merge, type Patch, type Rule, type Rules, type Step, type Steps } from '../shell/form';
import { opened } from '../shell/saved';
import { clear, drop, needs, send } from '../shell/steps';
import { amountsAboveZero, cutOff, otherAccount } from '../payments/core/checks';
import { getAdhocCountryList, getCcyCutOffTime } from '../payments/core/common-lookups';
import { validateDealReferenceNoAtHostSystem } from '../payments/core/deal';
import { AMOUNTS, get, isOn, isViewMode, isZero } from '../payments/core/fields';
import { limitFields } from '../payments/core/limits';
import { convertTyped, currenciesOf, RateConversion } from '../payments/core/rate';
import { templateForm } from '../payments/core/template-form';
import { today, transfer } from '../payments/core/transfer';
import { noRate, type Amount } from '../payments/core/two-amounts';
import type { FormManager } from '../../framework/forms/manager';
import type { Form } from '../shell/form';
import type { TransactionForm } from '../shell/transactions';

const [DEBIT, CREDIT] = AMOUNTS;
const ACCOUNT = 'INPUT_DEBIT_ORG_ACC_NO';

/** Other amounts are to be typed, and no rate holds any more. */
export const resetRateCoversion = (fm: FormManager): void => change(fm, { ...noRate, empty: [...AMOUNTS, 'RATE_CONV_11', 'RATE_CONV_12'], unmark: AMOUNTS });

const crosses = (fm: FormManager): boolean => {
  const [debit, credit] = currenciesOf(fm);
  return debit !== '' && credit !== '' && debit !== credit;
};
const hasDeal = (fm: FormManager): boolean => crosses(fm) && isOn(fm, 'DEAL_FLAG');
const noDeal: Patch = { set: { DEAL_FLAG: 'N' }, reset: ['DEAL_RATE', 'DEAL_REF_NO'] };

/** The user types one amount, and the radio of the other goes out. */
const typedAmount = (amount: Amount): Patch => ({
  enable: [amount], disable: [amount === DEBIT ? CREDIT : DEBIT],
  set: amount === DEBIT
    ? { DEB_AMT_RADIO: 'IFT_DEBIT_AMOUNT', PYMNT_AMT_RADIO: '1', AMOUNT_TYPE: 'D' }
    : { DEB_AMT_RADIO: '1', PYMNT_AMT_RADIO: 'IFT_CREDIT_AMOUNT', AMOUNT_TYPE: 'C' },
});
const choice = (amount: Amount): Rule => (fm, value) => {
  if (!String(value).startsWith('IFT_')) return;
  change(fm, typedAmount(amount));
  resetRateCoversion(fm);
};
/** In one currency there is one amount, and no rate to book. */
function fitAmounts(fm: FormManager): void {
  if (!crosses(fm)) change(fm, { ...noDeal, ...typedAmount(DEBIT), set: { ...noDeal.set, ...typedAmount(DEBIT).set } });
}

/** The currency that is paid out. The questions to the bank read it under different names. */
export function payOutIn(fm: FormManager, currency: string): void {
  change(fm, { set: { CREDIT_CURR: currency, BENE_CURRENCY: currency, INPUT_CREDIT_AMOUNT_CURR: currency } });
  resetRateCoversion(fm);
  change(fm, noDeal);
  fitAmounts(fm);
}

const debitFields = [
  ACCOUNT, 'INPUT_DEBIT_ACC_NO', 'INPUT_DEBIT_CURRENCY', 'INPUT_DEBIT_AMOUNT_CURR', 'INPUT_DEBIT_ACC_NAME', 'ACC_TYPE_DESC', 'ACC_TYPE',
  'INPUT_DEBIT_ACC_TYPE', 'INPUT_DEBIT_BANK', 'INPUT_AVAL_CREDIT', 'INPUT_DEBIT_BRANCH', 'INPUT_AVAILABLE_BAL', 'INPUT_FROZEN_AMT',
  'INPUT_OVERDRAFT_LIMIT', 'CHARGES_TO', 'DEBIT_CURR', 'deb_alias_name', 'INPUT_DEBIT_COUNTRY', 'INPUT_DEBIT_COUNTRY_COD', 'COUNTRY_CODE',
  'REQ_COUNTRY_CODE', 'CIF_NO', 'UNIT_ID', 'USED_PAY_LIMIT', 'AVAIL_PAY_LIMIT', 'INPUT_VALUE_DATE',
];

interface Delivery {
  /** Says which way it goes: "AT_BRNCH" or "BY_MAIL". */
  field: string;
  /** What only one of the ways needs. */
  branch: readonly string[];
  mail: readonly string[];
}

interface Instrument {
  form: TransactionForm;
  /** Values of `payee_type`: typed in, or registered. */
  payees: readonly [typed: string, registered: string];
  delivery: Delivery;
  /** What else goes with the debit account. */
  ofAccount?: readonly string[];
  /** What the list of accounts is asked with. */
  accountParams?: (fm: FormManager) => object;
  /** Run before an amount is converted; `false` ends it. */
  beforeAmount?: (fm: FormManager) => unknown;
  /** Gives the payee the names under which the bank reads one. */
  asSent: Step;
  /** The same for what may still lack something. */
  asDraft?: Step;
  on: Rules;
  shown: NonNullable<Form['shown']>;
}

const isAtBranch = (fm: FormManager, field: string): boolean => get(fm, field) !== 'BY_MAIL';

export function instrument({ form, payees, delivery, ofAccount = [], accountParams, beforeAmount, asSent, asDraft = () => {}, on, shown }: Instrument): Form & { actions: Record<string, Steps> } {
  const { codes } = form;
  const shared = transfer({
    form, off: 'No', limitBox: 'DAILY_PAYMNT_LIMIT', references: { plain: true }, payees,
    show: (fm) => (isViewMode(fm) ? undefined : change(fm, typedAmount(get(fm, 'AMOUNT_TYPE') === 'C' ? CREDIT : DEBIT))),
  });

  const amount = (typed: Amount): Rule => (fm, value = '') => {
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
  const showCutOff = async (fm: FormManager): Promise<void> => {
    if (get(fm, 'BENE_CURRENCY') && get(fm, 'INPUT_VALUE_DATE')) await ifAnswered(getCcyCutOffTime(fm, codes.subProduct, codes.function));
  };
  const cleared: Patch = {
    empty: [...debitFields, ...ofAccount], unmark: [ACCOUNT, 'INPUT_VALUE_DATE'], hide: limitFields, disable: ['INPUT_VALUE_DATE'],
  };

  return {
    formId: form.form,
    sent: {
      DEB_AMT_RADIO: (_radio, { AMOUNT_TYPE }) => (AMOUNT_TYPE === 'C' ? '1' : 'IFT_DEBIT_AMOUNT'),
      PYMNT_AMT_RADIO: (_radio, { AMOUNT_TYPE }) => (AMOUNT_TYPE === 'C' ? 'IFT_CREDIT_AMOUNT' : '1'),
    },
    shown: {
      DEB_AMT_RADIO: (fm) => crosses(fm) && !isViewMode(fm), PYMNT_AMT_RADIO: (fm) => crosses(fm) && !isViewMode(fm), INPUT_CREDIT_AMOUNT: crosses,
      CUT_OFF_STAT: (fm) => get(fm, 'CUT_OFF_STAT') && !isViewMode(fm), DEAL_FLAG: crosses, DEAL_RATE: hasDeal, DEAL_REF_NO: hasDeal,
      FORM_BRANCH_DELIVERY: (fm) => isAtBranch(fm, delivery.field), FORM_MAIL_DELIVERY: (fm) => !isAtBranch(fm, delivery.field),
      ...shown,
    },
    on: merge(join(shared.on, {
      vyrpreinitialize: {
        form: (fm) => void Object.assign(fm.model.md, {
          [delivery.field]: get(fm, delivery.field) || 'AT_BRNCH',
          INPUT_DEBIT_COUNTRY_COD: get(fm, 'INPUT_DEBIT_COUNTRY_COD') || opened(fm).COD_COUNTRY || '',
        }),
      },
      vyrafterselect: { [ACCOUNT]: [(fm, { INPUT_DEBIT_CURRENCY }) => change(fm, { set: { DEBIT_CURR: INPUT_DEBIT_CURRENCY } }), fitAmounts] },
      vyrchange: {
        DEB_AMT_RADIO: choice(DEBIT), PYMNT_AMT_RADIO: choice(CREDIT), [DEBIT]: amount(DEBIT), [CREDIT]: amount(CREDIT),
        DEAL_FLAG: [(fm, flag) => change(fm, flag && flag !== 'N' ? { set: { DEAL_FLAG: 'Y' } } : noDeal), convertTyped],
        DEAL_REF_NO: validateDealReferenceNoAtHostSystem,
        [delivery.field]: { reset: [...delivery.branch, ...delivery.mail] },
        INPUT_CREDIT_AMOUNT_CURR: [payOutIn, showCutOff],
      },
    }, on), {
      vyrbeforeload: { [ACCOUNT]: (fm) => ({ ...shared.lookupParams, BALANCE_REQUIRED: true, ...accountParams?.(fm) }) },
      vyrclearlookup: { [ACCOUNT]: [cleared, getAdhocCountryList] },
    }),
    actions: {
      SUBMIT: [asSent, otherAccount, amountsAboveZero, cutOff, send],
      SAVE_AS_DRAFT: [drop('INPUT_AVAILABLE_BAL', 'INPUT_AVAL_CREDIT'), asSent, asDraft, needs('DEBIT_ACC_DRAFT_ERROR', ACCOUNT), send],
      SAVE_TEMP: [asSent, needs('DEBIT_ACC_TEMP_ERROR', ACCOUNT), otherAccount, templateForm],
      READY_BATCH: [{ set: { BATCH_MODE: 'yes' } }, asSent, otherAccount, amountsAboveZero, send],
      CLEAR: [
        clear({ empty: [...debitFields, ...ofAccount], set: { payee_type: payees[1], [delivery.field]: 'AT_BRNCH' } }, 'ERR_CLEAR_WARN_MSG', 'LBL_CONFIRMATION'),
        typedAmount(DEBIT), noRate, { enable: ['INPUT_VALUE_DATE'] }, today,
      ],
    },
  };
}

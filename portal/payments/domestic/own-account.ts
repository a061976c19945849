// A transfer between two accounts of the same customer, in one currency or across two.
import { askRows } from '../../shell/ask';
import { change, defineForm, join, lookup, merge, type Patch, type Rule } from '../../shell/form';
import { isPreconfirm } from '../../shell/saved';
import { drop, needs, send } from '../../shell/steps';
import { otherAccount } from '../core/checks';
import { accountKey, choices } from '../core/choices';
import { bookedRate, crosses, dropDeal } from '../core/deal/booked-rate';
import { convertTyped } from '../core/amounts/rate';
import { checkDealData, clearDealRateFields, convertAgain } from '../core/deal/deal';
import { AMOUNTS, get, isOn, isViewMode } from '../../shell/fields';
import { limitFields } from '../core/amounts/limits';
import { clearPayment, noSchedule, schedule, SI_FIELDS } from '../core/schedule/rules';
import { templateForm } from '../core/templates/form';
import { transfer } from '../core/transfer';
import { amountChosen, onlyChosenAmount, writtenAmounts } from '../core/amounts/two-amounts';
import { ownAccount } from '../forms';
import type { FormManager } from '../../../framework/forms/manager';

/** Between accounts in the same currency there is only the typed amount, and no rate. */
function fitAmounts(fm: FormManager): void {
  // Across currencies both amounts and the deal keep their meaning, so nothing is changed.
  if (crosses(fm)) return;
  // The order matters. The deal goes first, so that its rate can't take part in the conversion,
  // and the conversion starts while `AMOUNT_TYPE` still tells which amount was typed. Only then is
  // the choice set back to the debit amount. A typed credit of 108.50 USD thus survives when the
  // paying account becomes one in dollars.
  dropDeal(fm);
  void convertTyped(fm);
  change(fm, { set: { DEB_AMT_RADIO: 'DEBAMT', PYMNT_AMT_RADIO: '1', AMOUNT_TYPE: 'D' } });
}
/** The user can choose which amount to type. Where the payment is only read, only the chosen one shows. */
const showsChoice =
  (type: 'D' | 'C') =>
  (fm: FormManager): boolean =>
    crosses(fm) && (!isViewMode(fm) || get(fm, 'AMOUNT_TYPE') === type);

/**
 * Where a field has a rule both here and in this module, the order of spreading in `defineForm`
 * decides: `shared.shown` comes last and wins, whereas `onlyChosenAmount` comes after
 * `shared.enabled` and wins over it.
 */
const shared = transfer({
  form: ownAccount,
  off: 'No',
  limitBox: 'DAILY_PAYMNT_LIMIT_OWN',
  isEveryPeriod: true,
  references: { limit: '_A2S', plain: true },
  show: checkDealData,
});

/**
 * Used when the paying account is cleared and when the user switches to the other amount. Amounts,
 * rate and marks go together, since each of them was about the former values.
 */
const resetRate: Patch = {
  empty: ['RATE_CONV_11', 'RATE_CONV_12'],
  set: { INPUT_DEBIT_AMOUNT: ' ', INPUT_CREDIT_AMOUNT: ' ' },
  hide: ['RATE_CONV'],
  unmark: AMOUNTS,
};

/** Credit field <- field of an account's row. */
const creditFields = {
  BENE_ACC_NO: 'INPUT_ORG_ACC_NO',
  BENE_ACC_NAME: 'ACCO_NAME',
  BENE_ACC_TYPE_DESC: 'ACC_TYPE_DESC',
  BENE_BANK: 'BANK_NAME',
  BENE_BRANCH: 'INPUT_DEBIT_BRANCH',
  BENE_CURRENCY: 'INPUT_DEBIT_CURRENCY',
  INPUT_CREDIT_AMOUNT_CURR: 'INPUT_DEBIT_CURRENCY',
};
/**
 * The rows describe an account by names of the paying side, so `INPUT_DEBIT_CURRENCY` of the
 * chosen row becomes the currency of the credit: for an account in dollars, both `BENE_CURRENCY`
 * and `INPUT_CREDIT_AMOUNT_CURR` get USD. Clearing the payee also empties the amounts and the
 * deal's rate, which depended on that currency.
 */
const creditAccount = lookup('BENE_ACC_NO', {
  params: (fm) => ({
    ...shared.lookupParams,
    DEBIT_UNIT_ID: get(fm, 'UNIT_ID') || 'NA',
    INPUT_DEBIT_ACC_NO: get(fm, 'INPUT_DEBIT_ACC_NO'),
  }),
  fill: creditFields,
  owns: ['CREDIT_DESC', 'BENE_BANK_COUNTRY', 'INPUT_BENE_COUNTRY_COD'],
  clear: [{ empty: AMOUNTS }, clearDealRateFields],
});

/** The same choice as a list of all accounts that the customer has. */
const accountList = choices(
  { field: 'ACCO_NAME', key: accountKey('INPUT_ORG_ACC_NO'), text: ['INPUT_ORG_ACC_NO', 'ACCO_NAME', 'INPUT_DEBIT_CURRENCY'] },
  { ask: () => askRows(ownAccount.codes, 'GET_OWN_ACCOUNTS'), askedBy: 'INPUT_DEBIT_ORG_ACC_NO' },
);

/**
 * `fitAmounts` must run first: between accounts in one currency it drops the deal before
 * `convertAgain` looks at the amounts. Across currencies it does nothing, and only the conversion
 * is left.
 */
const creditChosen: Rule = [fitAmounts, convertAgain];

/** The lines with the account's own limits replace this one. */
const limitsKnown: Rule = (fm, date) =>
  date && get(fm, 'REQ_COUNTRY_CODE') ? change(fm, { hide: ['DAILY_PAYMNT_LIMIT_OWN'] }) : undefined;

/**
 * Runs after `resetRate`. The days and the lines about limits go with the account, and the marks
 * go too, because an emptied field shouldn't keep a message about its old value.
 */
const debitCleared: Patch = {
  empty: ['CUST_REF', 'INPUT_VALUE_DATE', 'SI_FIRST_PAY_DATE', 'SI_LAST_PAY_DATE', 'NEXT_BUSINESS_DATE'],
  hide: ['DAILY_PAYMNT_LIMIT', 'AVAIL_PAY_LIMIT', 'USED_PAY_LIMIT'],
  unmark: ['CUST_REF', 'INPUT_DEBIT_ORG_ACC_NO', 'INPUT_VALUE_DATE'],
};

/**
 * Returns to the same start as `fitAmounts`, with the debit amount as the typed one. The fields of
 * the schedule are hidden because `SI_OPTION` is "No" again.
 */
const clearing = [
  clearPayment({
    set: { SI_OPTION: 'No', EXEC_FREQ: 'Select', DEB_AMT_RADIO: 'DEBAMT', AMOUNT_TYPE: 'D' },
    hide: [...SI_FIELDS, 'DAILY_PAYMNT_LIMIT_OWN', 'OWN_RATE_CONV', ...limitFields, 'CUT_OFF_TIME'],
  }),
];

// The steps of a button depend on their order. A draft needs only the account to pay from and ends
// with `send`. A template also refuses a standing instruction and ends with `templateForm`;
// `CREDIT_DESC` is filled before that, so the template has it. Both drop the balances first, which
// therefore aren't kept with the payment.
defineForm({
  formId: ownAccount.form,
  sent: { ...shared.sent, ...bookedRate.sent },
  enabled: { ...shared.enabled, ...onlyChosenAmount },
  shown: {
    DEB_AMT_RADIO: showsChoice('D'),
    PYMNT_AMT_RADIO: showsChoice('C'),
    INPUT_CREDIT_AMOUNT: crosses,
    ...bookedRate.shown,
    ...shared.shown,
  },
  on: merge(
    join(shared.on, creditAccount, accountList, bookedRate.on, {
      vyrafterinitialized: { form: (fm) => (isPreconfirm(fm) && !isOn(fm, 'SI_OPTION') ? fm.setLabel('SI_OPTION_LBL', ' ') : undefined) },
      vyrafterselect: { INPUT_DEBIT_ORG_ACC_NO: fitAmounts, BENE_ACC_NO: creditChosen },
      vyrclearlookup: { BENE_ACC_NO: fitAmounts, INPUT_DEBIT_ORG_ACC_NO: [resetRate, debitCleared] },
      vyrchange: { INPUT_VALUE_DATE: limitsKnown },
    }),
    {
      vyrchange: {
        ...writtenAmounts,
        DEB_AMT_RADIO: [amountChosen('INPUT_DEBIT_AMOUNT'), resetRate],
        PYMNT_AMT_RADIO: [amountChosen('INPUT_CREDIT_AMOUNT'), resetRate],
      },
    },
  ),
  buttons: merge(shared.buttons, {
    [ownAccount.container]: {
      SAVE_AS_DRAFT: [
        drop('INPUT_AVAILABLE_BAL', 'INPUT_AVAL_CREDIT'),
        schedule,
        needs('DEBIT_ACC_DRAFT_ERROR', 'INPUT_DEBIT_ORG_ACC_NO'),
        otherAccount,
        send,
      ],
      SAVE_TEMP: [
        drop('INPUT_AVAILABLE_BAL', 'INPUT_AVAL_CREDIT'),
        (fm) => fm.model.setValue('CREDIT_DESC', get(fm, 'BENE_ACC_TYPE_DESC')),
        needs('LBL_DEBIT_ACC_TEMP_ERROR', 'INPUT_DEBIT_ACC_NO', 'INPUT_DEBIT_ORG_ACC_NO'),
        otherAccount,
        noSchedule('LBL_TEMP_NOT_POSSIBLE'),
        templateForm,
      ],
      CLEAR: clearing,
    },
  }),
});

// A payment by wire: within the country, or abroad and then perhaps through a bank in between.
import { text } from '../../shell/ask';
import { change, defineForm, join, lookup, merge, same, type Fill } from '../../shell/form';
import { drop, needs, send } from '../../shell/steps';
import { ACCOUNT } from '../core/account';
import { askSchedule } from '../core/schedule/asked';
import { bankBetween } from '../core/payee/bank-between';
import { dropDeal } from '../core/deal/booked-rate';
import { amountsAboveZero, forBatch, otherAccount } from '../core/checks';
import { clearDealRateFields, convertAgain } from '../core/deal/deal';
import { AMOUNTS, get } from '../../shell/fields';
import { noSchedule, schedule } from '../core/schedule/rules';
import { transfer } from '../core/transfer';
import { beneficiaryFields, currencyChange } from '../core/payee/beneficiary';
import { noRate } from '../core/amounts/rate';
import { oneOfTwoAmounts, onlyChosenAmount } from '../core/amounts/two-amounts';
import { wireAbroad, wireAtHome } from '../forms';
import type { ItemSettings } from '../../../framework/forms/items';
import type { FormManager } from '../../../framework/forms/manager';

const payee: Fill = {
  ...beneficiaryFields,
  ...same('ADDRESS_1', 'ADDRESS_2', 'ADDRESS_3'),
  // Each bank has its own number. If the beneficiary's record lacks it, the user types it.
  ABA_NUMBER: 'ABA_NUMBER',
};

/** The bank may describe the fields of wires as those of other payments, with another list of payees and without some that wires need. */
const settingsOf = (isAbroad: boolean): Record<string, ItemSettings> => {
  const all = (fields: readonly string[], settings: ItemSettings) => Object.fromEntries(fields.map((field) => [field, settings]));
  const needed = ['BENE_BRANCH_CITY', 'BENE_BANK_COUNTRY', 'BENE_BANK_BIC', 'ABA_NUMBER', 'ADDRESS_1', 'ADDRESS_2', 'ADDRESS_3'];
  const ofBankBetween = ['INTER_BANK_DETAILS', 'BANK_NAME', 'BENE_BNK_BRNH', 'BENE_COUNTRY', 'BENE_BANK_SWIFT_CODE'];
  return {
    BENE_ACC_NO: { widgetId: 'WGT_BENEDM_LKUP', plainLbl: text('LBL_ACCOUNT_IBAN_NUMBER') },
    ...all([...needed, 'CHARGES_TO', 'PAYMENT_TYPE', 'NOTES', ...(isAbroad ? ofBankBetween : [])], { hidden: false }),
    ...all(['BENE_ACC_TYPE_DESC', 'RATE_CONV1', 'RATE_CONV_12'], { hidden: true }),
    ...all(AMOUNTS, { integrallength: 29, decimallength: 3 }),
    CUST_REF: { allowSpaces: true },
    SI_NO_PAY: { minValue: 1 },
    [isAbroad ? 'DEBIT_COMBO_1' : 'DEBIT_COMBO']: { visibleInd: 'Y', hidden: false },
  };
};

/** The payee gets the whole amount if the paying account bears the charges, also after another account was chosen. */
const paidInFull = (fm: FormManager): void =>
  get(fm, 'CHARGES_TO') === 'Pay In Full' ? change(fm, { set: { CHARGE_ACC_NUMBER: get(fm, ACCOUNT) } }) : undefined;

const between = bankBetween({
  codes: wireAbroad.codes,
  params: (fm) => ({
    BENE_CURRENCY: get(fm, 'INPUT_CREDIT_AMOUNT_CURR'),
    BENE_SWIFT_CODE: get(fm, 'BENE_BANK_BIC'),
    BENE_DEF_BNK_NAME: '',
  }),
  fill: {
    BENE_BNK_BRNH: 'BENE_BNK_BRNH',
    BENE_COUNTRY: 'BENE_COUNTRY',
    BENE_BANK_SWIFT_CODE: 'BENE_BANK_SWIFT_CODE',
    BENE_BANK_SWIFT_CODE_INT: 'BENE_BANK_SWIFT_CODE',
  },
});

function wire({ isAbroad }: { isAbroad: boolean }): void {
  const form = isAbroad ? wireAbroad : wireAtHome;
  const { codes, container } = form;
  const shared = transfer({
    form,
    off: 'No',
    limitBox: 'DAILY_PAYMNT_LIMIT',
    references: {},
    payeeBic: 'SWIFT_CODE',
    allowsSameDay: true,
    isEveryPeriod: true,
    settings: () => settingsOf(isAbroad),
  });
  const payees = lookup('BENE_ACC_NO', {
    params: () => shared.lookupParams,
    fill: payee,
    clear: [{ empty: AMOUNTS }, clearDealRateFields, noRate],
  });
  defineForm({
    formId: form.form,
    sent: shared.sent,
    enabled: { ...shared.enabled, ...onlyChosenAmount },
    shown: { ...shared.shown, CHARGE_ACC_NUMBER: (fm) => get(fm, 'CHARGES_TO') === 'Pay In Full' },
    on: merge(
      join(shared.on, payees, oneOfTwoAmounts(), isAbroad ? between : {}, {
        vyrafterselect: { [ACCOUNT]: paidInFull, BENE_ACC_NO: [dropDeal, convertAgain] },
        vyrclearlookup: { [ACCOUNT]: paidInFull },
        vyrchange: { CHARGES_TO: paidInFull, INPUT_CREDIT_AMOUNT_CURR: currencyChange },
      }),
      { vyrchange: { SI_NO_PAY: askSchedule(codes, 'last') } },
    ),
    buttons: merge(shared.buttons, {
      [container]: {
        // There is no step for the cut-off time: the bank itself says when a wire leaves.
        SUBMIT: [schedule, otherAccount, amountsAboveZero, send],
        READY_BATCH: [forBatch, noSchedule('LBL_BATCH_NOT_POSSIBLE'), otherAccount, amountsAboveZero, send],
        SAVE_AS_DRAFT: [drop('INPUT_AVAILABLE_BAL'), schedule, needs('DEBIT_ACC_DRAFT_ERROR', ACCOUNT), otherAccount, send],
      },
    }),
  });
}
export const wireWithinCountry = (): void => wire({ isAbroad: false });
export const wireToOtherCountry = (): void => wire({ isAbroad: true });

// The newer payment forms are all alike: their rules and buttons are those of the common payment listener. A form joins its own.
import { takeOpened } from '../../shell/account';
import { join, type Buttons, type Rule, type Rules } from '../../shell/form';
import { firstValues } from '../../shell/saved';
import { chargesToChange } from './charges';
import { clearFormData, defaultPreInitConfig, saveFTAsBatchTxn, saveFTAsDraft, saveFTAsTemplate, submitPaymentFT } from './common-actions';
import {
  amtChange,
  amtRadioChange,
  beneAccAfterSelect,
  beneAccBeforeLoad,
  beneAccClearLookup,
  debitAccAfterSelect,
  debitAccBeforeLoad,
  debitAccClearLookup,
  debitFill,
  ofAccounts,
  paymentCcyChange,
} from './common-lookups';
import { fieldsName, showSchedule, siFieldChange } from './common-schedule';
import { AMOUNTS } from './fields';
import { openedAccount } from './transfer';
import type { FormManager } from '../../../framework/forms/manager';
import type { TransactionForm } from '../../shell/transactions';

/**
 * Gives each listed field its own rule that already knows the field's name, since shared rules
 * such as amtChange must be told which of the fields changed. Anything else the caller passes,
 * such as a new value, is dropped: for 'SI_OPTION' the rule runs siFieldChange(fm, 'SI_OPTION').
 */
const forEach = (fields: readonly string[], rule: (fm: FormManager, field: string) => unknown): Record<string, Rule> =>
  Object.fromEntries(fields.map((field) => [field, (fm: FormManager) => rule(fm, field)]));
/**
 * Both names are also the keys of `fills` in ofAccounts and must stay the same there.
 */
const [DEBIT, BENEFICIARY] = ['INPUT_DEBIT_ORG_ACC_NO', 'BENE_ACC_NO'];

/**
 * The rules are keyed by event and then by field. The two schedule dates get siFieldChange after a
 * selection, while SI_OPTION, SI_NO_PAY, EXEC_FREQ and FREQ_UNIT get it on a change; the filter on
 * DATE keeps the dates from being listed under both.
 */
export const commonPayment = ({ codes, container }: TransactionForm): { on: Rules; buttons: Buttons } => ({
  on: join(firstValues(codes, openedAccount), ofAccounts, {
    vyrpreinitialize: { form: defaultPreInitConfig },
    vyrpostmodelload: { form: takeOpened(DEBIT, debitFill) },
    vyrafterinitialized: { form: showSchedule },
    vyrbeforeload: { [DEBIT]: debitAccBeforeLoad, [BENEFICIARY]: beneAccBeforeLoad },
    vyrafterselect: {
      // Passes on just two arguments. A third one from the event would land in `dateField` and
      // replace its default.
      [DEBIT]: (fm, row) => debitAccAfterSelect(fm, row),
      // Here a third argument would be taken for `currencyField`.
      [BENEFICIARY]: (fm, row) => beneAccAfterSelect(fm, row),
      ...forEach(['SI_FIRST_PAY_DATE', 'SI_LAST_PAY_DATE'], siFieldChange),
    },
    vyrclearlookup: { [DEBIT]: (fm) => debitAccClearLookup(fm), [BENEFICIARY]: (fm) => beneAccClearLookup(fm) },
    vyrchange: {
      PAYMENT_CURRENCY: paymentCcyChange,
      CHARGES_TO: chargesToChange,
      ...forEach(AMOUNTS, amtChange),
      ...forEach(['DEB_AMT_RADIO', 'PYMNT_AMT_RADIO'], amtRadioChange),
      ...forEach(['SI_OPTION', ...fieldsName.filter((field) => !field.endsWith('DATE'))], siFieldChange),
    },
  }),
  buttons: {
    [container]: {
      SUBMIT: [(_fm, button) => submitPaymentFT(button)],
      SAVE_AS_DRAFT: [(_fm, button) => saveFTAsDraft(button)],
      TEMPLATE: [(_fm, button) => saveFTAsTemplate(button)],
      READY_BATCH: [(_fm, button) => saveFTAsBatchTxn(button)],
      CLEAR: [(_fm, button) => clearFormData(button)],
    },
  },
});

// The details of a deposit, and its transactions in a period that the user chooses.
import { depositMenu } from '../activity/summary';
import { defineForm, type Step } from '../shell/form';
import { opened } from '../shell/saved';
import { close } from '../shell/steps';
import { withinPeriod } from './period';
import './windows';

/** Does the same as the entry in the menu of the deposit's row. */
const begin =
  (action: string): Step =>
  (fm, button) => {
    const entry = depositMenu(opened(fm)).find(({ id }) => id === action);
    close(fm, button);
    return entry?.run?.(() => undefined);
  };
const actions = ['AMEND_SETTLEMENT_INSTRUCTIONS', 'INITIATE_REDEMPTION', 'INITIATE_CALL', 'INITIATE_TOPUP'];

for (const formId of ['FORM_DPACSVS_DETAIL', 'FORM_ISL_DPACSVS_DETAIL']) {
  defineForm({
    formId,
    numbers: ['INTEREST_RATE'],
    shown: { INS_CST: (fm) => fm.model.getValue('INS_CST') },
    on: {
      vyrpreinitialize: { form: () => ({ SYS_OPTION: { mode: 'edit' } }) },
      vyrbeforeload: {
        form: (fm, params) =>
          Object.assign(params, withinPeriod(fm, 'SYS_OPTION', 'TRANSACTION_DATE'), {
            DEPOSIT_ID: opened(fm).INPUT_DEBIT_ACC_NO,
            DEPOSIT_REFERENCE: fm.model.getValue('Deposit_Ref_No'),
          }),
      },
      vyrchange: { SYS_OPTION: (fm) => fm.reloadData() },
    },
    buttons: { [formId.replace('FORM', 'CON_FORM')]: Object.fromEntries(actions.map((action) => [action, [begin(action)]])) },
  });
}

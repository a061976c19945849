// A deposit and what has moved on it, in a period that the user chooses.
import { defineForm } from '../shell/form';
import { opened } from '../shell/saved';
import { withinPeriod } from './period';

const LIST = 'DEPOSIT_TXN_SUM';

for (const formId of ['FORM_DPACSVS_DETAIL', 'FORM_ISL_DPACSVS_DETAIL']) {
  defineForm({
    formId,
    on: {
      vyrpreinitialize: { form: () => ({ SYS_OPTION: { mode: 'edit' } }) },
      vyrbeforeload: {
        [LIST]: (fm, params) =>
          Object.assign(params, withinPeriod(fm, 'SYS_OPTION', 'TRANSACTION_DATE'), {
            DEPOSIT_ID: opened(fm).INPUT_DEBIT_ACC_NO,
            DEPOSIT_REFERENCE: fm.model.getValue('Deposit_Ref_No'),
          }),
      },
      vyrchange: { SYS_OPTION: (fm) => fm.reloadData(LIST) },
    },
  });
}

// A loan, what is left of it, and what has been paid.
import { defineForm } from '../shell/form';
import { get } from '../shell/fields';
import { opened } from '../shell/saved';
import { withinPeriod } from './period';

const LIST = 'LOAN_TXN_SUM';

for (const formId of ['FORM_LOANISS_DETAIL', 'FORM_LOANINQ_DETAIL']) {
  defineForm({
    formId,
    on: {
      vyrpreinitialize: {
        form(fm) {
          fm.model.md.FILTER_COMBO = 'Current Month';
          return { FILTER_COMBO: { mode: 'edit' } };
        },
      },
      vyrbeforeload: {
        [LIST]: (fm, params) =>
          Object.assign(params, withinPeriod(fm, 'FILTER_COMBO', 'res_Txn_Dt'), {
            LOAN_AC_NO_PORTAL: get(fm, 'RES_LEGACY_NO'),
            OD_PORTAL_ACC_ID: opened(fm).OD_PORTAL_ACC_ID || get(fm, 'OD_PORTAL_ACC_ID'),
          }),
      },
      vyrchange: { FILTER_COMBO: (fm) => fm.reloadData(LIST) },
    },
  });
}

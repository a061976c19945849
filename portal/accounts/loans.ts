// The details of a loan: what is left to pay, and its payments.
import { defineForm, type Rule } from '../shell/form';
import { get, isOn } from '../shell/fields';
import { opened } from '../shell/saved';
import { areTurned, betweenDays, withinPeriod, type Days } from './period';
import './windows';
import { whileSo } from '../shell/shown';
import type { FormManager } from '../../framework/forms/manager';

const LIST = 'LOAN_TXN_SUM';
const PERIOD = 'FILTER_COMBO';
/** The user can also type dates in place of a period. */
const [OWN, ...DAYS] = ['OWN_DATES', 'DATE1', 'DATE2'] as const satisfies [string, ...Days];

const hasOwnDays = (fm: FormManager): boolean => isOn(fm, OWN);
/**
 * Loads the payments again unless the user's own dates are in the wrong order. Dates are checked
 * only while they are in use, so old ones can't block a period.
 */
const reload: Rule = (fm) => void ((hasOwnDays(fm) && areTurned(fm, DAYS)) || fm.reloadData(LIST));

for (const formId of ['FORM_LOANISS_DETAIL', 'FORM_LOANINQ_DETAIL']) {
  defineForm({
    formId,
    numbers: ['RES_INT_RATE'],
    shown: { [PERIOD]: (fm) => !hasOwnDays(fm), ...whileSo(hasOwnDays, ...DAYS) },
    on: {
      vyrpreinitialize: {
        form(fm) {
          // The period is set before the form is built, so the first request already has it. The
          // filters need their own edit mode because loans open in view mode.
          fm.model.md[PERIOD] = 'Current Month';
          return Object.fromEntries([PERIOD, OWN, ...DAYS].map((field) => [field, { mode: 'edit' }]));
        },
      },
      vyrbeforeload: {
        // Either the dates or the period go into the request, not both. The account's ID comes
        // from the opened row, or else from the form's field.
        [LIST]: (fm, params) =>
          Object.assign(params, hasOwnDays(fm) ? betweenDays(fm, DAYS, 'res_Txn_Dt') : withinPeriod(fm, PERIOD, 'res_Txn_Dt'), {
            LOAN_AC_NO_PORTAL: get(fm, 'RES_LEGACY_NO'),
            OD_PORTAL_ACC_ID: opened(fm).OD_PORTAL_ACC_ID || get(fm, 'OD_PORTAL_ACC_ID'),
          }),
      },
      vyrchange: Object.fromEntries([PERIOD, OWN, ...DAYS].map((field) => [field, reload])),
    },
  });
}

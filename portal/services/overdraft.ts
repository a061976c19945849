// Asks the bank for another overdraft limit. The user reads the request once more before it goes out.
import { chosenAccount } from '../shell/account';
import { isViewMode } from '../shell/fields';
import { defineForm, join } from '../shell/form';
import { savedTransaction } from '../shell/saved';
import { clear, moveTo } from '../shell/steps';
import { overdraft } from '.';
import type { FormManager } from '../../framework/forms/manager';

const reading = 'CONT_OD_REQ_PRE';
const isEntered = (fm: FormManager): boolean => !isViewMode(fm);

defineForm({
  formId: overdraft.form,
  shown: { AVAIL_BALNCE: isEntered, COUNTRY_NAME: isEntered },
  on: join(savedTransaction, chosenAccount({
    shown: 'DEBIT_ACCOUNT_NO', number: 'ACCOUNT_NO', currency: 'CC', name: 'ACC_NAM', alias: 'ALIAS_NAM', type: 'ACC_TYP', available: 'AVAIL_BALNCE',
    branch: 'DEBIT_BRANCH', country: 'COUNTRY_NAME', countryCode: 'COUNTRY_CODE',
  }, { fill: { CUR_OD_LMT: ({ INPUT_OVERDRAFT_LIMIT = '' }) => INPUT_OVERDRAFT_LIMIT.split(' ')[0] } })),
  buttons: {
    [overdraft.container]: { SUBMIT: [moveTo(reading, 'view')], CLEAR: [clear({}, 'ERR_CLEAR_WARN_MSG', 'LBL_CONFIRMATION')] },
    [reading]: { BACK: [moveTo(overdraft.container)] },
  },
});

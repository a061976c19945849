// Asks the bank for another overdraft limit. The user confirms the request in a summary.
import { VYRREAUTHENTICATION } from '../../framework/forms/signing';
import { keepTransactionForm } from '../../framework/forms/transaction-form';
import { chosenAccount } from '../shell/account';
import { ifAnswered } from '../shell/answers';
import { ask } from '../shell/ask';
import { sendingRead, usualSummary } from '../shell/bars';
import { get, isEntered, isViewMode } from '../shell/fields';
import { defineForm, join, type Row, type Rule } from '../shell/form';
import { savedTransaction } from '../shell/saved';
import { clear, drop, moveTo } from '../shell/steps';
import { overdraft } from '.';
import { accountOfOverdraft } from './overdraft-account';
import type { FormManager } from '../../framework/forms/manager';

const reading = 'CONT_OD_REQ_PRE';
/** Whether this is the summary before sending. Approvers also only read the form, but have other buttons. */
const isAboutToBeSent = (fm: FormManager): boolean => isViewMode(fm) && get(fm, 'Mode_Obj').toLowerCase() !== 'view';

/** Adds a signature to the summary if the bank wants one there. Without an answer, a window asks for it after "Send". */
const signature: Rule = async (fm) => {
  if (!isAboutToBeSent(fm)) return;
  // After too many wrong passwords the request isn't at the bank, and the summary opens again.
  keepTransactionForm(fm, { buttonId: 'CONFIRM', containerId: reading, formObj: fm });
  // eslint-disable-next-line own/asks-only -- Nothing of the form goes along, so there is nothing to carry out.
  const reply = await ifAnswered(ask<Row>(overdraft.codes, 'OD_SAVE_TXN', { INPUT_LANGUAGE_ID: 'en_US', INPUT_MODE: 'REAUTH_ENABLED' }));
  if (reply?.OD_VALUE1 === 'N') VYRREAUTHENTICATION.addReauthForm(fm);
};

usualSummary(reading, overdraft.form, { BACK: {}, CONFIRM: sendingRead(reading, overdraft.codes) });
defineForm({
  formId: overdraft.form,
  shown: { AVAIL_BALNCE: isEntered, COUNTRY_NAME: isEntered },
  on: join(
    savedTransaction,
    { vyrpreinitialize: { form: signature } },
    chosenAccount(accountOfOverdraft, {
      fill: { CUR_OD_LMT: ({ INPUT_OVERDRAFT_LIMIT = '' }) => INPUT_OVERDRAFT_LIMIT.split(' ')[0] },
      amount: 'NEW_OD_LMT',
    }),
  ),
  buttons: {
    [overdraft.container]: { SUBMIT: [moveTo(reading, 'view')], CLEAR: [clear({}, 'ERR_CLEAR_WARN_MSG', 'LBL_CONFIRMATION')] },
    [reading]: { BACK: [drop('AUTH_TYPE', 'PARAM1', 'PARAM2'), moveTo(overdraft.container)] },
  },
});

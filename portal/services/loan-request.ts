// Asks the bank for a loan.
import { confirmed } from '../shell/ask';
import { change, defineForm, type Step } from '../shell/form';
import { savedTransaction } from '../shell/saved';
import { aboveZero, moveTo } from '../shell/steps';
import { sendingRead, usualSummary } from '../shell/bars';
import { loanRequest } from '.';

/**
 * Both button sets, the sending and the moves use this container id, so a change here reaches them
 * together.
 */
const reading = 'CONT_LOAN_REQ_PRE';
/** "Clear" keeps the company's name. */
const clear: Step = async (fm) =>
  (await confirmed('ERR_CLEAR_WARN_MSG'))
    ? change(fm, { reset: ['LN_LOAN_AMT_EXP', 'LN_LOAN_TYPE', 'LN_TENOR_B', 'LN_TENOR_E', 'LN_TURNOVER'] })
    : undefined;

// What belongs to CONFIRM is passed here; `buttons` below names only BACK for the summary.
usualSummary(reading, loanRequest.form, { BACK: {}, CONFIRM: sendingRead(reading, loanRequest.codes) });
// In SUBMIT the amount check stands before the move to the summary.
defineForm({
  formId: loanRequest.form,
  on: savedTransaction,
  buttons: {
    [loanRequest.container]: { SUBMIT: [aboveZero({ LN_LOAN_AMT_EXP: 'ERR_INVAL_CRDT_AMT' }), moveTo(reading, 'view')], CLEAR: [clear] },
    [reading]: { BACK: [moveTo(loanRequest.container)] },
  },
});

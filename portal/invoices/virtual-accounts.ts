// Virtual accounts: a seller gives each buyer a number of their own, to see who has paid. A buyer registers it once, then pays into it.
import { entriesOf } from '../../framework/core/lists';
import { ask } from '../shell/ask';
import { chosenAccount } from '../shell/account';
import { answerTo, ifAnswered } from '../shell/answers';
import { offer } from '../shell/choices';
import { get } from '../shell/fields';
import { change, defineForm, join, lookup, type Row, type Rule, type Step } from '../shell/form';
import { savedTransaction } from '../shell/saved';
import { clear, moveTo, send } from '../shell/steps';
import { sendingRead, usualSummary } from '../shell/bars';
import { payVirtual, registerVirtual } from '.';
import { amountLeaving } from '../payments/core/amounts/leaving';
import { refuse, say } from './say';
import { isMore } from './sums';

/**
 * Makes a step that stops the button at the first empty field, in the order in which `labels`
 * names them, so the user reads about one field at a time. Spaces alone count as empty. `refuse`
 * returns false, which stops the button; undefined lets the next step run.
 */
const first =
  (labels: Record<string, string>, words: (label: string) => string): Step =>
  (fm) => {
    const missing = Object.keys(labels).find((field) => !get(fm, field).trim());
    return missing ? refuse(words(say(labels[missing]))) : undefined;
  };

/**
 * Runs when the form is ready and again whenever the programme changes, so that the companies
 * offered belong to the chosen RELATIONSHIP_ID.
 */
const corporates: Rule = async (fm) => {
  const RELATIONSHIP_ID = get(fm, 'RELATIONSHIP_ID');
  // eslint-disable-next-line own/asks-only -- It only names the companies.
  const question = () => ask<{ CORPORATE_NAME?: Row[] }>(registerVirtual.codes, 'CREATE_INIT_ACTION', { RELATIONSHIP_ID });
  const reply = await ifAnswered(answerTo(fm, ['RELATIONSHIP_ID'], question));
  // Without an answer, the list stays as it is.
  if (!reply?.CORPORATE_NAME) return;
  // The form keeps CORPORATE_ID as the value, while the user reads name and ID: 'Cedar' with 'C1'
  // is shown as 'Cedar-C1'. An empty array passes the check above, so it does reach this call.
  offer(
    fm,
    'EIP_CORPORATE_NAME',
    entriesOf(reply.CORPORATE_NAME).map((row) => ({ ...row, LABEL: `${row.CORPORATE_NAME}-${row.CORPORATE_ID}` })),
    'CORPORATE_ID',
    'LABEL',
  );
};
const reading = 'CONT_EIP_REG_VIR_CONF';
usualSummary(reading, registerVirtual.form, { BACK: {}, CONFIRM: sendingRead(reading, registerVirtual.codes) });
// SUBMIT sends nothing here: after the check for empty fields it only moves to the page for
// reading, in view mode. Sending belongs to CONFIRM on that page, and BACK returns to the entries.
defineForm({
  formId: registerVirtual.form,
  on: join(savedTransaction, { vyrafterinitialized: { form: corporates }, vyrchange: { RELATIONSHIP_ID: corporates } }),
  buttons: {
    [registerVirtual.container]: {
      SUBMIT: [
        first(
          { VIRTUAL_ACNT_NO: 'LBL_VIR_ACC_NO', VR_NICK_NAME: 'LBL_NICK_NAME', AUTHENTICATION_NO: 'LBL_AUTH_NUM' },
          (label) => `${say('LBL_ENTER')} ${label} ${say('LBL_MANDATORY')}`,
        ),
        moveTo(reading, 'view'),
      ],
      CLEAR: [clear({ kept: ['EIP_CORPORATE_NAME'] })],
    },
    [reading]: { BACK: [moveTo(registerVirtual.container)] },
  },
});

/**
 * Works out what leaves the account, from the amount, its currency and the account's currency. It
 * therefore has to run after a change to any of the three, as the events below arrange.
 */
const leaves: Rule = (fm) => amountLeaving(fm, get(fm, 'PAYMENT_AMOUNT'), get(fm, 'PAYMENT_CURRENCY'), get(fm, 'CURRENCY'));
/**
 * Catches what the check for empty fields lets through: '0.00' is filled in but comes to 0/100,
 * and text that isn't a number counts as zero too. '1,250.00' becomes 125000/100 and passes.
 */
const isAboveZero: Step = (fm) => {
  if (isMore(get(fm, 'PAYMENT_AMOUNT'), '0')) return;
  // Marks the field itself instead of opening a dialog, so the user can correct the amount at
  // once.
  change(fm, { mark: { PAYMENT_AMOUNT: say('LBL_NOTHING_TO_PAY') }, focus: 'PAYMENT_AMOUNT' });
  return false;
};
// The order of the SUBMIT steps matters: empty fields are reported before the amount is judged,
// and the function code is written into the button before `send` runs with it. The chosen account
// fills number, name, type and currency together, so these can't come from different accounts.
defineForm({
  formId: payVirtual.form,
  on: join(
    savedTransaction,
    chosenAccount({
      shown: 'ACCOUNT_SELECTION',
      number: 'INPUT_DEBIT_ACC_NO',
      name: 'ACCOUNT_NAME',
      type: 'ACCOUNT_TYPE',
      currency: ['CURRENCY', 'DEBITAMT_CONV_CURRENCY'],
    }),
    lookup('PAYMENT_CURRENCY', { fill: { PAYMENT_CURRENCY: 'ISO_ALPHA_CURRENCY_CODE' } }),
    { vyrafterselect: { ACCOUNT_SELECTION: leaves, PAYMENT_CURRENCY: leaves }, vyrchange: { PAYMENT_AMOUNT: leaves } },
  ),
  buttons: {
    [payVirtual.container]: {
      SUBMIT: [
        first(
          {
            VIRTUAL_ACC_NO: 'LBL_VIRTUAL_ACC_NO',
            SUPPLIER_NAME: 'LBL_EIP_SUPPLIER_NM',
            PAYMENT_CURRENCY: 'LBL_EIP_PAYMENT_CURRENCY',
            PAYMENT_AMOUNT: 'LBL_EIP_PAYMENT_AMOUNT',
            ACCOUNT_SELECTION: 'LBL_EIP_ACCOUNT_SELECTION',
          },
          (label) => `${say('LBL_PLS_SELECT')} ${label}`,
        ),
        isAboveZero,
        // The bank knows these payments under one function, whatever its button says.
        (_fm, button) => void Object.assign(button, { functionCode: payVirtual.codes.function }),
        send,
      ],
      CLEAR: [clear()],
    },
  },
});

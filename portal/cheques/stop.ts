// Stops cheques that haven't been cashed: a range of numbers, or a single
// cheque that is described. The bank saves the request until it is confirmed.
import { preferences } from '../../framework/core/preferences';
import { findChoice, toChoices } from '../../framework/forms/choices';
import { getBankCurrency } from '../../framework/forms/formats';
import { VYRREAUTHENTICATION } from '../../framework/forms/signing';
import { jsonData } from '../../framework/forms/submission';
import { amountsOfAccount } from '../shell/account';
import { answerTo } from '../shell/answers';
import { ask, refuse } from '../shell/ask';
import { get, isViewMode } from '../shell/fields';
import { change, defineForm, isComplete, join, lookup, pick, type Fill, type Patch, type Row, type Rule, type Step } from '../shell/form';
import { isKept, opened, savedTransaction } from '../shell/saved';
import { clear } from '../shell/steps';
import { confirmationButtons, register, showUpload } from '../uploads/core';
import { stopCheque } from '.';
import { whileSo } from '../shell/shown';
import type { FormManager } from '../../framework/forms/manager';

const CONFIRMATION = 'CONT_STOP_CHEQUE_CONF';
/**
 * The first part goes with each request to the bank. The other two name the form and the place of
 * its buttons in the definition below.
 */
const { codes, container, form } = stopCheque;

/** Form field <- field of the account's record. */
const account: Fill = {
  DEBIT_ACCOUNT_NO: 'INPUT_ORG_ACC_NO',
  ACCOUNT_NO: 'INPUT_DEBIT_ACC_NO',
  INPUT_DEBIT_ACC_NO: 'INPUT_DEBIT_ACC_NO',
  CC: 'INPUT_DEBIT_CURRENCY',
  ALIAS_NAM: 'ALIAS_NAME',
  DEBIT_BRANCH: 'INPUT_DEBIT_BRANCH',
  // A function instead of a field name, because an account without a name shows '--' and not a
  // blank.
  ACC_NAM: ({ ACCO_NAME }) => ACCO_NAME || '--',
  ACC_TYP: 'ACC_TYPE_DESC',
  COUNTRY_CODE: 'INPUT_DEBIT_COUNTRY_COD',
  COUNTRY_NAME: 'INPUT_DEBIT_COUNTRY',
  EXTERNAL_UNIT_ID: 'UNIT_ID',
};
/**
 * The keys of the map are the form's fields, so a field added there is also emptied here.
 * DEBIT_ACCOUNT_NO_M, the short list, is not in the map and has to be named. The lookup and the
 * CLEAR button both use this patch.
 */
const noAccount: Patch = { empty: [...Object.keys(account), 'DEBIT_ACCOUNT_NO_M'], unmark: ['DEBIT_ACCOUNT_NO', 'DEBIT_ACCOUNT_NO_M'] };

/**
 * Does for the short list what the lookup does for DEBIT_ACCOUNT_NO: asks for the account's record
 * and fills the form through the same map. An emptied list asks nothing and leaves the fields as
 * they are.
 */
const takeAccount: Rule = async (fm, number = '') => {
  if (!number) return;
  const record = await answerTo(fm, ['DEBIT_ACCOUNT_NO_M'], () =>
    ask<Row>(codes, 'GET_DEBIT_ACC_INFO_M', { INPUT_LANGUAGE_ID: preferences.getPrimaryLang(), ACCOUNT_NUMBER: number }),
  );
  if (!record) return;
  // These two are taken out so that a record without them can't blank what the form already has.
  // They are set below only if they have a value.
  const { CC, DEBIT_BRANCH, ...known } = pick(record, account);
  // Compared before the new currency is written, or the two would be equal. If the form has no CC,
  // the bank's currency stands in: with USD there and EUR in the record, the typed amount is
  // emptied. A record without a currency leaves it.
  const isOther = CC && CC !== (get(fm, 'CC') || getBankCurrency());
  change(fm, { empty: isOther ? ['CHEQ_AMT'] : [], set: { ...known, ...(CC && { CC }), ...(DEBIT_BRANCH && { DEBIT_BRANCH }) } });
};

/**
 * A blank type counts as a run, so the number fields also show before a type is set. Any other
 * type than 'Sequence' is a described cheque.
 */
const isRun = (fm: FormManager): boolean => ['', 'Sequence'].includes(get(fm, 'CHEQUE_TYPE'));
const isOne = (fm: FormManager): boolean => !isRun(fm);

/** Counts the cheques. A described cheque is one, whatever numbers were typed before. */
function countCheques(fm: FormManager): void {
  const [first, last] = [get(fm, 'FROM'), get(fm, 'TO')];
  // Both ends count: 101 to 105 gives 105 - 101 + 1 = 5. A missing end gives 0, and text that is
  // no number gives NaN. Neither is above zero, so the next line leaves the old count alone.
  const cheques = isOne(fm) ? 1 : first && last ? Number(last) - Number(first) + 1 : 0;
  if (cheques > 0) change(fm, { set: { NO_OF_CHQ: String(cheques) } });
}

const firstNumber: Rule = (fm, first = '') => {
  // Written as "not above zero" because text such as 'abc' becomes NaN, which a test for "zero or
  // less" would let through.
  if (first && !(Number(first) > 0)) {
    change(fm, { empty: ['FROM', 'TO'] });
    return void refuse('FROM_CHQ_VAL', 'LBL_MESSAGE');
  }
  // A new first number replaces the last one too, so an earlier range never survives it: 101 gives
  // 101 to 101, one cheque. An emptied number leaves both fields blank.
  change(fm, { set: { TO: first, NO_OF_CHQ: first && '1' } });
};
const lastNumber: Rule = (fm, last = '') => {
  // Compared as numbers, because as text '99' would come after '100'. A blank FROM counts as 0
  // here.
  if (last && Number(get(fm, 'FROM')) > Number(last)) {
    change(fm, { reset: ['TO'] });
    return void refuse('CHQ_VAL', 'LBL_MESSAGE');
  }
  // An emptied last number has to blank the count itself, because countCheques writes only counts
  // above zero.
  if (last) countCheques(fm);
  else change(fm, { empty: ['NO_OF_CHQ'] });
};

const described = ['CHEQ_AMT', 'DATE', 'MONTH', 'YEAR', 'CHEQUE_NAME'];
/**
 * The order matters: the fields of both kinds are emptied first, then the count is made. A
 * described cheque gets '1', which the patch would otherwise wipe. A run has no numbers yet and
 * stays without a count.
 */
const otherType: Rule = [{ empty: ['FROM', 'TO', 'NO_OF_CHQ', ...described], unmark: ['FROM', 'TO', ...described] }, countCheques];

/** Whether the form was opened from an account's row, for that account. */
const isFromAccount = (fm: FormManager): boolean =>
  !get(fm, 'Mode_Obj') && opened(fm).mode !== 'INIT' && !isKept(fm) && opened(fm).BACKCONFIRM !== 'Y';

/** Some banks' forms have a short list of accounts. It would begin with its first, whichever account the cheques are drawn on. */
function chooseOpened(fm: FormManager): void {
  const offered = toChoices(fm.findField('DEBIT_ACCOUNT_NO_M')?.config?.addData ?? []);
  // Misses become empty lists, which flatMap drops, so this takes the first hit: ACCOUNT_NO before
  // DEBIT_ACCOUNT_NO. Without a list or a match nothing is chosen.
  const [own] = ['ACCOUNT_NO', 'DEBIT_ACCOUNT_NO'].flatMap((field) => findChoice(offered, get(fm, field)) ?? []);
  if (isFromAccount(fm) && own) change(fm, { choose: { DEBIT_ACCOUNT_NO_M: own.rawKey } });
}

function settings(fm: FormManager): Row {
  // Keeps a type that is already there, so a saved request for a described cheque doesn't turn
  // into a run.
  fm.model.md.CHEQUE_TYPE = get(fm, 'CHEQUE_TYPE') || 'Sequence';
  const gone = ['HEADER_INFO', 'TERME_CONDITIONS', 'ACCOUNT_INFO', 'AVAIL_BALNCE', ...(isViewMode(fm) ? ['NOTES_MAND'] : [])];
  return Object.fromEntries(gone.map((field) => [field, { hidden: true }]));
}

/** A first number alone stands for a single cheque. */
const completeRun: Step = (fm) => {
  // Has to come before the count: with 101 and no last number, TO becomes 101 and the count 1. A
  // described cheque gets no number.
  if (isRun(fm) && !get(fm, 'TO')) change(fm, { set: { TO: get(fm, 'FROM') } });
  countCheques(fm);
};
const keepAtBank: Step = async (fm, button) => {
  // The bank may know the button by its event, as with all others.
  const event = {
    EVENT_ID: button.eventId,
    EVENT_TYPE: button.eventType,
    INPUT_HOST_CODE: button.hostCode,
    REQUEST_TYPE: button.requestType,
  };
  // The form's data come last, so a field with the same name as one of the event's wins over it.
  const sent = await register(fm, codes, button.actionCode ?? '', (data) => ({ ...event, ...jsonData(data) }));
  const isSigned = button.eventPreProcessors?.REAUTH === 'Y';
  // The signing fields are added to the confirmation, not to this form, and only if the button
  // asks for REAUTH with 'Y'.
  return showUpload(fm, button, CONFIRMATION, codes, sent, (summary) => {
    if (isSigned) VYRREAUTHENTICATION.addReauthForm(summary, { AUTH_TYPE: button.authType });
  });
};

defineForm({
  formId: form,
  shown: {
    REQ_DET: isFromAccount,
    CHEQUE_NO: isRun,
    FROM: isRun,
    TO: isRun,
    CHEQUE_AMOUNT: isOne,
    AMNT_INFO: isOne,
    DATE_ON_CHEQUE: isOne,
    PAYEE_NAME: isOne,
    ...whileSo(isOne, ...described),
  },
  // The bank counts a described cheque too, but only a run says how many it is.
  carried: ['NO_OF_CHQ'],
  on: join(
    savedTransaction,
    amountsOfAccount('DEBIT_ACCOUNT_NO', ['CHEQ_AMT'], 'CC', 'INPUT_DEBIT_CURRENCY'),
    lookup('DEBIT_ACCOUNT_NO', { fill: account, clear: noAccount }),
    {
      vyrpreinitialize: { form: settings },
      vyrafterinitialized: { form: chooseOpened },
      vyrpostmodelload: {
        form: (fm) => (isViewMode(fm) ? change(fm, { set: { DEBIT_ACCOUNT_NO_M: get(fm, 'DEBIT_ACCOUNT_NO') } }) : undefined),
      },
      vyrchange: { DEBIT_ACCOUNT_NO_M: takeAccount, CHEQUE_TYPE: otherType, FROM: firstNumber, TO: lastNumber },
    },
  ),
  buttons: {
    [container]: {
      SUBMIT: [completeRun, (fm) => isComplete(fm), keepAtBank],
      CLEAR: [clear({ ...noAccount, set: { CHEQUE_TYPE: 'Sequence' } })],
    },
  },
});
confirmationButtons(CONFIRMATION, form, {
  request: { INPUT_MODE: 'CONFIRM', INPUT_TXN_STATUS: 'RA' },
  status: ({ INPUT_TXN_STATUS }) => INPUT_TXN_STATUS,
  dropsAtOnce: true,
  hasNoWayBack: true,
});

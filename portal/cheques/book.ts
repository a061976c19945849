// Orders new cheque books for an account. The user confirms the order in a summary.
import { preferences } from '../../framework/core/preferences';
import { chosenAccount } from '../shell/account';
import { answerTo, ifAnswered } from '../shell/answers';
import { ask } from '../shell/ask';
import { sendingRead, usualSummary } from '../shell/bars';
import { get, isViewMode } from '../shell/fields';
import { change, defineForm, join, pick, type Fill, type Row, type Rule, type Rules } from '../shell/form';
import { savedTransaction } from '../shell/saved';
import { clear, moveTo } from '../shell/steps';
import { accountOfBook, chequeBook } from '.';
import { deliveryCode } from './delivery';
import { whileSo } from '../shell/shown';
import type { FormManager } from '../../framework/forms/manager';

/** Form field <- field of the account's record. */
const account: Fill = {
  CC: 'INPUT_DEBIT_CURRENCY',
  ACC_TYP: 'ACC_TYPE_DESC',
  ACC_NAM: 'ACCO_NAME',
  ALIAS_NAM: 'ALIAS_NAME',
  BRANCH: 'INPUT_DEBIT_BRANCH',
  COL: 'INPUT_DEBIT_BRANCH',
  COUNTRY_NAME: 'COUNTRY_NAME',
};
/** What only a list's row says of an account: the answer for a number that was chosen otherwise lacks it. */
const ofRow = ['INPUT_DEBIT', 'AVAIL_BALNCE', 'INPUT_DEBIT_COUNTRY_COD'];
const takeAccount: Rule = async (fm, number = '') => {
  if (!number.trim()) return;
  // Otherwise the book would be ordered for the account before, or sent to its branch if the bank doesn't say more of this one.
  if (number !== get(fm, 'INPUT_DEBIT_VAL')) change(fm, { empty: [...ofRow, ...Object.keys(account)], set: { INPUT_DEBIT_VAL: number } });
  const reply = await answerTo(fm, ['INPUT_DEBIT_VAL_M'], () =>
    ifAnswered(
      ask<{ response?: { value?: { ALL_RECORDS?: Row } } }>(chequeBook.codes, 'GET_INPUT_DEBIT_VAL_M', {
        INPUT_LANGUAGE_ID: preferences.getPrimaryLang(),
        ACCOUNT_NUMBER: number,
      }),
    ),
  );
  const known = Object.entries(pick(reply?.response?.value?.ALL_RECORDS ?? {}, account)).filter(([, value]) => value);
  change(fm, { set: Object.fromEntries(known) });
};

/** The bank's form may call the other ways of delivery as it likes. */
const isCollected = (fm: FormManager): boolean => ['', 'AT_BRNCH'].includes(deliveryCode(get(fm, 'CHE_DEL')));

/** Sets the way of delivery to the form's own value: orders from the window for a desk have codes for it. */
export const deliveredAs = (atBranch: string, byMail: string): Rules => ({
  vyrafterinitialized: {
    form(fm) {
      const { rawValues = [], addData = [] } = fm.findField('CHE_DEL')?.config ?? {};
      const ways = [...rawValues, ...addData.map(({ rawKey }) => rawKey)];
      const CHE_DEL = isCollected(fm) ? atBranch : byMail;
      if (!ways.includes(get(fm, 'CHE_DEL')) && ways.includes(CHE_DEL)) change(fm, { set: { CHE_DEL } });
    },
  },
});

const hidden = ['REF_NO', 'REQ_TYPE', 'SUBMITTED_ON', 'STATUS', 'REQ_DET', 'AVAIL_BALNCE'];
const notes = ['NOTES_MAND', 'MAND', 'CONMAND'];
function settings(fm: FormManager): Row {
  // After the summary, INPUT_DEBIT_VAL is still the account for which the form was opened. The user may have chosen another since.
  const chosen = get(fm, 'INPUT_DEBIT_VAL_M') || get(fm, 'INPUT_DEBIT_VAL');
  Object.assign(fm.model.md, { INPUT_DEBIT_VAL_M: chosen, CHE_DEL: get(fm, 'CHE_DEL') || 'At Branch' });
  const gone = [...hidden, ...(isViewMode(fm) ? notes : [])];
  return {
    ...Object.fromEntries(gone.map((field) => [field, { hidden: true }])),
    AUTH: { allowSpaces: true },
    NO_BK: { minValue: '1', maxValue: '5' },
  };
}

/** The fields and first values of an order. The window for banks that don't describe the form has the same. */
export const order = {
  shown: {
    ...whileSo(isCollected, 'FORM_CHEQUES_CHQREQ_BRANCH', 'COL', 'AUTH', 'AUTH_ID'),
    ...whileSo((fm) => !isCollected(fm), 'FORM_CHEQUES_CHQREQ_ADD', 'MAILINGADDRESS'),
  },
  on: join(chosenAccount(accountOfBook), { vyrpreinitialize: { form: settings } }),
};

/**
 * An order from the window for a desk may have an address in more fields than this form has. Here it stands in one: approvers would read only its
 * first line, and when the user writes another address, the old postcode and city would stay.
 */
const wholeAddress: Rule = (fm) => {
  const untold = ['ADD_1', 'ADD_2', 'PINCODE', 'STATE', 'COUNTRY_CODE'].filter((field) => get(fm, field) && !fm.findField(field));
  const MAILINGADDRESS = ['MAILINGADDRESS', ...untold].map((field) => get(fm, field)).join(', ');
  return untold.length ? change(fm, { set: { MAILINGADDRESS }, empty: untold }) : undefined;
};

const reading = 'CONTAINER_CHQPCF';
usualSummary(reading, chequeBook.form, { BACK: {}, CONFIRM: sendingRead(reading, chequeBook.codes) });
defineForm({
  formId: chequeBook.form,
  ...order,
  on: join(savedTransaction, order.on, deliveredAs('At Branch', 'By Mail'), {
    vyrpostmodelload: { form: wholeAddress },
    vyrchange: { INPUT_DEBIT_VAL_M: takeAccount },
  }),
  buttons: {
    [chequeBook.container]: { SUBMIT: [moveTo(reading, 'view')], CLEAR: [clear({ set: { CHE_DEL: 'At Branch' } })] },
    [reading]: { BACK: [moveTo(chequeBook.container)] },
  },
});

// The window that orders cheque books at a desk, where the bank describes no form for it. It has the same fields as the form.
import { asList } from '../../framework/core/lists';
import { preferences } from '../../framework/core/preferences';
import { bookWindow } from '../payments/windows';
import { describeWindow } from '../payments/windows/describe';
import { begins, sends } from '../payments/windows/road';
import { answerTo, ifAnswered } from '../shell/answers';
import { ask, request } from '../shell/ask';
import { offer } from '../shell/choices';
import { get, isViewMode } from '../shell/fields';
import { change, join, pick, type Row, type Rule } from '../shell/form';
import { item, listed, needed, panel, readOnly } from '../shell/items';
import { ownedBy } from '../shell/owned';
import { opened, takeReply } from '../shell/saved';
import { clear, send } from '../shell/steps';
import { deliveredAs, order } from './book';
import type { ItemMetadata } from '../../framework/forms/items';
import type { FormManager } from '../../framework/forms/manager';

const { codes } = bookWindow;
const inLanguage = (more: Row): Row => ({ INPUT_LANGUAGE_ID: preferences.getPrimaryLang(), ...more });

/** Offers the numbers of cheques that a book can have, which depend on how many books are ordered. */
const offerLeaves = async (fm: FormManager, number = ''): Promise<void> => {
  // Only a single digit from 1 to 5 is sent as NBR. For an empty field, or for 6 or 12, the
  // request goes without it.
  const wanted = /^[1-5]$/.test(number) ? { NBR: number } : {};
  // No answer, or one without BKS_DTLS, leaves the choices as they are.
  const { BKS_DTLS } = (await answerTo(fm, ['NO_BK'], () => ifAnswered(ask<Row>(codes, 'LOAD_BKS_DTLS', inLanguage(wanted))))) ?? {};
  if (BKS_DTLS) offer(fm, 'NO_LEV', BKS_DTLS, 'NO_LEV_REQ');
};

/**
 * Runs when an account is chosen and gets the chosen row. If the reply has no account, this rule
 * leaves the name, type and currency untouched.
 */
const showAccount: Rule = async (fm, { INPUT_DEBIT_ACC_NO }: Row) => {
  const reply = await answerTo(fm, ['INPUT_DEBIT'], () => ifAnswered(ask<Row>(codes, 'LOAD_ACC_DTLS', inLanguage({ INPUT_DEBIT_ACC_NO }))));
  const [account] = asList<Row>(reply?.ACCDET?.ACCDET);
  if (account) change(fm, { set: pick(account, { CC: 'OD_CCY_CODE', ACC_TYP: 'OD_ACC_TYPE', ACC_NAM: 'OD_ACC_NAME' }) });
};

/** Begins with the account whose row has opened the window, or with the order that is to be changed, if the user may do that. */
const beginning = begins({
  stored: (fm) => request(codes, 'INIT_ACTION', inLanguage({ INPUT_MODE: 'CHEQUE_EDIT', INPUT_REFERENCE_NO: opened(fm).TXN_REF_NUM })),
  first(fm) {
    const account = get(fm, 'INPUT_DEBIT');
    const ofRow = { OD_PORTAL_ACC_NO: account, PREDATA_MODE: 'CHEQUE_PREDEBIT' };
    // Without an account, `account && ofRow` is an empty text, and spreading that adds nothing.
    // The request then asks for a new order with no account preset.
    return request(codes, 'INIT_ACTION', inLanguage({ INPUT_MODE: 'CHEQUE_INITIATE', ...(account && ofRow) }));
  },
  takes(fm, reply, isStored) {
    const [[order], [account]] = [reply.SELECTED_DETAILS, reply.CONTACT].map((records) => asList<Row>(records));
    const { ENTITLED_ACCOUNTS = [] } = reply;
    // A stored order is taken only if it was found and the list ENTITLED_ACCOUNTS is empty or
    // absent. Otherwise the key of a message is returned; `void` makes the good case return
    // nothing. The order is wrapped as DETAIL, the form in which takeReply gets it here.
    if (isStored) return order && !ENTITLED_ACCOUNTS.length ? void takeReply(fm, { DETAIL: order }) : 'ERR_EDIT_ENTITLED_ACC';
    // Accounts without cheques are removed.
    if (get(fm, 'INPUT_DEBIT') && !account?.INPUT_DEBIT_ACC_NO) change(fm, { empty: ownedBy(fm, 'INPUT_DEBIT_VAL_M') });
  },
});

/**
 * A line has at most 35 characters unless `more` says otherwise, as for PINCODE with its 10.
 * `more` is spread last so that it wins.
 */
const line = (itemId: string, more: Partial<ItemMetadata> = {}) => item('TEXT', itemId, { maxLength: 35, ...more });

// The rules that the form has too come from `order`, and those of the window are joined to them.
// The choices for NO_LEV are loaded once at the start, with the number that NO_BK may already have
// from a stored order, and again whenever that number changes. In view mode nothing is chosen, so
// the first loading is left out. CLEAR sets the delivery back to AT_BRNCH.
describeWindow(bookWindow, {
  width: 640,
  items: [
    listed('INPUT_DEBIT_VAL_M', 'WGT_CHEQUE_LKUP', 'INPUT_ORG_ACC_NO', codes),
    ...readOnly('ACC_NAM', 'ACC_TYP', 'CC'),
    item('SPINNER', 'NO_BK', needed),
    item('COMBO', 'NO_LEV', { ...needed, includeSelectInd: 'Y' }),
    item('RADIO_GROUP', 'CHE_DEL', { rawKeys: ['AT_BRNCH', 'BY_MAIL'], rawValues: ['AT_BRNCH', 'BY_MAIL'] }),
    panel('FORM_CHEQUES_CHQREQ_BRANCH', ...readOnly('COL'), line('AUTH', needed)),
    panel(
      'FORM_CHEQUES_CHQREQ_ADD',
      line('MAILINGADDRESS', needed),
      line('ADD_1'),
      line('ADD_2'),
      line('PINCODE', { ...needed, maxLength: 10 }),
      line('STATE', needed),
      line('COUNTRY_CODE'),
    ),
  ],
  shown: order.shown,
  on: join(beginning, order.on, deliveredAs('AT_BRNCH', 'BY_MAIL'), {
    vyrafterinitialized: { form: (fm) => (isViewMode(fm) ? undefined : offerLeaves(fm, get(fm, 'NO_BK'))) },
    vyrafterselect: { INPUT_DEBIT_VAL_M: showAccount },
    vyrchange: { NO_BK: offerLeaves },
  }),
  steps: { SUBMIT: [sends(bookWindow, 'RA'), send], CLEAR: [clear({ set: { CHE_DEL: 'AT_BRNCH' } })] },
});

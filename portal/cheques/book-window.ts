// Orders cheque books at a desk where the bank describes no form for it: what the window asks is the same.
import { preferences } from '../../framework/core/preferences';
import { VYRFORMCONTAINER } from '../../framework/forms/containers';
import { answerTo, ifAnswered } from '../shell/answers';
import { ask, refuse, text } from '../shell/ask';
import { offer } from '../shell/choices';
import { get, isViewMode } from '../shell/fields';
import { change, join, pick, type Row, type Rule } from '../shell/form';
import { ownedBy } from '../shell/owned';
import { opened } from '../shell/saved';
import { clear, send } from '../shell/steps';
import { defineWindow, listed } from '../shell/window';
import { item, needed, panel, readOnly } from '../payments/windows/items';
import { isFresh, sends } from '../payments/windows/road';
import { deliveredAs, order } from './book';
import { bookWindow } from '../payments/windows/others';
import type { ItemMetadata } from '../../framework/forms/items';
import type { FormManager } from '../../framework/forms/manager';

const { id, codes, forms } = bookWindow;
const [{ form }] = forms;
const say = (key: string): string => text(`LBL_${key}`, form);
const askBank = (action: string, more: Row): Promise<Row> =>
  ask<Row>(codes, action, { INPUT_LANGUAGE_ID: preferences.getPrimaryLang(), ...more });

/** How many cheques a book may have, for so many books. */
const offerLeaves = async (fm: FormManager, number = ''): Promise<void> => {
  const wanted = /^[1-5]$/.test(number) ? { NBR: number } : {};
  const { BKS_DTLS } = (await answerTo(fm, ['NO_BK'], () => ifAnswered(askBank('LOAD_BKS_DTLS', wanted)))) ?? {};
  if (BKS_DTLS) offer(fm, 'NO_LEV', BKS_DTLS, 'NO_LEV_REQ');
};

const showAccount: Rule = async (fm, { INPUT_DEBIT_ACC_NO }: Row) => {
  const reply = await answerTo(fm, ['INPUT_DEBIT'], () => ifAnswered(askBank('LOAD_ACC_DTLS', { INPUT_DEBIT_ACC_NO })));
  const [account] = reply?.ACCDET?.ACCDET ?? [];
  if (account) change(fm, { set: pick(account, { CC: 'OD_CCY_CODE', ACC_TYP: 'OD_ACC_TYPE', ACC_NAM: 'OD_ACC_NAME' }) });
};

/** The account whose row opened the window, or the order that is to be changed, where the bank still lets the user. */
const begin: Rule = async (fm) => {
  if (!isFresh(fm)) return;
  if (get(fm, 'Mode_Obj') === 'edit') {
    const asked = { INPUT_MODE: 'CHEQUE_EDIT', INPUT_REFERENCE_NO: opened(fm).TXN_REF_NUM };
    const { SELECTED_DETAILS: [order] = [], ENTITLED_ACCOUNTS = [] } = await askBank('INIT_ACTION', asked);
    if (order && !ENTITLED_ACCOUNTS.length) return change(fm, { set: order });
    VYRFORMCONTAINER.closeForm(fm);
    return void refuse('ERR_EDIT_ENTITLED_ACC');
  }
  const account = get(fm, 'INPUT_DEBIT');
  const ofRow = { OD_PORTAL_ACC_NO: account, PREDATA_MODE: 'CHEQUE_PREDEBIT' };
  const { CONTACT: [first] = [] } = await askBank('INIT_ACTION', { INPUT_MODE: 'CHEQUE_INITIATE', ...(account && ofRow) });
  // Not every account has cheques.
  if (account && !first?.INPUT_DEBIT_ACC_NO) change(fm, { empty: ownedBy(fm, 'INPUT_DEBIT_VAL_M') });
};

const line = (itemId: string, more: Partial<ItemMetadata> = {}) => item('TEXT', itemId, { maxLength: 35, ...more });

defineWindow({
  formId: id,
  title: say(id),
  bundleKey: form,
  width: 640,
  bar: { SUBMIT: say('SUBMIT'), CLEAR: say('CLEAR') },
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
  on: join(order.on, deliveredAs('AT_BRNCH', 'BY_MAIL'), {
    vyrafterinitialized: { form: [begin, (fm) => (isViewMode(fm) ? undefined : offerLeaves(fm, get(fm, 'NO_BK')))] },
    vyrafterselect: { INPUT_DEBIT_VAL_M: showAccount },
    vyrchange: { NO_BK: offerLeaves },
  }),
  buttons: { [id]: { SUBMIT: [sends(bookWindow, 'RA'), send], CLEAR: [clear({ set: { CHE_DEL: 'AT_BRNCH' } })] } },
});

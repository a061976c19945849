// Registers a biller of the national network, with the number under which it knows the company.
import { preferences } from '../../framework/core/preferences';
import { ask, Refused, text, type Codes } from '../shell/ask';
import { offer } from '../shell/choices';
import { get, isViewMode } from '../shell/fields';
import { change, defineForm, isComplete, join, type Row, type Rule, type Step } from '../shell/form';
import { asSent, openForm, reopen } from '../shell/open';
import { savedTransaction } from '../shell/saved';
import { clear, send } from '../shell/steps';
import { createRecord, modifyRecord } from '../payments/core/payee/register';
import { sadadBiller } from '.';
import type { FormManager } from '../../framework/forms/manager';

const { codes, container, form: formId } = sadadBiller;
const CONFIRMATION = 'CONT_SADADBILRG_PC';
const billerList: Codes = { ...codes, page: 'SADAD_BILLER' };

const isChange = (fm: FormManager): boolean => Boolean(get(fm, 'REFERENCE_NO'));

/** Loads the list of billers, and keeps the chosen one. */
async function offerBillers(fm: FormManager): Promise<void> {
  if (isViewMode(fm)) return;
  const chosen = get(fm, 'BILLER_NAME');
  const { RES_LIST = [] } = await ask<{ RES_LIST?: Row[] }>(billerList, 'GET_BILLER_DETAIL', {
    INPUT_LANGUAGE_ID: preferences.getPrimaryLang(),
    INPUT_MODE: 'BILLER_INITIATE',
    BILLER_COD: get(fm, 'BILLER_CODE'),
  });
  offer(fm, 'BILLER_NAME', RES_LIST, 'BANKNAME');
  if (chosen) change(fm, { set: { BILLER_NAME: chosen } });
}
/** What the bank says of a biller that it holds. */
const known = ['OD_REF_NO', 'INPUT_STATUS', 'BILLER_NAME', 'BILLER_CODE', 'SUBSCRIBER_ID', 'ALIAS_NAME'];

const aliasTyped: Rule = async (fm, alias: string) => {
  if (!alias?.trim()) return;
  const { ALIAS_NAME_CHECK } = await ask<Row>(codes, 'ALIAS_NAME_CHECK', { ALIAS_NM: alias, REFERENCE_NO: get(fm, 'REFERENCE_NO') });
  if (get(fm, 'ALIAS_NAME') === alias) change(fm, { set: { alias_status: ALIAS_NAME_CHECK === 'true' ? 'false' : 'true' } });
};
/** Another biller must not have this name. One that is only changed may keep its own. */
const aliasFree: Step = (fm) => {
  if (isChange(fm) || get(fm, 'alias_status') !== 'false') return undefined;
  change(fm, { mark: { ALIAS_NAME: text('Alias Name should be unique') }, focus: 'ALIAS_NAME' });
  return false;
};

/** Sends the biller, which the bank holds until the user has read and confirmed it. */
const keep: Step = async (fm) => {
  if (!(await isComplete(fm))) return false;
  const sent = await asSent<Row>(fm, (isChange(fm) ? modifyRecord : createRecord)(codes, fm));
  const { reply } = sent;
  if (!reply.OD_REF_NO) throw new Refused(reply);
  // The list of billers has only their names: the code comes with this answer.
  const set = Object.fromEntries(known.filter((field) => reply[field]).map((field) => [field, reply[field]]));
  return reopen(fm, { container: CONFIRMATION, mode: 'view', exit: 'CANCEL', set }, sent);
};

/** Opens a registered biller to be changed. */
export async function sadad(row: Row, type = 'Edit'): Promise<void> {
  const reply = await ask<Row>(codes, 'VIEW_INIT_ACTION', {
    INPUT_LANGUAGE_ID: preferences.getPrimaryLang(),
    BILL_CODE: row.PROVINCE,
    ALIAS_NAME: row.ALIAS_NAME,
    INPUT_MODE: 'EDIT',
    TYPE: type,
  });
  const { OD_REF_NO, REFERENCE_NO = OD_REF_NO, BILLER_NAME, BILLER_CODE, SUBSCRIBER_ID, ALIAS_NAME } = reply;
  await openForm({ ...sadadBiller, set: { REFERENCE_NO, BILLER_NAME, BILLER_CODE, SUBSCRIBER_ID, ALIAS_NAME } });
}

defineForm({
  formId,
  on: join(savedTransaction, {
    vyrafterinitialized: { form: offerBillers },
    vyrchange: { BILLER_NAME: { empty: ['BILLER_CODE'] }, ALIAS_NAME: aliasTyped },
  }),
  buttons: {
    [container]: { SUBMIT: [aliasFree, keep], CLEAR: [clear()] },
    [CONFIRMATION]: { CONFIRM: [send], BACK: [(fm) => reopen(fm, { container, mode: undefined, exit: 'CANCEL' })] },
  },
});

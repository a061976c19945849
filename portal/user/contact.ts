// The user's contact details: in a window at a desk, or in a form in which changes are signed.
import { TRB } from '../../framework/core/bundles';
import { asList } from '../../framework/core/lists';
import { preferences } from '../../framework/core/preferences';
import { saysAnything } from '../../framework/core/vyr';
import { VYRFORMCONTAINER } from '../../framework/forms/containers';
import { refreshLists } from '../accounts/refresh';
import { ask, orVerdict, Refused, request, save, text, told, type Codes } from '../shell/ask';
import { get, valuesOf } from '../shell/fields';
import { change, defineForm, isComplete, type Row, type Rules, type Step } from '../shell/form';
import { asSent, reopen } from '../shell/open';
import { isRefused, opened } from '../shell/saved';
import { close, mayLeave } from '../shell/steps';
import { usualSummary } from '../shell/bars';
import { defineWindow } from '../shell/window';
import { takeNewer } from './newer-values';
import type { FormManager } from '../../framework/forms/manager';

const codes: Codes = { product: 'CUSER', subProduct: 'CUSER', function: 'VSBLTY', page: 'CONT_D1', isUnlisted: true };
const language = (): Row => ({ INPUT_LANGUAGE_ID: preferences.getPrimaryLang() });
const say = (key: string): string => text(key, TRB.CUSER);

const fields = ['ADDR1', 'ADDR2', 'RESAREA', 'CITY', 'PROVINCE', 'COUNTRY', 'ZIPCODE', 'EMAILID', 'MOBILE', 'OFFPH', 'RESPH', 'FAX'];
/** The bank's form may have other fields than the window. What it neither asks for nor knows isn't sent: that would empty it there. */
const fieldsOf = (fm: FormManager): string[] => {
  const known = ['CUST_REF', ...fields].filter((field) => field in fm.getModelData());
  return [...new Set([...known, ...fm.getForm().items.map(({ itemId }) => itemId)])].filter((field) => field !== 'PARAM2');
};
const entered = (fm: FormManager): Row => valuesOf(fm, fieldsOf(fm));

const recordIn = (reply: Row = {}): Row => asList(reply.ALL_RECORDS)[0] ?? {};

const details: Rules = {
  vyrpremodelload: { form: (fm) => !opened(fm).DATA_MODIFIED && request(codes, 'INIT_ACTION', language()) },
  vyrpostmodelload: {
    form(fm, reply: Row = {}) {
      if (opened(fm).DATA_MODIFIED) return;
      // All details are sent together: begun without them, a change of one would empty the others at the bank.
      return isRefused(fm, reply, !reply.ALL_RECORDS) ? false : recordIn(reply);
    },
  },
};

/** Takes over details that another window has changed meanwhile, because all details are sent together. */
const catchUp: Step = async (fm) => {
  const now = recordIn(await ask<Row>(codes, 'INIT_ACTION', language()));
  // An answer without any details says nothing of them: taken over, it would empty them all.
  if (!saysAnything(now)) return;
  takeNewer(fm, fieldsOf(fm), fm.firstData, now);
  // These values count as the form's first ones: the user hasn't typed them.
  fm.firstData = { ...fm.firstData, ...now };
};

// ---- the window

const WINDOW = 'UPDATE_CONTACT';

const saveWindow: Step = async (fm) => {
  const tells = ({ HEADER_VALUE }: Row): boolean => Boolean(HEADER_VALUE);
  const reply = await save<Row>(codes, 'ACTION_SAVE', { ...language(), ...entered(fm) }, { tells });
  // The form that has opened this window may have asked for these two.
  const { caller } = opened(fm);
  if (caller) change(caller, { set: { PRIMARY_EMAIL_ID: get(fm, 'EMAILID'), MOBILE_NUMBER: get(fm, 'MOBILE') } });
  VYRFORMCONTAINER.closeForm(fm);
  refreshLists('WGT_MY_CONTACT');
  await told({
    title: say('LBL_UPD_CONTACTDET'),
    message: `${say('LBL_UPDATE_CONTACT_MSG')} (${reply.RESULT}, ${reply.HEADER_VALUE.TXN_PROCESS_DATE_TIME})`,
  });
};

defineWindow({
  formId: WINDOW,
  title: say('LBL_UPD_CONTACTDET'),
  bundleKey: TRB.CUSER,
  bar: { CANCEL: say('LBL_CANCEL'), SAVE: say('LBL_SAVE') },
  items: [
    { itemId: 'CUST_REF', itemType: 'TEXT', mode: 'view' },
    ...fields.map((itemId) => ({ itemId, itemType: 'TEXT', maxLength: '60' })),
  ],
  on: details,
  buttons: { [WINDOW]: { SAVE: [(fm) => isComplete(fm), catchUp, saveWindow], CANCEL: [mayLeave, close] } },
});

// ---- the form: the bank saves the change until it is confirmed

const FORM = 'VIEW_CONTACT_DETAILS';
const EDIT = 'CONTAINER_EDIT_CONTACTS';
const CONFIRM = 'CONTAINER_CONFIRM_CONTACTS';

const isSigned = (fm: FormManager): boolean => ![undefined, '', 'S'].includes(opened(fm).AUTH_TYPE);

const handOver: Step = async (fm) => {
  const sent = await asSent(fm, save<Row>(codes, 'SAVE_CONTACT', { ...language(), MODE: 'SUBMIT', ...entered(fm) }));
  const { AUTH_TYPE, INPUT_VER_NO } = sent.reply;
  const extra = { AUTH_TYPE, INPUT_VER_NO, DATA_MODIFIED: true, handedOver: Date.now() };
  await reopen(fm, { container: CONFIRM, mode: 'view', extra, set: { PARAM2: '' } }, sent);
};

const confirm: Step = async (fm) => {
  const response = isSigned(fm) ? get(fm, 'PARAM2').trim() : '';
  if (isSigned(fm) && !response) return change(fm, { mark: { PARAM2: text('LBL_INVALID_RESPONSE', TRB.COMMON) }, focus: 'PARAM2' });
  // The version says which details are confirmed: another window may have sent others since.
  const { INPUT_VER_NO = '' } = opened(fm);
  const params = { ...language(), MODE: 'CONFIRM_SUBMIT', PARAM2: response, INPUT_VER_NO };
  // Going back to earlier details is a new change, not the same one again.
  const about = String(opened(fm).handedOver);
  const tells = ({ RESULT }: Row): boolean => Boolean(RESULT);
  const reply = await orVerdict(save<Row>(codes, 'SAVE_CONTACT', params, { about, tells }), 'RESULT');
  if (reply.RESULT === 'Success') {
    VYRFORMCONTAINER.closeForm(fm);
    refreshLists('WGT_MY_CONTACT');
    await told({ title: say('MESSAGE'), message: say('LBL_UPDATE_CONTACT_MSG') });
  } else if (reply.RESULT === 'invalid token') {
    change(fm, { empty: ['PARAM2'] });
    await told({ dialogType: 'ERROR', title: say('MESSAGE'), message: say('LBL_INVALID_TOKEN_MSG') });
  } else throw new Refused(reply);
};

usualSummary(CONFIRM, FORM, ['BACK', 'CONFIRM']);
defineForm({
  formId: FORM,
  on: details,
  shown: { PARAM2: isSigned },
  buttons: {
    [EDIT]: { SUBMIT: [(fm) => isComplete(fm), catchUp, handOver] },
    [CONFIRM]: {
      CONFIRM: [confirm],
      BACK: [(fm) => reopen(fm, { container: EDIT, mode: 'edit', extra: { DATA_MODIFIED: true }, set: { PARAM2: '' } })],
    },
  },
});

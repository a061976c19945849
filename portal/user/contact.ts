// The user's contact details: in a window at a desk, or in a form in which changes are signed.
import { TRB } from '../../framework/core/bundles';
import { asList } from '../../framework/core/lists';
import { preferences } from '../../framework/core/preferences';
import { VYRFORMCONTAINER } from '../../framework/forms/containers';
import { refreshLists } from '../accounts/refresh';
import { ask, orVerdict, request, save, text, told, type Codes } from '../shell/ask';
import { get } from '../shell/fields';
import { change, defineForm, isComplete, type Row, type Rules, type Step } from '../shell/form';
import { asSent, reopen } from '../shell/open';
import { opened } from '../shell/saved';
import { close, mayLeave } from '../shell/steps';
import { usualSummary } from '../shell/bars';
import { defineWindow } from '../shell/window';
import { takeNewer } from './newer-values';
import type { FormManager } from '../../framework/forms/manager';

const codes: Codes = { product: 'CUSER', subProduct: 'CUSER', function: 'VSBLTY', page: 'CONT_D1', isUnlisted: true };
const language = (): Row => ({ INPUT_LANGUAGE_ID: preferences.getPrimaryLang() });
const say = (key: string): string => text(key, TRB.CUSER);

const fields = ['ADDR1', 'ADDR2', 'RESAREA', 'CITY', 'PROVINCE', 'COUNTRY', 'ZIPCODE', 'EMAILID', 'MOBILE', 'OFFPH', 'RESPH', 'FAX'];
const entered = (fm: FormManager): Row => Object.fromEntries(['CUST_REF', ...fields].map((field) => [field, get(fm, field)]));

const recordIn = (reply: Row = {}): Row => asList(reply.ALL_RECORDS)[0] ?? {};

const details: Rules = {
  vyrpremodelload: { form: (fm) => !opened(fm).DATA_MODIFIED && request(codes, 'INIT_ACTION', language()) },
  vyrpostmodelload: { form: (fm, reply?: Row) => (opened(fm).DATA_MODIFIED ? undefined : recordIn(reply)) },
};

/** Takes over details that another window has changed meanwhile, because all details are sent together. */
const catchUp: Step = async (fm) => {
  const now = recordIn(await ask<Row>(codes, 'INIT_ACTION', language()));
  takeNewer(fm, fields, fm.firstData, now);
  // These values count as the form's first ones: the user hasn't typed them.
  fm.firstData = { ...fm.firstData, ...now };
};

// ---- the window

const WINDOW = 'UPDATE_CONTACT';

const saveWindow: Step = async (fm) => {
  const reply = await save<Row>(codes, 'ACTION_SAVE', { ...language(), ...entered(fm) });
  if (!reply.HEADER_VALUE) return;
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
  const { RESULT } = await orVerdict(save<Row>(codes, 'SAVE_CONTACT', params, { about }), 'RESULT');
  if (RESULT === 'Success') {
    VYRFORMCONTAINER.closeForm(fm);
    refreshLists('WGT_MY_CONTACT');
    await told({ title: say('MESSAGE'), message: say('LBL_UPDATE_CONTACT_MSG') });
  } else if (RESULT === 'invalid token') {
    change(fm, { empty: ['PARAM2'] });
    await told({ dialogType: 'ERROR', title: say('MESSAGE'), message: say('LBL_INVALID_TOKEN_MSG') });
  }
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

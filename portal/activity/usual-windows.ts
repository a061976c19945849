// The windows between a press and its outcome, for all transactions, where the bank describes none.
import { frameworkText, TRB } from '../../framework/core/bundles';
import {
  CONFIRMATION_FORM,
  CONFIRMATION_HEADER_FORM,
  PRE_CONFIRM_WIN,
  REAUTH_FORM_CONT,
  REAUTH_PARAM,
  REAUTH_RESPONSE,
  TXN_DETAILS,
  TXN_HEADER_FORM,
  TXN_HEADER_FORM_LEFT_ALIGNED,
  TXN_SIGNING_FORM,
} from '../../framework/forms/container-constants';
import { text } from '../shell/ask';
import { embedded, hidden, inCurrency, item, needed, readDays, readOnly } from '../shell/items';
import { usualWindow } from '../shell/window';

const outcome = text('LBL_OUTCOME', TRB.CUSER);
const done = text('LBL_DONE', TRB.CUSER);

const status = [
  { itemId: 'OD_REF_NO', itemType: 'TEXT', displayNmKey: 'TXN_REF_NUM' },
  { itemId: 'MESSAGE', itemType: 'TEXT', displayNmKey: 'STATUS' },
  { itemId: 'OD_REJECT_REASON', itemType: 'TEXT', plainLbl: text('LBL_REJECT_REASON') },
];
for (const formId of [TXN_HEADER_FORM, TXN_HEADER_FORM_LEFT_ALIGNED]) usualWindow({ formId, items: status, containers: {} });

usualWindow({
  formId: CONFIRMATION_HEADER_FORM,
  title: outcome,
  items: status,
  containers: { [CONFIRMATION_FORM]: { CONF_CLOSE: done } },
  tellsOutcome: true,
});

usualWindow({
  formId: TXN_SIGNING_FORM,
  title: frameworkText('LBL_SUBMIT_REAUTH'),
  items: [
    ...hidden('AUTH_TYPE'),
    { itemId: REAUTH_PARAM, itemType: 'TEXT', mode: 'view', plainLbl: frameworkText('LBL_CHALLENGE', 'Enter this in your token') },
    { itemId: REAUTH_RESPONSE, itemType: 'PASSWORD', requiredInd: 'Y' },
  ],
  // The buttons depend on what is signed or read in these windows.
  containers: { [REAUTH_FORM_CONT]: [], [PRE_CONFIRM_WIN]: [] },
});

/**
 * The windows for decisions without a signature. For one with a signature, the bank has to describe the window: only it knows how the user signs.
 */
const decisions = { AUTHORIZE: 'AUTH_TXN', REJECT: 'REJECT_TXN', VERIFY: 'VERIFY', DELETE: 'DEL_TXN', RELEASE: 'TXN_SEND' };
usualWindow({
  formId: 'ASW_MULTI_SEL_PRECON_FORM',
  items: [embedded('WGT_ASW_MULTI_PRECON')],
  containers: Object.fromEntries(
    Object.entries(decisions).map(([decision, action]) => [
      `ASW_PRECON_${decision}`,
      { [decision]: { ACTION_CODE: action, EVENT_ID: action, REQUEST_TYPE: 'CONFIRM' }, M_CLOSE: frameworkText('LBL_BACK') },
    ]),
  ),
});

usualWindow({
  formId: 'FORM_REJECTION_REASON',
  title: text('LBL_FORM_REJECTION_REASON'),
  items: [item('TEXTAREA', 'OD_REJECT_REASON', { ...needed, maxLength: 200 })],
  containers: { REJECT_REASON_CONFCON_ID: ['SUBMIT', 'CLOSE'] },
});

/**
 * The form for all transactions, with the facts that the bank sends for each. It serves where the bank describes no form, so that nobody has to
 * decide on what they can't read.
 */
usualWindow({
  formId: 'VYR_GEN_TXN_DTLS_FORM',
  items: [
    ...readOnly('ACTION_DISPVAL', 'TXN_TO', 'TXN_TO_ACC', 'TXN_TO_BANK', 'TXN_PROVIDER', 'TXN_TO_BIC'),
    item('STATIC_AMOUNT', 'TXN_AMOUNT', inCurrency('TXN_CCY')),
    item('STATIC_AMOUNT', 'TXN_CREDIT_AMOUNT', inCurrency('TXN_CREDIT_CCY')),
    ...readOnly('TXN_FROM'),
    ...readDays('TXN_DATE'),
    ...readOnly('TXN_PURPOSE', 'TXN_MORE', 'MAKER_NAME'),
    ...readDays('OD_MAKER_DATE'),
    ...hidden('TXN_CCY', 'TXN_CREDIT_CCY'),
  ],
  containers: {
    [TXN_DETAILS]: [
      ...['AUTHORIZE', 'RELEASE', 'REJECT', 'EDIT_TXN', 'DELETE_TXN'],
      ...['CNTX_INIT_TRANSACTIO', 'CNTX_TEMP_EDIT', 'CNTX_TEMP_DELETE'],
    ],
  },
});

usualWindow({
  formId: 'ASW_MULTI_CONFIRM_FORM',
  title: outcome,
  items: [],
  containers: { ACT_SUMRY_CONFCON_ID: { CLOSE: done } },
  tellsOutcome: true,
});

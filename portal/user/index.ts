import { frameworkText } from '../../framework/core/bundles';
import { VFLR, VMHR } from '../../framework/core/registries';
import { isAvailable } from '../../framework/views/context-menu';
import { openForm, rowMenu, type Opening } from '../shell/open';
import type { Row } from '../shell/form';

VFLR.registerFiles({
  RESET_PWD_FORM: () => import('./password'),
  UPDATE_PREF_FORM: () => import('./preferences'),
  windowGlobalPreferences: () => import('./preferences'),
  UPDATE_CONTACT: () => import('./contact'),
  VIEW_CONTACT_DETAILS: () => import('./contact'),
  INIT_DISABLE_CORP: () => import('./administration'),
  CHANGE_CORPORATE_FORM: () => import('./company'),
});

// ---- which of the company's users may use the portal

export const administration = {
  form: 'INIT_DISABLE_CORP',
  containers: ['CON_DISABLE_CORP', 'CON_ENABLE_CORP', 'CON_CORP_AUTH', 'CON_CORP_REJCT'],
};

/** The bank's form serves both requests, and may not say which one it is about. */
const titleOf = (request: unknown): string =>
  request === 'DISABLE_USER'
    ? frameworkText('TITLE_DISABLE_USER', 'Shut a user out')
    : frameworkText('TITLE_ENABLE_USER', 'Let a user in again');

const ask = (container: string, MODE: string): Opening => ({
  form: administration.form,
  container,
  title: () => titleOf(MODE),
  mode: 'edit',
  exit: 'CANCEL',
  fill: { GRP_RIM: 'OD_GCIF', USR_NUM: 'USER_NO', LOGN_ID: 'LOGIN_ID', USER_NAME: 'USER_NAME' },
  extra: ({ USER_NO, LOGIN_ID, REQ_COUNTRY_CODE, OD_GCIF }) => ({
    USER_NO,
    LOGIN_ID,
    REQ_COUNTRY_CODE,
    OD_GCIF,
    MODE,
    EVENT_ID: 'PWD_SAVE',
  }),
});
const decide = (container: string, EVENT_ID: string): Opening => ({
  form: administration.form,
  container,
  title: (row) => titleOf(row.OD_TXN_TYPE),
  mode: 'view',
  fill: {
    GRP_RIM: 'OD_GCIF',
    USR_NUM: 'OD_USER_NO',
    LOGN_ID: 'OD_LOGIN_ID',
    USER_NAME: 'USER_NAME',
    REASON: 'OD_REASON',
    COMNTS: 'OD_COMMENT',
    OD_MAKER_ID: 'OD_MAKER_ID',
    OD_MAKER_DATE: 'OD_MAKER_DATE',
  },
  extra: (row) => ({
    USER_NO: row.OD_USER_NO,
    LOGIN_ID: row.OD_LOGIN_ID,
    REQ_COUNTRY_CODE: row.REQ_COUNTRY_CODE,
    OD_GCIF: row.OD_GCIF,
    OD_MAKER_DATE: row.OD_MAKER_DATE,
    OD_MAKER_ID: row.OD_MAKER_ID,
    OD_REASON: row.OD_REASON,
    OD_COMMENT: row.OD_COMMENT,
    MODE: row.OD_TXN_TYPE === 'DISABLE_USER' ? 'DISABLE_USER_AUTH' : 'ENABLE_USER_AUTH',
    EVENT_ID,
  }),
});

rowMenu({
  CNTX_INIT_DISABLE: ask('CON_DISABLE_CORP', 'DISABLE_USER'),
  CNTX_INIT_ENABLE: ask('CON_ENABLE_CORP', 'ENABLE_USER'),
  // The user who made the request can read it, but not decide on it.
  CNTX_PENDNG_AUTH: ({ record: { data } }) => {
    const isClosed = isAvailable(data, 'CNTX_PENDNG_AUTH') === false;
    return openForm({ ...decide('CON_CORP_AUTH', 'PWD_SAVE'), ...(isClosed && { exit: 'CLOSE', frame: { ACTIONS: [] } }) }, data);
  },
  CNTX_PENDNG_REJCT: decide('CON_CORP_REJCT', 'PWD_REJECT'),
});
// If the list doesn't say who is shut out, or says it in other words, both can be chosen: else nobody could be let in again.
VMHR.registerCondition('CORP_ADMIN_VIEW', ({ data: { STATUS } }: { data: Row }) => [
  ...(STATUS === 'DISABLED' ? [] : ['CNTX_INIT_DISABLE']),
  ...(STATUS === 'ACTIVE' ? [] : ['CNTX_INIT_ENABLE']),
]);
// A waiting request has no menu: pressing it opens it for a decision.
VMHR.registerCondition(
  'CORP_ADMIN_PENDNG_VIEW',
  Object.assign((record: { data: Row }) => void VMHR.executeHandler('CNTX_PENDNG_AUTH', { record }), { opensScreen: true as const }),
);

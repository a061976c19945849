// What accounts offer in their lists.
import { VMHR } from '../../framework/core/registries';
import { text } from '../shell/ask';
import { rowMenu, type Opening } from '../shell/open';
import { refreshBalance } from './balance';
import { same, type Row } from '../shell/form';
import type { MenuEntry } from '../../framework/binding';

/** What can be started from an account, in this order; products register it. A text of the portal has the same key. */
const services = [
  'CONTEXT_DRAFT', 'CONTEXT_BRANCH_PAYMENT', 'CONTEXT_STOP_CHEQUE_BOOK', 'CONTEXT_REQUEST_CHEQUE_BOOK', 'CONTEXT_SWEEP', 'CONTEXT_LOAN_PAYMENT',
];
/** For lists without a menu of the server's. */
export const servicesFor = (data: Row): MenuEntry[] => services.filter((menuId) => VMHR.has(menuId))
  .map((menuId) => ({ label: text(menuId), run: () => void VMHR.executeHandler(menuId, { menuId, record: { data, json: data } }) }));

const account = same(
  'OD_ACC_NO', 'OD_CCY_CODE', 'OD_ACC_NAME', 'OD_ACC_TYPE_2', 'ALIAS_NAME', 'BANKNAME', 'BANK_CODE', 'BRANCH_NAME', 'COD_BIC',
  'OD_IBAN_ACC_NO', 'CLEARING_CODE',
);
/** Lists of all accounts, those at other banks too, say so to the account's form. */
export const knownAs = (row: Row, { viewId }: Row): Row => ({
  ...row, OD_PORTAL_ACC_NO: row.OD_PORTAL_ACC_NO || row.OD_PORTAL_ACC_ID, ...(viewId === 'ACC_AGGR_LIST_VIEW' && { ACC_AGGR_FLAG: 'Y' }),
});

const details: Opening = {
  form: 'FORM_ACCSUM_DETAIL', container: 'CON_FORM_ACCSUM_DETAIL', sets: ['IMPL_ACCOUNT_DETAIL'], exit: 'CLOSE',
  fill: { ...account, COUNTRY: 'TXT_NAMCOUNTRY' }, extra: (row, call) => ({ ...knownAs(row, call), mode: 'DETAIL_BTN' }),
};
export const islamicAccount: Opening = {
  ...details, form: 'FORM_ISLAM_ACCSUM_DETAIL', container: 'CON_ISLAM_FORM_ACCSUM_DETAIL', sets: ['IMPL_ISLAM_ACC_DETAIL'], extra: knownAs,
};

rowMenu({
  CONTEXT_REFRESH_BALANCE: ({ record }) => refreshBalance(record.data, record.that),
  CELLCLK_ACCDETAIL: details, ISLMCELLCLK_ACCDETAIL: islamicAccount,
});

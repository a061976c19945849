import { VFLR } from '../../framework/core/registries';
import { ownWindow } from '../shell/own-windows';
import './aggregation';
import './holding-rows';
import './holdings';
import './portfolio-lists';
import './summary';
import './transactions';

/** Where the bank doesn't describe these forms, windows stand in for them. */
const inWindow = (id: string, form: string, container: string, [product, subProduct, page]: [string, string, string]) =>
  ownWindow({ id, forms: [{ form, container, codes: { product, subProduct, function: 'VSBLTY', page } }] }, () => import('./windows'));
export const accountWindow = inWindow('ACCOUNT_DETAIL_WIN', 'FORM_ACCSUM_DETAIL', 'CON_FORM_ACCSUM_DETAIL', [
  'CORESVS',
  'CASASVS',
  'ACCOUNT_DETAIL_VIEW',
]);
export const loanWindow = inWindow('LOAN_DETAIL_WIN', 'FORM_LOANISS_DETAIL', 'CON_FORM_ISLAM_LOANSUM_DETAIL', [
  'LOANS',
  'LOANINQ',
  'LOAN_DETAIL_VIEW',
]);

const detail = () => import('./detail');
const preferredCurrency = () => import('./preferred-currency');
const deposits = () => import('./deposits');
const transaction = () => import('./transaction');
const loans = () => import('./loans');
VFLR.registerFiles({
  FORM_ACCSUM_DETAIL: detail,
  FORM_ISLAM_ACCSUM_DETAIL: detail,
  FORM_VA_STMTRPT_DETAIL: detail,
  FORM_DPACSVS_DETAIL: deposits,
  FORM_ISL_DPACSVS_DETAIL: deposits,
  FORM_LOANISS_DETAIL: loans,
  FORM_LOANINQ_DETAIL: loans,
  FRM_PREF_CURR: preferredCurrency,
  FRM_PREF_CURR_EXT: preferredCurrency,
  FORM_CASASVS_DETAIL_CLK: transaction,
});

/*
 * Importing this module runs the modules below for their registrations, while the forms' own code
 * waits behind import functions. Each form ID is registered with the function that loads its
 * module, and forms defined in the same module share one.
 */
import { VFLR } from '../../framework/core/registries';
import './aggregation';
import './bank-files';
import './holding-rows';
import './holdings';
import './portfolio-lists';
import './summary';
import './transactions';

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

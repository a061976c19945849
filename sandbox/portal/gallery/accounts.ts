/*
 * Supplies the rows and columns of an account list, kept apart from any one list so that several
 * can share them.
 */
import { ownAccounts } from '../accounts/balances';
import { currencyFrom, type Column } from '../build';
import { accountRow } from '../data/accounts';
import type { Rows } from '../share';

export const accountRows: Rows = (call) => ownAccounts(call).map(accountRow);

/**
 * Spread into the available balance below, which makes it the first column to sort by, from the
 * highest down.
 */
const firstSort = { FLD_SORT_POSITION: '1', FLD_SORT_ORDER: 'DESC' };

/**
 * Both amounts name OD_CCY_CODE as the source of their currency, so rows need that field.
 */
export const accountColumns: Column[] = [
  ['OD_ACC_NAME', ['Account', 'الحساب']],
  ['CURR_AVAIL_BAL_AMT', ['Available', 'الرصيد المتاح'], 'amount', { ...currencyFrom('OD_CCY_CODE'), ...firstSort }],
  ['OD_ACC_NO', ['Number', 'الرقم']],
  ['OD_ACC_TYPE_2', ['Type', 'النوع']],
  ['LEDGER_BAL_AMT', ['Balance', 'الرصيد'], 'amount', { place: 'details', ...currencyFrom('OD_CCY_CODE') }],
  ['COD_BIC', ['BIC', 'رمز السويفت'], 'string', { place: 'details' }],
  ['OD_CCY_CODE', ['Currency', 'العملة'], 'string', { place: 'details' }],
  ['OD_PORTAL_ACC_NO', ['Account ID', 'معرف الحساب'], 'string', { place: 'never' }],
];

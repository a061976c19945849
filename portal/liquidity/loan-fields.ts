// The fields of loans between the company's firms, and of agreements on them, for banks that don't describe these forms.
import { TRB } from '../../framework/core/bundles';
import { combo, hidden, inCurrency, item, listed, needed, panel, readOnly } from '../shell/items';
import { usualWindow } from '../shell/window';
import { say } from './codes';
import { agreement, amendment, drawdown } from '.';

/**
 * Four digits allow at most 9999. What a caller passes comes last, so it can override these
 * defaults.
 */
const number = (itemId: string, more = {}) => item('TEXT', itemId, { maxLength: 4, vType: 'NUMERIC', ...more });
/**
 * The currency is given as the name of the field that holds it, not as a code such as EUR. That is
 * why each form also has this field, hidden.
 */
const amount = (itemId: string, currency: string) => item('AMOUNT', itemId, { ...needed, ...inCurrency(currency) });
/**
 * The label key is the prefix with the code: "LBL_POSTING_CYCLE_" and "M" give
 * LBL_POSTING_CYCLE_M. An empty list looks up no labels.
 */
const among = (itemId: string, codes: string[], prefix: string) => combo(itemId, codes, (code) => say(prefix + code), needed);
const yesNo = (itemId: string) => combo(itemId, ['Y', 'N'], (code) => say(code === 'Y' ? 'LBL_YES' : 'LBL_NO'), needed);

/**
 * Shared by a new agreement and its amendment, so a field added here appears in both. Each call
 * builds new items, and the two windows share none.
 */
const terms = () => [
  item('DATE', 'AGRMNT_START_DATE', needed),
  item('DATE', 'AGRMNT_END_DATE', needed),
  number('AGRMNT_NOT_PERIOD_DAYS', needed),
  amount('AGRMNT_LIMIT_AMOUNT', 'AGRMNT_CCY'),
  ...hidden('AGRMNT_CCY'),
  // The bank names the choices.
  among('AGRMNT_LIMIT_BREACH_TYPE', [], ''),
  among('AGRMNT_HANDLING_TYPE', [], ''),
  ...['AGRMNT_DAYS', 'AGRMNT_MONTHS', 'AGRMNT_YEARS'].map((field) => number(field)),
  yesNo('AGRMNT_PARTIAL_REPAY_TYPE'),
];
/**
 * Accounts are looked up under the agreement's codes, the parties of a drawdown under its own.
 */
const account = (field: string) => listed(field, 'WGT_LOAN_ACCOUNTS', 'INSTR_ACC_NO', agreement.codes);
const party = (field: string) => listed(field, 'WGT_LOAN_PARTIES', 'LOAN_TR_ACC_NO', drawdown.codes);

/**
 * The title follows from the function code of the opening, so a new form needs a TXN_MSG_ label
 * for it.
 */
const usual = ({ form, codes }: typeof agreement, items: Parameters<typeof usualWindow>[0]['items']): void =>
  usualWindow({ formId: form, title: say(`TXN_MSG_${codes.function}`), bundleKey: TRB.LQDY, items, containers: {} });

usual(agreement, [account('AGRMNT_HEADER_ACC_NO'), account('AGRMNT_PRTCPNT_ACC_NO'), ...terms()]);
// The accounts of an existing agreement can be read but not chosen again; its terms stay open to
// change.
usual(amendment, [...readOnly('AGRMNT_ID', 'AGRMNT_HEADER_ACC_NO', 'AGRMNT_PRTCPNT_ACC_NO'), ...terms()]);
// The agreement is listed under the codes of agreements, although the form is a drawdown. It
// stands outside the panel that holds the details of the loan itself.
usual(drawdown, [
  listed('LOAN_TR_AGRMNT_ID', 'WGT_LOAN_AGREEMENTS', 'LOAN_TR_AGRMNT_ID', agreement.codes),
  ...hidden('TENOR_MAX_DAYS'),
  panel(
    'DRAWDOWN_DETAILS_PANEL',
    item('COMBO', 'LOAN_TR_CRITERIA_TEMP_COMBO_ID', { includeSelectInd: 'Y' }),
    party('LOAN_TR_FROM_ACC_NO'),
    party('LOAN_TR_TO_ACC_NO'),
    amount('LOAN_TR_AMOUNT', 'LOAN_TR_CCY'),
    ...hidden('LOAN_TR_CCY'),
    ...['LOAN_TR_DAYS', 'LOAN_TR_MONTHS', 'LOAN_TR_YEARS'].map((field) => number(field)),
    item('COMBO', 'LOAN_TR_BASE_RATE_NR', { ...needed, includeSelectInd: 'Y' }),
    yesNo('LOAN_TR_TENOR_FIXED_RATE'),
    among('LOAN_TR_RATE_REFRESH_FREQ', ['M', 'Q'], 'LBL_POSTING_CYCLE_'),
    among('LOAN_TR_REPAYMENT_TERMS', ['PPI', 'RP', 'IO'], 'LBL_REPAY_TERMS_'),
    yesNo('LOAN_TR_TENOR_PRTL_REPAYMNT'),
    yesNo('LOAN_TR_POST_INTEREST'),
    among('LOAN_TR_INTEREST_POSTING_OPTION', ['END', 'CYCLE'], 'LBL_INT_POST_OPT_'),
    among('LOAN_TR_POSTING_CYCLE', ['M', 'Q'], 'LBL_POSTING_CYCLE_'),
  ),
]);

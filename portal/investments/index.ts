// Investments: how each form opens, what it is for, and where its rules are.
import { VFLR } from '../../framework/core/registries';
import { agreements } from '../activity/agreements';
import { ActionButtonsMapBySubProd, usualButtons } from '../activity/detail-buttons';
import { fromAccountRow } from '../shell/account-row';
import { same } from '../shell/fill';
import { inWindow, rowMenu, workspaceMenu, type Opening } from '../shell/open';
import { EARH, storedElsewhere, transactionForm } from '../shell/transactions';
import type { Codes } from '../shell/ask';
import type { Row } from '../shell/form';

const codes = (subProduct: string, functionCode: string, page: string): Codes => ({
  product: 'INVST',
  subProduct,
  function: functionCode,
  page,
});

export const booking = transactionForm({
  form: 'FORM_INVEST_DEPOSIT_BOOK',
  container: 'CONTAINER_DEPOSIT_BOOKING',
  sets: ['IMPL_DEPOSIT_BOOKING'],
  exit: 'CANCEL',
  codes: codes('INVSTDB', 'BOOKING', 'PGTIDE'),
  rules: () => import('./booking'),
});
export const redemption = transactionForm({
  form: 'FORM_DEPOSIT_REDEEM',
  container: 'CONTAINER_DEPOSIT_REDEEM',
  sets: ['IMPL_REDEEM_DEPOSIT'],
  exit: 'CANCEL',
  codes: codes('INVSTRED', 'DPREDEM', 'PGTIDE'),
  rules: () => import('./redeem'),
});

/** Ends a deposit. Shows its booking, with its value today and at its last day. */
export const wholeRedemption: Opening = {
  ...booking,
  container: 'CONTAINER_TE_REDEEM',
  mode: 'view',
  fill: { ...same('REFERENCE_NO', 'TENOR', 'MATURITY_AMOUNT'), BAL_TO_DATE: 'AVAIL_BALANCE' },
  set: { MODE: 'DETAIL', TYPE: 'REDEEM' },
  extra: (row) => row,
};
rowMenu({ INVST_TIDE_REDEEM: wholeRedemption });

/** Rejected orders of these kinds can't be changed: the user makes new ones. */
ActionButtonsMapBySubProd.INVST = Object.fromEntries(
  [booking, redemption].map(({ codes: { subProduct } }) => [subProduct, { ...usualButtons, RO: [] }]),
);

// ---- funds: three forms with the same function code

const ofFunds = { codes: codes('INVSTMF', 'MFKING', 'SUBMF'), rules: () => import('./funds') };
export const subscription = transactionForm({
  ...ofFunds,
  form: 'FORM_INVST_MF',
  container: 'CONTAINER_INVST_MF',
  exit: 'CANCEL',
  knownBy: 'INPUT_DEBIT_ORG_ACC_NO',
});
export const sale = transactionForm({
  ...ofFunds,
  form: 'FORM_INVEST_MF_REDEEM',
  container: 'CONT_INVST_MF_REDEEM',
  exit: 'CANCEL',
  knownBy: 'REDEEM',
});
export const exchange = transactionForm({
  ...ofFunds,
  form: 'FORM_INVST_MF_SWITCH',
  container: 'CONT_INVST_MF_SWITCH',
  exit: 'CANCEL',
  knownBy: 'SWITCH',
});
const holding = {
  ...same('FUND_CURR', 'FUND_NAME', 'FUND_CODE', 'UNIT_HELD', 'MV_CLEAR_HELD_UNIT', 'MV_LOCKED_UNIT', 'LOCKED_UNIT', 'CLR_HELD_UNIT'),
  INVEST_ACCOUNT: 'INVST_ACC_NO',
  NAV: 'NAV_MF',
  INPUT_DEBIT_CURRENCY: 'FUND_CURR',
};
rowMenu({
  INV_MF_INIT: { ...subscription, fill: { ...same('FUND_NAME', 'FUND_CODE', 'FUND_CURR'), NAV: 'NAV_AMT' }, set: { MODE: 'INIT' } },
  INVST_MF_REDEEM: {
    ...sale,
    fill: { ...holding, ...same('MIN_REDEEM_AMOUNT', 'VALUE_DATE', 'SETTLEMENT_ACC_NO', 'SETTLEMENT_CURRENCY') },
  },
  INVST_MF_SWITCH: { ...exchange, fill: { ...holding, INPUT_DEBIT_ACC_NO: 'INVEST_ACCOUNT' } },
});

// ---- money-market funds

const ofMoneyMarket = () => import('./money-market');
export const purchase = transactionForm({
  form: 'FUND_SUBSCRIPTION',
  container: 'FUND_SUBSCR_CONTR',
  sets: ['IMPL_FUND_SUBSCRIPTION'],
  mode: 'edit',
  exit: 'CANCEL',
  codes: codes('MMF', 'SUBSCR', 'MMFSUB'),
  rules: ofMoneyMarket,
});
export const withdrawal = transactionForm({
  form: 'FUND_REDEMPTION',
  container: 'FUND_REDEMPTION_CONTR',
  sets: ['IMPL_FUND_REDEMPTION'],
  mode: 'edit',
  exit: 'CANCEL',
  codes: codes('MMF', 'REDMPT', 'MMFRED'),
  rules: ofMoneyMarket,
});
VFLR.registerFiles({ INVESTMENT_DETAILS_FORM: ofMoneyMarket });
/** The facts about a fund, from wherever the form is opened. */
const ofFund = ['FOLIO_ID', 'INVESTMENT_ACC_NO', 'FUND_NAME', 'FUND_HOUSE', 'FUND_CATEGORY', 'FUND_CURRENCY', 'NAV', 'NAV_DATE'] as const;
export const ofPurchase = [...ofFund, 'MIN_SUBSCRIPTION', 'MAX_SUBSCRIPTION', 'SUBSR_CT_OFF'] as const;
export const ofWithdrawal = [
  ...ofFund,
  'UNITS',
  'INVESTMENT_AMOUNT',
  'GAIN_LOSS_AMT',
  'MIN_REDEMPTION',
  'MAX_REDEMPTION',
  'REDEM_CT_OFF',
  'DEBIT_ACC_NO',
  'DEBIT_ACC_NAME',
  'DEBIT_ACC_ALIAS_NAME',
  'DEBIT_CURRENCY',
  'DEBIT_ACC_TYPE',
  'DEBIT_BRANCH',
] as const;
export const moneyMarketDetails: Opening = {
  form: 'INVESTMENT_DETAILS_FORM',
  container: 'INVESTMENT_DETAILS_CONTR',
  mode: 'view',
  exit: 'CLOSE',
  extra: (row) => ({ TXN_DTLS: row }),
  fill: same('WORTH', ...ofPurchase, ...ofWithdrawal),
};
rowMenu({
  MMF_DETAILS: moneyMarketDetails,
  // Opened from the list of all funds: the company may not have this one yet.
  MMF_SUBSCRIBE: { ...purchase, extra: (row) => ({ openedFrom: 'MMFSearch', recordData: row }), fill: same(...ofPurchase) },
});
workspaceMenu({
  INVST_ACTIVITYSUMMARY_MENU: inWindow('WGT_INVST_ACTI_SUMMARY', 0, 320, undefined, [
    'WSPACE_ACTIVITY_SUMMARY',
    'IMPL_FUND_SUBSCRIPTION',
    'IMPL_FUND_REDEMPTION',
  ]),
});

// ---- windows at a desk

/** By function: the sub-product and the page. */
const functions = {
  BOKING: ['TIMEDE', 'INVT_TD'],
  CBKING: ['CALLDE', 'INVT_TD'],
  AMSTIR: ['TIMEDE', 'INVST_AMSI'],
  AMCDSI: ['CALLDE', 'INVST_AMSI'],
  WHDRWL: ['TIMEDE', 'INVST_WIDR'],
  DECALL: ['CALLDE', 'INVST_WIDR'],
  CDTPUP: ['CALLDE', 'INVST_TOPUP'],
} as const;
export type DepositFunction = keyof typeof functions;
export const depositCodes = (code: DepositFunction): Codes => ({ ...codes(functions[code][0], code, functions[code][1]), name: 'invst' });

/** Registers a window. It may also serve deposits on call, with another function code. Rows of deposits offer it under the first code. */
function depositWindow(form: string, rules: () => Promise<unknown>, ...served: DepositFunction[]): void {
  const fill = {
    // Lists of deposits need not have the reference for changes.
    BOOKING_REFERENCE_NO: ({ INVST_UNIQ_REF_NO, Deposit_Ref_No }: Row) => INVST_UNIQ_REF_NO || Deposit_Ref_No,
    DEPOSIT_TYPE: 'DEPOSIT_TYPE',
  };
  for (const code of served.toReversed()) {
    const opening = transactionForm({ form, container: form, exit: 'CUSTOM', codes: depositCodes(code), rules, fill });
    const { product, subProduct } = opening.codes;
    EARH.registerHandler(product, subProduct, code, async (row: Row) => (await import('./rejected')).openRejected(opening, row));
    if (code === served[0]) rowMenu({ [`INVST_${code}`]: opening });
  }
}
const changes = () => import('./changes');
depositWindow('InvestmentFormPanelId', () => import('./new-deposit'), 'BOKING', 'CBKING');
depositWindow('AmendSSIFormPanelId', changes, 'AMSTIR', 'AMCDSI');
depositWindow('CallonCallFormPanelId', changes, 'DECALL');
depositWindow('RedeemFormPanelId', changes, 'WHDRWL');
depositWindow('TopupFormPanelId', changes, 'CDTPUP');

for (const code of ['BOKING', 'CBKING', 'AMSTIR', 'AMCDSI', 'DECALL', 'WHDRWL'])
  agreements.set(code, async (...changed) => (await import('./agreement')).showChanged(...changed));

for (const code of Object.keys(functions)) storedElsewhere.set(code, async (row) => (await import('./stored')).askOrder(row));

/** The table of the rates for this company. */
VFLR.registerFiles({ productRateCardWinId: () => import('./customer-rates') });

rowMenu({
  CONTEXT_DEPOSIT_BOOKING: {
    ...booking,
    fill: fromAccountRow({
      shown: 'INPUT_DEBIT_ORG_ACC_NO',
      number: 'INPUT_DEBIT_ACC_NO',
      currency: ['INPUT_DEBIT_CURRENCY', 'SERVICE_CCY'],
      available: 'AVAIL_BALANCE',
    }),
  },
  DEPOSIT_REDEEM: { ...redemption, fill: { INPUT_DEBIT_ACC_NO: 'DEPOSIT_ID' } },
});

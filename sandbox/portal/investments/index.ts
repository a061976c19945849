/*
 * Puts deposits and funds together as one array of shares, which holds the parts from the
 * neighbouring modules followed by the screens that belong to no single one of them. Those screens
 * are joined by widget name: the row menu attaches to the list of deposits, and the workspace
 * places that list next to the fund lists that the mutual-fund and money-market parts declare. A
 * widget that is renamed in one of those modules therefore has to be renamed in the workspace too.
 */
import { help } from './help';
import { currencyFrom, list, multiWidget, rowMenu, workspace, workspaceMenu } from '../build';
import { payingAccount } from '../payments/shared';
import type { Share } from '../share';
import { depositChanges } from './deposit-changes';
import { depositRows } from './deposits';
import { moneyMarket } from './money-market';
import { mutualFunds } from './mutual-funds';
import { offers } from './offers';
import { placeLabel, placesOf } from './places';
import { comingDeposits } from './products';
import { timeDeposits } from './time-deposits';

/** Money that is put to work: deposits and funds. */
export const investments: Share[] = [
  help,
  ...timeDeposits,
  ...depositChanges,
  ...offers,
  ...mutualFunds,
  ...moneyMarket,
  list({
    widget: 'WGT_DEPOSIT_ACCOUNTS',
    title: ['Accounts, also at other banks', 'الحسابات، ولدى بنوك أخرى أيضاً'],
    codes: ['INVST', 'TIMEDE', 'BOKING'],
    // The label is set after the spread, so it replaces any INPUT_ORG_ACC_NO that payingAccount
    // supplies. INPUT_DEBIT_CURRENCY has to come from payingAccount, because the amount column
    // takes its currency from that field.
    rows: ({ ledger, user }) =>
      placesOf(ledger, user.gcif).map((account) => ({ ...payingAccount(account), INPUT_ORG_ACC_NO: placeLabel(account) })),
    columns: [
      ['INPUT_ORG_ACC_NO', ['Account', 'الحساب']],
      ['CURR_AVAIL_BAL_AMT', ['Available', 'المتاح'], 'amount', currencyFrom('INPUT_DEBIT_CURRENCY')],
    ],
  }),
  list({
    widget: 'WGT_INVST_LIST',
    title: ['Deposits', 'الودائع'],
    view: 'INVST_LIST_VIEW',
    // Deposits from the ledger come first and those still on their way follow. Both sources have
    // to use the same field names, DEPOSIT_CCY among them, as one set of columns shows them all.
    rows: ({ ledger, user }) => [...depositRows(ledger, user), ...comingDeposits(ledger, user)],
    columns: [
      ['DEPOSIT_NAME', ['Deposit', 'الوديعة']],
      ['DEPOSIT_AMOUNT', ['Amount', 'المبلغ'], 'amount', currencyFrom('DEPOSIT_CCY')],
      ['INTEREST_RATE', ['Percent', 'بالمئة'], 'float'],
      ['MATURITY_DATE', ['Until', 'حتى'], 'date'],
    ],
  }),
  rowMenu('WGT_INVST_LIST', {
    DEPOSIT_DETAILS: ['Details', 'التفاصيل'],
    DEPOSIT_REDEEM: { label: ['Take money out', 'استرداد المبلغ'], needs: 'SAVE_TXN' },
    INVST_TIDE_REDEEM: { label: ['End it today', 'إنهاؤها اليوم'], needs: 'SAVE_TXN' },
    INVST_DECALL: { label: ['Take money out', 'سحب المبلغ'], needs: 'SAVE_TXN' },
    INVST_CDTPUP: { label: ['Add money', 'زيادة المبلغ'], needs: 'SAVE_TXN' },
    INVST_AMSTIR: { label: ['Other instructions', 'تعليمات أخرى'], needs: 'SAVE_TXN' },
  }),
  workspace(
    'INVESTMENTS',
    ['Investments', 'الاستثمارات'],
    [
      [['Deposits', 'الودائع'], 'WGT_INVST_LIST'],
      [['Funds', 'الصناديق'], 'WGT_FUND_HOLDINGS', 'WGT_MMF_HOLDINGS', 'WGT_FUNDS', 'WGT_MMF_SEARCH'],
    ],
  ),
  workspaceMenu('INVESTMENTS', {
    DEPOSIT_BOOKING: { label: ['Book a deposit', 'ربط وديعة'], needs: 'SAVE_TXN' },
    INVST_ACTIVITYSUMMARY_MENU: ['Under way', 'قيد التنفيذ'],
  }),
  multiWidget('WGT_INVST_ACTI_SUMMARY', ['Investments under way', 'استثمارات قيد التنفيذ'], 'INDEXED', {
    WGT_ACT_AUTH_INVST: ['To approve', 'للاعتماد'],
    WGT_ACT_REJ_INVST: ['Rejected', 'مرفوضة'],
  }),
];

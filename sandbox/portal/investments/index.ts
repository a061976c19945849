import { list, rowMenu, workspace, workspaceMenu } from '../build';
import type { Share } from '../share';
import { depositChanges } from './deposit-changes';
import { depositRows } from './deposits';
import { moneyMarket } from './money-market';
import { mutualFunds } from './mutual-funds';
import { offers } from './offers';
import { timeDeposits } from './time-deposits';

const inCurrency = (LINKED_SOURCE_CCY: string) => ({ LINKED_SOURCE_CCY, FLD_APPEND_CURRENCY_MODE: 'SUFFIX' });

/** Money that is put to work: deposits and funds. */
export const investments: Share[] = [
  ...timeDeposits,
  ...depositChanges,
  ...offers,
  ...mutualFunds,
  ...moneyMarket,
  list({
    widget: 'WGT_INVST_LIST',
    title: ['Deposits', 'الودائع'],
    view: 'INVST_LIST_VIEW',
    rows: ({ ledger, user }) => depositRows(ledger, user.gcif),
    columns: [
      ['DEPOSIT_NAME', ['Deposit', 'الوديعة']],
      ['DEPOSIT_AMOUNT', ['Amount', 'المبلغ'], 'amount', inCurrency('DEPOSIT_CCY')],
      ['INTEREST_RATE', ['Percent', 'بالمئة']],
      ['MATURITY_DATE', ['Until', 'حتى'], 'date'],
    ],
  }),
  rowMenu('WGT_INVST_LIST', {
    DEPOSIT_DETAILS: ['Details', 'التفاصيل'],
    DEPOSIT_REDEEM: { label: ['Take money out', 'استرداد المبلغ'], needs: 'SAVE_TXN' },
    INVST_DECALL: { label: ['Call money back', 'طلب استرداد'], needs: 'SAVE_TXN' },
    INVST_CDTPUP: { label: ['Add money', 'زيادة المبلغ'], needs: 'SAVE_TXN' },
    INVST_AMSTIR: { label: ['Other instructions', 'تعليمات أخرى'], needs: 'SAVE_TXN' },
  }),
  workspace(
    'INVESTMENTS',
    ['Investments', 'الاستثمارات'],
    [
      [['Deposits', 'الودائع'], 'WGT_INVST_LIST'],
      [['Funds', 'الصناديق'], 'WGT_FUND_HOLDINGS', 'WGT_MMF_HOLDINGS', 'WGT_FUNDS'],
    ],
  ),
  workspaceMenu('INVESTMENTS', { DEPOSIT_BOOKING: { label: ['Book a deposit', 'ربط وديعة'], needs: 'SAVE_TXN' } }),
];

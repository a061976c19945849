/*
 * Supplies the lists of one gallery workspace: the user's own accounts, the statement of the first
 * of them, and the transactions in status RA that the user may see. Each list gets a function of
 * the call for its rows, so they are worked out from that call's user and ledger. The workspace at
 * the end places the widgets by the ids that the lists declare, so an id has to change in both
 * places.
 */
import { ownAccounts } from '../accounts/balances';
import { currencyFrom, list, workspace, type Column } from '../build';
import { accountRow, current, type Account } from '../data/accounts';
import { statement } from '../data/statements';
import type { Rows, Share } from '../share';
import { transactionRow, visibleTo } from '../transactions';
import { accountColumns } from './accounts';

/**
 * The order in which ownAccounts returns the accounts decides whose statement is shown.
 */
const mainStatement: Rows = (call) => statement(ownAccounts(call)[0]);

const statementColumns: Column[] = [
  ['DESCRIPTION', ['Description', 'الوصف']],
  ['TXN_AMOUNT', ['Amount', 'المبلغ'], 'amount', currencyFrom('OD_CCY_CODE')],
  ['TRANSACTION_DATE', ['Date', 'التاريخ'], 'date'],
  ['BALANCE_AMT', ['Balance', 'الرصيد'], 'amount', currencyFrom('OD_CCY_CODE')],
  ['TXN_REF_NUM', ['Reference', 'المرجع'], 'string', { place: 'details' }],
];

/** Rows of savings accounts offer no payment. */
const menusOf = ({ type }: Account) => (type === current ? { GALLERY_PAY: '', GALLERY_DETAILS: '' } : { GALLERY_DETAILS: '' });

export const lists: Share[] = [
  list({
    widget: 'WGT_GALLERY_ACCOUNTS',
    title: ['Accounts', 'الحسابات'],
    columns: accountColumns,
    // MENUS_AVAILABLE uses the keys of `menu` below: a current account carries GALLERY_PAY and
    // GALLERY_DETAILS, another type just GALLERY_DETAILS.
    rows: (call) => ownAccounts(call).map((account) => ({ ...accountRow(account), MENUS_AVAILABLE: menusOf(account) })),
    menu: {
      GALLERY_PAY: { label: ['Pay from here', 'ادفع من هذا الحساب'], container: 'CONT_GALLERY_PLAIN', isApp: true },
      GALLERY_DETAILS: { label: ['Details', 'التفاصيل'], container: 'CONT_GALLERY', isApp: true },
    },
  }),
  list({
    widget: 'WGT_GALLERY_STATEMENT',
    title: ['Statement', 'كشف الحساب'],
    columns: statementColumns,
    rows: mainStatement,
    more: { FLD_RECORDS_PER_PAGE: '25', FLD_TOOLS_LIST: 'refresh,collapse,csv,excel,pdf,print,help' },
  }),
  list({
    widget: 'WGT_GALLERY_PENDING',
    title: ['Waiting for approval', 'بانتظار الاعتماد'],
    columns: [
      ['ACTION_DISPVAL', ['Kind', 'النوع']],
      ['TXN_AMOUNT', ['Amount', 'المبلغ'], 'amount', currencyFrom('TXN_CCY')],
      ['TXN_TO', ['To', 'إلى']],
      ['OD_MAKER_ID', ['Made by', 'أنشأها']],
      ['OD_MAKER_DATE', ['Made on', 'تاريخ الإنشاء'], 'date'],
    ],
    // The status is tested first, so visibleTo is asked about RA transactions alone.
    rows: ({ ledger, user }) => {
      return ledger.transactions.filter((each) => each.status === 'RA' && visibleTo(user, each)).map(transactionRow);
    },
  }),
  workspace(
    'GALLERY_LISTS',
    ['Lists', 'القوائم'],
    [
      [['Accounts', 'الحسابات'], 'WGT_GALLERY_ACCOUNTS', 'WGT_GALLERY_PENDING'],
      [['Statement', 'كشف الحساب'], 'WGT_GALLERY_STATEMENT'],
    ],
  ),
];

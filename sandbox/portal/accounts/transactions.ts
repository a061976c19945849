import { list } from '../build';
import { statement } from '../data/statements';
import type { Rows, Share } from '../share';

/** The bank books during its working day. */
const timeOf = (index: number): string => `${String(17 - (index % 7)).padStart(2, '0')}:${String((index * 13) % 60).padStart(2, '0')}`;

const mainAccount: Rows = ({ ledger, user }) => {
  const account = ledger.accounts.find(({ gcif }) => gcif === user.gcif)!;
  return statement(account).map((line, index) => ({ ...line, TXN_DATE: `${line.TRANSACTION_DATE} ${timeOf(index)}` }));
};

const withCurrency = { LINKED_SOURCE_CCY: 'OD_CCY_CODE', FLD_APPEND_CURRENCY_MODE: 'SUFFIX' };

export const transactions: Share[] = [
  list({
    widget: 'WGT_STMT_DETAIL', title: ['Operating account', 'حساب التشغيل'], codes: ['CORESVS', 'CASASVS', 'VSBLTY'], rows: mainAccount,
    columns: [
      ['DESCRIPTION', ['Description', 'الوصف']],
      ['TXN_AMOUNT', ['Amount', 'المبلغ'], 'amount', withCurrency],
      ['TXN_DATE', ['Date', 'التاريخ'], 'date'],
      ['BALANCE_AMT', ['Balance', 'الرصيد'], 'amount', withCurrency],
      ['VALUE_DATE', ['Value date', 'تاريخ القيد'], 'date'],
      ['TXN_REF_NUM', ['Reference', 'المرجع']],
    ],
    more: { TEMPLATE_ID: 'GROUPED', TEMPLATE_CONFIG: 'telvori/UITemplates/{FRAMEWORK}/customGroupingGrid.vqtpl', FLD_RECORDS_PER_PAGE: '25' },
  }),
];

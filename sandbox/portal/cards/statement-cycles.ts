import { rowMenu } from '../build';
import { refuse } from '../refusals';
import type { Answer, Share } from '../share';
import { cycles, cycleTable } from './cycles';

const list: Answer = () => ({
  success: 'true',
  STMT_CYCLES: cycles().map(([START_DT, END_DT]) => ({
    POST_DT: END_DT,
    START_DT,
    END_DT,
    FileName: `${START_DT}_${END_DT}`.replaceAll('/', '-'),
  })),
});
/** The file lies ready under a name that says whose it is. */
const download: Answer = ({ params: { ACC_NO_DOWNLOAD: number, FILE_NAME: name }, ledger, user }) =>
  cycleTable(ledger, user, number, name) ? { success: 'true', FILE_URL: `CYCLE/${number}/${name}` } : refuse('UNKNOWN_TXN');

export const statementCycles: Share[] = [
  ...['WGT_CARD_SUMMARY_D', 'WGT_LIQPOS_SEC'].map((widget) =>
    rowMenu(widget, { VIEW_CREDIT_CARD_STATEMENT: ['Monthly statements', 'الكشوف الشهرية'] }),
  ),
  {
    replies: { 'STMT_ACTION VSBLTY': list, 'STMT_ACTION_DOWNLOAD VSBLTY': download },
    texts: {
      CASH: {
        LBL_STATEMENTS: ['Monthly statements', 'الكشوف الشهرية'],
        LBL_START_DT: ['From', 'من'],
        LBL_END_DT: ['To', 'إلى'],
        LBL_NO_STATEMENTS: ['There is no statement yet.', 'لا توجد كشوف بعد.'],
        LBL_CLOSE: ['Close', 'إغلاق'],
      },
    },
  },
];

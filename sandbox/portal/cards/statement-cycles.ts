/*
 * Shows the movements on a company's credit cards and offers monthly statements for download. The
 * app first asks for the periods, then sends one of their file names back with a number; the
 * download reply builds the table just to see whether there is one, and answers with an address
 * made of both. The list of movements is turned round at the end, so each card's opening purchases
 * come after its later lines.
 */
import { currencyFrom, groupedByDay, list, rowMenu } from '../build';
import { masked } from '../data/accounts';
import { amountText } from '../money';
import { refuse } from '../refusals';
import type { Answer, Rows, Share } from '../share';
import { cycles, cycleTable } from './cycles';
import { cards, linesOf } from './ledger';

/**
 * The periods don't depend on the card, so the request isn't looked at. Slashes in the dates
 * become dashes because FileName later forms one segment of the download's path; cycleTable turns
 * them back before it reads the dates.
 */
const listed: Answer = () => ({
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

/** What the cards have paid, and what has reached them. */
const transactions: Rows = ({ ledger, user }) =>
  cards
    .filter(({ gcif }) => gcif === user.gcif)
    .flatMap((card) =>
      linesOf(ledger, card).map(({ on, text, units }) => ({
        CARD_NO: masked(card.number),
        DESCRIPTION: text,
        TXN_AMOUNT: amountText(units, card.currency),
        CCY: card.currency,
        TXN_DT: on,
      })),
    )
    .toReversed();

export const statementCycles: Share[] = [
  list({
    widget: 'WGT_CARD_TXN_SUMMARY',
    title: ['Card transactions', 'حركات البطاقات'],
    codes: ['CORESVS', 'CARDSVS', 'VSBLTY'],
    rows: transactions,
    columns: [
      ['DESCRIPTION', ['Description', 'الوصف']],
      ['TXN_AMOUNT', ['Amount', 'المبلغ'], 'amount', currencyFrom('CCY')],
      ['CARD_NO', ['Card', 'البطاقة']],
      ['TXN_DT', ['Date', 'التاريخ'], 'date'],
    ],
    more: groupedByDay,
  }),
  ...['WGT_CARD_SUMMARY_D', 'WGT_LIQPOS_SEC'].map((widget) =>
    rowMenu(widget, { VIEW_CREDIT_CARD_STATEMENT: ['Monthly statements', 'الكشوف الشهرية'] }),
  ),
  {
    replies: { 'STMT_ACTION VSBLTY': listed, 'STMT_ACTION_DOWNLOAD VSBLTY': download },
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

/*
 * Builds the list of advices from the statements of the user's company. Nothing is stored: each
 * request goes through the ledger's accounts with the user's gcif, keeps the statement lines whose
 * PAPER is one of three known kinds, and sorts them by date across all those accounts.
 */
import { list } from '../build';
import { statement } from '../data/statements';
import { dateOrder } from '../dates';
import type { Rows } from '../share';
import { words } from '../words';

/**
 * The keys decide which lines become advices: a statement line with another PAPER, or with none,
 * is left out. A new kind needs only an entry here.
 */
const names = {
  CREDIT: words('Credit advice', 'إشعار دائن'),
  DEBIT: words('Debit advice', 'إشعار مدين'),
  SWIFT: words('SWIFT advice', 'إشعار سويفت'),
};
/**
 * Asks for own keys only, so a value such as "constructor" does not pass as it would with the in
 * operator. A missing PAPER becomes the text "undefined", which is no key either.
 */
const isAdvice = (paper: unknown): paper is keyof typeof names => Object.hasOwn(names, String(paper));

/** The lines of statements that the bank has written something about, the newest first. */
const rows: Rows = ({ ledger, user }) =>
  ledger.accounts
    .filter(({ gcif }) => gcif === user.gcif)
    .flatMap((account) =>
      statement(account, ledger.transactions).flatMap(({ PAPER, TXN_REF_NUM, TRANSACTION_DATE, DESCRIPTION }) =>
        isAdvice(PAPER)
          ? {
              REPORT_NAME: names[PAPER],
              REPORT_SEQUENCE: [PAPER, account.number, TXN_REF_NUM].join('/'),
              REPORT_GEN_CHAR_DT: String(TRANSACTION_DATE),
              BOOKING_REF_NO: TXN_REF_NUM,
              PRODUCT: DESCRIPTION,
            }
          : [],
      ),
    )
    .sort((one, other) => dateOrder(other.REPORT_GEN_CHAR_DT) - dateOrder(one.REPORT_GEN_CHAR_DT));

/**
 * Each column takes the row member of the same name. REPORT_SEQUENCE has no column: it joins kind,
 * account and reference, so one reference booked in two accounts still gives two different values.
 * The reports workspace places this list by its widget ID, so the two must stay equal.
 */
export const advices = list({
  widget: 'ADVICES_LIST_VIEW',
  title: ['Advices', 'الإشعارات'],
  rows,
  columns: [
    ['REPORT_NAME', ['Advice', 'الإشعار'], 'string', { FLD_DD_REQ_IND: 'Y' }],
    ['PRODUCT', ['About', 'بخصوص']],
    ['REPORT_GEN_CHAR_DT', ['Written on', 'تاريخ الكتابة'], 'date'],
    ['BOOKING_REF_NO', ['Reference', 'المرجع']],
  ],
});

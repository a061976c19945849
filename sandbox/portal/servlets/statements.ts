import { signed } from '../accounts/detail-view';
import { ibanOf, type Account } from '../data/accounts';
import { companies } from '../data/companies';
import { statement } from '../data/statements';
import { daysFromNow } from '../dates';
import { toOfx, type Book } from '../files/ofx';
import type { Table } from '../files/table';
import type { Ledger, User } from '../ledger';
import { amountText } from '../money';
import type { Servlet } from '../portal-env';
import type { Fields } from '../transactions';
import { localised, words } from '../words';
import { makers } from './export';

/** What papers call the fields of a line. */
export const label = {
  ACCOUNT: words('Account', 'الحساب'),
  ACCOUNT_NUMBER: words('Number', 'الرقم'),
  TRANSACTION_DATE: words('Date', 'التاريخ'),
  VALUE_DATE: words('Value date', 'تاريخ القيد'),
  DESCRIPTION: words('Description', 'الوصف'),
  PAYMENT_DETAILS: words('Purpose', 'الغرض'),
  TXN_AMOUNT: words('Amount', 'المبلغ'),
  OD_CCY_CODE: words('Currency', 'العملة'),
  BALANCE_AMT: words('Balance', 'الرصيد'),
  TXN_REF_NUM: words('Reference', 'المرجع'),
};

/** A month, "yyyy-mm", or the first and the last day. */
const isWithin = (date: string, [first, last = `${first}-31`]: string[]): boolean => {
  const day = date.split('/').reverse().join('-');
  return day >= first && day <= last;
};

/** On paper, what was there before and what came and went add up to what is there now. */
function framed(lines: Fields[], { number, currency }: Account): Fields[] {
  const [first, last] = [lines[0], lines.at(-1)];
  if (!first || !last) return [];
  const units = lines.map(({ TXN_AMOUNT }) => signed(TXN_AMOUNT, currency));
  const together = (isIn: boolean) =>
    amountText(
      units.filter((each) => each >= 0 === isIn).reduce((sum, each) => sum + each, 0),
      currency,
    );
  const row = (fields: Fields): Fields => ({
    TRANSACTION_DATE: '',
    TXN_REF_NUM: '',
    TXN_AMOUNT: '',
    BALANCE_AMT: '',
    OD_CCY_CODE: currency,
    ...fields,
  });
  return [
    row({
      TRANSACTION_DATE: first.TRANSACTION_DATE,
      DESCRIPTION: words('Balance before', 'الرصيد قبلها'),
      TXN_REF_NUM: ibanOf(number),
      BALANCE_AMT: amountText(signed(first.BALANCE_AMT, currency) - units[0], currency),
    }),
    ...lines,
    row({ DESCRIPTION: words('In', 'دائن'), TXN_AMOUNT: together(true) }),
    row({ DESCRIPTION: words('Out', 'مدين'), TXN_AMOUNT: together(false) }),
    row({ TRANSACTION_DATE: last.TRANSACTION_DATE, DESCRIPTION: words('Balance after', 'الرصيد بعدها'), BALANCE_AMT: last.BALANCE_AMT }),
  ];
}

/** Several accounts, each from its first day to its last. */
const booksOf = ({ accounts, transactions }: Ledger, { gcif, language }: User, numbers: string[], period: string[]): Book[] =>
  accounts
    .filter((account) => account.gcif === gcif && numbers.includes(account.number))
    .map((account) => {
      const lines = statement(account, transactions).filter(({ TRANSACTION_DATE }) => isWithin(String(TRANSACTION_DATE), period));
      return { account, lines: localised(lines.toReversed(), language) as Fields[] };
    });

/** Their statements, one after the other. */
function statementTable(books: Book[], { gcif, language }: User, isPaper: boolean): Table {
  const rows = books.flatMap(({ account, lines }) =>
    (isPaper ? framed(lines, account) : lines).map((line) => [account.name, ...columns.map((column) => line[column])]),
  );
  return {
    title: `${companies[gcif].in(language)}, ${words('Statement', 'كشف الحساب').in(language)}`,
    headings: ['ACCOUNT' as const, ...columns].map((column) => label[column].in(language)),
    isNumber: [false, false, false, false, true, true, false],
    rows: (localised(rows, language) as unknown[][]).map((row) => row.map(String)),
    language,
  };
}
const columns = ['TRANSACTION_DATE', 'DESCRIPTION', 'TXN_REF_NUM', 'TXN_AMOUNT', 'BALANCE_AMT', 'OD_CCY_CODE'] as const;

const fileReply = (c: Parameters<Servlet>[0], file: Buffer, ending: string, type: string): Response =>
  c.body(new Uint8Array(file), 200, { 'content-type': type, 'content-disposition': `inline; filename="statement.${ending}"` });

/** For people, or for the software that does a company's accounts. */
export async function statementFile(
  c: Parameters<Servlet>[0],
  ledger: Ledger,
  numbers: string[],
  period: string[],
  format: string,
): Promise<Response> {
  const user = c.var.session.user!;
  const books = booksOf(ledger, user, numbers, period);
  if (format === 'OFX') {
    const days = period.map((day) => day.replaceAll('-', ''));
    return fileReply(c, toOfx(books, days, user.language), 'ofx', 'application/x-ofx');
  }
  const { make, ending, type } = makers[format] ?? makers.PDF;
  return fileReply(c, await make(statementTable(books, user, !['CSV', 'XLS'].includes(format))), ending, type);
}

/** The transactions of an account's last thirty days. */
export const accountPage =
  (ledger: Ledger): Servlet =>
  (c) => {
    const days = [-30, 0].map((ago) => daysFromNow(ago).split('/').reverse().join('-'));
    return statementFile(c, ledger, [c.var.params.ACCT_NBR], days, 'PDF');
  };

import type { Context, MiddlewareHandler } from 'hono';
import { signed } from '../accounts/detail-view';
import { ibanOf, type Account } from '../data/accounts';
import { companies } from '../data/companies';
import { statement } from '../data/statements';
import { daysFromNow } from '../dates';
import { toMt940 } from '../files/mt940';
import { toOfx, type Book } from '../files/ofx';
import type { Table } from '../files/table';
import type { Ledger, User } from '../ledger';
import { pageOf } from '../lists';
import { amountText } from '../money';
import type { PortalEnv, Servlet } from '../portal-env';
import { rows } from '../registry';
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

/** Adds the balances before and after the lines: on paper, all of it adds up. */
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
function statementTable(books: Book[], { gcif, language, settings }: User, isPaper: boolean): Table {
  const lines = books.flatMap(({ account, lines }) =>
    (isPaper ? framed(lines, account) : lines).map((line) => [account.name, ...columns.map((column) => line[column])]),
  );
  return {
    title: `${companies[gcif].in(language)}, ${words('Statement', 'كشف الحساب').in(language)}`,
    headings: ['ACCOUNT' as const, ...columns].map((column) => label[column].in(language)),
    isNumber: [false, false, false, false, true, true, false],
    rows: (localised(lines, language) as unknown[][]).map((row) => row.map(String)),
    language,
    settings,
  };
}
const columns = ['TRANSACTION_DATE', 'DESCRIPTION', 'TXN_REF_NUM', 'TXN_AMOUNT', 'BALANCE_AMT', 'OD_CCY_CODE'] as const;

const fileReply = (c: Context<PortalEnv>, file: Buffer, ending: string, type: string): Response =>
  c.body(new Uint8Array(file), 200, {
    'content-type': type,
    'content-disposition': `${ending === 'pdf' ? 'inline' : 'attachment'}; filename="statement.${ending}"`,
  });

/** A statement for people, or for a company's accounting software. */
export async function statementReply(
  c: Context<PortalEnv>,
  ledger: Ledger,
  numbers: string[],
  period: string[],
  format: string,
): Promise<Response> {
  const user = c.var.session.user!;
  // The network of the banks has no Arabic letters.
  const books = booksOf(ledger, format === 'MT940' ? { ...user, language: 'en_US' } : user, numbers, period);
  if (format === 'MT940') return fileReply(c, toMt940(books), 'sta', 'application/x-mt940');
  if (format === 'OFX') {
    const days = period.map((day) => day.replaceAll('-', ''));
    return fileReply(c, toOfx(books, days, user.language), 'ofx', 'application/x-ofx');
  }
  const { make, ending, type } = makers[format] ?? makers.PDF;
  return fileReply(c, await make(statementTable(books, user, !['CSV', 'XLS'].includes(format))), ending, type);
}

const lastThirtyDays = (): string[] => [-30, 0].map((ago) => daysFromNow(ago).split('/').reverse().join('-'));

/** The transactions of an account's last thirty days. */
export const accountPage =
  (ledger: Ledger): Servlet =>
  (c) =>
    statementReply(c, ledger, [c.var.params.ACCT_NBR], lastThirtyDays(), 'PDF');

/**
 * The export of a list as complete statements: for the accounts in the list, from its first day to its last. All lines between them are
 * included, whatever the user sees of them: otherwise balances wouldn't add up. A list of accounts gives their last thirty days.
 */
export const listedStatements =
  (ledger: Ledger): MiddlewareHandler<PortalEnv> =>
  async (c, next) => {
    const { params, session } = c.var;
    const user = session.user!;
    const find = rows.get(params.WIDGET_ID);
    if (!/^(MT940|VARPT)$/.test(params.EXPORT_FORMAT) || !find) return next();
    const all = { ...params, start: '0', limit: '1000000' };
    const { ALL_RECORDS: found } = pageOf(find({ params, data: {}, user, ledger }), all, user.language);
    const numbers = found.map((row) => String(row.ACCOUNT_NUMBER ?? row.OD_PORTAL_ACC_NO));
    const days = found.flatMap(({ TRANSACTION_DATE: date }) => (date ? String(date).split('/').reverse().join('-') : [])).sort();
    return statementReply(c, ledger, numbers, days.length ? [days[0], days.at(-1)!] : lastThirtyDays(), params.EXPORT_FORMAT);
  };

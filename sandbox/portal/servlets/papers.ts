import { cycleTable } from '../cards/cycles';
import { daysFromNow } from '../dates';
import { toCsv } from '../files/csv';
import { toMt940 } from '../files/mt940';
import { toOfx, type Book } from '../files/ofx';
import { toPdf } from '../files/pdf';
import type { Table } from '../files/table';
import { toXlsx } from '../files/xlsx';
import { signed } from '../accounts/detail-view';
import { ibanOf, type Account } from '../data/accounts';
import { companies } from '../data/companies';
import { statement } from '../data/statements';
import { amountText } from '../money';
import type { Ledger, User } from '../ledger';
import { pageOf } from '../lists';
import type { MiddlewareHandler } from 'hono';
import type { PortalEnv, Servlet } from '../portal-env';
import { rows as listed } from '../registry';
import { localised, words, type Language, type Words } from '../words';
import { findTransaction, transactionRow, type Fields } from '../transactions';

const findLine = ({ accounts, transactions }: Ledger, { gcif, language }: User, number: string, reference: string): Fields | undefined => {
  const account = accounts.find((each) => each.gcif === gcif && each.number === number);
  const line = account && statement(account, transactions).find(({ TXN_REF_NUM }) => TXN_REF_NUM === reference);
  return line && (localised({ ...line, ACCOUNT: account.name }, language) as Fields);
};

const label = {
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
const titles = {
  CREDIT: words('Credit advice', 'إشعار دائن'),
  DEBIT: words('Debit advice', 'إشعار مدين'),
  SWIFT: words('SWIFT advice', 'إشعار سويفت'),
  PDF: words('Transaction', 'الحركة'),
};

const page = (line: Fields, title: keyof typeof titles, language: Language): Promise<Buffer> =>
  toPdf({
    title: titles[title].in(language),
    headings: ['', ''],
    isNumber: [false, false],
    language,
    rows: Object.entries(label).flatMap(([field, name]) => (line[field] ? [[name.in(language), String(line[field])]] : [])),
  } satisfies Table);

const escaped = (text: unknown): string => String(text).replace(/[&<>"]/g, (sign) => `&#${sign.charCodeAt(0)};`);

/** A cheque as the bank has scanned it. */
const cheque = ({ DESCRIPTION, TXN_AMOUNT, OD_CCY_CODE, TRANSACTION_DATE, TXN_REF_NUM, ACCOUNT }: Fields): string => `
<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 640 280" font-family="sans-serif" font-size="18" fill="#234">
  <rect x="4" y="4" width="632" height="272" rx="10" fill="#eef6f2" stroke="#7a9a8c" stroke-width="2"/>
  <text x="28" y="48" font-size="24" font-weight="bold">Corvexa</text><text x="612" y="48" text-anchor="end">${escaped(TRANSACTION_DATE)}</text>
  <text x="28" y="108">${escaped(DESCRIPTION)}</text><path d="M28 118H440M28 190H300" stroke="#7a9a8c"/>
  <text x="612" y="112" text-anchor="end" font-size="22" font-weight="bold">${escaped(String(TXN_AMOUNT).replace('-', ''))} ${escaped(OD_CCY_CODE)}</text>
  <text x="28" y="180">${escaped(ACCOUNT)}</text><text x="28" y="250" font-family="monospace" letter-spacing="4">${escaped(TXN_REF_NUM)}</text>
</svg>`;

/** Cheques and advices, by what the bank has called the file: the kind, the account, the reference. */
export const downloadServlet =
  (ledger: Ledger): Servlet =>
  async (c) => {
    const [kind, number, reference, format] = (c.var.params.FILE_URL ?? '').split('/');
    const user = c.var.session.user!;
    if (kind === 'CYCLE') {
      const table = cycleTable(ledger, user, number, reference);
      return table ? pdfReply(c, await toPdf(table), reference) : c.notFound();
    }
    if (kind === 'STATEMENT') {
      const books = booksOf(ledger, user, number.split('+'), reference.split('+'));
      if (format === 'OFX')
        return fileReply(c, toOfx(books, reference.replaceAll('-', '').split('+'), user.language), 'ofx', 'application/x-ofx');
      return statementReply(c, statementTable(books, user, !['CSV', 'XLS'].includes(format)), format);
    }
    const line = findLine(ledger, user, number, reference);
    if (!line || line.PAPER !== kind) return c.notFound();
    if (kind === 'CHEQUE') return c.body(cheque(line), 200, { 'content-type': 'image/svg+xml' });
    return pdfReply(c, await page(line, kind as keyof typeof titles, user.language), reference);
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

const makers: Record<string, [make: (table: Table) => Buffer | Promise<Buffer>, ending: string, type: string]> = {
  PDF: [toPdf, 'pdf', 'application/pdf'],
  CSV: [toCsv, 'csv', 'text/csv; charset=utf-8'],
  XLS: [toXlsx, 'xlsx', 'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet'],
};
async function statementReply(c: Parameters<Servlet>[0], table: Table, format: string): Promise<Response> {
  const [make, ending, type] = makers[format] ?? makers.PDF;
  return fileReply(c, await make(table), ending, type);
}
const fileReply = (c: Parameters<Servlet>[0], file: Buffer, ending: string, type: string): Response =>
  c.body(new Uint8Array(file), 200, {
    'content-type': type,
    'content-disposition': `${ending === 'pdf' ? 'inline' : 'attachment'}; filename="statement.${ending}"`,
  });

const lastThirtyDays = (): string[] => [-30, 0].map((ago) => daysFromNow(ago).split('/').reverse().join('-'));

/** The transactions of an account's last thirty days. */
export const accountPage =
  (ledger: Ledger): Servlet =>
  (c) => {
    const user = c.var.session.user!;
    return statementReply(c, statementTable(booksOf(ledger, user, [c.var.params.ACCT_NBR], lastThirtyDays()), user, true), 'PDF');
  };

const pdfReply = (c: Parameters<Servlet>[0], file: Buffer, name: string): Response =>
  c.body(new Uint8Array(file), 200, { 'content-type': 'application/pdf', 'content-disposition': `inline; filename="${name}.pdf"` });

/** One transaction as a page; other files are lists. */
export const transactionPage =
  (ledger: Ledger): MiddlewareHandler<PortalEnv> =>
  async (c, next) => {
    const { EXPORT_FORMAT, MSG_LINE, ACCOUNT_NUMBER, UNIQUE_LEGNO } = c.var.params;
    if (EXPORT_FORMAT !== 'TRANSPDF') return next();
    const user = c.var.session.user!;
    const line = findLine(ledger, user, ACCOUNT_NUMBER, MSG_LINE);
    return line ? pdfReply(c, await page(line, UNIQUE_LEGNO ? 'SWIFT' : 'PDF', user.language), MSG_LINE) : c.notFound();
  };

/**
 * What stands in a list, as whole statements: its accounts, from the first day on show to the last. No line between them is missing, whatever
 * the user sees of them, or balances would not add up. A list of accounts gives their last thirty days.
 */
export const statementFile =
  (ledger: Ledger): MiddlewareHandler<PortalEnv> =>
  async (c, next) => {
    const { params, session } = c.var;
    const user = session.user!;
    const find = listed.get(params.WIDGET_ID);
    if (!/^(MT940|VARPT)$/.test(params.EXPORT_FORMAT) || !find) return next();
    const all = { ...params, start: '0', limit: '1000000' };
    const { ALL_RECORDS: found } = pageOf(find({ params, data: {}, user, ledger }), all, user.language);
    const numbers = found.map((row) => String(row.ACCOUNT_NUMBER ?? row.OD_PORTAL_ACC_NO));
    const days = found.flatMap(({ TRANSACTION_DATE: date }) => (date ? String(date).split('/').reverse().join('-') : [])).sort();
    const period = days.length ? [days[0], days.at(-1)!] : lastThirtyDays();
    // The network has no Arabic letters.
    if (params.EXPORT_FORMAT === 'MT940')
      return fileReply(c, toMt940(booksOf(ledger, { ...user, language: 'en_US' }, numbers, period)), 'sta', 'application/x-mt940');
    return statementReply(c, statementTable(booksOf(ledger, user, numbers, period), user, true), 'PDF');
  };

/** A payment as the bank confirms it. */
export const paymentPage =
  (ledger: Ledger): MiddlewareHandler<PortalEnv> =>
  async (c, next) => {
    const { EXPORT_FORMAT, INPUT_REFERENCE_NO } = c.var.params;
    if (EXPORT_FORMAT !== 'CONFIRMPDF') return next();
    const user = c.var.session.user!;
    const payment = findTransaction(ledger, user, INPUT_REFERENCE_NO);
    if (!payment) return c.notFound();
    const said = localised(transactionRow(payment), user.language) as Fields;
    const amount = (value: unknown, currency: unknown) => (value ? `${String(value)} ${String(currency)}` : '');
    const rows: [Words, unknown][] = [
      [label.TXN_REF_NUM, payment.reference],
      [words('Paid to', 'المدفوع له'), said.TXN_TO],
      [label.ACCOUNT_NUMBER, said.TXN_TO_ACC],
      [words('Paid from', 'مدفوع من'), said.TXN_FROM],
      [label.TXN_AMOUNT, amount(said.TXN_CREDIT_AMOUNT, said.TXN_CREDIT_CCY) || amount(said.TXN_AMOUNT, said.TXN_CCY)],
      [label.TRANSACTION_DATE, said.TXN_DATE],
      [words('Status', 'الحالة'), said.STATUS_DESC],
    ];
    const file = await toPdf({
      title: payment.name.in(user.language),
      headings: ['', ''],
      isNumber: [false, false],
      language: user.language,
      rows: rows.map(([name, value]) => [name.in(user.language), String(value ?? '')]),
    });
    return pdfReply(c, file, payment.reference);
  };

/*
 * Turns single booked lines, card cycles, statements and payments into documents: PDFs for the
 * most part, and an SVG drawing for a cheque. The download handler reads what is wanted from a
 * path and sends cycles and statements to their own makers. Other kinds look up one line of the
 * user's own company and draw it. The other two handlers sit in front of the list exports: they
 * answer one export format each and pass other requests on. Whatever can't be found ends as a 404.
 */
import type { MiddlewareHandler } from 'hono';
import { cycleTable } from '../cards/cycles';
import { statement } from '../data/statements';
import { toPdf } from '../files/pdf';
import type { Table } from '../files/table';
import type { Ledger, User } from '../ledger';
import type { PortalEnv, Servlet } from '../portal-env';
import { findTransaction, transactionRow, type Fields } from '../transactions';
import { localised, words, type Words } from '../words';
import { label, statementReply } from './statements';

/**
 * Looks for the account by company as well as number, so another company's account gives
 * undefined, just like an unknown reference. The reference is then sought in that account's
 * statement alone. The result is already in the user's language and carries the account's name as
 * ACCOUNT, which the cheque and the label rows print.
 */
const findLine = ({ accounts, transactions }: Ledger, { gcif, language }: User, number: string, reference: string): Fields | undefined => {
  const account = accounts.find((each) => each.gcif === gcif && each.number === number);
  const line = account && statement(account, transactions).find(({ TXN_REF_NUM }) => TXN_REF_NUM === reference);
  return line && (localised({ ...line, ACCOUNT: account.name }, language) as Fields);
};

const titles = {
  CREDIT: words('Credit advice', 'إشعار دائن'),
  DEBIT: words('Debit advice', 'إشعار مدين'),
  SWIFT: words('SWIFT advice', 'إشعار سويفت'),
  PDF: words('Transaction', 'الحركة'),
};

/**
 * Makes a table of two columns without headings, name and value. The rows follow the order of the
 * keys in label, and a field that is empty in the line gets no row. A field added to label
 * therefore appears here too.
 */
const page = (line: Fields, title: keyof typeof titles, { language, settings }: User): Promise<Buffer> =>
  toPdf({
    title: titles[title].in(language),
    headings: ['', ''],
    isNumber: [false, false],
    language,
    settings,
    rows: Object.entries(label).flatMap(([field, name]) => (line[field] ? [[name.in(language), String(line[field])]] : [])),
  } satisfies Table);

/**
 * Turns the four signs into numeric references in a single pass, so "<" becomes "&#60;" and the
 * new ampersand isn't escaped again. Single quotes stay as they are: use the result between tags
 * or inside double quotes.
 */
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

/** Cheques and advices. The name of the file says the kind, the account and the reference. */
export const downloadServlet =
  (ledger: Ledger): Servlet =>
  async (c) => {
    // The parts depend on the kind. "STATEMENT/111+222/2024-05/PDF" means two accounts and one
    // month, which is read as the days up to "2024-05-31"; "2024-05-03+2024-05-20" in its place
    // gives a first and a last day. For a cheque or an advice, the third part is the line's
    // reference.
    const [kind, number, reference, format] = (c.var.params.FILE_URL ?? '').split('/');
    const user = c.var.session.user!;
    // Cycles and statements are handled before the search for a line, because their third part is
    // no transaction reference.
    if (kind === 'CYCLE') {
      const table = cycleTable(ledger, user, number, reference);
      return table ? pdfReply(c, await toPdf(table), reference) : c.notFound();
    }
    if (kind === 'STATEMENT') return statementReply(c, ledger, number.split('+'), reference.split('+'), format);
    const line = findLine(ledger, user, number, reference);
    // The line itself says which paper it has, so nobody gets a cheque for a line that has an
    // advice. The cast below relies on this too: a PAPER other than CHEQUE must be a key of
    // titles.
    if (!line || line.PAPER !== kind) return c.notFound();
    if (kind === 'CHEQUE') return c.body(cheque(line), 200, { 'content-type': 'image/svg+xml' });
    return pdfReply(c, await page(line, kind as keyof typeof titles, user), reference);
  };

/**
 * "inline" lets the browser show the PDF instead of saving it; the name is what it suggests when
 * the user does save it.
 */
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
    // UNIQUE_LEGNO changes the title and nothing else: the rows are the same for both.
    return line ? pdfReply(c, await page(line, UNIQUE_LEGNO ? 'SWIFT' : 'PDF', user), MSG_LINE) : c.notFound();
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
    // Localised before the rows are built, since some fields hold words in two languages and would
    // not print as text.
    const said = localised(transactionRow(payment), user.language) as Fields;
    // Gives an empty text when there is no value, so that the "||" below can move on. Without a
    // credit amount, a TXN_AMOUNT of "250.00" in "USD" prints as "250.00 USD".
    const amount = (value: unknown, currency: unknown) => (value ? `${String(value)} ${String(currency)}` : '');
    // Unlike the rows of a single line, these stay when their value is missing; the value is then
    // blank.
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
      settings: user.settings,
      rows: rows.map(([name, value]) => [name.in(user.language), String(value ?? '')]),
    });
    return pdfReply(c, file, payment.reference);
  };

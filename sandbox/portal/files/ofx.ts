/*
 * Builds one XML text out of accounts and their lines and returns it as bytes. `tag` joins its
 * contents into a string, so the result grows from the inside out: entries go into a statement,
 * and statements into the whole. `tag` escapes nothing itself, which is why free text such as the
 * description passes through `escaped` first.
 */
import { withoutMarks } from '../../../platform/numbers';
import type { Account } from '../data/accounts';
import { writtenFor } from '../reader';
import type { Fields } from '../transactions';
import type { Language } from '../words';

/** An account's lines, from the first to the last. */
export interface Book {
  account: Account;
  lines: Fields[];
}

/**
 * Replaces the three signs that XML would read as markup with references to their character codes,
 * for instance 38 for an ampersand.
 */
const escaped = (text: unknown): string => String(text).replace(/[&<>]/g, (sign) => `&#${sign.charCodeAt(0)};`);
/**
 * Turns "dd/mm/yyyy" into "yyyymmdd" by reversing the parts. Nothing pads them, so day and month
 * must come with two digits.
 */
const day = (date: unknown): string => String(date).split('/').reverse().join('');
const tag = (name: string, ...content: unknown[]): string => `<${name}>${content.join('')}</${name}>`;
const done = tag('STATUS', tag('CODE', 0), tag('SEVERITY', 'INFO'));

/**
 * The sign of the amount picks the kind: "-12.50" gives DEBIT, "12.50" and "0" give CREDIT. TRNAMT
 * keeps the sign as well.
 */
const entry = ({ TXN_AMOUNT, TRANSACTION_DATE, TXN_REF_NUM, DESCRIPTION }: Fields): string =>
  tag(
    'STMTTRN',
    tag('TRNTYPE', String(TXN_AMOUNT).startsWith('-') ? 'DEBIT' : 'CREDIT'),
    tag('DTPOSTED', day(TRANSACTION_DATE)),
    tag('TRNAMT', TXN_AMOUNT),
    tag('FITID', escaped(TXN_REF_NUM)),
    tag('MEMO', escaped(withoutMarks(writtenFor({}, String(DESCRIPTION))))),
  );

/**
 * The closing balance is that of the last line, so the order of the lines matters. Without lines
 * it is 0. It is dated to the period's last day, even if the last line is older.
 */
const statement = ({ account, lines }: Book, [first, last]: string[]): string =>
  tag(
    'STMTTRNRS',
    tag('TRNUID', 0),
    done,
    tag(
      'STMTRS',
      tag('CURDEF', account.currency),
      tag('BANKACCTFROM', tag('BANKID', 'CORVEXA'), tag('ACCTID', account.number), tag('ACCTTYPE', 'CHECKING')),
      tag('BANKTRANLIST', tag('DTSTART', first), tag('DTEND', last), ...lines.map(entry)),
      tag('LEDGERBAL', tag('BALAMT', lines.at(-1)?.BALANCE_AMT ?? '0'), tag('DTASOF', last)),
    ),
  );

/** Statements as accounting software reads them (Open Financial Exchange). The period's two days are "yyyymmdd". */
export const toOfx = (books: Book[], period: string[], language: Language): Buffer =>
  Buffer.from(
    `<?xml version="1.0" encoding="UTF-8"?>\n<?OFX OFXHEADER="200" VERSION="220" SECURITY="NONE" OLDFILEUID="NONE" NEWFILEUID="NONE"?>\n${tag(
      'OFX',
      tag('SIGNONMSGSRSV1', tag('SONRS', done, tag('DTSERVER', period[1]), tag('LANGUAGE', language === 'ar_SA' ? 'ARA' : 'ENG'))),
      tag('BANKMSGSRSV1', ...books.map((book) => statement(book, period))),
    )}`,
  );

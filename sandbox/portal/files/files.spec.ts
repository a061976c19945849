/*
 * Checks the exported files by reading them as other programs would: a small unpacker for the
 * spreadsheet, a PDF reader, and a parser for bank statements. The accounting file is compared as
 * text. The sample texts hold markup, Arabic letters and line breaks on purpose, as these could
 * break a format.
 */
import parser from '@centrapay/swift-parser';
import { crc32, inflateRawSync } from 'node:zlib';
import { getDocument } from 'pdfjs-dist/legacy/build/pdf.mjs';
import { expect, test } from 'vitest';
import { accounts } from '../data/accounts';
import { toMt940 } from './mt940';
import { toOfx } from './ofx';
import { toPdf } from './pdf';
import { paperRowsFor, rowsFor } from './table';
import { toXlsx } from './xlsx';

const table = {
  title: 'Ledger',
  headings: ['Partner', 'Amount'],
  isNumber: [false, true],
  rows: [
    ['A & B <Co>', '-1.50'],
    ['شركة النور 12', '3000'],
  ],
  language: 'en_US' as const,
};

/** By the directory at the archive's end, as spreadsheet programs read it. */
function unpack(archive: Buffer): Record<string, string> {
  const files: Record<string, string> = {};
  // The archive's last 22 bytes say where its directory starts, 6 bytes before the end, provided
  // that no comment follows. Each entry takes 46 bytes and its name, and the loop ends at the
  // first record with another signature. Extra fields would need to be skipped as well.
  for (
    let at = archive.readUInt32LE(archive.length - 6);
    archive.readUInt32LE(at) === 0x02014b50;
    at += 46 + archive.readUInt16LE(at + 28)
  ) {
    // Four bytes are read at each place, but the name's length has only two. The other two belong
    // to the next field, hence the mask where the name is cut out.
    const [crc, size, length, offset] = [at + 16, at + 20, at + 28, at + 42].map((place) => archive.readUInt32LE(place));
    const begin = offset + 30 + archive.readUInt16LE(offset + 26);
    const content = inflateRawSync(archive.subarray(begin, begin + size));
    expect(crc32(content)).toBe(crc);
    files[archive.toString('utf8', at + 46, at + 46 + (length & 0xffff))] = content.toString();
  }
  return files;
}

test('a spreadsheet is an archive that others can unpack, with numbers as numbers', () => {
  const sheet = unpack(toXlsx(table))['xl/worksheets/sheet1.xml'];
  expect(sheet).toContain('A &amp; B &lt;Co&gt;');
  expect(sheet).toContain('<v>-1.50</v>');
});

test('files have days and amounts in the reader’s way of writing, and spreadsheets still add up', () => {
  const rows = [
    ['01/06/2026 09:15', '415.000'],
    ['9870.415 KWD', '-1200'],
  ];
  const settings = { DATE_FORMAT: 'm/d/Y', AMOUNT: 'EURO' };
  expect(paperRowsFor({ ...table, rows, settings })).toEqual([
    ['06/01/2026 09:15', '415,000'],
    ['9.870,415 KWD', '-1.200'],
  ]);
  // On paper 415.000 becomes 415,000, but here the number keeps its point so that a spreadsheet
  // can calculate with it. Only the day is rewritten.
  expect(rowsFor({ ...table, rows, settings })[0]).toEqual(['06/01/2026 09:15', '415.000']);
});

test('a PDF holds the rows', async () => {
  const pdf = await getDocument({ data: new Uint8Array(await toPdf(table)) }).promise;
  const { items } = await (await pdf.getPage(1)).getTextContent();
  expect(items.map((item) => ('str' in item ? item.str : '')).join('|')).toMatch(/-1\.50.*3,000/);
});

test('a statement for accounting software stays readable, whatever its texts hold', () => {
  const line = { TXN_AMOUNT: '-12.50', TRANSACTION_DATE: '02/12/2026', TXN_REF_NUM: 'S1', DESCRIPTION: 'A & B <Co>', BALANCE_AMT: '7.00' };
  const file = String(toOfx([{ account: accounts[0], lines: [line] }], ['20261201', '20261231'], 'ar_SA'));
  expect(file).toContain('<TRNAMT>-12.50</TRNAMT><FITID>S1</FITID><MEMO>A &#38; B &#60;Co&#62;</MEMO>');
});

test('other programs read a bank statement: each day goes on where the last one ended, whatever its texts hold', () => {
  const line = (TRANSACTION_DATE: string, TXN_AMOUNT: string, BALANCE_AMT: string, DESCRIPTION: string) => ({
    TRANSACTION_DATE,
    VALUE_DATE: TRANSACTION_DATE,
    TXN_AMOUNT,
    BALANCE_AMT,
    DESCRIPTION,
    TXN_REF_NUM: 'S1',
  });
  // The opening balance is the first line's balance less its amount: -1.250 + 3.500 = 2.250. The
  // second day gives 0.750 - 2.000 = -1.250, where the first one ended.
  const lines = [
    line('31/12/2026', '-3.500', '-1.250', 'Café\r\n:62F:C261231KWD9999,000'),
    line('01/01/2027', '2.000', '0.750', `شركة Nile ${'x'.repeat(60)}:20:-`),
    line('01/01/2027', '-0.750', '0.000', '-'),
  ];
  const account = accounts.find(({ currency }) => currency === 'KWD')!;
  const days = parser.parse({ type: 'mt940', data: String(toMt940([{ account, lines }])), validate: true });
  expect(days.map(({ openingBalance, closingBalance }) => [openingBalance.toNumber(), closingBalance.toNumber()])).toEqual([
    [2.25, -1.25],
    [-1.25, 0],
  ]);
  // The accent is dropped, and the line break turns into two spaces. The false closing balance
  // thus stays inside the text instead of starting a field.
  expect(days[0].transactions[0].detailSegments).toEqual(['Cafe  :62F:C261231KWD9999,000']);
});

/*
 * Makes sample files for trying uploads and serves them. Each sample has a `make` that builds its
 * content when it is asked for, from numbered payees whose account numbers have fitting check
 * digits. Several are wrong on purpose, to bring out one refusal or fault of the reader in
 * read.ts, so their sums, encodings and missing lines must stay as they are.
 */
import { html } from 'hono/html';
import { readFileSync } from 'node:fs';
import { businessDay } from '../payments/days';
import type { Servlet } from '../portal-env';

const given = ['Anna', 'Omar', 'Lena', 'Yusuf', 'Mona', 'Peter', 'Noor', 'Felix', 'سارة', 'Ines'];
const family = ['Becker', 'Haddad', 'Weber', 'Saleh', 'Costa', 'Novak', 'خليل'];

/**
 * Check digits by the IBAN rule: the letters D and E count as 13 and 14, 00 stands for the digits
 * sought, and 98 minus the remainder by 97 gives them. For index 1 the remainder is 50, so the
 * result is DE48500700100000100001. BigInt is needed because 24 digits exceed what a number holds
 * exactly.
 */
const iban = (index: number): string => {
  const local = `50070010${String(100000 + index).padStart(10, '0')}`;
  return `DE${String(98n - (BigInt(`${local}131400`) % 97n)).padStart(2, '0')}${local}`;
};
/**
 * Has the signature of a mapper for Array.from, which passes the index. With ten first names and
 * seven family names, a full name comes back after 70 lines, but the account differs.
 */
const line =
  (amount: string, separator = ';') =>
  (_: unknown, index: number): string =>
    [iban(index), `${given[index % given.length]} ${family[index % family.length]}`, amount].join(separator);
const lines = (length: number, amount: string, separator?: string): string[] => Array.from({ length }, line(amount, separator));

/** Files to try uploads with. One of the payees has an account at this bank. */
export const samples: Record<string, { about: string; make(): string | Uint8Array }> = {
  'salaries.txt': {
    about: '5,000 salaries of 40.00, for the account “Tax reserve”',
    make: () => [...lines(4999, '40.00'), '002310450280;Fish market;40.00'].join('\r\n'),
  },
  'payments.txt': { about: '10,000 payments of 20.00, for the same account', make: () => lines(10_000, '20.00').join('\n') },
  'three-wrong.txt': {
    about: '10 lines, three of them wrong',
    make: () =>
      [
        'Account;Name;Amount',
        ...lines(7, '1,250.00'),
        'DE00500700100000000001;Nobody;10.00',
        `${iban(8)};Noor Costa;10,00`,
        `${iban(9)};;10.00`,
      ].join('\n'),
  },
  'everything.txt': {
    about: 'Names its account and its day itself',
    make: () => [`001204821901;${businessDay()}`, ...lines(3, '100.00')].join('\n'),
  },
  'salaries.sif': {
    about: 'Salaries in the SIF format',
    // 20 times 900.00 is 18000.00, so a new count or amount needs a new total.
    make: () => [...lines(20, '900.00', ',').map((each) => `EDR,${each}`), 'SCR,18000.00'].join('\n'),
  },
  'damaged.sif': {
    about: 'One line is wrong, and the total is another',
    // The payment without a name still counts: 20.00 against 99.00.
    make: () => `EDR,${iban(1)},Anna Becker,10.00\nEDR,${iban(2)},,10.00\nSCR,99.00`,
  },
  'short.sif': {
    about: 'One amount can’t be read, and the total is less than the others',
    // The amount that can be read, 10.00, already exceeds 9.00.
    make: () => `EDR,${iban(1)},Anna Becker,10.00\nEDR,${iban(2)},Omar Haddad,ten\nSCR,9.00`,
  },
  'cut.sif': {
    about: 'Its end got lost on the way',
    make: () =>
      lines(5, '10.00', ',')
        .map((each) => `EDR,${each}`)
        .join('\n'),
  },
  'excel.txt': { about: 'Excel’s “Unicode text”', make: () => Buffer.from(`\uFEFF${iban(1)}\tJörg Müller\t10.00`, 'utf16le') },
  'windows.txt': {
    about: 'In the encoding of Windows, with its first umlaut at the end',
    // Latin-1 has no Arabic letters, so they become x first. The byte for ö is not valid UTF-8
    // here; decoding puts U+FFFD in its place, and recordsIn refuses the file.
    make: () => Buffer.from([...lines(3000, '1.00'), `${iban(1)};Jörg Müller;1.00`].join('\n').replace(/[^\0-\xFF]/g, 'x'), 'latin1'),
  },
  'payments.xml': {
    about: 'The same as XML',
    make: () =>
      `<?xml version="1.0"?>\n<payments>\n${lines(20, '15.50')
        .map((each) => each.split(';'))
        .map(
          ([account, name, amount]) => `  <payment><account>${account}</account><name>${name}</name><amount>${amount}</amount></payment>`,
        )
        .join('\n')}\n</payments>`,
  },
  'beneficiaries.txt': {
    about: 'Six beneficiaries: one has a wrong bank, one an account of another country, one is called like another, one is there already',
    make: () =>
      [
        `Rhine Paper;${iban(1)};ELMKDEHHXXX;EUR`,
        'Leeds Wool;GB94BARC10201530093459;TYUNGB2LXXX;GBP',
        'Yorkshire Wool;GB94 BARC 1020 1530 0934 59;TYUNGB2LXXX;GBP',
        `Nobody;${iban(2)};NOBKDEHHXXX;EUR`,
        'Thames Wool;GB29NWBK60161331926819;ELMKDEHHXXX;GBP',
        `City Power;${iban(3)};ELMKDEHHXXX;EUR`,
      ].join('\n'),
  },
  'picture.txt': { about: 'A picture that says it is a text', make: () => readFileSync(new URL('../data/amira.png', import.meta.url)) },
};

const page = html`<!doctype html>
  <html lang="en">
    <title>Files to try</title>
    <ul>
      ${Object.entries(samples).map(([name, { about }]) => html`<li><a href="?name=${name}" download="${name}">${name}</a>: ${about}</li>`)}
    </ul>
  </html>`;
export const sampleFiles: Servlet = (c) => {
  // hasOwn keeps names such as `toString`, which every object inherits, from being taken for
  // samples.
  const sample = Object.hasOwn(samples, c.req.query('name') ?? '') ? samples[c.req.query('name')!] : undefined;
  return sample ? c.body(sample.make() as string, 200, { 'content-type': 'application/octet-stream' }) : c.html(page);
};

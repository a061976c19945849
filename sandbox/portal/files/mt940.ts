import { signed } from '../accounts/detail-view';
import { ibanOf } from '../data/accounts';
import { amountText } from '../money';
import { writtenFor } from '../reader';
import type { Fields } from '../transactions';
import type { Book } from './ofx';

/** Yymmdd. */
const day = (date: unknown): string => String(date).split('/').reverse().join('').slice(2);
const amount = (text: string): string => (text.includes('.') ? text.replace('.', ',') : `${text},`);

/** The network knows few letters, and a line that began with a colon or a dash would be a field of its own or the end. */
const lines = (text: string): string[] =>
  (
    text
      .normalize('NFKD')
      .replace(/\p{M}/gu, '')
      .replace(/[^\w/?:().,'+ -]|_/g, ' ')
      .match(/.{1,65}/g) ?? []
  )
    .slice(0, 6)
    .map((line) => line.replace(/^[:-]/, ' '));

const entry = ({ VALUE_DATE, TRANSACTION_DATE, TXN_AMOUNT, TXN_REF_NUM, DESCRIPTION, PAYMENT_DETAILS }: Fields): string[] => {
  const [, sign, units] = /^(-?)(.*)$/.exec(String(TXN_AMOUNT))!;
  const booked = day(TRANSACTION_DATE).slice(2);
  return [
    `:61:${day(VALUE_DATE)}${booked}${sign ? 'D' : 'C'}${amount(units)}NTRFNONREF//${String(TXN_REF_NUM).slice(0, 16)}`,
    `:86:${lines(writtenFor({}, [DESCRIPTION, PAYMENT_DETAILS].filter(Boolean).join(', '))).join('\r\n')}`,
  ];
};

const dayOfYear = (date: string): number => {
  const [dayOfMonth, month, year] = date.split('/').map(Number);
  return (Date.UTC(year, month - 1, dayOfMonth) - Date.UTC(year, 0, 0)) / (24 * 60 * 60 * 1000);
};

/** One day of an account: what was there before, each line, what is there after them. */
function statement({ account: { number, currency }, lines: booked }: Book): string[] {
  const [first, last] = [booked[0], booked.at(-1)!];
  const date = String(first.TRANSACTION_DATE);
  const balance = (units: number) => `${units < 0 ? 'D' : 'C'}${day(date)}${currency}${amount(amountText(Math.abs(units), currency))}`;
  return [
    `:20:${number.slice(-8)}${day(date)}`,
    `:25:${ibanOf(number)}`,
    `:28C:${String(dayOfYear(date)).padStart(5, '0')}/001`,
    `:60F:${balance(signed(first.BALANCE_AMT, currency) - signed(first.TXN_AMOUNT, currency))}`,
    ...booked.flatMap(entry),
    `:62F:${balance(signed(last.BALANCE_AMT, currency))}`,
    '-',
  ];
}

/** Statements as the SWIFT network carries them, one for each day on which something was booked. */
export const toMt940 = (books: Book[]): Buffer =>
  Buffer.from(
    books
      .flatMap(({ account, lines: all }) =>
        [...new Set(all.map(({ TRANSACTION_DATE }) => TRANSACTION_DATE))].flatMap((date) =>
          statement({ account, lines: all.filter(({ TRANSACTION_DATE }) => TRANSACTION_DATE === date) }),
        ),
      )
      .map((line) => `${line}\r\n`)
      .join(''),
  );

/*
 * Builds the statement of one account or credit card for one period, in the user's language. The
 * periods on offer run from the newest month back, and a chosen one comes back as text with its
 * two days joined by an underscore. The lines are gathered first, from the account or the card,
 * then cut down to the period and translated. An unknown number, or a period whose ends are out of
 * order, gives undefined instead of a table.
 */
import { statement } from '../data/statements';
import { dateOrder, dateText } from '../dates';
import type { Table } from '../files/table';
import type { Ledger, User } from '../ledger';
import { amountText } from '../money';
import type { Fields } from '../transactions';
import { localised, words } from '../words';
import { cards, linesOf } from './ledger';

/** The last half year, month by month: the first and the last day of each. */
export const cycles = (): [first: string, last: string][] =>
  Array.from({ length: 6 }, (_, ago) => {
    const now = new Date();
    const day = (month: number, date: number) => dateText(new Date(Date.UTC(now.getUTCFullYear(), now.getUTCMonth() + month, date)));
    // Date.UTC carries months and days over. In March, ago 0 gives 1 February up to day 0 of
    // March, which is the last of February; in January, month -1 is December of the year before.
    // The current month is left out because it isn't complete.
    return [day(-ago - 1, 1), day(-ago, 0)];
  });

const headings = [words('Date', 'التاريخ'), words('Description', 'الوصف'), words('Amount', 'المبلغ')];

function linesFor(ledger: Ledger, { gcif }: User, number: string): { title: Fields['name']; lines: Fields[] } | undefined {
  const account = ledger.accounts.find((each) => each.gcif === gcif && each.number === number);
  if (account) return { title: account.name, lines: statement(account, ledger.transactions) };
  // A card is looked up by its id, such as C1234, not by its card number, and only when no account
  // of the company matched.
  const card = cards.find((each) => each.gcif === gcif && each.id === number);
  return (
    card && {
      title: card.name,
      lines: linesOf(ledger, card).map(({ on, text, units }) => ({
        TRANSACTION_DATE: on,
        DESCRIPTION: text,
        TXN_AMOUNT: amountText(units, card.currency),
      })),
    }
  );
}

/** One cycle's statement; `period` is its first and last day. */
export function cycleTable(ledger: Ledger, user: User, number: string, period: string): Table | undefined {
  const found = linesFor(ledger, user, number);
  const [first, last] = period.split('_').map((day) => dateOrder(day.replaceAll('-', '/')));
  // Put as a negation so that a period without a second day fails too: a comparison with undefined
  // is false, so first > last would let it through.
  if (!found || !(first <= last)) return undefined;
  const within = found.lines.filter(
    ({ TRANSACTION_DATE }) => dateOrder(String(TRANSACTION_DATE)) >= first && dateOrder(String(TRANSACTION_DATE)) <= last,
  );
  const rows = within.map(({ TRANSACTION_DATE, DESCRIPTION, TXN_AMOUNT }) =>
    (localised([TRANSACTION_DATE, DESCRIPTION, TXN_AMOUNT], user.language) as unknown[]).map(String),
  );
  return {
    title: String(localised(found.title, user.language)),
    headings: headings.map((heading) => heading.in(user.language)),
    isNumber: [false, false, true],
    rows,
    language: user.language,
    settings: user.settings,
  };
}

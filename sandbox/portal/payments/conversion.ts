import { holdsMoney } from '../approvals';
import { dateOrder } from '../dates';
import type { Ledger } from '../ledger';
import { amountText, amountWithCurrency } from '../money';
import { forReaders } from '../reader';
import type { Fields } from '../transactions';
import { words, type Words } from '../words';
import { businessDay } from './days';
import { deals, type Deal } from './deals';
import { paid, quote, received } from './rates';

/** The part of a payment that is converted at one rate: a deal's, or the bank's own. */
export interface Part {
  deal?: string;
  rate: string;
  taken: number;
  given: number;
}
/** At which rates a payment was converted. */
export const partsIn = ({ DEALS_USED }: Fields): Part[] => (DEALS_USED as Part[] | undefined) ?? [];
type Currencies = [debit: string, credit: string];

/**
 * The deals that the company has booked for two currencies and that are valid on the payment's day, with what other payments have left of
 * them.
 */
export function openDeals({ transactions }: Ledger, gcif: string, [debit, credit]: Currencies, data: Fields): Map<string, Deal> {
  const day = dateOrder(String(data.INPUT_VALUE_DATE || businessDay()));
  const others = transactions.filter((each) => holdsMoney(each) && each.reference !== data.INPUT_REFERENCE_NO);
  const used = others.flatMap((each) => partsIn(each.data));
  return new Map(
    [...deals]
      .filter(([, deal]) => deal.gcif === gcif && deal.debit === debit && deal.credit === credit && dateOrder(deal.expires) >= day)
      .map(([name, deal]): [string, Deal] => {
        const taken = used.filter((part) => part.deal === name).reduce((sum, part) => sum + part.taken, 0);
        return [name, { ...deal, amount: deal.amount - taken }];
      })
      .filter(([, { amount }]) => amount > 0),
  );
}

/**
 * Uses up the deals that a payment names, in their order; the rest is converted at the bank's own rate. `isGiven`: the amount that arrives
 * is fixed.
 */
export function convert(ledger: Ledger, gcif: string, currencies: Currencies, data: Fields, amount: number, isGiven: boolean): Part[] {
  const open = openDeals(ledger, gcif, currencies, data);
  const named = [...new Set(String(data.DEAL_REF_NO ?? '').split(','))].filter((name) => open.has(name));
  const parts: Part[] = [];
  let rest = amount;
  for (const deal of [...named, undefined]) {
    const { amount: left, ...quoted } = open.get(deal ?? '') ?? { ...quote(...currencies), amount: Infinity };
    const needed = isGiven ? paid(rest, ...currencies, quoted) : rest;
    const taken = Math.min(left, needed);
    const given = isGiven && needed <= left ? rest : received(taken, ...currencies, quoted);
    parts.push({ deal, rate: quoted.rate, taken, given });
    rest -= isGiven ? given : taken;
    if (!rest) break;
  }
  return parts;
}
export const sumOfParts = (parts: Part[]): Pick<Part, 'taken' | 'given'> => ({
  taken: parts.reduce((sum, { taken }) => sum + taken, 0),
  given: parts.reduce((sum, { given }) => sum + given, 0),
});

/** The rates as approvers read them. */
export const ratesText = (parts: Part[], currency: string): Words => {
  const amounts = parts.map(({ taken }) => forReaders(amountWithCurrency(amountText(taken, currency), currency)));
  return words(
    parts.map(({ deal, rate }, place) => `${amounts[place]} at ${forReaders(rate)} (${deal ?? 'the bank’s own rate'})`).join(', '),
    parts.map(({ deal, rate }, place) => `${amounts[place]} بسعر ${forReaders(rate)} (${deal ?? 'سعر البنك'})`).join('، '),
  );
};

// The accounts between which deposits move money: the company's own here, and those at other banks.
import { accountLabel } from '../account-label';
import { findAccount } from '../booking';
import type { Account } from '../data/accounts';
import type { ExternalAccount } from '../data/holdings';
import type { Ledger } from '../ledger';
import { words, type Words } from '../words';

export const isElsewhere = (account: Account): account is ExternalAccount => 'bank' in account;

/** How lists and forms name the account. Approvers must see at which bank it is. */
export function placeLabel(account: Account): Words {
  const [english, arabic] = (['english', 'arabic'] as const).map((language) =>
    isElsewhere(account)
      ? `${accountLabel({ name: account.name, number: account.iban }, language)} (${account.bank})`
      : accountLabel(account, language),
  );
  return words(english, arabic);
}

const elsewhereOf = ({ elsewhere }: Ledger, gcif: string): ExternalAccount[] => elsewhere.filter((each) => each.gcif === gcif);

/** By its number, or as a form names it. */
export const findPlace = (ledger: Ledger, gcif: string, named: unknown): Account | undefined =>
  findAccount(ledger, gcif, named) ??
  elsewhereOf(ledger, gcif).find((each) => {
    const { english, arabic } = placeLabel(each);
    return [each.number, english, arabic].includes(String(named));
  });

export const placesOf = (ledger: Ledger, gcif: string): Account[] => [
  ...ledger.accounts.filter((each) => each.gcif === gcif),
  ...elsewhereOf(ledger, gcif),
];

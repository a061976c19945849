import type { Account } from './data/accounts';
import { words, type Words } from './words';

/** How payment lists and forms name an account. */
export const accountLabel = ({ name, number }: Pick<Account, 'name' | 'number'>, language: 'english' | 'arabic' = 'english'): string =>
  `${name[language]} •••• ${number.slice(-4)}`;
/** The same for readers of either language. */
export const accountName = (account: Pick<Account, 'name' | 'number'>): Words =>
  words(accountLabel(account), accountLabel(account, 'arabic'));

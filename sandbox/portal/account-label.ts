import type { Account } from './data/accounts';

/** How payment lists and forms name an account. */
export const accountLabel = ({ name, number }: Pick<Account, 'name' | 'number'>, language: 'english' | 'arabic' = 'english'): string =>
  `${name[language]} •••• ${number.slice(-4)}`;

import { people, type Person } from './data/companies';
import { inEuro } from './payments/rates';
import type { Status, Transaction } from './transactions';
import { words, type Words } from './words';

/** What somebody did to a transaction. */
export interface Deed {
  action: string;
  by: string;
  on: Date;
  /** Where the transaction stood after it. */
  status: Status;
  reason?: string;
}

/** What lists call the products. */
export const productNames: Record<string, Words> = {
  PAYMNT: words('Payments', 'المدفوعات'),
  CORESVS: words('Account services', 'خدمات الحسابات'),
  COLREC: words('Files', 'الملفات'),
  LQDY: words('Liquidity', 'السيولة'),
};

/** From this amount on, in euro cents, two people must approve. */
const largeAmount = 20_000_00;

/** All who may approve it: never its maker. */
export const approversOf = ({ gcif, maker }: Transaction): Person[] =>
  people.filter((person) => person.gcif === gcif && person.id !== maker && person.rights.includes('approve'));

/** Who has approved it since it was last sent. */
export function approvedBy({ deeds = [] }: Transaction): Deed[] {
  const sent = deeds.findLastIndex(({ action }) => action === 'SAVE_TXN');
  return deeds.slice(sent + 1).filter(({ action }) => action === 'AUTH_TXN');
}

function approvalsNeeded(transaction: Transaction): number {
  const { INPUT_DEBIT_AMOUNT: amount = '', INPUT_DEBIT_CURRENCY: currency = 'EUR' } = transaction.data;
  const isLarge = transaction.product === 'PAYMNT' && inEuro(String(amount), String(currency)) >= largeAmount;
  return isLarge ? Math.min(2, approversOf(transaction).length) : 1;
}

/** Whether one more approval is all that it needs. */
export const isLastApproval = (transaction: Transaction): boolean =>
  approvedBy(transaction).length + 1 >= approvalsNeeded(transaction);

export const stillToApprove = (transaction: Transaction): Person[] => {
  const given = approvedBy(transaction);
  if (given.length >= approvalsNeeded(transaction)) return [];
  return approversOf(transaction).filter(({ id }) => !given.some(({ by }) => by === id));
};

/** Whether it is this person's turn: to approve it or, once approved, to release it. Nobody decides on what they made, nor approves twice. */
export function waitsFor({ id, gcif, rights }: Pick<Person, 'id' | 'gcif' | 'rights'>, transaction: Transaction): boolean {
  const { status, maker } = transaction;
  if (gcif !== transaction.gcif || maker === id || !rights.includes('approve')) return false;
  return ['RV', 'AO'].includes(status) || (['RA', 'IO'].includes(status) && !approvedBy(transaction).some(({ by }) => by === id));
}

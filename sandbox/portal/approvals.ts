import { people, type Person } from './data/companies';
import { dateText } from './dates';
import { inEuro } from './payments/rates';
import type { Status, Transaction } from './transactions';
import { words, type Words } from './words';

/** One action on a transaction, such as an approval. */
export interface Deed {
  action: string;
  by: string;
  on: Date;
  /** The transaction's status after it. */
  status: Status;
  reason?: string;
  /** What lists said of the transaction at that time, if it has been changed since. */
  about?: Transaction['about'];
}

/** What lists call the products. */
export const productNames: Record<string, Words> = {
  PAYMNT: words('Payments', 'المدفوعات'),
  CORESVS: words('Account services', 'خدمات الحسابات'),
  COLREC: words('Files', 'الملفات'),
  LQDY: words('Liquidity', 'السيولة'),
  INVST: words('Investments', 'الاستثمارات'),
  RCANDPY: words('Invoices and orders', 'الفواتير وأوامر الشراء'),
  EIPPRP: words('Payments of invoices', 'مدفوعات الفواتير'),
  EIP: words('Presented invoices', 'الفواتير المعروضة'),
  ADMIN: words('People', 'الأشخاص'),
};

/** Waits for its first approval, or for a further one. */
export const awaitsApproval = (status: Status): boolean => status === 'RA' || status === 'IO';
/** Sent and not refused: it counts when the next transaction is checked. */
export const isUnderWay = (status: Status): boolean => awaitsApproval(status) || status === 'AO' || status === 'AH';

/** The same, or it waits to be checked or to go with a batch. */
export const isSent = (status: Status): boolean => isUnderWay(status) || status === 'RV' || status === 'RB';

/** From this amount on, in euro cents, two people must approve what takes money out of an account. */
const largeAmount = 20_000_00;

type Colleagues = readonly (Person & { isDisabled?: boolean })[];

/**
 * All users who may approve it: never its maker, and whoever has checked its file only if there is nobody else. Disabled users don't count.
 */
export function approversOf({ gcif, maker, deeds = [] }: Transaction, colleagues: Colleagues = people): Person[] {
  const all = colleagues.filter(
    (person) => person.gcif === gcif && person.id !== maker && person.rights.includes('approve') && !person.isDisabled,
  );
  const checked = deeds.findLast(({ action }) => action === 'VERIFY')?.by;
  const others = all.filter(({ id }) => id !== checked);
  return others.length ? others : all;
}

const isSending = ({ action }: Deed): boolean => ['SAVE_TXN', 'UPDATE_TXN'].includes(action);
/** The day on which its maker last sent it. A draft or a rejected transaction may be older. */
export const sentOn = ({ deeds = [], madeOn }: Transaction): string => {
  const sent = deeds.findLast(isSending);
  return sent ? dateText(sent.on) : madeOn;
};
/** Who has approved it since it was last sent. */
export function approvedBy({ deeds = [] }: Transaction): Deed[] {
  const sent = deeds.findLastIndex(isSending);
  return deeds.slice(sent + 1).filter(({ action }) => action === 'AUTH_TXN');
}

/** Function codes that take money from an account though their product isn't payments: limits and second approvals apply to them, too. */
export const payingFunctions = new Set<string>();
const takesMoney = ({ product, functionCode }: Pick<Transaction, 'product' | 'functionCode'>): boolean =>
  product === 'PAYMNT' || payingFunctions.has(functionCode);
/** Whether a transaction has taken money, or will once it is approved. */
export const holdsMoney = (transaction: Transaction): boolean => takesMoney(transaction) && isSent(transaction.status);

function approvalsNeeded(transaction: Transaction, colleagues?: Colleagues): number {
  const { INPUT_DEBIT_AMOUNT: amount = '', INPUT_DEBIT_CURRENCY: currency = 'EUR' } = transaction.data;
  const isLarge =
    (takesMoney(transaction) || ['INVST', 'LQDY'].includes(transaction.product)) && inEuro(String(amount), String(currency)) >= largeAmount;
  return isLarge ? Math.min(2, approversOf(transaction, colleagues).length) : 1;
}

/** Whether one more approval is all that it needs. */
export const isLastApproval = (transaction: Transaction, colleagues?: Colleagues): boolean =>
  approvedBy(transaction).length + 1 >= approvalsNeeded(transaction, colleagues);

export const stillToApprove = (transaction: Transaction, colleagues?: Colleagues): Person[] => {
  const given = approvedBy(transaction);
  if (given.length >= approvalsNeeded(transaction, colleagues)) return [];
  return approversOf(transaction, colleagues).filter(({ id }) => !given.some(({ by }) => by === id));
};

/** Whether it is this person's turn: to approve it or, once approved, to release it. Nobody decides on what they made, nor approves twice. */
export function waitsFor({ id, gcif, rights }: Pick<Person, 'id' | 'gcif' | 'rights'>, transaction: Transaction): boolean {
  const { status, maker } = transaction;
  if (gcif !== transaction.gcif || maker === id || !rights.includes('approve')) return false;
  return ['RV', 'AO'].includes(status) || (awaitsApproval(status) && stillToApprove(transaction).some((person) => person.id === id));
}

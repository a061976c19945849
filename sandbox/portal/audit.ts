import type { Ledger } from './ledger';
import type { Transaction } from './transactions';

const moved = ({ transactions }: Ledger): Transaction[] => transactions.filter(({ booking }) => booking);

/** What all known payments have done to an account, in smallest units. */
const change = (ledger: Ledger, number: string): number => moved(ledger).reduce((sum, { booking }) => {
  const taken = booking!.debit.number === number ? booking!.taken : 0;
  const given = booking!.credit?.number === number ? booking!.given : 0;
  return sum + given - taken;
}, 0);

/** What each account holds beside its payments. That never changes, so it is noted when the bank opens. */
export const heldBeside = (ledger: Ledger): Map<string, number> =>
  new Map(ledger.accounts.map(({ number, balance }) => [number, balance - change(ledger, number)]));

/** What is wrong with the books, in words: money that appeared or vanished, or moved twice, or without approval. */
export function faultsIn(ledger: Ledger): string[] {
  const faults: string[] = [];
  const now = heldBeside(ledger);
  for (const [number, held] of ledger.opening) {
    if (now.get(number) !== held) faults.push(`${number}: its balance is off by ${now.get(number)! - held} from what its payments did.`);
  }
  for (const { number, balance, overdraft } of ledger.accounts) {
    if (!Number.isInteger(balance)) faults.push(`${number}: holds a fraction of the smallest unit.`);
    if (balance + overdraft < 0) faults.push(`${number}: has paid more than it holds.`);
  }
  for (const { reference, status, booking, gcif, subProduct } of moved(ledger)) {
    const { debit, credit, taken, given } = booking!;
    if (!['AO', 'AH'].includes(status)) faults.push(`${reference}: moved money as ${status}.`);
    if (debit.gcif !== gcif || (credit && credit.gcif !== gcif && subProduct !== 'BKSIBT')) faults.push(`${reference}: moved another company's money.`);
    if (credit?.currency === debit.currency && taken !== given) faults.push(`${reference}: took ${taken} and gave ${given}.`);
  }
  const references = ledger.transactions.map(({ reference }) => reference);
  if (new Set(references).size < references.length) faults.push('Two transactions have one reference.');
  return faults;
}

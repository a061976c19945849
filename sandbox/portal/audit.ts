import { chargesOn, creditsOf } from './booking';
import type { Account } from './data/accounts';
import type { Ledger } from './ledger';
import { unitsOf } from './money';
import type { Transaction } from './transactions';

const moved = ({ transactions }: Ledger): Transaction[] => transactions.filter(({ booking }) => booking);

/** What all known payments have done to an account, in smallest units. */
const change = (ledger: Ledger, number: string): number =>
  moved(ledger).reduce((sum, { booking }) => {
    const taken = (booking!.debit.number === number ? booking!.taken : 0) + chargesOn(number, booking!);
    const given = creditsOf(booking!)
      .filter(({ credit }) => credit.number === number)
      .map((each) => each.given);
    return given.reduce((total, each) => total + each, sum - taken);
  }, 0);

const all = ({ accounts, elsewhere, deposits, funds }: Ledger): Account[] => [...accounts, ...elsewhere, ...deposits, ...funds];

/** What each account holds beside its payments and interest. That never changes, so it is noted when the bank opens. */
export const heldBeside = (ledger: Ledger): Map<string, number> =>
  new Map(all(ledger).map(({ number, balance, earned = 0 }) => [number, balance - earned - change(ledger, number)]));

/** Further checks, which the products add. */
export const audits: ((ledger: Ledger) => string[])[] = [];

/** What is wrong with the books, in words: money that appeared or vanished, or moved twice, or without approval. */
export function faultsIn(ledger: Ledger): string[] {
  const faults: string[] = [];
  const now = heldBeside(ledger);
  for (const [number, held] of now) {
    const before = ledger.opening.get(number) ?? 0;
    if (held !== before) faults.push(`${number}: its balance is off by ${held - before} from what its payments did.`);
  }
  for (const { number, balance, overdraft } of all(ledger)) {
    if (!Number.isInteger(balance)) faults.push(`${number}: holds a fraction of the smallest unit.`);
    if (balance + overdraft < 0) faults.push(`${number}: has paid more than it holds.`);
  }
  for (const { reference, status, booking, gcif, subProduct, lines } of moved(ledger)) {
    const { debit, credit, taken, given, isAgreed } = booking!;
    if (!['AO', 'AH'].includes(status)) faults.push(`${reference}: moved money as ${status}.`);
    if (!isAgreed && (debit.gcif !== gcif || (credit && credit.gcif !== gcif && subProduct !== 'BKSIBT')))
      faults.push(`${reference}: moved another company's money.`);
    const paid = lines?.filter(({ FAULT }) => !FAULT).reduce((sum, { AMOUNT }) => sum + unitsOf(AMOUNT, debit.currency), 0) ?? taken;
    if (paid !== taken) faults.push(`${reference}: took ${taken} for payments of ${paid}.`);
    if (credit?.currency === debit.currency && taken !== given) faults.push(`${reference}: took ${taken} and gave ${given}.`);
  }
  const references = ledger.transactions.map(({ reference }) => reference);
  if (new Set(references).size < references.length) faults.push('Two transactions have one reference.');
  return [...faults, ...audits.flatMap((audit) => audit(ledger))];
}

import { productName } from '../product-names';
import type { Transaction } from '../transactions';
import type { Words } from '../words';

// What transfers abroad cost. All others are free.

type Charge = [name: Words, cents: number];
const ours: Charge = [productName('The transfer', 'التحويل'), 12_50];
const theirs: Charge = [productName('The bank abroad', 'البنك في الخارج'), 10_00];
/** By the two sides' agreement on who pays. */
const borne: Record<string, Charge[]> = { OUR: [ours, theirs], SHA: [ours] };
const abroad = ['CRTTT', 'CRLLD'];

/** The charges that the payer bears. With shared charges, both sides may have agreed on a percentage of all of them. */
export function chargesOfTransfer({ functionCode, data }: Pick<Transaction, 'functionCode' | 'data'>): Charge[] {
  // A standing instruction has a code of its own; what it repeats is in its form.
  if (![functionCode, String(data.INPUT_FUNCTION_CODE)].some((code) => abroad.includes(code))) return [];
  const share = data.CHARGES_TO === 'SHA' && Number(data.SENDER_SHARE);
  if (!share) return borne[String(data.CHARGES_TO).toUpperCase()] ?? [];
  return borne.OUR.map(([name, cents]) => [name, Math.round((cents * share) / 100)]);
}

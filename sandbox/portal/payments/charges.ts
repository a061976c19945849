import type { Transaction } from '../transactions';
import { words, type Words } from '../words';

// What transfers abroad cost. All others are free.

type Charge = [name: Words, cents: number];
const ours: Charge = [words('The transfer', 'التحويل'), 12_50];
const theirs: Charge = [words('The bank abroad', 'البنك في الخارج'), 10_00];
/** By the two sides' agreement on who pays. */
const borne: Record<string, Charge[]> = { OUR: [ours, theirs], SHA: [ours] };

/** For whoever pays. */
export const chargesOfTransfer = ({ functionCode, data }: Pick<Transaction, 'functionCode' | 'data'>): Charge[] =>
  (functionCode === 'CRTTT' && borne[String(data.CHARGES_TO).toUpperCase()]) || [];

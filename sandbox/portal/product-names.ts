// Forms keep what was chosen, such as a fund, by its name or by a code. Whoever reads it later does so in their own language.
import { words, type Pair, type Words } from './words';

const names = new Map<string, Words>();
export function productName(...pair: Pair): Words {
  const name = words(...pair);
  for (const text of pair) names.set(text, name);
  return name;
}

/** Codes whose list comes with an answer, so that the form itself doesn't name them. */
export function nameCodes(codes: Record<string, Pair>): void {
  for (const [code, pair] of Object.entries(codes)) names.set(code, words(...pair));
}

/** Only these hold such names: the same words elsewhere were typed by somebody. */
const fields = new Set(['FUND_NAME', 'ST_FUND_NAME', 'SERVICE_CATEGORY', 'DEPOSIT_NAME', 'PURPOSE']);
export const nameIn = (field: string, value: unknown): Words | undefined => (fields.has(field) ? names.get(String(value)) : undefined);

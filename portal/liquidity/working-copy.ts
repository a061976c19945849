// While a structure is changed, the bank keeps a copy of its own, which gets each change first. What is sent in the end is that copy.
import { Refused } from '../shell/ask';
import type { Structure } from './structure';

/** A change that the bank may have made or not. */
const unanswered = new WeakMap<Structure, () => Promise<void>>();

/** Ours follows once the bank's has changed. */
export async function changeCopy(structure: Structure, ask: () => Promise<unknown>, apply: (structure: Structure) => void): Promise<void> {
  unanswered.set(structure, () => changeCopy(structure, ask, apply));
  try {
    await ask();
  } catch (error) {
    if (error instanceof Refused) unanswered.delete(structure);
    throw error;
  }
  unanswered.delete(structure);
  apply(structure);
}

/** Asks again for the change whose answer was lost: it counts once. Answers whether the structure has changed by that. */
export async function catchUp(structure: Structure): Promise<boolean> {
  const again = unanswered.get(structure);
  try {
    await again?.();
  } catch (error) {
    if (!(error instanceof Refused)) throw error;
    return false;
  }
  return Boolean(again);
}

// While a structure is changed, the bank keeps a copy of its own, which gets each change first. What is sent in the end is that copy.
import { TRB } from '../../framework/core/bundles';
import { Refused, text } from '../shell/ask';
import type { Structure } from './structure';

/** There is one copy for all windows of a browser: a structure that opens in one is no longer open in another. */
const windows = new BroadcastChannel('structure');
let isReplaced = false;
windows.addEventListener('message', () => void (isReplaced = true));

/** Asks the bank to open a structure. */
export async function openCopy<Reply>(ask: () => Promise<Reply>, hasOpened: (reply: Reply) => boolean = () => true): Promise<Reply> {
  const take = (): void => {
    isReplaced = false;
    windows.postMessage('');
  };
  try {
    const reply = await ask();
    if (hasOpened(reply)) take();
    return reply;
  } catch (error) {
    // Without an answer, the bank may have opened it.
    if (!(error instanceof Refused && error.reply)) take();
    throw error;
  }
}

/** Nobody changes or sends the structure of another window under the name of this one. */
export function mustBeOpen(): void {
  if (isReplaced) throw new Refused({ success: 'false', ERR_MESS: [text('ERR_OPEN_ELSEWHERE', TRB.LQDY)] });
}

/** A change that the bank may have made or not. */
const unanswered = new WeakMap<Structure, () => Promise<void>>();

/** Ours follows once the bank's has changed. */
export async function changeCopy(structure: Structure, ask: () => Promise<unknown>, apply: (structure: Structure) => void): Promise<void> {
  // Its user may have thought about a question while another window opened another structure.
  mustBeOpen();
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
  mustBeOpen();
  const again = unanswered.get(structure);
  try {
    await again?.();
  } catch (error) {
    if (!(error instanceof Refused)) throw error;
    return false;
  }
  return Boolean(again);
}

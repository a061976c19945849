// While a user changes a structure, the bank has a working copy, which gets each
// change before the page's own copy does. In the end the bank's copy is what is sent.
import { TRB } from '../../framework/core/bundles';
import { Refused, text } from '../shell/ask';
import type { Structure } from './structure';

/** The bank has one working copy for all windows of a browser: opening a structure in one window replaces that of another. */
const windows = new BroadcastChannel('structure');
let isReplaced = false;
windows.addEventListener('message', () => void (isReplaced = true));

/** Asks the bank to open a structure, and tells the other windows. */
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

/** Refuses if another window has opened a structure since: that one would be changed or sent in place of this. */
export function mustBeOpen(): void {
  if (isReplaced) throw new Refused({ success: 'false', ERR_MESS: [text('ERR_OPEN_ELSEWHERE', TRB.LQDY)] });
}

/** Changes for which no answer came: the bank may have made them. */
const unanswered = new WeakMap<Structure, () => Promise<void>>();

/** Changes the bank's copy, and then the page's. */
export async function changeCopy(structure: Structure, ask: () => Promise<unknown>, apply: (structure: Structure) => void): Promise<void> {
  // Another window may have opened a structure while the user was being asked something.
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

/** Sends the change without an answer again, which the bank makes only once. Returns whether the structure has changed by that. */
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

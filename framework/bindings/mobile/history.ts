// Every history entry of the page is made and left here: one for each workspace, one for each open dialog, sheet or form.
import { wayBack } from '../../../platform/way-back';

/** An entry of the page's history, as the browser keeps it. */
export interface Entry {
  role?: 'dialog';
  /** Empty when the workspace can't be built again. */
  workspaceId?: string;
  /** The workspace's position in the menu, when it was opened by position. */
  index?: number;
  /** "N": going back or forward steps over the entry. */
  hashingRequired?: 'Y' | 'N';
}
type Placed = Entry & { position: number };

export interface Move {
  direction: 'back' | 'forward';
  left: Entry;
  /** Absent for an entry that isn't ours. */
  arrived?: Entry & { scope?: object };
}

/** The browser stores plain data only. */
const scopes = new Map<number, object>();
/** The functions that close the open dialogs, in the order of their opening. */
const dialogs: (() => void)[] = [];

let shown: Placed = { position: 0 };
let onMove: (move: Move) => void = () => {};

// The browser goes back some moments after it is asked to. What changes the history meanwhile has to wait.
const steps: (() => void)[] = [];
let isStepping = false;

function whenStill(step: () => void): void {
  steps.push(step);
  runSteps();
}

function runSteps(): void {
  while (!isStepping && steps.length) steps.shift()!();
}

function goBackUnseen(): void {
  isStepping = true;
  history.back();
}

/** Goes back as if the user had. */
export const goBack = (): void => whenStill(() => history.back());

export function pushEntry(entry: Entry, hash: string, scope?: object): void {
  whenStill(() => {
    shown = { ...entry, position: shown.position + 1 };
    if (scope) scopes.set(shown.position, scope);
    history.pushState(shown, '', hash);
  });
}

/** Gives an open dialog its entry, so that the phone's back key closes it. Call the result when it is closed otherwise. */
export function enterDialog(close: () => void): () => void {
  dialogs.push(close);
  pushEntry({ role: 'dialog' }, location.href);
  return () => {
    const index = dialogs.lastIndexOf(close);
    if (index < 0) return;
    dialogs.splice(index, 1);
    // Under a workspace that was opened meanwhile the entry stays, and is stepped over later.
    whenStill(() => shown.role === 'dialog' && goBackUnseen());
  };
}

function arrive(arrived: Placed | null): void {
  if (isStepping) {
    isStepping = false;
    shown = arrived ?? shown;
    return runSteps();
  }
  const direction = arrived && arrived.position > shown.position ? 'forward' : 'back';
  // The dialog of this entry is closed for good.
  if (arrived?.role === 'dialog' && !dialogs.length) return direction === 'back' ? history.back() : goBackUnseen();

  const left = shown;
  shown = arrived ?? { position: shown.position - 1 };
  if (left.role === 'dialog') dialogs.pop()?.();
  onMove({ direction, left, arrived: arrived ? { ...arrived, scope: scopes.get(arrived.position) } : undefined });
}

/** Called once per page, before the first workspace. */
export function followHistory(handler: (move: Move) => void): void {
  onMove = handler;
  wayBack.enter = (close) => {
    const leave = enterDialog(close);
    return () => {
      leave();
      return new Promise(whenStill);
    };
  };
  const before = history.state as Placed | null;
  shown = before?.position === undefined ? { position: 0 } : before;
  history.replaceState(shown, '');
  // Pages are built anew: what the browser remembers of their height is wrong.
  history.scrollRestoration = 'manual';
  addEventListener('popstate', ({ state }) => arrive(state as Placed | null));
}

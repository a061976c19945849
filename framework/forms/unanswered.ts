import { decode } from '../core/vyr';
import type { Row } from '../binding';

/** What the browser remembers of an intention without an answer. It stays on the device, so it doesn't say what is paid, or to whom. */
export interface Memory {
  /** Each form has its own entry: an answer to one doesn't end the intention of another, perhaps in another window. */
  form: string;
  id: string;
  /** A fingerprint of the user and of what is done. */
  kind: string;
  /** A fingerprint of what it is done to, where the request names that. */
  about?: string;
  sentOn: number;
  /** The user has been asked about it, and has sent a further one beside it. */
  isKnown?: true;
}

const STORE = 'unanswered';
const DAY = 24 * 60 * 60_000;
export const remembered = (): Memory[] =>
  (decode<Memory[]>(localStorage.getItem(STORE) ?? '[]') ?? []).filter(({ sentOn }) => Date.now() - sentOn < DAY);
const remember = (all: Memory[]): void => localStorage.setItem(STORE, JSON.stringify(all));

export const forget = ({ form }: Memory, ...instead: Memory[]): void =>
  remember([...remembered().filter((other) => other.form !== form), ...instead]);
export const noteKnown = ({ form }: Memory): void =>
  remember(remembered().map((each) => (each.form === form ? { ...each, isKnown: true } : each)));

/**
 * A list shows that the bank has what got no answer. That ends the intention only if the user has been asked about it: nobody else can be
 * taken to have read the list, and they might make the same payment again.
 */
export function noteListed(rows: readonly Row[]): void {
  const listed = rows.flatMap(({ OD_REQUEST_ID }) => OD_REQUEST_ID || []);
  // Most lists are of something else.
  if (listed.length) for (const memory of remembered()) if (memory.isKnown && listed.includes(memory.id)) forget(memory);
}

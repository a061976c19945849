import { decode } from '../core/vyr';
import type { Row } from '../binding';

/** What the browser remembers of an intention without an answer. It outlives the page, so it says nothing of what is paid, or to whom. */
export interface Memory {
  /** Each form has its own entry: no answer takes away what another form was promised, perhaps in another window. */
  form: string;
  id: string;
  /** Whose it is, and what it does. */
  kind: string;
  /** To what, where the request says so itself: as a fingerprint. */
  about?: string;
  sentOn: number;
  /** Its user knows of it, and wants others beside it. */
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
 * A list that shows what its user has asked about has answered for the bank. A list alone doesn't: it may stand there unread, and the same
 * payment be made again.
 */
export function noteListed(rows: readonly Row[]): void {
  const listed = rows.flatMap(({ OD_REQUEST_ID }) => OD_REQUEST_ID || []);
  // Most lists are of something else.
  if (listed.length) for (const memory of remembered()) if (memory.isKnown && listed.includes(memory.id)) forget(memory);
}

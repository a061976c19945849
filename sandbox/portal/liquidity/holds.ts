import type { Ledger, User } from '../ledger';
import { words, type Words } from '../words';

/** Who works on a record, and when the bank last heard from them. */
export interface Hold {
  by: string;
  at: number;
}

/** A hold ends after this time without a request, like an idle session. */
const longest = 15 * 60 * 1000;

/** Another user who works on the record. Users who have logged in anew since, or have long done nothing, don't count. */
function otherHolder({ liquidity: { held }, users }: Ledger, { id }: User, key: string): User | undefined {
  const { by, at } = held.get(key) ?? { by: id, at: 0 };
  const holder = users.find((user) => user.id === by);
  return by !== id && holder && at >= (holder.since?.getTime() ?? 0) && Date.now() - at < longest ? holder : undefined;
}

/** Why this person can't have the record now. */
export function heldByOther(ledger: Ledger, user: User, key: string): Words | undefined {
  const name = otherHolder(ledger, user, key)?.name;
  return name && words(`${name.english} is working on this now.`, `هذا مفتوح الآن لدى ${name.arabic}.`);
}
export const take = ({ liquidity: { held } }: Ledger, { id: by }: User, key: string): void => void held.set(key, { by, at: Date.now() });

export function letGoOf({ liquidity: { held } }: Ledger, { id }: User, key: string): void {
  if (held.get(key)?.by === id) held.delete(key);
}
export function letGoOfAll({ liquidity: { held } }: Ledger, { id }: User): void {
  for (const [key, { by }] of held) if (by === id) held.delete(key);
}
/** Each change shows that the user still works on all their records. */
export function keepAll({ liquidity: { held } }: Ledger, { id }: User): void {
  for (const hold of held.values()) if (hold.by === id) hold.at = Date.now();
}

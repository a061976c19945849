import type { Context, Handler } from 'hono';
import type { User } from './ledger';
import type { Session } from './sessions';
import { sentenceFor, writtenFor } from './reader';
import { localised } from './words';

/** A request's fields, decrypted where they came encrypted. */
export type Params = Record<string, string>;
export type PortalEnv = { Variables: { session: Session; params: Params; file?: File } };
export type Servlet = Handler<PortalEnv>;

/** Answers in the user's language. Amounts in refusals are written as the user's settings say. */
export function reply(c: Context<PortalEnv>, value: unknown, user: User | undefined = c.var.session.user) {
  const answer = localised(value, user?.language ?? 'en_US') as { ERR_MESS?: string | string[] } | null;
  const why = answer?.ERR_MESS;
  const written = (text: string) => sentenceFor(user?.settings ?? {}, text);
  const told = why ? { ...answer, ERR_MESS: Array.isArray(why) ? why.map(written) : written(why) } : answer;
  return c.body(writtenFor(user?.settings ?? {}, JSON.stringify(told)), { headers: { 'Content-Type': 'application/json' } });
}

import type { Context, Handler } from 'hono';
import type { User } from './ledger';
import type { Session } from './sessions';
import { localised } from './words';

/** A request's fields, decrypted where they came encrypted. */
export type Params = Record<string, string>;
export type PortalEnv = { Variables: { session: Session; params: Params; file?: File } };
export type Servlet = Handler<PortalEnv>;

/** Answers in the user's language. */
export const reply = (c: Context<PortalEnv>, value: unknown, user: User | undefined = c.var.session.user) =>
  c.json(localised(value, user?.language ?? 'en_US') as object);

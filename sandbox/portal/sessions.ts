import type { Context, MiddlewareHandler } from 'hono';
import { deleteCookie, getCookie, setCookie } from 'hono/cookie';
import type { User } from './ledger';
import type { PortalEnv } from './portal-env';

export interface Session {
  id: string;
  lastUsed: number;
  /** Hexadecimal text of the key that encrypts payloads. */
  key?: string;
  /** What passwords are encrypted with. */
  salt?: string;
  /** Between the steps of a login or a registration. */
  pending?: { user: User; step: 'login' | 'registration'; device?: string };
  user?: User;
  /** Logged in from a watch: may use the watch's servlet only. */
  watchUser?: User;
}

const idleLimit = 15 * 60 * 1000;
const cookie = 'JSESSIONID';

/** The app itself expires the cookie when the bank can't be reached at logout, so scripts must see it. */
const cookieOptions = { path: '/', sameSite: 'Strict' } as const;

export class Sessions {
  private readonly byId = new Map<string, Session>();

  /** Gives every request its session; the first one starts it. */
  readonly find: MiddlewareHandler<PortalEnv> = async (c, next) => {
    const session = this.byId.get(getCookie(c, cookie) ?? '') ?? this.start(c, {});
    if (Date.now() - session.lastUsed > idleLimit) session.user = session.watchUser = session.pending = undefined;
    session.lastUsed = Date.now();
    c.set('session', session);
    await next();
  };

  /** A new ID, so that one known from before the login opens nothing. Whoever is logged in elsewhere is logged out there. */
  login(c: Context<PortalEnv>, user: User): void {
    const { id, key } = c.var.session;
    this.byId.delete(id);
    for (const session of this.byId.values()) if (session.user === user) session.user = undefined;
    c.set('session', this.start(c, { key, user }));
  }

  logout(c: Context<PortalEnv>): void {
    this.byId.delete(c.var.session.id);
    deleteCookie(c, cookie, cookieOptions);
  }

  private start(c: Context, content: Partial<Session>): Session {
    const session = { ...content, id: crypto.randomUUID(), lastUsed: Date.now() };
    this.byId.set(session.id, session);
    setCookie(c, cookie, session.id, cookieOptions);
    return session;
  }
}

import type { Context, MiddlewareHandler } from 'hono';
import { deleteCookie, getCookie, setCookie } from 'hono/cookie';
import type { User } from './ledger';
import type { PortalEnv } from './portal-env';

export interface Session {
  id: string;
  /**
   * The value of the second cookie, without which there is no session. The app itself expires the first when the bank can't be reached at
   * logout.
   */
  secret: string;
  lastUsed: number;
  /** Hexadecimal text of the key that encrypts payloads. */
  key?: string;
  /** The salt with which passwords are encrypted. */
  salt?: string;
  /** The password with which the portal enciphers its address. */
  hashPassword: string;
  /** Between the steps of a login or a registration. */
  pending?: { user: User; step: 'login' | 'registration'; device?: string };
  /** The anti-forgery token, which every request of a desktop's pages brings: another site's page doesn't know it. */
  token?: string;
  user?: User;
  /** Logged in from a watch: may use the watch's servlet only. */
  watchUser?: User;
}

const idleLimit = 15 * 60 * 1000;
const cookie = 'JSESSIONID';
/** No script can read this one, so none can carry the session away. */
const secretCookie = 'SESSIONKEY';

/** A bank that people use is reached by https only. Its cookies then travel by https only, too. */
const optionsFor = (c: Context) => ({ path: '/', sameSite: 'Strict', secure: c.req.url.startsWith('https:') }) as const;

export class Sessions {
  private readonly byId = new Map<string, Session>();

  /** Gives every request its session; the first one starts it. */
  readonly find: MiddlewareHandler<PortalEnv> = async (c, next) => {
    const known = this.byId.get(getCookie(c, cookie) ?? '');
    const session = known && known.secret === getCookie(c, secretCookie) ? known : this.start(c, {});
    if (Date.now() - session.lastUsed > idleLimit) session.user = session.watchUser = session.pending = undefined;
    session.lastUsed = Date.now();
    c.set('session', session);
    await next();
  };

  /** Gives the session a new ID, so that an ID known from before the login opens nothing. Logs the user out everywhere else. */
  login(c: Context<PortalEnv>, user: User): void {
    const { id, key } = c.var.session;
    this.byId.delete(id);
    for (const session of this.byId.values()) if (session.user === user) session.user = undefined;
    c.set('session', this.start(c, { key, user }));
  }

  logout(c: Context<PortalEnv>): void {
    this.byId.delete(c.var.session.id);
    for (const name of [cookie, secretCookie]) deleteCookie(c, name, optionsFor(c));
  }

  private start(c: Context, content: Partial<Session>): Session {
    const session = {
      ...content,
      id: crypto.randomUUID(),
      secret: crypto.randomUUID(),
      hashPassword: crypto.randomUUID(),
      lastUsed: Date.now(),
    };
    this.byId.set(session.id, session);
    setCookie(c, cookie, session.id, optionsFor(c));
    setCookie(c, secretCookie, session.secret, { ...optionsFor(c), httpOnly: true });
    return session;
  }
}

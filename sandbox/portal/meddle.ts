import type { MiddlewareHandler } from 'hono';
import type { Params, PortalEnv } from './portal-env';

/** Sees a request's fields and the answer to it, both in plain, and gives the answer that is sent. Undefined is a failure. */
export type Meddle = (params: Params, answer: string) => string | undefined;

export const meddling =
  (meddle: Meddle): MiddlewareHandler<PortalEnv> =>
  async (c, next) => {
    await next();
    const { status, headers } = c.res;
    const answer = meddle(c.var.params, await c.res.text());
    c.res = answer === undefined ? new Response(null, { status: 503 }) : new Response(answer, { status, headers });
  };

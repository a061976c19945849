import { answer } from '../engine';
import type { Ledger } from '../ledger';
import { reply, type Servlet } from '../portal-env';

export const controllerServlet = (ledger: Ledger): Servlet => (c) => {
  const { params, file, session } = c.var;
  return reply(c, answer({ params, file, user: session.user!, ledger }));
};

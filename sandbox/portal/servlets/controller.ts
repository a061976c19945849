/*
 * Passes a portal request, with the text of any uploaded file, to the engine and sends back its
 * answer.
 */
import { answer } from '../engine';
import type { Ledger } from '../ledger';
import { reply, type Servlet } from '../portal-env';
import { refuse } from '../refusals';
import { textIn } from '../uploads/read';

export const controllerServlet =
  (ledger: Ledger): Servlet =>
  async (c) => {
    const { params, file, session } = c.var;
    // Both parameters must equal the session's token; one that is missing counts as foreign too.
    const isForeign = [params.csrf, params.csrfRequest].some((proof) => proof !== session.token);
    if (session.token && isForeign) return reply(c, refuse('NOT_ENTITLED'));
    return reply(
      c,
      answer({ params, file, content: file && textIn(await file.arrayBuffer()), user: session.user!, ledger, salt: session.salt }),
    );
  };

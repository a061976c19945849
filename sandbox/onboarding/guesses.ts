import type { Context } from 'hono';
import type { IncomingMessage } from 'node:http';
import { refuse } from './applications';

const mostGuesses = 10;
const rest = 15 * 60_000;

/** Each application allows few wrong codes. A client that guesses at one application after the other must be stopped, too. */
export class Guesses {
  private readonly wrong = new Map<string, number[]>();

  /** Checks a code, unless this client has sent too many wrong ones. */
  judge<Result>(c: Context, decide: () => Result): Result {
    // Not from a header: the sender could write anything there.
    const client = (c.env as { incoming?: IncomingMessage } | undefined)?.incoming?.socket.remoteAddress ?? '';
    const recent = (this.wrong.get(client) ?? []).filter((time) => Date.now() < time + rest);
    if (recent.length >= mostGuesses) refuse(429, { attemptsLeft: 0 });
    try {
      // A right code doesn't reset the count: the client may have made an application just for that.
      return decide();
    } catch (refusal) {
      this.wrong.set(client, [...recent, Date.now()]);
      throw refusal;
    }
  }
}

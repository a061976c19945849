import type { Context } from 'hono';
import type { IncomingMessage } from 'node:http';
import { refuse } from './applications';

const mostGuesses = 10;
const rest = 15 * 60_000;

/** Each application allows few wrong codes. Whoever guesses at one after the other must be stopped, too. */
export class Guesses {
  private readonly wrong = new Map<string, number[]>();

  /** Runs what judges a code, unless this client has been wrong too often. */
  judge<Result>(c: Context, decide: () => Result): Result {
    // Not a header's word: whoever sends the request writes that.
    const client = (c.env as { incoming?: IncomingMessage } | undefined)?.incoming?.socket.remoteAddress ?? '';
    const recent = (this.wrong.get(client) ?? []).filter((time) => Date.now() < time + rest);
    if (recent.length >= mostGuesses) refuse(429, { attemptsLeft: 0 });
    try {
      // A right code takes none of them back: it may be that of an application made for this.
      return decide();
    } catch (refusal) {
      this.wrong.set(client, [...recent, Date.now()]);
      throw refusal;
    }
  }
}

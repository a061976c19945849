import { VyrCryptProp } from '../framework/core/encryption/settings';
import { getDomainUrl } from '../framework/core/hybrid-config';
import { LOGGER } from '../framework/core/logger';
import { readRefusal } from '../framework/core/refusal';
import { ajax, type RawReply } from '../framework/core/request';
import { longestSilence } from '../framework/core/time-limit';
import { ActivityIndicator, isConnected, soon } from '../platform';
import { encryptPassword, generateSalt } from './salt';
import { say } from './texts';

const lockedOut = 'Your access is locked after three wrong attempts. Call the bank to have it opened again.';
const messages: Record<string, string> = {
  OFFLINE: 'Your phone is offline. Connect it and try again. What you typed is still here.',
  NO_ANSWER: 'The bank does not answer. What you typed is still here. Try again in a few minutes.',
  INVALID_LOGIN: 'These details are not correct. Check them and try again.',
  STEP_EXPIRED: 'Your login took too long. Please start again.',
  USER_LOCKED: lockedOut,
};

/** The bank said no, or nothing at all. The message tells the user what happened and what to do. */
export class Refusal extends Error {
  constructor(
    readonly code: string,
    message = say(messages[code] ?? messages.NO_ANSWER),
  ) {
    super(message);
  }
}

/** What to tell the user of a failure, whatever its kind. */
export function explain(error: unknown): string {
  if (error instanceof Refusal) return error.message;
  LOGGER.error(error);
  return say('Something went wrong on this phone. What you typed is still here. Try again.');
}

export interface BankReply {
  success?: string;
  ERR_CODE?: string;
  ERR_MESS?: string | string[];
  ATTEMPTS_LEFT?: number | string;
}

async function silence(): Promise<Refusal> {
  return new Refusal((await isConnected()) ? 'NO_ANSWER' : 'OFFLINE');
}

function refusal({ ERR_CODE = '', ERR_MESS, ATTEMPTS_LEFT }: BankReply): Refusal {
  if (!Object.hasOwn(messages, ERR_CODE)) return new Refusal(ERR_CODE, [ERR_MESS ?? say(messages.NO_ANSWER)].flat().join(' '));
  if (!Number(ATTEMPTS_LEFT)) return new Refusal(ERR_CODE);
  return new Refusal(ERR_CODE, `${say(messages[ERR_CODE])} ${say('Attempts left:')} ${ATTEMPTS_LEFT}`);
}

async function post<Reply extends BankReply>(params: Record<string, string>): Promise<Reply> {
  const url = `${getDomainUrl()}PortalLoginServlet`;
  const reply = await new Promise<Reply | undefined>((resolve, reject) => {
    // Whoever reads that the bank doesn't answer tries the same wrong password until they are locked out.
    const failure = async (failed: RawReply) => {
      const refused = readRefusal(failed) as BankReply | undefined;
      reject(refused ? refusal(refused) : await silence());
    };
    ajax<Reply>({ url, params, timeout: longestSilence, success: resolve, failure });
  });
  if (!reply && VyrCryptProp.needEncryption) throw new Refusal('KEY_EXPIRED');
  if (!reply) throw await silence();
  if (String(reply.success) !== 'true') throw refusal(reply);
  return reply;
}

/** The bank has ended the session that salt and key belong to, as it does when the page has long been open. */
const isForgotten = (error: unknown) => ['SALT_EXPIRED', 'KEY_EXPIRED'].includes((error as Refusal).code);

async function ask<Reply extends BankReply>(
  params: Record<string, string>,
  secrets: Record<string, string>,
  limit: AbortSignal,
  askAgain = true,
): Promise<Reply> {
  const sealed: Record<string, string> = {};
  try {
    for (const [name, secret] of Object.entries(secrets)) sealed[name] = await encryptPassword(secret);
  } catch {
    throw await silence();
  }
  // The user has been told already, and may be trying again.
  limit.throwIfAborted();
  try {
    return await post<Reply>({ ...params, ...sealed });
  } catch (error) {
    if (!askAgain || !isForgotten(error)) throw error;
    VyrCryptProp.key = '';
    await generateSalt();
    return ask(params, secrets, limit, false);
  }
}

const timeIsUp = (limit: AbortSignal) =>
  new Promise<never>((_, reject) => limit.addEventListener('abort', () => void silence().then(reject)));

/**
 * Asks the login servlet. `secrets` travel encrypted under the login salt. Rejects with a `Refusal`, also when salt, key and answer
 * together take too long.
 */
export async function askBank<Reply extends BankReply>(
  params: Record<string, string>,
  secrets: Record<string, string>,
  waiting = 'Please wait...',
): Promise<Reply> {
  const limit = AbortSignal.timeout(longestSilence);
  await soon(ActivityIndicator.show({ text: say(waiting) }), undefined);
  try {
    return await Promise.race([ask<Reply>(params, secrets, limit), timeIsUp(limit)]);
  } finally {
    await soon(ActivityIndicator.hide(), undefined);
  }
}

/** The hidden fields that the login servlet expects of a page's form. */
export const hiddenFields = (form: HTMLFormElement): Record<string, string> =>
  Object.fromEntries([...form.querySelectorAll<HTMLInputElement>('[type=hidden]')].map(({ name, value }) => [name, value]));

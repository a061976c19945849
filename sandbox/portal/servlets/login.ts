/*
 * Handles the calls before and around a login: the salt, the two-step login, the registration of a
 * device, the watch login and the logout. Secrets arrive encrypted with the salt that
 * `openServlet` last put into the session, so that call has to come first. The first step leaves
 * the user in `session.pending`, and the second accepts only the pending step that belongs to it.
 * Every check of a secret ends in `judge`, which keeps the count of failures on the user.
 */
import type { Context } from 'hono';
import { randomBytes } from 'node:crypto';
import { demoSecrets, questions } from '../data/companies';
import { daysFromNow, timeText } from '../dates';
import { mostFailures, type Ledger, type User } from '../ledger';
import { letGoOfAll } from '../liquidity/holds';
import { reply, type PortalEnv, type Servlet } from '../portal-env';
import { refuse } from '../refusals';
import { openSecret } from '../secrets';
import type { Sessions } from '../sessions';

/** What a page may ask before anyone has logged in: the oldest app that the bank still serves, and the login salt. */
export const openServlet: Servlet = (c) => {
  const { transactionCode } = c.var.params;
  if (transactionCode === 'versioncheck') return reply(c, { MINIMUM_VERSION: '1.0.0' });
  if (!['generatesalt', 'postlogingeneratesalt'].includes(transactionCode)) return reply(c, refuse('UNKNOWN_ACTION'));
  // Replaces any earlier salt in the session, which is the one that later steps open secrets with.
  const salt = (c.var.session.salt = randomBytes(16).toString('hex'));
  if (transactionCode === 'postlogingeneratesalt') return c.json({ saltKey: salt, isSaltEncryptionReq: 'Y' });
  // A script text, which the app reads as data.
  return c.text(`var saltKey = "${salt}"; var isSaltEncryptionReq = "Y";`);
};

/** Counts a wrong password or answer. Right ones count only once the whole login is done. */
export function judge(user: User, isRight: boolean): object | undefined {
  // Counts before the checks below, so the failure that reaches the limit is already answered as
  // locked. With a limit of 3 and 2 failures so far, a wrong password gives 3 and USER_LOCKED.
  // Once locked, even the right password is refused and the count stands still.
  if (user.failures < mostFailures && !isRight) user.failures++;
  if (user.isDisabled) return refuse('USER_SHUT_OUT');
  if (user.failures >= mostFailures) return refuse('USER_LOCKED');
  // At least one attempt is left here, since a full count has returned above.
  return isRight ? undefined : refuse('INVALID_LOGIN', { ATTEMPTS_LEFT: mostFailures - user.failures });
}

const same = (typed: string, known: string) => typed.trim().toUpperCase() === known.toUpperCase();

export function loginServlet(ledger: Ledger, sessions: Sessions): Servlet {
  // The customer ID narrows the search only if it is given; otherwise the first user with this ID
  // is taken.
  const findUser = ({ userNo = '', customerID = '' }) =>
    ledger.users.find(({ id, gcif }) => same(userNo, id) && (!customerID || same(customerID, gcif)));

  // Three results: true, false, or undefined if the secret couldn't be opened. Callers must test
  // for undefined before `judge`, or an expired salt would cost the user an attempt.
  const isPassword = (c: Context<PortalEnv>, field: string, user: User): boolean | undefined => {
    const secret = openSecret(c.var.params[field], c.var.session.salt ?? '');
    return secret === undefined ? undefined : secret === user.password;
  };

  /** The user ID, perhaps with the saved password. */
  function stepOne(c: Context<PortalEnv>): object {
    const { params, session } = c.var;
    const user = findUser(params);
    if (!user) return refuse('INVALID_LOGIN');
    // Without a password nothing can be wrong yet, but `judge` still turns away locked and
    // disabled users.
    const isRight = params.pass ? isPassword(c, 'pass', user) : true;
    if (isRight === undefined) return refuse('SALT_EXPIRED');
    const refusal = judge(user, isRight);
    if (refusal) return refusal;
    session.pending = { user, step: 'login' };
    return { success: 'true', customerID: user.gcif, userNo: user.id, SECURITY_QUESTIONS: questions };
  }

  /** Password, question and answer. */
  function stepTwo(c: Context<PortalEnv>): object {
    const { params, session } = c.var;
    // A pending registration doesn't count as the first step of a login.
    if (session.pending?.step !== 'login') return refuse('STEP_EXPIRED');
    const { user } = session.pending;
    const answer = openSecret(params.securityQusAns0 ?? '', session.salt ?? '');
    const isRight = isPassword(c, 'authVal', user);
    if (answer === undefined || isRight === undefined) return refuse('SALT_EXPIRED');
    const isKnown = questions.some(({ rawKey }) => rawKey === params.securityQus0);
    // Password, question and answer are judged together, so a refusal doesn't tell which was wrong
    // and costs one attempt, not three.
    const refusal = judge(user, isRight && isKnown && same(answer, demoSecrets.answer));
    if (refusal) return refusal;
    // Read before the update below overwrites it. A user without an earlier login gets yesterday
    // at 16:42.
    const { lastLogin = `${daysFromNow(-1)} 16:42` } = user;
    const now = new Date();
    // Later sources win: the values in `lasting` are copied onto the user first, then `lasting` is
    // emptied and the count of failures starts again at 0.
    Object.assign(user, user.lasting, { lasting: undefined, failures: 0, previousLogin: lastLogin, lastLogin: timeText(now), since: now });
    sessions.login(c, user);
    return { success: 'true', USER_NAME: user.name, LAST_LOGIN: lastLogin };
  }

  // First step of registering a device. Unlike the login, it insists on the customer ID.
  function startRegistration(c: Context<PortalEnv>): object {
    const { params, session } = c.var;
    const user = findUser(params);
    if (!user || !params.customerID) return refuse('INVALID_LOGIN');
    const isRight = isPassword(c, 'rsaPin', user);
    if (isRight === undefined) return refuse('SALT_EXPIRED');
    const refusal = judge(user, isRight);
    if (refusal) return refusal;
    // Any other language code leaves the user's language as it was.
    if (params.userLangValue === 'en_US' || params.userLangValue === 'ar_SA') user.language = params.userLangValue;
    session.pending = { user, step: 'registration', device: params.DEVICE_ID };
    return { success: 'true' };
  }

  function finishRegistration(c: Context<PortalEnv>): object {
    const { params, session } = c.var;
    const { user, step, device } = session.pending ?? {};
    // With nothing pending and an unknown user, both comparisons can be undefined on either side
    // and so hold; the test for `user` below catches that case.
    const isSame = findUser(params) === user && device === params.DEVICE_ID;
    if (!user || step !== 'registration' || !isSame) return refuse('STEP_EXPIRED');
    const isRight = isPassword(c, 'authVal', user);
    if (isRight === undefined) return refuse('SALT_EXPIRED');
    const refusal = judge(user, isRight);
    if (refusal) return refusal;
    // Cleared only on success, so after a wrong password the user can repeat this step until the
    // account is locked.
    session.pending = undefined;
    return { success: 'true' };
  }

  // Needs one step and no pending state. The user is kept as `watchUser`, apart from the full
  // login that `sessions.login` makes.
  function watchLogin(c: Context<PortalEnv>): object {
    const user = findUser(c.var.params);
    if (!user) return refuse('INVALID_LOGIN');
    const refusal = judge(user, c.var.params.rsapin === user.password);
    if (refusal) return refusal;
    c.var.session.watchUser = user;
    return { success: 'true', USER_NAME: user.name };
  }

  // One code serves several steps, told apart by the fields that are present: "authVal" marks a
  // second step.
  const steps: Record<string, (c: Context<PortalEnv>) => object> = {
    newlogn: (c) => ('authVal' in c.var.params ? stepTwo(c) : stepOne(c)),
    logn: (c) => {
      // Case matters: "rsapin" comes from a watch, while `startRegistration` reads "rsaPin".
      if ('rsapin' in c.var.params) return watchLogin(c);
      return 'authVal' in c.var.params ? finishRegistration(c) : startRegistration(c);
    },
    logout: (c) => {
      // Comes before the logout, because it needs the session's user to release the holds.
      if (c.var.session.user) letGoOfAll(ledger, c.var.session.user);
      sessions.logout(c);
      return { success: 'true', logout: 'success' };
    },
  };

  return (c) => {
    const { transactionCode } = c.var.params;
    const step = Object.hasOwn(steps, transactionCode) ? steps[transactionCode] : () => refuse('UNKNOWN_ACTION');
    return reply(c, step(c));
  };
}

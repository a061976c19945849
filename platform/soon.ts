/** Milliseconds in which a phone tells what it knows, and does what needs nobody's answer. */
const patience = 3000;

/**
 * What the phone answers, or `otherwise` when it refuses, has nothing to say or takes too long: what only helps must not keep people out of
 * their bank. The console says why it was refused.
 */
export function soon<T>(asked: Promise<T>, otherwise: T): Promise<T> {
  const silence = new Promise<T>((give) => setTimeout(give, patience, otherwise));
  const refused = (reason: unknown) => {
    console.info('The phone refuses', reason);
    return otherwise;
  };
  return Promise.race([asked.then((answer) => answer ?? otherwise).catch(refused), silence]);
}

import { sendActiveToken } from '../framework/core/keep-alive';
import { systemPreferences } from '../framework/core/preferences';
import { requestEvents } from '../framework/core/request-events';
import { endSession, onNews, tellWindows } from '../framework/core/session';

/** What was on the screen goes at once, and with it what might hold the page back. */
export function showSessionEnd(): void {
  document.body.replaceChildren();
  location.replace(systemPreferences.getSessionTimeOutURL());
}

/** So long does a login rest until the bank ends it, where it names no other time. */
const usualRest = 15 * 60_000;

/** A phone that is left alone asks the bank nothing, so it hears of no end and would go on showing balances. */
export function leaveWhenIdle(): void {
  let lastRequest = Date.now();
  const restart = () => void (lastRequest = Date.now());
  const rest = () => (Date.now() - lastRequest) / (systemPreferences.getMaxInactiveInterval() || usualRest);
  const check = () => {
    if (rest() < 1) return;
    endSession();
    showSessionEnd();
  };
  // Whoever fills in a long form asks the bank nothing either, and would lose what was typed.
  const stay = () => void (rest() > 0.5 && rest() < 1 && sendActiveToken());
  for (const sign of ['pointerdown', 'input']) addEventListener(sign, stay, { capture: true, passive: true });
  onNews('active', restart);
  requestEvents.registerHandler('beforerequest', () => {
    restart();
    tellWindows('active');
  });
  setInterval(check, 10_000);
  // Timers sleep with the phone.
  document.addEventListener('visibilitychange', check);
}

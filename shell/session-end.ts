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
  const check = () => {
    if (Date.now() - lastRequest < (systemPreferences.getMaxInactiveInterval() || usualRest)) return;
    endSession();
    showSessionEnd();
  };
  onNews('active', restart);
  requestEvents.registerHandler('beforerequest', () => {
    restart();
    tellWindows('active');
  });
  setInterval(check, 10_000);
  // Timers sleep with the phone.
  document.addEventListener('visibilitychange', check);
}

import { frameworkText } from '../../core/bundles';
import { DelayedTask } from '../../core/delayed-task';
import { Dialog } from '../../core/dialog';
import { getDomainUrl } from '../../core/hybrid-config';
import { sendActiveToken } from '../../core/keep-alive';
import { systemPreferences } from '../../core/preferences';
import { ajax } from '../../core/request';
import { forgetLogin, onNews, tellWindows } from '../../core/session';
import { askUser } from '../../forms/dialogs';

/** How long the user has to answer that they are still there, in milliseconds. */
const patience = 60_000;

const sessionTimeout = new DelayedTask(() => warn());
const answerTimeout = new DelayedTask(() => logoutUser(() => leavePortal(systemPreferences.getSessionTimeOutURL())));

let question: Dialog | undefined;
let lastSign = Date.now();

function restart(): void {
  lastSign = Date.now();
  question?.close();
  question = undefined;
  answerTimeout.cancel();
  const interval = systemPreferences.getMaxInactiveInterval();
  if (interval) sessionTimeout.delay(interval);
}

/** While a computer sleeps, its timers stand still, and the balances stay on the screen. So the time is compared when it wakes up. */
function catchUp(): void {
  const interval = systemPreferences.getMaxInactiveInterval();
  const late = Date.now() - lastSign - interval;
  if (!interval || late < 0) return;
  if (late > patience) answerTimeout.delay(0);
  else if (!question) sessionTimeout.delay(0);
}
setInterval(catchUp, 10_000);
addEventListener('focus', catchUp);
document.addEventListener('visibilitychange', catchUp);

/** The portal may be open in two windows. A user who works in one must not be logged out by the other. */
onNews('active', restart);

/** Every request tells the bank that the user is there, so the time begins anew. */
export function startTimer(): void {
  restart();
  tellWindows('active');
}

function warn(): void {
  question = new Dialog({
    id: 'TIMEOUT_DIALOG_ID',
    dialogType: 'ERROR',
    title: frameworkText('LBL_WARN'),
    message: frameworkText('TIMEOUT_NOTIFICATION'),
    // Like every request it closes the question.
    okHandler: () => void sendActiveToken(),
  });
  question.show();
  answerTimeout.delay(patience);
}

export function leavePortal(page = 'index.html'): void {
  forgetLogin();
  // Half-filled forms must not hold the user back.
  document.body.replaceChildren();
  location.replace(page);
}

/** How long a logout waits for the bank's answer, in milliseconds. */
const farewell = 5_000;

/** Ends the login without asking. What was on the screen goes at once; the browser forgets the login even when the bank can't be told. */
export function logoutUser(then = () => leavePortal()): void {
  document.body.replaceChildren();
  setTimeout(then, farewell);
  ajax({ url: `${getDomainUrl()}PortalLoginServlet`, params: { transactionCode: 'logout' }, success: then, failure: then });
}

export const askToLogOut = (): void =>
  askUser(
    { dialogType: 'USERDEFINED', dialogStyle: 'YES_NO', title: frameworkText('LBL_MESSAGE'), message: frameworkText('MSG_SIGNOF_CONF') },
    () => logoutUser(),
  );

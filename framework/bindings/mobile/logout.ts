import { html } from 'lit';
import { frameworkText } from '../../core/bundles';
import { Dialog } from '../../core/dialog';
import { getDomainUrl } from '../../core/hybrid-config';
import { systemPreferences } from '../../core/preferences';
import { ajax } from '../../core/request';
import { forgetLogin } from '../../core/session';
import { longestSilence } from '../../core/time-limit';
import { workspaceMetadata } from '../../core/workspaces';
import { flags } from './flags';
import { loadInitialWorkspace } from './workspaces';

/** Time for the dialog to close and for the cookie to be gone. */
const pause = 100;

const entryPages: Record<string, () => string> = {
  true: () => 'index.html',
  false: () => `${workspaceMetadata.getContextRoot()}/m_VyrLogin.jsp`,
};

/** Forgets the login on this phone and leaves the portal. */
export function leavePortal(): void {
  forgetLogin();
  const page = entryPages[systemPreferences.isHybrid()];
  if (page) setTimeout(() => location.replace(page()), pause);
}

/** Ends the login without asking. What was on the screen goes at once. */
export function logoutUser(): void {
  document.body.replaceChildren();
  flags.logoutInProgress = true;
  ajax({
    url: `${getDomainUrl()}PortalLoginServlet`,
    params: { transactionCode: 'logout' },
    timeout: longestSilence,
    success: leavePortal,
    failure: showFailure,
  });
}

/** The phone forgets the login even when the bank can't be told, and nobody reads this. */
function showFailure(): void {
  forgetLogin();
  const dialog = new Dialog({
    dialogType: 'ERROR',
    dialogStyle: 'portal_neg_btn',
    title: frameworkText('LBL_ERROR'),
    message: frameworkText('LBL_EXIT_FAILURE'),
    okHandler() {
      dialog.close();
      leavePortal();
    },
  });
  dialog.show();
}

/** Asked when the user has gone back past the first workspace, which a "no" brings back. */
export function promptUserLogOut(): void {
  const stay = () => {
    dialog.close();
    if (systemPreferences.isNavigationEnabled()) loadInitialWorkspace();
  };
  const dialog = new Dialog({
    dialogType: 'WARNING',
    title: frameworkText('LBL_CONFIRMATION'),
    message: frameworkText('LBL_SIGNOUT_CONFIRM'),
    okHandler() {
      dialog.close();
      logoutUser();
    },
    cancelHandler: stay,
    close_Handler: stay,
  });
  dialog.show();
}

export function logoutUserWithPrompt(): void {
  const dialog = new Dialog({
    dialogType: 'WARNING',
    dialogStyle: 'portal_pos_btn',
    title: '',
    message: html`<div class="logoutIcon"></div>
      ${frameworkText('Are you sure you want to logout?')}`,
    okHandler() {
      dialog.close();
      setTimeout(logoutUser, pause);
    },
    cancelHandler: () => dialog.close(),
  });
  dialog.show();
}

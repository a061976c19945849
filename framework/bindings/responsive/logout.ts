import { frameworkText } from '../../core/bundles';
import { getDomainUrl } from '../../core/hybrid-config';
import { ajax, type RawReply } from '../../core/request';
import { endSession, setLogoutPiggybackFlag } from '../../core/session';
import { decode } from '../../core/vyr';
import { askUser, tell } from '../../forms/dialogs';
import { leavePortal } from '../desktop/session';

/** What was on the screen goes with the login. */
function showFarewell(): void {
  endSession();
  document.body.replaceChildren();
  tell({ dialogType: 'MESSAGE', title: frameworkText('LBL_EXIT_SUCCESS'), message: frameworkText('LOGOUT_SUCCESS_MESSAGE') }, () =>
    leavePortal(),
  );
}

/** The user is still logged in, and may try again. */
function showFailure(): void {
  setLogoutPiggybackFlag(true);
  tell({ dialogType: 'ERROR', title: frameworkText('LBL_EXIT_FAILURE'), message: frameworkText('LOGOUT_FAILURE_MESSAGE') });
}

/** Ends the login without asking, and tells the user what became of it. */
export function logoutSuccess(): void {
  // Lists may ask for their rows meanwhile.
  setLogoutPiggybackFlag(false);
  ajax<RawReply>({
    url: `${getDomainUrl()}PortalLoginServlet`,
    params: { transactionCode: 'logout' },
    type: 'html',
    success(reply) {
      const { logout = '' } = decode<{ logout?: string }>(reply?.responseText ?? '') ?? {};
      if (['success', 'session_timedout'].includes(logout)) showFarewell();
      else showFailure();
    },
    failure: showFailure,
  });
}

export const logoutUser = (): void =>
  askUser(
    { dialogType: 'USERDEFINED', dialogStyle: 'YES_NO', title: frameworkText('LBL_MESSAGE'), message: frameworkText('MSG_SIGNOF_CONF') },
    logoutSuccess,
  );

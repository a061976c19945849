import { getDomainUrl } from '../framework/core/hybrid-config';
import { ajax } from '../framework/core/request';
import { forgetLogin } from '../framework/core/session';
import { NativeDialog } from '../platform';
import { say } from './texts';

function leave(): void {
  forgetLogin();
  location.replace('index.html');
}

/** Ends the login at the bank. The phone forgets it even when the bank can't be told. */
export function logOut(): void {
  const failure = async () => {
    forgetLogin();
    await NativeDialog.alert({ message: say('The bank could not be told that you log out. You are logged out on this phone.') });
    leave();
  };
  ajax({ url: `${getDomainUrl()}PortalLoginServlet`, params: { transactionCode: 'logout' }, timeout: 20_000, success: leave, failure });
}

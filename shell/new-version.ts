import { frameworkText } from '../framework/core/bundles';
import { Dialog } from '../framework/core/dialog';

/** The bank's page names other files than this one when it is of another version. */
async function isReplaced(): Promise<boolean> {
  const own = document.querySelector('head script[type=module]')!.getAttribute('src')!;
  const page = await fetch(location.pathname, { cache: 'no-store' });
  return page.ok && !(await page.text()).includes(own);
}

let isAsked = false;

function offerReload(): void {
  isAsked = true;
  const close = () => {
    isAsked = false;
    dialog.close();
  };
  const dialog = new Dialog({
    dialogType: 'USERDEFINED', dialogStyle: 'YES_NO', title: frameworkText('LBL_MESSAGE'), message: frameworkText('MSG_NEW_VERSION'),
    yesHandler: () => location.reload(), noHandler: close, closeHandler: () => (isAsked = false),
  });
  dialog.show();
}

// A release takes away files that this page has yet to load: whatever needs one would do nothing when it is pressed.
addEventListener('vite:preloadError', () => void isReplaced().then((isNew) => isNew && !isAsked && offerReload(), () => {}));

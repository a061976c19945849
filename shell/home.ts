import { binding } from '../framework/core/binding';
import { frameworkText } from '../framework/core/bundles';
import { PLCR } from '../framework/core/component-registry';
import { getActionableAlert, getDomainUrl, getMetaDataServlet, pelmorHybridUtil } from '../framework/core/hybrid-config';
import { CommManager } from '../framework/core/message-bus';
import { evaluateMetadata } from '../framework/core/metadata-reader';
import { preferences, systemPreferences } from '../framework/core/preferences';
import { ajax, type RawReply } from '../framework/core/request';
import { requestEvents } from '../framework/core/request-events';
import { endSession, isSessionOver, mayEnter, onNews } from '../framework/core/session';
import { longestSilence } from '../framework/core/time-limit';
import { workspaceMetadata } from '../framework/core/workspaces';
import { askUser } from '../framework/forms/dialogs';
import { device, isBindingRight } from './binding';
import { showNoMetadata, showWaiting } from './no-metadata';
import { startPage } from './page';
import { showSessionEnd } from './session-end';

onNews('over', showSessionEnd);
requestEvents.registerHandler('requestexception', (_, reply) => {
  if (!isSessionOver(reply)) return;
  endSession();
  showSessionEnd();
});

// What was pressed needs a part of the page that can't be had: the connection broke, or the bank has a newer release.
addEventListener('unhandledrejection', ({ reason }) => {
  if (!/dynamically imported module|module script failed|preload CSS|\.vqtpl/.test(String(reason))) return;
  askUser(
    { dialogType: 'USERDEFINED', dialogStyle: 'YES_NO', title: frameworkText('LBL_WARN'), message: frameworkText('LBL_PART_MISSING') },
    () => location.reload(),
  );
});

function takeLanguage(): void {
  const root = document.documentElement;
  root.lang = preferences.getPrimaryLang().slice(0, 2);
  root.dir = preferences.isLangDirectionRTL() ? 'rtl' : 'ltr';
  sessionStorage.setItem('portalLanguage', preferences.getPrimaryLang());
  // Phones are registered, and asked then for the language of the login page. A computer learns it here.
  if (localStorage.getItem('isdeviceprovisioned') !== 'Y') {
    localStorage.setItem('loginLanguage', preferences.isLangDirectionRTL() ? 'ar_SA' : 'en_US');
  }
}

async function startPortal({ responseText }: RawReply): Promise<void> {
  evaluateMetadata(responseText);
  // Whoever answered, it was not the bank: a hotel's own login page, for instance.
  if (!workspaceMetadata.getWorkspaces().length) return showNoMetadata(askForMetadata);
  if (!isBindingRight(systemPreferences.getFramework())) return;
  takeLanguage();
  const { headerMenus, ready } = (await device) ?? {};
  if (!(await mayEnter())) return binding().logOut!();
  const ApplicationContainer = PLCR.getCmp({ COMP_TYPE: 'APPLICATION_CONTAINER' })!;
  new ApplicationContainer({ headerMenus: headerMenus?.() });
  ready?.();
  if (getActionableAlert().eqs_w) CommManager.raiseEvent('showPushNotification');
}

function askForMetadata(): void {
  showWaiting();
  ajax<RawReply>({
    url: getDomainUrl() + getMetaDataServlet(),
    type: 'html',
    // It decides what the user sees and may do.
    isPinned: pelmorHybridUtil.getHybridAjaxInd() === 'true',
    timeout: longestSilence,
    success: (reply) => reply && void startPortal(reply),
    failure: (reply) => isSessionOver(reply) || showNoMetadata(askForMetadata),
  });
}

await startPage();
void device?.then(({ prepare }) => prepare?.());
askForMetadata();

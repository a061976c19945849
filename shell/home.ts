import { PLCR } from '../framework/core/component-registry';
import { getActionableAlert, getDomainUrl, getMetaDataServlet, pelmorHybridUtil } from '../framework/core/hybrid-config';
import { CommManager } from '../framework/core/message-bus';
import { evaluateMetadata } from '../framework/core/metadata-reader';
import { preferences, systemPreferences } from '../framework/core/preferences';
import { ajax, type RawReply } from '../framework/core/request';
import { requestEvents } from '../framework/core/request-events';
import { workspaceMetadata } from '../framework/core/workspaces';
import '../portal';
import { ondeviceready } from '../portal/shell/home';
import { registerForPush } from './env/push';
import './globals';
import './native-dialog';
import { refuseCopyAndPaste, startPage } from './page';
import { showNoMetadata } from './no-metadata';
import { offerLogOnShake } from './shake';
import { initializeWorm } from './watch-bridge';

const sessionEnded = 403;

requestEvents.registerHandler('requestexception', (_, reply) => {
  if (reply?.status === sessionEnded) location.replace('m_SESSION_EXPIRE.html');
});

function takeLanguage(): void {
  const root = document.documentElement;
  root.lang = preferences.getPrimaryLang().slice(0, 2);
  root.dir = preferences.isLangDirectionRTL() ? 'rtl' : 'ltr';
}

// Loaded while the bank puts the metadata together.
const binding = import('../framework/bindings/mobile');

async function startPortal({ responseText }: RawReply): Promise<void> {
  evaluateMetadata(responseText);
  // Whoever answered, it was not the bank: a hotel's own login page, for instance.
  if (!workspaceMetadata.getWorkspaces().length) return showNoMetadata(askForMetadata);
  takeLanguage();
  await binding;
  const ApplicationContainer = PLCR.getCmp({ COMP_TYPE: 'APPLICATION_CONTAINER' })!;
  new ApplicationContainer({});
  void ondeviceready();
  if (getActionableAlert().eqs_w) CommManager.raiseEvent('showPushNotification');
}

function askForMetadata(): void {
  ajax<RawReply>({
    url: getDomainUrl() + getMetaDataServlet(),
    type: 'html',
    // It decides what the user sees and may do.
    isPinned: pelmorHybridUtil.getHybridAjaxInd() === 'true',
    success: (reply) => reply && void startPortal(reply),
    failure: ({ status }) => status !== sessionEnded && showNoMetadata(askForMetadata),
  });
}

refuseCopyAndPaste();
await startPage();
systemPreferences.setDefaultPagesizeForMobile(10);
initializeWorm();
offerLogOnShake();
void registerForPush();
askForMetadata();

import type { Params } from '../../binding';
import { frameworkText } from '../../core/bundles';
import type { RequestStart } from '../../core/load-mask';
import { CommManager } from '../../core/message-bus';
import { ajaxPiggyback } from '../../core/piggyback';
import { systemPreferences } from '../../core/preferences';
import { VGH } from '../../core/registries';
import type { RawReply, RequestOptions } from '../../core/request';
import { requestEvents } from '../../core/request-events';
import { isSessionOver } from '../../core/session';
import { decode } from '../../core/vyr';
import { workspaceMetadata } from '../../core/workspaces';
import { requestsDone, requestStarted } from '../../elements/loading';
import { tell } from '../../forms/dialogs';
import { leavePortal, startTimer } from './session';

/** Two pairs that show the bank that a request comes from its own page. */
export function csrfPairs(): Record<string, string> {
  const { getCSRFKeyName, getCSRFUniqueId, getCSRFKeyNameForRequest, getCSRFUniqueIdForRequest } = systemPreferences;
  const pairs = [
    [getCSRFKeyName(), getCSRFUniqueId()],
    [getCSRFKeyNameForRequest(), getCSRFUniqueIdForRequest()],
  ];
  return Object.fromEntries(pairs.filter(([name]) => name));
}

const quietMarks = ['__LISTVIEW_REQUEST', '__FRAMEWORK_REQUEST', 'IGNORE_MASKING', '__PIGGYBACKREQUEST'];
const isQuiet = (params: Params = {}): boolean => quietMarks.some((mark) => params[mark]);

export class requestStart {
  constructor(start: RequestStart) {
    requestStarted(start, isQuiet(start.config?.params));
  }
}
export class requestEnd {
  constructor() {
    requestsDone();
  }
}

requestEvents.registerHandler('beforerequest', (request) => {
  request.params = { ...request.params, ...csrfPairs() };
  startTimer();
});

/** Asks for new alerts after each request, also after one that has failed. The question itself is marked, so that none follows it. */
function checkAlerts(request?: RequestOptions): void {
  if (!systemPreferences.isAlertViaPiggyBack() || ajaxPiggyback.isPiggyBackInprocess) return;
  // After a logout the bank tells nothing more.
  if (request && (ajaxPiggyback.isPiggybackRequest(request) || request.params?.transactionCode === 'logout')) return;
  // The handler may send its request within this call.
  ajaxPiggyback.isPiggyBackInprocess = true;
  VGH.getHandler('getUrgentNormalAlertsCounts');
  ajaxPiggyback.isPiggyBackInprocess = false;
  // Reports are written while the user goes on working.
  if (workspaceMetadata.getCurrentWorkspaceId() === 'INF_REPORT') VGH.getHandler('refreshGeneratedReportWidget');
}

/** The browser keeps these pictures for the pages to come. */
function preloadResources(): void {
  const named = systemPreferences.getPreloadResources();
  const { PRELOAD_KEY: addresses }: { PRELOAD_KEY?: unknown } = (named && decode<object>(named)) || {};
  if (Array.isArray(addresses)) for (const address of addresses) new Image().src = String(address);
}

let areAlertsWatched = false;

/** The first time when the widgets are there: they come first. */
CommManager.registerHandler('workspaceready', 'alerts', undefined, () => {
  if (areAlertsWatched) return;
  areAlertsWatched = true;
  preloadResources();
  checkAlerts();
  for (const event of ['requestcomplete', 'requestexception']) requestEvents.registerHandler(event, checkAlerts);
});
/**
 * Whether the reply is a login page in the place of data, which means that the session is over. A faulty server or gateway sends a page,
 * too: a user who has just sent a payment must then read that its outcome is unknown, and keeps the form.
 */
const isEnd = ({ status = 0, responseText = '' }: Partial<RawReply> = {}): boolean =>
  status < 500 && /<html[^]*<\/html>/i.test(responseText);

/** Tells the user of a failed request, unless its sender listens for the failure and says it in its own place. */
requestEvents.registerHandler('requestexception', (request, reply) => {
  if (isEnd(reply)) return leavePortal(systemPreferences.getSessionTimeOutURL());
  if (isSessionOver(reply) || request.failure || request.error || ajaxPiggyback.isPiggybackRequest(request)) return;
  tell({ dialogType: 'MESSAGE', title: frameworkText('LBL_ERROR'), message: frameworkText('REQUEST_EXCEPTION_MESSAGE') });
});

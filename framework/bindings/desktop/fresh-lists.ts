import { requestEvents } from '../../core/request-events';
import { frameOf } from '../../elements/widgets/frame';

/** What one press sends may be several requests. */
const PAUSE = 500;
let soon: ReturnType<typeof setTimeout>;

/** Lists stand beside the form that changes what they show. Whoever has chosen rows, or typed into them, goes on with them. */
function refresh(): void {
  for (const element of document.querySelectorAll('#CONTENT_DIV vyr-widget')) {
    const view = frameOf(element)?.mvConf?.viewObj;
    if (!element.checkVisibility() || !view?.keepsPlace || view.holdsInput || view.getSelectedData?.().length) continue;
    view.reloadData({ REFRESH_DATA: 'Y' });
  }
}

for (const end of ['requestcomplete', 'requestexception']) {
  requestEvents.registerHandler(end, ({ params }) => {
    // Only what changes something at the bank has an ID. Without an answer it may have been carried out all the same.
    // How a view looks changes no rows, and the view may be gone.
    if (!params?.REQUEST_ID || String(params.INPUT_ACTION).startsWith('PREF_')) return;
    clearTimeout(soon);
    soon = setTimeout(refresh, PAUSE);
  });
}

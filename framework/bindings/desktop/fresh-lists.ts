import { requestEvents } from '../../core/request-events';
import { frameOf } from '../../elements/widgets/frame';

/** One press may send several requests: the lists are read once, after the last. */
const PAUSE = 500;
let soon: ReturnType<typeof setTimeout>;

/** Reads the lists anew that stand beside the form. A list in which the user has chosen rows, or typed something, stays as it is. */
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

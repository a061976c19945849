import type { Params } from '../../binding';
import type { RequestEnd, RequestStart } from '../../core/load-mask';
import { ajaxPiggyback } from '../../core/piggyback';
import { systemPreferences } from '../../core/preferences';
import { VGH } from '../../core/registries';
import { requestsDone, requestStarted } from '../../elements/loading';

const isReading = ({ __LISTVIEW_REQUEST: mark, INPUT_ACTION: action }: Params = {}): boolean =>
  mark === 'Y' || action === 'INIT_DATA_ACTION';

export class beforeAjax {
  constructor(start: RequestStart) {
    requestStarted(start, isReading(start.config?.params));
  }
}

export class postAjax {
  constructor(request: RequestEnd) {
    requestsDone();
    if (systemPreferences.isAlertViaPiggyBack() && ajaxPiggyback.isPiggybackRequest(request)) checkAlerts();
  }
}

/** The reply of the check itself is marked too, and must not start another one. */
function checkAlerts(): void {
  ajaxPiggyback.isPiggyBackInprocess = !ajaxPiggyback.isPiggyBackInprocess;
  if (ajaxPiggyback.isPiggyBackInprocess) VGH.getHandler('getUrgentNormalAlertsCounts');
}

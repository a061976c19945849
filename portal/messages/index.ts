// New alerts show up by themselves: the bank is asked behind the user's own requests, not by a clock.
import { ajaxPiggyback } from '../../framework/core/piggyback';
import { VGH } from '../../framework/core/registries';
import { findWidget } from '../../framework/views/charts';
import { ask, type Codes } from '../shell/ask';
import type { ControllerReply } from '../../framework/core/request';

const codes: Codes = { product: 'CUSER', subProduct: 'CUSER', function: 'VSBLTY', page: 'ALERTSUMMARY_LIST_VIEW' };
const LIST = 'WGT_ALERT';

type Check = ControllerReply<{ ALL_RECORDS?: { IS_NEW_ALERTS_PRESENT?: string } }>;

/** The list goes on asking in this way, for its later pages too. */
export const refreshAlertWidget = (severity?: string): void => findWidget(LIST)?.refresh(ajaxPiggyback.generatePiggybackRequest({
  PAGE_CODE_TYPE: codes.page, INPUT_ACTION: 'REFRESH_WIDGET_ACTION', IS_FILTER_FORM: false, ...(severity && { SEVERITY_SELECTED: severity }),
}));

let isAsking = false;

async function check(): Promise<void> {
  isAsking = true;
  try {
    const { response } = await ask<Check>(codes, 'CHECK_FOR_NEW_ALERTS_ACTION', ajaxPiggyback.generatePiggybackRequest({}));
    if (response?.value?.ALL_RECORDS?.IS_NEW_ALERTS_PRESENT === 'true') refreshAlertWidget();
  } catch {
    // Nobody asked for it: the next request brings the next check.
    ajaxPiggyback.isPiggyBackInprocess = false;
  } finally {
    isAsking = false;
  }
}

VGH.registerHandler('getUrgentNormalAlertsCounts', () => {
  // Many requests end at once, and one answer serves them all. Without the list nobody would see it.
  if (!isAsking && findWidget(LIST)) void check();
  else ajaxPiggyback.isPiggyBackInprocess = isAsking;
});

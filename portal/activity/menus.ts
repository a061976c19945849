// Menus of the activity lists work from the start; what is behind them comes with the first item that somebody chooses.
import { VMHR, VWEH, type MenuCall } from '../../framework/core/registries';
import { VYRDOWNLOADMGR } from '../../framework/core/script-sets';
import { VWEC } from '../../framework/views/multi-view';
import { getFormContainerArray } from '../shell/open';
import { validatingTransactionSelect, type SelectableList } from './selection';
import type { ActivityWidget } from './records';
import type { Row } from '../../framework/binding';

const whenLoaded = (run: () => unknown): void =>
  VYRDOWNLOADMGR.requestScripts([...getFormContainerArray(), 'WSPACE_ACTIVITY_SUMMARY'], run);

const menuIds = [
  'AUTHORIZE_PENDAUTH_VIEW', 'REJECT_PENDAUTH_VIEW', 'VIEW_DETAILS_PENDAUTH_VIEW', 'VIEW_WF_PENDAUTH_VIEW',
  'SEND_REL_READYREL_VIEW', 'REJECT_READYREL_VIEW', 'VIEW_DETAILS_READYREL_VIEW',
  'EDIT_REJTRAN_VIEW', 'DELETE_REJTRAN_VIEW', 'VIEW_HIS_REJTRAN_VIEW', 'VIEW_WF_REJTRAN_VIEW',
  'EDIT_SAVEDRAFT_VIEW', 'VIEW_DETAILS_SAVEDRAFT_VIEW',
  'VIEW_DETAILS_SERAUTH_LIST_VIEW', 'AUTHORIZE_SERAUTH_LIST_VIEW', 'REJECT_SERAUTH_LIST_VIEW', 'AUTH_VIEW_CNR',
];

for (const menuId of menuIds) {
  const loadFirst = (call: MenuCall): void => whenLoaded(() => {
    // The real handler has taken this one's place by now.
    if (VMHR.getHandler(menuId) !== loadFirst) VMHR.executeHandler(menuId, call);
  });
  VMHR.registerHandler(menuId, loadFirst);
}

/** Lists where several transactions can be chosen, for the buttons below them. */
for (const widgetId of ['WGT_ACTSUM_PENDAUTH', 'WGT_ACTSUM_READYREL']) {
  VWEH.registerHandler(widgetId, VWEC.ROW_CLICK, (_: Row[], list: SelectableList) =>
    void validatingTransactionSelect({ mvh: { getGridCmp: () => list } }));
  VWEH.registerHandler(widgetId, VWEC.BBUT_CLICK, function (this: ActivityWidget, buttonId: string, rows: Row[]) {
    whenLoaded(async () => (await import('./several')).actOnSeveral(this, buttonId, rows));
  });
}

// What can be done with the transactions of a list at a desk, where the bank describes neither a menu nor buttons: the user's rights say it.
import { entitlement } from '../../framework/core/client-metadata';
import { VMHR } from '../../framework/core/registries';
import { TMM, type ViewRecord } from '../../framework/views/model';
import { deedsFor } from './detail-buttons';
import type { Row } from '../shell/form';

/** Button in a transaction's details -> the right that it needs, the item in the row's menu that does the same, and the button below the list. */
const deeds: Record<string, readonly [right: string, menuId: string, buttonId?: string]> = {
  AUTHORIZE: ['CNTX_APPROVE', 'AUTHORIZE_PENDAUTH_VIEW', 'BTN_PENDAUTH_AUTHORIZE'],
  REJECT: ['CNTX_REJECT', 'REJECT_PENDAUTH_VIEW', 'BTN_PENDAUTH_REJECT'],
  // Whoever may delete a transaction has made it.
  EDIT_TXN: ['CNTX_DELETE', 'EDIT_REJTRAN_VIEW'],
  DELETE_TXN: ['CNTX_DELETE', 'DELETE_ACTIVITY_LIST'],
};
const DETAILS = 'VIEW_DETAILS_PENDAUTH_VIEW';

const isEntitled = (deed: string): boolean =>
  deed in deeds && entitlement.isActionEntitled('CUSER', 'LV_ACTIVITY_CONTEXT_MENU', deeds[deed][0]);
const offeredFor = (row: Row): string[] => [
  ...deedsFor(row)
    .filter(isEntitled)
    .map((deed) => deeds[deed][1]),
  DETAILS,
];

export function describeMenu({ VIEW_MD: md }: ViewRecord): void {
  if (!md?.VIEW_ID || TMM.getContextMenuList(md.VIEW_ID)?.length) return;
  if (Object.values(md.FLD_BBAR_BUTTONS ?? {}).some((side) => side?.length)) return;
  const items = [...Object.values(deeds).map(([, menuId]) => menuId), DETAILS];
  TMM.setContextMenuList(md.VIEW_ID, [{ child_nodes: items.map((menu_id) => ({ menu_id, display_key_nm: menu_id })) }]);
  VMHR.registerCondition(md.VIEW_ID, ({ data }) => offeredFor(data));
  const button = (deed: string) => {
    const [, FLD_BTN_DISPLAY_NM, FLD_BBAR_BTN_ID] = deeds[deed];
    return isEntitled(deed) ? [{ FLD_BBAR_BTN_ID, FLD_BTN_DISPLAY_NM, FLD_CHANNEL_ID: 'A' }] : [];
  };
  md.FLD_BBAR_BUTTONS = { POSITIVE_BUTTONS: button('AUTHORIZE'), NEGATIVE_BUTTONS: button('REJECT') };
  md.FLD_SELECTION_TYPE ||= 'MULTIPLE';
}

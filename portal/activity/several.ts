import { TRB } from '../../framework/core/bundles';
import { systemPreferences } from '../../framework/core/preferences';
import { text, told } from '../shell/ask';
import { eachOnce } from '../shell/list';
import { decidedWhereRead } from '../shell/transactions';
import { verifyApprovalLimit } from './approval';
import { getViewTranDetails } from './dispatch';
import { multitranselect } from './pre-confirmation';
import { isFree, refusalAmong } from './selection';
import { withUsualNames, type ActivityWidget } from './records';
import type { Row } from '../shell/form';

/** The decisions for which the bank checks cut-off times. */
const actions: Record<string, string> = { BTN_PENDAUTH_AUTHORIZE: 'AUTHORIZE', BTN_PENDAUTH_REJECT: 'REJECT' };

const isReadFirst = ({ PRODUCT, SUB_PRODUCT, ACTION }: Row): boolean => decidedWhereRead.has(`${PRODUCT}_${SUB_PRODUCT}_${ACTION}`);

const refuse = (message: string, bundle?: string): unknown =>
  told({ dialogType: 'ERROR', title: text('LBL_MESSAGE'), message: text(message, bundle) });

/** Some banks want each transaction to be approved by itself. That doesn't hold for phones. */
const mayApproveSeveral = (): boolean =>
  !systemPreferences.isAtDesk() || !['', 'false'].includes(systemPreferences.getMultiAuthEnableFlag());

/** Carries out the action of a button below a list for all chosen rows, as the rows' menus do for one. */
export function actOnSeveral(widget: ActivityWidget, buttonId: string, chosen: readonly Row[]): void {
  const rows = eachOnce(chosen.map(withUsualNames), ({ TXN_REF_NUM }) => TXN_REF_NUM);
  if (!rows.length) return;
  const isFreeChoice = isFree(widget.widgetId, rows);
  const refusal = isFreeChoice ? undefined : refusalAmong(rows);
  if (refusal) return void refuse(refusal, TRB.CUSER);
  if (actions[buttonId] && rows.some(isReadFirst)) {
    if (rows.length === 1) return getViewTranDetails(widget, rows[0]);
    return void refuse('LBL_DECIDE_ONE_BY_ONE');
  }
  if (actions[buttonId] === 'AUTHORIZE' && rows.length > 1) {
    if (!mayApproveSeveral()) return void refuse('LBL_SELECT_MSG');
    // Where the list doesn't allow more, only investments are approved together.
    if (isFreeChoice && rows.some(({ PRODUCT }) => PRODUCT !== 'INVST')) return void refuse('LBL_SELECT_MULTI_ERR_MSG', TRB.CUSER);
  }
  const records = rows.map((row) => ({ widObj: widget, data: row, json: row }));
  if (actions[buttonId]) void verifyApprovalLimit(widget, buttonId, records, actions[buttonId]);
  else multitranselect.getPreConfirmationWindow(widget, buttonId, records);
}

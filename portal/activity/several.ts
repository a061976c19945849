import { verifyApprovalLimit } from './approval';
import { multitranselect } from './pre-confirmation';
import type { ActivityWidget } from './records';
import type { Row } from '../shell/form';

const RELEASE = 'BTN_READYREL_RELEASE';
const actions: Record<string, string> = { BTN_PENDAUTH_AUTHORIZE: 'AUTHORIZE', BTN_PENDAUTH_REJECT: 'REJECT' };

/** What a button below a list does to all chosen rows: the same as a row's menu does to one. */
export function actOnSeveral(widget: ActivityWidget, buttonId: string, rows: readonly Row[]): void {
  if (!rows.length) return;
  const records = rows.map((row) => ({ widObj: widget, data: row, json: row }));
  if (buttonId === RELEASE) multitranselect.getPreConfirmationWindow(widget, buttonId, records);
  else void verifyApprovalLimit(widget, buttonId, records, actions[buttonId]);
}

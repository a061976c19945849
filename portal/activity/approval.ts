// Checks before an action on transactions in a list, and what the approver is told.
import { TRB } from '../../framework/core/bundles';
import { asList } from '../../framework/core/lists';
import { fillText } from '../../framework/core/safe-html';
import { askUser } from '../../framework/forms/dialogs';
import { ask, orVerdict, Refused, showFailure, text } from '../shell/ask';
import { multitranselect } from './pre-confirmation';
import {
  activityCodes,
  authorised,
  nameOf,
  selectedRecord,
  selectedRecords,
  withRequestFields,
  type ActivityRecord,
  type ActivityWidget,
} from './records';
import type { ControllerReply } from '../../framework/core/request';
import type { FormManager } from '../../framework/forms/manager';

interface CutOff {
  CCY_CUTOFF_FLAG: string;
  TXN_REF_NUM: string;
  TXN_TYPE: string;
  /** The name by which the user recognises the transaction. */
  name?: string;
}
type CutOffReply = ControllerReply & { CCY_CUTOFF_BREACH?: string; CCY_CUTOFF_DATA?: CutOff[] };

/** A warning that names the transactions that are too late for today; nothing if there are none. */
export function cutOffWarning(reply?: CutOffReply): string | undefined {
  if (reply?.CCY_CUTOFF_BREACH !== 'Y') return undefined;
  const late = (reply.CCY_CUTOFF_DATA ?? []).filter(({ CCY_CUTOFF_FLAG }) => CCY_CUTOFF_FLAG === 'Y');
  const lines = late.map(({ TXN_REF_NUM, TXN_TYPE, name }) =>
    fillText('<br/>{0}', [TXN_REF_NUM, TXN_TYPE, name].filter(Boolean).join(' - ')),
  );
  return `${text('ERR_CUTOFF_TIME', TRB.CUSER)}<br/>${lines.join('')}`;
}

/** Handles the bank's answer about cut-off times: the action goes on at once or, after a warning, if the approver agrees. */
export class actionBtnProcessHandler {
  constructor(private readonly that: { performAction(): void }) {}

  success(reply?: CutOffReply): void {
    const message = cutOffWarning(reply);
    if (!message) return this.that.performAction();
    askUser({ dialogType: 'WARNING', title: 'Confirmation', message }, () => this.that.performAction());
  }
}

/** Some banks only answer where something is late. */
function unlessSilent(error: unknown): CutOffReply {
  if (error instanceof Refused && error.isSilent) return {};
  throw error;
}

const buttonFor = { AUTHORIZE: 'BTN_PENDAUTH_AUTHORIZE', REJECT: 'BTN_PENDAUTH_REJECT' };

/** Checks the action at the bank, then opens the window in which the approver confirms. `replaces` is the form that has led here. */
export async function verifyApprovalLimit(
  widget: ActivityWidget,
  buttonId: string,
  records: ActivityRecord[],
  action: string,
  replaces?: FormManager,
): Promise<void> {
  const chosen = records.map((record) => selectedRecord(withRequestFields(record).json, authorised()));
  const listener = { performAction: () => multitranselect.getPreConfirmationWindow(widget, buttonId, records, replaces) };
  const isLast = multitranselect.begin();
  try {
    const question = { SELECTED_RECORDS: selectedRecords(chosen), APPROVAL_ACTION: action };
    const reply = await orVerdict(ask<CutOffReply>(activityCodes, 'CHECK_CUTOFF', question), 'CCY_CUTOFF_BREACH').catch(unlessSilent);
    if (replaces?.destroyed || !isLast()) return;
    // A single transaction may come without a list around it.
    reply.CCY_CUTOFF_DATA = asList(reply.CCY_CUTOFF_DATA).filter(Boolean);
    for (const each of reply.CCY_CUTOFF_DATA) each.name = nameOf(records.find(({ data }) => data.TXN_REF_NUM === each.TXN_REF_NUM)?.data);
    // A rejection needs no warning about cut-off times.
    if (buttonId === buttonFor.REJECT) listener.performAction();
    else new actionBtnProcessHandler(listener).success(reply);
  } catch (error) {
    showFailure(error);
  }
}

/** Approves or rejects the chosen rows of a list of service requests or invoices. */
export const ActionBtnListener = (widget: ActivityWidget, action: 'AUTHORIZE' | 'REJECT', records: ActivityRecord[]): Promise<void> =>
  verifyApprovalLimit(widget, buttonFor[action], records, action);

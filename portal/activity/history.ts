// The history of a transaction, and who still has to approve it.
import { binding } from '../../framework/core/binding';
import { TRB } from '../../framework/core/bundles';
import { asList } from '../../framework/core/lists';
import { workspaceMetadata } from '../../framework/core/workspaces';
import { keepTogether, toUsersDate } from '../../framework/forms/formats';
import { text } from '../shell/ask';
import { openForm } from '../shell/open';
import { defineWindow } from '../shell/window';
import { drawSteps, type Step } from './steps';
import type { ControllerReply } from '../../framework/core/request';

interface HistoryEntry {
  ACTION_DATE?: string;
  ACTION_BY_USER_NM?: string;
  ACTION_DESC: string;
  STATUS_DESC: string;
  /** The reason of a rejection. */
  REASON?: string;
}

/** An approver, or a message in place of all approvers. */
interface Approver {
  USER_NM?: string;
  ACTION_DATE?: string;
  DISPLAY_MSG?: string;
}
interface ApproverDetails {
  AUTHORISERS?: Approver | Approver[];
  PENDING_APPROVERS?: Approver | Approver[];
  /** The name of the transaction, for the printed page. */
  about?: string;
}

const HISTORY = 'TXN_HISTORY_WINDOW';
const APPROVERS = 'APPROVER_DETAILS_WINDOW';
/** The ID by which the bank's page for printing finds the panel. */
const PANEL = 'APPROVER_DETAILS_PANEL_ID';
const say = (key: string): string => text(key, TRB.CUSER);

defineWindow({
  formId: HISTORY,
  title: say('LBL_TRANS_HIS'),
  bar: {},
  items: [{ itemId: 'ENTRIES', itemType: 'EXTERNAL_PLUGIN' }],
  on: { vyrexternalplugin: { ENTRIES: ({ additionalConfig: { entries, about } }) => drawSteps(entries.map(toStep), about) } },
});

const toStep = ({ ACTION_DESC, ACTION_BY_USER_NM, ACTION_DATE = '', STATUS_DESC, REASON }: HistoryEntry): Step => ({
  mark: REASON ? 'refused' : 'done',
  title: ACTION_DESC,
  lines: [[ACTION_BY_USER_NM, toUsersDate(ACTION_DATE)].filter(Boolean).join(' · '), STATUS_DESC, REASON],
});

/** The text for a code; empty if there is none, for the code itself means nothing to the user. */
const nameOf = (code: string): string => TRB.getBundle(TRB.PRODFUN)[`LBL_${code}`].replace(`LBL_${code}`, '');

export function generateviewHistory(reply: ControllerReply, subProduct: string, reference: string, status: string, product: string): void {
  const about = [reference, nameOf(subProduct) || nameOf(product), status].filter(Boolean).join(' · ');
  void openForm({ form: HISTORY, container: HISTORY, extra: { entries: reply.VIEWHISTORY_DETAILS, about } });
}

const messageIn = (approvers: readonly Approver[]): string | undefined => (approvers.length === 1 ? approvers[0].DISPLAY_MSG : undefined);

const toSteps = (approvers: readonly Approver[], mark: Step['mark']): Step[] =>
  approvers.map(({ USER_NM = '', ACTION_DATE = '', DISPLAY_MSG }) => ({
    mark,
    title: DISPLAY_MSG ?? USER_NM,
    lines: [toUsersDate(ACTION_DATE)],
  }));

/** Shows who has approved, then who still has to. If there is nobody, a message says so. */
export function auth_render({ AUTHORISERS, PENDING_APPROVERS, about = '' }: ApproverDetails): HTMLElement {
  const area = document.createElement('div');
  area.id = PANEL;
  if (about) area.append(Object.assign(document.createElement('p'), { textContent: keepTogether(about) }));
  const [authorisers, others] = [asList(AUTHORISERS), asList(PENDING_APPROVERS)];
  const given = toSteps(authorisers, messageIn(authorisers) ? 'waiting' : 'done');
  const pending = toSteps(others, messageIn(others) ? 'done' : 'waiting');
  area.append(drawSteps(given, say('LBL_APPROVED_BY')), drawSteps(pending, say('LBL_STILL_TO_APPROVE')));
  return area;
}

const printWindow =
  'toolbar=no,location=no,directories=no,status=no,' +
  'menubar=no,scrollbars=no,resizable=no,border=thin,top=60,left=100,width=750,height=650';

/** Prints the approvers in a page of the bank, which opens in another window. Phones can't do that. */
export function widgetPrintActions(): void {
  const page = `${workspaceMetadata.getContextRoot()}/telvori/jsps/PrintConfirm.jsp?elementIdForConfirmationMsg=${PANEL}`;
  binding().openNewWindow?.(page, 'print', printWindow);
}

defineWindow({
  formId: APPROVERS,
  title: say('LBL_APPROVERS'),
  bar: {},
  tools: { print: widgetPrintActions },
  items: [{ itemId: 'APPROVERS', itemType: 'EXTERNAL_PLUGIN' }],
  on: { vyrexternalplugin: { APPROVERS: ({ additionalConfig }) => auth_render(additionalConfig) } },
});

export function generateViewApprover(reply: ControllerReply, about = ''): void {
  const details = reply.APPROVER_DETAILS as ApproverDetails | string | undefined;
  void openForm({ form: APPROVERS, container: APPROVERS, extra: { ...(typeof details === 'object' && details), about } });
}

// Actions on one transaction in a list, and requests about its history and approvers.
import { TRB } from '../../framework/core/bundles';
import { asList } from '../../framework/core/lists';
import { LOGGER } from '../../framework/core/logger';
import { preferences } from '../../framework/core/preferences';
import { isTrial, type ControllerReply } from '../../framework/core/request';
import { isEmpty, isObject, saysAnything } from '../../framework/core/vyr';
import { tellsOutcome } from '../../framework/forms/confirmation';
import { VYREVENTMANAGER, type EventDetails } from '../../framework/forms/event-metadata';
import { ask, Refused, save, showFailure, text, Unanswered, type Codes } from '../shell/ask';
import { asksFirst, questionsIn, reasonsIn } from './agreements';
import { processDialog } from './dialogs';
import { generateViewApprover, generateviewHistory } from './history';
import {
  activityCodes,
  authorised,
  filed,
  listed,
  reload,
  selectedRecord,
  selectedRecords,
  valueOf,
  withRequestFields,
  withUsualNames,
  type ActivityRecord,
  type ActivityWidget,
} from './records';
import { multiselectconfirm } from './outcome';
import { multitranselect } from './pre-confirmation';
import { rejectreason } from './reason';
import { outcomesIn, refusalIn, withDeletions, withReferences } from './refusals';
import { withSignature } from './signing';
import type { Params } from '../../framework/binding';
import type { Row } from '../shell/form';
import type { OwnWindow } from '../payments/windows';

interface Action {
  action: string;
  codes?: Codes;
  /** The request's parameters, besides the transaction itself. */
  params: Params;
  columns?: Parameters<typeof selectedRecord>[1];
  done: string;
  failed: string;
}

const say = (key: string): string => text(key, TRB.CUSER);
const named = (name: unknown, key: string): string => `${name ?? ''} ${say(key)}`.trim();

/** Carries out an action on one transaction, and tells the user what became of it. Whatever the bank has answered, the list is loaded again. */
async function act(widget: ActivityWidget, row: Row, wanted: Action): Promise<void> {
  const { action, codes = activityCodes, params, columns, done, failed } = wanted;
  const about = columns && selectedRecords([selectedRecord(row, columns)]);
  const tells = (reply: ControllerReply) => saysAnything(action === 'DEL_TXN' ? withDeletions(reply, [row]) : reply);
  try {
    const reply = await withSignature({ ...row, SELECTED_RECORDS: about }, codes, (signature) =>
      save(codes, action, { ...params, ...(about && { SELECTED_RECORDS: about }), ...signature }, { about, tells }),
    );
    if (!reply) return;
    const refusal = refusalIn(reply);
    if (refusal) throw new Refused({ ERR_MESS: refusal });
    // Nothing is done before the question is answered, whatever else the answer says.
    if (questionsIn(reply)) throw new Refused(reply);
    // The bank's answer says whether others still have to approve it. In a demonstration nothing was done.
    if (action === 'AUTH_TXN' ? tellsOutcome(reply) : isTrial(outcomesIn(reply)[0] ?? {}))
      multiselectconfirm.getConfirmationWindow(withReferences(reply, [{ ...row, row }]));
    else processDialog(say('LBL_SUCES'), done);
  } catch (error) {
    const reply = error instanceof Refused ? error.reply : undefined;
    if (error instanceof Unanswered) showFailure(error);
    else if (!asksFirst(reply, row, () => reload(widget))) processDialog(say('LBL_ERROR_TITLE'), [failed, ...reasonsIn(reply)].join(' '));
  }
  reload(widget);
}

/** The columns for a transaction's reference, the best one first. */
const referenceColumns = ['TXN_REF_NUM', 'REFERENCE_NO', 'OD_D_REF_NO', 'REF_NO', 'TRASACTION_REFERENCE_NO', 'REQ_REF_NO', 'OD_REF_NO'];

/** Used for a single action: keeps the row until the bank has said how the action is sent. */
export class processHandler {
  private widget: ActivityWidget = {};
  private record: ActivityRecord = { data: {} };
  private row: Row = {};
  private window?: OwnWindow;

  private keep(widget: ActivityWidget, record: ActivityRecord): Row {
    this.widget = widget;
    this.record = withRequestFields(record);
    return this.record.json!;
  }

  private ofEvent(action: string, next: (event: EventDetails) => void): void {
    const { product, subProduct, function: functionCode } = activityCodes;
    VYREVENTMANAGER.getEventByProd(product, subProduct, functionCode, action, next, this);
  }

  /** Deletes a transaction. A payment that opens in one of the app's own windows is deleted with that window's codes. */
  deleteAjaxcall(widget: ActivityWidget, record: ActivityRecord, window?: OwnWindow): void {
    this.window = window;
    this.keep(widget, record);
    this.ofEvent('DEL_TXN', this.deleteAjaxRequest);
  }

  deleteAjaxRequest(): Promise<void> {
    const { window, record } = this;
    const { json: row = {} } = record;
    return act(this.widget, row, {
      action: 'DEL_TXN',
      codes: window?.codes,
      params: { INPUT_REFERENCE_NO: row.TXN_REF_NUM, INPUT_VER_NO: row.INPUT_VER_NO, ...(window && { MODE: 'DELETE' }) },
      columns: listed,
      done: window?.deleted ? text(window.deleted) : named(row.ACTION_DISPVAL, 'LBL_DELT_SUBMIT_MSG'),
      failed: named(row.ACTION_DISPVAL, 'LBL_DEL_ERR_MSG'),
    });
  }

  /** Deletes an uploaded file. */
  delAjax(widget: ActivityWidget, record: ActivityRecord): Promise<void> {
    const row = this.keep(widget, record);
    return act(widget, row, {
      action: 'DEL_TXN',
      codes: { product: 'COLREC', subProduct: row.OD_SUBPROD_CODE, function: row.OD_FUNCTION_ID, page: 'FILE_DELETE' },
      params: { INPUT_REFERENCE_NO: row.OD_REF_NO, INPUT_VER_NO: row.INPUT_VER_NO, REJECT_REASON: '' },
      columns: { ...filed, ACTION: 'ACTION' },
      done: named(row.LOCALE_VALUE, 'LBL_DELT_SUBMIT_MSG'),
      failed: named(row.LOCALE_VALUE, 'LBL_DEL_ERR_MSG'),
    });
  }

  /** Deletes a rejected row of a list of files or collections. */
  rejectDeleteajax(widget: ActivityWidget, record: ActivityRecord): Promise<void> {
    const row = this.keep(widget, record);
    return act(widget, row, {
      action: 'DEL_TXN',
      params: { INPUT_REFERENCE_NO: row.OD_REF_NO, INPUT_VER_NO: row.INPUT_VER_NO },
      columns: { ...filed, ACTION_DISPVAL: 'LOCALE_VALUE' },
      done: named(say(`LBL_${row.OD_SUBPROD_CODE}`), 'LBL_DELT_SUBMIT_MSG'),
      failed: named(row.ACTION_DISPVAL, 'LBL_DEL_ERR_MSG'),
    });
  }

  /** Deletes a rejected direct-debit mandate. */
  rejTranDelAjaxRequest(widget: ActivityWidget, record: ActivityRecord): Promise<void> {
    const row = this.keep(widget, record);
    return act(widget, row, {
      action: 'DEL_TXN',
      codes: { product: 'COLREC', subProduct: 'DDTXN', function: 'DDINIT', page: 'DDMT_TXN' },
      params: { INPUT_REFERENCE_NO: row.REFNO, INPUT_VER_NO: row.INPUT_VER_NO },
      done: say('LBL_DDMT_REJ_DEL_SUCCESS_MSG'),
      failed: say('LBL_DDMT_REJ_DEL_ERR_MSG'),
    });
  }

  authorizeAjax(widget: ActivityWidget, record: ActivityRecord): void {
    this.keep(widget, record);
    this.ofEvent('AUTH_TXN', this.authorizeAjaxRequest);
  }

  authorizeAjaxRequest(): Promise<void> {
    return this.authTranAjaxRequest(this.widget, this.record);
  }

  authTranAjaxRequest(widget: ActivityWidget, record: ActivityRecord): Promise<void> {
    return this.authorise(widget, record, 'OD_HOST_TXN_CODE');
  }

  /** For lists in which the host's code has its own name. */
  authTranAjaxRequestEIP(widget: ActivityWidget, record: ActivityRecord): Promise<void> {
    return this.authorise(widget, record, 'INPUT_HOST_CODE');
  }

  private authorise(widget: ActivityWidget, record: ActivityRecord, hostCode: string): Promise<void> {
    const row = this.keep(widget, record);
    multitranselect.activityWidRef = widget;
    return act(widget, row, {
      action: 'AUTH_TXN',
      params: { INPUT_VER_NO: row.INPUT_VER_NO },
      columns: authorised(hostCode),
      done: named(text(`LBL_${row.ACTION}`, TRB.PRODFUN), 'LBL_AUTH_SUCESS_MSG'),
      failed: say('LBL_DDMT_AUTH_ERR_MSG'),
    });
  }

  rejecttranajax(widget: ActivityWidget, record: ActivityRecord): void {
    const entry = selectedRecord(this.keep(widget, record), { ...listed, ACTION_DISPVAL: 'ACTION_DISPVAL' });
    new rejectreason().rejectTrans({ SELECTED_RECORDS: [entry] }, widget);
  }

  rejectajax(widget: ActivityWidget, record: ActivityRecord): void {
    const entry = selectedRecord(this.keep(widget, record), { ...filed, ACTION_DISPVAL: 'LOCALE_VALUE' });
    new rejectreason().rejectTrans({ SELECTED_RECORDS: [entry] }, widget);
  }

  rejTranAjaxRequest(widget: ActivityWidget, record: ActivityRecord): void {
    const columns = authorised(['OD_HOST_TXN_CODE', 'INPUT_HOST_CODE'], ['REFNO', 'TXN_REF_NUM']);
    const entry = selectedRecord(this.keep(widget, record), columns);
    new rejectreason().rejectTransRequest({ SELECTED_RECORDS: [entry] }, widget);
  }

  /** Shows the history of a transaction. Takes a row, or what a row's menu passes on. */
  viewHistory(row: Row): void {
    this.row = { ...row, ...row.data };
    this.ofEvent('VIEW_HISTORY', this.viewHistoryRequest);
  }

  async viewHistoryRequest({ PAGE_CODE: page }: EventDetails): Promise<void> {
    const { row } = this;
    const TXN_REF_NUM = valueOf(row, referenceColumns);
    try {
      const reply = await ask({ ...activityCodes, page }, 'VIEW_HISTORY', {
        INPUT_REF_NO: TXN_REF_NUM,
        INPUT_LANGUAGE_ID: preferences.getPrimaryLang(),
        IS_SERVICE_REQ: isEmpty(row.IS_SERVICE_REQ) ? 'N' : 'Y',
        TYPE: row.HIST_TYPE || 'T',
      });
      const { VIEWHISTORY_DETAILS: details } = reply;
      const entries: Row[] = typeof details === 'object' ? asList(details) : [];
      if (!entries.length) return processDialog(say('LBL_TRANS_HIS'), say('LBL_NO_RECORD_FOUND'));
      // The first entry may only say what was done: then the list's row says what it was done to, and where that stands now.
      const listed: Row = { ...row, TXN_REF_NUM, SUBPROD_CODE: row.SUB_PRODUCT, PRODUCT_CODE: row.PRODUCT };
      const about = entries[0].TXN_REF_NUM ? entries[0] : listed;
      const told = { ...reply, VIEWHISTORY_DETAILS: entries };
      generateviewHistory(told, about.SUBPROD_CODE, about.TXN_REF_NUM, about.STATUS_DESC, about.PRODUCT_CODE);
    } catch (error) {
      showFailure(error);
    }
  }

  /** Shows who has approved a transaction, and who still has to. Takes a row, or what a row's menu passes on. */
  viewWorkflow(row: Row): void {
    this.row = withUsualNames({ ...row, ...row.data });
    this.ofEvent('VIEW_APPROVE_DETAIL', this.viewWorkflowRequest);
  }

  viewWorkflowRequest(event: EventDetails): Promise<void> {
    return this.showApprovers(event, valueOf(this.row, referenceColumns));
  }

  /** For the lists of uploaded files. */
  viewWorkflowRequestUpload(event: EventDetails): Promise<void> {
    return this.showApprovers(event, this.row.OD_REF_NO);
  }

  private async showApprovers({ PAGE_CODE: page }: EventDetails, reference: unknown): Promise<void> {
    const { INPUT_VER_NO, ACTION_DISPVAL, TXN_TO } = this.row;
    try {
      const reply = await ask({ ...activityCodes, page }, 'VIEW_APPROVE_DETAIL', { INPUT_REF_NO: reference, INPUT_VER_NO });
      LOGGER.info('Approver details', reply);
      // The bank may answer with a text that says that there are none.
      if (!isObject(reply.APPROVER_DETAILS)) return processDialog(say('LBL_APPROVERS'), say('LBL_NO_RECORD_FOUND'));
      generateViewApprover(reply, [TXN_TO, ACTION_DISPVAL, reference].filter(Boolean).join(' · '));
    } catch {
      processDialog(say('LBL_ERROR_TITLE'), named(ACTION_DISPVAL, 'LBL_VIEWHIS_ERR_MSG'));
    }
  }
}

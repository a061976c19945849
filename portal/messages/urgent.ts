// New alerts show up by themselves: the bank is asked behind the user's own requests, not by a clock.
import { html } from 'lit';
import { binding } from '../../framework/core/binding';
import { TRB } from '../../framework/core/bundles';
import { ajaxPiggyback } from '../../framework/core/piggyback';
import { emptyFn } from '../../framework/core/vyr';
import { ask, askRows, showFailure, text } from '../shell/ask';
import { alertCodes, quietly } from './codes';
import { areAlertsOnShow, refreshLists } from './lists';
import './messages.css';
import { alertview } from './readers';
import type { ControllerReply } from '../../framework/core/request';
import type { Row } from '../shell/form';

/** More than these can't be taken in at a glance. The others stand in the list. */
const MOST = 20;

/** What stands before the user, until all of it is put away. */
let shown = new Map<unknown, Row>();
let notice: { show(): void; close(): void } | undefined;
const wasOpened = new Set<Row>();

/** Tells the bank what was seen. If that gets lost, the alerts come once more: better than never. */
function putAway(): void {
  const ids = [...shown.keys()].join();
  shown = new Map();
  notice = undefined;
  wasOpened.clear();
  if (!ids) return;
  void ask(alertCodes, 'UPDATE_STATUS_ACTION', quietly({ IS_FILTER_FORM: 'false', MSG_IDS: ids }))
    .then(() => refreshLists())
    .catch(emptyFn);
}

function content() {
  const rows = [...shown.values()];
  const open = (row: Row) => () => {
    wasOpened.add(row);
    notice?.show();
    alertview({ data: row }, 'WGT_ALERT').catch(showFailure);
  };
  const left = rows.filter((row) => !wasOpened.has(row)).length;
  return {
    title: text('HIGH_UNPOPUP_ALERT_LIST', TRB.CUSER) + (left ? ` (${left})` : ''),
    body: html`<ul class="urgent-alerts">
      ${rows.slice(0, MOST).map((row) => html`<li><button type="button" class=${wasOpened.has(row) ? 'opened' : ''} @click=${open(row)}>${row.MSG_TITLE}</button></li>`)}
      ${rows.length > MOST ? html`<li>${text('LBL_MORE_ALERTS', TRB.CUSER).replace('{0}', String(rows.length - MOST))}</li>` : ''}
    </ul>`,
  };
}

/** The bank sends them until they are put away: those that come while others stand there join them. */
function showUrgent(rows: readonly Row[]): void {
  const unread = new Set(rows.map(({ MSG_ID }) => MSG_ID));
  // The others were read elsewhere, or have been seen to since.
  for (const [id, row] of shown) if (!unread.has(id) && !wasOpened.has(row)) shown.delete(id);
  const fresh = rows.filter(({ MSG_ID }) => !shown.has(MSG_ID));
  shown = new Map([...fresh.map((row) => [row.MSG_ID, row] as const), ...shown]);
  if (!shown.size) return notice?.close();
  if (notice) notice.show();
  else notice = binding().showNotice!({ content, closed: putAway });
}

type News = ControllerReply<{ ALL_RECORDS?: { IS_NEW_ALERTS_PRESENT?: string } }>;

let isAsking = false;

async function check(): Promise<void> {
  isAsking = true;
  try {
    if (binding().showNotice) showUrgent(await askRows(alertCodes, 'UNREAD_UNPOPPEDUP_HIGHALERT_FETCH_ACTION', quietly()));
    if (!areAlertsOnShow()) return;
    const { response } = await ask<News>(alertCodes, 'CHECK_FOR_NEW_ALERTS_ACTION', quietly());
    if (response?.value?.ALL_RECORDS?.IS_NEW_ALERTS_PRESENT === 'true') refreshLists();
  } catch {
    // Nobody asked for it: the next request brings the next check.
    ajaxPiggyback.isPiggyBackInprocess = false;
  } finally {
    isAsking = false;
  }
}

/** Many requests end at once, and one answer serves them all. */
export const lookForNews = (): void => void (isAsking || check());

// Shows new alerts by itself. The bank isn't asked by a clock, but after the user's own requests.
import { binding } from '../../framework/core/binding';
import { TRB } from '../../framework/core/bundles';
import { ajaxPiggyback } from '../../framework/core/piggyback';
import { emptyFn } from '../../framework/core/vyr';
import { ask, askRows, showFailure, text } from '../shell/ask';
import { alertCodes, quietly } from './codes';
import { areAlertsOnShow, refreshLists } from './lists';
import { alertview } from './readers';
import type { ControllerReply } from '../../framework/core/request';
import type { Row } from '../shell/form';

/** The most alerts that show at once. The others are in the list. */
const MOST = 20;

/** The alerts that the bank sends until they are read, settled or closed. */
let urgent: readonly Row[] = [];
const opened = new Set<unknown>();
/** Counts how often the user has closed the alerts: an answer to an earlier request would still have them. */
let timesPutAway = 0;

function show(rows: readonly Row[]): void {
  urgent = rows;
  if (!rows.length) return binding().showAtFoot!();
  const left = rows.filter(({ MSG_ID }) => !opened.has(MSG_ID)).length;
  binding().showAtFoot!({
    title: text('HIGH_UNPOPUP_ALERT_LIST', TRB.CUSER) + (left ? ` (${left})` : ''),
    lines: rows
      .slice(0, MOST)
      .map((row) => ({ text: String(row.MSG_TITLE), isOpened: opened.has(row.MSG_ID), read: () => void read(row) })),
    more: rows.length > MOST ? text('LBL_MORE_ALERTS', TRB.CUSER).replace('{0}', String(rows.length - MOST)) : undefined,
    close: putAway,
  });
}

async function read(row: Row): Promise<void> {
  opened.add(row.MSG_ID);
  show(urgent);
  await alertview({ data: row }, 'WGT_ALERT').catch(showFailure);
  if (row.READ_FLAG === 'true') show(urgent.filter(({ MSG_ID }) => MSG_ID !== row.MSG_ID));
}

/** Tells the bank which alerts were seen. If that doesn't arrive, they show once more, which is better than never. */
function putAway(): void {
  const ids = urgent.map(({ MSG_ID }) => MSG_ID).join();
  timesPutAway++;
  show([]);
  void ask(alertCodes, 'UPDATE_STATUS_ACTION', quietly({ IS_FILTER_FORM: 'false', MSG_IDS: ids }))
    .then(() => refreshLists())
    .catch(emptyFn);
}

async function lookForUrgent(): Promise<void> {
  const before = timesPutAway;
  const rows = await askRows(alertCodes, 'UNREAD_UNPOPPEDUP_HIGHALERT_FETCH_ACTION', quietly());
  if (before === timesPutAway) show(rows);
}

type News = ControllerReply<{ ALL_RECORDS?: { IS_NEW_ALERTS_PRESENT?: string } }>;

let isAsking = false;

async function check(): Promise<void> {
  isAsking = true;
  try {
    if (binding().showAtFoot) await lookForUrgent();
    if (!areAlertsOnShow()) return;
    const { response } = await ask<News>(alertCodes, 'CHECK_FOR_NEW_ALERTS_ACTION', quietly());
    if (response?.value?.ALL_RECORDS?.IS_NEW_ALERTS_PRESENT === 'true') refreshLists();
  } catch {
    // The failure isn't told, as the user hasn't asked for this. Their next request brings the next check.
    ajaxPiggyback.isPiggyBackInprocess = false;
  } finally {
    isAsking = false;
  }
}

/** Checks for new alerts, unless a check is already under way: many requests may end at once. */
export const lookForNews = (): void => void (isAsking || check());

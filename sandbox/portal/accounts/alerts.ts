/*
 * Shows a user's alerts and tells the page whether they differ from the ones it last listed.
 * `rows` notes the listed ids in `listed`, and `check` compares that note with the ids of the
 * moment. The note belongs to the User object itself, so another object for the same person starts
 * without one.
 */
import { container, form, list, multiWidget, workspace, workspaceMenu } from '../build';
import { alertsFor } from '../data/alerts';
import { value } from '../answers/metadata';
import type { User } from '../ledger';
import type { Answer, Rows, Share } from '../share';

/** What users have in their lists. */
const listed = new WeakMap<User, string>();
/**
 * Joins the ids in order, so a new alert changes the text: 'A1,A2' becomes 'A3,A1,A2'. A change of
 * order counts as a difference too.
 */
const namesOf = (alerts: { MESSAGE_ID: string }[]): string => alerts.map(({ MESSAGE_ID }) => MESSAGE_ID).join();

/**
 * The ids are noted on each load of the list; without this step `check` would go on reporting new
 * alerts.
 */
const rows: Rows = ({ ledger, user }) => {
  const alerts = alertsFor(ledger, user);
  listed.set(user, namesOf(alerts));
  // The time of day comes from the position in the list: 09:30 for the first alert, 16:30 for the
  // eighth, then 09:30 again for the ninth. The padding turns 9 into 09.
  return alerts.map((alert, index) => ({ ...alert, MSG_ID: alert.MESSAGE_ID, STR_MESSAGE_TS: `${alert.ALERT_DATE} ${String(9 + (index % 8)).padStart(2, '0')}:30` }));
};
/**
 * Doesn't touch the note, so the answer stays 'true' until the list is loaded again. A user who
 * hasn't loaded it has no note, and undefined differs even from the empty text of a user without
 * alerts.
 */
const check: Answer = ({ ledger, user }) => value({ ALL_RECORDS: { IS_NEW_ALERTS_PRESENT: String(listed.get(user) !== namesOf(alertsFor(ledger, user))) } });

export const alerts: Share[] = [
  { replies: { 'CHECK_FOR_NEW_ALERTS_ACTION ALERTSUMMARY_LIST_VIEW': check } },
  list({
    widget: 'WGT_ALERT', title: ['Alerts', 'التنبيهات'], view: 'ALERT_VIEW', rows,
    columns: [
      ['SUBJECT', ['Subject', 'الموضوع']],
      ['STR_MESSAGE_TS', ['Date', 'التاريخ'], 'date'],
    ],
    more: { TEMPLATE_ID: 'GROUPED', TEMPLATE_CONFIG: 'telvori/UITemplates/{FRAMEWORK}/customGroupingGrid.vqtpl' },
  }),
  form({
    id: 'FORM_ALERT_MESSAGE', title: ['Alert', 'تنبيه'],
    items: [
      ['STATIC', 'SUBJECT', ['Subject', 'الموضوع']],
      ['STATIC', 'ACTION_DISPVAL', ['Kind', 'النوع']],
      ['STATIC', 'BENE_ACC_NAME', ['To', 'إلى']],
      ['STATIC_AMOUNT', 'INPUT_DEBIT_AMOUNT', ['Amount', 'المبلغ'], { linkedCurrComp: 'INPUT_DEBIT_CURRENCY', appendCurrencyMode: 'SUFFIX' }],
      ['STATIC', 'MESSAGE_ID', ['Reference', 'المرجع']],
      ['STATIC', 'OD_MAKER_DATE', ['Made on', 'تاريخ الإنشاء']],
    ],
  }),
  container({
    id: 'CONT_ALERT_MESSAGE', form: 'FORM_ALERT_MESSAGE', codes: ['CUSER', 'CUSER', 'VSBLTY', 'ALERT_VIEW'], exit: 'CLOSE', buttons: {},
  }),
  multiWidget('WGT_ALERT_NOT_MSG_MULTI', ['Messages', 'الرسائل'], 'INDEXED', { WGT_ALERT: ['Alerts', 'التنبيهات'] }),
  workspaceMenu('ACCOUNTS', { SUMMARIES: { label: ['Summaries', 'ملخصات'], entries: { ALERTS: ['Alerts', 'التنبيهات'] } } }),
  workspace('ALERTS', ['Alerts', 'التنبيهات'], [[['Alerts', 'التنبيهات'], 'WGT_ALERT']]),
];

import { container, form, list, multiWidget, workspace, workspaceMenu } from '../build';
import { alertsFor } from '../data/alerts';
import type { Rows, Share } from '../share';

const rows: Rows = ({ ledger, user }) => alertsFor(ledger, user).map((alert, index) => ({
  ...alert, MSG_ID: alert.MESSAGE_ID, STR_MESSAGE_TS: `${alert.ALERT_DATE} ${String(9 + (index % 8)).padStart(2, '0')}:30`,
}));

export const alerts: Share[] = [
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

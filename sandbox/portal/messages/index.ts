/*
 * Gathers the message modules into the single list of shares that this part of the portal
 * contributes. The list definitions, replies and texts come from the imported modules; the
 * combined widget, the menu and the workspace that lead to them are added here.
 */
import { multiWidget, withOverview, workspace, workspaceMenu } from '../build';
import type { Share } from '../share';
import { alerts } from './alerts';
import { chats } from './chats';
import { help } from './help';
import { mails } from './mails';
import { subscriptions } from './subscriptions';

/**
 * Used twice: the combined widget takes it as it is, and the workspace turns it into title and
 * widget pairs. A new entry therefore appears in both, in the order written here; chat and the
 * choice of alerts are added to the workspace alone.
 */
const lists = {
  WGT_ALERT: ['Alerts', 'التنبيهات'],
  WGT_NOTIFY: ['Notifications', 'الإشعارات'],
  WGT_INBOX: ['Inbox', 'الوارد'],
  WGT_TRASH: ['Trash', 'المهملات'],
  WGT_SENT_MAIL: ['Sent', 'المرسل'],
  WGT_COMPOSE: ['Write', 'كتابة'],
} as const;

/** What the bank tells people of, and what they write to each other. */
export const messages: Share[] = [
  help,
  ...alerts,
  ...mails,
  ...chats,
  ...subscriptions,
  multiWidget('WGT_ALERT_NOT_MSG_MULTI', ['Messages', 'الرسائل'], 'INDEXED', lists),
  workspaceMenu('ACCOUNTS', {
    SUMMARIES: {
      label: ['Summaries', 'ملخصات'],
      entries: {
        ALERTS: ['Alerts', 'التنبيهات'],
        NOTIFICATION: ['Notifications', 'الإشعارات'],
        MESSAGES: ['Messages', 'الرسائل'],
        ALL_ALERTS: ['All alerts', 'كل التنبيهات'],
        MANAGE_ALERTS: ['What I hear of', 'ما أُبلَّغ به'],
      },
    },
  }),
  withOverview(
    workspace(
      'ALERTS',
      ['Alerts', 'التنبيهات'],
      [
        ...Object.entries(lists).map(([widget, title]) => [title, widget] as [typeof title, string]),
        [['Chat', 'محادثة'], 'WGT_CHAT'],
        [['What I hear of', 'ما أُبلَّغ به'], 'WGT_MANAGE_ALERTS'],
      ],
    ),
    { title: ['New', 'الجديد'], left: ['ALERTSUMMARY_LIST_VIEW'], right: ['WGT_INBOX'] },
  ),
];

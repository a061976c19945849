/*
 * Defines the mail lists, the forms for writing and replying, and the replies that serve them.
 * Mails live in `ledger.messages.mails`: sending adds two at once, the user's own and an answer
 * dated a little ahead, which `of` holds back until its time has come. Deleting only sets `bin`,
 * and the lists select by it. `mailList` ties a widget to its reply through one row source, so
 * both show the same rows.
 */
import { chosenRows } from '../chosen-rows';
import { barButton, clear, container, form, list, needed, type Column, type Item } from '../build';
import { dateText, timeText } from '../dates';
import { pageOf } from '../lists';
import { refuse } from '../refusals';
import type { Answer, Rows, Share } from '../share';
import type { Fields } from '../transactions';
import { words, type Pair } from '../words';
import { alertRow, alertsOf, titleFor } from './alerts';
import { tell } from './events';
import { nextId, of, type Mail } from './store';

/**
 * The keys are what a mail stores as its topic and what `send` accepts; the pairs are only for
 * display.
 */
const topics: Record<string, Pair> = {
  ACCOUNTS: ['Accounts', 'الحسابات'],
  PAYMENTS: ['Payments', 'المدفوعات'],
  LOANS: ['Loans', 'القروض'],
  OTHER: ['Something else', 'موضوع آخر'],
};
/**
 * Stands in the rows of both boxes: as the sender of what was received and the recipient of what
 * was sent.
 */
const manager = words('Nadia Farah, your relationship manager', 'نادية فرح، مديرة علاقتك');
/** Milliseconds until the manager has answered. */
const thinking = 3000;

/**
 * The topic has to be a key of `topics`, since spreading a missing pair would throw. `MAIL_RELNO`
 * carries the thread, which `send` reads from a field of the same name to keep a reply in its
 * conversation.
 */
const mailRow = ({ id, on, box, subject, topic, text, thread }: Mail): Fields => ({
  MAIL_ID: id,
  MAIL_SUBJECT: subject,
  MAIL_CONTENT: text,
  MAIL_RELNO: thread,
  MAIL_DATE: timeText(on),
  MESSAGE_STR_TS: timeText(on),
  OD_MAIL_SUBPRODUCT: topic,
  MAIL_SUB_PRODUCT: words(...topics[topic]),
  FROM_TO: manager,
  OD_STATUS: box === 'inbox' ? words('Received', 'مستلمة') : words('Sent', 'مرسلة'),
});

/**
 * Without a third argument, `of` returns only mails whose `bin` is unset, so deleted ones drop out
 * here. It also leaves out mails with a time to come and puts the newest first.
 */
const mailsIn =
  (box: Mail['box']): Rows =>
  ({ ledger: { messages }, user }) =>
    of(messages.mails, user.id)
      .filter((mail) => mail.box === box)
      .map(mailRow);

/** Everything in the trash: mail and alerts. */
const trashed: Rows = ({ ledger, user }) => {
  // The result isn't used. The call comes before the alerts are read, so that whatever it changes
  // in the ledger counts for this list.
  alertsOf(ledger, user);
  const { alerts, mails } = ledger.messages;
  // Alerts get the mail fields on top of their own, because one set of columns shows both kinds.
  // Mails come first, then alerts; each group is newest first in itself.
  const thrown = [
    ...of(mails, user.id, 'trash').map(mailRow),
    ...of(alerts, user.id, 'trash').map((alert) => ({
      ...alertRow(ledger, alert, user),
      MAIL_SUBJECT: titleFor(user, alert),
      MAIL_DATE: timeText(alert.on),
      MESSAGE_STR_TS: timeText(alert.on),
      FROM_TO: words('The bank', 'البنك'),
    })),
  ];
  return thrown;
};

/** Rows of mail stand beside `response`, under a name of their own. */
const sendRows =
  (field: string, rows: Rows): Answer =>
  (call) => {
    // The page is cut according to the request's parameters, and the count is passed on beside the
    // rows.
    const { ALL_RECORDS, TOTAL_COUNT } = pageOf(rows(call), call.params, call.user.language);
    return { success: 'true', [field]: ALL_RECORDS, TOTAL_COUNT };
  };

/**
 * Codes and descriptions are two parallel lists made from the same object, so a description
 * belongs to the code at the same position.
 */
const begin: Answer = () => ({
  success: 'true',
  CURRENT_DATE: dateText(new Date()),
  MB_SUBPRODUCT_LIST: [{ PROD_LIST: Object.keys(topics), PROD_DESC: Object.values(topics).map((topic) => words(...topic)) }],
});

/**
 * Checks the input, settles the thread, stores the user's mail and the bank's answer, and then
 * announces the answer. Refused input leaves the ledger untouched, as the check comes before the
 * first write.
 */
const send: Answer = ({ ledger, user, data }) => {
  const { messages } = ledger;
  // Missing fields become empty text and spaces around the text are cut, so a subject of blanks
  // counts as empty below.
  const [subject, topic, text, known] = ['MAIL_SUBJECT', 'MAIL_SUB_PRODUCT', 'MAIL_CONTENT', 'MAIL_RELNO'].map((field) =>
    String(data[field] ?? '').trim(),
  );
  // `hasOwn` accepts only the listed topics; a plain lookup would also find inherited names such
  // as “toString”.
  if (!subject || !text || !Object.hasOwn(topics, topic)) return refuse('INVALID_DATA');
  // A reference counts only if one of this user's own mails has it; otherwise a new conversation
  // begins. The number comes from the count of mails, not of threads: with 4 mails stored, the
  // thread is R000005 and the two new mails are M000005 and M000006.
  const thread = messages.mails.some((mail) => mail.to === user.id && mail.thread === known) ? known : nextId(messages.mails, 'R');
  // The ID is worked out before the mail is added, from the length at that moment. This relies on
  // mails staying in the array, which is why `remove` marks them instead of taking them out.
  const write = (mail: Pick<Mail, 'box' | 'subject' | 'text' | 'on'>) =>
    messages.mails.push({ ...mail, id: nextId(messages.mails, 'M'), to: user.id, topic, thread });
  write({ box: 'sent', subject, text, on: new Date() });
  // The answer is dated 3 seconds ahead and so stays hidden until then. Leading “Re: ” marks are
  // reduced to one: “Loan” and “Re: Re: Loan” both become “Re: Loan”.
  const [on, answer] = [new Date(Date.now() + thinking), subject.replace(/^(Re: )*/, 'Re: ')];
  write({
    box: 'inbox',
    subject: answer,
    on,
    text: words(
      `Thank you for your message. I am looking into it and will call you today.\n\n> ${text}`,
      `شكراً لرسالتك. أتابع الموضوع وسأتصل بك اليوم.\n\n> ${text}`,
    ),
  });
  // Passes on the time of the answer, not the present, so that the alert belongs to the same
  // moment as the mail it tells of.
  tell(ledger, user.id, 'MAIL', words(`The bank has answered: ${subject}`, `أجاب البنك: ${subject}`), undefined, on);
  return { success: 'true', MAIL_RELNO: thread };
};

/** Into the trash, and from there for good. */
const remove: Answer = ({ ledger: { messages }, user, params }) => {
  // Rows from the trash can be mails or alerts, so the ID is taken from whichever field is there.
  const chosen = chosenRows(params.SELECTED_RECORDS).map(({ MAIL_ID, MSG_ID }) => MAIL_ID ?? MSG_ID);
  if (!chosen.length) return refuse('FORMAT');
  // IDs that are unknown or belong to somebody else are passed over, and the reply still reports
  // success. “gone” matches neither the ordinary lists nor the trash, so such a message is no
  // longer shown although it stays in the array.
  for (const message of [...messages.mails, ...messages.alerts]) {
    if (message.to === user.id && chosen.includes(message.id)) message.bin = params.WIDGET_ID === 'WGT_TRASH' ? 'gone' : 'trash';
  }
  return { success: 'true' };
};

// ---- lists

const columns: Column[] = [
  ['MAIL_SUBJECT', ['Subject', 'الموضوع'], 'string', { FLD_DD_REQ_IND: 'Y', FLD_WIDTH_SHARE: '6' }],
  ['MESSAGE_STR_TS', ['Date', 'التاريخ'], 'datetime' as 'date'],
];
const topic: Column = ['MAIL_SUB_PRODUCT', ['About', 'بشأن'], 'string', { place: 'details' }];

/**
 * Deletion is offered in each list that uses this; the arguments name the further buttons. Only
 * the inbox passes one, to reply.
 */
const bar = (...positive: string[]): Fields => ({
  TEMPLATE_ID: 'GROUPED',
  TEMPLATE_CONFIG: 'telvori/UITemplates/{FRAMEWORK}/customGroupingGrid.vqtpl',
  FLD_SELECTION_TYPE: 'MULTIPLE',
  FLD_TOOLS_LIST: 'refresh,print,help',
  FLD_BBAR_BUTTONS: { NEGATIVE_BUTTONS: [barButton('DEL_BTN')], POSITIVE_BUTTONS: positive.map((id) => barButton(id)) },
});
/**
 * Texts of the buttons in all three lists, also reused for menu entries and for the details of a
 * message.
 */
const labels: Record<string, Pair> = {
  DEL_BTN: ['Delete', 'حذف'],
  REPLY_MAIL: ['Reply', 'رد'],
  COMPOSE_MAIL: ['New message', 'رسالة جديدة'],
};
const read: Pair = ['Read', 'قراءة'];
/**
 * Returns two shares: the list itself, and the reply under action and function code. The inbox,
 * for example, answers “VIEW_MAIL MB0002” with its rows in `READ_NEW_MAILS`. A changed code must
 * therefore match what the client asks for.
 */
const mailList = (
  widget: string,
  title: Pair,
  functionCode: string,
  field: string,
  action: string,
  rows: Rows,
  view: string,
  menu: Record<string, Pair>,
  ...positive: string[]
): Share[] => [
  list({ widget, title, view, rows, menu, codes: ['CUSER', 'CUSER', functionCode], columns: [...columns, topic], more: bar(...positive) }),
  { replies: { [`${action} ${functionCode}`]: sendRows(field, rows) }, texts: { [widget]: labels } },
];

// ---- forms

const fields: Item[] = [
  ['TEXT', 'MAIL_SUBJECT', ['Subject', 'الموضوع'], needed({ maxLength: 80 })],
  ['COMBO', 'MAIL_SUB_PRODUCT', ['About', 'بشأن'], needed({ includeSelectInd: 'Y' })],
  ['TEXTAREA', 'MAIL_CONTENT', ['Message', 'الرسالة'], needed({ maxLength: 2000, maxNumLines: '8' })],
];
/**
 * Shared by the forms for writing and replying; the texts of `WGT_COMPOSE` take their labels from
 * here, too.
 */
const buttons = { COMPOSE_CLEAR: clear, SEND: { label: ['Send', 'إرسال'] as const } };
/**
 * The last code is the one in the reply keys for `begin` and `send`, so both forms open and send
 * through the same two functions. Each container gets a copy of its own, as this tuple is
 * read-only.
 */
const codes = ['CUSER', 'CUSER', 'MBIO_01', 'MAIL_SENT'] as const;

export const mails: Share[] = [
  ...mailList(
    'WGT_INBOX',
    ['Inbox', 'الوارد'],
    'MB0002',
    'READ_NEW_MAILS',
    'VIEW_MAIL',
    mailsIn('inbox'),
    'INBOX_VIEW',
    { INBOX_VIEW_DETAIL: read, INBOX_REPLY: labels.REPLY_MAIL, INBOX_DELETE: labels.DEL_BTN },
    'REPLY_MAIL',
  ),
  ...mailList('WGT_SENT_MAIL', ['Sent', 'المرسل'], 'MB0003', 'READ_SAVED_MAILS', 'SEND_MAIL', mailsIn('sent'), 'SENT_MAIL_VIEW', {
    SENTMAIL_VIEW: read,
    SENTMAIL_DELETE: labels.DEL_BTN,
  }),
  ...mailList('WGT_TRASH', ['Trash', 'المهملات'], 'MB0004', 'GET_ALL_DELETE_DETAIL', 'DELETE_LIST', trashed, 'TRASH_VIEW', {
    TRASH_VIEW_DETAIL: read,
    TRASH_DELETE: ['Delete for good', 'حذف نهائي'],
  }),
  form({ id: 'COMPOSE_FORM', title: ['Write to the bank', 'مراسلة البنك'], items: fields }),
  container({ id: 'COMPOSE_FORM_CONTAINER', form: 'COMPOSE_FORM', codes: [...codes], buttons }),
  list({
    widget: 'WGT_COMPOSE',
    title: ['Write to the bank', 'مراسلة البنك'],
    kind: 'FORM',
    columns: [],
    // This widget shows a form, named in `FLD_DATA_SRC_ID`, and so has no rows.
    rows: () => [],
    more: {
      FLD_DATA_SRC_ID: 'COMPOSE_FORM',
      FLD_TOOLS_LIST: '',
      FLD_BBAR_BUTTONS: { NEGATIVE_BUTTONS: [barButton('COMPOSE_CLEAR')], POSITIVE_BUTTONS: [barButton('SEND')] },
    },
  }),
  form({
    id: 'REPLY_MAIL_FORM',
    title: ['Reply', 'رد'],
    items: [...fields, ['STATIC_TEXTAREA', 'MAIL_BEFORE', ['The bank wrote', 'كتب البنك']], ['HIDDEN', 'MAIL_RELNO']],
  }),
  container({ id: 'REPLY_MAIL_FORM_CONTAINER', form: 'REPLY_MAIL_FORM', codes: [...codes], buttons }),
  {
    replies: { 'INIT_ACTION MAIL_SENT': begin, 'SEND_NEW_MAIL MAIL_SENT': send, 'DELETE_MAIL MAIL_DELETE': remove },
    texts: {
      WGT_COMPOSE: { COMPOSE_CLEAR: buttons.COMPOSE_CLEAR.label, SEND: buttons.SEND.label },
      FORM_MSG_DETAILS: {
        LBL_SUBJECT: ['Subject', 'الموضوع'],
        LBL_FROM_TO: ['With', 'مع'],
        LBL_DATE: ['Date', 'التاريخ'],
        LBL_SUBPRODUCT: ['About', 'بشأن'],
        LBL_TXN_REF_NUM: ['Reference', 'المرجع'],
        LBL_OD_STATUS: ['Status', 'الحالة'],
        LBL_MAIL_CONTENT: ['Message', 'الرسالة'],
        LBL_DELETE: labels.DEL_BTN,
        LBL_DET_REPLY_BTN: labels.REPLY_MAIL,
      },
      CUSER: {
        LBL_MAIL_SUBJECT: ['Subject', 'الموضوع'],
        LBL_MAIL_SUB_PRODUCT: ['About', 'بشأن'],
        LBL_MAIL_CONTENT: ['Message', 'الرسالة'],
        LBL_SEND: ['Send', 'إرسال'],
        LBL_CLEAR: ['Clear', 'مسح'],
        MAIL_CONTENT_ERROR: ['Please write a message.', 'يرجى كتابة رسالة.'],
        LBL_MAIL_SENT: ['The bank has your message. You find the answer in your inbox.', 'وصلت رسالتك إلى البنك. ستجد الرد في الوارد.'],
      },
      CASH: {
        LBL_REPLY_MSG: ['Choose the message that you want to answer.', 'اختر الرسالة التي تريد الرد عليها.'],
        LBL_REPLY: ['Choose a single message to answer.', 'اختر رسالة واحدة للرد عليها.'],
        ERR_MSG_DELETE_NO_REC: ['Choose what you want to delete.', 'اختر ما تريد حذفه.'],
      },
    },
  },
];

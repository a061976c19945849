/*
 * Keeps conversations between a user and two people at the bank, whose replies are made up here.
 * `say` stores the question together with its reply, which is dated slightly ahead. Everything
 * that shows lines reads them through `here`, which holds back those whose time hasn't come, so a
 * reply turns up at a later request without any timer.
 */
import { barButton, list } from '../build';
import { timeText } from '../dates';
import { refuse } from '../refusals';
import type { Answer, Call, Rows, Share } from '../share';
import { words, type Pair } from '../words';
import type { ChatLine } from './store';

/** Addresses, as the bank's own system names people. */
const bankers: Record<string, Pair> = { NADIA: ['Nadia@Farah', 'نادية@فرح'], OMAR: ['Omar@Help desk', 'عمر@الدعم'] };
/**
 * In milliseconds: the reply to a question sent at 12:00:00 is shown to requests from 12:00:02.5
 * on.
 */
const thinking = 2500;

/**
 * Without a banker, the lines of all the user's conversations come back together, in the order
 * they were stored.
 */
const here = ({ ledger: { messages }, user }: Call, banker?: string): ChatLine[] =>
  messages.chats.filter((line) => line.user === user.id && (!banker || line.banker === banker) && line.on <= new Date());

/** The name as people read it. */
const nameOf = (name: Pair) => words(name[0].replace('@', ' '), name[1].replace('@', ' '));
/**
 * RECEIVER_USER is the key in `bankers`, the same value that `say` accepts as SENDER_NUMBER.
 */
const everyone: Rows = () =>
  Object.entries(bankers).map(([RECEIVER_USER, name]) => ({ RECEIVER_USER, RECEIVER_NAME: words(...name), PERSON: nameOf(name) }));
/** One row for each conversation, with its last line. */
const conversations: Rows = (call) =>
  Object.entries(bankers).flatMap(([SENDER_USER, name]) => {
    // `at(-1)` gives undefined when nothing has been said yet, and `flatMap` then drops the banker
    // from the list. While a reply is held back, the user's own question is the last line.
    const last = here(call, SENDER_USER).at(-1);
    return last
      ? [
          {
            SENDER_USER,
            SENDER_NAME: words(...name),
            PERSON: nameOf(name),
            RECEIVER_USER: call.user.id,
            MESSAGE: last.text,
            MESSAGE_TS: timeText(last.on),
          },
        ]
      : [];
  });

const lines: Answer = (call) => ({
  response: {
    value: {
      ALL_RECORDS: here(call, call.params.SENDER_NUMBER).map(({ on, isFromBank, text }) => ({
        MESSAGE: text,
        MESSAGE_TS: timeText(on),
        IS_OWN: isFromBank ? 'N' : 'Y',
      })),
    },
  },
});

const say: Answer = ({ ledger: { messages }, user, data }) => {
  // A missing number turns into the text 'undefined', which is no banker, and a message of spaces
  // is trimmed to nothing; both are refused below before anything is stored. `hasOwn` also keeps
  // inherited names such as 'toString' from passing as a banker.
  const [banker, text] = [String(data.SENDER_NUMBER), String(data.MESSAGE ?? '').trim()];
  if (!Object.hasOwn(bankers, banker) || !text) return refuse('INVALID_DATA');
  const line = { user: user.id, banker };
  // The question goes in before its reply, because lines are shown in stored order and never
  // sorted by time.
  messages.chats.push({ ...line, on: new Date(), isFromBank: false, text });
  messages.chats.push({
    ...line,
    on: new Date(Date.now() + thinking),
    isFromBank: true,
    text: words('Good question. Give me a moment, please.', 'سؤال جيد. أمهلني لحظة من فضلك.'),
  });
  return { success: 'true' };
};

/**
 * The keys are the names of the buttons. They serve as they are for WGT_CHAT, and with a prefix
 * for the form: SEND becomes LBL_SEND. A new button in the form needs its label here.
 */
const labels = {
  showChatUsersMsg: ['Conversations', 'المحادثات'],
  showChatUsers: ['Someone else', 'شخص آخر'],
  SEND: ['Send', 'إرسال'],
} as const satisfies Record<string, Pair>;

export const chats: Share[] = [
  list({
    widget: 'WGT_USER_CHAT',
    title: ['People at the bank', 'موظفو البنك'],
    rows: everyone,
    columns: [['PERSON', ['Name', 'الاسم']]],
    more: { FLD_TOOLS_LIST: '' },
  }),
  list({
    widget: 'WGT_USER_MSG_CHAT',
    title: ['Conversations', 'المحادثات'],
    rows: conversations,
    more: { FLD_TOOLS_LIST: '' },
    columns: [
      ['PERSON', ['With', 'مع']],
      ['MESSAGE', ['Last', 'الأخيرة']],
      ['MESSAGE_TS', ['At', 'الوقت'], 'datetime' as 'date'],
    ],
  }),
  // Phones have no menu that leads here, so there is also a widget.
  list({
    widget: 'WGT_CHAT',
    title: ['Chat', 'محادثة'],
    kind: 'FORM',
    columns: [],
    // A form has no rows of its own; its lines are fetched by GET_CHAT_LINES.
    rows: () => [],
    more: {
      FLD_DATA_SRC_ID: 'CHAT_FORM_PARENT',
      FLD_TOOLS_LIST: '',
      FLD_BBAR_BUTTONS: {
        NEGATIVE_BUTTONS: [barButton('showChatUsersMsg'), barButton('showChatUsers')],
        POSITIVE_BUTTONS: [barButton('SEND')],
      },
    },
  }),
  {
    replies: { 'GET_CHAT_LINES CHAT': lines, 'SEND_CHAT_LINE CHAT': say },
    texts: {
      WGT_CHAT: labels,
      CHAT_FORM_PARENT: {
        LBL_CHAT: ['Chat', 'محادثة'],
        LBL_MESSAGE: ['Your message', 'رسالتك'],
        ...Object.fromEntries(Object.entries(labels).map(([button, label]) => [`LBL_${button}`, label])),
      },
      WGT_USER_MSG_CHAT: { WGT_USER_MSG_CHAT_VIEW_NO_DATA_MSG: ['Choose “Someone else” to begin.', 'اختر «شخص آخر» للبدء.'] },
    },
  },
];

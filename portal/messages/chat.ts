// Conversations with people at the bank. The window shows one of its three parts at a time.
import { html, render } from 'lit';
import { isOnPhone } from '../../framework/core/binding';
import { VYRFORMCONTAINER } from '../../framework/forms/containers';
import { keepTogether, toUsersDate } from '../../framework/forms/formats';
import { jsonData } from '../../framework/forms/submission';
import { askRows, save, text, type Codes } from '../shell/ask';
import { get, valuesOf } from '../shell/fields';
import { change, defineForm, isComplete, type Step } from '../shell/form';
import { drawn, embedded, hidden, item, needed, panel } from '../shell/items';
import { usualWindow } from '../shell/window';
import './messages.css';
import { quietly } from './codes';
import type { FormManager } from '../../framework/forms/manager';

const codes: Codes = { product: 'CUSER', subProduct: 'CUSER', function: 'VSBLTY', page: 'CHAT', isUnlisted: true };
const parts = ['USER_MSG_CHAT_FORM', 'USER_CHAT_FORM', 'CHAT_FORM'];
const show = (fm: FormManager, part: string): void => change(fm, { hide: parts.filter((each) => each !== part), show: [part] });

const logs = new WeakMap<FormManager, HTMLElement>();

async function refresh(fm: FormManager): Promise<void> {
  const SENDER_NUMBER = get(fm, 'SENDER_NUMBER');
  const lines = await askRows(codes, 'GET_CHAT_LINES', quietly(valuesOf(fm, ['SENDER_NUMBER', 'RECEIVER_NUMBER'])));
  const element = logs.get(fm);
  // Meanwhile the user may have opened another conversation.
  if (!element || fm.destroyed || SENDER_NUMBER !== get(fm, 'SENDER_NUMBER')) return;
  const before = element.childElementCount;
  render(
    lines.map(
      (line) =>
        html`<li class=${line.IS_OWN === 'Y' ? 'own' : ''}>
          ${keepTogether(line.MESSAGE ?? '')}<small><bdi>${toUsersDate(line.MESSAGE_TS ?? '')}</bdi></small>
        </li>`,
    ),
    element,
  );
  if (element.childElementCount !== before) element.scrollTop = element.scrollHeight;
}

/**
 * The pauses between requests for new messages, in seconds. They get longer, and
 * then the requests end: a window that is left open must not keep the session alive.
 */
const pauses = [1, 2, 3, 5, 8, 13, 21];
const waiting = new WeakMap<FormManager, object>();
async function follow(fm: FormManager): Promise<void> {
  const turn = {};
  waiting.set(fm, turn);
  await refresh(fm);
  for (const pause of pauses) {
    await new Promise((done) => setTimeout(done, pause * 1000));
    if (fm.destroyed || waiting.get(fm) !== turn) return;
    // A failure isn't told: the user hasn't asked for this, and the next request follows.
    await refresh(fm).catch(() => {});
  }
}

/** Texts that aren't sent yet, by their receiver, so that none shows in another conversation. */
const unsent = new WeakMap<FormManager, Map<unknown, string>>();
const unsentIn = (fm: FormManager): Map<unknown, string> => unsent.get(fm) ?? unsent.set(fm, new Map()).get(fm)!;

/** Opens a conversation. `SENDER_NUMBER` is the other person, as in the bank's lists. */
function converse(fm: FormManager, name: unknown, SENDER_NUMBER: unknown, RECEIVER_NUMBER: unknown): Promise<void> {
  change(fm, { set: { SENDER_NUMBER, RECEIVER_NUMBER, MESSAGE: unsentIn(fm).get(SENDER_NUMBER) ?? '' } });
  show(fm, 'CHAT_FORM');
  // Not on phones, where the keyboard would cover the messages.
  if (!isOnPhone()) change(fm, { focus: 'MESSAGE' });
  const title = String(name ?? '').replaceAll('@', ' ');
  setTitle(fm, title);
  const element = logs.get(fm)!;
  element.ariaLabel = title;
  render('', element);
  return follow(fm);
}
const setTitle = (fm: FormManager, title: string): void => VYRFORMCONTAINER.containerOf(fm)?.setTitle?.(title);

const send: Step = async (fm) => {
  const line = valuesOf(fm, ['SENDER_NUMBER', 'RECEIVER_NUMBER', 'MESSAGE']);
  const { SENDER_NUMBER, MESSAGE } = line;
  await save(codes, 'SEND_CHAT_LINE', jsonData(line));
  if (unsentIn(fm).get(SENDER_NUMBER) === MESSAGE) unsentIn(fm).delete(SENDER_NUMBER);
  // Meanwhile the user may have opened another conversation, or have begun the next line.
  if (get(fm, 'SENDER_NUMBER') !== SENDER_NUMBER) return;
  if (fm.findField('MESSAGE')?.getValue?.() === MESSAGE) change(fm, { reset: ['MESSAGE'], focus: 'MESSAGE' });
  void follow(fm);
};

const showList =
  (part: string): Step =>
  (fm) => {
    waiting.delete(fm);
    if (get(fm, 'SENDER_NUMBER')) unsentIn(fm).set(get(fm, 'SENDER_NUMBER'), get(fm, 'MESSAGE'));
    change(fm, { empty: ['SENDER_NUMBER', 'RECEIVER_NUMBER'], reset: ['MESSAGE'] });
    show(fm, part);
    setTitle(fm, fm.formTitle);
    fm.reloadData(part === 'USER_CHAT_FORM' ? 'WGT_USER_CHAT' : 'WGT_USER_MSG_CHAT');
  };
/** Shows the list of people if none is chosen yet. */
const chooseFirst: Step = (fm, button) => {
  if (get(fm, 'SENDER_NUMBER')) return true;
  void showList('USER_CHAT_FORM')(fm, button);
  return false;
};

const FORM = 'CHAT_FORM_PARENT';
const WINDOW = 'CHAT_WINDOW_MAIN';
usualWindow({
  formId: FORM,
  title: text('LBL_CHAT', FORM),
  items: [
    ...hidden('SENDER_NUMBER', 'RECEIVER_NUMBER'),
    panel('USER_MSG_CHAT_FORM', embedded('WGT_USER_MSG_CHAT')),
    panel('USER_CHAT_FORM', embedded('WGT_USER_CHAT')),
    panel('CHAT_FORM', drawn('MESSAGES'), item('TEXT', 'MESSAGE', { ...needed, maxLength: '500' })),
  ],
  containers: { [WINDOW]: { showChatUsersMsg: { ACTION_TYPE: 'NEGATIVE' }, showChatUsers: { ACTION_TYPE: 'NEGATIVE' }, SEND: {} } },
});

defineForm({
  formId: FORM,
  on: {
    vyrexternalplugin: {
      MESSAGES(fm) {
        const element = Object.assign(document.createElement('ul'), { className: 'chat', role: 'log' });
        logs.set(fm, element);
        return element;
      },
    },
    vyrafterinitialized: { form: (fm) => show(fm, 'USER_MSG_CHAT_FORM') },
    // Phones' lists send events for rows, not for cells.
    vyrwidgetsingleclick: {
      WGT_USER_CHAT: (fm, [row]) => row && void converse(fm, row.RECEIVER_NAME, row.RECEIVER_USER, ''),
      WGT_USER_MSG_CHAT: (fm, [row]) => row && void converse(fm, row.SENDER_NAME, row.SENDER_USER, row.RECEIVER_USER),
    },
  },
  buttons: {
    [WINDOW]: {
      showChatUsers: [showList('USER_CHAT_FORM')],
      showChatUsersMsg: [showList('USER_MSG_CHAT_FORM')],
      SEND: [chooseFirst, (fm) => isComplete(fm), send],
    },
  },
});

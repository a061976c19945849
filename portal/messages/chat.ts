// Conversations with people at the bank. One of three parts of the window shows at a time.
import { html, render } from 'lit';
import { isOnPhone } from '../../framework/core/binding';
import { VYRFORMCONTAINER } from '../../framework/forms/containers';
import { keepTogether, toUsersDate } from '../../framework/forms/formats';
import { jsonData } from '../../framework/forms/submission';
import { askRows, save, type Codes } from '../shell/ask';
import { get, valuesOf } from '../shell/fields';
import { change, defineForm, isComplete, type Step } from '../shell/form';
import './messages.css';
import { quietly } from './codes';
import type { FormManager } from '../../framework/forms/manager';

const codes: Codes = { product: 'CUSER', subProduct: 'CUSER', function: 'VSBLTY', page: 'CHAT', isUnlisted: true };
const parts = ['USER_MSG_CHAT_FORM', 'USER_CHAT_FORM', 'CHAT_FORM'];
const show = (fm: FormManager, part: string): void => change(fm, { hide: parts.filter((each) => each !== part), show: [part] });

const drawn = new WeakMap<FormManager, HTMLElement>();

async function refresh(fm: FormManager): Promise<void> {
  const SENDER_NUMBER = get(fm, 'SENDER_NUMBER');
  const lines = await askRows(codes, 'GET_CHAT_LINES', quietly(valuesOf(fm, ['SENDER_NUMBER', 'RECEIVER_NUMBER'])));
  const element = drawn.get(fm);
  // The user may be in another conversation by now.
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

/** Seconds. Answers are asked for ever more rarely, and then no more: a window that is left open must not keep the session alive. */
const pauses = [1, 2, 3, 5, 8, 13, 21];
const waiting = new WeakMap<FormManager, object>();
async function follow(fm: FormManager): Promise<void> {
  const turn = {};
  waiting.set(fm, turn);
  await refresh(fm);
  for (const pause of pauses) {
    await new Promise((done) => setTimeout(done, pause * 1000));
    if (fm.destroyed || waiting.get(fm) !== turn) return;
    // The user hasn't asked for it, and the next turn asks again.
    await refresh(fm).catch(() => {});
  }
}

/** What isn't sent yet, by whom it is for: it never stands before somebody else. */
const unsent = new WeakMap<FormManager, Map<unknown, string>>();
const unsentIn = (fm: FormManager): Map<unknown, string> => unsent.get(fm) ?? unsent.set(fm, new Map()).get(fm)!;

/** `SENDER_NUMBER` is the other one, as the bank's lists name them. */
function converse(fm: FormManager, name: unknown, SENDER_NUMBER: unknown, RECEIVER_NUMBER: unknown): Promise<void> {
  change(fm, { set: { SENDER_NUMBER, RECEIVER_NUMBER, MESSAGE: unsentIn(fm).get(SENDER_NUMBER) ?? '' } });
  show(fm, 'CHAT_FORM');
  // A phone's keyboard would cover what there is to read.
  if (!isOnPhone()) change(fm, { focus: 'MESSAGE' });
  const title = String(name ?? '').replaceAll('@', ' ');
  setTitle(fm, title);
  const element = drawn.get(fm)!;
  element.ariaLabel = title;
  render('', element);
  return follow(fm);
}
function setTitle(fm: FormManager, title: string): void {
  const window = VYRFORMCONTAINER.getActiveFormContainer();
  if (window?.formObj === fm) window.setTitle?.(title);
}

const send: Step = async (fm) => {
  const line = valuesOf(fm, ['SENDER_NUMBER', 'RECEIVER_NUMBER', 'MESSAGE']);
  const { SENDER_NUMBER, MESSAGE } = line;
  await save(codes, 'SEND_CHAT_LINE', jsonData(line));
  if (unsentIn(fm).get(SENDER_NUMBER) === MESSAGE) unsentIn(fm).delete(SENDER_NUMBER);
  // The user may be in another conversation by now, or write the next line.
  if (get(fm, 'SENDER_NUMBER') !== SENDER_NUMBER) return;
  if (fm.findField('MESSAGE')?.getValue?.() === MESSAGE) change(fm, { reset: ['MESSAGE'], focus: 'MESSAGE' });
  void follow(fm);
};

const list =
  (part: string): Step =>
  (fm) => {
    waiting.delete(fm);
    if (get(fm, 'SENDER_NUMBER')) unsentIn(fm).set(get(fm, 'SENDER_NUMBER'), get(fm, 'MESSAGE'));
    change(fm, { empty: ['SENDER_NUMBER', 'RECEIVER_NUMBER'], reset: ['MESSAGE'] });
    show(fm, part);
    setTitle(fm, fm.formTitle);
    fm.reloadData(part === 'USER_CHAT_FORM' ? 'WGT_USER_CHAT' : 'WGT_USER_MSG_CHAT');
  };
/** Nobody can be written to before somebody is chosen. */
const chooseFirst: Step = (fm, button) => {
  if (get(fm, 'SENDER_NUMBER')) return true;
  void list('USER_CHAT_FORM')(fm, button);
  return false;
};

defineForm({
  formId: 'CHAT_FORM_PARENT',
  on: {
    vyrexternalplugin: {
      MESSAGES(fm) {
        const element = Object.assign(document.createElement('ul'), { className: 'chat', role: 'log' });
        drawn.set(fm, element);
        return element;
      },
    },
    vyrafterinitialized: { form: (fm) => show(fm, 'USER_MSG_CHAT_FORM') },
    // A phone's lists tell of rows, never of cells.
    vyrwidgetsingleclick: {
      WGT_USER_CHAT: (fm, [row]) => row && void converse(fm, row.RECEIVER_NAME, row.RECEIVER_USER, ''),
      WGT_USER_MSG_CHAT: (fm, [row]) => row && void converse(fm, row.SENDER_NAME, row.SENDER_USER, row.RECEIVER_USER),
    },
  },
  buttons: {
    CHAT_WINDOW_MAIN: {
      showChatUsers: [list('USER_CHAT_FORM')],
      showChatUsersMsg: [list('USER_MSG_CHAT_FORM')],
      SEND: [chooseFirst, (fm) => isComplete(fm), send],
    },
  },
});

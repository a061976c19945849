/*
 * Draws modal dialogs over the open page with plain DOM elements: a question, a notice built on
 * it, and a busy sign. A pressed button's value travels through the dialog's `returnValue` to the
 * `close` listener, which turns it into the answer. Questions each get an element of their own,
 * while the busy sign is shared by the whole module, so a new one replaces the last.
 */
import { waitForReader } from './reading-time';
import { wayBack } from './way-back';

/** Plain elements, so that a page needs nothing more to ask: the login page has to stay small. */
const styles = new CSSStyleSheet();
// `.device-busy` sets `display: grid`, which would overrule the browser's hiding of a closed
// dialog; the `:not([open])` rule hides it again. The first button gets the accent colour, so the
// order of `buttons` also decides the look.
styles.replaceSync(`
  .device-sheet {
    box-sizing: border-box;
    width: min(100%, 480px);
    max-width: none;
    margin: auto auto 0;
    padding: var(--space-l) var(--space-m) calc(var(--space-l) + env(safe-area-inset-bottom));
    border: 0;
    border-radius: 20px 20px 0 0;
    background: #17212b;
    color: #f2f6f9;
    font: 16px/1.5 var(--font);
    text-align: center;
  }
  .device-sheet::backdrop { background: rgb(10 20 30 / 55%); }
  .device-sheet small { color: #9fb3c3; letter-spacing: 0.04em; }
  .device-sheet h2 { margin: var(--space-s) 0; font-size: 20px; line-height: 1.3; }
  .device-sheet p { margin: 0 0 var(--space-m); color: #cfdae3; white-space: pre-line; overflow-wrap: anywhere; }
  .device-sheet [hidden] { display: none; }
  .device-sheet form { display: grid; gap: var(--space-s); }
  .device-sheet :is(button, input) { min-height: var(--touch); border-radius: var(--radius); font: inherit; box-sizing: border-box; }
  .device-sheet input { padding: 0 var(--space-m); border: 1px solid #6d8191; background: #0f171e; color: inherit; }
  .device-sheet button { border: 0; background: #2c3b49; color: inherit; cursor: pointer; }
  .device-sheet button:first-of-type { background: #8ccfe4; color: #06252f; font-weight: 600; }
  .device-sheet :focus-visible { outline: 3px solid #fff; outline-offset: 2px; }

  .device-busy { display: grid; justify-items: center; gap: var(--space-m); margin: auto; border-radius: 20px; }
  .device-busy:not([open]) { display: none; }
  .device-busy i {
    width: 36px;
    height: 36px;
    border: 4px solid #4b6172;
    border-top-color: #8ccfe4;
    border-radius: 50%;
    animation: device-turn 0.9s linear infinite;
  }
  @keyframes device-turn { to { rotate: 1turn; } }
`);
document.adoptedStyleSheets.push(styles);

function element<Name extends keyof HTMLElementTagNameMap>(
  name: Name,
  properties: Partial<HTMLElementTagNameMap[Name]> = {},
  ...children: Node[]
): HTMLElementTagNameMap[Name] {
  // Properties come before children, because setting `textContent` would wipe out whatever had
  // been appended.
  const made = Object.assign(document.createElement(name), properties);
  made.append(...children);
  return made;
}

const arabic = { Device: 'الجهاز', OK: 'موافق' };
/** No page hands its texts over to the device. */
const say = (word: keyof typeof arabic): string => (document.documentElement.lang.startsWith('ar') ? arabic[word] : word);

export interface Question {
  title: string;
  message?: string;
  /**
   * Their order gives the numbers in the answer.
   */
  buttons: string[];
  /** Label of a text to type, when one is asked for. */
  input?: string;
}
export interface Answer {
  /** Counted from 1; 0 when the sheet was dismissed. */
  index: number;
  /**
   * Holds what was typed even after a cancel or a dismissal, so look at `index` first.
   */
  text: string;
}

/** Asks on a dark sheet from below, which no page of ours looks like: what is on it comes from the device. */
export function ask({ title, message = '', buttons, input }: Question): Promise<Answer> {
  const text = element('input', { placeholder: input ?? '', ariaLabel: input ?? '', autocomplete: 'off', hidden: !input });
  // Buttons submit by default, and a form with the method "dialog" closes the sheet with the
  // pressed button's value. A dismissed sheet has no such value, and its empty `returnValue`
  // becomes 0.
  const labels = buttons.map((label, index) => element('button', { textContent: label, value: String(index + 1) }));
  const form = element('form', { method: 'dialog' }, text, ...labels);
  const sheet = element(
    'dialog',
    { className: 'device-sheet', ariaLabel: title || message || say('Device') },
    element('small', { textContent: say('Device') }),
    element('h2', { dir: 'auto', textContent: title, hidden: !title }),
    element('p', { dir: 'auto', textContent: message, hidden: !message }),
    form,
  );
  document.body.append(sheet);
  sheet.showModal();
  // Needs the buttons already in the form, as it looks them up at once. It holds back clicks only;
  // Escape still dismisses the sheet.
  waitForReader(form);
  // Closing from here passes no value, so it counts as a dismissal.
  const leaveEntry = wayBack.enter(() => sheet.close());
  return new Promise((resolve) => {
    sheet.addEventListener('close', () => {
      sheet.remove();
      // The caller gets its answer only after `leaveEntry` is through, so what it does next, such
      // as asking again, cannot overlap with that.
      void leaveEntry().then(() => resolve({ index: Number(sheet.returnValue), text: text.value }));
    });
  });
}

export const notice = async (title: string, message: string): Promise<void> => {
  await ask({ title, message, buttons: [say('OK')] });
};

/**
 * The sign now on display, or undefined when there is none.
 */
let busy: HTMLDialogElement | undefined;

/**
 * Calls are not counted: after two of them, a single `hideBusy` ends the sign.
 */
export function showBusy(text: string): void {
  hideBusy();
  const status = element('span', { role: 'status', textContent: text });
  busy = element('dialog', { className: 'device-sheet device-busy' }, element('i'), status);
  // Escape would otherwise close the sign while the work goes on.
  busy.addEventListener('cancel', (event) => event.preventDefault());
  document.body.append(busy);
  busy.showModal();
}

export function hideBusy(): void {
  busy?.close();
  busy?.remove();
  busy = undefined;
}

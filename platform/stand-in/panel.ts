/*
 * Draws a page that stands in for the phone around the app: stored watch messages and mail drafts,
 * the bank's sent messages, and controls that act on the device. The draw function reads the two
 * stores and the sandbox, then renders the whole page into the main element. It runs once at the
 * start, after a device event, and after a choice or a clearing that changes what is shown.
 * Controls don't touch the app directly: they post events to the shared channel, or set a call's
 * mood. The only state kept here is the chosen watch request, so the rest can be read anew each
 * time.
 */
import { html, render, type TemplateResult } from 'lit';
import { inStore, type StoreName } from './database';
import { deviceEvents, type DeviceEvent, type PushMessage } from './events';
import { calls, moodOf, moods, setMood, type Mood } from './moods';
import type { Attachment } from '../plugins';

/** What the watch can ask for, with the arguments that it sends along. */
const watchRequests: Record<string, string[]> = {
  doLogin: [],
  get_account_summary: [],
  get_account_details: ['ACCOUNT_NUMBER', 'UNMASKING_ACCNO'],
  getAlerts: [],
  getPendingTransactions: [],
  getPaymentTemplates: [],
  getTransactionByMsgID: ['msgid'],
  initiateTransaction: ['TEMPLATE_REF_NO', 'PAYMENT_AMOUNT', 'OD_SUBPROD_CODE', 'OD_PRODUCT_CODE', 'OD_FUNCTION_CODE', 'DEBIT_CURRENCY'],
  submit_transaction: [
    'TXN_REF_NUM',
    'PRODUCT',
    'SUB_PRODUCT',
    'ACTION',
    'INPUT_HOST_CODE',
    'INPUT_VER_NO',
    'INPUT_ACTION',
    'OD_REJECT_REASON',
  ],
};

interface WatchMessage {
  queue: string;
  payload: unknown;
  time: number;
}
interface Draft {
  to: string;
  subject: string;
  body: string;
  attachments: Attachment[];
}

/**
 * Must be a key of watchRequests, because ask and watchForm look it up without a check. The
 * options are made from those keys, which keeps this true. It lives outside the form so that a
 * redraw selects the same option again.
 */
let operation = 'doLogin';

const tell = (event: DeviceEvent) => deviceEvents.postMessage(event);

/**
 * Collects just the arguments that the chosen request names. For getTransactionByMsgID with A1
 * typed in, the arguments are { msgid: 'A1' }; for doLogin they are an empty object. An input left
 * empty is sent as an empty string.
 */
function ask(event: SubmitEvent): void {
  // Without this the browser would submit the form itself and load the page again.
  event.preventDefault();
  const fields = new FormData(event.target as HTMLFormElement);
  const sent = watchRequests[operation].map((name) => [name, String(fields.get(name))]);
  tell({ kind: 'watch request', request: { operation, arguments: Object.fromEntries(sent) } });
}

/**
 * The new value is set before the redraw, since watchForm takes its inputs from it. An option
 * without a value attribute gives its text, here the request's name.
 */
function choose(event: Event): void {
  operation = (event.target as HTMLSelectElement).value;
  void draw();
}

/**
 * The input's name has to be the argument's name: ask finds the typed value by it.
 */
const field = (name: string) => html`
  <div class="field"><label for=${name}>${name}</label><input id=${name} name=${name} autocomplete="off" /></div>
`;

const watchForm = () => html`
  <form class="card" @submit=${ask}>
    <h2>Ask from the watch</h2>
    <p class="muted">Needs a page of the app in another tab.</p>
    <div class="field">
      <label for="operation">Request</label>
      <select id="operation" @change=${choose}>
        ${Object.keys(watchRequests).map((name) => html`<option ?selected=${name === operation}>${name}</option>`)}
      </select>
    </div>
    ${watchRequests[operation].map(field)}
    <button class="primary">Send</button>
  </form>
`;

/**
 * Lit inserts the content as text, so markup within a message or draft is shown as characters and
 * not run.
 */
const entry = (title: string, about: string, content: string) => html`
  <details>
    <summary><strong>${title}</strong> <span class="muted">${about}</span></summary>
    <pre>${content}</pre>
  </details>
`;

const list = (title: string, entries: TemplateResult[], store: StoreName) => html`
  <section class="card" aria-label=${title}>
    <h2>${title}</h2>
    ${entries.length ? entries : html`<p class="muted">Nothing yet.</p>`}
    ${entries.length ? html`<button class="quiet" @click=${() => clear(store)}>Clear</button>` : ''}
  </section>
`;

const choice = (call: string) => html`
  <div class="field">
    <label for=${call}>${call}</label>
    <select id=${call} @change=${(event: Event) => setMood(call, (event.target as HTMLSelectElement).value as Mood)}>
      ${moods.map((mood) => html`<option ?selected=${mood === moodOf(call)}>${mood}</option>`)}
    </select>
  </div>
`;

/**
 * Waits until the store is empty before drawing; otherwise the redraw could still read the old
 * entries.
 */
async function clear(store: StoreName): Promise<void> {
  await inStore(store, (entries) => entries.clear());
  await draw();
}

interface SentMessage extends PushMessage {
  to: string;
  text: string;
  on: string;
  channel: string;
}
/** Only our sandbox has this page: the app may be connected to another bank. */
const sentMessages = async (): Promise<SentMessage[]> => {
  // A failed connection becomes undefined and a refusal has no ok, so both end as an empty list
  // and the rest of the panel is still drawn.
  const reply = await fetch('/vyr/sandbox/messages').catch(() => undefined);
  return reply?.ok ? reply.json() : [];
};

/** The open portal shows what it is about. Where none is open, the app starts with it. */
function tap({ eqs_w, rdt_v }: SentMessage): void {
  // The portal has 500 ms to answer with 'push opened', which stops this timer. Otherwise a window
  // opens with both values in its address, escaped by URLSearchParams.
  const start = setTimeout(() => open(`/?${new URLSearchParams({ eqs_w, rdt_v })}`), 500);
  const opened = ({ data }: MessageEvent<DeviceEvent>) => data.kind === 'push opened' && clearTimeout(start);
  // Listening starts before the push is sent, so that a quick answer isn't missed.
  deviceEvents.addEventListener('message', opened, { once: true });
  tell({ kind: 'push', payload: { eqs_w, rdt_v } });
}

const sentEntry = (message: SentMessage) => html`
  <p>
    ${
      message.channel === 'PUSH'
        ? html`<button class="button" @click=${() => tap(message)}>${message.text}</button>`
        : html`${message.text} <span class="muted">(by e-mail)</span>`
    }
  </p>
`;

/** Each user has a phone of their own. */
const sentTo = (name: string, messages: SentMessage[]) => html`
  <details>
    <summary><strong>${name}</strong> <span class="muted">${messages.length}</span></summary>
    ${messages.slice(0, 20).map(sentEntry)}
  </details>
`;

const watchEntry = ({ queue, payload, time }: WatchMessage) =>
  entry(queue, new Date(time).toLocaleTimeString(), JSON.stringify(payload, null, 2));
/**
 * Puts the attachments under the body, each below a line with its name and with an empty line
 * between the parts.
 */
const mailEntry = ({ to, subject, body, attachments }: Draft) =>
  entry(subject, to, [body, ...attachments.map(({ name, text }) => `── ${name} ──\n${text}`)].join('\n\n'));

async function draw(): Promise<void> {
  const messages = await inStore<WatchMessage[]>('watch', (store) => store.getAll());
  const drafts = await inStore<Draft[]>('mail', (store) => store.getAll());
  const sent = await sentMessages();
  // Messages are grouped by receiver, in the order in which each name first appears: for B, A, B
  // there are two groups, B with two messages and then A with one. Lit updates what it rendered
  // before, so repeated calls don't add a second panel.
  render(
    html`
      <section class="card" aria-label="Messages from the bank">
        <h2>Messages from the bank</h2>
        ${
          sent.length
            ? [...new Set(sent.map(({ to }) => to))].map((name) =>
                sentTo(
                  name,
                  sent.filter(({ to }) => to === name),
                ),
              )
            : html`<p class="muted">Nothing yet.</p>`
        }
        <button class="quiet" @click=${() => void draw()}>Look again</button>
      </section>
      ${list('Watch queues', messages.reverse().map(watchEntry), 'watch')} ${watchForm()}
      ${list('Mail drafts', drafts.reverse().map(mailEntry), 'mail')}
      <section class="card">
        <details>
          <summary><strong>What this phone can do</strong></summary>
          <form>${calls.map(choice)}</form>
        </details>
      </section>
      <button class="button" @click=${() => tell({ kind: 'shake' })}>Shake the phone</button>
    `,
    document.querySelector('main')!,
  );
}

// Registered before the first drawing, so an event that arrives while that one still loads leads
// to another.
deviceEvents.addEventListener('message', () => void draw());
await draw();

import { html, render, type TemplateResult } from 'lit';
import { inStore, type StoreName } from './database';
import { deviceEvents, type DeviceEvent } from './events';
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

let operation = 'doLogin';

const tell = (event: DeviceEvent) => deviceEvents.postMessage(event);

function ask(event: SubmitEvent): void {
  event.preventDefault();
  const fields = new FormData(event.target as HTMLFormElement);
  const sent = watchRequests[operation].map((name) => [name, String(fields.get(name))]);
  tell({ kind: 'watch request', request: { operation, arguments: Object.fromEntries(sent) } });
}

function choose(event: Event): void {
  operation = (event.target as HTMLSelectElement).value;
  void draw();
}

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

async function clear(store: StoreName): Promise<void> {
  await inStore(store, (entries) => entries.clear());
  await draw();
}

const watchEntry = ({ queue, payload, time }: WatchMessage) =>
  entry(queue, new Date(time).toLocaleTimeString(), JSON.stringify(payload, null, 2));
const mailEntry = ({ to, subject, body, attachments }: Draft) =>
  entry(subject, to, [body, ...attachments.map(({ name, text }) => `── ${name} ──\n${text}`)].join('\n\n'));

async function draw(): Promise<void> {
  const messages = await inStore<WatchMessage[]>('watch', (store) => store.getAll());
  const drafts = await inStore<Draft[]>('mail', (store) => store.getAll());
  render(
    html`
      ${list('Watch queues', messages.reverse().map(watchEntry), 'watch')} ${watchForm()}
      ${list('Mail drafts', drafts.reverse().map(mailEntry), 'mail')}
      <button class="button" @click=${() => tell({ kind: 'shake' })}>Shake the phone</button>
    `,
    document.querySelector('main')!,
  );
}

deviceEvents.addEventListener('message', () => void draw());
await draw();

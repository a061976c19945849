// The sandbox bank behind the portal's own modules: tests of forms need no page and no server.
import { afterEach, expect, onTestFinished, vi } from 'vitest';
import { binding, useBinding } from '../framework/core/binding';
import { setLogging } from '../framework/core/logger';
import { loadDetailsFromXML } from '../framework/core/hybrid-config';
import { evaluateMetadata } from '../framework/core/metadata-reader';
import { VFR } from '../framework/forms/definitions';
import { screen } from '../framework/forms/test-binding';
import { portal } from '../sandbox/portal';
import { faultsIn } from '../sandbox/portal/audit';
import { openLedger } from '../sandbox/portal/ledger';
import { describesNoForms } from '../sandbox/portal/undescribed';
import { Phone } from '../sandbox/portal/test-client';
import './activity';

// Files are sent with XMLHttpRequest, which tells their progress. Here that goes to the sandbox bank like all other requests.
vi.stubGlobal(
  'XMLHttpRequest',
  class {
    upload = {};
    withCredentials = false;
    responseText = '';
    private url = '';
    onload?: () => void;
    onerror?: () => void;
    open = (_method: string, url: string) => void (this.url = url);
    abort() {}
    send = (body: FormData) =>
      void fetch(this.url, { method: 'POST', body, credentials: this.withCredentials ? 'include' : 'omit' }).then(
        async (reply) => {
          this.responseText = await reply.text();
          this.onload?.();
        },
        () => this.onerror?.(),
      );
  },
);
setLogging(false);

// Stands for the app's settings, which a page reads from a file.
const stored = new Map<string, string>();
vi.stubGlobal('localStorage', {
  getItem: (name: string) => stored.get(name) ?? null,
  setItem: (name: string, value: string) => void stored.set(name, value),
});
vi.stubGlobal(
  'DOMParser',
  class {
    parseFromString = () => ({ getElementsByTagName: () => [{ textContent: 'ControllerServlet' }] });
  },
);
vi.stubGlobal('fetch', async () => new Response());
localStorage.setItem('appUrl', 'https://bank.test/');
await loadDetailsFromXML();

/** How the connection fails: this many answers are lost, or none ever comes. The bank has the requests all the same. */
export const connection = { lostAnswers: 0, isStuck: false };

const phone = binding();
let ledger = openLedger();
afterEach(() => expect(faultsIn(ledger)).toEqual([]));

/** Logs in at a new bank, which only this test uses, with nothing on the screen. */
export async function logIn(user = 'AMIRA'): Promise<Phone> {
  while (screen.container) screen.container.close();
  useBinding(phone);
  screen.dialogs.length = 0;
  Object.assign(connection, { lostAnswers: 0, isStuck: false });
  stored.delete('unanswered');
  ledger = openLedger();
  const bank = portal({ ledger });
  const client = new Phone(bank);
  await client.login(user);
  vi.stubGlobal('fetch', async (url: string, init: RequestInit = {}) => {
    const { pathname, search } = new URL(url);
    // The pages of a phone come from another address than the bank's: a browser sends the login along only when it is told to.
    const cookie = init.credentials === 'include' ? client['cookie'] : '';
    const reply = await bank.request(pathname + search, { ...init, headers: { ...init.headers, cookie } });
    if (connection.lostAnswers && connection.lostAnswers--) throw new Error('The connection is gone.');
    return connection.isStuck ? new Promise(() => {}) : reply;
  });
  evaluateMetadata(await client.post('MetadataServlet', {}));
  return client;
}

/** Until the next login: the user is at a desk, and the bank describes no forms for payments. */
export function withoutForms(): void {
  const answer = globalThis.fetch;
  vi.stubGlobal('fetch', async (url: string, init: RequestInit = {}) => {
    const reply = await answer(url, init);
    return new Response(describesNoForms(Object.fromEntries(new URLSearchParams(String(init.body))), await reply.text()), reply);
  });
  useBinding({ ...phone, code: 'ext' });
}

/** Until the next login: changes the bank's answers to one action. If `change` throws, the answer never comes. */
export function answers(action: string, change: (reply: Record<string, unknown>) => unknown): void {
  const answer = globalThis.fetch;
  vi.stubGlobal('fetch', async (url: string, init: RequestInit = {}) => {
    const reply = await answer(url, init);
    return new URLSearchParams(String(init.body)).get('INPUT_ACTION') === action ? Response.json(await change(await reply.json())) : reply;
  });
}

/** Until the test ends: changes the bank's description of a form, which is text here. */
export async function describes(formId: string, change: (form: string) => string): Promise<void> {
  const usual = await VFR.getFormMetadata(formId);
  VFR.addFormDef(formId, JSON.parse(change(JSON.stringify(usual))));
  onTestFinished(() => VFR.addFormDef(formId, usual));
}

/** A busy machine takes longer to load a form's files than the usual second. */
const patiently = (expectation: () => void): Promise<void> => vi.waitFor(expectation, 10_000);

export const shows = (containerId: string): Promise<void> =>
  patiently(() => {
    expect(screen.container?.itemId).toBe(`wrapper-owner_${containerId}`);
    expect(screen.form.initialized).toBe(true);
  });
export const says = (text: string): Promise<void> => patiently(() => expect(JSON.stringify(screen.dialogs.at(-1) ?? '')).toContain(text));
/** Presses a button twice, because the first answer is lost. That must count once. */
export async function pressTwice(button: string): Promise<void> {
  connection.lostAnswers = 1;
  screen.press(button);
  await says('counts only once');
  screen.answer('noHandler');
  screen.press(button);
}
/** Waits until the form has these values. */
export const holds = (values: Record<string, unknown>): Promise<void> =>
  patiently(() => expect(screen.form.getModelData()).toMatchObject(values));
/** Signs in the summary, and waits until the bank has answered. */
export async function signed(): Promise<void> {
  await shows('PRE_CONFIRM_WIN');
  screen.type({ PARAM2: '123456' });
  screen.press('CONFIRM_PRECONFIRM');
  await shows('CONTAINER_VYR_CONFIRM');
}

// The sandbox bank behind the portal's own modules: tests of forms need no page and no server.
import { afterEach, expect, vi } from 'vitest';
import { binding, useBinding } from '../framework/core/binding';
import { setLogging } from '../framework/core/logger';
import { loadDetailsFromXML } from '../framework/core/hybrid-config';
import { evaluateMetadata } from '../framework/core/metadata-reader';
import { screen } from '../framework/forms/test-binding';
import { portal } from '../sandbox/portal';
import { faultsIn } from '../sandbox/portal/audit';
import { openLedger } from '../sandbox/portal/ledger';
import { describesNoForms } from '../sandbox/portal/undescribed';
import { Phone } from '../sandbox/portal/test-client';
import './activity';

// A page counts what has left; the bank sees the same post.
vi.stubGlobal(
  'XMLHttpRequest',
  class {
    upload = {};
    responseText = '';
    private url = '';
    onload?: () => void;
    onerror?: () => void;
    open = (_method: string, url: string) => void (this.url = url);
    abort() {}
    send = (body: FormData) =>
      void fetch(this.url, { method: 'POST', body }).then(
        async (reply) => {
          this.responseText = await reply.text();
          this.onload?.();
        },
        () => this.onerror?.(),
      );
  },
);
setLogging(false);

// The app's settings, which a page reads from a file beside it.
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

/** The connection breaks before the next answers arrive, or none ever comes; the bank has got the requests. */
export const connection = { lostAnswers: 0, isStuck: false };

const phone = binding();
let ledger = openLedger();
afterEach(() => expect(faultsIn(ledger)).toEqual([]));

/** Logs in at a bank of the test's own, with nothing on the screen. */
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
    const reply = await bank.request(pathname + search, { ...init, headers: { ...init.headers, cookie: client['cookie'] } });
    if (connection.lostAnswers && connection.lostAnswers--) throw new Error('The connection is gone.');
    return connection.isStuck ? new Promise(() => {}) : reply;
  });
  evaluateMetadata(await client.post('MetadataServlet', {}));
  return client;
}

/** At a desk of a bank that describes no forms for its payments, until the next login. */
export function withoutForms(): void {
  const answer = globalThis.fetch;
  vi.stubGlobal('fetch', async (url: string, init: RequestInit = {}) => {
    const reply = await answer(url, init);
    return new Response(describesNoForms(Object.fromEntries(new URLSearchParams(String(init.body))), await reply.text()), reply);
  });
  useBinding({ ...phone, code: 'ext' });
}

/** What the bank answers to one action, in place of its own word; an error is an answer that never comes. Until the next login. */
export function answers(action: string, change: (reply: Record<string, unknown>) => unknown): void {
  const answer = globalThis.fetch;
  vi.stubGlobal('fetch', async (url: string, init: RequestInit = {}) => {
    const reply = await answer(url, init);
    return new URLSearchParams(String(init.body)).get('INPUT_ACTION') === action ? Response.json(await change(await reply.json())) : reply;
  });
}

/** A busy machine takes longer to load a form's files than the usual second. */
const patiently = (expectation: () => void): Promise<void> => vi.waitFor(expectation, 10_000);

export const shows = (containerId: string): Promise<void> =>
  patiently(() => {
    expect(screen.container?.itemId).toBe(`wrapper-owner_${containerId}`);
    expect(screen.form.initialized).toBe(true);
  });
export const says = (text: string): Promise<void> => patiently(() => expect(JSON.stringify(screen.dialogs.at(-1) ?? '')).toContain(text));
/** The first answer gets lost, and the user presses again: that must count once. */
export async function pressTwice(button: string): Promise<void> {
  connection.lostAnswers = 1;
  screen.press(button);
  await says('counts only once');
  screen.answer('noHandler');
  screen.press(button);
}
/** The form's values, once the bank's answers are in. */
export const holds = (values: Record<string, unknown>): Promise<void> =>
  patiently(() => expect(screen.form.getModelData()).toMatchObject(values));
/** Signs what the summary shows, until the bank has taken it. */
export async function signed(): Promise<void> {
  await shows('PRE_CONFIRM_WIN');
  screen.type({ PARAM2: '123456' });
  screen.press('CONFIRM_PRECONFIRM');
  await shows('CONTAINER_VYR_CONFIRM');
}

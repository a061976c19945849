import { VyrCryptProp } from '../framework/core/encryption/settings';
import { getDomainUrl, isPayloadEncrypted, loadDetailsFromXML, pelmorHybridUtil } from '../framework/core/hybrid-config';
import { setLogging } from '../framework/core/logger';
import { systemPreferences } from '../framework/core/preferences';
import { logErrors } from './error-log';
import { latinDigits } from '../platform/numbers';
import { readFeatureSwitches } from './hconfig';
import { applyLanguage, say } from './texts';

export const byId = <Type extends HTMLElement = HTMLElement>(id: string) => document.getElementById(id) as Type;
export const inputOf = (id: string) => byId<HTMLInputElement>(id);
/** What the bank calls a company or a user. An Arabic keyboard writes its digits otherwise, and others add a blank to a word. */
export const typedId = (id: string): string => latinDigits(inputOf(id).value).trim();
export const find = <Type extends HTMLElement = HTMLElement>(selector: string) => document.querySelector<Type>(selector)!;

export function showError(line: HTMLElement, message: string): void {
  line.hidden = false;
  line.textContent = say(message);
}

/** Buttons rest while `work` runs, so that nothing is sent twice. */
export async function whileWaiting(form: HTMLFormElement, work: () => Promise<void>): Promise<void> {
  const buttons = [...form.querySelectorAll('button')].filter((button) => !button.disabled);
  if (!buttons.length) return;
  buttons.forEach((button) => (button.disabled = true));
  try {
    await work();
  } finally {
    buttons.forEach((button) => (button.disabled = false));
  }
}

/** The web view itself never posts a form: until this has run, its button is disabled, or an early press would send what was typed on its own way. */
export function onSubmit(form: HTMLFormElement, work: () => Promise<void>): void {
  form.querySelector<HTMLButtonElement>('.primary')!.disabled = false;
  form.addEventListener('submit', (event) => {
    event.preventDefault();
    void whileWaiting(form, work);
  });
}

/** Account data and passwords stay out of a clipboard that other apps can read. */
export function refuseCopyAndPaste(): void {
  for (const event of ['copy', 'cut', 'paste']) document.addEventListener(event, (copying) => copying.preventDefault());
}

/** A page that the browser kept for the way back would hold what was typed or shown, and buttons that have done their work: it begins anew. */
function neverComeBack(): void {
  addEventListener('pagehide', () => {
    for (const secret of document.querySelectorAll<HTMLInputElement>('[type=password]')) secret.value = '';
  });
  addEventListener('pageshow', ({ persisted }) => persisted && location.reload());
}

/** Every page of the app awaits this before its own script runs. */
export async function startPage(language?: string): Promise<void> {
  logErrors();
  neverComeBack();
  // Whoever plugs a phone in can read its console.
  setLogging(import.meta.env.MODE === 'development');
  const [settings] = await Promise.allSettled([loadDetailsFromXML(), applyLanguage(language)]);
  if (settings.status === 'rejected') {
    document.body.textContent = say('The app cannot start. Please install it again.');
    throw settings.reason;
  }
  readFeatureSwitches();
  localStorage.setItem('appUrl', pelmorHybridUtil.getServerAddress());
  systemPreferences.setSystemPreferences({ HYBRID: 'true' });
  Object.assign(VyrCryptProp, { needEncryption: isPayloadEncrypted(), pubKeyURL: `${getDomainUrl()}GetPublicKey` });
  for (const link of document.querySelectorAll<HTMLAnchorElement>('.call-us'))
    link.href = `tel:${pelmorHybridUtil.getServiceNumber().replaceAll(' ', '')}`;
}

/** The phone app's own settings: `Hybrid.xml`, which lies beside the pages, and the server address in local storage. */

const keys = [
  'server-address',
  'controller-servlet',
  'metadata-servlet',
  'ssl-validation-required',
  'certificate-fingerprint',
  'payload-encryption',
  'support-mail',
  'service-number',
] as const;
type Settings = Record<(typeof keys)[number], string>;

/** An address in its parts. Absent parts are empty, an absent `port` is NaN. */
interface AddressParts {
  href: string;
  protocol: string;
  host: string;
  hostname: string;
  port: number;
  pathname: string;
  search: string;
  hash: string;
}

const address = /^(https?:)\/\/(([^:/?#]*)(?::(\d+))?)(\/?[^?#]*)(\?[^#]*)?(#.*)?$/s;

export function getLocation(href: string): AddressParts | null {
  const match = address.exec(href);
  if (!match) return null;
  const [, protocol, host, hostname, port, pathname, search = '', hash = ''] = match;
  return { href, protocol, host, hostname, port: port ? Number(port) : NaN, pathname, search, hash };
}

/** The server's base address. It ends with "/", so a servlet's name is simply appended. */
export const getDomainUrl = (): string => localStorage.getItem('appUrl') ?? '';

let settings: Settings | undefined;
let file: Document | undefined;

function setting(key: keyof Settings): string {
  if (!settings) throw new Error('The settings are not read yet. Await loadDetailsFromXML() before the page starts.');
  return settings[key];
}

/** Reads `Hybrid.xml` once. Every page awaits it before it starts; from then on the getters answer from memory. */
export async function loadDetailsFromXML(): Promise<void> {
  if (settings) return;
  const reply = await fetch('Hybrid.xml');
  if (!reply.ok) throw new Error(`Hybrid.xml cannot be read: status ${reply.status}.`);
  file = new DOMParser().parseFromString(await reply.text(), 'application/xml');
  const missing = keys.filter((key) => getSwitch(key) === undefined);
  if (missing.length) throw new Error(`Hybrid.xml lacks ${missing.join(', ')}.`);
  settings = Object.fromEntries(keys.map((key) => [key, getSwitch(key)])) as Settings;
}

/** A setting that an installation may leave out. */
export const getSwitch = (key: string): string | undefined => file?.getElementsByTagName(key)[0]?.textContent?.trim();

/** Whether the bank takes every request's parameters encrypted only. */
export const isPayloadEncrypted = (): boolean => setting('payload-encryption') === 'true';

/** Paths under the server's base address. */
export const getControllerServlet = (): string => setting('controller-servlet');
export const getMetaDataServlet = (): string => setting('metadata-servlet');

export class PelmorHybridUtil {
  /** "true" when salt and session key must travel through the client that checks the server's certificate. */
  getHybridAjaxInd = (): string => setting('ssl-validation-required');

  getCertficateFingerprint = (): string[] =>
    setting('certificate-fingerprint')
      .split(',')
      .map((print) => print.trim())
      .filter(Boolean);

  getServerIp = (): string => getLocation(getDomainUrl())?.host ?? '';
  getServerPath = (): string => getLocation(getDomainUrl())?.pathname ?? '';
  getSupportMailId = (): string => setting('support-mail');
  /** The number that "Call Us" dials. */
  getServiceNumber = (): string => setting('service-number');
  /** Where the entry page takes `appUrl` from. */
  getServerAddress = (): string => new URL(setting('server-address'), document.baseURI).href;
}

export const pelmorHybridUtil = new PelmorHybridUtil();

export const getParameterByName = (name: string): string => new URLSearchParams(location.search).get(name) ?? '';

/** Message and action of the alert whose push message opened the app; both empty otherwise. */
export const getActionableAlert = () => ({ eqs_w: getParameterByName('eqs_w'), rdt_v: getParameterByName('rdt_v') });

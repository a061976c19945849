const browsers = {
  edge: /\bEdgA?\//,
  opera: /\bOPR\//,
  firefox: /\b(Firefox|FxiOS)\//,
  chrome: /\b(Chrome|CriOS)\//,
  safari: /\bVersion\/.*Safari\//,
};
const systems = { android: /Android/, ios: /iPhone|iPad|iPod/, windows: /Windows/, mac: /Macintosh/, linux: /Linux/ };

const first = (names: Readonly<Record<string, RegExp>>, agent: string) =>
  Object.keys(names).find((name) => names[name].test(agent)) ?? 'unknown';

/** What the browser says of itself. A web view inside an app names no browser: "unknown". */
export const deviceOf = (agent = navigator.userAgent) => ({ browser: first(browsers, agent), os: first(systems, agent) });

/** Whether the pages run on a phone, or in the phone app's own window. */
export function mobileMode({ browser, os } = deviceOf()): boolean {
  return browser === 'unknown' || os === 'mac' || (browser === 'chrome' && os === 'android');
}

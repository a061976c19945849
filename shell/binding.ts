import type { MenuEntry } from '../framework/binding';
import { tellGap } from '../framework/core/logger';
import { likelyFramework, rememberFramework } from './framework';

/** What a kind of device has beside its binding. */
interface Device {
  /** Called when the page's settings are read, before the portal is drawn. */
  prepare?(): void;
  headerMenus?(): MenuEntry[];
  /** Called when the portal is on the screen. */
  ready?(): void;
}

const bindings = new Map<string, () => Promise<Device>>([
  ['jqm', () => import('./phone')],
  ['ext', () => import('./desktop')],
  ['jqtbs', () => import('./responsive').then(({ device }) => device)],
  ['jqui', () => import('./classic').then(({ device }) => device)],
]);

// Loaded while the bank puts the metadata together.
const likely = likelyFramework();
export const device = bindings.get(likely)?.();

/**
 * False when the bank wants another binding than the one that has been loading. The page then begins anew with that:
 * two in one page would answer each other's events.
 */
export function isBindingRight(code: string): boolean {
  if (!bindings.has(code)) tellGap(`The preference FRAMEWORK is "${code}", none of ${[...bindings.keys()].join(', ')}.`);
  if (code === likely || !bindings.has(code)) return true;
  rememberFramework(code);
  location.reload();
  return false;
}

import { LOGGER } from './logger';
import { isFunction } from './vyr';

// Each listener states what its event brings; the source only passes it on.
// eslint-disable-next-line @typescript-eslint/no-explicit-any
export type Listener = (...args: any[]) => unknown;
interface Registration {
  fn: Listener;
  scope: unknown;
}

/** Named events on an object. A listener's error is logged and ends the raise, so the raiser always goes on. */
export class Observable {
  protected readonly listeners = new Map<string, Registration[]>();

  registerListener(event: string, fn: Listener, scope: unknown = this): void {
    this.listeners.set(event, [...(this.listeners.get(event) ?? []), { fn, scope }]);
  }

  isHeard(event: string): boolean {
    return Boolean(this.listeners.get(event)?.length);
  }

  /** Registers the functions of a configuration's `listeners`; other members are skipped. */
  protected registerListeners(byEvent: object = {}, scope?: unknown): void {
    for (const [event, fn] of Object.entries(byEvent)) if (isFunction(fn)) this.registerListener(event, fn as Listener, scope);
  }

  /** The listeners' answers, in the order in which they were registered. */
  raiseEvent(event: string, ...args: unknown[]): unknown[] {
    const answers: unknown[] = [];
    try {
      this.callListeners(event, args, answers);
    } catch (error) {
      LOGGER.error(error);
    }
    return answers;
  }

  /** With a receiver, only its first listener goes; without an event, every listener of every event. */
  purgeListeners(event?: string, scope?: unknown): void {
    if (!event) return this.listeners.clear();
    const registered = this.listeners.get(event);
    if (!registered) return;
    if (!scope) return void this.listeners.delete(event);
    const first = registered.findIndex((registration) => registration.scope === scope);
    this.listeners.set(
      event,
      registered.filter((_, index) => index !== first),
    );
  }

  protected callListeners(event: string, args: unknown[], answers: unknown[]): void {
    for (const { fn, scope } of this.listeners.get(event) ?? []) answers.push(fn.apply(scope, args));
  }
}

/** The stricter source: errors reach the raiser, and purging an event that nobody listens to empties all. */
export class Event extends Observable {
  override raiseEvent(event: string, ...args: unknown[]): unknown[] {
    const answers: unknown[] = [];
    this.callListeners(event, args, answers);
    return answers;
  }

  override purgeListeners(event?: string, scope?: unknown): void {
    super.purgeListeners(event && this.listeners.has(event) ? event : undefined, scope);
  }
}

import { LOGGER } from './logger';

const prefix = 'ys-';

const stateIn = (storage: () => Storage) => ({
  get<State>(id: string): State | undefined {
    try {
      return JSON.parse(storage().getItem(prefix + id) ?? 'null') ?? undefined;
    } catch {
      return undefined;
    }
  },
  /** A state that finds no room in the browser is dropped: the list works without it. */
  set(id: string, state: object): void {
    try {
      storage().setItem(prefix + id, JSON.stringify(state));
    } catch (error) {
      LOGGER.info('The browser keeps no more', error);
    }
  },
  clear: (id: string): void => storage().removeItem(prefix + id),
  clearAll(): void {
    for (const name of Object.keys(storage())) if (name.startsWith(prefix)) storage().removeItem(name);
  },
});

/**
 * How the user left a grid or a widget, by its state ID; until logout. A cookie would be too small, and would travel with every request.
 */
export const savedState = stateIn(() => localStorage);
/** State of this window alone, which a reload keeps. */
export const windowState = stateIn(() => sessionStorage);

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
  /** What finds no room is forgotten: nobody loses a list because the browser is full. */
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

/** How the user left a grid or a widget, by its state ID; until logout. A cookie would be too small, and would travel with every request. */
export const savedState = stateIn(() => localStorage);
/** What only this window of the browser comes back with when it is loaded anew. */
export const windowState = stateIn(() => sessionStorage);

import { LOGGER } from './logger';

const prefix = 'ys-';

/** How the user left a grid or a widget, by its state ID; until logout. A cookie would be too small, and would travel with every request. */
export const savedState = {
  get<State>(id: string): State | undefined {
    try {
      return JSON.parse(localStorage.getItem(prefix + id) ?? 'null') ?? undefined;
    } catch {
      return undefined;
    }
  },
  /** What finds no room is forgotten: nobody loses a list because the browser is full. */
  set(id: string, state: object): void {
    try {
      localStorage.setItem(prefix + id, JSON.stringify(state));
    } catch (error) {
      LOGGER.info('The browser keeps no more', error);
    }
  },
  clear: (id: string): void => localStorage.removeItem(prefix + id),
  clearAll(): void {
    for (const name of Object.keys(localStorage)) if (name.startsWith(prefix)) localStorage.removeItem(name);
  },
};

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
  set: (id: string, state: object): void => localStorage.setItem(prefix + id, JSON.stringify(state)),
  clear: (id: string): void => localStorage.removeItem(prefix + id),
  clearAll(): void {
    for (const name of Object.keys(localStorage)) if (name.startsWith(prefix)) localStorage.removeItem(name);
  },
};

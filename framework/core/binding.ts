import type { Binding } from '../binding';

let inUse: Binding | undefined;

/** A binding's entry module hands its functions over here; a page imports one binding. */
export function useBinding(binding: Binding): void {
  inUse = binding;
}

export function binding(): Binding {
  if (!inUse) throw new Error('No view binding is in use. Import the entry module of one in the page.');
  return inUse;
}

/** In the phone's pages. All others are for a browser on a computer. */
export const isOnPhone = (): boolean => binding().code === 'jqm';

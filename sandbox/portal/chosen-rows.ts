import type { Fields } from './transactions';

/** The transactions that a request is about. */
export function chosenRows(text = ''): Fields[] {
  try {
    const { SELECTED_RECORDS: chosen } = JSON.parse(text);
    return Array.isArray(chosen) ? chosen.filter((row) => typeof row === 'object' && row !== null) : [];
  } catch {
    return [];
  }
}

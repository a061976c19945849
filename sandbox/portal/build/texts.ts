import type { Pair } from '../words';

/** Texts under the keys by which the app looks for labels. */
export const labels = (texts: Record<string, Pair>): Record<string, Pair> =>
  Object.fromEntries(Object.entries(texts).map(([key, text]) => [`LBL_${key}`, text]));

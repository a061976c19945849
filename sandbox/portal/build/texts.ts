import { inBoth, type Pair, type Words } from '../words';

/** Texts under the keys by which the app looks for labels. */
export const labels = (texts: Record<string, Pair>): Record<string, Pair> =>
  Object.fromEntries(Object.entries(texts).map(([key, text]) => [`LBL_${key}`, text]));

/** The choices of a form, by code, with the names from the bank's data. */
export const choicesOf = (names: Record<string, Words>): Record<string, Pair> =>
  Object.fromEntries(Object.entries(names).map(([code, name]) => [code, inBoth(name)]));

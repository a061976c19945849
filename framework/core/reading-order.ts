import { preferences } from './preferences';

/** Digits in groups, also those of a day such as 01-02-2027. */
const GROUPS = /\+?\d[\d.,:/]*(?:[ \u00a0-][\d•*][\d•*.,:/]*)+/g;

/** Within Arabic text the browser would reverse the order of such groups, and so show another number or day. */
export const keepOrder = (text: string): string => (preferences.isLangDirectionRTL() ? text.replace(GROUPS, '\u200e$&') : text);

/** The same for a text that may be a number alone. That has its direction from its place, and must be copied without a mark. */
export const keepOrderInArabic = (text: string): string => (/\p{Script=Arabic}/u.test(text) ? keepOrder(text) : text);

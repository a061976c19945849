import { LOGGER } from '../core/logger';

/** What the letters of the user's button order stand for. */
export const acceptedChars = { P: 'POSITIVE', N: 'NEGATIVE', T: 'TABSPACE' } as const;
export type ButtonPlace = (typeof acceptedChars)[keyof typeof acceptedChars];

const defaultOrder = 'PN';
const FALLBACK = `Falling back to the default property (${defaultOrder})`;

/** An order that can't be used never stops the form: the log says why the usual one is taken. */
export function getValidatedOrder(text: string): string {
  if (!text.includes('P') || !text.includes('N')) {
    LOGGER.error(`ACTION_BTN_ORDER must contain atleast P and N..${FALLBACK}`);
    return defaultOrder;
  }
  const letters = [...text.slice(0, 3).toUpperCase()];
  const refused = letters.filter((letter, position) => !(letter in acceptedChars) || letters.indexOf(letter) !== position);
  refused.forEach(() => LOGGER.error(`A Configuration error has been caught in ACTION_BTN_ORDER property${FALLBACK}`));
  return refused.length ? defaultOrder : letters.join('');
}

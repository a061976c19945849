import { latinDigits } from '../../platform/numbers';

/** The whole number of a card, however its digits were typed; nothing for any other text. */
export const readCard = (typed: string): string | undefined => /^\d{12,19}$/.exec(latinDigits(typed).replace(/[\s-]/g, ''))?.[0];

/** Hides most of a card's number: users need to recognise the card, not to know its number. Its name comes first, as that of an account. */
export const maskCard = (text: string): string => text.replace(/^(\d{12,19})-(.+)$/, '$2 $1').replace(/\d{8,15}(?=\d{4}(\D|$))/, '•••• ');

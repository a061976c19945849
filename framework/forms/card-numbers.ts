/** Whoever chooses a card, or reads about one, needs to recognise it, not to know its number. */
export const maskCard = (text: string): string => text.replace(/\d{8,15}(?=\d{4}(\D|$))/, '•••• ');

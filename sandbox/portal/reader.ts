import { inGroups } from './money';

/** What the reader has set. */
export type Settings = Readonly<Record<string, string>>;

const day = /^(\d\d)\/(\d\d)\/(\d{4})(?= |$)/;
const orders: Record<string, string> = { 'm/d/Y': '$2/$1/$3', 'Y-m-d': '$3-$2-$1' };

/** To some, 01/06 is another day; to spreadsheets, too. Other texts stay. */
export const dayFor = ({ DATE_FORMAT = '' }: Settings, text: string): string =>
  orders[DATE_FORMAT] ? text.replace(day, orders[DATE_FORMAT]) : text;

const swapped: Record<string, string> = { ',': '.', '.': ',' };

/** To some, 415.000 is a thousand times as much. */
export const amountFor = ({ AMOUNT }: Settings, amount: string): string => {
  const grouped = inGroups(amount.replaceAll(',', ''));
  return AMOUNT === 'EURO' ? grouped.replace(/[,.]/g, (sign) => swapped[sign]) : grouped;
};

/** Sums in a sentence of ours. Behind a colon stands what somebody has typed. */
export const sentenceFor = (settings: Settings, text: string): string =>
  text.replace(/^[^:]*/, (ours) => ours.replace(/\d[\d,]*(\.\d+)?(?= [A-Z]{3}\b)/g, (amount) => amountFor(settings, amount)));

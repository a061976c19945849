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

/** Private characters that no person types. */
const [START, END] = ['\ue000', '\ue001'];
/** The number that begins a text which several people will read: each of them has it in their own way of writing, once the text goes out. */
export const forReaders = (text: unknown): string => String(text).replace(/^-?\d[\d,]*(\.\d+)?/, (number) => START + number + END);
const marked = new RegExp(`${START}([^${END}]*)${END}`, 'g');
export const writtenFor = (settings: Settings, text: string): string =>
  text.replace(marked, (_, number: string) => amountFor(settings, number));

/** Sums in a sentence of ours. Behind a colon stands what somebody has typed. */
export const sentenceFor = (settings: Settings, text: string): string =>
  text.replace(/^[^:]*/, (ours) => ours.replace(/\d[\d,]*(\.\d+)?(?= [A-Z]{3}\b)/g, (amount) => amountFor(settings, amount)));

import { inGroups } from './money';

/** The reader's settings. */
export type Settings = Readonly<Record<string, string>>;

const day = /^(\d\d)\/(\d\d)\/(\d{4})(?= |$)/;
const orders: Record<string, string> = { 'm/d/Y': '$2/$1/$3', 'Y-m-d': '$3-$2-$1' };

/** Writes a day in the reader's order: to some people, and to spreadsheets, 01/06 is another day. Other texts stay as they are. */
export const dayFor = ({ DATE_FORMAT = '' }: Settings, text: string): string =>
  orders[DATE_FORMAT] ? text.replace(day, orders[DATE_FORMAT]) : text;

const swapped: Record<string, string> = { ',': '.', '.': ',' };

/** Writes an amount in the reader's way: to some people, 415.000 is a thousand times as much. */
export const amountFor = ({ AMOUNT }: Settings, amount: string): string => {
  const grouped = inGroups(amount.replaceAll(',', ''));
  return AMOUNT === 'EURO' ? grouped.replace(/[,.]/g, (sign) => swapped[sign]) : grouped;
};

/** Private characters that no person types. */
const [START, END] = ['\ue000', '\ue001'];
/**
 * Marks the number that begins a text for several readers. When the text is sent, each of them gets the number in their own way of writing.
 */
export const forReaders = (text: unknown): string => String(text).replace(/^-?\d[\d,]*(\.\d+)?/, (number) => START + number + END);
const marked = new RegExp(`${START}([^${END}]*)${END}`, 'g');
export const writtenFor = (settings: Settings, text: string): string =>
  text.replace(marked, (_, number: string) => amountFor(settings, number));

/** Writes the amounts in a sentence of the bank in the reader's way. The text behind a colon was typed by a user, and stays as it is. */
export const sentenceFor = (settings: Settings, text: string): string =>
  text.replace(/^[^:]*/, (ours) => ours.replace(/\d[\d,]*(\.\d+)?(?= [A-Z]{3}\b)/g, (amount) => amountFor(settings, amount)));

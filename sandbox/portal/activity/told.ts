// What people read of a transaction of any kind. Lists, details and alerts all take it from here, so that each of them says the same.
import { currencyFrom, inCurrency, type Column, type Item } from '../build';
import type { User } from '../ledger';
import { amountWithCurrency } from '../money';
import { dayFor, sentenceFor, writtenFor } from '../reader';
import { transactionRow, type Fields, type Transaction } from '../transactions';
import { localised, words, type Pair } from '../words';

/** Approvers read here who gets how much, from which account, when and for what. */
export const main: Column[] = [
  ['TXN_TO', ['To', 'إلى']],
  ['TXN_AMOUNT', ['Amount', 'المبلغ'], 'amount', currencyFrom('TXN_CCY')],
];
export const payeesAccount: Column[] = [
  ['TXN_TO_ACC', ['Account', 'الحساب']],
  ['TXN_TO_BANK', ['Bank', 'البنك']],
  ['TXN_PROVIDER', ['Provider', 'المزود']],
  ['TXN_TO_BIC', ['Code of the bank', 'رمز البنك']],
];
export const from: Pair = ['From', 'من'];
export const dayAndPurpose: Column[] = [
  ['TXN_DATE', ['On', 'في'], 'date'],
  ['TXN_PURPOSE', ['Purpose', 'الغرض']],
];
export const about: Column[] = [['TXN_FROM', from], ...dayAndPurpose];
export const arrivingAndMore: Column[] = [
  ['TXN_CREDIT_AMOUNT', ['Arrives', 'المبلغ المودع'], 'amount', currencyFrom('TXN_CREDIT_CCY')],
  ['TXN_MORE', ['Also', 'تفاصيل أخرى']],
];
export const what: Column = ['ACTION_DISPVAL', ['Kind', 'النوع']];
export const maker: Column = ['MAKER_NAME', ['Made by', 'أنشأها']];
export const madeOn: Column = ['OD_MAKER_DATE', ['Made on', 'تاريخ الإنشاء'], 'date'];
export const reference: Column = ['TXN_REF_NUM', ['Reference', 'المرجع']];

const all = [what, ...main, ...payeesAccount, ...arrivingAndMore.slice(0, 1), ...about, ...arrivingAndMore.slice(1), madeOn];

const statics: Record<string, 'STATIC_AMOUNT' | 'STATIC_DATE'> = { amount: 'STATIC_AMOUNT', date: 'STATIC_DATE' };
const currencyOf = ([, , , more]: Column): string => String(more?.LINKED_SOURCE_CCY ?? '');

/** The same facts as form items. The maker isn't among them: every form has the maker's name above it. */
export const toldItems: Item[] = [
  ...all.map((column): Item => {
    const [id, title, type = ''] = column;
    const currency = currencyOf(column);
    const settings = currency ? inCurrency(currency) : {};
    return [statics[type] ?? 'STATIC', id, title, settings] as Item;
  }),
  ...all.flatMap((column): Item[] => (currencyOf(column) ? [['HIDDEN', currencyOf(column)]] : [])),
];

/** The same facts as texts, in the reader's way of writing. */
export function toldLines(
  transaction: Transaction,
  { language, settings }: Pick<User, 'language' | 'settings'>,
): [label: string, text: string][] {
  const row = localised(transactionRow(transaction), language) as Fields;
  const columns: Column[] = [...all, maker, ['STATUS_DESC', ['Status', 'الحالة']], reference];
  return columns.flatMap((column): [string, string][] => {
    const [id, title, type] = column;
    const [text, currency] = [String(row[id] ?? ''), row[currencyOf(column)]];
    if (!text) return [];
    const sum = currency ? sentenceFor(settings, amountWithCurrency(text, String(currency))) : writtenFor(settings, text);
    return [[words(...title).in(language), type === 'date' ? dayFor(settings, text) : sum]];
  });
}

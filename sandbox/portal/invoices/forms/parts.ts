// What the forms of invoices and orders are made of.
import { clear, container, form, goOn, inCurrency, needed, type Button, type Codes, type Item } from '../../build';
import { amountText } from '../../money';
import { lookup } from '../../payments/to-others';
import type { About, Share } from '../../share';
import type { Fields } from '../../transactions';
import type { Pair } from '../../words';
import type { Order } from '../book';

/**
 * Lookups from these forms run under one fixed set of codes, the same that the read-only pages
 * use, whatever the codes of the page they stand on.
 */
export const from = (widget: string, column: string) => lookup(widget, column, ['EIPPRP', 'EIPINQ', 'PAYINV', 'INV_VIEW']);
/**
 * For pages that can't be saved as drafts.
 */
export const submit = { SUBMIT: goOn, CLEAR: clear };

/**
 * Here container is the id of the container, not the function of that name, so page() renames it.
 */
interface Page {
  id: string;
  container: string;
  codes: Codes;
  title: Pair;
  items: Item[];
  about?: About;
  buttons?: Record<string, Button>;
}
/**
 * The container refers to the form by its id. Without buttons there is nothing to abandon, so the
 * exit is CLOSE; with at least one it is CANCEL.
 */
export const page = ({ id, container: containerId, codes, title, items, about, buttons = {} }: Page): Share[] => [
  form({ id, title, items, about }),
  container({ id: containerId, form: id, codes, buttons, exit: Object.keys(buttons).length ? 'CANCEL' : 'CLOSE' }),
];

/**
 * An empty list says that no field holds a paying account.
 */
export const noAccount: About = { from: [] };
/** The values before a change, under the names that the form has for them. */
export const inFields = ({ number, due, amount, currency }: Order, numberField: string, dueField: string, amountField: string): Fields => ({
  [numberField]: number,
  [dueField]: due,
  [amountField]: amountText(amount, currency),
});
/**
 * Taken apart by position, so swapping the two lines would swap the labels everywhere.
 */
export const [buyer, supplier]: Pair[] = [
  ['Buyer', 'المشتري'],
  ['Supplier', 'المورد'],
];
/** Fields that hold a day. The others with such names are texts that the portal writes itself. */
const isDay = (id: string): boolean => /DATE$|^EARLY_UNTIL$|^LATE_AFTER$/.test(id) && !/^PAY_DATE$|_REJ_DATE$/.test(id);
/**
 * A currency outranks the test for days: with one, the item is a STATIC_AMOUNT whatever its id.
 * Otherwise INVOICE_DATE gives STATIC_DATE and PAY_DATE gives STATIC.
 */
export const statics = (...fields: [id: string, english: string, arabic: string, currency?: string][]): Item[] =>
  fields.map(([id, english, arabic, currency]): Item =>
    currency
      ? ['STATIC_AMOUNT', id, [english, arabic], inCurrency(currency)]
      : [isDay(id) ? 'STATIC_DATE' : 'STATIC', id, [english, arabic]],
  );

// ---- what is added to a list of items

const fromCatalogue = from('WGT_CATALOGUE', 'ITEM_CODE');
/**
 * The roles in f are mapped to the field ids of the form. With isTyped the description, price and
 * unit can be entered and the catalogue code is optional; without it they are static and the code
 * is required. Further items stand just above the total.
 */
export const item = (
  id: string,
  containerId: string,
  f: Record<'code' | 'name' | 'price' | 'currency' | 'quantity' | 'unit' | 'total', string>,
  more: Item[] = [],
  isTyped = false,
): Share[] =>
  page({
    id,
    container: containerId,
    codes: ['RCANDPY', 'PYINPO', 'ITEMS', 'RP_ITEM'],
    title: ['Item', 'الصنف'],
    buttons: { ADD: { label: ['Add', 'إضافة'] }, CLEAR: clear },
    items: [
      // For items that aren't in the catalogue, users type a code of their own.
      ['EDITABLE_LOOKUP', f.code, ['Item', 'الصنف'], isTyped ? fromCatalogue : needed(fromCatalogue)],
      ...(isTyped ? [['TEXT', 'ITEM_CODE_TXT', ['Or the code of another', 'أو رمز صنف آخر'], { maxLength: 20 }] as Item] : []),
      isTyped ? ['TEXT', f.name, ['Description', 'الوصف'], needed({ maxLength: 60 })] : ['STATIC', f.name, ['Description', 'الوصف']],
      isTyped
        ? ['AMOUNT', f.price, ['Price', 'السعر'], needed({ ...inCurrency(f.currency), integrallength: 9 })]
        : ['STATIC_AMOUNT', f.price, ['Price', 'السعر'], inCurrency(f.currency)],
      isTyped ? ['TEXT', f.unit, ['Unit', 'الوحدة'], { maxLength: 10 }] : ['STATIC', f.unit, ['Unit', 'الوحدة']],
      ['TEXT', f.quantity, ['Quantity', 'الكمية'], { maxLength: 18 }],
      ...more,
      ['STATIC_AMOUNT', f.total, ['Amount', 'المبلغ'], inCurrency(f.currency)],
    ],
  });
/**
 * Arguments go by position, quantity before unit. The compiler doesn't check their number, so one
 * left out becomes undefined.
 */
export const names = (...[code, name, price, currency, quantity, unit, total]: string[]) => ({
  code,
  name,
  price,
  currency,
  quantity,
  unit,
  total,
});
/**
 * Used by the dialogs for a changed invoice and for a new order.
 */
export const usual = names('ITEM_CODE', 'ITEM_DESCRIPTION', 'UNIT_PRICE', 'CURRENCY_ITEM', 'QUANTITY', 'UOM', 'TOTAL_AMOUNT');

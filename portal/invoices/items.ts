// The items of an invoice or an order: a table in the form, and the small form that adds to it.
import { binding } from '../../framework/core/binding';
import { isObject } from '../../framework/core/vyr';
import { formatNumber, readAmount } from '../../framework/forms/formats';
import { formatAmt } from '../payments/core/amounts/texts';
import { text, told } from '../shell/ask';
import { get, isViewMode, isZero } from '../shell/fields';
import { change, defineForm, isComplete, join, lookup, type Row, type Rule, type Rules, type Step } from '../shell/form';
import { openForm } from '../shell/open';
import { drawButtons, drawRows, type DrawnRows, type RowColumn } from '../shell/rows';
import { isPreconfirm } from '../shell/saved';
import { clear, close } from '../shell/steps';
import { agreedTo, refuse, say } from './say';
import { inCurrency, isMore, less, over, percent, plus, rounded, times, type Exact } from './sums';
import { whileSo } from '../shell/shown';
import type { FormManager } from '../../framework/forms/manager';

const facts = ['code', 'name', 'price', 'currency', 'quantity', 'unit', 'total', 'orderCurrency', 'least', 'most'] as const;
/** The fields in which a row or a form holds the facts about an item. */
export type Names = Record<(typeof facts)[number], string>;
export const named = (...ids: string[]): Names => Object.fromEntries(facts.map((fact, index) => [fact, ids[index]])) as Names;
export const usual = named(
  'ITEM_CODE',
  'ITEM_DESCRIPTION',
  'UNIT_PRICE',
  'CURRENCY_ITEM',
  'QUANTITY',
  'UOM',
  'TOTAL_AMOUNT',
  'CURRENCY_PO',
  'MIN_QTY',
  'MAX_QTY',
);

/** What is wrong with a typed quantity, if anything. */
function quantityProblem(
  typed: string,
  { least, most }: { least?: string; most?: string },
  { mostDigits, isInvoice }: ItemTable,
): string | undefined {
  if (!typed) return `${say('LBL_PLS_ENTER')} ${say('LBL_QUANTITY')}`;
  const quantity = readAmount(typed) ?? '';
  if (!/^\d+$/.test(quantity)) return say('LBL_INVALID_DATA');
  if (isZero(quantity)) return say('LBL_QTY_WARN');
  if (quantity.length > mostDigits) return say(isInvoice ? 'LBL_LARGE_QTY_PO' : 'LBL_LARGE_QTY');
  const isOutside = (least && isMore(least, quantity)) || (most && isMore(quantity, most));
  return isOutside
    ? `${say('LBL_PERM_RANGE')} ${least || 1} ${say('LBL_TO')} ${most || '9'.repeat(mostDigits)}${say('LBL_ENTER_RANGE')}`
    : undefined;
}

export interface ItemTable {
  /** The field that holds the rows. */
  field: string;
  /** The fields that may show the table, beside the one that holds its rows: each of the bank's forms has one of them. */
  places: readonly string[];
  names: Names;
  mostDigits: number;
  currency(fm: FormManager): string;
  /** Invoices have a discount and a tax for each line; orders don't. */
  isInvoice?: true;
  changed(fm: FormManager): void;
}

/** The quantity for which a line's discount and tax were given: for another quantity they change in proportion. */
const given = new WeakMap<Row, { quantity: string; discount: Exact | string; tax: string }>();
const noteGiven = (row: Row, discount: Exact | string) => given.set(row, { quantity: row.QUANTITY, discount, tax: row.TAX_AMT }).get(row)!;

const gross = ({ QUANTITY, UNIT_PRICE }: Row) => times(QUANTITY, UNIT_PRICE);
const atRate = (row: Row, rate: string): Exact => times(gross(row), percent(rate));
/**
 * The bank gives a discount as a rate and as an amount. If they agree, the
 * rate counts, for it is exact; the amount may have been rounded to nothing.
 */
function knownDiscount(row: Row, currency: string): Exact | string {
  const exactly = atRate(row, String(row.DISC_PERC ?? ''));
  return inCurrency(exactly, currency) === inCurrency(row.DISC_AMTT, currency) ? exactly : row.DISC_AMTT;
}
/** The price of an invoice's line, with its discount and without its tax. */
export const lineOf = (row: Row, currency: string): string => inCurrency(less(gross(row), row.DISC_AMTT), currency);

interface Drawn {
  chosen: Set<Row>;
  /** Where the table is drawn, once it shows. */
  place?: HTMLElement;
  buttons?: DrawnRows;
}
const drawn = new WeakMap<FormManager, Map<string, Drawn>>();
function placeOf(fm: FormManager, field: string): Drawn {
  if (!drawn.has(fm)) drawn.set(fm, new Map());
  const places = drawn.get(fm)!;
  if (!places.has(field)) places.set(field, { chosen: new Set() });
  return places.get(field)!;
}

/** Forms with a value that the user has just been told about: their buttons wait until that is read. */
const warned = new WeakSet<FormManager>();
const warn = (fm: FormManager, message: string): void => {
  warned.add(fm);
  void told({ dialogType: 'ERROR', title: text('LBL_ERROR_TITLE'), message }).then(() => warned.delete(fm));
};
export const isSettled: Step = (fm) => !warned.has(fm);

export const isRead = (fm: FormManager): boolean => isViewMode(fm) || isPreconfirm(fm);
export function rowsIn(fm: FormManager, field: string): Row[] {
  const rows = fm.model.getValue<unknown>(field);
  // A single row may come without a list around it. It is sent in one, as the others are.
  if (isObject(rows)) return (fm.model.md[field] = [rows]);
  return Array.isArray(rows) ? (rows as Row[]) : [];
}

export function setRows(fm: FormManager, table: ItemTable, rows: readonly Row[]): void {
  fm.model.md[table.field] = [...rows];
  draw(fm, table);
  table.changed(fm);
}

/** A number with all its places: a price may have more than its currency. */
const asWritten = (number: unknown): string => formatNumber(String(number || 0));

type Edit = Pick<RowColumn, 'edit'>;

/** Which cells can be typed in, and what follows from it in the row. */
function editsOf(fm: FormManager, table: ItemTable, currency: string): Record<'quantity' | 'rate' | 'discount', Edit> {
  const { names, isInvoice } = table;
  /** A wrong value doesn't get into the row: the user is told why, and the cell shows the old value again. */
  const edit = (take: (row: Row, plain: string) => string | void): Edit =>
    isRead(fm)
      ? {}
      : {
          edit(row, typed) {
            const problem = take(row, typed.trim());
            if (problem) warn(fm, problem);
            else table.changed(fm);
          },
        };
  const quantity = edit((row, typed) => {
    const problem = typed ? quantityProblem(typed, { least: row[names.least], most: row[names.most] }, table) : undefined;
    if (problem || !typed) return problem;
    const before = isInvoice && (given.get(row) ?? noteGiven(row, knownDiscount(row, currency)));
    row[names.quantity] = readAmount(typed)!;
    if (before) {
      const share = over(row[names.quantity], before.quantity);
      Object.assign(row, {
        DISC_AMTT: inCurrency(times(before.discount, share), currency),
        TAX_AMT: inCurrency(times(before.tax, share), currency),
      });
    }
    row[names.total] = inCurrency(times(row[names.quantity], row[names.price]), currency);
  });
  const rate = edit((row, typed) => {
    const plain = readAmount(typed || '0');
    if (plain === undefined) return say('LBL_INVALID_DATA');
    if (isMore(plain, '100')) return say('LBL_DISC_PERC_LARGE');
    Object.assign(row, { DISC_PERC: rounded(plain, 2), DISC_AMTT: inCurrency(atRate(row, plain), currency) });
    noteGiven(row, atRate(row, plain));
  });
  const discount = edit((row, typed) => {
    const plain = readAmount(typed || '0');
    if (plain === undefined) return say('LBL_INVALID_DATA');
    if (isMore(plain, gross(row))) return say('LBL_DISC_AMT_LARGE');
    Object.assign(row, { DISC_AMTT: inCurrency(plain, currency), DISC_PERC: rounded(over(times(plain, '100'), gross(row)), 2) });
    noteGiven(row, row.DISC_AMTT);
  });
  return { quantity, rate, discount };
}

function columnsOf(fm: FormManager, table: ItemTable): RowColumn[] {
  const { names, isInvoice } = table;
  const currency = table.currency(fm);
  const amount = (value: unknown) => formatAmt(String(value || 0), currency);
  const { quantity, rate, discount } = editsOf(fm, table, currency);
  return [
    {
      id: names.name,
      label: say('LBL_ITEM'),
      text: (row) => [row[names.name] || row[names.code], row.PO_NUMBER].filter(Boolean).join(' · '),
    },
    { id: names.quantity, label: say('LBL_QUANTITY'), isNumeric: true, ...quantity },
    { id: names.price, label: say('LBL_PRICE'), isNumeric: true, text: (row) => asWritten(row[names.price]) },
    ...(isInvoice
      ? [
          { id: 'DISC_PERC', label: say('LBL_DISC_PERC'), isNumeric: true, text: (row: Row) => asWritten(row.DISC_PERC), ...rate },
          { id: 'DISC_AMTT', label: say('LBL_DISC_AMT'), isNumeric: true, text: (row: Row) => amount(row.DISC_AMTT), ...discount },
          { id: 'TAX_AMT', label: say('LBL_TAX'), isNumeric: true, text: (row: Row) => amount(row.TAX_AMT) },
        ]
      : []),
    {
      id: names.total,
      label: say('LBL_LINE_TOTAL'),
      isNumeric: true,
      text: (row) => amount(isInvoice ? rounded(plus(lineOf(row, currency), row.TAX_AMT), 3) : row[names.total]),
    },
  ];
}

function draw(fm: FormManager, table: ItemTable): void {
  const { place, buttons, chosen } = placeOf(fm, table.field);
  const rows = rowsIn(fm, table.field);
  for (const row of chosen) if (!rows.includes(row)) chosen.delete(row);
  place?.replaceChildren(
    drawRows({ columns: columnsOf(fm, table), rows, none: say('LBL_NO_ITEMS'), ...(!isRead(fm) && { ticks: { chosen } }) }).element,
  );
  buttons?.redraw();
}
function show(fm: FormManager, table: ItemTable, { add, remove, finish }: ItemButtons): HTMLElement {
  const shownAs = placeOf(fm, table.field);
  const button = (id: string, label: string, isShown = () => true) => ({
    label: say(label),
    press: () => void fm.handlerEvent('vyrclick', id),
    isShown: () => !isRead(fm) && isShown(),
  });
  shownAs.place = document.createElement('div');
  shownAs.buttons = drawButtons([
    ...(add ? [button(add[0], 'LBL_ADD_ITEM')] : []),
    button(remove, 'LBL_DELETE_CHOSEN', () => rowsIn(fm, table.field).length > 0),
    ...(finish ? [button(finish[0], 'LBL_LIST_COMPLETE')] : []),
  ]);
  draw(fm, table);
  const whole = document.createElement('div');
  whole.replaceChildren(shownAs.place, shownAs.buttons.element);
  return whole;
}

/** Removes the chosen items, if the user agrees. */
const removeChosen =
  (table: ItemTable): Rule =>
  async (fm) => {
    const { chosen } = placeOf(fm, table.field);
    if (!chosen.size) return void refuse(say('LBL_SELECT_VAL'));
    if (await agreedTo('LBL_DEL_CNF_MSG'))
      setRows(
        fm,
        table,
        rowsIn(fm, table.field).filter((row) => !chosen.has(row)),
      );
  };

/** The table's buttons, each with what a press does. */
interface ItemButtons {
  add?: [button: string, open: Rule];
  remove: string;
  finish?: [button: string, end: Rule];
}
/** The rules of the form that the table stands in. */
export const itemRules = (table: ItemTable, buttons: ItemButtons): Rules => ({
  vyrexternalplugin: Object.fromEntries([table.field, ...table.places].map((field) => [field, (fm) => show(fm, table, buttons)])),
  vyrclick: {
    ...Object.fromEntries([buttons.add, buttons.finish].filter((each) => each !== undefined)),
    [buttons.remove]: removeChosen(table),
  },
  // The rows of a saved transaction come only when the form is ready.
  vyrafterinitialized: { form: (fm) => draw(fm, table) },
});

// ---- the form that adds an item

interface ItemForm {
  form: string;
  container: string;
  table: ItemTable;
  /** The names of this form's fields, where they differ from those of the rows. */
  names?: Names;
  /** What the catalogue's items are looked up by. */
  params(fm: FormManager): Row;
  /** Further fields that hold the least and the most that may be ordered. */
  range?: readonly string[];
  /** Further values of a new row. */
  more?(fm: FormManager): Row;
  /** The user may type an item that the catalogue lacks, with its price. */
  isPriceTyped?: true;
}

export const openItemForm = ({ form, container }: Pick<ItemForm, 'form' | 'container'>, fm: FormManager, set: Row): Promise<void> =>
  openForm({ form, container, mode: 'edit', exit: 'CANCEL', set, prepare: (window) => void (window.parentFm = fm) });

export function defineItemForm({
  form: formId,
  container,
  table,
  names = table.names,
  params,
  range = [],
  more,
  isPriceTyped,
}: ItemForm): void {
  const { code, name, price, currency, quantity, unit, total, least, most } = names;
  const [atLeast = least, atMost = most] = range;
  /** In plain digits: people may type those of their own language. */
  const quantityOf = (fm: FormManager): string => readAmount(get(fm, quantity)) ?? '';
  const sum = (fm: FormManager): void =>
    change(fm, { set: { [total]: quantityOf(fm) && inCurrency(times(quantityOf(fm), get(fm, price)), get(fm, currency)) } });
  const problem = (fm: FormManager): string | undefined =>
    quantityProblem(get(fm, quantity), { least: get(fm, least), most: get(fm, most) }, table);
  const checkQuantity = (fm: FormManager, typed = ''): void => {
    const message = typed ? problem(fm) : undefined;
    if (message) return change(fm, { mark: { [quantity]: message }, empty: [total] });
    change(fm, { unmark: [quantity] });
    sum(fm);
  };
  const checkPrice: Rule = (fm, typed = '') => {
    change(fm, isZero(typed) ? { mark: { [price]: say('LBL_UNIT_PRICE_NOT_ZERO') } } : { unmark: [price] });
    sum(fm);
  };
  const add: Step = async (fm) => {
    const itemCode = get(fm, code) || get(fm, 'ITEM_CODE_TXT');
    if (!itemCode) return (change(fm, { mark: { [code]: say('LBL_NO_DATA') }, focus: code }), false);
    const message = problem(fm);
    if (message) return (change(fm, { mark: { [quantity]: message }, focus: quantity }), false);
    if (!(await isComplete(fm))) return false;
    change(fm, { set: { [quantity]: quantityOf(fm) } });
    sum(fm);
    const row = Object.fromEntries(facts.map((fact) => [table.names[fact], get(fm, names[fact])]));
    const parent = fm.parentFm as FormManager;
    setRows(parent, table, [...rowsIn(parent, table.field), { ...row, [table.names.code]: itemCode, ...more?.(fm) }]);
    // Said in a notice, because this window covers the list of items.
    binding().showNotice?.({ messages: say('LBL_ITEM_ADDED') });
  };
  const isTyped = (fm: FormManager): boolean => !get(fm, code);
  defineForm({
    formId,
    numbers: [price],
    // What the catalogue says of an item can't be changed.
    enabled: isPriceTyped && whileSo(isTyped, 'ITEM_CODE_TXT', name, price, unit),
    on: join(
      // The tax was that of the item before.
      {
        vyrafterselect: {
          [code]: (fm, { ITEM_DESCRIPTION }: Row) =>
            get(fm, name) && get(fm, name) !== ITEM_DESCRIPTION ? change(fm, { empty: ['TAX_AMT'] }) : undefined,
        },
      },
      lookup(code, {
        params,
        clear: { empty: [code, name, price, unit, total, least, most, ...range, 'TAX_AMT'] },
        // The currencies aren't filled: the catalogue was asked for items in them, and they stay when the item goes.
        fill: {
          [code]: 'ITEM_CODE',
          [name]: 'ITEM_DESCRIPTION',
          [price]: 'UNIT_PRICE',
          [unit]: 'UOM',
          [least]: 'MIN_QTY',
          [most]: 'MAX_QTY',
          [atLeast]: 'MIN_QTY',
          [atMost]: 'MAX_QTY',
          ITEM_CATEGORY: 'ITEM_CATEGORY',
        },
      }),
      {
        vyrafterselect: { [code]: [{ empty: ['ITEM_CODE_TXT'] }, (fm) => checkQuantity(fm, get(fm, quantity))] },
        vyrchange: { [quantity]: checkQuantity, ITEM_CODE_TXT: { unmark: [code] }, ...(isPriceTyped && { [price]: checkPrice }) },
      },
    ),
    buttons: { [container]: { ADD: [add, close], CLEAR: [clear()] } },
  });
}

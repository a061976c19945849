// An invoice: its items, and what they come to. Every change works out all sums anew.
import { frameworkText } from '../../framework/core/bundles';
import { entriesOf } from '../../framework/core/lists';
import { isEmpty } from '../../framework/core/vyr';
import { convertStringToDateObjectWithoutTime } from '../../framework/forms/formats';
import { answerTo, isAnswered } from '../shell/answers';
import { ask, type Codes } from '../shell/ask';
import { get, isOn, isTicked } from '../shell/fields';
import { change, defineForm, isComplete, join, lookup, type Patch, type Row, type Rule, type Rules, type Step } from '../shell/form';
import { item } from '../shell/items';
import { openForm } from '../shell/open';
import { drawRows, type DrawnRows } from '../shell/rows';
import { opened, savedTransaction } from '../shell/saved';
import { clear, close, send } from '../shell/steps';
import { usualWindow } from '../shell/window';
import type { MenuEntry } from '../../framework/binding';
import type { TransactionForm } from '../shell/transactions';
import { formatAmt } from '../payments/core/amounts/texts';
import { amendedInvoice, invoiceToPay, newInvoice } from '.';
import { defineItemForm, isRead, isSettled, itemRules, lineOf, openItemForm, rowsIn, setRows, usual, type ItemTable } from './items';
import { hasOwn, leave, numbered } from './form-rules';
import { papersToRead } from './papers';
import { programmeRules } from './programmes';
import { agreedTo, refuse, say } from './say';
import { inCurrency, isMore, less, over, percent, plus, rounded, times } from './sums';
import { whileSo, type States } from '../shell/shown';
import type { FormManager } from '../../framework/forms/manager';

const currencyOf = (fm: FormManager): string => get(fm, 'INV_CURR') || get(fm, 'INV_CCY');

// ---- sums

const isByRate = (fm: FormManager): boolean => get(fm, 'DISCOUNT_MODE_RADIO') === 'DISC_PER';
const isByAmount = (fm: FormManager): boolean => get(fm, 'DISCOUNT_MODE_RADIO') === 'DISC_AMT';
const isLarge = (amount: string): boolean => amount.split('.')[0].length > 20;

/** Marks the values that don't fit the others, and takes the marks off those that do. */
const judge = (problems: Record<string, string | false | undefined>): Patch => ({
  mark: Object.fromEntries(Object.entries(problems).flatMap(([field, key]) => (key ? [[field, say(key)]] : []))),
  unmark: Object.keys(problems).filter((field) => !problems[field]),
});

function total(fm: FormManager): void {
  if (isRead(fm)) return;
  const currency = currencyOf(fm);
  const money = (value: Parameters<typeof inCurrency>[0]): string => inCurrency(value, currency);
  const rows = [...rowsIn(fm, orderedItems.field), ...rowsIn(fm, typedItems.field)];
  const gross = money(plus(...rows.map((row) => lineOf(row, currency))));
  const rate = get(fm, 'DISC_RATE');
  const byRate = money(times(gross, percent(rate)));
  const discount = isByRate(fm) ? byRate : isByAmount(fm) ? get(fm, 'DISC_AMOUNT') : '0';
  const tax = isOn(fm, 'TAX_TYPED') ? get(fm, 'TAX_AMOUNT') : money(plus(...rows.map(({ TAX_AMT }) => String(TAX_AMT ?? ''))));
  const amount = money(plus(less(gross, discount, ...rowsIn(fm, 'GRID_ADJ_AMT').map(({ ADJ_AMT }) => String(ADJ_AMT))), tax));
  // A tax that can't be read stays in its field to be corrected. With the items' tax in its place, the mistake would go out unnoticed.
  const isTaxMisread = fm.findField('TAX_AMOUNT')?.isMisread;
  const [earlyRate, earlyAmount] = [get(fm, 'EARLY_PYMNT_DISC_RATE'), get(fm, 'EARLY_PYMNT_DISC_AMT')];
  const isEarlyByAmount = isOn(fm, 'EARLY_BY_AMOUNT');
  const early = !isOn(fm, 'EARLY_PYMNT_FLAG')
    ? {}
    : isEarlyByAmount
      ? { EARLY_PYMNT_DISC_RATE: earlyAmount && rounded(over(times(earlyAmount, '100'), amount), 2) }
      : { EARLY_PYMNT_DISC_AMT: earlyRate && money(times(amount, percent(earlyRate))) };
  change(fm, {
    set: {
      GROSS_INVOICE_AMOUNT: gross,
      ...(!isTaxMisread && { TAX_AMOUNT: tax }),
      INVOICE_AMOUNT: amount,
      INPUT_DEBIT_AMOUNT: amount,
      INPUT_DEBIT_CURRENCY: currency,
      DISC_AMT: isByRate(fm) ? byRate : '',
      ...Object.fromEntries(
        ['GROSS_INVOICE_CCY', 'INVOICE_CCY', 'TAX_CCY', 'DISC_AMOUNT_CCY', 'EARLY_PYMNT_DISC_CCY', 'LATE_PYMNT_PENALTY_CCY'].map(
          (field) => [field, currency],
        ),
      ),
      ...early,
    },
    ...judge({
      DISC_RATE: isByRate(fm) && isMore(rate, '100') && 'LBL_LARGE_DATA',
      DISC_AMOUNT: isByAmount(fm) && isMore(discount, gross) && 'DEBIT_DISCAMT_LARGE',
      ...(!isTaxMisread && { TAX_AMOUNT: isLarge(amount) && 'LBL_INVAMT_LARGE' }),
      EARLY_PYMNT_DISC_RATE: !isEarlyByAmount && earlyRate && !isMore('100', earlyRate) && 'LBL_EARL_PAYMNT_DIS_PERC',
      EARLY_PYMNT_DISC_AMT: isEarlyByAmount && isMore(earlyAmount, amount) && 'LBL_EARLY_DISC_AMT_LARGE',
      LATE_PYMNT_PENALTY_RATE:
        get(fm, 'LATE_PYMNT_PENALTY_RATE') && !isMore('100', get(fm, 'LATE_PYMNT_PENALTY_RATE')) && 'LBL_LAT_PAYMNT_PEN_PERC',
      LATE_PYMNT_PENALTY_AMT: isMore(get(fm, 'LATE_PYMNT_PENALTY_AMT'), amount) && 'LBL_LATE_PAYMNT_AMMOUNT',
    }),
  });
}

// ---- items: from orders, or typed, never both

const table = (field: string, panel: string): ItemTable => ({
  field,
  places: [panel],
  names: usual,
  mostDigits: 5,
  isInvoice: true,
  currency: currencyOf,
  changed: takeItems,
});
export const typedItems = table('GRID_AWPO', 'INV_PANEL_WPO_AI');
const orderedItems = table('GRID_AFPO', 'INV_PANEL_FPO_AI');
/** Whether the items come from orders. The field for orders can't tell: somebody may just be typing there. */
const isOrdered = (fm: FormManager): boolean => rowsIn(fm, orderedItems.field).length > 0;
const orderFields = ['PO_NUMBER', 'PO_NO_LIST', 'PO_DATE', 'PO_AMOUNT', 'PO_CCY', 'PO_BUYER_ID'];
/** Of several orders, the invoice names only those that still have items in it. */
function nameOrders(fm: FormManager): void {
  const before = get(fm, 'PO_NO_LIST').split(/, */);
  const rows = rowsIn(fm, orderedItems.field);
  const left = before.filter((number) => rows.some(({ PO_NUMBER }) => PO_NUMBER === number));
  if (!left.length || left.length === before.length) return;
  const PO_DATE = rows.find(({ PO_NUMBER }) => PO_NUMBER === left[0])!.PO_DATE;
  change(fm, { set: { PO_NO_LIST: left.join(','), PO_NUMBER: orderText(left), ...(left[0] !== before[0] && { PO_DATE, PO_AMOUNT: '' }) } });
}
function takeItems(fm: FormManager): void {
  if (isOrdered(fm)) nameOrders(fm);
  else if (get(fm, 'PO_NUMBER')) change(fm, { empty: orderFields });
  total(fm);
}

/** Each press of "Add" wants a programme and a currency: without them nothing has a price. */
const addItem: Rule = (fm) => {
  if (!currencyOf(fm) || !get(fm, 'BUYER_ID')) return refuse(say('LBL_SELECT_PROGRAM'));
  return openItemForm({ form: 'FORM_RECPAY_AMD_INV_ADD_ITEM', container: 'CON_RECPAY_AMD_INV_ADDITEM' }, fm, {
    RELATIONSHIP_ID: get(fm, 'RELATIONSHIP_ID'),
    INV_CURR: currencyOf(fm),
    CURRENCY_ITEM: currencyOf(fm),
    CURRENCY_PO: currencyOf(fm),
    BUYER_ID: get(fm, 'BUYER_INTERNAL_CIF') || get(fm, 'BUYER_ID'),
    SUPPLIER_ID: get(fm, 'SUPPLIER_INTERNAL_CIF'),
    SUPPLIER_CIF: get(fm, 'SUPPLIER_CIF'),
    ENTITY_CODE: get(fm, 'ENTITY_ID'),
    INPUT_SUB_PRODUCT: 'PYINPO',
    SELLER_INT_CIF: get(fm, 'INPUT_CVA'),
  });
};
defineItemForm({
  form: 'FORM_RECPAY_AMD_INV_ADD_ITEM',
  container: 'CON_RECPAY_AMD_INV_ADDITEM',
  table: typedItems,
  params: ({ model: { md } }) => ({
    RELATIONSHIP_ID: md.RELATIONSHIP_ID,
    CURRENCY: md.INV_CURR,
    BUYER_ID: md.BUYER_ID,
    SUPPLIER_ID: md.SELLER_INT_CIF,
    ITEM_CODE: md.ITEM_CODE,
    SUPPLIER_CIF: md.SUPPLIER_CIF,
    ENTITY_CODE: md.ENTITY_CODE,
    INPUT_SUB_PRODUCT: md.INPUT_SUB_PRODUCT,
  }),
  more: (fm) => ({
    ITEM_CATEGORY: get(fm, 'ITEM_CATEGORY'),
    PO_NUMBER: '',
    PO_DATE: '',
    TAX_AMT: inCurrency(get(fm, 'TAX_AMT'), get(fm, 'CURRENCY_ITEM')),
    DISC_PERC: '0.00',
    DISC_AMTT: inCurrency('0', get(fm, 'CURRENCY_ITEM')),
  }),
  isPriceTyped: true,
});

/** What the form asks the bank. All forms for invoices ask under this function, whatever they send in the end: sellers as sellers, buyers as buyers. */
const asked = (fm: FormManager): Codes => ({
  product: get(fm, 'PRODUCT_NAME') || 'RCANDPY',
  subProduct: get(fm, 'INPUT_SUB_PRODUCT') || 'RCINPO',
  function: 'AMINV',
  page: 'RP_AI',
});

/** The prices of an order's items depend on these fields. If one has changed before the bank answers, its answer doesn't count. */
const priced = ['RELATIONSHIP_ID', 'BUYER_ID', 'INV_CURR'];
/** Fills the invoice with the items of these orders, in place of all that it has. */
const takeOrders = async (fm: FormManager, orders: readonly Row[]): Promise<void> => {
  const isOther = rowsIn(fm, typedItems.field).length > 0 || rowsIn(fm, orderedItems.field).length > 0;
  const before = get(fm, 'PO_NO_LIST');
  const numbers = orders.map(({ PO_NUMBER }) => PO_NUMBER);
  if (isOther && !(await agreedTo('LBL_OTHER_SOURCE'))) return change(fm, { set: { PO_NUMBER: before && orderText(before.split(',')) } });
  const reply = await answerTo(fm, [...priced, 'PO_NUMBER'], () =>
    ask<{ DETAIL?: Row[] }>(asked(fm), 'FETCH_PO_ITEM_DETAILS', {
      RELATIONSHIP_ID: get(fm, 'RELATIONSHIP_ID'),
      // Lists in which several are chosen may name orders only by their numbers.
      WCH_PO_NO: orders.map(({ WCH_PO_NO, PO_NUMBER }) => WCH_PO_NO || PO_NUMBER).join(','),
    }),
  );
  if (!reply) return;
  const [{ PO_DATE = '', PO_AMOUNT = '', PO_CCY = '' } = {}] = orders;
  setRows(fm, orderedItems, entriesOf(reply.DETAIL));
  setRows(fm, typedItems, []);
  const PO_BUYER_ID = get(fm, 'BUYER_ID');
  change(fm, { set: { PO_NO_LIST: numbers.join(','), PO_NUMBER: orderText(numbers), PO_DATE, PO_AMOUNT, PO_CCY, PO_BUYER_ID } });
};
const orderText = (numbers: readonly string[]): string => (numbers.length > 1 ? say('LBL_AS_SEL') : numbers[0]);

const chooseOrder: Rule = (fm, order: Row) => {
  if (!order.PO_NUMBER) return refuse(say('LBL_SELECT_VALID_PO'));
  // The field itself writes the chosen order into the form only after this rule. Until then the items would seem to be another order's.
  change(fm, { set: { PO_NUMBER: order.PO_NUMBER } });
  return takeOrders(fm, [order]);
};
const listParams = (fm: FormManager): Row => ({
  RELATIONSHIP_ID: get(fm, 'RELATIONSHIP_ID'),
  SUPPLIER_ID: get(fm, 'SUPPLIER_ID'),
  BUYER_ID: get(fm, 'BUYER_ID'),
  CURRENCY: currencyOf(fm),
});
const openOrders: Rule = async (fm) => {
  if (!currencyOf(fm) || !get(fm, 'BUYER_ID')) return refuse(say('LBL_SELECT_PROGRAM'));
  const reply = await answerTo(fm, priced, () => ask<{ DETAIL?: Row[] }>(asked(fm), 'GET_POGRID_DTLS', listParams(fm)));
  if (!reply) return;
  await openForm({
    form: 'FORM_RECPAY_PO_LKUP',
    container: 'CONT_RECPAY_PO_LKUP',
    exit: 'CANCEL',
    set: { ...listParams(fm), INV_CURR: currencyOf(fm), BUYER_NAME: get(fm, 'BUYER_NAME') },
    extra: () => ({ orders: entriesOf(reply.DETAIL), chosen: new Set<Row>() }),
    prepare: (window) => void (window.parentFm = fm),
  });
};
const submitOrders: Step = (fm) => {
  const { orders, chosen } = opened(fm) as { orders: Row[]; chosen: Set<Row> };
  const taken = orders.filter((order) => chosen.has(order));
  if (!taken.length || taken.length > 50) return refuse(say(taken.length ? 'LBL_LARGE_PO' : 'LBL_SELECT_PO'));
  void takeOrders(fm.parentFm as FormManager, taken);
};
defineForm({
  formId: 'FORM_RECPAY_PO_LKUP',
  on: {
    vyrexternalplugin: {
      PO_DTLS(fm) {
        const { orders, chosen } = opened(fm) as { orders: Row[]; chosen: Set<Row> };
        return drawRows({
          rows: orders,
          none: say('LBL_NO_ORDERS'),
          ticks: { chosen },
          columns: [
            { id: 'PO_NUMBER', label: say('LBL_ORDER') },
            { id: 'PO_DATE', label: say('LBL_DATE'), isDate: true },
            {
              id: 'PO_AMOUNT',
              label: say('LBL_INVOICE_AMT'),
              isNumeric: true,
              text: ({ PO_AMOUNT, PO_CCY }) => formatAmt(PO_AMOUNT, PO_CCY),
            },
          ],
        }).element;
      },
    },
  },
  buttons: { CONT_RECPAY_PO_LKUP: { SUBMIT: [submitOrders, close] } },
});

// ---- the parties: when another is chosen, what belonged to the one before goes

/** Empties what has a price: it depends on the programme and the currency, which have changed. */
const emptyBody = (fm: FormManager): void => {
  for (const each of [typedItems, orderedItems]) if (rowsIn(fm, each.field).length) setRows(fm, each, []);
  change(fm, {
    reset: ['DISCOUNT_MODE_RADIO', 'DISC_RATE', 'DISC_AMOUNT', 'EARLY_PAY_CHECKBOX', 'LATE_PAY_CHECKBOX', ...orderFields, 'TAX_TYPED'],
  });
  flags(fm);
  total(fm);
};

// ---- terms

const early = ['EARLY_PYMNT_DAYS', 'EARLY_PYMNT_DISC_RATE', 'EARLY_PYMNT_DISC_AMT'];
const late = ['LATE_PYMNT_DAYS', 'LATE_PYMNT_PENALTY_RATE', 'LATE_PYMNT_PENALTY_AMT'];

const isEarly = (fm: FormManager): boolean => isTicked(fm, 'EARLY_PAY_CHECKBOX');
const isLate = (fm: FormManager): boolean => isTicked(fm, 'LATE_PAY_CHECKBOX');

/** Sets the flags that the bank reads in place of boxes and radios, and empties the fields of terms that aren't chosen. */
function flags(fm: FormManager): void {
  const yes = (holds: boolean): string => (holds ? 'Y' : 'N');
  change(fm, {
    reset: [
      ...(isEarly(fm) ? [] : early),
      ...(isLate(fm) ? [] : late),
      ...(isByRate(fm) ? [] : ['DISC_RATE']),
      ...(isByAmount(fm) ? [] : ['DISC_AMOUNT']),
    ],
    set: {
      INV_DISC_RATE_FLAG: yes(isByRate(fm)),
      INV_DISC_AMT_FLAG: yes(isByAmount(fm)),
      EARLY_PYMNT_FLAG: yes(isEarly(fm)),
      LATE_PYMNT_FLAG: yes(isLate(fm)),
    },
  });
}
const choice: Rule = (fm) => {
  flags(fm);
  total(fm);
};

/**
 * What has been chosen and typed in an invoice that the bank has. It may keep only the flags, or only the values: these would go without their
 * box, and a tax that isn't known as typed would become that of the items.
 */
function choicesOf(fm: FormManager, invoice: Row): Row {
  const has = (flag: string, ...fields: string[]): boolean =>
    invoice[flag] ? invoice[flag] === 'Y' : fields.some((field) => isMore(String(invoice[field] ?? ''), '0'));
  const ticked = (box: string, holds: boolean): string => invoice[box] || (holds ? (fm.findField(box)?.config?.rawValues?.[0] ?? 'Y') : '');
  const discount = has('INV_DISC_RATE_FLAG', 'DISC_RATE') ? 'DISC_PER' : has('INV_DISC_AMT_FLAG', 'DISC_AMOUNT') ? 'DISC_AMT' : '';
  const taxes = plus(
    ...[typedItems, orderedItems].flatMap(({ field }) => entriesOf<Row>(invoice[field])).map(({ TAX_AMT }) => String(TAX_AMT ?? '')),
  );
  return {
    TAX_TYPED: !isEmpty(invoice.TAX_AMOUNT) && less(invoice.TAX_AMOUNT, taxes)[0] ? 'Y' : '',
    DISCOUNT_MODE_RADIO: invoice.DISCOUNT_MODE_RADIO || discount,
    EARLY_PAY_CHECKBOX: ticked('EARLY_PAY_CHECKBOX', has('EARLY_PYMNT_FLAG', ...early)),
    LATE_PAY_CHECKBOX: ticked('LATE_PAY_CHECKBOX', has('LATE_PYMNT_FLAG', ...late)),
  };
}

/**
 * An early discount whose rate comes to its amount was promised as a rate: that holds when the invoice's amount changes. Where the amount was
 * typed, its rate only follows from it.
 */
const isEarlyAtRate = (fm: FormManager, { EARLY_PYMNT_DISC_RATE: rate, EARLY_PYMNT_DISC_AMT: amount, EARLY_BY_AMOUNT }: Row): boolean =>
  EARLY_BY_AMOUNT !== 'Y' &&
  !isEmpty(rate) &&
  inCurrency(times(get(fm, 'INVOICE_AMOUNT'), percent(rate)), currencyOf(fm)) === inCurrency(amount, currencyOf(fm));

/** For an invoice that was sent before, or kept as a draft. */
const takeSaved: Rule = (fm) => {
  if (!get(fm, 'Mode_Obj')) return;
  const saved = fm.getModelData();
  change(fm, { set: { ...choicesOf(fm, saved), EARLY_BY_AMOUNT: isEarlyAtRate(fm, saved) ? '' : 'Y' } });
};

const isDueLater: Rule = (fm) => {
  const [issued, due] = ['INVOICE_DATE', 'INVOICE_DUE_DATE'].map((field) => convertStringToDateObjectWithoutTime(get(fm, field)));
  change(fm, judge({ INVOICE_DUE_DATE: due < issued && 'LBL_DUE_BEFORE' }));
};
const checkDays: Rule = async (fm) => {
  const days = get(fm, 'EARLY_PYMNT_DAYS');
  const [INVOICE_DATE, INVOICE_DUE_DATE] = [get(fm, 'INVOICE_DATE'), get(fm, 'INVOICE_DUE_DATE')];
  if (!days || !isEarly(fm)) return;
  if (!INVOICE_DATE || !INVOICE_DUE_DATE) return change(fm, { mark: { EARLY_PYMNT_DAYS: say('LBL_SELECT_DATE') } });
  const { error } = await ask<{ error?: string }>(asked(fm), 'GET_DAYS', { INVOICE_DATE, INVOICE_DUE_DATE, RECORD: days });
  // The user has typed another number meanwhile.
  if (get(fm, 'EARLY_PYMNT_DAYS') !== days) return;
  change(fm, error === 'EARLY_PAYMENT_DAYS_SUCCESS' ? { unmark: ['EARLY_PYMNT_DAYS'] } : { mark: { EARLY_PYMNT_DAYS: String(error) } });
};

/** The penalty is an amount or a rate: the field for the other one is locked. */
const enabled = {
  LATE_PYMNT_PENALTY_RATE: (fm: FormManager) => !get(fm, 'LATE_PYMNT_PENALTY_AMT'),
  LATE_PYMNT_PENALTY_AMT: (fm: FormManager) => !get(fm, 'LATE_PYMNT_PENALTY_RATE'),
  // These follow from the items. If somebody typed another amount, it would differ from the one that is signed.
  GROSS_INVOICE_AMOUNT: () => false,
  INVOICE_AMOUNT: () => false,
};
const refusedFiles = ['txt', 'xls', 'zip'];
const takeFile: Rule = (fm, name = '') => {
  if (refusedFiles.includes(name.split('.').at(-1)!.toLowerCase())) return refuse(say('DOC_UPLOAD_CHECK'));
  change(fm, { set: { DOC_UPLOAD_AI: 'Y' } });
  return true;
};

// ---- adjustments: what a seller takes off an invoice that the buyer already has

const adjustments = new WeakMap<FormManager, DrawnRows & { rows: Row[] }>();
function adjustmentsOf(fm: FormManager): DrawnRows & { rows: Row[] } {
  const rows = [...rowsIn(fm, 'GRID_ADJ_AMT')];
  const columns = [
    { id: 'ADJ_NATURE', label: say('LBL_ADJ_NATURE') },
    { id: 'ADJ_AMT', label: say('LBL_INVOICE_AMT'), isNumeric: true, text: (row: Row) => formatAmt(row.ADJ_AMT, currencyOf(fm)) },
  ];
  const menu = (row: Row): MenuEntry[] =>
    isRead(fm)
      ? []
      : [
          {
            label: say('LBL_TAKE_BACK'),
            run: () =>
              setAdjustments(
                fm,
                rowsIn(fm, 'GRID_ADJ_AMT').filter((each) => each !== row),
              ),
          },
        ];
  if (!adjustments.has(fm)) adjustments.set(fm, { rows, ...drawRows({ rows, none: say('LBL_NO_ADJUSTMENTS'), columns, menu }) });
  return adjustments.get(fm)!;
}
function drawAdjustments(fm: FormManager): void {
  const shown = adjustments.get(fm);
  shown?.rows.splice(0, Infinity, ...rowsIn(fm, 'GRID_ADJ_AMT'));
  shown?.redraw();
}
const setAdjustments = (fm: FormManager, rows: readonly Row[]): void => {
  fm.model.md.GRID_ADJ_AMT = [...rows];
  drawAdjustments(fm);
  total(fm);
};
const adjustment = { form: 'FORM_RECPAY_ADJUSTMENT', container: 'CONT_RECPAY_ADJUSTMENT' };
usualWindow({
  formId: adjustment.form,
  title: frameworkText('LBL_ADJUSTMENT', 'Adjustment'),
  items: [
    item('TEXT', 'ADJ_NATURE', { maxLength: 40, plainLbl: frameworkText('LBL_ADJ_NATURE', 'What for') }),
    item('AMOUNT', 'ADJ_AMT', {
      linkedCurrComp: 'ADJAMT_CCY',
      appendCurrencyMode: 'SUFFIX',
      plainLbl: frameworkText('LBL_ADJ_AMT', 'Amount'),
    }),
  ],
  containers: { [adjustment.container]: { SUBMIT: frameworkText('LBL_ADD', 'Add') } },
});
const openAdjustment: Rule = (fm) =>
  openForm({
    ...adjustment,
    exit: 'CANCEL',
    set: { ADJAMT_CCY: currencyOf(fm), INVOICE_NUMBER: get(fm, 'INVOICE_NUMBER') },
    prepare: (window) => void (window.parentFm = fm),
  });
const addAdjustment: Step = async (fm) => {
  const { ADJ_NATURE, ADJ_AMT, INVOICE_NUMBER, ADJAMT_CCY: INVOICE_CCY } = fm.getModelData();
  if (!ADJ_NATURE || !isMore(String(ADJ_AMT ?? ''), '0')) return refuse(say('LBL_NO_DATA'));
  if (!(await isComplete(fm))) return false;
  const parent = fm.parentFm as FormManager;
  setAdjustments(parent, [
    ...rowsIn(parent, 'GRID_ADJ_AMT'),
    { ADJ_NATURE, ADJ_AMT: inCurrency(String(ADJ_AMT), INVOICE_CCY), INVOICE_NUMBER, INVOICE_CCY },
  ]);
};
defineForm({ formId: adjustment.form, buttons: { [adjustment.container]: { SUBMIT: [addAdjustment, close] } } });

// ---- the form

const hasItems: Step = (fm) => (count(fm) ? undefined : refuse(say('LBL_NO_ITEM_YET')));

/** Once items are removed, the discounts may come to more than the others cost. */
const hasAmount: Step = (fm) => (isMore(get(fm, 'INVOICE_AMOUNT'), '0') ? undefined : refuse(say('DEBIT_DISCAMT_LARGE')));

/** Terms without an amount would promise nothing. */
const hasTerms: Step = (fm) => {
  const lacking = [
    ['EARLY_PYMNT_FLAG', 'EARLY_PYMNT_DISC_AMT'],
    ['LATE_PYMNT_FLAG', 'LATE_PYMNT_PENALTY_AMT', 'LATE_PYMNT_PENALTY_RATE'],
  ].find(([flag, ...fields]) => isOn(fm, flag) && !fields.some((field) => isMore(get(fm, field), '0')));
  if (!lacking) return;
  change(fm, { mark: { [lacking[1]]: say('LBL_NO_TERMS') }, focus: lacking[1] });
  return false;
};

const papers = papersToRead('DOC_UPLOAD');
const rules: Rules = join(
  savedTransaction,
  numbered(/[A-Za-z0-9/.-]/, 'Please enter the valid Invoice Number.'),
  itemRules(typedItems, { add: ['GRID_AWPO_ADD', addItem], remove: 'GRID_AWPO_DELETE' }),
  itemRules(orderedItems, { remove: 'GRID_AFPO_DELETE' }),
  papers.on,
  {
    vyrafterinitialized: { form: takeSaved },
    // The list shows the orders in the invoice's currency. The mark that asks for one goes when it is chosen.
    vyrbeforeload: {
      PO_NUMBER: (fm) => (currencyOf(fm) ? listParams(fm) : (change(fm, { mark: { PO_NUMBER: say('LBL_SELECT_PROGRAM') } }), false)),
    },
    vyrafterselect: { PO_NUMBER: chooseOrder },
    vyrclick: { PO_LOOKUP: openOrders },
    vyrchange: {
      DISCOUNT_MODE_RADIO: choice,
      EARLY_PAY_CHECKBOX: choice,
      LATE_PAY_CHECKBOX: choice,
      DISC_RATE: total,
      DISC_AMOUNT: total,
      TAX_AMOUNT: (fm, tax = '') => {
        change(fm, { set: { TAX_TYPED: tax ? 'Y' : '' } });
        total(fm);
      },
      EARLY_PYMNT_DISC_RATE: [{ set: { EARLY_BY_AMOUNT: '' } }, total],
      EARLY_PYMNT_DISC_AMT: [{ set: { EARLY_BY_AMOUNT: 'Y' } }, total],
      LATE_PYMNT_PENALTY_RATE: total,
      LATE_PYMNT_PENALTY_AMT: total,
      EARLY_PYMNT_DAYS: checkDays,
      INVOICE_DATE: [isDueLater, checkDays],
      INVOICE_DUE_DATE: [isDueLater, checkDays],
    },
    beforefileadd: { DOC_UPLOAD: takeFile },
  },
);

const count = (fm: FormManager): number => rowsIn(fm, typedItems.field).length + rowsIn(fm, orderedItems.field).length;
const parties = ({ codes }: TransactionForm): Rules =>
  join(
    programmeRules({
      codes,
      programme: 'RELATIONSHIP_ID',
      currency: 'INV_CURR',
      gone: ['BUYER_NAME', 'BUYER_ID', 'INPUT_CIF'],
      hasItems: (fm) => count(fm) > 0,
      begin: emptyBody,
    }),
    lookup('BUYER_NAME', {
      params: (fm) => ({ RELATIONSHIP_ID: get(fm, 'RELATIONSHIP_ID') }),
      fill: { BUYER_NAME: 'BUYER_NAME', BUYER_ID: 'BUYER_ID', INPUT_CIF: 'BUYER_ID' },
    }),
    {
      vyrafterselect: {
        BUYER_NAME(fm) {
          change(fm, { set: { INPUT_RELID: get(fm, 'RELATIONSHIP_ID') } });
          // A programme may have several buyers: none of them pays for what another has ordered.
          if (isOrdered(fm) && get(fm, 'PO_BUYER_ID') !== get(fm, 'BUYER_ID')) setRows(fm, orderedItems, []);
        },
      },
    },
  );

/** Fills the form with an invoice that the buyer already has, as it stands at the bank. */
const load = async (fm: FormManager): Promise<void> => {
  const INVOICE_REF_NUMBER = get(fm, 'INVOICE_REF_NUMBER') || opened(fm).INVOICE_REF_NUMBER;
  const { DETAIL = {} } = await ask<{ DETAIL?: Row }>(asked(fm), 'GET_INVOICE_DTLS', { INVOICE_REF_NUMBER });
  if (DETAIL.STATUS && DETAIL.STATUS !== 'Raised') return leave(fm, 'LBL_UNACCEPT_INVCE');
  if (DETAIL.DECISION_IND === 'Y') return leave(fm, 'LBL_DECISION_WAITS');
  fm.model.applyModelData(DETAIL, true);
  // PO_NO_LIST is also set where the invoice has no orders: "Clear" loads it again, and the user may have chosen some.
  change(fm, { set: { ...choicesOf(fm, DETAIL), EARLY_BY_AMOUNT: 'Y', PO_NO_LIST: DETAIL.PO_NUMBER ?? '' } });
  flags(fm);
  for (const each of [typedItems, orderedItems]) setRows(fm, each, entriesOf(DETAIL[each.field]));
  setAdjustments(fm, entriesOf(DETAIL.GRID_ADJ_AMT));
  const { EARLY_PYMNT_DISC_RATE } = DETAIL;
  if (isEarlyAtRate(fm, DETAIL)) change(fm, { set: { EARLY_PYMNT_DISC_RATE, EARLY_BY_AMOUNT: '' } });
};

/** An amount may stand in a field of its own, or together with its currency in another. */
const shown: States = {
  INV_PANEL_FPO_AI: isOrdered,
  INV_PANEL_WPO_AI: (fm: FormManager) => !isOrdered(fm),
  PO_LOOKUP: (fm: FormManager) => !isRead(fm),
  INV_PAPERS: (fm: FormManager) => !isRead(fm) || rowsIn(fm, 'DOC_UPLOAD').length,
  ...papers.shown,
  GRID_ADJ_AMT_ADD: (fm: FormManager) => !isRead(fm),
  DISC_RATE: isByRate,
  ...whileSo(isByAmount, 'DISC_AMOUNT', 'CMP_DISCOUNT_AMOUNT_AI', 'DISC_AMOUNT_CCY'),
  DISC_AMT: isByRate,
  EARLY_TERMS: (fm: FormManager) => !isRead(fm) || isEarly(fm),
  LATE_TERMS: (fm: FormManager) => !isRead(fm) || isLate(fm),
  ...whileSo(isEarly, ...early, 'EAR_PAY_DISC_AMT_CMP_AI', 'EARLY_PYMNT_DISC_CCY'),
  ...whileSo(isLate, ...late, 'PENALTY_AMOUNT_CMP_AI', 'LATE_PYMNT_PENALTY_CCY'),
};
/** The form keeps the numbers of its orders as one text. */
const sent = {
  PO_NO_LIST: (numbers: unknown) =>
    String(numbers ?? '')
      .split(/, */)
      .filter(Boolean),
};
/** The bank gets the currencies also of amounts that it works out itself. */
const carried = ['DISC_AMOUNT_CCY', 'EARLY_PYMNT_DISC_CCY', 'LATE_PYMNT_PENALTY_CCY'];
// `isAnswered` comes first: while the bank's answer is missing, the other steps would blame the user for empty fields.
const submit = [isAnswered, isSettled, hasItems, hasAmount, hasTerms, send];

for (const form of [newInvoice, invoiceToPay]) {
  defineForm({
    formId: form.form,
    shown: { ...shown, INV_CURR: (fm) => get(fm, 'BUYER_ID') },
    carried,
    sent,
    enabled,
    on: join(rules, parties(form)),
    buttons: { [form.container]: { SUBMIT: submit, SAVE_AS_DRAFT: [isSettled, send], CLEAR: [clear(), emptyBody] } },
  });
}
defineForm({
  formId: amendedInvoice.form,
  shown,
  carried,
  sent,
  enabled,
  on: join(rules, {
    // A change that was sent before has its values only when the form is ready.
    vyrafterinitialized: { form: (fm) => (hasOwn(fm) ? drawAdjustments(fm) : load(fm)) },
    vyrexternalplugin: { GRID_ADJ_AMT: (fm) => adjustmentsOf(fm).element },
    vyrclick: { GRID_ADJ_AMT_ADD: openAdjustment },
  }),
  buttons: { [amendedInvoice.container]: { SUBMIT: submit, CLEAR: [clear(), load] } },
});

// A buyer's order, new or changed. The bank has two kinds of orders, with different names for the same fields.
import { addDays } from 'date-fns';
import { asList } from '../../framework/core/lists';
import { convertStringToDateObject } from '../../framework/forms/formats';
import { isAnswered } from '../shell/answers';
import { ask, request } from '../shell/ask';
import { fillList } from '../shell/choices';
import { get } from '../shell/fields';
import { change, defineForm, join, lookup, pick, type Row, type Rule, type Rules, type Step } from '../shell/form';
import { opened, savedTransaction } from '../shell/saved';
import { clear, send } from '../shell/steps';
import { templateForm } from '../payments/core/templates/form';
import { amendedOrder, amendedPresentedOrder, newOrder, presentedOrder } from '.';
import {
  defineItemForm,
  isRead,
  isSettled,
  itemRules,
  named,
  openItemForm,
  rowsIn,
  setRows,
  usual,
  type ItemTable,
  type Names,
} from './items';
import { hasOwn, leave, numbered } from './form-rules';
import { papersToRead } from './papers';
import { partnersOf, programmeRules, todayFor } from './programmes';
import { refuse, say } from './say';
import { inCurrency, plus, times } from './sums';
import type { TransactionForm } from '../shell/transactions';
import type { FormManager } from '../../framework/forms/manager';

const presented = named(
  'EIP_ITEM_CODE',
  'EIP_ITEM_DESCRIPTION',
  'EIP_UNIT_PRICE',
  'EIP_CURRENCY_ITEM',
  'EIP_QUANTITY',
  'EIP_UOM',
  'EIP_TOTAL_AMOUNT',
  'EIP_CURRENCY_PO',
  'EIP_MINIMUM_QUANTITY',
  'EIP_MAXIMUM_QUANTITY',
);
const amendedRow = named(
  'itemCode',
  'itemDesc',
  'unitPrice',
  'currency',
  'quantity',
  'uom',
  'totalAmount',
  'currency1',
  'EIP_MINIMUM_QUANTITY',
  'EIP_MAXIMUM_QUANTITY',
);
const amendedItem = named(
  'ITEM_CODE',
  'ITEM_DESC',
  'UNIT_PRICE',
  'ITEM_CURRENCY',
  'QUANTITY',
  'UOM',
  'TOTAL_AMT',
  'PO_CURRENCY',
  'EIP_MINIMUM_QUANTITY',
  'EIP_MAXIMUM_QUANTITY',
);

interface Kind {
  order: TransactionForm;
  names: Names;
  /** The form that adds an item, with its names for the fields where they differ from the rows'. */
  item: { form: string; container: string; names?: Names; range?: readonly string[] };
  programme: string;
  /** The field for the seller, where there are several. */
  partner: string;
  currency: string;
  date: string;
  done: string;
  /** How many days lie between the order and its completion at least. */
  least: number;
  /** The user presses a button when the list of items is complete. */
  isFinished?: true;
}

/** An order that is made from a template is a new one, with a number and a day of its own. */
const takeAnew: Rule = (fm, reply: Row = {}) => {
  if (!opened(fm).TEMPLATE_REF_NO || hasOwn(fm)) return;
  for (const field of ['INPUT_REFERENCE_NO', 'INPUT_VER_NO', 'PO_NUMBER', 'PO_DATE']) delete (reply.DETAIL ?? reply)[field];
};

const day = 24 * 60 * 60 * 1000;
const dayOf = (fm: FormManager, field: string): number => {
  const date = convertStringToDateObject(get(fm, field));
  return date instanceof Date ? Math.floor((date.getTime() - date.getTimezoneOffset() * 60_000) / day) : NaN;
};

interface Own {
  on: Rules;
  submit?: readonly Step[];
  buttons?: Record<string, readonly Step[]>;
}
function define(
  { order, names, item, programme, partner, currency, date, done, least, isFinished }: Kind,
  own: (table: ItemTable) => Own,
): void {
  const total = (fm: FormManager): void => {
    const ccy = table.currency(fm);
    const lines = rowsIn(fm, table.field).map((row) => inCurrency(times(row[names.quantity], row[names.price]), ccy));
    // The bank keeps the currency under the last of these names, whatever the form's field is called.
    change(fm, { set: { ORDER_AMOUNT: inCurrency(plus(...lines), ccy), ORDER_CCY: ccy, PO_CCY: ccy } });
  };
  const table: ItemTable = {
    field: 'ITEM_RECORDS',
    places: ['PURCHASE_ITEM_DETAILS_PANEL', 'ITEM_PO_DETAILS'],
    names,
    mostDigits: 18,
    currency: (fm) => get(fm, currency) || get(fm, 'ORDER_CCY'),
    changed(fm) {
      total(fm);
      // After a change, the user has to say again that the list is complete.
      if (!isRead(fm)) change(fm, { set: { FINISH_CLICK: '' } });
    },
  };
  const addItem: Rule = (fm) => {
    const ccy = table.currency(fm);
    if (!ccy || !get(fm, programme)) return refuse(say('LBL_SELECT_PROGRAM'));
    const { currency: itemCurrency, orderCurrency } = item.names ?? names;
    return openItemForm(item, fm, {
      [programme]: get(fm, programme),
      PUR_ORD_CCY: ccy,
      [itemCurrency]: ccy,
      [orderCurrency]: ccy,
      BUYER_ID: get(fm, 'BUYER_ID'),
      SUPPLIER_ID: get(fm, 'SUPPLIER_ID'),
      SUPLER_ID: get(fm, 'SUPLER_ID'),
    });
  };
  defineItemForm({
    ...item,
    table,
    params: (fm) =>
      isFinished
        ? { EIP_CURRENCY_ITEM: get(fm, (item.names ?? names).currency), EIP_RELATIONSHIP_ID: get(fm, programme) }
        : {
            CURRENCY: get(fm, 'PUR_ORD_CCY'),
            RELATIONSHIP_ID: get(fm, programme),
            BUYER_ID: get(fm, 'BUYER_ID'),
            SUPPLIER_ID: get(fm, 'SUPPLIER_ID'),
          },
  });

  /** Compares the two dates, and marks the one that was changed last. */
  const isInOrder =
    (changed: string, message: string): Rule =>
    (fm) =>
      change(fm, { unmark: [date, done], ...(dayOf(fm, done) < dayOf(fm, date) + least && { mark: { [changed]: say(message) } }) });
  const finish: Rule = (fm) =>
    rowsIn(fm, table.field).length ? change(fm, { set: { FINISH_CLICK: 'YES' } }) : refuse(say('LBL_NO_ITEM_YET'));
  const hasItems: Step = (fm) => (rowsIn(fm, table.field).length ? undefined : refuse(say('LBL_NO_ITEM_YET')));
  const isComplete: Step = (fm) => (!isFinished || get(fm, 'FINISH_CLICK') === 'YES' ? undefined : refuse(say('LBL_FINISH_ORDER_MSG')));
  const isOver = (fm: FormManager): boolean => !isFinished || isRead(fm) || get(fm, 'FINISH_CLICK') === 'YES';

  const papers = papersToRead('DOCUMENT_UPLOAD1');
  const { on, submit = [], buttons = {} } = own(table);
  defineForm({
    formId: order.form,
    shown: {
      PURCHASE_ORDER_DETAILS: isOver,
      PO_DETAIL: isOver,
      PO_VALIDITY_DATE: () => true,
      ...papers.shown,
      DOCUMENT_UPLOAD1: (fm) => isOver(fm) && papers.shown.DOCUMENT_UPLOAD1(fm),
      [partner]: (fm) => get(fm, partner),
    },
    enabled: { [partner]: (fm) => partnersOf(fm).length > 1 },
    on: join(
      { vyrpostmodelload: { form: takeAnew } },
      savedTransaction,
      { vyrpostmodelload: { form: (fm) => (get(fm, currency) ? undefined : change(fm, { set: { [currency]: get(fm, 'PO_CCY') } })) } },
      numbered(/[A-Za-z0-9/,.-]/, 'Please enter the valid Purchase Order Number.'),
      itemRules(table, {
        add: ['purchaseaddItem', addItem],
        remove: 'purchasedeleteItem',
        ...(isFinished && { finish: ['purchaseOrderFinishOrderItem', finish] }),
      }),
      papers.on,
      // A draft, a template or a rejected order comes with its items. Only the portal knows what we call their sum.
      { vyrafterinitialized: { form: (fm) => (rowsIn(fm, table.field).length ? total(fm) : undefined) } },
      { vyrchange: { [date]: isInOrder(date, 'PURCHASEDATE_ERROR_2'), [done]: isInOrder(done, 'PURCHASEDATE_ERROR_1') } },
      on,
    ),
    buttons: {
      [order.container]: {
        SUBMIT: [isAnswered, isSettled, hasItems, isComplete, ...submit, { set: { OD_TXN_TYPE: 'B' } }, send],
        ...buttons,
      },
    },
  });
}

/** A new order begins with today's date and the first seller. */
const first =
  ({ partner, date, done, least }: Kind) =>
  (fm: FormManager): void => {
    const partners = partnersOf(fm);
    const today = convertStringToDateObject(todayFor(fm));
    fillList(
      fm,
      partner,
      partners.map(({ COUNTER_PARTY_CIF }) => COUNTER_PARTY_CIF),
      partners.map(({ COUNTER_PARTY_CIF, BUYER_NAME }) => (BUYER_NAME ? `${BUYER_NAME} - ${COUNTER_PARTY_CIF}` : COUNTER_PARTY_CIF)),
    );
    change(fm, {
      ...(partners.length && { set: { [partner]: get(fm, partner) || partners[0].COUNTER_PARTY_CIF } }),
      // Days of an earlier order may have passed.
      choose: { [date]: get(fm, date) || todayFor(fm) },
      // The seller couldn't accept an order that should be completed already, whatever its date.
      ...(least && today instanceof Date && { least: { [done]: addDays(today, least) } }),
    });
  };
/** New orders: the user chooses one of the programmes in which the company buys. */
const begins = (kind: Kind, table: ItemTable): Own => ({
  on: programmeRules({
    codes: kind.order.codes,
    programme: kind.programme,
    currency: kind.currency,
    gone: ['SUPPLIER_NAME', 'SUPPLIER_ID'],
    hasItems: (fm) => rowsIn(fm, table.field).length > 0,
    begin: (fm) => setRows(fm, table, []),
    loaded: first(kind),
  }),
  buttons: { CLEAR: [clear(), (fm) => setRows(fm, table, []), first(kind)] },
});

/** Changed orders: they begin with what the bank has, because the list that the order was chosen from may be older. */
const changes = ({ order: { codes, fill } }: Kind, table: ItemTable): Own => {
  const load = async (fm: FormManager): Promise<void> => {
    const PO_REF_NO = get(fm, 'PO_REF_NO') || opened(fm).PO_REF_NO;
    const { DETAIL } = await ask<{ DETAIL: Row }>(codes, 'GET_PO_DTLS', { PO_REF_NO });
    if (Number(DETAIL.AMENDPO_COUNT) > 0) return leave(fm, 'LBL_WORK_FLOW');
    change(fm, { set: pick({ ...opened(fm), ...DETAIL }, fill) });
    setRows(fm, table, asList(DETAIL.ITEM_RECORDS));
  };
  return { on: { vyrafterinitialized: { form: (fm) => (hasOwn(fm) ? undefined : load(fm)) } }, buttons: { CLEAR: [clear(), load] } };
};

const order: Kind = {
  order: newOrder,
  names: usual,
  item: { form: 'FORM_RP_PO_ADD_ITEM', container: 'CON_RP_PO_ADDITEM' },
  programme: 'RELATIONSHIP_ID',
  partner: 'BUYER_ID',
  currency: 'PUR_ORD_CCY',
  date: 'PO_DATE',
  done: 'PO_COMPLETION_DATE',
  least: 1,
};
const isValid: Rule = (fm) =>
  change(
    fm,
    dayOf(fm, 'PO_VALIDITY_DATE') < dayOf(fm, 'PO_DATE')
      ? { mark: { PO_VALIDITY_DATE: say('PO_VAL_DATE_ERROR_1') } }
      : { unmark: ['PO_VALIDITY_DATE'] },
  );
define(order, (table) => ({
  on: join(
    begins(order, table).on,
    lookup('SUPPLIER_NAME', {
      params: (fm) => ({ RELATIONSHIP_ID: get(fm, 'RELATIONSHIP_ID') }),
      fill: {
        SUPPLIER_NAME: 'SUPPLIER_NAME',
        SUPPLIER_ID: 'SUPPLIER_ID',
        INPUT_CIF: 'SUPPLIER_ID',
        INPUT_CCIF: 'SUPPLIER_ID',
        INPUT_DEBIT_ACC_NO: 'SUPPLIER_ID',
      },
    }),
    {
      vyrafterselect: { SUPPLIER_NAME: (fm) => change(fm, { set: { INPUT_RELID: get(fm, 'RELATIONSHIP_ID') } }) },
      vyrchange: { PO_VALIDITY_DATE: isValid },
      vyrpremodelload: {
        form: (fm) => {
          const { TEMPLATE_REF_NO } = opened(fm);
          return TEMPLATE_REF_NO && !hasOwn(fm)
            ? request(newOrder.codes, 'VIEW_TEMP', { INPUT_REFERENCE_NO: TEMPLATE_REF_NO, INPUT_CUST_TYPE: 'C' })
            : undefined;
        },
      },
    },
  ),
  buttons: { ...begins(order, table).buttons, SAVE_AS_DRAFT: [isSettled, send], SAVE_TEMP: [isSettled, templateForm] },
}));

const presentedKind: Kind = {
  order: presentedOrder,
  names: presented,
  item: { form: 'FORM_EIP_PO_ADD_ITEM', container: 'CON_EIP_PO_ADDITEM', range: ['CF_MINQTY', 'CF_MXQTY'] },
  programme: 'EIP_RELATIONSHIP_ID',
  partner: 'EIP_CORPORATE_NAME',
  currency: 'EIP_SELECT_CURRENCY',
  date: 'EIP_PO_DATE',
  done: 'EIP_PO_COMPLETION_DATE',
  least: 0,
  isFinished: true,
};
define(presentedKind, (table) => begins(presentedKind, table));

const amended: Kind = { ...order, order: amendedOrder, least: 0 };
define(amended, (table) => changes(amended, table));

/** Asks the bank whether a new number is free. The order's own number needs no question. */
const isNumberFree: Step = async (fm) => {
  const [PO_NUMBER, PO_REF_NO] = [get(fm, 'PO_NUMBER'), get(fm, 'PO_REF_NO')];
  if (PO_NUMBER === get(fm, 'PO_NUMBER_BEFORE')) return;
  const reply = await ask<{ PO_NUMBER?: string }>(amendedPresentedOrder.codes, 'EIPAMENPO', { PO_NUMBER, PO_REF_NO });
  if (!reply.PO_NUMBER) return;
  change(fm, { mark: { PO_NUMBER: say('ERR_PUR_NO_EXISTS') }, focus: 'PO_NUMBER' });
  return false;
};
const amendedPresented: Kind = {
  ...presentedKind,
  order: amendedPresentedOrder,
  names: amendedRow,
  item: { form: 'FORM_EIP_PO_AMD_ADD', container: 'CON_EIP_PO_AMD_ADD', names: amendedItem },
  programme: 'PROGRAM_ID',
  currency: 'ORDER_CCY',
  date: 'INPUT_PO_DATE',
  done: 'PO_COMPL_DATE',
};
define(amendedPresented, (table) => ({ ...changes(amendedPresented, table), submit: [isNumberFree] }));

// Pays invoices of a supplier. The user ticks them; the sum is in the currency of the chosen account.
import { contains, entriesOf } from '../../framework/core/lists';
import { chosenAccount } from '../shell/account';
import { fillFrom } from '../shell/account-row';
import { ask, confirmed, refuse, text } from '../shell/ask';
import { get, isViewMode } from '../shell/fields';
import { change, defineForm, join, merge, type Row, type Step } from '../shell/form';
import { renewed } from '../shell/renewed';
import { drawRows, type DrawnRows, type RowColumn } from '../shell/rows';
import { firstValues, isRefused, opened, savedTransaction } from '../shell/saved';
import { required, send } from '../shell/steps';
import { formatAmt, plainAmount } from '../payments/core/amounts/texts';
import { invoicePayment } from '.';
import type { FormManager } from '../../framework/forms/manager';

const { codes, container, form: formId } = invoicePayment;
const amountIn: Record<string, string> = { SAR: 'AMOUNT_IN_SAR', USD: 'AMOUNT_IN_USD' };

interface Invoices {
  rows: Row[];
  chosen: Set<Row>;
  /** The table, once it shows. */
  table?: DrawnRows;
}
const grids = new WeakMap<FormManager, Invoices>();
const listed = (fm: FormManager): Row[] => entriesOf(fm.model.getValue<Row | Row[]>('INV_LIST'));

function gridOf(fm: FormManager): Invoices {
  if (!grids.has(fm)) grids.set(fm, { rows: [], chosen: new Set() });
  const grid = grids.get(fm)!;
  // Until the bank has sent the open invoices, the list shows those that were ticked before.
  if (!grid.rows.length) {
    grid.rows.push(...listed(fm));
    grid.rows.forEach((row) => grid.chosen.add(row));
  }
  return grid;
}
const columnsOf = (): RowColumn[] => [
  ...['INVOICE_NUMBER', 'DUE_DATE'].map((id) => ({ id, label: text(`LBL_${id}`), isDate: id === 'DUE_DATE' })),
  ...Object.entries(amountIn).map(([currency, id]) => ({
    id,
    label: text(`LBL_${id}`),
    isNumeric: true,
    text: (row: Row) => formatAmt(String(row[id] ?? ''), currency),
  })),
];
function draw(fm: FormManager): HTMLElement {
  const grid = gridOf(fm);
  grid.table ??= drawRows({
    rows: grid.rows,
    none: text('LBL_NO_INVOICES'),
    ticks: isViewMode(fm) ? undefined : { chosen: grid.chosen, changed: () => total(fm) },
    columns: columnsOf(),
  });
  return grid.table.element;
}

/** Works out the sum of the ticked invoices. */
function total(fm: FormManager): void {
  const { rows, chosen } = gridOf(fm);
  const ticked = rows.filter((row) => chosen.has(row));
  const currency = get(fm, 'INPUT_DEBIT_CURRENCY');
  const column = amountIn[currency];
  // The bank may have an invoice's amount in one currency only.
  const isPayable = column && ticked.every((row) => row[column]);
  const cents = isPayable ? ticked.reduce((sum, row) => sum + Number(plainAmount(String(row[column]), currency).replace('.', '')), 0) : 0;
  change(fm, {
    set: { INPUT_DEBIT_AMOUNT: (cents / 100).toFixed(2), INVOICES: ticked.map(({ INVOICE_NUMBER }) => INVOICE_NUMBER).join(', ') },
    ...(currency && !isPayable
      ? { mark: { INPUT_DEBIT_ORG_ACC_NO: text('ERR_INVOICE_CURRENCY') } }
      : { unmark: ['INPUT_DEBIT_ORG_ACC_NO'] }),
  });
  fm.model.md.INV_LIST = ticked;
}

/** Ticks the invoices with these numbers. */
export function tickInvoices(fm: FormManager, ...numbers: string[]): void {
  const { rows, chosen } = gridOf(fm);
  for (const row of rows) if (contains(numbers, row.INVOICE_NUMBER)) chosen.add(row);
  total(fm);
}

/** Fills the list with the open invoices, and ticks again those that were ticked before. */
function takeInvoices(fm: FormManager, reply: Row = {}): false | void {
  // Otherwise the user would read that no invoice is open.
  if (!get(fm, 'Mode_Obj') && isRefused(fm, reply)) return false;
  const { DETAIL } = reply;
  // A saved payment comes under the same name.
  if (!Array.isArray(DETAIL) && !DETAIL?.INVOICE_NUMBER) return;
  const { rows, chosen, table } = gridOf(fm);
  const before = listed(fm).map(({ INVOICE_NUMBER }) => INVOICE_NUMBER);
  fm.model.md.INV_LIST = [];
  chosen.clear();
  rows.splice(0, rows.length, ...entriesOf<Row>(DETAIL));
  if (before.length) tickInvoices(fm, ...before);
  table?.redraw();
  return false;
}

/** Loads all open invoices, so that the user can choose others after the summary, or in a payment that was sent back. */
const offerAgain = async (fm: FormManager): Promise<void> => {
  if (!isViewMode(fm)) takeInvoices(fm, await ask<Row>(codes, 'INIT_ACTION', { INPUT_LANGUAGE_ID: 'en_US' }));
};

const clear: Step = async (fm) => {
  if (!(await confirmed('ERR_MSG_CLEAR', 'LBL_MESSAGE'))) return false;
  const { chosen, table } = gridOf(fm);
  chosen.clear();
  fm.reset();
  total(fm);
  table?.redraw();
};

const available = 'INPUT_AVAILABLE_BAL';
const renewBalance = renewed(
  'INPUT_DEBIT_ORG_ACC_NO',
  (fm, row) => row.INPUT_DEBIT_ACC_NO === get(fm, 'INPUT_DEBIT_ACC_NO'),
  fillFrom({ available }, 1),
);

defineForm({
  formId,
  on: join(
    merge(firstValues(codes), {
      vyrpostmodelload: {
        form: [
          takeInvoices,
          savedTransaction.vyrpostmodelload!.form,
          (fm) => (get(fm, 'Mode_Obj') ? offerAgain(fm) : undefined),
          renewBalance,
        ],
      },
    }),
    chosenAccount(
      {
        shown: 'INPUT_DEBIT_ORG_ACC_NO',
        number: 'INPUT_DEBIT_ACC_NO',
        name: 'INPUT_DEBIT_ACC_NAME',
        alias: 'ALIAS_NAME',
        type: 'ACC_TYPE_DESC',
        currency: ['INPUT_DEBIT_CURRENCY', 'BENE_CURRENCY'],
        available,
        bank: 'INPUT_DEBIT_BANK',
      },
      { fill: { INPUT_DEBIT_ACC_TYPE: 'ACC_TYPE' } },
    ),
    {
      vyrexternalplugin: { paymentgrid: draw },
      vyrafterinitialized: { form: (fm) => (opened(fm).BACK_CONFIRM === 'Y' ? offerAgain(fm) : undefined) },
      vyrafterselect: { INPUT_DEBIT_ORG_ACC_NO: (fm) => total(fm) },
      vyrclearlookup: { INPUT_DEBIT_ORG_ACC_NO: (fm) => total(fm) },
    },
  ),
  buttons: {
    [container]: {
      SUBMIT: [
        (fm) => (listed(fm).length ? undefined : refuse('ERR_NO_INVOICE')),
        required({ INPUT_DEBIT_ORG_ACC_NO: 'DEBIT_ACC_ERROR' }),
        send,
      ],
      CLEAR: [clear],
    },
  },
});

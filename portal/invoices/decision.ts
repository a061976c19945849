// Accepts or rejects what the other company has sent, or takes back what was sent to it.
import { getCurrBasedFormattedAmount } from '../../framework/forms/formats';
import { ask } from '../shell/ask';
import { get, isOn } from '../shell/fields';
import { change, defineForm, join, type Row, type Rule, type Rules, type Step } from '../shell/form';
import { drawRows, type RowColumn } from '../shell/rows';
import { opened, savedTransaction } from '../shell/saved';
import { clear, send } from '../shell/steps';
import { acceptInvoice, acceptOrder, acceptPresented, cancelInvoice, cancelOrder, isPast, writeOff } from '.';
import { isRead, rowsIn } from './items';
import { refuse, say } from './say';
import { plus, rounded } from './sums';
import type { TransactionForm } from '../shell/transactions';
import type { FormManager } from '../../framework/forms/manager';

const amountIn = (id: string, label: string, day = id): RowColumn => ({
  id,
  label: say(label),
  isNumeric: true,
  text: (row) => (row[day] ? getCurrBasedFormattedAmount(row.CURRENCY, row[id]) : ''),
});
/** A day on which the price changes, and by how much. */
const priceAt = (rows: Row[], day: string, dayLabel: string, amount: string, label: string): RowColumn[] =>
  rows.some((row) => row[day]) ? [{ id: day, label: say(dayLabel), isDate: true }, amountIn(amount, label, day)] : [];
/** Whoever accepts an invoice agrees to its days, and to what they cost or save. */
const agreedTo = (fm: FormManager, rows: Row[]): RowColumn[] =>
  get(fm, 'PO_NUMBERS')
    ? [{ id: 'PO_COMPLETION_DATE', label: say('LBL_COMPLETE_BY'), isDate: true }]
    : [
        amountIn('PAID_AMOUNT', 'LBL_PAID'),
        { id: 'INVOICE_DUE_DATE', label: say('LBL_DUE'), isDate: true },
        ...priceAt(rows, 'EARLY_UNTIL', 'LBL_EARLY_UNTIL', 'EAR_PYMNT_DISCAMT_RECV', 'LBL_EARLY_DISC'),
        ...priceAt(rows, 'LATE_AFTER', 'LBL_LATE_AFTER', 'LATE_PYMNTAMT_RECV', 'LBL_PENALTY'),
      ];

/** The invoices or orders that are decided on, with their amounts. */
const table = (fm: FormManager, field: string): HTMLElement =>
  drawRows({
    rows: rowsIn(fm, field),
    none: '',
    columns: [
      get(fm, 'PO_NUMBERS') ? { id: 'PO_NUMBER', label: say('LBL_ORDER') } : { id: 'INVOICE_NUMBER', label: say('LBL_INVOICE') },
      {
        id: 'INVOICE_AMOUNT',
        label: say('LBL_INVOICE_AMT'),
        isNumeric: true,
        text: ({ INVOICE_AMOUNT, TOTAL_PO_AMOUNT, CURRENCY }) =>
          `${getCurrBasedFormattedAmount(CURRENCY, INVOICE_AMOUNT ?? TOTAL_PO_AMOUNT)} ${CURRENCY}`,
      },
      ...agreedTo(fm, rowsIn(fm, field)),
    ],
  }).element;
const places = new WeakMap<FormManager, HTMLElement>();
/** Draws the table again: of a decision that was sent before, the rows come only after the form is drawn. */
const redraw =
  (field: string) =>
  (fm: FormManager): void =>
    places.get(fm)?.replaceChildren(table(fm, field));
const draw =
  (field: string): Rule =>
  (fm) => {
    places.set(fm, document.createElement('div'));
    redraw(field)(fm);
    return places.get(fm);
  };

/** No transaction of the bank's has a value of this name. So one that was sent back, and brings all its values, doesn't overwrite it. */
const PROGRAM_ENDED = 'PROGRAM_ENDED';

interface Decision {
  order: TransactionForm;
  /** The fields for the chosen rows, their number and their sum. */
  records: string;
  count: string;
  total: string;
  /** The field in which the user accepts or rejects. */
  action?: string;
  /** The field that shows the rows, if it isn't the one that holds them. */
  panel?: string;
  more?: Rules;
}

function define({ order: { form: formId, container }, records, count, total, action = '', panel = records, more = {} }: Decision): void {
  const isRejected = (fm: FormManager): boolean => get(fm, action) === 'R';
  const sum = (fm: FormManager): void => {
    const rows = rowsIn(fm, records);
    const amounts = rows.map(({ INVOICE_AMOUNT, TOTAL_PO_AMOUNT }) => String(INVOICE_AMOUNT ?? TOTAL_PO_AMOUNT));
    const places = Math.max(0, ...amounts.map((amount) => amount.split('.')[1]?.length ?? 0));
    if (rows.length)
      change(fm, {
        set: { [count]: String(rows.length), [total]: rounded(plus(...amounts), places), INPUT_DEBIT_ACC_NO: get(fm, 'INPUT_CIF') },
      });
  };
  const isDecided: Step = (fm) => {
    if (isOn(fm, PROGRAM_ENDED)) return refuse(say('LBL_PROGRAM_ENDED'));
    if (!action || get(fm, action) === 'A') return;
    if (!isRejected(fm)) return (change(fm, { mark: { [action]: say('LBL_SEL_DECISION') }, focus: action }), false);
    const missing = ['REJECT_REASON', 'REJECT_REMARKS'].find((field) => !get(fm, field).trim());
    if (!missing) return;
    change(fm, { mark: { [missing]: say(missing === 'REJECT_REASON' ? 'LBL_SEL_REJ_REASON' : 'LBL_SEL_REJ_REMARKS') }, focus: missing });
    return false;
  };
  // When nothing is rejected, the bank wants a blank for the reason. The form keeps what the user has typed: they may reject after all.
  const orBlank = (value: unknown, data: Record<string, unknown>): unknown => (data[action] === 'A' ? ' ' : value);
  defineForm({
    formId,
    sent: action ? { REJECT_REASON: orBlank, REJECT_REMARKS: orBlank } : {},
    shown: {
      ...(action && { REJECT_REASON: isRejected, REJECT_REMARKS: isRejected }),
      ...(panel === 'INV_GRID_PANEL' && { [panel]: isRead }),
    },
    on: join(
      savedTransaction,
      {
        vyrpreinitialize: { form: () => ({ REJECT_REMARKS: { allowSpaces: true } }) },
        vyrexternalplugin: { [panel]: draw(records) },
        vyrafterinitialized: { form: [sum, redraw(records)] },
      },
      more,
    ),
    buttons: { [container]: { SUBMIT: [isDecided, send], CONFIRM: [isDecided, send], CLEAR: [clear(), sum] } },
  });
}

/** Finds out whether the programme of the chosen orders has ended. */
const isStill: Rule = async (fm) => {
  const { PROGRAM_ID, CHOSEN_ROWS: [first = {}] = [] } = opened(fm);
  if (get(fm, 'exdata') !== 'BTN_REC_PURCHASE' || isRead(fm)) return;
  const { PROG_EXP_DATE } = await ask<{ PROG_EXP_DATE?: string }>(acceptOrder.codes, 'FETCH_PROG_DATE', {
    RELATIONSHIP_ID: PROGRAM_ID || first.PROGRAM_ID,
  });
  change(fm, { set: { [PROGRAM_ENDED]: isPast(PROG_EXP_DATE) ? 'Y' : '' } });
};

define({ order: acceptInvoice, records: 'RECORD', count: 'NUM_INVOICE', total: 'TOT_INVOICE_AMT', action: 'INV_ACTION' });
define({
  order: acceptPresented,
  records: 'RECORD',
  count: 'NO_OF_INV',
  total: 'TOT_INV_AMT',
  action: 'INV_ACTION',
  panel: 'INV_GRID_PANEL',
});
define({
  order: acceptOrder,
  records: 'PO_ACCEPTANCE_RECORD',
  count: 'NO_OF_PO',
  total: 'TOT_AMT_PO',
  action: 'ACTION_TYPE',
  panel: 'WGT_RECORD',
  more: { vyrafterinitialized: { form: isStill } },
});
define({ order: cancelInvoice, records: 'RECORD', count: 'NO_OF_INVOICES', total: 'TOT_AMT_INVOICES' });
define({ order: cancelOrder, records: 'RECORD', count: 'NO_OF_PO', total: 'TOT_AMT_PO' });
define({ order: writeOff, records: 'RECORD', count: 'NUM_INVOICE', total: 'AMOUNT' });

// Orders and invoices between a buyer and a seller: how each form opens, what it is for, where its rules are, and what rows offer.
import { convertStringToDateObject } from '../../framework/forms/formats';
import { VFLR, VMHR } from '../../framework/core/registries';
import { entriesOf } from '../../framework/core/lists';
import { TMM, type MenuNode, type ViewRecord } from '../../framework/views/model';
import { VWEC } from '../../framework/views/multi-view';
import { pick, same, type Fill } from '../shell/fill';
import { defineList, takeHandler } from '../shell/list';
import { late, opener, rowMenu, workspaceMenu, type Opener, type Opening, type Run } from '../shell/open';
import { transactionForm, type TransactionForm } from '../shell/transactions';
import { marketFile } from '../uploads';
import { isAboveZero, named } from './rows';
import { say } from './say';
import type { Codes } from '../shell/ask';
import type { Row } from '../shell/form';

/**
 * All four codes are plain strings, so the compiler can't notice when two of them are swapped: the
 * order is product, sub-product, function, page.
 */
const codes = (product: string, subProduct: string, functionCode: string, page: string): Codes => ({
  product,
  subProduct,
  function: functionCode,
  page,
});
/**
 * `more` is spread last, so a form can replace even the `CANCEL` exit set here. `rules` is handed
 * on as a function and not called here, so defining a form doesn't load the module with its rules.
 */
const made = (form: string, container: string, of: Codes, rules: () => Promise<unknown>, more: Partial<Opening> = {}): TransactionForm =>
  transactionForm({ form, container, codes: of, exit: 'CANCEL', rules, ...more });

// ---- writing them

const invoice = () => import('./invoice');
/**
 * The rules must stay behind `import()`. `invoice.ts` imports this constant and reads it while it
 * loads. With a static import it would run before the constant has its value, and throw.
 * `INPUT_SUB_PRODUCT` is what `asked` in `invoice.ts` reads to choose the sub-product of its
 * requests.
 */
export const newInvoice = made('FORM_RECPAY_INVOICE', 'CONTAINER_RECPAY_INVOICE', codes('RCANDPY', 'RCINPO', 'CRINV', 'RP_AI'), invoice, {
  set: { INPUT_SUB_PRODUCT: 'RCINPO' },
});
/**
 * It shares its rules with `newInvoice`. `PYINPO` in `INPUT_SUB_PRODUCT` makes those rules ask the
 * bank as a buyer; without it `asked` would fall back to `RCINPO`, the seller's side.
 */
export const invoiceToPay = made(
  'FORM_RECPAY_INVOICE_EIPP',
  'CONTAINER_RECPAY_INVOICE_EIPP',
  codes('RCANDPY', 'PYINPO', 'CRINV', 'RP_AI'),
  invoice,
  { set: { INPUT_SUB_PRODUCT: 'PYINPO', FUNCTION_CODE: 'CRINV', INT_FRM: 'Y' } },
);
/**
 * `fill` reads as form field, then column of the row. `INV_CCY` matters before the bank's record
 * has arrived: `currencyOf` takes it when `INV_CURR` is empty, and every sum is rounded for that
 * currency.
 */
export const amendedInvoice = made('FORM_RP_AMEND_INV', 'CONTAINER_RECPAY_AMD_INV', codes('RCANDPY', 'RCINPO', 'AMINV', 'RP_AI'), invoice, {
  mode: 'edit',
  fill: { INV_CCY: 'CURRENCY' },
  // `INVOICE_REF_NUMBER` must keep its name here. `load` in `invoice.ts` reads it from
  // `opened(fm)` when the form's own field is empty, and without it the bank couldn't tell which
  // invoice to return.
  extra: ({ INVOICE_NUMBER: invNumber, SUPPLIER_CODE: suppCode, BUYER_CODE: buyCode, PROGRAM_ID: relId, INVOICE_REF_NUMBER }) => ({
    invNumber,
    suppCode,
    buyCode,
    relId,
    INVOICE_REF_NUMBER,
  }),
});

/**
 * One loader serves the four order forms. A module is evaluated once, however often it is
 * imported, so opening a second form doesn't run its definitions again.
 */
const orders = () => import('./orders');
export const newOrder = made('FORM_RP_PO', 'CONTAINER_RP_PO', codes('RCANDPY', 'PYINPO', 'CRPOS', 'CRPO_PGCODE'), orders);
/**
 * The order's number goes into two fields. `PO_NUMBER_BEFORE` still holds the number from the row
 * when `PO_NUMBER` in the form gets another value.
 */
export const amendedOrder = made('FORM_RNP_PO_AMD', 'CONTAINER_RNP_PO_AMD', codes('EIPPRP', 'EPINPO', 'AMPOS', 'R_PO_AMD'), orders, {
  mode: 'edit',
  fill: {
    ...same(
      'CHANGES_READ',
      'PO_REF_NO',
      'PO_NUMBER',
      'PO_DATE',
      'PO_COMPLETION_DATE',
      'SUPPLIER_NAME',
      'SUPPLIER_ID',
      'BUYER_ID',
      'RELATIONSHIP_ID',
    ),
    ORDER_CCY: 'PO_CCY',
    PO_NUMBER_BEFORE: 'PO_NUMBER',
  },
  // The fixed values come after the row, so they win over columns of the same name: a row with
  // `STATUS` 'Raised' is handed on with 'PR'. The four codes repeat those given to `codes` above,
  // and both places have to change together. The spread makes a new object, so the list's row
  // keeps its own status.
  extra: (row) => ({ ...row, PRODUCT: 'EIPPRP', SUB_PRODUCT: 'EPINPO', ACTION: 'AMPOS', PAGE_CODE: 'R_PO_AMD', STATUS: 'PR' }),
});
export const presentedOrder = made('FORM_EIP_PO', 'CONTAINER_EIP_PO', codes('EIP', 'EIPP', 'CNRPO', 'EIP_PO'), orders);
export const amendedPresentedOrder = made('FORM_EIP_PO_AMD', 'CONTAINER_EIP_PO_AMD', codes('EIP', 'EIPP', 'CNRAMEND', 'PO_AMD'), orders, {
  mode: 'edit',
  // The row is handed on as it is, neither copied nor given codes as in `amendedOrder`. Whoever
  // writes into it writes into the object that the opening received.
  extra: (row) => row,
  fill: {
    ...same('CHANGES_READ', 'PO_REF_NO', 'PO_NUMBER', 'PROGRAM_ID', 'BUYER_ID', 'SUPPLIER_NAME'),
    INPUT_PO_DATE: 'PO_DATE',
    PO_COMPL_DATE: 'PO_COMPLETION_DATE',
    SUPLER_ID: 'SUPPLIER_ID',
    ORDER_CCY: 'PO_CCY',
    PO_NUMBER_BEFORE: 'PO_NUMBER',
  },
});

// ---- deciding on them

const decision = () => import('./decision');
/** The rows that a form was opened for. Of several, the first one also gives what they have in common. */
const all = ({ CHOSEN_ROWS, ...row }: Row): Row[] => (CHOSEN_ROWS ?? [row]).map(named);
/** The chosen rows, each with only the fields that the bank needs. */
const chosen = (field: string, fill: Fill): Fill => ({ [field]: (row) => all(row).map((each) => pick(each, fill)) });
/** The numbers of the chosen rows in one text, for the approver. */
const numbers = (field: string, id: string): Fill => ({
  // Two chosen rows with the numbers A1 and A2 give 'A1, A2', and a form opened for a single row
  // gets just 'A1'. A row without a number still takes its place, as an empty text between the
  // commas.
  [field]: (row) =>
    all(row)
      .map((each) => each[id])
      .join(', '),
});
/**
 * `more` comes after the common fields, so it can change where one of them is read from:
 * `acceptInvoice` keeps the name `BUYER_CODE` in each record, but fills it from
 * `BUYER_INTERNAL_CIF`. It acts inside the records only; fields of the form itself are added
 * beside the result.
 */
const invoicesWith = (more: Fill = {}): Fill => ({
  ...chosen('RECORD', {
    ...same(
      // Banks find an invoice by its reference, or by its number, programme and companies.
      ...['INVOICE_NUMBER', 'INVOICE_REF_NUMBER', 'PROGRAM_ID', 'BUYER_CODE', 'SUPPLIER_CODE', 'BUYER_ID', 'SELLER_ID'],
      ...['INVOICE_AMOUNT', 'PAID_AMOUNT', 'CURRENCY', 'INVOICE_DUE_DATE'],
      ...['EARLY_UNTIL', 'EAR_PYMNT_DISCAMT_RECV', 'LATE_AFTER', 'LATE_PYMNTAMT_RECV'],
      'CHANGES_READ',
    ),
    ...more,
  }),
  ...numbers('INVOICE_NUMBERS', 'INVOICE_NUMBER'),
});
/**
 * This can be shared because it holds functions of the row, not values: they run on the row that
 * they are given. The forms spread it into a `fill` of their own, so what one adds doesn't reach
 * the others.
 */
const invoices = invoicesWith();
/**
 * Gives the form the whole rows, with every column, while `RECORD` carries only the picked ones.
 * It is an array also when there is a single row.
 */
const rows = (row: Row): Row => ({ record_data: all(row) });

/**
 * The fields outside `RECORD` are read from the opened row itself, so with several rows they show
 * what belongs to the first. The total is read from `INVOICE_AMT`, while the records take
 * `INVOICE_AMOUNT`: the two columns are not interchangeable here.
 */
export const acceptInvoice = made(
  'FORM_RECPAY_ACC_INV',
  'CONTAINER_RECPAY_ACC_INV',
  codes('RCANDPY', 'PYINPO', 'ACINV', 'RP_AI'),
  decision,
  {
    mode: 'edit',
    extra: rows,
    set: { NUM_INVOICE: '1' },
    fill: {
      // Here the bank wants its own numbers of both companies.
      ...invoicesWith({ BUYER_CODE: 'BUYER_INTERNAL_CIF', SUPPLIER_CODE: 'SELLER_INTERNAL_CIF' }),
      ...same('SUPPLIER_NAME', 'CURRENCY'),
      TOT_INVOICE_AMT: 'INVOICE_AMT',
      INPUT_CIF: 'BUYER_INTERNAL_CIF',
      RELATIONSHIP_ID: 'PROGRAM_ID',
      BUYER_INT_CIF: 'BUYER_INTERNAL_CIF',
    },
  },
);
/**
 * The field for the number of invoices differs from form to form: `NUM_INVOICE` above, `NO_OF_INV`
 * here, `NO_OF_INVOICES` when cancelling. A `set` copied from one to another would fill the wrong
 * field.
 */
export const acceptPresented = made(
  'FORM_EIP_ACCEPT_INVOICE',
  'CONTAINER_EIP_ACCEPT_INV',
  codes('EIP', 'EIPP', 'CNRACINV', 'EIP_ACC'),
  decision,
  {
    extra: rows,
    set: { NO_OF_INV: '1' },
    fill: { ...invoices, SUPP_NAME: 'SELLER_NAME', INV_CCY: 'INV_CCY', TOT_INV_AMT: 'INVOICE_AMOUNT' },
  },
);
export const cancelInvoice = made('RECPAY_CANCEL_INV', 'CANCEL_INV_CONT_RECPAY', codes('RCANDPY', 'RCINPO', 'CNINV', 'RP_AI'), decision, {
  mode: 'edit',
  extra: rows,
  set: { NO_OF_INVOICES: '1' },
  fill: { ...invoices, BUYER_NAME: 'BUYER_NAME', INV_CURRENCY: 'CURRENCY', TOT_AMT_INVOICES: 'INVOICE_AMT', RELATIONSHIP_ID: 'PROGRAM_ID' },
});
/**
 * `PAID_AMOUNT` occurs twice with different sources: in the form it comes from `PAID_AMT`, in each
 * record from the column `PAID_AMOUNT`. `INVOICETYPE` fills two fields, under its own name and as
 * `INVOICE_TYPE`.
 */
export const writeOff = made('FORM_INVOICE_WRTE_OFF', 'CONT_INVOICE_WRTOFF', codes('RCANDPY', 'RCINPO', 'WRINV', 'RP_AI'), decision, {
  mode: 'edit',
  extra: rows,
  fill: {
    ...invoices,
    ...same('BUYER_NAME', 'BUYER_CODE', 'SUPPLIER_CODE', 'INVOICE_REF_NUMBER', 'INVOICE_DATE', 'STATUS', 'INVOICETYPE'),
    INVOICE_CCY: 'CURRENCY',
    SELLEER_NAME: 'CORPORATE_NAME_REC',
    PROGRAM_NAME: 'PROGRAM_ID',
    OUTSTAND_AMOUNT: 'OUT_STANDING_AMT',
    INVOICE_NO: 'INVOICE_NUMBER',
    DUE_DATE: 'INVOICE_DUE_DATE',
    AMOUNT: 'INVOICE_AMT',
    PAID_AMOUNT: 'PAID_AMT',
    INVOICE_TYPE: 'INVOICETYPE',
  },
});
/**
 * The name of the records' field is a parameter because the forms differ: accepting uses
 * `PO_ACCEPTANCE_RECORD`, cancelling uses `RECORD`. The text with the numbers is `PO_NUMBERS` in
 * both.
 */
const order = (field: string): Fill => ({
  ...chosen(
    field,
    same(
      // The same with orders.
      ...['PO_NUMBER', 'PURCHASE_ORD_NO', 'PO_REF_NO', 'PURODR_REF_NUMBER', 'PROGRAM_ID', 'BUYER_CIF', 'SELLER_CIF'],
      ...['TOTAL_PO_AMOUNT', 'CURRENCY', 'PO_COMPLETION_DATE', 'CHANGES_READ'],
    ),
  ),
  ...numbers('PO_NUMBERS', 'PO_NUMBER'),
});
export const acceptOrder = made('FORM_ACC_REJ_PO_RNP', 'CONT_ACC_REJ_PO_RNP', codes('RCANDPY', 'RCINPO', 'ACPOS', 'ACRJPO'), decision, {
  mode: 'edit',
  // Unlike the other decisions, this one passes the row without wrapping it in `record_data`.
  // Where several were chosen, `CHOSEN_ROWS` is still in it.
  extra: (row) => row,
  set: { NO_OF_PO: '1' },
  fill: { ...order('PO_ACCEPTANCE_RECORD'), ...same('BUYER_NAME', 'CURRENCY'), TOT_AMT_PO: 'GRAND_TOT_AMT', INPUT_CIF: 'BUYER_CIF' },
});
/**
 * `OTHER_PARTY` is the buyer here. The entry `CANCEL_OWN_PO` further down reuses this form and
 * replaces only that field with the supplier's name.
 */
export const cancelOrder = made('FORM_CANCEL_PO', 'CONTAINER_CANCEL_PO', codes('EIP', 'EIPP', 'CNRCANPO', 'EIP_PO'), decision, {
  extra: rows,
  set: { NO_OF_PO: '1' },
  fill: { ...order('RECORD'), ...same('SUPPLIER_NAME', 'CURRENCY'), OTHER_PARTY: 'BUYER_NAME', TOT_AMT_PO: 'PURCHASE_ORDER_VALUE' },
});

// ---- paying them

const payment = () => import('./payment');
/** Copies of the chosen invoices: what the user types for them in the form must not change the list. */
const toPay = (field: string): Fill => ({
  // Both payment currencies start as the invoice's own, so an invoice in EUR begins with EUR on
  // either side. `PAYMENT_AMT_INV` starts empty, while the other amounts start at '0.00'.
  [field]: (row) =>
    all(row).map(
      ({ INVOICE_NUMBER, INVOICE_REF_NUMBER, INVOICE_DATE, INVOICE_DUE_DATE, INVOICE_AMOUNT, PAID_AMOUNT, REPORTED_AMT, CURRENCY }) => ({
        INVOICE_NUMBER,
        INVOICE_REF_NUMBER,
        DT: INVOICE_DATE,
        DUE_DT: INVOICE_DUE_DATE,
        INVOICE_AMOUNT,
        PAID_AMOUNT,
        REPORTED_AMT,
        PAYMENT_CCY_INV: CURRENCY,
        PAYMENT_CCY_PAY: CURRENCY,
        PAYMENT_AMT_INV: '',
        PAYMENT_AMT_PAY: '0.00',
        PENALTY_ON_PAYMNT: '0.00',
        ADJUSTMENT_AMT: '0.00',
        OUT_STANDING_AMT_PYMNT: '0.00',
      }),
    ),
  ...numbers('INVOICE_NUMBERS', 'INVOICE_NUMBER'),
});
/**
 * What paying and receiving a payment have in common. `OTHER_PARTY` is left out on purpose of use:
 * it is the supplier for one and the buyer for the other, so each form adds its own.
 */
const settled: Partial<Opening> = {
  mode: 'edit',
  set: { exdata: 'PAY_INVCE' },
  // This is an array with one copy of the row, where the other forms pass an object. Code that
  // reads it has to take the first element.
  extra: (row) => [{ ...row }],
  fill: {
    ...toPay('INV_DTLS_GRID_PI'),
    ...same('SUPPLIER_CODE', 'BUYER_CODE', 'ENTITY_CODE', 'BUYER_INTERNAL_CIF', 'SELLER_INTERNAL_CIF'),
    PROGRAM_NAME: 'PROGRAM_ID',
    INVOICE_CCY: 'CURRENCY',
  },
};
/**
 * `fill` after `...settled` replaces the whole object instead of merging with it. Without
 * `...settled.fill` inside, the form would lose its table of invoices and the codes of both
 * companies.
 */
export const payInvoice = made(
  'FORM_EIPP_PAYINV_PAY',
  'CONT_EIPP_PAYINV_PAY',
  codes('EIPPRP', 'PYINPO', 'INPYTX', 'PAY_PAY_INV'),
  payment,
  { ...settled, fill: { ...settled.fill, OTHER_PARTY: 'SUPPLIER_NAME' } },
);
export const settleInvoice = made('FORM_EIPP_PAYINV', 'CONT_EIPP_PAYINV', codes('EIPPRP', 'RCINPO', 'INPYRC', 'PAY_INV'), payment, {
  ...settled,
  fill: { ...settled.fill, OTHER_PARTY: 'BUYER_NAME' },
});
/**
 * The call below spreads this form and its codes and changes only the function code, so a change
 * made here also holds for payments that are only recorded.
 */
export const payPresented = made(
  'FORM_EIP_TRAN_PAYINVOICE',
  'CONTAINER_EIP_PAYINVOICE',
  codes('EIP', 'EIPP', 'CNRINVPAY', 'EIP_INV_DTLS'),
  payment,
  {
    extra: rows,
    fill: { ...toPay('EIP_INV_DTLS_RECORDS'), ...same('BUYER_ID', 'SELLER_ID'), INVOICE_CCY: 'INV_CCY', OTHER_PARTY: 'SELLER_NAME' },
  },
);
/** A payment from an account at another bank has a function code of its own: here it is only recorded. */
transactionForm({ ...payPresented, codes: { ...payPresented.codes, function: 'CNROFFPAY' } });

// ---- looking at them

const details = () => import('./details');
/** Their rules are in `details`, which opens most of them, the bank's lists the others. */
for (const form of [
  'FORM_EIPPRP_INVOICE_DET',
  'FORM_REC_INVOICE',
  'FORM_PINVOICE_HIST_EIPP',
  'FORM_RINVOICE_HIST_EIPP',
  'FORM_EIP_INVOICE_ITEM',
  'FORM_INVPO_SELLER_VIEW',
  'FORM_P_RNP_PURC_ORD',
  'FORM_R_RNP_PURC_ORD',
  'FORM_PO_SELL_ORDER',
  'FORM_VIEWINVO_SELLER',
  'EIP_FORM_CRDITNOT_DETAILS',
  'PAY_INV_PYMNT_HIST_FORM',
  'EIP_FORM_VIEW_INV_DETAIL',
  'EIP_REC_DTL',
  'EIP_PAYMENT_DTL',
  'FORM_TRAN_AMENDHISTORY',
  'FORM_TRAN_AMENDHIST',
  'FORM_EIP_AMEND_HIS',
  'FORM_EIP_PUR_VIEW_AMEND',
  'FORM_EIPINV_VIEW_REJECT',
  'FORM_EIPPO_VIEW_REJECT',
]) {
  // Only the loader is registered, under each form's name. `details` itself is fetched when
  // something calls it.
  VFLR.registerFiles({ [form]: details });
}
/** Opens a page with what the row itself says. */
const seen = (what: keyof (typeof import('./details'))['seen']): Run => late(async () => (await details()).seen[what]);
/** Opens a page with what the bank says about the row: the list doesn't hold it. */
const told =
  (what: 'payments' | 'changes' | 'presentedChanges' | 'orderChanges' | 'whyRejected' | 'whyOrderRejected' | 'paper'): Run =>
  async ({ record }) =>
    (await details()).tell[what](record!.data);

// ---- virtual accounts

const virtual = () => import('./virtual-accounts');
export const registerVirtual = made('FORM_EIP_REG_VIR_ACC', 'CONT_EIP_REG_VIR_ACC', codes('EIP', 'EIPP', 'EIPREGACC', 'REG_VIR'), virtual);
/**
 * Opened from a row, which supplies the account number and the supplier's name. `registerVirtual`
 * starts from the workspace menu and has no row to read.
 */
export const payVirtual = made('FORM_EIP_ADHOC_VAP', 'CONT_EIP_ADHOC_VAP', codes('EIP', 'EIPP', 'EIPPAYDOC', 'ADHOC_VAP'), virtual, {
  fill: same('VIRTUAL_ACC_NO', 'SUPPLIER_NAME'),
});

// ---- where all this opens

const starts: Record<string, Opening> = {
  RECPAY_CREATE_INV: newInvoice,
  RECPAY_CREATE_INV_EIPP: invoiceToPay,
  RECPAY_CREATE_PO: newOrder,
  EIP_CREATE_PO: presentedOrder,
  EIP_REGISTER_VIRTUAL: registerVirtual,
  EIP_FILE_UPLOAD: { ...marketFile, extra: (_row, call) => ({ configObject: call }) },
};
workspaceMenu(starts);
/** Phones have no workspace menu: this list offers the same forms as icons. */
defineList('WGT_INVOICE_SERVICES', { click: starts });

/**
 * The keys are the menu ids that `lists` uses for its conditions. Both are records with plain
 * string keys, so the compiler doesn't report an id that is spelled differently in the two places.
 */
const ofRows: Record<string, Opener> = {
  RECPAY_ACC_INV_VIEW: acceptInvoice,
  RECPAY_PAY_INVOICE: payInvoice,
  PAY_INV_DETAILS: seen('payable'),
  PAY_INV_PAYMENTS: seen('paid'),
  AMENDMENT_PAY_HY_VIEW: told('changes'),
  RECPAY_AMD_INV_VIEW: amendedInvoice,
  CANCEL_INVOICE_VIEW_RECPAY: cancelInvoice,
  RECPAY_REC_PAY_INVOICE: settleInvoice,
  INVOICE_DEBIT_WRTE_OFF: writeOff,
  REC_INV_DETAILS: seen('receivable'),
  REC_INV_PAYMENTS: seen('received'),
  EIP_ACC_REJ_INV: acceptPresented,
  EIP_INV_PAY: payPresented,
  EIP_VW_INVOICE: told('paper'),
  EIP_VW_ITEM_PAY_DET: seen('items'),
  EIP_VW_PO_DET: seen('orders'),
  EIP_VW_PAYMNT_DET: told('payments'),
  EIP_VW_AMD_HIS: told('presentedChanges'),
  EIP_VW_REJ_REASN: told('whyRejected'),
  AMEND_PO_VIEW: amendedOrder,
  PAY_PO_DETAILS: seen('issued'),
  ACCEPT_REJ_VIEW: acceptOrder,
  REC_PO_DETAILS: seen('ordered'),
  EIP_AMEND_PO: amendedPresentedOrder,
  CANCEL_PO_MENU: cancelOrder,
  CANCEL_OWN_PO: { ...cancelOrder, fill: { ...cancelOrder.fill, OTHER_PARTY: 'SUPPLIER_NAME' } },
  SEL_PO_DETAILS: seen('sold'),
  EIP_VW_INV_DET_MENU: seen('invoiced'),
  EIP_CNR_PO_AMEND: told('orderChanges'),
  EIP_POVW_REJ_REASN: told('whyOrderRejected'),
  CREDIT_NOTE_DETAILS: seen('creditNote'),
  EIP_PAY_VIRTUAL: payVirtual,
  ORDER_AGAIN: { ...newOrder, extra: ({ TEMPLATE_REF_NO }) => ({ TEMPLATE_REF_NO }) },
};
/**
 * Gives the row its common column names before anything reads it, in a new record, so the caller's
 * keeps its own `data`. A call without a record stays without one. For forms that use `all`, a
 * single row passes through `named` a second time, so `named` must cope with its own result.
 */
const withNames =
  (entry: Opener): Run =>
  ({ record, ...call }) =>
    opener(entry)({ ...call, record: record && { ...record, data: named(record.data) } });
rowMenu(Object.fromEntries(Object.entries(ofRows).map(([id, entry]) => [id, withNames(entry)])));

// Which rows offer what. Not every list has all of these fields: where one is missing, the entry is offered, and the bank judges the request.

/** Nothing is left to do. For what has been accepted, or paid in part, each bank has its own words. */
const isClosed = ({ STATUS }: Row): boolean => ['Rejected', 'Cancelled', 'Written off', 'Paid'].includes(STATUS);
/** While a payment of the invoice waits for approval, no second one is offered. */
const isPayable = (row: Row): boolean =>
  row.STATUS !== 'Raised' && !isClosed(row) && isAboveZero(row.OUT_STANDING_AMT) && !isAboveZero(row.PAYINVOICE_COUNT);
/** While a decision waits for approval, no second one is offered. */
const isFree = ({ DECISION_IND }: Row): boolean => DECISION_IND !== 'Y';
/**
 * The default applies only where `STATUS` is undefined: such a row counts as raised, while null or
 * an empty text doesn't. A raised row with `DECISION_IND` 'Y' is still refused.
 */
const isRaised = ({ STATUS = 'Raised', ...row }: Row): boolean => STATUS === 'Raised' && isFree(row);
/**
 * This governs changing and also cancelling one's own orders, so once `AMENDPO_COUNT` is above
 * zero, neither is offered.
 */
const isAmendable = (row: Row): boolean => isRaised(row) && !isAboveZero(row.AMENDPO_COUNT);
/**
 * The day itself is not past yet: on 10 May, a date of 9 May gives true and 10 May gives false.
 * The comparison is with midnight in the time zone of the user's device.
 */
export const isPast = (day?: string): boolean => {
  // A missing or unreadable date counts as not past. If the result is no `Date`, the check below
  // ends there, and an invalid one has the time NaN, which is never smaller.
  const date = convertStringToDateObject(day);
  return date instanceof Date && date.getTime() < new Date().setHours(0, 0, 0, 0);
};
/** Nobody can accept an order that should be completed already. */
const isInTime = ({ PO_COMPLETION_DATE }: Row): boolean => !isPast(PO_COMPLETION_DATE);
/**
 * The bank's flag decides wherever it is present, and the due date is looked at only where it is
 * undefined. Asking for `INVOICE_NUMBER` keeps rows of orders from being marked, since the
 * highlight below is set for every list.
 */
const isOverdue = ({ PAST_DATE_FLG, INVOICE_NUMBER, INVOICE_DUE_DATE }: Row): boolean =>
  PAST_DATE_FLG === undefined ? Boolean(INVOICE_NUMBER) && isPast(INVOICE_DUE_DATE) : PAST_DATE_FLG === 'Y';
/**
 * Only an exact 'N' hides the entry.
 */
const has =
  (flag: string) =>
  (row: Row): boolean =>
    row[flag] !== 'N';
/**
 * Entries without a condition are listed all the same: `restrict` then names them even if the
 * view's own menu tree doesn't contain them.
 */
const always = (): boolean => true;

/**
 * One condition serves two places: the menu of a single row, through `restrict`, and the buttons
 * for several chosen rows, through `openSeveral`. `click` is not checked against any condition.
 */
interface Lists {
  /** Menu item -> whether a row offers it. */
  menu: Record<string, (row: Row) => boolean>;
  click: Opener;
  /** The column with the name of a group's company, and the text for its rows. */
  group?: readonly [name: string, key: string];
}
const invoicesOf = (name: string) => [name, 'LBL_GROUP_INVOICES'] as const;
const ordersOf = (name: string) => [name, 'LBL_GROUP_ORDERS'] as const;
/**
 * The conditions belong to the list, but what an id opens is settled once in `ofRows`:
 * `SEL_PO_DETAILS` stands in two lists and opens the same page from both.
 */
const lists: Record<string, Lists> = {
  WGT_PAY_INV_EIPPRP: {
    click: seen('payable'),
    group: invoicesOf('SUPPLIER_NAME'),
    menu: {
      RECPAY_ACC_INV_VIEW: isRaised,
      RECPAY_PAY_INVOICE: isPayable,
      PAY_INV_DETAILS: always,
      PAY_INV_PAYMENTS: always,
      EIP_VW_PO_DET: has('ORDER_IND'),
      AMENDMENT_PAY_HY_VIEW: has('AMENDED_IND'),
    },
  },
  WGT_REC_INV_EIPPRP: {
    click: seen('receivable'),
    group: invoicesOf('BUYER_NAME'),
    menu: {
      RECPAY_AMD_INV_VIEW: isRaised,
      CANCEL_INVOICE_VIEW_RECPAY: isRaised,
      RECPAY_REC_PAY_INVOICE: isPayable,
      // `isPayable` doesn't look at `DECISION_IND`. With an open amount, no payment waiting and
      // `DECISION_IND` 'Y', the payment above is offered, but the write-off is not.
      INVOICE_DEBIT_WRTE_OFF: (row) => isPayable(row) && isFree(row),
      REC_INV_DETAILS: always,
      REC_INV_PAYMENTS: always,
      EIP_VW_PO_DET: has('ORDER_IND'),
    },
  },
  WGT_EIPP_INVOICE_SUMM: {
    click: seen('payable'),
    group: invoicesOf('SELLER_NAME'),
    menu: {
      EIP_ACC_REJ_INV: isRaised,
      EIP_INV_PAY: isPayable,
      EIP_VW_INVOICE: always,
      EIP_VW_ITEM_PAY_DET: always,
      EIP_VW_PO_DET: has('ORDER_IND'),
      EIP_VW_PAYMNT_DET: always,
      EIP_VW_AMD_HIS: has('AMENDED_IND'),
      EIP_VW_REJ_REASN: has('REJECTED_IND'),
    },
  },
  WGT_EIP_OWN_INVOICES: {
    click: seen('receivable'),
    group: invoicesOf('BUYER_NAME'),
    menu: { RECPAY_REC_PAY_INVOICE: isPayable, REC_INV_DETAILS: always, REC_INV_PAYMENTS: always },
  },
  WGT_PAY_PUR_EIPPRP: {
    click: seen('issued'),
    group: ordersOf('SUPPLIER_NAME'),
    menu: { AMEND_PO_VIEW: isAmendable, CANCEL_OWN_PO: isAmendable, PAY_PO_DETAILS: always },
  },
  WGT_REC_PUR_EIPPRP: {
    click: seen('ordered'),
    group: ordersOf('BUYER_NAME'),
    menu: { ACCEPT_REJ_VIEW: (row) => isRaised(row) && isInTime(row), REC_PO_DETAILS: always },
  },
  WGT_EIP_OWN_ORDERS: {
    click: seen('sold'),
    group: ordersOf('SUPPLIER_NAME'),
    menu: { EIP_AMEND_PO: isAmendable, CANCEL_OWN_PO: isAmendable, SEL_PO_DETAILS: always },
  },
  WGT_SEL_PURCHASE_ORDER: {
    click: seen('sold'),
    group: ordersOf('SUPPLIER_NAME'),
    menu: {
      // Any status that isn't closed will do, not just 'Raised'. `String` lets a missing
      // `WHTHER_FINANCED` pass as not financed instead of throwing, and the lower case makes 'Yes'
      // and 'YES' count alike.
      CANCEL_PO_MENU: ({ INVOICED_IND, WHTHER_FINANCED, ...row }) =>
        !isClosed(row) && isFree(row) && INVOICED_IND !== 'Y' && String(WHTHER_FINANCED).toLowerCase() !== 'yes',
      SEL_PO_DETAILS: always,
      EIP_VW_INV_DET_MENU: has('INVOICED_IND'),
      EIP_CNR_PO_AMEND: has('AMENDED_IND'),
      EIP_POVW_REJ_REASN: has('REJECTED_IND'),
    },
  },
  WGT_BUYER_CREDIT_NOTES: { click: seen('creditNote'), menu: { CREDIT_NOTE_DETAILS: always } },
};
/**
 * Flattens the menu tree, each item before its children: A with the children B and C gives A, B,
 * C. The destructuring would fail on null, so it relies on `entriesOf` to leave such nodes out.
 */
const idsIn = (nodes?: (MenuNode | null)[]): string[] =>
  entriesOf(nodes).flatMap(({ menu_id, child_nodes }) => [menu_id, ...idsIn(child_nodes as MenuNode[] | undefined)]);
/** These lists' views have names that only the bank knows, and users keep views of their own. What the bank adds to the menu stays. */
const restrict = (viewId: string, menu: Lists['menu']): void =>
  VMHR.registerCondition(viewId, ({ data }) => {
    const row = named(data);
    // The tree is read each time the condition runs, not when it is registered. For a view V whose
    // tree also holds X, with one entry D that applies and one that doesn't, the result is V, X,
    // D.
    const others = idsIn(TMM.getContextMenuList(viewId)?.[0]?.child_nodes).filter((id) => !Object.hasOwn(menu, id));
    // The view's own name stands for no item: an empty list would mean that all are offered.
    return [viewId, ...others, ...Object.keys(menu).filter((id) => menu[id](row))];
  });
for (const [widget, { menu, click, group }] of Object.entries(lists)) {
  // The first row speaks for its group, so the group must not be empty. These rows don't pass
  // through `named`: the column has to exist in the list's own data. Three invoices of a supplier
  // S give 'S(3  …)', with the text for invoices in place of the dots.
  const title = (rows: Row[]): string => (group ? `${rows[0][group[0]]}(${rows.length}  ${say(group[1])})` : '');
  defineList(widget, {
    click: { row: withNames(click) },
    on: {
      // Written as a method, not an arrow function, because `this` has to be the list that the
      // event came from. The conditions are registered here because the view's name is known only
      // now; the one in the definition goes before the event's.
      [VWEC.VIEW_CHANGE](viewId: string, definition: ViewRecord) {
        takeHandler(this, viewId, definition);
        restrict(definition.VIEW_MD?.VIEW_ID ?? viewId, menu);
      },
      [VWEC.BBUT_CLICK](id: string, chosenRows: Row[]) {
        // The arrow function keeps the list as `this`. The chosen rows go straight to
        // `openSeveral`, so the opener gets an empty call. For a button that has no entry in
        // `menu`, the condition is undefined.
        return opener(async () => (await import('./several')).openSeveral(this, id, chosenRows, menu[id]))({});
      },
      ...(widget === 'WGT_EIPP_INVOICE_SUMM' && {
        // For the other lists the spread of `false` adds no handler. `told` reads `record.data`,
        // so this argument must be the record around the row, and it arrives without the names
        // that `withNames` would add.
        [VWEC.DRILL_DOWN]: (_value: unknown, _column: string, record: Row) => opener(told('paper'))({ record }),
      }),
      [VWEC.GROUP_TITLE]: title,
      [VWEC.HIGHLIGHT]: (row: Row) => (isOverdue(row) ? 'highred' : ''),
    },
  });
}

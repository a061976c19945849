// Opens a transaction in its product's form. The products register their forms, so nothing here depends on them.
import { frameworkText } from '../../framework/core/bundles';
import { own } from '../../framework/core/vyr';
import { ask, showFailure, text, told } from '../shell/ask';
import { pick, same } from '../shell/fill';
import { EARH, identified, VARH } from '../shell/transactions';
import { usualButtons } from './detail-buttons';
import { GENERIC_DETAILS, isRecall, showDetails } from './details';
import type { ActivityWidget } from './records';
import type { Row } from '../shell/form';
import type { Opening } from '../shell/open';

export { EARH, VARH };

/** Function codes by payment mode, for payments that are changed and shown in the same form. */
const functions: Record<string, string> = {
  BKSRNT: 'CRRNTS',
  UKSRNT: 'CUKRNT',
  BKSIBT: 'CRIBT',
  BKSIFT: 'CRIFT',
  TELTRF: 'CRTTT',
  INDPAY: 'INDTXN',
  UKCBFT: 'UKTTT',
  UTILPAY: 'CRUTIL',
  CARDPAY: 'CRDPI',
  LLDFT: 'CRLLD',
  LOANPYM: 'CRLPT',
};
const editFunctions: Record<string, string> = { ...functions, RMTIFT: 'RMIFT', MESRNT: 'CMERNT' };
const viewFunctions: Record<string, string> = { ...functions, SEPACR: 'CRSEPT', EDIRCARD: 'ECRDPI' };

/** Payments to all kinds of billers have the same form. */
const billers = ['ONLINE', 'OFFLINE', 'PREPAID', 'UTIL_INITIATE'];
const subProductOf = ({ PAYMENT_MODE, SUB_PRODUCT }: Row): string => {
  const mode = String(PAYMENT_MODE || SUB_PRODUCT || '');
  return billers.includes(mode.toUpperCase()) ? 'UTILPAY' : mode;
};

/** The name under which payments are registered once more: it leads to the form for their mode. */
const anyPayment = ['PAYMNT', 'PAYMNT', 'PAYMENT_MODE'] as const;

/**
 * The codes under which a payment's form is registered. Requests to change or
 * end a standing instruction have their own, which don't depend on the mode.
 */
function placeOf(transaction: Row, byMode: Record<string, string>): [product: string, subProduct: string, functionCode: string] {
  const { PRODUCT, SUB_PRODUCT, ACTION, INPUT_SUB_PRODUCT, INPUT_FUNCTION_CODE } = transaction;
  if (SUB_PRODUCT === 'RECPAY' && EARH.has(PRODUCT, SUB_PRODUCT, ACTION)) return [PRODUCT, SUB_PRODUCT, ACTION];
  if (SUB_PRODUCT === 'TINVREQ') return [PRODUCT, SUB_PRODUCT, ACTION];
  // Banks may list the recall of a payment under that payment's own codes. In its form, whoever corrects the recall would pay once more.
  if (isRecall(ACTION)) return [PRODUCT, 'CNCLREQ', ACTION];
  const subProduct = subProductOf(transaction);
  const functionCode = own(byMode, subProduct);
  // A standing instruction has codes of its own, so its data says with which form it was made.
  if (!functionCode && ACTION === 'RECUR') return [PRODUCT, INPUT_SUB_PRODUCT, INPUT_FUNCTION_CODE];
  return [PRODUCT, subProduct, functionCode ?? ACTION];
}

/** Opens a transaction to be changed. There may be no form for it. Nor can a deletion be changed: its form would look like that of a new record. */
function change(place: readonly [string, string, string], transaction: Row): void {
  if (EARH.has(...place) && transaction.INPUT_MODE !== 'AUTH_DELETE') return void EARH.executeHandler(...place, transaction);
  const message = frameworkText('MSG_NO_FORM', 'This can not be changed here. You can delete it and make a new one.');
  void told({ title: text('LBL_MESSAGE'), message });
}

/** Not every list says which payment a standing instruction repeats. Its details do. */
function withMode(transaction: Row, open: (transaction: Row) => void): void {
  const { ACTION, INPUT_FUNCTION_CODE } = transaction;
  if (ACTION !== 'RECUR' || INPUT_FUNCTION_CODE || own(functions, subProductOf(transaction))) return open(transaction);
  void import('../shell/made-with')
    .then(({ detailsOf }) => detailsOf(transaction))
    .then((details) =>
      open({ ...transaction, ...pick(details, same('PAYMENT_MODE', 'INPUT_SUB_PRODUCT', 'INPUT_FUNCTION_CODE', 'FORM_ID')) }),
    );
}

EARH.registerHandler(...anyPayment, (row: Row): void =>
  withMode(row, (transaction) => change(placeOf(transaction, editFunctions), transaction)),
);
VARH.registerHandler(...anyPayment, (row: Row): void =>
  withMode(row, (transaction) => look(placeOf(transaction, viewFunctions), transaction)),
);

/**
 * Shows a payment that the bank investigates. The list has the codes of the
 * investigation; the payment's own are in its details. It can only be read.
 */
async function showInvestigated(transaction: Row): Promise<void> {
  const { TXN_REF_NUM: INPUT_REFERENCE_NO, INPUT_VER_NO, SUB_PRODUCT: subProduct, ACTION } = transaction;
  const codes = { product: 'PAYMNT', subProduct, function: ACTION, page: 'PMNT_TRNFR' };
  try {
    const { DETAIL } = await ask<{ DETAIL: Row }>(codes, 'GET_TXN', { INPUT_REFERENCE_NO, INPUT_VER_NO, MODE: 'VIEW' });
    const { PAYMENT_MODE, FORM_ID } = DETAIL;
    const kind = { PAYMENT_MODE, SUB_PRODUCT: PAYMENT_MODE, ACTION: own(viewFunctions, PAYMENT_MODE) ?? ACTION, FORM_ID };
    VARH.executeHandler(...anyPayment, { ...transaction, ...kind, TXN_INV: 'Y', allowed: [] });
  } catch (error) {
    showFailure(error);
  }
}
/** While the request for an investigation waits for approval, the approver sees the request itself, with its reason. */
VARH.registerHandler('PAYMNT', 'TINVREQ', 'TINVINIT', (transaction: Row) =>
  own(usualButtons, transaction.STATUS) ? GENERIC_DETAILS : showInvestigated(transaction),
);

/** Payments without a form of their own are shown in the form for all transactions. */
for (const [subProduct, functionCode] of Object.entries(viewFunctions)) {
  if (!VARH.has('PAYMNT', subProduct, functionCode)) VARH.registerHandler('PAYMNT', subProduct, functionCode, GENERIC_DETAILS);
}

/** Payments through a gateway can't be changed: the money has already left. */
EARH.registerHandler(
  'PAYMNT',
  'UAEPGS',
  'CRUTIL',
  () => void told({ dialogType: 'ERROR', title: 'Message', message: text('UAEPGS_EDIT_ERRMSG') }),
);

/** Shows a transaction's details. Some entries open a form themselves, and return nothing to show. */
async function show(entry: unknown, transaction: Row): Promise<void> {
  const opening = ((await entry) ?? {}) as Partial<Opening>;
  if (opening.form) await showDetails(opening as Opening, transaction);
}

/** Without a form of its own, a transaction shows in the one for all: nobody should have to approve what they can't read. */
const look = (place: readonly [string, string, string], transaction: Row): void =>
  void show(VARH.has(...place) ? VARH.executeHandler(...place, transaction) : GENERIC_DETAILS, transaction);

export function getEditTransaction(row: Row): void {
  const name = row.PRODUCT === 'PAYMNT' ? anyPayment : ([row.PRODUCT, row.SUB_PRODUCT, row.ACTION] as const);
  change(name, row);
}

export function getViewTranDetails(widget: ActivityWidget, row: Row): void {
  const transaction = { ...identified(row), widObj: widget };
  if (row.PRODUCT === 'PAYMNT') VARH.executeHandler(...anyPayment, transaction);
  else look([row.PRODUCT, row.SUB_PRODUCT, row.ACTION], transaction);
}

export const ActionRenderer = { getEditTransaction, getViewTranDetails };

// Opens a listed transaction in the form of its product. The products register their forms; nobody here knows them.
import { frameworkText } from '../../framework/core/bundles';
import { own } from '../../framework/core/vyr';
import { ask, showFailure, text, told } from '../shell/ask';
import { EARH, VARH } from '../shell/transactions';
import { usualButtons } from './detail-buttons';
import { GENERIC_DETAILS, showDetails } from './details';
import type { ActivityWidget } from './records';
import type { Row } from '../shell/form';
import type { Opening } from '../shell/open';

export { EARH, VARH };

/** The function of a payment by its mode, where one form serves to change it and to look at it. */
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

/** Every kind of biller is paid with the same form. */
const billers = ['ONLINE', 'OFFLINE', 'PREPAID', 'UTIL_INITIATE'];
const subProductOf = ({ PAYMENT_MODE, SUB_PRODUCT }: Row): string => {
  const mode = String(PAYMENT_MODE || SUB_PRODUCT || '');
  return billers.includes(mode.toUpperCase()) ? 'UTILPAY' : mode;
};

/** Payments stand in the registries once more under this name, which leads on to the form of their mode. */
const anyPayment = ['PAYMNT', 'PAYMNT', 'PAYMENT_MODE'] as const;

/** Where the form of a payment stands. Who changes or ends a standing instruction makes no payment by its mode. */
function placeOf(transaction: Row, byMode: Record<string, string>): [product: string, subProduct: string, functionCode: string] {
  const { PRODUCT, SUB_PRODUCT, ACTION, INPUT_SUB_PRODUCT, INPUT_FUNCTION_CODE } = transaction;
  if (SUB_PRODUCT === 'RECPAY' && EARH.has(PRODUCT, SUB_PRODUCT, ACTION)) return [PRODUCT, SUB_PRODUCT, ACTION];
  if (SUB_PRODUCT === 'TINVREQ') return [PRODUCT, SUB_PRODUCT, ACTION];
  const subProduct = subProductOf(transaction);
  const functionCode = own(byMode, subProduct);
  // A standing instruction has codes of its own: its data names the form that it was made with.
  if (!functionCode && ACTION === 'RECUR') return [PRODUCT, INPUT_SUB_PRODUCT, INPUT_FUNCTION_CODE];
  return [PRODUCT, subProduct, functionCode ?? ACTION];
}

/** A product may have no form yet, though the bank lists its transactions. A deletion has nothing to change: its form would look like that of a new record. */
function change(place: readonly [string, string, string], transaction: Row): void {
  if (EARH.has(...place) && transaction.INPUT_MODE !== 'AUTH_DELETE') return void EARH.executeHandler(...place, transaction);
  const message = frameworkText('MSG_NO_FORM', 'This can not be changed here. You can delete it and make a new one.');
  void told({ title: text('LBL_MESSAGE'), message });
}

EARH.registerHandler(...anyPayment, (transaction: Row): void => change(placeOf(transaction, editFunctions), transaction));
VARH.registerHandler(...anyPayment, (transaction: Row): void => look(placeOf(transaction, viewFunctions), transaction));

/** A payment that the bank looks into is listed under the codes of that: what it is, its details say. It is only read. */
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
/** Whoever still decides on the request reads that, and why it was made. */
VARH.registerHandler('PAYMNT', 'TINVREQ', 'TINVINIT', (transaction: Row) =>
  own(usualButtons, transaction.STATUS) ? GENERIC_DETAILS : showInvestigated(transaction),
);

/** Until a payment has a form of its own, approvers read it in the one that fits all. */
for (const [subProduct, functionCode] of Object.entries(viewFunctions)) {
  if (!VARH.has('PAYMNT', subProduct, functionCode)) VARH.registerHandler('PAYMNT', subProduct, functionCode, GENERIC_DETAILS);
}

/** Paid through a gateway: the money has left already. */
EARH.registerHandler(
  'PAYMNT',
  'UAEPGS',
  'CRUTIL',
  () => void told({ dialogType: 'ERROR', title: 'Message', message: text('UAEPGS_EDIT_ERRMSG') }),
);

/** An entry may have opened its form by itself: then it answers nothing that could be shown. */
function show(entry: unknown, transaction: Row): void {
  const { form } = (entry ?? {}) as Partial<Opening>;
  if (form) void showDetails(entry as Opening, transaction);
}

/** Nobody should have to approve what they can't read. */
const look = (place: readonly [string, string, string], transaction: Row): void =>
  show(VARH.has(...place) ? VARH.executeHandler(...place, transaction) : GENERIC_DETAILS, transaction);

export function getEditTransaction(row: Row): void {
  const name = row.PRODUCT === 'PAYMNT' ? anyPayment : ([row.PRODUCT, row.SUB_PRODUCT, row.ACTION] as const);
  change(name, row);
}

export function getViewTranDetails(widget: ActivityWidget, row: Row): void {
  const transaction = { ...row, widObj: widget };
  if (row.PRODUCT === 'PAYMNT') VARH.executeHandler(...anyPayment, transaction);
  else look([row.PRODUCT, row.SUB_PRODUCT, row.ACTION], transaction);
}

export const ActionRenderer = { getEditTransaction, getViewTranDetails };

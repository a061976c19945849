// Requests between companies, by function code: the check when one is sent and, if it differs, the check at its last approval.
import { payingFunctions } from '../approvals';
import { effects } from '../effects';
import { templatePlaces } from '../outcome';
import { refusals, type RefusalCode } from '../refusals';
import type { Answer } from '../share';
import { words } from '../words';
import { findInvoice, findOrder } from './book';
import { amendInvoice, amendOrder, answer, cancelOrder, createInvoice, createOrder, decide } from './changes';
import { pay, payVirtual, register } from './paying';
import type { Request } from './request';

/**
 * Both entries of a pair get the same fields but check them differently. pay(false) refuses a day
 * that isn't a payment day and amounts that have changed since the form read them; pay(true) skips
 * both and asks whether the money is there. The codes that share pay don't differ here: wayOf
 * picks the account, mandate or record from the fields sent.
 */
export const requests: Record<string, readonly [sent: Request, approved?: Request]> = {
  CRINV: [createInvoice],
  AMINV: amendInvoice,
  ACINV: decide(findInvoice, 'buyer', ['Raised'], answer, ['SUPPLIER_NAME', 'INVOICE_NUMBERS', 'TOT_INVOICE_AMT']),
  CNRACINV: decide(findInvoice, 'buyer', ['Raised'], answer, ['SUPP_NAME', 'INVOICE_NUMBERS', 'TOT_INV_AMT']),
  CNINV: decide(findInvoice, 'seller', ['Raised'], () => 'Cancelled', ['BUYER_NAME', 'INVOICE_NUMBERS', 'TOT_AMT_INVOICES']),
  WRINV: decide(findInvoice, 'seller', ['Accepted'], () => 'Written off', ['BUYER_NAME', 'INVOICE_NO', 'OUTSTAND_AMOUNT']),
  CRPOS: [createOrder],
  CNRPO: [createOrder],
  AMPOS: amendOrder,
  CNRAMEND: amendOrder,
  ACPOS: decide(findOrder, 'seller', ['Raised'], answer, ['BUYER_NAME', 'PO_NUMBERS', 'TOT_AMT_PO']),
  CNRCANPO: cancelOrder,
  INPYTX: [pay(false), pay(true)],
  INPYRC: [pay(false), pay(true)],
  CNRINVPAY: [pay(false), pay(true)],
  CNROFFPAY: [pay(false), pay(true)],
  EIPREGACC: [register],
  EIPPAYDOC: [payVirtual(false), payVirtual(true)],
};
templatePlaces.set(
  'CRPOS',
  words('You can order with it: Invoices, Orders, Order again.', 'يمكنك الطلب بواسطته: الفواتير، أوامر الشراء، نماذج أوامر الشراء.'),
);
for (const each of ['INPYTX', 'CNRINVPAY', 'EIPPAYDOC']) payingFunctions.add(each);

export const checks: Record<string, (call: Parameters<Answer>[0]) => (typeof refusals)[RefusalCode][]> = {};
// A row with one entry runs it again at approval, so it must still hold by then: of two waiting
// requests to register the same number, the second to be approved gets NUMBER_TAKEN.
for (const [functionCode, [sent, approved = sent]] of Object.entries(requests)) {
  checks[functionCode] = ({ ledger, user: { gcif }, data }) => {
    // The function that comes back is dropped, so nothing is carried out yet. The check does write
    // into data, though: pay puts INVOICE_SHARES there, which isAsSigned compares with at
    // approval.
    const found = sent({ ledger, gcif, data, reference: data.INPUT_REFERENCE_NO });
    return typeof found === 'string' ? [refusals[found]] : [];
  };
  effects.set(functionCode, (ledger, transaction) => {
    // Its own reference keeps a payment from being counted as another one that uses up the same
    // record.
    const found = approved({ ledger, gcif: transaction.gcif, data: transaction.data, reference: transaction.reference });
    if (typeof found === 'string') return found;
    found(transaction);
  });
}

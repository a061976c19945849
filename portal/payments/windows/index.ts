// The transactions that have a window for banks that don't describe their form.
// At a desk this table loads with the first form, and each window when it opens.
import { amendment, cancellation, utilityPayment } from '../../bills';
import { cardPayment, otherCard } from '../../cards';
import { chequeBook, draft, draftForPlace, managersCheque } from '../../cheques';
import { deliveryCode } from '../../cheques/delivery';
import { handedOver } from '../../cheques/handed-over';
import { kinds } from '../../uploads';
import { domestic, inBank, ownAccount, toCustomer as toCustomerAtOnce } from '../forms';
import { crossBorder, telegraphic } from '../international';
import { ownWindow } from './stand-in';
import type { Codes } from '../../shell/ask';
import type { Row } from '../../shell/form';

export * from './stand-in';

/**
 * Has to stay a dynamic import: `at-home` calls `paymentWindow` with `own`, `toBank` and
 * `toCustomer` as soon as it runs, so they must have their values by then. The three share this
 * loader, because one run of that module defines them all.
 */
const atHome = () => import('./at-home');
export const own = ownWindow({ id: 'OWN_FUND_TRANSFER', forms: [ownAccount], deleted: 'DELETE_SELF_SUCC' }, atHome);
export const toBank = ownWindow({ id: 'DOMESTIC_FUND_TRANSFER', forms: [domestic], deleted: 'DELETE_DOMESTIC_SUCC' }, atHome);
/**
 * The order of the forms counts: `amountRules` reads the preset values of the first one, and
 * `describeWindow` takes its name as the default bundle of texts.
 */
export const toCustomer = ownWindow(
  { id: 'PAYMENTS_TO_FERQ_CUSTOMERS', forms: [inBank, toCustomerAtOnce], deleted: 'DELETE_THIRD_SUCC' },
  atHome,
);
/**
 * In `known` the window's own field wins, and an empty text counts as missing. With `PURPOSE` and
 * `OTHER_PURPOSE` empty and `TRANS_PURPOSE` "Rent", the purpose becomes "Rent".
 */
export const toAbroad = ownWindow(
  {
    id: 'CROSS_BORDER_TRANSFER',
    forms: [telegraphic, crossBorder],
    deleted: 'DELETE_CROSS_SUCC',
    // The second form calls the code of the bank in between otherwise.
    known: (payment) => ({
      ...payment,
      BENE_BANK_SWIFT_CODE: payment.BENE_BANK_SWIFT_CODE || payment.INTER_BANK_SWIFT_CODE,
      PURPOSE: payment.PURPOSE || payment.OTHER_PURPOSE || payment.TRANS_PURPOSE,
    }),
  },
  () => import('./abroad'),
);
/**
 * `isOnce` makes `describeWindow` add the rule that closes a regular payment opened for editing,
 * with a message.
 */
export const toCard = ownWindow(
  {
    id: 'CREDIT_CARD_PAYMENT',
    forms: [cardPayment],
    listed: [otherCard],
    deleted: 'Credit Card Payment Request Deleted Successfully',
    stored: { INPUT_ACTION: 'INIT_ACTION' },
    modes: { VIEW: 'CARD_VIEW', EDIT: 'CARD_MODIFY' },
    isOnce: true,
  },
  () => import('./card'),
);

const standing = () => import('./standing');
/** The details of such a request call the frequency otherwise, and the instruction, which the bank couldn't find without its reference. */
const asInstruction = ({ PAY_EVERY: EXEC_FREQ, OD_HOST_REF_NO: SI_REF_NO, ...made }: Row): Row => ({
  ...(SI_REF_NO && { SI_REF_NO }),
  ...made,
  ...(EXEC_FREQ && { EXEC_FREQ }),
});
/**
 * In `asInstruction` the place of each spread decides who wins: a `SI_REF_NO` already in the
 * request replaces the one from `OD_HOST_REF_NO`, whereas `PAY_EVERY` replaces an `EXEC_FREQ`.
 * With `PAY_EVERY` "M" and `EXEC_FREQ` "W", the result is "M".
 */
const instruction = (PAGE_CODE_TYPE: string) => ({ stored: { PAGE_CODE_TYPE }, known: asInstruction });
export const otherDays = ownWindow({ id: 'PAYMENT_FORM', forms: [amendment], ...instruction('AUTH_DETAIL') }, standing);
export const noMore = ownWindow({ id: 'CANCEL_FORM', forms: [cancellation], ...instruction('AUTH_CNDETAIL') }, standing);

// ---- windows that stand beside their products

export const utilityWindow = ownWindow(
  { id: 'UTILITY_PAYMENT', forms: [utilityPayment], deleted: 'DELETE_UTIL_SUCC', isOnce: true },
  () => import('../../bills/utility-window'),
);
const drafts = () => import('../../cheques/draft-windows');
/**
 * What `handedOver` returns wins over the request's own fields. The delivery method is taken out
 * and put back only as its code, so an empty one leaves no key at all.
 */
const known = (made: Row): Row => {
  const { DELIVERY_METHOD: way = '', ...found } = { ...made, ...handedOver(made, 'window') };
  return { ...found, ...(way && { DELIVERY_METHOD: deliveryCode(way) }) };
};
export const draftWindow = ownWindow({ id: 'DEMAND_DRAFT', forms: [draft, draftForPlace], deleted: 'DELETE_DD_SUCC', known }, drafts);
export const managersChequeWindow = ownWindow({ id: 'MANAGER_CHEQUE', forms: [managersCheque], deleted: 'DELETE_MC_SUCC', known }, drafts);
export const bookWindow = ownWindow(
  { id: 'INITIATE_CHEQUE_BOOK_WINDOW', forms: [chequeBook], deleted: 'Cheque Book Request txn no Deleted successfully' },
  () => import('../../cheques/book-window'),
);

const files = () => import('../../uploads/window');
const ofFiles: Codes = { product: 'PAYMNT', subProduct: 'BULKPAY', function: 'BULKUP', page: 'BLK_UPLOAD' };
const review = { container: '', codes: ofFiles };
/**
 * `codes` follows the spread, so the window uses `ofFiles` even where the kind of upload brings
 * codes of its own.
 */
export const uploadWindow = ownWindow({ id: 'FILEUPLOAD_WINDOW', forms: [{ ...kinds.BULK_PAYMENT, codes: ofFiles }] }, files);
export const fileWindow = ownWindow(
  {
    id: 'FILE_TRANSACTION_DETAIL',
    forms: [
      { ...review, form: 'FORM_FILE_VER' },
      { ...review, form: 'FORM_FILE_VER_PAYROLL' },
    ],
    deleted: 'DELETE_FILE_SUCC',
  },
  files,
);

// Which payments have a window of the app's own. At a desk this table loads with the first form, and a window when it opens.
import { amendment, cancellation } from '../../bills';
import { cardPayment, otherCard } from '../../cards';
import { domestic, inBank, ownAccount, toCustomer as toCustomerAtOnce } from '../forms';
import { crossBorder, telegraphic } from '../international';
import { ownWindow } from './stand-in';
import './others';

export * from './stand-in';

const atHome = () => import('./at-home');
export const own = ownWindow({ id: 'OWN_FUND_TRANSFER', forms: [ownAccount], deleted: 'DELETE_SELF_SUCC' }, atHome);
export const toBank = ownWindow({ id: 'DOMESTIC_FUND_TRANSFER', forms: [domestic], deleted: 'DELETE_DOMESTIC_SUCC' }, atHome);
export const toCustomer = ownWindow(
  { id: 'PAYMENTS_TO_FERQ_CUSTOMERS', forms: [inBank, toCustomerAtOnce], deleted: 'DELETE_THIRD_SUCC' },
  atHome,
);
export const toAbroad = ownWindow(
  { id: 'CROSS_BORDER_TRANSFER', forms: [telegraphic, crossBorder], deleted: 'DELETE_CROSS_SUCC' },
  () => import('./abroad'),
);
export const toCard = ownWindow(
  {
    id: 'CREDIT_CARD_PAYMENT',
    forms: [cardPayment, otherCard],
    deleted: 'Credit Card Payment Request Deleted Successfully',
    stored: { INPUT_ACTION: 'INIT_ACTION' },
    modes: { VIEW: 'CARD_VIEW', EDIT: 'CARD_MODIFY' },
  },
  () => import('./card'),
);

const standing = () => import('./standing');
export const otherDays = ownWindow({ id: 'PAYMENT_FORM', forms: [amendment], stored: { PAGE_CODE_TYPE: 'AUTH_DETAIL' } }, standing);
export const noMore = ownWindow({ id: 'CANCEL_FORM', forms: [cancellation], stored: { PAGE_CODE_TYPE: 'AUTH_CNDETAIL' } }, standing);

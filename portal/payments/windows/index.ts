// Which payments have a window of the app's own. This loads with the page, and the windows when one opens.
import { ownWindow } from '../../shell/own-windows';
import { domestic, inBank, ownAccount } from '../forms';
import { telegraphic } from '../international';

const atHome = () => import('./at-home');
export const own = ownWindow({ id: 'OWN_FUND_TRANSFER', form: ownAccount, deleted: 'DELETE_SELF_SUCC' }, atHome);
export const toBank = ownWindow({ id: 'DOMESTIC_FUND_TRANSFER', form: domestic, deleted: 'DELETE_DOMESTIC_SUCC' }, atHome);
export const toCustomer = ownWindow({ id: 'PAYMENTS_TO_FERQ_CUSTOMERS', form: inBank, deleted: 'DELETE_THIRD_SUCC' }, atHome);
export const toAbroad = ownWindow(
  { id: 'CROSS_BORDER_TRANSFER', form: telegraphic, deleted: 'DELETE_CROSS_SUCC' },
  () => import('./abroad'),
);

// The buttons below a list open the same forms as the rows' menus, for all chosen rows together.
import { eachOnce } from '../shell/list';
import { actOn, type Opening } from '../shell/open';
import { named } from './rows';
import { refuse, say } from './say';
import { acceptInvoice, acceptOrder, acceptPresented, cancelOrder, payPresented } from '.';
import type { MultiView } from '../../framework/views/multi-view';
import type { Row } from '../shell/form';

const forms: Record<string, Opening> = {
  EIP_INV_PAY: payPresented,
  EIP_ACC_REJ_INV: acceptPresented,
  RECPAY_ACC_INV_VIEW: acceptInvoice,
  ACCEPT_REJ_VIEW: { ...acceptOrder, set: { ...acceptOrder.set, exdata: 'BTN_REC_PURCHASE' } },
  CANCEL_PO_MENU: cancelOrder,
};
/** A programme may have several sellers or buyers: no money for one of them goes to another. */
const parties = ['PROGRAM_ID', 'SELLER_NAME', 'SUPPLIER_NAME', 'BUYER_NAME'];
/** Why the chosen rows can't go into one form: its text -> whether it applies. */
const problems: Record<string, (chosenRows: Row[], offers: (row: Row) => boolean) => boolean> = {
  LBL_SELECTION: (each) => !each.length,
  LBL_ERR_MSG_MAX_SEL: (each) => each.length >= 50,
  LBL_ERR_STATUS: (each, offers) => !each.every(offers),
  LBL_ERR_PARTNER: (each) => each.some((row) => parties.some((field) => row[field] !== each[0][field])),
  LBL_ERR_CURRENCY: (each) => each.some(({ CURRENCY }) => CURRENCY !== each[0].CURRENCY),
};

/** `offers` says whether the menu of a row has that button's form. */
export function openSeveral(that: MultiView, id: string, rowsOfList: Row[], offers: (row: Row) => boolean): unknown {
  const chosenRows = eachOnce(rowsOfList.map(named), ({ INVOICE_REF_NUMBER = '', PO_REF_NO = '' }) => INVOICE_REF_NUMBER + PO_REF_NO);
  const problem = Object.keys(problems).find((key) => problems[key](chosenRows, offers));
  return problem ? refuse(say(problem)) : actOn(forms[id])({ record: { that, data: { ...chosenRows[0], CHOSEN_ROWS: chosenRows } } });
}

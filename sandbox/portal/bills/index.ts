/*
 * Joins the shares for billers, payments, standing instructions and invoices into one list, and
 * adds the places from which users reach them: a start list, a workspace and its menu. The two
 * tables of labels feed both the start list and the menu, so an entry added to either table
 * appears in both places.
 */
import { formMenu, forPhones, startList, startMenu, workspace, workspaceMenu } from '../build';
import type { Share } from '../share';
import type { Pair } from '../words';
import { invoices } from './invoices';
import { payees } from './payees';
import { sadad } from './sadad';
import { billPayments } from './payments';
import { standing } from './standing';

/** What a company starts here: entries that the app knows, and forms by their containers. A phone shows icons where a desk has a menu. */
const entries: Record<string, Pair> = {
  BILL_PAYMENT: ['Pay a bill', 'سداد فاتورة'],
  UTILITY_PAYMENT: ['Pay a registered biller', 'سداد لمفوتر مسجل'],
  PAYEE_LIB: ['Register a biller', 'تسجيل مفوتر'],
};
/**
 * The keys are container ids and must match those that the forms' shares declare, such as
 * CONTAINER_ARAMCO.
 */
const forms: Record<string, Pair> = {
  CONTAINER_UTILPAY: ['Pay a provider', 'سداد لمزود خدمة'],
  CONTAINER_UTILPAY_PGS: ['Pay through the gateway', 'سداد عبر بوابة الدفع'],
  CONTAINER_ARAMCO: ['Pay supplier invoices', 'سداد فواتير الموردين'],
  CONT_SADAD_BIL_REG: ['Register a SADAD biller', 'تسجيل مفوتر سداد'],
};

/**
 * The workspace refers to widgets by id alone, including those for cards, so renaming a widget
 * means changing it here, too.
 */
export const bills: Share[] = [
  ...payees,
  ...billPayments,
  ...standing,
  ...sadad,
  ...invoices,
  startList({
    widget: 'WGT_BILL_SERVICES',
    title: ['Pay and register', 'السداد والتسجيل'],
    codes: ['PAYMNT', 'UTILPAY', 'CRUTIL'],
    icons: { ...entries, ...forms },
  }),
  forPhones(
    workspace(
      'BILLS',
      ['Bills and cards', 'الفواتير والبطاقات'],
      [
        [['Billers', 'المفوترون'], 'WGT_BILLERS', 'WGT_PAYEE_WAITING', 'WGT_SADAD_BILLERS', 'WGT_SADADMOI_BILLERS', 'WGT_BILL_SERVICES'],
        [['Paid', 'المسددة'], 'WGT_BILL_PAYMENTS'],
        [['Regular', 'المتكررة'], 'WGT_STANDING_INS'],
        [['Cards', 'البطاقات'], 'WGT_ED_CARD_SUMMARY', 'WGT_CARD_TXN_SUMMARY', 'WGT_CARD_SERVICES'],
      ],
    ),
    'WGT_BILL_SERVICES',
    'WGT_CARD_SERVICES',
  ),
  workspaceMenu('BILLS', { NEW_BILL: { label: ['New', 'جديد'], entries: { ...startMenu(entries), ...formMenu(forms) } } }),
];

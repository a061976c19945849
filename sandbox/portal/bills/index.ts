import { formMenu, forPhones, startList, startMenu, workspace, workspaceMenu } from '../build';
import type { Share } from '../share';
import type { Pair } from '../words';
import { invoices } from './invoices';
import { payees } from './payees';
import { sadad } from './sadad';
import { billPayments } from './payments';
import { standing } from './standing';

/** What a company starts here. A phone shows icons where a desk has a menu. */
const services = {
  BILL_PAYMENT: ['Pay a bill', 'سداد فاتورة'],
  UTILITY_PAYMENT: ['Pay a registered biller', 'سداد لمفوتر مسجل'],
  UTILITY_PROVIDER: ['Pay a provider', 'سداد لمزود خدمة'],
  UTILITY_GATEWAY: ['Pay through the gateway', 'سداد عبر بوابة الدفع'],
  INVOICE_PAYMENT: ['Pay supplier invoices', 'سداد فواتير الموردين'],
  PAYEE_LIB: ['Register a biller', 'تسجيل مفوتر'],
  SADAD_BILLER: ['Register a SADAD biller', 'تسجيل مفوتر سداد'],
} satisfies Record<string, Pair>;
const { BILL_PAYMENT, UTILITY_PAYMENT, UTILITY_PROVIDER, UTILITY_GATEWAY, INVOICE_PAYMENT, PAYEE_LIB, SADAD_BILLER } = services;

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
    icons: services,
  }),
  forPhones(
    workspace(
      'BILLS',
      ['Bills and cards', 'الفواتير والبطاقات'],
      [
        [['Billers', 'المفوترون'], 'WGT_BILLERS', 'WGT_PAYEE_WAITING', 'WGT_SADAD_BILLERS', 'WGT_SADADMOI_BILLERS', 'WGT_BILL_SERVICES'],
        [['Paid', 'المسددة'], 'WGT_BILL_PAYMENTS'],
        [['Regular', 'المتكررة'], 'WGT_STANDING_INS'],
        [['Cards', 'البطاقات'], 'WGT_ED_CARD_SUMMARY', 'WGT_CARD_SERVICES'],
      ],
    ),
    'WGT_BILL_SERVICES',
    'WGT_CARD_SERVICES',
  ),
  workspaceMenu('BILLS', {
    NEW_BILL: {
      label: ['New', 'جديد'],
      entries: {
        ...startMenu({ BILL_PAYMENT, UTILITY_PAYMENT }),
        ...formMenu({ CONTAINER_UTILPAY: UTILITY_PROVIDER, CONTAINER_UTILPAY_PGS: UTILITY_GATEWAY, CONTAINER_ARAMCO: INVOICE_PAYMENT }),
        ...startMenu({ PAYEE_LIB }),
        ...formMenu({ CONT_SADAD_BIL_REG: SADAD_BILLER }),
      },
    },
  }),
];

import type { Share } from '../share';
import { workspaceMenus } from './workspaces';

/** What the desktop's header says. */
export const menus: Share[] = [
  ...workspaceMenus,
  {
    texts: {
      CUSER: {
        IPAD_DOC_NAME: ['UserGuide.pdf', 'UserGuide.pdf'],
        DOC_NAME: ['Charges.pdf', 'Charges.pdf'],
        LBL_INITIATE: ['Treasury', 'الخزينة'],
        LBL_REFERENCE_DATA: ['Rates and dates', 'الأسعار والمواعيد'],
        LBL_INVESTMENTS: ['Investments', 'الاستثمارات'],
        LBL_INTERCOMPANY: ['Intercompany', 'بين الشركات'],
        LBL_LIQUIDITY: ['Beneficiaries', 'المستفيدون'],
        LBL_OTHER_SERVICES: ['Services', 'الخدمات'],
        Beneficiary: ['Beneficiary', 'مستفيد'],
        Payee: ['Biller', 'مفوتر'],
        LBL_INVSTS: ['Deposit', 'وديعة'],
        LBL_SWEEP: ['Sweep structure', 'هيكل تحويل الأرصدة'],
        LBL_ICLD: ['Loan drawdown', 'سحب قرض'],
        LBL_ICLOANAGREEMENT: ['Loan agreement', 'اتفاقية قرض'],
        LBL_CUSTMR_RATE: ['My rates', 'أسعاري'],
        LBL_STNRD_RATES: ['Standard rates', 'الأسعار القياسية'],
        LBL_FXRATE: ['Exchange rates', 'أسعار الصرف'],
        'LBL_CUT-OFF_TIME': ['Cut-off times', 'مواعيد الإقفال'],
        LBL_HOLIDAY_VIEW_REF_DATA: ['Holidays', 'العطلات'],
        LBL_BOOK: ['Book a deposit', 'ربط وديعة'],
        LBL_UPD_PREFERENCES: ['Preferences', 'التفضيلات'],
        LBL_UPD_CONTACTDET: ['Contact details', 'بيانات الاتصال'],
        LBL_CONTACTBANK: ['Write to the bank', 'مراسلة البنك'],
      },
    },
  },
];

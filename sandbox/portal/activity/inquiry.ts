import { list, workspaceMenu, type Column } from '../build';
import { daysFromNow } from '../dates';
import type { Rows, Share } from '../share';
import type { Fields } from '../transactions';
import { words, type Pair } from '../words';

type Held = [type: string, status: string, name: Pair, amount: string, currency: string, start: number, end: number];
const held: Held[] = [
  ['TIMEDE', 'ACTIVE', ['Three months', 'ثلاثة أشهر'], '250000.00', 'EUR', -30, 60],
  ['TIMEDE', 'ACTIVE', ['Six months', 'ستة أشهر'], '100000.00', 'USD', -100, 80],
  ['TIMEDE', 'MATURED', ['One month', 'شهر واحد'], '80000.00', 'EUR', -65, -35],
  ['INVST_CD', 'ACTIVE', ['Call deposit', 'وديعة تحت الطلب'], '45000.00', 'EUR', -12, 0],
  ['LOAN_AGRMNTS', 'ACTIVE', ['Cedar Logistics', 'الأرز للخدمات اللوجستية'], '60000.00', 'EUR', -200, 165],
  ['LOAN_AGRMNTS', 'EXPIRED', ['Cedar Retail', 'الأرز للتجزئة'], '20000.00', 'EUR', -500, -135],
  ['STRUCTS', 'ACTIVE', ['Daily sweep', 'ترحيل يومي'], '', '', -90, 275],
  ['STRUCTS', 'SUSPENDED', ['Month-end sweep', 'ترحيل نهاية الشهر'], '', '', -300, 65],
];

const found: Rows = ({ user, params: { INQUIRY_TYPE, STATUS_VAL } }) => held
  .filter(([type, status]) => user.gcif === 'CEDAR' && type === INQUIRY_TYPE && status === STATUS_VAL)
  .map(([, , name, AMOUNT, CURRENCY, start, end]): Fields =>
    ({ NAME: words(...name), AMOUNT, CURRENCY, START_DATE: daysFromNow(start), END_DATE: daysFromNow(end) }));

const amount: Column = ['AMOUNT', ['Amount', 'المبلغ'], 'amount', { LINKED_SOURCE_CCY: 'CURRENCY', FLD_APPEND_CURRENCY_MODE: 'SUFFIX' }];
const days: Column[] = [['START_DATE', ['Since', 'منذ'], 'date'], ['END_DATE', ['Until', 'حتى'], 'date']];
const views: Record<string, [title: Pair, ...columns: Column[]]> = {
  INVST_INQUIRY_VIEW: [['Deposits', 'الودائع'], ['NAME', ['Deposit', 'الوديعة']], amount, ...days],
  AGRMNT_INQUIRY_VIEW: [['Loan agreements', 'اتفاقيات القروض'], ['NAME', ['Borrower', 'المقترض']], amount, ...days],
  CASH_CON_INQUIRY_VIEW: [['Structures', 'الهياكل'], ['NAME', ['Structure', 'الهيكل']], ...days],
};

/** What the company holds and has agreed on, now and before. */
export const inquiry: Share[] = [
  ...Object.entries(views).map(([widget, [title, ...columns]]) => list({ widget, title, columns, rows: found, more: { FLD_TOOLS_LIST: 'refresh,print,excel' } })),
  workspaceMenu('LIQUIDITY', { INQUIRY: ['Look up', 'استعلام'] }),
  {
    replies: {
      'INIT_ACTION VSBLTY': () => ({ response: { value: { ALL_RECORDS: Object.keys(views).map((VIEW_ID, index) => ({ VIEW_ID, DEFAULT_VIEW_IND: index ? 'N' : 'Y' })) } } }),
    },
    texts: { CUSER: {
      LBL_INQUIRY: ['Look up', 'استعلام'], LBL_INQUIRY_TYPE: ['What', 'النوع'], LBL_STATUS_VAL: ['Status', 'الحالة'],
      LBL_TIMEDE: ['Time deposits', 'ودائع لأجل'], LBL_INVST_CD: ['Call deposits', 'ودائع تحت الطلب'], LBL_UTD: ['Unfixed deposits', 'ودائع غير محددة'],
      LBL_LOAN_AGRMNTS: ['Loan agreements', 'اتفاقيات القروض'], LBL_STRUCTS: ['Structures', 'الهياكل'], LBL_ACTIVE: ['Active', 'سارية'],
      LBL_MATURED: ['Matured', 'مستحقة'], LBL_EXPIRED: ['Expired', 'منتهية'], LBL_SUSPENDED: ['Paused', 'موقوفة'], LBL_TERMINATED: ['Ended', 'ملغاة'],
    } },
  },
];

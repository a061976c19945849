/*
 * Puts together all that the bank's app gets for liquidity: lists, a workspace with its menu,
 * rights, answers and texts, as one array of shares. The lists at the top take their rows from the
 * sweep modules, and the workspace places them on tabs by widget name. The last share holds the
 * control flow: each key of `replies` joins an action and a page code, and its value answers that
 * call. Loans, cash positions, simulation and calendars are arrays of their own and are spread in,
 * while `help` and `decisions` are single shares.
 */
import { help } from './help';
import { barButton, forPhones, list, workspace, workspaceMenu, type Column } from '../build';
import type { Share } from '../share';
import { sweepCalendars } from './calendars';
import { accountsFor, allStructures, chart, chartTexts, properties } from './charts';
import { decisions } from './decisions';
import { loans } from './loans';
import { cashPositions } from './positions';
import { simulation } from './simulation';
import { structureRows } from './structure-rows';
import { fetch, firstData, readTransaction, save, takeAway, takeInstruction } from './structures';
import { texts } from './texts';

/**
 * The first entry of each column is the field of a row from structureRows, so a renamed field has
 * to change in both places. The third, where there is one, says how to show the value.
 */
const columns: Column[] = [
  ['STR_NAME', ['Structure', 'الهيكل']],
  ['STATUS_DESC', ['Status', 'الحالة']],
  ['NEXT', ['Runs next on', 'التنفيذ التالي في'], 'date'],
  ['LAST', ['Moved last on', 'آخر ترحيل في'], 'date'],
  ['STR_START_DATE', ['Since', 'منذ'], 'date'],
];

/**
 * The widget names tie the parts together: a tab of the workspace shows a list only by the name
 * that the list has here or in one of the spread arrays. In the replies, three ways to send a
 * structure all end in `save`, and two ways to open a sent one in `readTransaction`. The two
 * removals differ in their test: one takes the instruction with the given number, the other takes
 * each instruction that has the account on either side.
 */
export const liquidity: Share[] = [
  help,
  list({
    widget: 'WGT_SWEEP_STRUCTURES',
    title: ['Sweep structures', 'هياكل ترحيل الأرصدة'],
    codes: ['LQDY', 'SWPS', 'CRSTAM'],
    columns,
    rows: structureRows,
    menu: { STR_MANAGE: { label: ['Change', 'تعديل'], needs: 'SAVE_TXN' }, STR_HIERARCHY: ['Look at', 'عرض'] },
  }),
  list({
    widget: 'WGT_STR_ORG',
    title: ['How the money flows', 'حركة الأموال'],
    kind: 'ORG',
    columns: [],
    // The chart needs no rows or columns: `chart` answers its own request,
    // FORMAT_STR_DATE_FOR_ORG_VIEW, and `allStructures` goes along as additional data.
    rows: () => [],
    more: {
      FLD_TOOLS_LIST: 'refresh,collapse,print',
      // For the structure that was pressed last in the chart.
      FLD_BBAR_BUTTONS: { POSITIVE_BUTTONS: [barButton('STR_SIMULATE'), { ...barButton('STR_MANAGE'), ACTION_CODE: 'SAVE_TXN' }] },
    },
    additionalData: allStructures,
  }),
  list({
    widget: 'WGT_INSTR_PROPERTY',
    title: ['Sweep instruction', 'تعليمة ترحيل'],
    rows: properties,
    codes: ['LQDY', 'SWPS', 'CRSTAM'],
    columns: [
      ['PARTICULARS', ['Detail', 'التفصيل']],
      ['VALUE', ['Value', 'القيمة']],
    ],
  }),
  list({
    widget: 'WGT_SWEEP_ACCOUNTS',
    title: ['Accounts', 'الحسابات'],
    codes: ['LQDY', 'SWPS', 'CRSTRC'],
    rows: accountsFor,
    columns: [
      ['ACC_LABEL', ['Account', 'الحساب']],
      ['INSTR_CCY_CODE', ['Currency', 'العملة']],
    ],
  }),
  forPhones(
    workspace(
      'LIQUIDITY',
      ['Liquidity', 'السيولة'],
      [
        [['Cash today', 'النقد اليوم'], 'WGT_CURRENT_DAY'],
        [['All companies', 'كل الشركات'], 'WGT_CROSS_ENTITY'],
        [['Ahead', 'المتوقع'], 'WGT_PROJECTED_CURRENCY_VIEW'],
        [['Structures', 'الهياكل'], 'WGT_SWEEP_STRUCTURES', 'WGT_STR_ORG', 'WGT_INSTR_PROPERTY'],
        [['Loans', 'القروض'], 'WGT_LOAN_AGREEMENTS', 'WGT_ICL_ICLA'],
        [['To approve', 'للاعتماد'], 'WGT_ACT_AUTH_LQDY', 'WGT_SWPCAL_PENDING'],
      ],
    ),
    'WGT_SWPCAL_PENDING',
  ),
  workspaceMenu('LIQUIDITY', { CASHCON_SEARCH: ['Find an account', 'البحث عن حساب'] }),
  decisions,
  ...loans,
  ...cashPositions,
  ...simulation,
  ...sweepCalendars,
  {
    functions: Object.fromEntries(
      ['CRSTRC', 'CRSTAM', 'AMLOSR', 'CRSTSU', 'CRSTCN'].map((FUNCTION) => [FUNCTION, { PRODUCT: 'LQDY', SUBPROD: 'SWPS', FUNCTION }]),
    ),
    makersRights: {
      LQDY: {
        CALL_TO_ACTION_LAYER: ['INIT_SWPS'],
        LV_STRC_CONTEXT_MENU: ['MANAGE_STRUCTURE'],
        MNG_STR_WIN: ['AMEND_CRSTAM', 'AMEND_AMLOSR', 'SUSPEND'],
      },
    },
    replies: {
      'INIT_TXN_ACTION CRSTRC': (call) => ({ success: 'true', INIT_DATA: firstData(call) }),
      'STR_AMD_TI_DETAIL_ACTION SWPS': fetch(true),
      'STR_VIEW_HIERARCHY SWPS': fetch(false),
      'INSTR_SUBMIT SWPS': takeInstruction,
      'FORMAT_STR_DATE_FOR_ORG_VIEW SWPS': chart,
      'DELETE_INSTR_FROM_CACHE SWPS': takeAway(({ INSTR_ID }, params) => String(INSTR_ID) === params.INSTR_ID),
      'DELETE_AN_ACC_FROM_CACHED_INSTRS SWPS': takeAway((row, { ACCOUNT_NO }) =>
        [row.INSTR_SUB_ACC_NO, row.INSTR_MASTER_ACC_NO].includes(ACCOUNT_NO),
      ),
      'SAVE_TXN SWPS': save,
      'MNG_STR_SAVE_TXN SWPS': save,
      'MULTI_INSTR_SAVE_TXN SWPS': save,
      'VIEW_GET_TXN SWPS': readTransaction,
      'EDIT_GET_TXN SWPS': readTransaction,
    },
    texts: {
      WGT_STR_ORG: { ...chartTexts, STR_MANAGE: ['Change the structure', 'تعديل الهيكل'], STR_SIMULATE: ['Try it out', 'تجربته'] },
      LQDY: texts,
      COMMON: {
        DSA_APPLET_FAIL: ['The signature did not work. Nothing is approved.', 'لم ينجح التوقيع. لم يُعتمد شيء.'],
        LA_PRINT_WARN_MSG: [
          'An agreement goes with this. It has to be signed on paper before you approve. Print it now?',
          'توجد اتفاقية مرفقة يجب توقيعها على الورق قبل الاعتماد. هل تريد طباعتها الآن؟',
        ],
        LBL_PRINTAGRMNT: ['Print the agreement', 'طباعة الاتفاقية'],
        LA_REPRINT_QUESTION: ['{0} printed this already. Print another copy?', 'طبعها {0} من قبل. هل تريد طباعة نسخة أخرى؟'],
        LA_IMPORTANT: ['Is the agreement signed?', 'هل وُقعت الاتفاقية؟'],
        LA_IMPORTANT_MESSAGE: ['Go on only with the signed paper before you.', 'تابع فقط إذا كانت النسخة الموقعة أمامك.'],
      },
    },
  },
];

/*
 * Offers one sample sweep structure and answers the calls that list, open, draw and save it. The
 * structure is built anew for each request and nothing is stored: removals and saves are
 * acknowledged, but the next read brings the same three instructions. The chart is the exception
 * in where it gets its data, as it draws the instructions that come with the call and takes only
 * the account names from here.
 */
import { list, workspace, type Column } from '../build';
import { accounts, type Account } from '../data/accounts';
import { daysFromNow } from '../dates';
import { refuse } from '../refusals';
import type { Answer, Share } from '../share';
import type { Fields } from '../transactions';
import { words, type Words } from '../words';

/**
 * The sample instructions pick from this list by position, up to own[5], so it needs at least six
 * accounts, and a new order in the data changes who pays whom.
 */
const own = accounts.filter(({ gcif }) => gcif === 'CEDAR');

/**
 * The id doubles as the priority. The old priority is the id as text unless one is given; the
 * third sample passes an empty one and is also the one that EXISTING_INSTR_ID_LIST leaves out.
 */
const instruction = (id: number, from: Account, to: Account, type: Words, old = String(id)): Fields => ({
  INSTR_ID: id, INSTR_PRIORITY: id, OLD_INSTR_PRIORITY: old, INSTR_SUB_ACC_NO: from.number, INSTR_MASTER_ACC_NO: to.number, SWP_TYPE_DESC: type,
});
/**
 * The two kinds of sweep are only wording: no balance is worked out from them here.
 */
const zero = words('Everything goes up', 'يُرحّل كل الرصيد');
const target = words('Keeps 10,000', 'يحتفظ بـ 10,000');

/**
 * A function rather than a constant, so each request gets an object of its own and a start date
 * counted from the day of the request.
 */
const structure = (): Fields => ({
  STR_ID: 'S1', STR_GRPID: 'G1', STR_NAME: 'Daily sweep', STR_START_DATE: daysFromNow(-90), STR_END_DATE: '', PORTAL_SUSPEND_FLG: 'N',
  SUSPEND_FLG: 'N', INPUT_VER_NO: '1', EXISTING_INSTR_ID_LIST: '1,2', PORTAL_SUBPROD: 'SWPS', ENTITLED_HOST_ACC_IDS_LIST: ['1'],
  INSTR_LIST: [instruction(1, own[5], own[0], zero), instruction(2, own[2], own[0], target), instruction(3, own[3], own[2], zero, '')],
});

/** The accounts as trees: whatever takes money and gives none stands on top. */
const chart: Answer = ({ data }) => {
  // Without a list there are no tops either, and the chart comes back empty instead of failing.
  const instructions = (data.INSTR_LIST ?? []) as Fields[];
  // Builds the node of one account and, by calling itself, those of all accounts that pay into it;
  // an account nobody pays into ends the branch. instDetail is the instruction that leads up to
  // the parent.
  const nodeOf = (number: unknown, instDetail: Fields | string): Fields => {
    // The number has to belong to one of the accounts in own, because the name is read from the
    // result without a check.
    const account = own.find((each) => each.number === number)!;
    const below = instructions.filter(({ INSTR_MASTER_ACC_NO }) => INSTR_MASTER_ACC_NO === number);
    return {
      text: { name: account.name, accountno: number, city: words('Main branch', 'الفرع الرئيسي') }, instDetail, visibility: 2,
      children: below.map((each) => nodeOf(each.INSTR_SUB_ACC_NO, each)),
    };
  };
  // Starts with each receiver once, however many pay into it, and then strikes out those that also
  // give. With the sample, accounts 0 and 2 of own receive, while 5, 2 and 3 give, so only 0 is
  // left: below it stand 5 and 2, and below 2 stands 3.
  const tops = new Set(instructions.map(({ INSTR_MASTER_ACC_NO }) => INSTR_MASTER_ACC_NO));
  for (const { INSTR_SUB_ACC_NO } of instructions) tops.delete(INSTR_SUB_ACC_NO);
  return { success: 'true', ORGVIEW_CHART_LIST: [...tops].map((number) => nodeOf(number, ' ')) };
};

/**
 * Only acknowledges the call. The app's changes reach the chart through the list it sends along.
 */
const done: Answer = () => ({ success: 'true' });
const columns: Column[] = [['STR_NAME', ['Structure', 'الهيكل']], ['STR_START_DATE', ['Since', 'منذ'], 'date'], ['STR_ID', ['ID', 'المعرف']]];

/**
 * Reply keys join an action and a function code with a space, and both codes have to be listed
 * under functions. A save is refused only if the name is empty; otherwise it gets the same
 * reference number each time.
 */
export const structures: Share[] = [
  list({
    widget: 'WGT_SWEEP_STRUCTURES', title: ['Sweep structures', 'هياكل تحويل الأرصدة'], codes: ['LQDY', 'SWPS', 'CRSTAM'], columns, rows: () => [structure()],
    menu: { STR_MANAGE: { label: ['Change', 'تعديل'], needs: 'SAVE_TXN' }, STR_HIERARCHY: ['Look at', 'عرض'] },
  }),
  workspace('LIQUIDITY', ['Liquidity', 'السيولة'], [[['Structures', 'الهياكل'], 'WGT_SWEEP_STRUCTURES']]),
  {
    functions: Object.fromEntries(['CRSTRC', 'CRSTAM'].map((FUNCTION) => [FUNCTION, { PRODUCT: 'LQDY', SUBPROD: 'SWPS', FUNCTION }])),
    replies: {
      'STR_AMD_TI_DETAIL_ACTION CRSTAM': () => ({ success: 'true', STRUC_DATA: structure() }),
      'STR_VIEW_HIERARCHY CRSTAM': () => ({ success: 'true', STRUC_DATA: structure() }),
      'FORMAT_STR_DATE_FOR_ORG_VIEW CRSTRC': chart,
      'DELETE_INSTR_FROM_CACHE CRSTRC': done, 'DELETE_AN_ACC_FROM_CACHED_INSTRS CRSTRC': done, 'RELEASE_LOCK CRSTAM': done,
      'MNG_STR_SAVE_TXN CRSTAM': ({ data }) => (data.STR_NAME ? { success: 'true', INPUT_REFERENCE_NO: 'L000001' } : refuse('INVALID_DATA')),
    },
    texts: { LQDY: {
      MNG_STR_WIN_TITLE: ['Sweep structure', 'هيكل تحويل الأرصدة'], LBL_STR_NAME: ['Name', 'الاسم'], LBL_STR_START_DATE: ['From', 'من'],
      LBL_STR_END_DATE: ['Until', 'حتى'], LBL_PORTAL_SUSPEND_FLG: ['Paused', 'موقوف'], LBL_SUSP_FLAG_Y: ['Yes', 'نعم'], LBL_SUSP_FLAG_N: ['No', 'لا'],
      LBL_STR_SUSP_START_DATE: ['Paused from', 'موقوف من'], LBL_STR_SUSP_END_DATE: ['Paused until', 'موقوف حتى'], LBL_VIEW: ['Show as', 'عرض كـ'],
      MNG_STR_WIN_VIEW_DIAG_VIEW: ['Diagram', 'مخطط'], MNG_STR_WIN_VIEW_LIST_VIEW: ['List', 'قائمة'], LBL_CANCEL: ['Cancel', 'إلغاء'],
      LBL_SAVE_AS_DRAFT: ['Save draft', 'حفظ كمسودة'], LBL_SUBMIT: ['Submit', 'إرسال'], LBL_WARNING: ['Please confirm', 'يرجى التأكيد'],
      LBL_WARNING_MSG: ['Remove this instruction?', 'هل تريد حذف هذه التعليمة؟'], LBL_DEL_ACC_WARNING_MSG: ['Remove this account and all its instructions?', 'هل تريد حذف هذا الحساب وكل تعليماته؟'],
      LBL_CANCEL_WARNING_MSG: ['Leave without saving?', 'هل تريد المغادرة دون حفظ؟'], LBL_DELETE_INSTRUCTION: ['Remove instruction', 'حذف التعليمة'],
      LBL_DELETE_ACC: ['Remove account', 'حذف الحساب'], LBL_PRIORITY: ['Order', 'الترتيب'], LBL_SWP_TYPE: ['Sweep', 'تحويل الأرصدة'], LBL_SUB_ACC: ['From', 'من'],
      LBL_MASTER_ACC: ['To', 'إلى'], LBL_NO_INSTR: ['No instructions yet.', 'لا تعليمات بعد.'],
      ERR_STR_DATES_COMP_CHK: ['It can’t end before it begins.', 'لا يمكن أن ينتهي قبل أن يبدأ.'],
      ERR_STRSTART_SUSPSTART_COMP_CHK: ['The structure begins later.', 'يبدأ الهيكل لاحقاً.'],
      ERR_SUSPSTART_SUSPEND_COMP_CHK: ['The pause can’t end before it begins.', 'لا يمكن أن ينتهي الإيقاف قبل أن يبدأ.'],
      TXN_CONF_CRSTAM_RA: ['Sent for approval.', 'أُرسلت للاعتماد.'], TXN_CONF_CRSTAM_DR: ['Saved as a draft.', 'حُفظت كمسودة.'],
    } },
  },
];

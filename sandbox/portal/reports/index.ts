/*
 * Lets users put together, save, run, schedule and delete reports, and declares the widgets, texts
 * and replies for it. A report ID means either a source of the bank or a report of the user's own,
 * and an own report leads back to its source, which supplies the columns and rows. Requests change
 * two lists in the ledger: own holds saved definitions, and written holds finished reports, added
 * by write. Lookups are limited to the user who asks, so another user's ID is treated like an
 * unknown one. The tree, the form and the list of written reports read these lists anew for each
 * request.
 */
import { barButton, form, list, needed, withOverview, workspace } from '../build';
import { pageOf } from '../lists';
import { refuse } from '../refusals';
import type { Answer, Call, Share } from '../share';
import type { Fields } from '../transactions';
import { words, type Pair } from '../words';
import { advices } from './advices';
import { sources, write, type OwnReport } from './books';

/**
 * REPORTS and INFO stand again in the functions at the end and in the rows of written reports.
 * They must agree, since the function code is looked up together with them.
 */
const codesOf = (functionCode: string) => ({ REPORT_PROD_CODE: 'REPORTS', REPORT_SUB_PROD_CODE: 'INFO', REPORT_FUNC_CODE: functionCode });
const sourceOf = (id: unknown) => sources.find((source) => source.id === id);
/**
 * The array is a new one, but the reports in it are the ledger's own objects. Changing a report's
 * members therefore changes the ledger, while adding to or removing from this array does not.
 */
const ownOf = ({ ledger, user }: Call) => ledger.reports.own.filter(({ owner }) => owner === user.id);
/**
 * Searches among the user's reports only, and so serves as the ownership check for saving,
 * running, scheduling and deleting.
 */
const findOwn = (call: Call, id: unknown): OwnReport | undefined => ownOf(call).find((report) => report.id === id);

/**
 * Answers one level at a time. Without a node, or with 'root', it lists the bank's sources; with a
 * source's ID it lists the user's reports made from it; any other node gives no rows. A source is
 * a leaf until the user has a report from it, so after the first report on SYS_TRANSACTIONS that
 * node can be opened. The sourceOf lookup below may be asserted because keep saves a new report
 * only with a source that exists.
 */
const tree: Answer = (call) => {
  const { node = 'root', start, limit } = call.params;
  const own = ownOf(call);
  const rows: Fields[] =
    node === 'root'
      ? sources.map(({ id, name, functionCode }) => ({
          id,
          REPORT_ID: id,
          text: words(...name),
          parentReportId: '-1',
          leaf: !own.some(({ source }) => source === id),
          ...codesOf(functionCode),
        }))
      : own
          .filter(({ source }) => source === node)
          .map(({ id, name, source, schedule }) => ({
            id,
            REPORT_ID: id,
            text: name,
            parentReportId: source,
            leaf: true,
            IS_SCHEDULED: schedule ? 'Y' : 'N',
            ...codesOf(sourceOf(source)!.functionCode),
          }));
  return { response: { value: pageOf(rows, { start, limit }, call.user.language) } };
};

/**
 * Fills the form for a source or for an own report. The order of the members matters: a saved
 * REPORT_FORMAT replaces 'PDF', while the name comes after the saved data, so that the trimmed
 * name wins over the text as it was sent. For a source, own is undefined, its spread adds nothing,
 * and the name offered is the source's first.
 */
const definition: Answer = (call) => {
  const own = findOwn(call, call.params.REPORT_ID);
  const source = sourceOf(own?.source ?? call.params.REPORT_ID);
  if (!source) return refuse('NOT_ENTITLED');
  return {
    response: {
      value: {
        REPORT_FORMAT: 'PDF',
        ...own?.data,
        REPORT_NAME: own?.name ?? source.first,
        MAX_SORT_COLS: '2',
        COLUMNS: source.columns.map(([COLUMN_ID, title, DATA_TYPE]) => ({ COLUMN_ID, COLUMN_NAME: words(...title), DATA_TYPE })),
      },
    },
  };
};

/**
 * The definition arrives as the first entry of a list. If the list is missing or empty, the result
 * is an empty object, whose REPORT_ID matches nothing, so the callers answer with a refusal and do
 * not throw.
 */
const sent = ({ data }: Call): Fields => (data.reportDetails as Fields[] | undefined)?.[0] ?? {};

/** Saves the user's report. One that was made from a report of the bank becomes a new one. */
function keep(call: Call): OwnReport | object {
  const data = sent(call);
  // Undefined when the ID is that of a source: this is what later tells a new report from a change
  // to an old one.
  const known = findOwn(call, data.REPORT_ID);
  const source = known?.source ?? sourceOf(data.REPORT_ID)?.id;
  const name = String(data.REPORT_NAME ?? '').trim();
  if (!source) return refuse('NOT_ENTITLED');
  // The plus sign refuses an empty name, and the trimming above has already removed blanks at the
  // ends. The report being saved is left out of the comparison, or saving it again under its own
  // name would be refused. Names are compared exactly and only among this user's reports: "Sales"
  // and "sales" can stand side by side.
  if (!/^[0-9A-Za-z]+$/.test(name) || ownOf(call).some((each) => each !== known && each.name === name)) return refuse('REPORT_NAME');
  // Changes the report in place, so its ID, source and schedule survive an edit. The data are
  // replaced as a whole, not merged with the former ones.
  if (known) return Object.assign(known, { name, data });
  const report: OwnReport = { id: `REP_${Date.now()}`, owner: call.user.id, source, name, data };
  call.ledger.reports.own.push(report);
  return report;
}
/**
 * Tells the two results of keep apart: a saved report has an owner, while a reply made by refuse
 * there has only success, ERR_CODE and ERR_MESS.
 */
const isKept = (kept: OwnReport | object): kept is OwnReport => 'owner' in kept;

/**
 * The source is looked up before anything is written, so a refused request leaves no written
 * report behind. The ID goes into the record as it was asked for, own report or source, because
 * the list of written reports uses it to find out whether the report still exists. An empty name
 * falls back to the source's first, such as 'AccountBalances'.
 */
function run(call: Call, data: Fields): object {
  const own = findOwn(call, data.REPORT_ID);
  const source = sourceOf(own?.source ?? data.REPORT_ID);
  if (!source) return refuse('NOT_ENTITLED');
  write(call, source, String(data.REPORT_ID), String(data.REPORT_NAME || source.first), data);
  return { success: 'true' };
}

/**
 * Registered at the end of the file under the action, a blank and REPORTS, for example
 * 'SAVE_REPORT REPORTS'. Saving, running and scheduling read the definition through sent, while
 * REPORT_ID for deleting and REPORT_INSTANCE_ID stand directly in the request's data.
 */
const replies: Record<string, Answer> = {
  SAVE_REPORT(call) {
    const kept = keep(call);
    return isKept(kept) ? { success: 'true', reportId: kept.id } : kept;
  },
  SAVE_RUN_REPORT(call) {
    const kept = keep(call);
    // The ID must be replaced: the data of a new report still carry the ID of the source it was
    // made from, and the written report would then count as one of the bank's.
    return isKept(kept) ? run(call, { ...kept.data, REPORT_ID: kept.id }) : kept;
  },
  RUN_REPORT(call) {
    const { REPORT_INSTANCE_ID: id } = call.data;
    if (!id) return run(call, sent(call));
    const written = call.ledger.reports.written.find((each) => each.id === id && each.owner === call.user.id);
    // Runs again with the data kept at the time of writing, so later edits to the saved report do
    // not change the conditions. If the own report has been deleted since, run finds no source and
    // refuses.
    return written ? run(call, written.data) : refuse('NOT_ENTITLED');
  },
  SAVE_SCHEDULE_REPORT(call) {
    const schedule = sent(call);
    const report = findOwn(call, schedule.REPORT_ID);
    if (!report) return refuse('NOT_ENTITLED');
    // Takes the place of any earlier schedule as a whole. From then on the tree gives IS_SCHEDULED
    // as 'Y' for this report.
    report.schedule = schedule;
    return { success: 'true' };
  },
  DELETE_REPORT(call) {
    const { own } = call.ledger.reports;
    const report = findOwn(call, call.data.REPORT_ID);
    if (!report) return refuse('SYSTEM_REPORT');
    // Removes from the ledger's own array, as the filtered copy from ownOf would leave the ledger
    // unchanged. The report was found in that array, so indexOf can't give -1, with which splice
    // would remove the last entry. Reports already written from it stay.
    own.splice(own.indexOf(report), 1);
    return { success: 'true' };
  },
};

/**
 * Serves twice: as the texts of the form's widget and as the list of its buttons. A new entry
 * appears among the positive buttons, in the order written here, unless it is also named in
 * negative.
 */
const buttons: Record<string, Pair> = {
  BTN_SAVE_EDIT: ['Save', 'حفظ'],
  BTN_RUN: ['Run', 'تشغيل'],
  BTN_SAVE_AND_RUN_EDIT: ['Save and run', 'حفظ وتشغيل'],
  BTN_SCHEDULE_REPORT: ['Schedule', 'جدولة'],
  BTN_RESET: ['Reset', 'إعادة ضبط'],
  BTN_DELETE: ['Delete', 'حذف'],
};
const negative = ['BTN_DELETE', 'BTN_RESET'];

/**
 * The parts are tied together by ID: the form widget names INFO_RPT_DEF_FORM as its source, and
 * the workspace at the end names the widgets it places. Renaming one means changing each place
 * that mentions it. The functions are derived from sources, so a new source brings its own.
 */
export const reports: Share[] = [
  form({
    id: 'INFO_RPT_DEF_FORM',
    title: ['Report', 'تقرير'],
    items: [
      ['TEXT', 'REPORT_NAME', ['Name', 'الاسم'], needed({ maxLength: 30 })],
      [
        'COMBO',
        'REPORT_FORMAT',
        ['File', 'الملف'],
        { choices: { PDF: ['PDF', 'PDF'], XLS: ['Spreadsheet', 'جدول بيانات'], CSV: ['CSV', 'CSV'] } },
      ],
      [
        'CHECKBOX_GROUP',
        'REPORT_SEND_MAIL',
        ['Tell me', 'أبلغني'],
        { choices: { INBOX: ['In the portal', 'في البوابة'], EMAIL: ['By e-mail', 'بالبريد الإلكتروني'] } },
      ],
      [
        'COMPOSITE',
        'REPORT_FILTER',
        ['Only rows where', 'الصفوف حيث'],
        {
          items: [
            ['COMBO', 'REPORT_FILTER_COLUMN', ['Column', 'العمود'], { includeSelectInd: 'Y' }],
            ['COMBO', 'REPORT_FILTER_CRITERIA', ['Condition', 'الشرط']],
            ['TEXT', 'REPORT_FILTER_VALUE', ['Value', 'القيمة']],
            ['DATE', 'REPORT_FILTER_VALUE_DT'],
            ['BUTTON', 'REPORT_FILTER_ADD_BTN', ['Add condition', 'إضافة شرط']],
          ],
        },
      ],
      ['EXTERNAL_PLUGIN', 'REPORT_FILTER_GRID', undefined],
      [
        'ITEM_SELECTOR',
        'REPORT_SORT_BY_COLS',
        ['Sorted by', 'ترتيب حسب'],
        { leftTitle: words('Columns', 'الأعمدة'), rightTitle: words('Sorted by', 'ترتيب حسب') },
      ],
      ['LABEL', 'NOTE_SORT_LBL', undefined],
    ],
  }),
  list({
    widget: 'WGT_AVL_REPORT',
    title: ['Reports', 'التقارير'],
    kind: 'TREE',
    columns: [],
    // Empty because the nodes come from tree, registered below for RPTTREE, the last of this
    // widget's codes.
    rows: () => [],
    codes: ['REPORTS', 'INFO', 'RPTTREE'],
  }),
  list({
    widget: 'REPORT_DEF_FORM_APP',
    title: ['Put together', 'إعداد التقرير'],
    kind: 'FORM',
    columns: [],
    rows: () => [],
    more: {
      FLD_DATA_SRC_ID: 'INFO_RPT_DEF_FORM',
      FLD_TOOLS_LIST: 'collapse',
      FLD_BBAR_BUTTONS: {
        NEGATIVE_BUTTONS: negative.map((id) => barButton(id)),
        POSITIVE_BUTTONS: Object.keys(buttons)
          .filter((id) => !negative.includes(id))
          .map((id) => barButton(id)),
      },
    },
  }),
  {
    texts: {
      REPORT_DEF_FORM_APP: { ...buttons, REPORT_DEF_FORM_APP_VIEW_NO_DATA_MSG: ['Choose a report.', 'اختر تقريراً.'] },
      WGT_GEN_REPORT: { LBL_PUBLISHED: ['Ready', 'جاهز'] },
    },
  },
  list({
    widget: 'WGT_GEN_REPORT',
    title: ['Written reports', 'التقارير المكتوبة'],
    columns: [
      ['REPORT_NAME', ['Report', 'التقرير']],
      ['WRITTEN_ON', ['Written on', 'تاريخ الكتابة'], 'date'],
      ['FORMAT_NAME', ['File', 'الملف']],
      ['STATUS', ['Status', 'الحالة'], 'translated' as 'string'],
      ['REPORT_INSTANCE_ID', ['Reference', 'المرجع']],
    ],
    // write adds at the end, so reversing puts the newest first. A report whose ID is neither a
    // source nor still among the user's own shows as 'DELETED'. The function code follows the same
    // path: an own report on SYS_TRANSACTIONS gives 'TXNRPT', and once it is deleted no source is
    // found and the code becomes 'ACCRPT'.
    rows: (call) =>
      call.ledger.reports.written
        .filter(({ owner }) => owner === call.user.id)
        .toReversed()
        .map(({ id, report, name, format, writtenOn }) => ({
          REPORT_NAME: name,
          REPORT_INSTANCE_ID: id,
          STATUS: 'PUBLISHED',
          FORMAT_NAME: format,
          WRITTEN_ON: writtenOn,
          RD_STATUS: (sourceOf(report) ?? findOwn(call, report)) ? 'ACTIVE' : 'DELETED',
          OD_PRODUCT: 'REPORTS',
          OD_SUB_PRODUCT: 'INFO',
          OD_FUNC_CODE: sourceOf(findOwn(call, report)?.source ?? report)?.functionCode ?? 'ACCRPT',
        })),
  }),
  advices,
  withOverview(workspace('INF_REPORT', ['Reports', 'التقارير'], []), {
    title: ['Reports', 'التقارير'],
    left: ['WGT_AVL_REPORT'],
    right: ['REPORT_DEF_FORM_APP', 'WGT_GEN_REPORT', 'ADVICES_LIST_VIEW'],
    proportion: '28,72',
  }),
  {
    functions: Object.fromEntries(
      sources.map(({ functionCode: FUNCTION }) => [FUNCTION, { PRODUCT: 'REPORTS', SUBPROD: 'INFO', FUNCTION }]),
    ),
    replies: {
      'INIT_DATA_ACTION RPTTREE': tree,
      'GET_FORM_DATA_ACTION VSBLTY': definition,
      ...Object.fromEntries(Object.entries(replies).map(([action, answer]) => [`${action} REPORTS`, answer])),
    },
    texts: {
      PELMOR: {
        RunNow: ['Run now', 'تشغيل الآن'],
        'Download Report': ['Download', 'تنزيل'],
        LBL_REPORT_STATUS: ['Report', 'تقرير'],
        LBL_RPT_STATUS: ['Report', 'تقرير'],
        MSG_REPORT_SAVE_SUCCESS: ['The report is saved.', 'تم حفظ التقرير.'],
        MSG_REPORT_SAVE_FAILURE: ['The report could not be saved.', 'تعذر حفظ التقرير.'],
        MSG_REPORT_SAVE_AND_RUN_SUCCESS: [
          'The report is saved. You find it among the written ones.',
          'تم حفظ التقرير. تجده بين التقارير المكتوبة.',
        ],
        MSG_REPORT_SAVE_AND_RUN_FAILURE: ['The report could not be saved.', 'تعذر حفظ التقرير.'],
        MSG_REPORT_RUN_SUCCESS: ['You find the report among the written ones.', 'تجد التقرير بين التقارير المكتوبة.'],
        MSG_REPORT_RUN_FAILURE: ['The report could not be written.', 'تعذرت كتابة التقرير.'],
        MSG_REPORT_SCHEDULE_SUCCESS: ['The bank now writes this report by itself.', 'سيكتب المصرف هذا التقرير تلقائياً.'],
        MSG_REPORT_SCHEDULE_FAILURE: ['The schedule could not be saved.', 'تعذر حفظ الجدولة.'],
        MSG_REPORT_DELETE_SUCCESS: ['The report is deleted.', 'تم حذف التقرير.'],
        MSG_REPORT_DELETE_FAILURE: ['The report could not be deleted.', 'تعذر حذف التقرير.'],
        MSG_SIMULATION_MODE_MESSAGE: ['This is a demonstration.', 'هذا عرض توضيحي.'],
        MSG_CANNOT_DEL_SYSTEM_RPT: ['Reports are made from this one. It stays.', 'توجد تقارير مبنية على هذا التقرير، لذلك يبقى.'],
        CONFIRM_MSG_REPORT_DELETE: ['Delete this report?', 'هل تريد حذف هذا التقرير؟'],
        CONFIRM_MSG_SCHEDULE_REPORT_DELETE: ['Delete this report and its schedule?', 'هل تريد حذف هذا التقرير وجدولته؟'],
        LBL_RPT_NAME: ['Name', 'الاسم'],
        LBL_REF_NO: ['Reference', 'المرجع'],
        LBL_STATUS: ['Status', 'الحالة'],
        LBL_STATUS_MSG: ['What the bank says', 'رسالة المصرف'],
        LBL_COLUMN: ['Column', 'العمود'],
        LBL_CONDITION: ['Condition', 'الشرط'],
        LBL_VALUE: ['Value', 'القيمة'],
        LBL_NO_FILTERS: ['All rows.', 'كل الصفوف.'],
        MSG_FILTER_INCOMPLETE: ['Choose a column and say what to compare it with.', 'اختر عموداً وحدد قيمة المقارنة.'],
        MSG_REPORT_NAME: ['Only the letters A to Z and digits, without spaces.', 'أحرف لاتينية وأرقام فقط، بلا مسافات.'],
        MSG_MAX_SORT_COLS: ['At most {0} columns.', '{0} أعمدة على الأكثر.'],
        LBL_SCHEDULE_REPORT: ['When to write the report', 'موعد كتابة التقرير'],
        LBL_SCHEDULE: ['Schedule', 'جدولة'],
        LBL_RESET: ['Reset', 'إعادة ضبط'],
        LBL_RPT_SCH_FREQ_DAILY: ['Every day', 'كل يوم'],
        LBL_RPT_SCH_FREQ_WEEKLY: ['Every week', 'كل أسبوع'],
        LBL_RPT_SCH_FREQ_MONTHLY: ['Every month', 'كل شهر'],
        LBL_RPT_SCH_RUNS_EVERY: ['On', 'في يوم'],
        LBL_RPT_SCH_FREQ_MONTHLY_DATE: ['On day', 'في اليوم'],
        MSG_SCHEDULE_FREQUENCY: ['Please choose how often.', 'يرجى اختيار عدد المرات.'],
        MSG_REPORT_SCHEDULED: [
          'The bank writes this report already. What you choose here takes the place of that.',
          'يكتب المصرف هذا التقرير بالفعل. ما تختاره هنا يحل محل ذلك.',
        ],
        MSG_SCHEDULE_DAY: ['Please choose a day.', 'يرجى اختيار يوم.'],
        LBL_DAY_SUN: ['Sunday', 'الأحد'],
        LBL_DAY_MON: ['Monday', 'الإثنين'],
        LBL_DAY_TUE: ['Tuesday', 'الثلاثاء'],
        LBL_DAY_WED: ['Wednesday', 'الأربعاء'],
        LBL_DAY_THU: ['Thursday', 'الخميس'],
        LBL_DAY_FRI: ['Friday', 'الجمعة'],
        LBL_DAY_SAT: ['Saturday', 'السبت'],
        LBL_CONFIRM_CANCEL_SCHEDULE_REPORT_TITLE: ['Please confirm', 'يرجى التأكيد'],
        LBL_CONFIRM_CANCELE_SCHEDULE_REPORT: ['Leave without saving?', 'هل تريد المغادرة دون حفظ؟'],
      },
    },
  },
];

// The form that defines a report: which rows it has, in which order, and who gets it.
import { frameworkText } from '../../framework/core/bundles';
import { applyIf } from '../../framework/core/vyr';
import { convertDateValueToUserPreferedFmt, formatNumberIn, readAmount } from '../../framework/forms/formats';
import { conditionsOf, type Operand } from '../../framework/views/filters';
import { request, told } from '../shell/ask';
import { fillList } from '../shell/choices';
import { get } from '../shell/fields';
import { change, defineForm, type Row, type Rule } from '../shell/form';
import { drawRows, type DrawnRows } from '../shell/rows';
import type { FormManager } from '../../framework/forms/manager';

/**
 * COLUMN_ID is what the form and the filters keep, COLUMN_NAME is what the user reads. The whole
 * column goes to conditionsOf, which gives the conditions that fit it.
 */
interface ReportColumn {
  COLUMN_ID: string;
  COLUMN_NAME: string;
  DATA_TYPE: string;
}

/** One line of the filter's table. */
interface FilterRow extends Row {
  /**
   * Holds a COLUMN_ID. The table looks up the name when it draws the row.
   */
  filterColumn: string;
  filterCriteriaToSend: string;
  filterCriteriaToDisplay: string;
  /**
   * Kept in the form in which it is sent, not in the user's format. Empty here stands for the text
   * 'null' in the bank's data.
   */
  data: string;
}

/**
 * What has to be remembered for one form besides its fields: take fills it, begin and the handlers
 * read it.
 */
interface Opened {
  columns: ReportColumn[];
  /** By how many columns the rows can be sorted, if the bank has a limit. */
  mostSorted: number;
  /**
   * The drawn table holds this same array, so change it in place with push or splice. A new array
   * would leave the table showing the old rows.
   */
  filters: FilterRow[];
  table?: DrawnRows;
}
/**
 * Keyed by the form, so two open forms don't mix their filters, and an entry can be collected
 * together with its form.
 */
const reports = new WeakMap<FormManager, Opened>();
const reportOf = (fm: FormManager): Opened => {
  // NaN means no limit: it is falsy, which hides the note, and `length > NaN` is false, which
  // marks nothing.
  if (!reports.has(fm)) reports.set(fm, { columns: [], mostSorted: NaN, filters: [] });
  return reports.get(fm)!;
};

const [COLUMN, CRITERIA, VALUE, DAY] = ['REPORT_FILTER_COLUMN', 'REPORT_FILTER_CRITERIA', 'REPORT_FILTER_VALUE', 'REPORT_FILTER_VALUE_DT'];
const codes = { product: 'CUSER', subProduct: 'CUSER', function: 'VSBLTY', page: 'RDF_CODE' };

/** The text of a condition. Signs such as "<" have no key. */
const sign = (label: string): string => (label.startsWith('LBL_') ? frameworkText(label) : label);
/**
 * Without an id it takes the column chosen in the form. An unknown id gives undefined, for which
 * criteriaOf returns no conditions.
 */
const columnOf = (fm: FormManager, id = get(fm, COLUMN)) => reportOf(fm).columns.find(({ COLUMN_ID }) => COLUMN_ID === id);
/** The conditions that compare a column with a single value. */
const criteriaOf = (column?: ReportColumn) =>
  column ? conditionsOf(column).filter(({ operands: [kind, second] }) => !second && kind !== 'yes') : [];

/** Digits and letters without marks. */
export const validateString = (text: string): boolean => /^[0-9A-Za-z]*$/.test(text);

/**
 * The name can be edited just when the parent is -1. A missing parent becomes the text 'undefined'
 * and so locks the name too. The day field starts hidden because no condition is chosen yet.
 */
const settings: Rule = ({ extraParams }) => ({
  REPORT_NAME: { disabled: String(extraParams?.PARENT_REPORT_ID) !== '-1' },
  [DAY]: { visibleInd: 'N' },
  REPORT_SEND_MAIL: { preConfig: [{ INBOX: { checked: true, disabled: true } }] },
});

/** Which report this is, as the list of reports says. The bank needn't repeat it with the report; without it, a change would make another one. */
const identity = ({ REPORT_ID, REPORT_PRODUCT_CODE, REPORT_SUB_PRODUCT_CODE, REPORT_FUNC_CODE, IS_SCHEDULED }: Row): Row => ({
  REPORT_ID,
  IS_SCHEDULED,
  REPORT_PROD_CODE: REPORT_PRODUCT_CODE,
  REPORT_SUB_PROD_CODE: REPORT_SUB_PRODUCT_CODE,
  REPORT_FUNC_CODE,
});

/**
 * Splits the reply: columns, sort limit and filters go into the state of the form, and the rest is
 * returned as the values of its fields. An empty reply gives no columns, no filters and no limit.
 */
function take(fm: FormManager, reply: { response?: { value?: Row } }): Row {
  const { COLUMNS = [], MAX_SORT_COLS, REPORT_FILTER_LIST = [], REPORT_SEND_MAIL = '', ...data } = reply?.response?.value ?? {};
  const report = reportOf(fm);
  // The columns must be in place before the filters are read below, since the text of each
  // condition is looked up through its column. Without them the bare code would be shown.
  Object.assign(report, { columns: COLUMNS, mostSorted: parseInt(MAX_SORT_COLS, 10) });
  // Empties and refills the existing array in one go, so the table keeps its rows. A condition
  // that the column doesn't offer is shown by its code.
  report.filters.splice(
    0,
    Infinity,
    ...(REPORT_FILTER_LIST as Row[]).map(({ FILTERCOLUMN, FILTERCRITERIA, DATA }) => ({
      filterColumn: FILTERCOLUMN,
      filterCriteriaToSend: FILTERCRITERIA,
      data: DATA === 'null' ? '' : DATA,
      filterCriteriaToDisplay: sign(
        criteriaOf(columnOf(fm, FILTERCOLUMN)).find(({ type }) => type === FILTERCRITERIA)?.label ?? FILTERCRITERIA,
      ),
    })),
  );
  // INBOX is put first and the set drops its double: 'EMAIL,INBOX' becomes 'INBOX,EMAIL'.
  // Splitting an empty text gives one empty piece, which the filter removes, so the result is just
  // 'INBOX'.
  return {
    ...applyIf(identity(fm.extraParams ?? {}), data),
    REPORT_SEND_MAIL: [...new Set(['INBOX', ...String(REPORT_SEND_MAIL).split(',').filter(Boolean)])].join(),
  };
}

/** Fills the lists, which come with the report, once the fields are drawn. */
function begin(fm: FormManager): void {
  const { columns, mostSorted } = reportOf(fm);
  // Codes and names in the same order: fillList gets them as two lists that belong together by
  // position.
  const lists = [columns.map(({ COLUMN_ID }) => COLUMN_ID), columns.map(({ COLUMN_NAME }) => COLUMN_NAME)] as const;
  for (const field of [COLUMN, 'REPORT_SORT_BY_COLS']) fillList(fm, field, ...lists);
  if (mostSorted) fm.updateField('', 'NOTE_SORT_LBL', frameworkText('MSG_MAX_SORT_COLS').replace('{0}', String(mostSorted)));
  change(fm, mostSorted ? { show: ['NOTE_SORT_LBL'] } : { hide: ['NOTE_SORT_LBL'] });
  // take has kept REPORT_FILTER_LIST out of the values of the form, so it is written here.
  // Otherwise a report saved without touching its filters would lack them.
  updateRecord(fm);
}

/** Writes the table of filters into the form, as the bank reads it. */
function updateRecord(fm: FormManager): void {
  const { filters, table } = reportOf(fm);
  // There is no table until drawFilters has run. The form gets its list in either case.
  table?.redraw();
  // The reverse of take: an empty value goes out as the text 'null', which take turns back into an
  // empty one.
  change(fm, {
    set: {
      REPORT_FILTER_LIST: filters.map(({ filterColumn, filterCriteriaToSend, filterCriteriaToDisplay, data }) => ({
        FILTERCOLUMN: filterColumn,
        FILTERCRITERIA: filterCriteriaToSend,
        FILTER_CRIT_TO_DISP: filterCriteriaToDisplay,
        DATA: data || 'null',
      })),
    },
  });
}

/**
 * Without arguments it reads the choice in the form; writeValue passes the codes of a stored row
 * instead. The result is undefined if the column doesn't offer the condition.
 */
const criterionOf = (fm: FormManager, column = get(fm, COLUMN), criterion = get(fm, CRITERIA)) =>
  criteriaOf(columnOf(fm, column)).find(({ type }) => type === criterion);
const isDay = (fm: FormManager): boolean => criterionOf(fm)?.operands[0] === 'date';
/** The typed value. Numbers are sent in plain form, whatever the user's format is. */
const typedValue = (fm: FormManager): string => {
  // Reads the one field that suits the condition. If readAmount gives nothing for a number, the
  // value becomes empty and addFilter refuses it as incomplete.
  const typed = get(fm, isDay(fm) ? DAY : VALUE).trim();
  return criterionOf(fm)?.operands[0] === 'number' ? (readAmount(typed, true) ?? '') : typed;
};
/**
 * Kinds without an entry are shown as they are stored.
 */
const writers: Partial<Record<Operand, (value: string) => string>> = { date: convertDateValueToUserPreferedFmt, number: formatNumberIn };
const writeValue = (fm: FormManager, { filterColumn, filterCriteriaToSend, data }: FilterRow): string => {
  const kind = criterionOf(fm, filterColumn, filterCriteriaToSend)?.operands[0];
  return (kind && writers[kind]?.(data)) ?? data;
};
/**
 * The field that gets hidden is also emptied: addTypedFilter looks at both, and a leftover that
 * the user can't see would count as a typed filter.
 */
const askForValue: Rule = (fm) =>
  change(fm, isDay(fm) ? { show: [DAY], hide: [VALUE], empty: [VALUE] } : { show: [VALUE], hide: [DAY], empty: [DAY] });

const offerCriteria: Rule = (fm) => {
  const criteria = criteriaOf(columnOf(fm));
  fillList(
    fm,
    CRITERIA,
    criteria.map(({ type }) => type),
    criteria.map(({ label }) => sign(label)),
  );
  // Has to come before isDay, which reads the chosen condition back from the form. Without a
  // column there are no conditions, the choice is empty and the plain value field is shown.
  change(fm, { choose: { [CRITERIA]: criteria[0]?.type ?? '' } });
  return change(fm, isDay(fm) ? { show: [DAY], hide: [VALUE] } : { show: [VALUE], hide: [DAY] });
};

/** Adds a filter. If it isn't complete, tells the user and returns `false`. */
function addFilter(fm: FormManager): boolean {
  const { filters } = reportOf(fm);
  // criterionOf looks the code up among the conditions of the chosen column, so a code that
  // doesn't belong to that column counts as missing.
  const [filterColumn, criterion, data] = [get(fm, COLUMN).trim(), criterionOf(fm), typedValue(fm)];
  if (!filterColumn || !criterion || !data) {
    void told({ dialogType: 'ERROR', title: frameworkText('LBL_ERROR'), message: frameworkText('MSG_FILTER_INCOMPLETE') });
    return false;
  }
  filters.push({ filterColumn, filterCriteriaToSend: criterion.type, filterCriteriaToDisplay: sign(criterion.label), data });
  updateRecord(fm);
  // Clears the fields after the filter is stored, so that addTypedFilter doesn't add the same one
  // again when the report is saved.
  change(fm, { reset: [COLUMN, CRITERIA, VALUE, DAY] });
  return true;
}

/** Adds a filter that was typed but not yet added: without it the report would have all rows. */
export const addTypedFilter = (fm: FormManager): boolean => ![COLUMN, VALUE, DAY].some((field) => get(fm, field).trim()) || addFilter(fm);

function drawFilters(fm: FormManager): HTMLElement {
  const report = reportOf(fm);
  const remove = (row: Row) => {
    // indexOf compares objects, not contents, so of two equal filters the one that was clicked
    // goes. The row must therefore be the very object from the array.
    report.filters.splice(report.filters.indexOf(row as FilterRow), 1);
    updateRecord(fm);
  };
  // Made once for each form. Drawing the plugin again returns the same element, and updateRecord
  // keeps redrawing the right table.
  report.table ??= drawRows({
    columns: [
      {
        id: 'filterColumn',
        label: frameworkText('LBL_COLUMN'),
        // Shows the code if the report has no such column.
        text: ({ filterColumn }) => columnOf(fm, filterColumn)?.COLUMN_NAME ?? filterColumn,
      },
      { id: 'filterCriteriaToDisplay', label: frameworkText('LBL_CONDITION') },
      { id: 'data', label: frameworkText('LBL_VALUE'), text: (row) => writeValue(fm, row as FilterRow) },
    ],
    rows: report.filters,
    none: frameworkText('LBL_NO_FILTERS'),
    menu: (row) => [{ label: frameworkText('LBL_REMOVE'), run: () => remove(row) }],
  });
  return report.table.element;
}

// The order of the events matters: settings apply before the fields exist, take stores what the
// bank replied, and begin needs both that and the drawn fields.
defineForm({
  formId: 'INFO_RPT_DEF_FORM',
  on: {
    vyrpreinitialize: { form: settings },
    vyrpremodelload: {
      // A new report has no REPORT_ID, so nothing is requested.
      form: ({ extraParams }) =>
        extraParams?.REPORT_ID ? request(codes, 'GET_FORM_DATA_ACTION', { REPORT_ID: extraParams.REPORT_ID }) : false,
    },
    vyrpostmodelload: { form: (fm, reply) => take(fm, reply) },
    vyrafterinitialized: { form: begin },
    vyrexternalplugin: { REPORT_FILTER_GRID: drawFilters },
    vyrclick: { REPORT_FILTER_ADD_BTN: (fm) => void addFilter(fm) },
    vyrchange: {
      // An empty name passes as well, since the pattern accepts no characters at all. 'Cash2028'
      // passes, 'Cash 2028' is marked because of the space.
      REPORT_NAME: (fm, name = '') =>
        change(fm, validateString(name) ? { unmark: ['REPORT_NAME'] } : { mark: { REPORT_NAME: frameworkText('MSG_REPORT_NAME') } }),
      [COLUMN]: offerCriteria,
      [CRITERIA]: askForValue,
      // With a limit of 3, a fourth column marks the field and going back to three removes the
      // mark.
      REPORT_SORT_BY_COLS: (fm, chosen = []) =>
        change(
          fm,
          chosen.length > reportOf(fm).mostSorted
            ? { mark: { REPORT_SORT_BY_COLS: frameworkText('MSG_MAX_SORT_COLS').replace('{0}', String(reportOf(fm).mostSorted)) } }
            : { unmark: ['REPORT_SORT_BY_COLS'] },
        ),
    },
  },
});

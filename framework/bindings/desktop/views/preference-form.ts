/*
 * Draws the controls with which a user shapes a view and reads the preset filters back from them.
 * `preferenceForm` puts the view picker above `settings`, which builds one fieldset per topic out
 * of the small helpers. Clicks on columns, groups, accounts and filter choices alter the shared
 * `ViewPreferences` object in place and then call `redraw`, so the caller must draw the same
 * object again. Sorting, last column and default view stay in their selects until the caller
 * collects the form fields. Typed filter values also live only in the inputs, until
 * `readPresetFilters` takes them over.
 */
import { html, type TemplateResult } from 'lit';
import { keyed } from 'lit/directives/keyed.js';
import { frameworkText } from '../../../core/bundles';
import { conditionsOf, toFilter, type Condition, type Filter } from '../../../views/filters';
import { MENU_COLUMN, type Column } from '../../../views/columns';
import type { AccountGroup, ColumnRecord } from '../../../views/model';
import { accountGroup, sortKeyOf, type PreferenceColumn, type ViewPreferences } from '../../../views/preferences';
import { conditionInputs, readInputs } from './filter-inputs';
import { choiceOnShow } from './header';

/** What the form shows and tells. */
interface PreferenceForm {
  /**
   * Altered in place by the handlers below, not copied.
   */
  view: ViewPreferences;
  groups: readonly AccountGroup[];
  /** The views that can be shaped, by ID. */
  views: readonly (readonly [id: string, title: string])[];
  /**
   * Only picks which of Y and N is selected at first; the answer itself is a form field.
   */
  isDefault: boolean;
  /** Draws the form anew after a change. */
  redraw(): void;
  turnTo(viewId: string): void;
}

type Entries = readonly (readonly [value: string, text: string])[];

/**
 * `title` is a bundle key. `content` has been built by the time `isShown` is looked at, so
 * building it must work for hidden sections too.
 */
const section = (title: string, content: unknown, isShown = true) =>
  isShown
    ? html`<fieldset>
        <legend>${frameworkText(title)}</legend>
        ${content}
      </fieldset>`
    : '';
/** A sign says it to the eye, the name to a screen reader. */
const sign = (text: string, name: string, run: () => void, isOff = false) =>
  html`<button type="button" ?disabled=${isOff} aria-label=${name} title=${name} @click=${run}>${text}</button>`;
/**
 * `label` is a bundle key, while the texts in `entries` are shown as they are. Without `choose`, a
 * selection is kept by the element alone and has to be read from the form. If `chosen` matches no
 * entry, no option is marked and the browser shows the first.
 */
const choice = (name: string, label: string, entries: Entries, chosen = '', choose?: (value: string) => void) =>
  html` <select
    name=${name}
    aria-label=${frameworkText(label)}
    @change=${({ target }: Event) => choose?.((target as HTMLSelectElement).value)}
  >
    ${entries.map(([value, text]) => html`<option value=${value} ?selected=${value === chosen}>${text}</option>`)}
  </select>`;
const translated = (entries: Entries): Entries => entries.map(([value, key]) => [value, frameworkText(key)] as const);

/** Runs, then shows what came of it. */
const change =
  ({ redraw }: PreferenceForm, run: () => void) =>
  () => {
    run();
    redraw();
  };

function columnRow(form: PreferenceForm, column: PreferenceColumn, index: number): TemplateResult {
  const { columns, md } = form.view;
  // The inner splice runs first, so the target index counts in the list without the moved column:
  // with [A, B, C], index 2 and step -1, C is taken out and put in at 1, giving [A, C, B]. At
  // either end the neighbour is undefined, which turns the button off, as does a neighbour that
  // can't move itself.
  const move = (text: string, key: string, step: number) =>
    sign(
      text,
      `${frameworkText(key)}: ${column.label}`,
      change(form, () => columns.splice(index + step, 0, ...columns.splice(index, 1))),
      !columns[index + step]?.canMove,
    );
  // A column that isn't shown gets no arrows; ticking it redraws the row, and they appear if the
  // view and the column allow moving.
  const canMove = md.FLD_COL_ORDER_IND !== 'N' && column.canMove && column.isShown;
  return html` <li>
    <label
      ><input
        type="checkbox"
        .checked=${column.isShown}
        ?disabled=${column.isLocked}
        @change=${change(form, () => (column.isShown = !column.isShown))}
      />${column.label}</label
    >
    ${canMove ? html`${move('↑', 'LBL_UP', -1)}${move('↓', 'LBL_DOWN', 1)}` : ''}
  </li>`;
}

/**
 * Levels in use come as a list with buttons to move or remove them; the keys that can still be
 * added follow as "+" buttons. All of them go through `change`, so the two lists are drawn anew
 * from the view after each click.
 */
function groupLevels(form: PreferenceForm): TemplateResult {
  const { view } = form;
  const act = (text: string, action: string, key: string, run: () => void) =>
    sign(text, `${frameworkText(action)}: ${view.labelOf(key)}`, change(form, run));
  return html` <ul>
      ${view.levels.map(
        (key) =>
          html` <li>
            <span>${view.labelOf(key)}</span>
            ${act('↑', 'LBL_UP', key, () => view.moveGroup(key, -1))}${act('↓', 'LBL_DOWN', key, () => view.moveGroup(key, 1))}${act(
              '×',
              'LBL_REMOVE',
              key,
              () => view.ungroup(key),
            )}
          </li>`,
      )}
    </ul>
    ${view.groupable.map((key) => act(`+ ${view.labelOf(key)}`, 'LBL_ADD', key, () => view.group(key)))}`;
}

function accountBox(form: PreferenceForm, { ACC_GR_ID: id, ACC_GR_NAME: name }: AccountGroup): TemplateResult {
  const { view } = form;
  const isChosen = view.accounts.includes(id);
  // `isChosen` is the state when the box was drawn. The redraw after each click makes a new
  // handler, so the next click turns the account the other way.
  const turn = change(form, () => (view.accounts = isChosen ? view.accounts.filter((each) => each !== id) : [...view.accounts, id]));
  return html`<label><input type="checkbox" .checked=${isChosen} @change=${turn} />${name}</label>`;
}

function sorting({ view }: PreferenceForm): TemplateResult {
  const { FLD_COLUMN_LIST = [] } = view.md;
  const sortable = FLD_COLUMN_LIST.filter(
    (each) => each.FLD_SORTABLE_IND === 'Y' && each.FLD_HIDDEN_IND === 'N' && each.FLD_COLUMN_DISPLAY_NAME_KEY !== MENU_COLUMN,
  );
  // If several sortable columns carry a sort order, the last one in the list is preselected.
  const sorted = sortable.findLast(({ FLD_SORT_ORDER }) => FLD_SORT_ORDER);
  const entries = sortable.map((each: ColumnRecord) => [sortKeyOf(each), view.labelOf(sortKeyOf(each))] as const);
  // With no sorted column, nothing matches: the field select falls back to its first entry, the
  // blank one whose value is a single space, and the direction select to ASC.
  return html` ${choice('SORT_FIELD', 'LBL_SORT_BY', [[' ', ''], ...entries], sorted && sortKeyOf(sorted))}
  ${choice(
    'SORT_DIRECTION',
    'LBL_SORT_BY',
    translated([
      ['ASC', 'LBL_SORT_ASC'],
      ['DESC', 'LBL_SORT_DESC'],
    ]),
    String(sorted?.FLD_SORT_ORDER ?? ''),
  )}`;
}

/**
 * Undefined when the column isn't filterable here or has no condition of the filter's type.
 * Callers take that as "leave this filter as it is".
 */
const conditionOf = (column: Column | undefined, filter?: Filter): Condition | undefined =>
  column && conditionsOf(column).find(({ type }) => type === filter?.FLD_FILTER_TYPE);
const columnOf = (view: ViewPreferences, filter?: Filter): Column | undefined =>
  view.filterable.find(({ COL_ID }) => COL_ID === filter?.FLD_COLUMN_ID);

/** One condition on one column. What only the bank can say about a column is shown by its name, and stays. */
function filterRow({ view, redraw }: PreferenceForm, index: number): TemplateResult {
  const filter = view.filters[index];
  const column = columnOf(view, filter);
  const condition = conditionOf(column, filter);
  // Another column or condition starts with no values, since the old ones may not fit. Choosing no
  // column leaves `undefined` in the slot instead of removing it, so that the rows after it keep
  // their index.
  const set = (FLD_COLUMN_ID: string, FLD_FILTER_TYPE: string) => {
    view.filters[index] = FLD_COLUMN_ID ? { FLD_COLUMN_ID, FLD_FILTER_TYPE, FLD_FILTER_VALUES: [] } : undefined;
    redraw();
  };
  const columns: Entries = view.filterable.map(({ COL_ID, LIST_DATA }) => [COL_ID, LIST_DATA]);
  // A filter on a column that isn't offered gets an entry of its own; otherwise the select would
  // show its first entry, as if there were no filter.
  const others: Entries = filter && !column ? [[filter.FLD_COLUMN_ID, view.labelOf(filter.FLD_COLUMN_ID)]] : [];
  const conditions = column ? conditionsOf(column).map(({ type, label }) => [type, label] as const) : [];
  // Likewise for a condition the column doesn't list. Without a known column this is the only
  // entry, so the condition select below isn't drawn and `column!` isn't reached there.
  if (filter && !condition) conditions.push([filter.FLD_FILTER_TYPE, `LBL_${filter.FLD_FILTER_TYPE}`]);
  // `id` must be a filterable column with at least one condition. The caller keeps the empty
  // choice away with `id &&`.
  const firstOf = (id: string) => conditionsOf(view.filterable.find(({ COL_ID }) => COL_ID === id)!)[0].type;
  // The index ties the row to its slot in `view.filters`; `readPresetFilters` finds the inputs by
  // it. The inputs are keyed by column and operands, so they are built anew when either changes,
  // and stay when the new condition takes the same operands.
  return html`<div class="preset-filter" data-index=${index}>
    ${choice(`FILTER${index + 1}`, 'LBL_FILTER', [['', frameworkText('LBL_NONE')], ...columns, ...others], filter?.FLD_COLUMN_ID, (id) => set(id, id && firstOf(id)))}
    ${conditions.length > 1 ? choice(`CONDITION${index + 1}`, 'LBL_CONDITION', translated(conditions), filter?.FLD_FILTER_TYPE, (type) => set(column!.COL_ID, type)) : ''}
    ${condition ? keyed([column!.COL_ID, condition.operands].join(), conditionInputs(column!, condition, filter)) : ''}
  </div>`;
}

/** What the view always restricts its rows by: two conditions, or as many as it has. */
const filterRows = (form: PreferenceForm): TemplateResult[] =>
  Array.from({ length: Math.max(2, form.view.filters.length) }, (_, index) => filterRow(form, index));

/** Takes over what was typed for the view's filters. False when some of it can't be read. */
export function readPresetFilters(view: ViewPreferences, form: HTMLElement): boolean {
  const read: Filter[] = [];
  // `entries()` also visits empty slots, giving `undefined` for them.
  for (const [index, filter] of view.filters.entries()) {
    const condition = conditionOf(columnOf(view, filter), filter);
    const entered = condition && readInputs(form.querySelector<HTMLElement>(`[data-index="${index}"]`)!, condition);
    // Returns before `view.filters` is assigned, so a form that can't be read leaves the view's
    // filters untouched.
    if (condition && !entered) return false;
    // A filter without a known condition passes through unchanged. Empty slots and filters for
    // which `toFilter` gives nothing are dropped, so [undefined, F] becomes [F].
    const kept = condition ? toFilter(filter!.FLD_COLUMN_ID, condition, entered!) : filter;
    if (kept) read.push(kept);
  }
  view.filters = read;
  return true;
}

function settings(form: PreferenceForm): TemplateResult {
  const { view, groups, isDefault } = form;
  const lastColumn = translated([
    ['INCLUSIVE', 'LBL_INCLUSIVE'],
    ['EXCLUSIVE', 'LBL_EXCLUSIVE'],
  ]);
  // Grouping is allowed unless the metadata says 'N'; a missing indicator counts as allowed.
  // Levels in use count as well, so that they can be removed when nothing is left to add.
  const canGroup = view.md.FLD_GROUPED_IND !== 'N' && view.groupable.length + view.levels.length > 0;
  // Columns that aren't offered are drawn as nothing instead of being filtered out beforehand,
  // because `columnRow` needs the index in the full `view.columns` to move a column.
  return html` ${section(
    'LBL_COLUMNS_INCLUDE',
    html`<ul>
      ${view.columns.map((column, index) => (view.isOffered(column) ? columnRow(form, column, index) : ''))}
    </ul>`,
  )}
  ${section('LBL_LAST_COL', choice('LAST_COL', 'LBL_LAST_COL', lastColumn, view.lastColumn), view.lastColumn !== undefined)}
  ${section('LBL_GROUP_BY', groupLevels(form), canGroup)}
  ${section(
    'LBL_ACCOUNT_GRP',
    groups.map((group) => accountBox(form, group)),
    view.groupsBy(accountGroup),
  )}
  ${section('LBL_FILTER', filterRows(form))} ${section('LBL_SORT_BY', sorting(form))}
  ${section(
    'LBL_DEFAULT_VIEW',
    choice(
      'IS_DEFAULT_VIEW',
      'LBL_DEFAULT_VIEW',
      translated([
        ['Y', 'LBL_Y'],
        ['N', 'LBL_N'],
      ]),
      isDefault ? 'Y' : 'N',
    ),
  )}`;
}

/** What was chosen for one view must not stand in the lists of the next. */
export function preferenceForm(form: PreferenceForm): TemplateResult {
  const { view, views, turnTo } = form;
  const { VIEW_ID = '' } = view.md;
  const shown = choiceOnShow(frameworkText('LBL_SELECT_VIEW'), views, VIEW_ID, turnTo);
  // Keyed by the view object: a redraw with the same object keeps the elements and what was typed
  // into them, another object builds all settings anew. The hidden field names the view even when
  // there is just one and the picker is left out.
  return html`<input type="hidden" name="SELECT_VIEW" value=${VIEW_ID} /> ${section('LBL_SELECT_VIEW', shown, views.length > 1)}
    ${keyed(view, settings(form))}`;
}

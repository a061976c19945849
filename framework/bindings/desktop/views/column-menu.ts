/*
 * Builds the popover in which a list's column is sorted, moved and filtered, and in which the
 * list's columns are hidden or shown. The view holds the state: the panel reads the column's
 * filters once, when it opens, and hands every choice back through the view's methods. Buttons and
 * a readable form close the panel first and then act, while the column boxes leave it open and
 * redraw themselves. A filter goes from the drawn inputs through readFilters to filterBy, which
 * gets all of the column's filters in one call.
 */
import { html, render, type TemplateResult } from 'lit';
import { live } from 'lit/directives/live.js';
import type { Params, Row } from '../../../binding';
import { frameworkText } from '../../../core/bundles';
import { openLookup } from '../../../elements/windows/lookup';
import { isOffered, type Column, type ColumnLookup } from '../../../views/columns';
import { conditionsOf, toFilter, type Filter } from '../../../views/filters';
import type { Placed } from '../../../views/grid-state';
import { tell } from '../../../forms/dialogs';
import { openMenu, openPopover } from '../menu';
import { conditionInputs, readInputs } from './filter-inputs';
import type { ArrangedList } from './arranged-list';
import './shaping.css';

/**
 * Undefined means that something typed can't be read; an empty array means that nothing is filled
 * in. The caller has to tell the two apart, because an empty array is still applied.
 */
function readFilters(column: Column, form: HTMLFormElement): Filter[] | undefined {
  const filters: Filter[] = [];
  for (const condition of conditionsOf(column)) {
    const entered = readInputs(form, condition);
    // Stops at the first condition that can't be read, so a half-read form never becomes a filter.
    if (!entered) return undefined;
    const filter = toFilter(column.COL_ID, condition, entered);
    if (filter) filters.push(filter);
  }
  return filters;
}

/** Keeps a panel in its place when the button that opened it moves or goes, and inside the window when it grows. */
export function pin(panel: HTMLElement): void {
  // Measured before the styles below take the panel out of its anchored place. Later calls of
  // place start from these same figures, so a panel that was pushed up returns when it shrinks.
  const { left, top } = panel.getBoundingClientRect();
  Object.assign(panel.style, { position: 'fixed', positionArea: 'none', margin: '0' });
  const place = () => {
    // Keeps 8 pixels free at the edges. A panel 300 high that starts at 700 in a window of 900
    // moves to 592; one of 950 would get -58, so the outer max puts it at 8 and its beginning
    // stays in view.
    const within = (start: number, size: number, room: number) => Math.max(8, Math.min(start, room - size - 8));
    panel.style.inset = `${within(top, panel.offsetHeight, innerHeight)}px auto auto ${within(left, panel.offsetWidth, innerWidth)}px`;
  };
  place();
  new ResizeObserver(place).observe(panel);
}

/**
 * Turns 'a:1, b:2' into { a: '1', b: '2' }. Blank pieces, as after a last comma, are dropped, so
 * an absent text gives an empty object.
 */
const pairsIn = (text = ''): Params =>
  Object.fromEntries(
    text
      .split(',')
      .filter((pair) => pair.trim())
      .map((pair) => pair.split(':').map((part) => part.trim())),
  );

/** The window with the list closes the menu, so what is chosen there holds at once. */
function lookUp(view: ArrangedList, column: Column, { widgetId, columnId, extraParams }: ColumnLookup): void {
  // Only the column's first condition takes the chosen value. If toFilter makes nothing of it,
  // filterBy gets an empty list.
  const [condition] = conditionsOf(column);
  const choose = (row: Row) =>
    view.filterBy(
      column.COL_ID,
      [toFilter(column.COL_ID, condition, [String(row[columnId] ?? '')])].filter((filter) => filter !== undefined),
    );
  // The column's own pairs are spread last, so they win over a parameter of the same name.
  openLookup({ widgetId, title: column.LIST_DATA, params: (sofar) => ({ ...sofar, ...pairsIn(extraParams) }), choose });
}

/** Hides and shows columns, also all below a common title. One always stays: nobody could open this menu again. */
function columnBoxes(view: ArrangedList): TemplateResult {
  const list = document.createElement('div');
  const turn = (places: readonly Placed[], isOn: boolean) => {
    const ids = places.map(({ id }) => id);
    // Showing is always allowed. Hiding needs a visible column outside the given ones: with A and
    // B visible and C hidden, a title over A and B can't be turned off, but A alone can.
    if (isOn || view.places.some(({ id, isHidden }) => !isHidden && !ids.includes(id))) view.hide(ids, !isOn);
    else
      tell({
        dialogType: 'MESSAGE',
        title: frameworkText('LBL_WARN'),
        message: frameworkText('LAST_COLUMN_HIDE_WARN', frameworkText('LBL_ONE_COLUMN')),
      });
    // Also needed after a refusal: the browser has already cleared the box, and live compares with
    // the box itself, so the tick comes back.
    draw();
  };
  // A box for several columns is ticked as soon as one of them is visible; clearing it hides them
  // all.
  const box = (title: string, places: readonly Placed[]) =>
    html` <label
      ><input
        type="checkbox"
        .checked=${live(places.some(({ isHidden }) => !isHidden))}
        @change=${({ target }: Event) => turn(places, (target as HTMLInputElement).checked)}
      />${title}</label
    >`;
  const boxOf = (place: Placed) => box(view.columnOf(place.id).LIST_DATA, [place]);
  // Columns of one title may stand apart in the list.
  const draw = () => {
    // Read anew at each drawing, as hiding changes the places.
    const runs = view.runsOf(view.places);
    const titled = (title: string) => runs.filter((run) => run.title === title).flatMap(({ places }) => places);
    const seen = new Set<string>();
    const entries = runs.map(({ title, places }) => {
      if (!title) return places.map(boxOf);
      // With the runs T(a), U(b), T(c), the title T is drawn once, where a stands, with a and c
      // below it. The second T adds nothing.
      if (seen.has(title)) return '';
      seen.add(title);
      return html`${box(title, titled(title))}
        <div class="below">${titled(title).map(boxOf)}</div>`;
    });
    render(entries, list);
  };
  draw();
  return html` <details>
    <summary>${frameworkText('LBL_COLUMNS')}</summary>
    ${list}
  </details>`;
}

/** Sorts and filters by a column, and hides and shows them all. */
export function openColumnMenu(view: ArrangedList, column: Column, at: HTMLElement): void {
  const { COL_ID: id, lookup } = column;
  const filters = view.filtersOf(id);
  // Wraps an action so that the panel closes before it runs. The panel is assigned further down,
  // which is fine because it is read only on a click.
  const done = (run: () => void) => () => {
    panel.hidePopover();
    run();
  };
  const submit = (event: SubmitEvent) => {
    event.preventDefault();
    const entered = readFilters(column, event.target as HTMLFormElement);
    // The view may have a condition that only the bank knows: it has no field here.
    const others = filters.filter(({ FLD_FILTER_TYPE }) => !conditionsOf(column).some(({ type }) => type === FLD_FILTER_TYPE));
    // Without readable input the panel stays open, with the message at the field. The conditions
    // without a field go along, since leaving them out of this call would drop them.
    if (entered) done(() => view.filterBy(id, [...others, ...entered]))();
  };
  const sort = (dir: 'ASC' | 'DESC') =>
    html` <button type="button" ?disabled=${column.SORTABLE_IND === 'N'} @click=${done(() => view.sortBy(id, dir))}>
      ${frameworkText(`LBL_SORT_${dir}`)}
    </button>`;
  // A step that the view doesn't give leaves its button disabled.
  const steps: [label: string, step?: () => void][] = [
    ['LBL_COLUMN_EARLIER', view.stepOf(id, -1)],
    ['LBL_COLUMN_LATER', view.stepOf(id, 1)],
  ];
  const panel = openPopover(
    html` <div popover class="menu column-menu" aria-label=${column.LIST_DATA}>
      ${sort('ASC')}${sort('DESC')}
      ${
        view.showsColumns
          ? steps.map(
              ([label, step]) =>
                html`<button type="button" ?disabled=${!step} @click=${done(() => step?.())}>${frameworkText(label)}</button>`,
            )
          : ''
      }
      ${view.menuOf?.(column).map(({ label, run }) => html`<button type="button" @click=${done(() => run?.(() => {}))}>${label}</button>`)}
      <form novalidate @submit=${submit}>
        ${conditionsOf(column).map((condition) =>
          conditionInputs(
            column,
            condition,
            filters.find(({ FLD_FILTER_TYPE }) => FLD_FILTER_TYPE === condition.type),
          ),
        )}
        ${lookup ? html`<button type="button" @click=${done(() => lookUp(view, column, lookup))}>${frameworkText('LBL_FROM_LIST')}</button>` : ''}
        <p>
          <button type="button" ?disabled=${!filters.length} @click=${done(() => view.filterBy(id, []))}>
            ${frameworkText('LBL_CLEAR')}
          </button>
          <button>${frameworkText('LBL_APPLY')}</button>
        </p>
      </form>
      ${view.showsColumns ? columnBoxes(view) : ''}
    </div>`,
    at,
  );
  // Comes after opening, because pin measures the panel where it is shown.
  pin(panel);
}

/** Where a list has a single header for all columns, it opens a menu with the columns, and each column its own. */
export const openColumnsMenu = (view: ArrangedList, label: string, at: HTMLElement): HTMLElement =>
  openMenu(
    label,
    view.columns.filter(isOffered).map((column) => ({ label: column.LIST_DATA, run: () => openColumnMenu(view, column, at) })),
    at,
  );

/*
 * Turns a list's columns into lit templates for the grid: boxes and row menus come first, then the
 * joined column for narrow lists, then the data columns in their runs. Each template hands the
 * component drawing functions that are stored per column or per view, so a redraw passes the same
 * ones again. They read sort order and cell values from the view when the component calls them.
 * Row boxes, links and toggles have no click handler here: the grid's own listener recognises them
 * by tag, class or data-column.
 */
import type { GridItemModel } from '@vaadin/grid';
import type { GridColumn } from '@vaadin/grid/vaadin-grid-column.js';
import { html, render, type TemplateResult } from 'lit';
import { live } from 'lit/directives/live.js';
import type { Row } from '../../../binding';
import { frameworkText } from '../../../core/bundles';
import { safeHtml } from '../../../core/safe-html';
import { icon } from '../../../elements/icons';
import { drawCell } from '../../../elements/widgets/cells';
import { keepTogether } from '../../../forms/formats';
import { cellText, formatCell, isNumeric, MENU_COLUMN, type Cell, type Column } from '../../../views/columns';
import { isGroup, readGroup } from '../../../views/grid-rows';
import type { Placed } from '../../../views/grid-state';
import { hasRowMenu } from '../../../views/context-menu';
import { titleOf } from './arranged-list';
import { VWEC } from '../../../views/multi-view';
import type { GridView } from './grid';
import { openMenuOf } from './grid-input';

// A column's menu, with its filters and their calendar, loads when the first one opens.
const openColumnMenu = async (view: GridView, column: Column, at: HTMLElement): Promise<void> =>
  (await import('./column-menu')).openColumnMenu(view, column, at);
const openColumnsMenu = async (view: GridView, label: string, at: HTMLElement): Promise<HTMLElement> =>
  (await import('./column-menu')).openColumnsMenu(view, label, at);

type Renderer = (root: HTMLElement, column: GridColumn, model: GridItemModel<Row>) => void;

/** A header that has the focus can't be dragged to another place. */
const keepFocus = (event: Event) => event.preventDefault();

/** A click sorts, the button beside it opens the column's menu. */
function drawHeader(view: GridView, column: Column, root: HTMLElement): void {
  // Read at each drawing, not when the function is made: the stored header function would
  // otherwise go on showing the first sort order and filters.
  const {
    sort: { sort, dir },
    currency,
    filtered,
  } = view.shown;
  const isSorted = column.COL_ID === sort;
  // Any direction but DESC counts as ascending, a missing one too.
  const isDown = dir === 'DESC';
  const isFiltered = filtered.includes(column.COL_ID);
  render(
    html` <div class="grid-head ${isFiltered ? 'filtered' : ''}">
      <button type="button" ?disabled=${column.SORTABLE_IND === 'N'} @mousedown=${keepFocus} @click=${() => view.sortBy(column.COL_ID)}>
        <span>${safeHtml(titleOf(column, currency))}</span>${isSorted ? html`<i aria-hidden="true">${isDown ? '▼' : '▲'}</i>` : ''}
      </button>
      <button
        type="button"
        class="grid-more"
        aria-label="${frameworkText('LBL_TOOL_MORE')}: ${column.LIST_DATA}"
        @click=${({ currentTarget }: Event) => openColumnMenu(view, column, currentTarget as HTMLElement)}
      >
        ${icon('down')}
      </button>
    </div>`,
    root,
  );
  // The component's own cell is what a screen reader asks. It has none before the first drawing.
  requestAnimationFrame(() => {
    // The component slots root into its own cell, so the parent of that slot is the cell. Null
    // below takes the sort mark away again when another column is sorted.
    const cell = root.assignedSlot?.parentElement;
    if (cell) cell.ariaSort = isSorted ? (isDown ? 'descending' : 'ascending') : null;
  });
}

/**
 * Each level indents by 20 pixels, so a row at level 2 starts at 40. A row without rows below it
 * hides the button and gets an empty span with the same class and indent instead, which keeps its
 * text in line with its siblings.
 */
const toggle = ({ level = 0, expanded = false, item }: GridItemModel<Row>): TemplateResult =>
  html` <button
      type="button"
      class="grid-toggle"
      tabindex="-1"
      aria-label=${frameworkText('LBL_OPEN')}
      aria-expanded=${expanded}
      ?hidden=${!item.HAS_ROWS}
      style="margin-inline-start: ${level * 20}px"
    >
      ${icon('next')}
    </button>
    ${item.HAS_ROWS ? '' : html`<span class="grid-toggle" style="margin-inline-start: ${level * 20}px"></span>`}`;

/** What the rows of a group share. */
export function groupName({ columns, config }: GridView, group: Row): string {
  // The widget may name the group itself, but is asked only when the group carries its child rows.
  // Otherwise, or when it answers with nothing, the name is built from the grouped column and its
  // value.
  const heading = group.CHILD ? config.appEvents.getMVObj().describe(VWEC.GROUP_TITLE, group.CHILD) : '';
  if (heading) return heading;
  const [id, value] = readGroup(group);
  const column = columns.find(({ COL_ID }) => COL_ID === id);
  // The value is formatted as if it stood in a row of its own. A column labelled Status whose
  // value reads Open gives "Status : Open", an empty value gives "Status : –", and a group whose
  // column isn't in the list shows the bare value.
  return column ? `${column.LIST_DATA} : ${cellText(formatCell(column, { [id]: value })) || '–'}` : value;
}

/** A group's heading, which stands in the first column. */
function groupTitle(view: GridView, model: GridItemModel<Row>): TemplateResult {
  // The button for the whole group needs child rows to choose. Its click is handled by clickGroup,
  // which looks for the class grid-all before it opens or closes the group.
  return html`${toggle(model)}
    <span class="grid-group">
      ${keepTogether(groupName(view, model.item))}
      ${view.choice && model.item.CHILD ? html`<button type="button" class="grid-all" tabindex="-1">${frameworkText('LBL_SELECT_ALL')}</button>` : ''}
    </span>`;
}

/**
 * The column's id goes along in data-column because the narrow column has no path: the click
 * listener then learns from here which field was pressed.
 */
const link = ({ COL_ID }: Column, cell: Cell): TemplateResult =>
  html`<button type="button" role="link" class="grid-link" tabindex="-1" data-column=${COL_ID}>${drawCell(cell)}</button>`;

/**
 * Weak keys let the drawing functions go together with their column or view.
 */
const kept = new WeakMap<Column | GridView, Record<string, Renderer>>();

/** Makes each drawing function once. The component empties a cell when another function draws it, and a focus in it would be lost. */
function keep(owner: Column | GridView, name: string, make: () => Renderer): Renderer {
  if (!kept.has(owner)) kept.set(owner, {});
  // Only the first make for a name runs. What its function closed over stays for good, so a value
  // that can change must be read through the view while drawing.
  return (kept.get(owner)![name] ??= make());
}

function cellRenderer(view: GridView, column: Column, isFirst: boolean): Renderer {
  const isTree = isFirst && view.options.grouping === 'tree';
  return (root, _, model) => {
    const isHeading = isFirst && isGroup(model.item);
    // A long text is cut at its end, also one in another language than the page.
    root.dir = isTree || isHeading || isNumeric(column) ? '' : 'auto';
    // Cells are reused for other rows while scrolling, so the title of the row drawn before has to
    // be cleared here.
    if (isHeading) {
      root.title = '';
      return render(groupTitle(view, model), root);
    }
    const cell = view.cellOf(column, model.item);
    root.title = keepTogether(cellText(cell));
    // An empty cell shows a dash that screen readers skip, and a link column without text gets no
    // link.
    const shown =
      column.isLink && cell.text ? link(column, cell) : drawCell(cell) || html`<span class="grid-nothing" aria-hidden="true">–</span>`;
    // In a group's row the columns after the first stay blank where they have no text, since a
    // dash would suggest a missing value.
    render(isTree ? html`${toggle(model)}${shown}` : isGroup(model.item) && !cell.text ? '' : shown, root);
  };
}

function dataColumn(view: GridView, column: Column, place: Placed, isFirst: boolean): TemplateResult {
  const headerRenderer = keep(column, 'head', () => (root) => drawHeader(view, column, root));
  // Whether a column is first is fixed when its function is made. The two names keep both variants
  // apart, so a column that is moved to the front gets the one with headings and toggles.
  const renderer = keep(column, isFirst ? 'first' : 'other', () => cellRenderer(view, column, isFirst));
  return html` <vaadin-grid-column
    path=${column.COL_ID}
    resizable
    ?hidden=${place.isHidden || view.isNarrow}
    ?frozen=${column.isFixed}
    .width=${view.widthOf(place)}
    .flexGrow=${place.width ? 0 : column.share}
    .textAlign=${isNumeric(column) ? 'end' : 'start'}
    .headerRenderer=${headerRenderer}
    .renderer=${renderer}
  ></vaadin-grid-column>`;
}

/** What a screen reader calls a row. */
const nameOf = (view: GridView, row: Row): string => {
  const [first] = view.shownPlaces;
  return first ? cellText(view.cellOf(view.columnOf(first.id), row)) : '';
};

/** The width in pixels of the column with the boxes, and of the one with the menus. */
export const SMALL_COLUMN = 40;

function choiceColumn(view: GridView): TemplateResult | '' {
  const { choice } = view;
  if (!choice) return '';
  const type = choice.isSingle ? 'radio' : 'checkbox';
  // With radio buttons this draws nothing, as a single choice has no use for a box that chooses
  // the whole list. With three rows chosen and hasAll false, the box shows its mixed state.
  const all = (root: HTMLElement) =>
    type === 'checkbox' &&
    render(
      html`<input
        type="checkbox"
        aria-label=${frameworkText('LBL_SELECT_ALL')}
        .checked=${live(view.hasAll)}
        .indeterminate=${live(choice.rows.length > 0 && !view.hasAll)}
        @change=${() => view.chooseAll()}
      />`,
      root,
    );
  // A click changes the box in the browser before the choice is asked. live compares with the
  // box's real state, not with the value drawn last, so the box is set back when the choice
  // decides otherwise.
  const box: Renderer = (root, _, { item }) =>
    render(
      isGroup(item)
        ? ''
        : html`<input
            type=${type}
            tabindex="-1"
            .checked=${live(choice.has(item))}
            aria-label="${frameworkText('LBL_SELECT')}: ${nameOf(view, item)}"
          />`,
      root,
    );
  // Functions kept for the view share one record, so their names must differ from those of the
  // menu and narrow columns. Later drawings get the first ones back, with the choice and type they
  // were made with.
  return html`<vaadin-grid-column
    frozen
    width="${SMALL_COLUMN}px"
    flex-grow="0"
    .headerRenderer=${keep(view, 'all', () => all)}
    .renderer=${keep(view, 'box', () => box)}
  ></vaadin-grid-column>`;
}

function menuColumn(view: GridView): TemplateResult | '' {
  if (!view.hasMenu) return '';
  // The click must not travel on to the grid, whose listener would take it as a press on the row
  // and choose it. A row with DISABLED_CONTEXT_IND keeps its button, but greyed out.
  const button: Renderer = (root, _, { item }) =>
    render(
      isGroup(item) || item[MENU_COLUMN] === 'N' || !hasRowMenu(view.config.appEvents, item)
        ? ''
        : html` <button
            type="button"
            class="grid-more"
            tabindex="-1"
            ?disabled=${item.DISABLED_CONTEXT_IND === 'Y'}
            aria-label="${frameworkText('LBL_ROW_MENU')} ${nameOf(view, item)}"
            @click=${(event: MouseEvent) => {
              event.stopPropagation();
              openMenuOf(view, item, event);
            }}
          >
            ${icon('more')}
          </button>`,
      root,
    );
  const heading = (root: HTMLElement) => render(html`<span class="for-readers">${frameworkText('LBL_TOOL_MORE')}</span>`, root);
  return html`<vaadin-grid-column
    frozen
    width="${SMALL_COLUMN}px"
    flex-grow="0"
    .headerRenderer=${keep(view, 'menus', () => heading)}
    .renderer=${keep(view, 'menu', () => button)}
  ></vaadin-grid-column>`;
}

/** The first values of a row in one column; the others show when the mouse rests there. */
function narrowColumn(view: GridView): TemplateResult {
  const label = frameworkText('LBL_COLUMNS');
  const headerRenderer = (root: HTMLElement) =>
    render(html`<button type="button" @click=${() => openColumnsMenu(view, label, root)}>${label} ${icon('down')}</button>`, root);
  const renderer: Renderer = (root, _, model) => {
    if (isGroup(model.item)) return render(groupTitle(view, model), root);
    // The title lists the columns that have a value in this row, one per line, while the cell
    // itself shows just those in view.narrow.
    const lines = view.columns
      .filter(({ COL_ID }) => model.item[COL_ID])
      .map((column) => `${column.LIST_DATA} : ${cellText(view.cellOf(column, model.item))}`);
    const values = view.narrow.map((column) => {
      const cell = view.cellOf(column, model.item);
      return column.isLink && cell.text ? link(column, cell) : html`<span data-column=${column.COL_ID}>${drawCell(cell)}</span>`;
    });
    render(
      html`${view.options.grouping === 'tree' ? toggle(model) : ''}
        <div class="grid-narrow" title=${keepTogether(lines.join('\n'))}>${values}</div>`,
      root,
    );
  };
  // Hidden exactly when the list isn't narrow, whereas data columns hide when it is. Both kinds
  // stay in the template, so a change of width only switches their visibility.
  return html`<vaadin-grid-column
    ?hidden=${!view.isNarrow}
    .headerRenderer=${keep(view, 'columns', () => headerRenderer)}
    .renderer=${keep(view, 'narrow', () => renderer)}
  ></vaadin-grid-column>`;
}

/** The columns in their order. */
export function drawColumns(view: GridView, places: readonly Placed[]): TemplateResult {
  // The first column is found by identity, so runsOf must pass on the very objects in places. With
  // copies no column would draw the group headings or toggles.
  const draw = (place: Placed) => dataColumn(view, view.columnOf(place.id), place, place === places[0]);
  // A run with a title is wrapped in a column group under that heading; the columns of an untitled
  // run stand directly in the grid.
  return html` ${choiceColumn(view)}${menuColumn(view)}${view.narrow.length ? narrowColumn(view) : ''}
  ${view.runsOf(places).map(({ title, places: run }) => (title ? html`<vaadin-grid-column-group header=${title}>${run.map(draw)}</vaadin-grid-column-group>` : run.map(draw)))}`;
}

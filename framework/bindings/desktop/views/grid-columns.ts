import type { GridItemModel } from '@vaadin/grid';
import type { GridColumn } from '@vaadin/grid/vaadin-grid-column.js';
import { html, render, type TemplateResult } from 'lit';
import { live } from 'lit/directives/live.js';
import type { Row } from '../../../binding';
import { frameworkText, PRB } from '../../../core/bundles';
import { safeHtml } from '../../../core/safe-html';
import { icon } from '../../../elements/icons';
import { cell } from '../../../elements/widgets/cells';
import { cellText, formatCell, isNumeric, type Column } from '../../../views/columns';
import { isGroup, readGroup } from '../../../views/grid-rows';
import type { Placed } from '../../../views/grid-state';
import type { GridView } from './grid';
import { openMenuOf } from './grid-input';

type Renderer = (root: HTMLElement, column: GridColumn, model: GridItemModel<Row>) => void;

/** A header that has the focus can't be dragged to another place. */
const keepFocus = (event: Event) => event.preventDefault();

/** A click sorts, the button beside it opens the column's menu. */
function header(view: GridView, column: Column): TemplateResult {
  const { sort, dir } = view.source.sort;
  const mark = column.COL_ID === sort ? (dir === 'DESC' ? '▼' : '▲') : '';
  const isFiltered = view.filtersOf(column.COL_ID).length > 0;
  const title = safeHtml([column.LIST_DATA, column.DATA_TYPE === 'eqamt' && view.currency].filter(Boolean).join(' '));
  return html`
    <div class="grid-head ${isFiltered ? 'filtered' : ''}">
      <button type="button" ?disabled=${column.SORTABLE_IND === 'N'} @mousedown=${keepFocus} @click=${() => view.sortBy(column.COL_ID)}><span>${title}</span> ${mark}</button>
      <button type="button" class="grid-more" aria-label="${frameworkText('LBL_TOOL_MORE')}: ${column.LIST_DATA}" @click=${({ currentTarget }: Event) =>
        view.openColumnMenu(column, currentTarget as HTMLElement)}>${icon('down')}</button>
    </div>`;
}

/** A group's row says in its first column what its rows share. */
function groupTitle(view: GridView, { item, level = 0, expanded = false }: GridItemModel<Row>): TemplateResult {
  const [id, value] = readGroup(item);
  const column = view.columns.find(({ COL_ID }) => COL_ID === id);
  return html`
    <button type="button" class="grid-toggle" tabindex="-1" aria-expanded=${expanded} style="margin-inline-start: ${level * 20}px">${icon('next')}</button>
    <span class="grid-group">
      ${column ? `${column.LIST_DATA} : ${cellText(formatCell(column, { [id]: value }))}` : value}
      ${view.choice && item.CHILD ? html`<button type="button" class="grid-all" tabindex="-1">${frameworkText('LBL_SELECT_ALL')}</button>` : ''}
    </span>`;
}

function dataColumn(view: GridView, column: Column, { isHidden, width }: Placed, isFirst: boolean): TemplateResult {
  const headerRenderer = (root: HTMLElement) => render(header(view, column), root);
  const renderer: Renderer = (root, _, model) => {
    const content = () => (column.isLink ? html`<a class="grid-link">${cell(column, model.item)}</a>` : cell(column, model.item));
    render(isFirst && isGroup(model.item) ? groupTitle(view, model) : content(), root);
  };
  return html`
    <vaadin-grid-column
      path=${column.COL_ID} resizable ?hidden=${isHidden || view.isNarrow} ?frozen=${column.isFixed} .width=${width ?? (isFirst ? '170px' : '120px')} .flexGrow=${width ? 0 : 1}
      .textAlign=${isNumeric(column) ? 'end' : 'start'} .headerRenderer=${headerRenderer} .renderer=${renderer}
    ></vaadin-grid-column>`;
}

function choiceColumn(view: GridView): TemplateResult | '' {
  const { choice } = view;
  if (!choice) return '';
  const type = view.config.md.FLD_SELECTION_TYPE === 'SINGLE' ? 'radio' : 'checkbox';
  const all = (root: HTMLElement) => type === 'checkbox' && render(
    html`<input type="checkbox" aria-label=${frameworkText('LBL_SELECT_ALL')} .checked=${live(view.hasAll)}
      .indeterminate=${live(choice.rows.length > 0 && !view.hasAll)} @change=${() => view.chooseAll()}>`, root);
  const box: Renderer = (root, _, { item }) => render(
    isGroup(item) ? '' : html`<input type=${type} tabindex="-1" .checked=${choice.has(item)} aria-label=${frameworkText('LBL_SELECT')}>`, root);
  return html`<vaadin-grid-column frozen width="40px" flex-grow="0" .headerRenderer=${all} .renderer=${box}></vaadin-grid-column>`;
}

function menuColumn(view: GridView): TemplateResult | '' {
  if (!view.hasMenu) return '';
  const button: Renderer = (root, _, { item }) => render(
    isGroup(item) ? '' : html`
      <button type="button" class="grid-more" tabindex="-1" ?disabled=${item.DISABLED_CONTEXT_IND === 'Y'} aria-label=${frameworkText('LBL_ROW_MENU')}
        @click=${(event: MouseEvent) => {
          event.stopPropagation();
          openMenuOf(view, item, event);
        }}>${icon('more')}</button>`, root);
  return html`<vaadin-grid-column frozen width="40px" flex-grow="0" .renderer=${button}></vaadin-grid-column>`;
}

/** The first values of a row in one column; the others show when the mouse rests there. */
function narrowColumn(view: GridView): TemplateResult {
  const label = frameworkText('LBL_COLUMNS');
  const headerRenderer = (root: HTMLElement) => render(
    html`<button type="button" @click=${() => view.openColumnsMenu(label, root)}>${label} ${icon('down')}</button>`, root);
  const renderer: Renderer = (root, _, model) => {
    const lines = view.columns.filter(({ COL_ID }) => model.item[COL_ID]).map((column) => `${column.LIST_DATA} : ${cellText(formatCell(column, model.item))}`);
    const values = view.narrow.map((column) => html`<span>${cell(column, model.item)}</span>`);
    render(isGroup(model.item) ? groupTitle(view, model) : html`<div class="grid-narrow" title=${lines.join('\n')}>${values}</div>`, root);
  };
  return html`<vaadin-grid-column ?hidden=${!view.isNarrow} .headerRenderer=${headerRenderer} .renderer=${renderer}></vaadin-grid-column>`;
}

/** The columns in their order; neighbours that belong together stand below a common title. */
export function drawColumns(view: GridView, places: readonly Placed[]): TemplateResult {
  const { md } = view.config;
  const drawn = places.map((place, index) => {
    const column = view.columns.find(({ COL_ID }) => COL_ID === place.id)!;
    return { group: md.FLD_GROUP_HEADER_REQD === 'Y' ? column.group : undefined, template: dataColumn(view, column, place, index === 0) };
  });
  const runs: { group?: string; templates: TemplateResult[] }[] = [];
  for (const { group, template } of drawn) {
    if (group && runs.at(-1)?.group === group) runs.at(-1)!.templates.push(template);
    else runs.push({ group, templates: [template] });
  }
  const titleOf = (group: string) => PRB.getBundleValue(md.FLD_BUNDLE_KEY ?? '', `LBL_${group}`) ?? group;
  return html`
    ${choiceColumn(view)}${menuColumn(view)}${view.narrow.length ? narrowColumn(view) : ''}
    ${runs.map(({ group, templates }) => (group ? html`<vaadin-grid-column-group header=${titleOf(group)}>${templates}</vaadin-grid-column-group>` : templates))}`;
}

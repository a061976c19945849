import { html, render, type TemplateResult } from 'lit';
import type { GroupedList, Row } from '../../../binding';
import { TRB } from '../../../core/bundles';
import { safeHtml } from '../../../core/safe-html';
import { icon } from '../../../elements/icons';
import { cell } from '../../../elements/widgets/cells';
import { cellText, formatCell, isNumeric, toColumns, type Column } from '../../../views/columns';
import { VWEC } from '../../../views/multi-view';
import { contextMenuRenderer } from '../context-menu';
import './grouped-list.css';

/** Rows of a group that show at once, and how many more each tap brings. */
const step = 5;
/** The tap must be seen before something covers the row. */
const tapSeen = 200;

const moreButton = (holder: Element) => holder.querySelector<HTMLElement>(':scope > [data-item-id="vq-tpl-pagination"]');

interface Places {
  name?: Column;
  value?: Column;
  others: Column[];
}

/** What stands in the row itself: the first text and the first amount. The time has a place of its own. */
function placesOf({ columns, groupBy, MVobj }: GroupedList): Places {
  const shown = toColumns(columns, MVobj.vmd?.VIEW_MD?.FLD_BUNDLE_KEY).filter(
    ({ COL_ID, VISIBLE_IND }) => VISIBLE_IND === 'Y' && COL_ID !== groupBy && COL_ID !== 'ALERT_TIME',
  );
  const name = shown.find((column) => !isNumeric(column));
  const value = shown.find(isNumeric);
  return { name, value, others: shown.filter((column) => column !== name && column !== value) };
}

function openMenu({ MVobj }: GroupedList, row: Row): void {
  contextMenuRenderer.getContextMenu(MVobj.viewId, row, undefined, { that: MVobj });
}

const drawStyle = ({ MVobj }: GroupedList, row: Row, element: HTMLElement): void =>
  void (element.className = `groupview__child ${MVobj.getMVObj().describe(VWEC.HIGHLIGHT, row)}`);

function tap(list: GroupedList, row: Row, element: HTMLElement): void {
  const open = async (): Promise<void> => {
    await list.open!(row);
    drawStyle(list, row, element);
  };
  if (list.open) return void setTimeout(open, tapSeen);
  const isExpanded = element.classList.toggle('groupview__child-expanded');
  element.querySelector('button')!.ariaExpanded = String(isExpanded);
  element.querySelector<HTMLElement>('.groupview__details')!.hidden = !isExpanded;
  if (isExpanded) setTimeout(() => openMenu(list, row), tapSeen);
}

const details = (columns: readonly Column[], row: Row): TemplateResult =>
  html` <dl class="groupview__details" hidden>
    ${columns.map(
      (column) =>
        html`<div>
          <dt>${safeHtml(column.LIST_DATA)}</dt>
          <dd>${cell(column, row) || '–'}</dd>
        </div>`,
    )}
  </dl>`;

function constructRecord(list: GroupedList, row: Row, { name, value, others } = placesOf(list)): HTMLElement {
  const element = document.createElement('li');
  drawStyle(list, row, element);
  render(
    html` <button type="button" aria-expanded=${list.open ? undefined : 'false'} @click=${() => tap(list, row, element)}>
        <span class="groupview__name">${name ? cell(name, row) : ''}<small>${row.ALERT_TIME ?? ''}</small></span>
        ${value ? cell(value, row) : ''}${icon(list.open ? 'next' : 'down')}
      </button>
      ${list.open ? '' : details(others, row)}`,
    element,
  );
  return element;
}

/** The group of that title. A "more" may go on with the last one. */
function groupOf(root: Element, title: string): { holder: Element; isNew: boolean } {
  const last = root.lastElementChild as HTMLElement | null;
  if (last?.dataset.title === title) return { holder: last.querySelector('.groupview__holder')!, isNew: false };
  const group = Object.assign(document.createElement('section'), { className: 'groupview__each' });
  group.dataset.title = title;
  render(
    html`<h3>${title || '–'}</h3>
      <ul class="groupview__holder"></ul>`,
    group,
  );
  root.append(group);
  return { holder: group.querySelector('.groupview__holder')!, isNew: true };
}

const hiddenIn = (holder: Element): HTMLElement[] => [...holder.querySelectorAll<HTMLElement>(':scope > .hidden__record')];

/** The button says how many rows are left: the list below may have one of the same name, for rows that are still at the bank. */
function drawMore(holder: Element): void {
  const more = moreButton(holder);
  const { length } = hiddenIn(holder);
  if (!length) more?.remove();
  else if (more)
    render(
      html`<button type="button" @click=${() => showNext(holder)}>${TRB.getBundle(TRB.COMMON).LBL_MORE_BUTTON} (${length})</button>`,
      more,
    );
}

function showNext(holder: Element): void {
  const next = hiddenIn(holder).slice(0, step);
  for (const row of next) row.classList.remove('hidden__record');
  drawMore(holder);
  next[0]?.querySelector('button')?.focus({ preventScroll: true });
}

function limit(holder: Element): void {
  const rows = [...holder.children];
  if (rows.length <= step || moreButton(holder)) return;
  for (const row of rows.slice(step)) row.classList.add('hidden__record');
  const more = document.createElement('li');
  more.dataset.itemId = 'vq-tpl-pagination';
  holder.append(more);
  drawMore(holder);
}

/** Rows in groups, such as the transactions of a day. A long group shows its first rows and brings the others on demand. */
export const renderCustomGroupingGrid = {
  /** Draws the rows that aren't drawn yet: after a "more" the others stay as the user left them. */
  initiate(list: GroupedList): void {
    const root = list.elem.querySelector('.groupview');
    const column = toColumns(list.columns).find(({ COL_ID }) => COL_ID === list.groupBy);
    if (!root || !column) return;
    const places = placesOf(list);
    const begun = new Set<Element>();
    for (const row of list.records.slice(root.querySelectorAll('.groupview__child').length)) {
      const { holder, isNew } = groupOf(root, cellText(formatCell(column, row)));
      if (isNew) begun.add(holder.parentElement!);
      const element = constructRecord(list, row, places);
      const more = moreButton(holder);
      if (more) element.classList.add('hidden__record');
      holder.insertBefore(element, more);
    }
    for (const group of begun) limit(group.querySelector('.groupview__holder')!);
    for (const holder of root.querySelectorAll('.groupview__holder')) drawMore(holder);
  },

  constructRecord,

  managePagination(root: Element): void {
    for (const holder of root.querySelectorAll('.groupview__holder')) limit(holder);
  },
};

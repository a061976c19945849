import type { Row } from '../../../binding';
import { isGroup, readGroup } from '../../../views/grid-rows';
import { opensFromRows } from '../../../views/context-menu';
import { VWEC } from '../../../views/multi-view';
import type { Keys } from '../../../views/row-choice';
import { idOf } from '../../../views/row-ids';
import { openRowMenu } from '../row-menu';
import type { ArrangedList } from './arranged-list';
import type { GridView } from './grid';
import { keepKeys, passBlankRows } from './grid-place';

/** Handlers find the fields of a row in `data`. */
const recordOf = (row: Row): { data: Row; json: Row } => ({ data: row, json: row });

/** The second click of a double click opens nothing again. */
const clickPause = 3000;

function turn({ grid }: GridView, row: Row): void {
  if (!row.HAS_ROWS) return;
  if (grid.expandedItems.some((each) => idOf(each) === idOf(row))) grid.collapseItem(row);
  else grid.expandItem(row);
}

function clickGroup(view: GridView, group: Row, target: Element): void {
  if (target.closest('.grid-all')) view.choice?.turn(group.CHILD as Row[]);
  else turn(view, group);
}

/** Where a menu opens: at the mouse, or at the button when that was pressed by key. */
const whereOf = (event: MouseEvent) => (event.type === 'click' ? (event.currentTarget as HTMLElement) : event);

/** Opens a row's menu. A product's own menu opens only where the bank has none: a second menu would take the focus from the first. */
export function openMenuOf(view: ArrangedList, row: Row, event: MouseEvent, at = whereOf(event)): void {
  if (row.DISABLED_CONTEXT_IND === 'Y') return;
  const {
    appEvents,
    md: { VIEW_ID = '' },
  } = view.config;
  if (view.hasMenu && opensFromRows(VIEW_ID)) openRowMenu(appEvents, row, at);
  else view.raise(VWEC.CONTEXT_CLICK, '', '', '', recordOf(row), event);
}

/** Whether a click there shows more than the row. */
export const opens = (view: ArrangedList, id: string): boolean => view.config.appEvents.getMVObj().describe(VWEC.OPENS, id) === 'true';

/** Tells the widget of a click, at most once in a while. */
export function reporter(view: ArrangedList): (id: string, row: Row, isLink: boolean) => void {
  let last = 0;
  let lastRow: Row | undefined;
  return (id, row, isLink) => {
    // A link in another row is no second click.
    if (Date.now() - last < clickPause && !(isLink && row !== lastRow)) return;
    last = Date.now();
    lastRow = row;
    if (isLink) view.raise(VWEC.DRILL_DOWN, row[id], id, recordOf(row));
    else view.raise(VWEC.CELL_CLICK, id, row[id], recordOf(row));
  };
}

interface Pressed {
  row: Row;
  index: number;
  /** The column, where there is one. */
  id?: string;
  /** The row's own box, which only chooses it. */
  isBox: boolean;
  isLink: boolean;
}

/** The link or the menu in the cell that has the focus. */
const buttonAt = (event: Event): HTMLElement | null | undefined =>
  (event.composedPath()[0] as Element).querySelector('slot')?.assignedElements()[0]?.querySelector<HTMLElement>('button:not(:disabled)');

/** What a click on a row does in any list: it chooses the row or opens it, and the widget hears of it. */
export function pressRow(view: ArrangedList, report: ReturnType<typeof reporter>, pressed: Pressed, event: Keys): void {
  const { row, index, id, isBox, isLink } = pressed;
  const { choice } = view;
  // Where only one row can be chosen, another click on it keeps it: only its own box takes it back.
  const isKept = choice?.isSingle && choice.has(row) && !isBox;
  // Where several can be chosen, a click that opens a row doesn't choose it: its box and the keys do.
  const isRead = !choice?.isSingle && !isBox && id && !(event.shiftKey || event.ctrlKey || event.metaKey) && opens(view, id);
  if (!isKept && !isRead) choice?.click(index, event);
  view.raise(VWEC.ROW_CLICK, choice?.rows ?? [row], view);
  if (id) report(id, row, isLink);
}

/** Clicks and keys choose rows, open groups and menus, and reach the widget as its events. */
export function listenForInput(view: GridView): void {
  const { grid, choice, options } = view;
  const report = reporter(view);
  let own: number | undefined;
  keepKeys(grid);
  passBlankRows(grid);

  grid.addEventListener('click', (event) => {
    const { item, index = -1, column, section } = grid.getEventContext(event);
    const target = event.target as HTMLElement;
    if (section !== 'body' || !item) return;
    if (isGroup(item)) return clickGroup(view, item, target);
    if (target.closest('.grid-toggle') && item.HAS_ROWS) return turn(view, item);
    // With Shift the browser has marked the text of all rows between.
    if (event.shiftKey) getSelection()?.empty();
    const id = column?.path ?? target.closest<HTMLElement>('[data-column]')?.dataset.column;
    const [isBox, isLink] = ['input', '.grid-link'].map((mark) => Boolean(target.closest(mark)));
    pressRow(view, report, { row: item, index, id, isBox, isLink }, event);
  });

  // Enter presses what a cell holds, as Space does. Otherwise the component would only lead into the cell, and no arrow key out of it.
  grid.addEventListener(
    'keydown',
    (event) => {
      // Noted before the component goes on from this row.
      own = grid._focusedItemIndex;
      const button = event.key === 'Enter' && event.target === grid && grid.getEventContext(event).section === 'body' && buttonAt(event);
      if (!button) return;
      event.stopPropagation();
      // The same key must not press the first item of a menu that opens.
      event.preventDefault();
      button.click();
    },
    { capture: true },
  );

  grid.addEventListener('keydown', (event) => {
    const { item, index = -1, section, column } = grid.getEventContext(event);
    // In a box or on a button inside a cell the keys are theirs: no arrow leads from there to another row.
    if (section !== 'body' || !item || (event.target as Element).closest('button, input')) return;
    const step = { ArrowDown: 1, ArrowUp: -1 }[event.key];
    // Space is a click: the component makes it one. With Ctrl the arrows pass rows without choosing them.
    if (step && !event.ctrlKey) return choice?.move((own ?? index) + step, event);
    if (event.key !== 'Enter') return;
    if (isGroup(item)) return clickGroup(view, item, grid);
    // Rows that nobody chooses do the same as when they are clicked.
    if (!choice) return pressRow(view, report, { row: item, index, id: column?.path ?? undefined, isBox: false, isLink: false }, event);
    view.raise(VWEC.ROW_CHOSEN, item);
    const [first] = view.shownPlaces;
    if (view.config.appEvents.enableEnterkey && first) report(first.id, item, false);
  });

  grid.addEventListener('dblclick', (event) => {
    const { item, section } = grid.getEventContext(event);
    if (section !== 'body' || !item) return;
    if (!isGroup(item)) view.raise(VWEC.ROW_CHOSEN, item);
    else if (options.grouping === 'here') view.raise('groupdoubleclick', ...readGroup(item), choice?.rows[0], event);
  });

  grid.addEventListener('contextmenu', (event) => {
    const { item, section } = grid.getEventContext(event);
    if (section !== 'body' || !item) return;
    event.preventDefault();
    if (!isGroup(item)) openMenuOf(view, item, event);
    else if (options.grouping === 'here')
      view.raise('groupcontextmenuclick', ...readGroup(item), '', choice?.rows[0] ?? (item.CHILD as Row[])[0], event);
  });
}

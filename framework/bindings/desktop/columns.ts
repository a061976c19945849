import { frameworkText } from '../../core/bundles';
import type { LayoutRecord } from '../../core/workspaces';

const rightToLeft = (element: Element): boolean => getComputedStyle(element).direction === 'rtl';

const narrowest = 10;

interface Edge {
  /** Where it lies, in percent of the whole width. */
  read(): number;
  move(percent: number): void;
  moved(): void;
}

/** Between two columns. Dragged, or moved with the arrow keys, it gives one what it takes from the other. */
function splitter(row: HTMLElement, { read, move, moved }: Edge): HTMLElement {
  const bar = Object.assign(document.createElement('div'), {
    className: 'splitter',
    role: 'separator',
    tabIndex: 0,
    ariaOrientation: 'vertical',
    ariaLabel: frameworkText('LBL_COLUMN_WIDTH'),
  });
  const put = (percent: number) => {
    move(percent);
    bar.ariaValueNow = String(Math.round(read()));
  };
  put(read());
  bar.onpointerdown = ({ pointerId }) => bar.setPointerCapture(pointerId);
  bar.onpointermove = ({ pointerId, clientX }) => {
    if (!bar.hasPointerCapture(pointerId)) return;
    const { left, right, width } = row.getBoundingClientRect();
    put((100 * (rightToLeft(row) ? right - clientX : clientX - left)) / width);
  };
  bar.onlostpointercapture = moved;
  bar.onkeydown = ({ key }) => {
    const step = { ArrowLeft: -5, ArrowRight: 5 }[key];
    if (!step) return;
    put(read() + (rightToLeft(row) ? -step : step));
    moved();
  };
  return bar;
}

/** How wide the columns of a layout are where the bank doesn't say it, by the name of the layout's arrangement. */
const arrangements: Record<string, readonly number[]> = { STACK: [100], 'THREE-COL': [34, 33, 33] };

/** "25,34,41": three columns. Less than two numbers stand for two columns of equal width. */
export function sharesOf({ LAYOUT_PROPORTION: proportion = '', LAYOUT_LAYOUT = '' }: Partial<LayoutRecord>): readonly number[] {
  if (!proportion && LAYOUT_LAYOUT in arrangements) return arrangements[LAYOUT_LAYOUT];
  const given = proportion
    .split(',')
    .map(Number)
    .filter((share) => share > 0)
    .slice(0, 3);
  const total = given.reduce((sum, share) => sum + share, 0);
  return given.length > 1 ? given.map((share) => (100 * share) / total) : [50, 50];
}

/** Columns side by side, each with its percents of the width. `widened` hears how many each has got. */
export function makeColumns(row: HTMLElement, given: readonly number[] = [50, 50], widened?: (shares: number[]) => void): HTMLElement[] {
  row.classList.add('columns');
  const shares = [...given];
  const columns = shares.map((share) => {
    const column = Object.assign(document.createElement('div'), { className: 'column' });
    column.style.flexGrow = String(share);
    return column;
  });
  const before = (at: number) => shares.slice(0, at).reduce((sum, share) => sum + share, 0);
  columns.forEach((column, at) => {
    if (at)
      row.append(
        splitter(row, {
          read: () => before(at),
          move(percent) {
            const both = shares[at - 1] + shares[at];
            shares[at - 1] = Math.min(both - narrowest, Math.max(narrowest, percent - before(at - 1)));
            shares[at] = both - shares[at - 1];
            for (const side of [at - 1, at]) columns[side].style.flexGrow = String(shares[side]);
          },
          moved: () => widened?.([...shares]),
        }),
      );
    row.append(column);
  });
  return columns;
}

/**
 * Lets the user drag widgets by their headers. Only an empty place moves along: a list would be laid out anew in each column that it
 * enters.
 */
export function letMove(row: HTMLElement, columns: readonly HTMLElement[], moved: () => void): void {
  const place = Object.assign(document.createElement('div'), { className: 'new-place' });
  let dragged: HTMLElement | null = null;
  const lift = () => {
    if (!dragged) return;
    place.style.height = `${dragged.offsetHeight}px`;
    dragged.before(place);
    dragged.classList.add('lifted');
    row.classList.add('moving');
  };
  row.addEventListener('dragstart', ({ target }) => {
    // Marked text and pictures are dragged as well.
    dragged = target instanceof Element && target.matches('.column > * > .widget-header') ? target.parentElement : null;
    // Changed at once, the page would make the browser give up the drag.
    if (dragged) requestAnimationFrame(lift);
  });
  row.addEventListener('dragover', (event) => {
    const column = columns.find((each) => each.contains(event.target as Node));
    if (!dragged || !column) return;
    event.preventDefault();
    const middle = (element: Element) => element.getBoundingClientRect().top + element.clientHeight / 2;
    const others = [...column.children].filter((other) => other !== dragged && other !== place);
    const below = others.find((other) => event.clientY < middle(other)) ?? null;
    if (place.parentElement !== column || place.nextElementSibling !== below) column.insertBefore(place, below);
  });
  row.addEventListener('dragend', () => {
    row.classList.remove('moving');
    if (!dragged) return;
    dragged.classList.remove('lifted');
    if (place.isConnected) place.replaceWith(dragged);
    dragged = null;
    moved();
  });
}

/** The steps that are open to an element in the columns, by the key of their name. */
export function stepsFrom(element: Element, columns: readonly HTMLElement[]): [name: string, go: () => void][] {
  const { previousElementSibling: above, nextElementSibling: below } = element;
  const other = columns[(columns.findIndex((column) => column.contains(element)) + 1) % columns.length];
  const place = other.children[[...element.parentElement!.children].indexOf(element)] ?? null;
  return [
    ...(above ? [['LBL_MOVE_UP', () => above.before(element)] as [string, () => void]] : []),
    ...(below ? [['LBL_MOVE_DOWN', () => below.after(element)] as [string, () => void]] : []),
    ...(columns.length > 1 ? [['LBL_MOVE_ASIDE', () => other.insertBefore(element, place)] as [string, () => void]] : []),
  ];
}

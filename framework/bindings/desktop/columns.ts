import { frameworkText } from '../../core/bundles';

const rightToLeft = (element: Element): boolean => getComputedStyle(element).direction === 'rtl';

/** Between two columns. Dragged, or moved with the arrow keys, it gives one what it takes from the other. */
function splitter(row: HTMLElement, initial: number, widened?: (share: number) => void): HTMLElement {
  const bar = Object.assign(document.createElement('div'), {
    className: 'splitter', role: 'separator', tabIndex: 0, ariaOrientation: 'vertical', ariaLabel: frameworkText('LBL_COLUMN_WIDTH'),
  });
  const setShare = (percent: number) => {
    const share = Math.min(90, Math.max(10, percent));
    row.style.setProperty('--first', `${share}%`);
    bar.ariaValueNow = String(Math.round(share));
  };
  const tell = () => widened?.(Number(bar.ariaValueNow));
  setShare(initial);
  bar.onpointerdown = ({ pointerId }) => bar.setPointerCapture(pointerId);
  bar.onpointermove = ({ pointerId, clientX }) => {
    if (!bar.hasPointerCapture(pointerId)) return;
    const { left, right, width } = row.getBoundingClientRect();
    setShare((100 * (rightToLeft(row) ? right - clientX : clientX - left)) / width);
  };
  bar.onlostpointercapture = tell;
  bar.onkeydown = ({ key }) => {
    const step = { ArrowLeft: -5, ArrowRight: 5 }[key];
    if (!step) return;
    setShare(Number(bar.ariaValueNow) + (rightToLeft(row) ? -step : step));
    tell();
  };
  return bar;
}

/** Two columns side by side. `proportion` is "60,40"; without a second number both are as wide. `widened` hears how many percent the first one got. */
export function makeColumns(row: HTMLElement, proportion = '', widened?: (share: number) => void): HTMLElement[] {
  row.classList.add('columns');
  const [first, second] = proportion.split(',').map(Number);
  const columns = [0, 1].map(() => Object.assign(document.createElement('div'), { className: 'column' }));
  row.append(columns[0], splitter(row, second ? (100 * first) / (first + second) : 50, widened), columns[1]);
  return columns;
}

/** Lets the user drag what stands in the columns by its header. It moves along while it is dragged. */
export function letMove(row: HTMLElement, columns: readonly HTMLElement[], moved: () => void): void {
  let dragged: Element | null = null;
  row.addEventListener('dragstart', ({ target }) => {
    // Marked text and pictures are dragged as well.
    dragged = target instanceof Element && target.matches('.column > * > .widget-header') ? target.parentElement : null;
    // Changed at once, the page would make the browser give up the drag.
    if (dragged) requestAnimationFrame(() => row.classList.add('moving'));
  });
  row.addEventListener('dragover', (event) => {
    const column = columns.find((each) => each.contains(event.target as Node));
    if (!dragged || !column) return;
    event.preventDefault();
    const middle = (element: Element) => element.getBoundingClientRect().top + element.clientHeight / 2;
    const below = [...column.children].find((other) => other !== dragged && event.clientY < middle(other)) ?? null;
    if (dragged.parentElement !== column || dragged.nextElementSibling !== below) column.insertBefore(dragged, below);
  });
  row.addEventListener('dragend', () => {
    row.classList.remove('moving');
    if (dragged) moved();
    dragged = null;
  });
}

/** The steps that are open to an element in the columns, by the key of their name. */
export function stepsFrom(element: Element, columns: readonly HTMLElement[]): [name: string, go: () => void][] {
  const { previousElementSibling: above, nextElementSibling: below } = element;
  const other = columns.find((column) => !column.contains(element))!;
  const place = other.children[[...element.parentElement!.children].indexOf(element)] ?? null;
  return [
    ...(above ? [['LBL_MOVE_UP', () => above.before(element)] as [string, () => void]] : []),
    ...(below ? [['LBL_MOVE_DOWN', () => below.after(element)] as [string, () => void]] : []),
    ['LBL_MOVE_ASIDE', () => other.insertBefore(element, place)],
  ];
}

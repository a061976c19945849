const rightToLeft = (element: Element): boolean => getComputedStyle(element).direction === 'rtl';

/** Between two columns. Dragged, or moved with the arrow keys, it gives one what it takes from the other. */
function splitter(row: HTMLElement, initial: number): HTMLElement {
  const bar = Object.assign(document.createElement('div'), { className: 'splitter', role: 'separator', tabIndex: 0, ariaOrientation: 'vertical' });
  const setShare = (percent: number) => {
    const share = Math.min(90, Math.max(10, percent));
    row.style.setProperty('--first', `${share}%`);
    bar.ariaValueNow = String(Math.round(share));
  };
  setShare(initial);
  bar.onpointerdown = ({ pointerId }) => bar.setPointerCapture(pointerId);
  bar.onpointermove = ({ pointerId, clientX }) => {
    if (!bar.hasPointerCapture(pointerId)) return;
    const { left, right, width } = row.getBoundingClientRect();
    setShare((100 * (rightToLeft(row) ? right - clientX : clientX - left)) / width);
  };
  bar.onkeydown = ({ key }) => {
    const step = { ArrowLeft: -5, ArrowRight: 5 }[key] ?? 0;
    setShare(Number(bar.ariaValueNow) + (rightToLeft(row) ? -step : step));
  };
  return bar;
}

/** Two columns side by side. `proportion` is "60,40"; without a second number both are as wide. */
export function makeColumns(row: HTMLElement, proportion = ''): HTMLElement[] {
  row.classList.add('columns');
  const [first, second] = proportion.split(',').map(Number);
  const columns = [0, 1].map(() => Object.assign(document.createElement('div'), { className: 'column' }));
  row.append(columns[0], splitter(row, second ? (100 * first) / (first + second) : 50), columns[1]);
  return columns;
}

/** Lets the user drag what stands in the columns by its header. It moves along while it is dragged. */
export function letMove(row: HTMLElement, columns: readonly HTMLElement[], moved: () => void): void {
  let dragged: Element | null = null;
  row.addEventListener('dragstart', ({ target }) => {
    dragged = (target as Element).closest('.column > *');
    // Changed at once, the page would make the browser give up the drag.
    requestAnimationFrame(() => row.classList.add('moving'));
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

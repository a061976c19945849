/** Where entries were let go: in the list of this name, before the entry at this place. */
type Drop = (keys: string[], list: string, place: number) => void;

const marked = (list: HTMLSelectElement) => [...list.selectedOptions].map(({ value }) => value);

/** The place in a list under the mouse. */
function placeAt(
  root: HTMLElement,
  { clientX, clientY }: MouseEvent,
): { list: HTMLSelectElement; place: number; option?: HTMLOptionElement } | undefined {
  const under = document.elementFromPoint(clientX, clientY);
  const list = under?.closest('select');
  if (!list || !root.contains(list)) return;
  const option = under!.closest('option') ?? undefined;
  if (!option) return { list, place: list.options.length };
  const { top, height } = option.getBoundingClientRect();
  return { list, option, place: option.index + (clientY > top + height / 2 ? 1 : 0) };
}

/**
 * The marked entries of the lists in here can be dragged with the mouse. Browsers don't drag entries themselves:
 * they mark whatever the mouse passes, which is held back here.
 */
export function dragEntries(root: HTMLElement, drop: Drop): void {
  root.addEventListener('mousedown', (start) => {
    const option = (start.target as Element).closest('option');
    const from = option?.closest('select');
    if (!option || !from || start.button || start.shiftKey || start.ctrlKey || start.metaKey) return;
    // Several marked entries go together. A press on one of them marks it alone only when it isn't dragged.
    const isOneOfMany = option.selected && from.selectedOptions.length > 1;
    if (isOneOfMany) {
      start.preventDefault();
      from.focus({ preventScroll: true });
    }
    let isDragged = false;
    const show = (at?: ReturnType<typeof placeAt>) => {
      for (const shown of root.querySelectorAll('.drop, .drop-after')) shown.classList.remove('drop', 'drop-after');
      at?.list.classList.add('drop');
      at?.option?.classList.add(at.place > at.option.index ? 'drop-after' : 'drop');
    };
    const done = new AbortController();
    addEventListener(
      'mousemove',
      (moving) => {
        moving.preventDefault();
        isDragged ||= Math.hypot(moving.clientX - start.clientX, moving.clientY - start.clientY) > 4;
        root.classList.toggle('dragging', isDragged);
        if (isDragged) show(placeAt(root, moving));
      },
      { signal: done.signal, capture: true },
    );
    addEventListener(
      'mouseup',
      (end) => {
        done.abort();
        show();
        root.classList.remove('dragging');
        const at = placeAt(root, end);
        if (isDragged && at) drop(marked(from), at.list.name, at.place);
        else if (!isDragged && isOneOfMany) for (const other of from.options) other.selected = other === option;
      },
      { signal: done.signal, capture: true },
    );
  });
}

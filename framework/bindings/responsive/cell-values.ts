import type { Row } from '../../binding';
import { keepTogether } from '../../forms/formats';

/** What a widget answers when the user has typed something: another value of the same record. */
export interface Change {
  columnId?: string;
  val?: unknown;
}

const isInput = (element: Element): element is HTMLInputElement => element.matches('input, select, textarea');

/** Writes the answer into the record and into the elements that show it. The others stay as they are: the user may be typing in them. */
export function writeValues(
  record: Row,
  changes: Change | readonly Change[],
  elementsOf: (columnId: string) => Iterable<Element>,
  textOf: (columnId: string) => string,
): void {
  for (const { columnId, val } of [changes].flat() as Change[]) {
    if (!columnId) continue;
    record[columnId] = val ?? '';
    for (const element of elementsOf(columnId)) {
      if (isInput(element)) element.value = String(val ?? '');
      else if (!element.querySelector('[column_id]'))
        (element.querySelector('bdi, button, span') ?? element).textContent = keepTogether(textOf(columnId));
    }
  }
}

import type { Row, ViewConfig } from '../../binding';
import { VMHR } from '../../core/registries';
import { VWEC } from '../../views/multi-view';

interface TemplateHost extends Pick<ViewConfig, 'widgetId' | 'appEvents'> {
  recordOf(element: Element): Row;
  /** What the widget hears of a row, where that isn't the row itself. */
  told?(row: Row): unknown;
}

/** The bank's own files name a column, and a part of the record, by other attributes than our templates. */
const columnOf = (element: HTMLElement): string => element.dataset.columnId ?? element.getAttribute('column_id') ?? '';
const partOf = (element: HTMLElement): string | undefined => element.getAttribute('sub_record_curr') ?? undefined;

const report = ({ appEvents, recordOf, told = (row) => row }: TemplateHost, element: HTMLElement, value: unknown): void =>
  void appEvents.getMVObj().raiseEvent(VWEC.CELL_CLICK, columnOf(element), value, told(recordOf(element)), partOf(element));

/** Reports a press on an element that the template marked as an action, or for the widget's own hook. */
export function reportClick(host: TemplateHost, target: Element): void {
  const hooked = target.closest<HTMLElement>('[data-single-click="true"]');
  if (hooked) VMHR.executeHandler(host.widgetId, { ...host.recordOf(hooked), COLUMN_ID: columnOf(hooked) });
  const marked = target.closest<HTMLElement>('[data-action="true"]');
  if (marked) report(host, marked, host.recordOf(marked)[columnOf(marked)]);
}

/** The user has typed something into a row of one of our templates. */
export function reportInput(host: TemplateHost, target: HTMLInputElement): void {
  const { input, columnId } = target.dataset;
  if (input !== 'true' || !columnId) return;
  report(host, target, target.value);
  const events = host.appEvents.getMVObj();
  const row = host.recordOf(target);
  if (events.isHeard(VWEC.ROW_CHANGE)) events.raiseEvent(VWEC.ROW_CHANGE, [Object.assign(row, { [columnId]: target.value })]);
}

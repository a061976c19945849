import type { Row, ViewConfig } from '../../binding';
import { VMHR } from '../../core/registries';
import { VWEC } from '../../views/multi-view';

interface TemplateHost extends Pick<ViewConfig, 'widgetId' | 'appEvents'> {
  recordOf(element: Element): Row;
  /** What the widget hears of a row, where that isn't the row itself. */
  told?(row: Row): unknown;
}

const report = ({ appEvents, recordOf, told = (row) => row }: TemplateHost, element: HTMLElement, value: unknown): void =>
  void appEvents.getMVObj().raiseEvent(VWEC.CELL_CLICK, element.dataset.columnId, value, told(recordOf(element)));

/** Reports a press on an element that the template marked as an action, or for the widget's own hook. */
export function reportClick(host: TemplateHost, target: Element): void {
  const hooked = target.closest<HTMLElement>('[data-single-click="true"]');
  if (hooked) VMHR.executeHandler(host.widgetId, { ...host.recordOf(hooked), COLUMN_ID: hooked.dataset.columnId });
  const marked = target.closest<HTMLElement>('[data-action="true"]');
  if (marked) report(host, marked, host.recordOf(marked)[marked.dataset.columnId ?? '']);
}

/** The user has typed something into a row. */
export function reportInput(host: TemplateHost, target: HTMLInputElement): void {
  if (target.dataset.input !== 'true') return;
  report(host, target, target.value);
  const events = host.appEvents.getMVObj();
  const row = host.recordOf(target);
  if (events.isHeard(VWEC.ROW_CHANGE))
    events.raiseEvent(VWEC.ROW_CHANGE, [Object.assign(row, { [target.dataset.columnId ?? '']: target.value })]);
}

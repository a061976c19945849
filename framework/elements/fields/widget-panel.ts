import type { Params, Row } from '../../binding';
import { VWEC } from '../../views/multi-view';
import type { Apps } from '../../views/widget-loader';
import { showWidget } from '../widgets/show-widget';
import { Item, type DrawnConfig } from './item';

/** A list of the portal inside the form, whose rows the form's rules follow. */
export class vyrWidgetPanel extends Item {
  private readonly widget: Apps;

  constructor(config: DrawnConfig) {
    super(config);
    this.addClass('vyr-form-widget');
    const widgetId = String(config.widgetId ?? this.itemId);
    const { fm } = config;
    // With a header the list has its own tools: to print it, for instance.
    this.widget = showWidget(this.element, { WIDGET_ID: widgetId, WGT_HEADER_IND: String(config.headerInd ?? 'N') }, {
      extraParamsHandler: (params: Params) => fm.callHandler('vyrbeforeload', this.itemId, fm, 'vyrbeforeload', this.itemId, params),
    });
    this.widget.registerListener(VWEC.CELL_CLICK, (columnId: string, value: unknown, record: Row) =>
      fm.callHandler('vyrwidgetcellclick', this.itemId, columnId, value, record, widgetId));
    this.widget.registerListener(VWEC.ROW_CLICK, (rows: Row[]) => {
      fm.callHandler('vyrwidgetselected', this.itemId, fm, 'vyrwidgetselected', this.itemId, rows);
      fm.callHandler('vyrwidgetsingleclick', this.itemId, fm, 'vyrwidgetsingleclick', this.itemId, rows, widgetId);
    });
    this.widget.registerListener(VWEC.ROW_CHANGE, (rows: Row[]) => {
      for (const row of rows) row.widgetId = widgetId;
      fm.callHandler('vyrwidgetmodified', this.itemId, fm, 'vyrwidgetmodified', this.itemId, rows);
    });
  }

  reloadData(): void {
    this.widget.refresh();
  }
}

/*
 * Places a widget inside a form and connects the two in both directions. The loader hands the
 * finished portlet to `appendChild`, which puts its layer into the field's element. Before a load
 * the form's handler receives the request parameters, and a click on a row passes the rows on to
 * the form.
 */
import type { Params, Row, WidgetContainer } from '../../../binding';
import { VWEC } from '../../../views/multi-view';
import { Apps } from '../../../views/widget-loader';
import { Item, type DrawnConfig } from './item';

/** A list of the portal inside the form, whose rows the form's rules follow. */
export class vyrWidgetPanel extends Item {
  private readonly widget: Apps;

  constructor(config: DrawnConfig) {
    super(config);
    this.addClass('vyr-form-widget');
    const widgetId = String(config.widgetId ?? this.itemId);
    const { fm } = config;
    const appendChild: WidgetContainer['appendChild'] = ({ PORTLET, scope }) => {
      // Without both a portlet and its scope nothing is replaced, so the element keeps its present
      // content.
      if (!PORTLET || !scope) return;
      // The layer is in the field's element before the widget is initiated, and it replaces
      // whatever an earlier call put there.
      this.element.replaceChildren(PORTLET.getItem(0).getLayer());
      PORTLET.initiateWidget(scope);
    };
    this.widget = new Apps({
      widgetConfig: { WIDGET_ID: widgetId, BLOCK_POSITION: 'CENTER', WGT_HEADER_IND: 'N' },
      widgetContainer: { appendChild },
      extraParamsHandler: (params: Params) => fm.callHandler('vyrbeforeload', this.itemId, fm, 'vyrbeforeload', this.itemId, params),
    });
    this.widget.registerListener(VWEC.ROW_CLICK, (rows: Row[]) => {
      // One click reports twice, first as a selection and then as a single click. Only the second
      // call carries the widget id.
      fm.callHandler('vyrwidgetselected', this.itemId, fm, 'vyrwidgetselected', this.itemId, rows);
      fm.callHandler('vyrwidgetsingleclick', this.itemId, fm, 'vyrwidgetsingleclick', this.itemId, rows, widgetId);
    });
  }

  reloadData(): void {
    this.widget.refresh();
  }
}

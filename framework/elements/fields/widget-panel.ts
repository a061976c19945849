import type { Params, Row } from '../../binding';
import { VWEC } from '../../views/multi-view';
import type { Apps } from '../../views/widget-loader';
import { showWidget } from '../widgets/show-widget';
import { isYes, Item, type DrawnConfig } from './item';

const MOST_ROWS = 10;

/** How many rows show at once: a whole number, or ten. */
const rowsInSight = (maxNumLines: unknown): number => (/^\d+$/.test(String(maxNumLines ?? '').trim()) && Number(maxNumLines)) || MOST_ROWS;

type AddParams = (params: Params) => Params | void;

/** A list of the portal inside the form, whose rows the form's rules follow. */
export class vyrWidgetPanel extends Item {
  /** What product code adds to each request for rows; the form's rules have the last word. */
  readonly handlerArr: AddParams[] = [];
  private readonly widget: Apps;
  /** What the form's rules take for chosen, where the list tells each change. */
  private chosen?: string;

  constructor(config: DrawnConfig) {
    super(config);
    this.addClass('vyr-form-widget');
    this.element.style.setProperty('--rows-in-sight', String(rowsInSight(config.maxNumLines)));
    if (isYes(config.resizableInd)) this.addClass('resizable');
    // With a header the list has its own tools: to print it, for instance.
    this.widget = showWidget(
      this.element,
      { WIDGET_ID: this.widgetId, WGT_HEADER_IND: String(config.headerInd ?? 'N') },
      { extraParamsHandler: (params: Params) => this.addParams(params) },
    );
    this.widget.registerListener(VWEC.CHOICE, (rows: Row[]) => {
      const chosen = JSON.stringify(rows);
      if (chosen !== (this.chosen ?? '[]')) this.tell('vyrwidgetselected', rows);
      this.chosen = chosen;
    });
    this.widget.registerListener(VWEC.CELL_CLICK, (columnId: string, value: unknown, record: Row) =>
      config.fm.callHandler('vyrwidgetcellclick', this.itemId, columnId, value, record, this.widgetId),
    );
    // Where the form does nothing with a row, the list needn't let the keys press it.
    const isPressed = (['vyrwidgetselected', 'vyrwidgetsingleclick'] as const).some((event) => config.fm.hasHandler(event, this.itemId));
    if (isPressed)
      this.widget.registerListener(VWEC.ROW_CLICK, (rows: Row[]) => {
        if (this.chosen === undefined) this.tell('vyrwidgetselected', rows);
        this.tell('vyrwidgetsingleclick', rows);
      });
    this.widget.registerListener(VWEC.ROW_CHANGE, (rows: Row[]) => {
      for (const row of rows) row.widgetId = this.widgetId;
      this.tell('vyrwidgetmodified', rows);
    });
  }

  reloadData(): void {
    this.widget.refresh();
  }

  private get widgetId(): string {
    return String(this.config.widgetId ?? this.itemId);
  }

  private addParams(params: Params): Params {
    const { fm } = this.config;
    const added: Params = {};
    for (const add of this.handlerArr) Object.assign(added, add(Object.assign(params, added)));
    // A form's own rule is for lists whose names only the bank knows.
    const asked = fm.hasHandler('vyrbeforeload', this.itemId) ? this.itemId : fm.formId;
    return Object.assign(added, fm.callHandler('vyrbeforeload', asked, fm, 'vyrbeforeload', this.itemId, Object.assign(params, added)));
  }

  private tell(event: 'vyrwidgetselected' | 'vyrwidgetsingleclick' | 'vyrwidgetmodified', rows: Row[]): void {
    const { fm } = this.config;
    fm.callHandler(event as 'vyrwidgetsingleclick', this.itemId, fm, event, this.itemId, rows, this.widgetId);
  }
}

import { html, render } from 'lit';
import { frameworkText } from '../../core/bundles';
import { preferences } from '../../core/preferences';
import { workspaceMetadata, type LayoutRecord, type WidgetRecord } from '../../core/workspaces';
import { icon } from '../../elements/icons';
import { widgetTitle } from '../../elements/widgets/frame';
import { stackWidgets } from '../../elements/widgets/widget-stack';
import { letMove, makeColumns } from './columns';

const sides = ['LEFT', 'RIGHT'];

/** Where the layout says; otherwise where fewer stand. */
function columnFor(columns: readonly HTMLElement[], widget?: WidgetRecord): HTMLElement {
  const [left, right] = columns;
  const emptier = left.childElementCount > right.childElementCount ? right : left;
  return columns[sides.indexOf(widget?.BLOCK_POSITION ?? '')] ?? emptier;
}

const isClosed = ({ CLOSED_IND }: WidgetRecord): boolean => CLOSED_IND === 'Y';

/** A layout's widgets in two columns. The user moves and closes them; what is closed waits below and can be opened again. */
export class Board extends stackWidgets {
  private readonly columns: HTMLElement[];
  private readonly closed = Object.assign(document.createElement('footer'), { className: 'closed-widgets' });

  constructor(panel: HTMLElement, workspaceId: string, private readonly layout: LayoutRecord) {
    const row = document.createElement('div');
    const columns = makeColumns(row, layout.LAYOUT_PROPORTION);
    super((widget) => columnFor(columns, widget), workspaceId);
    this.columns = columns;
    panel.append(row, this.closed);
    if (preferences.getAppDrag()) letMove(row, this.columns, () => this.savePositions());
    row.addEventListener('closewidget', ({ target }) => this.close((target as HTMLElement).id));
    this.start(this.widgets.filter((widget) => !isClosed(widget)));
    this.offerClosed();
  }

  private get widgets(): WidgetRecord[] {
    return workspaceMetadata.getAppsByLayoutId(this.workspaceID, this.layout.LAYOUT_ID);
  }

  private close(widgetId: string): void {
    document.getElementById(widgetId)?.remove();
    this.update(widgetId, { CLOSED_IND: 'Y' });
  }

  private open(widget: WidgetRecord): void {
    this.update(widget.WIDGET_ID, { CLOSED_IND: 'N' });
    this.start([{ ...widget, BLOCK_POSITION: 'CENTER' }]);
    this.savePositions();
  }

  private update(widgetId: string, change: Partial<WidgetRecord>): void {
    workspaceMetadata.updateWidgetDef(this.layout.LAYOUT_ID, widgetId, change);
    this.offerClosed();
  }

  /** The layout looks the same when the user comes back to it. */
  private savePositions(): void {
    const Widgets = this.columns.flatMap((column, side) => [...column.children].map(({ id }, index) => (
      { WIDGET_ID: id, BLOCK_POSITION: sides[side], POSITION: String(index) })));
    workspaceMetadata.setUpdatedWS([{ Layout_ID: this.layout.LAYOUT_ID, Widgets }]);
  }

  private offerClosed(): void {
    render(
      this.widgets.filter(isClosed).map((widget) => html`
        <button type="button" id="${widget.WIDGET_ID}_ICON" @click=${() => this.open(widget)}>
          ${icon('add')}<span class="for-readers">${frameworkText('LBL_OPEN')}</span>${widgetTitle(widget)}
        </button>`),
      this.closed,
    );
  }
}

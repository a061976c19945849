/*
 * Lays out a layout's widgets in columns and keeps what the user does with them. The records in
 * workspaceMetadata are the shared state: moving, closing and opening change them there, and
 * keep() then copies the places, together with the column widths and collapsed states, into the
 * saved arrangement. That arrangement must be read back before the widgets are, since reading it
 * writes the saved places into the records. Closed widgets are not started; they are offered in a
 * dock or in the footer, from which they return to the emptiest column.
 */
import { html, nothing, render } from 'lit';
import type { WidgetContainer } from '../../binding';
import { frameworkText } from '../../core/bundles';
import { preferences } from '../../core/preferences';
import { workspaceMetadata, type LayoutRecord, type WidgetRecord } from '../../core/workspaces';
import { icon } from '../../elements/icons';
import { leaveForms } from '../../elements/leaving';
import { noWidget } from '../../elements/states';
import { widgetTitle } from '../../elements/widgets/frame';
import { stackWidgets } from '../../elements/widgets/widget-stack';
import { keepArrangement, readArrangement, type Arrangement } from './arrangement';
import { letMove, makeColumns, sharesOf, stepsFrom } from './columns';
import { barIcon, rise } from './icon-bar';
import { openMenu } from './menu';

/**
 * A single column gets two names as well. RIGHT then points at a column that doesn't exist, and
 * columnFor falls back to the emptiest.
 */
const sidesOf = ({ length }: readonly HTMLElement[]): string[] => (length > 2 ? ['LEFT', 'CENTER', 'RIGHT'] : ['LEFT', 'RIGHT']);

/** The column that the layout names, otherwise the one with the fewest widgets. */
function columnFor(columns: readonly HTMLElement[], widget?: WidgetRecord): HTMLElement {
  // Only a smaller count replaces the one found, so a tie goes to the earlier column: with 2, 1
  // and 1 widgets, the second is taken.
  const emptiest = () => columns.reduce((found, column) => (column.childElementCount < found.childElementCount ? column : found));
  // An unknown or missing position gives index -1, where no column is, so the emptiest is used.
  return columns[sidesOf(columns).indexOf(widget?.BLOCK_POSITION ?? '')] ?? emptiest();
}

/** Where a portal offers the widgets that the user has closed. Without a dock they wait below their layout. */
export interface Dock {
  /** `layout` is an element of the layout that the widgets were closed in. */
  offer(layout: HTMLElement, closed: readonly { ITEM_ID: string; ITEM_TITLE: string; open(): void }[]): void;
}

const isClosed = ({ CLOSED_IND }: WidgetRecord): boolean => CLOSED_IND === 'Y';

/** A layout's widgets in columns. The user moves and closes them; what is closed waits below and can be opened again. */
export class Board extends stackWidgets {
  readonly isArrangeable = true;
  private readonly columns: HTMLElement[];
  private readonly closed = Object.assign(document.createElement('footer'), {
    className: 'closed-widgets',
    ariaLabel: frameworkText('LBL_CLOSED_WIDGETS'),
  });
  private readonly arrangement: Arrangement;
  /** The widget that the user has opened, and goes on in. */
  private opened?: string;

  constructor(
    panel: HTMLElement,
    workspaceId: string,
    private readonly layout: LayoutRecord,
  ) {
    // The columns are made before super() because the function handed to it needs them. Until it
    // returns, this can't be used, hence the local variables; the callback for widths touches this
    // only once the user has moved a splitter.
    const row = document.createElement('div');
    const arrangement = readArrangement(layout.LAYOUT_ID);
    // Widths that the user has set win over those of the layout.
    const columns = makeColumns(row, arrangement.shares ?? sharesOf(layout), (shares) => {
      arrangement.shares = shares;
      this.keep();
    });
    super((widget) => columnFor(columns, widget), workspaceId);
    this.arrangement = arrangement;
    this.columns = columns;
    panel.append(row, this.closed);
    if (preferences.getAppDrag()) letMove(row, this.columns, () => this.savePositions());
    row.addEventListener('closewidget', ({ target }) => leaveForms(target as HTMLElement, () => this.close(target as HTMLElement)));
    row.addEventListener('movewidget', ({ target }) => this.offerSteps(target as HTMLElement));
    row.addEventListener('collapsewidget', ({ target }) => this.keepCollapsed(target as HTMLElement));
    if (!this.widgets.length) render(noWidget(), row);
    // The check for an empty layout above counts closed widgets too, so a layout with all its
    // widgets closed doesn't show that message.
    this.start(this.widgets.filter((widget) => !isClosed(widget)));
    this.offerClosed();
  }

  /** The bank needn't say where a widget stands: the columns fill evenly then. */
  override start(widgets: WidgetRecord[]): void {
    // ANY is no side's name, so columnFor picks the emptiest column. The widgets are copied; the
    // records keep their empty position.
    super.start(widgets.map((widget) => ({ ...widget, BLOCK_POSITION: widget.BLOCK_POSITION || 'ANY' })));
  }

  override appendChild(item: Parameters<WidgetContainer['appendChild']>[0]): void {
    const { PORTLET: frame } = item;
    const id = frame?.windowid ?? '';
    const isCollapsed = this.arrangement.collapsed?.[id];
    super.appendChild(item);
    // The user has left the layout, and its widgets with it.
    if (!frame || !this.columns[0].isConnected) return;
    // Undefined means that the user has never changed it, while false is a choice to keep it
    // expanded.
    if (isCollapsed !== undefined) frame.setCollapsedState(isCollapsed);
    // Only the widget just opened takes the focus; the mark is then cleared so that later
    // additions leave the focus alone.
    if (this.opened !== id) return;
    frame.getItem(0).getLayer().querySelector<HTMLElement>('.widget-tools button')?.focus();
    this.opened = undefined;
  }

  private get widgets(): WidgetRecord[] {
    return workspaceMetadata.getAppsByLayoutId(this.workspaceID, this.layout.LAYOUT_ID);
  }

  /**
   * The footer's button exists only after update() has drawn it, so the focus moves last. Where
   * there is no such button, nothing is focused.
   */
  private close(widget: HTMLElement): void {
    widget.remove();
    this.update(widget.id, { CLOSED_IND: 'Y' });
    document.getElementById(`${widget.id}_ICON`)?.focus();
  }

  /**
   * The mark must be set before start(), as appendChild compares against it. The empty position
   * sends the widget to the emptiest column rather than its old one, and savePositions then notes
   * where the widgets stand.
   */
  private open(widget: WidgetRecord): void {
    this.opened = widget.WIDGET_ID;
    this.update(widget.WIDGET_ID, { CLOSED_IND: 'N' });
    this.start([{ ...widget, BLOCK_POSITION: '' }]);
    this.savePositions();
  }

  /**
   * The record changes first: both calls after it read the records again.
   */
  private update(widgetId: string, change: Partial<WidgetRecord>): void {
    workspaceMetadata.updateWidgetDef(this.layout.LAYOUT_ID, widgetId, change);
    this.offerClosed();
    this.keep();
  }

  private offerSteps(widget: HTMLElement): void {
    // Remembered because the menu and the move in the page can each take the focus from the
    // pressed button, which gets it back after the step.
    const pressed = document.activeElement as HTMLElement;
    const entries = stepsFrom(widget, this.columns).map(([name, go]) => ({
      label: frameworkText(name),
      run: () => {
        go();
        pressed.focus();
        this.savePositions();
      },
    }));
    openMenu(frameworkText('LBL_TOOL_MOVE'), entries, pressed);
  }

  /**
   * Places are read off the page itself: the second widget in the last of three columns becomes
   * RIGHT with position "1". This relies on each child's id being its widget's ID.
   */
  private savePositions(): void {
    const sides = sidesOf(this.columns);
    const Widgets = this.columns.flatMap((column, side) =>
      [...column.children].map(({ id }, index) => ({ WIDGET_ID: id, BLOCK_POSITION: sides[side], POSITION: String(index) })),
    );
    workspaceMetadata.setUpdatedWS([{ Layout_ID: this.layout.LAYOUT_ID, Widgets }]);
    this.keep();
  }

  /** The layout looks the same when the user comes back to it. */
  private keep(): void {
    const widgets = this.widgets.map(({ WIDGET_ID, BLOCK_POSITION, POSITION, CLOSED_IND }) => ({
      WIDGET_ID,
      BLOCK_POSITION,
      POSITION,
      CLOSED_IND,
    }));
    // Changes the one arrangement object in place, so its widths and collapsed states are stored
    // along with the places.
    keepArrangement(this.layout.LAYOUT_ID, Object.assign(this.arrangement, { widgets }));
  }

  private keepCollapsed({ id, classList, parentElement }: HTMLElement): void {
    // The event also bubbles up from widgets nested inside others; only those standing directly in
    // a column are kept.
    if (!this.columns.includes(parentElement!)) return;
    this.arrangement.collapsed = { ...this.arrangement.collapsed, [id]: classList.contains('collapsed') };
    this.keep();
  }

  private offerClosed(): void {
    const closed = this.widgets.filter(isClosed);
    const dock = workspaceMetadata.getAppDock() as Dock | undefined;
    // With a dock, the footer only tells it which layout is meant, and no buttons are drawn here.
    if (dock)
      return dock.offer(
        this.closed,
        closed.map((widget) => ({ ITEM_ID: widget.WIDGET_ID, ITEM_TITLE: widgetTitle(widget), open: () => this.open(widget) })),
      );
    const isBar = preferences.getLayout() === 'EXCARD';
    const isArch = preferences.getStrExcardLayoutFooterType() === 'APP';
    // Runs for an empty list too, which takes away the button of the last widget that was opened
    // again.
    render(
      closed.map(
        (widget, index) =>
          html` <button
            type="button"
            id="${widget.WIDGET_ID}_ICON"
            style=${isArch ? `--rise: ${rise(index, closed.length)}px` : nothing}
            @click=${() => this.open(widget)}
          >
            <span class="for-readers">${frameworkText('LBL_OPEN')}</span
            >${isBar ? barIcon(widgetTitle(widget)) : html`${icon('add')}${widgetTitle(widget)}`}
          </button>`,
      ),
      this.closed,
    );
  }
}

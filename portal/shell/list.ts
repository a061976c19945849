// What a product's list does beside showing its rows: what a click opens, and what its requests carry.
import { binding } from '../../framework/core/binding';
import { frameworkText } from '../../framework/core/bundles';
import { TCCHF, VWEH } from '../../framework/core/registries';
import { TMM, type ViewRecord } from '../../framework/views/model';
import { ANY_WIDGET, VWEC, type ExtraParamsHandler, type MultiView } from '../../framework/views/multi-view';
import { opener, type Opener } from './open';
import type { MenuEntry } from '../../framework/binding';
import type { Row } from './form';

/** The phone's lists hand over the row itself, others a record that holds it. */
interface RowRecord {
  data: Row;
  json?: Row;
}
const recordOf = (row: RowRecord | Row): RowRecord => ((row as RowRecord).data ? (row as RowRecord) : { data: row, json: row });

/** Views may bring a class of their own for clicks: those of one widget can differ. */
interface CellClickHandler {
  /** A click shows nothing more of a row. */
  onlyChooses?: boolean;
  setMultiView?(widget: MultiView): void;
  setVdf?(definition: ViewRecord): void;
  processCellClick?(...click: unknown[]): void;
  generateContext?(...click: unknown[]): void;
  /** Whether `generateContext` has anything to offer for the row. */
  hasMenu?(row: Row): boolean;
}
const handlers = new WeakMap<MultiView, CellClickHandler>();

const opensRows = (widget: MultiView): boolean => handlers.has(widget) && !handlers.get(widget)!.onlyChooses;

export function takeHandler(widget: MultiView, viewId: string, definition: ViewRecord): void {
  const Handler = TCCHF.getHandler(viewId);
  widget.ownMenu = undefined;
  if (!Handler) return void handlers.delete(widget);
  const handler = new Handler({}) as CellClickHandler;
  handlers.set(widget, handler);
  handler.setMultiView?.(widget);
  if (definition.VIEW_MD) definition.VIEW_MD.WIDGET_ID = widget.itemId;
  handler.setVdf?.(definition);
  // The bank's menu counts, where it has one.
  if (handler.generateContext && !TMM.getContextMenuList(definition.VIEW_MD?.VIEW_ID ?? '')?.length)
    widget.ownMenu = (row) => handler.hasMenu?.(row) ?? true;
}

export function openMenu(entries: MenuEntry[], event: MouseEvent): void {
  if (!entries.length) return;
  event.preventDefault();
  // A click by key has no position, so the menu opens at the button.
  const at = event.type === 'click' && (event.target as Element).closest<HTMLElement>('button');
  binding().openMenu?.(frameworkText('LBL_ROW_MENU'), entries, at || event);
}

/**
 * What a click opens in a view of the bank's, in whichever list it stands, and the menu of its rows where the bank has none. `view` says which view it
 * is, as questions about a row do.
 */
export function defineView(viewId: string, click?: Opener, menu?: (record: RowRecord & { that?: MultiView }) => MenuEntry[]): void {
  TCCHF.registerHandler(
    viewId,
    class implements CellClickHandler {
      readonly onlyChooses = !click;
      readonly hasMenu = (row: Row): boolean => Boolean(menu?.(recordOf(row)).length);
      readonly generateContext =
        menu &&
        ((_element: string, _column: string, _value: unknown, row: RowRecord | Row, event: MouseEvent): void =>
          openMenu(menu({ ...recordOf(row), that: this.that }), event));
      private that?: MultiView;
      private view: Row = {};
      setMultiView(widget: MultiView): void {
        this.that = widget;
      }
      setVdf({ VIEW_MD: { WIDGET_ID, VIEW_ID, SYSTEM_VIEW_ID } = {} }: ViewRecord): void {
        this.view = { WIDGET_ID, VIEW_ID, SYSTEM_ID: SYSTEM_VIEW_ID };
      }
      processCellClick(_column: string, _value: unknown, row: RowRecord | Row): void {
        if (click) void opener(click)({ viewId, record: { ...recordOf(row), that: this.that }, view: this.view });
      }
    },
  );
}

VWEH.registerHandler(ANY_WIDGET, VWEC.VIEW_CHANGE, function (this: MultiView, viewId: string, definition: ViewRecord) {
  takeHandler(this, viewId, definition);
});
const clicks = { [VWEC.CELL_CLICK]: 'processCellClick', [VWEC.CONTEXT_CLICK]: 'generateContext' } as const;
for (const [event, operation] of Object.entries(clicks)) {
  VWEH.registerHandler(ANY_WIDGET, event, function (this: MultiView, ...click: unknown[]) {
    // Phones have icons in the place of menus.
    const { ICON_ID } = (click[2] ?? {}) as Row;
    if (ICON_ID) return void import('../../framework/views/workspace-menu').then(({ openEntry }) => openEntry(ICON_ID));
    // Where a row is chosen, or a form listens for the click, nothing else opens.
    if (!this.isHeard(event) && !this.isHeard(VWEC.ROW_CHOSEN)) handlers.get(this)?.[operation]?.(...click);
  });
}

VWEH.registerHandler(ANY_WIDGET, VWEC.OPENS, function (this: MultiView) {
  return opensRows(this) && !this.isHeard(VWEC.CELL_CLICK) && !this.isHeard(VWEC.ROW_CHOSEN);
});

type Handler = (this: MultiView, ...event: never[]) => unknown;

export interface ListRules {
  /** What a click opens, by column; `row` stands for all columns that aren't named. */
  click?: Record<string, Opener>;
  /** Parameters that are added to its requests. */
  params?: ExtraParamsHandler;
  /** Handlers of further events, or others in the place of these, by their name in VWEC. */
  on?: Record<string, Handler>;
}

export function defineList(widgetId: string, { click = {}, params, on = {} }: ListRules): void {
  const events: Record<string, Handler> = {
    [VWEC.VIEW_CHANGE](viewId: string, definition: ViewRecord) {
      takeHandler(this, viewId, definition);
    },
    [VWEC.CELL_CLICK](columnId: string, value: unknown, row: RowRecord | Row) {
      const entry = click[columnId] ?? click.row;
      if (entry) void opener(entry)({ viewId: this.viewId, record: { ...recordOf(row), that: this } });
      else handlers.get(this)?.processCellClick?.(columnId, value, row);
    },
    [VWEC.OPENS](columnId: string) {
      return Boolean(click[columnId] ?? click.row) || opensRows(this);
    },
    [VWEC.CONTEXT_CLICK](...event: unknown[]) {
      const handler = handlers.get(this);
      if (handler?.generateContext) handler.generateContext(...event);
      else binding().openRowMenu?.(this, recordOf(event[3] as Row).data);
    },
    ...(params && { [VWEC.EXTRA_PARAMS_HDLR]: params }),
    ...on,
  };
  for (const [event, handler] of Object.entries(events)) VWEH.registerHandler(widgetId, event, handler);
}

/** Rows that were chosen in a list. One that somebody has changed since stands there anew, and may be chosen again: it counts once, as it is now. */
export const eachOnce = (rows: readonly Row[], idOf: (row: Row) => unknown): Row[] => [
  ...new Map(rows.map((row) => [idOf(row) || row, row])).values(),
];

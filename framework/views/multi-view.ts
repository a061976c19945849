import type { Params, Row, View } from '../binding';
import { PRB, type Texts } from '../core/bundles';
import { Observable } from '../core/events';
import { LOGGER } from '../core/logger';
import { VWEH } from '../core/registries';
import { isFunction } from '../core/vyr';
import type { Filter } from './filters';
import { TMM, type ViewRecord } from './model';

/** Names of the widget events. Product code registers its handlers in VWEH under them. */
export const VWEC = {
  /** column ID, cell value, record, the part of the record that a template of the bank's names */
  CELL_CLICK: 'cellclick',
  /** Asked before a click in a column: whether it opens something. */
  OPENS: 'opens',
  /** element ID, column ID, cell value, record, browser event */
  CONTEXT_CLICK: 'contextclick',
  /** system view ID, view definition */
  VIEW_CHANGE: 'viewchange',
  /** the widget, once its first view is there */
  INIT_APP: 'initapp',
  /** the view that became ready */
  VIEW_READY: 'viewready',
  /** the rows that have arrived, before they are drawn */
  LOAD: 'load',
  /** the selected records, the list */
  ROW_CLICK: 'rowclick',
  /** the chosen records, however they were chosen or given up */
  CHOICE: 'choicechange',
  /** the records with what the user has typed into them */
  ROW_CHANGE: 'rowchange',
  /** { record, columnId, setData }: the user has typed something; `setData` changes other values of the record */
  CELL_DATA_CHANGE: 'celldatachange',
  /** column ID, new value, all records that the user has changed */
  DATA_MOD: 'datamodified',
  /** the row that a double click or Enter took from a lookup's list */
  ROW_CHOSEN: 'rowdbclick',
  /** node ID, structure group, the node */
  TREE_CLICK: 'treeclick',
  /** node ID, the node, whether the tree holds data, browser event */
  TREE_CONTEXT_CLICK: 'treecontextclick',
  /** the browser's event on the element of a chart's node */
  NODE_CLICK: 'nodeClick',
  /** the browser's event on the line into a node */
  FLOW_CLICK: 'flowClick',
  /** button ID, selected records */
  BBUT_CLICK: 'bbuttonclick',
  DRILL_DOWN: 'drilldown',
  /** the widget, the data point's record */
  GRAPH_DRILL_DOWN: 'graphdrilldown',
  /** the bank's reply to a request for rows, where its page begins; an answer takes the place of the reply's usual part */
  REPLY: 'listreply',
  BEFORE_TEMPLATE_LOAD: 'beforetemplateload',
  /** { elem: the element that holds the template } */
  AFTER_TEMPLATE_LOAD: 'aftertemplateload',
  /** the request's parameters so far; the first answer is added to them */
  EXTRA_PARAMS_HDLR: 'extraParamsHandler',
  /** Of a widget that is a form: before it is made, and once all of it is there. */
  BEFORE_FORM: 'formbeforeinitialize',
  FORM_READY: 'forminitialized',
  PREFERENCE_CHANGE: 'preferencechange',
  /** a row; the answer is the style in which it stands out */
  HIGHLIGHT: 'highlight',
  /** the rows of a group; the answer is its heading */
  GROUP_TITLE: 'grouptitle',
  /** nothing; the answer is the file of the bank's help that explains the widget */
  HELP: 'helpfile',
  /** The widget has left the page. Both names are in use. */
  VQAPPONDESTROY: 'ctappondestroy',
  CTAPPONDESTROY: 'ctappondestroy',
} as const;

/** In the place of a widget's ID in VWEH: for the widgets that no product knows by their own. */
export const ANY_WIDGET = '*';

export type ExtraParamsHandler = (this: unknown, params: Params) => Params | void;

export interface MultiViewConfig {
  widgetId: string;
  viewId?: string;
  /** The product widget that owns the view, if any. */
  scope?: unknown;
  extraParams?: Params;
  extraParamsHandler?: ExtraParamsHandler;
}

/** Lists whose rows others may filter: each owner has filters of its own. */
interface FilteredView {
  applyFilters?(owner: string, filters: readonly Filter[]): void;
  clearFilters?(): void;
}

/**
 * The body of a widget, the same for every binding: its views raise their events here, and the handlers that product code
 * registered for the widget run with it as their receiver.
 */
export class MultiView extends Observable {
  readonly widgetId: string;
  viewId: string;
  scope: unknown;
  extraParams: Params;
  extraParamsHandler?: ExtraParamsHandler;
  /** Shown first, once, in the place of the widget's usual view. */
  defaultLaunchViewId?: string;
  /** Names a tree's root; "" leaves it out. Without it the tree's own title stands there. */
  rootText?: string;
  /** Where the widget's own handler makes the menus of rows, and not the bank: whether this row has one. */
  ownMenu?: (row: Row) => boolean;
  /** Enter on a row counts as a click on its first column. */
  enableEnterkey = false;
  /** The view on show. The widget's frame sets it. */
  viewObj?: View;
  /** The widget is no longer on the page. */
  hasLeft = false;
  /** Settles when the open menu of a row is closed. */
  private rowMenu?: Promise<void>;

  constructor({ widgetId, viewId = '', scope, extraParams = {}, extraParamsHandler }: MultiViewConfig) {
    super();
    this.widgetId = widgetId;
    this.viewId = viewId;
    this.scope = scope;
    this.extraParams = extraParams;
    this.extraParamsHandler = extraParamsHandler;
  }

  get itemId(): string {
    return this.widgetId;
  }

  /** Handlers reach the shown view's metadata and texts through it. */
  get mvh(): this {
    return this;
  }

  get vmd(): ViewRecord | undefined {
    return TMM.getView(this.viewId);
  }

  get rb(): Texts {
    return PRB.getBundle(this.vmd?.VIEW_MD?.FLD_BUNDLE_KEY ?? PRB.getFWBundleKey());
  }

  /** A view gets its multi-view as `appEvents`. */
  getMVObj(): this {
    return this;
  }

  getViewObj = (): View | undefined => this.viewObj;

  refresh = (params?: Params): void => this.viewObj?.reloadData(params);

  /** Notes that the menu of a row is open, until the caller runs the answer. */
  openRowMenu(): () => void {
    let close = () => {};
    const menu = new Promise<void>((closed) => (close = closed));
    this.rowMenu = menu;
    return () => {
      if (this.rowMenu === menu) this.rowMenu = undefined;
      close();
    };
  }

  /** For code that moves rows: while a row's menu is open, its row must stay where it is. */
  whenMenuIsClosed(run: () => void): void {
    if (this.rowMenu) void this.rowMenu.then(run);
    else run();
  }

  /** A tree beside the list restricts it to the rows that have the chosen text in a column. */
  applyFilterFromTree(value: string, columnId: string): void {
    (this.viewObj as FilteredView | undefined)?.applyFilters?.('tree', [
      { FLD_COLUMN_ID: columnId, FLD_FILTER_TYPE: 'contains', FLD_FILTER_VALUES: [value] },
    ]);
  }

  clearFilters(): void {
    (this.viewObj as FilteredView | undefined)?.clearFilters?.();
  }

  /** What the widget's product says about a row or a group; as a rule, nothing. */
  describe(event: string, subject?: unknown): string {
    return String(this.raiseEvent(event, subject).find(Boolean) ?? '');
  }

  /** The answers of the listeners, then that of the widget's registered handler. */
  override raiseEvent(event: string, ...args: unknown[]): unknown[] {
    this.hasLeft ||= event === VWEC.VQAPPONDESTROY;
    const answers = super.raiseEvent(event, ...args);
    const handler = VWEH.getHandler(this.widgetId, event) ?? VWEH.getHandler(ANY_WIDGET, event);
    if (!isFunction(handler)) return answers;
    try {
      answers.push(handler.apply(this, args as never[]));
    } catch (error) {
      LOGGER.error(error);
    }
    return answers;
  }
}

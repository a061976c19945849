// The lists of a company's accounts.
import { binding } from '../../framework/core/binding';
import { systemPreferences } from '../../framework/core/preferences';
import { TCCHF, VWEH } from '../../framework/core/registries';
import type { ViewRecord } from '../../framework/views/model';
import { VWEC, type MultiView } from '../../framework/views/multi-view';
import { text } from '../shell/ask';
import { isMultiCountryEnabled } from '../shell/preferences';
import { refreshBalance } from './balance';
import { openIslamicAccount, services, start } from './menu';
import type { Row } from '../shell/form';

interface AccountRecord {
  data: Row;
}
/** The phone's lists hand over the row itself. */
const dataOf = (record: AccountRecord | Row): Row => record.data ?? record;

/** What clicks on an account do where the list itself has no menu of the server's. */
export class AccountSummaryCellClickHandler {
  drillDownKey?: string;
  private multiView?: MultiView;

  setMultiView(multiView: MultiView): void {
    this.multiView = multiView;
  }

  /** A click on a cell only selects the row. */
  processCellClick(): void {}

  generateContext(_elementId: string, _columnId: string, _value: unknown, { data }: AccountRecord): void {
    const entries = Object.keys(services).map((menuId) => ({ label: text(menuId), run: () => void start(menuId, data) }));
    binding().openMenu?.(data.OD_ACC_NAME, entries);
  }

  getRecAgain({ data }: AccountRecord): void {
    void refreshBalance(data, this.multiView, this.drillDownKey);
  }
}
TCCHF.registerHandler('ACCT_LIST_VIEW', AccountSummaryCellClickHandler);

interface CellClickHandler {
  setMultiView?(multiView: MultiView): void;
  setVdf?(definition: ViewRecord): void;
  processCellClick(...click: unknown[]): void;
  generateContext(...click: unknown[]): void;
}
/** Each widget has the handler of the view on show; a view without one leaves its clicks alone. */
const handlers = new WeakMap<MultiView, CellClickHandler>();

function takeHandler(widget: MultiView, viewId: string, definition: ViewRecord): void {
  const Handler = TCCHF.getHandler(viewId);
  if (!Handler) return void handlers.delete(widget);
  const handler = new Handler({}) as CellClickHandler;
  handlers.set(widget, handler);
  handler.setMultiView?.(widget);
  if (definition.VIEW_MD) definition.VIEW_MD.WIDGET_ID = widget.itemId;
  handler.setVdf?.(definition);
}

/** Accounts of one country fit a list of pages; on the phone each is a card. */
function showInPages({ VIEW_MD }: ViewRecord): void {
  if (!VIEW_MD || isMultiCountryEnabled()) return;
  VIEW_MD.FLD_VIEW_TYPE = 'PAGING';
  if (systemPreferences.getFramework() === 'ext') return;
  Object.assign(VIEW_MD, { TEMPLATE_ID: 'JQM_TYPE1', TEMPLATE_CONFIG: 'telvori/UITemplates/{FRAMEWORK}/JQM_TYPE1.vqtpl' });
}

const started = new WeakSet<MultiView>();

/** Other lists of accounts and cards listen with these too. Each runs with the widget that the event comes from. */
export const AccountSummaryWidget = {
  viewChangeHandler(this: MultiView, viewId: string, definition: ViewRecord): void {
    takeHandler(this, viewId, definition);
    // A view that the user chooses later keeps its own kind.
    if (!started.has(this)) showInPages(definition);
    if (!isMultiCountryEnabled()) started.add(this);
  },
  cellHandler(this: MultiView, ...click: unknown[]): void {
    handlers.get(this)?.processCellClick(...click);
  },
  contextHandler(this: MultiView, ...click: unknown[]): void {
    handlers.get(this)?.generateContext(...click);
  },
};

type Handler = (this: MultiView, ...event: never[]) => unknown;
const listen = (widgetId: string, events: Record<string, Handler>): void => {
  for (const [event, handler] of Object.entries(events)) VWEH.registerHandler(widgetId, event, handler);
};

listen('WGT_LIQPOS_SEC', {
  [VWEC.VIEW_CHANGE]: AccountSummaryWidget.viewChangeHandler,
  [VWEC.CELL_CLICK]: AccountSummaryWidget.cellHandler,
  [VWEC.CONTEXT_CLICK]: AccountSummaryWidget.contextHandler,
});

listen('WGT_ISLAM_ACC_SUMMARY', {
  [VWEC.VIEW_CHANGE](viewId: string, definition: ViewRecord) {
    takeHandler(this, viewId, definition);
    showInPages(definition);
  },
  [VWEC.CELL_CLICK]: (_columnId: string, _value: unknown, record: AccountRecord | Row) => openIslamicAccount(dataOf(record)),
  [VWEC.CONTEXT_CLICK](_elementId: string, _columnId: string, _value: unknown, record: AccountRecord | Row) {
    binding().openRowMenu?.(this, dataOf(record));
  },
});

// The lists of a company's accounts.
import { binding } from '../../framework/core/binding';
import { systemPreferences } from '../../framework/core/preferences';
import { TCCHF } from '../../framework/core/registries';
import type { ViewRecord } from '../../framework/views/model';
import { VWEC, type MultiView } from '../../framework/views/multi-view';
import { defineList, takeHandler } from '../shell/list';
import { isMultiCountryEnabled } from '../shell/preferences';
import { refreshBalance } from './balance';
import { islamicAccount, servicesFor } from './menu';
import type { Row } from '../shell/form';

/** What clicks on an account do where the list itself has no menu of the server's. */
export class AccountSummaryCellClickHandler {
  drillDownKey?: string;
  private multiView?: MultiView;

  setMultiView(multiView: MultiView): void {
    this.multiView = multiView;
  }

  /** A click on a cell only selects the row. */
  processCellClick(): void {}

  generateContext(_elementId: string, _columnId: string, _value: unknown, { data }: { data: Row }): void {
    binding().openMenu?.(data.OD_ACC_NAME, servicesFor(data));
  }

  getRecAgain({ data }: { data: Row }): void {
    void refreshBalance(data, this.multiView, this.drillDownKey);
  }
}
TCCHF.registerHandler('ACCT_LIST_VIEW', AccountSummaryCellClickHandler);

/** Accounts of one country fit a list of pages; on the phone each is a card. */
function showInPages({ VIEW_MD }: ViewRecord): void {
  if (!VIEW_MD || isMultiCountryEnabled()) return;
  VIEW_MD.FLD_VIEW_TYPE = 'PAGING';
  if (systemPreferences.getFramework() !== 'jqm') return;
  Object.assign(VIEW_MD, { TEMPLATE_ID: 'JQM_TYPE1', TEMPLATE_CONFIG: 'telvori/UITemplates/{FRAMEWORK}/JQM_TYPE1.vqtpl' });
}

const started = new WeakSet<MultiView>();

defineList('WGT_LIQPOS_SEC', {
  on: {
    [VWEC.VIEW_CHANGE](viewId: string, definition: ViewRecord) {
      takeHandler(this, viewId, definition);
      // A view that the user chooses later keeps its own kind.
      if (!started.has(this)) showInPages(definition);
      if (!isMultiCountryEnabled()) started.add(this);
    },
  },
});

defineList('WGT_ISLAM_ACC_SUMMARY', {
  click: { row: islamicAccount },
  on: {
    [VWEC.VIEW_CHANGE](viewId: string, definition: ViewRecord) {
      takeHandler(this, viewId, definition);
      showInPages(definition);
    },
  },
});

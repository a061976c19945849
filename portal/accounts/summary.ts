// The lists of a company's accounts.
import { binding } from '../../framework/core/binding';
import { TRB } from '../../framework/core/bundles';
import { entitlement } from '../../framework/core/client-metadata';
import { systemPreferences } from '../../framework/core/preferences';
import { TCCHF, VMHR } from '../../framework/core/registries';
import type { ViewRecord } from '../../framework/views/model';
import { VWEC, type MultiView } from '../../framework/views/multi-view';
import { text } from '../shell/ask';
import { defineList, defineView, takeHandler } from '../shell/list';
import { isMultiCountryEnabled } from '../shell/preferences';
import { refreshBalance } from './balance';
import { accountDetails, islamicAccount, servicesFor, virtualAccount } from './menu';
import type { Row } from '../shell/form';

/** What a click on an account does in lists for which the server sends no menu. */
export class AccountSummaryCellClickHandler {
  /**
   * Passed on to refreshBalance by getRecAgain. No method here assigns it, so it stays undefined
   * unless a caller sets it.
   */
  drillDownKey?: string;
  private multiView?: MultiView;

  /**
   * Has to run before getRecAgain, which otherwise hands refreshBalance an undefined list.
   */
  setMultiView(multiView: MultiView): void {
    this.multiView = multiView;
  }

  readonly onlyChooses = true;
  processCellClick(): void {}

  /**
   * The menu depends on the record's data alone. Where the binding has no openMenu, the optional
   * call skips its arguments too, so servicesFor isn't run.
   */
  generateContext(_elementId: string, _columnId: string, _value: unknown, { data }: { data: Row }): void {
    binding().openMenu?.(data.OD_ACC_NAME, servicesFor(data));
  }

  /**
   * Returns before the balance has arrived: the promise is dropped, so a caller can't wait for it
   * here.
   */
  getRecAgain({ data }: { data: Row }): void {
    void refreshBalance(data, this.multiView, this.drillDownKey);
  }
}
// The class itself is registered, not an instance.
TCCHF.registerHandler('ACCT_LIST_VIEW', AccountSummaryCellClickHandler);

const cards = { TEMPLATE_ID: 'JQM_TYPE1', TEMPLATE_CONFIG: 'telvori/UITemplates/{FRAMEWORK}/JQM_TYPE1.vqtpl' };
const plainRows = { TEMPLATE_ID: '', TEMPLATE_CONFIG: '' };

/** If the company's accounts are in one country, the list has pages. */
function showInPages({ VIEW_MD }: ViewRecord, onPhone: object = cards): void {
  // A definition without VIEW_MD, or a company with several countries, leaves the view exactly as
  // it came.
  if (!VIEW_MD || isMultiCountryEnabled()) return;
  VIEW_MD.FLD_VIEW_TYPE = 'PAGING';
  // Object.assign writes into the definition that was passed in, so whoever holds that object sees
  // the new template as well.
  if (systemPreferences.getFramework() === 'jqm') Object.assign(VIEW_MD, onPhone);
}

/**
 * Widgets whose first view has been dealt with. The set is weak, so an entry here doesn't keep a
 * widget in memory.
 */
const started = new WeakSet<MultiView>();

const summaries = { WGT_LIQPOS_SEC: cards, WGT_ED_CARD_SUMMARY: cards, WGT_E_CARD_SUMMARY: cards, WGT_LOAN_PAY_SUMMARY: plainRows };
for (const [widget, onPhone] of Object.entries(summaries)) {
  defineList(widget, {
    on: {
      [VWEC.VIEW_CHANGE](viewId: string, definition: ViewRecord) {
        takeHandler(this, viewId, definition);
        // Only the first view is changed: one that the user chooses later keeps its kind.
        if (!started.has(this)) showInPages(definition, onPhone);
        // Added only after the check above, or the first view would be skipped too. With several
        // countries showInPages changes nothing, so the widget isn't marked, and its next view
        // still counts as the first once that setting is off.
        if (!isMultiCountryEnabled()) started.add(this);
      },
    },
  });
}

defineList('WGT_ISLAM_ACC_SUMMARY', {
  click: { row: islamicAccount },
  on: {
    // Unlike the lists above, this one keeps no record of a first view: each view change applies
    // the paging again, also for a view that the user chooses later.
    [VWEC.VIEW_CHANGE](viewId: string, definition: ViewRecord) {
      takeHandler(this, viewId, definition);
      showInPages(definition);
    },
  },
});

defineView('VIEW_STAT_REPORT', virtualAccount);
defineView('CURRENT_DAY', accountDetails);
defineView('PSEUDO_ACCT_LIST_VIEW', accountDetails, (record) => {
  const entry = (menuId: string, label: string) => ({
    label: text(label, TRB.CUST),
    // The handler is looked up by its menu id at the moment of the press, and its result is
    // ignored.
    run: () => void VMHR.executeHandler(menuId, { menuId, record }),
  });
  // Asked anew each time the entries are built. Without this right, only the balance refresh
  // remains.
  const mayInvest = entitlement.isActionEntitled('INVST', 'LV_ACCT_CONTEXT_MENU', 'INITIATE_INVEST');
  return [
    ...(mayInvest ? [entry('CONTEXT_DEPOSIT_BOOKING', 'LBL_INITIATE_INVEST')] : []),
    entry('CONTEXT_REFRESH_BALANCE', 'LBL_BALANCE_REFRESH'),
  ];
});

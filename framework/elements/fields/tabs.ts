/*
 * Puts each sub-form into a panel of its own and shows one panel at a time, chosen from a strip of
 * tab buttons. Clicks and activateTab both end in activate, which asks mayLeave before show
 * switches the panels and redraws the strip. The first tab is shown directly from the constructor,
 * without any such question.
 */
import { html, render } from 'lit';
import type { FormItem } from '../../binding';
import { id } from '../../core/vyr';
import { getDisplayNameKey } from '../../forms/items';
import { tabKeys } from '../keys';
import { Item, makeItem, type DrawnConfig } from './item';
import { Holder } from './panels';

/** One tab's content, around the sub-form that it shows. */
class TabInnerPanel extends Item {
  readonly items: readonly FormItem[];
  readonly formId: string;
  readonly title: string;

  constructor(subForm: DrawnConfig, owner: FormItem) {
    const itemId = `${subForm.itemId}_INNER_PANEL`;
    // A sub-form that starts hidden is shown by its own ID: around it, nothing may stay hidden.
    super({ ...subForm, itemId, xtype: 'vyr-tabinnerpanel', itemCls: '', visibleInd: 'Y', hidden: false, owner });
    this.formId = subForm.itemId;
    // Must be read before the sub-form's labels are blanked below, because that changes the same
    // config object and would leave the tab without a title.
    this.title = getDisplayNameKey(subForm);
    this.element.id = `tab-content-${id()}`;
    this.element.role = 'tabpanel';
    // The tab has the sub-form's title already.
    const form = makeItem(Object.assign(subForm, { plainLbl: '', displayNmKey: '' }), this);
    // If makeItem gives no item, the tab remains with an empty panel.
    this.items = form ? [form] : [];
    this.element.append(...this.items.map((item) => item.getComponentDOM()));
  }
}

/** Sub-forms behind tabs. */
export class TabPanel extends Holder {
  declare items: readonly TabInnerPanel[];
  /**
   * Counts for one call of activate, which resets it even if the change is refused or the tab is
   * unknown.
   */
  skipValidation = false;
  private readonly strip = document.createElement('div');
  private active?: TabInnerPanel;

  constructor(config: DrawnConfig) {
    super(config);
    this.addClass('tab-panel');
    this.strip.className = 'tab-strip';
    this.strip.role = 'tablist';
    this.strip.ariaLabel = getDisplayNameKey(config);
    this.strip.addEventListener('keydown', tabKeys);
    this.items = this.createItems().map((tab) => new TabInnerPanel(tab, this));
    this.element.append(this.strip, ...this.items.map((item) => item.getComponentDOM()));
    this.show(this.items[0]);
  }

  /**
   * An unknown form ID finds no tab, and the current one stays.
   */
  activateTab(formId: string): void {
    this.activate(this.items.find((tab) => tab.formId === formId));
  }

  /** The old tab may have to be valid first, and the form's rules may refuse. */
  activate(tab?: FormItem): void {
    // Looks the item up among the panel's own tabs, so a foreign item or undefined changes
    // nothing.
    const next = this.items.find((item) => item === tab);
    if (next && next !== this.active && this.mayLeave(next)) this.show(next);
    this.skipValidation = false;
  }

  private mayLeave(next: TabInnerPanel): boolean {
    const { fm, validOnSwitchInd } = this.config;
    const formId = this.active?.formId ?? '';
    // Validation comes first: if the old tab fails it, the handler isn't asked at all.
    if (validOnSwitchInd === 'Y' && !this.skipValidation && !fm.isTabFormValid({ formId })) return false;
    // Only an explicit false refuses the change; a handler that returns nothing allows it.
    return fm.callHandler('vyrbeforetabchange', this.itemId, fm, next.formId, formId) !== false;
  }

  /**
   * The other panels are hidden, not removed, so what was entered in them stays. Just the shown
   * tab's button is in the page's tab order. Without tabs, shown is undefined and the strip stays
   * empty.
   */
  private show(shown?: TabInnerPanel): void {
    this.active = shown;
    for (const item of this.items) item.getComponentDOM().hidden = item !== shown;
    render(
      this.items.map(
        (tab) =>
          html` <button
            type="button"
            role="tab"
            aria-selected=${tab === shown}
            aria-controls=${tab.getComponentDOM().id}
            tabindex=${tab === shown ? 0 : -1}
            @click=${() => this.activate(tab)}
          >
            ${tab.title}
          </button>`,
      ),
      this.strip,
    );
  }
}

import { html } from 'lit';
import type { Params, Row } from '../../binding';
import { frameworkText } from '../../core/bundles';
import { asFilterRow, getDefaultFilterParams } from '../../forms/lookup';
import { icon } from '../icons';
import { openLookup } from '../windows/lookup';
import type { DrawnConfig } from './item';
import { LookupField } from './lookup';

/** Enter or the button asks the bank for the typed text. The only match is taken; several are shown in a window. */
export class LookupInWindow extends LookupField {
  constructor(config: DrawnConfig) {
    // Two records are enough to know whether there is only one: the window reads the list itself.
    super(config, asFilterRow, 2);
    this.drawBox(
      this.isTyped,
      html` <button
        type="button"
        class="open-calendar open-lookup"
        title="${frameworkText('LBL_SELECT')} ${this.label}"
        ?hidden=${this.isReadOnly}
        @click=${() => this.ask()}
      >
        ${icon('search')}
      </button>`,
    );
    this.control.addEventListener('keydown', ({ key }) => key === 'Enter' && this.ask());
    this.showModelValue();
  }

  protected override choose(record: Row): void {
    super.choose({ __LOOKUP_NAME: this.config.widgetId, ...record });
  }

  private ask(): void {
    if (this.isReadOnly || this.isDisabled) return;
    // A user who asks again after a choice wants another record: the search begins without a text.
    const typed = this.getValue() === this.picked ? '' : this.getValue();
    this.find(typed, () => {
      const only = this.lookup.getSingleRecord();
      if (only) this.choose(only);
      else if (this.lookup.lookupdata.length) this.openWindow(typed);
      else this.markInvalid(this.lookup.refusal || frameworkText('FILTER_NO_DATA_MSG'));
    });
  }

  private openWindow(typed: string): void {
    const { config, itemId, label: title } = this;
    openLookup({
      widgetId: String(config.widgetId),
      title,
      params: (sofar) => {
        const params: Params = { ...getDefaultFilterParams(config), ...asFilterRow(sofar, typed, config) };
        return { ...params, ...(config.fm.handlerEvent('vyrbeforeload', itemId, { ...sofar, ...params }) as Params) };
      },
      choose: (row) => this.choose(row),
    });
  }
}

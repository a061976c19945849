/*
 * Gives forms a button and a link that report a tap to the form as vyrclick, with the item's ID.
 * Action keeps the control, its text and its locked state, for which the disabled attribute is the
 * only record; the subclasses create the element, hand it up and then lock it where the field
 * rules ask for that.
 */
import { isEmpty } from '../../core/vyr';
import { getDisplayNameKey } from '../../forms/items';
import { boundValue } from '../../forms/model';
import { isYes, Item, rowOf, type DrawnConfig } from './item';
import { rules } from './rules';

/** Something to tap, which the form's rules answer. */
abstract class Action extends Item {
  constructor(
    config: DrawnConfig,
    protected readonly control: HTMLButtonElement | HTMLAnchorElement,
    holder?: HTMLElement,
  ) {
    // Without a holder the control itself is the item's element, as with buttons.
    super(config, holder ?? control);
    control.id = this.itemId;
    this.setFieldLabel(getDisplayNameKey(config));
    control.addEventListener('click', (event) => {
      // Keeps a link from following its # and moving the page, even when it is locked.
      event.preventDefault();
      // Browsers hold back clicks on disabled buttons but not on links with that attribute, so it
      // is checked here.
      if (!this.isDisabled) config.fm.handlerEvent('vyrclick', this.itemId, ...rowOf(config));
    });
    if (config.disabled) this.disable();
  }

  getFormField(): HTMLElement {
    return this.control;
  }

  setFieldLabel(label: string): void {
    this.control.textContent = label;
  }

  focus(): void {
    this.control.focus();
  }

  enable(): void {
    this.control.removeAttribute('disabled');
    this.control.removeAttribute('aria-disabled');
  }

  disable(): void {
    this.control.setAttribute('disabled', '');
    this.control.setAttribute('aria-disabled', 'true');
  }

  private get isDisabled(): boolean {
    return this.control.hasAttribute('disabled');
  }
}

export class vyrButton extends Action {
  constructor(config: DrawnConfig) {
    super(config, Object.assign(document.createElement('button'), { type: 'button' }));
    this.addClass(`jqm-form-field-c jqm-vyrButton ${String(config.className ?? '')}`);
    if (rules.locksButtons && !isYes(config.editableInd)) this.disable();
  }
}

export class vyrHyperlink extends Action {
  constructor(config: DrawnConfig) {
    const link = Object.assign(document.createElement('a'), { href: '#', className: 'vyr-hyperlink' });
    const holder = document.createElement('div');
    holder.append(link);
    super(config, link, holder);
    this.setValue(boundValue(config.model.getModelData(), config));
    if (rules.locksLinks && isYes(config.readOnlyInd)) this.disable();
  }

  setValue(value: unknown): void {
    // An empty value brings back the display name instead of clearing the link.
    const text = isEmpty(value) ? getDisplayNameKey(this.config) : String(value);
    // A link without a text could not be found, let alone pressed.
    this.setFieldLabel(text || (this.config.displayNmKey ? `?${this.config.displayNmKey}?` : ''));
  }
}

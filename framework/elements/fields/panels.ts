/*
 * Builds the parts of a form that hold other items. A holder derives the configs of its items from
 * its own config, makes the items with itself as owner and lays them out in an element. The
 * concrete holders do this in their constructors, and whatever walks the items, such as disabling
 * them or naming a lone box, has to come after it. Enabling and disabling are passed down to the
 * items.
 */
import type { FormItem } from '../../binding';
import { createItems, getDisplayNameKey } from '../../forms/items';
import { Item, makeItems, type DrawnConfig } from './item';
import { arrangeIn } from './form-columns';

export abstract class Holder extends Item {
  items: readonly FormItem[] = [];

  /**
   * Runs inside fill, which subclasses call after super, so an override may already use the
   * subclass's own fields.
   */
  createItems(): DrawnConfig[] {
    return createItems(this.config);
  }

  enable(): void {
    for (const item of this.items) item.enable?.();
  }

  disable(): void {
    for (const item of this.items) item.disable?.();
  }

  /** Makes the items and shows them in that element. */
  protected fill(element: HTMLElement): void {
    this.items = makeItems(this.createItems(), this);
    const add = arrangeIn(element, Number(this.config.totalColumns));
    for (const item of this.items) add(item.getComponentDOM());
  }
}

/** Items under a heading of their own: a field set, a panel, a sub-form. */
export class vyrFieldSet extends Holder {
  private readonly heading = document.createElement('legend');

  constructor(config: DrawnConfig) {
    super(config, document.createElement('fieldset'));
    this.addClass('form-section');
    this.element.append(this.heading);
    this.setTitle(getDisplayNameKey(config));
    this.fill(this.element);
    // Before fill the list of items is empty, and disabling would reach nothing.
    if (config.disabled) this.disable();
  }

  setTitle(title: string): void {
    this.heading.textContent = title;
    this.heading.hidden = !title;
  }
}

/** Several items in one row. */
export class vyrCompositeField extends Holder {
  private readonly legend = document.createElement('legend');

  constructor(config: DrawnConfig) {
    super(config, document.createElement('fieldset'));
    this.addClass('composite');
    this.legend.className = 'field-label';
    const row = document.createElement('div');
    row.className = 'composite-row';
    this.element.append(this.legend, row);
    this.fill(row);
    this.setFieldLabel(getDisplayNameKey(config));
    for (const item of this.items) {
      const anchor = item.config?.anchor;
      // An anchor of 50% becomes a share of 50, as parseFloat stops at the sign.
      if (anchor) item.getComponentDOM().style.setProperty('--share', String(parseFloat(String(anchor))));
    }
  }

  /** A single box without a name of its own goes by that of the row. A box that must be filled in says so itself. */
  setFieldLabel(label: string): void {
    // From "Amount (*)" the name is "Amount". The legend keeps the mark only if no item in the row
    // is marked as required.
    const name = label.replace(/\(\*\)|\*/g, '').trim();
    this.legend.textContent = this.items.some(({ config }) => config?.requiredInd === 'Y') ? name : label.trim();
    const boxes = this.items.filter((item) => item.isFormField && item.getComponentDOM().querySelector('input, select, textarea'));
    if (boxes.length !== 1 || getDisplayNameKey(boxes[0].config ?? {})) return;
    const control = boxes[0].getComponentDOM().querySelector('input, select, textarea');
    // A screen reader prefers aria-labelledby to aria-label, so the new name would go unheard if
    // the old reference stayed.
    control?.removeAttribute('aria-labelledby');
    control?.setAttribute('aria-label', name);
  }

  /**
   * The flag has to be in the configs before the items are made from them.
   */
  override createItems(): DrawnConfig[] {
    return super.createItems().map((item) => Object.assign(item, { compositeField: true }));
  }
}

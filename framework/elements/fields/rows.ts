/*
 * Shows a sub-form once for each entry that the model holds, with buttons to add and remove rows.
 * The model keeps a list of values for each field, and a row's index says which place of those
 * lists its fields use. Both buttons go through the form manager, which is given the panel's id,
 * while the panel itself only adjusts what is drawn. After each change of the rows they are
 * numbered again, so that indexes, headings and remove buttons fit their new places.
 */
import { html, render } from 'lit';
import type { FormItem } from '../../binding';
import { isArray, isObject } from '../../core/vyr';
import { allItems } from '../../forms/item-tree';
import { createItems, getDisplayNameKey } from '../../forms/items';
import { boundValue } from '../../forms/model';
import { icon } from '../icons';
import type { DrawnConfig } from './item';
import { Holder } from './panels';

/** One row of a repeating sub-form. */
class FormRow extends Holder {
  private readonly heading = document.createElement('header');

  constructor(
    config: DrawnConfig,
    private readonly index: number,
  ) {
    // A row starts from a copy of the panel's config. Type, class and visibility are replaced,
    // since those of the panel apply to the whole and not to each row.
    super({ ...config, xtype: 'vyr-formpanel', itemCls: '', visibleInd: 'Y' });
    this.addClass('form-row');
    this.element.role = 'group';
    this.element.append(this.heading);
    this.fill(this.element);
  }

  /**
   * The items learn here which sub-form and which place in its lists they belong to.
   */
  override createItems(): DrawnConfig[] {
    return createItems(this.config, { multiInd: true, multiFormId: this.itemId, index: this.index });
  }

  /** Its fields write to that place of the model's lists from now on. */
  moveTo(index: number, title: string, remove?: () => void): void {
    // If the first of two rows goes, the fields of the second change from index 1 to 0. With the
    // old index they would go on using a place that no longer matches their row.
    for (const { config } of allItems(this.items, true)) if (config) config.index = index;
    const name = `${title} ${index + 1}`;
    this.element.ariaLabel = name;
    render(
      html` <span>${name}</span>
        <button type="button" aria-label="− ${name}" ?hidden=${!remove} @click=${remove}>${icon('close')}</button>`,
      this.heading,
    );
  }
}

/** A sub-form that repeats: one row for each invoice, person or account. */
export class vyrLazzyFormPanel extends Holder {
  /**
   * Only narrows the type: declare creates no second field over the inherited one.
   */
  declare items: readonly FormRow[];
  private readonly rows = document.createElement('div');
  private title: string;

  constructor(config: DrawnConfig) {
    super(config, document.createElement('section'));
    this.addClass('form-rows');
    this.title = getDisplayNameKey(config);
    this.items = [];
    const add = document.createElement('button');
    this.element.append(this.rows, add);
    add.type = 'button';
    add.className = 'add-row';
    add.hidden = this.isReading;
    add.addEventListener('click', () => config.fm.addNext(this.itemId));
    render(html`${icon('plus')} ${this.title}`, add);
    this.setRowCount(Math.max(this.storedRows, this.fewestRows));
  }

  findField(row: number, name: string): FormItem | undefined {
    return allItems(this.items[row]?.items, true).find(({ itemId }) => itemId === name);
  }

  addNext(): void {
    this.setRowCount(this.items.length + 1);
  }

  /** The row's values have left the model already. */
  removeAt(index: number): void {
    const row = this.items[index];
    if (!row) return;
    // Must be read before the element goes, because a removed element loses the focus.
    const hadFocus = row.getComponentDOM().contains(document.activeElement);
    row.getComponentDOM().remove();
    this.items = this.items.filter((item) => item !== row);
    // Numbering also hides the remove buttons once the fewest rows are reached. The search for the
    // next focus below skips hidden ones and then falls back to the add button.
    this.number();
    // Users of a keyboard go on here, not at the top of the page.
    const next = (this.items[index] ?? this.items.at(-1))?.getComponentDOM().querySelector<HTMLElement>('header button:not([hidden])');
    if (hadFocus) (next ?? this.element.querySelector<HTMLElement>(':scope > .add-row'))?.focus({ preventScroll: true });
  }

  /** Shows the rows as the model holds them. */
  setValue(): void {
    // The count comes first, so that each stored row has fields to receive its values and surplus
    // rows are gone.
    this.setRowCount(Math.max(this.storedRows, this.fewestRows));
    const data = this.config.model.getModelData();
    for (const item of allItems(this.items, true)) if (item.isFormField && item.config) item.setValue?.(boundValue(data, item.config));
  }

  setTitle(title: string): void {
    this.title = title;
    this.number();
  }

  /** Takes the whole sub-form out of the form. */
  remove(): void {
    this.setRowCount(0);
    this.element.remove();
  }

  private get isReading(): boolean {
    return this.config.readOnly === true;
  }

  /**
   * Without a setting one row is always shown; a setting of 0 lets the sub-form be empty.
   */
  private get fewestRows(): number {
    return Number(this.config.initialMultiplicity ?? 1);
  }

  private get storedRows(): number {
    const lists: unknown = this.config.model.getValue(this.itemId);
    // The longest list decides: lists of 2 and 3 values give 3 rows. Values that aren't lists
    // count as 0, and the leading 0 keeps an object without fields from giving minus infinity.
    return isObject(lists) ? Math.max(0, ...Object.values(lists).map((values) => (isArray(values) ? values.length : 0))) : 0;
  }

  /**
   * Rows that stay keep their elements and what was typed in them. Going from 1 row to 3 keeps the
   * first and makes two with the indexes 1 and 2; going down cuts from the end.
   */
  private setRowCount(count: number): void {
    for (const row of this.items.slice(count)) row.getComponentDOM().remove();
    const kept = this.items.slice(0, count);
    const more = Array.from({ length: count - kept.length }, (_, position) => {
      return new FormRow({ ...this.config, owner: this }, kept.length + position);
    });
    this.items = [...kept, ...more];
    this.rows.append(...more.map((row) => row.getComponentDOM()));
    this.number();
  }

  private number(): void {
    // This depends on the number of rows, so adding or removing one can change the button of every
    // other row.
    const mayRemove = !this.isReading && this.items.length > this.fewestRows;
    this.items.forEach((row, index) =>
      row.moveTo(index, this.title, mayRemove ? () => this.config.fm.removeAt(index, this.itemId) : undefined),
    );
  }
}

import { html, nothing } from 'lit';
import { keepOrder } from '../../core/reading-order';
import { findChoice, getDisplayValue, isNoChoice, selectEntry, selectValue, updateComboRawStore, type Choice } from '../../forms/choices';
import { Field } from './field';
import { isYes, type DrawnConfig } from './item';
import { rules } from './rules';

/** One of a list's entries, chosen in the browser's own menu. */
export class vyrComboBox extends Field {
  declare protected control: HTMLSelectElement;
  comboBoxData: readonly Choice[];
  private readonly reading?: Element;

  constructor(config: DrawnConfig) {
    super(config);
    this.comboBoxData = config.addData ?? [];
    this.draw(
      html`<select name=${this.itemId} id="${this.itemId}_field"></select>`,
      this.isReading ? html`<span class="static-value"></span>` : nothing,
    );
    // A menu that can't open would cut its text off.
    this.reading = this.element.querySelector('.static-value') ?? undefined;
    if (this.isReadOnly) this.disable();
    this.rePopulateAdditionaldata(this.comboBoxData);
  }

  get includeSelect(): boolean {
    return isYes(this.config.includeSelectInd);
  }

  /** Whether the list may show no entry. Its first entry would look like a choice that the user never made, and be sent. */
  private get mayStayEmpty(): boolean {
    const waits = rules.waitsForChoice && this.isNeeded && this.comboBoxData.length > 1;
    return this.includeSelect || this.isReading || !!waits;
  }

  /** A list that never came can't tell. A required one asks for another choice itself. */
  get isOutdated(): boolean {
    const { comboBoxData, modelValue } = this;
    if (this.isReading || this.isDisabled || this.isNeeded || this.getValue() || !comboBoxData.length) return false;
    return !isNoChoice(modelValue) && !findChoice(comboBoxData, modelValue);
  }

  getValue(): string {
    return this.control.value;
  }

  setValue(value: unknown): void {
    // Where nobody can choose, the bank's value stands, even if the list lacks it: another entry would be a wrong fact.
    const isFixed = this.isDisabled && !isNoChoice(value) && !findChoice(this.comboBoxData, value);
    const { key, sync } = isFixed ? { key: '', sync: false } : selectValue(this.comboBoxData, value, this.getValue(), this.mayStayEmpty);
    this.selectValue(key);
    if (this.getValue()) this.clearInvalid();
    // On a form that is only read, lists that depend on other answers aren't loaded. Their keys still tell more than nothing.
    if (this.reading && !key && !isNoChoice(value)) this.reading.textContent = String(value);
    if (sync) this.syncModelData();
  }

  /** Shows the entry with that key. With the flag set, that counts as the user's choice. */
  selectValue(key: string, asUser = false): void {
    this.control.value = key;
    if (this.reading) this.reading.textContent = keepOrder(getDisplayValue(this.comboBoxData, key) ?? '--');
    if (asUser) this.control.dispatchEvent(new Event('change', { bubbles: true }));
  }

  rePopulateAdditionaldata(records: readonly Choice[]): void {
    this.comboBoxData = records;
    const entries = this.includeSelect ? [selectEntry(), ...records] : records;
    this.control.replaceChildren(...entries.map(({ rawKey, rawValue }) => new Option(keepOrder(rawValue), rawKey)));
    // The browser chooses the first entry by itself. In place of what the bank has, it would be sent as another fact.
    if (!isNoChoice(this.modelValue)) this.control.value = '';
    if (records.length || this.reading) this.setValue(this.modelValue);
  }

  updateComboRawStore(keys: readonly string[], values: readonly string[]): void {
    this.rePopulateAdditionaldata(updateComboRawStore(keys, values));
  }

  getDisplayValue(key: string): string | undefined {
    return getDisplayValue(this.comboBoxData, key);
  }
}

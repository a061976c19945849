import { html } from 'lit';
import { frameworkText } from '../../../core/bundles';
import type { Row } from '../../../binding';
import { findChoice, getDisplayValue, suggestChoices, updateComboRawStore, type Choice } from '../../../forms/choices';
import { fillPlaceholders } from '../../../forms/fill-placeholders';
import { Lookup, type LookupReply } from '../../../forms/lookup';
import { Field } from './field';
import { isYes, rowOf, type DrawnConfig } from './item';
import { Suggestions } from './suggestions';

/** Milliseconds without a further letter before the bank is asked. */
const TYPING_PAUSE = 300;

abstract class SuggestingField<Entry> extends Field {
  declare protected control: HTMLInputElement;
  readonly blankText: string;
  protected suggestions!: Suggestions<Entry>;

  constructor(config: DrawnConfig) {
    super(config);
    this.blankText = fillPlaceholders(frameworkText('ERR_MANDATORY_SELECT'), this.label);
    config.blankText ??= this.blankText;
  }

  protected drawBox(isTyped: boolean): void {
    this.draw(html`<input type="text" name=${this.itemId} id="${this.itemId}_field" autocomplete="off" ?readonly=${!isTyped}>`);
  }
}

/** A text box that offers entries of its list. The model holds the entry's key, or the text where none fits. */
export class vyrAutoSuggest extends SuggestingField<Choice> {
  autoSuggestBoxData: readonly Choice[];

  constructor(config: DrawnConfig) {
    super(config);
    this.autoSuggestBoxData = config.addData ?? [];
    this.drawBox(!this.isReadOnly);
    this.suggestions = new Suggestions(this.control, ({ rawValue }) => rawValue, ({ rawKey }) => this.choose(rawKey));
    this.control.addEventListener('input', () => this.suggestions.show(suggestChoices(this.autoSuggestBoxData, this.control.value)));
    this.showModelValue();
  }

  getValue(): string {
    const typed = this.control.value.trim().toLocaleLowerCase();
    return this.autoSuggestBoxData.find(({ rawValue }) => rawValue.toLocaleLowerCase() === typed)?.rawKey ?? this.control.value;
  }

  setValue(value: unknown): void {
    this.control.value = findChoice(this.autoSuggestBoxData, value)?.rawValue ?? String(value ?? '');
    this.clearInvalid();
  }

  rePopulateAdditionaldata(records: readonly Choice[]): void {
    this.autoSuggestBoxData = records;
    this.setValue(this.modelValue);
  }

  updateComboRawStore(keys: readonly string[], values: readonly string[]): void {
    this.rePopulateAdditionaldata(updateComboRawStore(keys, values));
  }

  getDisplayValue(key: string): string | undefined {
    return getDisplayValue(this.autoSuggestBoxData, key);
  }

  private choose(key: string): void {
    this.setValue(key);
    this.syncModelData();
  }
}

/** A text box whose candidates the bank looks up. Picking one gives the form's rules its whole record. */
export class vyrEditableLookup extends SuggestingField<Row> {
  private readonly lookup: Lookup;
  private timer?: ReturnType<typeof setTimeout>;
  /** The text that a record was picked for. */
  private picked = '';

  constructor(config: DrawnConfig) {
    super(config);
    this.lookup = new Lookup(config);
    this.drawBox(isYes(config.editableInd) && !this.isReadOnly);
    this.suggestions = new Suggestions(this.control, (record) => this.frameworkText(record), (record) => this.choose(record));
    const open = () => !this.suggestions.isOpen && this.search(false);
    this.control.addEventListener('click', open);
    this.control.addEventListener('keydown', ({ key }) => key === 'ArrowDown' && open());
    this.control.addEventListener('input', (event) => this.searchSoon(event as InputEvent));
    this.showModelValue();
    this.picked = this.getValue();
  }

  getValue(): string {
    return this.control.value;
  }

  setValue(value: unknown): void {
    this.control.value = this.picked = String(value ?? '');
    this.clearInvalid();
  }

  processResponse(reply: LookupReply | string): void {
    this.lookup.processResponse(reply);
    this.renderLookupList(true);
  }

  /** The only match may be taken without being shown. */
  renderLookupList(mayTake: boolean): void {
    const only = mayTake && this.lookup.getSingleRecord();
    if (only) return this.suggestions.take(only);
    if (this.lookup.lookupdata.length) this.clearInvalid();
    this.suggestions.show(this.lookup.lookupdata);
  }

  /** What the form took from the picked record no longer belongs to another text. */
  override syncModelData(): void {
    if (this.picked && this.getValue() !== this.picked) {
      this.picked = '';
      this.config.fm.handlerEvent('vyrclearlookup', this.itemId, this.getValue(), ...rowOf(this.config));
    }
    super.syncModelData();
  }

  private frameworkText(record: Row): string {
    return String(record[this.lookup.filterColId] ?? '');
  }

  private choose(record: Row): void {
    const { fm, index, formId } = this.config;
    if (this.lookup.filterColId) this.setValue(this.frameworkText(record));
    fm.handlerEvent('vyrafterselect', this.itemId, record, index, rowOf(this.config)[1] ?? formId);
    super.syncModelData();
  }

  /** Whoever deletes letters looks for something else: a match found then must not fill the box again. */
  private searchSoon({ inputType = '' }: InputEvent): void {
    clearTimeout(this.timer);
    this.timer = setTimeout(() => this.search(!inputType.startsWith('delete')), TYPING_PAUSE);
  }

  private search(mayTake: boolean): void {
    if (this.isReadOnly || this.isDisabled) return;
    const typed = this.getValue();
    this.lookup.search(mayTake ? typed : '', () => {
      // By the time of the answer the user may be elsewhere, or have typed on: the only match must not replace that.
      if (document.activeElement === this.control && this.getValue() === typed) this.renderLookupList(mayTake);
    });
  }
}

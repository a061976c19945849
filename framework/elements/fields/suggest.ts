/*
 * Provides a text box bound to a list, and a version of it that suggests entries while the user
 * types. Typing passes the matching entries to a Suggestions object; picking one sends its key
 * through choose, which shows the entry's text and syncs the model. The box itself holds text, so
 * setValue translates a key into text and getValue translates it back.
 */
import { html, type TemplateResult } from 'lit';
import { frameworkText } from '../../core/bundles';
import { findChoice, getDisplayValue, suggestChoices, updateComboRawStore, type Choice } from '../../forms/choices';
import { fillPlaceholders } from '../../forms/fill-placeholders';
import { fitText } from '../account-numbers';
import { Field } from './field';
import type { DrawnConfig } from './item';
import { Suggestions } from './suggestions';

/** A text box that the user fills from a list. */
export abstract class PickedField extends Field {
  declare protected control: HTMLInputElement;
  readonly blankText: string;

  constructor(config: DrawnConfig) {
    super(config);
    this.blankText = fillPlaceholders(frameworkText('ERR_MANDATORY_SELECT'), this.label);
    // Fills the shared config only where it has no blankText yet, so a text set by the form wins.
    config.blankText ??= this.blankText;
  }

  protected drawBox(isTyped: boolean, beside?: TemplateResult): void {
    this.draw(
      html`<input type="text" name=${this.itemId} id="${this.itemId}_field" dir="auto" autocomplete="off" ?readonly=${!isTyped} />`,
      beside,
    );
    // The fitting depends on the width of the box, so it is repeated whenever the size changes.
    new ResizeObserver(() => fitText(this.control)).observe(this.control);
  }
}

/** A text box that offers entries of its list. The model holds the entry's key, or the text where none fits. */
export class vyrAutoSuggest extends PickedField {
  autoSuggestBoxData: readonly Choice[];

  constructor(config: DrawnConfig) {
    super(config);
    this.autoSuggestBoxData = config.addData ?? [];
    // The box has to exist before Suggestions is made, which attaches its listeners and its list
    // to it.
    this.drawBox(!this.isReadOnly);
    const suggestions = new Suggestions<Choice>(
      this.control,
      ({ rawValue }) => rawValue,
      ({ rawKey }) => this.choose(rawKey),
    );
    this.control.addEventListener('input', () => suggestions.show(suggestChoices(this.autoSuggestBoxData, this.control.value)));
    this.showModelValue();
  }

  /**
   * Ignores case and outer blanks, so " rent " finds an entry "Rent" and gives its key. If entries
   * share a text, the first one's key counts. Text without a match is returned untrimmed.
   */
  getValue(): string {
    const typed = this.control.value.trim().toLocaleLowerCase();
    return this.autoSuggestBoxData.find(({ rawValue }) => rawValue.toLocaleLowerCase() === typed)?.rawKey ?? this.control.value;
  }

  setValue(value: unknown): void {
    this.fill(findChoice(this.autoSuggestBoxData, value)?.rawValue ?? String(value ?? ''));
    this.clearInvalid();
  }

  /**
   * Starts from the model again, so a key that was shown bare while the list was missing now turns
   * into its text.
   */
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
    this.isTyping = false;
    this.setValue(key);
    this.syncModelData();
  }
}

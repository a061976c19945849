import { html, nothing, render } from 'lit';
import { PRB } from '../../core/bundles';
import { id, isArray } from '../../core/vyr';
import { getBundleKey } from '../../forms/items';
import { Field } from './field';
import { rowOf, type DrawnConfig } from './item';

/** Some boxes or radios to tick. An option's key names its text, its value goes to the bank. */
abstract class Group extends Field {
  readonly rawKeys: readonly string[];
  readonly rawValues: readonly string[];
  /** Rows of a sub-form repeat the item's ID, and radios of one name exclude each other. */
  protected readonly inputName: string;

  constructor(config: DrawnConfig, private readonly type: 'checkbox' | 'radio') {
    super(config);
    this.rawKeys = config.rawKeys ?? [];
    this.rawValues = config.rawValues ?? [];
    this.inputName = rowOf(config).length ? `${this.itemId}_${id()}` : this.itemId;
    this.drawOptions();
    this.element.addEventListener('change', (event) => {
      event.stopPropagation();
      this.clearInvalid();
      this.syncModelData();
    });
    if (this.isReadOnly || config.disabled) this.disable();
    this.showModelValue();
  }

  protected get boxes(): HTMLInputElement[] {
    return [...this.element.querySelectorAll('input')];
  }

  override reset(): void {
    for (const box of this.boxes) box.checked = false;
    this.clearInvalid();
  }

  override enable(): void {
    for (const box of this.boxes) box.disabled = false;
  }

  override disable(): void {
    for (const box of this.boxes) box.disabled = true;
  }

  private drawOptions(): void {
    const options = this.rawKeys.slice(0, this.rawValues.length);
    render(html`
      <fieldset role=${this.type === 'radio' ? 'radiogroup' : 'group'} aria-required=${this.isNeeded && this.type === 'radio' ? 'true' : nothing}>
        <legend class="field-label">${this.label}</legend>
        ${options.map((key, position) => html`
          <label class="option">
            <input type=${this.type} name=${this.inputName} .value=${String(this.rawValues[position])}>
            <span>${PRB.getBundleValue(getBundleKey(this.config), `LBL_${key}`) ?? key}</span>
          </label>`)}
      </fieldset>`, this.element);
    this.control = this.element.querySelector('input')!;
  }
}

/** The model holds the ticked values as one text, separated by commas. */
export class vyrCheckBoxGroup extends Group {
  constructor(config: DrawnConfig) {
    super(config, 'checkbox');
    for (const box of this.boxes.filter((each) => this.isFixed(each))) box.checked = box.disabled = true;
  }

  get valuesArray(): string[] {
    return this.parseRawData(this.getValue());
  }

  parseRawData(value: unknown): string[] {
    return String(value ?? '').split(',').filter(Boolean);
  }

  /** What everybody gets stays ticked. */
  private isFixed({ value }: HTMLInputElement): boolean {
    return ((this.config.fixedValues ?? []) as string[]).includes(value);
  }

  private tick(values: readonly string[]): void {
    for (const box of this.boxes) box.checked = values.includes(box.value) || this.isFixed(box);
  }

  override reset(): void {
    this.tick([]);
    this.clearInvalid();
  }

  override enable(): void {
    for (const box of this.boxes) box.disabled = this.isFixed(box);
  }

  getValue(): string {
    return this.boxes.filter(({ checked }) => checked).map(({ value }) => value).join(',');
  }

  setValue(value: unknown): void {
    const chosen = isArray(value) ? value.map(String) : this.parseRawData(value);
    this.tick(chosen);
    this.clearInvalid();
  }
}

export class vyrRadioGroup extends Group {
  constructor(config: DrawnConfig) {
    super(config, 'radio');
  }

  getValue(): string {
    return this.boxes.find(({ checked }) => checked)?.value ?? '';
  }

  setValue(value: unknown): void {
    for (const box of this.boxes) box.checked = box.value === String(value);
    this.clearInvalid();
  }
}

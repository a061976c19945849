import { html, nothing, render } from 'lit';
import { PRB } from '../../core/bundles';
import { id, isArray, isEmpty } from '../../core/vyr';
import { getBundleKey } from '../../forms/items';
import { Field } from './field';
import { rowOf, type DrawnConfig } from './item';

/** Some boxes or radios to tick. An option's key names its text, its value goes to the bank. */
abstract class Group extends Field {
  readonly rawKeys: readonly string[];
  readonly rawValues: readonly string[];
  /** Rows of a sub-form repeat the item's ID, and radios of one name exclude each other. */
  protected readonly inputName: string;

  constructor(
    config: DrawnConfig,
    private readonly type: 'checkbox' | 'radio',
  ) {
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

  /**
   * Where nobody can choose, a value that none of the options has still tells more than nothing. A single option is a yes or no: any other
   * value only says that it isn't chosen.
   */
  protected showUnknown(values: readonly string[]): void {
    const known = this.rawValues.map(String);
    if (this.isReading && known.length !== 1) this.drawOptions(values.filter((value) => !known.includes(value)));
  }

  private drawOptions(unknown: readonly string[] = []): void {
    const options = [...this.rawKeys.slice(0, this.rawValues.length), ...unknown];
    const values = [...this.rawValues.slice(0, this.rawKeys.length), ...unknown];
    render(
      html` <fieldset
        class=${!this.label && options.length === 1 ? 'says-itself' : ''}
        role=${this.type === 'radio' ? 'radiogroup' : 'group'}
        aria-required=${this.isNeeded && this.type === 'radio' ? 'true' : nothing}
      >
        <legend class="field-label">${this.label}</legend>
        ${options.map(
          (key, position) =>
            html` <label class="option">
              <input type=${this.type} name=${this.inputName} .value=${String(values[position])} ?disabled=${this.isReading} />
              <span>${PRB.getBundleValue(getBundleKey(this.config), `LBL_${key}`) ?? key}</span>
            </label>`,
        )}
      </fieldset>`,
      this.element,
    );
    this.control = this.element.querySelector('input')!;
  }
}

/** What a form's rules preset for single options, by their values. */
type Presets = Record<string, Pick<HTMLInputElement, 'checked' | 'disabled'> | undefined>;

/** The model holds the ticked values as one text, separated by commas. */
export class vyrCheckBoxGroup extends Group {
  constructor(config: DrawnConfig) {
    super(config, 'checkbox');
    if (this.isReading || isEmpty(config.preConfig)) return;
    for (const box of this.boxes) Object.assign(box, this.presets[box.value]);
    // A preset tick counts as any other.
    if (this.getValue() !== String(this.modelValue ?? '')) this.syncModelData();
  }

  private get presets(): Presets {
    return (this.config.preConfig as [Presets?] | undefined)?.[0] ?? {};
  }

  override enable(): void {
    for (const box of this.boxes) box.disabled = this.presets[box.value]?.disabled ?? false;
  }

  get valuesArray(): string[] {
    return this.parseRawData(this.getValue());
  }

  parseRawData(value: unknown): string[] {
    return String(value ?? '')
      .split(',')
      .filter(Boolean);
  }

  /** An option that is preset for everybody stays ticked. */
  private isFixed({ value }: HTMLInputElement): boolean {
    const { checked, disabled } = this.presets[value] ?? {};
    return Boolean(checked && disabled);
  }

  private tick(values: readonly string[]): void {
    for (const box of this.boxes) box.checked = values.includes(box.value) || this.isFixed(box);
  }

  override reset(): void {
    this.tick([]);
    this.clearInvalid();
  }

  getValue(): string {
    return this.boxes
      .filter(({ checked }) => checked)
      .map(({ value }) => value)
      .join(',');
  }

  setValue(value: unknown): void {
    const chosen = isArray(value) ? value.map(String) : this.parseRawData(value);
    this.showUnknown(chosen);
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

  /** Of several values the first one counts. */
  setValue(value: unknown): void {
    const values = this.boxes.map((box) => box.value);
    const chosen = values.includes(String(value)) ? String(value) : String(value).split(',')[0];
    this.showUnknown(value ? [chosen] : []);
    for (const box of this.boxes) box.checked = box.value === chosen;
    this.clearInvalid();
  }
}

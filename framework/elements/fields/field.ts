import { html, nothing, render, type TemplateResult } from 'lit';
import type { FormField } from '../../binding';
import { frameworkText } from '../../core/bundles';
import { keepOrder } from '../../core/reading-order';
import { id, isEmpty } from '../../core/vyr';
import { DEFAULT_FORM_MODE } from '../../forms/constants';
import { checkValue, getInvalidMessage, syncModelData } from '../../forms/field-sync';
import { getDisplayNameKey, getPlainLabel } from '../../forms/items';
import { boundValue, type FieldValue } from '../../forms/model';
import { afterPress, onlyAfterPress } from '../press';
import { isYes, Item, type DrawnConfig } from './item';
import { rules } from './rules';

export type Control = HTMLInputElement | HTMLSelectElement | HTMLTextAreaElement;

/** Rules of a form read an item's own settings from its field; none of them may replace what the field does. */
function copySettings(field: object, config: DrawnConfig): void {
  for (const [name, value] of Object.entries(config)) if (!(name in field)) Object.assign(field, { [name]: value });
}

/** What the user fills: a label, a control, and below it what is wrong with its value. */
export abstract class Field extends Item implements FormField {
  override isFormField = true;
  canValidate = true;
  isValid = true;
  /** As messages name the field. */
  readonly label: string;
  protected control!: Control;
  private validationHolder?: HTMLElement;
  /** What is wrong, in words. */
  private problem = '';
  /** The form's rules refused what stands here, so the model doesn't hold it. */
  private isRefused = false;
  /** The user is typing, and the form doesn't know it yet. */
  protected isTyping = false;
  /** The value that came while the user was typing. */
  private late?: string;

  constructor(config: DrawnConfig) {
    super(config);
    this.label = getPlainLabel(config);
    copySettings(this, config);
    this.element.classList.add('field', 'jqm-form-field-c');
    this.element.classList.toggle('needed', this.isNeeded);
    this.element.classList.toggle('may-be-needed', isYes(config.conditionalInd) && !this.isReading);
    this.element.classList.toggle('reading', this.isReading);
  }

  abstract getValue(): FieldValue;
  abstract setValue(modelValue: FieldValue): void;

  /** The form is only looked at. */
  get isReading(): boolean {
    return this.config.mode === DEFAULT_FORM_MODE;
  }

  get isReadOnly(): boolean {
    return isYes(this.config.readOnlyInd) || this.config.readOnly === true;
  }

  get isNeeded(): boolean {
    return this.config.requiredInd === 'Y' && !this.isReading;
  }

  get allowBlank(): boolean {
    return this.config.requiredInd !== 'Y';
  }

  set allowBlank(allowed: boolean) {
    this.config.requiredInd = allowed ? 'N' : 'Y';
    this.element.classList.toggle('needed', this.isNeeded);
    this.control?.setAttribute('aria-required', String(!allowed));
  }

  /** The main input element. */
  getFormField(): Control {
    return this.control;
  }

  /** What stands here is no value that the form could hold: it can't be read, or was typed where one is to be chosen. */
  get isMisread(): boolean {
    return false;
  }

  getDisplayNameKey(): string {
    return getDisplayNameKey(this.config);
  }

  setFieldLabel(label: string): void {
    // Messages name the field as it is called now.
    this.config.plainLbl = label;
    const shown = this.element.querySelector('.field-label');
    if (shown) shown.textContent = label.replaceAll('*', '').trim();
  }

  validate(): boolean {
    if (this.isRefused && !this.isReading && !this.isDisabled) return false;
    const problem = this.isReading || this.isDisabled ? undefined : this.findProblem();
    if (problem === undefined) this.clearInvalid();
    else this.markInvalid(problem);
    return problem === undefined;
  }

  validateVType(): void {
    this.validate();
  }

  /** The user's change. What is wrong with it is said at once; a rule of the form that refuses it may have said so itself. */
  syncModelData(): void {
    this.endTyping();
    const problem = this.findProblem();
    const value = this.getValue();
    const isTaken = syncModelData(this.config, value, rules.sync[this.xtype]);
    if (isTaken && problem) this.markInvalid(problem);
    this.isRefused = !isTaken && this.getValue() === value;
    if (this.isRefused && this.isValid) this.markInvalid(frameworkText('ERR_INVALID_FIELD'));
  }

  markInvalid(message?: string): void {
    if (!this.canValidate) return;
    this.problem = keepOrder(getInvalidMessage(this.config, this.getValue(), message));
    this.isValid = false;
    afterPress(() => this.drawProblem());
  }

  clearInvalid(): void {
    this.isRefused = false;
    if (this.isValid) return;
    this.isValid = true;
    this.problem = '';
    afterPress(() => this.drawProblem());
  }

  reset(): void {
    this.endTyping();
    this.control.value = '';
    this.clearInvalid();
  }

  focus(): void {
    this.element.scrollIntoView({ block: 'center' });
    this.control.focus({ preventScroll: true });
  }

  enable(): void {
    this.control.disabled = false;
  }

  disable(): void {
    this.control.disabled = true;
    this.takeLate();
  }

  override hideItem(): void {
    super.hideItem();
    this.takeLate();
  }

  /** In a field that can't be used any more, the value that came late replaces what was typed. */
  private takeLate(): void {
    if (this.late !== undefined) this.control.value = this.late;
    this.endTyping();
  }

  protected get isDisabled(): boolean {
    return this.control?.disabled ?? false;
  }

  /**
   * Writes a text into the field. If it comes while the user clicks into the field, it is marked, so that typing replaces it, as after the
   * Tab key. If it comes while they type, what they type stays: mixed with a late answer it would be another value.
   */
  protected fill(text: string): void {
    const control = this.control as HTMLInputElement;
    if (this.isTyping) this.late = text;
    if (this.isTyping || control.value === text) return;
    control.value = text;
    onlyAfterPress(() => document.activeElement === control && control.select());
  }

  /** What keeps the value from being accepted; nothing when it is fine. */
  protected findProblem(): string | undefined {
    return checkValue(this.config, this.getValue());
  }

  /** The control must be named by the item. What stands beside it, such as a button, comes after the label. */
  protected draw(control: TemplateResult, beside: TemplateResult | typeof nothing = nothing): void {
    const labelId = `label-${id()}`;
    render(
      html` <div class="control">
        <label><span class="field-label" id=${labelId}>${this.label}</span>${control}</label>
        ${beside}
      </div>`,
      this.element,
    );
    this.control = this.element.querySelector<Control>('label :is(input, select, textarea)')!;
    if (this.isReading) this.control.setAttribute('placeholder', '--');
    // The label also holds the control, whose own texts are not part of its name.
    this.control.setAttribute('aria-labelledby', labelId);
    if (this.isNeeded) this.control.setAttribute('aria-required', 'true');
    this.control.addEventListener('change', () => this.syncModelData());
    this.control.addEventListener('input', () => {
      this.isTyping = document.activeElement === this.control;
      this.clearInvalid();
    });
    // When the user types the old value again, the browser reports no change.
    this.control.addEventListener('blur', () => (this.late === undefined ? this.endTyping() : this.syncModelData()));
    if (isYes(this.config.copyPasteInd)) {
      for (const event of ['copy', 'paste', 'drop', 'dragstart'])
        this.control.addEventListener(event, (copying) => copying.preventDefault());
    }
    if (this.config.disabled) this.disable();
  }

  protected get modelValue(): FieldValue {
    return boundValue(this.config.model.getModelData(), this.config);
  }

  /** Shows what the form holds already. */
  protected showModelValue(): void {
    if (!isEmpty(this.modelValue)) this.setValue(this.modelValue);
  }

  private endTyping(): void {
    this.isTyping = false;
    this.late = undefined;
  }

  private drawProblem(): void {
    if (this.isValid && !this.validationHolder) return;
    this.validationHolder ??= this.makeHolder();
    if (this.validationHolder.textContent !== this.problem) {
      // A screen reader reads the problem when the user enters the field. It must say it at once when they are there, or just leave.
      const isHere = [this.control, document.body].includes(document.activeElement as HTMLElement);
      this.validationHolder.role = isHere ? 'alert' : null;
      this.validationHolder.textContent = this.problem;
    }
    this.element.classList.toggle('vyr-form-bg', !this.isValid);
    if (!this.control) return;
    this.control.ariaInvalid = this.isValid ? null : 'true';
    this.describeBy(this.isValid ? '' : this.validationHolder.id);
  }

  /** What belongs to the value, such as its currency, is always read with it. */
  protected describeBy(problemId = ''): void {
    const ids = [this.element.querySelector('.currency')?.id, problemId].filter(Boolean).join(' ');
    if (ids) this.control.setAttribute('aria-describedby', ids);
    else this.control.removeAttribute('aria-describedby');
  }

  private makeHolder(): HTMLElement {
    const holder = document.createElement('p');
    holder.className = 'mandatoryAction vq-error__mandatory';
    holder.id = `problem-${id()}`;
    this.element.append(holder);
    return holder;
  }
}

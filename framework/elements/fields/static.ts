import { html, render } from 'lit';
import { unsafeHTML } from 'lit/directives/unsafe-html.js';
import { frameworkText } from '../../core/bundles';
import { textMarkup } from '../../core/safe-html';
import { isEmpty } from '../../core/vyr';
import { formatBankText, formatNumberIn, keepTogether } from '../../forms/formats';
import { findChoice } from '../../forms/choices';
import { getDisplayNameKey } from '../../forms/items';
import { boundValue } from '../../forms/model';
import { numberLength } from '../account-numbers';
import { Field } from './field';
import { isYes, Item, type DrawnConfig } from './item';

const NOTHING = '--';

/** A label and a value that is only read. */
export abstract class ReadField extends Field {
  override canValidate = false;
  protected value: unknown;
  private readonly shown: HTMLElement;

  constructor(config: DrawnConfig) {
    super(config);
    this.element.classList.add('reading');
    // Amounts and references keep their own direction inside a text that runs the other way.
    render(html`<span class="field-label">${this.label}</span><bdi class="static-value" id="${this.itemId}_field"></bdi>`, this.element);
    this.shown = this.element.querySelector('bdi')!;
    this.shown.addEventListener('mouseenter', () => this.explainCut());
  }

  getValue(): unknown {
    return this.value;
  }

  setValue(value: unknown): void {
    this.value = value;
    this.show(this.saysNothing(value) ? NOTHING : this.format(value));
  }

  protected saysNothing(value: unknown): boolean {
    return isEmpty(value);
  }

  override validate(): boolean {
    return true;
  }

  override reset(): void {
    this.setValue('');
  }

  override focus(): void {
    this.element.scrollIntoView({ block: 'center' });
  }

  override enable(): void {}
  override disable(): void {}

  protected format(value: unknown): string {
    return String(value);
  }

  /** What doesn't fit is read under the mouse. */
  private explainCut(): void {
    const { shown } = this;
    const isCut = shown.scrollWidth > shown.clientWidth || shown.scrollHeight > shown.clientHeight + 1;
    shown.title = isCut ? (shown.textContent ?? '') : '';
  }

  protected show(text: string, direction = /\p{L}/u.test(text) ? 'auto' : 'ltr'): void {
    const length = numberLength(text);
    this.shown.dir = direction;
    this.shown.textContent = keepTogether(text);
    this.shown.classList.toggle('whole', Boolean(length));
    this.shown.style.setProperty('--length', String(length ?? ''));
  }
}

export class vyrStaticText extends ReadField {
  constructor(config: DrawnConfig) {
    super(config);
    this.element.classList.toggle('brief', ['vyr-displayfield', 'vyr-staticfield'].includes(this.xtype));
    this.setValue(this.modelValue);
  }

  /** The text "0" is a value that somebody entered. The number stands in fields that were never filled in. */
  protected override saysNothing(value: unknown): boolean {
    return super.saysNothing(value) || value === 0 || value === false;
  }

  /** Where the value is the key of a list entry, people read the entry. */
  protected override format(value: unknown): string {
    const text = findChoice(this.config.addData ?? [], value)?.rawValue ?? super.format(value);
    const { numberFields, bankTexts } = this.config.fm;
    if (bankTexts.includes(this.itemId)) return formatBankText(text);
    return numberFields.includes(this.itemId) ? formatNumberIn(text) : text;
  }
}

/** Says what the star beside a label means. */
export class vyrMandatoryText extends Item {
  constructor(config: DrawnConfig) {
    super(config);
    const isConditional = config.xtype === 'vyr-conditionalMandatoryText';
    const meaning = frameworkText(isConditional ? 'LBL_COND_MANDATORY_NOTE_SUFFIX' : 'LBL_MANDATORY_NOTE_SUFFIX');
    this.addClass(`mandatory-note ${isConditional ? 'conditional' : ''}`);
    render(html`${frameworkText('LBL_MANDATORY_NOTE_PREFIX')}: (<b>${isConditional ? '**' : '*'}</b>) ${meaning}`, this.element);
  }
}

export class vyrLine extends Item {
  constructor(config: DrawnConfig) {
    super(config, document.createElement('hr'));
  }
}

/** A line of text between the fields: the form's own, until a rule of the form sets another. */
export class vyrLabel extends Item {
  constructor(config: DrawnConfig) {
    super(config);
    if (isYes(config.requiredInd)) this.addClass('needed');
    if (isYes(config.conditionalInd)) this.addClass('may-be-needed');
    this.setValue(boundValue(config.model.getModelData(), config));
  }

  setValue(value: unknown): void {
    this.setFieldLabel(isEmpty(value) ? getDisplayNameKey(this.config) : String(value));
  }

  /** A blank label only keeps a place free. */
  setFieldLabel(label: string): void {
    render(unsafeHTML(textMarkup(keepTogether(label.trim()))), this.element);
    this.element.classList.toggle('form-note', Boolean(label.trim()));
  }
}

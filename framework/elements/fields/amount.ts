import { html } from 'lit';
import {
  checkAmountInsideMaxLength,
  describeLength,
  getLinkedCurrency,
  showStaticAmount,
  type AmountConfig,
} from '../../forms/amount-rules';
import { frameworkText } from '../../core/bundles';
import { id } from '../../core/vyr';
import { fillPlaceholders } from '../../forms/fill-placeholders';
import { formatAmount, formatNumberIn, getDecimalPlaces, readsAsZero, readAmount, ungrouped } from '../../forms/formats';
import { Field } from './field';
import type { DrawnConfig } from './item';
import { rules } from './rules';
import { ReadField } from './static';

type AmountItem = DrawnConfig & AmountConfig;

/** What stands between groups of digits in the user's amount format. */
const groupSeparator = (): string => formatAmount('1000', 0).charAt(1);

/** Calls back when the currency that an amount is in changes; a closed form lets go of it by itself. */
function followCurrency({ model, linkedCurrComp }: AmountItem, follow: () => void): void {
  if (!linkedCurrComp) return;
  const changed = (_event: string, name: string) => name === linkedCurrComp && follow();
  model.registerListener('vyrchange', changed);
  model.registerListener('vyrappchange', changed);
  // A transaction that is loaded brings all its values at once.
  model.registerListener('vyrmodeldatachange', follow);
}

/**
 * An amount as the user types it; the form holds it as a plain decimal text. What can't be read stays as it was typed, and is
 * marked: no character is refused or dropped, for what remained would be another amount.
 */
export class vyrAmountField extends Field {
  declare readonly config: AmountItem;
  /** Decimal places of the amount's currency. */
  signdigits?: string;
  linkedCCyEnabled = false;
  /** What can be typed here, for messages. */
  protected readonly example: string = '1234';

  constructor(config: DrawnConfig) {
    super(config);
    this.draw(
      html`<input
        type="text"
        name=${this.itemId}
        id="${this.itemId}_field"
        dir="ltr"
        inputmode=${this.keyboard}
        autocomplete="off"
        allowNegative=${String(this.config.allowNegative ?? false)}
        ?readonly=${this.isReadOnly}
      />`,
      html`<span class="currency" id=${id()} aria-hidden="true"></span>`,
    );
    this.describeBy();
    this.element.classList.toggle('currency-first', this.config.appendCurrencyMode === 'PREFIX');
    // A moment later: only then has the browser marked the text of the field that was entered.
    this.control.addEventListener('focus', () => queueMicrotask(() => this.showPlain()));
    this.control.addEventListener('click', () => readsAsZero(this.control.value) && (this.control as HTMLInputElement).select());
    this.control.addEventListener('blur', () => this.format());
    this.updateSignDigits();
    this.showModelValue();
    followCurrency(this.config, () => this.takeCurrency());
  }

  /** An amount that can't be read for sure counts as none, so that the form's rules don't calculate with it. */
  getValue(): string {
    return this.read(this.control.value) ?? '';
  }

  override get isMisread(): boolean {
    return this.control.value.trim() !== '' && !this.getValue();
  }

  /** The form's rules take an amount that can't be read for a missing one. The message says how to write it instead. */
  override markInvalid(message?: string): void {
    super.markInvalid(this.isMisread ? this.findProblem() : message);
  }

  /** The form's rules may empty a field whose amount can't be read. The typed text comes back, so that the user can correct it. */
  override syncModelData(): void {
    const typed = this.control.value;
    super.syncModelData();
    if (this.control.value || !typed.trim() || this.read(typed)) return;
    this.control.value = typed;
    this.validate();
  }

  setValue(amount: unknown): void {
    this.fill(this.write(ungrouped(String(amount ?? '').trim())));
    this.clearInvalid();
  }

  setDecimalPrecision(places: number): void {
    this.config.decimallength = places;
    this.updateSignDigits();
  }

  getLinkedCurrency(): string | undefined {
    const currency = getLinkedCurrency(this.config, this.config.model);
    this.linkedCCyEnabled ||= !!currency;
    return currency;
  }

  updateSignDigits(): void {
    const currency = this.getLinkedCurrency();
    // Without these settings the form shows the currency elsewhere, and it may not be the bank's own.
    this.element.querySelector('.currency')!.textContent =
      ((this.config.linkedCurrComp || this.config.appendCurrencyMode) && currency) || '';
    this.signdigits = getDecimalPlaces(currency ?? '');
  }

  checkAmountInsideMaxLength(amount: string): boolean | 'invalid' {
    const inside = checkAmountInsideMaxLength(amount, this.lengths, rules.fillsAmount);
    if (inside === 'invalid') this.markInvalid(frameworkText('ERR_INVALID_FIELD'));
    return inside;
  }

  protected override findProblem(): string | undefined {
    const amount = this.getValue();
    if (this.isMisread) return fillPlaceholders(frameworkText('ERR_INVALID_AMOUNT'), this.write(this.example));
    return super.findProblem() ?? describeLength(amount, this.lengths, this.label, rules.fillsAmount);
  }

  protected read(typed: string): string | undefined {
    // What the program shows may lie below zero wherever the user can't change it.
    return readAmount(typed, this.allowsNegative || this.isReadOnly);
  }

  private get allowsNegative(): boolean {
    return String(this.config.allowNegative) === 'true';
  }

  /** A phone's number pad has no minus sign, and only the decimal separator of the phone's own language. */
  private get keyboard(): 'decimal' | 'text' {
    return !this.allowsNegative && readAmount((1.5).toLocaleString()) ? 'decimal' : 'text';
  }

  /** A currency may have fewer decimal places than the field allows. */
  protected get lengths(): AmountConfig {
    const places = getDecimalPlaces(getLinkedCurrency(this.config, this.config.model) ?? '');
    const { linkedCurrComp, decimallength } = this.config;
    // At a desk, the item's own limit is for amounts whose currency no other item holds: two places would keep people from paying in dinars.
    const own = rules.fillsAmount && linkedCurrComp && places ? '' : decimallength;
    const allowed = [places, own].filter((length) => length !== undefined && length !== '').map(Number);
    return allowed.length ? { ...this.config, decimallength: Math.min(...allowed) } : this.config;
  }

  /** Written out in the user's format, unless that would hide a digit or the text is no amount. */
  private write(amount: string): string {
    try {
      const [, fraction = ''] = amount.split('.');
      const places = Math.max(Number(this.signdigits ?? 2), fraction.replace(/0+$/, '').length);
      return amount && formatAmount(amount, places);
    } catch {
      return amount;
    }
  }

  /** Separators between the digits would be in the way of typing. */
  private showPlain(): void {
    const control = this.control as HTMLInputElement;
    if (!this.getValue() || this.isReadOnly) return;
    // An amount that is marked as a whole is about to be typed over.
    const isMarked = (control.selectionStart === 0 && control.selectionEnd === control.value.length) || readsAsZero(control.value);
    control.value = control.value.replaceAll(groupSeparator(), '');
    if (isMarked) control.select();
  }

  private format(): void {
    const amount = this.getValue();
    if (amount) this.control.value = this.write(amount);
  }

  private takeCurrency(): void {
    this.updateSignDigits();
    if (this.isTyping) return;
    this.format();
    if (this.getValue()) this.validate();
  }
}

/** A number of something else than money, with as many places as were typed. */
export class vyrNumberField extends vyrAmountField {
  protected override readonly example = '1.5';

  protected override get lengths(): AmountConfig {
    return this.config;
  }

  override updateSignDigits(): void {
    this.signdigits = '0';
  }
}

/** A number in percent. It may be finer than any money. */
export class vyrRateField extends vyrAmountField {
  protected override readonly example = '1.5';

  protected override get lengths(): AmountConfig {
    return this.config;
  }

  protected override read(typed: string): string | undefined {
    return super.read(typed.replace(/\s*[%٪]\s*$/, ''));
  }

  override updateSignDigits(): void {
    super.updateSignDigits();
    this.element.querySelector<HTMLElement>('.currency')!.textContent = '%';
  }
}

/** A rate that is only read, with all its digits. */
export class StaticRateField extends ReadField {
  constructor(config: DrawnConfig) {
    super(config);
    this.setValue(this.modelValue);
  }

  protected override format(rate: unknown): string {
    return `${formatNumberIn(String(rate))} %`;
  }
}

/** An amount that is only read, with its currency where the form wants it. */
export class StaticAmountField extends ReadField {
  constructor(config: DrawnConfig) {
    super(config);
    this.setValue(this.modelValue);
    followCurrency(config, () => this.setValue(this.value));
  }

  protected override format(amount: unknown): string {
    const { fm, model } = this.config;
    return showStaticAmount(amount, this.config as AmountItem, model, fm.numberFields.includes(this.itemId));
  }

  protected override show(text: string): void {
    super.show(text, 'ltr');
  }
}

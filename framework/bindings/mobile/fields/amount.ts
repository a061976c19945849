import { html } from 'lit';
import {
  checkAmountInsideMaxLength, getLinkedCurrency, isAmountCharacter, showStaticAmount, tidyMinusSigns, updateSignDigits,
  type AmountConfig,
} from '../../../forms/amount-rules';
import { frameworkText } from '../../../core/bundles';
import { formatAmount, getDecimalPlaces, readAmount } from '../../../forms/formats';
import { toLatinDigits } from './digits';
import { Field } from './field';
import type { DrawnConfig } from './item';
import { ReadField } from './static';

type AmountItem = DrawnConfig & AmountConfig;

/** In the user's amount format. */
const groupSeparator = (): string => formatAmount('1000', 0).charAt(1);
const decimalSeparator = (): string => formatAmount('0', 1).charAt(1);

/** Calls back when the currency that an amount is in changes; a closed form lets go of it by itself. */
function followCurrency({ model, linkedCurrComp }: AmountItem, follow: () => void): void {
  if (!linkedCurrComp) return;
  const changed = (_event: string, name: string) => name === linkedCurrComp && follow();
  model.registerListener('vyrchange', changed);
  model.registerListener('vyrappchange', changed);
}

/** An amount as the user types it; the form holds it as a plain decimal text. */
export class vyrAmountField extends Field {
  declare readonly config: AmountItem;
  /** Decimal places of the amount's currency. */
  signdigits?: string;
  linkedCCyEnabled = false;
  maxLengthText = '';

  constructor(config: DrawnConfig) {
    super(config);
    this.draw(
      html`<input type="text" name=${this.itemId} id="${this.itemId}_field" dir="ltr" inputmode="decimal" autocomplete="off"
        allowNegative=${String(this.config.allowNegative ?? false)} ?readonly=${this.isReadOnly}>`,
      html`<span class="currency" aria-hidden="true"></span>`,
    );
    this.control.addEventListener('input', () => this.refuseCharacters());
    this.control.addEventListener('focus', () => this.showPlain());
    this.control.addEventListener('blur', () => this.format());
    this.updateSignDigits();
    this.showModelValue();
    followCurrency(this.config, () => this.takeCurrency());
  }

  /** An amount that can't be read for sure is none: the form's rules must not count with it. */
  getValue(): string {
    return readAmount(this.control.value) ?? '';
  }

  setValue(amount: unknown): void {
    this.control.value = this.write(String(amount ?? '').trim().replaceAll(',', ''));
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
    this.element.querySelector('.currency')!.textContent = currency ?? '';
    const digits = updateSignDigits(this.lengths, this.config.model, this.label);
    this.signdigits = digits?.signdigits;
    this.maxLengthText = digits?.maxLengthText ?? '';
  }

  checkAmountInsideMaxLength(amount: string): boolean | 'invalid' {
    const inside = checkAmountInsideMaxLength(amount, this.lengths);
    if (inside === 'invalid') this.markInvalid(frameworkText('ERR_INVALID_FIELD'));
    return inside;
  }

  protected override findProblem(): string | undefined {
    const typed = this.control.value.trim();
    const amount = this.getValue();
    if (typed && !amount) return frameworkText('ERR_INVALID_FIELD');
    // Zeros behind the point take nothing away: 100.00 yen are 100 yen.
    const exact = amount.includes('.') ? amount.replace(/\.?0*$/, '') : amount;
    return super.findProblem() ?? (checkAmountInsideMaxLength(exact, this.lengths) === true ? undefined : this.maxLengthText);
  }

  /** A currency may have fewer decimal places than the field allows. */
  private get lengths(): AmountConfig {
    const places = getDecimalPlaces(getLinkedCurrency(this.config, this.config.model) ?? '');
    const allowed = [places, this.config.decimallength].filter((length) => length !== undefined && length !== '').map(Number);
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

  private refuseCharacters(): void {
    const { value } = this.control;
    const latin = toLatinDigits(value).replaceAll('٫', decimalSeparator());
    const allowed = [...latin].filter((character) => isAmountCharacter(character, this.config)).join('');
    if (allowed !== value) this.control.value = allowed;
  }

  /** Separators between the digits would be in the way of typing. */
  private showPlain(): void {
    if (this.getValue() && !this.isReadOnly) this.control.value = this.control.value.replaceAll(groupSeparator(), '');
  }

  private format(): void {
    this.control.value = tidyMinusSigns(this.control.value);
    const amount = this.getValue();
    if (amount) this.control.value = this.write(amount);
  }

  private takeCurrency(): void {
    this.updateSignDigits();
    this.format();
    if (this.getValue()) this.validate();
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
    return showStaticAmount(amount, this.config as AmountItem, this.config.model);
  }

  protected override show(text: string): void {
    super.show(text, 'ltr');
  }
}

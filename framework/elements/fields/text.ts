import { html, nothing, type TemplateResult } from 'lit';
import { digitsAsStored, latinDigits } from '../../../platform/numbers';
import { frameworkText } from '../../core/bundles';
import { REAUTH_RESPONSE } from '../../forms/container-constants';
import { isType, maskText } from '../../forms/field-sync';
import { Field } from './field';
import type { DrawnConfig } from './item';

const isNumeric = (config: DrawnConfig): boolean => isType(config, 'NUMERIC');
const ONE_TIME = 'one-time-code';
/** One-time passwords: the bank sends them in Latin digits, and counts wrong ones. */
const isOneTime = ({ itemId, autocomplete }: DrawnConfig): boolean => itemId === REAUTH_RESPONSE || autocomplete === ONE_TIME;
/** The bank has no input type for them, only these names. */
const telephones = /((mobile|phone|fax)(_?no|_?number)?(_code)?|^(pne|fx)_no|_ph_no|^(off|res)ph)$/i;
function keyboard(config: DrawnConfig): string {
  if (isNumeric(config)) return 'numeric';
  if (telephones.test(config.itemId)) return 'tel';
  return isType(config, 'EMAIL') ? 'email' : 'text';
}

/** For comparing texts: without blanks and marks of direction, which a copied text often has around it, and in capitals. */
const seen = (text: string): string => text.replace(/[\s\p{Cf}]/gu, '').toUpperCase();

abstract class TypedField extends Field {
  /** Something was pasted that can't all be typed here. */
  private holdsPasted = false;

  getValue(): string {
    return this.control.value;
  }

  setValue(value: unknown): void {
    this.fill(String(value ?? ''));
    this.clearInvalid();
  }

  protected override draw(control: TemplateResult, beside?: TemplateResult): void {
    super.draw(control, beside);
    this.control.addEventListener('input', (event) =>
      this.refuseCharacters(/^insertFrom(Paste|Drop)/.test((event as InputEvent).inputType)),
    );
    this.showModelValue();
  }

  private refuseCharacters(isPasted: boolean): void {
    const { config } = this;
    const control = this.control as HTMLInputElement;
    const { value, selectionStart } = control;
    // Where only some characters will do, digits of another script are digits, too: dropping them would make another number.
    const isLatin = isNumeric(config) || isOneTime(config) || maskText(config, value) !== value;
    const meant = isLatin ? latinDigits(value) : value;
    const typeable = maskText(config, meant);
    // The user who pastes an invoice's number doesn't see characters go, and it would be another number. It stays, and the field says what
    // is wrong.
    this.holdsPasted = (this.holdsPasted || isPasted) && seen(typeable) !== seen(meant);
    const allowed = this.holdsPasted ? meant : typeable;
    if (allowed === value) return;
    control.value = allowed;
    // A user who types in the middle of a text goes on there.
    const place = Math.max(0, (selectionStart ?? value.length) - (value.length - allowed.length));
    control.setSelectionRange(place, place);
  }
}

export class vyrTextField extends TypedField {
  constructor(config: DrawnConfig) {
    super(config);
    this.draw(
      html` <input
        type="text"
        name=${this.itemId}
        id="${this.itemId}_field"
        class="vyr-textbox"
        vyr-type="formField_${config.itemType}"
        inputmode=${keyboard(config)}
        dir=${keyboard(config) === 'tel' ? 'ltr' : 'auto'}
        autocapitalize=${isType(config, 'EMAIL') ? 'none' : isType(config, 'ALPHANUMERICTOUPPER') ? 'characters' : nothing}
        autocomplete="off"
        ?readonly=${this.isReadOnly}
      />`,
    );
  }

  /**
   * Account and telephone numbers may be typed in any digits, but the bank reads Latin ones. What is written in Arabic stays so. A number
   * is often typed as a card or a letter shows it, in groups.
   */
  override syncModelData(): void {
    const { control, config } = this;
    const plain = digitsAsStored(isNumeric(config) ? control.value.replace(/\s/g, '') : control.value);
    if (plain !== control.value) control.value = plain;
    super.syncModelData();
  }
}

export class vyrPassword extends TypedField {
  constructor(config: DrawnConfig) {
    super(config);
    this.draw(
      html` <input
        type="password"
        name=${this.itemId}
        id="${this.itemId}_field"
        class="vyr-textbox"
        inputmode=${keyboard(config)}
        autocomplete=${isOneTime(config) ? ONE_TIME : String(config.autocomplete ?? 'off')}
        ?readonly=${this.isReadOnly}
      />`,
    );
  }
}

export class vyrTextArea extends TypedField {
  constructor(config: DrawnConfig) {
    super(config);
    this.draw(html`<textarea name=${this.itemId} id="${this.itemId}_field" rows="2" ?readonly=${this.isReadOnly}></textarea>`);
  }

  /** Marks a text with too many lines or characters. */
  validator(value: string): void {
    if (value) this.validate();
  }

  protected override findProblem(): string | undefined {
    const lineBreaks = this.getValue().split('\n').length - 1;
    const tooMany = Number(this.config.maxNumLines);
    if (lineBreaks && tooMany && lineBreaks >= tooMany) return frameworkText('ERR_INVALID_NUMBER_OF_LINES');
    return super.findProblem();
  }
}

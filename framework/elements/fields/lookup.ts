import type { Row } from '../../binding';
import { frameworkText } from '../../core/bundles';
import { tellGap } from '../../core/logger';
import { keepOrderInArabic } from '../../core/reading-order';
import { maskCard, readCard } from '../../forms/card-numbers';
import { Lookup, type LookupReply, type TypedFilter } from '../../forms/lookup';
import { stands } from '../../forms/standing';
import { getAppMetadata, type AppMetadata } from '../../views/model';
import { withoutMarks } from '../../../platform/numbers';
import { fitText } from '../account-numbers';
import { isYes, rowOf, type DrawnConfig } from './item';
import { PickedField } from './suggest';
import { Suggestions } from './suggestions';

/** Milliseconds without a further letter before the bank is asked. */
const TYPING_PAUSE = 300;

/** A text box whose candidates the bank looks up. Picking one gives the form's rules its whole record. */
export abstract class LookupField extends PickedField {
  protected readonly lookup: Lookup;
  /** The text that a record was picked for. */
  protected picked = '';
  /** What the box shows for the picked record. */
  private shown = '';

  constructor(config: DrawnConfig, filterBy?: TypedFilter, limit?: number) {
    super(config);
    this.lookup = new Lookup(config, filterBy, limit);
  }

  getValue(): string {
    const { value } = this.control;
    // The bank would find nothing for the marks that the picked text was shown with.
    return this.picked && value === this.shown ? this.picked : (this.newCard ?? withoutMarks(value));
  }

  setValue(value: unknown): void {
    this.picked = String(value ?? '');
    this.shown = keepOrderInArabic(this.shownText(this.picked));
    this.fill(this.shown);
    fitText(this.control);
    this.clearInvalid();
  }

  /** A typed name doesn't say which record is meant: the form needs the account's number or the bank's code. */
  override get isMisread(): boolean {
    return this.isTyped && this.getValue().trim() !== '' && this.getValue() !== this.picked && !this.newCard;
  }

  override reset(): void {
    super.reset();
    this.picked = '';
  }

  /** When the text changes, the form's rules must drop what they took from the picked record. */
  override syncModelData(): void {
    if (this.picked && this.getValue() !== this.picked) {
      const typed = this.control.value;
      this.picked = '';
      this.config.fm.handlerEvent('vyrclearlookup', this.itemId, this.getValue(), ...rowOf(this.config));
      // The form's rules empty the box, too.
      this.control.value = typed;
    }
    super.syncModelData();
  }

  /** Asks the bank for candidates. They count only if the box is still there, with the text that they were asked for. */
  protected find(typed: string, show: () => void): void {
    const isStill = stands(() => [this.control.value, this.control.isConnected]);
    this.withCodes(() => this.lookup.search(typed, () => (isStill() ? show() : undefined)));
  }

  /** Where the bank doesn't say for which product the list is asked for, the list itself does. */
  private withCodes(search: () => void): void {
    const { config } = this;
    if (config.widgetProductCode || !config.widgetId) return search();
    const take = ({ md: { VIEW_MD: md = {} } }: AppMetadata): void => {
      config.widgetProductCode = md.PRODUCT_CODE;
      config.widgetSubProductCode = md.SUB_PRODUCT_CODE;
      config.widgetFunctionCode = md.FUNCTION_CODE;
      search();
    };
    getAppMetadata(String(config.widgetId), 1, take, undefined, search);
  }

  protected override findProblem(): string | undefined {
    return this.isMisread ? frameworkText('ERR_NOT_CHOSEN', 'Choose one from the list.') : super.findProblem();
  }

  private get newCard(): string | undefined {
    return this.config.fm.newCardFields.includes(this.itemId) ? readCard(this.control.value) : undefined;
  }

  protected get isTyped(): boolean {
    return isYes(this.config.editableInd) && !this.isReadOnly;
  }

  protected textOf(record: Row): string {
    return String(record[this.lookup.filterColId] ?? '');
  }

  protected shownText(text: string): string {
    return this.config.fm.cardFields.includes(this.itemId) ? maskCard(text) : text;
  }

  protected choose(record: Row): void {
    const { fm, index, formId } = this.config;
    this.config.model.isTouched = true;
    this.isTyping = false;
    if (this.lookup.filterColId) this.setValue(this.textOf(record));
    fm.handlerEvent('vyrafterselect', this.itemId, record, index, rowOf(this.config)[1] ?? formId);
    if (!this.getValue())
      tellGap(
        `Field ${this.itemId} stays empty: the chosen row of ${this.config.widgetId} lacks its dsKeyColumnId, or what the form takes.`,
      );
    this.picked = this.getValue();
    super.syncModelData();
  }
}

/** Shows the candidates in a list below the box, while the user types. */
export class vyrEditableLookup extends LookupField {
  private readonly suggestions: Suggestions<Row>;
  private timer?: ReturnType<typeof setTimeout>;

  constructor(config: DrawnConfig) {
    super(config);
    this.drawBox(this.isTyped);
    this.suggestions = new Suggestions(
      this.control,
      (record) => this.offeredText(record),
      (record) => this.choose(record),
    );
    const open = () => !this.suggestions.isOpen && this.search(false);
    this.control.addEventListener('click', open);
    this.control.addEventListener('keydown', ({ key }) => key === 'ArrowDown' && open());
    this.control.addEventListener('input', (event) => this.searchSoon(event as InputEvent));
    this.showModelValue();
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
    else if (this.lookup.refusal) this.markInvalid(this.lookup.refusal);
    this.suggestions.show(this.lookup.lookupdata);
  }

  /** The last digits of a registered card alone don't say whose it is. */
  private offeredText(record: Row): string {
    const text = this.textOf(record);
    const isCard = this.config.fm.cardFields.includes(this.itemId) && readCard(text);
    return this.shownText(isCard && record.ALIAS_NAME ? `${text}-${record.ALIAS_NAME}` : text);
  }

  /** A user who deletes letters looks for something else, so a match found then must not fill the box again. */
  private searchSoon({ inputType = '' }: InputEvent): void {
    clearTimeout(this.timer);
    this.timer = setTimeout(() => this.search(!inputType.startsWith('delete')), TYPING_PAUSE);
  }

  private search(mayTake: boolean): void {
    if (this.isReadOnly || this.isDisabled) return;
    this.find(mayTake ? this.getValue() : '', () => {
      // By the time of the answer the user may be elsewhere.
      if (document.activeElement === this.control) this.renderLookupList(mayTake);
    });
  }
}

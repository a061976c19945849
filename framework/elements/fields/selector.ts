/*
 * Keeps an ordered array of keys and draws two multi-select boxes from it, one with the entries
 * taken and one with the rest. Buttons, double clicks and drops work out a new array and hand it
 * to change, which stores it, redraws and then syncs the model. Values from outside come in
 * through setValue, which redraws without syncing. Both getValue and the boxes leave out keys that
 * the list lacks, while the stored array keeps them so that findProblem can report them. In
 * reading mode the same drawing step shows plain texts instead.
 */
import { html, render, type TemplateResult } from 'lit';
import { frameworkText } from '../../core/bundles';
import { isArray } from '../../core/vyr';
import { updateComboRawStore, type Choice } from '../../forms/choices';
import { icon } from '../icons';
import { dragEntries } from './drag-entries';
import { Field } from './field';
import type { DrawnConfig } from './item';

/**
 * Null, undefined and empty text give no keys, and "A,,B" gives A and B. The parts of a text are
 * not trimmed, and the members of an array are not filtered.
 */
const toKeys = (value: unknown): string[] =>
  isArray(value)
    ? value.map(String)
    : String(value ?? '')
        .split(',')
        .filter(Boolean);

/** Entries that the user takes from one list into another, and brings into an order there. The model holds the keys taken. */
export class vyrItemSelector extends Field {
  private choices: readonly Choice[];
  /**
   * Keys in the user's order. It may hold keys that the choices lack, for instance while the list
   * is still empty.
   */
  private taken: string[];

  constructor(config: DrawnConfig) {
    super(config);
    this.choices = config.addData ?? [];
    this.taken = toKeys(this.modelValue);
    this.drawLists();
    dragEntries(this.element, (keys, list, place) => this.drop(keys, list, place));
    if (this.isReadOnly || config.disabled) this.disable();
  }

  /**
   * Keeps the order of taken, not that of the list: B, X, A against a list of A and B gives B, A.
   */
  getValue(): string[] {
    return this.taken.filter((key) => this.choices.some(({ rawKey }) => rawKey === key));
  }

  setValue(value: unknown): void {
    this.taken = toKeys(value);
    this.clearInvalid();
    this.drawLists();
  }

  /** Lists of different lengths are no entries. */
  updateComboRawStore(keys: readonly string[], values: readonly string[]): void {
    if (keys.length !== values.length) return;
    this.choices = updateComboRawStore(keys, values);
    // Reads the model again instead of filtering what is shown, so keys that the former list
    // lacked appear once the new list has them.
    this.setValue(this.modelValue);
  }

  override reset(): void {
    this.setValue([]);
  }

  /**
   * The inert flag covers the whole element, so the boxes and the buttons are locked and released
   * together.
   */
  override enable(): void {
    this.element.inert = false;
  }

  override disable(): void {
    this.element.inert = true;
  }

  /** Keys that the list doesn't know would be sent without anybody seeing them. */
  protected override findProblem(): string | undefined {
    // An empty list can't tell which keys are wrong, so it passes. With entries A and B, taken
    // keys A and X give one known key against two stored, which is a problem.
    const isWhole = !this.choices.length || this.getValue().length === this.taken.length;
    return isWhole ? super.findProblem() : frameworkText('ERR_VALID_DATA', 'Please select valid data');
  }

  private drawLists(): void {
    if (this.isReading) return this.drawTexts();
    // The lookup can't fail here, because getValue has already dropped the keys without an entry.
    const taken = this.getValue().map((key) => this.choices.find(({ rawKey }) => rawKey === key)!);
    // Compares the entry objects themselves, which works because taken was looked up in the same
    // choices array.
    const free = this.choices.filter((choice) => !taken.includes(choice));
    const { leftTitle, rightTitle } = this.config as Record<string, string | undefined>;
    render(
      html` <span class="field-label">${this.label}</span>
        <div class="selector">
          ${this.list('free', leftTitle ?? this.label, free, () => this.take())}
          <div class="moves">
            <button type="button" title=${frameworkText('LBL_ADD')} @click=${() => this.take()}>${icon('next')}</button>
            <button type="button" title=${frameworkText('LBL_REMOVE')} @click=${() => this.giveBack()}>${icon('back')}</button>
            <button type="button" title=${frameworkText('LBL_TOP', 'To the top')} @click=${() => this.move(-Infinity)}>
              ${icon('top')}
            </button>
            <button type="button" title=${frameworkText('LBL_UP')} @click=${() => this.move(-1)}>${icon('up')}</button>
            <button type="button" title=${frameworkText('LBL_DOWN')} @click=${() => this.move(1)}>${icon('down')}</button>
            <button type="button" title=${frameworkText('LBL_BOTTOM', 'To the bottom')} @click=${() => this.move(Infinity)}>
              ${icon('bottom')}
            </button>
          </div>
          ${this.list('taken', rightTitle ?? '', taken, () => this.giveBack())}
        </div>`,
      this.element,
    );
    // Each drawing looks the box up again. The first one in the document is the box of free
    // entries, so that one serves as the field's control.
    this.control = this.element.querySelector('select')!;
    // The elements of the old entries now show others, and would keep their marks.
    for (const list of this.element.querySelectorAll('select')) list.selectedIndex = -1;
  }

  /** The texts of the chosen entries, in their order. Where the list lacks one, its key still tells more than nothing. */
  private drawTexts(): void {
    const texts = this.taken.map((key) => this.choices.find(({ rawKey }) => rawKey === key)?.rawValue ?? key);
    render(
      html` <span class="field-label">${this.label}</span>
        <span class="static-value">${texts.join('\n') || '--'}</span>`,
      this.element,
    );
  }

  /**
   * A maxNumLines that is missing, zero or no number falls back to six visible rows.
   */
  private list(name: string, title: string, entries: readonly Choice[], toOther: () => void): TemplateResult {
    return html` <label
      >${title} ${this.config.showCountInd === 'N' ? '' : html`<small>${entries.length}</small>`}
      <select multiple name=${name} size=${Number(this.config.maxNumLines) || 6} @dblclick=${toOther}>
        ${entries.map(({ rawKey, rawValue }) => html`<option value=${rawKey}>${rawValue}</option>`)}
      </select>
    </label>`;
  }

  /**
   * The marks come in the order of the box, not in the order in which the user clicked them.
   */
  private marked(name: string): string[] {
    return [...this.element.querySelector<HTMLSelectElement>(`[name=${name}]`)!.selectedOptions].map(({ value }) => value);
  }

  /**
   * New keys go to the end. Building on getValue also drops stored keys that the list lacks, as
   * the other changes by the user do.
   */
  private take(): void {
    this.change([...this.getValue(), ...this.marked('free')]);
  }

  private giveBack(): void {
    const marked = this.marked('taken');
    this.change(this.getValue().filter((key) => !marked.includes(key)));
  }

  /** The marked entries go up or down together by so many places, and stay marked. */
  private move(step: number): void {
    // The marks must be read before change redraws the boxes, since drawing clears them.
    const marked = this.marked('taken');
    const before = this.getValue();
    const others = before.filter((key) => !marked.includes(key));
    // The place counts among the unmarked entries. With A, B, C, D and B and D marked, one step
    // down gives 1 + 1 = 2 among A and C, hence A, C, B, D: scattered marks are gathered into one
    // block. The limits turn minus infinity into 0 and infinity into the end.
    const place = Math.max(0, Math.min(before.indexOf(marked[0]) + step, others.length));
    const after = others.toSpliced(place, 0, ...marked);
    // Without marks, or with the block already at its end, the model is not synced for nothing.
    if (!marked.length || after.join() === before.join()) return;
    this.change(after);
    // Drawing has cleared the marks. Setting them again lets the user press the same button
    // repeatedly.
    for (const option of this.element.querySelector<HTMLSelectElement>('[name=taken]')!.options)
      option.selected = marked.includes(option.value);
  }

  /** Entries that are dropped in the list of chosen ones stand where they were let go. */
  private drop(keys: string[], list: string, place: number): void {
    const taken = this.getValue();
    const rest = (part: string[]) => part.filter((key) => !keys.includes(key));
    // The place refers to the list before the dragged keys leave it, so the list is cut there
    // first and cleared of them afterwards. Dropping A at place 2 of A, B, C cuts it into A, B and
    // C and gives B, A, C. Removing A first would shift the place by one.
    const next = list === 'free' ? rest(taken) : [...rest(taken.slice(0, place)), ...keys, ...rest(taken.slice(place))];
    if (next.join() !== taken.join()) this.change(next);
  }

  /**
   * The keys must be stored before drawing, because drawLists reads them through getValue.
   */
  private change(keys: string[]): void {
    this.taken = keys;
    this.drawLists();
    this.syncModelData();
  }
}

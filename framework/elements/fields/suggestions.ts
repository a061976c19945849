/*
 * Draws a list of entries under an input and reports the one picked by mouse or keyboard. The
 * owner calls show with the entries for the current text; an empty array closes the list, and hide
 * is just that. The input keeps the focus throughout, so the highlighted entry is a position in
 * this class that draw passes on through ARIA attributes.
 */
import { html, render } from 'lit';
import { id } from '../../core/vyr';
import { keepTogether } from '../../forms/formats';
import { rules } from './rules';

/** The list under a text box that offers what the typed text may mean. Arrow keys, Enter and Escape work as in a menu. */
export class Suggestions<Entry> {
  private readonly list = document.createElement('ul');
  private entries: readonly Entry[] = [];
  /**
   * Position of the highlighted entry; -1 means none.
   */
  private active = -1;
  /**
   * Whatever rules.listOpened returned for the current opening, called once the list closes.
   */
  private closed?: () => void;

  constructor(
    private readonly input: HTMLInputElement,
    private readonly textOf: (entry: Entry) => string,
    private readonly pick: (entry: Entry) => void,
  ) {
    this.list.className = 'suggestions';
    this.list.id = `suggestions-${id()}`;
    this.list.role = 'listbox';
    this.list.hidden = true;
    input.role = 'combobox';
    input.ariaAutoComplete = 'list';
    input.setAttribute('aria-controls', this.list.id);
    input.ariaExpanded = 'false';
    input.addEventListener('keydown', (event) => this.followKey(event));
    input.addEventListener('blur', () => this.hide());
    // The text box keeps the focus, and the keyboard stays.
    this.list.addEventListener('mousedown', (event) => event.preventDefault());
    // The input must already stand inside a .control element, or this throws.
    input.closest('.control')!.append(this.list);
  }

  get isOpen(): boolean {
    return !this.list.hidden;
  }

  show(entries: readonly Entry[]): void {
    this.entries = entries;
    this.active = -1;
    const wasOpen = this.isOpen;
    this.draw();
    // New entries for a list that stays open, as on each typed letter, must not announce the
    // opening again.
    if (this.isOpen === wasOpen) return;
    if (this.isOpen) this.closed = rules.listOpened?.(() => this.hide());
    else this.closed?.();
  }

  hide(): void {
    this.show([]);
  }

  /**
   * Closes before reporting, so the owner's callback runs with the list already gone.
   */
  take(entry: Entry): void {
    this.hide();
    this.pick(entry);
  }

  private draw(): void {
    const optionId = (position: number) => `${this.list.id}-${position}`;
    // Open or closed follows from the entries alone. This must precede the next line, which reads
    // it back through isOpen.
    this.list.hidden = !this.entries.length;
    this.input.ariaExpanded = String(this.isOpen);
    this.input.setAttribute('aria-activedescendant', this.active < 0 ? '' : optionId(this.active));
    render(
      this.entries.map(
        (entry, position) =>
          html` <li role="option" id=${optionId(position)} aria-selected=${position === this.active} @click=${() => this.take(entry)}>
            ${keepTogether(this.textOf(entry))}
          </li>`,
      ),
      this.list,
    );
    this.list.children[this.active]?.scrollIntoView({ block: 'nearest' });
  }

  private followKey(event: KeyboardEvent): void {
    // With the list closed, Enter, Escape and the arrows keep their usual meaning for the page.
    if (!this.isOpen) return;
    const steps: Record<string, () => void> = {
      // Wraps round: of three entries, position 2 leads to 0, and -1 leads to 0 as well.
      ArrowDown: () => (this.active = (this.active + 1) % this.entries.length),
      // From 0 or from no highlight the way up leads to the last entry, for three entries 3 - 1 =
      // 2.
      ArrowUp: () => (this.active = (this.active <= 0 ? this.entries.length : this.active) - 1),
      Enter: () => this.active >= 0 && this.take(this.entries[this.active]),
      Escape: () => this.hide(),
    };
    if (!Object.hasOwn(steps, event.key)) return;
    event.preventDefault();
    event.stopPropagation();
    steps[event.key]();
    // Enter on an entry and Escape have closed and redrawn the list already.
    if (this.isOpen) this.draw();
  }
}

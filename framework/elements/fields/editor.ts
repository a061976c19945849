import { html, nothing, render } from 'lit';
import { frameworkText } from '../../core/bundles';
import { cleanMarkup } from '../../core/markup-cleaner';
import { Field } from './field';
import type { DrawnConfig } from './item';

/** The letter on each tool, and its name. The first three show whether they are on at the cursor. */
const tools = {
  bold: ['B', 'LBL_BOLD', 'Bold'],
  italic: ['I', 'LBL_ITALIC', 'Italic'],
  underline: ['U', 'LBL_UNDERLINED', 'Underlined'],
  insertUnorderedList: ['•', 'LBL_BULLETS', 'List'],
} as const;
const styles = Object.keys(tools).slice(0, 3);

/** A new list takes the caret to the start of its line: it goes back to where the user was typing. */
function run(command: string): void {
  const selection = getSelection()!;
  const { anchorNode, anchorOffset } = selection;
  document.execCommand(command);
  if (anchorNode?.isConnected) return;
  for (let moved = 0; moved < anchorOffset; moved++) selection.modify('move', 'forward', 'character');
}

/** A text with bold, italic, underlined words and lists. */
export class vyrHtmlEditor extends Field {
  private readonly area: HTMLElement;

  constructor(config: DrawnConfig) {
    super(config);
    const press = (command: string) => {
      this.area.focus();
      run(command);
      this.showState();
    };
    // A finger on a tool leaves the selection in the text.
    const keepSelection = (event: Event) => event.preventDefault();
    render(
      html` <span class="field-label">${this.label}</span>
        <div class="editor">
          <div class="editor-tools" ?hidden=${this.isReadOnly}>
            ${Object.entries(tools).map(
              ([command, [sign, key, name]]) =>
                html` <button
                  type="button"
                  class=${command}
                  aria-label=${frameworkText(key, name)}
                  aria-pressed=${styles.includes(command) ? 'false' : nothing}
                  @mousedown=${keepSelection}
                  @click=${() => press(command)}
                >
                  ${sign}
                </button>`,
            )}
          </div>
          <div
            class="editor-text"
            role="textbox"
            aria-multiline="true"
            aria-label=${this.label}
            contenteditable=${this.isReadOnly ? 'false' : 'true'}
          ></div>
        </div>`,
      this.element,
    );
    this.area = this.element.querySelector<HTMLElement>('.editor-text')!;
    for (const event of ['input', 'keyup', 'pointerup', 'focus']) this.area.addEventListener(event, () => this.showState());
    this.area.addEventListener('blur', () => this.getValue() !== (this.modelValue ?? '') && this.syncModelData());
    this.showModelValue();
  }

  private showState(): void {
    this.turnToText();
    for (const command of styles) this.element.querySelector(`.${command}`)!.ariaPressed = String(document.queryCommandState(command));
  }

  /** A text runs as its own language does; before there is one, the cursor waits where the page's own begins. */
  private turnToText(): void {
    this.area.dir = this.area.textContent?.trim() ? 'auto' : '';
  }

  getValue(): string {
    return this.area.textContent?.trim() ? cleanMarkup(this.area.innerHTML) : '';
  }

  setValue(value: unknown): void {
    this.area.innerHTML = cleanMarkup(String(value ?? ''));
    this.turnToText();
    this.clearInvalid();
  }

  override reset(): void {
    this.setValue('');
  }

  override focus(): void {
    this.area.focus();
  }

  override enable(): void {
    this.area.contentEditable = 'true';
  }

  override disable(): void {
    this.area.contentEditable = 'false';
  }
}

import { html, render } from 'lit';
import { cleanMarkup } from '../../core/markup-cleaner';
import { Field } from './field';
import type { DrawnConfig } from './item';

const tools = { bold: 'B', italic: 'I', underline: 'U', insertUnorderedList: '•' } as const;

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
    };
    // A finger on a tool leaves the selection in the text.
    const keepSelection = (event: Event) => event.preventDefault();
    render(
      html` <span class="field-label">${this.label}</span>
        <div class="editor">
          <div class="editor-tools" ?hidden=${this.isReadOnly}>
            ${Object.entries(tools).map(
              ([command, sign]) =>
                html` <button type="button" class=${command} @mousedown=${keepSelection} @click=${() => press(command)}>${sign}</button>`,
            )}
          </div>
          <div
            class="editor-text"
            role="textbox"
            aria-multiline="true"
            aria-label=${this.label}
            dir="auto"
            contenteditable=${this.isReadOnly ? 'false' : 'true'}
          ></div>
        </div>`,
      this.element,
    );
    this.area = this.element.querySelector<HTMLElement>('.editor-text')!;
    this.area.addEventListener('blur', () => this.getValue() !== (this.modelValue ?? '') && this.syncModelData());
    this.showModelValue();
  }

  getValue(): string {
    return this.area.textContent?.trim() ? cleanMarkup(this.area.innerHTML) : '';
  }

  setValue(value: unknown): void {
    this.area.innerHTML = cleanMarkup(String(value ?? ''));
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

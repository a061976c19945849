/*
 * Edits formatted text in a contenteditable element instead of an input. Markup is cleaned on its
 * way in and out, and the model is written when the focus leaves. The constructor draws first,
 * then finds the text area, then fills it, since setValue needs that element.
 */
import { html, render } from 'lit';
import { cleanMarkup } from '../../../core/safe-html';
import { Field } from './field';
import type { DrawnConfig } from './item';

const tools = { bold: 'B', italic: 'I', underline: 'U', insertUnorderedList: '•' } as const;

/** A text with bold, italic, underlined words and lists. */
export class vyrHtmlEditor extends Field {
  private readonly area: HTMLElement;

  constructor(config: DrawnConfig) {
    super(config);
    const press = (event: Event, command: string) => {
      // The selection stays in the text.
      event.preventDefault();
      // Acts on the current selection, which is why the press must not move the focus out of the
      // text.
      document.execCommand(command);
    };
    render(html`
      <span class="field-label">${this.label}</span>
      <div class="editor">
        <div class="editor-tools" ?hidden=${this.isReadOnly}>
          ${Object.entries(tools).map(([command, sign]) => html`
            <button type="button" class=${command} tabindex="-1" @mousedown=${(event: Event) => press(event, command)}>${sign}</button>`)}
        </div>
        <div class="editor-text" role="textbox" aria-multiline="true" aria-label=${this.label} dir="auto"
          contenteditable=${this.isReadOnly ? 'false' : 'true'}></div>
      </div>`, this.element);
    this.area = this.element.querySelector<HTMLElement>('.editor-text')!;
    // A missing model value counts as empty, so merely visiting an empty editor writes nothing.
    this.area.addEventListener('blur', () => this.getValue() !== (this.modelValue ?? '') && this.syncModelData());
    this.showModelValue();
  }

  getValue(): string {
    // Judged by its text, not its tags: a lone line break left after deleting everything gives an
    // empty value.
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

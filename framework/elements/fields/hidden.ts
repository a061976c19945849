/*
 * Renders its own hidden input instead of calling draw, since there is no label or problem to
 * show. setValue writes only to that input, and a script's write fires no change event, so the
 * model follows only when one is dispatched.
 */
import { html, render } from 'lit';
import { Field } from './field';
import type { DrawnConfig } from './item';

/** Carries a value along that nobody sees. */
export class vyrHiddenField extends Field {
  constructor(config: DrawnConfig) {
    super(config);
    this.element.id = this.itemId;
    this.element.hidden = true;
    render(html`<input type="hidden" name="name" id="${this.itemId}_field" class="vyr-hiddenfield" />`, this.element);
    this.control = this.element.querySelector('input')!;
    this.control.addEventListener('change', () => this.syncModelData());
    this.showModelValue();
  }

  getValue(): string {
    return this.control.value;
  }

  setValue(value: unknown): void {
    this.control.value = String(value ?? '');
  }

  /** Nobody could correct it. */
  override validate(): boolean {
    return true;
  }
}

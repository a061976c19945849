/*
 * Builds the DOM of a form part by part inside one form element and keeps the flat list of the
 * top-level items. addForm puts an empty section in its place first and then fills it item by
 * item, pausing between frames when the work takes long. A single placeholder serves for waiting
 * and for both kinds of failure, so it moves in and out of the form. While the manager's loading
 * promise is pending, parts are built but stay hidden.
 */
import { html, render } from 'lit';
import type { FormItem, FormWrapper } from '../../binding';
import type { FormManager } from '../../forms/manager';
import { DIR_TOP } from '../../forms/constants';
import type { ItemConfig, ProcessedForm } from '../../forms/items';
import { offerRetry, waiting } from '../states';
import { makeItem } from './item';
import { arrangeIn } from './form-columns';

/** Milliseconds that building a form may take away from the page's movement at once. */
const LONGEST_STEP = 30;

/**
 * The frame callback runs before the browser paints; the timeout inside it resolves only
 * afterwards, so what is built so far can appear before work goes on.
 */
const nextFrame = () => new Promise((resolve) => requestAnimationFrame(() => setTimeout(resolve)));

/**
 * Follows only the first child at each level, so a logo wrapped in panels counts as long as it
 * comes first. An empty panel is no logo.
 */
const isLogo = (item?: FormItem): boolean => item?.xtype === 'vyr-logo' || (!!item?.items?.length && isLogo(item.items[0]));

/** A drawn form, with the sub-forms that join it. */
export class formWrapper implements FormWrapper {
  items: readonly FormItem[] = [];
  isTouched = false;
  isEntered = false;
  private readonly element = document.createElement('form');
  private readonly placeholder = document.createElement('div');

  constructor(private readonly config: { fm: FormManager }) {
    this.element.className = 'vyr-form';
    this.element.noValidate = true;
    this.element.autocomplete = 'off';
    // Only the buttons of the bar send a form.
    this.element.addEventListener('submit', (event) => event.preventDefault());
    for (const event of ['input', 'change']) this.element.addEventListener(event, () => void (this.isTouched = true));
    for (const event of ['pointerdown', 'keydown']) this.element.addEventListener(event, () => void (this.isEntered = true));
    render(waiting(6), this.placeholder);
    this.element.append(this.placeholder);
  }

  getFormView(): HTMLElement {
    return this.element;
  }

  /** The first fields are there while the rest of a long form is still being built. */
  async addForm({ formDesc, formData, layoutConf, formConfig }: ProcessedForm): Promise<void> {
    const part = document.createElement('section');
    part.className = 'form-part';
    if (formDesc) render(html`<p class="form-note">${formDesc}</p>`, part);
    const add = arrangeIn(part, layoutConf.totalColumns);
    const isOnTop = formConfig?.direction === DIR_TOP;
    // A part that goes on top still stays below a leading logo, in the DOM as well as in the list.
    const logo = isOnTop && isLogo(this.items[0]) ? this.items[0] : undefined;
    const { loading } = this.config.fm;
    const show = (): void => {
      this.placeholder.remove();
      part.hidden = false;
    };
    // The bank's values would write over whatever is typed before they are here.
    part.hidden = Boolean(loading);
    if (loading) void loading.then(show);
    else show();
    // The section takes its place before its items exist, so the order of the parts doesn't depend
    // on which one finishes building first.
    if (logo) logo.getComponentDOM().after(part);
    else if (isOnTop) this.element.prepend(part);
    else this.element.append(part);

    const items = await this.build(formData.items, (item) => add(item.getComponentDOM()));
    // The list is read after the wait, so items that another part added meanwhile are kept. For a
    // part on top, [logo, A] and new items B and C give [logo, B, C, A].
    if (!isOnTop) this.items = [...this.items, ...items];
    else this.items = logo ? [logo, ...items, ...this.items.slice(1)] : [...items, ...this.items];
  }

  showFailure(retry: () => void): void {
    this.items = [];
    this.element.replaceChildren(this.placeholder);
    offerRetry(this.placeholder, retry);
  }

  /**
   * Unlike showFailure, this keeps the drawn parts and their items and only hides them, so they
   * can return as they were once the loading promise resolves.
   */
  showUnanswered(retry: () => void): void {
    const parts = [...this.element.querySelectorAll<HTMLElement>(':scope > .form-part')];
    const hold = (isHeld: boolean): void => parts.forEach((part) => (part.hidden = isHeld));
    hold(true);
    this.element.append(this.placeholder);
    offerRetry(this.placeholder, retry);
    void this.config.fm.loading?.then(() => {
      this.placeholder.remove();
      hold(false);
    });
  }

  destroy(): void {
    this.items = [];
    this.element.remove();
  }

  private async build(configs: readonly ItemConfig[], add: (item: FormItem) => void): Promise<FormItem[]> {
    const items: FormItem[] = [];
    let started = performance.now();
    for (const config of configs) {
      // The time is checked before each item, not during one, so a single slow item can exceed the
      // limit. The clock starts anew after each pause.
      if (performance.now() - started > LONGEST_STEP) {
        await nextFrame();
        started = performance.now();
      }
      const item = makeItem(config);
      if (!item) continue;
      items.push(item);
      add(item);
    }
    return items;
  }
}

import { html } from 'lit';
import type { BarItem, FormContainer, FormContainerConfig } from '../../../binding';
import { frameworkText } from '../../../core/bundles';
import { preferences } from '../../../core/preferences';
import type { FormManager } from '../../../forms/manager';
import { openPanel, type Panel } from '../dialog';
import { icon } from '../icons';
import { acceptedChars, getValidatedOrder, type ButtonPlace } from './button-order';

const OWNER = 'wrapper-owner_';

const create = (tag: string, id: string, className: string): HTMLElement =>
  Object.assign(document.createElement(tag), { id, className });

/** A form on a page of its own that slides over the workspace, above the bar of its buttons. */
export class formContainerAppRenderer implements FormContainer {
  readonly itemId: string;
  readonly formObj: FormManager;
  readonly formContainerId: string;
  private readonly actionButtonTemplate: HTMLElement;
  private readonly title = create('h2', '', '');
  private readonly panel: Panel;
  private readonly actions: HTMLElement[] = [];
  private isOpen = true;

  constructor(private readonly config: FormContainerConfig) {
    this.itemId = config.itemId;
    this.formObj = config.formObj;
    this.formContainerId = config.itemId.slice(OWNER.length);
    this.actionButtonTemplate = this.constructTemplate(getValidatedOrder(preferences.getActionButtonOrder().trim()));
    this.panel = this.initFormContainer();
  }

  setTitle(text: string): void {
    this.title.textContent = text;
    this.panel.element.ariaLabel = text;
  }

  pauseActions(paused: boolean): void {
    // Disabled ones would lose the focus of whoever pressed by keyboard.
    for (const button of this.actions) button.ariaDisabled = String(paused);
  }

  close(): void {
    if (!this.isOpen) return;
    this.isOpen = false;
    this.panel.close();
    this.config.onClose();
  }

  /** The bar, with a place for each kind of button in the user's order. */
  private constructTemplate(order: string): HTMLElement {
    const bar = create('footer', `${this.itemId}_bbar`, 'jqm-formpanel-bbar');
    for (const letter of order as Iterable<keyof typeof acceptedChars>) {
      const place = acceptedChars[letter];
      const holder = create('div', this.idOf(place), `${place}-ctCls vq-action-btn-container`);
      holder.setAttribute('name', place);
      if (place === 'TABSPACE') holder.textContent = '\u00a0';
      bar.append(holder);
    }
    return bar;
  }

  private initFormContainer(): Panel {
    const { title, items, goBack } = this.config;
    for (const item of items) this.generateBbarBtn(item);
    this.actionButtonTemplate.hidden = !items.length;
    this.title.textContent = title;
    // A field would bring the keyboard up before the form is seen.
    this.title.tabIndex = -1;
    this.title.autofocus = true;
    return openPanel({
      id: this.itemId,
      label: title,
      kind: 'page',
      isTitled: false,
      content: html`
        <div class="form-page">
          <header class="panel-bar">
            ${this.title}
            <button type="button" class="panel-back" aria-label=${frameworkText('LBL_BACK')} @click=${goBack}>${icon('back')}</button>
          </header>
          <div class="form-scroller">${this.formObj.getFormView()}</div>
          ${this.actionButtonTemplate}
        </div>`,
      // Whatever the way back does, it may ask first, and then closes the form itself.
      mayLeave: () => {
        goBack();
        return false;
      },
    });
  }

  private generateBbarBtn(item: BarItem): void {
    const place = item.cls === 'portal_neg_btn' ? 'NEGATIVE' : 'POSITIVE';
    const wrapper = create('div', '', `${(item.itemId ?? item.text).toUpperCase()}-cls vq-actionbtn-subcontainer`);
    const button = create('button', `${this.itemId}_${(item.buttonId ?? item.text).toUpperCase()}`, 'jqm-formpanel-bbar-btn');
    button.setAttribute('type', 'button');
    button.textContent = item.text;
    button.addEventListener('click', () => {
      // Not every phone moves the focus by itself, and a field reports its value when it loses it.
      button.focus();
      item.handler(item.scope ?? item);
    });
    if (item.buttonId) this.actions.push(button);
    wrapper.append(button);
    this.actionButtonTemplate.querySelector(`[name=${place}]`)?.append(wrapper);
  }

  private idOf(place: ButtonPlace): string {
    return `${this.itemId}_${place}_CONTAINER`;
  }
}

import { html } from 'lit';
import type { FormContainer, FormContainerConfig } from '../../../binding';
import { frameworkText } from '../../../core/bundles';
import { ActionBar } from '../../../elements/fields/action-bar';
import { icon } from '../../../elements/icons';
import type { FormManager } from '../../../forms/manager';
import { openPanel, type Panel } from '../dialog';

const OWNER = 'wrapper-owner_';

/** A form on a page of its own that slides over the workspace, above the bar of its buttons. */
export class formContainerAppRenderer implements FormContainer {
  readonly itemId: string;
  readonly formObj: FormManager;
  readonly formContainerId: string;
  private readonly bar: ActionBar;
  private readonly title = document.createElement('h2');
  private readonly panel: Panel;
  private isOpen = true;

  constructor(private readonly config: FormContainerConfig) {
    this.itemId = config.itemId;
    this.formObj = config.formObj;
    this.formContainerId = config.itemId.slice(OWNER.length);
    this.bar = new ActionBar(config.itemId, config.items);
    this.panel = this.initFormContainer();
  }

  setTitle(text: string): void {
    this.title.textContent = text;
    this.panel.element.ariaLabel = text;
  }

  pauseActions(paused: boolean): void {
    this.bar.pause(paused);
  }

  close(): void {
    if (!this.isOpen) return;
    this.isOpen = false;
    this.panel.close();
    this.config.onClose();
  }

  private initFormContainer(): Panel {
    const { title, goBack } = this.config;
    this.title.textContent = title;
    // A field would bring the keyboard up before the form is seen.
    this.title.tabIndex = -1;
    this.title.autofocus = true;
    return openPanel({
      id: this.itemId,
      label: title,
      kind: 'page',
      isTitled: false,
      content: html` <div class="form-page">
        <header class="panel-bar">
          ${this.title}
          <button type="button" class="panel-back" aria-label=${frameworkText('LBL_BACK')} @click=${goBack}>${icon('back')}</button>
        </header>
        <div class="form-scroller">${this.formObj.getFormView()}</div>
        ${this.bar.element}
      </div>`,
      // `goBack` may ask the user first, and then closes the form itself.
      mayLeave: () => {
        goBack();
        return false;
      },
    });
  }
}

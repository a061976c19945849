import type { FormContainer, FormContainerConfig } from '../../binding';
import type { WindowTools } from '../../forms/containers';
import type { FormManager } from '../../forms/manager';
import { frameworkText } from '../../core/bundles';
import { id } from '../../core/vyr';
import { ActionBar } from '../fields/action-bar';
import { openWindow, type OpenWindow } from './window';

/**
 * Puts the focus on the form's first field, or on its text when there is nothing to fill in. A user who is in the window already stays
 * there, unless they pressed the button that asked again for a lost answer, which has gone.
 */
function enterForm(window: HTMLElement): void {
  if (![window, document.body].includes(document.activeElement as HTMLElement)) return;
  const controls = window.querySelectorAll<HTMLInputElement>('.vyr-form :is(input, select, textarea):enabled:not([readonly])');
  const first = [...controls].find((control) => control.checkVisibility());
  if (first?.autocomplete === 'one-time-code') describe(first);
  if (first) first.focus({ preventScroll: true });
  else readOut(window.querySelector('.window-content')!);
}

/** Where the form asks only for a signature, a screen reader reads what is signed with the field: else the user would sign it unread. */
function describe(signature: HTMLElement): void {
  const parts = [...signature.closest('.vyr-form')!.children].filter((part) => !part.contains(signature));
  for (const part of parts) part.id ||= id();
  signature.setAttribute('aria-describedby', parts.map((part) => part.id).join(' '));
}

/** What takes the focus is read out, and the arrow keys scroll it. */
function readOut(content: HTMLElement): void {
  content.tabIndex = -1;
  content.focus();
  // Without a `tabindex` the browser itself decides whether there is anything to scroll, and so to enter.
  content.addEventListener('blur', () => content.removeAttribute('tabindex'), { once: true });
}

/** A form in a window of its own, above the bar of its buttons. */
export class FormWindow implements FormContainer {
  readonly itemId: string;
  readonly formObj: FormManager;
  private readonly bar: ActionBar;
  private readonly window: OpenWindow;

  constructor({ itemId, formObj, title, items, config, goBack, onClose }: FormContainerConfig) {
    const tools = Object.entries((config.tools ?? {}) as WindowTools).map(([name, run]) => [name, () => run(formObj)]);
    this.itemId = itemId;
    this.formObj = formObj;
    this.bar = new ActionBar(itemId, items);
    this.window = openWindow({
      id: itemId,
      // The form's own title comes with the form.
      title: title || frameworkText('LOADING_MSG'),
      content: formObj.getFormView(),
      bar: this.bar.element,
      tools: Object.fromEntries(tools),
      width: config.WINWIDTH as string,
      height: config.WINHEIGHT as string,
      isModal: !config.isBeside,
      // It may ask the user first, and then closes the form itself.
      leave: goBack,
      onClosed: onClose,
    });
    if (formObj.initialized) return;
    this.window.element.classList.add('opening');
    formObj.registerListener('initialized', () => void this.settle());
  }

  /** The form may stand there before its values. */
  private async settle(): Promise<void> {
    const { element } = this.window;
    await this.formObj.loading;
    element.classList.remove('opening');
    enterForm(element);
  }

  setTitle(text: string): void {
    this.window.setTitle(text);
  }

  pauseActions(paused: boolean): void {
    this.bar.pause(paused);
  }

  close(): void {
    this.window.close();
  }
}

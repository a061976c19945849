import { html, render, type TemplateResult } from 'lit';
import { frameworkText } from '../../core/bundles';
import { keepTogether } from '../../forms/formats';
import { icon } from '../../elements/icons';
import { keepPlace } from '../../elements/keep-place';
import { enterDialog } from './history';

interface PanelConfig {
  /** Read out by a screen reader; shown as the title unless `isTitled` is false. */
  label: string;
  content?: TemplateResult | Node;
  /** A panel that has its content already and stays in the page when it is closed. */
  element?: HTMLDialogElement;
  /** A sheet rises from below, a page slides over the whole screen, a drawer comes in from the side, a popup stands in the middle. */
  kind?: 'sheet' | 'page' | 'drawer' | 'popup';
  id?: string;
  isTitled?: boolean;
  /** Asked when the user goes back, presses Escape or taps beside the panel; false keeps it open. */
  mayLeave?(): boolean;
  onClosed?(): void;
}

export interface Panel {
  readonly element: HTMLDialogElement;
  /** Draws the content anew. */
  update(content: TemplateResult | Node): void;
  close(): void;
}

const titleBar = (label: string, leave: () => void, isPage: boolean) =>
  html` <header class="panel-bar">
    <h2>${keepTogether(label)}</h2>
    <button
      type="button"
      class=${isPage ? 'panel-back' : 'panel-close'}
      aria-label=${frameworkText(isPage ? 'LBL_BACK' : 'TFD_CLOSE')}
      @click=${leave}
    >
      ${icon(isPage ? 'back' : 'close')}
    </button>
  </header>`;

/** Opens something over the workspace. The back key, Escape and a tap beside it close it, and the focus returns to where it was. */
export function openPanel(config: PanelConfig): Panel {
  const { label, kind = 'sheet', id, isTitled = true, mayLeave = () => true, onClosed } = config;
  const element = config.element ?? document.createElement('dialog');
  const goBackToPlace = keepPlace(element);
  element.className = `panel ${kind}`;
  element.setAttribute('aria-label', label);
  if (id) element.id = id;

  let isOpen = true;
  const close = () => {
    if (!isOpen) return;
    isOpen = false;
    leaveEntry();
    element.classList.add('leaving');
    // A closed dialog can't slide away, so it closes when it has done so.
    void Promise.allSettled(element.getAnimations().map(({ finished }) => finished)).then(() => {
      element.close();
      element.classList.remove('leaving');
      if (!config.element) element.remove();
      onClosed?.();
      goBackToPlace();
    });
  };
  const leave = () => mayLeave() && close();
  const goneBack = () => {
    if (mayLeave()) return close();
    if (isOpen) leaveEntry = enterDialog(goneBack);
  };
  let leaveEntry = enterDialog(goneBack);

  const update = (content: TemplateResult | Node) =>
    render(
      html`${isTitled ? titleBar(label, leave, kind === 'page') : ''}
        <div class="panel-content">${content}</div>`,
      element,
    );
  if (config.content) update(config.content);
  element.oncancel = (event) => {
    event.preventDefault();
    leave();
  };
  element.onclick = ({ target }) => void (target === element && kind !== 'page' && leave());
  if (!element.isConnected) document.body.append(element);
  element.showModal();
  // Unless its content says otherwise the panel itself takes the focus: its name is read, and nothing in it looks chosen.
  if (!element.querySelector('[autofocus]')) element.focus();
  return { element, update, close };
}

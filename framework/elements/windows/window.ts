import { html, render, type TemplateResult } from 'lit';
import { frameworkText } from '../../core/bundles';
import { icon, type IconName } from '../icons';
import './window.css';

/** In the order of the header. The close tool, which every window has, comes last. */
const toolIcons = { refresh: 'refresh', pprint: 'print', print: 'print', help: 'help' } as const satisfies Record<string, IconName>;
export type Tools = Partial<Record<keyof typeof toolIcons, () => void>>;

export interface WindowConfig {
  title: string;
  content: TemplateResult | Node;
  /** Buttons below the content. */
  bar?: HTMLElement;
  tools?: Tools;
  id?: string;
  /** In pixels; without them the window is as large as its content. */
  width?: number | string;
  height?: number | string;
  /** False: the page behind it stays in use. */
  isModal?: boolean;
  /** What the close tool and Escape do, in place of closing the window. */
  leave?(): void;
  onClosed?(): void;
}

export interface OpenWindow {
  readonly element: HTMLDialogElement;
  setTitle(text: string): void;
  /** Draws the content anew. */
  update(content: TemplateResult | Node): void;
  close(): void;
}

const toSize = (pixels?: number | string): string => (Number(pixels) ? `${Number(pixels)}px` : '');

/** The header is the window's handle. */
function moveBy(header: HTMLElement, element: HTMLElement): void {
  let [x, y] = [0, 0];
  header.addEventListener('pointerdown', ({ target, pointerId }) => {
    if (!(target as Element).closest('button')) header.setPointerCapture(pointerId);
  });
  header.addEventListener('pointermove', ({ pointerId, movementX, movementY }) => {
    if (!header.hasPointerCapture(pointerId)) return;
    [x, y] = [x + movementX, y + movementY];
    // Moved by a transform, it would take the menus in it to the wrong place.
    element.style.inset = `${y}px ${-x}px ${-y}px ${x}px`;
  });
}

/** Opens a window over the page. A modal one keeps the focus inside; closing it gives the focus back. */
export function openWindow(config: WindowConfig): OpenWindow {
  const { title, tools = {}, bar, isModal = true, leave = () => close(), onClosed } = config;
  const element = document.createElement('dialog');
  const [header, content] = [document.createElement('header'), document.createElement('div')];
  element.className = 'window';
  element.id = config.id ?? '';
  element.style.width = toSize(config.width);
  element.style.height = toSize(config.height);
  content.className = 'window-content';
  element.append(header, content, ...(bar ? [bar] : []));

  const setTitle = (text: string) => {
    element.ariaLabel = text;
    const named = (Object.keys(toolIcons) as (keyof typeof toolIcons)[]).filter((name) => tools[name]);
    render(html`
      <h2>${text}</h2>
      ${named.map((name) => html`
        <button type="button" title=${frameworkText(`LBL_TOOL_${name.toUpperCase()}`)} @click=${tools[name]}>${icon(toolIcons[name])}</button>`)}
      <button type="button" title=${frameworkText('TFD_CLOSE')} @click=${() => leave()}>${icon('close')}</button>`, header);
  };
  const update = (shown: TemplateResult | Node) => render(shown, content);
  const close = () => {
    if (!element.isConnected) return;
    element.close();
    element.remove();
    onClosed?.();
  };

  element.addEventListener('keydown', (event) => {
    if (event.defaultPrevented) return;
    // An Enter that was meant for the page before must not answer the window that has just opened: the space bar presses buttons.
    if (event.key === 'Enter' && isModal && (event.target as Element).matches('button')) event.preventDefault();
    if (event.key !== 'Escape') return;
    // The browser itself would close the window at the second Escape, whatever its content says.
    event.preventDefault();
    leave();
  });
  moveBy(header, element);
  setTitle(title);
  update(config.content);
  document.body.append(element);
  if (isModal) element.showModal();
  else element.show();
  // Unless something in it asks for the focus the window itself takes it: no stray key presses a button.
  if (!element.querySelector('[autofocus]')) element.focus();
  return { element, setTitle, update, close };
}

import { html, render, type TemplateResult } from 'lit';
import { frameworkText } from '../../core/bundles';
import { id } from '../../core/vyr';
import { icon, type IconName } from '../icons';
import { keepPlace } from '../keep-place';
import './window.css';

/** In the order of the header. The close tool, which every window has, comes last. */
const toolIcons = { refresh: 'refresh', pprint: 'print', print: 'print', help: 'help' } as const satisfies Record<string, IconName>;
export type Tools = Partial<Record<keyof typeof toolIcons, () => void>>;

interface WindowConfig {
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
  /**
   * It is read as a whole when it opens. Enter presses none of its buttons, the space bar does: a key that was meant for the page
   * before gives no answer.
   */
  isMessage?: boolean;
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

/** As much of a header as a hand can still grasp. */
const GRIP = 80;
const between = (least: number, value: number, most: number): number => Math.max(least, Math.min(value, most));

/** The header is the window's handle. It never leaves the page, also when the page becomes smaller. */
function letMove(header: HTMLElement, element: HTMLElement, closed: AbortSignal): void {
  let [x, y] = [0, 0];
  let [fromX, fromY] = [0, 0];
  const moveTo = (toX: number, toY: number): void => {
    const { left, top, width } = element.getBoundingClientRect();
    x += between(GRIP - width, left + toX - x, innerWidth - GRIP) - left;
    y += between(0, top + toY - y, innerHeight - header.offsetHeight) - top;
    // Moved by a transform, it would take the menus in it to the wrong place.
    element.style.inset = `${y}px ${-x}px ${-y}px ${x}px`;
  };
  header.addEventListener('pointerdown', ({ target, pointerId, clientX, clientY }) => {
    if ((target as Element).closest('button')) return;
    [fromX, fromY] = [x - clientX, y - clientY];
    header.setPointerCapture(pointerId);
  });
  header.addEventListener('pointermove', ({ pointerId, clientX, clientY }) => {
    if (header.hasPointerCapture(pointerId)) moveTo(fromX + clientX, fromY + clientY);
  });
  addEventListener('resize', () => moveTo(x, y), { signal: closed });
}

/** Of windows that leave the page in use, the one that was used last lies above the others. */
let uppermost = 100;
const rise = ({ style }: HTMLElement): void => void (style.zIndex = String(++uppermost));

/** Opens a window over the page. A modal one keeps the focus inside; closing it gives the focus back. */
export function openWindow(config: WindowConfig): OpenWindow {
  const { title, tools = {}, bar, isModal = true, isMessage, leave = () => close(), onClosed } = config;
  const element = document.createElement('dialog');
  const goBackToPlace = keepPlace(element);
  const closed = new AbortController();
  const [header, content] = [document.createElement('header'), document.createElement('div')];
  element.className = 'window';
  element.id = config.id ?? '';
  element.style.width = toSize(config.width);
  element.style.height = toSize(config.height);
  content.className = 'window-content';
  if (isMessage) element.setAttribute('aria-describedby', (content.id = id()));
  element.append(header, content, ...(bar ? [bar] : []));

  const setTitle = (text: string) => {
    element.ariaLabel = text;
    const named = (Object.keys(toolIcons) as (keyof typeof toolIcons)[]).filter((name) => tools[name]);
    render(
      html` <h2>${text}</h2>
        ${named.map(
          (name) =>
            html` <button type="button" title=${frameworkText(`LBL_TOOL_${name.toUpperCase()}`)} @click=${tools[name]}>
              ${icon(toolIcons[name])}
            </button>`,
        )}
        <button type="button" title=${frameworkText('TFD_CLOSE')} @click=${() => leave()}>${icon('close')}</button>`,
      header,
    );
  };
  const update = (shown: TemplateResult | Node) => render(shown, content);
  const close = () => {
    if (!element.isConnected) return;
    closed.abort();
    element.close();
    element.remove();
    onClosed?.();
    goBackToPlace();
  };

  element.addEventListener('keydown', (event) => {
    if (event.defaultPrevented) return;
    // A key that is still held down was meant for the page below.
    if (event.key === 'Enter' && (isMessage || event.repeat) && (event.target as Element).matches('button')) event.preventDefault();
    if (event.key !== 'Escape') return;
    // The browser itself would close the window at the second Escape, whatever its content says.
    event.preventDefault();
    const menu = [...element.querySelectorAll<HTMLElement>(':popover-open:not([popover=manual])')].at(-1);
    if (menu) menu.hidePopover();
    else leave();
  });
  // A phone's "back" asks a window to close. Calendars and file fields in it send the same events when they close.
  element.addEventListener('cancel', (event) => {
    if (event.target !== element) return;
    event.preventDefault();
    leave();
  });
  // At the second "back" some browsers close the window without asking.
  element.addEventListener('close', ({ target }) => target === element && close());
  letMove(header, element, closed.signal);
  setTitle(title);
  update(config.content);
  document.body.append(element);
  if (isModal) element.showModal();
  else element.show();
  if (!isModal) element.addEventListener('focusin', () => rise(element));
  // Unless something in it asks for the focus the window itself takes it: no stray key presses a button.
  if (!element.querySelector('[autofocus]')) element.focus();
  return { element, setTitle, update, close };
}

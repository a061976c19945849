import { html, render } from 'lit';
import { frameworkText } from '../core/bundles';
import type { RequestStart } from '../core/load-mask';
import { systemPreferences } from '../core/preferences';

const longestWait = 10_000_000;

/** Gives a request without a time limit the bank's, and raises the indicator. A quiet one only reads: the rest of the page stays usable. */
export function requestStarted({ config, text = frameworkText('LOADING_MSG'), updateFlag = false }: RequestStart, isQuiet: boolean): void {
  // "0" is no limit; taken at its word it would end every request before it begins.
  const configured = Number(systemPreferences.getAjaxRequestTimeOutPeriod());
  if (config) config.timeout ??= configured > 0 && Number.isFinite(configured) ? configured : longestWait;
  // With `updateFlag` it is the finished request that is named, while another one goes on.
  const sent = isQuiet ? 0 : updateFlag ? -1 : 1;
  document.dispatchEvent(new CustomEvent('beforeLoad', { detail: { text, sent } }));
}

export const requestsDone = (): unknown => document.dispatchEvent(new CustomEvent('afterLoad'));

let overlay: HTMLElement | undefined;
/** Pending requests that do more than read. */
let sending = 0;
let nextFrame = 0;
let nextLook: ReturnType<typeof setTimeout> | undefined;
/** Milliseconds before requests that only read show an indicator. Most have their answer by then, and it would only flicker. */
const patience = 150;

/** A press began before the request. Leaving a field may have sent the request, and the pressed button must still get its click. */
let isPressed = false;
const endPress = (): void => void setTimeout(() => (isPressed = false));

/** A tap into a field sends nothing by itself, so the field gets it: else a form could not be filled in while its rules ask the bank. */
const isFillingIn = (target: EventTarget | null): boolean =>
  target instanceof Element && target.closest('label, input, select, textarea') !== null;

/** While something is sent, no tap may send it again. */
const swallow = (event: Event): void => {
  if (isPressed || isFillingIn(event.target)) return;
  event.preventDefault();
  event.stopImmediatePropagation();
};

function draw(text: string): void {
  overlay ??= Object.assign(document.createElement('div'), { className: 'overlay', popover: 'manual' });
  // A logout empties the page, and so takes the indicator out.
  if (!overlay.isConnected) document.body.append(overlay);
  overlay.classList.toggle('modalWindow', sending > 0);
  render(
    html`<div class="loaderWrapperCls" role="status">
      <span>${text}</span><i class="loaderImgCls"><b id="progressText" class="progressTextCls"></b></i>
    </div>`,
    overlay,
  );
  // Shown anew, it stands above a dialog that was opened meanwhile.
  overlay.hidePopover();
  overlay.showPopover();
}

function forget(): void {
  clearTimeout(nextLook);
  cancelAnimationFrame(nextFrame);
}

function raise(text: string): void {
  if (sending > 0) addEventListener('click', swallow, true);
  else removeEventListener('click', swallow, true);
  forget();
  // Drawn at once, it would make the browser lay out a page that is only half built.
  const drawSoon = () => void (nextFrame = requestAnimationFrame(() => (isPressed ? raise(text) : draw(text))));
  if (sending > 0) drawSoon();
  else nextLook = setTimeout(drawSoon, patience);
}

function lower(): void {
  sending = 0;
  forget();
  overlay?.hidePopover();
  removeEventListener('click', swallow, true);
}

/** Called once per page. */
export function showLoading(): void {
  addEventListener('mousedown', () => (isPressed = sending === 0), true);
  for (const end of ['mouseup', 'dragend', 'contextmenu']) addEventListener(end, endPress, true);
  document.addEventListener('beforeLoad', (event) => {
    const { text, sent } = (event as CustomEvent<{ text: string; sent: number }>).detail;
    sending += sent;
    raise(text);
  });
  document.addEventListener('afterLoad', lower);
}

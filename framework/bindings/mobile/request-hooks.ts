import { html, render } from 'lit';
import type { Params } from '../../binding';
import { frameworkText } from '../../core/bundles';
import type { RequestEnd, RequestStart } from '../../core/load-mask';
import { ajaxPiggyback } from '../../core/piggyback';
import { systemPreferences } from '../../core/preferences';
import { VGH } from '../../core/registries';

const longestWait = 10_000_000;

/** A widget that reads its rows shows that in its own place; the rest of the page stays usable. */
const isReading = ({ __LISTVIEW_REQUEST: mark, INPUT_ACTION: action }: Params = {}): boolean =>
  mark === 'Y' || action === 'INIT_DATA_ACTION';

export class beforeAjax {
  constructor({ config, text = frameworkText('LOADING_MSG'), updateFlag = false }: RequestStart) {
    const configured = Number(systemPreferences.getAjaxRequestTimeOutPeriod() || NaN);
    if (config) config.timeout = Number.isFinite(configured) ? configured : longestWait;
    // With `updateFlag` it is the finished request that is named, while another one goes on.
    const sent = isReading(config?.params) ? 0 : updateFlag ? -1 : 1;
    document.dispatchEvent(new CustomEvent('beforeLoad', { detail: { text, sent } }));
  }
}

export class postAjax {
  constructor(request: RequestEnd) {
    document.dispatchEvent(new CustomEvent('afterLoad'));
    if (systemPreferences.isAlertViaPiggyBack() && ajaxPiggyback.isPiggybackRequest(request)) checkAlerts();
  }
}

/** The reply of the check itself is marked too, and must not start another one. */
function checkAlerts(): void {
  ajaxPiggyback.isPiggyBackInprocess = !ajaxPiggyback.isPiggyBackInprocess;
  if (ajaxPiggyback.isPiggyBackInprocess) VGH.getHandler('getUrgentNormalAlertsCounts');
}

let overlay: HTMLElement | undefined;
/** Pending requests that do more than read. */
let sending = 0;
let nextFrame = 0;

/** While something is sent, no tap may send it again. */
const swallow = (event: Event): void => {
  event.preventDefault();
  event.stopImmediatePropagation();
};

function draw(text: string): void {
  overlay ??= document.body.appendChild(Object.assign(document.createElement('div'), { className: 'overlay', popover: 'manual' }));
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

function raise(text: string): void {
  if (sending > 0) addEventListener('click', swallow, true);
  else removeEventListener('click', swallow, true);
  // Drawn at once, it would make the browser lay out a page that is only half built.
  cancelAnimationFrame(nextFrame);
  nextFrame = requestAnimationFrame(() => draw(text));
}

function lower(): void {
  sending = 0;
  cancelAnimationFrame(nextFrame);
  overlay?.hidePopover();
  removeEventListener('click', swallow, true);
}

/** Called once per page. */
export function showLoading(): void {
  document.addEventListener('beforeLoad', (event) => {
    const { text, sent } = (event as CustomEvent<{ text: string; sent: number }>).detail;
    sending += sent;
    raise(text);
  });
  document.addEventListener('afterLoad', lower);
}

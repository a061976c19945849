// What the user has to see stands in a line at the page's foot, which makes room for it: it covers nothing.
import { html, render } from 'lit';
import type { FootNotice } from '../../binding';
import { frameworkText } from '../../core/bundles';
import { keepTogether } from '../../forms/formats';
import { icon } from '../icons';
import './foot-notice.css';
import { onceKnown, showOnTop } from './on-top';

const foot = document.createElement('section');
Object.assign(foot, { className: 'foot-notice', role: 'status', popover: 'manual' });
/**
 * The notice on show, or undefined for none. `open` redraws from it, and a delayed draw checks
 * itself against it.
 */
let current: FootNotice | undefined;

/** All lines, over the page, for as long as the user is at them. */
function open(isOpen: boolean): void {
  foot.classList.toggle('open', isOpen);
  showAtFoot(current);
}
addEventListener('pointerdown', ({ target }) => foot.matches('.open') && !foot.contains(target as Node) && open(false));

export function showAtFoot(notice?: FootNotice): void {
  current = notice;
  document.documentElement.classList.toggle('with-foot', Boolean(notice));
  if (!notice) {
    // The same element serves the next notice, which would otherwise start unfolded.
    foot.classList.remove('open');
    // `showOnTop` brings an element back when a window closes only if it has children, so an
    // emptied foot stays away.
    render('', foot);
    return foot.remove();
  }
  // Has to run before `showOnTop`: a foot not yet in the page is written 100 ms later, and a
  // notice replaced or withdrawn by then isn't drawn.
  onceKnown(foot, () => current === notice && draw(notice));
  showOnTop(foot);
}

function draw({ title, lines, more, close }: FootNotice): void {
  // Being unfolded belongs to the foot, not to the notice, so a notice that replaces another keeps
  // the list open.
  const isOpen = foot.matches('.open');
  const line = ({ text, isOpened, read }: FootNotice['lines'][number]) => {
    const leave = () => {
      open(false);
      read();
    };
    return html`<li><button type="button" class=${isOpened ? 'opened' : ''} @click=${leave}>${keepTogether(text)}</button></li>`;
  };
  render(
    html`<strong>${title}</strong>
      <ul>
        ${lines.map(line)} ${more ? html`<li>${more}</li>` : ''}
      </ul>
      ${
        lines.length > 1
          ? html`<button type="button" title=${frameworkText('LBL_TOOL_MORE')} aria-expanded=${isOpen} @click=${() => open(!isOpen)}>
              ${icon(isOpen ? 'down' : 'up')}
            </button>`
          : ''
      }
      <button type="button" title=${frameworkText('TFD_CLOSE')} @click=${close}>${icon('close')}</button>`,
    foot,
  );
}

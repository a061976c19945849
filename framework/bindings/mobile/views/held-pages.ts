import { html, render } from 'lit';
import { preferences } from '../../../core/preferences';

/** "swipe": a dot for each page, and the finger turns them. "number": the pages' numbers. */
export type Pagination = 'swipe' | 'number';

const farEnough = 40;

/** Turns the pages of a list that holds all its rows. Nothing is asked for. */
export class HeldPages {
  private current = 0;

  constructor(
    private readonly list: HTMLElement,
    private readonly end: HTMLElement,
    private readonly kind: Pagination,
  ) {
    if (kind === 'swipe') this.listen();
  }

  private get pages(): Element[] {
    return [...this.list.querySelectorAll('.vq-page')];
  }

  private listen(): void {
    let start: Touch | undefined;
    this.list.style.touchAction = 'pan-y';
    this.list.addEventListener('touchstart', ({ touches }) => void (start = touches[0]), { passive: true });
    this.list.addEventListener('touchend', ({ changedTouches: [{ clientX, clientY }] }) => {
      const across = clientX - (start?.clientX ?? clientX);
      const isFlat = Math.abs(across) > 2 * Math.abs(clientY - (start?.clientY ?? clientY));
      if (isFlat && Math.abs(across) > farEnough) this.turn(across < 0 ? 'swipeleft' : 'swiperight');
    });
  }

  /** Pages lie in reading order: in Arabic the next one comes from the left. */
  turn(swipe: 'swipeleft' | 'swiperight'): void {
    const isNext = (swipe === 'swipeleft') !== preferences.isLangDirectionRTL();
    this.show(this.current + (isNext ? 1 : -1));
  }

  show(index: number): void {
    const { pages } = this;
    if (!pages[index]) return;
    this.current = index;
    pages.forEach((page, place) => page.classList.toggle('swipe-hidden', place !== index));
    this.drawEnd(pages.length);
  }

  private drawEnd(count: number): void {
    const isNumbered = this.kind === 'number';
    const button = (index: number) =>
      html` <button
        type="button"
        class="${isNumbered ? '' : 'swipe-bullets'} ${index === this.current ? 'current' : ''}"
        aria-label=${index + 1}
        aria-current=${index === this.current}
        @click=${() => this.show(index)}
      >
        ${isNumbered ? index + 1 : ''}
      </button>`;
    const all = Array.from({ length: count }, (_, index) => button(index));
    render(count > 1 ? html`<div class=${isNumbered ? 'pagination pagination-centered' : 'dots'}>${all}</div>` : '', this.end);
  }
}

/** The finger has moved since it touched the page: it scrolls, and taps nothing. */
let isMoving = false;
/** Places of recent taps, as x and y in turn. The browser's own click there comes too late and would act twice. */
const coordinates: number[] = [];
let forgetting = 0;

const nearby = 25;
const steadiness = 10;
const clickDelay = 400;

/** Acts when the finger leaves the element, without waiting for the browser's click. */
export class FastButton {
  private startX = 0;
  private startY = 0;

  constructor(private readonly element: HTMLElement) {
    element.addEventListener('touchstart', this, { passive: true });
  }

  handleEvent(event: Event): void {
    if (event.type === 'touchstart') this.onTouchStart(event as TouchEvent);
    if (event.type === 'touchmove') this.onTouchMove(event as TouchEvent);
    if (event.type === 'touchend' || event.type === 'click') this.onClick(event);
  }

  onTouchStart(event: TouchEvent): void {
    event.stopPropagation();
    this.element.addEventListener('touchend', this);
    document.body.addEventListener('touchmove', this, { passive: true });
    ({ clientX: this.startX, clientY: this.startY } = event.touches[0]);
    isMoving = false;
  }

  private onTouchMove({ touches: [{ clientX, clientY }] }: TouchEvent): void {
    isMoving ||= Math.hypot(clientX - this.startX, clientY - this.startY) > steadiness;
  }

  private onClick(event: Event): void {
    this.element.removeEventListener('touchend', this);
    document.body.removeEventListener('touchmove', this);
    if (isMoving) return;
    event.preventDefault();
    this.element.click();
    coordinates.push(this.startX, this.startY);
    clearTimeout(forgetting);
    forgetting = window.setTimeout(forgetTaps, clickDelay);
  }
}

/** The finger is down again: what it taps now is meant, also where the last tap has just opened a menu. */
const forgetTaps = (): void => void (coordinates.length = 0);

/** Swallows the browser's click that follows a tap. */
export function gonClick(event: MouseEvent): void {
  for (let index = 0; index < coordinates.length; index += 2) {
    const isNear = Math.abs(event.clientX - coordinates[index]) < nearby && Math.abs(event.clientY - coordinates[index + 1]) < nearby;
    if (!isNear) continue;
    event.stopPropagation();
    event.preventDefault();
  }
}

/** Makes the header's buttons answer at once. Run when the home page has loaded. */
export function initFastButtons(container: HTMLElement): void {
  document.addEventListener('touchstart', forgetTaps, { capture: true, passive: true });
  document.addEventListener('click', gonClick, true);
  for (const button of container.querySelectorAll<HTMLElement>('#HEADER_DIV button')) new FastButton(button);
}

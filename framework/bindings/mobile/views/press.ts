const longEnough = 500;
/** A finger never rests quite still. */
const steadiness = 10;

/** The click that ends a long press would close what the press has just opened. */
function swallowNextClick(): void {
  const swallow = (event: Event) => {
    event.preventDefault();
    event.stopImmediatePropagation();
  };
  const release = () => removeEventListener('click', swallow, true);
  const lifted = () => setTimeout(release, 50);
  addEventListener('click', swallow, true);
  addEventListener('pointerup', lifted, { capture: true, once: true });
  // If the browser doesn't report the finger's lift, the next touch ends this.
  addEventListener('pointerdown', release, { capture: true, once: true });
}

/** Calls back while the finger is still down; also for a right click and for the keyboard's menu key. */
export function onLongPress(element: HTMLElement, run: (target: Element, event: Event) => void): void {
  let timer = 0;
  let isDone = false;
  let start = { clientX: 0, clientY: 0 };
  const cancel = () => clearTimeout(timer);

  element.addEventListener('pointerdown', (event) => {
    cancel();
    isDone = false;
    if (event.button !== 0) return;
    start = event;
    timer = window.setTimeout(() => {
      isDone = true;
      swallowNextClick();
      run(event.target as Element, event);
    }, longEnough);
  });
  element.addEventListener('pointermove', ({ clientX, clientY }) => {
    if (Math.hypot(clientX - start.clientX, clientY - start.clientY) > steadiness) cancel();
  });
  for (const end of ['pointerup', 'pointercancel', 'pointerleave']) element.addEventListener(end, cancel);
  element.addEventListener('contextmenu', (event) => {
    event.preventDefault();
    // Some phones send this for a long press as well, with the finger still down.
    const isTouch = event.pointerType === 'touch';
    if (isDone && isTouch) return;
    cancel();
    isDone = true;
    if (isTouch) swallowNextClick();
    run(event.target as Element, event);
  });
}

/** Arrow keys, Home and End move through a strip of tabs and open the tab they reach. */
export function tabKeys(event: KeyboardEvent): void {
  const strip = event.currentTarget as HTMLElement;
  const tabs = [...strip.querySelectorAll<HTMLElement>('[role=tab]:not([hidden])')];
  const forward = getComputedStyle(strip).direction === 'rtl' ? 'ArrowLeft' : 'ArrowRight';
  const at = tabs.indexOf(document.activeElement as HTMLElement);
  const steps: Record<string, number> = { ArrowLeft: at - 1, ArrowRight: at - 1, [forward]: at + 1, Home: 0, End: -1 };
  if (!(event.key in steps)) return;
  event.preventDefault();
  const next = tabs.at(steps[event.key] % tabs.length);
  next?.focus();
  next?.click();
}

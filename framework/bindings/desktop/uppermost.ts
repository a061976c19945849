/** Leaves what lies over the page, as Escape does: a menu, a window that may ask first, or a widget that fills the page. */
export function leaveUppermost(): boolean {
  const menu = document.querySelector<HTMLElement>('.menu:popover-open');
  const window = [...document.querySelectorAll('dialog:modal')].at(-1);
  const widget = document.querySelector<HTMLElement>('.widget:popover-open');
  if (menu) menu.hidePopover();
  else if (window) window.dispatchEvent(new Event('cancel', { cancelable: true }));
  else widget?.hidePopover();
  return Boolean(menu ?? window ?? widget);
}

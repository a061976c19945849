import { frameworkText } from '../../core/bundles';
import { isEntered, markEntered } from '../../core/session';
import { askUser } from '../../forms/dialogs';

const lock = 'portal-window';

/**
 * False when all windows were closed since the login: whoever opens the portal then logs in again. A window that closes can't
 * sign off by itself, for a reload looks the same to it.
 */
export async function mayEnter(): Promise<boolean> {
  const { locks } = navigator as Partial<Navigator>;
  // Held as long as the window is open, also while the browser lets it sleep.
  const others = (await locks?.query())?.held?.filter(({ name }) => name === lock) ?? [];
  void locks?.request(lock, { mode: 'shared' }, () => new Promise(() => {}));
  if (locks && !isEntered() && !others.length) return false;
  markEntered();
  return true;
}

const typed = 'data-typed';
const inWidget = '.widget-content:has(> .form-actions) > .vyr-form';

addEventListener('input', ({ target }) => (target as Element).closest(`.window .vyr-form, ${inWidget}`)?.setAttribute(typed, ''));

/** Once it has been sent, a form in a widget stands there empty. */
const holdsText = (form: Element): boolean =>
  [...form.querySelectorAll<HTMLInputElement>(':is(input:not([type=checkbox], [type=radio], [type=hidden]), textarea):enabled')].some(
    ({ value }) => value.trim(),
  );
const isBegun = (page: ParentNode): boolean => [...page.querySelectorAll(`${inWidget}[${typed}]`)].some(holdsText);

/** Whoever reloads or closes the window is asked first when a form would be lost. */
addEventListener('beforeunload', (event) => {
  if (document.querySelector(`.window [${typed}]`) || isBegun(document)) event.preventDefault();
});

/** The same for whoever turns to another page of the portal: what stands in a widget goes with it. */
export function leaveForms(page: Element, leave: () => void): void {
  if (!isBegun(page)) return leave();
  const question = { dialogType: 'USERDEFINED', dialogStyle: 'YES_NO' } as const;
  askUser({ ...question, title: frameworkText('LBL_WARN'), message: frameworkText('LBL_CANCEL_CONFIRM') }, leave);
}

import { frameworkText } from '../../core/bundles';
import { askUser } from '../../forms/dialogs';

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

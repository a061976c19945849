// A form in a widget has no way out of its own: it goes with the page that the user leaves.
import { frameworkText } from '../core/bundles';
import { askUser } from '../forms/dialogs';

export const typed = 'data-typed';
const inWidget = '.widget-content:has(> .form-actions) > .vyr-form';

addEventListener('input', ({ target }) => (target as Element).closest(`.window .vyr-form, ${inWidget}`)?.setAttribute(typed, ''));

/** Once it has been sent, a form in a widget stands there empty. */
const holdsText = (form: Element): boolean =>
  [...form.querySelectorAll<HTMLInputElement>(':is(input:not([type=checkbox], [type=radio], [type=hidden]), textarea):enabled')].some(
    ({ value }) => value.trim(),
  );
const begunIn = (page: ParentNode): Element[] => [...page.querySelectorAll(`${inWidget}[${typed}]`)].filter(holdsText);
export const isBegun = (page: ParentNode): boolean => begunIn(page).length > 0;

/** Leaves a page of the portal. If a form would be lost with it, the user is asked first. */
export function leaveForms(page: Element, leave: () => void): void {
  const begun = begunIn(page);
  if (!begun.length) return leave();
  const question = { dialogType: 'USERDEFINED', dialogStyle: 'YES_NO' } as const;
  askUser({ ...question, title: frameworkText('LBL_WARN'), message: frameworkText('LBL_CANCEL_CONFIRM') }, () => {
    // The user must not be asked twice about the same forms.
    for (const form of begun) form.removeAttribute(typed);
    leave();
  });
}

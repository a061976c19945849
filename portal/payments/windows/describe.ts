// Describes a window that opens in place of a form. Its texts are those of the form, or of another bundle.
import { frameworkText } from '../../../framework/core/bundles';
import { VYRFORMCONTAINER } from '../../../framework/forms/containers';
import { refuse, text } from '../../shell/ask';
import { get } from '../../shell/fields';
import { join, type Rule, type Steps } from '../../shell/form';
import { opened } from '../../shell/saved';
import { defineWindow, type Window } from '../../shell/window';
import { standingInstruction } from '../core/codes';
import type { OwnWindow } from './stand-in';

interface Description extends Omit<Window, 'formId' | 'title' | 'bar' | 'buttons'>, Partial<Pick<Window, 'bar'>> {
  /** The steps of its buttons, from left to right. */
  steps?: Record<string, Steps>;
}

/** A regular payment that was made on a phone: sent from here, it would leave only once, or again and again without a word about it. */
const refuseRegular: Rule = (fm) => {
  if (get(fm, 'Mode_Obj') !== 'edit' || opened(fm).ACTION !== standingInstruction.functionCode) return undefined;
  VYRFORMCONTAINER.closeForm(fm);
  return refuse(frameworkText('MSG_NO_FORM', 'This can not be changed here. You can delete it and make a new one.'), 'LBL_MESSAGE');
};

export function describeWindow(
  { id, forms: [{ form }], isOnce }: OwnWindow,
  { bundleKey = form, steps = {}, on = {}, ...more }: Description,
): void {
  defineWindow({
    formId: id,
    title: text(`LBL_${id}`, bundleKey),
    bundleKey,
    width: 760,
    bar: Object.keys(steps),
    buttons: { [id]: steps },
    on: isOnce ? join({ vyrpostmodelload: { form: refuseRegular } }, on) : on,
    ...more,
  });
}

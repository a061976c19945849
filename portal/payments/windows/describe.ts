// Describes a window that opens in place of a form. Its texts are those of the form, or of another bundle.
import { text } from '../../shell/ask';
import { defineWindow, type Window } from '../../shell/window';
import type { Steps } from '../../shell/form';
import type { OwnWindow } from './stand-in';

interface Description extends Omit<Window, 'formId' | 'title' | 'bar' | 'buttons'>, Partial<Pick<Window, 'bar'>> {
  /** The steps of its buttons, from left to right. */
  steps?: Record<string, Steps>;
}

export function describeWindow({ id, forms: [{ form }] }: OwnWindow, { bundleKey = form, steps = {}, ...more }: Description): void {
  defineWindow({
    formId: id,
    title: text(`LBL_${id}`, bundleKey),
    bundleKey,
    width: 760,
    bar: Object.keys(steps),
    buttons: { [id]: steps },
    ...more,
  });
}

// Steps that the buttons of any form are made of.
import { defaultActionBtnHandler } from '../../framework/forms/actions';
import { VYRFORMCONTAINER } from '../../framework/forms/containers';
import { refuse } from './ask';
import type { Step } from './form';

/** Hands the form to the button's own way: files, confirmation, signature, request, outcome. */
export const send: Step = (_fm, button) => defaultActionBtnHandler(button);

export const close: Step = (fm) => VYRFORMCONTAINER.closeForm(fm);

/** Takes values out of what is sent, because they are only there to be read. */
export const drop = (...fields: string[]): Step => (fm) => {
  for (const field of fields) delete fm.model.md[field];
};

/** Ends the button with a message unless all these fields have values. */
export const needs = (message: string, ...fields: string[]): Step => (fm) =>
  (fields.every((field) => fm.model.getValue(field)) ? undefined : refuse(message));

// Steps that the buttons of any form are made of.
import { defaultActionBtnHandler } from '../../framework/forms/actions';
import { VYRFORMCONTAINER } from '../../framework/forms/containers';
import { confirmed, refuse, text } from './ask';
import { get, isZero } from './fields';
import { change, isComplete, pick, same, type Ids, type Patch, type Step } from './form';
import { reopen } from './open';
import { choicesIn, ownedBy } from './owned';
import { isShown } from './refusals';

/** Hands the form to the button's own way: files, confirmation, signature, request, outcome. */
export const send: Step = (_fm, button) => defaultActionBtnHandler(button);

/** Sends the files that wait in the form. Goes on once the bank has them all. */
export const sendFiles: Step = (fm) => fm.isUploadPanelValid() && fm.sendFiles();

export const close: Step = (fm) => VYRFORMCONTAINER.closeForm(fm);
/** Stands before `close` where something may have been typed: nobody gives that up by mistake. */
export const mayLeave: Step = (fm) => !fm.isTouched || confirmed('ERR_MSG_CANCEL', 'LBL_MESSAGE');

/**
 * Goes on with the same form in another container: only to be read, where it is confirmed or withdrawn by buttons of its own, or back
 * from there to be changed, which needs no complete form.
 */
export const moveTo =
  (container: string, mode?: 'view'): Step =>
  async (fm) =>
    (mode !== 'view' || (await isComplete(fm))) && reopen(fm, { container, mode, exit: 'CANCEL' });

/**
 * Empties what the user can fill in, once they have agreed, and all that belongs to their choices. It then has its defaults again; `kept` are
 * fields that could be filled in, but hold what the bank has said. Forms ask in one of two ways.
 */
export const clear =
  ({ kept = [], ...defaults }: Patch & { kept?: Ids } = {}, question = 'ERR_MSG_CLEAR', title = 'LBL_MESSAGE'): Step =>
  async (fm) => {
    if (!(await confirmed(question, title))) return false;
    const known = pick(fm.getModelData(), same(...kept));
    const chosen = choicesIn(fm).filter((field) => get(fm, field) || fm.firstData[field]);
    fm.reset();
    if (kept.length) change(fm, { set: known });
    change(fm, { empty: chosen.filter((field) => !get(fm, field)).flatMap((field) => ownedBy(fm, field)) });
    change(fm, defaults);
  };

/** Takes values out of what is sent, because they are only there to be read. */
export const drop =
  (...fields: string[]): Step =>
  (fm) => {
    for (const field of fields) delete fm.model.md[field];
  };

/** Ends the button with a message unless all these fields have values. */
export const needs =
  (message: string, ...fields: string[]): Step =>
  (fm) =>
    fields.every((field) => get(fm, field)) ? undefined : refuse(message);

/** Ends the button at the first field that is wrong, which says so itself. A hidden one isn't asked yet: another field comes first. */
const marksFirst =
  (isWrong: (value: string) => boolean) =>
  (messages: Record<string, string>): Step =>
  (fm) => {
    const field = Object.keys(messages).find((id) => isShown(fm.findField(id)) && isWrong(get(fm, id)));
    if (!field) return undefined;
    change(fm, { mark: { [field]: text(messages[field]) }, focus: field });
    return false;
  };

/** Field -> what it says without a value. */
export const required = marksFirst((value) => !value);
/** Field -> what an amount says that isn't above zero. */
export const aboveZero = marksFirst((amount) => isZero(amount) || amount.startsWith('-'));

// A window that does all that the form does in whose place it stands, in the words of its texts: only the fields are listed here.
import { VABR, VFLR } from '../../../framework/core/registries';
import { text } from '../../shell/ask';
import { defineWindow, type Window } from '../../shell/window';
import type { ActionButtonConfig } from '../../../framework/forms/action-button';
import type { OwnWindow } from './stand-in';

/** The file with the form's rules comes first. `actions` are its buttons, from left to right. */
export function likeForm(
  { id, forms: [{ form, container }] }: OwnWindow,
  items: Window['items'],
  actions: readonly string[],
  more: Pick<Window, 'tools'> = {},
): void {
  const say = (key: string): string => text(`LBL_${key}`, form);
  const bar = Object.fromEntries(actions.map((action) => [action, say(action)]));
  defineWindow({ formId: id, title: say(id), bundleKey: form, width: 760, items, bar, ...more });
  VFLR.registerListener(id, VFLR.getListener(form)!);
  for (const action of actions)
    VABR.registerHandler(action, id, (button: ActionButtonConfig) => VABR.executeHandler(action, container, button));
}

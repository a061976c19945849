// Windows whose fields and buttons stand in the code: those that only the app knows, and those that the bank may describe itself.
import { VYRFORMCONTAINER, type WindowTools } from '../../framework/forms/containers';
import { usualForms, VFR } from '../../framework/forms/definitions';
import { barOf, usualPlace, type Bar } from './bars';
import { defineForm, type Form, type Row } from './form';
import type { FormDefinition, ItemMetadata } from '../../framework/forms/items';
import type { FormManager } from '../../framework/forms/manager';

export interface Window extends Form, Pick<FormDefinition, 'bundleKey' | 'totalColumns'> {
  title: string;
  items: ItemMetadata[];
  bar: Bar;
  /** On the desktop: pixels, and what its header offers. */
  width?: number;
  tools?: WindowTools;
}

/** Unless an item says otherwise it shows, takes the user's values, and is labelled with the text of its own ID. */
const withDefaults = (item: ItemMetadata): ItemMetadata => ({
  visibleInd: 'Y',
  editableInd: 'Y',
  displayNmKey: item.itemId,
  ...item,
  ...(item.children && { children: item.children.map(withDefaults) }),
});

/** Only the app knows it: the bank is never asked for it. Its container has the form's ID, for `buttons` and `openForm` alike. */
export function defineWindow({ title, items, bar, bundleKey, totalColumns, width, tools, ...form }: Window): void {
  const { formId } = form;
  VFR.addFormDef(formId, { formId, formTitle: title, bundleKey, totalColumns, children: items.map(withDefaults) });
  VYRFORMCONTAINER.addContainer({
    CONTAINER_ID: formId,
    FORM_ID: formId,
    BUNDLE_KEY: bundleKey,
    CONTEXT_FORM_RENDER: 'WINDOW',
    EXIT_ACTION: 'CUSTOM',
    WINWIDTH: width,
    tools,
    ACTIONS: barOf(formId, bar),
  });
  defineForm(form);
}

interface UsualWindow extends Pick<Window, 'formId' | 'items' | 'tools'> {
  title?: string;
  /** Where its labels are, if not in a bundle of its own. */
  bundleKey?: string;
  /** Container ID -> its buttons. */
  containers: Record<string, Bar>;
  /** It shows also when the bank can't be asked how. */
  tellsOutcome?: boolean;
}

/** How one of the bank's forms looks, in one container or several, unless the bank describes it. Its rules are the same either way: see `defineForm`. */
export function usualWindow({ formId, title, bundleKey = formId, items, tools, containers, tellsOutcome }: UsualWindow): void {
  usualForms.add(formId, { formId, formTitle: title, bundleKey, children: items.map(withDefaults) }, tellsOutcome);
  for (const [container, bar] of Object.entries(containers)) usualPlace(container, formId, bar, { tools }, tellsOutcome);
}

/** What such a window sends its data with. */
export const saveFields = (status: string, data: Row, more: Row = {}): Row => ({
  INPUT_TXN_STATUS: status,
  INPUT_CUST_TYPE: 'C',
  INPUT_CONFIRMATION: 'C',
  INPUT_CHANNEL_ID: '3',
  JSON_DATA: JSON.stringify(data),
  JSON_TO_HASH_MAP_SUPPORT_FLAG: 'JSON_DATA',
  ...more,
});

/** What a form draws itself, for `vyrexternalplugin`: made once, however often the form asks for it. */
export function drawnOnce(make: (fm: FormManager) => HTMLElement): (fm: FormManager) => HTMLElement {
  const made = new WeakMap<FormManager, HTMLElement>();
  return (fm) => {
    const element = made.get(fm) ?? make(fm);
    made.set(fm, element);
    return element;
  };
}

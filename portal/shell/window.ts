// A window whose fields and buttons stand in the code, where the bank has no description of them.
import { usualContainers, VYRFORMCONTAINER, type WindowTools } from '../../framework/forms/containers';
import { usualForms, VFR } from '../../framework/forms/definitions';
import { defineForm, type Form, type Row } from './form';
import type { ActionButtonRecord } from '../../framework/forms/action-button';
import type { FormDefinition, ItemMetadata } from '../../framework/forms/items';
import type { FormManager } from '../../framework/forms/manager';

export interface Window extends Form, Pick<FormDefinition, 'bundleKey' | 'totalColumns'> {
  title: string;
  items: ItemMetadata[];
  /** Action ID -> label, from left to right. */
  bar: Record<string, string>;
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

/** Buttons that the app describes itself, from left to right: action ID -> label. Also for `frame` of an opening that has others than usual. */
export const barOf = (CONTAINER_ID: string, bar: Record<string, string>): ActionButtonRecord[] =>
  Object.entries(bar).map(([ACTION_ID, LABEL], index) => ({
    ACTION_ID,
    LABEL,
    CONTAINER_ID,
    POSITION: String(index + 1),
    ACTION_TYPE: /(^|_)(CANCEL|CLOSE|BACK|CLEAR|LEAVE|REJECT)$/.test(ACTION_ID) ? 'NEGATIVE' : 'POSITIVE',
  }));

interface UsualWindow {
  formId: string;
  title?: string;
  items: ItemMetadata[];
  /** Container ID -> its buttons. */
  containers: Record<string, ActionButtonRecord[]>;
  /** It shows also when the bank can't be asked how. */
  tellsOutcome?: boolean;
}

/** A window that the portal opens by itself, in one container or several. The bank may describe it otherwise. Its labels are those of the bank's texts for the form. */
export function usualWindow({ formId, title, items, containers, tellsOutcome }: UsualWindow): void {
  const children = items.map(withDefaults);
  usualForms.add(formId, { formId, formTitle: title, bundleKey: formId, children }, tellsOutcome);
  for (const [CONTAINER_ID, ACTIONS] of Object.entries(containers)) {
    const container = { CONTAINER_ID, FORM_ID: formId, BUNDLE_KEY: formId, EXIT_ACTION: 'CUSTOM', ACTIONS } as const;
    usualContainers.add(CONTAINER_ID, container, tellsOutcome);
  }
}

/** Its container has the form's ID, for `buttons` and `openForm` alike. */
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

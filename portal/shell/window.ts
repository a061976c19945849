// Windows whose fields and buttons stand in the code: those that only the app knows, and those that the bank may describe itself.
import { usualContainers, VYRFORMCONTAINER, type WindowTools } from '../../framework/forms/containers';
import { usualForms, VFR } from '../../framework/forms/definitions';
import { defineForm, type Form, type Row } from './form';
import type { Codes } from './ask';
import type { ActionButtonRecord } from '../../framework/forms/action-button';
import type { FormDefinition, ItemMetadata } from '../../framework/forms/items';
import type { FormManager } from '../../framework/forms/manager';

/** The buttons, from left to right, by action ID: their labels, or what else is special about them. The others have their labels in the window's bundle. */
type Bar = readonly string[] | Record<string, string | Partial<ActionButtonRecord>>;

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

const asRecord = (button: string | Partial<ActionButtonRecord>) => (typeof button === 'string' ? { LABEL: button } : button);

/** Also for `frame` of an opening that has other buttons than usual. */
export const barOf = (CONTAINER_ID: string, bar: Bar): ActionButtonRecord[] =>
  (Array.isArray(bar) ? bar.map((id) => [id, {}]) : Object.entries(bar)).map(([ACTION_ID, button], index) => ({
    ACTION_ID,
    CONTAINER_ID,
    POSITION: String(index + 1),
    ACTION_TYPE: /(^|_)(CANCEL|CLOSE|BACK|CLEAR|LEAVE|REJECT)$/.test(ACTION_ID) ? 'NEGATIVE' : 'POSITIVE',
    ...asRecord(button),
  }));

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
  /** Container ID -> its buttons. */
  containers: Record<string, Bar>;
  /** It shows also when the bank can't be asked how. */
  tellsOutcome?: boolean;
}

/** How one of the bank's forms looks, in one container or several, unless the bank describes it. Its rules are the same either way: see `defineForm`. */
export function usualWindow({ formId, title, items, tools, containers, tellsOutcome }: UsualWindow): void {
  usualForms.add(formId, { formId, formTitle: title, bundleKey: formId, children: items.map(withDefaults) }, tellsOutcome);
  for (const [CONTAINER_ID, bar] of Object.entries(containers)) {
    const ACTIONS = barOf(CONTAINER_ID, bar);
    usualContainers.add(
      CONTAINER_ID,
      { CONTAINER_ID, FORM_ID: formId, BUNDLE_KEY: formId, EXIT_ACTION: 'CUSTOM', tools, ACTIONS },
      tellsOutcome,
    );
  }
}

/** Where a form is read once more before it is sent, or taken back to be changed. Only the portal knows this place: the bank need not describe it. */
export const usualSummary = (CONTAINER_ID: string, FORM_ID: string, bar: Bar): void =>
  usualContainers.add(CONTAINER_ID, {
    CONTAINER_ID,
    FORM_ID,
    BUNDLE_KEY: CONTAINER_ID,
    EXIT_ACTION: 'CUSTOM',
    ACTIONS: barOf(CONTAINER_ID, bar),
  });

/** The button that sends a transaction for approval, once its summary is confirmed and signed: for `containers`. */
export const sending = (container: string, { product, subProduct, function: functionCode, page }: Codes): Partial<ActionButtonRecord> => ({
  EVENT_ID: `${container}_SUBMIT`,
  PRODUCT_CODE: product,
  SUBPRODUCT_CODE: subProduct,
  FUNCTION_CODE: functionCode,
  PAGE_CODE: page,
  ACTION_CODE: 'SAVE_TXN',
  AUTH_TYPE: 'O',
  EVENT_PREPROCESSORS: { PRECONFIRM: 'Y', REAUTH: 'Y' },
});

/** The same in the summary itself. */
export const sendingRead = (container: string, codes: Codes): Partial<ActionButtonRecord> => ({
  ...sending(container, codes),
  REQUEST_TYPE: 'VALIDATE',
  EVENT_PREPROCESSORS: { REAUTH: 'Y' },
});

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

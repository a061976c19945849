import type { About, ActionRecord, FormItem, Share } from '../share';
import type { Fields } from '../transactions';
import { words, type Pair } from '../words';

/** The kinds of form items. */
type Kind =
  | 'TEXT'
  | 'PASSWORD'
  | 'TEXTAREA'
  | 'AMOUNT'
  | 'DATE'
  | 'SPINNER'
  | 'COMBO'
  | 'AUTO_SUGGEST'
  | 'EDITABLE_LOOKUP'
  | 'CHECKBOX_GROUP'
  | 'RADIO_GROUP'
  | 'HTML_EDITOR'
  | 'HIDDEN'
  | 'UPLOADPANEL'
  | 'WIDGETPANEL'
  | 'ITEM_SELECTOR'
  | 'CHECKBOX'
  | 'RATE'
  | 'STATIC'
  | 'DISPLAY'
  | 'STATIC_AMOUNT'
  | 'STATIC_DATE'
  | 'STATIC_TEXTAREA'
  | 'LABEL'
  | 'TITLE'
  | 'LOGO'
  | 'IMAGEPANEL'
  | 'BUTTON'
  | 'HYPERLINK'
  | 'EXTERNAL_PLUGIN'
  | 'COMPOSITE'
  | 'FIELD-SET'
  | 'PANEL'
  | 'INFOPANEL'
  | 'LINE'
  | 'MANDATORY_TEXT'
  | 'COND_MANDATORY_TEXT'
  | 'TABPANEL'
  | 'FORM';
type Amount = 'AMOUNT' | 'RATE' | 'STATIC_AMOUNT';

/** Settings that only these kinds of items read. On any other they would do nothing, and don't compile. */
interface Readers {
  minValue: 'SPINNER';
  maxValue: 'SPINNER';
  maxNumLines: 'TEXTAREA' | 'ITEM_SELECTOR' | 'WIDGETPANEL';
  resizableInd: 'WIDGETPANEL';
  preConfig: 'CHECKBOX_GROUP';
  linkedCurrComp: Amount;
  appendCurrencyMode: Amount;
  integrallength: 'AMOUNT' | 'RATE';
  decimallength: Amount;
  allowNegative: 'AMOUNT';
  includeSelectInd: 'COMBO';
  widgetId: 'EDITABLE_LOOKUP' | 'WIDGETPANEL';
  fileTypes: 'UPLOADPANEL';
  maxFileSize: 'UPLOADPANEL';
  initialMultiplicity: 'FORM';
}
interface SharedSettings extends Fields {
  /** Keys and their texts: as list entries, or as the boxes and radios of a group. */
  choices?: Record<string, Pair>;
  items?: Item[];
}
type ItemSettings<K extends Kind> = SharedSettings & { [setting in keyof Readers]?: K extends Readers[setting] ? unknown : undefined };
/** An item with an empty label shows none. */
export type Item = { [K in Kind]: [type: K, id: string, label?: Pair, settings?: ItemSettings<K>] }[Kind];

export const needed = <Settings extends SharedSettings>(settings = {} as Settings): Settings & { requiredInd: string } => ({
  requiredInd: 'Y',
  ...settings,
});

/** An amount with the currency that another field of the form holds. */
export const inCurrency = (field: string) => ({ linkedCurrComp: field, appendCurrencyMode: 'SUFFIX' });

type Texts = Record<string, Pair>;

function choiceSettings(type: string, itemId: string, choices: Record<string, Pair>, texts: Texts): Fields {
  const entries = Object.entries(choices);
  if (!/^CHECKBOX$|_GROUP$/.test(type)) return { addData: entries.map(([rawKey, text]) => ({ rawKey, rawValue: words(...text) })) };
  // Two boxes of a form may both say "Y", and mean different things.
  const rawKeys = entries.map(([key, text]) => ((texts[`LBL_${key}`] ?? text) === text ? key : `${itemId}_${key}`));
  entries.forEach(([, text], index) => void (texts[`LBL_${rawKeys[index]}`] = text));
  return { rawKeys, rawValues: Object.keys(choices) };
}

/**
 * Labels become texts of the form's bundle, found by the item's ID. They come first: a choice may have the name of an item. A row's only field
 * goes by the name of the row.
 */
const labelsOf = (items: readonly Item[], row?: Pair): Texts =>
  Object.assign(
    {},
    ...items.map(([type, itemId, label = row, { items: inside = [] } = {}]) => ({
      ...(label && { [`LBL_${itemId}`]: label }),
      ...labelsOf(inside, type === 'COMPOSITE' && inside.length === 1 ? label : undefined),
    })),
  );

function formItem([itemType, itemId, label, { choices, items, ...settings } = {}]: Item, formId: string, texts: Texts): FormItem {
  return {
    itemId,
    itemType,
    formId,
    displayNmKey: label ? itemId : '',
    visibleInd: 'Y',
    editableInd: 'Y',
    requiredInd: 'N',
    readOnlyInd: 'N',
    ...(choices && choiceSettings(itemType, itemId, choices, texts)),
    ...settings,
    ...(items && { children: items.map((item) => formItem(item, itemType === 'FORM' ? itemId : formId, texts)) }),
  };
}

export interface Button {
  label: Pair;
  /** The action that the server carries out; without one the button only runs the app's code. */
  action?: string;
  /** The right that the user needs, where the button itself sends nothing. */
  needs?: string;
  negative?: boolean;
  /** Show what will be sent, and ask for a one-time password, before it is sent. */
  preconfirm?: boolean;
  sign?: boolean;
}

/** The usual buttons. This one shows what will be sent, and asks for the signature before that. */
export const goOn: Button = { label: ['Continue', 'متابعة'], action: 'SAVE_TXN', preconfirm: true, sign: true };
export const saveDraft: Button = { label: ['Save draft', 'حفظ كمسودة'], action: 'DRAFT_TXN' };
export const clear: Button = { label: ['Clear', 'مسح'], negative: true };

/** Buttons below a form with a file, and below the same form once the bank has read the file and waits for the user to confirm it. */
export const fileButtons: Record<string, Button> = { SUBMIT: { label: ['Continue', 'متابعة'], needs: 'SAVE_TXN' }, CLEAR: clear };
export const confirmButtons: Record<string, Button> = {
  CONFIRM: { label: ['Send', 'إرسال'], needs: 'SAVE_TXN' },
  BACK: { label: ['Back', 'رجوع'], negative: true },
  CANCEL: { label: ['Drop', 'إلغاء'], negative: true },
};

/** `hostCode` is for the few functions that the host calls by another code. */
export type Codes = [product: string, subProduct: string, functionCode: string, pageCode: string, hostCode?: string];

interface FormData {
  id: string;
  title: Pair;
  items: Item[];
  bundle?: string;
  totalColumns?: string;
  about?: About;
}

/** A form without a container of its own: a sub-form, or one that the app opens in some other container. */
export function form({ id, title, items, bundle = id, totalColumns, about = {} }: FormData): Share {
  const texts = labelsOf(items);
  const children = items.map((item) => formItem(item, id, texts));
  const definition = { formTitle: words(...title), bundleKey: bundle, totalColumns, children };
  return { forms: { [id]: definition }, about: { [id]: about }, texts: { [bundle]: texts } };
}

/** The form that one company has in the place of everybody else's. */
export const formFor = (company: string, { forms = {}, texts }: Share): Share => ({
  forms: Object.fromEntries(Object.entries(forms).map(([id, definition]) => [`${id} ${company}`, definition])),
  texts,
});

interface ContainerData {
  id: string;
  form: string;
  codes: Codes;
  /** By action ID, in the order of the bar. */
  buttons: Record<string, Button>;
  bundle?: string;
  exit?: 'CANCEL' | 'CLOSE' | 'CUSTOM';
}

/** The frame around a form: its buttons, and what they send. */
export function container({ id, form: formId, codes, buttons, bundle = formId, exit = 'CANCEL' }: ContainerData): Share {
  const [PRODUCT_CODE, SUBPRODUCT_CODE, FUNCTION_CODE, PAGE_CODE, HOST_CODE = FUNCTION_CODE] = codes;
  const actionRecord = (ACTION_ID: string, index: number): ActionRecord => {
    const { action = '', needs = action, negative, preconfirm, sign } = buttons[ACTION_ID];
    return {
      ACTION_ID,
      PRODUCT_CODE,
      SUBPRODUCT_CODE,
      FUNCTION_CODE,
      PAGE_CODE,
      ACTION_CODE: action,
      ENTITLED_ACTION: needs,
      CONTAINER_ID: id,
      EVENT_ID: action && `${id}_${ACTION_ID}`,
      EVENT_TYPE: action && 'FIN',
      HOST_CODE,
      REQUEST_TYPE: sign ? 'VALIDATE' : 'CONFIRM',
      ACTION_TYPE: negative ? 'NEGATIVE' : 'POSITIVE',
      POSITION: String(index + 1),
      AUTH_TYPE: sign ? 'O' : '',
      EVENT_PREPROCESSORS: { PRECONFIRM: preconfirm ? 'Y' : 'N', REAUTH: sign ? 'Y' : 'N' },
    };
  };
  return {
    containers: {
      [id]: {
        CONTAINER_ID: id,
        FORM_ID: formId,
        BUNDLE_KEY: bundle,
        EXIT_ACTION: exit,
        CONTEXT_FORM_RENDER: 'APP',
        BTN_POSN: {},
        ACTIONS: Object.keys(buttons).map(actionRecord),
      },
    },
    texts: { [bundle]: Object.fromEntries(Object.entries(buttons).map(([actionId, { label }]) => [`LBL_${actionId}`, label])) },
  };
}

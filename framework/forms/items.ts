import { binding } from '../core/binding';
import { PRB } from '../core/bundles';
import { asList } from '../core/lists';
import { systemPreferences } from '../core/preferences';
import { isEmpty, isString } from '../core/vyr';
import { toChoices, type Choice } from './choices';
import { DEFAULT_FORM_MODE, EDIT_MODE } from './constants';
import { listRows, type FormModel } from './model';
import type { FormItem } from '../binding';
import type { FormManager } from './manager';

export type Flag = 'Y' | 'N';
/** "view", "edit", or one of them by form ID, where "global" covers every other form. */
export type FormMode = string | Record<string, string>;

/** One item of a form as the server describes it. Each kind of item reads further keys of its own. */
export interface ItemMetadata {
  itemId: string;
  /** TEXT, AMOUNT, COMBO, FIELD-SET and the other kinds of the table below. */
  itemType: string;
  formId?: string;
  /** "Y": the item is a sub-form. */
  formInd?: Flag;
  mode?: FormMode;
  editableInd?: Flag;
  readOnlyInd?: Flag;
  requiredInd?: Flag;
  conditionalInd?: Flag;
  visibleInd?: Flag;
  includeSelectInd?: Flag;
  plainLbl?: string;
  displayNmKey?: string;
  bundleKey?: string;
  labelAlignType?: string;
  itemCls?: string;
  maxLength?: number | string;
  minLength?: number | string;
  vType?: string;
  allowSpaces?: boolean;
  globalRe?: string | RegExp;
  invalidText?: string;
  blankText?: string;
  rawKeys?: string[];
  rawValues?: string[];
  addData?: Choice[];
  totalColumns?: number | string;
  children?: ItemMetadata[];
  /** Of an item with others in it: their list entries, by item ID. */
  additionalData?: Record<string, Choice[]>;
  hidden?: boolean;
  /** Among several columns: it begins a new line. */
  startsRow?: boolean;
  disabled?: boolean;
  readOnly?: boolean;
  /** Of a sub-form: it repeats, row by row. Of any other item: it belongs to row `index` of the sub-form `multiFormId`. */
  multiInd?: boolean;
  index?: number;
  multiFormId?: string;
  [setting: string]: unknown;
}

/** What a listener changes about an item before the form is drawn. */
export type ItemSettings = Partial<ItemMetadata>;

/** What a field class is made with. */
export interface ItemConfig extends ItemMetadata {
  xtype: string;
  formId: string;
  fm: FormManager;
  model: FormModel;
}

export interface FormDefinition {
  formId?: string;
  formTitle?: string;
  formDesc?: string;
  bundleKey?: string;
  formLogo?: string;
  totalColumns?: number | string;
  children?: ItemMetadata[];
  /** List entries by item ID. */
  additionalData?: Record<string, Choice[]>;
}

/** A form that joins the main form, above or below it. */
export interface SubForm {
  formId: string;
  mode?: FormMode;
  direction?: string;
}

export interface LayoutConfig {
  totalColumns: number;
}

/** A form, ready to be drawn. */
export interface ProcessedForm {
  formTitle?: string;
  formDesc?: string;
  bundleKey?: string;
  formLogo?: string;
  layoutConf: LayoutConfig;
  formData: { formId: string; items: ItemConfig[] };
  /** Only for a sub-form. */
  formConfig?: SubForm;
}

/** The class that draws each kind of item. */
const XTYPES: Record<string, string> = {
  TEXT: 'vyr-textfield',
  PASSWORD: 'vyr-passwordfield',
  TEXTAREA: 'vyr-textarea',
  AMOUNT: 'vyr-amountfield',
  RATE: 'vyr-ratefield',
  DATE: 'vyr-datefield',
  SPINNER: 'vyr-spinnerfield',
  COMBO: 'vyr-combobox',
  AUTO_SUGGEST: 'vyr-autoSuggest',
  EDITABLE_LOOKUP: 'vyr-editablelookup',
  CHECKBOX: 'vyr-checkbox',
  CHECKBOX_GROUP: 'vyr-checkboxgroup',
  RADIO_GROUP: 'vyr-radiogroup',
  ITEM_SELECTOR: 'vyr-itemselector',
  HTML_EDITOR: 'vyr-htmleditor',
  HIDDEN: 'vyr-hidden',
  UPLOADPANEL: 'vyr-fileuploadpanel',
  WIDGETPANEL: 'vyr-widgetpanel',
  STATIC: 'vyr-staticfield',
  DISPLAY: 'vyr-displayfield',
  STATIC_AMOUNT: 'vyr-staticamountfield',
  STATIC_DATE: 'vyr-staticdatefield',
  STATIC_TEXTAREA: 'vyr-statictextarea',
  LABEL: 'vyr-label',
  LINE: 'vyr-line',
  MANDATORY_TEXT: 'vyr-mandatoryText',
  COND_MANDATORY_TEXT: 'vyr-conditionalMandatoryText',
  TITLE: 'vyr-title',
  LOGO: 'vyr-logo',
  IMAGEPANEL: 'vyr-imagepanel',
  BUTTON: 'vyr-button',
  HYPERLINK: 'vyr-hyperlink',
  EXTERNAL_PLUGIN: 'vyr-externalplugin',
  COMPOSITE: 'vyr-compositefield',
  'FIELD-SET': 'vyr-fieldset',
  PANEL: 'vyr-panel',
  INFOPANEL: 'vyr-infopanel',
  TABPANEL: 'vyr-tabpanel',
  FORM: 'vyr-formpanel',
};

/** Some classes have another in their place on a form that is only read. */
const READ_XTYPES: Record<string, string> = {
  'vyr-textfield': 'vyr-statictextarea',
  'vyr-textarea': 'vyr-statictextarea',
  'vyr-amountfield': 'vyr-staticamountfield',
  'vyr-datefield': 'vyr-staticdatefield',
};

/** A listener may turn an item into another kind, so the kind decides and not the type name that came with the item. */
function getXtype({ itemType, xtype }: ItemMetadata, mode: string): string {
  const usual = XTYPES[itemType] ?? String(xtype ?? itemType);
  return (mode === DEFAULT_FORM_MODE && READ_XTYPES[usual]) || usual;
}

/** Nobody can type there: it only says what the form holds. */
export const isOnlyRead = ({ xtype, readOnly, readOnlyInd }: ItemSettings): boolean =>
  readOnly === true || readOnlyInd === 'Y' || /^vyr-(static|display)/.test(String(xtype));

/** At a desk, a form's rules also show what the bank hides. */
export function startsHidden({ visibleInd, hidden }: ItemSettings): boolean {
  const isHidden = String(visibleInd).trim().toUpperCase() === 'N';
  return hidden === false && isHidden ? !binding().hidesUnmarkedItems : isHidden || hidden === true;
}

const isSubForm = ({ itemType, formInd }: ItemMetadata): boolean => itemType === 'FORM' || formInd === 'Y';

/** The creator's mode wins over `editableInd`, the item's own mode over both. */
export function getMode({ mode: own, formId = '', editableInd }: ItemSettings, mode?: FormMode): string {
  if (isString(own)) return own;
  if (isString(mode) && mode) return mode;
  if (mode) return (mode as Record<string, string>)[formId] ?? (mode as Record<string, string>).global ?? DEFAULT_FORM_MODE;
  return editableInd === 'Y' ? EDIT_MODE : DEFAULT_FORM_MODE;
}

const ALIGNED: Record<string, string> = { right: 'vyr-labelalign-right', left: 'vyr-labelalign-left', top: 'vyr-labelalign-top' };

/** Sub-forms and tab panels take the alignment as such; other items get a class for it. */
export function getLabelAlignType(item: ItemMetadata): string | undefined {
  if (item.itemType === 'BUTTON') return undefined;
  if (isSubForm(item)) return item.labelAlignType || 'top';
  if (item.itemType === 'TABPANEL') return item.labelAlignType || '';
  item.itemCls = `${item.itemCls ?? ''} ${ALIGNED[item.labelAlignType ?? ''] ?? ''}`;
  return undefined;
}

/** The listener may change everything about an item but the class that draws it. */
export function applyPreInitiConfig<Item extends ItemMetadata>(item: Item, preInitConfig: Record<string, ItemSettings>): Item {
  const settings = preInitConfig[item.itemId] ?? (isSubForm(item) ? preInitConfig[item.formId ?? ''] : undefined);
  return Object.assign(item, { ...settings, xtype: item.xtype });
}

/** The bundle of an item's texts: its own, that of the form around it, or the framework's. */
export function getBundleKey(item: { bundleKey?: unknown; owner?: FormItem; config?: { bundleKey?: unknown } }): string {
  const own = item.bundleKey || item.config?.bundleKey;
  if (own) return String(own);
  for (let { owner } = item; owner; { owner } = owner) {
    if (owner.xtype === 'vyr-formpanel' && owner.config?.bundleKey) return owner.config.bundleKey;
  }
  return PRB.getFWBundleKey();
}

/** An item's label, or nothing. In the responsive portal the bank may name an item in plain words where others have a key. */
export function getDisplayNameKey(item: ItemSettings): string {
  if (!isEmpty(item.plainLbl)) return item.plainLbl;
  if (isEmpty(item.displayNmKey)) return '';
  const key = `LBL_${item.displayNmKey}`;
  const words = () => (systemPreferences.getFramework() === 'jqtbs' ? String(item.displayNmKey) : '');
  return PRB.getBundleValue(getBundleKey(item), key) ?? PRB.getFWBundleValue(key) ?? words();
}

/** As messages name the field: without the marks of a mandatory one. */
export const getPlainLabel = (item: ItemSettings): string => getDisplayNameKey(item).replaceAll('*', '').trim();

interface FormCreatorConfig {
  formId: string;
  /** The form's definition; for a field set, its item. */
  metadata: Pick<FormDefinition, 'children' | 'totalColumns' | 'additionalData' | 'bundleKey'>;
  manager: FormManager;
  mode?: FormMode;
  /** Given to every item: the row of a repeating sub-form, for instance. */
  shared?: ItemSettings;
}

/** Turns metadata into what the field classes are made with. The metadata stays as it came: it serves the next form too. */
export class FormCreator {
  constructor(private readonly config: FormCreatorConfig) {}

  getForm(): ProcessedForm['formData'] {
    const { formId, metadata } = this.config;
    return { formId, items: (metadata.children ?? []).map((item) => this.getItemConfig(item)) };
  }

  getLayoutConfig(): LayoutConfig {
    return { totalColumns: Number(this.config.metadata.totalColumns) || 1 };
  }

  getFormFields(): ItemConfig[] {
    return this.getForm().items;
  }

  getItemConfig(metadata: ItemMetadata): ItemConfig {
    const { manager, mode, shared, metadata: form } = this.config;
    const item = applyPreInitiConfig(
      { bundleKey: form.bundleKey, ...metadata, ...shared, formId: this.formIdOf(metadata) },
      manager.preInitConfig,
    );
    item.labelAlignType = getLabelAlignType(item) ?? item.labelAlignType;
    const entries = item.addData ?? form.additionalData?.[item.itemId];
    item.addData = entries && toChoices(asList(entries));
    const itemMode = getMode(item, mode);
    const repeats = isSubForm(metadata) && metadata.multiInd;
    if (repeats) listRows(manager.model.getModelData(), item.itemId);
    return {
      ...item,
      xtype: repeats ? 'vyr-lazzyformpanel' : getXtype(item, itemMode),
      mode: item.children ? innerMode(item, mode) : itemMode,
      ...(item.children && { additionalData: { ...form.additionalData, ...item.additionalData } }),
      readOnly: item.readOnly || itemMode === DEFAULT_FORM_MODE,
      formId: item.formId ?? this.config.formId,
      fm: manager,
      model: manager.model,
    };
  }

  /** A sub-form goes by its own ID, any other item by that of the form around it. */
  private formIdOf(item: ItemMetadata): string {
    const { formId } = this.config;
    if (!isSubForm(item)) return item.formId ?? formId;
    return item.formId && item.formId !== formId ? item.formId : item.itemId;
  }
}

/** What an item's children start from: a row of fields has no say in it, other holders may have. */
const innerMode = ({ itemType, mode: own }: ItemMetadata, mode?: FormMode): FormMode | undefined =>
  itemType === 'COMPOSITE' ? mode : (own ?? mode);

/** The items inside a field set, panel, composite field, tab or sub-form. `shared` binds them to a row of a repeating one. */
export function createItems(item: ItemConfig, shared?: ItemSettings): ItemConfig[] {
  const { fm: manager, multiInd, multiFormId, index } = item;
  const row = multiFormId ? { multiInd, multiFormId, index } : undefined;
  return new FormCreator({ formId: item.formId, metadata: item, manager, mode: item.mode, shared: shared ?? row }).getFormFields();
}

/** A fetched definition as the manager hands it to the binding. */
export function processForm(manager: FormManager, definition: FormDefinition, subForm?: SubForm): ProcessedForm {
  const { formTitle, formDesc, bundleKey, formLogo } = definition;
  const { formId, mode } = subForm ?? manager;
  const creator = new FormCreator({ formId, metadata: definition, manager, mode });
  return {
    formTitle,
    formDesc,
    bundleKey,
    formLogo,
    layoutConf: creator.getLayoutConfig(),
    formData: creator.getForm(),
    ...(subForm && { formConfig: subForm }),
  };
}

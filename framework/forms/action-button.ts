import { frameworkText, PRB } from '../core/bundles';
import { isString } from '../core/vyr';
import type { BarItem, Params } from '../binding';
import type { ButtonSource } from './containers';
import type { FormManager } from './manager';
import type { ModelData } from './model';

/** What happens between the press and the request: "Y" or "N" for the steps, and IDs of forms. */
type PreProcessors = Record<string, string>;

/** A button as the server describes it. */
export interface ActionButtonRecord {
  ACTION_ID: string;
  CONTAINER_ID: string;
  /** Set only for a button that the app describes itself. */
  LABEL?: string;
  /** Empty: the button only runs the app's code. */
  EVENT_ID?: string;
  REQUEST_TYPE?: string;
  PRODUCT_CODE?: string;
  SUBPRODUCT_CODE?: string;
  FUNCTION_CODE?: string;
  ACTION_CODE?: string;
  PAGE_CODE?: string;
  HOST_CODE?: string;
  EVENT_TYPE?: string;
  ACTION_TYPE?: string;
  POSITION?: string;
  /** The kind of second factor. */
  AUTH_TYPE?: string;
  EVENT_PREPROCESSORS?: PreProcessors;
  /** Only on a way back: what it goes back to. */
  TXN_FORM_ID?: string;
  TXN_CONTAINER_ID?: string;
  IS_MULTIPLE_FORM_CONTAINER?: string;
}

/** What a press is about. */
interface ActionFields {
  buttonId: string;
  containerId: string;
  eventId?: string;
  requestType?: string;
  productCode?: string;
  subProdCode?: string;
  functionCode?: string;
  actionCode?: string;
  pageCode?: string;
  hostCode?: string;
  eventType?: string;
  authType?: string;
  eventPreProcessors?: PreProcessors;
  prevFormId?: string;
  prevContainerId?: string;
  formObj: FormManager;
  appWidget?: string;
  formConRenderType?: string;
  additionalConfig?: unknown;
  contextMenuConfig?: unknown;
  txnHeaderLabelAlign?: string;
  IS_MULTIPLE_FORM_CONTAINER?: string;
}

export interface ActionItem extends BarItem, ActionFields {
  buttonId: string;
}

/** What a button's handler gets. A handler may change it before it calls the default one. */
export interface ActionButtonConfig extends ActionFields {
  /** "DR" for a draft; without one the action's own status counts. */
  txnStatus?: string;
  /** What this press sends beside the form. The form itself stays as it is, for a user who comes back to it. */
  values?: ModelData;
  btnRef?: ActionItem;
  /** A handler may add parameters of the request; their names are in capitals. */
  [parameter: string]: unknown;
}

/** What a handler has added to the configuration under a parameter's name. */
export const addedParams = (config: ActionButtonConfig): Params =>
  Object.fromEntries(Object.entries(config).filter(([name, value]) => /^[A-Z][A-Z0-9_]*$/.test(name) && isString(value)));

export const NEGATIVE_BUTTON = 'portal_neg_btn';

/** The label of a button without a text of its own is that of the framework's button with the same ID. */
function labelOf({ ACTION_ID, LABEL }: ActionButtonRecord, { BUNDLE_KEY = '' }: ButtonSource): string {
  if (LABEL) return LABEL;
  const key = `LBL_${ACTION_ID}`;
  return PRB.getBundleValue(BUNDLE_KEY, key) ?? frameworkText(key, ACTION_ID);
}

export function toActionItem(
  record: ActionButtonRecord,
  source: ButtonSource,
  formObj: FormManager,
  press: (item: ActionItem) => void,
): ActionItem {
  return {
    text: labelOf(record, source),
    cls: record.ACTION_TYPE === 'NEGATIVE' ? NEGATIVE_BUTTON : undefined,
    btnPosition: source.BTN_POSN?.[record.ACTION_ID] ?? record.POSITION ?? '0',
    handler: (item) => press(item as ActionItem),
    buttonId: record.ACTION_ID,
    containerId: record.CONTAINER_ID,
    eventId: record.EVENT_ID,
    requestType: record.REQUEST_TYPE,
    productCode: record.PRODUCT_CODE,
    subProdCode: record.SUBPRODUCT_CODE,
    functionCode: record.FUNCTION_CODE,
    actionCode: record.ACTION_CODE,
    pageCode: record.PAGE_CODE,
    hostCode: record.HOST_CODE,
    eventType: record.EVENT_TYPE,
    authType: record.AUTH_TYPE,
    eventPreProcessors: record.EVENT_PREPROCESSORS,
    prevFormId: record.TXN_FORM_ID,
    prevContainerId: record.TXN_CONTAINER_ID,
    IS_MULTIPLE_FORM_CONTAINER: record.IS_MULTIPLE_FORM_CONTAINER,
    formObj,
    appWidget: source.appWidget,
    formConRenderType: source.formConRenderType ?? source.CONTEXT_FORM_RENDER,
    additionalConfig: source.additionalConfig,
    contextMenuConfig: source.contextMenuConfig,
    txnHeaderLabelAlign: source.txnHeaderLabelAlign,
  };
}

const onlyDrawn = new Set(['text', 'cls', 'btnPosition', 'handler', 'scope', 'itemId']);

/** Made anew for every press: handlers write into it. */
export const toActionConfig = (item: ActionItem): ActionButtonConfig => ({
  ...(Object.fromEntries(Object.entries(item).filter(([name]) => !onlyDrawn.has(name))) as ActionButtonConfig),
  btnRef: item,
});

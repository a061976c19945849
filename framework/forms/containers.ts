import { binding } from '../core/binding';
import { PRB } from '../core/bundles';
import { PLCR } from '../core/component-registry';
import { tellGap } from '../core/logger';
import { VFLR } from '../core/registries';
import { ajax, type ControllerReply } from '../core/request';
import { noteTold } from '../core/told';
import { withoutGaps } from '../core/lists';
import { isEmpty, isObject } from '../core/vyr';
import { buttonBars } from './buttons';
import { BACK_PRECONFIRM_ACTION, CANCEL_REAUTH_ACTION, TXN_HEADER_FORM, TXN_HEADER_FORM_LEFT_ALIGNED } from './container-constants';
import { DEFAULT_FORM_MODE, DIR_TOP } from './constants';
import { VFR } from './definitions';
import { tellMetadataFailure } from './dialogs';
import { HelpRegistry } from './help-files';
import { FormManager } from './manager';
import type { ModelData } from './model';
import { toFormManager, type PendingForm } from './pending';
import { Usual } from './usual';
import type { BarItem, FormContainer } from '../binding';
import type { ActionButtonRecord, ActionItem } from './action-button';
import type { FormListener } from './events';

/** A tool that has nothing to do isn't named. */
export type WindowTools = Partial<Record<'refresh' | 'pprint' | 'print' | 'help', (fm: FormManager) => void>>;

type ExitAction = 'CLOSE' | 'CANCEL' | 'CUSTOM';

/** A function that the user may use. */
export interface EntitledFunction {
  PRODUCT: string;
  SUBPROD: string;
  FUNCTION: string;
}

/** What buttons are made from: a container's metadata, or the configuration of an opener with buttons of its own. */
export interface ButtonSource {
  ACTIONS?: ActionButtonRecord[];
  BUNDLE_KEY?: string;
  /** Places of buttons by action ID, where they differ from the buttons' own. */
  BTN_POSN?: Record<string, string>;
  EXIT_ACTION?: ExitAction;
  appWidget?: string;
  additionalConfig?: unknown;
  contextMenuConfig?: unknown;
  formConRenderType?: string;
  txnHeaderLabelAlign?: string;
  CONTEXT_FORM_RENDER?: string;
  /** In pixels, where the binding has windows. */
  WINWIDTH?: number | string;
  WINHEIGHT?: number | string;
  /** What the header of such a window offers beside closing it. */
  tools?: WindowTools;
  /** Such a window leaves the page in use, and no form's button closes it. */
  isBeside?: boolean;
  [setting: string]: unknown;
}

/** A container as the server describes it. */
export interface ContainerMetadata extends ButtonSource {
  CONTAINER_ID: string;
  /** The form that it shows when nobody brings another. */
  FORM_ID: string;
  ENTL_FUNCTIONS?: EntitledFunction[];
}

/** What the opener of a container decides; all of it reaches the buttons and the binding. */
export interface ContainerConfig extends ButtonSource {
  /** "Y": the transaction's reference and status stand above the form. */
  isTxnHdrReqd?: string;
  itemId?: string;
  /** The form whose place this one takes: its container closes when this one opens, not before. */
  replaces?: FormManager;
  /** Called when the container has gone, by whatever way. */
  closed?(): void;
}

/** What leaving depends on; the configuration of a container and a pressed button both have it. */
type Leaving = Pick<ContainerConfig, 'formConRenderType' | 'itemId'>;

interface ContainerReply {
  HEADER_FORM_CONTAINER_METADATA?: Record<string, ContainerMetadata>;
}

const containers = new Map<string, ContainerMetadata>();
export const usualContainers = new Usual<ContainerMetadata>();
const open: FormContainer[] = [];
const beside = new WeakSet<FormContainer>();
/** Buttons that a way back may press, the best first. */
const waysBack = [BACK_PRECONFIRM_ACTION, CANCEL_REAUTH_ACTION, 'CANCEL', 'CLOSE', 'CONF_CLOSE', 'BACK'];

/** Opens and leaves the frames in which forms and their buttons stand. */
export const VYRFORMCONTAINER = {
  /** Title of the next container: a text, or a key of its bundle. */
  customWinTitle: '',

  setCustomTitle(title: string): void {
    this.customWinTitle = title;
  },

  getActiveFormContainer: (): FormContainer | undefined => open.findLast((container) => !beside.has(container)),
  containerOf: (form: FormManager): FormContainer | undefined => open.find(({ formObj }) => formObj === form),

  /** A container that the app describes itself: the server isn't asked for it. */
  addContainer(metadata: ContainerMetadata): void {
    containers.set(metadata.CONTAINER_ID, metadata);
  },

  /** Opens a container with the form that its metadata names. */
  getWindow(containerId: string, config: ContainerConfig = {}): void {
    const known = containers.get(containerId);
    if (known && !VFLR.isWaiting(known.FORM_ID)) this.renderWindow(containerId, this.getFormObj(known.FORM_ID), config);
    else this.getFormContainerMetadata(containerId, undefined, config);
  },

  getWindowByFormId(formId: string, containerId: string, modelData?: ModelData | '' | null, config?: ContainerConfig | '' | null): void {
    const formObj = this.getFormObj(formId, modelData || {});
    // Only a form that the caller made himself can have its header aligned.
    if (config) addHeader(formObj, config);
    this.show(formObj, containerId, config || {});
  },

  getWindowByFormObj(form: FormManager | PendingForm, containerId: string, config: ContainerConfig = {}): void {
    const formObj = toFormManager(form);
    addHeader(formObj, config, config.txnHeaderLabelAlign);
    this.show(formObj, containerId, config);
  },

  /** A form with the modes and the first values that its rules ask for. */
  getFormObj(formId: string, modelData: ModelData = {}): FormManager {
    const Listener = VFLR.getListener(formId);
    const listener: FormListener | undefined = Listener && new Listener({} as { fm: FormManager });
    const mode = listener?.getFormModes?.();
    return new FormManager({ formId, modelData: listener?.getFormModelData?.(modelData) ?? modelData, ...(!isEmpty(mode) && { mode }) });
  },

  /** Asks the server for a container, then opens it. */
  getFormContainerMetadata(containerId: string, formObj?: FormManager, config: ContainerConfig = {}): void {
    const open = async ({ FORM_ID }: ContainerMetadata): Promise<void> => {
      if (!formObj) await VFLR.load(FORM_ID);
      // The row whose menu opens a form is no answer of its user, and leads to the whole list: that can't be copied.
      this.renderWindow(containerId, formObj ?? this.getFormObj(FORM_ID, { ...config, contextMenuConfig: undefined }), config);
    };
    void this.loadMetadata(containerId).then(open).catch(tellMetadataFailure);
  },

  /** A container's description: the server is asked once, and again after a failure. */
  loadMetadata(containerId: string): Promise<ContainerMetadata> {
    const known = containers.get(containerId);
    if (known) return Promise.resolve(known);
    return new Promise((resolve, reject) => {
      const settle = (received: ContainerMetadata | undefined) => {
        if (!received) {
          const gap = `The server sent no description of the container "${containerId}".`;
          tellGap(gap);
          return reject(new Error(gap));
        }
        const { ACTIONS, ENTL_FUNCTIONS } = received;
        // One gap in these lists would keep the whole form away. A button's own rules are found by its container.
        const buttons = ACTIONS?.filter(isObject).map((button) => ({ ...button, CONTAINER_ID: button.CONTAINER_ID || containerId }));
        const container = { ...received, ACTIONS: buttons, ENTL_FUNCTIONS: ENTL_FUNCTIONS?.filter(isObject) };
        containers.set(containerId, container);
        resolve(container);
      };
      ajax<ControllerReply<ContainerReply>>({
        params: {
          INPUT_ACTION: 'GET_FORM_CONTAINER_METADATA',
          INPUT_FUNCTION_CODE: 'VSBLTY',
          INPUT_SUB_PRODUCT: 'CUSER',
          PAGE_CODE_TYPE: 'FCDF_ACTION',
          PRODUCT_NAME: 'CUSER',
          FORM_CONTAINER_ID: containerId,
        },
        success: (reply) =>
          settle(withoutGaps(reply?.response?.value?.HEADER_FORM_CONTAINER_METADATA?.[containerId]) ?? usualContainers.find(containerId)),
        failure: ({ status }) => settle(usualContainers.find(containerId, status)),
      });
      usualContainers.whenOverdue(containerId, (usual) => containers.has(containerId) || settle(usual));
    });
  },

  show(formObj: FormManager, containerId: string, config: ContainerConfig): void {
    if (containers.has(containerId)) this.renderWindow(containerId, formObj, config);
    else this.getFormContainerMetadata(containerId, formObj, config);
  },

  /** Draws a container whose metadata is at hand. */
  renderWindow(containerId: string, formObj: FormManager, config: ContainerConfig = {}): void {
    const record = containers.get(containerId);
    const itemId = `wrapper-owner_${containerId}`;
    if (!record || (config.isBeside && open.some((container) => container.itemId === itemId))) return;
    const items = buttonBars.getBbarMenu(record, formObj, config);
    const LAYOUT = (config.formConRenderType ?? record.CONTEXT_FORM_RENDER) === 'APP' ? 'APP' : 'WINDOW';
    const Renderer = PLCR.getCmp({ COMP_TYPE: 'FORM_CONTAINER', LAYOUT });
    if (!Renderer)
      return tellGap(
        'No form opens: setJsFilesLoaderMetadata names no files for "WSPACE_FORM_CONTAINER_FRAMEWORK_VYR" and "FORM_FRAMEWORK".',
      );
    if (config.replaces) {
      formObj.model.isTouched = true;
      formObj.intention = config.replaces.intention;
      formObj.target ??= config.replaces.target;
      this.closeForm(config.replaces);
    }

    const customTitle = this.takeCustomTitle(record);
    const container: FormContainer = new Renderer({
      itemId,
      title: customTitle || (VFR.getFormDef(formObj.formId)?.formTitle ?? ''),
      formObj,
      items,
      config: { ...record, ...config, tools: { ...(config.tools ?? record.tools), ...helpWith(containerId, formObj.formId) } },
      goBack: () => goBack(container, items),
      onClose() {
        forget(container);
        config.closed?.();
      },
    });
    open.push(container);
    if (config.isBeside) beside.add(container);
    const pause = () => container.pauseActions?.(buttonBars.isPaused() || formObj.failed);
    pause();
    for (const event of ['failed', 'initialized']) formObj.registerListener(event, pause);
    formObj.registerListener('initialized', noteTold);
    if (!customTitle) formObj.registerListener('initialized', () => container.setTitle?.(formObj.formTitle));
  },

  getTxnHdrForm(formObj: FormManager, headerAlign?: string): FormManager {
    const formId = headerAlign === 'LEFT' ? TXN_HEADER_FORM_LEFT_ALIGNED : TXN_HEADER_FORM;
    formObj.addForm({ formId, mode: DEFAULT_FORM_MODE, direction: DIR_TOP });
    return formObj;
  },

  /** In every open container, those behind the front one too. */
  pauseActions(paused: boolean): void {
    for (const container of open) container.pauseActions?.(paused || container.formObj.failed);
  },

  /** Closes the container that shows this form, if one still does; or the form to which the user went back while it was being sent. */
  closeForm(formObj: FormManager): void {
    const { intention } = formObj;
    const isSuccessor = (next: FormManager) => intention !== undefined && next.intention === intention && !intention.changed.size;
    open.find((container) => container.formObj === formObj || isSuccessor(container.formObj))?.close();
  },

  /** Leaves the open container for what the user goes on with. */
  exit(config: Leaving = {}): void {
    const inUse = binding();
    if (config.formConRenderType === 'APP' && inUse.loadContextApp) return inUse.loadContextApp(config);
    const active = this.getActiveFormContainer();
    if (!active) return;
    if (active.itemId === config.itemId) return active.close();

    const { ActivitySum_Exit_Widget_Id_jqm: widgetId, ActivitySum_Product_Code_jqm: product } = active.formObj.firstData;
    if (!widgetId || !product) return inUse.leaveContainer(active, config);
    active.close();
    inUse.openWidget({ renderTo: 'INLINE', widgetId, extraParams: { ACT_SUM_PRODUCT_CODE: product } });
  },

  takeCustomTitle({ BUNDLE_KEY = '' }: ContainerMetadata): string {
    const title = this.customWinTitle;
    this.customWinTitle = '';
    const text = PRB.getBundleValue(BUNDLE_KEY, title) ?? PRB.getFWBundleValue(title) ?? title;
    // A key without a text says nothing to the user: the form's own title does.
    return /^[A-Z0-9]+(_[A-Z0-9]+)+$/.test(text) ? '' : text;
  },
};

/** What a window's header offers where the bank has a page that explains its form. */
export function helpWith(containerId: string, formId: string, actionId?: string): WindowTools {
  const file = HelpRegistry.getInstance().getHelpFile(containerId, formId, actionId);
  return file ? { help: () => binding().openHelp?.(file) } : {};
}

function addHeader(formObj: FormManager, config: ContainerConfig, align?: string): void {
  if (config.isTxnHdrReqd === 'Y') VYRFORMCONTAINER.getTxnHdrForm(formObj, align);
  else config.isTxnHdrReqd = '';
}

function goBack(container: FormContainer, items: BarItem[]): void {
  const idOf = ({ buttonId, itemId }: BarItem) => buttonId ?? itemId;
  const item = waysBack.map((id) => items.find((each) => idOf(each) === id)).find(Boolean) as ActionItem | undefined;
  if (!item) container.close();
  // Going back sends nothing, so it needn't wait as a second press on a button does.
  else if (item.buttonId) buttonBars.runAction(item);
  else item.handler(item.scope ?? item);
  // Of some products the close button knows no place to go on, and stays. Nobody may be caught in a form.
  if (item?.itemId === 'CLOSE') container.close();
}

function forget(container: FormContainer): void {
  const place = open.indexOf(container);
  if (place < 0) return;
  open.splice(place, 1);
  // The code that closed the container may still read the form.
  setTimeout(() => {
    if (!open.some(({ formObj }) => formObj === container.formObj)) container.formObj.destroy();
  });
}

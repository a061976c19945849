import { frameworkText } from '../core/bundles';
import { binding } from '../core/binding';
import { tellGap } from '../core/logger';
import { VABR } from '../core/registries';
import { isEmpty, isFunction, own } from '../core/vyr';
import { NEGATIVE_BUTTON, toActionConfig, toActionItem, type ActionItem } from './action-button';
import { defaultActionBtnHandler } from './actions';
import { VYRFORMCONTAINER } from './containers';
import { askUser } from './dialogs';
import type { BarItem } from '../binding';
import type { ButtonSource, ContainerConfig, ContainerMetadata, EntitledFunction } from './containers';
import type { FormManager } from './manager';
import type { ModelData } from './model';

/** Milliseconds after something was sent in which the page sends nothing else. */
const PRESS_PAUSE = 3000;

/** Where the user goes on after closing a transaction, by product. */
const activityWidgets: Record<string, string> = {
  PAYMNT: 'WGT_ACTSUM_SAVEDRAFT',
  LOANS: 'WGT_ACTSUM_PENDAUTH',
  LQDY: 'WGT_ACT_AUTH_LQDY',
  INVST: 'WGT_ACTSUM_PENDAUTH',
  CORESVS: 'WGT_ACTSUM_PENDAUTH',
  ACCSERV: 'WGT_SERVICE_AUTH',
};
/** Whether a transaction with this status waits for approvals. */
export const isPending = (status: unknown): boolean => status === 'RA' || status === 'IO';

function activityWidget(product: string, status: unknown): string | undefined {
  return product === 'PAYMNT' && isPending(status) ? 'WGT_ACTSUM_PENDAUTH' : own(activityWidgets, product);
}

/** The buttons under a form, and what a press on them leads to. One for the page. */
export const buttonBars = {
  /** What the user may use, from the first container that the page opened. */
  entlFuncList: undefined as EntitledFunction[] | undefined,
  containerId: undefined as string | undefined,
  formMgrObj: undefined as FormManager | undefined,
  exitAction: undefined as string | undefined,
  btnActionEventRasiedTimeStamp: undefined as number | undefined,

  getBbarMenu(record: ContainerMetadata, formObj: FormManager, config: ContainerConfig = {}): ActionItem[] {
    if (isEmpty(this.entlFuncList)) this.entlFuncList = record.ENTL_FUNCTIONS;
    this.exitAction = undefined;
    this.containerId = record.CONTAINER_ID;
    this.formMgrObj = formObj;
    // Stays for later openings that don't say how they end.
    if (config.EXIT_ACTION) record.EXIT_ACTION = config.EXIT_ACTION;
    if (config.ACTIONS) {
      config.BTN_POSN = { ...record.BTN_POSN };
      config.BUNDLE_KEY = record.BUNDLE_KEY;
      return this.addCustomAction(config, [], formObj);
    }
    record.appWidget = config.appWidget;
    record.CONTEXT_FORM_RENDER = config.formConRenderType ?? record.CONTEXT_FORM_RENDER;
    record.additionalConfig = config.additionalConfig;
    record.txnHeaderLabelAlign = config.txnHeaderLabelAlign;
    record.contextMenuConfig = isEmpty(config.contextMenuConfig) ? config : config.contextMenuConfig;
    // Without a button to leave by, the user could only lose the form.
    return this.addCustomAction({ ...record, EXIT_ACTION: record.EXIT_ACTION ?? 'CLOSE' }, [], formObj);
  },

  /** Adds the buttons that the user may press, in their order, and the way out. */
  addCustomAction(source: ButtonSource, items: ActionItem[], formObj: FormManager): ActionItem[] {
    const buttons = (source.ACTIONS ?? [])
      .map((record) => toActionItem(record, source, formObj, (item) => this.actionButtonHandler(item)))
      .filter((item) => this.isBtnEntitled(item) === 'Y')
      .sort((one, other) => Number(one.btnPosition) - Number(other.btnPosition));
    items.push(...buttons);
    if (source.EXIT_ACTION === 'CLOSE') return this.addCloseAction(source, items);
    if (source.EXIT_ACTION === 'CANCEL') return this.addCancelAction(source, items);
    return items;
  },

  addCloseAction(source: ButtonSource, items: ActionItem[]): ActionItem[] {
    const fromDetail = this.formMgrObj?.additionalConfig?.mode === 'DETAIL_BTN';
    return this.addExit(source, items, {
      text: fromDetail ? frameworkText('LBL_BACK', 'Back') : frameworkText('TFD_CLOSE'),
      itemId: 'CLOSE',
      handler: (item) => this.actionCloseHandler(item as ActionItem),
    });
  },

  addCancelAction(source: ButtonSource, items: ActionItem[]): ActionItem[] {
    const form = this.formMgrObj;
    return this.addExit(source, items, {
      text: frameworkText('TFD_CANCEL'),
      itemId: 'CANCEL',
      scope: source,
      handler: (config) =>
        form?.isTouched ? this.actionCancelHandler(config as ContainerConfig, form) : this.giveUp(config as ContainerConfig, form),
    });
  },

  addExit({ appWidget, CONTEXT_FORM_RENDER }: ButtonSource, items: ActionItem[], exit: BarItem): ActionItem[] {
    const shared = { cls: NEGATIVE_BUTTON, appWidget, formConRenderType: CONTEXT_FORM_RENDER, formObj: this.formMgrObj };
    items.push({ ...exit, ...shared } as ActionItem);
    return items;
  },

  /** A press on one of the server's buttons. */
  actionButtonHandler(item: ActionItem): void {
    // Nobody approves what they can't read: only the ways out work.
    if (item.formObj.failed && (item.eventId || item.cls !== NEGATIVE_BUTTON)) return;
    // What sends nothing works at once.
    if (!item.eventId) return void this.runAction(item);
    if (this.isPaused()) return;
    this.btnActionEventRasiedTimeStamp = Date.now();
    VYRFORMCONTAINER.pauseActions(true);
    // There may have been another press meanwhile.
    setTimeout(() => VYRFORMCONTAINER.pauseActions(this.isPaused()), PRESS_PAUSE);
    void Promise.resolve(this.runAction(item)).then((answer) => (answer === false ? this.endPause() : undefined));
  },

  /** The press sent nothing: there was something to correct first. */
  endPause(): void {
    this.btnActionEventRasiedTimeStamp = undefined;
    VYRFORMCONTAINER.pauseActions(false);
  },

  isPaused(): boolean {
    const sincePress = Date.now() - (this.btnActionEventRasiedTimeStamp ?? -Infinity);
    // A clock that was set back must not lock the buttons.
    return sincePress >= 0 && sincePress < PRESS_PAUSE;
  },

  /** Answers `false`, perhaps later, when a handler of the button's own has stopped it. */
  runAction(item: ActionItem): unknown {
    const hasHandler = isFunction(VABR.getHandler(item.buttonId, item.containerId));
    if (isEmpty(item.eventId) && !hasHandler) tellGap(`Button ${item.buttonId} does nothing: its record in ACTIONS has no EVENT_ID.`);
    return isEmpty(item.eventId) || hasHandler ? this.actionCustomHandler(item) : this.actionDefaultHandler(item);
  },

  actionCustomHandler(item: ActionItem): unknown {
    return VABR.executeHandler(item.buttonId, item.containerId, toActionConfig(item));
  },

  actionDefaultHandler(item: ActionItem): void {
    defaultActionBtnHandler(toActionConfig(item));
  },

  /** Leaves the form once the user has agreed to lose what was typed. */
  actionCancelHandler(config: ContainerConfig, form?: FormManager): void {
    const [title, message] = [frameworkText('LBL_CONFIRMATION'), frameworkText('LBL_CANCEL_CONFIRM')];
    askUser({ dialogType: 'WARNING', dialogStyle: 'YES_NO', title, message }, () => this.giveUp(config, form), form);
  },

  /** Leaves the form. Its rules hear of it, because they may hold something for the form at the bank. */
  giveUp(config: ContainerConfig, form?: FormManager): void {
    form?.listenerScope?.cancelled?.();
    VYRFORMCONTAINER.exit(config);
  },

  /** Goes on in the activity list where the closed transaction stands. */
  actionCloseHandler(config: Pick<ActionItem, 'formObj' | 'formConRenderType' | 'itemId'>): void {
    const inUse = binding();
    const { additionalConfig, model } = config.formObj;
    const { PRODUCT, STATUS }: ModelData = isEmpty(additionalConfig) ? model.getModelData() : additionalConfig;
    if (inUse.closeOnlyLeaves || PRODUCT === undefined || PRODUCT === null) return VYRFORMCONTAINER.exit(config);
    const widgetId = activityWidget(PRODUCT, STATUS);
    if (!widgetId) return;
    VYRFORMCONTAINER.closeForm(config.formObj);
    inUse.openWidget({ renderTo: 'INLINE', widgetId, extraParams: { ACT_SUM_PRODUCT_CODE: PRODUCT } });
  },

  isBtnEntitled(item: Pick<ActionItem, 'productCode' | 'subProdCode' | 'functionCode'>): 'Y' | 'N' {
    return this.isEntitled(item.productCode, item.subProdCode, item.functionCode);
  },

  isEntitled(product?: string, subProduct?: string, functionCode?: string): 'Y' | 'N' {
    // The bank tells the user's rights only with its own containers. Until then it checks each request, and all buttons show.
    if (!this.entlFuncList || !product || !subProduct || !functionCode) return 'Y';
    const isSame = ({ PRODUCT, SUBPROD, FUNCTION }: EntitledFunction) =>
      PRODUCT === product && SUBPROD === subProduct && FUNCTION === functionCode;
    return this.entlFuncList.some(isSame) ? 'Y' : 'N';
  },
};

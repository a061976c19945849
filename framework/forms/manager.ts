import { binding } from '../core/binding';
import { PLCR } from '../core/component-registry';
import { showErrorWin } from '../core/dialog';
import { LOGGER } from '../core/logger';
import { VFLR } from '../core/registries';
import { ajax } from '../core/request';
import { decode, encode, isEmpty, isObject, isString } from '../core/vyr';
import { VFR } from './definitions';
import { syncModelData } from './field-sync';
import { allItems, shownItems } from './item-tree';
import { isOnlyRead, processForm } from './items';
import { boundValue, FormModel, listRows } from './model';
import { FormScreenView } from './screen-view';
import { submitForm, type SubmitDescription } from './submit';
import { UploadOperations } from './upload';
import type { FormItem, FormWrapper, Params } from '../binding';
import type { FormEvent, FormEvents, FormListener } from './events';
import type { FormMode, ItemSettings, SubForm } from './items';
import type { FieldValue, ModelData } from './model';
import type { Intention } from './intention';

export interface FormManagerConfig {
  formId: string;
  mode?: FormMode;
  modelData?: ModelData;
  /** Whatever the opener hands to the listener. */
  additionalConfig?: FieldValue;
  extraParams?: FieldValue;
  listeners?: { initialized?(this: FormManager, fm: FormManager): void };
}

/** What the user can't fill: texts, pictures, buttons, and the codes that a form carries along. */
const KEEP_ON_RESET = new Set(['vyr-label', 'vyr-title', 'vyr-logo', 'vyr-imagepanel', 'vyr-button', 'vyr-hyperlink', 'vyr-hidden']);

/** Nothing where no handler is registered. */
type Answer<E extends FormEvent> = ReturnType<FormEvents[E]> | undefined;

interface HandlerRecord {
  event: string;
  fieldName: string;
  handler: (...args: never[]) => unknown;
  mScope: unknown;
}

/**
 * Controls one open form: its data (`model`), its drawn items, and the listener that holds its rules. All operations may
 * be called from the start; those on fields wait until the form is drawn, which begins with `getFormView`.
 */
export class FormManager extends UploadOperations {
  readonly formId: string;
  mode?: FormMode;
  additionalConfig: FieldValue;
  extraParams: FieldValue;
  /** The opener may set these for the form's listener: the form it was opened from, the row, and what is done with it. */
  parentFm?: FormManager;
  config?: FieldValue;
  data?: FieldValue;
  status?: string;
  readonly model: FormModel;
  readonly screenView: FormScreenView;
  /** Handlers by event, "|" and field name. */
  register = new Map<string, HandlerRecord>();
  listenerScope?: FormListener;
  /** Says what goes to the bank. A summary in another form is sent as the form before it. */
  sentBy?: FormListener;
  preInitConfig: Record<string, ItemSettings> = {};
  /** Fields that hold the number of a card, and show its last digits. */
  cardFields: readonly string[] = [];
  /** Lookups of cards in which users may also type the number of a card that the list doesn't have. */
  newCardFields: readonly string[] = [];
  /** Fields of text that hold a number which is no money, such as units or percent. People type and read it in their own way of writing. */
  numberFields: readonly string[] = [];
  /**
   * Fields that nobody types in. The bank writes their days, or an amount such as "1,234.50 EUR", in its way, and users read them in
   * theirs.
   */
  bankTexts: readonly string[] = [];
  /** Sub-forms that wait to be built, one after another. */
  pushFormRequestQueue: SubForm[] = [];
  /** The form and every sub-form asked for are on screen. */
  initialized = false;
  /** It couldn't be drawn: there is nothing to read, and so nothing to decide. */
  failed = false;
  destroyed = false;
  /** The user's intention, once the form was sent. It goes along into the form that takes its place. */
  intention?: Intention;
  /** What the intention is done to, where no reference says that. */
  target?: string;
  /** Pending until the bank has said what the form holds. */
  loading?: Promise<void>;
  formTitle = '';
  index?: number;
  /** Values then go straight to the field objects. */
  lazzyFormPanel?: boolean;
  private firstHeld?: ModelData;
  private opening?: Promise<void>;
  private drawn?: Promise<void>;
  private askAgain?: () => void;
  private pushing = false;

  constructor({ formId, mode, modelData, additionalConfig, extraParams, listeners }: FormManagerConfig) {
    super();
    this.formId = formId;
    this.mode = mode;
    this.additionalConfig = additionalConfig;
    this.extraParams = extraParams;
    this.screenView = new FormScreenView(formId);
    this.model = new FormModel({
      preData: modelData,
      scope: this,
      listeners: { vyrappchange: this.updateField, vyrmodeldatachange: this.updateForm, vyrchange: this.reportChange },
    });
    this.registerListeners(listeners, this);
    const Listener = VFLR.getListener(formId);
    if (!Listener) return;
    this.listenerScope = new Listener({ fm: this }) as FormListener;
    this.sentBy = this.listenerScope;
    this.listenerScope.registerHandlers?.();
  }

  /** One handler per event and field; without a field, for the form itself. The scope is the listener unless given. */
  registerHandler<E extends FormEvent>(event: E, fieldName: string, handler: FormEvents[E], scope?: unknown): void;
  registerHandler<E extends FormEvent>(event: E, handler: FormEvents[E], unused?: unknown, scope?: unknown): void;
  registerHandler(event: string, second: unknown, third?: unknown, mScope?: unknown): void {
    const [fieldName, handler] = isString(second) ? [second, third] : [this.formId, second];
    this.register.set(`${event}|${fieldName}`, { event, fieldName, handler: handler as HandlerRecord['handler'], mScope });
  }

  hasHandler(event: FormEvent, fieldName: string): boolean {
    return this.register.has(`${event}|${fieldName}`);
  }

  /** Calls the handler with the manager, the event, the field and the further arguments; nothing without a handler. */
  handlerEvent(event: FormEvent, fieldName: string, ...args: unknown[]): unknown {
    return this.call(event, fieldName, [this, event, fieldName, ...args]);
  }

  /** For events whose handlers get other arguments than those of `handlerEvent`. */
  callHandler<E extends FormEvent>(event: E, fieldName: string, ...args: Parameters<FormEvents[E]>): Answer<E> {
    return this.call(event, fieldName, args) as Answer<E>;
  }

  getModelData(): ModelData {
    return this.model.getModelData();
  }

  /** What the form held before anybody typed. The forms that take its place, to be read or changed again, keep it. */
  get firstData(): ModelData {
    const { initModel } = this.model;
    return this.firstHeld ?? (isString(initModel) ? (decode<ModelData>(initModel) ?? {}) : {});
  }

  set firstData(data: ModelData) {
    this.firstHeld = data;
  }

  /** Whether the user has filled in anything that would be lost with the form. */
  get isTouched(): boolean {
    return this.model.isTouched || Boolean(this.wrapperPanel?.isTouched);
  }

  submitForm(description: SubmitDescription): void {
    void submitForm(this, description);
  }

  /** The drawn form, for a container to show. The first call opens the form. */
  getFormView(): HTMLElement {
    if (!this.wrapperPanel) {
      this.wrapperPanel = this.makeWrapper();
      void this.open();
    }
    return this.wrapperPanel.getFormView();
  }

  /** The form's fields, and their values by name. */
  getForm(): { items: FormItem[]; getValues(asText?: boolean): ModelData } {
    const items = this.fields();
    return { items, getValues: () => Object.fromEntries(items.map((field) => [field.itemId, field.getValue?.()])) };
  }

  /** Opens the form once, and again after a failure: asks the listener, loads the model, draws the items and then the sub-forms. */
  open(): Promise<void> {
    this.failed = false;
    return (this.opening ??= this.build().catch((error) => {
      this.opening = undefined;
      this.setFailed(true);
      this.reportFailure(this.formId, error, () => void this.open());
    }));
  }

  /** Asks the server for the form's data, with the parameters that the listener gives. An answer that was lost is asked for again. */
  initiateModel(): void {
    if (this.askAgain) return this.askAgain();
    const params: Params = { FORM_ID: this.formId, forceCallbacks: true };
    const wanted = this.callHandler('vyrpremodelload', this.formId, this, params);
    if (!wanted) return this.model.serializeModelState();
    const { drawn } = this;
    this.loading = new Promise((done) => {
      const success = async (reply: unknown): Promise<void> => {
        // An empty answer, or a page of some server in between, says nothing.
        if (!isObject(reply)) return failure();
        // The listener looks for fields, and fills lists in them.
        if (drawn) await drawn;
        this.loading = undefined;
        done();
        this.takeModelData(reply);
      };
      const failure = async (): Promise<void> => {
        if (drawn) await drawn;
        this.askAgain = () => {
          this.askAgain = undefined;
          this.setFailed(false);
          ask();
        };
        this.setFailed(true);
        this.wrapperPanel?.showUnanswered(() => this.askAgain?.());
      };
      const ask = () => ajax({ params: { ...params, ...wanted }, success, failure });
      ask();
    });
  }

  /** Adds a form above ("TOP") or below ("BOTTOM") the main one; also to an open form. */
  addForm({ formId, mode, direction }: SubForm): void {
    this.pushFormRequestQueue.push({ formId, mode, direction });
    if (this.initialized) void this.pushFormFromQueue();
  }

  async pushForm(subForm: SubForm): Promise<void> {
    this.pushing = true;
    try {
      await this.draw(subForm.formId, subForm);
    } catch (error) {
      this.reportFailure(subForm.formId, error);
    }
    this.pushing = false;
    return this.pushFormFromQueue();
  }

  /** Takes the next sub-form. After the last one the form is complete and says so, once: its rules may add forms later. */
  async pushFormFromQueue(): Promise<void> {
    if (this.pushing || this.destroyed) return;
    const next = this.pushFormRequestQueue.shift();
    if (next) return this.pushForm(next);
    if (this.initialized) return;
    this.initialized = true;
    this.raiseEvent('initialized', this);
    this.handlerEvent('vyrafterinitialized', this.formId, this.index, this.formId);
  }

  /**
   * True when every field that shows is valid. Each invalid one is marked, and the first is brought into view.
   * A form that is still being drawn isn't valid yet: a field to come may be missing its value.
   */
  isFormValid(): boolean {
    if (!this.wrapperPanel) return true;
    return this.initialized && !this.pushing && this.validate(this.wrapperPanel.items);
  }

  /** A draft may lack much, but nothing that stands in its fields. */
  isDraftValid(): boolean {
    return this.validate(shownItems(this.wrapperPanel?.items).filter(({ isMisread }) => isMisread));
  }

  /**
   * A list may lack what was chosen from an earlier one, and then shows no choice. That value is dropped, or the form would send what
   * nobody sees. The form's rules hear of it as if the user had taken the choice back. Only before the form is sent: until then, another
   * list may still come. Answers whether there was any.
   */
  dropOutdated(): boolean {
    const outdated = shownItems(this.wrapperPanel?.items).filter(({ isOutdated }) => isOutdated);
    for (const { config } of outdated) if (config) syncModelData(config, '', { unasked: true });
    return outdated.length > 0;
  }

  isTabFormValid({ formId }: { formId: string }): boolean {
    const tab = this.findField(formId);
    return !tab || this.validate([tab]);
  }

  /**
   * Empties every field, and what the model holds for it: a cleared form must not send what nobody sees. What the user can only read says
   * again what it said at first: nobody could type it anew.
   */
  reset(): void {
    if (this.waits(this.reset)) return;
    const first = this.firstData;
    for (const field of this.fields().filter(({ xtype }) => !KEEP_ON_RESET.has(xtype))) {
      const { config } = field;
      const given = (config && isOnlyRead(config) && boundValue(first, config)) || '';
      if (config && encode(boundValue(this.getModelData(), config) ?? '') !== encode(given)) {
        this.model.setValue(field.itemId, given, false, config.index, config.multiFormId);
      }
      if (given) continue;
      field.reset?.();
      // A list without an empty entry shows its first one, as when the form opened.
      if (field.xtype === 'vyr-combobox') field.setValue?.(undefined);
    }
  }

  /** Loads an embedded list again; without a name, all lists of the form. */
  reloadData(itemId?: string): void {
    if (this.waits(this.reloadData, itemId)) return;
    const lists = itemId ? [this.findField(itemId)] : allItems(this.wrapperPanel?.items);
    for (const list of lists) list?.reloadData?.();
  }

  /** One more row of a repeating sub-form. */
  addNext(subFormId: string): void {
    if (this.waits(this.addNext, subFormId)) return;
    this.intention?.changed.add(subFormId);
    this.findField(subFormId)?.addNext?.();
  }

  /** Removes a row and its values. */
  removeAt(rowIndex: number, subFormId: string): void {
    if (this.waits(this.removeAt, rowIndex, subFormId)) return;
    const lists: unknown = this.model.getValue(subFormId);
    if (isObject(lists)) for (const values of Object.values(lists)) if (Array.isArray(values)) values.splice(rowIndex, 1);
    this.intention?.changed.add(subFormId);
    this.findField(subFormId)?.removeAt?.(rowIndex);
  }

  /** Shows one model value in its field. */
  updateField(event: string, fieldName: string, newValue: unknown, index?: number, parent?: string): void {
    if (this.waits(this.updateField, event, fieldName, newValue, index, parent)) return;
    const field = this.findAt(fieldName, index, parent);
    if (this.lazzyFormPanel) return field?.setValue?.(newValue);
    const placed = this.wrapperPanel?.setValues?.([{ id: fieldName, value: newValue, index, multiFormId: parent }]);
    this.screenView.updateScreenViewData(this.formId, fieldName, newValue);
    if (!placed || field?.xtype === 'vyr-label') field?.setValue?.(newValue);
  }

  /** Shows all of the model's values. */
  updateForm(event: string, modelData: ModelData): void {
    if (this.waits(this.updateForm, event, modelData) || !isObject(modelData)) return;
    for (const { itemId, xtype } of allItems(this.wrapperPanel?.items)) if (xtype === 'vyr-lazzyformpanel') listRows(modelData, itemId);
    const entries = Object.entries(modelData).map(([id, value]) => ({ id, value }));
    if (this.wrapperPanel?.setValues?.(entries)) return;
    const fields = allItems(this.wrapperPanel?.items).filter(({ itemId }) => Object.hasOwn(modelData, itemId));
    for (const field of fields) field.setValue?.(modelData[field.itemId]);
  }

  /**
   * Titled like the window around it unless a title is given. Only the browser writes a form into a file: its print window saves as PDF.
   */
  exportForForms(_exportType: string, title = this.wrapperPanel?.getTitle?.() ?? this.formTitle): void {
    this.screenView.updateWindowTitle(title);
    binding().printForm?.(this, title);
  }

  /** Replies that come later find a manager without handlers, whose operations do nothing. */
  destroy(): void {
    this.destroyed = true;
    this.raiseEvent('destroyed');
    try {
      this.register.clear();
      this.listenerScope = undefined;
      this.stopOperations();
      this.model.destroy();
      this.screenView.destroy();
      this.purgeListeners();
      this.wrapperPanel?.destroy?.();
      this.wrapperPanel = undefined;
    } catch (error) {
      LOGGER.error('While a form manager ended', error);
    }
  }

  private call(event: string, fieldName: string, args: unknown[]): unknown {
    const record = this.register.get(`${event}|${fieldName}`);
    return record?.handler.apply(record.mScope ?? this.listenerScope, args as never[]);
  }

  private reportChange(event: string, fieldName: string, value: unknown, index?: number, formId?: string): void {
    // Fields also report what they begin with.
    if (!isEmpty(value) && this.wrapperPanel?.isEntered) this.model.isTouched = true;
    const row = isEmpty(index) || isEmpty(formId) ? [] : [index, formId];
    this.handlerEvent('vyrchange', fieldName, value, ...row);
  }

  /** Notes whether the form couldn't be drawn. Its buttons depend on it. */
  setFailed(failed: boolean): void {
    this.failed = failed;
    this.raiseEvent('failed');
  }

  private takeModelData(reply: unknown): void {
    if (this.destroyed) return;
    try {
      const data = this.callHandler('vyrpostmodelload', this.formId, this, reply);
      if (!isEmpty(data)) this.model.applyModelData(data as ModelData, true);
    } finally {
      this.model.serializeModelState();
    }
  }

  private reportFailure(formId: string, error: unknown, retry?: () => void): void {
    LOGGER.error(`The form "${formId}" can't be drawn`, error);
    if (this.destroyed) return;
    if (retry && this.wrapperPanel?.showFailure) this.wrapperPanel.showFailure(retry);
    else showErrorWin();
  }

  private makeWrapper(): FormWrapper {
    const Wrapper = PLCR.getCmp({ COMP_TYPE: 'FORM_WRAPPER' });
    if (!Wrapper) throw new Error('No FORM_WRAPPER is registered in PLCR: import the form components of a view binding.');
    return new Wrapper({ fm: this }) as FormWrapper;
  }

  private async build(): Promise<void> {
    this.preInitConfig = this.callHandler('vyrpreinitialize', this.formId, this) || {};
    let isDrawn = (): void => {};
    this.drawn = new Promise((done) => (isDrawn = done));
    this.initiateModel();
    await this.draw(this.formId);
    if (this.destroyed) return;
    isDrawn();
    this.playQueue();
    await this.pushFormFromQueue();
  }

  private async draw(formId: string, subForm?: SubForm): Promise<void> {
    const definition = await VFR.getFormMetadata(formId);
    if (this.destroyed) return;
    if (subForm) this.screenView.updateParentForm(subForm, this.formId);
    else this.formTitle = definition.formTitle ?? '';
    await this.wrapperPanel?.addForm(processForm(this, definition, subForm));
  }

  private fields(): FormItem[] {
    return allItems(this.wrapperPanel?.items, true).filter(({ isFormField }) => isFormField);
  }

  private validate(items: readonly FormItem[]): boolean {
    const invalid = shownItems(items).filter((field) => field.isFormField && field.validate?.() === false);
    if (invalid[0]) this.bringIntoView(invalid[0]);
    return !invalid.length;
  }
}

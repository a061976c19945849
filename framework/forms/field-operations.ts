import { PRB } from '../core/bundles';
import { Observable } from '../core/events';
import { isEmpty } from '../core/vyr';
import { allItems, shownItems } from './item-tree';
import { getBundleKey } from './items';
import type { FormItem, FormWrapper } from '../binding';
import type { ItemMetadata } from './items';
import type { FormModel } from './model';
import type { FormScreenView } from './screen-view';

type Names = readonly string[];
// Each queued operation is called again with exactly the arguments it had.
// eslint-disable-next-line @typescript-eslint/no-explicit-any
type Operation = (...args: any[]) => unknown;
interface QueuedOperation {
  operation: Operation;
  scope: unknown;
  args: unknown[];
}

/** A holder has no mark of its own: the first field in it that shows has it. */
const markedItem = (item?: FormItem): FormItem | undefined =>
  item?.items?.length ? shownItems(item.items).find(({ isFormField, items }) => isFormField && !items?.length) : item;

/** The nearest holder of that type around an item. */
function findAround(item: FormItem | undefined, xtype: string): FormItem | undefined {
  for (let owner = item?.owner; owner; owner = owner.owner) if (owner.xtype === xtype) return owner;
  return undefined;
}

/**
 * What a form's listener does to its fields, by item ID; `index` and `parent` name a row and its repeating sub-form.
 * While the form isn't drawn, calls wait and then run in their order. Names that the form lacks are passed over.
 */
export abstract class FieldOperations extends Observable {
  abstract readonly formId: string;
  abstract readonly model: FormModel;
  abstract readonly screenView: FormScreenView;
  /** The lists that were filled since the form opened. When the same form is shown again, they tell what was chosen. */
  readonly lists = new Map<string, [keys: Names, values: Names]>();
  /** False until the form is drawn. */
  formPanelRendered = false;
  wrapperPanel?: FormWrapper;
  private operations: QueuedOperation[] = [];

  /** The built form's item with that ID: a field, a panel, a tab, a repeating sub-form. */
  findField(name: string): FormItem | undefined {
    return allItems(this.wrapperPanel?.items).find(({ itemId }) => itemId === name);
  }

  add_to_queue(operation: Operation, scope: unknown, args: unknown[]): void {
    this.operations.push({ operation, scope, args });
  }

  /** Exactly `true` shows the fields, anything else hides them. */
  setVisibleFields(names: Names, showFlag: boolean, index?: number, parent?: string): void {
    this.onEach(this.setVisibleFields, names, [showFlag, index, parent], (name) => {
      const field = this.findRowField(name, index, parent);
      if (showFlag === true) {
        field?.showItem?.();
        field?.doResize?.();
      } else field?.hideItem?.();
      if (field) this.wrapperPanel?.doLayout?.();
    });
  }

  /** Exactly `true` enables the fields, anything else disables them. */
  setEnabledFields(names: Names, enableFlag: boolean, index?: number, parent?: string): void {
    this.onEach(this.setEnabledFields, names, [enableFlag, index, parent], (name) => {
      const field = this.findRowField(name, index, parent);
      if (enableFlag === true) field?.enable?.();
      else field?.disable?.();
      if (field) this.doFormLayout(field);
    });
  }

  /** A key of the field's bundle, without its prefix "ERR_", or a finished text. */
  markInvalid(name: string, messageKey: string, index?: number, parent?: string): void {
    if (this.waits(this.markInvalid, name, messageKey, index, parent)) return;
    const field = markedItem(this.findRowField(name, index, parent));
    if (!field?.isFormField) return;
    field.doResize?.();
    field.markInvalid?.(PRB.getBundleValue(getBundleKey(field), `ERR_${messageKey}`) ?? messageKey);
  }

  clearInvalid(name: string, index?: number, parent?: string): void {
    if (this.waits(this.clearInvalid, name, index, parent)) return;
    const field = markedItem(this.findRowField(name, index, parent));
    if (field?.isFormField) field.clearInvalid?.();
  }

  focus(name: string, index?: number, parent?: string): void {
    if (this.waits(this.focus, name, index, parent)) return;
    const field = this.findAt(name, index, parent);
    if (field?.isFormField) field.focus?.();
  }

  /** Also focuses what is no form field; of a group of boxes, the first. */
  setFocus(name: string): void {
    if (this.waits(this.setFocus, name)) return;
    const field = this.findField(name);
    const target = field?.xtype === 'vyr-checkboxgroup' ? (field.items?.[0] ?? field) : field;
    target?.focus?.();
  }

  /** Empties fields and their model values. The fields are also reset, which removes their marks, unless the flag is false. */
  clearValues(names: Names, resetFlag?: boolean, index?: number, parent?: string): void {
    this.onEach(this.clearValues, names, [resetFlag, index, parent], (name) => {
      const field = this.findAt(name, index, parent);
      if (!field?.isFormField) return;
      this.model.setValue(name, '', false, index, parent);
      this.screenView.updateScreenViewData(this.formId, name, '');
      if (isEmpty(resetFlag) || resetFlag === true) field.reset?.();
    });
  }

  takeLists(lists: ReadonlyMap<string, [keys: Names, values: Names]>): void {
    for (const [name, [keys, values]] of lists) this.updateComboRawStore(name, keys, values);
  }

  /** Replaces the entries of a list: parallel lists of what the model stores and what the user reads. */
  updateComboRawStore(name: string, keys: Names, values: Names, index?: number, parent?: string): void {
    if (index === undefined) this.lists.set(name, [keys, values]);
    if (this.waits(this.updateComboRawStore, name, keys, values, index, parent)) return;
    this.findAt(name, index, parent)?.updateComboRawStore?.(keys, values);
  }

  setDisabledDates(name: string, dates: Names, text?: string, index?: number, parent?: string): void {
    if (this.waits(this.setDisabledDates, name, dates, text, index, parent)) return;
    this.findAt(name, index, parent)?.setDisabledDates?.(dates, text);
  }

  setDisabledDatesText(name: string, text: string, index?: number, parent?: string): void {
    if (this.waits(this.setDisabledDatesText, name, text, index, parent)) return;
    this.findAt(name, index, parent)?.setDisabledDatesText?.(text);
  }

  /** The latest date, or the highest value. */
  setMaxValue(name: string, value: unknown, index?: number, parent?: string): void {
    if (this.waits(this.setMaxValue, name, value, index, parent)) return;
    this.findAt(name, index, parent)?.setMaxValue?.(value);
  }

  setMinValue(name: string, value: unknown, index?: number, parent?: string): void {
    if (this.waits(this.setMinValue, name, value, index, parent)) return;
    this.findAt(name, index, parent)?.setMinValue?.(value);
  }

  setDecimalPrecision(name: string, precision: number): void {
    if (this.waits(this.setDecimalPrecision, name, precision)) return;
    this.findField(name)?.setDecimalPrecision?.(precision);
  }

  setdefaultValue(name: string, value: unknown, index?: number, parent?: string): void {
    if (this.waits(this.setdefaultValue, name, value, index, parent)) return;
    this.findAt(name, index, parent)?.setdefaultValue?.(value);
  }

  getDropDownDisplayValue(name: string, key: string, index?: number, parent?: string): string | undefined {
    if (this.waits(this.getDropDownDisplayValue, name, key, index, parent)) return undefined;
    if (isEmpty(name) || isEmpty(key)) return undefined;
    return this.findAt(name, index, parent)?.getDisplayValue?.(key);
  }

  setLabel(name: string, label: string): void {
    if (this.waits(this.setLabel, name, label) || isEmpty(label)) return;
    this.findField(name)?.setFieldLabel?.(label);
  }

  /** True: the field may stay empty. */
  setAllowBlank(name: string, flag: boolean): void {
    if (this.waits(this.setAllowBlank, name, flag) || typeof flag !== 'boolean') return;
    const field = this.findField(name);
    if (field) field.allowBlank = flag;
  }

  validateFields(name: string): void {
    if (this.waits(this.validateFields, name)) return;
    this.findField(name)?.validate?.();
  }

  addCssClass(names: Names, className: string, index?: number, parent?: string): void {
    this.onEach(this.addCssClass, names, [className, index, parent], (name) => {
      if (className) this.findRowField(name, index, parent)?.addClass?.(className);
    });
  }

  removeCssClass(names: Names, className: string, index?: number, parent?: string): void {
    this.onEach(this.removeCssClass, names, [className, index, parent], (name) => {
      if (className) this.findRowField(name, index, parent)?.removeClass?.(className);
    });
  }

  setPanelTitle(name: string, title: string): void {
    if (this.waits(this.setPanelTitle, name, title) || isEmpty(title)) return;
    this.findField(name)?.setTitle?.(title);
  }

  /** The page element of a form field; the empty text when there is none. */
  getFieldDom(name: string): HTMLElement | '' | undefined {
    if (this.waits(this.getFieldDom, name)) return undefined;
    const field = this.findField(name);
    return (field?.isFormField && field.getComponentDOM()) || '';
  }

  setActiveTab(tabPanelId: string, formId: string): void {
    if (this.waits(this.setActiveTab, tabPanelId, formId)) return;
    const tabPanel = findAround(this.findField(formId), 'vyr-tabpanel');
    if (tabPanel?.itemId === tabPanelId) tabPanel.activateTab?.(formId);
  }

  /** Takes a repeating sub-form out of the form. */
  removeForm(formId: string): void {
    if (this.waits(this.removeForm, formId)) return;
    const subForm = this.findField(formId);
    if (subForm?.xtype === 'vyr-lazzyformpanel') subForm.remove?.();
  }

  /** The answer of each named field that can validate. The first invalid one gets the focus. */
  isFieldsValid({ fieldNames }: { fieldNames: Names }): Record<string, boolean> {
    const fields = fieldNames.map((name) => this.findField(name)).filter((field) => field?.validate);
    const results = fields.map((field) => [field!.itemId, field!.validate!()] as const);
    fields[results.findIndex(([, valid]) => !valid)]?.focus?.();
    return Object.fromEntries(results);
  }

  /** The same for the children of a sub-form's metadata record; no focus moves. */
  isFormFieldsValid(config: { children?: ItemMetadata[] } | string): boolean {
    const children = (typeof config === 'object' && config?.children) || [];
    return children.map(({ itemId }) => this.findField(itemId)?.validate?.()).every((valid) => valid !== false);
  }

  /** The number of rows of a repeating sub-form. */
  getNumberOfSubForms(formId: string): number | undefined {
    return isEmpty(formId) ? undefined : this.findField(formId)?.items?.length;
  }

  isTabPanelExists(): boolean {
    return allItems(this.wrapperPanel?.items).some(({ xtype }) => xtype === 'vyr-tabpanel');
  }

  /** Brings a tab to the front, and every tab around it, without the check that a switch otherwise makes. */
  bringFieldOnActiveTab(tabInnerPanel: FormItem): void {
    const tabPanel = findAround(tabInnerPanel, 'vyr-tabpanel');
    if (!tabPanel) return;
    tabPanel.skipValidation = true;
    tabPanel.activate?.(tabInnerPanel);
    const outer = findAround(tabPanel, 'vyr-tabinnerpanel');
    if (outer) this.bringFieldOnActiveTab(outer);
  }

  protected bringIntoView(field: FormItem): void {
    const tab = findAround(field, 'vyr-tabinnerpanel');
    if (tab) this.bringFieldOnActiveTab(tab);
    field.focus?.();
  }

  doFormLayout(component?: FormItem): void {
    (component ? (component.owner ?? component) : this.wrapperPanel)?.doLayout?.();
  }

  /** From here on, operations run at once. */
  protected playQueue(): void {
    this.formPanelRendered = true;
    for (const { operation, scope, args } of this.operations.splice(0)) operation.apply(scope, args);
  }

  protected stopOperations(): void {
    this.operations = [];
  }

  /** Queues the call while the form isn't drawn. */
  protected waits(operation: Operation, ...args: unknown[]): boolean {
    if (this.formPanelRendered) return false;
    this.add_to_queue(operation, this, args);
    return true;
  }

  /** The field by its ID or, when both are given, in that row of that sub-form. */
  protected findAt(name: string, index?: number, parent?: string): FormItem | undefined {
    return isEmpty(index) || isEmpty(parent) ? this.findField(name) : this.findField(parent)?.findField?.(index, name);
  }

  /** In a row, containers count as form fields too, so that a whole group can be marked. */
  private findRowField(name: string, index?: number, parent?: string): FormItem | undefined {
    const field = this.findAt(name, index, parent);
    if (field && !isEmpty(index) && !isEmpty(parent)) field.isFormField = true;
    return field;
  }

  /** Anything but a list does nothing. */
  private onEach(operation: Operation, names: Names, rest: unknown[], act: (name: string) => void): void {
    if (!Array.isArray(names)) return;
    for (const name of names) if (!this.waits(operation, [name], ...rest)) act(name);
  }
}

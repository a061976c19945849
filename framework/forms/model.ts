import { Observable } from '../core/events';
import { asList } from '../core/lists';
import { encode, isArray, isEmpty, isObject } from '../core/vyr';

// Mostly text, but also lists of files and rows of sub-forms: the code of a form knows what its fields hold.
// eslint-disable-next-line @typescript-eslint/no-explicit-any
export type FieldValue = any;
export type ModelData = Record<string, FieldValue>;
/** A repeating sub-form: per field, the values of all rows. */
type RowLists = Record<string, FieldValue[]>;

interface FormModelConfig {
  preData?: ModelData;
  listeners?: object;
  scope?: unknown;
}

const filled = (data: ModelData): ModelData => Object.fromEntries(Object.entries(data).filter(([, value]) => !isEmpty(value)));

/**
 * The one place where the values of an open form live. It raises "vyrappchange" for a value that the program set,
 * "vyrmodeldatachange" for many at once, and "vyrchange" for what the user did in a field.
 */
export class FormModel extends Observable {
  /** Writing here directly raises no event: right for entries that no field shows. */
  md: ModelData;
  dataChanged = false;
  /** The user has filled something in, here or in a form whose place this one took. */
  isTouched = false;
  /** JSON text of the data as the form opened; an empty map until then. */
  initModel: string | Record<string, never> = {};

  constructor({ preData, listeners, scope }: FormModelConfig = {}) {
    super();
    this.md = preData ?? {};
    this.registerListeners(listeners, scope);
  }

  /** The program's way to change a value: the field follows, and no "vyrchange" rule runs. */
  setValue(fieldName: string, value: FieldValue, ignoreChanges = false, index?: number, formId?: string): void {
    this.write('vyrappchange', fieldName, value, ignoreChanges, index, formId);
  }

  /** A field's way to report what the user did: the form's "vyrchange" rules run. */
  updateValue(fieldName: string, value: FieldValue, ignoreChanges = false, index?: number, formId?: string): void {
    this.write('vyrchange', fieldName, value, ignoreChanges, index, formId);
  }

  /** Replaces all data. Empty values are left out unless `ignoreNullChanges` keeps them. */
  setModelData(data: ModelData, ignoreChanges = false, ignoreNullChanges = false): void {
    this.writeAll(ignoreNullChanges ? data : filled(data), ignoreChanges);
  }

  /** Merges the data over the old. Empty values leave the old ones in place unless `ignoreNullChanges` is set. */
  applyModelData(data: ModelData, ignoreChanges = false, ignoreNullChanges = false): void {
    this.writeAll(Object.assign(this.md, ignoreNullChanges ? data : filled(data)), ignoreChanges);
  }

  getValue<Value = FieldValue>(fieldName: string): Value | undefined {
    return this.md[fieldName];
  }

  /** The live data, not a copy: what a form takes out or tidies here is what an action sends. */
  getModelData(): ModelData {
    return this.md;
  }

  setDataChanged(changed: boolean): void {
    this.dataChanged = changed;
  }

  serializeModelState(): void {
    this.initModel = encode(this.md) ?? {};
  }

  /** A late reply may still write here; it reaches no field any more. */
  destroy(): void {
    this.purgeListeners();
    this.md = {};
  }

  private write(event: string, name: string, value: FieldValue, ignoreChanges: boolean, index?: number, formId?: string): void {
    if (!ignoreChanges) this.dataChanged = true;
    if (isEmpty(index) || isEmpty(formId)) this.md[name] = value;
    else this.rowLists(formId, name)[index] = value;
    this.raiseEvent(event, event, name, value, index, formId);
  }

  private rowLists(formId: string, name: string): FieldValue[] {
    const rows: RowLists = (this.md[formId] ||= {});
    return (rows[name] ||= []);
  }

  private writeAll(data: ModelData, ignoreChanges: boolean): void {
    if (!ignoreChanges) this.dataChanged = true;
    this.md = data;
    this.raiseEvent('vyrmodeldatachange', 'vyrmodeldatachange', data);
  }
}

/** A repeating sub-form has a list of values for each of its fields. The bank may leave out the lists of a single row. */
export function listRows(data: ModelData, formId: string): void {
  const rows = data[formId];
  if (isObject(rows)) for (const [name, values] of Object.entries(rows)) if (!isArray(values)) rows[name] = asList(values);
}

export interface BoundItem {
  itemId: string;
  multiInd?: boolean;
  index?: number;
  multiFormId?: string;
}

/** What the model holds for an item: its own value, or that of its row in a repeating sub-form. */
export function boundValue(data: ModelData, item: BoundItem): FieldValue {
  if (!item.multiInd || isEmpty(item.index)) return data[item.itemId];
  return data[item.multiFormId ?? '']?.[item.itemId]?.[item.index];
}

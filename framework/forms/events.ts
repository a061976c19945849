import type { Params, Row } from '../binding';
import type { FormItem } from '../binding';
import type { ItemSettings } from './items';
import type { FormManager } from './manager';
import type { FieldValue, ModelData } from './model';

/** `index` and `formId` are there only for a field in a row of a repeating sub-form. */
type FieldHandler<Value = FieldValue, Result = void> = (
  fm: FormManager,
  event: string,
  fieldName: string,
  value: Value,
  index?: number,
  formId?: string,
) => Result;

/** What each form event gives its handler, and what the answer means. */
export interface FormEvents {
  /** Before the items are built: settings by item ID, or by form ID for a sub-form. */
  vyrpreinitialize: (fm: FormManager) => Record<string, ItemSettings> | void;
  /** The parameters to load the model with; false or nothing sends no request. */
  vyrpremodelload: (fm: FormManager, params: Params) => Params | false | null | void;
  /** Values for the model, from the reply. After a failure the answer is ignored. */
  vyrpostmodelload: (fm: FormManager, reply: FieldValue) => ModelData | void;
  vyrafterinitialized: (fm: FormManager, event: string, formId: string, index?: number, id?: string) => void;
  /** Exactly false: the value stays out of the model. */
  vyrvalidate: FieldHandler<FieldValue, boolean | void>;
  /** The user changed a field. */
  vyrchange: FieldHandler;
  /** A row of a lookup or a date was picked. */
  vyrafterselect: FieldHandler;
  vyrclearlookup: FieldHandler;
  vyrclick: (fm: FormManager, event: string, itemId: string, index?: number, formId?: string) => void;
  vyrdateclear: FieldHandler<string>;
  /** Before an embedded list or a lookup loads: parameters for its request. */
  vyrbeforeload: (fm: FormManager, event: string, itemId: string, params: Params) => Params | void;
  vyrwidgetselected: (fm: FormManager, event: string, itemId: string, records: Row[]) => void;
  vyrwidgetmodified: (fm: FormManager, event: string, itemId: string, records: Row[]) => void;
  vyrwidgetsingleclick: (fm: FormManager, event: string, itemId: string, records: Row[], widgetId: string) => void;
  vyrwidgetcellclick: (columnId: string, value: FieldValue, record: FieldValue, widgetId: string) => void;
  /** True or false decides; any other answer allows the switch. */
  vyrbeforetabchange: (fm: FormManager, newFormId: string, oldFormId: string) => boolean | void;
  /** What to show in the item's place. */
  vyrexternalplugin: (fm: FormManager, event: string, itemId: string, value: FieldValue) => FormItem | HTMLElement | void;
  /** False stops the action; two true values, or nothing, let it go on. */
  vyrprevalidate: (fm: FormManager, data?: FieldValue) => boolean | boolean[] | void;
  /** False refuses the file. */
  beforefileadd: (fm: FormManager, fieldName: string, fileName: string, uploadCount: number, store: FieldValue) => boolean | void;
  /** It has left the list; `store` holds those that are still there. */
  fileremove: (fm: FormManager, fieldName: string, fileName: string, uploadCount: number, store: FieldValue) => void;
  uploadClick: (fm: FormManager, fieldName: string, uploadCount: number, store: FieldValue) => void;
  /** Exactly false: nothing is sent. */
  beforeupload: (fm: FormManager, fieldName: string, fileNumber: number, total: number) => boolean | void;
}
export type FormEvent = keyof FormEvents;

/** The rules of one form. Registered in VFLR by form ID; also made without a form, only to be asked for modes and data. */
export interface FormListener {
  registerHandlers?(): void;
  getFormModes?(): FormManager['mode'];
  getFormModelData?(data: ModelData): ModelData;
  /** What the form says as it stands: answers to questions that it doesn't ask now are none. */
  getAnswers?(data: ModelData): ModelData;
  /** What the bank gets of that, where it isn't what the form shows. */
  getSentData?(data: ModelData): ModelData;
  /** Waits for what the form's rules ask the bank; without an answer the form isn't sent. */
  isAnswered?(): Promise<boolean>;
  /** The user has given up what stands in the form, on its summary or in the form itself. */
  cancelled?(): void;
}

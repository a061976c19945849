import { clone, isObject } from '../core/vyr';
import { addedParams, type ActionButtonConfig } from './action-button';
import { TXN_DETAILS } from './container-constants';
import { VYRFORMCONTAINER, type ContainerConfig } from './containers';
import { FormManager, type FormManagerConfig } from './manager';
import type { Params } from '../binding';
import type { ModelData } from './model';

/** A form as the user left it to see, confirm or sign what it sends. */
interface TransactionForm {
  form: FormManagerConfig & { modelData: ModelData };
  lists: FormManager['lists'];
  firstData: ModelData;
  containerId: string;
  subProduct?: string;
  /** What its button's handler has added for the bank. */
  params: Params;
}

const behind = new WeakMap<FormManager, TransactionForm>();

function describe(pressed: ActionButtonConfig): TransactionForm {
  const { formObj, containerId, subProdCode } = pressed;
  const { formId, mode, additionalConfig, extraParams, lists, firstData } = formObj;
  const modelData = clone(formObj.getModelData());
  return {
    form: { formId, mode, additionalConfig, extraParams, modelData },
    lists,
    firstData,
    containerId,
    subProduct: subProdCode,
    params: addedParams(pressed),
  };
}

/** What is confirmed or signed goes out as it would have from the form before. */
export const paramsBehind = (shown: FormManager): Params => behind.get(shown)?.params ?? {};

/** Keeps the form whose button was pressed, so that nothing typed is lost when the user comes back from `next`. */
export function keepTransactionForm(next: FormManager, pressed: ActionButtonConfig): void {
  behind.set(next, behind.get(pressed.formObj) ?? describe(pressed));
}

/** Opens the kept form in the place of `shown`, as it was typed. False when there is none. */
export function reopenTransactionForm(shown: FormManager): boolean {
  const kept = behind.get(shown);
  if (!kept) return false;
  const { form, lists, firstData, containerId, subProduct } = kept;
  const opened: ModelData = isObject(form.additionalConfig) ? form.additionalConfig : {};
  const additionalConfig: ModelData = { SUB_PRODUCT: subProduct, ...opened, BACK_CONFIRM: 'Y' };
  const formObj = new FormManager({ ...form, additionalConfig });
  formObj.firstData = firstData;
  formObj.takeLists(lists);
  const config: ContainerConfig = { replaces: shown };
  // Opened from the activity summary, a transaction ends as that container says.
  if (containerId !== TXN_DETAILS) config.EXIT_ACTION = 'CANCEL';
  if (additionalConfig.txnHeaderLabelAlign) config.txnHeaderLabelAlign = additionalConfig.txnHeaderLabelAlign;
  VYRFORMCONTAINER.setCustomTitle(formObj.formTitle);
  VYRFORMCONTAINER.getWindowByFormObj(formObj, containerId, config);
  return true;
}

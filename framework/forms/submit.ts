import { isTrial, type ControllerReply } from '../core/request';
import type { Params } from '../binding';
import { intentionOf } from './intention';
import type { FormManager } from './manager';
import { productService } from './product-services';
import { saysMore, submitOnce } from './submission';

interface SubmitAction {
  result: ControllerReply;
}
type SubmitCallback = (form: undefined, action: SubmitAction) => void;

export interface SubmitDescription {
  /** Where the form goes, and further values. They win over fields of the same name. */
  params: Params;
  success: SubmitCallback;
  /** The bank has refused. Without an answer neither is called: the bank may have the form. */
  failure?: SubmitCallback;
  formid?: string;
}

/** Sends a whole form in one request. The caller has checked it before. */
export async function submitForm(fm: FormManager, { params, success, failure }: SubmitDescription): Promise<void> {
  const sent = { ...fm.getModelData(), ...params };
  const intention = await intentionOf(fm, sent);
  if (!intention) return;
  submitOnce({
    params: sent,
    intention,
    tells: saysMore,
    answered(result) {
      // "N" stands in answers to what was carried out, and may be all that they say.
      const isReal = result.SIMULATION_SUCCESS_FLAG === 'N' && String(result.success) !== 'false';
      const isDone = result.SUBMIT_SUCCESS === 'Y' || (!result.ERR_CODE && (isTrial(result) || isReal));
      if (isDone) success(undefined, { result });
      else if (result.ERR_CODE || String(result.success) === 'false') failure?.(undefined, { result });
    },
    lost: () => productService('tellUnanswered')({ product: String(sent.INPUT_PRODUCT) }),
  });
}

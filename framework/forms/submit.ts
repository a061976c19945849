import { frameworkText } from '../core/bundles';
import { populateErrMsgWin } from '../core/dialog';
import { ajax, type ControllerReply } from '../core/request';
import { decode } from '../core/vyr';
import type { Params } from '../binding';
import type { FormManager } from './manager';

export interface SubmitAction {
  result: ControllerReply;
}
type SubmitCallback = (form: ReturnType<FormManager['getForm']> | undefined, action: SubmitAction) => void;

export interface SubmitDescription {
  /** Where the form goes, and further values. They win over fields of the same name. */
  params: Params;
  success: SubmitCallback;
  failure?: SubmitCallback;
  formid?: string;
}

/** Sends a whole form in one request. The caller has checked it before. */
export function submitForm(fm: FormManager, { params, success, failure }: SubmitDescription): void {
  ajax({
    params: { ...fm.getModelData(), ...params },
    clientValidation: false,
    success(reply) {
      if (!reply) return populateErrMsgWin({ result: { ERR_MESS: [frameworkText('SYSTEM_ERROR')] } }, failure);
      if (reply.SUBMIT_SUCCESS === 'Y' || reply.SIMULATION_SUCCESS_FLAG) success(undefined, { result: reply });
      else if (reply.success === 'false') failure?.(undefined, { result: reply });
    },
    failure({ responseText }) {
      const result = decode<ControllerReply>(responseText);
      if (result) failure?.(fm.getForm(), { result });
      else populateErrMsgWin({ result: { ERR_MESS: frameworkText('SYSTEM_ERROR') } }, failure, fm.getForm());
    },
  });
}

import { isObject } from '../core/vyr';
import { headerOf } from './confirmation';
import type { ControllerReply } from '../core/request';
import type { Params } from '../binding';
import type { FormManager } from './manager';
import type { FieldValue } from './model';

/** The row of a saved transaction, as the activity lists open a form with it. */
interface SavedTransaction {
  TXN_REF_NUM?: string;
  INPUT_VER_NO?: string;
  PRODUCT?: string;
  SUB_PRODUCT?: string;
  ACTION?: string;
  INPUT_HOST_CODE?: string;
  PRECONFIRM?: string;
  BACK_CONFIRM?: string;
}

/** For listeners of forms that show or change a saved transaction. */
export const VYRFORMCONTAINERUTIL = {
  /**
   * What loads the transaction. False where nothing is to be loaded: for a new one, and for a form that goes to its
   * confirmation or comes back from there, whose values must stay as they were typed.
   */
  getTxnDetails(additionalConfig: FieldValue): Params | false {
    const saved: SavedTransaction = isObject(additionalConfig) ? additionalConfig : {};
    if (!saved.TXN_REF_NUM || saved.PRECONFIRM === 'Y' || saved.BACK_CONFIRM === 'Y') return false;
    return {
      PAGE_CODE_TYPE: 'TXN_DETAILS',
      INPUT_ACTION: 'GET_TXN',
      PRODUCT_NAME: saved.PRODUCT,
      INPUT_PRODUCT: saved.PRODUCT,
      INPUT_SUB_PRODUCT: saved.SUB_PRODUCT,
      INPUT_FUNCTION_CODE: saved.ACTION,
      INPUT_HOST_CODE: saved.INPUT_HOST_CODE,
      INPUT_REFERENCE_NO: saved.TXN_REF_NUM,
      INPUT_VER_NO: saved.INPUT_VER_NO,
    };
  },

  /** Fills the form, and the header above it, from that request's reply. */
  setTxnDetails(formObj: FormManager, reply?: ControllerReply): void {
    const details = isObject(reply?.DETAIL) ? reply.DETAIL : {};
    // A user who mends the change of a registered record sends that record's reference, not the one of their request.
    const record = formObj.mode !== 'view' && details.OD_REF_NO ? { OD_REF_NO: details.OD_REF_NO } : {};
    formObj.model.applyModelData({ ...details, ...headerOf(reply ?? {}), ...record }, true);
  },

  /** True while the form only shows what is about to be sent. */
  isPreconfirmEnabled: (additionalConfig: FieldValue): boolean => additionalConfig?.PRECONFIRM === 'Y',
};

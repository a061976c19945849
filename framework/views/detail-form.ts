/*
 * Asks the bank for the data of one row's form and opens the form in a window. The request carries
 * the row and the form's ids as one JSON text; the reply either fills the window or leads to the
 * same error message as a failed request.
 */
import type { Row } from '../binding';
import { frameworkText } from '../core/bundles';
import { asList } from '../core/lists';
import { VFLR } from '../core/registries';
import { ajax, type ControllerReply } from '../core/request';
import { tell } from '../forms/dialogs';
import type { ModelData } from '../forms/model';

interface DetailReply extends ControllerReply {
  DETAIL_FORM_DETAIL?: { DETAIL_FORM_DATA?: ModelData | ModelData[] };
}

interface DetailForm {
  viewId: string;
  menuId: string;
  formId: string;
  containerId: string;
}

/** Shows a form about a row. The bank fills it: a list holds only a part of what there is to know. */
export function openDetailForm({ viewId: sViewID, menuId, formId, containerId }: DetailForm, record: Row): void {
  ajax<DetailReply>({
    params: {
      INPUT_ACTION: 'GET_DETAIL_FORM_RESPONSE',
      PAGE_CODE_TYPE: 'FRMDETAIL_ACTION',
      PRODUCT_NAME: 'CUSER',
      INPUT_PRODUCT: 'CUSER',
      INPUT_SUB_PRODUCT: 'CUSER',
      INPUT_FUNCTION_CODE: 'VSBLTY',
      JSON_VALUES: JSON.stringify({ sViewID, menuId, formId, containerId, record }),
      JSON_TO_HASH_MAP_SUPPORT_FLAG: 'JSON_VALUES',
    },
    async success(reply) {
      // Both false and the text 'false' count as a failure. A reply that doesn't mention success
      // goes on.
      if (!reply || String(reply.success) === 'false') return tellFailure();
      // The window's code and the form are loaded side by side, and both must be there before the
      // window opens.
      const [{ VYRFORMCONTAINER }] = await Promise.all([import('../forms/containers'), VFLR.load(formId)]);
      VYRFORMCONTAINER.getWindowByFormId(formId, containerId, asList(reply.DETAIL_FORM_DETAIL?.DETAIL_FORM_DATA)[0] ?? '', record);
    },
    failure: tellFailure,
  });
}

const tellFailure = (): void =>
  tell({
    dialogType: 'ERROR',
    title: frameworkText('LBL_ERROR'),
    message: frameworkText('LBL_PREF_INIT_ERR_MESS', frameworkText('SYSERROR')),
  });

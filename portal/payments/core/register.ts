// Records that a company keeps at the bank, such as beneficiaries and billers: one person makes, changes or deletes them, another approves.
import { populateErrMsgWin } from '../../../framework/core/dialog';
import { encode } from '../../../framework/core/vyr';
import { sentData } from '../../../framework/forms/actions';
import { ConfirmMsgWin } from '../../../framework/forms/confirmation';
import { REAUTH_PARAM, REAUTH_RESPONSE } from '../../../framework/forms/container-constants';
import { VYRFORMCONTAINER } from '../../../framework/forms/containers';
import { isSignatureRefused, VYRREAUTHENTICATION } from '../../../framework/forms/signing';
import { save, saveNew, text, told, type Codes } from '../../shell/ask';
import { change, isComplete, type Row } from '../../shell/form';
import { activityLists } from '../../shell/transactions';
import { codesOf, get } from './fields';
import { isAccountRight } from './library-checks';
import type { Params } from '../../../framework/binding';
import type { ControllerReply } from '../../../framework/core/request';
import type { ActionButtonConfig } from '../../../framework/forms/action-button';
import type { FormManager } from '../../../framework/forms/manager';

const asJson = (data: Row): Params => ({ JSONVALUES: encode(data), JSON_TO_HASH_MAP_SUPPORT_FLAG: 'JSONVALUES' });

/** What the bank wants to know of a new or changed beneficiary. */
export const awaitsApproval: Params = { INPUT_CUST_TYPE: 'C', INPUT_TXN_STATUS: 'RA', INPUT_CONFIRMATION: 'C', INPUT_CHANNEL_ID: '3' };

/** Makes a record of what the form holds. `more` is what the product's requests say beside. */
export const createRecord = (codes: Codes, fm: FormManager, more: Params = {}): Promise<ControllerReply> =>
  saveNew(fm, codes, 'LIB_CREATE', { TYPE: 'Submit', ...asJson(sentData(fm)), ...more });
/** Changes the record that the form was opened with. */
export const modifyRecord = (codes: Codes, fm: FormManager, more: Params = {}): Promise<ControllerReply> =>
  save(codes, 'LIB_MODIFY', { TYPE: 'Submit', ...asJson(sentData(fm)), ...more });
/** `data` is the record as its list or form has it. */
export const deleteRecord = (codes: Codes, reference: string, data: Row, more: Params = {}): Promise<ControllerReply> =>
  save(codes, 'LIB_DELETE', { TYPE: 'Delete', REFERENCE_NO: reference, ...asJson(data), ...more });

/** Registers what the form holds, unless its account number was refused. */
export async function BeneSubmit(fm: FormManager): Promise<void> {
  if (get(fm, 'isInValidBeneAccountNo') === 'true') {
    return void told({ dialogType: 'ERROR', title: 'Error', message: text('ERR_MSG_IBAN_INVALID') });
  }
  beneSubmitSucess(await createRecord(codesOf(fm), fm, { TYPE: undefined, INPUT_LANGUAGE_ID: 'en_US', ...awaitsApproval }));
}
export const beneSubmitSucess = (reply: ControllerReply): void => ConfirmMsgWin(reply);

/** Lists what the bank's validation found. */
export function submitFailure(
  _form: unknown,
  reply: { result?: { response?: { VALIDATION_ERROR?: string | string[] }; ERR_MESS?: string | string[] } },
): void {
  const { response } = reply.result ?? {};
  if (response) reply.result = { ERR_MESS: response.VALIDATION_ERROR };
  populateErrMsgWin(reply);
}

/** What an approver's button is for. */
const codesOfButton = ({ productCode = '', subProdCode = '', functionCode = '', pageCode = '' }: ActionButtonConfig): Codes => ({
  product: productCode,
  subProduct: subProdCode,
  function: functionCode,
  page: pageCode,
});

/** Signed anew, or rejected for another reason, it is the same one. */
const decisionOn = (fm: FormManager) => ({
  about: ['OD_REF_NO', 'INPUT_REFERENCE_NO', 'INPUT_VER_NO'].map((field) => get(fm, field)).join(),
});

/** Approves or rejects the record that the form shows, as the button's action says; the bank may ask for a signature first. */
export async function LibAuthRejReauthAction(button: ActionButtonConfig, rejectReason = ''): Promise<void> {
  const { formObj, actionCode = '' } = button;
  const codes = codesOfButton(button);
  Object.assign(formObj.model.md, {
    INPUT_PRODUCT: codes.product,
    INPUT_SUB_PRODUCT: codes.subProduct,
    INPUT_FUNCTION_CODE: codes.function,
    PAGE_CODE_TYPE: codes.page,
    INPUT_ACTION: actionCode,
  });
  if (!(await isComplete(formObj))) return;
  const reply = await save(
    codes,
    actionCode,
    {
      TYPE: 'Authorize',
      REQUEST_TYPE: 'REAUTH_VALIDATE',
      REJECT_REASON: rejectReason || get(formObj, 'OD_REJECT_REASON'),
      INIT_FUNCTION_CODE: 'CRBENE',
      ...asJson(formObj.getModelData()),
    },
    decisionOn(formObj),
  );
  if (reply.AUTH_TYPE) return getReauthForm(formObj, reply);
  if (isSignatureRefused(reply)) return VYRREAUTHENTICATION.validateAttempts(reply);
  VYRFORMCONTAINER.closeForm(formObj);
  ConfirmMsgWin(reply);
  activityLists.reload();
}

/** Rejects it, which needs a reason. */
export async function libRejectAction(button: ActionButtonConfig): Promise<void> {
  const { formObj, actionCode = '' } = button;
  if (!(await isComplete(formObj))) return;
  if (!get(formObj, 'OD_REJECT_REASON')) return change(formObj, { mark: { OD_REJECT_REASON: 'Please enter the Reject Reason' } });
  await save(codesOfButton(button), actionCode, { TYPE: 'Authorize', ...asJson(formObj.getModelData()) }, decisionOn(formObj));
  VYRFORMCONTAINER.closeForm(formObj);
  await told({ dialogType: 'ERROR', title: text('LBL_MESSAGE'), message: text('LBL_BENE_REJECT') });
  activityLists.reload();
}

/** Adds the second factor that the bank's reply asks for below the form. */
export function getReauthForm(fm: FormManager, { AUTH_TYPE, PARAM1 }: Row): void {
  const kind = String(AUTH_TYPE ?? '');
  VYRREAUTHENTICATION.addReauthForm(fm, { AUTH_TYPE: kind });
  if (PARAM1) fm.model.setValue(REAUTH_PARAM, PARAM1);
  if (['C', 'S'].includes(kind) && get(fm, REAUTH_RESPONSE))
    change(fm, { mark: { [REAUTH_RESPONSE]: text('LBL_INVALID_RESPONSE', 'COMMON') } });
}

export function condValidation(fm: FormManager): boolean {
  const needed: Record<string, string> = { beneId: 'Please enter the Beneficiary Id', Address1: 'Please enter the Address line 1' };
  const missing = Object.entries(needed).filter(([field]) => !get(fm, field));
  change(fm, { mark: Object.fromEntries(missing) });
  return !missing.length;
}

/** Lets the bank check an account number of another country. A refused one leaves its field. */
export async function validateIBAN(fm: FormManager, account: string, country: string, field = ''): Promise<void> {
  if (await isAccountRight(account, country)) return change(fm, { unmark: field ? [field] : [] });
  await told({ dialogType: 'ERROR', title: text('LBL_ERROR'), message: text('LBL_IBAN_VALID_FAILURE', 'COMMON') });
  if (field) change(fm, { reset: [field] });
}

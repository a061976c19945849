// Records that a company has at the bank, such as beneficiaries and billers: one user creates, changes or deletes them, and another approves.
import { encode } from '../../../../framework/core/vyr';
import { sentData } from '../../../../framework/forms/actions';
import { Refused, save, saveNew, type Codes } from '../../../shell/ask';
import { type Row } from '../../../shell/form';
import type { Params } from '../../../../framework/binding';
import type { ControllerReply } from '../../../../framework/core/request';
import type { FormManager } from '../../../../framework/forms/manager';

const asJson = (data: Row): Params => ({ JSONVALUES: encode(data), JSON_TO_HASH_MAP_SUPPORT_FLAG: 'JSONVALUES' });

/** Parameters for a new or changed beneficiary. */
export const awaitsApproval: Params = { INPUT_CUST_TYPE: 'C', INPUT_TXN_STATUS: 'RA', INPUT_CONFIRMATION: 'C', INPUT_CHANNEL_ID: '3' };

/** Creates a record from the form's values. `more` are further parameters of the product. */
export const createRecord = (codes: Codes, fm: FormManager, more: Params = {}): Promise<ControllerReply> =>
  saveNew(fm, codes, 'LIB_CREATE', { TYPE: 'Submit', ...asJson(sentData(fm)), ...more });
/** Changes the record that the form was opened with. */
export const modifyRecord = (codes: Codes, fm: FormManager, more: Params = {}): Promise<ControllerReply> =>
  save(codes, 'LIB_MODIFY', { TYPE: 'Submit', ...asJson(sentData(fm)), ...more });

/** The bank's reason for a refusal may be a list. That list may be empty, or say that all went well. */
export const isAccepted = ({ error }: ControllerReply & { error?: unknown }): boolean => ([error].flat()[0] || 'SUCCESS') === 'SUCCESS';

/** Deletes a record. `data` is the record as its list or form has it. */
export async function deleteRecord(codes: Codes, reference: string, data: Row, more: Params = {}): Promise<ControllerReply> {
  const reply = await save(codes, 'LIB_DELETE', { TYPE: 'Delete', REFERENCE_NO: reference, ...asJson(data), ...more });
  if (!isAccepted(reply)) throw new Refused(reply);
  return reply;
}

// Records that a company keeps at the bank, such as beneficiaries and billers: one person makes, changes or deletes them, another approves.
import { encode } from '../../../../framework/core/vyr';
import { sentData } from '../../../../framework/forms/actions';
import { save, saveNew, type Codes } from '../../../shell/ask';
import { type Row } from '../../../shell/form';
import type { Params } from '../../../../framework/binding';
import type { ControllerReply } from '../../../../framework/core/request';
import type { FormManager } from '../../../../framework/forms/manager';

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

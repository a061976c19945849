// Drafts and cheques are collected at a branch or sent by mail; each way has its own fields.
import { text } from '../../shell/ask';
import { change, type Row } from '../../shell/form';
import { editMode, viewModes } from './codes';
import { clearFormFields } from './common-checks';
import { get } from './fields';
import type { FormManager } from '../../../framework/forms/manager';

export const branchDlFlds: readonly string[] = ['COLL_BRANCH', 'AUTH_ID', 'AUTH_NAME'];
export const mailDlFlds: readonly string[] = ['DEL_ADDR1', 'DEL_PH_NO', 'DEL_PINCODE', 'DEL_STATE'];

/**
 * The keys are the values that DELIVERY_METHOD can take. Showing, filling and checking all read
 * this table, so another way also needs its fields in missingTexts and in the list that
 * deliveryMethodChange clears.
 */
const ways: Record<string, { fields: readonly string[]; frame: string[] }> = {
  AT_BRNCH: { fields: branchDlFlds, frame: ['FORM_BRANCH_DELIVERY'] },
  BY_MAIL: { fields: mailDlFlds, frame: ['FORM_MAIL_DELIVERY', 'MAILINGADDR_LBL'] },
};

const settingsOf = ({ additionalConfig }: FormManager): Row => additionalConfig ?? {};

/** Goes to the confirmation or comes back from it: what was typed stays. */
function keepsValues(fm: FormManager): boolean {
  const { PRECONFIRM, BACK_CONFIRM } = settingsOf(fm);
  // A form without any additionalConfig counts as one that keeps its values. BACK_CONFIRM alone
  // isn't enough: FROM_POST_MODEL must be "Y" as well.
  return !fm.additionalConfig || PRECONFIRM === 'Y' || (BACK_CONFIRM === 'Y' && get(fm, 'FROM_POST_MODEL') === 'Y');
}

export function deliveryMethodChange(fm: FormManager, method: string, stored?: Row): void {
  // With no method chosen, the frames and values stay untouched and just the mark goes.
  if (!method) return fm.clearInvalid('DELIVERY_METHOD');
  // This has to come before the fields are filled below, where a value still in the form wins over
  // the stored one.
  if (!keepsValues(fm)) clearFormFields(fm, [...mailDlFlds, ...branchDlFlds]);
  // A method that isn't in the table hides both ways.
  for (const [way, { fields, frame }] of Object.entries(ways)) change(fm, { [way === method ? 'show' : 'hide']: [...frame, ...fields] });
  const shown = ways[method]?.fields ?? [];
  // For each field of the chosen way: first what the form holds, then the stored payment's DETAIL,
  // then an empty text.
  change(fm, { set: Object.fromEntries(shown.map((field) => [field, get(fm, field) || (stored?.DETAIL?.[field] ?? '')])) });
}

const missingTexts: Record<string, string> = {
  DEL_ADDR1: 'ERR_ADDRS_DEL',
  DEL_PH_NO: 'ERR_TEL_NO',
  DEL_PINCODE: 'ERR_ADDRS_PIN',
  DEL_STATE: 'ERR_SDDRS_STATE',
  AUTH_ID: 'ERR_EMPTY_AUTH_ID',
  AUTH_NAME: 'ERR_EMPTY_AUTH_NAME',
  COLL_BRANCH: 'ERR_EMPTY_COL_BRNCH',
};

/** True when nothing of the chosen way is missing. */
export function validateInsFlds(fm: FormManager, method: string): boolean {
  // An unknown or empty method has no fields here, so nothing is missing and the result is true.
  const missing = (ways[method]?.fields ?? []).filter((field) => !get(fm, field));
  for (const field of missing) change(fm, { mark: { [field]: text(missingTexts[field]) }, focus: field });
  return !missing.length;
}

interface Branch {
  BRANCH_CODE: string;
  DESCRIPTION: string;
}

/** Offers the branches; a form that is only read shows the branch's name instead of its code. */
export function populateCollBranch(fm: FormManager, { COLLECTION_BRANCH_DTLS }: { COLLECTION_BRANCH_DTLS?: Branch[] }): void {
  const branches = COLLECTION_BRANCH_DTLS ?? [];
  // Codes and names are parallel lists: the same index must mean the same branch.
  fm.updateComboRawStore(
    'COLL_BRANCH',
    branches.map(({ BRANCH_CODE }) => BRANCH_CODE),
    branches.map(({ DESCRIPTION }) => DESCRIPTION),
  );
  // The list leaves the model's data here; the local `branches` still serves the search for the
  // name below.
  delete fm.model.md.COLLECTION_BRANCH_DTLS;
  const code = get(fm, 'COLL_BRANCH');
  if (!code) return;
  // The code was read first because this reset takes it out of the field. Each return below
  // decides whether it comes back.
  change(fm, { reset: ['COLL_BRANCH'] });
  const { MODE, PRECONFIRM, BACK_CONFIRM } = settingsOf(fm);
  // Coming back from the confirmation is tested before PRECONFIRM, so an editable form gets the
  // code again and not the name.
  if (BACK_CONFIRM === 'Y' || editMode.includes(MODE)) return change(fm, { set: { COLL_BRANCH: code } });
  // In other modes the field stays reset.
  if (PRECONFIRM !== 'Y' && !viewModes.includes(MODE)) return;
  const name = branches.find(({ BRANCH_CODE }) => BRANCH_CODE === code)?.DESCRIPTION ?? '';
  // The name replaces the code on display, so the code is kept in COLL_BRANCH_CODE. A code that
  // the bank no longer lists shows an empty name.
  change(fm, { set: { COLL_BRANCH: name, COLL_BRANCH_CODE: code } });
}

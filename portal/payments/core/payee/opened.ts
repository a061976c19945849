// The payee for whom a payment was opened from the list of beneficiaries.
import { inOurNames, type OtherNames } from '../../../shell/names';
import { opened } from '../../../shell/saved';
import type { Row } from '../../../shell/form';
import type { FormManager } from '../../../../framework/forms/manager';

/** Names in the lists of payees, and those in a beneficiary's own record, which are those of the form that registered it. */
const ownNames: OtherNames = {
  BENE_ACC_NO: ['ACCOUNT_NO', 'BENE_ACCT_NO'],
  ACCO_NAME: ['ACCOUNT_NAME', 'BENE_NME'],
  BENEID: ['BENE_ID'],
  INPUT_DEBIT_CURRENCY: ['LOOKUPCUR1'],
  INPUT_BENE_CURRENCY: ['LOOKUPCUR1'],
  IFSC_CODE: ['BENE_IDEN_CODE'],
  INPUT_DEBIT_BRANCH: ['BRANCH_NAME', 'BRANCH_NAME3'],
  INPUT_BENE_BRANCH: ['BRANCH_NAME', 'BRANCH_NAME3'],
  INPUT_DEBIT_BANK_CITY: ['CITY_NAME'],
  INPUT_BENE_BANK_CITY: ['CITY_NAME'],
  INPUT_BENE_COUNTRY: ['COUNTRY_NAME', 'BENE_CNTY', 'COUNTRY_CODE'],
  ADD_LINE1: ['ADD_LINE_1'],
  ADD_LINE2: ['ADD_LINE_2'],
  ADD_LINE3: ['ADD_LINE_3'],
};

/** In some countries, beneficiaries are registered with another code of their bank. */
const isBic = (code: unknown): boolean => /^[A-Z]{6}\w{2}(\w{3})?$/.test(String(code));

/** Their record, also with the names that the lists of payees have. */
export function openedPayee(fm: FormManager): Row | undefined {
  const { PARENT_VALUES: [parent] = [], CHILD_VALUES: [details] = [] } = opened(fm);
  if (!parent || !details) return undefined;
  const record: Row = { ...parent, ...details };
  const SWIFTCODE = record.SWIFTCODE || [record.BENE_IDEN_CODE, record.SWIFT_ADDR].find(isBic);
  return { ...inOurNames(record, ownNames), SWIFTCODE };
}

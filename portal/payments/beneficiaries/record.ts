// The bank's record of a beneficiary. It has the names of the forms that register beneficiaries; payments know a payee by the names of their lists.
import { askLibrary } from '../core/payee/library';
import type { Row } from '../../shell/form';

interface Asked {
  record?: { data: Row; json?: Row };
}

/** Loads the record. Nothing if the bank has none. In some lists only `json`, the row as the bank has sent it, has the reference. */
export async function findRecord({ record }: Asked, mode: string): Promise<Row | undefined> {
  const { data = {}, json = {} } = record ?? {};
  const reference = data.OD_REF_NO || json.OD_REF_NO || data.BENE_ID;
  const { PARENT_VALUES: [main] = [], CHILD_VALUES: [details] = [] } = await askLibrary<Row>(mode, {
    INPUT_CUST_TYPE: 'C',
    REFERENCE_NO: reference,
    INPUT_REFERENCE_NO: reference,
    INPUT_CHANNEL_ID: '3',
  });
  if (!main || !details) return undefined;
  const known: Row = { ...main, ...details };
  return { ...known, OD_REF_NO: known.OD_REF_NO || reference, PAYMENT_VALUE: known.PAYMENT_VALUE || known.SUB_PRODUCT };
}

/** Column of a list <- fields of the forms, of which the first with a value counts. */
const columns: Record<string, readonly string[]> = {
  BENE_ACC_NO: ['ACCOUNT_NO', 'BENE_ACCT_NO'],
  ACCO_NAME: ['ACCOUNT_NAME', 'BENE_NME'],
  ALIAS_NAME: ['BENE_NME'],
  BENEID: ['BENE_ID'],
  INPUT_DEBIT_CURRENCY: ['LOOKUPCUR1', 'CURRENCY'],
  INPUT_BENE_CURRENCY: ['LOOKUPCUR1', 'CURRENCY'],
  BENE_BRANCH: ['BRANCH_NAME', 'BRANCH_NAME3'],
  INPUT_DEBIT_BRANCH: ['BRANCH_NAME', 'BRANCH_NAME3'],
  INPUT_BENE_BRANCH: ['BRANCH_NAME', 'BRANCH_NAME3'],
  BENE_BRANCH_CITY: ['CITY_NAME', 'BENE_CITY'],
  INPUT_DEBIT_BANK_CITY: ['CITY_NAME', 'BENE_CITY'],
  INPUT_BENE_BANK_CITY: ['CITY_NAME', 'BENE_CITY'],
  BENE_BANK_COUNTRY: ['COUNTRY_NAME', 'BENE_CNTY', 'COUNTRY_CODE'],
  INPUT_BENE_COUNTRY: ['COUNTRY_CODE'],
  ADDRESS_1: ['ADD_LINE_1'],
  ADDRESS_2: ['ADD_LINE_2'],
  ADDRESS_3: ['ADD_LINE_3'],
};

const isBic = /^[A-Z]{6}\w{2}(\w{3})?$/;
const isIfsc = /^[A-Z]{4}0\w{6}$/;

/** The record as a list would have it. What the bank already calls so stays. */
export function asListed(record: Row): Row {
  const code = String(record.BENE_IDEN_CODE || record.SWIFT_ADDR || '');
  const known = Object.entries(columns).map(([column, fields]) => [
    column,
    record[column] || fields.map((field) => record[field]).find(Boolean),
  ]);
  return {
    ...record,
    ...Object.fromEntries(known),
    SWIFTCODE: record.SWIFTCODE || (isBic.test(code) ? code : ''),
    IFSC_CODE: record.IFSC_CODE || (isIfsc.test(code) ? code : ''),
  };
}

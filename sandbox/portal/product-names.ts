// Forms keep a choice, such as a fund or a country, by its name or by a code. Its approver may read another language.
import { words, type Pair, type Words } from './words';

const names = new Map<string, Words>();
export function productName(...pair: Pair): Words {
  const name = words(...pair);
  for (const text of pair) names.set(text, name);
  return name;
}

/** A value that a form keeps as a code goes back to the form as that code. Only approvers read its name. */
const codeNames = new Map<string, Words>();
export function codeName(code: string, ...pair: Pair): Words {
  const name = words(...pair);
  codeNames.set(code, name);
  return name;
}

/** Only these fields hold such names. In other fields, a user has typed the same words. */
const fields = new Set([
  'FUND_CODE',
  'FUND_NAME',
  'ST_FUND_CODE',
  'ST_FUND_NAME',
  'SERVICE_CATEGORY',
  'DEPOSIT_NAME',
  'COUNTRY',
  'COUNTRY_NAME',
  'BENE_COUNTRY',
  'BENE_BANK_COUNTRY',
  'BENE_CNTY',
  'INPUT_BENE_COUNTRY',
  'BILLER_COUNTRY_VW',
  'BILLER_NAME',
  'BILLPAY_TYPE_DESC',
  'SERVICE_DESCRIPTION',
  'UPV_BILLER_TYPE',
  'CARD_ACC_NAME',
  // The questions of a provider, which a form keeps beside the answers.
  ...[1, 2, 3, 4, 5].map((position) => `DATA_FLD_CODE${position}`),
  'COL',
  'TXN_CHARGES',
]);
export const nameIn = (field: string, value: unknown): Words | undefined => (fields.has(field) ? names.get(String(value)) : undefined);
const codeFields = new Set([
  'PURPOSE',
  'EXEC_FREQ',
  'LOAN_TR_BASE_RATE_NR',
  'INTEREST_FREQ',
  'PRINT_LOCATION',
  'CORP_BRANCH_LOOKUP',
  'UTILITY_TYPE',
  'BILLER_TYPE',
  ...['CRD_HLDR_NATIONALITY', 'CRD_HLDR_RESDNC_CNTRY', 'CRD_ID_ISSUE_COUNTRY'],
]);
export const codeNameIn = (field: string, value: unknown): Words | undefined =>
  codeFields.has(field) ? codeNames.get(String(value)) : undefined;

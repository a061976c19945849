import { pick, type Fill } from './fill';
import type { Row } from './form';

/** What is known of an account: as the row of a list has it, and as the records of lookups do. */
const known = {
  /** What the user reads. */
  shown: [({ INPUT_ORG_ACC_NO, OD_ACC_NO }: Row) => INPUT_ORG_ACC_NO || OD_ACC_NO, 'INPUT_ORG_ACC_NO'],
  /** What requests carry. */
  number: ['OD_PORTAL_ACC_NO', 'INPUT_DEBIT_ACC_NO'],
  name: [({ OD_ACC_NAME, ACCOUNT_NAME }: Row) => OD_ACC_NAME || ACCOUNT_NAME, 'ACCO_NAME'],
  alias: ['ALIAS_NAME', 'ALIAS_NAME'],
  type: ['OD_ACC_TYPE_2', 'ACC_TYPE_DESC'],
  currency: ['OD_CCY_CODE', 'INPUT_DEBIT_CURRENCY'],
  // Without a number of its own, it stands in a text such as "1,234.00 EUR".
  available: [
    'CURR_AVAIL_BAL_AMT',
    ({ CURR_AVAIL_BAL_AMT, INPUT_AVAILABLE_BAL = '' }: Row) => CURR_AVAIL_BAL_AMT ?? String(INPUT_AVAILABLE_BAL).split(' ')[0],
  ],
  overdraft: ['JOP_CREDIT_BAL_AMT', 'INPUT_OVERDRAFT_LIMIT'],
  bank: ['BANKNAME', 'BANK_NAME'],
  branch: ['BRANCH_NAME', 'INPUT_DEBIT_BRANCH'],
  country: ['TXT_NAMCOUNTRY', 'INPUT_DEBIT_COUNTRY'],
  countryCode: ['COD_COUNTRY', 'COUNTRY_CODE'],
  customer: ['CIF_NO', 'CIF_NO'],
  unit: ['UNIT_ID', 'UNIT_ID'],
} as const;

/** Where a form keeps what it shows or sends of an account: one field for each, or several. */
export type AccountFields = { [fact in keyof typeof known]?: string | readonly string[] };

export const fillFrom = (fields: AccountFields, source: 0 | 1): Fill =>
  Object.fromEntries(
    Object.entries(fields).flatMap(([fact, ids]) => [ids].flat().map((id) => [id, known[fact as keyof typeof known][source]])),
  );

/** An account's row, with the number by which a payment asks the bank for this account. Asked without one, the bank may begin with another. */
export const numbered = (row: Row): Row => ({ ...row, OD_PORTAL_ACC_NO: row.OD_PORTAL_ACC_NO || row.INPUT_DEBIT_ACC_NO });

const record: AccountFields = {
  shown: 'INPUT_ORG_ACC_NO',
  number: 'INPUT_DEBIT_ACC_NO',
  name: 'ACCO_NAME',
  type: 'ACC_TYPE_DESC',
  currency: 'INPUT_DEBIT_CURRENCY',
  available: 'INPUT_AVAILABLE_BAL',
  bank: 'BANK_NAME',
  branch: 'INPUT_DEBIT_BRANCH',
  country: 'INPUT_DEBIT_COUNTRY',
  countryCode: 'COUNTRY_CODE',
};
/** An account's row as lookups have it. Some lists have it so already. */
export const asRecord = (row: Row): Row => ({ ...pick(row, fillFrom(record, 0)), ...row });

/** For an opening: the row of the account fills the form. */
export const fromAccountRow = (fields: AccountFields): Fill => fillFrom(fields, 0);

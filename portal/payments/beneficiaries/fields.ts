// The fields of the forms that register a beneficiary.
import { change, type Form } from '../../shell/form';
import { get } from '../../shell/fields';
import type { FormManager } from '../../../framework/forms/manager';

/** These fields say who a beneficiary is: of a registered one they can't be changed. */
export const identity = ['ALIAS_NAME', 'ACCOUNT_NO', 'ACCOUNT_NAME', 'LOOKUPCUR1', 'BANK_NAME', 'BRANCH_NAME'];
export const details = [
  'BENE_ACC_TYPE',
  'BENE_ID',
  'ADD_LINE_1',
  'ADD_LINE_2',
  'ADD_LINE_3',
  'TAX_ID',
  'FX_NO',
  'PNE_NO',
  'MAIL_ADD',
  'BENE_ID_ECRDPAY',
  'PNE_NO_ECRDPAY',
  'MAIL_ADD_ECRDPAY',
];
export const bankFields = [
  'BENE_IDEN_CODE',
  'BANK_IDEN_TYPE',
  'BANK_NAME',
  'BRANCH_NAME',
  'CITY_NAME',
  'CITY_CODE',
  'BANK_ADDRESS',
  'BANK_CODE',
  'BENE_ROUTING_NO',
  'STATE_NAME',
  'STATE_CODE',
];

/** Field -> the field in which the bank expects its value. */
type Copies = Record<string, string>;

/** For a bank that was found by its name. */
export const bankToIdentifierMappingKey = (): Copies => ({
  BANK_NAME_BNL: 'BANK_NAME',
  BRANCH_NAME_BNL: 'BRANCH_NAME',
  BANK_ADDRESS_BNL: 'BANK_ADDRESS',
  BANK_IDEN_TYPE_BNL: 'BANK_IDEN_TYPE',
  BENE_IDEN_CODE_BNL: 'BENE_IDEN_CODE',
  BENE_ROUTING_NO_BNL: 'BENE_ROUTING_NO',
});
/** For a card of another bank. */
export const ecrdpayCardMappingKey = (): Copies =>
  Object.fromEntries(
    ['ALIAS_NAME', 'ACCOUNT_NO', 'ACCOUNT_NAME', 'COUNTRY_NAME', 'BENE_ID', 'PNE_NO', 'MAIL_ADD'].map((field) => [
      `${field}_ECRDPAY`,
      field,
    ]),
  );

export const inverted = (copies: Copies): Copies => Object.fromEntries(Object.entries(copies).map(([from, to]) => [to, from]));
/** Fills the form's own fields from those that the bank knows. */
export const copyBack = (fm: FormManager, copies: Copies): void =>
  change(fm, { set: Object.fromEntries(Object.entries(copies).map(([to, from]) => [to, get(fm, from)])) });

export const isChange = (fm: FormManager): boolean => get(fm, 'INPUT_MODE') === 'AUTH_EDIT';

/** Nor can these be changed: with another kind or bank it would be another payee. */
const whole = ['BENE_COMBO', 'PAY_TYPE', 'BANK_DET', 'COUNTRY_NAME', 'COUNTRY_NAME_ECRDPAY', 'BENE_IDEN_CODE', 'SEARCH_BTN'];
/** Locks these fields of a registered beneficiary, in all forms. */
export const lockIdentity: Form['enabled'] = Object.fromEntries(
  [...identity, ...identity.map((field) => `${field}_ECRDPAY`), ...whole].map((field) => [field, (fm) => !isChange(fm)]),
);

/** Empties the form for another kind of beneficiary. A registered one keeps the fields that say who it is. */
export function resetBeneDetailsFields(fm: FormManager): void {
  change(
    fm,
    isChange(fm) ? { reset: details } : { reset: [...identity, ...details, 'BENE_CNTY', 'COUNTRY_NAME', 'COUNTRY_CODE', ...bankFields] },
  );
}

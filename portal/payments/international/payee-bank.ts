// The payee's bank: found by its BIC or, if the user doesn't know that, typed in.
import { change, decides, join, type Fill, type Ids, type Rule, type Rules } from '../../shell/form';
import { findBank } from '../banks';
import { get, isEntered } from '../../shell/fields';
import { ofBankBetween } from '../core/payee/beneficiary';
import type { FormManager } from '../../../framework/forms/manager';
import { whileSo, type States } from '../../shell/shown';

export const foundBank = {
  kind: 'BIC',
  code: 'SWIFT_CODE',
  atOnce: true,
  fields: ['SWIFT_CODE', 'BENE_BANK_NAME', 'BANK_NAME', 'BRANCH_NAME', 'CITY_NAME', 'COUNTRY_NAME'],
} as const;
/** Field for a bank that was found <- field in which one is typed. */
const typedBank: Fill = {
  BENE_BANK_NAME: 'BENE_BANK_NAME_E',
  BRANCH_NAME: 'BRANCH_NAME_E',
  CITY_NAME: 'CITY_NAME_E',
  COUNTRY_NAME: 'COUNTRY_NAME_E',
  COUNTRY_CODE: 'COUNTRY_NAME_E',
};
const typedFields = [...new Set(Object.values(typedBank))] as string[];

/** Copies what is typed to where a found bank would stand. */
const asBank =
  (field: string): Rule =>
  (fm, value: string) =>
    change(fm, {
      set: Object.fromEntries(
        Object.keys(typedBank)
          .filter((known) => typedBank[known] === field)
          .map((known) => [known, value]),
      ),
      unmark: ['SWIFT_CODE'],
    });
const isFound = (fm: FormManager): boolean => get(fm, 'SWIFT_CODE') !== '';
const isTyped = (fm: FormManager): boolean => !isFound(fm);

/** The rules for the payee's bank. When it changes, the bank in between goes, and with it what `gone` names. `isAsked`: registered payees may bring theirs. */
export const payeeBank = (gone: Ids = [], isAsked: States[string] = () => true): { shown: States; on: Rules } => ({
  shown: {
    ...whileSo((fm) => isAsked(fm) && isFound(fm), 'BENE_BANK_NAME', 'BRANCH_NAME', 'CITY_NAME', 'COUNTRY_NAME'),
    ...whileSo((fm) => isAsked(fm) && isTyped(fm), ...typedFields, 'CURR_LK_COMP'),
    INTER_SEARCH_BTN: isEntered,
  },
  on: join(
    decides('SWIFT_CODE', typedFields, gone, ofBankBetween),
    decides('payee_type', typedFields, gone, ofBankBetween),
    // When the code is changed, what belonged to the bank before goes.
    decides('INTER_SWIFT_CODE', ofBankBetween),
    {
      owns: { BENE_ACC_NO: typedFields },
      fills: Object.fromEntries(typedFields.map((field) => [field, Object.keys(typedBank).filter((known) => typedBank[known] === field)])),
      vyrclick: { INTER_SEARCH_BTN: (fm) => findBank('INTER_BIC', fm, { code: get(fm, 'INTER_SWIFT_CODE') }) },
      vyrchange: Object.fromEntries(typedFields.map((field) => [field, asBank(field)])),
    },
  ),
});

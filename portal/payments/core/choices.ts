// Lists of accounts. The key of each choice has the fields of its row, with hyphens between them.
import { PRB } from '../../../framework/core/bundles';
import { maskCard } from '../../../framework/forms/card-numbers';
import { fillList } from '../../shell/choices';
import { get } from '../../shell/fields';
import { change, type Row, type Rules } from '../../shell/form';
import { getTtypeDesc } from '../../shell/preferences';
import type { FormManager } from '../../../framework/forms/manager';

export interface ChoiceList {
  field: string;
  key: readonly string[];
  text: readonly string[];
  /** Choices show only a card's last digits. The key has the whole number. */
  isOfCards?: boolean;
}

/** The fields in an account's key, in the bank's order. Its number has another name in each list. */
export const accountKey = (number: string): string[] => [
  number,
  'ACCO_NAME',
  'ADDRESS_2',
  'ADDRESS_3',
  'ALIAS_NAME',
  'BANK_NAME',
  'BENEID',
  'BENE_ACC_TYPE',
  'BENE_UNIT_ID',
  'EMAIL_ID',
  'INPUT_BENE_COUNTRY',
  'INPUT_DEBIT_BRANCH',
  'INPUT_DEBIT_CURRENCY',
  'IS_HIGHLIGHT_IND',
  'SWIFTCODE',
];

const joined = (row: Row, fields: readonly string[]): string => fields.map((field) => row[field] ?? '').join('-');
const offered = new WeakMap<FormManager, Map<string, Row>>();

/** Fills the list. If there is nothing to choose from, the field `askedBy` says so. */
export function offerChoices(fm: FormManager, { field, key, text, isOfCards }: ChoiceList, rows: readonly Row[], askedBy: string): void {
  offered.set(fm, new Map(rows.map((row) => [joined(row, key), row])));
  const show = isOfCards ? maskCard : String;
  fillList(
    fm,
    field,
    rows.map((row) => joined(row, key)),
    rows.map((row) => show(joined(row, text))),
  );
  if (!rows.length) markNoRecords(fm, askedBy);
}

/** Offers the names that this kind of transaction can have. */
export function getTtypeDescription(fm: FormManager): void {
  const names = getTtypeDesc()[get(fm, 'TTYPE_CODE')];
  if (names) fillList(fm, 'TTYPE_DESC', names);
}

export function markNoRecords(fm: FormManager, field: string): void {
  const message = PRB.getFWBundleValue('ERR_NO_RECORDS_FOUND');
  // This is only a hint: the account can be used all the same.
  if (message) fm.markInvalid(field, message);
}

/** The row of the chosen key. The key itself is only taken apart when the list is gone: a name may have hyphens, too. */
export function chosenRow(fm: FormManager, { key }: ChoiceList, chosen: string): Row {
  const values = chosen.split('-');
  return offered.get(fm)?.get(chosen) ?? Object.fromEntries(key.map((field, position) => [field, values[position] ?? '']));
}

interface Choices {
  ask(fm: FormManager): Promise<readonly Row[]>;
  /** The field that is marked when there is nothing to choose from. */
  askedBy: string;
}

/** The payee's account, which people also choose in a lookup of its own. */
const PAYEE = 'BENE_ACC_NO';
/**
 * The rules of a list that offers what the lookup does. A choice from it is the lookup's: the same follows from both, and the list names nobody whom
 * the payment no longer goes to.
 */
export const choices = (list: ChoiceList, { ask, askedBy }: Choices): Rules => ({
  owns: { [PAYEE]: list.field },
  vyrpostmodelload: { form: async (fm) => (fm.findField(list.field) ? offerChoices(fm, list, await ask(fm), askedBy) : undefined) },
  vyrchange: {
    [list.field](fm, key: string) {
      if (key) fm.handlerEvent('vyrafterselect', PAYEE, chosenRow(fm, list, key));
      else fm.handlerEvent('vyrclearlookup', PAYEE);
      change(fm, { set: { [list.field]: key } });
    },
  },
});

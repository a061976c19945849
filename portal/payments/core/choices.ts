// A list of accounts to choose from, whose keys carry what the bank knows of each: fields of the row, joined by hyphens.
import { PRB } from '../../../framework/core/bundles';
import { maskCard } from '../../../framework/forms/card-numbers';
import { fillList } from '../../shell/choices';
import { get } from '../../shell/fields';
import { pick, take, type Fill, type Row, type Rules } from '../../shell/form';
import { getTtypeDesc } from '../../shell/preferences';
import type { FormManager } from '../../../framework/forms/manager';

export interface ChoiceList {
  field: string;
  key: readonly string[];
  text: readonly string[];
  /** Cards show their last digits; the key holds the whole number. */
  isOfCards?: boolean;
}

/** What the key of an account carries, in the bank's order. Lists call its number in their own way. */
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

/** Fills the list. With nothing to choose from, the field that asked for it says so. */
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

/** What this kind of transaction may be called. */
export function getTtypeDescription(fm: FormManager): void {
  const names = getTtypeDesc()[get(fm, 'TTYPE_CODE')];
  if (names) fillList(fm, 'TTYPE_DESC', names, names);
}

export function markNoRecords(fm: FormManager, field: string): void {
  const message = PRB.getFWBundleValue('ERR_NO_RECORDS_FOUND');
  // Only a hint: the account may be used all the same.
  if (message) fm.markInvalid(field, message);
}

/** The row of a chosen key. A name may hold hyphens too, so the key itself is only read where the list has gone. */
export function chosenRow(fm: FormManager, { key }: ChoiceList, chosen: string): Row {
  const values = chosen.split('-');
  return offered.get(fm)?.get(chosen) ?? Object.fromEntries(key.map((field, position) => [field, values[position] ?? '']));
}

interface Choices {
  ask(fm: FormManager): Promise<readonly Row[]>;
  /** The field that says so when there is nothing to choose from. */
  askedBy: string;
  fill: Fill;
}

/** The rules of a field with such a list: the chosen row fills the form. */
export const choices = (list: ChoiceList, { ask, askedBy, fill }: Choices): Rules => ({
  fills: { [list.field]: Object.keys(fill) },
  vyrpostmodelload: { form: async (fm) => (fm.findField(list.field) ? offerChoices(fm, list, await ask(fm), askedBy) : undefined) },
  vyrchange: { [list.field]: (fm, key: string) => take(fm, list.field, pick(chosenRow(fm, list, key), fill)) },
});

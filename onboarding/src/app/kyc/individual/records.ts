/*
 * Translates between the values of the form's tabs and the records of the bank, in both
 * directions. Most fields keep their names, which `ownRecord` and `ownAnswers` handle through an
 * identity map. The monthly figures are numbered instead, and one remittance field is spelled
 * differently on each side. `accountActivity` and `savedActivity` must therefore stay mirror
 * images, or saved answers will not find their way back.
 */
import type { Fields, Values, ValuesOf } from '../../core/forms/fields';
import { answersIn, recordOf } from '../../core/forms/fill';
import { activityKinds, activityTable, remittanceFields } from './activity.fields';
import { affiliationFields, directorshipFields, incomeFields, isBegun, otherInfoFields, ownershipFields } from './other-info.fields';

/* The bank's records of a signatory, built from what the form's tabs hold. */

const ownNames = <F extends Fields>(fields: F) =>
  Object.fromEntries(Object.keys(fields).map((name) => [name, name])) as { [K in keyof F & string]: K };

/** What a table's fields hold, under their own names. */
export const ownRecord = <F extends Fields>(fields: F, values: Values): Record<keyof F & string, unknown> =>
  recordOf(fields, ownNames(fields), values);
export const ownAnswers = (fields: Fields, record: Values): Values => answersIn(fields, ownNames(fields), record);

/**
 * The order here is part of the record's format. The first kind takes the numbers 1 and 2 for its
 * credit pair and 3 and 4 for its debit pair, and the next kind starts at 5. Moving a kind would
 * shift the names of the figures after it.
 */
const cells = activityKinds.flatMap(({ credit, debit }) => [...credit, ...debit]) as (keyof typeof activityTable)[];
const figureOf = (cell: (typeof cells)[number]) => `anticipatedMonthlyAccAct${cells.indexOf(cell) + 1}`;

/** The monthly figures go without their totals; an empty one is nothing. */
export function accountActivity(activity: ValuesOf<typeof activityTable>) {
  const figures = cells.map((cell) => [figureOf(cell), activity[cell] || 0] as const);
  const { perposeOfRemittence: perposeOfRemitt, ...remittances } = ownRecord(remittanceFields, activity);
  return { ...Object.fromEntries(figures), ...remittances, perposeOfRemitt };
}

/**
 * The renamed field comes last so that it overrides whatever `ownAnswers` yields under the form's
 * spelling.
 */
export const savedActivity = (record: Values): Values => ({
  ...Object.fromEntries(cells.map((cell) => [cell, record[figureOf(cell)]])),
  ...ownAnswers(remittanceFields, record),
  perposeOfRemittence: record['perposeOfRemitt'],
});

export interface OtherInfo extends ValuesOf<typeof otherInfoFields> {
  ownershipOfShare: readonly Values[];
  detailsOfDirectorship: readonly Values[];
  otherProfessionalAffiliate: readonly Values[];
  otherSourceOfIncome: readonly Values[];
}

export function otherInformation(other: OtherInfo) {
  // Rows without any truthy value are dropped before the conversion: an empty first row and a
  // filled second one give a single record.
  const rows = (fields: Fields, given: readonly Values[]) => given.filter(isBegun).map((row) => ownRecord(fields, row));
  return {
    ...ownRecord(otherInfoFields, { ...other }),
    ownershipOfShare: rows(ownershipFields, other.ownershipOfShare),
    detailsOfDirectorship: rows(directorshipFields, other.detailsOfDirectorship),
    otherProfessionalAffiliate: rows(affiliationFields, other.otherProfessionalAffiliate),
    otherSourceOfIncome: rows(incomeFields, other.otherSourceOfIncome),
  };
}
/**
 * The record is spread first, so its lists of rows pass through as they are, and the converted
 * single fields then replace their raw values.
 */
export const savedOther = (record: Values): Values => ({ ...record, ...ownAnswers(otherInfoFields, record) });

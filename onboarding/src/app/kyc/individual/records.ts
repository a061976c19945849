import type { Fields, Values, ValuesOf } from '../../core/forms/fields';
import { recordOf } from '../../core/forms/fill';
import { activityKinds, activityTable, remittanceFields } from './activity.fields';
import { affiliationFields, directorshipFields, incomeFields, isBegun, otherInfoFields, ownershipFields } from './other-info.fields';

/* The bank's records of a signatory, built from what the form's tabs hold. */

/** What a table's fields hold, under their own names. */
export const ownRecord = <F extends Fields>(fields: F, values: Values): Record<keyof F & string, unknown> =>
  recordOf(fields, Object.fromEntries(Object.keys(fields).map((name) => [name, name as keyof F & string])), values);

/** The monthly figures go without their totals; an empty one is nothing. */
export function accountActivity(activity: ValuesOf<typeof activityTable>) {
  const cells = activityKinds.flatMap(({ credit, debit }) => [...credit, ...debit]) as (keyof typeof activity)[];
  const figures = cells.map((cell, index) => [`anticipatedMonthlyAccAct${index + 1}`, activity[cell] || 0] as const);
  const { perposeOfRemittence: perposeOfRemitt, ...remittances } = ownRecord(remittanceFields, activity);
  return { ...Object.fromEntries(figures), ...remittances, perposeOfRemitt };
}

export interface OtherInfo extends ValuesOf<typeof otherInfoFields> {
  ownershipOfShare: readonly Values[];
  detailsOfDirectorship: readonly Values[];
  otherProfessionalAffiliate: readonly Values[];
  otherSourceOfIncome: readonly Values[];
}

export function otherInformation(other: OtherInfo) {
  const rows = (fields: Fields, given: readonly Values[]) => given.filter(isBegun).map((row) => ownRecord(fields, row));
  return {
    ...ownRecord(otherInfoFields, { ...other }),
    ownershipOfShare: rows(ownershipFields, other.ownershipOfShare),
    detailsOfDirectorship: rows(directorshipFields, other.detailsOfDirectorship),
    otherProfessionalAffiliate: rows(affiliationFields, other.otherProfessionalAffiliate),
    otherSourceOfIncome: rows(incomeFields, other.otherSourceOfIncome),
  };
}

/*
 * Defines the account activity tab: a table of payment amounts with a totals row, the questions
 * about remittances, and the rule for which occupations combine. The table's kinds and totals are
 * exported on their own as well, because the adding up and the grid have to use the same control
 * names as the fields. The occupation rule works on option lists alone, so a caller applies it
 * again whenever the choice changes.
 */
import { Validators } from '@angular/forms';
import { code, type Fields, multi, select, type Values, yesNo } from '../../core/forms/fields';
import type { Option } from '../../core/forms/options';
import { type ActivityKind, activityFields } from '../shared/activity';

const error = (name: string) => `KycFormIndividual.ValidationMessages.${name}`;

/** Four cells in a row of numbers: payments in and their amount, payments out and their amount. */
const kind = (title: string, first: number): ActivityKind => {
  // Numbers run on from row to row: LOCAL starts at 5, so its credit cells are 5 and 6 and its
  // debit cells 7 and 8. Starts must stay four apart, or two rows would share a control.
  const cell = (offset: number) => `anticipatedAccActivity${first + offset}`;
  return { title: `KycFormIndividual.AccActivityInfo.${title}`, credit: [cell(0), cell(1)], debit: [cell(2), cell(3)] };
};
export const activityKinds = [kind('CASH', 1), kind('LOCAL', 5), kind('CROSS_BORDER', 9)];
export const activityTotals = kind('TOTAL', 13);

const mostOccupations = 2;

export const remittanceFields = {
  perposeOfRemittence: { ...multi(error('selectAnOption'), 'getAnticipatedPurposeLovList'), wide: true },
  isHawala: { ...yesNo(error('selectAnOption')), wide: true },
  valueOfRemittence: select(error('selectAnOption'), 'getRemittenceValuelLovList'),
  centralBankRegNumber: {
    ...code('KycFormIndividual.AccActivityInfo.VALIDATION.VALID_AMOUNT'),
    when: (values: Values) => values['isHawala'] === 'Yes',
    label: 'KycFormIndividual.AccActivityInfo.LABEL_CENTRAL_BANK_REG_NO',
    most: 30,
  },
  iAmA: {
    ...multi(error('selectAnOption'), 'getOccupationLovList'),
    checks: [Validators.required, Validators.maxLength(mostOccupations)],
    hint: 'KycFormIndividual.AccActivityInfo.OCCUPATION_HINT',
    wide: true,
  },
} satisfies Fields;

export const activityTable = { ...activityFields(activityKinds, activityTotals, error('validTransactionValue')), ...remittanceFields };

/** Only occupations of one group go together. */
const occupationGroups = [
  [1, 3, 4],
  [2, 5, 6],
];

/** Besides what is chosen, only what goes with it can be picked. */
export function occupationsBeside(chosen: readonly string[], occupations: readonly Option[]): readonly Option[] {
  const fit = (codes: readonly string[]) => occupationGroups.some((group) => codes.every((code) => group.includes(Number(code))));
  const goesAlong = (code: string) => chosen.length < mostOccupations && fit([...chosen, code]);
  return occupations.map((option) => {
    // A chosen option stays enabled even if it breaks the rule, so a saved pair like 1 and 2 can
    // still be undone.
    return { ...option, disabled: chosen.length > 0 && !chosen.includes(option.value) && !goesAlong(option.value) };
  });
}

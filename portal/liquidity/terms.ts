// Terms that few instructions need: most have the usual answers, and their owners never read the questions.
import { amountIn, given, limitFields } from './amounts';
import { say } from './codes';
import type { Row } from '../shell/form';

/** Field -> its answers. The first is the usual one. */
export const furtherTerms: Record<string, readonly string[]> = {
  INSTR_SUPP_OVERLAP: ['N', 'Y'],
  INSTR_FORCE_DEBIT: ['N', 'Y'],
  INSTR_REV_IND: ['N', 'Y'],
  INSTR_SUB_BAL_TYPE: ['L', 'A'],
  INSTR_MASTER_BAL_TYPE: ['L', 'A'],
};
const fields = Object.keys(furtherTerms);

/** The usual answers, for all of them or for some. */
export const usualTerms = (of: readonly string[] = fields): Row => Object.fromEntries(of.map((field) => [field, furtherTerms[field][0]]));

const isUnusual = (instruction: Row) => (field: string) => instruction[field] && instruction[field] !== furtherTerms[field][0];
export const hasOwnTerms = (instruction: Row): boolean => fields.some(isUnusual(instruction)) || given(instruction, limitFields).length > 0;

/** What differs from the usual, for whoever reads the instruction. */
export const termsIn = (instruction: Row): string =>
  [
    ...fields.filter(isUnusual(instruction)).map((field) => say(`LBL_${field}_${instruction[field]}`)),
    ...given(instruction, limitFields).map((field) => `${say(`LBL_${field}`)}: ${amountIn(instruction, field)}`),
  ].join(' · ');

// Terms that few instructions need. Most have the usual answers, and then the questions don't show.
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

/** The usual answers to all these questions, or to some. */
export const usualTerms = (of: readonly string[] = fields): Row => Object.fromEntries(of.map((field) => [field, furtherTerms[field][0]]));

const isUnusual = (instruction: Row) => (field: string) => instruction[field] && instruction[field] !== furtherTerms[field][0];
export const hasOwnTerms = (instruction: Row): boolean => fields.some(isUnusual(instruction)) || given(instruction, limitFields).length > 0;

/** A text about the terms that differ from the usual. */
export const termsIn = (instruction: Row): string =>
  [
    ...fields.filter(isUnusual(instruction)).map((field) => say(`LBL_${field}_${instruction[field]}`)),
    ...given(instruction, limitFields).map((field) => `${say(`LBL_${field}`)}: ${amountIn(instruction, field)}`),
  ].join(' · ');

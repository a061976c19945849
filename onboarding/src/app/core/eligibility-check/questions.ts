import { type Fields, type Values, yesNo } from '../forms/fields';

/** The questions in their order, with the answer that lets a company apply online. */
const wanted = {
  REGISTERED_IN_UAE: 'Yes',
  LICENSE_VALID: 'Yes',
  SIGNATORY: 'Yes',
  EMIRATES_ID: 'Yes',
  OWNED_BY_COMPANY: 'No', // its owners would have to come to a branch
} as const;

export const questions = Object.keys(wanted) as (keyof typeof wanted)[];

export const questionFields = Object.fromEntries(
  questions.map((name) => [name, { ...yesNo('EligibilityCheck.ANSWER'), wide: true }]),
) satisfies Fields;

export const isEligible = (answers: Values): boolean => questions.every((name) => answers[name] === wanted[name]);

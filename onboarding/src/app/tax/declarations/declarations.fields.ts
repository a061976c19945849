import { check, type Fields, groupOf, yesNo } from '../../core/forms/fields';

const missing = 'FatcaParticulars.PLEASE_SELECT_DISCLAIMERS';

export const disclaimerFields = {
  disclaimers_option1: check(missing),
  disclaimers_option2: check(missing),
  disclaimers_option3: check(missing),
  disclaimers_option4: check(missing),
} satisfies Fields;

export const undertakingFields = {
  /** The answer to the sanctions undertaking. */
  consent: { ...yesNo('PersonalInformation.Validation.SELECT_VALID_OPTION'), wide: true },
} satisfies Fields;

export const declarationFields = { ...disclaimerFields, ...undertakingFields } satisfies Fields;

/** The host makes one, keeps what is entered in it with the bank, and ends the form with it. */
export const declarationsForm = () => groupOf(declarationFields);
export type DeclarationsForm = ReturnType<typeof declarationsForm>;

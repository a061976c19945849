import { type Fields, groupOf, select, yesNo } from '../../core/forms/fields';

const answer = 'PersonalInformation.Validation.SELECT_VALID_OPTION';

export const fatcaFields = {
  entity_incorporated_in_us: yesNo({ required: answer, disagrees: 'AccountInformation.OTHER_COUNTRY' }),
  /** Such institutions do not open their accounts here. */
  entity_non_us: { ...yesNo(answer, 'No'), locked: true },
  fatca_status: select('AccountInformation.Validation.ENTER_VALID_FATCA_STATUS', 'foreignFinTypeFatcaReasonLovList'),
  is_owned_by_us_person: yesNo(answer, 'No'),
} satisfies Fields;

/** The host makes one, keeps what is entered in it with the bank, and sends it as the company's FATCA record. */
export const fatcaForm = () => groupOf(fatcaFields);
export type FatcaForm = ReturnType<typeof fatcaForm>;

/*
 * Holds the fields and rules of the tax self-certification and builds its form. The rules tie
 * number, reason and explanation together within a person's row, and the entity class to the name
 * of the controlling person. They see only the values of their own group, which is why `crsFields`
 * joins the company, the class and the controller in one. `crsForm` adds the row of the person and
 * clears reasons that a number has made pointless.
 */
import { type ValidatorFn, Validators } from '@angular/forms';
import { area, choice, code, type Field, type Fields, groupOf, select, text, type Values } from '../../core/forms/fields';
import { notBlank } from '../../core/forms/checks';
import type { Option } from '../../core/forms/options';
import { Rows } from '../../core/forms/rows';
import { EntityType, pattern } from '../../core/models';

const error = (name: string) => `CRSSelfCertificationForm.Validation.ENTER_VALID_${name}`;

/** The authorities of the country give no tax numbers. */
const noNumbers = 'Reason A';
/** The company cannot get one, and says why. */
const explained = 'Reason B';
const standsIn = (reason: unknown) => reason === noNumbers || reason === explained;
/** The bank may offer other reasons, beside which it still wants the number. */
const besideReason: ValidatorFn = ({ value }) => (value ? null : { besideReason: true });

export const controlPersonFields = {
  country_of_tax_residence: select(error('TAX_RESIDENCE'), 'countryLovList'),
  tin: {
    ...code({ required: error('TIN'), besideReason: 'CRSSelfCertificationForm.Validation.TIN_BESIDE_REASON' }),
    // Three cases: 'Reason A' or 'Reason B' lifts all checks; no reason asks for a number that
    // fits the pattern; any other, such as 'Reason C', asks the same and adds `besideReason`, so
    // that an empty number can be explained by its own message.
    checks: ({ reason }: Values) =>
      standsIn(reason) ? [] : [...(reason ? [besideReason] : []), Validators.required, Validators.pattern(pattern.tinRegex)],
    hint: 'CRSSelfCertificationForm.TIN_HINT',
    most: 20,
  },
  reason: { ...select('PersonalInformation.Validation.ENTER_VALID_OTHERS', 'otherReasonLovList'), when: ({ tin }: Values) => !tin },
  other_reason: {
    ...area(error('OTHER_REASON')),
    // Only 'Reason B' makes the explanation mandatory.
    checks: ({ reason }: Values): readonly ValidatorFn[] => (reason === explained ? [Validators.required, notBlank] : []),
    // Wider than the check above: the field also applies while no reason is chosen or with 'Reason
    // C', where it may stay empty. A number or 'Reason A' takes it away.
    when: ({ tin, reason }: Values) => !tin && reason !== noNumbers,
    most: 200,
  },
} satisfies Fields;

/** The classes under their headings. They are saved as their numbers. */
export const entityClasses: readonly { title: string; classes: readonly Option[] }[] = [
  { title: 'ACTIVE_NFE', classes: ['ACTIVE_NFE_1_A', 'ACTIVE_NFE_1_B', 'ACTIVE_NFE_1_C', 'ACTIVE_NFE_1_D'] as const },
  { title: 'PASSIVE_NFE', classes: ['PASSIVE_NFE_1_A'] as const },
  { title: 'FINANCIAL_INSTITUTION', classes: ['FINANCIAL_INSTITUTION_1_A', 'FINANCIAL_INSTITUTION_1_B'] as const },
].map(({ title, classes }) => ({
  title: `CRSSelfCertificationForm.${title}`,
  classes: classes.map((name) => ({ value: String(EntityType[name]), name: `CRSSelfCertificationForm.Classes.${name}` })),
}));

export const companyFields = {
  legal_name: { ...text(error('LEGAL_NAME'), Validators.pattern(pattern.companyNameRegex)), most: 150, fills: 'organization' },
  country_of_incorporation: select(
    { required: error('COUNTRY_OF_INCORPORATION'), disagrees: 'AccountInformation.OTHER_COUNTRY' },
    'countryLovList',
  ),
} satisfies Fields;

export const controllerFields = {
  personName: {
    ...text(error('CONTROLLING_PERSON'), Validators.pattern(pattern.nameRegex)),
    // The choice holds the class as a string, so the enum's number must be converted before the
    // strict comparison.
    when: ({ entity_type }: Values) => entity_type === String(EntityType.PASSIVE_NFE_1_A),
    most: 70,
  },
} satisfies Fields;

export const crsFields = {
  ...companyFields,
  entity_type: choice(
    error('ENTITY_TYPE'),
    entityClasses.flatMap(({ classes }) => classes),
  ) as Field<string>,
  ...controllerFields,
} satisfies Fields;

/** The host makes one, keeps what is entered in it with the bank, and sends it with the declarations. */
export function crsForm() {
  const crsControlPerson = new Rows(controlPersonFields, 1);
  // These are the controls of the first row. A row added later would not get the clearing below.
  const { tin, reason, other_reason } = crsControlPerson.at(0).controls;
  tin.valueChanges.subscribe((number) => {
    // Emptying the number leaves the reason alone, and when both fields are already empty nothing
    // is set, which spares needless change events.
    if (!number || !(reason.value || other_reason.value)) return;
    reason.setValue('');
    other_reason.setValue('');
  });
  return groupOf(crsFields, { crsControlPerson });
}
export type CrsForm = ReturnType<typeof crsForm>;

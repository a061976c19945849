/*
 * Defines the fields for managers, shareholders and the power of attorney, along with the rules
 * that reach across rows and forms. Angular runs a control's validators when that control changes,
 * not when another one does. Rules that look elsewhere are therefore paired with a subscription
 * that checks again: `shareholderRows` does so for the shares, `mustAdmitUsOwners` for the denial.
 * A list of shareholders should come from `shareholderRows`, as `Rows` alone lacks that
 * subscription.
 */
import { type FormArray, type FormControl, type FormGroup, type ValidatorFn, Validators } from '@angular/forms';
import { amount, area, code, date, type Field, type Fields, optional, select, text, type Values, yesNo } from '../../core/forms/fields';
import { birthday, secondNationality } from '../../core/forms/person.fields';
import { Rows } from '../../core/forms/rows';
import { DefaultValue, pattern } from '../../core/models';
import { sumOf } from '../shared/activity';

const error = (name: string) => `Management&ShareholdersInfo.Validation.${name}`;
const country = (name: string, start = '') => select(error(name), 'countryLovList', start);
const { formNameRegex, percentageRegex, tinRegex, titleRegEx } = pattern;

/**
 * A manager's `other_nationality` applies only once the first is chosen, since it is defined in
 * relation to that one.
 */
export const managerFields = {
  name: { ...optional(text(error('ENTER_VALID_NAME'), Validators.pattern(formNameRegex))), most: 80 },
  nationality: country('VALID_SELECT_NATIONALITY'),
  other_nationality: { ...secondNationality('nationality'), when: (values: Values) => !!values['nationality'] },
  dob_1: optional(date(error('ENTER_VALID_DOB'), 'past')),
  title: { ...text(error('ENTER_VALID_TITLE'), Validators.pattern(titleRegEx)), most: 60 },
  pep_1: select(error('ENTER_VALID_PEP_STATUS'), 'pepStatusLovList', '3'),
  country_of_residence_1: country('ENTER_VALID_COUNTRY_OF_RESIDENCE', DefaultValue.COUNTRY),
  establishment_years: { ...amount(error('ENTER_VALID_YRS_OF_ESTABLISHMENT'), Validators.pattern(pattern.numberOnlyRegex)), most: 3 },
} satisfies Fields;

/** Nobody owns more than the whole company, nor do all together. */
const withinWhole: ValidatorFn = ({ parent }) => {
  // The control's parent is the row, and the row's parent is the list. While a row is being built
  // it may belong to no list yet, which then counts as empty.
  const shareholders = (parent?.parent as FormArray<FormGroup> | undefined)?.getRawValue() ?? [];
  // Exactly 100 is allowed: 60 and 40 pass, 60 and 41 do not. The key `total` selects the message
  // of that name in `shareholder_1`.
  return sumOf(shareholders.map(({ shareholder_1: share }) => share)) > 100 ? { total: true } : null;
};

export const shareholderFields = {
  full_name: { ...text(error('ENTER_VALID_FULL_NAME'), Validators.pattern(formNameRegex)), most: 80 },
  dob_2: date(error('ENTER_VALID_DOB'), 'past'),
  country_of_birth: country('ENTER_VALID_COUNTRY_OF_BIRTH'),
  nationality_2: country('VALID_SELECT_NATIONALITY'),
  alternate_nationality: secondNationality('nationality_2'),
  country_of_residence_2: country('ENTER_VALID_COUNTRY_OF_RESIDENCE'),
  shareholder_1: {
    ...amount(
      { required: error('ENTER_VALID_SHAREHOLDER'), total: error('TOTAL_SHARES') },
      Validators.pattern(percentageRegex),
      withinWhole,
    ),
    most: 6,
  },
  pep_2: select(error('ENTER_VALID_PEP_STATUS'), 'pepStatusLovList'),
  physical_address: { ...area(error('ENTER_VALID_ADDRESS')), most: 200 },
  tin: { ...optional(code(error('ENTER_VALID_TIN'), Validators.pattern(tinRegex))), most: 20 },
} satisfies Fields;

export function shareholderRows(most: number): Rows<typeof shareholderFields> {
  const rows = new Rows(shareholderFields, most);
  // What one of them may own follows from the others.
  rows.valueChanges.subscribe(() => {
    // Every row is checked, as one change can make all the others right or wrong. Without
    // `emitEvent: false` the check would make the list emit again and call this subscription
    // without end.
    for (const { controls } of rows.controls) controls.shareholder_1.updateValueAndValidity({ emitEvent: false });
  });
  return rows;
}

/** An applicant who lists a US national among the shareholders cannot deny it elsewhere. */
export function mustAdmitUsOwners(answer: FormControl<string>, rows: Rows<typeof shareholderFields>): void {
  // Reads the rows on each call, so that rows added or removed later count too. Either nationality
  // is enough.
  const isListed = () => rows.getRawValue().some((row) => [row.nationality_2, row.alternate_nationality].includes('US'));
  // Joins the validators that the control already has. Only 'No' can contradict the list; a 'Yes'
  // stands whoever is on it.
  answer.addValidators(({ value }) => (value === 'No' && isListed() ? { listed: true } : null));
  // The answer belongs to another group than the rows, so nothing else would check it when they
  // change.
  rows.valueChanges.subscribe(() => answer.updateValueAndValidity({ emitEvent: false }));
}

const hasAttorney = (values: Values) => values['power_of_attorney'] === 'Yes';
/**
 * Works on a copy and leaves the given field as it was; a `when` that the field already had is
 * replaced.
 */
const ofAttorney = <T>(field: Field<T>) => ({ ...field, when: hasAttorney });

/** `persons` are those of the application: one of them holds the power of attorney. */
export const ownershipFields = (persons: Field['list']) =>
  ({
    owner_struct: select(error('ENTER_VALID_OWNER_STRUCT'), 'ownershipLovList'),
    purpose: select(error('ENTER_VALID_PURPOSE'), 'getAccOpeningPurposeLovList'),
    power_of_attorney: { ...yesNo(error('SELECT_POWER_OF_ATTORNEY')), wide: true },
    type: ofAttorney(select(error('ENTER_VALID_TYPE'), 'signerOrNotLovList')),
    name_2: ofAttorney(select(error('ENTER_VALID_NAME'), persons)),
    nationality_3: ofAttorney(country('ENTER_VALID_NATIONALITY')),
    dob_3: ofAttorney(birthday(error('ENTER_VALID_DOB'))),
    country_of_residence_3: ofAttorney(country('ENTER_VALID_COUNTRY_OF_RESIDENCE', DefaultValue.COUNTRY)),
  }) satisfies Fields;
/**
 * Taken from the function's result, because the table exists only once the persons' list is passed
 * in.
 */
export type OwnershipFields = ReturnType<typeof ownershipFields>;

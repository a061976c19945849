/*
 * Defines the fields for a signatory's name, countries and identity document. The choice in
 * `idType` steers the checks of `idNumber` through `idNumberChecks`, while the other fields have
 * rules that do not depend on their neighbours.
 */
import { Validators } from '@angular/forms';
import { notBlank } from '../../core/forms/checks';
import { code, date, type Fields, optional, select, text, type Values } from '../../core/forms/fields';
import { DefaultValue, ID_TYPE_KYC_IND_DROPDOWN as idTypes, pattern } from '../../core/models';

const error = (name: string) => `KycFormIndividual.ValidationMessages.${name}`;
const name = () => ({ ...text(error('validName'), Validators.pattern(pattern.formNameRegex)), most: 80 });
const country = () => select(error('selectAnOption'), 'countryLovList');

/** A card or a passport is with the bank as a picture, so its number may be left out. Any other document needs it. */
function idNumberChecks({ idType }: Values) {
  // `Validators.pattern` passes an empty value, so without `required` in the list the number may
  // be missing, but one that is typed must fit.
  if (idType === idTypes.EMIRATES_ID) return [Validators.pattern(pattern.emiratesId)];
  if (idType === idTypes.PASSPORT) return [Validators.pattern(pattern.passportRegex)];
  // This also catches an `idType` that is still empty. Spaces alone would satisfy `required`,
  // hence `notBlank`.
  return [Validators.required, notBlank];
}

/**
 * The keys double as control names: `idNumberChecks` reads `idType` by its key, so the two must be
 * renamed together.
 */
export const personalFields = {
  salutation: select(error('selectAnOption'), 'salutationLovList'),
  firstName: name(),
  middleName: optional(name()),
  lastName: { ...name(), hint: 'Fields.ONE_NAME' },
  nationality: country(),
  countryOfResidence: country(),
  residentStatus: select(error('selectAnOption'), 'getResidentStatusLovList', DefaultValue.RESIDENT_STATUS),
  idType: {
    ...select(error('selectAnOption'), 'idTypeLovList', DefaultValue.ID_TYPE),
    heading: 'KycFormIndividual.PersonalDetails.DOCUMENT',
  },
  idNumber: { ...code(error('validIdNumber')), checks: idNumberChecks, most: 30 },
  issueDate: date(error('validDate'), 'past'),
  expiryDate: date(error('validDate'), 'future'),
  countryOfIssue: country(),
} satisfies Fields;

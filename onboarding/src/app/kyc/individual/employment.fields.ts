/*
 * Defines the employment tab, whose blocks of questions count or not depending on answers given
 * elsewhere. The work blocks follow the occupations, which belong to another form group and are
 * therefore read through a function each time a condition is evaluated. The attorney and bank
 * blocks follow a yes/no question in this same group. Whoever builds the group has to have it
 * evaluated again when the occupations change.
 */
import { Validators } from '@angular/forms';
import { amount, date, type Field, type Fields, optional, select, text, type Values, yesNo } from '../../core/forms/fields';
import { birthday } from '../../core/forms/person.fields';
import { DefaultValue, pattern } from '../../core/models';

const error = (name: string) => `KycFormIndividual.ValidationMessages.${name}`;
/**
 * Texts of this tab's own branch, beside the shared ones from `error`: VALID_NAME becomes
 * KycFormIndividual.MagmtShareHolderInfo.VALIDATION.VALID_NAME.
 */
const ownError = (name: string) => `KycFormIndividual.MagmtShareHolderInfo.VALIDATION.${name}`;
/**
 * A heading hangs on the first field of its block, so it has to move along when the fields are
 * reordered.
 */
const heading = (name: string) => `KycFormIndividual.MagmtShareHolderInfo.${name}`;
const { accountNumberRegEx, companyNameRegex, decimalRegex, formNameRegex, percentageRegex } = pattern;

/**
 * Also the rule for business sector, account type, length of relationship and others, so a new
 * pattern or limit here reaches all of them.
 */
const company = (message: string) => ({ ...text(message, Validators.pattern(companyNameRegex)), most: 80 });
const job = (message: string) => ({ ...text(message, Validators.pattern(formNameRegex)), most: 20 });
const money = (message: string) => ({ ...amount(message, Validators.pattern(decimalRegex)), most: 13 });
/**
 * Starts empty unless a start is given, as for the attorney's country of residence.
 */
const country = (message: string, start = '') => select(message, 'countryLovList', start);

/** A block of questions that count only under a condition. */
const onlyIf = <F extends Fields>(when: Field['when'], fields: F): F =>
  Object.fromEntries(Object.entries(fields).map(([name, field]) => [name, { ...field, when }])) as F;
/**
 * The question must be a field of the same group. A blank answer or a misspelt name compares as
 * not 'Yes', and the block then does not count.
 */
const afterYes = (question: string) => (values: Values) => values[question] === 'Yes';

const employee = '1';
/**
 * These codes are compared as text with the chosen occupations. Choosing 1 and 3 asks for both
 * work blocks, choosing 4 for neither.
 */
const withBusiness = ['2', '3'];

/** The occupations, chosen a tab earlier, decide which work is asked for. `persons` are those of the application. */
export const employmentFields = (occupations: () => readonly string[], persons: Field['list']) =>
  ({
    ...onlyIf(() => occupations().some((code) => withBusiness.includes(code)), {
      self_employer_name: { ...company(ownError('VALID_EMPLOYER_NAME')), heading: heading('SELF_EMPLOYMENT') },
      self_occupation: select(error('selectAnOption'), 'getOccupationLovList'),
      businessSector: company(ownError('VALID_BUSINESS_SECTOR')),
      incorporationDate: date(error('validDate'), 'past'),
      shareholderPercent: { ...amount(error('validPercentage'), Validators.pattern(percentageRegex)), most: 6 },
      annualIncome: money(error('validIncome')),
    }),
    ...onlyIf(() => occupations().includes(employee), {
      nameOfEmployer: { ...company(error('validEmployer')), heading: heading('EMPLOYMENT') },
      occupation: job(error('validOccupation')),
      salary: money(error('validSalary')),
      startDate: date(error('validDate'), 'past'),
      designation: job(error('validDesignation')),
    }),
    purposeOfAccOpening: { ...select(error('selectAnOption'), 'getAccOpeningPurposeLovList'), heading: heading('ACCOUNT') },
    isShareholder: yesNo(error('selectAnOption')),

    powerOfAttorney: { ...yesNo(error('selectAnOption')), heading: heading('POWER_OF_ATTORNEY'), wide: true },
    ...onlyIf(afterYes('powerOfAttorney'), {
      gpaType: select(error('validType'), 'signerOrNotLovList'),
      nameOnGPA: select(ownError('VALID_NAME'), persons),
      gpaNationality: country(ownError('VALID_SELECT_NATIONALITY')),
      counrtyOfResidenceGPA: country(error('selectAnOption'), DefaultValue.COUNTRY),
      dobGPA: birthday(error('validDate')),
    }),

    relationshipWithOtherBanks: { ...yesNo(error('selectAnOption')), heading: heading('BANKS'), wide: true },
    ...onlyIf(afterYes('relationshipWithOtherBanks'), {
      bankName: company(error('validBankName')),
      accountType: company(error('validAccType')),
      lengthOfRelationship: { ...company(error('validLengthOfRelationship')), hint: heading('LENGTH_HINT') },
      keepsAccount: optional(yesNo(error('selectAnOption'))),
      reason: { ...text(error('validReason')), most: 200, wide: true },
    }),

    relationshipWithQOVA: { ...yesNo(error('selectAnOption')), wide: true },
    ...onlyIf(afterYes('relationshipWithQOVA'), {
      relationshipType: company(error('validRelationshipType')),
      relationName: { ...text(error('validName'), Validators.pattern(formNameRegex)), most: 80 },
      rimAccountNumber: { ...text(error('validRIMAccNumber'), Validators.pattern(accountNumberRegEx)), only: /\d/, most: 16 },
    }),
  }) satisfies Fields;

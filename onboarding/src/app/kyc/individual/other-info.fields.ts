/*
 * Defines what a form tab asks about the sources of deposit and wealth, assets, and four tables of
 * rows. Small factories give the shared field builders an error key, a pattern and a limit, and
 * the exported sets are put together from them. Where `checks` is a function, it gets the values
 * beside the field, so one answer can decide the rules of another.
 */
import { Validators } from '@angular/forms';
import { notBefore, notBlank } from '../../core/forms/checks';
import { amount, date, type Field, type Fields, optional, select, text, type Values } from '../../core/forms/fields';
import { pattern } from '../../core/models';

const error = (name: string) => `KycFormIndividual.OtherInfo.VALIDATION.${name}`;
const { companyNameRegex, decimalRegex, numberOnlyRegex, percentageRegex } = pattern;

const money = (message: string) => ({ ...optional(amount(error(message), Validators.pattern(decimalRegex))), most: 13 });
const free = (message: string, most = 80) => ({ ...optional(text(error(message))), most });
const companyName = () => ({ ...text(error('VALID_COMPANY_NAME'), Validators.pattern(companyNameRegex)), most: 80 });

const otherSource = '9';
/** A source that the list lacks must be described. */
const remark = (source: string): Field<string> => ({
  ...text(error('VALID_REMARK')),
  // With '9' in the source field the remark becomes mandatory; any other value, an empty one too,
  // lifts the checks. `notBlank` is needed because `Validators.required` accepts a string of
  // spaces.
  checks: (values) => (values[source] === otherSource ? [Validators.required, notBlank] : []),
  most: 200,
});

export const otherInfoFields = {
  sourceOfInitialDeposit: select('KycFormIndividual.ValidationMessages.selectAnOption', 'sourceOfInitialDepositLovList'),
  sourceOfInitialDepositRemark: remark('sourceOfInitialDeposit'),
  sourceOfWealth: select('KycFormIndividual.ValidationMessages.selectAnOption', 'sourceOfWealthLovList'),
  sourceOfWealthRemark: remark('sourceOfWealth'),
  realEstate: { ...money('VALID_REAL_ESTATE'), heading: 'KycFormIndividual.OtherInfo.ASSETS' },
  cashBank: money('VALID_CASH_BANK'),
  equityShare: money('VALID_EQUITY_SHARE'),
  otherInvestment: money('VALID_OTHER_INVESTMENT'),
} satisfies Fields;

/** A row that was left empty does not count: the first one always stands there, also for a signatory who owns no shares. */
export const isBegun = (row: Values): boolean => Object.values(row).some((value) => !!value);
const onceBegun = (field: Field<string>): Field<string> => ({
  ...field,
  // The cast holds only for fields whose `checks` is a list, so do not wrap one that has a
  // function there. A row with just '40' as its percentage is begun, which puts the checks of all
  // three ownership columns in force.
  checks: (row) => (isBegun(row) ? (field.checks as ReturnType<typeof Validators.pattern>[]) : []),
});

export const ownershipFields = {
  companyName: onceBegun(companyName()),
  percentOfOwnership: { ...onceBegun(amount(error('VALID_PERCENTAGE'), Validators.pattern(percentageRegex))), most: 6 },
  estimatedValueInAED: { ...onceBegun(amount(error('VALID_VALUE'), Validators.pattern(numberOnlyRegex))), most: 13 },
} satisfies Fields;

export const directorshipFields = {
  companyNameDirectorship: optional(companyName()),
  positionDirectorship: free('VALID_AED_VALUE'),
  status: free('VALID_STATUS', 40),
} satisfies Fields;

/**
 * In `toDate` the function stands after the spread and so replaces the builder's own checks: what
 * remains is the comparison with the `fromDate` of the same row.
 */
export const affiliationFields = {
  nameOfAssociation: free('VALID_ASSOCIATION'),
  fromDate: optional(date(error('VALID_DATE'), 'past')),
  toDate: { ...date(error('VALID_DATE')), checks: (row: Values) => [notBefore(row['fromDate'])] },
} satisfies Fields;

export const incomeFields = {
  srNumber: free('VALID_SRNO', 20),
  sourceOfIncome: free('VALID_SOURCE_OF_INCOME'),
  amount: money('VALID_AMOUNT'),
} satisfies Fields;

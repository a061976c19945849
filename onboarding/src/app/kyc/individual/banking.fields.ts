/*
 * Defines the questions of the banking tab, mostly single choices from a named list. The two
 * yes/no questions carry a second text under `disagrees`, the error key that validators in
 * `KycIndividualForm` set when an answer contradicts the company's answer or the person's papers.
 * Renaming that key here alone would part the error from its text.
 */
import { Validators } from '@angular/forms';
import { amount, type Fields, select, yesNo } from '../../core/forms/fields';
import type { OptionListName } from '../../core/forms/option-lists';
import { pattern } from '../../core/models';

const error = (name: string) => `KycFormIndividual.ValidationMessages.${name}`;
const choose = (list: OptionListName) => select(error('selectAnOption'), list);

export const bankingFields = {
  educationLevel: choose('getEducationLvlLovList'),
  residentType: choose('getResidentTypeLovList'),
  prefCurrency: choose('accountCurrencyLovList'),
  noOfDependents: { ...amount(error('validNo'), Validators.pattern(pattern.numberOnlyRegex)), most: 2 },
  preferredLanguage: choose('languageLovList'),
  introducedBy: choose('introducerLovList'),
  otherServices: choose('getOtherSerTypeLovList'),
  pepStatus: choose('pepStatusLovList'),
  signer: choose('signerOrNotLovList'),
  chequeBook: yesNo({ required: error('selectAnOption'), disagrees: 'BankingInformation.Validation.OTHER_CHEQUEBOOK' }),
  usPerson: yesNo({ required: error('selectAnOption'), disagrees: error('usNational') }),
} satisfies Fields;

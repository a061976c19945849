/*
 * Describes the first tab of the account opening as a table: each entry gives a field its error
 * text, its list or checks and, where needed, a default, heading or label. `AccOpeningForm` builds
 * the group from this table and uses it again to fill, save and restore the answers. Where an
 * entry spreads a helper's result, the keys written after it replace those of the helper.
 */
import { Validators } from '@angular/forms';
import { notBefore } from '../core/forms/checks';
import { date, type Fields, select, text, type Values, yesNo } from '../core/forms/fields';
import { DefaultValue, pattern } from '../core/models';
import { licenceNumber, ofExpired } from '../core/trade-form/trade-form.fields';

/**
 * Builds a translation key: "ENTITY_TYPE" gives
 * "AccountInformation.Validation.ENTER_VALID_ENTITY_TYPE". The argument is part of a key, so
 * correcting its spelling here alone would lose the text.
 */
const error = (name: string) => `AccountInformation.Validation.ENTER_VALID_${name}`;
const answer = 'PersonalInformation.Validation.SELECT_VALID_OPTION';

/**
 * The names of the fields are also the keys in saved drafts, odd spellings included. Renaming one
 * would leave the answers in older drafts without a field.
 */
export const accountFields = {
  company_name: {
    ...text('AboutYouPage.Validation.ENTER_VALID_COMPANY_NAME', Validators.pattern(pattern.companyNameRegex)),
    heading: 'AccountInformation.COMPANY',
    most: 150,
    fills: 'organization',
  },
  entity_type: select(error('ENTITY_TYPE'), 'entityTypeLovList'),
  trade_license_number: licenceNumber('AboutYouPage.Validation.ENTER_VALID_TRADE_LICENSE_NUMBER'),
  trade_licence_issue_date: date(error('TRADE_LICENCE_ISSUE_DATE'), 'past'),
  trade_licence_expiry_date: {
    ...date(error('EXPIRY_DATE')),
    // A function, because the limit depends on another answer: with an issue date of 12 Jan 2021,
    // an expiry date in 2020 is refused. `required` is listed again since this key replaces any
    // checks that `date` brings.
    checks: ({ trade_licence_issue_date: issued }: Values) => [Validators.required, notBefore(issued)],
    hint: ofExpired('trade_licence_expiry_date'),
  },
  country_of_incorporation: select(error('COUNTRY_OF_INCORPORATIONS'), 'countryLovList', DefaultValue.COUNTRY),
  acount_type_required: {
    ...select(error('ACCOUNT_TYPPE'), 'accountTypeLovList', DefaultValue.ACCOUNT_TYPE_REQUESTED),
    heading: 'AccountInformation.ACCOUNT',
  },
  acount_currency: select(error('ACCOUNT_CURRENCY'), 'accountCurrencyLovList', DefaultValue.CURRENCY),
  account_class_code: select(error('ACCOUNT_CLASS_CODE'), 'accountClassLovList', DefaultValue.ACCOUNT_CLASS_CODE),
  perffered_language: select(error('PREFERRED_LANGUAGE'), 'languageLovList', DefaultValue.PREFERRED_LANGUAGE),
  source_of_relationship: {
    ...select(
      { required: error('SOURCE_OF_RELATIONSHIP'), pattern: error('RELATIONSHIP') },
      'relationshipSourceLovList',
      DefaultValue.SOURCE_OF_RELATIONSHIP,
    ),
    checks: [Validators.required, Validators.pattern(/^\w+$/)],
  },
  direct_internet_banking_services: { ...yesNo(answer), label: 'AccountInformation.SERVICES1', heading: 'AccountInformation.SERVICES' },
  telephone_banking_service: { ...yesNo(answer), label: 'AccountInformation.SERVICES3' },
  check_book_service: { ...yesNo(answer), label: 'AccountInformation.SERVICES2' },
  debit_card_services: { ...yesNo(answer), label: 'AccountInformation.SERVICES4' },
  branch_to_receive_debit_card: {
    ...select(answer, 'branchLovList'),
    label: 'AccountInformation.SERVICES6',
    // The branch matters only to those who want a card; "No" and a question not yet answered both
    // leave it out.
    when: (values: Values) => values['debit_card_services'] === 'Yes',
  },
  receive_account_statement: { ...yesNo(answer), label: 'AccountInformation.SERVICES5' },
} satisfies Fields;

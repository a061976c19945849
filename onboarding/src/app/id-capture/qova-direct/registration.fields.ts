/*
 * Describes what is asked when a company registers for Qova Direct: the account, the users and the
 * remaining details. Each entry starts from a builder of core/forms/fields and is spread into an
 * object that adds settings such as a hint or `most`. Two entries depend on other answers and so
 * carry functions of the form's values: a user's limit through `when`, the limit for one payment
 * through `checks`. The maps at the end give for the keys used here the names that the record
 * uses, so a key has to be changed in both places.
 */
import { type ValidatorFn, Validators } from '@angular/forms';
import { amount, area, choice, date, email, type Fields, multi, optional, phone, select, text, type Values } from '../../core/forms/fields';
import type { Option } from '../../core/forms/options';
import { emiratesId } from '../../core/forms/person.fields';
import { pattern } from '../../core/models';

/**
 * Gives a translation key and not a text: error('OTHER_ERROR_DATE') is
 * 'DirectForm.VALIDATION.OTHER_ERROR_DATE'.
 */
const error = (name: string) => `DirectForm.VALIDATION.${name}`;
const { accountNumberRegEx, companyNameRegex, decimalRegex, formNameRegex, nameRegex, officeNumberRegex } = pattern;
/**
 * Both ends belong to the range: between(100, 1_000_000) lets 100 and 1000000 pass and turns down
 * 99.99. Angular's min and max pass over empty input and text that is no number, so the pattern
 * goes with them. The result is a tuple, to be spread into a builder's arguments or into a list of
 * checks.
 */
const between = (least: number, most: number) => [Validators.pattern(decimalRegex), Validators.min(least), Validators.max(most)] as const;

/** A user with this profile approves payments alone, up to a limit of its own. */
const isSelfAuthorization = ({ value, name }: Option) => value === '4' || name === 'Self Authorization';

/**
 * `satisfies` checks the shape of the entries and still leaves their exact keys known to the
 * compiler, which an annotation with Fields would widen.
 */
export const accountFields = {
  fullName: { ...text(error('ACCOUNT_ERROR_FULL_NAME'), Validators.pattern(companyNameRegex)), most: 150, fills: 'organization' },
  requestType: select(error('ACCOUNT_ERROR_REQUEST_TYPE'), 'getRequestTypeList'),
  qovaDirectService: select(error('ACCOUNT_ERROR_QOVA_DIRECT_SERVICE'), 'getServiceTypeList'),
} satisfies Fields;

/**
 * The value is what is stored, the name a translation key: PHONE is shown through
 * 'DirectForm.TOKEN.PHONE'.
 */
const tokens = ['PHONE', 'DEVICE'].map((value) => ({ value, name: `DirectForm.TOKEN.${value}` }));

/**
 * Takes a function and not the list itself, so that the profiles are read anew whenever `when` is
 * asked. A list that is filled after this call still counts; while it is empty, no limit is asked.
 */
export const userFields = (profiles: () => readonly Option[]) =>
  ({
    firstName: { ...text(error('USER_ERROR_FIRST_NAME'), Validators.pattern(formNameRegex)), most: 80, fills: 'given-name' },
    lastName: {
      ...text(error('USER_ERROR_LAST_NAME'), Validators.pattern(formNameRegex)),
      hint: 'Fields.ONE_NAME',
      most: 80,
      fills: 'family-name',
    },
    emailAddress: { ...email(error('USER_ERROR_EMAIL_ADDRESS')), most: 80, fills: 'email' },
    userId: {
      ...text(
        { required: error('USER_ERROR_USER_ID'), incorrect: error('USER_ERROR_USER_ID_EXIST') },
        Validators.pattern(/^[A-Za-z][A-Za-z0-9._-]{3,}$/),
      ),
      hint: 'DirectForm.USER_INFO.USER_ID_HINT',
      only: /[A-Za-z0-9._-]/,
      most: 20,
    },
    userProfile: multi(error('USER_ERROR_USER_PROFILE'), 'getUserProfileList'),
    limit: {
      ...amount(
        { required: error('USER_ERROR_LIMIT_AED'), min: error('USER_ERROR_MIN_AED'), max: error('USER_ERROR_MAX_AED') },
        ...between(100, 1_000_000),
      ),
      // Goes through the profiles and not through the picks, because a pick is only a value while
      // a profile may also be recognized by its name. With a profile of value '9' named 'Self
      // Authorization', the picks ['2', '9'] ask for a limit and ['2'] does not. The answer has to
      // be an array, if an empty one.
      when: ({ userProfile }: Values) =>
        profiles().some((profile) => isSelfAuthorization(profile) && (userProfile as readonly string[]).includes(profile.value)),
    },
    tokenAuthorization: choice(error('USER_ERROR_TOKEN_AUTHORIZATION'), tokens),
    accountAccessNames: select(error('USER_ERROR_ACCOUNT_ACCESS'), 'getAccountAccessList'),
    paymentProfile: multi(error('USER_ERROR_PAYMENT_PROFILE'), 'getPaymentProfileList'),
  }) satisfies Fields;

/**
 * Further validators run beside the pattern, so they can only narrow what it lets through.
 */
const subscription = (name: string, ...more: ValidatorFn[]) => ({
  ...optional(text(error(name), Validators.pattern(accountNumberRegEx), ...more)),
  only: /\d/,
});

export const subscriptionFields = {
  subscriptionPrimary: subscription('OTHER_ERROR_SUBSCRIPTION_PRIMARY'),
  subscriptionSecondary: subscription('OTHER_ERROR_SUBSCRIPTION_SECONDARY', Validators.maxLength(8)),
} satisfies Fields;

/** For one payment, beside the limit for all of them. */
const notAbove =
  (all: unknown): ValidatorFn =>
  ({ value }) =>
    all && Number(value) > Number(all) ? { exceeds: true } : null;

/**
 * The limit for all payments may be 1000 to 10000000, the one for a single payment 1000 to 5000000
 * and never more than the first.
 */
export const detailFields = {
  maxOnlineTransactionAmount: {
    ...amount(
      {
        required: error('OTHER_ERROR_INVALID_ONLINE_TRANSACTION'),
        min: error('OTHER_ERROR_MIN_ONLINE_TRANSACTION'),
        max: error('OTHER_ERROR_MAX_ONLINE_TRANSACTION'),
      },
      ...between(1000, 10_000_000),
    ),
    heading: 'DirectForm.OTHERS.LIMITS',
  },
  maxIndividualOnlineTransactionAmount: {
    ...amount(
      {
        required: error('OTHER_ERROR_MAX_INDIVIDUAL_TRANSACTION'),
        min: error('OTHER_ERROR_MIN_ONLINE_INDV_TRANSACTION'),
        max: error('OTHER_ERROR_MAX_ONLINE_INDV_TRANSACTION'),
        exceeds: error('OTHER_ERROR_EXCEED_ONLINE_INDV_TRANSACTION'),
      },
      Validators.pattern(decimalRegex),
    ),
    // Computed from the form's values, since the upper bound moves with the other field. If that
    // holds '20000', then 20000 passes and 25000 yields `exceeds`, which has its own message
    // above. If it is still empty, only the fixed range counts. notAbove compares numbers, because
    // as texts '9000' would be above '10000'.
    checks: ({ maxOnlineTransactionAmount: all }: Values) => [Validators.required, ...between(1000, 5_000_000), notAbove(all)],
  },
  appointedPersonName: {
    ...text(error('OTHER_ERROR_APPOINTED_PERSON'), Validators.pattern(nameRegex)),
    heading: 'DirectForm.OTHERS.APPOINTED_PERSON',
    most: 60,
    fills: 'name',
  },
  contactNumber: { ...phone(error('OTHER_ERROR_CONTACT_NUMBER'), Validators.pattern(officeNumberRegex)), fills: 'tel-national' },
  emiratesIDNumber: emiratesId(error('OTHER_ERROR_EMIRATES_ID')),
  emailAddress: { ...email(error('USER_ERROR_EMAIL_ADDRESS')), most: 80, fills: 'email' },
  completeMailingAddress: { ...area(error('OTHER_ERROR_MAILING_ADDRESS')), most: 200, fills: 'street-address' },
  title: { ...select(error('OTHER_ERROR_TITLE'), 'salutationLovList'), heading: 'DirectForm.OTHERS.AUTH_SIGN' },
  name: { ...text(error('OTHER_ERROR_NAME'), Validators.pattern(nameRegex)), most: 60 },
  signature: { ...text(error('OTHER_ERROR_SIGNATURE'), Validators.pattern(nameRegex)), hint: 'DirectForm.OTHERS.SIGNATURE_HINT', most: 60 },
  directFormDate: date(error('OTHER_ERROR_DATE'), 'past'),
} satisfies Fields;

/**
 * The two sets share no key, so neither overrides the other, and the subscriptions keep their
 * place ahead of the details.
 */
export const othersFields = { ...subscriptionFields, ...detailFields } satisfies Fields;

/* The record's name of each field. */
export const accountNames = { fullName: 'FULLNAME', requestType: 'requestType', qovaDirectService: 'service' } as const;
/**
 * Has the same keys as userFields. A field that is added there needs its name here too, as nothing
 * in these declarations compares the two.
 */
export const userNames = {
  firstName: 'FIRSTNAME',
  lastName: 'LASTNAME',
  emailAddress: 'EMAILADDRESS',
  userId: 'USERID',
  userProfile: 'USERPROFILE',
  limit: 'LIMIT',
  tokenAuthorization: 'TOKENAUTHORIZATION',
  accountAccessNames: 'ACCOUNTACCESS',
  paymentProfile: 'PAYMENTPROFILE',
} as const;
/**
 * The e-mail address goes by OTHERSEMAILADDRESS here, as EMAILADDRESS is the name of a user's own
 * address in userNames. The keys are those of othersFields.
 */
export const othersNames = {
  subscriptionPrimary: 'SUBSCRIPTIONPRIMARY',
  subscriptionSecondary: 'SUBSCRIPTIONSECONDARY',
  maxOnlineTransactionAmount: 'MAXONLINETRANSACTIONAMOUNT',
  maxIndividualOnlineTransactionAmount: 'MAXINDIVIDUALONLINETRANSACTIONAMOUNT',
  appointedPersonName: 'APPOINTEDPERSONNAME',
  contactNumber: 'CONTACTNUMBER',
  emiratesIDNumber: 'EMIRATESIDNUMBER',
  emailAddress: 'OTHERSEMAILADDRESS',
  completeMailingAddress: 'COMPLETEMAILINGADDRESS',
  title: 'TITLE',
  name: 'NAME',
  signature: 'SIGNATURE',
  directFormDate: 'DATE_DT',
} as const;

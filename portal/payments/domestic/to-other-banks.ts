// A transfer to another bank in the country. This form exists in two kinds; the
// function here is for the one that finds the beneficiary's bank by country.
import { askRows } from '../../shell/ask';
import { change, defineForm, join, lookup, merge, type Fill, type Patch, type Row, type Rule, type Step } from '../../shell/form';
import { opened } from '../../shell/saved';
import { required, send } from '../../shell/steps';
import { otherAccount, type References } from '../core/checks';
import { choices } from '../core/choices';
import { bookedRate, hasDeal } from '../core/deal/booked-rate';
import { AMOUNTS, get, isOn, valuesOf } from '../../shell/fields';
import { asSchedule } from '../core/schedule/rules';
import { getEquivalentCurrency } from '../../shell/preferences';
import { transfer } from '../core/transfer';
import { bankLookup, beneficiary, beneficiaryKey, checkAccount, keptPayee, registeredPayee, typedPayee } from '../core/payee/beneficiary';
import { noRate } from '../core/amounts/rate';
import { amountChosen, amountTyped, eitherAmount } from '../core/amounts/two-amounts';
import { domestic } from '../forms';
import { whileSo } from '../../shell/shown';
import type { FormManager } from '../../../framework/forms/manager';

/**
 * Curried, so that one payee type gives a condition which `whileSo` can hang on many fields at
 * once. The comparison is exact: the values are those of `payees` in `findBankByCountry`, capitals
 * included.
 */
const isPaid =
  (payee: string) =>
  (fm: FormManager): boolean =>
    get(fm, 'payee_type') === payee;

/**
 * Everything that depends on the chosen country. `setCountryLookupFields` empties these before it
 * fills in another country, and `cardGone` resets them. A field that a new country makes untrue
 * belongs in this list, or the old value stays in the form.
 */
const ofCountry = [
  'COUNTRY_CODE',
  'COUNTRY',
  'COUNTRY_NAME',
  'BENE_UNIT_ID',
  'BENE_UNIT_DESC',
  'BENE_BANK_NAME',
  'BRANCH_NAME',
  'SWIFT_CODE',
];
/**
 * Emptying has to come first, because five of the emptied fields are filled again right after it.
 * The other three, BENE_BANK_NAME, BRANCH_NAME and SWIFT_CODE, stay empty until a bank is looked
 * up, so a bank found for the former country can't be combined with the new one. The currency
 * doesn't come from the chosen row but from the user's preferences, and it also becomes the choice
 * for the credit amount.
 */
export function setCountryLookupFields(fm: FormManager, { UNIT_DESC, COUNTRY_CODE, COUNTRY_NAME, UNIT_ID }: Row): void {
  change(fm, { empty: ofCountry });
  change(fm, {
    set: {
      COUNTRY_LKP: UNIT_DESC,
      COUNTRY_CODE,
      COUNTRY: COUNTRY_NAME,
      COUNTRY_NAME,
      BENE_UNIT_ID: UNIT_ID,
      BENE_UNIT_DESC: UNIT_DESC,
      BENE_CURRENCY: getEquivalentCurrency(),
      BENE_CCY: getEquivalentCurrency(),
    },
    choose: { INPUT_CREDIT_AMOUNT_CURR: getEquivalentCurrency() },
  });
}

/**
 * On the left is the form's field, on the right the column of the bank's record. One SWIFT_CODE
 * goes into three fields.
 */
const bank: Fill = {
  BENE_BANK_NAME: 'BANK_NAME',
  BRANCH_NAME: 'BRANCH_NAME',
  COUNTRY_NAME: 'COUNTRY',
  BENE_BANK_BIC: 'SWIFT_CODE',
  BENE_BANK_SWIFT_CODE: 'SWIFT_CODE',
  SWIFT_CODE: 'SWIFT_CODE',
};
/**
 * The same columns for the bank of a new card, which has name, branch and SWIFT fields of its own.
 * BENE_BANK_BIC and BENE_BANK_SWIFT_CODE are shared with `bank`, so the lookup that was used last
 * decides them.
 */
const bankOfCard: Fill = {
  BENE_BANK_NAME_CARD: 'BANK_NAME',
  BRANCH_NAME_CARD: 'BRANCH_NAME',
  BENE_BANK_BIC: 'SWIFT_CODE',
  BENE_BANK_SWIFT_CODE: 'SWIFT_CODE',
  SWIFT_CODE_CARD: 'SWIFT_CODE',
};
/**
 * What a card chosen from the lookup fills in. BANK_NAMEE matters beyond its display: `isNewCard`
 * takes a card without it for a new one. The keys also serve `cardGone`, so a field added here is
 * reset there too.
 */
const card: Fill = {
  CARD_NUMBER1: 'BENE_ACC_NO',
  CARD_NICK_NAME1: 'ALIAS_NAME',
  alias_name: 'ALIAS_NAME',
  BANK_NAMEE: 'BANK_NAME',
  BENE_BANK: 'BANK_NAME',
  BENE_BANK_BIC: 'SWIFTCODE',
  BENE_BRANCH: 'INPUT_DEBIT_BRANCH',
  BENE_BRANCH_CITY: 'INPUT_DEBIT_BANK_CITY',
  BENE_BANK_COUNTRY: 'INPUT_BENE_COUNTRY',
  Address1: 'ADDRESS_1',
  Address2: 'ADDRESS_2',
  Address3: 'ADDRESS_3',
};
/** Removes all values of a card when the user pays somebody else. */
const cardGone: Patch = {
  reset: [
    ...Object.keys(card),
    ...Object.keys(bankOfCard),
    'CARD_ADD_FLAG',
    'CARD_NICK_NAME',
    'Address1_CARD',
    'COUNTRY_LKP',
    ...ofCountry,
  ],
  hide: ['CARD_NICK_NAME', 'Address1_CARD'],
};
/**
 * Runs when CARD_ADD_FLAG changes. Only 'Y' shows the two fields; another value, an empty one
 * included, hides them. The flag is copied to pay_reg_flag, and the alias of a typed payee is
 * emptied, since a card has a nickname instead.
 */
const registerCard: Rule = (fm, flag: string) => {
  const fields = ['CARD_NICK_NAME', 'Address1_CARD'];
  change(fm, { unmark: ['CARD_NICK_NAME'], set: { pay_reg_flag: flag }, empty: ['BENE_ALIAS_NAME'] });
  change(fm, flag === 'Y' ? { show: fields } : { hide: fields });
};

/**
 * In this form's rules only the card lookup fills BANK_NAMEE, so a number that was merely typed
 * leaves it empty and counts as new.
 */
const isNewCard = (fm: FormManager): boolean => isPaid('Card')(fm) && !get(fm, 'BANK_NAMEE');

/** The fields with which lists of beneficiaries are loaded, beside the form's codes. */
const customer = ['UNIT_ID', 'CIF_NO', 'BENE_TYPE'];
/**
 * The values of `customer` are read from the form when the list is asked for, not when the form is
 * defined.
 */
const beneficiaryList = choices(
  { field: 'ACCO_NAME', key: beneficiaryKey, text: ['ACCO_NAME', 'BENE_ACC_NO', 'INPUT_DEBIT_CURRENCY'] },
  { ask: (fm) => askRows(domestic.codes, 'GET_BENE_ACCOUNTS', valuesOf(fm, customer)), askedBy: 'ACCO_NAME' },
);

/**
 * Without a deal this gives undefined and demands nothing, so DEAL_REF_NO may then stay empty.
 */
const dealNamed: Step = (fm, button) =>
  hasDeal(fm) ? required({ DEAL_REF_NO: 'Please enter the Deal Reference Number' })(fm, button) : undefined;

/**
 * Handed to both `beneficiary` and `keptPayee`, so that the two work with the same fields.
 */
const registration = ['beneId', 'phoneNo', 'emailId'];
/**
 * The flag alone isn't enough: with a card from the lookup, BANK_NAMEE is filled and the nickname
 * and address stay hidden even if CARD_ADD_FLAG is still on.
 */
const isCardKept = (fm: FormManager): boolean => isNewCard(fm) && isOn(fm, 'CARD_ADD_FLAG');

/** With `plain`, payment details can't have special characters: the beneficiary's bank doesn't read them. */
export function findBankByCountry(references: References): void {
  // The order counts: `payees[0]` is used below as the payee who is typed in.
  const payees = ['New', 'Registered', 'Card'] as const;
  const shared = transfer({ form: domestic, off: 'No', limitBox: 'DAILY_PAYMNT_LIMIT', references, payees, balanceField: 'AVAIL_BAL' });
  const registered = beneficiary({
    lookupParams: shared.lookupParams,
    asks: customer,
    typed: payees[0],
    wrongAccount: 'Please Enter Valid Account Number',
    registration,
  });
  // In `enabled` and `shown` a later entry replaces an earlier one for the same field, so what
  // this form needs differently has to stand after the parts of `shared`. In `on`, several parts
  // listen to the same events, hence `join`. A missing BACK_CONFIRM counts as 'Y', so choosing the
  // credit amount empties the amounts only after another value was stored. For a draft,
  // BENE_CURRENCY is taken from the credit currency before `send`, which has to remain the last
  // step.
  defineForm({
    formId: domestic.form,
    masked: ['CARD_NUMBER1'],
    newCards: ['CARD_NUMBER1'],
    // From this field the bank also reads whether a card is to be registered. The field itself only shows for typed payees.
    sent: { ...shared.sent, pay_reg_flag: (flag, { CARD_ADD_FLAG }) => (CARD_ADD_FLAG === 'Y' ? 'Y' : flag) },
    enabled: { ...shared.enabled, ...eitherAmount },
    shown: {
      ...whileSo(isPaid('Registered'), ...registeredPayee),
      ...whileSo(isPaid('New'), ...typedPayee, 'BENE_BANK_NAME', 'BRANCH_NAME'),
      ...whileSo(isPaid('Card'), 'CARD_NUMBER1', 'CARD_NICK_NAME1', 'BANK_NAMEE'),
      // A new card needs its bank, which is found by country.
      COUNTRY_LKP: (fm) => isPaid('New')(fm) || isNewCard(fm),
      ...whileSo(isNewCard, 'BENE_BANK_NAME_CARD', 'BRANCH_NAME_CARD', 'CARD_ADD_FLAG'),
      ...bookedRate.shown,
      ...shared.shown,
      ...keptPayee(payees[0], registration),
      CARD_NICK_NAME: isCardKept,
      Address1_CARD: isCardKept,
    },
    on: join(
      shared.on,
      registered,
      bookedRate.on,
      beneficiaryList,
      bankLookup('BENE_BANK_NAME', bank),
      bankLookup('BENE_BANK_NAME_CARD', bankOfCard),
      lookup('CARD_NUMBER1', { params: (fm) => ({ ...shared.lookupParams, ...valuesOf(fm, customer) }), fill: card }),
      {
        vyrafterselect: { COUNTRY_LKP: setCountryLookupFields, BENE_BANK_NAME: { unmark: ['BENE_AC_NO', 'BENE_AC_NAME'] } },
        vyrchange: {
          payee_type: cardGone,
          pay_reg_flag: { hide: ['BENE_ALIAS_NAME'] },
          CARD_ADD_FLAG: registerCard,
          DEB_AMT_RADIO: [amountChosen('INPUT_DEBIT_AMOUNT'), noRate],
          PYMNT_AMT_RADIO: [
            // After a refused confirmation, both amounts have to be typed again.
            (fm) => change(fm, { empty: (opened(fm).BACK_CONFIRM ?? 'Y') === 'Y' ? [] : AMOUNTS }),
            amountChosen('INPUT_CREDIT_AMOUNT'),
            noRate,
          ],
          INPUT_DEBIT_AMOUNT: amountTyped('INPUT_DEBIT_AMOUNT'),
          INPUT_CREDIT_AMOUNT: amountTyped('INPUT_CREDIT_AMOUNT'),
        },
      },
      checkAccount('BENE_AC_NO', 'COUNTRY_CODE', { chosenBy: 'COUNTRY_LKP' }),
    ),
    buttons: merge(shared.buttons, {
      [domestic.container]: {
        SAVE_AS_DRAFT: [
          dealNamed,
          (fm) => change(fm, { set: { BENE_CURRENCY: get(fm, 'INPUT_CREDIT_AMOUNT_CURR') } }),
          asSchedule,
          required({ INPUT_DEBIT_ORG_ACC_NO: 'DEBIT_ACC_TEMP_ERROR' }),
          otherAccount,
          send,
        ],
      },
    }),
  });
}

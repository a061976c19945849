// Books a time deposit. The product and its rate hold for one amount, currency
// and term: if one of these changes, the product has to be chosen again.
import { chosenAccount } from '../shell/account';
import { text, told } from '../shell/ask';
import { fillList, offer } from '../shell/choices';
import { get, isEntered, isViewMode, valuesOf, withoutCommas } from '../shell/fields';
import { change, defineForm, join, lookup, same, type Patch, type Row, type Rule } from '../shell/form';
import { byReference, firstValues, isNew } from '../shell/saved';
import { aboveZero, clear, send } from '../shell/steps';
import { arriving } from '../payments/core/amounts/leaving';
import { convert, RATE_TEXT } from './conversion';
import { following } from './following';
import { CREDITED, isApart, settlementAccounts } from './settlement';
import { acceptance, accepted, byLength, givenByUser, term } from './term';
import { booking, wholeRedemption } from '.';
import { whileSo } from '../shell/shown';
import type { FormManager } from '../../framework/forms/manager';

const { codes, container, form: formId } = booking;
const [ACCOUNT, AMOUNT, PRODUCT] = ['INPUT_DEBIT_ORG_ACC_NO', 'INPUT_DEBIT_AMOUNT', 'SERVICE_CATEGORY'];
/**
 * What the product lookup fills in besides the product. The same list is emptied with it, so no
 * rate or limit of an old product stays behind.
 */
const ofProduct = ['RATE', 'MIN_AMT', 'MAX_AMT', 'MIN_TENOR', 'MAX_TENOR'];

/**
 * The values for which the present product was chosen, for each open form. The weak map keeps
 * forms apart and lets an entry go with its form.
 */
const priced = new WeakMap<FormManager, string>();
/**
 * One string out of four values, so that a single comparison finds any change. Years, months and
 * days count only through the MATURITY_DATE that they lead to.
 */
const price = (fm: FormManager): string => JSON.stringify(valuesOf(fm, [AMOUNT, 'INPUT_DEBIT_CURRENCY', 'SERVICE_CCY', 'MATURITY_DATE']));
/** Removes the product if the values have changed. Fields also send this event when their value is the same. */
const outdated: Rule = (fm) => {
  if (isViewMode(fm) || priced.get(fm) === price(fm)) return;
  // Noted before the fields are emptied: if that sends events in turn, they find the same values
  // and stop at the line above.
  priced.set(fm, price(fm));
  change(fm, { empty: [PRODUCT, ...ofProduct], unmark: [PRODUCT] });
};

/**
 * What the requests for accounts and for products have in common.
 */
const asked = { INPUT_FUNCTION_CODE: codes.function, INPUT_SUB_PRODUCT: codes.subProduct, CRITERIA_TYPE: 'ACC', BALANCE_REQUIRED: true };
const ofAccounts = (fm: FormManager): Row => ({
  ...asked,
  CURRENCY: get(fm, 'INPUT_DEBIT_CURRENCY'),
  COUNTRY_CODE: get(fm, 'COUNTRY_CODE'),
});

/** The list has the bank's products for exactly this amount and term. */
const ofProducts = (fm: FormManager): Row | false => {
  // All six have to be filled. If one is blank, the product field is marked and the result is
  // false instead of parameters.
  const needed = valuesOf(fm, ['INPUT_DEBIT_CURRENCY', 'INPUT_DEBIT_COUNTRY', AMOUNT, 'BOOKING_DATE', 'MATURITY_DATE', 'SERVICE_CCY']);
  if (Object.values(needed).includes('')) {
    change(fm, { mark: { [PRODUCT]: text('Please fill the above fields before selecting deposit') } });
    return false;
  }
  // The amount goes without its separators, as 10000.00 for 10,000.00. TENOR is not among the
  // needed values and may be blank.
  return {
    ...asked,
    CURRENCY: needed.INPUT_DEBIT_CURRENCY,
    COUNTRY_CODE: needed.INPUT_DEBIT_COUNTRY,
    AMOUNT: withoutCommas(needed[AMOUNT]),
    TENOR: get(fm, 'TENOR'),
    SERVICE_CCY: needed.SERVICE_CCY,
    LOOKUP_SELECTED: Boolean(get(fm, ACCOUNT)),
  };
};

/** Either list may be missing: then the form's own choices stay. */
const offerCurrencies: Rule = (fm, reply: Row = {}) => {
  // These currencies are for the debit side. The list in DETAIL further down is for SERVICE_CCY,
  // the other one.
  const own = reply.DEPOSIT_DETAILS?.SERVICE_CCY;
  if (own) fillList(fm, 'INPUT_DEBIT_CURRENCY', own);
  // Other replies have a saved transaction there.
  if (!Array.isArray(reply.DETAIL)) return;
  offer(fm, 'SERVICE_CCY', reply.DETAIL, 'SERVICE_CCY');
  // Removed once its rows are in the list, so that whatever reads this reply afterwards no longer
  // finds them there.
  delete reply.DETAIL;
};

/** The bank's form has either the keys or their texts. */
const isRepeated = (fm: FormManager): boolean =>
  ['RENEW_PRINC_ONLY', 'SET_AS_INST'].some((key) => [key, text(key)].includes(get(fm, 'AUTO_RENEW')));
/**
 * Needs a product before the user may choose what happens at the end. Without one, the message
 * comes first and the choice is emptied after it. That emptying can't bring the message again,
 * because an empty choice returns at once.
 */
const atEnd: Rule = async (fm, chosen) => {
  if (!chosen || get(fm, PRODUCT)) return;
  await told({ dialogType: 'ERROR', title: text('Message'), message: text('LBL_MATURITY_MSG', 'INVST') });
  change(fm, { empty: ['AUTO_RENEW'] });
};

/**
 * The start of a new form and also what CLEAR goes back to, so both look the same. The inner
 * spread is needed because this "set" replaces the whole one from byLength.
 */
const begin: Patch = { ...byLength, set: { ...byLength.set, YEARS: '0', MONTHS: '0', DAYS: '0', CHECK_SAME_FUND_ACC: 'CHECK_SFA' } };
const isEnding = (fm: FormManager): boolean => get(fm, 'TYPE') === 'REDEEM';

// The rules for one event are joined, and their order counts. Once the form is initialized, the
// present values are noted before anything else. Without that note, the first change event would
// find no earlier values, take them for new ones and remove the product of a saved order. Later
// changes to the account, amount, currencies or term all pass through "outdated", which decides
// whether the product may stay.
defineForm({
  formId,
  numbers: ['RATE'],
  shown: {
    EXCHNG_RATE_PANEL: (fm) => get(fm, RATE_TEXT),
    FORM_EXCHNG_RATE: (fm) => get(fm, RATE_TEXT),
    FORM_CHECK_SAME_FUND: isApart('CHECK_SAME_FUND_ACC'),
    // Needs a repeated deposit in any case. Where the form isn't being entered, there must also be
    // a frequency to show.
    INTEREST_FREQ: (fm) => isRepeated(fm) && (isEntered(fm) || get(fm, 'INTEREST_FREQ')),
    REMARKS: (fm) => isEntered(fm) || get(fm, 'REMARKS'),
    TRANS_FEE: () => false,
    BAL_TO_DATE: isEnding,
    MATURITY_AMOUNT: isEnding,
    ...arriving.shown,
    ...whileSo(isEntered, 'TI_DISC', 'TERMS_N_COND', 'AVAIL_BALANCE', 'TIDE_RADIO', 'MATURITY', 'YEARS', 'MONTHS', 'DAYS'),
  },
  enabled: givenByUser,
  on: join(
    { vyrpostmodelload: { form: offerCurrencies } },
    firstValues(codes),
    byReference(codes),
    term(),
    acceptance,
    chosenAccount(
      {
        shown: ACCOUNT,
        number: 'INPUT_DEBIT_ACC_NO',
        currency: ['INPUT_DEBIT_CURRENCY', 'DEBIT_CURRENCY'],
        name: 'ACC_NAME',
        alias: 'ACC_ALIAS_NAME',
        type: 'ACC_TYPE',
        available: 'AVAIL_BALANCE',
        overdraft: 'AVAILABLE_CREDIT',
        branch: 'BRANCH',
        country: 'COUNTRY_NAME',
        unit: 'EXTERNAL_UNIT_ID',
      },
      {
        fill: { STATUS_OF: 'STATUS_AS_OF', AVAIL_BALANCE_DISP: 'INPUT_AVAILABLE_BAL', AVAIL_CREDIT_DISP: 'INPUT_OVERDRAFT_LIMIT' },
        // Replaces the flag's meaning for this list: accounts are told whether a product is
        // chosen, while ofProducts tells whether an account is.
        params: (fm) => ({ ...ofAccounts(fm), LOOKUP_SELECTED: Boolean(get(fm, PRODUCT)) }),
        amount: AMOUNT,
        clear: { empty: [...CREDITED, RATE_TEXT], unmark: ['PPL_ACC_NUM', 'INT_ACC_NUM'] },
      },
    ),
    following(ACCOUNT, 'INPUT_DEBIT_CURRENCY', ['SERVICE_CCY']),
    lookup(PRODUCT, { params: ofProducts, fill: same(PRODUCT, ...ofProduct) }),
    settlementAccounts(ofAccounts, ACCOUNT),
    {
      vyrpostmodelload: { form: (fm) => (isNew(fm) ? change(fm, begin) : undefined) },
      vyrafterinitialized: { form: [(fm) => void priced.set(fm, price(fm)), convert] },
      vyrafterselect: { [ACCOUNT]: [outdated, convert] },
      vyrchange: {
        [AMOUNT]: [outdated, convert],
        SERVICE_CCY: [outdated, convert],
        INPUT_DEBIT_CURRENCY: [outdated, convert],
        AUTO_RENEW: atEnd,
        ...Object.fromEntries(['TIDE_RADIO', 'MATURITY', 'YEARS', 'MONTHS', 'DAYS', 'MATURITY_DATE'].map((field) => [field, outdated])),
        CHECK_SAME_FUND_ACC: { empty: CREDITED, unmark: ['PPL_ACC_NUM', 'INT_ACC_NUM'] },
      },
    },
  ),
  buttons: {
    // Emptied, because the order gets a reference of its own.
    [wholeRedemption.container]: { SUBMIT: [{ empty: ['REFERENCE_NO', 'INPUT_REFERENCE_NO'] }, send] },
    [container]: { SUBMIT: [aboveZero({ [AMOUNT]: 'ERR_INVALID_PYMNT_AMT' }), accepted, send], CLEAR: [clear(begin)] },
  },
});

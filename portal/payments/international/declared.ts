// A transfer abroad to a typed payee, with a declaration. The payee's bank is found by its BIC, or by country, city and name.
import { text } from '../../shell/ask';
import { change, defineForm, join, lookup, readFrom, type Fill, type Rule } from '../../shell/form';
import { bankByName, placesShown, regioncategorycheck, type Places } from '../bank-by-name';
import { showDialog } from '../core/checks';
import { convertAgain } from '../core/deal/deal';
import { get, isViewMode } from '../../shell/fields';
import { currencyGone, offerCurrencies } from '../core/amounts/currency';
import { noRate } from '../core/amounts/rate';
import { transfer } from '../core/transfer';
import { checkAccount } from '../core/payee/beneficiary';
import { oneOfTwoAmounts, onlyChosenAmount } from '../core/amounts/two-amounts';
import { chargedAccount } from './charges';
import { declaration } from './declaration';
import { declared } from '.';
import { whileSo } from '../../shell/shown';
import type { FormManager } from '../../../framework/forms/manager';

const { codes, container, form: formId } = declared;
const isByName = (fm: FormManager): boolean => get(fm, 'BANK_DET') === 'BANK_NAME';

/** Offers the currencies of both sides for the payment. */
const currencies = (fm: FormManager): void => {
  // Noted first, because the currency may be empty once the list has been offered anew. With USD
  // before and nothing after, currencyGone runs; if nothing was chosen before, it doesn't.
  const chosen = get(fm, 'PAYMENT_CURRENCY');
  offerCurrencies(fm);
  if (chosen && !get(fm, 'PAYMENT_CURRENCY')) currencyGone(fm);
  noRate(fm);
};

/**
 * Form fields on the left, columns of the chosen bank's row on the right. The keys also serve as
 * the list of fields to empty, in codeChosen and in otherWay, so a field added here is cleared
 * there too.
 */
const byCode: Fill = {
  BENE_IDN_CODE_ADH: 'SWIFT_CODE',
  BENE_COUNTRY_ADH: 'COUNTRY',
  BENE_CITY_ADH: 'CITY',
  BENE_BANK_ADH: 'BANK_DESCRIPTION',
  BENE_BRANCH_ADH: 'BRANCH_NAME',
  BENE_STATE_ADH: 'STATE',
  BENE_BANK_ADDRESS_ADH: 'BANK_ADDRESS',
  INPUT_BENE_COUNTRY_COD: 'COUNTRY_CODE',
  BENE_COUNTRY_CODE: 'COUNTRY_CODE',
  BENE_CURRENCY: 'LOCAL_CCY',
  LOCAL_CCY: 'LOCAL_CCY',
};
/**
 * Runs once a bank has been picked by its code. The account number goes first, whatever the
 * outcome, since it was entered for the bank before.
 */
const codeChosen: Rule = (fm, { SWIFT_CODE, COUNTRY_CODE }) => {
  change(fm, { reset: ['BENE_ACC_NO_ADH'] });
  // The payee's bank can't have the same code as INTER_SWIFT_CODE. On a match everything listed in
  // byCode is emptied, the user gets a message, and neither the currencies nor the region are
  // looked at.
  if (SWIFT_CODE === get(fm, 'INTER_SWIFT_CODE')) {
    change(fm, { reset: Object.keys(byCode) });
    return showDialog(text('SWIFT_CODE_MATCH_ERRMSG'));
  }
  currencies(fm);
  return regioncategorycheck(fm, COUNTRY_CODE, 'BENE_ADDNL_INFO_ADH');
};

/** The bank reads the payee's bank from the fields that a BIC fills. On the right: the fields for a bank that was found by its name. */
const asByCode: Record<string, string> = {
  BENE_BANK_ADH: 'BENE_BANK_ADH_BNL',
  BENE_BRANCH_ADH: 'BENE_BRANCH_ADH_BNL',
  BENE_BANK_ADDRESS_ADH: 'BENE_BANK_ADDRESS_ADH_BNL',
  BENE_IDN_CODE_ADH: 'BENE_IDN_CODE_ADH_BNL',
};
/**
 * The copies put the country, state and city into fields that the way by code fills as well. So
 * rules that read BENE_COUNTRY_CODE, such as the account check, work for both ways.
 */
const places: Places = {
  country: 'BENE_COUNTRY_ADH_BNL',
  state: 'BENE_STATE_ADH_BNL',
  city: 'BENE_CITY_ADH_BNL',
  stateCity: 'BENE_CITY_ADH_BNL_US',
  bank: 'BENE_BANK_ADH_BNL',
  more: 'BENE_ADDNL_INFO_ADH',
  clears: ['BENE_ACC_NO_ADH'],
  label: 'CITY_STATE_CBFT_BENE',
  copies: {
    country: ['BENE_COUNTRY_CODE', 'INPUT_BENE_COUNTRY_COD', 'BENE_COUNTRY_ADH'],
    state: ['BENE_STATE_ADH'],
    city: ['BENE_CITY_ADH'],
  },
  fill: {
    BENE_BANK_ADH_BNL: 'BANK_DESCRIPTION',
    BENE_BRANCH_ADH_BNL: 'BRANCH_NAME',
    BENE_BANK_ADDRESS_ADH_BNL: 'BANK_ADDRESS',
    BENE_IDN_TYPE_ADH_BNL: 'BANK_IDENT_TYPE',
    BENE_IDN_CODE_ADH_BNL: 'SWIFT_CODE',
    BENE_CURRENCY: 'LOCAL_CCY',
    LOCAL_CCY: 'LOCAL_CCY',
  },
  isSo: isByName,
};
const byName = bankByName(places);
/** When the user gives the bank in another way, the one before is removed, or the money would go there. */
const otherWay: Rule = [
  {
    reset: [
      ...Object.keys(byCode),
      ...Object.values(asByCode),
      'BENE_COUNTRY_ADH_BNL',
      'BENE_STATE_ADH_BNL',
      'BENE_CITY_ADH_BNL',
      'BENE_CITY_ADH_BNL_US',
      'BENE_IDN_TYPE_ADH_BNL',
      'BENE_ADDNL_INFO_ADH',
      'BENE_ACC_NO_ADH',
    ],
  },
  currencies,
];

/** A saved payment keeps its currency and the typed amount. The other amount is worked out at today's rate. */
const takeStored: Rule = (fm) => {
  // Nothing is converted in view mode or for a payment without a currency. Otherwise the list is
  // offered before the conversion. This calls offerCurrencies directly, because currencies would
  // also run noRate.
  if (isViewMode(fm) || !get(fm, 'PAYMENT_CURRENCY')) return undefined;
  offerCurrencies(fm);
  return convertAgain(fm);
};

/**
 * Unlike a form that spreads its whole pattern, this one picks sent, enabled, shown, on and the
 * steps of its own container. Any other part of shared has to be passed to defineForm by hand.
 */
const shared = transfer({ form: declared, off: 'N', currency: 'PAYMENT_CURRENCY', limitBox: 'FORM_LIMIT_CUTOFF', references: {} });
const steps = shared.buttons[container];
/**
 * Used twice: to show CHARGE_ACC_NUMBER and to fill it in chargedAccount. With two different
 * lists, an account could be filled in while its field is hidden.
 */
const charged = ['OUR', 'SHA'];
const lld = declaration({ codes, foreign: 'FOREIGN' });
/**
 * Runs before the form is set up and again as the last step of CLEAR. A choice that is still there
 * stays, so BANK_NAME remains BANK_NAME; an empty one becomes BANK_CODE, which matches the fields
 * that isByName then shows.
 */
const begin = (fm: FormManager): void =>
  change(fm, {
    hide: ['REMARKS_1', 'REMARKS_2', 'REMARKS_3', 'REMARKS_4', 'BENE_CURRENCY', 'BENE_ACC_TYPE'],
    set: { BANK_DET: get(fm, 'BANK_DET') || 'BANK_CODE' },
  });

defineForm({
  formId,
  sent: { ...shared.sent, ...readFrom(asByCode, ({ BANK_DET }) => BANK_DET === 'BANK_NAME') },
  enabled: { ...shared.enabled, ...onlyChosenAmount },
  shown: {
    ...shared.shown,
    ...lld.shown,
    CHARGE_ACC_NUMBER: (fm) => charged.includes(get(fm, 'CHARGES_TO')),
    ...placesShown(places),
    ...whileSo(isByName, ...Object.values(asByCode), 'BENE_IDN_TYPE_ADH_BNL', 'CITY_STATE_CBFT_BENE'),
    ...whileSo((fm) => !isByName(fm), ...Object.keys(asByCode), 'BENE_CITY_ADH', 'BENE_COUNTRY_ADH'),
    // Only for a bank given by code in the US: the country code US shows the state, GB hides it. A
    // bank given by name has its own state field in places.
    BENE_STATE_ADH: (fm) => !isByName(fm) && get(fm, 'BENE_COUNTRY_CODE') === 'US',
  },
  on: join(
    shared.on,
    oneOfTwoAmounts(),
    byName,
    lookup('BENE_IDN_CODE_ADH', { fill: byCode, owns: 'BENE_ADDNL_INFO_ADH', clear: { reset: ['BENE_ACC_NO_ADH'] } }),
    {
      vyrpreinitialize: { form: begin },
      vyrafterinitialized: { form: takeStored },
      vyrafterselect: { INPUT_DEBIT_ORG_ACC_NO: currencies, BENE_IDN_CODE_ADH: codeChosen, BENE_BANK_ADH_BNL: currencies },
      vyrchange: { BANK_DET: otherWay },
    },
    chargedAccount(charged),
    lld.on,
    checkAccount('BENE_ACC_NO_ADH', 'BENE_COUNTRY_CODE'),
  ),
  buttons: { [container]: { ...steps, TEMPLATE: steps.SAVE_TEMP, CLEAR: [...steps.CLEAR, begin] } },
});

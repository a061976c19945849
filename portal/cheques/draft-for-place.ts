// A draft that is paid out in a chosen country and city. The bank offers the places where it can pay out the beneficiary's currency.
import { answerTo } from '../shell/answers';
import { ask, codeParams, text, told } from '../shell/ask';
import { offer } from '../shell/choices';
import { get, isOn, isViewMode } from '../shell/fields';
import { change, defineButtons, defineForm, join, lookup, pick, readFrom, type Fill, type Patch, type Row, type Rule } from '../shell/form';
import { preferences } from '../../framework/core/preferences';
import { openedPayee } from '../payments/core/payee/opened';
import { payeeSent } from '../payments/core/payee/sent';
import { templateDelete } from '../payments/core/templates/stored';
import { instrument, payOutIn } from './instrument';
import { draftForPlace } from '.';
import type { FormManager } from '../../framework/forms/manager';

const { codes } = draftForPlace;
const [TYPED, REGISTERED] = ['Adhoc', 'Registered'];
const isTyped = (fm: FormManager): boolean => get(fm, 'payee_type') === TYPED;
/**
 * A currency of “--” becomes an empty string, so the callers' checks for a missing currency cover
 * it, too.
 */
const currencyOf = (fm: FormManager): string => get(fm, isTyped(fm) ? 'BENE_CCY' : 'BENE_CURRENCY').replace('--', '');

/** Fills the list of places. A saved draft has the names of its places, the lists have codes. */
function offerPlaces(fm: FormManager, field: string, rows: Row[], code: string, name: string): void {
  // Read before the new list is offered, so that the comparison below uses the value the draft
  // came with.
  const chosen = get(fm, field);
  offer(fm, field, rows, code, name);
  // Either column may match: with a row of code US and name United States, a saved “United States”
  // becomes “US”, and “US” stays. If several rows match, the last one counts. A value that matches
  // none is kept as it is.
  const found = rows.findLast((row) => [row[code], row[name]].includes(chosen));
  change(fm, { set: { [field]: found?.[code] ?? chosen }, unmark: [field] });
}

/**
 * Asks for the cities of the chosen country that suit the currency. Nothing is asked while either
 * is missing, and the list stays untouched if there is no reply.
 */
async function loadPaymentCity(fm: FormManager): Promise<void> {
  const [country, currency] = [get(fm, 'Address1'), currencyOf(fm)];
  if (!country.trim() || !currency) return;
  const reply = await answerTo(
    fm,
    () => [get(fm, 'Address1'), currencyOf(fm)],
    () =>
      ask<{ CITY_GRP?: Row[] }>(codes, 'PAYCITY_ACTION', {
        INPUT_LANGUAGE_ID: preferences.getPrimaryLang(),
        CNTRY_DD: country,
        BEN_CRNCY: currency,
      }),
  );
  if (reply) offerPlaces(fm, 'Address2', reply.CITY_GRP ?? [], 'PAY_LOC_CD', 'LOC_NAME');
}
/**
 * Fills the countries for the payee's currency and then the cities. Without a currency or a reply,
 * both lists stay as they are.
 */
async function loadPaymentCountry(fm: FormManager): Promise<void> {
  const currency = currencyOf(fm);
  if (!currency) return;
  const reply = await answerTo(
    fm,
    () => currencyOf(fm),
    () => ask<{ CNTRY_GRP?: Row[] }>(codes, 'PAYCNTRY_ACTION', { INPUT_LANGUAGE_ID: preferences.getPrimaryLang(), BEN_CRNCY: currency }),
  );
  if (!reply) return;
  const { CNTRY_GRP = [] } = reply;
  offerPlaces(fm, 'Address1', CNTRY_GRP, 'COUNTRY_CODE', 'COUNTRY');
  // If there are no places for the currency, the field to change says so: the payee or, for a typed one, the currency.
  if (!CNTRY_GRP.length && !isViewMode(fm))
    return change(fm, { mark: { [isTyped(fm) ? 'BENE_CCY' : 'BENE_ACC_NO']: text('No draft can be paid out in this currency.') } });
  // Comes last, because offerPlaces may just have turned the country's name in Address1 into the
  // code that is sent as CNTRY_DD.
  await loadPaymentCity(fm);
}

/** Another currency has other places. */
const noPlace: Patch = { reset: ['Address1', 'Address2'] };
/**
 * The order matters: the old places go first, and the new lists are loaded last.
 * loadPaymentCountry reads the currency from the form, not from the row, so the lookup must have
 * filled BENE_CURRENCY or BENE_CCY by then.
 */
const otherCurrency = (currency: (row: Row) => string): Rule => [noPlace, (fm, row) => payOutIn(fm, currency(row)), loadPaymentCountry];

/**
 * Tells the user why a city can't be chosen yet. An emptied city passes silently, so resetting
 * Address2 along with the country raises no message.
 */
const needsPlace: Rule = (fm, city) => {
  if (!city || (get(fm, 'Address1').trim() && currencyOf(fm))) return;
  const message = 'Beneficiary Currency and Payment Country are mandatory for selecting the Payment City';
  void told({ dialogType: 'ERROR', title: text('LBL_MESSAGE'), message: text(message) });
};

/** The rules for the place, for a registered beneficiary. */
export const place = {
  // The lists of places depend on the currency. They are also loaded for a draft that is read, corrected or made from a template.
  vyrafterinitialized: { form: loadPaymentCountry },
  vyrafterselect: { BENE_ACC_NO: otherCurrency(({ INPUT_DEBIT_CURRENCY }) => INPUT_DEBIT_CURRENCY) },
  vyrchange: { Address1: [{ reset: ['Address2'] }, loadPaymentCity], Address2: needsPlace },
};

/**
 * Form field <- field of the beneficiary's row. The keys also tell noPayee what to empty, so a
 * field added here is removed with the payee, too.
 */
const registered: Fill = {
  BENE_ACC_NO: 'BENE_ACC_NO',
  BENE_CURRENCY: 'INPUT_DEBIT_CURRENCY',
  CREDIT_CURR: 'INPUT_DEBIT_CURRENCY',
  BENE_ACC_NAME: 'ACCO_NAME',
  BENE_BANK: 'BANK_NAME',
  BENE_BRANCH: 'INPUT_DEBIT_BRANCH',
  BENE_BRANCH_CITY: 'INPUT_DEBIT_BANK_CITY',
  BENE_COUNTRY: 'INPUT_BENE_COUNTRY',
  BENE_BANK_BIC: 'SWIFTCODE',
  alias_name: 'ALIAS_NAME',
};
const typed = ['BENE_AC_NO', 'BENE_CCY', 'BENE_AC_NAME', 'BENE_ALIAS_NAME', 'pay_reg_flag'];
/**
 * Covers the fields of both kinds of payee, because a change of payee_type applies it in either
 * direction. The places go as well, since they depend on the payee's currency.
 */
const noPayee: Patch = { reset: [...Object.keys(registered), ...typed, 'INPUT_CREDIT_AMOUNT_CURR', 'Address1', 'Address2'] };

/**
 * Takes over a payee from whom the form was opened. The record is filled in first, because
 * payOutIn gets its currency from the form.
 */
const takeOpened = (fm: FormManager): Promise<void> | void => {
  const payee = openedPayee(fm);
  if (!payee) return;
  change(fm, { set: pick(payee, registered) });
  payOutIn(fm, get(fm, 'BENE_CURRENCY'));
};

const beneficiary = lookup('BENE_ACC_NO', { params: () => codeParams(codes), fill: registered, clear: noPayee });
/**
 * Removing the currency also removes the places that were offered for it, and payOutIn is told
 * that there is none.
 */
const currencies = lookup('BENE_CCY', {
  fill: { BENE_CCY: 'ISO_ALPHA_CURRENCY_CODE' },
  clear: [noPlace, { reset: ['BENE_CCY'] }, (fm) => payOutIn(fm, '')],
});

/** "--" if the branch has no such line. */
const shownLine =
  (field: string) =>
  (row: Row): string =>
    row[field] || '--';
/**
 * Only the CORP_ fields get dashes: for a branch without RESIDENTIAL_ADD2, CORP_BRANCH_ADDR2 shows
 * “--”, while AddressLine2 is filled from the row directly.
 */
const branch: Fill = {
  collecBranch: 'BRANCH_CODE',
  AddressLine1: 'RESIDENTIAL_ADD1',
  AddressLine2: 'RESIDENTIAL_ADD2',
  CORP_BRANCH_LOOKUP: shownLine('BRANCH_CODE'),
  CORP_BRANCH_ADDR1: shownLine('RESIDENTIAL_ADD1'),
  CORP_BRANCH_ADDR2: shownLine('RESIDENTIAL_ADD2'),
};

const rules = instrument({
  form: draftForPlace,
  payees: [TYPED, REGISTERED],
  ofAccount: ['CREDIT_CURR'],
  sent: { ...payeeSent(TYPED), ...readFrom({ BENE_CURRENCY: 'CREDIT_CURR' }) },
  delivery: '_delMethod',
  shown: {
    Address1: currencyOf,
    Address2: currencyOf,
    // Always offered while the draft is being edited. When it is only read, the flag appears just
    // if it was set.
    pay_reg_flag: (fm) => !isViewMode(fm) || isOn(fm, 'pay_reg_flag'),
    BENE_INFO_ADHOC_FCY: isTyped,
    // Whatever isn't “Adhoc” counts as registered, also an empty payee_type, so one of the two
    // panels is always shown.
    BENE_INFO_REGISTERED_FCY: (fm) => !isTyped(fm),
    BENE_ALIAS_NAME: (fm) => isTyped(fm) && get(fm, 'pay_reg_flag') === 'Y',
  },
  on: join(beneficiary, currencies, lookup('CORP_BRANCH_LOOKUP', { fill: branch }), place, {
    vyrpostmodelload: { form: takeOpened },
    vyrafterselect: { BENE_CCY: otherCurrency(({ ISO_ALPHA_CURRENCY_CODE }) => ISO_ALPHA_CURRENCY_CODE) },
    vyrchange: { payee_type: noPayee, pay_reg_flag: { reset: ['BENE_ALIAS_NAME'] } },
  }),
});
/**
 * The lines of the address can be typed only while no branch is chosen: a chosen branch fills them
 * itself.
 */
const isOwnAddress = (fm: FormManager): boolean => !get(fm, 'CORP_BRANCH_LOOKUP');
// Spreading rules.enabled keeps the conditions that instrument has set; a bare object would
// replace them all.
defineForm({ ...rules, enabled: { ...rules.enabled, AddressLine1: isOwnAddress, AddressLine2: isOwnAddress } });
defineButtons({ CONTAIN_TMPDD_DEL: { DELETE: [(_fm, button) => templateDelete(button)] } });

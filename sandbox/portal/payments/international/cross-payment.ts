/*
 * Assembles the cross-border payment form from a group of bank fields and a section for the bank
 * in between, then lets toOthers turn them into shares. Both groups are exported because the form
 * for payments from other banks uses them as well. A field changed here therefore changes in both
 * forms.
 */
import { needed, type Codes, type Item } from '../../build';
import { countryNames } from '../../data/banks';
import type { Share } from '../../share';
import { atFirstHidden, section } from '../sections';
import { charges, currency, toOthers } from '../to-others';

// Payments abroad, also to a bank whose code the user doesn't know.

const codes: Codes = ['PAYMNT', 'UKCBFT', 'UKTTT', 'PMNT_TRNFR', 'UKTT'];

/**
 * The BIC is not needed, since the bank can be described instead; then its name, country and city
 * are needed and only the branch may stay empty. The ids ending in _E keep typed values apart from
 * those shown for a bank that was found.
 */
export const bank: Item[] = [
  ['TEXT', 'SWIFT_CODE', ['BIC', 'رمز BIC'], { maxLength: 11 }],
  ['BUTTON', 'SEARCH_BTN', ['Find the bank', 'البحث عن البنك']],
  ...atFirstHidden(
    // Of a bank that is found by its BIC
    ['STATIC', 'BENE_BANK_NAME', ['Bank', 'البنك']],
    ['STATIC', 'BRANCH_NAME', ['Branch', 'الفرع']],
    ['STATIC', 'CITY_NAME', ['City', 'المدينة']],
    ['STATIC', 'COUNTRY_NAME', ['Country', 'البلد']],
    // and of one that is typed in.
    ['LABEL', 'CURR_LK_COMP', ['Without its BIC, please describe the bank.', 'إن لم يكن لديك رمز BIC فصِف البنك.']],
    ['TEXT', 'BENE_BANK_NAME_E', ['Name of the bank', 'اسم البنك'], needed({ maxLength: 35 })],
    ['COMBO', 'COUNTRY_NAME_E', ['Country of the bank', 'بلد البنك'], needed({ choices: countryNames, includeSelectInd: 'Y' })],
    ['TEXT', 'CITY_NAME_E', ['City', 'المدينة'], needed({ maxLength: 35 })],
    ['TEXT', 'BRANCH_NAME_E', ['Branch', 'الفرع'], { maxLength: 35 }],
  ),
];
/**
 * None of these fields is needed, so a payment without a bank in between passes.
 */
export const between = section(
  'PAY_THROUGH',
  ['Bank in between', 'البنك الوسيط'],
  ['STATIC', 'INTER_SWIFT_CODE', ['BIC', 'رمز BIC']],
  ['STATIC', 'INTER_BANK_NAME', ['Bank', 'البنك']],
  ['BUTTON', 'INTER_SEARCH_BTN', ['Find the bank in between', 'البحث عن البنك الوسيط']],
);

export const crossPayment: Share[] = toOthers({
  id: 'FORM_CROSS_PAYMENT',
  container: 'CONTAINER_CROSS_PAYMENT',
  title: ['Cross-border payment', 'دفع عبر الحدود'],
  codes,
  payee: ['ADHOC', 'REGIS'],
  byBic: true,
  asTemplate: 'TEMPLATE',
  repeats: ['N', 'Y'],
  bank,
  amount: [currency('EUR', 'USD', 'GBP', 'INR', 'AED', 'KWD', 'JPY', 'CHF')],
  more: [between, section('PAY_HOW', ['Charges', 'الرسوم'], ...charges)],
});

// The window that registers any kind of beneficiary where the bank describes no form for it.
import { text } from '../../shell/ask';
import { item, listed, needed, readOnly, section } from '../../shell/items';
import { sending } from '../../shell/bars';
import { usualWindow } from '../../shell/window';
import { beneficiaries } from '../core/codes';
import type { ItemMetadata } from '../../../framework/forms/items';

/**
 * This one value is the form's id, the ending of its title's key (LBL_BENE_INITIATE) and the
 * container that SUBMIT and CANCEL belong to, so a new value changes all of these together.
 */
const WINDOW = 'BENE_INITIATE';
/**
 * `more` is spread last, so a maxLength given in it would replace the argument.
 */
const typed = (itemId: string, maxLength: number, more: Partial<ItemMetadata> = {}) => item('TEXT', itemId, { maxLength, ...more });
/**
 * An IBAN has at most 34 characters, so the longest one fits.
 */
const account = (itemId: string) => typed(itemId, 34, needed);
const currency = (itemId: string) => listed(itemId, 'WGT_ACC_CUR', 'COD_CCY', beneficiaries);
const bank = (itemId: string) => listed(itemId, 'WGT_ALL_BANKS', 'BANK_NAME', beneficiaries);
/**
 * `end` is appended to every id: 'DD' gives BANK_NAMEDD, BRANCH_NAMEDD, BENE_ACCT_NODD and so on.
 * Each call needs an ending that makes ids the window doesn't have yet; '1' would repeat
 * BENE_ACCT_NO1 and LOOKUPCUR1, which stand in BENE_WHERE. The result is an array, so the caller
 * has to spread it into the section.
 */
const instrument = (end: string) => [
  bank(`BANK_NAME${end}`),
  ...readOnly(`BRANCH_NAME${end}`, `SWIFT_ADDR${end}`, `BENE_CNTY${end}`),
  account(`BENE_ACCT_NO${end}`),
  currency(`LOOKUPCUR${end}`),
];

// The call runs when the module is imported, so the title's text is looked up at that moment and
// not when the window opens.
usualWindow({
  formId: WINDOW,
  title: text(`LBL_${WINDOW}`, WINDOW),
  items: [
    item('COMBO', 'PAYMENT_VALUE', { ...needed, includeSelectInd: 'Y' }),
    section(
      'BENE_WHO',
      typed('BENE_NME', 35, needed),
      typed('BENE_ID', 20),
      typed('ADD_LINE_1', 35),
      typed('ADD_LINE_2', 35),
      typed('PNE_NO', 20),
      typed('FX_NO', 20),
      typed('MAIL_ADD', 60),
      typed('TAX_ID', 20),
    ),
    section(
      'BENE_WHERE',
      account('BENE_ACCT_NO1'),
      currency('ACCT_CURRENCY1'),
      bank('BANK_NAME2'),
      typed('BENE_CITY', 35),
      ...readOnly('BRANCH_NAME3', 'SWIFT_ADDR', 'BENE_CNTY'),
      account('BENE_ACCT_NO'),
      currency('LOOKUPCUR1'),
      item('RADIO_GROUP', 'USER_OPTION', { displayNmKey: '', rawKeys: ['SPECIFIC', 'GENERIC'], rawValues: ['SPECIFIC', 'GENERIC'] }),
      listed('COUNTRY_NAME', 'WGT_ALL_COUNTRIES', 'COUNTRY_NAME', beneficiaries),
      listed('CITY_NAME_SPEC', 'WGT_ALL_CITIES', 'CITY', beneficiaries),
      listed('BANK_NAME3_SPEC', 'WGT_BANKS_OF_CITY', 'BANK_DESCRIPTION', beneficiaries),
      typed('CITY_NAME_GEN', 35, needed),
      typed('BANK_NAME3_GEN', 35, needed),
      typed('BRANCH_NAME', 35),
      typed('SWIFT_ADDR1', 11, needed),
      account('IBAN_ACCT_NUMBER'),
      currency('LOOKUPCUR'),
      ...instrument('DD'),
      ...instrument('MC'),
    ),
  ],
  containers: { [WINDOW]: { SUBMIT: sending(WINDOW, beneficiaries), CANCEL: {} } },
});

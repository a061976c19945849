// A transfer to any bank abroad, perhaps through a bank in between. The form exists in two kinds: one has no fields for a bank in between.
import { answers, ifAnswered, answerTo } from '../../shell/answers';
import { ask, askRows, text } from '../../shell/ask';
import { change, defineForm, join, lookup, readFrom, type Fill, type Ids, type Row, type Rule, type Rules } from '../../shell/form';
import { bringCurrency } from '../core/amounts/currency';
import { bankBetween } from '../core/payee/bank-between';
import { choices } from '../core/choices';
import { beneficiaryKey, checkAccount } from '../core/payee/beneficiary';
import { codesOf, firstOf, get, isViewMode, valuesOf } from '../../shell/fields';
import { listedDeals } from '../core/deal/listed';
import { toOthers } from '../core/to-others';
import { ownAccount } from '../forms';
import { withTemplate } from './buttons';
import { chargedAccount } from './charges';
import { telegraphic } from '.';
import type { FormManager } from '../../../framework/forms/manager';

/** Loads the bank in between that the beneficiary's bank needs for this currency, if any. */
async function getInterBanDetails(fm: FormManager): Promise<void> {
  const fields = ['BANK_NAME', 'BENE_BANK_SWIFT_CODE', 'BENE_BNK_BRNH', 'BENE_COUNTRY'];
  const asked = ['BENE_BANK_BIC', 'INPUT_CREDIT_AMOUNT_CURR'];
  const reply = await answerTo(fm, asked, () => ask<Record<string, string>>(codesOf(fm), 'GET_INTER_BANK_DTLS', valuesOf(fm, asked)));
  if (reply) change(fm, { set: Object.fromEntries(fields.map((field) => [field, reply[field] ?? ''])) });
}

const { codes, form: formId } = telegraphic;

// ---- a payee who is typed in

const bank: Fill = {
  BENE_BANK_NAME: 'BANK_DESCRIPTION',
  BRANCH_NAME: 'BRANCH_NAME',
  BENE_BANK_BIC: 'SWIFT_CODE',
  SWIFT_CODE: 'SWIFT_CODE',
  BENE_BANK_CODE: 'BANK_CODE',
};
const country: Fill = {
  COUNTRY_LKP: 'UNIT_DESC',
  COUNTRY_CODE: 'COUNTRY_CODE',
  COUNTRY: 'COUNTRY_NAME',
  COUNTRY_NAME: 'COUNTRY_NAME',
  BENE_UNIT_ID: 'UNIT_ID',
  BENE_UNIT_DESC: 'UNIT_DESC',
};
const ofBank = Object.keys(bank);

/** Some banks ask for the country in a list of its own, and for the currency beside the payee. */
const LISTED = 'COUNTRY_NAME';
const asksCountry = (fm: FormManager): string => (fm.findField('COUNTRY_LKP') ? 'COUNTRY_LKP' : LISTED);

/** Lists of cities and banks are loaded for a country. */
const inCountry =
  (...more: Ids) =>
  (fm: FormManager): Row | void => {
    const CNTY = get(fm, 'COUNTRY_CODE');
    if (!CNTY) return change(fm, { mark: { [asksCountry(fm)]: text('ERR_SELECT_COUNTRY') } });
    return { CNTY, ...(more.includes('CITY') && { CITY: get(fm, 'CITY_NAME') }) };
  };
const bankOfPayee: Rules = join(
  lookup('COUNTRY_LKP', { fill: country, clear: { reset: [...Object.keys(country), 'CITY_NAME', ...ofBank] } }),
  lookup('CITY_NAME', { params: inCountry(), fill: { CITY_NAME: 'CITY' }, clear: { reset: ['CITY_NAME', ...ofBank] } }),
  lookup('BENE_BANK_NAME', { params: inCountry('CITY'), fill: bank, clear: { reset: ofBank } }),
  {
    vyrafterselect: {
      COUNTRY_LKP: [
        { reset: ['CITY_NAME', ...ofBank] },
        (fm, { LOCAL_CCY = '' }: Row) =>
          bringCurrency(fm, 'INPUT_CREDIT_AMOUNT_CURR', LOCAL_CCY)
            ? change(fm, { choose: { INPUT_CREDIT_AMOUNT_CURR: LOCAL_CCY } })
            : undefined,
      ],
      CITY_NAME: { reset: ofBank },
    },
  },
);

const countryListed: Rule = (fm, COUNTRY_CODE: string) => change(fm, { set: { COUNTRY_CODE } });
const currencyOfPayee: Rule = (fm, { ISO_ALPHA_CURRENCY_CODE: currency }: Row) =>
  change(fm, { choose: { INPUT_CREDIT_AMOUNT_CURR: currency } });

const addressLines = ['Address1', 'Address2', 'Address3'];
/** Banks abroad get name and address as four lines of 34 letters. A longer name leaves fewer lines for the address. */
const linesBeside = (name: string): number => (name.length <= 34 ? 3 : name.length <= 66 ? 1 : 0);
const nameTyped: Rule = (fm, name = '') => change(fm, { reset: addressLines.slice(linesBeside(name)) });

const payeeList = choices(
  { field: 'ACCO_NAME', key: beneficiaryKey, text: ['BENE_ACC_NO', 'ACCO_NAME', 'INPUT_DEBIT_CURRENCY'] },
  { ask: (fm) => askRows(codes, 'GET_BENE_ACCOUNTS', valuesOf(fm, ['UNIT_ID', 'CIF_NO'])), askedBy: 'ACCO_NAME' },
);

// ---- the bank in between

const chosen = ['BANK_NAME', 'BENE_BANK_SWIFT_CODE', 'BENE_BNK_BRNH', 'BENE_COUNTRY'];
const typed = chosen.map((field) => `${field}_MAN`);
/** A payment from a window at a desk may name a bank without saying how it was chosen. */
const isNamed = (fm: FormManager): boolean => Boolean(get(fm, 'BANK_NAME')) && ['', 'Select'].includes(get(fm, 'SELECT_INTER_BANK'));
const isListed = (fm: FormManager): boolean => get(fm, 'SELECT_INTER_BANK') === 'Lookup' || isNamed(fm);
const isTypedIn = (fm: FormManager): boolean => !['', 'Select', 'Lookup'].includes(get(fm, 'SELECT_INTER_BANK'));

/**
 * Fills in the bank in between that is usual for the payee's bank and this
 * currency. One that was chosen or typed before was for another payee or currency.
 */
const usualBank: Rule = async (fm) => {
  change(fm, { reset: ['SELECT_INTER_BANK', ...chosen, ...typed] });
  await answers(fm);
  if (!get(fm, 'BENE_BANK_BIC') || !get(fm, 'INPUT_CREDIT_AMOUNT_CURR')) return;
  await ifAnswered(getInterBanDetails(fm));
  if (get(fm, 'BANK_NAME')) change(fm, { reset: typed, set: { SELECT_INTER_BANK: 'Lookup' } });
};
const between: Rules = join(
  bankBetween({
    codes,
    fill: { BENE_BANK_SWIFT_CODE: 'BENE_BANK_SWIFT_CODE', BENE_BNK_BRNH: 'BENE_BNK_BRNH', BENE_COUNTRY: 'BENE_COUNTRY' },
    params: (fm) => ({
      BENE_CURRENCY: get(fm, 'INPUT_CREDIT_AMOUNT_CURR'),
      BENE_SWIFT_CODE: get(fm, 'BENE_BANK_BIC'),
      BENE_DEF_BNK_NAME: '',
    }),
  }),
  {
    vyrpostmodelload: { form: (fm) => (isNamed(fm) ? change(fm, { set: { SELECT_INTER_BANK: 'Lookup' } }) : undefined) },
    vyrafterselect: { BENE_ACC_NO: usualBank, BENE_BANK_NAME: usualBank },
    vyrchange: { SELECT_INTER_BANK: { reset: [...chosen, ...typed] }, INPUT_CREDIT_AMOUNT_CURR: usualBank },
  },
);

interface Kind {
  payees: readonly [typed: string, registered: string];
  charged: Ids;
  /** Fields that show only for a payee who is also to be registered. */
  toRegister: Ids;
  more?: Rules;
}

function define({ payees, charged, toRegister, more = {} }: Kind): void {
  const pattern = toOthers({
    form: telegraphic,
    off: 'No',
    limitBox: 'DAILY_PAYMNT_LIMIT',
    references: {},
    allowsSameDay: true,
    payees,
    charged,
    toRegister,
    typedOnly: ['COUNTRY_LKP', 'CITY_NAME', 'BENE_BANK_NAME', LISTED],
    draftsLackDays: true,
  });
  /** Without a country the account hasn't been checked. */
  const countryKnown: Rule = (fm) => {
    if (isViewMode(fm) || get(fm, 'payee_type') !== payees[0] || !get(fm, 'BENE_AC_NO') || firstOf(fm, 'COUNTRY_CODE', 'COUNTRY_LKP'))
      return undefined;
    change(fm, { mark: { [asksCountry(fm)]: text('Please select the Country Name') } });
    return false;
  };
  /** Where the country is listed, a stored payment may have it in that field only. */
  const countryStored: Rule = (fm) =>
    get(fm, 'payee_type') === payees[0] && asksCountry(fm) === LISTED && !get(fm, 'COUNTRY_CODE')
      ? change(fm, { set: { COUNTRY_CODE: get(fm, LISTED) } })
      : undefined;
  const accountChecked = checkAccount('BENE_AC_NO', 'COUNTRY_CODE', { chosenBy: 'COUNTRY_LKP' });
  defineForm({
    ...pattern,
    formId,
    buttons: withTemplate(telegraphic, pattern.buttons),
    enabled: {
      ...pattern.enabled,
      ...Object.fromEntries(addressLines.map((field, line) => [field, (fm) => line < linesBeside(get(fm, 'BENE_AC_NAME'))])),
    },
    sent: { ...pattern.sent, ...readFrom({ BENE_ACC_NAME: 'BENE_AC_NAME' }, ({ payee_type }) => payee_type === payees[0]) },
    shown: {
      ...pattern.shown,
      CHARGE_ACC_NUMBER: (fm) => get(fm, 'INPUT_DEBIT_ORG_ACC_NO') && charged.includes(get(fm, 'CHARGES_TO')),
      INTER_LOOKUP_BANK: isListed,
      INTER_MAN_BANK: isTypedIn,
    },
    on: join(
      pattern.on,
      payeeList,
      listedDeals(ownAccount.codes),
      chargedAccount(charged),
      bankOfPayee,
      more,
      {
        vyrafterinitialized: { form: countryStored },
        vyrprevalidate: { form: countryKnown },
        vyrafterselect: { BENE_CCY: currencyOfPayee },
        vyrchange: { BENE_AC_NAME: nameTyped, payee_type: { reset: [...Object.keys(country), 'CITY_NAME', ...ofBank, ...addressLines] } },
      },
      accountChecked,
      { vyrchange: { [LISTED]: [countryListed, accountChecked.vyrchange!.BENE_AC_NO] } },
    ),
  });
}

export const withBankBetween = (): void =>
  define({ payees: ['New', 'Registered'], charged: ['OUR', 'SHA'], toRegister: ['beneId', 'phoneNo', 'emailId'], more: between });
export const withoutBankBetween = (): void =>
  define({ payees: ['Adhoc', 'Registered'], charged: ['Our'], toRegister: ['beneId', 'Address1'] });

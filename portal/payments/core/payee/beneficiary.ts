// What all transfers to somebody else share: the payee is a registered beneficiary, or is typed in.
import { answerTo } from '../../../shell/answers';
import { text, told } from '../../../shell/ask';
import { change, join, lookup, pick, take, type Fill, type Row, type Rule, type Rules, type Step } from '../../../shell/form';
import { ownedBy, type Owned } from '../../../shell/owned';
import { convertTyped } from '../amounts/rate';
import { isFirstCurrency, keepAmounts } from '../amounts/typed-in';
import { clearDealRateFields, convertAgain } from '../deal/deal';
import { openedPayee } from './opened';
import { BIC_OF_PAYEE } from './sent';
import { AMOUNTS, get, isOn, valuesOf } from '../../../shell/fields';
import { askLibrary, isAccountRight } from './library';
import { whileSo, type States } from '../../../shell/shown';
import type { FormManager } from '../../../../framework/forms/manager';

/** Forms with a typed account number that the last check has refused. */
const refused = new WeakSet<FormManager>();
export const noteAccount = (fm: FormManager, isRight: boolean): void => void (isRight ? refused.delete(fm) : refused.add(fm));

/** The longest number that the bank can check. */
const longestAccount = 35;

interface Check {
  /** The field in which the user chooses the country, if `country` only holds its code. */
  chosenBy?: string;
  /** The account can be typed only after the country. Otherwise it is checked once the country is known. */
  countryFirst?: boolean;
  wrongAccount?: string;
}

/** The account number as the bank writes it, without the blanks that people copy from letters: with them, a long one couldn't be checked. */
export function plainAccount(fm: FormManager, field: string): string {
  const account = get(fm, field).replace(/\s/g, '').toUpperCase();
  if (account !== get(fm, field)) change(fm, { set: { [field]: account } });
  return account;
}

/**
 * Asks the bank whether a typed account number can be right, and asks again for another country. A wrong one is removed, and the field says why.
 */
export function checkAccount(
  field: string,
  country: string,
  { chosenBy = country, countryFirst, wrongAccount = 'Please Enter Valid Account Number' }: Check = {},
): Rules {
  const check: Rule = async (fm) => {
    const [account, place] = [plainAccount(fm, field), get(fm, country)];
    if (!account) return;
    if (!place && countryFirst) {
      change(fm, { reset: [field] });
      return void told({ dialogType: 'ERROR', title: 'MESSAGE', message: text('Please check Country Name is available') });
    }
    if (!place || account.length > longestAccount) return;
    const isRight = await answerTo(fm, [field, country], () => isAccountRight(account, place));
    if (isRight === undefined) return;
    noteAccount(fm, isRight);
    change(fm, isRight ? { unmark: [field] } : { reset: [field], mark: { [field]: text(wrongAccount) } });
  };
  return { vyrchange: { [field]: check, [chosenBy]: check }, vyrafterselect: { [chosenBy]: check } };
}

/** Lists of choices have a beneficiary's values in its key, in this order. */
export const beneficiaryKey = [
  'BENE_ACC_NO',
  'ADDRESS_1',
  'ADDRESS_2',
  'ADDRESS_3',
  'ALIAS_NAME',
  'BANK_NAME',
  'BENEID',
  'BENE_ACC_TYPE',
  'BENE_UNIT_ID',
  'EMAIL_ID',
  'INPUT_BENE_COUNTRY',
  'INPUT_DEBIT_BRANCH',
  'INPUT_DEBIT_CURRENCY',
  'IS_HIGHLIGHT_IND',
  'SWIFTCODE',
  'ACCO_NAME',
  'INPUT_DEBIT_BANK_CITY',
];

/** What the bank's list of beneficiaries depends on: the paying account's currency and country. */
export const payableFrom = (fm: FormManager): Row => ({
  DRCURRENCY: get(fm, 'INPUT_DEBIT_CURRENCY'),
  ...(get(fm, 'INPUT_DEBIT_COUNTRY_COD') && { INPUT_DEBIT_COUNTRY: get(fm, 'INPUT_DEBIT_COUNTRY_COD') }),
});

/** Form field <- field of a beneficiary's row. Such a row has a country's name in INPUT_BENE_COUNTRY, and its code in COUNTRY_CODE. */
export const beneficiaryFields: Fill = {
  BENE_ACC_NO: 'BENE_ACC_NO',
  BENE_ACC_NAME: 'ACCO_NAME',
  BENE_BANK: 'BANK_NAME',
  BENE_BANK_BIC: 'SWIFTCODE',
  BENE_CURRENCY: 'INPUT_DEBIT_CURRENCY',
  INPUT_CREDIT_AMOUNT_CURR: 'INPUT_DEBIT_CURRENCY',
  BENE_BRANCH: 'INPUT_DEBIT_BRANCH',
  BENE_BRANCH_CITY: 'INPUT_DEBIT_BANK_CITY',
  BENE_BANK_COUNTRY: 'INPUT_BENE_COUNTRY',
  beneId: 'BENEID',
  BENE_ACC_TYPE_DESC: 'ACC_TYPE_DESC',
  alias_name: 'ALIAS_NAME',
};

export const ofBankBetween = /^INTER_|_INTER$/;
/** Further values that belong to one payee: other names for their bank's code and for the currency, the bank in between, and where the account is. */
const ofPayee = [
  BIC_OF_PAYEE,
  'BENE_BIC_TYPE_ADHOC',
  'BENE_CCY',
  ofBankBetween,
  /^BENE_UNIT_/,
  'COUNTRY_CODE',
  'INPUT_BENE_COUNTRY_COD',
  'BENE_ACC_TYPE',
  'BENE_ALIAS_NAME',
];

const typedBeneficiary = ['BENE_AC_NO', 'BENE_CCY', 'BENE_AC_NAME', 'BENE_BANK_NAME', 'COUNTRY_NAME', 'CITY_NAME', 'BRANCH_NAME'];

/** What people read or enter of a payee of either kind. The bank's form may hold each kind's fields in panels, or not. */
export const registeredPayee = ['BENE_INFO_REGISTERED', 'BENE_INFO_REGISTERED1', 'BENE_ACC_NO', 'ACCO_NAME', 'BENE_ACC_NAME', 'BENE_BANK'];
export const typedPayee = ['BENE_INFO_ADHOC', 'BENE_INFO_ADHOC_P', 'BENE_AC_NO', 'BENE_AC_NAME', 'pay_reg_flag'];

/** Fields for a typed payee who is also to be registered. */
export const registrationFields = [
  'beneId',
  'BENE_ALIAS_NAME',
  'Address1',
  'Address2',
  'Address3',
  'taxId',
  'faxNo',
  'emailId',
  'phoneNo',
  'NOTE_EMAIL_PHNO',
];

/** All that a payment can hold of its payee, whichever form it was made in. */
export const allOfPayee: Owned = [
  Object.keys(beneficiaryFields),
  ofPayee,
  typedBeneficiary,
  registrationFields,
  ['SWIFT_CODE', 'payee_type', 'pay_reg_flag'],
  // A telegraphic transfer has other names for the bank in between.
  ['SELECT_INTER_BANK', /_MAN$/],
  // One form has name and address in one field, another the payment's currency twice. Manager's cheques have a registered payee under names of their own.
  ['BENE_NAME_ADDR_AD', 'PAYMENT_CURRENCY', /^REG_/],
  // A payee from a list, an account that was typed in parts, and how the bank was found. Domestic transfers also pay somebody's card.
  [
    'ACCO_NAME',
    'CREDIT_DESC',
    /^IBAN_ACCT_NO/,
    'COUNTRY',
    'COUNTRY_LKP',
    'BANK_CODE',
    'BENE_BANK_CODE',
    'ORG_SWIFT_CODE',
    /^BENE_(COUNTRY|STATE)$/,
    /_B(IL|NL2?)$/,
  ],
  ['CARD_NUMBER1', 'CARD_NICK_NAME1', 'BANK_NAMEE', /_CARD$/],
];

/** Refuses an ID that another beneficiary has. */
async function checkId(fm: FormManager): Promise<void> {
  const id = get(fm, 'beneId').trim();
  change(fm, { set: { beneId: id, alias_name: id } });
  const reply = await answerTo(fm, ['beneId'], () => askLibrary('VALIDATE_BENEID', { INPUT_REFERENCE_NO: id }));
  if (reply?.HOST_RESP === undefined) return;
  void told({ dialogType: 'ERROR', cls: 'portal_neg_btn', title: 'Error', message: text('ERR_MSG_BENEID_INVALID') });
  change(fm, { empty: ['beneId', 'alias_name'] });
}

/** Shows under which name and address a typed payee will be registered, also in the summary and after it. */
export const keptPayee = (typed: string, registration: readonly string[]): States =>
  whileSo((fm) => get(fm, 'payee_type') === typed && isOn(fm, 'pay_reg_flag'), ...registration);

interface Beneficiary {
  /** The codes of the form, with which its lookups are loaded. */
  lookupParams: object;
  /** Fields that this form fills from other columns than usual. */
  fill?: Fill;
  /** Fields with which the list of beneficiaries is loaded, beside the codes. */
  asks?: readonly string[];
  /** `typed` is the value of `payee_type` for a payee who is typed in; `wrongAccount` is the message about a wrong account number of theirs. */
  typed: string;
  wrongAccount: string;
  /** Fields that show only while a typed payee is also to be registered. */
  registration: readonly string[];
}

export function beneficiary({ lookupParams, fill = {}, asks = [], typed, wrongAccount, registration }: Beneficiary): Rules {
  const fields = { ...beneficiaryFields, ...fill };
  const rows = lookup('BENE_ACC_NO', {
    params: (fm) => ({ ...lookupParams, ...valuesOf(fm, asks) }),
    fill: fields,
    owns: ofPayee,
    clear: [{ empty: AMOUNTS }, clearDealRateFields],
  });
  const register: Rule = (fm, flag) =>
    change(
      fm,
      flag === 'Y'
        ? { reset: registration, show: registration, unmark: registration }
        : { empty: [...registration, 'BENE_ALIAS_NAME'], hide: registration },
    );
  /** Removes all that belongs to the payee before. */
  const otherPayee: Rule = (fm) => {
    change(fm, { choose: { INPUT_CREDIT_AMOUNT_CURR: '' } });
    change(fm, {
      reset: [...typedBeneficiary, 'BENE_ACC_NO', ...ownedBy(fm, 'BENE_ACC_NO'), 'pay_reg_flag', ...registration],
      hide: registration,
    });
  };
  const hasRightAccount = (fm: FormManager): boolean | boolean[] => {
    if (get(fm, 'payee_type') !== typed || !refused.has(fm)) return [true, true];
    change(fm, { mark: { BENE_AC_NO: wrongAccount } });
    return false;
  };
  /** Empties the currency if this payee has another one. If the list of currencies lacks it, that of the payee before would stay. */
  const offeredCurrency: Rule = (fm, row) => {
    const own = pick(row, fields).INPUT_CREDIT_AMOUNT_CURR;
    if (own && get(fm, 'INPUT_CREDIT_AMOUNT_CURR') !== own) change(fm, { choose: { INPUT_CREDIT_AMOUNT_CURR: '' } });
  };
  /** For a form that was opened from a list of beneficiaries, with one's record. */
  const takeOpened = (fm: FormManager): void => {
    const payee = openedPayee(fm);
    if (payee) take(fm, 'BENE_ACC_NO', pick(payee, fields));
  };
  return join(rows, {
    vyrpostmodelload: { form: takeOpened },
    vyrprevalidate: { form: hasRightAccount },
    vyrafterselect: { BENE_ACC_NO: [offeredCurrency, convertAgain] },
    vyrchange: {
      payee_type: otherPayee,
      BENE_AC_NO: (fm) => void plainAccount(fm, 'BENE_AC_NO'),
      pay_reg_flag: register,
      beneId: checkId,
      INPUT_CREDIT_AMOUNT_CURR: currencyChange,
    },
  });
}

/**
 * Another currency empties the amounts, and removes a deal that was booked for the
 * currency before. Amounts that were typed before the first currency was known stay.
 */
export function currencyChange(fm: FormManager, currency: string): void | Promise<void> {
  const isFirst = isFirstCurrency(fm);
  if (isFirst) keepAmounts(fm);
  change(fm, {
    empty: isFirst ? [] : AMOUNTS,
    hide: ['DEFAULT_RATE_CONV'],
    // Some forms have a second field for the currency, others only have the payee's.
    set: { BENE_CURRENCY: currency, BENE_CCY: currency, ...(get(fm, 'PAYMENT_CURRENCY') && { PAYMENT_CURRENCY: currency }) },
  });
  if (isOn(fm, 'DEAL_FLAG') && get(fm, 'DEAL_REF_NO')) clearDealRateFields(fm);
  return convertTyped(fm);
}

/** The lookup of banks in the chosen country. Before there is one, it asks for that. */
export const bankLookup = (field: string, fill: Fill): Rules =>
  lookup(field, {
    params(fm) {
      const COUNTRY_CODE = get(fm, 'COUNTRY_CODE');
      if (!COUNTRY_CODE) change(fm, { mark: { COUNTRY_LKP: text('ERR_SELECT_COUNTRY') } });
      return { COUNTRY_CODE: COUNTRY_CODE || 'null' };
    },
    fill,
  });

// ---- steps of buttons

export const asDraft: Step = (_fm, button) => void (button.txnStatus = 'DR');
/** Templates only know the form's own values of `payee_type`: whoever has none of them is registered. */
export const payeeType =
  (typed: string, registered: string, ...others: string[]): Step =>
  (fm) => {
    const kind = get(fm, 'payee_type');
    change(fm, { set: { payee_type: [typed, ...others].includes(kind) ? kind : registered, PAGE_CODE_TYPE: 'PMNT_TRNFR' } });
  };

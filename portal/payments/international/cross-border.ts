// A transfer abroad with its declaration. The user finds the payee's bank by its code, or by country, city and name.
import { ifAnswered } from '../../shell/answers';
import { refuse, text } from '../../shell/ask';
import { change, defineForm, join, type Patch, type Rule } from '../../shell/form';
import { bankByName, placesShown, regioncategorycheck, type Places } from '../bank-by-name';
import { findBank } from '../banks';
import { bankBetween } from '../core/payee/bank-between';
import { get, isViewMode, isZero } from '../../shell/fields';
import { bankFound, toOthers } from '../core/to-others';
import { checkAccount } from '../core/payee/beneficiary';
import { withTemplate } from './buttons';
import { chargedAccount } from './charges';
import { declaration } from './declaration';
import { crossBorder } from '.';
import { whileSo } from '../../shell/shown';
import type { FormManager } from '../../../framework/forms/manager';

const { codes, form: formId } = crossBorder;
const [typed, registered] = ['Adhoc', 'Registered'] as const;
const pattern = toOthers({
  form: crossBorder,
  off: 'No',
  limitBox: 'DAILY_PAYMNT_LIMIT',
  references: {},
  allowsSameDay: true,
  payees: [typed, registered],
  charged: ['OUR'],
  toRegister: ['beneId', 'BENE_ALIAS_NAME'],
  typedOnly: ['BANK_DET', 'BENE_NAME_ADDR_AD'],
  draftsLackDays: true,
});

// ---- the payee's bank

const isByName = (fm: FormManager): boolean => get(fm, 'BANK_DET') === 'BANK_NAME';
const isAsked = (fm: FormManager): boolean => get(fm, 'payee_type') !== registered;
/** Some banks show the fields for both ways, without a choice between them. */
const isWay =
  (byName: boolean) =>
  (fm: FormManager): boolean =>
    isAsked(fm) && (isByName(fm) === byName || !fm.findField('BANK_DET'));
/** Tells the rules of the bank in between that the payee's bank has changed. */
const bankChosen = (fm: FormManager): unknown => fm.handlerEvent('vyrafterselect', 'BENE_BANK_NAME', {});
const places: Places = {
  country: 'COUNTRY_NAME',
  state: 'STATE_NAME_BNL',
  city: 'CITY_NAME_BNL',
  stateCity: 'CITY_NAME_BNL2',
  bank: 'BENE_BANK_NAME_BNL',
  more: 'BENE_ADDNL_INFO',
  clears: ['BENE_AC_NO', 'SWIFT_CODE_BIL', 'ORG_SWIFT_CODE'],
  copies: { country: ['COUNTRY_CODE'], state: ['STATE_CODE', 'BENE_STATE'], city: ['BENE_BRANCH_CITY'] },
  fill: {
    BENE_BANK_NAME_BNL: 'BANK_DESCRIPTION',
    BENE_BANK_NAME: 'BANK_DESCRIPTION',
    ADDR_LINE11_BNL: 'BANK_ADDR1',
    ADDR_LINE12_BNL: 'BANK_ADDR2',
    BANK_IDENT_TYPE_BNL: 'BANK_IDENT_TYPE',
    SWIFT_CODE_BNL: 'SWIFT_CODE',
    SWIFT_CODE: 'SWIFT_CODE',
    BENE_BANK_BIC: 'SWIFT_CODE',
    BENE_BRANCH: 'BRANCH_NAME',
    BANK_CODE: 'BANK_CODE',
  },
  isSo: isWay(true),
};
const byName = bankByName(places);

/** Rows of states have the name beside the code. */
const stateChosen: Rule = (fm, { STATE_DESCRIPTION: name }) => (name ? change(fm, { set: { BENE_STATE: name } }) : undefined);

const found = ['BENE_BANK_NAME', 'BENE_BRANCH', 'BENE_BANK_BIC', 'SWIFT_CODE', 'ORG_SWIFT_CODE', 'BANK_CODE'];
const longestOther = 9;
/** Searches the bank for a typed code. Without a type, only short codes are accepted. */
const codeTyped: Rule = (fm, code: string) => {
  change(fm, { reset: [...found, 'BENE_ADDNL_INFO'] });
  if (!code) return;
  const type = get(fm, 'BANK_IDENT_TYPE_BIL').replace('Select', '');
  if (!type && code.length > longestOther) {
    change(fm, { reset: ['SWIFT_CODE_BIL'] });
    return void refuse('Bene Bank Identifier length should be less than or equal to 9', 'LBL_MESSAGE');
  }
  return findBank('BIC', fm, {
    code,
    fill: {
      SWIFT_CODE_BIL: 'SWIFT_CODE',
      SWIFT_CODE: 'SWIFT_CODE',
      BENE_BANK_BIC: 'SWIFT_CODE',
      BENE_BANK_NAME: 'BENE_BANK_NAME',
      BENE_BRANCH: 'BRANCH_NAME',
      COUNTRY_NAME: 'COUNTRY_CODE',
      ...(type === 'BIC' && { ORG_SWIFT_CODE: 'SWIFT_CODE' }),
    },
    chosen(form, { COUNTRY_CODE }) {
      form.handlerEvent('vyrchange', 'BENE_AC_NO', get(form, 'BENE_AC_NO'));
      bankChosen(form);
      void ifAnswered(regioncategorycheck(form, COUNTRY_CODE, 'BENE_ADDNL_INFO'));
    },
  });
};

const bankKnown: Rule = (fm) =>
  isViewMode(fm) || get(fm, 'payee_type') !== typed || isByName(fm) ? undefined : bankFound(fm, 'SWIFT_CODE_BIL');

/** When the user gives the bank in another way, the one before is removed, or the money would go there. */
const noBank: Patch = {
  reset: [
    ...found,
    'COUNTRY_NAME',
    'COUNTRY_CODE',
    'STATE_NAME_BNL',
    'CITY_NAME_BNL',
    'CITY_NAME_BNL2',
    'BENE_BANK_NAME_BNL',
    'ADDR_LINE11_BNL',
    'ADDR_LINE12_BNL',
    'BANK_IDENT_TYPE_BNL',
    'SWIFT_CODE_BNL',
    'SWIFT_CODE_BIL',
    'BENE_BRANCH_CITY',
    'STATE_CODE',
    'BENE_STATE',
    'BENE_ADDNL_INFO',
    'BENE_AC_NO',
  ],
};

// ---- the payee

const addressLines = { Address1: 'Please Enter Address 1 in second line', Address2: 'Please Enter Address 2 in third line' };
/** One field for name and address: the first line is the name, the next two are the address. */
const nameAndAddress: Rule = (fm, value = '') => {
  const [name = '', ...lines] = value.split(/\r?\n/).map((line: string) => line.trim());
  const missing = Object.values(addressLines).find((_, place) => !lines[place]);
  change(fm, {
    set: { BENE_ACC_NAME: name, Address1: lines[0] ?? '', Address2: lines[1] ?? '' },
    ...(value && missing ? { mark: { BENE_NAME_ADDR_AD: text(missing) } } : { unmark: ['BENE_NAME_ADDR_AD'] }),
  });
};

const needsCurrency =
  (field: string): Rule =>
  (fm, amount = '') => {
    if (isZero(amount) || get(fm, 'INPUT_CREDIT_AMOUNT_CURR')) return;
    change(fm, { reset: [field] });
    refuse('Please select Payment Currency', 'LBL_MESSAGE');
  };

const declared = declaration({ codes, foreign: 'Foreigner' });
const isOther = (fm: FormManager): boolean => /^other$/i.test(get(fm, 'TRANS_PURPOSE'));

defineForm({
  ...pattern,
  formId,
  buttons: withTemplate(crossBorder, pattern.buttons),
  carried: ['BENE_ACC_NAME', 'BENE_BANK_BIC', 'BENE_BRANCH'],
  // The day is the one that is sent: the user may have chosen another account, whose first day differs, or a schedule.
  sent: { ...pattern.sent, CORPRT_DATE: (chosen, { INPUT_VALUE_DATE }) => chosen && INPUT_VALUE_DATE },
  shown: {
    ...pattern.shown,
    ...declared.shown,
    ...placesShown(places),
    COUNTRY_NAME: isAsked,
    ...whileSo(isWay(true), 'ADDR_LINE11_BNL', 'ADDR_LINE12_BNL', 'BANK_IDENT_TYPE_BNL', 'SWIFT_CODE_BNL'),
    ...whileSo(isWay(false), 'BANK_IDENT_TYPE_BIL', 'SWIFT_CODE_BIL', 'BENE_BANK_NAME'),
    SEARCH_BTN: (fm) => isWay(false)(fm) && !isViewMode(fm),
    OTHER_PURPOSE: isOther,
    CNY_NOTE: (fm) => get(fm, 'INPUT_CREDIT_AMOUNT_CURR') === 'CNY',
  },
  on: join(
    pattern.on,
    byName,
    chargedAccount(['OUR']),
    bankBetween({
      codes,
      fill: { BENE_BNK_BRNH: 'BENE_BNK_BRNH', BENE_COUNTRY: 'BENE_COUNTRY', INTER_BANK_SWIFT_CODE: 'BENE_BANK_SWIFT_CODE' },
      params: (fm) => ({
        BENE_CURRENCY: get(fm, 'INPUT_CREDIT_AMOUNT_CURR'),
        BENE_SWIFT_CODE: get(fm, 'BENE_BANK_BIC'),
        BENE_DEF_BNK_NAME: '',
      }),
    }),
    {
      vyrpreinitialize: { form: (fm) => void (fm.model.md.BANK_DET ||= 'BANK_CODE') },
      vyrprevalidate: { form: bankKnown },
      vyrclick: { SEARCH_BTN: (fm) => (codeTyped as (fm: FormManager, code: string) => unknown)(fm, get(fm, 'SWIFT_CODE_BIL')) },
      vyrafterselect: {
        BENE_BANK_NAME_BNL: bankChosen,
        STATE_NAME_BNL: stateChosen,
        INPUT_VALUE_DATE: (fm) => fm.model.setValue('CORPRT_DATE', get(fm, 'INPUT_VALUE_DATE')),
      },
      vyrchange: {
        BANK_DET: noBank,
        // Otherwise the payment to somebody else would go out with this name and address.
        payee_type: [noBank, { reset: ['BENE_NAME_ADDR_AD', ...Object.keys(addressLines)] }],
        SWIFT_CODE_BIL: codeTyped,
        BENE_NAME_ADDR_AD: nameAndAddress,
        TRANS_PURPOSE: (fm) => change(fm, { reset: isOther(fm) ? [] : ['OTHER_PURPOSE'] }),
        INPUT_DEBIT_AMOUNT: needsCurrency('INPUT_DEBIT_AMOUNT'),
        INPUT_CREDIT_AMOUNT: needsCurrency('INPUT_CREDIT_AMOUNT'),
      },
    },
    declared.on,
    checkAccount('BENE_AC_NO', 'COUNTRY_NAME', { countryFirst: true }),
  ),
});

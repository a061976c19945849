// Registers or changes a beneficiary for one kind of payment. Each kind has fields of its own, which the bank gets under common names.
import { TRB } from '../../../framework/core/bundles';
import { asList } from '../../../framework/core/lists';
import { preferences } from '../../../framework/core/preferences';
import { sentData } from '../../../framework/forms/actions';
import { plainAccount } from '../core/payee/beneficiary';
import { askAccount, askLibrary, isAccountRight, verdictIn } from '../core/payee/library';
import { beneficiaries } from '../core/codes';
import { get, isViewMode } from '../../shell/fields';
import { deleteRecord } from '../core/payee/register';
import { answerTo } from '../../shell/answers';
import { agreed, ask, request, text, told } from '../../shell/ask';
import { usualEntry } from '../../shell/bars';
import { fillList } from '../../shell/choices';
import {
  change,
  defineForm,
  isComplete,
  join,
  lookup,
  pick,
  readByKind,
  type Fill,
  type Ids,
  type Patch,
  type Row,
  type Rule,
  type Rules,
  type Step,
} from '../../shell/form';
import { choicesIn, ownedBy } from '../../shell/owned';
import { getLoggedInUserCountryCode } from '../../shell/preferences';
import { savedRequest, takeReply } from '../../shell/saved';
import { close, send } from '../../shell/steps';
import { bankByName, placesShown, type Places } from '../bank-by-name';
import { findBank } from '../banks';
import { isChange } from './fields';
import './window';
import { whileSo, type States } from '../../shell/shown';
import type { FormManager } from '../../../framework/forms/manager';

const typeOf = (fm: FormManager): string => get(fm, 'PAYMENT_VALUE');
const isType =
  (type: string) =>
  (fm: FormManager): boolean =>
    typeOf(fm) === type;

const telegraphicAccount = { BENE_ACCT_NO: 'IBAN_ACCT_NUMBER', LOOKUPCUR1: 'LOOKUPCUR', BRANCH_NAME3: 'BRANCH_NAME' };

/** Name that the bank expects <- the kind's own field. For payments abroad it also depends on how the user gives the bank. */
const commonNames: Record<string, Record<string, string>> = {
  BKSIBT: { BENE_ACCT_NO: 'BENE_ACCT_NO1', LOOKUPCUR1: 'ACCT_CURRENCY1', BANK_NAME: 'BANK_NAME1', BRANCH_NAME3: 'BRANCH_NAME2' },
  BKSRNT: { BANK_NAME: 'BANK_NAME2' },
  TELTRF_SPECIFIC: {
    ...telegraphicAccount,
    BENE_CNTY: 'COUNTRY_NAME',
    SWIFT_ADDR: 'SWIFT_ADDR1',
    BANK_NAME: 'BANK_NAME3_SPEC',
    CITY_NAME: 'CITY_NAME_SPEC',
  },
  TELTRF_GENERIC: {
    ...telegraphicAccount,
    BENE_CNTY: 'COUNTRY_NAME',
    SWIFT_ADDR: 'SWIFT_ADDR1',
    BANK_NAME: 'BANK_NAME3_GEN',
    CITY_NAME: 'CITY_NAME_GEN',
  },
  TELTRF_NAME: { ...telegraphicAccount, BENE_CNTY: 'COUNTRY_NAME_BNL', SWIFT_ADDR: 'IDENTIFIER_BNL1', BANK_NAME: 'BANK_NAME3_BNL' },
  TELTRF_IDENTIFIER: {
    ...telegraphicAccount,
    BENE_CNTY: 'COUNTRY_NAME_BIL',
    SWIFT_ADDR: 'IDENTIFIER_BIL',
    BANK_NAME: 'BANK_NAME3_BIL',
    CITY_NAME: 'CITY_NAME_BIL',
  },
  ...Object.fromEntries(
    [
      ['FRCYDD', 'DD'],
      ['POPDMC', 'MC'],
    ].map(([type, end]) => [
      type,
      {
        BANK_NAME: `BANK_NAME${end}`,
        BRANCH_NAME3: `BRANCH_NAME${end}`,
        SWIFT_ADDR: `SWIFT_ADDR${end}`,
        BENE_CNTY: `BENE_CNTY${end}`,
        BENE_ACCT_NO: `BENE_ACCT_NO${end}`,
        LOOKUPCUR1: `LOOKUPCUR${end}`,
      },
    ]),
  ),
};

/** How the bank of a payee abroad is given. Unless the record says, it was chosen from lists. */
const wayOf = ({ USER_OPTION }: Row): string => (`TELTRF_${USER_OPTION}` in commonNames ? USER_OPTION : 'SPECIFIC');
const namesFor = (record: Row): string => (record.PAYMENT_VALUE === 'TELTRF' ? `TELTRF_${wayOf(record)}` : record.PAYMENT_VALUE);
/**
 * When a registered beneficiary is read or changed, the bank's common names also fill the
 * kind's own fields, so that their bank stays, even without a field that shows it.
 */
const ofRecord = (fm: FormManager): void => {
  const { md } = fm.model;
  if (isChange(fm) || isViewMode(fm)) for (const [common, own] of Object.entries(commonNames[namesFor(md)] ?? {})) md[own] ||= md[common];
};

const bankName = ({ BANK_NAME, DOM_BANK_NAME }: Row) => BANK_NAME || DOM_BANK_NAME;
/** The lookup of a bank in the country, for drafts and cheques. The names of its fields end in two letters. */
const instrumentBank = (end: 'DD' | 'MC'): Rules => {
  const fill: Fill = {
    [`BANK_NAME${end}`]: bankName,
    BANK_NAME: bankName,
    BANK_CODE: 'BANK_CODE',
    [`BRANCH_NAME${end}`]: 'BRANCH_NAME',
    BRANCH_NAME3: 'BRANCH_NAME',
    [`SWIFT_ADDR${end}`]: 'SWIFT_CODE',
    SWIFT_ADDR: 'SWIFT_CODE',
    [`BENE_CNTY${end}`]: 'COUNTRY',
    BENE_CNTY: 'COUNTRY',
  };
  return lookup(`BANK_NAME${end}`, { fill });
};
const domesticBank = join(
  lookup('BANK_NAME2', {
    fill: { BANK_NAME2: bankName, BANK_CODE: 'BANK_CODE', SWIFT_ADDR: 'SWIFT_CODE', BENE_CNTY: 'COUNTRY' },
    clear: {
      empty: ['BENE_CITY', 'CITY_NAME', 'BANK_NAME2', 'BANK_NAME', 'BANK_CODE', 'BRANCH_NAME3', 'SWIFT_ADDR', 'BENE_CNTY'],
      unmark: ['BENE_CITY', 'BANK_NAME2'],
    },
  }),
  {
    vyrafterselect: {
      BANK_NAME2: [
        { empty: ['BENE_CITY', 'BRANCH_NAME3'], unmark: ['BENE_CITY'] },
        // The bank's own form asks for the city of the branch.
        (fm, { BRANCH_NAME = '' }: Row) => (fm.formId === 'BENE_INITIATE' ? change(fm, { set: { BRANCH_NAME3: BRANCH_NAME } }) : undefined),
      ],
    },
  },
);

/** The currency can be chosen from the bank's list. */
const currencies = ['ACCT_CURRENCY1', 'LOOKUPCUR1', 'LOOKUPCUR', 'LOOKUPCURDD', 'LOOKUPCURMC'].map((field) =>
  lookup(field, {
    params: () => ({
      INPUT_FUNCTION_CODE: 'INITBENE',
      INPUT_ADD_PRODUCT: 'PAYMNT',
      INPUT_ADD_SUB_PRODUCT: 'BENE',
      INPUT_ADD_FUNCTION_CODE: 'INITBENE',
      BALANCE_REQUIRED: true,
    }),
    // The bank's list for accounts has another column than that for banks abroad.
    fill: { [field]: (row) => row.COD_CCY || row.ISO_ALPHA_CURRENCY_CODE },
  }),
);

const telegraphic = [
  'IBAN_ACCT_NUMBER',
  'LOOKUPCUR',
  'COUNTRY_NAME',
  'BRANCH_NAME',
  'SWIFT_ADDR1',
  'CITY_NAME_GEN',
  'BANK_NAME3_GEN',
  'CITY_NAME_SPEC',
  'BANK_NAME3_SPEC',
  'CLEAR_CODE_DET1',
  'CLEAR_CODE_DET2',
  'ADDITIONAL_INFO',
];
const cityFields = ['CITY_NAME_SPEC', 'CITY_NAME_GEN', 'CITY_NAME', 'CITY_CODE'];
/** The user may choose another country without clearing the first. The bank and the account in the first one must not stay. */
const otherCountry: Rule = (fm, { COUNTRY_CODE }: Row) =>
  get(fm, 'COUNTRY_CODE') && get(fm, 'COUNTRY_CODE') !== COUNTRY_CODE
    ? change(fm, { empty: [...telegraphic, ...cityFields, 'BANK_NAME', 'BANK_CODE'] })
    : undefined;
const abroad = join(
  { vyrafterselect: { COUNTRY_NAME: otherCountry } },
  lookup('COUNTRY_NAME', {
    fill: { COUNTRY_NAME: 'COUNTRY_NAME', BENE_CNTY: 'COUNTRY_NAME', COUNTRY_CODE: 'COUNTRY_CODE' },
    clear: { empty: [...telegraphic, 'BENE_CNTY', 'COUNTRY_CODE'] },
  }),
  lookup('CITY_NAME_SPEC', {
    fill: Object.fromEntries(cityFields.map((field) => [field, 'CITY'])),
    clear: { empty: [...cityFields, 'SWIFT_ADDR1', 'BRANCH_NAME', 'BANK_NAME3_SPEC'] },
  }),
  lookup('BANK_NAME3_SPEC', {
    params: (fm) => ({ CITY: get(fm, 'CITY_NAME') }),
    fill: {
      BANK_NAME3_SPEC: 'BANK_DESCRIPTION',
      BANK_NAME: 'BANK_DESCRIPTION',
      BRANCH_NAME: 'BRANCH_NAME',
      SWIFT_ADDR1: 'SWIFT_CODE',
      BANK_CODE: 'BANK_CODE',
    },
  }),
  {
    vyrafterselect: {
      CITY_NAME_SPEC: {
        empty: ['SWIFT_ADDR1', 'BRANCH_NAME', 'BANK_NAME3_SPEC'],
        unmark: ['SWIFT_ADDR1', 'BRANCH_NAME', 'BANK_NAME3_SPEC'],
      },
    },
  },
);

const places: Places = {
  country: 'COUNTRY_NAME_BNL',
  state: 'STATE_NAME_BNL',
  city: 'CITY_NAME_BNL',
  stateCity: 'CITY_NAME1_BNL',
  bank: 'BANK_NAME3_BNL',
  more: 'ADDITIONAL_INFO',
  copies: { country: ['COUNTRY_CODE'], state: ['STATE_CODE'], city: ['CITY_NAME', 'CITY_CODE'] },
  fill: {
    BANK_NAME3_BNL: 'BANK_DESCRIPTION',
    BANK_NAME: 'BANK_DESCRIPTION',
    BANK_NAME3: 'BANK_DESCRIPTION',
    ADDR_LINE11: 'BANK_ADDR1',
    ADDR_LINE12: 'BANK_ADDR2',
    BRANCH_NAME: 'BRANCH_NAME',
    IDENTIFIER_TYPE_BNL1: 'BANK_IDENT_TYPE',
    IDENTIFIER_BNL1: 'SWIFT_CODE',
  },
  isSo: (fm) => isGiven('NAME')(fm),
};
const ofIdentifier: Fill = {
  IDENTIFIER_BIL: 'SWIFT_CODE',
  ORG_SWIFT_CODE: 'SWIFT_CODE',
  COUNTRY_NAME_BIL: 'BENE_COUNTRY',
  BANK_NAME3_BIL: 'BENE_BANK_NAME',
  CITY_NAME_BIL: 'BENE_BANK_CITY',
  STATE_NAME_BIL: 'STATE',
  ADDR_LINE1: 'BANK_ADDR1',
  ADDR_LINE2: 'BANK_ADDR2',
};
const identifierTyped: Rule = (fm, identifier: string) => {
  change(fm, { set: { SWIFT_CODE: identifier } });
  if (get(fm, 'IDENTIFIER_TYPE_BIL1') && identifier) return findBank('BIC', fm, { code: identifier, fill: ofIdentifier });
};

/** For another kind of payment, or another way to give the bank: what was typed for the one before goes. */
const beginAnew =
  (...fields: string[]): Rule =>
  (fm) => {
    const choices = choicesIn(fm);
    change(fm, {
      reset: [
        ...fields,
        ...telegraphic,
        ...Object.keys(ofIdentifier),
        'SWIFT_CODE',
        ...choices,
        ...choices.flatMap((each) => ownedBy(fm, each)),
      ],
    });
  };

const ifscTyped: Rule = async (fm, code: string) => {
  const reply = await answerTo(fm, ['IFSC_CODE'], () =>
    askLibrary<{ IFSC_CODE_DETAILS_MAP?: Row | Row[] }>('IFSC_RTGS_ACTION', { IFSC_CODE: code }),
  );
  const [bank] = asList(reply?.IFSC_CODE_DETAILS_MAP);
  if (!bank) return;
  change(fm, {
    set: { CITY_NAMEUK: bank.ADDRESS, BENECY_BANK_NAME: bank.BANK_NAME, BENECY_BRCH_NAME: bank.BRANCH_NAME, BENE_BRANCH_CITY: bank.CITY },
  });
};

/** Checks that no other beneficiary has this value. If the bank answers at all, another one has it. */
const unique =
  (mode: string, message: string) =>
  (field: string): Rule =>
  async (fm, value: string) => {
    // A registered beneficiary may keep its own value.
    if (!value?.trim() || value === fm.firstData[field]) return;
    const { HOST_RESP } = (await answerTo(fm, [field], () => askLibrary(mode, { INPUT_REFERENCE_NO: value }))) ?? {};
    // Not so for tax numbers: there the bank always answers, and says "success" if the number is free.
    const isTaken = HOST_RESP !== undefined && !/^success$/i.test(String([HOST_RESP].flat()[0]));
    if (!isTaken) return;
    await told({ dialogType: 'ERROR', title: 'Error', message: text(message) });
    change(fm, { reset: [field] });
  };
const uniqueTaxId = unique('VALIDATE_TAXID', 'Tax Id should be unique, Please enter a valid ID');

const isMail = /^[\w.-]+@[A-Za-z0-9.-]+\.[A-Za-z]{2,4}$/;
export function mailValidation(fm: FormManager, field: string): boolean {
  const isRight = !get(fm, field) || isMail.test(get(fm, field));
  if (!isRight) change(fm, { mark: { [field]: text('ERR_INVALID_EMAILID') }, focus: field });
  return isRight;
}
const addressLines: Rule = (fm, lines = '') => {
  if (!lines) return;
  const [, first, second] = String(lines).split('\n');
  change(fm, { set: { ...(first && { Address1: first }), ...(first && second && { Address2: second }) } });
  const missing = !first ? 'Please Enter Address 1 in second line' : !second ? 'Please Enter Address 2 in third line' : '';
  change(fm, missing ? { mark: { BENEFICIARY_INFO: text(missing) } } : { unmark: ['BENEFICIARY_INFO'] });
};
const swiftLength =
  (field: string): Rule =>
  (fm, code = '') => {
    const isRight = [0, 8, 11].includes(code.trim().length);
    change(fm, isRight ? { unmark: [field], set: { [field]: code.toUpperCase() } } : { mark: { [field]: text('ERR_SWIFT_LENGTH') } });
  };
const uniqueId = unique('VALIDATE_BENEID', 'ERR_MSG_BENEID_INVALID');
const ofOwnAccount: Fill = { ACCT_CURRENCY1: 'CURRENCY', LOOKUPCUR1: 'CURRENCY', BENE_NME: 'BENNAME', BRANCH_NAME2: 'BRANCHNAME' };
/** An account at this bank, which may say more of it. */
const ownAccount: Rule = async (fm, account = '') => {
  if (!account.trim()) return;
  const reply = await answerTo(fm, ['BENE_ACCT_NO1'], () => askAccount(account, getLoggedInUserCountryCode()));
  if (!reply) return;
  const { Flag: known = {} } = reply;
  const isRight = known.Flag ? String(known.Flag) !== 'false' : verdictIn(reply) === 'SUCCESS';
  const told = Object.entries(isRight ? pick(known, ofOwnAccount) : {}).filter(([, value]) => value);
  change(fm, {
    set: { ...Object.fromEntries(told), ACC_VALID_FLG: isRight ? 'Y' : 'N' },
    ...(isRight ? { unmark: ['BENE_ACCT_NO1'] } : { mark: { BENE_ACCT_NO1: text('Invalid Account Number') } }),
  });
};

/** Removes the marks from account numbers: what was wrong at one bank may be right at another. */
const judgedAnew: Patch = { unmark: ['BENE_ACCT_NO', 'IBAN_ACCT_NUMBER', 'BENE_ACCT_NODD', 'BENE_ACCT_NOMC'] };
/** Checks the account number by the rules of its bank's country. An account at this bank has been looked up already, while it was typed. */
const accountExists: Step = async (fm) => {
  if (isChange(fm) || typeOf(fm) === 'BKSIBT') return undefined;
  const field = commonNames[namesFor(fm.getModelData())]?.BENE_ACCT_NO ?? 'BENE_ACCT_NO';
  plainAccount(fm, field);
  const { BENE_ACCT_NO: account, SWIFT_ADDR: code, BENE_CNTY: country } = sentData(fm);
  // Only a BIC names the bank's country.
  const [, inBic] = /^[A-Z]{4}([A-Z]{2})/.exec(code) ?? [];
  if (!account || (await isAccountRight(account, inBic ?? country))) return undefined;
  change(fm, { mark: { [field]: text('LBL_IBAN_VALID_FAILURE', TRB.COMMON) }, focus: field });
  return false;
};

/** Closes the form. An unfinished beneficiary is deleted at the bank, but not one that is registered or was rejected. */
const stop: Step = async (fm, button) => {
  if (!isViewMode(fm) && !(await agreed({ title: text('LBL_MESSAGE'), message: text('ERR_MSG_CANCEL') }))) return false;
  const reference = get(fm, 'OD_REF_NO');
  // Nobody waits for the answer: the user is done with this beneficiary.
  if (reference && !get(fm, 'Mode_Obj') && !get(fm, 'INPUT_MODE').startsWith('AUTH'))
    void deleteRecord(beneficiaries, reference, fm.getModelData(), { INPUT_CUST_TYPE: 'C' }).catch(() => {});
  return close(fm, button);
};

const ofKinds = { ...beneficiaries, function: 'INITBENE', page: 'BENE_FORM' };
const forKinds = (): Row => ({ INPUT_MODE: 'INITIATE', INPUT_LANGUAGE_ID: preferences.getPrimaryLang() });
const ofInstrument = (end: string): Ids =>
  ['BANK_NAME', 'BRANCH_NAME', 'SWIFT_ADDR', 'BENE_CNTY', 'BENE_ACCT_NO', 'LOOKUPCUR'].map((field) => `${field}${end}`);
/** The fields of each kind, and of each way to give a bank abroad. No other kind asks for them. */
const ofKind: Record<string, Ids> = {
  BKSIBT: ['BENE_ACCT_NO1', 'ACCT_CURRENCY1', 'BANK_NAME1', 'BRANCH_NAME2'],
  BKSRNT: [
    ...['BANK_NAME2', 'BENE_CITY', 'BRANCH_NAME3', 'BENE_CNTY', 'SWIFT_ADDR', 'INTER_SWIFT_CODE1', 'SEARCH_BUTTON'],
    ...['BENE_ACCT_NO', 'LOOKUPCUR1'],
  ],
  TELTRF: ['USER_OPTION', 'IBAN_ACCT_NUMBER', 'LOOKUPCUR', 'BRANCH_NAME', 'CLEAR_CODE_DET1', 'CLEAR_CODE_DET2', 'NOTES_MAND'],
  FRCYDD: ofInstrument('DD'),
  POPDMC: [...ofInstrument('MC'), 'MC_BENE_ID', 'MC_TAX_ID'],
};
const ofWay: Record<string, Ids> = {
  SPECIFIC: ['COUNTRY_NAME', 'SWIFT_ADDR1', 'SPEC_CITY', 'CITY_NAME_SPEC', 'SPEC_BNK', 'BANK_NAME3_SPEC'],
  GENERIC: ['COUNTRY_NAME', 'SWIFT_ADDR1', 'FORM_CITYNAME', 'CITY_NAME_GEN', 'FORM_BANK_NAME3', 'BANK_NAME3_GEN'],
  IDENTIFIER: ['IDENTIFIER_TYPE_BIL1', ...Object.keys(ofIdentifier)],
};
const isGiven =
  (...ways: string[]) =>
  (fm: FormManager): boolean =>
    typeOf(fm) === 'TELTRF' && ways.includes(wayOf(fm.model.md));
const whileAsked: States = {
  ...Object.assign({}, ...Object.entries(ofKind).map(([type, fields]) => whileSo(isType(type), ...fields))),
  ...Object.fromEntries(
    [...new Set(Object.values(ofWay).flat())].map((field) => [
      field,
      isGiven(...Object.keys(ofWay).filter((way) => ofWay[way].includes(field))),
    ]),
  ),
  ...whileSo(isGiven('NAME'), 'ADDR_LINE11', 'ADDR_LINE12', 'IDENTIFIER_TYPE_BNL1', 'IDENTIFIER_BNL1'),
  ...placesShown(places),
};

/** The bank may say which kinds this user may register. Otherwise all can be chosen. */
function offerKinds(fm: FormManager, { TYPES = Object.keys(ofKind).map((INPUT_SUB_PRODUCT) => ({ INPUT_SUB_PRODUCT })) }: Row): void {
  const codes = asList<Row>(TYPES).map(({ INPUT_SUB_PRODUCT }) => String(INPUT_SUB_PRODUCT));
  const names = codes.map((code) => text(`LBL_COMBO_VALUE_${code}`));
  const chosen = get(fm, 'PAYMENT_VALUE');
  fillList(fm, 'PAYMENT_VALUE', codes, names);
  if (chosen) change(fm, { set: { PAYMENT_VALUE: chosen } });
}

const everyField = [...new Set(Object.values(commonNames).flatMap((names) => [...Object.keys(names), ...Object.values(names)]))];
/** Fields that can't be changed once a beneficiary is registered: with other values it would be another one. */
const identity = [
  ...everyField,
  ...telegraphic,
  ...['PAYMENT_VALUE', 'USER_OPTION', 'BENE_NME', 'BENEFICIARY_INFO', 'BENE_CITY'],
  ...['STATE_NAME_BNL', 'CITY_NAME_BNL', 'CITY_NAME1_BNL', 'IDENTIFIER_TYPE_BIL1', 'IFSC_CODE'],
];

usualEntry({ form: 'FORM_PAYMNT_BENE', container: 'CONTAINER_PAYMNT_BENE', codes: beneficiaries }, {});
for (const formId of ['FORM_PAYMNT_BENE', 'BENE_INITIATE']) {
  defineForm({
    formId,
    sent: readByKind(namesFor, commonNames),
    enabled: {
      BENE_CITY: (fm) => get(fm, 'BANK_NAME2') && !isChange(fm),
      // A bank that was chosen has its own code and branch.
      ...whileSo((fm) => !get(fm, 'BANK_NAME3_SPEC') && !isChange(fm), 'SWIFT_ADDR1', 'BRANCH_NAME'),
      SWIFT_ADDRDD: (fm) => !get(fm, 'BANK_NAMEDD') && !isChange(fm),
      SWIFT_ADDRMC: (fm) => !get(fm, 'BANK_NAMEMC') && !isChange(fm),
    },
    shown: whileAsked,
    on: join(domesticBank, instrumentBank('DD'), instrumentBank('MC'), ...currencies, abroad, bankByName(places), {
      vyrpreinitialize: { form: ofRecord },
      vyrpremodelload: { form: (fm) => savedRequest(fm) ?? request(ofKinds, 'INIT_ACTION', forKinds()) },
      vyrpostmodelload: { form: (fm, reply: Row) => (reply.DETAIL ? takeReply(fm, reply) : offerKinds(fm, reply)) },
      vyrafterinitialized: {
        form: [
          (fm) => (isChange(fm) && !isViewMode(fm) ? change(fm, { disable: identity }) : undefined),
          // The record of a saved beneficiary has its kind, but no list of kinds. If it is only read, the name of that one is enough.
          async (fm) => {
            if (isViewMode(fm)) offerKinds(fm, { TYPES: [{ INPUT_SUB_PRODUCT: get(fm, 'PAYMENT_VALUE') }] });
            else if (get(fm, 'Mode_Obj')) offerKinds(fm, await ask<Row>(ofKinds, 'INIT_ACTION', forKinds()));
          },
        ],
      },
      vyrclick: {
        SEARCH_BUTTON: (fm) => findBank('SORT', fm, { code: get(fm, 'INTER_SWIFT_CODE1') }),
        SEARCH_BTN: (fm) => findBank('BIC', fm),
        INTER_SEARCH_BTN: (fm) => findBank('INTER_BIC', fm),
        SEPA_SEARCH_BTN: (fm) => findBank('BIC', fm, { code: get(fm, 'SWIFT_CODE_SEPA') }),
        IFSC_SEARCH_BTN: (fm) => findBank('IFSC', fm),
      },
      vyrchange: {
        PAYMENT_VALUE: [
          beginAnew(...everyField, 'BENE_CITY', 'INTER_SWIFT_CODE1'),
          (fm, type) => change(fm, { set: { USER_OPTION: type === 'TELTRF' ? 'SPECIFIC' : '' } }),
        ],
        USER_OPTION: beginAnew(),
        IDENTIFIER_TYPE_BIL1: { reset: Object.keys(ofIdentifier) },
        IDENTIFIER_BIL: identifierTyped,
        IFSC_CODE: ifscTyped,
        TAX_ID: uniqueTaxId('TAX_ID'),
        MC_TAX_ID: uniqueTaxId('MC_TAX_ID'),
        BENE_ID: uniqueId('BENE_ID'),
        MC_BENE_ID: uniqueId('MC_BENE_ID'),
        MAIL_ADD: (fm) => void mailValidation(fm, 'MAIL_ADD'),
        BENEFICIARY_INFO: addressLines,
        ...Object.fromEntries(['SWIFT_ADDR', 'SWIFT_ADDR1', 'SWIFT_ADDRDD', 'SWIFT_ADDRMC'].map((field) => [field, swiftLength(field)])),
        BENE_ACCT_NO1: ownAccount,
      },
    }),
    buttons: Object.fromEntries(
      ['CONTAINER_PAYMNT_BENE', 'BENE_INITIATE'].map((container) => [
        container,
        { SUBMIT: [judgedAnew, (fm) => isComplete(fm), accountExists, send], CANCEL: [stop] },
      ]),
    ),
  });
}

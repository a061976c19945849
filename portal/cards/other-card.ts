// Pays somebody else's card: one of this bank, or one of another bank, which also needs that bank's code.
import { ask, text, told } from '../shell/ask';
import { firstOf, get, isViewMode } from '../shell/fields';
import { change, defineForm, join, lookup, pick, readByKind, type Fill, type Patch, type Row, type Rule, type Step } from '../shell/form';
import { ownedBy } from '../shell/owned';
import { opened } from '../shell/saved';
import { bankCodeIn, codeColumn, findBank } from '../payments/banks';
import { leavesConverted } from '../payments/core/amounts/conversion';
import { mandatoryLabel, viewModes } from '../payments/core/codes';
import { offerCurrencies } from '../payments/core/amounts/currency';
import { noRate } from '../payments/core/amounts/rate';
import { adviceChosen } from '../payments/core/extras';
import { transfer } from '../payments/core/transfer';
import { beneficiaryFields, payableFrom } from '../payments/core/payee/beneficiary';
import { amountTyped } from '../payments/core/amounts/two-amounts';
import { otherCard } from '.';
import { whileSo, type States } from '../shell/shown';
import type { FormManager } from '../../framework/forms/manager';

const { container, form: formId } = otherCard;
const CREDIT = 'INPUT_CREDIT_AMOUNT';
const isForeign = (fm: FormManager): boolean => get(fm, 'CARD_PAY_TYPE') === 'ECRDPAY';
const isTyped = (fm: FormManager): boolean => get(fm, isForeign(fm) ? 'BENE_TYPE_ECRDPAY' : 'BENE_TYPE') === 'ADHOC';

/** Name that the bank reads <- field for a card of another bank. */
const ofForeign = (...fields: string[]): Record<string, string> => Object.fromEntries(fields.map((field) => [field, `${field}_ECRDPAY`]));
const copies = {
  REGIS: {
    ...ofForeign(
      'BENE_ALIAS_NAME',
      'BENE_ACC_NO',
      'BENE_ACC_NAME',
      'BENE_BANK',
      'BENE_COUNTRY',
      'MOBILE_NO_VIEW',
      'EMAIL_ADDR_VIEW',
      'BENE_ID',
      'BENE_TYPE',
    ),
    BENE_IDN_CODE: 'BENE_IDEN_CODE_ECRDPAY',
  },
  ADHOC: {
    ...ofForeign(
      'BENE_ACC_NO_ADH',
      'ADD_TO_REG_FLAG',
      'BENE_ACC_NAME_ADH',
      'ADD_TO_REG_ALIAS_NAME',
      'ADD_TO_REG_BENE_ID',
      'MOBILE_NO',
      'EMAIL_ADDR',
      'BENE_TYPE',
    ),
    BENE_BANK_ADH: 'BANK_NAME_ECRDPAY',
    BENE_BRANCH_ADH: 'BRANCH_NAME',
    BENE_IDN_CODE_ADH: 'BENE_IDEN_CODE',
  },
};

// ---- the code of the card's bank

const codeOf = (fm: FormManager) => bankCodeIn(get(fm, 'INPUT_BENE_COUNTRY_COD') || get(fm, 'BENE_COUNTRY'));
const isRead = (fm: FormManager): boolean => isViewMode(fm) || opened(fm).PRECONFIRM === 'Y' || viewModes.includes(opened(fm).MODE);
function labelCode(fm: FormManager): void {
  const label = text(codeOf(fm).label);
  fm.setLabel('BENE_IDEN_CODE_ECRDPAY', label);
  fm.setLabel('IDEN_CODE_CMP_ECRDPAY', isRead(fm) ? label : mandatoryLabel(label));
}
const ofBank = ['BENE_IDEN_CODE', 'BANK_NAME_ECRDPAY', 'BRANCH_NAME'];
const find: Rule = (fm) => {
  const { kind } = codeOf(fm);
  change(fm, { set: { COUNTRY_CODE: get(fm, 'INPUT_BENE_COUNTRY_COD') } });
  return findBank(kind, fm, {
    code: get(fm, 'BENE_IDEN_CODE'),
    fill: { BENE_IDEN_CODE: codeColumn(kind), BANK_NAME_ECRDPAY: 'BENE_BANK_NAME', BRANCH_NAME: 'BRANCH_NAME' },
  });
};
const countryChosen: Rule = (fm, country = '') => {
  if (!country.trim()) return change(fm, { empty: ['INPUT_BENE_COUNTRY_COD', 'BENE_COUNTRY_ADH'] });
  change(fm, { set: { INPUT_BENE_COUNTRY_COD: country.trim() }, reset: ofBank });
  offerCurrencies(fm);
  labelCode(fm);
};
const codeGiven: Step = (fm) => {
  const [code, card] = isTyped(fm) ? ['BENE_IDEN_CODE'] : ['BENE_IDEN_CODE_ECRDPAY', 'BENE_ACC_NO_ECRDPAY'];
  // While no card is chosen, its own field says so.
  if (!isForeign(fm) || get(fm, code) || (card && !get(fm, card))) return undefined;
  // The code of a registered card can't be typed: another card must be chosen.
  const field = card ?? code;
  change(fm, { mark: { [field]: `${text('ERR_COMMON')} ${text(codeOf(fm).label)}` }, focus: field });
  return false;
};

/** Asks whether the company may pay this kind of card. */
const mayPay: Step = async (fm) => {
  const kind = get(fm, 'CARD_PAY_TYPE');
  if (['', 'SELF'].includes(get(fm, 'BENE_TYPE'))) return undefined;
  const { ENTITLED_CARD_PAYMENT: isAllowed } = await ask<Row>(otherCard.codes, 'CARDTYPE_VALIDATION', { CARD_TYPE: kind });
  if (isAllowed !== 'N') return undefined;
  void told({ dialogType: 'ERROR', title: 'Error', message: `${text('ERR_CARD_PAY_ERROR')} ${text(`LBL_${kind}`)}` });
  return false;
};

// ---- the card

const registered: Fill = {
  BENE_ACC_NO_ECRDPAY: 'BENE_ACC_NO',
  BENE_ACC_NAME_ECRDPAY: 'ACCO_NAME',
  BENE_ALIAS_NAME_ECRDPAY: 'ALIAS_NAME',
  BENE_BANK_ECRDPAY: 'BANK_NAME',
  BENE_COUNTRY_ECRDPAY: 'INPUT_BENE_COUNTRY',
  BENE_ID_ECRDPAY: 'BENEID',
  // Where a country has a code of its own for its banks, the list has that, too.
  BENE_IDEN_CODE_ECRDPAY: ({ BENE_IDEN_CODE, SWIFTCODE }) => BENE_IDEN_CODE || SWIFTCODE,
};
const cardFields = [
  ...new Set([
    ...Object.entries(copies.REGIS).flat(),
    ...Object.entries(copies.ADHOC).flat(),
    'BENE_CURRENCY',
    'LOCAL_CCY',
    'PAYMENT_CURRENCY',
    'INPUT_CREDIT_CCY',
    'INPUT_BENE_COUNTRY_COD',
    'BENE_COUNTRY_ADH',
    'BENE_IDN_CODE',
    'BENE_IDN_CODE_ADH',
    'INPUT_DEBIT_AMOUNT',
    CREDIT,
  ]),
].filter((field) => !field.startsWith('BENE_TYPE'));
/** Removes all values of the card before. */
function forgetCard(fm: FormManager): void {
  change(fm, { empty: [...cardFields, ...ownedBy(fm, 'BENE_ACC_NO')], unmark: cardFields });
  change(fm, { set: { ADD_TO_REG_FLAG: 'N', ADD_TO_REG_FLAG_ECRDPAY: 'N' } });
  fm.updateComboRawStore('PAYMENT_CURRENCY', [], []);
  noRate(fm);
  offerCurrencies(fm);
}
const toForeign = (row: Row): Patch => ({ set: pick(row, registered) });

/** The fields for registering a new card. */
const registration = ['ADD_TO_REG_ALIAS_NAME', 'ADD_TO_REG_BENE_ID', 'MOBILE_NO', 'EMAIL_ADDR', 'NOTE_EMAIL_PHNO'];
/** Each kind of card has fields of its own, registered or new. All others would be missing when the payment is sent. */
const ofKind = (isOther: boolean, isNew: boolean): States => {
  const table = copies[isNew ? 'ADHOC' : 'REGIS'];
  const end = isOther ? '_ECRDPAY' : '';
  const isAsked = (fm: FormManager): boolean => isForeign(fm) === isOther && isTyped(fm) === isNew;
  const isKept = (fm: FormManager): boolean => isAsked(fm) && get(fm, `ADD_TO_REG_FLAG${end}`) === 'Y';
  const fields = [
    ...(isOther ? Object.values(table) : Object.keys(table)),
    ...(isOther && isNew ? ['BENE_COUNTRY_ADH', 'IDEN_CODE_CMP_ECRDPAY'] : []),
  ];
  return {
    ...whileSo(isAsked, ...fields.filter((field) => !field.startsWith('BENE_TYPE'))),
    ...(isNew && whileSo(isKept, ...registration.map((field) => field + end))),
  };
};

/** The bank may keep such a card as it does any other. Its own fields are then filled again from there. */
function takeKept(fm: FormManager): void {
  if (!isForeign(fm)) return;
  change(fm, { set: { BENE_TYPE_ECRDPAY: firstOf(fm, 'BENE_TYPE_ECRDPAY', 'BENE_TYPE') } });
  const kept = Object.entries(copies[isTyped(fm) ? 'ADHOC' : 'REGIS']).filter(([from, to]) => get(fm, from) && !get(fm, to));
  change(fm, { set: Object.fromEntries(kept.map(([from, to]) => [to, get(fm, from)])) });
}

function begin(fm: FormManager): void {
  takeKept(fm);
  if (!get(fm, 'CARD_PAY_TYPE')) change(fm, { set: { CARD_PAY_TYPE: 'TCRDPAY', BENE_TYPE: 'REGIS', BENE_TYPE_ECRDPAY: 'REGIS' } });
  change(fm, { set: { AMOUNT_TYPE: 'C' } });
  // A saved payment has its currency, but not the list of currencies.
  if (!isViewMode(fm) && get(fm, 'PAYMENT_CURRENCY')) offerCurrencies(fm);
  labelCode(fm);
}

const shared = transfer({ form: otherCard, off: 'N', currency: 'PAYMENT_CURRENCY', limitBox: 'FORM_LIMIT_CUTOFF', references: {} });
/** Registered cards are in the list of payees. */
const card = lookup('BENE_ACC_NO', {
  params: (fm) => ({ ...shared.lookupParams, ...payableFrom(fm) }),
  // LOCAL_CCY keeps the card's own currency, so that it can still be chosen after another one was.
  fill: { ...beneficiaryFields, INPUT_BENE_COUNTRY_COD: 'COUNTRY_CODE', LOCAL_CCY: beneficiaryFields.BENE_CURRENCY },
});
defineForm({
  formId,
  masked: ['BENE_ACC_NO', 'BENE_ACC_NO_ADH', 'BENE_ACC_NO_ECRDPAY', 'BENE_ACC_NO_ADH_ECRDPAY'],
  enabled: shared.enabled,
  sent: {
    ...shared.sent,
    SEND_ADV_FLAG: (_, { SEND_ADVICE }) => (SEND_ADVICE === 'Y' ? 'SEND_ADV' : ''),
    ...readByKind(({ CARD_PAY_TYPE, BENE_TYPE_ECRDPAY }) => (CARD_PAY_TYPE === 'ECRDPAY' ? BENE_TYPE_ECRDPAY : ''), copies),
  },
  shown: {
    ...shared.shown,
    FORM_EXCHNG_RATE: leavesConverted('PAYMENT_CURRENCY'),
    BENE_TYPE: (fm) => !isForeign(fm),
    BENE_TYPE_ECRDPAY: isForeign,
    ...ofKind(false, false),
    ...ofKind(false, true),
    ...ofKind(true, false),
    ...ofKind(true, true),
    // There is no search where the payment is only read: it would change the bank.
    IDEN_SEARCH_BTN: (fm) => !isRead(fm),
  },
  on: join(shared.on, card, {
    // These values belong to the card. A corrected payment still needs its currency.
    fills: { BENE_ACC_NO_ECRDPAY: [Object.keys(registered), card.fills!.BENE_ACC_NO] },
    vyrafterinitialized: { form: begin },
    vyrbeforeload: { BENE_ACC_NO_ECRDPAY: card.vyrbeforeload!.BENE_ACC_NO },
    vyrafterselect: {
      INPUT_DEBIT_ORG_ACC_NO: (fm) => offerCurrencies(fm),
      BENE_ACC_NO: (fm) => offerCurrencies(fm),
      BENE_ACC_NO_ECRDPAY: [(fm, row) => change(fm, toForeign(row)), card.vyrafterselect!.BENE_ACC_NO, (fm) => offerCurrencies(fm)],
    },
    vyrclick: { IDEN_SEARCH_BTN: find },
    vyrchange: {
      CARD_PAY_TYPE: forgetCard,
      BENE_TYPE: forgetCard,
      BENE_TYPE_ECRDPAY: forgetCard,
      [CREDIT]: amountTyped(CREDIT),
      BENE_COUNTRY_ADH: countryChosen,
      SEND_ADV_FLAG: adviceChosen,
    },
  }),
  buttons: {
    [container]: {
      ...shared.buttons[container],
      SUBMIT: [codeGiven, mayPay, ...shared.buttons[container].SUBMIT],
      CLEAR: [...shared.buttons[container].CLEAR, begin],
    },
  },
});

// Books a deposit at a desk: the offer narrows with each choice, and the rate is for just what stands in the window.
import { TRB } from '../../framework/core/bundles';
import { VYRFORMCONTAINER } from '../../framework/forms/containers';
import { chosenAccount } from '../shell/account';
import { ask } from '../shell/ask';
import { fillList } from '../shell/choices';
import { get, isViewMode, valuesOf, withoutCommas } from '../shell/fields';
import { change, join, type Patch, type Row, type Rule, type Step } from '../shell/form';
import { opened } from '../shell/saved';
import { aboveZero } from '../shell/steps';
import { defineWindow } from '../shell/window';
import { account, leave, lookupParams } from './changes';
import { convert, RATE_TEXT } from './conversion';
import { levelsWith, rateCard, selection, showRates } from './offer';
import { plainNumber } from './amount';
import { settlementAccounts } from './settlement';
import { answerMessages, beginning, codesOf, say, submit, type DepositWindow } from './windows';
import { depositCodes } from '.';
import type { FormManager } from '../../framework/forms/manager';

const formId = 'InvestmentFormPanelId';
const window: DepositWindow = { code: 'BOKING', onCall: 'CBKING', request: 'BOOKING', day: 'BOOKING_DATE' };
const codes = depositCodes('BOKING');
const levels = levelsWith('CCY_DESC');
const { on, begin, chosen } = selection(levels);

const AMOUNT = 'INPUT_DEBIT_AMOUNT';
const inCurrency = (linkedCurrComp: string) => ({ linkedCurrComp, appendCurrencyMode: 'SUFFIX' });
const OTHER = 'OFF_TENURE';

const days: Record<string, number> = { D: 1, W: 7, M: 30, Y: 365 };
/** Whether so many days lie within "1M-12M"; both ends count. */
export function isNumDaysValid(number: string, range: string): boolean {
  const bounds = range.split('-').map((bound) => parseInt(bound, 10) * (days[bound.slice(-1)] ?? NaN));
  return bounds.length === 2 && /^\d+$/.test(number) && Number(number) >= bounds[0] && Number(number) <= bounds[1];
}

const isOnCall = (fm: FormManager): boolean => get(fm, 'DEPOSIT_TYPE') === '8';
const isComplete = (fm: FormManager): boolean => isViewMode(fm) || Boolean(get(fm, 'BOOK_PRD_CD'));
const priced = ['RATE', 'MATURITY_DATE', 'INSURANCE_AMOUNT'];

/** The whole selection has been made, or one of it was taken back. */
const settle: Rule = (fm) => {
  const offer = chosen(fm);
  if ((offer?.PROD_CD ?? '') !== get(fm, 'BOOK_PRD_CD')) change(fm, { empty: ['TENOR', 'NUMBER_OF_DAYS', ...priced] });
  change(fm, {
    set: {
      BOOK_PRD_CD: offer?.PROD_CD ?? '',
      SERVICE_CATEGORY: offer?.PROD_DESC ?? '',
      SERVICE_CCY: offer?.CCY_CD ?? '',
      DEPOSIT_TYPE: offer?.DEPOSIT_TYPE ?? '',
      PU_CODE: offer?.PU_CD ?? '',
      LE_CODE: offer?.LEGAL_ENTITY_CODE ?? '',
      TENOR_RANGE: offer?.TENOR_RANGE ?? '',
    },
  });
  const tenors: string[] = offer?.TENORS ?? [];
  fillList(fm, 'TENOR', [...tenors, OTHER], [...tenors, say(OTHER)]);
};

const question = (fm: FormManager): Row => ({
  ...valuesOf(fm, [...levels.map(([field]) => field), 'TENOR', 'NUMBER_OF_DAYS', 'INPUT_DEBIT_CURRENCY', 'BOOK_PRD_CD']),
  DEPOSIT_AMOUNT: withoutCommas(get(fm, AMOUNT)),
});
/** No rate stands beside values that it isn't for; without one nothing can be sent. */
const price: Rule = async (fm) => {
  if (isViewMode(fm)) return;
  change(fm, { empty: priced });
  const asked = question(fm);
  const isAsked =
    asked.BOOK_PRD_CD &&
    asked.DEPOSIT_AMOUNT &&
    asked.INPUT_DEBIT_CURRENCY &&
    (isOnCall(fm) || (asked.TENOR === OTHER ? asked.NUMBER_OF_DAYS : asked.TENOR));
  if (!isAsked) return;
  const reply = await ask<Row>(codesOf(fm, window), 'GET_RATE_ACTION', asked);
  if (JSON.stringify(question(fm)) !== JSON.stringify(asked)) return;
  showRates(fm, reply.RATE_DATA);
  if (reply.REPLY_TYPE === 'ERROR') return change(fm, { mark: { [AMOUNT]: String(reply.ERR_MESS) } });
  if (reply.RATE_ERROR) return change(fm, { mark: reply.RATE_ERROR });
  change(fm, { set: Object.fromEntries(['BOOKING_DATE', ...priced].map((field) => [field, reply[field] ?? ''])), unmark: [AMOUNT] });
};

const chooseTenor: Rule = (fm, tenor) =>
  change(
    fm,
    tenor === OTHER
      ? { enable: ['NUMBER_OF_DAYS'], set: { AUTO_RENEW: 'SET_AS_INST' }, disable: ['AUTO_RENEW'] }
      : { empty: ['NUMBER_OF_DAYS'], unmark: ['NUMBER_OF_DAYS'], disable: ['NUMBER_OF_DAYS'], enable: ['AUTO_RENEW'] },
  );
const checkDays: Rule = (fm, typed) => {
  const number = plainNumber(fm, 'NUMBER_OF_DAYS', typed);
  if (!number || isNumDaysValid(number, get(fm, 'TENOR_RANGE'))) return change(fm, { unmark: ['NUMBER_OF_DAYS'] });
  change(fm, { mark: { NUMBER_OF_DAYS: say('ERR_NUMBER_OF_DAYS') } });
  return false;
};

const withRate: Step = (fm) => {
  if (get(fm, 'RATE')) return undefined;
  change(fm, { mark: { [AMOUNT]: say('ERR_NO_RATE') }, focus: AMOUNT });
  return false;
};
const offerEnds: Rule = (fm, reply: Row = {}) => {
  const keys = ['SET_AS_INST', 'RENEW_PRINC_ONLY', 'RENEW_ALL'];
  fillList(fm, 'AUTO_RENEW', keys, keys.map(say));
  if (!reply.ENTL_COUNTRY_LIST) return;
  const before = { ...reply.INVST_DETAILS };
  begin(fm, reply.ENTL_COUNTRY_LIST);
  // One that was sent back is chosen again step by step: each choice decides what the next may be.
  for (const [field] of levels) if (before[field]) change(fm, { choose: { [field]: before[field] } });
  const { TENOR, NUMBER_OF_DAYS } = before;
  if (TENOR) change(fm, { choose: { TENOR, NUMBER_OF_DAYS } });
};

/** What has changed while it waited for this approver. */
const takeOver: Rule = async (fm) => {
  const { messages } = opened(fm);
  if (messages && !(await answerMessages(fm, messages, window.day))) VYRFORMCONTAINER.closeForm(fm);
};

const sections: Patch = { disable: ['NUMBER_OF_DAYS'] };
const isEntered = (fm: FormManager): boolean => !isViewMode(fm);
const forTime = (fm: FormManager): boolean => isComplete(fm) && !isOnCall(fm);
const hidden = [
  'BOOK_PRD_CD',
  'DEPOSIT_TYPE',
  'PU_CODE',
  'LE_CODE',
  'TENOR_RANGE',
  'INPUT_DEBIT_ACC_NO',
  'INPUT_DEBIT_CURRENCY',
  'INPUT_TXN_STATUS',
];

defineWindow({
  formId,
  title: say('WINDOW_TITLE_INITIATEINVESTMENT'),
  bundleKey: TRB.INVST,
  width: 860,
  bar: { SUBMIT: say('LBL_SUBMIT'), CANCEL: say('LBL_CANCEL') },
  items: [
    {
      itemId: 'OFFER',
      itemType: 'PANEL',
      displayNmKey: '',
      totalColumns: '2',
      children: levels.map(([itemId]) => ({ itemId, itemType: 'COMBO', includeSelectInd: 'Y', requiredInd: 'Y' })),
    },
    { itemId: 'SERVICE_CATEGORY', itemType: 'STATIC_TEXTAREA' },
    { itemId: 'SERVICE_CCY', itemType: 'STATIC_TEXTAREA' },
    {
      itemId: 'INVST_FUND_ACC',
      itemType: 'PANEL',
      displayNmKey: '',
      children: [
        account('INPUT_DEBIT_ORG_ACC_NO', codes),
        { itemId: 'AVAIL_BALANCE', itemType: 'STATIC_AMOUNT', ...inCurrency('INPUT_DEBIT_CURRENCY') },
        { itemId: AMOUNT, itemType: 'AMOUNT', requiredInd: 'Y', ...inCurrency('INPUT_DEBIT_CURRENCY') },
        { itemId: RATE_TEXT, itemType: 'STATIC_TEXTAREA' },
        { itemId: 'TENOR', itemType: 'COMBO', includeSelectInd: 'Y', requiredInd: 'Y' },
        { itemId: 'NUMBER_OF_DAYS', itemType: 'TEXT', maxLength: 4 },
        { itemId: 'BOOKING_DATE', itemType: 'STATIC_DATE' },
        { itemId: 'MATURITY_DATE', itemType: 'STATIC_DATE' },
        { itemId: 'RATE', itemType: 'STATIC_TEXTAREA' },
        { itemId: 'INSURANCE_AMOUNT', itemType: 'STATIC_AMOUNT', ...inCurrency('SERVICE_CCY') },
        { itemId: 'AUTO_RENEW', itemType: 'COMBO', requiredInd: 'Y' },
      ],
    },
    {
      itemId: 'INVST_SETTLEMENT_ACC',
      itemType: 'PANEL',
      displayNmKey: '',
      children: [account('PPL_ACC_NUM', codes), account('INT_ACC_NUM', codes)],
    },
    { itemId: 'RATE_CARD', itemType: 'EXTERNAL_PLUGIN', displayNmKey: '' },
    ...hidden.map((itemId) => ({ itemId, itemType: 'HIDDEN', displayNmKey: '' })),
  ],
  shown: {
    OFFER: isEntered,
    SERVICE_CATEGORY: isViewMode,
    SERVICE_CCY: isViewMode,
    [RATE_TEXT]: (fm) => get(fm, RATE_TEXT),
    INVST_FUND_ACC: isComplete,
    INVST_SETTLEMENT_ACC: isComplete,
    RATE_CARD: isEntered,
    AVAIL_BALANCE: isEntered,
    // Whoever reads it has the number of days.
    TENOR: (fm) => forTime(fm) && !(isViewMode(fm) && get(fm, 'TENOR') === OTHER),
    NUMBER_OF_DAYS: (fm) => forTime(fm) && get(fm, 'TENOR') === OTHER,
    MATURITY_DATE: forTime,
    AUTO_RENEW: forTime,
    INSURANCE_AMOUNT: (fm) => get(fm, 'INSURANCE_AMOUNT'),
  },
  carried: ['SERVICE_CATEGORY', 'SERVICE_CCY'],
  on: join(
    { vyrpostmodelload: { form: offerEnds } },
    beginning(window),
    on,
    chosenAccount(
      { shown: 'INPUT_DEBIT_ORG_ACC_NO', number: 'INPUT_DEBIT_ACC_NO', currency: 'INPUT_DEBIT_CURRENCY', available: 'AVAIL_BALANCE' },
      { params: lookupParams(window) },
    ),
    settlementAccounts(lookupParams(window)),
    {
      vyrafterinitialized: { form: [sections, takeOver] },
      vyrexternalplugin: { RATE_CARD: (fm) => rateCard(fm) },
      vyrafterselect: { INPUT_DEBIT_ORG_ACC_NO: [price, convert] },
      vyrchange: {
        ...Object.fromEntries(levels.map(([field]) => [field, [settle, price, convert]])),
        TENOR: [chooseTenor, price],
        NUMBER_OF_DAYS: [checkDays, price],
        [AMOUNT]: [price, convert],
      },
    },
  ),
  buttons: { [formId]: { SUBMIT: [aboveZero({ [AMOUNT]: 'ERR_INVALID_PYMNT_AMT' }), withRate, submit(window)], CANCEL: leave } },
});

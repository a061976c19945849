// The window that books a deposit at a desk. Each choice narrows the offer, and the bank gives a rate for exactly these values.
import { TRB } from '../../framework/core/bundles';
import { chosenAccount } from '../shell/account';
import { ask } from '../shell/ask';
import { offer as offerRows } from '../shell/choices';
import { get, isEntered, isViewMode, valuesOf, withoutCommas } from '../shell/fields';
import { change, isComplete as isRight, join, type Row, type Rule, type Step } from '../shell/form';
import { hidden, inCurrency } from '../shell/items';
import { aboveZero } from '../shell/steps';
import { defineWindow } from '../shell/window';
import { account, leave, lookupParams, NEVER, offerRenewals, PAID_OUT, sending } from './changes';
import { convert, RATE_TEXT, workedOutAt } from './conversion';
import { following } from './following';
import { levelsWith, PRICED, rateCard, selection, showOffer, showRates } from './offer';
import { plainNumber } from './amount';
import { SETTLED_IN, settledIn, settlementAccounts, willBeConverted } from './settlement';
import { beginning, codesOf, say, submit, toolsOf, type DepositWindow } from './windows';
import { depositCodes } from '.';
import type { FormManager } from '../../framework/forms/manager';

const formId = 'InvestmentFormPanelId';
const window: DepositWindow = { code: 'BOKING', onCall: 'CBKING', request: 'BOOKING', day: 'BOOKING_DATE', reprice: showOffer };
const codes = depositCodes('BOKING');
const levels = levelsWith('CCY_DESC');
const { on, begin, chosen, shown } = selection(levels);

const [PAYER, AMOUNT] = ['INPUT_DEBIT_ORG_ACC_NO', 'INPUT_DEBIT_AMOUNT'];
const OTHER = 'OFF_TENURE';

const days: Record<string, number> = { D: 1, W: 7, M: 30, Y: 365 };
/** Whether this number of days is within a range such as "1M-12M", including both ends. */
export function isNumDaysValid(number: string, range: string): boolean {
  const bounds = range.split('-').map((bound) => parseInt(bound, 10) * (days[bound.slice(-1)] ?? NaN));
  return bounds.length === 2 && /^\d+$/.test(number) && Number(number) >= bounds[0] && Number(number) <= bounds[1];
}

const isOnCall = (fm: FormManager): boolean => get(fm, 'DEPOSIT_TYPE') === '8';
/** A deposit for any number of days within a range: the user chooses the last day. */
const isRange = (fm: FormManager): boolean => get(fm, 'TENOR_ATTRIBUTE_HIDDEN') === 'R';
const isComplete = (fm: FormManager): boolean => isViewMode(fm) || Boolean(get(fm, 'BOOK_PRD_CD'));
/** What the bank expects in fields that deposits on call don't have. */
const ON_CALL = 'QF';
const ofTimeOnly = (value: unknown, { DEPOSIT_TYPE }: Row): unknown => (DEPOSIT_TYPE === '8' ? ON_CALL : value);
const ofTerm = ['TENOR', 'NUMBER_OF_DAYS', 'LAST_DAY'];

/** Called after each choice: takes over the offer if the selection is complete, and removes it otherwise. */
const settle: Rule = (fm) => {
  const offer = chosen(fm);
  if ((offer?.PROD_CD ?? '') !== get(fm, 'BOOK_PRD_CD')) change(fm, { empty: [...ofTerm, ...PRICED], unmark: ofTerm });
  change(fm, {
    set: {
      BOOK_PRD_CD: offer?.PROD_CD ?? '',
      SERVICE_CATEGORY: offer?.PROD_DESC ?? '',
      SERVICE_CCY: offer?.CCY_CD ?? offer?.CCY_DESC ?? '',
      DEPOSIT_TYPE: offer?.DEPOSIT_TYPE ?? '',
      PU_CODE: offer?.PU_CD ?? '',
      LE_CODE: offer?.LEGAL_ENTITY_CODE ?? '',
      TENOR_RANGE: offer?.TENOR_RANGE ?? '',
      TENOR_ATTRIBUTE_HIDDEN: offer?.TENOR_ATTRIBUTE ?? '',
    },
  });
  const tenors = [...(offer?.TENORS ?? []), ...(isRange(fm) ? [] : [{ TENOR: OTHER, TENOR_DESC: say(OTHER) }])];
  offerRows(fm, 'TENOR', tenors, 'TENOR', 'TENOR_DESC');
};

const question = (fm: FormManager): Row => ({
  ...valuesOf(fm, [...levels.map(([field]) => field), ...ofTerm, 'INPUT_DEBIT_CURRENCY', 'BOOK_PRD_CD']),
  DEPOSIT_AMOUNT: withoutCommas(get(fm, AMOUNT)),
});
/** Asks for the rate. Until the answer has come there is none, and the deposit can't be sent. */
const price: Rule = async (fm) => {
  if (isViewMode(fm)) return;
  change(fm, { empty: PRICED });
  const asked = question(fm);
  // The table may have the rates of another deposit or currency, which would mislead the user.
  if (!asked.BOOK_PRD_CD) showRates(fm);
  const isAsked =
    asked.BOOK_PRD_CD &&
    asked.DEPOSIT_AMOUNT &&
    asked.INPUT_DEBIT_CURRENCY &&
    (isOnCall(fm) || asked[isRange(fm) ? 'LAST_DAY' : asked.TENOR === OTHER ? 'NUMBER_OF_DAYS' : 'TENOR']);
  if (!isAsked) return;
  const reply = await ask<Row>(codesOf(fm, window), 'GET_RATE_ACTION', asked);
  if (JSON.stringify(question(fm)) !== JSON.stringify(asked)) return;
  change(fm, { unmark: ofTerm });
  const problems: Row = reply.RATE_ERROR || {};
  const isWrong = Object.keys(problems).length > 0;
  if (reply.REPLY_TYPE !== 'ERROR' && !isWrong) {
    workedOutAt.set(fm, performance.now());
    return showOffer(fm, reply);
  }
  showRates(fm, reply.RATE_DATA);
  change(fm, { mark: isWrong ? problems : { [AMOUNT]: String(reply.ERR_MESS) } });
};

const chooseTenor: Rule = (fm, tenor) =>
  change(fm, { empty: ['NUMBER_OF_DAYS', 'LAST_DAY'], unmark: ofTerm, ...(tenor === OTHER && { set: { AUTO_RENEW: PAID_OUT } }) });
const checkDays: Rule = (fm, typed) => {
  const [number, range] = [plainNumber(fm, 'NUMBER_OF_DAYS', typed), get(fm, 'TENOR_RANGE')];
  if (!number || !range || isNumDaysValid(number, range)) return change(fm, { unmark: ['NUMBER_OF_DAYS'] });
  change(fm, { empty: PRICED, mark: { NUMBER_OF_DAYS: say('ERR_NUMBER_OF_DAYS') } });
  return false;
};

const withRate: Step = async (fm) => {
  // Errors in the fields are told first: they are why there is no rate.
  if (!(await isRight(fm))) return false;
  if (get(fm, 'RATE')) return undefined;
  change(fm, { mark: { [AMOUNT]: say('ERR_NO_RATE') }, focus: AMOUNT });
  return false;
};
const offerTerms: Rule = (fm, reply: Row = {}) => {
  if (!reply.ENTL_COUNTRY_LIST) return;
  const saved = reply.INVST_DETAILS ?? {};
  if (saved.BOOKING_TYPE === ON_CALL) Object.assign(saved, { BOOKING_TYPE: '', TENOR: '' });
  const before = { ...saved };
  begin(fm, reply.ENTL_COUNTRY_LIST);
  // For a rejected deposit the choices are made again one by one, for each decides what the next can be.
  for (const [field] of levels) if (before[field]) change(fm, { choose: { [field]: before[field] } });
  const { TENOR, NUMBER_OF_DAYS = '', LAST_DAY = '' } = before;
  if (TENOR) change(fm, { choose: { TENOR, NUMBER_OF_DAYS, LAST_DAY } });
};

/** At first the money goes back to the paying account, in that account's currency. */
const backToPayer: Rule = (fm) =>
  get(fm, 'PPL_ACC_NUM') === get(fm, PAYER) ? change(fm, { set: { [SETTLED_IN]: get(fm, 'INPUT_DEBIT_CURRENCY') } }) : undefined;

const forTime = (fm: FormManager): boolean => isComplete(fm) && !isOnCall(fm);
const carried = [
  'BOOK_PRD_CD',
  'DEPOSIT_TYPE',
  'PU_CODE',
  'LE_CODE',
  'TENOR_RANGE',
  'TENOR_ATTRIBUTE_HIDDEN',
  'INPUT_DEBIT_ACC_NO',
  'INPUT_DEBIT_CURRENCY',
  'INPUT_TXN_STATUS',
];

defineWindow({
  formId,
  title: say('WINDOW_TITLE_INITIATEINVESTMENT'),
  bundleKey: TRB.INVST,
  width: 860,
  tools: toolsOf(say('WINDOW_TITLE_INITIATEINVESTMENT')),
  help: 'Initiate_Investment_Help.htm',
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
        account(PAYER, codes),
        { itemId: 'AVAIL_BALANCE', itemType: 'STATIC_AMOUNT', ...inCurrency('INPUT_DEBIT_CURRENCY') },
        { itemId: AMOUNT, itemType: 'AMOUNT', requiredInd: 'Y', ...inCurrency('INPUT_DEBIT_CURRENCY') },
        { itemId: RATE_TEXT, itemType: 'STATIC_TEXTAREA' },
        { itemId: 'TENOR', itemType: 'COMBO', includeSelectInd: 'Y', requiredInd: 'Y' },
        { itemId: 'NUMBER_OF_DAYS', itemType: 'TEXT', maxLength: 4, requiredInd: 'Y' },
        { itemId: 'LAST_DAY', itemType: 'DATE', requiredInd: 'Y' },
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
      children: [account('PPL_ACC_NUM', codes), { itemId: SETTLED_IN, itemType: 'STATIC_TEXTAREA' }, account('INT_ACC_NUM', codes)],
    },
    { itemId: 'RATE_CARD', itemType: 'EXTERNAL_PLUGIN', displayNmKey: '' },
    ...hidden(...carried),
  ],
  shown: {
    ...shown,
    OFFER: isEntered,
    SERVICE_CATEGORY: isViewMode,
    SERVICE_CCY: isViewMode,
    [RATE_TEXT]: (fm) => get(fm, RATE_TEXT),
    INVST_FUND_ACC: isComplete,
    INVST_SETTLEMENT_ACC: isComplete,
    RATE_CARD: isEntered,
    AVAIL_BALANCE: isEntered,
    // A deposit that is only read shows its first and last day instead.
    TENOR: (fm) => forTime(fm) && isEntered(fm),
    NUMBER_OF_DAYS: (fm) => forTime(fm) && isEntered(fm) && get(fm, 'TENOR') === OTHER,
    LAST_DAY: (fm) => forTime(fm) && isEntered(fm) && isRange(fm) && get(fm, 'TENOR'),
    MATURITY_DATE: (fm) => forTime(fm) && !(isEntered(fm) && isRange(fm)),
    // The bank sends this day with the rate.
    BOOKING_DATE: (fm) => isViewMode(fm) || get(fm, 'RATE'),
    AUTO_RENEW: forTime,
    INSURANCE_AMOUNT: (fm) => get(fm, 'INSURANCE_AMOUNT'),
    [SETTLED_IN]: willBeConverted,
  },
  numbers: ['RATE'],
  // A deposit for a free number of days can't be renewed.
  enabled: { AUTO_RENEW: (fm) => get(fm, 'TENOR') !== OTHER },
  carried: ['SERVICE_CATEGORY', 'SERVICE_CCY', 'MATURITY_DATE', SETTLED_IN],
  sent: {
    BOOKING_TYPE: ofTimeOnly,
    TENOR: ofTimeOnly,
    AUTO_RENEW: (chosen, { TENOR }) => (TENOR === OTHER ? NEVER : chosen),
    BOOKED_TENURE: (_, { TENOR_ATTRIBUTE_HIDDEN }) => (TENOR_ATTRIBUTE_HIDDEN === 'R' ? '~' : ''),
  },
  on: join(
    { vyrpostmodelload: { form: offerTerms } },
    beginning(window),
    { vyrpostmodelload: { form: offerRenewals } },
    on,
    chosenAccount(
      { shown: PAYER, number: 'INPUT_DEBIT_ACC_NO', currency: 'INPUT_DEBIT_CURRENCY', available: 'AVAIL_BALANCE' },
      { params: lookupParams(window), amount: AMOUNT },
    ),
    settlementAccounts(lookupParams(window)),
    settledIn,
    following(PAYER, PAYER, ['PPL_ACC_NUM', 'INT_ACC_NUM']),
    {
      // A rejected deposit begins on another day, and gets the rate of that day.
      vyrafterinitialized: { form: [price, convert] },
      vyrexternalplugin: { RATE_CARD: (fm) => rateCard(fm) },
      vyrafterselect: { [PAYER]: [backToPayer, price, convert] },
      vyrclearlookup: { [PAYER]: backToPayer },
      vyrchange: {
        ...Object.fromEntries(levels.map(([field]) => [field, [settle, price, convert]])),
        TENOR: [chooseTenor, price],
        NUMBER_OF_DAYS: [checkDays, price],
        LAST_DAY: price,
        [AMOUNT]: [price, convert],
      },
    },
  ),
  buttons: { [formId]: { ...sending(aboveZero({ [AMOUNT]: 'ERR_INVALID_PYMNT_AMT' }), withRate, submit(window)), CANCEL: leave } },
});

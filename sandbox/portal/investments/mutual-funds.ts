/*
 * Buys, sells and exchanges units of the funds that aren't money-market funds. All three forms
 * send the same codes, so one check and one effect serve them and have to tell a purchase from a
 * sale by the transaction itself. A purchase starts from money in the account's currency, while a
 * sale or an exchange starts from a holding and ends in an account or another fund. The check
 * refuses early and writes down the amount; the effect reads the fields again and has buy or sell
 * do the booking. Two further replies fill the lists from which a fund is chosen.
 */
import { asTaken, findAccount, lacks } from '../booking';
import { clear, container, currencyFrom, form, goOn, inCurrency, list, needed, type Codes, type Item } from '../build';
import { effects } from '../effects';
import type { Ledger } from '../ledger';
import { amountText, unitsOf } from '../money';
import { panel, section } from '../payments/sections';
import { exchange } from '../payments/shared';
import { received } from '../payments/rates';
import { refusals } from '../refusals';
import type { Answer, Call, Share } from '../share';
import type { Fields } from '../transactions';
import type { Pair } from '../words';
import {
  buy,
  cash,
  checkSale,
  findFund,
  findHolding,
  funds,
  holdingRows,
  investmentAccount,
  isOfKind,
  sell,
  type Fund,
  type Sale,
} from './funds';
import { accountsFor } from './time-deposits';

/**
 * Shared by the three forms. The third code, MFKING, is the key for both the check and the effect,
 * so it has to stay the same in all three places.
 */
const codes: Codes = ['INVST', 'INVSTMF', 'MFKING', 'SUBMF'];

/**
 * Filtered once when the module loads, which is enough because the list of funds is a constant.
 */
const mutual = funds.filter(({ isMoneyMarket }) => !isMoneyMarket);
/**
 * The price goes out under two names with the same text. FUND_CURR belongs in the row because the
 * price column reads its currency from there.
 */
const fundRow = ({ code, name, currency, nav, least }: Fund) => ({
  FUND_CODE: code,
  FUND_NAME: name,
  FUND_CURR: currency,
  NAV: amountText(nav, currency),
  NAV_AMT: amountText(nav, currency),
  MIN_INVST_AMT: amountText(least, currency),
});

/**
 * Reads a sale or an exchange from the fields, or gives undefined when either side is unknown.
 * INVEST_ACCOUNT is compared with the number of a holding, such as F70011.
 */
function saleIn(ledger: Ledger, gcif: string, data: Fields): Sale | undefined {
  const from = findHolding(ledger, gcif, data.INVEST_ACCOUNT);
  // A filled ST_FUND_CODE makes this an exchange into that fund; otherwise the money goes to the
  // account that the holding names. findFund returns the very object from the list, which lets the
  // later test recognise an exchange of a fund into itself.
  const to = data.ST_FUND_CODE ? findFund(data.ST_FUND_CODE, data.ST_FUND_NAME) : findAccount(ledger, gcif, from?.paysTo);
  if (!from || !to) return undefined;
  // The amount is in the currency of the fund that is sold, whatever the currency of the account
  // or fund that receives it.
  const amount = unitsOf(String(data.INPUT_DEBIT_AMOUNT), from.fund.currency);
  // Selling everything is ordered in units, so that no remainder is left by rounding, and locked
  // units stay behind: 4,000 units with 500 locked give 3,500. A part is ordered as an amount and
  // rounded up to units that cover it. For 1,000.00 dollars at 101.35 that is 98.6668 units,
  // because 98.6667 are worth 999.99.
  return { from, order: data.AMT_TYPE === 'FULL_AMT' ? { units: from.balance - from.locked } : { amount }, to };
}

// Books all three kinds of order once they are due. The result is a refusal code, or undefined
// when the booking went through.
effects.set('MFKING', (ledger, transaction) => {
  const { gcif, data, formId } = transaction;
  // The codes are the same for the three forms, so the form's id is what separates a purchase from
  // the rest.
  if (formId === 'FORM_INVST_MF') {
    // The fund needs both its kind and its name to match, in English or in Arabic.
    const [debit, fund] = [findAccount(ledger, gcif, data.INPUT_DEBIT_ACC_NO), findFund(data.FUND_CODE, data.FUND_NAME)];
    // Passing taken fixes what leaves the account, and buy derives the units from what reaches the
    // fund. If 500.00 euros arrive at a price of 12.50, that gives 40 units.
    return debit && fund
      ? buy(ledger, transaction, debit, fund, { taken: unitsOf(String(data.INPUT_DEBIT_AMOUNT), debit.currency) })
      : 'INVALID_DATA';
  }
  // Sales and exchanges both end here. When the sale can't be read, sell gets undefined and
  // refuses with FUND_LESS.
  return sell(ledger, transaction, saleIn(ledger, gcif, data));
});

/** Refuses an order that can't be carried out, before anybody has to approve it. */
const check = ({ ledger, user, data }: Call) => {
  // Of the three forms, the purchase alone has this field, so its absence means a sale or an
  // exchange.
  if (!data.INPUT_DEBIT_ORG_ACC_NO) return checkSale(data, saleIn(ledger, user.gcif, data));
  const debit = findAccount(ledger, user.gcif, data.INPUT_DEBIT_ACC_NO);
  const fund = findFund(data.FUND_CODE, data.FUND_NAME);
  if (!debit || !fund) return [refusals.INVALID_DATA];
  // Read in the currency of the paying account, since that is the currency in which the purchase
  // form asks for the amount.
  const taken = unitsOf(String(data.INPUT_DEBIT_AMOUNT ?? ''), debit.currency);
  // Fills the transaction's fields before the tests below, so they are set even if the order is
  // then refused.
  Object.assign(data, asTaken(taken, debit.currency));
  // The minimum is in the fund's currency, so the money is converted before it is compared. This
  // is the same test that buy makes again at booking.
  if (taken <= 0 || received(taken, debit.currency, fund.currency) < fund.least) return [refusals.FUND_LEAST];
  // What the account has is compared with the amount before conversion, as both are in the
  // account's currency.
  return lacks(debit, taken) ? [refusals.FUNDS] : [];
};

/**
 * Fills the first choices of the purchase form. The Set compares objects, not their text: four
 * funds give two kinds because funds of a kind share one code object. A code created separately
 * with the same words would show up as a second entry.
 */
const begin: Answer = ({ user }) => ({
  success: 'true',
  FUND_CODE: [...new Set(mutual.map(({ code }) => code))].map((code) => ({ FUND_CODE: code })),
  INVEST_ACCOUNTS: [{ INVEST_ACCOUNT: investmentAccount(user.gcif) }],
});
/**
 * The funds of the chosen kind, which is recognised by its English or Arabic text. An unknown kind
 * still succeeds, with an empty list.
 */
const names: Answer = ({ params }) => ({
  success: 'true',
  FUND_DETAILS: mutual.filter((each) => isOfKind(each, params.FUND_CODE)).map(fundRow),
});

const fixed = (labels: Record<string, Pair>): Item[] => Object.entries(labels).map(([id, label]) => ['STATIC', id, label]);
/**
 * Here the default currency field is FUND_CURR, so a form that uses money without a third argument
 * has to contain that field.
 */
const money = (id: string, label: Pair, currency = 'FUND_CURR'): Item => ['STATIC_AMOUNT', id, label, inCurrency(currency)];
/**
 * Common to selling and exchanging. Reading a sale takes the hidden AMT_TYPE and
 * INPUT_DEBIT_AMOUNT, not the visible choice and amount, so the hidden fields have to be filled
 * from those before the form is sent.
 */
const held: Item[] = [
  ...fixed({ FUND_NAME: ['Fund', 'الصندوق'], UNIT_HELD: ['Units', 'الوحدات'] }),
  money('NAV', ['Price of a unit', 'سعر الوحدة']),
  money('MV_CLEAR_HELD_UNIT', ['Can be sold now', 'يمكن بيعه الآن']),
  ...fixed({ LOCKED_UNIT: ['Units that are locked', 'وحدات مجمدة'] }),
  ...['FUND_CODE', 'FUND_CURR', 'INVEST_ACCOUNT', 'CLR_HELD_UNIT', 'AMT_TYPE', 'INPUT_DEBIT_AMOUNT', 'INPUT_DEBIT_CURRENCY'].map(
    (id): Item => ['HIDDEN', id],
  ),
];
/**
 * FULL_AMT has to match the text that saleIn compares with AMT_TYPE. Any other value there is
 * treated as a part and needs an amount.
 */
const allOrPart = (id: string): Item => [
  'RADIO_GROUP',
  id,
  undefined,
  { choices: { FULL_AMT: ['All of it', 'كامل المبلغ'], PARTIAL_AMT: ['A part of it', 'جزء منه'] } },
];
const terms: Item = [
  'CHECKBOX_GROUP',
  'TI_DISC',
  undefined,
  { choices: { DISC: ['The price of a unit may change until the order is carried out.', 'قد يتغير سعر الوحدة حتى تنفيذ الطلب.'] } },
];
const buttons = { SUBMIT: goOn, CLEAR: clear } as const;

/** Funds by their code and name: bought, sold, and changed for one another. */
export const mutualFunds: Share[] = [
  form({
    id: 'FORM_INVST_MF',
    title: ['Buy into a fund', 'شراء وحدات صندوق'],
    about: { to: 'FUND_NAME', also: [] },
    items: [
      section(
        'FUND',
        ['Fund', 'الصندوق'],
        ['COMBO', 'FUND_CODE', ['Kind', 'النوع'], needed({ includeSelectInd: 'Y' })],
        ['COMBO', 'FUND_NAME', ['Fund', 'الصندوق'], needed({ includeSelectInd: 'Y' })],
        money('NAV', ['Price of a unit', 'سعر الوحدة']),
        money('MIN_INV_AMT', ['At least', 'الحد الأدنى']),
        ['HIDDEN', 'FUND_CURR'],
        ['COMBO', 'INVEST_ACCOUNT', ['Investment account', 'حساب الاستثمار'], needed({ includeSelectInd: 'Y' })],
      ),
      section(
        'FUND_FROM',
        ['From', 'من'],
        ['EDITABLE_LOOKUP', 'INPUT_DEBIT_ORG_ACC_NO', ['Account', 'الحساب'], needed(accountsFor(codes))],
        money('AVAIL_BALANCE', ['Available', 'المتاح'], 'INPUT_DEBIT_CURRENCY'),
        ['AMOUNT', 'INPUT_DEBIT_AMOUNT', ['Amount', 'المبلغ'], needed(inCurrency('INPUT_DEBIT_CURRENCY'))],
        panel('RATE_CONV', money('INPUT_CREDIT_AMOUNT', ['Reaches the fund', 'ما يصل إلى الصندوق']), [
          'STATIC',
          'RATE_CONV_11',
          ['Exchange rate', 'سعر الصرف'],
        ]),
        ...['INPUT_DEBIT_ACC_NO', 'INPUT_DEBIT_CURRENCY'].map((id): Item => ['HIDDEN', id]),
      ),
      terms,
    ],
  }),
  container({ id: 'CONTAINER_INVST_MF', form: 'FORM_INVST_MF', codes, buttons }),
  form({
    id: 'FORM_INVEST_MF_REDEEM',
    title: ['Sell units of a fund', 'بيع وحدات صندوق'],
    about: { to: 'SETTLEMENT_ACC_NO', account: [], from: 'FUND_NAME', also: ['INVEST_ACCOUNT', 'REDEEM'] },
    items: [
      ...held,
      money('MIN_REDEEM_AMOUNT', ['At least', 'الحد الأدنى']),
      allOrPart('REDEEM'),
      ['AMOUNT', 'REDEEM_AMOUNT', ['Amount', 'المبلغ'], inCurrency('FUND_CURR')],
      ['STATIC', 'SETTLEMENT_ACC_NO', ['The money goes to', 'حساب المبلغ']],
      money('INPUT_CREDIT_AMOUNT', ['Reaches the account', 'يصل إلى الحساب'], 'INPUT_CREDIT_AMOUNT_CURR'),
      ['HIDDEN', 'INPUT_CREDIT_AMOUNT_CURR'],
      terms,
    ],
  }),
  container({ id: 'CONT_INVST_MF_REDEEM', form: 'FORM_INVEST_MF_REDEEM', codes, buttons }),
  form({
    id: 'FORM_INVST_MF_SWITCH',
    title: ['Change into another fund', 'التحويل إلى صندوق آخر'],
    about: { to: 'ST_FUND_NAME', account: [], from: 'FUND_NAME', also: ['INVEST_ACCOUNT', 'SWITCH'] },
    items: [
      ...held,
      allOrPart('SWITCH'),
      ['AMOUNT', 'SWITCH_AMOUNT', ['Amount', 'المبلغ'], inCurrency('FUND_CURR')],
      section(
        'FUND_TO',
        ['Into', 'إلى'],
        ['COMBO', 'ST_FUND_CODE', ['Kind', 'النوع'], needed({ includeSelectInd: 'Y' })],
        ['COMBO', 'ST_FUND_NAME', ['Fund', 'الصندوق'], needed({ includeSelectInd: 'Y' })],
        money('ST_NAV', ['Price of a unit', 'سعر الوحدة'], 'ST_FUND_CURR'),
        money('ST_MIN_SWITCH_AMT', ['At least', 'الحد الأدنى'], 'ST_FUND_CURR'),
        ['HIDDEN', 'ST_FUND_CURR'],
        money('INPUT_CREDIT_AMOUNT', ['Reaches the fund', 'يصل إلى الصندوق'], 'INPUT_CREDIT_AMOUNT_CURR'),
        ['HIDDEN', 'INPUT_CREDIT_AMOUNT_CURR'],
      ),
      terms,
    ],
  }),
  container({ id: 'CONT_INVST_MF_SWITCH', form: 'FORM_INVST_MF_SWITCH', codes, buttons }),
  list({
    widget: 'WGT_FUNDS',
    title: ['Funds to buy', 'صناديق للشراء'],
    rows: () => mutual.map(fundRow),
    menu: { INV_MF_INIT: { label: ['Buy', 'شراء'], needs: 'SAVE_TXN' } },
    columns: [
      ['FUND_NAME', ['Fund', 'الصندوق']],
      ['NAV', ['Price of a unit', 'سعر الوحدة'], 'amount', currencyFrom('FUND_CURR')],
    ],
  }),
  list({
    widget: 'WGT_FUND_HOLDINGS',
    title: ['Your funds', 'صناديقك'],
    // Leaves out money-market holdings, which have a list of their own. The comparison is by
    // object and works because a row carries the fund's own code object, not a copy of its text.
    // No currency is passed on, so the equivalent is worked out in euros.
    rows: ({ ledger, user }) => holdingRows(ledger, user.gcif).filter(({ FUND_CODE }) => FUND_CODE !== cash),
    menu: {
      INVST_MF_REDEEM: { label: ['Sell', 'بيع'], needs: 'SAVE_TXN' },
      INVST_MF_SWITCH: { label: ['Change into another', 'التحويل إلى آخر'], needs: 'SAVE_TXN' },
    },
    columns: [
      ['FUND_NAME', ['Fund', 'الصندوق']],
      ['WORTH', ['Worth', 'القيمة'], 'amount', currencyFrom('FUND_CURR')],
      ['UNIT_HELD', ['Units', 'الوحدات'], 'float'],
    ],
  }),
  {
    replies: { 'INIT_ACTION INVSTMF': begin, 'LOAD_FUND_NAME INVSTMF': names, 'GET_EXCHANGE_RATE INVST': exchange },
    checks: { MFKING: check },
    texts: {
      CASH: { ERR_SAME_FUND: ['Choose another fund than the one that you have.', 'اختر صندوقاً غير الذي تملكه.'] },
      INVST: {
        ERR_DEBIT_FUND_MAND: ['Choose the account that pays first.', 'اختر الحساب الدافع أولاً.'],
        ERR_INVALID_INVST_AMT: ['Enter an amount above zero.', 'أدخل مبلغاً أكبر من الصفر.'],
        ERR_MIN_INVST_AMT: ['The fund takes no amount as small as this.', 'لا يقبل الصندوق مبلغاً بهذا الصغر.'],
        ERR_AVAIL_BAL_AMT: ['This is more than there is.', 'المبلغ أكبر من المتاح.'],
      },
    },
  },
];

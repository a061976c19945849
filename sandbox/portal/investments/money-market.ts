/*
 * Lets a company buy into money-market funds and sell out of them, with an order given as units,
 * as an amount or, for a sale, as a percentage. The early check and the later effect turn the
 * form's fields into an order through the same helpers, so both judge the same request. The check
 * also writes the resulting amount into the transaction's data; the effect reads the fields afresh
 * and leaves the booking to buy or sell. Units are counted in ten-thousandths and money in
 * smallest units of its currency until a row turns them into text.
 */
import { asTaken, findAccount, lacks } from '../booking';
import { paid } from '../payments/rates';
import { clear, container, currencyFrom, form, goOn, inCurrency, list, needed, type Codes, type Item } from '../build';
import type { Account } from '../data/accounts';
import { daysFromNow } from '../dates';
import { effects } from '../effects';
import type { Ledger } from '../ledger';
import { amountText, unitsOf } from '../money';
import { hidden, section } from '../payments/sections';
import { refusals } from '../refusals';
import type { Call, Rows, Share } from '../share';
import type { Fields } from '../transactions';
import { words, type Pair, type Words } from '../words';
import { accountName } from '../account-label';
import {
  buy,
  cash,
  checkSale,
  findFund,
  findHolding,
  funds,
  holdingsOf,
  investmentAccount,
  sell,
  shareOf,
  unitsText,
  valueOf,
  worth,
  type Fund,
  type Holding,
  type Order,
  type Sale,
} from './funds';

/**
 * The third code is the key that ties the form to its check and its effect, so SUBSCR has to read
 * the same here, in effects.set and in checks.
 */
const subscribe: Codes = ['INVST', 'MMF', 'SUBSCR', 'MMFSUB'];
/**
 * REDMPT plays the same part for sales. The list of accounts also compares it with the function
 * code of a request.
 */
const redeem: Codes = ['INVST', 'MMF', 'REDMPT', 'MMFRED'];

/**
 * Turns typed units into a whole number of ten-thousandths: '1,234.5' loses its comma and becomes
 * 12,345,000. Rounding removes the stray fraction that floating-point multiplication can leave,
 * which matters because BigInt throws on a number that isn't whole. Missing, empty or unreadable
 * text gives 0, and an order for 0 units is refused later.
 */
const tenThousandths = (text: unknown): number => Math.round(Number(String(text ?? '').replaceAll(',', '')) * 10_000) || 0;

const ofMoneyMarket = { FUND_HOUSE: 'Corvexa Funds', FUND_CATEGORY: words('Money market', 'سوق النقد') };

/** Money-market holdings, as their forms call what they have. */
const folio = ({ accounts }: Ledger, each: Holding): Fields => {
  // The holding carries no money account of its own, just the number of the one that is paid when
  // units are sold.
  const { number, fund, balance, invested, paysTo } = each;
  const { currency, least } = fund;
  // The worth and the sum paid in are both in the fund's currency, even if the account that gets
  // the money is kept in another.
  const text = (units: number) => amountText(units, currency);
  // Relies on paysTo naming an account in the ledger. Without one, reading its currency below
  // would throw and the whole list would fail, not just this row.
  const account = accounts.find((one) => one.number === paysTo)!;
  // The gain is today's worth less what was paid in. For the seeded holding of 1,000 units at
  // 10.40 euros that is 10,400.00 less 10,000.00, so 400.00; a fall in price makes it negative.
  return {
    FOLIO_ID: number,
    INVESTMENT_ACC_NO: investmentAccount(each.gcif),
    ...offeredFund(fund),
    UNITS: unitsText(balance),
    WORTH: text(worth(balance, fund)),
    INVESTMENT_AMOUNT: text(invested),
    GAIN_LOSS_AMT: text(worth(balance, fund) - invested),
    MIN_REDEMPTION: text(least / 10),
    MAX_REDEMPTION: '',
    REDEM_CT_OFF: '12:00',
    DEBIT_ACC_NO: accountName(account),
    DEBIT_CURRENCY: account.currency,
  };
};
/** The same of a fund that the company may not have yet. */
const offeredFund = (fund: Fund): Fields => {
  // Prices and limits are stored in smallest units, so they need the fund's own currency to become
  // text with the right number of decimals.
  const text = (units: number) => amountText(units, fund.currency);
  // These fields depend on the fund alone, which is why folio can spread them into the row of a
  // holding and add what the company has.
  return {
    FUND_NAME: fund.name,
    ...ofMoneyMarket,
    FUND_CURRENCY: fund.currency,
    NAV: text(fund.nav),
    NAV_DATE: daysFromNow(0),
    MIN_SUBSCRIPTION: text(fund.least),
    MAX_SUBSCRIPTION: text(fund.least * 1000),
    SUBSR_CT_OFF: '15:00',
  };
};
/**
 * Holdings without units are already left out by holdingsOf, so a fund that was sold completely
 * disappears from this list. The other kinds of fund are shown by the mutual-fund list.
 */
const folios: Rows = ({ ledger, user }) =>
  holdingsOf(ledger, user.gcif)
    .filter(({ fund }) => fund.isMoneyMarket)
    .map((each) => folio(ledger, each));

/**
 * Rows for the lookup that both forms use to choose an account. They are limited to accounts that
 * carry the user's gcif.
 */
const accountsOf: Rows = ({ ledger, user, params }) =>
  ledger.accounts
    .filter(({ gcif }) => gcif === user.gcif)
    .map((account: Account) => {
      // An account without an alias gets an empty text, so ALIAS_NAME is present in the row either
      // way.
      const { number, name, type, currency, balance, overdraft, alias = '' } = account;
      // The same name goes out as CUST_NAME when the request is for a redemption and as NAME
      // otherwise. What is available includes the overdraft: a balance of 100.00 with an overdraft
      // of 50.00 shows 150.00. The time is cut out of the ISO text, so it is hours and minutes in
      // UTC.
      return {
        ORG_ACC_NO: accountName(account),
        PORTAL_ACC_ID: number,
        HOST_ACC_ID: number,
        [params.INPUT_FUNCTION_CODE === redeem[2] ? 'CUST_NAME' : 'NAME']: name,
        ALIAS_NAME: alias,
        ACC_TYPE: type,
        BRANCH_NAME: words('Main branch', 'الفرع الرئيسي'),
        CCY_CODE: currency,
        CREDIT_LIMIT: amountText(overdraft, currency),
        INPUT_AVAILABLE_BAL: amountText(balance + overdraft, currency),
        STATUS_AS_OF: new Date().toISOString().slice(11, 16),
      };
    });
/**
 * Settings that point a lookup field at the list of accounts for one function. The fourth code is
 * dropped, as the widget is addressed by the first three. In folio and accountsOf the same name
 * stands for an account of the ledger.
 */
const account = ([widgetProductCode, widgetSubProductCode, widgetFunctionCode]: Codes) => ({
  widgetId: 'WGT_FUND_ACCOUNTS',
  widgetProductCode,
  widgetSubProductCode,
  widgetFunctionCode,
  dsKeyColumnId: 'ORG_ACC_NO',
  columnType: 'string',
});

/** Without a folio it is the company's first purchase. */
const fundOf = (ledger: Ledger, gcif: string, data: Fields): Fund | undefined =>
  data.FOLIO_ID ? findHolding(ledger, gcif, data.FOLIO_ID)?.fund : findFund(cash.english, data.FUND_NAME);
/**
 * Units win when both fields are filled, and an empty units field falls through to the amount.
 * '100.5' units become 1,005,000 ten-thousandths, which at a price of 10.40 are worth 1,045.20.
 */
const purchaseOf = (data: Fields, { currency }: Fund): Order =>
  data.INVST_UNITS_TXT ? { units: tenThousandths(data.INVST_UNITS_TXT) } : { amount: unitsOf(String(data.INVST_AMOUNT_TXT), currency) };
/** Units with more decimals than the fund counts: rounded, they would be another order than the one that was signed. */
const isTooFine = (units: unknown): boolean => /\.\d{4}0*[1-9]/.test(String(units));
/**
 * Shared by purchase and sale, since both read units through tenThousandths and would round a
 * fifth decimal.
 */
const tooFine = words('The fund counts at most four decimals of a unit.', 'يحتسب الصندوق أربع منازل عشرية للوحدة على الأكثر.');

/**
 * Check for SUBSCR. An empty list lets the order pass; otherwise the list holds the message to
 * show.
 */
function refusePurchase({ ledger, user, data }: Call): Words[] {
  // Has to look at the text as typed, before it is parsed: '1.00006' would be rounded to 1.0001
  // units. '1.00010' passes because the extra zero changes nothing, and so does an empty field.
  if (isTooFine(data.INVST_UNITS_TXT)) return [tooFine];
  // With a folio the fund comes from a holding that the company has, so an unknown or emptied
  // folio yields no fund. Without one, the name is looked up among the cash funds.
  const [fund, debit] = [fundOf(ledger, user.gcif, data), findAccount(ledger, user.gcif, data.INPUT_DEBIT_ACC_NO)];
  if (!fund || !debit) return [refusals.INVALID_DATA];
  // The value is in the fund's currency. For an order in units it is rounded down to the smallest
  // unit of that currency.
  const value = valueOf(purchaseOf(data, fund), fund);
  // The minimum is in the fund's currency as well, so it is compared before anything is converted.
  // A value equal to the minimum is accepted.
  if (value < fund.least) return [refusals.FUND_LEAST];
  // Uses the same conversion as buy, so at unchanged rates the amount shown for approval is the
  // amount that gets booked.
  const taken = paid(value, debit.currency, fund.currency);
  // Changes the transaction's fields in place, and does so before the balance is tested; they are
  // filled in even when the next line refuses the order.
  Object.assign(data, asTaken(taken, debit.currency));
  // Compares in the currency of the paying account, which is why the converted amount is used and
  // not the value.
  return lacks(debit, taken) ? [refusals.FUNDS] : [];
}

// Books the purchase. Nothing from the check is reused except the fields, because the ledger can
// have changed in the meantime.
effects.set('SUBSCR', (ledger, transaction) => {
  const { gcif, data } = transaction;
  const fund = fundOf(ledger, gcif, data);
  const [debit, settles] = [findAccount(ledger, gcif, data.INPUT_DEBIT_ACC_NO), findAccount(ledger, gcif, data.SETTL_PORTAL_ACC_ID)];
  // All three are settled before buy is called, so a missing one ends the order while the ledger
  // is still untouched.
  if (!fund || !debit || !settles) return 'INVALID_DATA';
  // The order is passed on as units or as an amount, just as it was given; buy works out the other
  // side and tests the minimum again.
  const refused = buy(ledger, transaction, debit, fund, purchaseOf(data, fund));
  // A new holding starts out paying to the account that was debited, so the chosen account has to
  // be set after buy. For an existing holding this redirects the proceeds of all its units, not
  // just the new ones. The lookup counts on the purchase having left a balance above zero, since
  // holdingsOf skips empty holdings.
  if (!refused) holdingsOf(ledger, gcif).find((each) => each.fund === fund)!.paysTo = settles.number;
  return refused;
});

/**
 * Reads a sale from the form for both the check and the effect, and gives undefined when the
 * holding or the receiving account can't be found.
 */
function saleIn(ledger: Ledger, gcif: string, data: Fields): Sale | undefined {
  const from = findHolding(ledger, gcif, data.FOLIO_ID);
  // The account's number is tried first, and the text of the visible field serves as the fallback.
  const to = findAccount(ledger, gcif, data.SETTLEMENT_ACC_PORTAL_ID) ?? findAccount(ledger, gcif, data.SETTLEMENT_ACC_NO);
  if (!from || !to) return undefined;
  // The first filled field decides: units, then percentage, then amount. A percentage is rounded
  // down to whole ten-thousandths, so 12.5 percent of 1,000 units is 125.0000, and a percentage up
  // to 100 can't exceed the balance. An amount stays an amount here; selling rounds its units up
  // until they cover it.
  const order = data.REDEEM_UNITS_TXT
    ? { units: tenThousandths(data.REDEEM_UNITS_TXT) }
    : data.REDEEM_PERCENTAGE_TXT
      ? { units: shareOf(from, data.REDEEM_PERCENTAGE_TXT) }
      : { amount: unitsOf(String(data.REDEEM_AMOUNT_TXT), from.fund.currency) };
  // The target here is an account, so the sale pays out money. Changing into another fund is
  // offered by the mutual-fund forms.
  return { from, order, to };
}
/**
 * Check for REDMPT, with the same result as refusePurchase: no messages means that the sale may go
 * on.
 */
const refuseRedemption = ({ ledger, user, data }: Call): Words[] => {
  if (isTooFine(data.REDEEM_UNITS_TXT)) return [tooFine];
  // A sale that couldn't be read is handed on as undefined, which checkSale answers with
  // FUND_LESS.
  return checkSale(data, saleIn(ledger, user.gcif, data));
};
// The sale is read again from the stored fields, and sell repeats the tests on units and locks
// against the ledger as it is at booking.
effects.set('REDMPT', (ledger, transaction) => sell(ledger, transaction, saleIn(ledger, transaction.gcif, transaction.data)));

/**
 * Fields appear in the order in which the labels are written.
 */
const fixed = (labels: Record<string, Pair>): Item[] => Object.entries(labels).map(([id, label]) => ['STATIC', id, label]);
/**
 * The last parameter is the id of the field that holds the currency, not a currency code. That
 * field has to be on the same form.
 */
const money = (id: string, label: Pair, currency = 'FUND_CURRENCY'): Item => ['STATIC_AMOUNT', id, label, inCurrency(currency)];
const hiddenOnes = (...ids: string[]): Item[] => ids.map((id) => ['HIDDEN', id]);
/**
 * Starts each of the three forms. It brings the hidden FUND_CURRENCY, on which the amounts made by
 * money rely unless they name another field.
 */
const fund: Item[] = [
  ...fixed({ FUND_NAME: ['Fund', 'الصندوق'], FOLIO_ID: ['Folio', 'المحفظة'] }),
  money('NAV', ['Price of a unit', 'سعر الوحدة']),
  ['STATIC_DATE', 'NAV_DATE', ['As of', 'بتاريخ']],
  ...hiddenOnes('FUND_CURRENCY', 'INVESTMENT_ACC_NO'),
];
/**
 * For forms about units that the company already has. The purchase form leaves it out, since a row
 * from offeredFund has none of these values.
 */
const held: Item[] = [
  ...fixed({ UNITS: ['Units', 'الوحدات'] }),
  money('INVESTMENT_AMOUNT', ['Paid in', 'المبلغ المستثمر']),
  money('GAIN_LOSS_AMT', ['Gain or loss', 'الربح أو الخسارة']),
];
/**
 * One box that has to be ticked; blankText is the message for leaving it empty. The id is a
 * parameter because the two forms name the box differently.
 */
const terms = (box: string): Item => [
  'CHECKBOX_GROUP',
  box,
  undefined,
  needed({
    choices: { Y: ['The price of a unit may change until then.', 'قد يتغير سعر الوحدة حتى ذلك الحين.'] },
    blankText: words('Please confirm that you have read this.', 'يرجى تأكيد قراءة هذا.'),
  }),
];
/**
 * A panel with a single radio button and the field that goes with it. Reading an order ignores the
 * radio buttons and goes by which field is filled, so a field left over from another way could
 * decide the order.
 */
const way = (composite: string, radio: string, on: string, label: Pair, ...field: Item[]): Item => [
  'PANEL',
  composite,
  undefined,
  { items: [['RADIO_GROUP', radio, undefined, { choices: { [on]: label } }], ...field] },
];
/**
 * Both forms end in the same two buttons.
 */
const sent = { SUBMIT: goOn, CLEAR: clear } as const;

/** Money-market funds: more of one that the company has, or less. */
export const moneyMarket: Share[] = [
  list({
    widget: 'WGT_FUND_ACCOUNTS',
    title: ['Accounts', 'الحسابات'],
    codes: ['INVST', 'MMF', 'SUBSCR'],
    rows: accountsOf,
    columns: [
      ['ORG_ACC_NO', ['Account', 'الحساب']],
      ['CCY_CODE', ['Currency', 'العملة']],
    ],
  }),
  list({
    widget: 'WGT_MMF_SEARCH',
    title: ['Money-market funds to buy', 'صناديق سوق النقد للشراء'],
    // These rows carry no FOLIO_ID. An order without one is matched by the fund's name, so
    // FUND_NAME has to survive into the transaction as it reads here.
    rows: () => funds.filter(({ isMoneyMarket }) => isMoneyMarket).map(offeredFund),
    menu: { MMF_SUBSCRIBE: { label: ['Buy', 'شراء'], needs: 'SAVE_TXN' } },
    columns: [
      ['FUND_NAME', ['Fund', 'الصندوق']],
      ['NAV', ['Price of a unit', 'سعر الوحدة'], 'amount', currencyFrom('FUND_CURRENCY')],
      ['FUND_HOUSE', ['By', 'الشركة المديرة']],
    ],
  }),
  list({
    widget: 'WGT_MMF_HOLDINGS',
    title: ['Your money-market funds', 'صناديق سوق النقد'],
    rows: folios,
    menu: { MMF_DETAILS: ['Details', 'التفاصيل'] },
    columns: [
      ['FUND_NAME', ['Fund', 'الصندوق']],
      ['WORTH', ['Worth', 'القيمة'], 'amount', currencyFrom('FUND_CURRENCY')],
      ['UNITS', ['Units', 'الوحدات'], 'float'],
    ],
  }),
  form({
    id: 'INVESTMENT_DETAILS_FORM',
    title: ['Money-market fund', 'صندوق سوق النقد'],
    items: [...fund, money('WORTH', ['Worth', 'القيمة']), ...held],
  }),
  container({
    id: 'INVESTMENT_DETAILS_CONTR',
    form: 'INVESTMENT_DETAILS_FORM',
    codes: ['INVST', 'MMF', 'VSBLTY', 'MMFDTL'],
    exit: 'CLOSE',
    buttons: {
      SUBSCRIBE: { label: ['Buy more', 'شراء المزيد'], needs: 'SAVE_TXN' },
      REDEEM: { label: ['Sell', 'بيع'], needs: 'SAVE_TXN' },
    },
  }),
  form({
    id: 'FUND_SUBSCRIPTION',
    title: ['Buy into a money-market fund', 'شراء وحدات صندوق سوق النقد'],
    about: {
      to: 'FUND_NAME',
      account: 'FOLIO_ID',
      credit: 'INVST_AMOUNT_TXT',
      also: ['INVST_UNITS_TXT', 'INPUT_SETTL_ACC_NO', 'DIVIDEND_OPTION'],
    },
    items: [
      ...fund,
      money('MIN_SUBSCRIPTION', ['At least', 'الحد الأدنى']),
      money('MAX_SUBSCRIPTION', ['At most', 'الحد الأقصى']),
      ...fixed({ SUBSR_CT_OFF: ['Today until', 'اليوم حتى'] }),
      way(
        'SUBSR_TYPE_COMP2',
        'INVST_AMOUNT_RADIO',
        'IA',
        ['For an amount', 'بمبلغ'],
        ['AMOUNT', 'INVST_AMOUNT_TXT', ['Amount', 'المبلغ'], inCurrency('FUND_CURRENCY')],
      ),
      way(
        'SUBSR_TYPE_COMP1',
        'INVST_UNITS_RADIO',
        'IU',
        ['So many units', 'بعدد وحدات'],
        ['TEXT', 'INVST_UNITS_TXT', ['Units', 'الوحدات'], { maxLength: 18 }],
      ),
      section(
        'FUND_PAYS',
        ['Accounts', 'الحسابات'],
        ['EDITABLE_LOOKUP', 'INPUT_DEBIT_ORG_ACC_NO', ['Pay from', 'الدفع من'], needed(account(subscribe))],
        money('AVAIL_BAL', ['Available', 'المتاح'], 'DEBIT_CCY'),
        money('INPUT_DEBIT_AMOUNT', ['Leaves the account', 'يخصم من الحساب'], 'INPUT_DEBIT_CURRENCY'),
        ...hiddenOnes('INPUT_DEBIT_ACC_NO', 'DEBIT_CCY', 'INPUT_DEBIT_CURRENCY'),
        [
          'CHECKBOX_GROUP',
          'DEFAULT_TO_DEBIT',
          undefined,
          { choices: { D: ['What is sold later goes back there', 'تعود حصيلة البيع لاحقاً إليه'] } },
        ],
        [
          'EDITABLE_LOOKUP',
          'INPUT_SETTL_ACC_NO',
          ['What is sold later goes to', 'حساب حصيلة البيع'],
          needed({ ...hidden, ...account(subscribe) }),
        ],
        ...hiddenOnes('SETTL_PORTAL_ACC_ID'),
      ),
      [
        'FIELD-SET',
        'DIVIDEND_OPTION_FLDSET',
        ['Dividends', 'الأرباح الموزعة'],
        {
          ...hidden,
          items: [
            [
              'RADIO_GROUP',
              'DIVIDEND_OPTION',
              undefined,
              { ...hidden, choices: { DR: ['They buy more units', 'تُشترى بها وحدات إضافية'], DP: ['They are paid out', 'تُصرف'] } },
            ],
          ],
        },
      ],
      terms('TRMSCONDITIONS_CHECKBOX'),
    ],
  }),
  container({ id: 'FUND_SUBSCR_CONTR', form: 'FUND_SUBSCRIPTION', codes: subscribe, buttons: sent }),
  form({
    id: 'FUND_REDEMPTION',
    title: ['Sell from a money-market fund', 'بيع من صندوق سوق النقد'],
    about: {
      to: 'SETTLEMENT_ACC_NO',
      account: [],
      from: 'FUND_NAME',
      also: ['FOLIO_ID', 'REDEEM_UNITS_TXT', 'REDEEM_PERCENTAGE_TXT'],
      purpose: 'REMARKS',
    },
    items: [
      ...fund,
      ...held,
      money('MIN_REDEMPTION', ['At least', 'الحد الأدنى']),
      ...fixed({ REDEM_CT_OFF: ['Today until', 'اليوم حتى'] }),
      way(
        'REDEEM_TYPE_COMP1',
        'REDEEM_UNITS_RADIO',
        'Y',
        ['So many units', 'بعدد وحدات'],
        ['TEXT', 'REDEEM_UNITS_TXT', ['Units', 'الوحدات'], { maxLength: 18 }],
      ),
      way(
        'REDEEM_TYPE_COMP2',
        'REDEEM_PERCENTAGE_RADIO',
        'Y',
        ['A share of it', 'بنسبة منه'],
        ['TEXT', 'REDEEM_PERCENTAGE_TXT', ['Percent', 'بالمئة'], { maxLength: 6 }],
      ),
      way(
        'REDEEM_TYPE_COMP3',
        'REDEEM_AMOUNT_RADIO',
        'Y',
        ['For an amount', 'بمبلغ'],
        ['AMOUNT', 'REDEEM_AMOUNT_TXT', ['Amount', 'المبلغ'], inCurrency('FUND_CURRENCY')],
      ),
      ['EDITABLE_LOOKUP', 'SETTLEMENT_ACC_NO', ['The money goes to', 'حساب المبلغ'], needed(account(redeem))],
      money('INPUT_DEBIT_AMOUNT', ['Amount', 'المبلغ'], 'INPUT_DEBIT_CURRENCY'),
      money('INPUT_CREDIT_AMOUNT', ['Reaches the account', 'يصل إلى الحساب'], 'INPUT_CREDIT_AMOUNT_CURR'),
      ...hiddenOnes('INPUT_CREDIT_AMOUNT_CURR', 'SETTLEMENT_ACC_PORTAL_ID', 'INPUT_DEBIT_CURRENCY'),
      ['TEXTAREA', 'REMARKS', ['Remark', 'ملاحظة'], { maxLength: 120 }],
      terms('ACCEPTANCE_BOX'),
    ],
  }),
  container({ id: 'FUND_REDEMPTION_CONTR', form: 'FUND_REDEMPTION', codes: redeem, buttons: sent }),
  {
    checks: { SUBSCR: refusePurchase, REDMPT: refuseRedemption },
    functions: { INVSACOP: { PRODUCT: 'INVST', SUBPROD: 'MMF', FUNCTION: 'INVSACOP' } },
    texts: {
      // For a bank that doesn't describe the place with a holding's details.
      PELMOR: { LBL_BUY_MORE: ['Buy more', 'شراء المزيد'], LBL_SELL: ['Sell', 'بيع'] },
      investment: {
        FUND_EXISTING_SUBSCRIPTION: ['Buy more of this fund', 'شراء المزيد من هذا الصندوق'],
        LBL_ZERO_UNITS_ERROR: ['Enter units above zero.', 'أدخل عدداً أكبر من الصفر.'],
        LBL_ZERO_AMNT_ERROR: ['Enter an amount above zero.', 'أدخل مبلغاً أكبر من الصفر.'],
        LBL_MIN_MAX_SUBSCR_ERROR: ['The fund takes no such amount.', 'لا يقبل الصندوق هذا المبلغ.'],
        ERR_REDEEM_UNIT_ZERO_CHK: ['Enter units above zero.', 'أدخل عدداً أكبر من الصفر.'],
        ERR_REDEEM_UNITS_TXT_RANGE: ['These are more units than you have.', 'العدد أكبر مما تملك.'],
        ERR_REDEEM_AMOUNT_ZERO_CHK: ['Enter an amount above zero.', 'أدخل مبلغاً أكبر من الصفر.'],
        ERR_REDEEM_AMOUNT_TXT_RANGE: [
          'This is more than there is, or less than the fund takes.',
          'المبلغ أكبر من المتاح أو أقل من الحد الأدنى.',
        ],
        ERR_REDEEM_PERCENTAGE_TXT_RANGE: ['Enter a share from 1 to 100.', 'أدخل نسبة من 1 إلى 100.'],
      },
    },
  },
];

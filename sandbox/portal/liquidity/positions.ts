/*
 * Answers the portal's request for cash positions: what the user's accounts hold today or are
 * expected to hold later, both in their own currency and converted to the one the request names.
 * `positions` chooses the shape of the reply by `VIEW`, groups the accounts by firm and sums them;
 * amounts stay numbers until `shown` turns each finished sum into text. The form widgets exported
 * beside the reply carry no figures themselves.
 */
import { accountName } from '../account-label';
import { ownAccounts } from '../accounts/balances';
import { list } from '../build';
import type { Account } from '../data/accounts';
import { daysFromNow } from '../dates';
import type { Ledger } from '../ledger';
import { amountText, inGroups } from '../money';
import { received } from '../payments/rates';
import type { Answer, Call, Share } from '../share';
import type { Fields } from '../transactions';
import { words, type Pair, type Words } from '../words';
import { balanceExpected } from './ahead';
import { now } from './structures';

/** Which firm of the company an account belongs to. */
const entityOf = ({ currency, gcif }: Account): Words =>
  gcif !== 'CEDAR'
    ? words('Harbour Foods', 'الميناء للأغذية')
    : ['AED', 'KWD', 'EGP'].includes(currency)
      ? words('Cedar Gulf', 'الأرز الخليج')
      : words('Cedar Trading', 'الأرز للتجارة');

/**
 * The name becomes part of field names: `OneWk` gives `OneWk` on an account, `OneWkTotal` on a
 * currency, `OneWkTotalSum` on a firm and the label `LBL_TOTAL_OneWk`. The order matters too,
 * because `periods` picks its entries by position.
 */
const horizons: [name: string, days: number, text: Pair][] = [
  ['curr', 0, ['Today', 'اليوم']],
  ['OneD', 1, ['1 day', 'يوم']],
  ['OneWk', 7, ['1 week', 'أسبوع']],
  ['TwoWk', 14, ['2 weeks', 'أسبوعان']],
  ['OneMon', 30, ['1 month', 'شهر']],
  ['TwoMon', 61, ['2 months', 'شهران']],
  ['NineMon', 274, ['9 months', '9 أشهر']],
  ['TwelveMon', 365, ['12 months', '12 شهراً']],
];

/**
 * Zero days is falsy, so today's figure is the account's present balance and no forecast is made.
 * The result is in the account's own currency.
 */
const balanceOn = (ledger: Ledger, account: Account, days: number): number =>
  days ? balanceExpected(ledger, account, daysFromNow(days)) : account.balance;

const shown = (units: number, currency: string): string => inGroups(amountText(units, currency));
/**
 * Groups come in the order in which their keys first appear: EUR, USD, EUR gives EUR with two
 * accounts, then USD with one. The key must be a string, since a Set would take two equal objects
 * for different keys; hence the firms are grouped by their English name. No group is empty, so
 * callers may read `accounts[0]`.
 */
const grouped = (accounts: Account[], keyOf: (account: Account) => string): [string, Account[]][] =>
  [...new Set(accounts.map(keyOf))].map((key) => [key, accounts.filter((account) => keyOf(account) === key)]);

function positions({ ledger, user, params }: Call) {
  // Every converted figure is in this currency, `TOTAL_EquiInUSD` included, whatever the field's
  // name says.
  const into = params.CURRENCY_CD;
  const own = ownAccounts({ ledger, user });
  // Each account is converted before anything is added up, because balances in different
  // currencies have no common sum.
  const worth = (account: Account, days: number) => received(balanceOn(ledger, account, days), account.currency, into);
  const sum = (accounts: Account[], of: (account: Account) => number) => accounts.reduce((all, account) => all + of(account), 0);
  /** Figures by horizon; a group of several currencies has only what they are worth. */
  const ahead = (accounts: Account[], ending: string, currency?: string): Fields =>
    Object.fromEntries(
      horizons.map(([name, days]) => [
        name + ending,
        currency
          ? shown(
              sum(accounts, (account) => balanceOn(ledger, account, days)),
              currency,
            )
          : shown(
              sum(accounts, (account) => worth(account, days)),
              into,
            ),
      ]),
    );
  // `days` decides only `BalByBaseCCY` and `EquinCCY`; the fields from `ahead` cover all the
  // horizons whichever day is asked for.
  const row =
    (days: number) =>
    (account: Account): Fields => ({
      Account: account.number,
      AccountName: accountName(account),
      BankName: 'Corvexa',
      BranchName: words('Main branch', 'الفرع الرئيسي'),
      ACC_CACHE_MAP_KEY: account.number,
      BalByBaseCCY: shown(balanceOn(ledger, account, days), account.currency),
      EquinCCY: shown(worth(account, days), into),
      ...ahead([account], '', account.currency),
    });
  // Three levels: firm, currency, account. A firm may mix currencies, so its `ahead` gets no
  // currency and falls back to converted sums, while a currency group passes its code and keeps
  // its own units.
  const entities = (days: number) =>
    grouped(own, (account) => entityOf(account).english).map(([, accounts]) => ({
      entityName: entityOf(accounts[0]),
      TOTAL_EQUI_AMT: shown(
        sum(accounts, (account) => worth(account, days)),
        into,
      ),
      rateExist: 'true',
      ...ahead(accounts, 'TotalSum'),
      currencies: grouped(accounts, ({ currency }) => currency).map(([ccyCode, same]) => ({
        ccyCode,
        TOTAL_BalBaseCur: shown(
          sum(same, (account) => balanceOn(ledger, account, days)),
          ccyCode,
        ),
        TOTAL_EquiInUSD: shown(
          sum(same, (account) => worth(account, days)),
          into,
        ),
        rateExist: 'true',
        ...ahead(same, 'Total', ccyCode),
        accounts: same.map(row(days)),
      })),
    }));
  // The slice takes entries 1 to 4: one day, one week, two weeks and one month. There is no
  // currency level here, so each account carries its own `ccyCode`.
  const periods = () =>
    horizons.slice(1, 5).map(([, days, text]) => ({
      periodName: words(...text),
      TOT_EQUI_PRD_AMT: shown(
        sum(own, (account) => worth(account, days)),
        into,
      ),
      entities: grouped(own, (account) => entityOf(account).english).map(([, accounts]) => ({
        entityName: entityOf(accounts[0]),
        TOT_EQUI_ENTY_AMT: shown(
          sum(accounts, (account) => worth(account, days)),
          into,
        ),
        accounts: accounts.map((account) => ({ ...row(days)(account), ccyCode: account.currency })),
      })),
    }));
  // A missing or unknown `VIEW` gets today's entities. The 30 days are the same as the `OneMon`
  // horizon, and agree with the label "In a month, by currency".
  return params.VIEW === 'PROJECTED_ENTITY_VIEW'
    ? { Period: periods() }
    : { Entities: entities(params.VIEW === 'PROJECTED_CURRENCY_VIEW' ? 30 : 0) };
}

const answer: Answer = (call) => ({
  success: 'true',
  ...positions(call),
  CURRENCY_LIST: ['EUR', 'USD', 'GBP', 'AED'],
  RATE_CARD: 'OWN',
  RATE_CARD_TYPE: 'I',
  LAST_UPDATED: now(),
});

/** The portal has the form, and draws it. */
const position = (name: string, title: Pair): Share =>
  list({
    widget: `WGT_${name}`,
    title,
    kind: 'FORM',
    // The figures reach the form through the `GET_CASH_POSITION CASHPOS` reply instead.
    rows: () => [],
    columns: [],
    more: { FLD_DATA_SRC_ID: `FORM_${name}`, FLD_TOOLS_LIST: '' },
  });

export const cashPositions: Share[] = [
  position('CURRENT_DAY', ['Cash today', 'النقد اليوم']),
  position('CROSS_ENTITY', ['Cash in all companies', 'النقد في كل الشركات']),
  position('PROJECTED_CURRENCY_VIEW', ['Cash ahead', 'النقد المتوقع']),
  {
    functions: { CASHPOS: { PRODUCT: 'LQDY', SUBPROD: 'CASHPOS', FUNCTION: 'CASHPOS' } },
    replies: { 'GET_CASH_POSITION CASHPOS': answer },
    texts: {
      CUSER: {
        LBL_CASH_POS_TODAY: ['Cash today', 'النقد اليوم'],
        LBL_CASH_POS_ENTITIES: ['Cash in all companies', 'النقد في كل الشركات'],
        LBL_CASH_POS_HEADER_BY_CCY: ['In a month, by currency', 'بعد شهر حسب العملة'],
        LBL_CASH_POS_HEADER_BY_PERIOD: ['By period', 'حسب الفترة'],
        LBL_BAL_BY_BSE_CCY: ['Balance', 'الرصيد'],
        LBL_EQUI_IN_CCY: ['In', 'بعملة'],
        LBL_EXP_ALL: ['Open all', 'توسيع الكل'],
        LBL_CLP_ALL: ['Close all', 'طي الكل'],
        LBL_REFRESH: ['Refresh', 'تحديث'],
        CASHPOS_LAST_UPDATED: ['As of', 'كما في'],
        ...Object.fromEntries(horizons.map(([name, , text]) => [`LBL_TOTAL_${name}`, text])),
        ENTL_NOACC_ERR: ['You may see none of the accounts.', 'لا يمكنك رؤية أي حساب.'],
        SYS_ERR: ['This is not available now.', 'هذا غير متاح الآن.'],
        ERR_SETUP_FX_RATES: ['The bank has no exchange rates for you.', 'لا توجد أسعار صرف متاحة لك.'],
      },
    },
  },
];

// The details of an account, a deposit and a loan, where the bank doesn't describe their forms.
import { text } from '../shell/ask';
import { combo, embedded, hidden, inCurrency, item, readDays, readOnly, section, wordsOf } from '../shell/items';
import { usualWindow } from '../shell/window';
import type { ItemMetadata } from '../../framework/forms/items';

/**
 * These ids name the forms and are also the bundles in which the titles and the words of the
 * combos are looked up.
 */
const ACCOUNT = 'FORM_ACCSUM_DETAIL';
const DEPOSIT = 'FORM_DPACSVS_DETAIL';
const LOAN = 'FORM_LOANISS_DETAIL';
/**
 * Shared by the deposit and the loan. The account's combo has its own keys, DT1 to DT5.
 */
const periods = ['Current Month', 'Last Month', 'Last 12 Months'];

/**
 * The first argument is the name of the field that holds the currency, not a currency code. Each
 * window below therefore also lists that field among its hidden items; a new group of amounts with
 * another currency field needs the same.
 */
const amounts = (currency: string, ...ids: string[]): ItemMetadata[] =>
  ids.map((itemId) => item('STATIC_AMOUNT', itemId, inCurrency(currency)));
/**
 * A group with a single choice. The value repeats the key unless it is given: PERIOD yields the
 * key and value PERIOD, while OWN_DATES_Y in the loan's window yields the value Y.
 */
const option = (itemType: string, itemId: string, key: string, value = key): ItemMetadata =>
  item(itemType, itemId, { displayNmKey: '', rawKeys: [key], rawValues: [value] });

// Period and dates are two radio groups with one option each, not one group with two. So they have
// separate item ids, RADIO_FIRST and RADIO_SECOND, and code that reads the choice has to look at
// both.
usualWindow({
  formId: ACCOUNT,
  title: text('LBL_ACCOUNT_DETAIL_WIN', ACCOUNT),
  items: [
    section(
      'BALANCE_FS',
      ...amounts('OD_CCY_CODE', 'AVAIL_BAL_INFO', 'CURRENT_BAL', 'CREDIT_LINE', 'RESERVED_BALANCE', 'FLOOD_AMOUNT'),
      item('HYPERLINK', 'REFRESH_BALANCE'),
    ),
    section(
      'STATEMENT_FS',
      option('RADIO_GROUP', 'RADIO_FIRST', 'PERIOD'),
      combo('FILTER_COMBO', ['DT1', 'DT2', 'DT3', 'DT4', 'DT5'], wordsOf(ACCOUNT)),
      option('RADIO_GROUP', 'RADIO_SECOND', 'DATES'),
      item('DATE', 'FILTER_FROMDATE'),
      item('DATE', 'FILTER_TODATE'),
      embedded('WGT_STMT_DETAIL'),
      combo('FILTER_DOWNLOAD', ['PDF', 'XLS', 'OFX'], wordsOf(ACCOUNT)),
    ),
    section('ACCOUNT_FS', ...readOnly('OD_ACC_NAME', 'OD_ACC_NO', 'OD_IBAN_ACC_NO', 'BANKNAME', 'BRANCH_NAME', 'COUNTRY')),
    ...hidden('OD_CCY_CODE'),
  ],
  containers: { CON_FORM_ACCSUM_DETAIL: ['STATEMENT'] },
});

// The items stand directly in the window, without sections. The embedded list gets an item id of
// its own, DEPOSIT_TXN_SUM, which differs from its widget id, so the two can't be used
// interchangeably.
usualWindow({
  formId: DEPOSIT,
  title: text('LBL_DEPOSIT_DETAIL_WIN', DEPOSIT),
  items: [
    ...readOnly('DEPOSIT_NAME', 'Deposit_Ref_No', 'STATUS_DESC', 'INTEREST_RATE'),
    ...amounts('DEPOSIT_CCY', 'DEPOSIT_AMOUNT', 'INTEREST_EARNED', 'INS_CST'),
    ...readDays('START_DATE', 'MATURITY_DATE'),
    combo('SYS_OPTION', periods, wordsOf(DEPOSIT)),
    embedded('WGT_DEPOSIT_TXN', { itemId: 'DEPOSIT_TXN_SUM' }),
    ...hidden('DEPOSIT_CCY'),
  ],
  containers: { CON_FORM_DPACSVS_DETAIL: [] },
});

// Both sections take their currency from RES_CCY_CD, which is why it is hidden once, outside them.
// Here a single checkbox with the value Y stands beside the period and the two dates, where the
// account's window has two radio groups.
usualWindow({
  formId: LOAN,
  title: text('LBL_LOAN_DETAIL_WIN', LOAN),
  items: [
    section(
      'LOAN_FS',
      ...readOnly('RES_FIRST_NAME', 'RES_LEGACY_NO', 'RES_LOAN_TYPE', 'RES_INT_RATE'),
      ...readDays('RES_ACC_OPEN_DT', 'RES_CLOSE_DT'),
      ...amounts('RES_CCY_CD', 'RES_OUTSTAND_LOAN_AMT', 'RES_LIMIT', 'RES_OVERDUE_AMT'),
    ),
    section(
      'LOAN_PAY_FS',
      ...amounts('RES_CCY_CD', 'RES_NXT_PAYMENT_AMT', 'RES_LST_PAYMENT_AMT'),
      ...readDays('RES_NXT_PAYMENT_DT'),
      ...readOnly('RES_FRQ', 'RES_NO_INST_PAID', 'RES_TERM'),
      option('CHECKBOX_GROUP', 'OWN_DATES', 'OWN_DATES_Y', 'Y'),
      combo('FILTER_COMBO', periods, wordsOf(LOAN)),
      item('DATE', 'DATE1'),
      item('DATE', 'DATE2'),
      embedded('WGT_LOAN_TXN', { itemId: 'LOAN_TXN_SUM' }),
    ),
    ...hidden('RES_CCY_CD'),
  ],
  containers: { CON_FORM_ISLAM_LOANSUM_DETAIL: [] },
});

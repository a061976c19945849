/*
 * Works out the last thirty days of one account, with totals and the balance before them. `bookOf`
 * finds the account among the company's own, filters its statement by date, turns the amounts into
 * signed units and derives the totals from those. The account's details are repeated on each line,
 * so an account without lines in that time gives an empty result. The labels and the help text for
 * the page are registered at the end.
 */
import { rowMenu } from '../build';
import { statement } from '../data/statements';
import { dateOrder, daysFromNow } from '../dates';
import { amountText, unitsOf } from '../money';
import type { Call, Share } from '../share';
import type { Fields } from '../transactions';
import { words } from '../words';
import { ownAccounts } from './balances';

/** An amount with its sign, in the currency's smallest unit. */
export const signed = (amount: unknown, currency: string): number =>
  unitsOf(String(amount).replace('-', ''), currency) * (String(amount).startsWith('-') ? -1 : 1);

/** The last thirty days of an account, each line with all that there is to say of the account. */
export function bookOf(call: Call): Fields[] {
  const { ACCT_NBR, BRANCH_ID, DRILL_DOWN_KEY } = call.params;
  const account = ownAccounts(call).find(({ number }) => number === ACCT_NBR);
  // An account is known by its number and its branch.
  if (!account || !(BRANCH_ID || DRILL_DOWN_KEY)) return [];
  const { name, number, currency, balance, overdraft } = account;
  // Dates are texts, so they are compared through `dateOrder`. The day thirty days ago is still
  // included.
  const first = dateOrder(daysFromNow(-30));
  // Turns the order of the statement round. This has to come before `units` is made, because the
  // two arrays are matched by index later.
  const lines = statement(account, call.ledger.transactions)
    .filter(({ TRANSACTION_DATE }) => dateOrder(String(TRANSACTION_DATE)) >= first)
    .toReversed();
  // Signed numbers in the order of `lines`: `units[index]` belongs to `lines[index]`. Sorting or
  // filtering one without the other would put wrong amounts on the lines.
  const units = lines.map(({ TXN_AMOUNT }) => signed(TXN_AMOUNT, currency));
  const sum = (some: number[]) => some.reduce((total, each) => total + each, 0);
  // An amount of zero counts as a credit, which agrees with DRCR_IND below.
  const [credits, debits] = [units.filter((each) => each >= 0), units.filter((each) => each < 0)];
  // The opening balance is worked backwards from the present one. With a balance of 100000 units
  // and lines of +20000 and -5000, the sum is 15000 and the opening balance 85000. The debits add
  // up to -5000 and are negated, so that they show as a positive 5000. What is available includes
  // the overdraft. The time of the last update is the hour and minute in UTC, cut from the ISO
  // text.
  const ofAccount = {
    ACC_NM: name,
    ACCT_NBR: number,
    CNTRY_NAM: words('Germany', 'ألمانيا'),
    BANK_NM: 'Corvexa',
    CCY_CD: currency,
    BRANCH_ID: '001',
    LST_INFO_UPD_DTT: `${daysFromNow(0)} ${new Date().toISOString().slice(11, 16)}`,
    ENTL_ACTIONS_LIST: call.user.rights.includes('make') ? 'BOKING' : '',
    OPENING_LGR: amountText(balance - sum(units), currency),
    CURR_LGR: amountText(balance, currency),
    CLS_AVAIL: amountText(balance + overdraft, currency),
    TOT_CR_AMT: amountText(sum(credits), currency),
    TOT_DR_AMT: amountText(-sum(debits), currency),
    TOTAL_CREDITS_CNT: String(credits.length),
    TOTAL_DEBITS_CNT: String(debits.length),
  };
  // The amount goes out without its sign, and DRCR_IND carries the direction instead: -5000 units
  // become DR with the amount of 5000.
  return lines.map((line, index) => ({
    ...ofAccount,
    CURR_DT: line.TRANSACTION_DATE,
    VALUE_DT: line.VALUE_DATE,
    TXN_NARRATION: line.DESCRIPTION,
    CUST_REF_NO: '',
    BNK_REF_NO: line.TXN_REF_NUM,
    DRCR_IND: units[index] < 0 ? 'DR' : 'CR',
    TXN_AMT: amountText(Math.abs(units[index]), currency),
  }));
}

export const detailView: Share[] = [
  rowMenu('WGT_LIQPOS_SEC', { ACCOUNT_BOOK: ['Transactions with totals', 'الحركات مع المجاميع'] }),
  {
    help: {
      'Account_Details_Help.htm': [
        ['Account details', 'تفاصيل الحساب'],
        ['The available balance is what you can spend now.', 'الرصيد المتاح هو ما يمكنك إنفاقه الآن.'],
      ],
    },
    texts: {
      CUSER: {
        TITLE_ACC_DTL: ['Account', 'الحساب'],
        LBL_ACC_NM: ['Name', 'الاسم'],
        LBL_ACCT_NBR: ['Number', 'الرقم'],
        LBL_CNTRY_NAM: ['Country', 'البلد'],
        LBL_BANK_NM: ['Bank', 'البنك'],
        LBL_CCY_CD: ['Currency', 'العملة'],
        LBL_LST_INFO_UPD_DTT: ['As of', 'حتى'],
        LBL_BUS_DATE: ['Date', 'التاريخ'],
        LBL_VAL_DATE: ['Value date', 'تاريخ القيد'],
        LBL_DESC: ['Description', 'الوصف'],
        LBL_BNK_REF: ['Reference', 'المرجع'],
        LBL_CR_AMT: ['In', 'دائن'],
        LBL_DB_AMT: ['Out', 'مدين'],
        LBL_BAL: ['Balance', 'الرصيد'],
        LBL_OPENING_LEDGER_BAL_AMT: ['Balance before', 'الرصيد قبلها'],
        LBL_TOTALS: ['Together', 'المجموع'],
        LBL_TEMPLATE_NO_OF_ITMS: ['Number of transactions', 'عدد الحركات'],
        LBL_CURR_LEDG: ['Balance now', 'الرصيد الحالي'],
        LBL_CLS_AVAIL: ['Available', 'الرصيد المتاح'],
        LBL_INI_INVST: ['Book a deposit', 'ربط وديعة'],
        LBL_SAV_PDF: ['Save as PDF', 'حفظ بصيغة PDF'],
      },
    },
  },
];

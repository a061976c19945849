// The companies' other holdings: accounts at other banks, deposits, loans and cards. Amounts in smallest units.
import { movedAt } from '../booking';
import { dateText, daysFromNow } from '../dates';
import type { Ledger } from '../ledger';
import { received } from '../payments/rates';
import { amountText, decimalPlaces, defaultCurrency, unitsOf } from '../money';
import type { Call } from '../share';
import type { Fields } from '../transactions';
import { words, type Words } from '../words';
import { cards, spentOn } from '../cards/ledger';
import { current, masked, type Account } from './accounts';

/**
 * The gcif says which company holds it; of() selects by that.
 */
interface Held {
  gcif: string;
  id: string;
  name: Words;
  currency: string;
}

/** An account at another bank. */
export interface ExternalAccount extends Account {
  bank: string;
  bic: string;
  iban: string;
}
/**
 * Fills in what these accounts share: they are current accounts without an overdraft. The balance
 * is in smallest units, so 22_410_90 means 22,410.90 EUR.
 */
const external = (
  gcif: string,
  number: string,
  name: Words,
  currency: string,
  balance: number,
  bank: string,
  bic: string,
  iban: string,
): ExternalAccount => ({ gcif, number, name, type: current, currency, balance, overdraft: 0, bank, bic, iban });
/**
 * A function, so that each call gives new account objects. The loans below are one shared list
 * instead, which works because repayments are calculated from the ledger and not written into
 * them.
 */
export const seededElsewhere = (): ExternalAccount[] => [
  external(
    'CEDAR',
    'X001',
    words('Istanbul office', 'مكتب إسطنبول'),
    'EUR',
    22_410_90,
    'Anatolia Commercial',
    'ANCOTRISXXX',
    'TR330006100519786457841326',
  ),
  external('CEDAR', 'X002', words('Dubai sales', 'مبيعات دبي'), 'AED', 96_755_00, 'Creek Bank', 'CRBKAEADXXX', 'AE070331234567890123456'),
  external(
    'HARBOUR',
    'X003',
    words('Rotterdam depot', 'مستودع روتردام'),
    'EUR',
    14_020_35,
    'Maas Bank',
    'MAASNL2AXXX',
    'NL91ABNA0417164300',
  ),
];

interface Loan extends Held {
  approved: number;
  /** Paid back each month, and how often so far. */
  instalment: number;
  paid: number;
  /**
   * Percent as text, for display only: no interest enters the calculation of what is left.
   */
  rate: string;
}
const loans: Loan[] = [
  {
    gcif: 'CEDAR',
    id: 'L70011',
    name: words('Warehouse', 'المستودع'),
    currency: 'EUR',
    approved: 240_000_00,
    instalment: 4_000_00,
    paid: 22,
    rate: '4.35',
  },
  {
    gcif: 'CEDAR',
    id: 'L70028',
    name: words('Delivery vans', 'شاحنات التوصيل'),
    currency: 'EUR',
    approved: 54_000_00,
    instalment: 1_500_00,
    paid: 9,
    rate: '5.10',
  },
  {
    gcif: 'HARBOUR',
    id: 'L70033',
    name: words('Cold store', 'مخزن التبريد'),
    currency: 'GBP',
    approved: 120_000_00,
    instalment: 2_500_00,
    paid: 14,
    rate: '4.80',
  },
];

/**
 * Rows of loans and cards show this country whichever company holds them.
 */
const germany = words('Germany', 'ألمانيا');
const branch = words('Main branch', 'الفرع الرئيسي');
/**
 * Gives a new list, empty for a company that holds nothing, so the rows made from it are then
 * empty too.
 */
const of = <Kind extends { gcif: string }>(all: readonly Kind[], gcif: string): Kind[] => all.filter((each) => each.gcif === gcif);

/** The currency that the user looks at everything in: the settings offer all of them. */
export const wantedIn = ({ params: { CURRENCY_CD = '' } }: Call): string =>
  Object.hasOwn(decimalPlaces, CURRENCY_CD) ? CURRENCY_CD : defaultCurrency;

/** The same amount in another currency, as the lists of a portfolio show it. */
export const equivalent = (units: number, currency: string, wanted: string): Fields => {
  // Converts the size alone and puts the sign back afterwards, so a debt and a credit of the same
  // size get the same figure. An amount already in the wanted currency skips the conversion and
  // its rounding.
  const worth = currency === wanted ? units : Math.sign(units) * received(Math.abs(units), currency, wanted);
  return { EQV_AMT: amountText(worth, wanted), EQV_CCY: wanted };
};

/**
 * No bookings are read for these accounts. The previous day's balance is a fixed 310.00 below the
 * current one: 22,410.90 gives 22,100.90. The bank code is the first four letters of the BIC, ANCO
 * for ANCOTRISXXX.
 */
export const externalRows = ({ elsewhere }: Ledger, gcif: string, wanted = 'EUR'): Fields[] =>
  of(elsewhere, gcif).map(({ number, name, type, currency, balance, bank, bic, iban }) => ({
    OD_PORTAL_ACC_ID: number,
    OD_PORTAL_ACC_NO: number,
    OD_CCY_CODE: currency,
    EXT_ACC_NUMBER: masked(iban),
    EXT_CURRENCY: currency,
    EXT_ACC_NAME: name,
    EXT_BANK_NAME: bank,
    EXT_BANK_CODE: bic.slice(0, 4),
    EXT_BIC: bic,
    EXT_IBAN_NUMBER: iban,
    EXT_BRANCH_NAME: branch,
    EXT_ACC_TYPE: type,
    EXT_AVAILABLE_BALANCE_AMT: amountText(balance, currency),
    CURRENT_BALANCE: amountText(balance, currency),
    PREV_DAY_BAL_AMT: amountText(balance - 310_00, currency),
    CREDIT_LINE: amountText(0, currency),
    RESERVED_BALANCE: amountText(0, currency),
    FLOAT_AMOUNT: amountText(0, currency),
    SUB_PRODUCT: 'EXACCSUM',
    OD_FUNCTION_CODE: 'RMIFT',
    ...equivalent(balance, currency, wanted),
  }));

/** What approved payments of the portal have paid back, beside the monthly instalments. */
const paidBack = ({ transactions }: Ledger, { id, currency }: Loan) =>
  transactions
    .filter(({ data, booking, functionCode }) => booking && functionCode === 'CRLPT' && data.LOAN_PORTAL_ACC_ID === id)
    .map((payment) => {
      // The credited amount goes first, since the loan receives that one. Only if it is empty does
      // the debited amount count, and it is then read in the loan's currency as well.
      const { INPUT_CREDIT_AMOUNT, INPUT_DEBIT_AMOUNT } = payment.data;
      return { on: dateText(movedAt(payment)), units: unitsOf(String(INPUT_CREDIT_AMOUNT || INPUT_DEBIT_AMOUNT), currency) };
    });

/**
 * For L70011 that is 240,000 less 22 times 4,000, so 152,000; a booked portal payment of 2,000
 * brings it to 150,000. It is worked out anew at each call, and loanLines has to use the same
 * parts to arrive at the same sum.
 */
const outstanding = (ledger: Ledger, loan: Loan): number =>
  loan.approved - loan.instalment * loan.paid - paidBack(ledger, loan).reduce((sum, { units }) => sum + units, 0);

export const loanRows = (ledger: Ledger, gcif: string, wanted = 'EUR'): Fields[] =>
  of(loans, gcif).map((loan) => {
    const { id, name, currency, approved, instalment, paid, rate } = loan;
    const rest = outstanding(ledger, loan);
    // Rounded up, so that a smaller last instalment counts as one. L70011 has 240,000 / 4,000 =
    // 60, of which 38 are open, and matures in 38 times 30 days. Extra payments lower the rest but
    // leave this number and the maturity as they are.
    const all = Math.ceil(approved / instalment);
    // The last instalment may be smaller: with 1,500 left and an instalment of 4,000, the next one
    // is 1,500.
    const next = amountText(Math.min(instalment, rest), currency);
    // Dates are counted from today in months of 30 days, so a loan looks equally old on whatever
    // day the sandbox runs.
    return {
      OD_PORTAL_ACC_ID: id,
      LOAN_AC_NO_PORTAL: id,
      LOAN_OD_ACC_NO: id,
      LOAN_AC_NAME: name,
      LOAN_BRANCH: branch,
      COUNTRY: germany,
      LOAN_TYPE: words('Business loan', 'قرض أعمال'),
      LOAN_CCY: currency,
      LOAN_APPROVED_LIMIT: amountText(approved, currency),
      LOAN_OS: amountText(rest, currency),
      DUE_AMOUNT: next,
      DUE_DATE: daysFromNow(12),
      MATURITY_DATE: daysFromNow(30 * (all - paid)),
      LOAN_RATE_INTEREST: rate,
      res_Start_Date: daysFromNow(-30 * paid),
      res_Pmt_Freq: words('Monthly', 'شهري'),
      res_Past_Due_Amt: amountText(0, currency),
      res_Last_Pmt_Amount: amountText(instalment, currency),
      res_Tot_No_Install: String(all),
      res_Install_Paid: String(paid),
      res_Nxt_Pmt_Amount: next,
      res_Payoff_Amt: amountText(rest, currency),
      res_Princi_Closing_Amt: amountText(rest, currency),
      OD_FUN_CODE: 'CRLPT',
      ...equivalent(rest, currency, wanted),
    };
  });

/** The loan's payout and the payments for it: together they give what is left of the loan. */
export const loanLines = (ledger: Ledger, gcif: string, id: unknown): Fields[] =>
  of(loans, gcif)
    .filter((each) => each.id === id)
    .flatMap((loan) => {
      // An unknown id, or one of another company, doesn't get this far and gives an empty list.
      const { approved, instalment, paid, currency } = loan;
      // Amounts keep their sign: what lowers the debt is passed in as negative, the payout as
      // positive.
      const line = (res_Txn_Dt: string, DESCRIPTION: Words, units: number): Fields => ({
        res_Txn_Dt,
        DESCRIPTION,
        TXN_AMOUNT: amountText(units, currency),
        LOAN_CCY: currency,
      });
      // The latest instalment lies 18 days back and DUE_DATE in loanRows 12 days ahead, which
      // keeps the 30 days between them. The payout comes 30 days before the first instalment. For
      // L70028, 54,000 less nine times 1,500 leaves 40,500, the same as its LOAN_OS before any
      // portal payments.
      return [
        ...paidBack(ledger, loan).map(({ on, units }) => line(on, words('Payment', 'سداد'), -units)),
        ...Array.from({ length: paid }, (_, index) => line(daysFromNow(-30 * index - 18), words('Instalment', 'قسط'), -instalment)),
        line(daysFromNow(-30 * paid - 18), words('Paid out', 'صرف القرض'), approved),
      ];
    });

export const cardRows = (ledger: Ledger, gcif: string, wanted = 'EUR'): Fields[] =>
  of(cards, gcif).map((card) => {
    const { id, number, name, holder, currency, limit } = card;
    // Calculated from the ledger, and used for both the outstanding and the last billed amount.
    // With a limit of 5,000 and 1,200 spent, 3,800 stays available.
    const spent = spentOn(ledger, card);
    // The equivalent amount is that of the money spent, not of the limit, as a loan's is that of
    // its rest.
    return {
      OD_PORTAL_ACC_ID: id,
      CARD_NO: masked(number),
      CARD_NAME: name,
      CARD_TYPE: words('Credit card', 'بطاقة ائتمان'),
      CARD_CATEGORY: words('Business', 'أعمال'),
      EMB_NAME: holder,
      CCY: currency,
      CR_LIMIT: amountText(limit, currency),
      AVL_LIMIT: amountText(limit - spent, currency),
      CURR_OUTS_AMT: amountText(spent, currency),
      LAST_BILLED_AMOUNT: amountText(spent, currency),
      STATUS: words('Active', 'نشطة'),
      CARD_EXP_DATE: daysFromNow(800),
      CARD_POST_DT: daysFromNow(9),
      CARD_STAT_DT: daysFromNow(-21),
      POST_DT: daysFromNow(14),
      COUNTRY: germany,
      ...equivalent(spent, currency, wanted),
    };
  });

/*
 * Matches what a form or a past payment says of a provider and an account to one of a fixed list
 * of bills, and works out what is still owed on it. Paying a bill changes nothing in that list:
 * the rest is computed anew from the ledger's transactions each time, so a payment that is no
 * longer under way frees its amount again. Forms read the open bill through the same lookup that
 * later checks the payment, which keeps what is shown and what is accepted in step.
 */
import { isUnderWay } from '../approvals';
import { refuseCharge } from '../cards/ledger';
import { daysFromNow } from '../dates';
import type { Ledger } from '../ledger';
import { amountText, unitsOf } from '../money';
import type { RefusalCode } from '../refusals';
import type { Fields } from '../transactions';
import { words, type Pair } from '../words';
import { refuseInvoices } from './open-invoices';
import { findService, type Service } from './providers';

/** A provider's bill to a company. */
interface Bill {
  gcif: string;
  /**
   * Together with the type it must name a service that findService knows, because the currency is
   * read from that service without a check.
   */
  code: string;
  type: string;
  /** The number by which the provider knows the company. */
  account: string;
  number: string;
  /** Taxes are due for a period, which the company chooses. */
  period?: string;
  /**
   * Decimal text in the currency of the provider's service; it is turned into smallest units
   * before any sum or comparison.
   */
  amount: string;
  /** The least that it takes now. */
  least?: string;
  /**
   * Counted from the day of reading, so the due date moves along with the calendar.
   */
  dueIn: number;
  facts: [label: Pair, value: Pair][];
}

const period = (...value: Pair): [Pair, Pair] => [['Period', 'الفترة'], value];
const bills: readonly Bill[] = [
  {
    gcif: 'CEDAR',
    code: 'CPW',
    type: 'Electricity',
    account: '440871200',
    number: 'CP-26-1187',
    amount: '1284.60',
    least: '300.00',
    dueIn: 9,
    facts: [
      period('Second quarter', 'الربع الثاني'),
      [
        ['Used', 'الاستهلاك'],
        ['4,960 kWh', '4,960 كيلوواط ساعة'],
      ],
    ],
  },
  {
    gcif: 'CEDAR',
    code: 'NLT',
    type: 'Mobile',
    account: '17630221',
    number: 'NL-88213',
    amount: '412.35',
    dueIn: 4,
    facts: [period('Last month', 'الشهر الماضي')],
  },
  {
    gcif: 'CEDAR',
    code: 'TXN',
    type: 'VAT',
    account: '4801122334',
    number: 'VAT-26-Q2',
    period: 'Q2',
    amount: '6240.00',
    least: '1.00',
    dueIn: 20,
    facts: [],
  },
  {
    gcif: 'CEDAR',
    code: 'DEWA',
    type: 'Utilities',
    account: '200456789',
    number: 'DW-5512',
    amount: '2310.00',
    least: '500.00',
    dueIn: 12,
    facts: [],
  },
  {
    gcif: 'CEDAR',
    code: '20417',
    type: 'JOMPAY',
    account: '10045521',
    number: 'EW-2040',
    amount: '96.00',
    dueIn: 15,
    facts: [period('This year', 'هذا العام')],
  },
  {
    gcif: 'HARBOUR',
    code: 'QSW',
    type: 'Water',
    account: '55120774',
    number: 'QS-7730',
    amount: '640.20',
    least: '100.00',
    dueIn: 7,
    facts: [],
  },
  { gcif: 'HARBOUR', code: '38102', type: 'JOMPAY', account: '88120034', number: 'PA-0917', amount: '1875.00', dueIn: 3, facts: [] },
];

/** The forms call these things in different ways. */
const first = (data: Fields, ...names: string[]): string => String(names.map((name) => data[name]).find(Boolean) ?? '');
/**
 * The first field that isn't empty wins, so a blank JPV_REF1 doesn't hide a filled
 * UTILITY_ACC_NUMBER. Without any, the result is an empty string, which refuseBill rejects.
 */
export const accountOf = (data: Fields): string =>
  first(data, 'JPV_REF1', 'JOMPAY_REF1', 'UTILITY_ACC_NUMBER', 'UPV_DATA_FLD1', 'DATA_FLD1', 'DATA_FLD_VALUE1');
export const serviceOf = (data: Fields): Service | undefined =>
  findService(
    first(
      data,
      'JPV_BILLER_CODE',
      'JOMPAY_BILLER_CODE',
      'PROVIDER_CODE',
      'UPV_BILLER_NAME',
      'BILLER_NAME',
      'UTILITY_PROVIDER_NAME',
      'UTILITY_SERVICE_PROVIDER_NAME',
    ),
    first(data, 'SERVICE_TYPE_CODE', 'BILLER_TYPE', 'UPV_BILLER_TYPE', 'UTILITY_TYPE'),
  );

/**
 * The period decides only if both sides have one: a payment for Q1 misses the VAT bill for Q2,
 * while one without a period finds it. The result is the list's own object, which lets leftOf
 * compare bills by identity.
 */
const findBill = (gcif: string, service: Service | undefined, account: string, period: unknown): Bill | undefined =>
  bills.find(
    (bill) =>
      bill.gcif === gcif &&
      bill.code === service?.code &&
      bill.type === service.type &&
      bill.account === account &&
      (!period || !bill.period || bill.period === period),
  );

/** What is left of the bill after all payments that are made or under way. */
export function leftOf(ledger: Ledger, bill: Bill, except?: unknown): number {
  const { currency } = findService(bill.code, bill.type)!;
  // A payment that is sent again is left out by its reference, or it would count against itself.
  // Standing instructions don't reduce the bill, as only UTILPAY counts.
  const payments = ledger.transactions.filter(
    ({ gcif, subProduct, status, reference, data }) =>
      gcif === bill.gcif &&
      subProduct === 'UTILPAY' &&
      isUnderWay(status) &&
      reference !== except &&
      findBill(gcif, serviceOf(data), accountOf(data), data.TAX_PERIOD) === bill,
  );
  // With 300.00 under way, the bill of 1284.60 has 984.60 left.
  return unitsOf(bill.amount, currency) - payments.reduce((sum, { data }) => sum + unitsOf(String(data.INPUT_CREDIT_AMOUNT), currency), 0);
}

/** The bill that is open now, as forms read it; without one, only what the service allows. */
export function billFacts(ledger: Ledger, gcif: string, service: Service | undefined, account: string, period?: unknown): Fields {
  if (!service) return {};
  const { currency, least, most, isOnline, inParts, step = '', section = '' } = service;
  const bill = isOnline ? findBill(gcif, service, account, period) : undefined;
  const left = bill ? leftOf(ledger, bill) : 0;
  const rules = {
    BILL_CCY: currency,
    PARTIAL_PAY_ALLOW: inParts ? 'Y' : 'N',
    MIN_AMOUNT: least,
    MAX_AMOUNT: most,
    MULTIPLE_OF: step,
    ONLINE_FLAG: isOnline ? 'Y' : 'N',
    BILL_SECTION: section,
  };
  // A settled bill looks the same as none: its main fields are blank, but the service's rules
  // still reach the form.
  if (!bill || left <= 0) return { ...rules, UTIL_BILL_AMOUNT: '', BILL_NO: '', BILL_DUE_DATE: '' };
  const shown = bill.facts.flatMap(([label, value], index) => [
    [`BILL_PRES_FLD${index + 1}`, words(...label)],
    [`BILL_PRES_VAL${index + 1}`, words(...value)],
  ]);
  // The least amount never exceeds the rest. After 1100.00 of the 1284.60 is paid, 184.60 is left
  // and replaces the usual least of 300.00. A service that takes no parts asks for the whole
  // amount.
  return {
    ...rules,
    ...Object.fromEntries(shown),
    UTIL_BILL_AMOUNT: amountText(left, currency),
    BILL_NO: bill.number,
    BILL_MIN_AMOUNT: amountText(Math.min(left, unitsOf(inParts ? (bill.least ?? bill.amount) : bill.amount, currency)), currency),
    BILL_DUE_DATE: daysFromNow(bill.dueIn),
  };
}

/** Refuses a bill that is paid already, and an amount that the provider doesn't accept. A standing instruction is for bills to come. */
export function refuseBill(ledger: Ledger, gcif: string, subProduct: string, data: Fields): RefusalCode | undefined {
  if (subProduct === 'ARAMCO') return refuseInvoices(ledger, gcif, data);
  const service = serviceOf(data);
  // A one-off payment needs a known provider, whereas a standing instruction without one passes
  // here without further checks.
  if (!service || !['UTILPAY', 'RECPAY'].includes(subProduct)) return subProduct === 'UTILPAY' ? 'BILLER' : undefined;
  const { currency, least, most, step } = service;
  const amount = unitsOf(String(data.INPUT_CREDIT_AMOUNT ?? ''), currency);
  // Without the account the provider couldn't tell whose bill is paid.
  if (data.INPUT_CREDIT_AMOUNT_CURR !== currency || !accountOf(data)) return 'INVALID_DATA';
  // Smallest units keep the remainder exact. With a step of 10.00 and two decimals, 25.00 gives
  // 2500 % 1000 = 500 and is refused; a service without a step skips this test.
  if (amount < unitsOf(least, currency) || amount > unitsOf(most, currency) || (step && amount % unitsOf(step, currency)))
    return 'BILL_AMOUNT';
  const bill = findBill(gcif, service, accountOf(data), data.TAX_PERIOD);
  // Once nothing is left, each positive amount is too much. If no bill matches, the provider's
  // limits above are the only test of the amount before the charge is checked.
  if (bill && service.isOnline && subProduct === 'UTILPAY' && amount > leftOf(ledger, bill, data.INPUT_REFERENCE_NO)) return 'BILL_PAID';
  return refuseCharge(ledger, gcif, data);
}

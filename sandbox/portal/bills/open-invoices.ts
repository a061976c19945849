import { isUnderWay } from '../approvals';
import { daysFromNow } from '../dates';
import type { Ledger } from '../ledger';
import { amountText, unitsOf } from '../money';
import type { RefusalCode } from '../refusals';
import type { Fields } from '../transactions';

/** What a supplier has sent, in riyals and dollars. */
const invoices: [gcif: string, number: string, riyals: string, dollars: string, dueIn: number][] = [
  ['CEDAR', 'AR-50117', '3750.75', '1000.20', 6],
  ['CEDAR', 'AR-50142', '11250.00', '3000.00', 13],
  ['CEDAR', 'AR-50163', '937.50', '250.00', 27],
  ['HARBOUR', 'AR-60021', '7500.00', '2000.00', 10],
];

const numbersOf = ({ INV_LIST }: Fields): unknown[] =>
  Array.isArray(INV_LIST) ? (INV_LIST as Fields[]).map(({ INVOICE_NUMBER }) => INVOICE_NUMBER) : [];
const underWay = ({ transactions }: Ledger, except?: unknown): Set<unknown> =>
  new Set(
    transactions
      .filter(({ subProduct, status, reference }) => subProduct === 'ARAMCO' && isUnderWay(status) && reference !== except)
      .flatMap(({ data }) => numbersOf(data)),
  );

export const openInvoices = (ledger: Ledger, gcif: string, except?: unknown): Fields[] =>
  invoices
    .filter(([owner, number]) => owner === gcif && !underWay(ledger, except).has(number))
    .map(([, INVOICE_NUMBER, AMOUNT_IN_SAR, AMOUNT_IN_USD, dueIn]) => ({
      INVOICE_NUMBER,
      AMOUNT_IN_SAR,
      AMOUNT_IN_USD,
      DUE_DATE: daysFromNow(dueIn),
    }));

/** Each invoice is paid once, and in full. */
export function refuseInvoices(ledger: Ledger, gcif: string, data: Fields): RefusalCode | undefined {
  const currency = String(data.INPUT_DEBIT_CURRENCY);
  const open = openInvoices(ledger, gcif, data.INPUT_REFERENCE_NO);
  const chosen = numbersOf(data).map((number) => open.find(({ INVOICE_NUMBER }) => INVOICE_NUMBER === number));
  if (!chosen.length || new Set(chosen).size < chosen.length || chosen.includes(undefined)) return 'BILL_PAID';
  if (!['SAR', 'USD'].includes(currency)) return 'INVALID_DATA';
  const sum = chosen.reduce((before, invoice) => before + unitsOf(String(invoice![`AMOUNT_IN_${currency}`]), currency), 0);
  return amountText(sum, currency) === data.INPUT_DEBIT_AMOUNT ? undefined : 'BILL_AMOUNT';
}

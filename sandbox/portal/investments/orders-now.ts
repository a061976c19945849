// An order that waits for approval names what its deposit or fund held when it was made. Until the decision, these values are kept up to
// date.
import type { Ledger } from '../ledger';
import { amountText } from '../money';
import { received } from '../payments/rates';
import type { Fields, Transaction } from '../transactions';
import { arrivingFrom, depositRow, leftOf, type Deposit } from './deposits';
import { findHolding, holdingRow, shareOf, unitsText, worth, type Holding } from './funds';
import { findPlace } from './places';

type Now = (ledger: Ledger, transaction: Transaction) => Fields | undefined;

/** The balance of the paying account: a maker who corrects an order may have paid money in first. */
const inPayer: Now = (ledger, { gcif, data }) => {
  const payer = findPlace(ledger, gcif, data.INPUT_DEBIT_ACC_NO);
  if (!payer) return undefined;
  return { [data.AVAIL_BAL ? 'AVAIL_BAL' : 'AVAIL_BALANCE']: amountText(payer.balance + payer.overdraft, payer.currency) };
};

/** Also finds a deposit that was paid out meanwhile: nothing is in it any more. */
const depositOf = ({ deposits }: Ledger, gcif: string, number: unknown): Deposit | undefined =>
  deposits.find((each) => each.gcif === gcif && each.number === number);

const inDeposit: Now = (ledger, transaction) => {
  const deposit = depositOf(ledger, transaction.gcif, transaction.data.BOOKING_REFERENCE_NO);
  return (
    deposit && {
      PRINCIPAL_AMOUNT: amountText(deposit.balance, deposit.currency),
      ...(deposit.ends && { MATURITY_DATE: deposit.ends }),
      ...inPayer(ledger, transaction),
    }
  );
};
const fromDeposit: Now = (ledger, { gcif, data }) => {
  const deposit = depositOf(ledger, gcif, data.INPUT_DEBIT_ACC_NO);
  if (!deposit) return undefined;
  // The deposit may have begun anew meanwhile.
  const { INTEREST_EARNED, DEPOSIT_AMOUNT: MAX_REDEEM, MATURITY_DATE } = depositRow(deposit, { rights: [] });
  if (data.SELECT_AMT_RADIO !== 'FULL_AMOUNT') return { MAX_REDEEM, INTEREST_EARNED, MATURITY_DATE };
  const left = leftOf(ledger, deposit);
  const all = amountText(left, deposit.currency);
  return {
    MAX_REDEEM,
    INTEREST_EARNED,
    MATURITY_DATE,
    INPUT_DEBIT_AMOUNT: all,
    REDEEM_AMT_FULL: all,
    ...arrivingFrom(ledger, deposit, left, data.PPL_ACC_NUM),
  };
};

const sold = ({ fund }: Holding, units: number, data: Fields): Fields => {
  const [amount, currency] = [worth(units, fund), String(data.INPUT_CREDIT_AMOUNT_CURR ?? '')];
  return {
    INPUT_DEBIT_AMOUNT: amountText(amount, fund.currency),
    ...(currency && { INPUT_CREDIT_AMOUNT: amountText(received(amount, fund.currency, currency), currency) }),
  };
};
const ofFund: Now = (ledger, transaction) => {
  const { gcif, data, formId } = transaction;
  if (formId === 'FORM_INVST_MF') return inPayer(ledger, transaction);
  const holding = findHolding(ledger, gcif, data.INVEST_ACCOUNT);
  if (!holding) return undefined;
  const { UNIT_HELD, CLR_HELD_UNIT, MV_CLEAR_HELD_UNIT, LOCKED_UNIT } = holdingRow(holding);
  return {
    ...{ UNIT_HELD, CLR_HELD_UNIT, MV_CLEAR_HELD_UNIT, LOCKED_UNIT },
    ...(data.AMT_TYPE === 'FULL_AMT' && sold(holding, holding.balance - holding.locked, data)),
  };
};
const ofMoneyMarket: Now = (ledger, { gcif, data }) => {
  const holding = findHolding(ledger, gcif, data.FOLIO_ID);
  if (!holding) return undefined;
  const { REDEEM_PERCENTAGE_TXT: percent } = data;
  return { UNITS: unitsText(holding.balance), ...(Boolean(percent) && sold(holding, shareOf(holding, percent), data)) };
};

const kinds: Record<string, Now> = {
  ...Object.fromEntries(['AMSTIR', 'AMCDSI', 'WHDRWL', 'DECALL', 'CDTPUP'].map((code) => [code, inDeposit])),
  ...Object.fromEntries(['BOKING', 'CBKING', 'SUBSCR'].map((code) => [code, inPayer])),
  DPREDEM: fromDeposit,
  MFKING: ofFund,
  REDMPT: ofMoneyMarket,
};

/** Forms write amounts with and without separators. */
const plain = (amount: unknown): number => Number(String(amount).replaceAll(',', ''));

/**
 * Run before each request. Nobody may decide on another amount than the one they have read: if it changes, a first approval has to be given
 * again.
 */
export function keepOrdersTrue(ledger: Ledger): void {
  for (const transaction of ledger.transactions) {
    const { status, data, functionCode, deeds = [] } = transaction;
    const now = ['RA', 'IO', 'RO'].includes(status) ? kinds[functionCode]?.(ledger, transaction) : undefined;
    const isSame = ([name, value]: [string, unknown]): boolean => data[name] === value || plain(data[name]) === plain(value);
    if (!now || Object.entries(now).every(isSame)) continue;
    Object.assign(transaction, { data: { ...data, ...now }, about: undefined });
    if (status === 'RO' || !('INPUT_DEBIT_AMOUNT' in now) || isSame(['INPUT_DEBIT_AMOUNT', now.INPUT_DEBIT_AMOUNT])) continue;
    transaction.version += 1;
    if (status !== 'IO') continue;
    Object.assign(transaction, { status: 'RA', deeds: [...deeds, { action: 'UPDATE_TXN', by: 'BANK', on: new Date(), status: 'RA' }] });
  }
}

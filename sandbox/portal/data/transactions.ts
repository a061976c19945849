/*
 * Builds the transactions that the bank starts with: a row of payments and templates, a file of
 * invoices, a loan agreement and a standing instruction. Each short seed row becomes a whole
 * transaction, and its function code decides which helper adds the fields that a form would have
 * sent. Accounts and beneficiaries are looked up in the other seeded data, so names and numbers
 * here must match those exactly. References follow from the position in the seeds, and dates count
 * from the current day.
 */
import { accountLabel } from '../account-label';
import { daysFromNow } from '../dates';
import { amountText, unitsOf } from '../money';
import { businessDay, lastOf, movedToOpenDay } from '../payments/days';
import { quote, received } from '../payments/rates';
import type { Fields, Status, Transaction } from '../transactions';
import { words, type Words } from '../words';
import { accounts } from './accounts';
import { seededBeneficiaries } from './beneficiaries';

/**
 * Keyed by function code and spread into the transaction, which gets its sub-product and name from
 * here. A seed with a code that has no entry would compile and end up without both.
 */
const kinds: Record<string, { subProduct: string; name: Words }> = {
  CRIFT: { subProduct: 'BKSIFT', name: words('Transfer between accounts', 'تحويل بين الحسابات') },
  CRRNTS: { subProduct: 'BKSRNT', name: words('Domestic transfer', 'تحويل محلي') },
  CRTTT: { subProduct: 'TELTRF', name: words('International transfer', 'تحويل دولي') },
};

/**
 * Most places in the row are plain strings, so the compiler does not notice two that are swapped.
 * The days count from today, with negative numbers for the past. What `to` must match depends on
 * the function code: an account's English name for CRIFT, a beneficiary of the same company for
 * CRRNTS, a key of `abroad` for CRTTT.
 */
type Seed = [
  gcif: string,
  maker: string,
  status: Status,
  functionCode: string,
  days: number,
  from: string,
  to: string,
  amount: string,
  currency: string,
  templateName?: string,
];

/**
 * The position gives the reference: the first row is T000001, the twelfth T000012. A row put in
 * the middle renumbers those after it, and any added row moves the three transactions that count
 * on from the length. Tests name T000001 and T000003, so new rows belong at the end.
 */
const seeds: Seed[] = [
  ['CEDAR', 'AMIRA', 'RA', 'CRIFT', 0, '001204821901', 'Tax reserve', '12500.00', 'EUR'],
  ['CEDAR', 'AMIRA', 'RA', 'CRRNTS', 0, '001204821901', 'Anatolia Packaging', '8740.60', 'EUR'],
  ['CEDAR', 'LAYLA', 'RA', 'CRTTT', -1, '001204827730', 'Nile Textiles', '31200.00', 'USD'],
  ['CEDAR', 'AMIRA', 'RA', 'CRTTT', -1, '001204825502', 'Gulf Freight', '1250.750', 'KWD'],
  ['CEDAR', 'AMIRA', 'AO', 'CRRNTS', -2, '001204821901', 'City Power', '1150.00', 'EUR'],
  ['CEDAR', 'LAYLA', 'AH', 'CRIFT', -5, '001204827730', 'Investment reserve', '40000.00', 'USD'],
  ['CEDAR', 'AMIRA', 'DR', 'CRRNTS', -3, '001204821901', 'Blue Harbour Hotels', '640.00', 'EUR'],
  ['CEDAR', 'AMIRA', 'TMP', 'CRRNTS', -40, '001204821901', 'Warehouse rent', '3400.00', 'EUR', 'Rent'],
  ['CEDAR', 'AMIRA', 'TMP', 'CRIFT', -90, '001204821901', 'Tax reserve', '5000.00', 'EUR', 'Monthly tax'],
  ['HARBOUR', 'BEN', 'RA', 'CRRNTS', 0, '002310450017', 'North Sea Fisheries', '22480.00', 'GBP'],
  ['HARBOUR', 'SAMI', 'RA', 'CRIFT', -1, '002310450017', 'Fish market', '7500.00', 'GBP'],
  ['HARBOUR', 'BEN', 'TMP', 'CRRNTS', -20, '002310450017', 'Ice delivery', '310.00', 'GBP', 'Ice delivery'],
];

/** What the form of such a transfer has sent. */
function ownTransfer(from: string, to: string, amount: string, currency: string): Fields {
  // The debit account is found by number, the credit account by its English name. Both must exist:
  // without a match, reading the currency or the name would throw while the data is built.
  const [debit, credit] = [accounts.find(({ number }) => number === from)!, accounts.find(({ name }) => name.english === to)!];
  // The two accounts may differ in currency, so the credited amount goes through this quote: from
  // text to units of the debit currency, through the rate, and back to text in the credit
  // account's currency.
  const quoted = quote(currency, credit.currency);
  return {
    INPUT_DEBIT_ORG_ACC_NO: accountLabel(debit),
    INPUT_DEBIT_ACC_NO: from,
    INPUT_DEBIT_ACC_NAME: debit.name.english,
    INPUT_DEBIT_AMOUNT_CURR: currency,
    BENE_ACC_NO: accountLabel(credit),
    BENE_CURRENCY: credit.currency,
    INPUT_CREDIT_AMOUNT_CURR: credit.currency,
    AMOUNT_TYPE: 'D',
    DEB_AMT_RADIO: 'DEBAMT',
    SI_OPTION: 'No',
    PAYMENT_MODE: 'BKSIFT',
    INPUT_CREDIT_AMOUNT: amountText(received(unitsOf(amount, currency), currency, credit.currency, quoted), credit.currency),
    INPUT_VALUE_DATE: businessDay(),
    REQ_COUNTRY_CODE: 'DE',
    UNIT_ID: '001',
  };
}

/**
 * Nothing is converted here: debit and credit share one currency, and the credited amount is the
 * seed's own text. The standing instruction uses these fields as well and overrides some of them,
 * such as SI_OPTION.
 */
function domesticTransfer(gcif: string, from: string, to: string, amount: string, currency: string): Fields {
  const debit = accounts.find(({ number }) => number === from)!;
  // Both company and name have to match, so a beneficiary that only another company has saved is
  // not found, and taking `data` from the missing result throws.
  const {
    data: { ACCOUNT_NO, BANK_NAME, BENE_IDEN_CODE },
  } = seededBeneficiaries().find((each) => each.gcif === gcif && each.data.ACCOUNT_NAME === to)!;
  return {
    INPUT_DEBIT_ORG_ACC_NO: accountLabel(debit),
    INPUT_DEBIT_ACC_NO: from,
    INPUT_DEBIT_ACC_NAME: debit.name.english,
    INPUT_DEBIT_AMOUNT_CURR: currency,
    payee_type: 'Registered',
    BENE_ACC_NO: ACCOUNT_NO,
    BENE_BANK: BANK_NAME,
    BENE_BANK_BIC: BENE_IDEN_CODE,
    BENE_CURRENCY: currency,
    INPUT_CREDIT_AMOUNT_CURR: currency,
    INPUT_CREDIT_AMOUNT: amount,
    AMOUNT_TYPE: 'D',
    SI_OPTION: 'No',
    PAYMENT_MODE: 'BKSRNT',
    INPUT_VALUE_DATE: businessDay(),
    REQ_COUNTRY_CODE: 'DE',
    UNIT_ID: '001',
    payRef: 'Invoice 2026-118',
  };
}

/**
 * Keyed by the seed's `to`. A name without an entry raises no error: spreading undefined adds
 * nothing, and the transfer would lack its account, bank and payment reference.
 */
const abroad: Record<string, Fields> = {
  'Nile Textiles': { BENE_ACC_NO: 'EG380019000500000000263180002', BENE_BANK: 'Delta Trade Bank', payRef: 'Cotton, order 5521' },
  'Gulf Freight': { BENE_ACC_NO: 'KW81CBKU0000000000001234560101', BENE_BANK: 'Salmiya Commercial', payRef: 'Shipping, June' },
};
const internationalTransfer = (from: string, to: string, amount: string, currency: string): Fields => ({
  ...abroad[to],
  INPUT_DEBIT_ORG_ACC_NO: accountLabel(accounts.find(({ number }) => number === from)!),
  INPUT_DEBIT_ACC_NO: from,
  INPUT_CREDIT_AMOUNT: amount,
  INPUT_CREDIT_AMOUNT_CURR: currency,
  INPUT_VALUE_DATE: businessDay(),
});

/**
 * The helper's fields come after the plain ones and win: INPUT_DEBIT_ORG_ACC_NO starts as the bare
 * number and ends as the account's label. A condition that is false spreads to nothing, so each
 * row gets the fields of one helper, and TEMPLATE_NAME exists only where the row has a tenth
 * value.
 */
const payments = (): Transaction[] =>
  seeds.map(([gcif, maker, status, functionCode, days, from, to, amount, currency, TEMPLATE_NAME], index) => ({
    reference: `T${String(index + 1).padStart(6, '0')}`,
    version: 1,
    status,
    gcif,
    maker,
    madeOn: daysFromNow(days),
    product: 'PAYMNT',
    functionCode,
    ...kinds[functionCode],
    data: {
      INPUT_DEBIT_ORG_ACC_NO: from,
      BENE_ACC_NAME: to,
      INPUT_DEBIT_AMOUNT: amount,
      INPUT_DEBIT_CURRENCY: currency,
      ...(functionCode === 'CRIFT' && ownTransfer(from, to, amount, currency)),
      ...(functionCode === 'CRRNTS' && domesticTransfer(gcif, from, to, amount, currency)),
      ...(functionCode === 'CRTTT' && internationalTransfer(from, to, amount, currency)),
      ...(TEMPLATE_NAME && { TEMPLATE_NAME }),
    },
  }));

/** A file of invoices: somebody checks it before anybody approves it. */
const file = (): Transaction => ({
  reference: `T${String(seeds.length + 1).padStart(6, '0')}`,
  version: 1,
  status: 'RV',
  gcif: 'CEDAR',
  maker: 'AMIRA',
  madeOn: daysFromNow(0),
  product: 'COLREC',
  subProduct: 'INVUPL',
  functionCode: 'INVFILE',
  name: words('File of invoices', 'ملف فواتير'),
  data: { BENE_ACC_NAME: 'invoices-june.csv', INPUT_DEBIT_AMOUNT: '48210.00', INPUT_DEBIT_CURRENCY: 'EUR' },
});

/** What one account of the company may lend to another. Its agreement is signed on paper, too. */
function loanAgreement(): Transaction {
  // Mapping over the two numbers keeps lender before borrower, whatever order the accounts have.
  // Filtering the accounts instead could swap the roles.
  const [lender, borrower] = ['001204820466', '001204827730'].map((id) => accounts.find(({ number }) => number === id)!);
  return {
    reference: `T${String(seeds.length + 2).padStart(6, '0')}`,
    version: 1,
    status: 'RA',
    gcif: 'CEDAR',
    maker: 'AMIRA',
    madeOn: daysFromNow(0),
    product: 'LQDY',
    subProduct: 'ETLOAN',
    functionCode: 'BILOAN',
    formId: 'FORM_LQDY_ICLA',
    name: words('Loan agreement', 'اتفاقية قرض'),
    data: {
      AGRMNT_HEADER_ACC_NO: accountLabel(lender),
      AGRMNT_PORTAL_HDR_ACC_ID: lender.number,
      AGRMNT_PRTCPNT_ACC_NO: accountLabel(borrower),
      AGRMNT_PORTAL_PPT_ACC_ID: borrower.number,
      AGRMNT_START_DATE: daysFromNow(0),
      AGRMNT_END_DATE: daysFromNow(365),
      AGRMNT_NOT_PERIOD_DAYS: '10',
      AGRMNT_LIMIT_AMOUNT: '60000.00',
      AGRMNT_CCY: lender.currency,
      AGRMNT_LIMIT_BREACH_TYPE: 'REJECT',
      AGRMNT_HANDLING_TYPE: 'SETTLE',
      AGRMNT_PARTIAL_REPAY_TYPE: 'Y',
    },
  };
}

/**
 * Worked out once, when the module loads, so that the first and the last payment date start from
 * the same day. The last one comes from a monthly step of 1 and 24 payments, which must agree with
 * EXEC_FREQ, FREQ_UNIT and SI_NO_PAY below.
 */
const firstRent = movedToOpenDay(daysFromNow(-30));
/** Rent, paid each month. */
const standingInstruction = (): Transaction => ({
  reference: `T${String(seeds.length + 3).padStart(6, '0')}`,
  version: 1,
  status: 'AH',
  gcif: 'CEDAR',
  maker: 'AMIRA',
  madeOn: daysFromNow(-60),
  product: 'PAYMNT',
  subProduct: 'RECPAY',
  functionCode: 'RECUR',
  name: kinds.CRRNTS.name,
  data: {
    ...domesticTransfer('CEDAR', '001204821901', 'Warehouse rent', '3400.00', 'EUR'),
    INPUT_DEBIT_ACC_NO: '001204821901',
    BENE_ACC_NAME: 'Warehouse rent',
    INPUT_DEBIT_AMOUNT: '3400.00',
    INPUT_DEBIT_CURRENCY: 'EUR',
    INPUT_SUB_PRODUCT: 'BKSRNT',
    INPUT_FUNCTION_CODE: 'CRRNTS',
    SI_OPTION: 'Yes',
    EXEC_FREQ: 'M',
    FREQ_UNIT: '1',
    SI_NO_PAY: '24',
    SI_FIRST_PAY_DATE: firstRent,
    SI_LAST_PAY_DATE: lastOf(firstRent, 'M', 1, 24),
  },
});

/**
 * Builds new transactions at each call, with dates of that moment except for the rent's. The last
 * three take the numbers 13, 14 and 15 after twelve seeds, so a further one needs `seeds.length +
 * 4`.
 */
export const seededTransactions = (): Transaction[] => [...payments(), file(), loanAgreement(), standingInstruction()];

/*
 * Plays a maker and two approvers who use the portal through its requests, and checks what
 * payments do to balances, limits, rates and registrations. The portal and the tests hold the same
 * ledger, so a test can look up or alter records directly between requests. Most tests send a
 * payment, let act approve or reject it, and then compare balances or the answer's code. The
 * ledger is new for each test and audited after it, so a test must also leave the ledger
 * consistent.
 */
import { afterEach, beforeEach, expect, test } from 'vitest';
import { describeTransactions } from './about';
import { faultsIn } from './audit';
import { carryOut } from './effects';
import { openLedger } from './ledger';
import { approve, type Batch } from './payments/batch';
import { businessDay, nextBusinessDay } from './payments/days';
import { Phone } from './test-client';
import type { Transaction } from './transactions';
import { portal } from '.';

let ledger = openLedger();
let maker: Phone;
let approvers: Phone[];
beforeEach(async () => {
  ledger = openLedger();
  maker = new Phone(portal({ ledger }));
  // Their order matters to act, which asks KARIM first and LAYLA only if the payment still needs
  // somebody.
  approvers = [maker.another(), maker.another()];
  await Promise.all([maker.login('AMIRA'), approvers[0].login('KARIM'), approvers[1].login('LAYLA')]);
});

afterEach(() => expect(faultsIn(ledger)).toEqual([]));

const codes = { PRODUCT_NAME: 'PAYMNT', INPUT_PRODUCT: 'PAYMNT', INPUT_SUB_PRODUCT: 'BKSIFT', INPUT_FUNCTION_CODE: 'CRIFT' };
/**
 * Gives the two balances as strings in a fixed order, the operating account first, as the portal
 * shows them to the maker. A missing account makes this throw.
 */
const balances = async () => {
  const { response } = await maker.ask('INIT_DATA_ACTION', { ...codes, WIDGET_ID: 'WGT_OWN_ACCOUNTS' });
  const rows: Record<string, string>[] = response.value.ALL_RECORDS;
  return ['Operating account', 'Payroll'].map((name) => rows.find(({ ACCO_NAME }) => ACCO_NAME === name)!.CURR_AVAIL_BAL_AMT);
};
/**
 * The two amounts belong together: 1000.00 at the bank's rate of 1.0850 gives 1085.00. A test that
 * changes one must change the other, as with 75000.00 and 81375.00, unless it wants a refusal.
 */
const payment = {
  INPUT_DEBIT_ORG_ACC_NO: 'Operating account •••• 1901',
  BENE_ACC_NO: 'Payroll •••• 7730',
  INPUT_DEBIT_CURRENCY: 'EUR',
  INPUT_DEBIT_AMOUNT: '1000.00',
  INPUT_CREDIT_AMOUNT: '1085.00',
  AMOUNT_TYPE: 'D',
  INPUT_VALUE_DATE: businessDay(),
  PARAM2: '123456',
};
/**
 * Fields in data replace those of the payment inside JSON_DATA, while more replaces the codes that
 * travel beside it.
 */
const send = (data: object, more = {}) =>
  maker.ask('SAVE_TXN', {
    ...codes,
    ...more,
    JSON_DATA: JSON.stringify({ ...payment, ...data }),
    JSON_TO_HASH_MAP_SUPPORT_FLAG: 'JSON_DATA',
  });

/**
 * Lets the approvers act one after the other and returns the last status, or the error code if the
 * bank refuses. The version is read anew for each approver, so the second acts on what the first
 * has left. The result is an empty string if neither can open the payment.
 */
async function act(action: string, reference: string, more = {}): Promise<string> {
  let status = '';
  for (const approver of approvers) {
    const { TXN_HEADER_DATA, DETAIL } = await approver.ask('GET_TXN', { INPUT_REFERENCE_NO: reference });
    if (!TXN_HEADER_DATA) continue;
    const chosen = [{ TXN_REF_NUM: reference, INPUT_VER_NO: DETAIL.INPUT_VER_NO }];
    const [record] = (await approver.ask(action, { SELECTED_RECORDS: JSON.stringify({ SELECTED_RECORDS: chosen }), ...more })).RECORDS;
    status = record.ERR_CODE ?? record.TXN_HEADER_DATA.TXN_HEADER_DATA.OD_STATUS;
    // 'IO' passes the payment on to the next approver. Any other status, or an error, ends the
    // round.
    if (status !== 'IO') break;
  }
  return status;
}

test("an approved transfer changes both accounts, at the bank's own rate; a late rejection takes it back", async () => {
  const before = await balances();
  const { TXN_HEADER_DATA } = await send({});
  const reference = TXN_HEADER_DATA.TXN_HEADER_DATA.OD_REF_NO;
  // Sending alone must not move money; the booking comes with the approval.
  expect(await balances()).toEqual(before);

  expect(await act('AUTH_TXN', reference)).toBe('AO');
  expect(await balances()).toEqual(['72250.75', '13985.00']);
  expect(await act('REJECT_TXN', reference, { OD_REJECT_REASON: 'Twice' })).toBe('RO');
  expect(await balances()).toEqual(before);
});

// Both spellings lead to 002310450280. The IBAN ends in the ten digits 2310450280, after the
// country, the check digits and the bank code 50060400, and lacks the two leading zeros.
test.each(['0023 1045 0280', 'DE88 5006 0400 2310 4502 80'])(
  'another customer gets the money, however the account is written: %s',
  async (BENE_ACC_NO) => {
    const fish = ledger.accounts.find(({ number }) => number === '002310450280')!;
    // Copied before the payment, because fish is the ledger's own record and its balance changes
    // with the booking.
    const { balance } = fish;
    const kind = { INPUT_SUB_PRODUCT: 'BKSIBT', INPUT_FUNCTION_CODE: 'CRIBT' };
    const { TXN_HEADER_DATA } = await send({ PAYMENT_MODE: 'BKSIBT', BENE_ACC_NO, INPUT_CREDIT_AMOUNT: '1000.00' }, kind);
    expect(await act('AUTH_TXN', TXN_HEADER_DATA.TXN_HEADER_DATA.OD_REF_NO)).toBe('AO');
    // The ledger counts in cents, so 1000_00 is 1000.00.
    expect(fish.balance - balance).toBe(1000_00);
  },
);

test('a payment that is approved too late leaves on the next day, as its approver has read', async () => {
  const chosen = { SELECTED_TRANSACTIONS: '{"REFNOS":["T000004"]}', JSON_TO_HASH_MAP_SUPPORT_FLAG: 'SELECTED_TRANSACTIONS' };
  const { response } = await approvers[0].ask('INIT_DATA_ACTION', { WIDGET_ID: 'WGT_ASW_MULTI_PRECON', ...chosen });
  // The approver reads the later day before approving, and the booking must then use that same
  // day.
  expect(response.value.ALL_RECORDS[0].TXN_DATE).toBe(nextBusinessDay());
  expect(await act('AUTH_TXN', 'T000004')).toBe('AO');
  const { data, booking } = ledger.transactions.find(({ reference }) => reference === 'T000004')!;
  expect([data.INPUT_VALUE_DATE, booking?.taken]).toEqual([nextBusinessDay(), 1_250_750]);
});

test('a payee who is registered with a payment is also registered when a batch is approved', async () => {
  const payee = { payee_type: 'New', pay_reg_flag: 'Y', BENE_AC_NO: 'DE44500105175407324931', BENE_AC_NAME: 'Rosa Blum' };
  // The empty BENE_ACC_NO removes the Payroll account that send would otherwise fill in from the
  // default payment.
  await send(
    { ...payee, BENE_ACC_NO: '', INPUT_CREDIT_AMOUNT: '1000.00', INPUT_CREDIT_AMOUNT_CURR: 'EUR', BATCH_MODE: 'yes' },
    { INPUT_SUB_PRODUCT: 'BKSRNT', INPUT_FUNCTION_CODE: 'CRRNTS' },
  );
  const payment = ledger.transactions.at(-1)!;
  const batch: Batch = { reference: 'BT1', version: 1, status: 'CL', gcif: 'CEDAR', maker: 'AMIRA', rule: 'CRRNTS', approvedBy: [] };
  // The batch is made by hand and approved without the portal, so this reference is what ties the
  // payment to it.
  payment.batch = batch.reference;
  approve(
    ledger,
    ledger.users.find(({ id }) => id === 'KARIM')!,
    batch,
  );
  expect([payment.status, ledger.beneficiaries.at(-1)?.data.ACCOUNT_NAME]).toEqual(['AO', 'Rosa Blum']);
});

test.each([
  ['card', { CARD_PAY_TYPE: 'TCRDPAY', BENE_ACC_NO_ADH: '4532015112830367', BENE_ACC_NAME_ADH: 'Rosa Blum' }],
  ['biller', { BILLER_CHOICE: 'ADHOC', BILLER_NAME: 'DEWA', BILLER_TYPE: 'Utilities', BILLER_ALIAS: 'Rosa Blum', DATA_FLD1: '200456789' }],
])('a new %s can be registered with a regular payment, and the approver reads that', (_, payee) => {
  const regular = { gcif: 'CEDAR', product: 'PAYMNT', subProduct: 'RECPAY', functionCode: 'RECUR', status: 'RA' };
  // Holds only the fields that this test needs, hence the cast.
  const payment = { ...regular, data: { ...payee, ADD_TO_REG_FLAG: 'Y' } } as unknown as Transaction;
  ledger.transactions.push(payment);
  describeTransactions(ledger);
  expect(payment.about?.TXN_MORE).toHaveProperty('english', expect.stringContaining('Becomes a registered'));
  expect(carryOut(ledger, payment)).toBeUndefined();
  // A name may be kept among the beneficiaries or among the payees, so both lists are searched.
  expect([...ledger.beneficiaries.map(({ data }) => data.ACCOUNT_NAME), ...ledger.payees.map(({ name }) => name)]).toContain('Rosa Blum');
  // Taken out again so that the audit after the test doesn't meet this incomplete record.
  ledger.transactions.pop();
});

test('no company pays more than its daily limit or its balance', async () => {
  // The limit is checked on sending and the balance on approval: 90000.00 is refused at once,
  // while 75000.00 is accepted and fails only with 'FUNDS'.
  expect(await send({ INPUT_DEBIT_AMOUNT: '90000.00' })).toMatchObject({ ERR_CODE: 'DAILY_LIMIT' });
  const { TXN_HEADER_DATA } = await send({ INPUT_DEBIT_AMOUNT: '75000.00', INPUT_CREDIT_AMOUNT: '81375.00' });
  expect(await act('AUTH_TXN', TXN_HEADER_DATA.TXN_HEADER_DATA.OD_REF_NO)).toBe('FUNDS');
  // Drafts of earlier days count on the day when they are sent.
  ledger.transactions.at(-1)!.madeOn = '04/01/2021';
  // On its own, 20000.00 would be within the limit. It is refused because the 75000.00 still
  // counts today, although it now bears an earlier date of making.
  expect(await send({ INPUT_DEBIT_AMOUNT: '20000.00', INPUT_CREDIT_AMOUNT: '21700.00' })).toMatchObject({ ERR_CODE: 'DAILY_LIMIT' });
});

// Each case changes the valid default payment just enough for one refusal. With AMOUNT_TYPE 'C'
// the amount that arrives decides: 200000.00 at 1.0850 takes about 184331.80, although the debit
// field still says 1000.00. Dates are written day first, so 05/01/2098 is the fifth of January, a
// Sunday.
test.each([
  ['less than nothing', { INPUT_DEBIT_AMOUNT: '-1000.00' }, 'INVALID_DATA'],
  ['a weaker currency than the account has', { INPUT_DEBIT_AMOUNT: '110000.00', INPUT_DEBIT_CURRENCY: 'JPY' }, 'DAILY_LIMIT'],
  ['a small amount that leaves for a large one that arrives', { AMOUNT_TYPE: 'C', INPUT_CREDIT_AMOUNT: '200000.00' }, 'DAILY_LIMIT'],
  ['an amount that arrives at another rate than the bank’s', { INPUT_CREDIT_AMOUNT: '1100.00' }, 'RATE'],
  ['to the account that it comes from', { BENE_ACC_NO: 'Operating account •••• 1901' }, 'SAME_ACCOUNT'],
  ['on a day that has passed', { INPUT_VALUE_DATE: '04/01/2021' }, 'PAYMENT_DATE'],
  ['on a Sunday', { INPUT_VALUE_DATE: '05/01/2098' }, 'PAYMENT_DATE'],
])('the bank works out for itself what a payment takes, and when: %s', async (_, data, ERR_CODE) => {
  expect(await send(data)).toMatchObject({ ERR_CODE });
});

const schedule = {
  INPUT_VALUE_DATE: '31/01/2098',
  SI_FIRST_PAY_DATE: '31/01/2098',
  EXEC_FREQ: 'E',
  FREQ_UNIT: '1',
  SI_OPTION: 'Yes',
  PAYMENT_MODE: 'BKSIFT',
};
/**
 * The code inside the data is that of the single payment, and the one beside it is that of the
 * instruction.
 */
const repeat = (data: object) =>
  send({ ...schedule, ...data, INPUT_FUNCTION_CODE: 'CRIFT' }, { INPUT_SUB_PRODUCT: 'RECPAY', INPUT_FUNCTION_CODE: 'RECUR' });
// Two payments from 31/01/2098 must end on 28/02/2098, since February has no 31st and the date
// falls back to the month's last day.
test('the dates of a standing instruction must fit its number of payments', async () => {
  expect(await repeat({ SI_NO_PAY: '2', SI_LAST_PAY_DATE: '31/10/2098' })).toMatchObject({ ERR_CODE: 'SCHEDULE' });
  expect(await repeat({ SI_NO_PAY: '2', SI_LAST_PAY_DATE: '28/02/2098' })).toMatchObject({ success: 'true' });
});

test('a payment keeps its signed rate when an earlier payment frees a deal', async () => {
  const dollars = { INPUT_DEBIT_AMOUNT: '2000.00', INPUT_CREDIT_AMOUNT_CURR: 'USD', DEAL_REF_NO: '45021' };
  // The awaits inside the array run in order, so the first payment gets the deal at 1.0950 and the
  // second is left with 1.0850.
  const sent = [await send({ ...dollars, INPUT_CREDIT_AMOUNT: '2190.00' }), await send({ ...dollars, INPUT_CREDIT_AMOUNT: '2170.00' })];
  const [first, second] = sent.map(({ TXN_HEADER_DATA }) => TXN_HEADER_DATA.TXN_HEADER_DATA.OD_REF_NO as string);
  const [, before] = await balances();
  expect(await act('REJECT_TXN', first, { OD_REJECT_REASON: 'Twice' })).toBe('RO');
  expect(await act('AUTH_TXN', second)).toBe('AO');
  // The rejection has freed the deal by now, yet the second payment must still bring 2170 and not
  // 2190.
  expect(Number((await balances())[1]) - Number(before)).toBe(2170);
});

test('costs and amounts of a payment have the same rates, also when a deal is too small for it', async () => {
  const data = { INPUT_DEBIT_CURRENCY: 'EUR', INPUT_CREDIT_AMOUNT_CURR: 'USD', INPUT_DEBIT_AMOUNT: '5000.00', DEAL_REF_NO: '45021' };
  const { TXN_CHARGES } = await maker.ask('GET_EXCHANGE_RATE', { ...codes, ...data });
  // Two contracts, because the deal covers only part of the 5000.00 and the rest needs another
  // rate.
  expect(TXN_CHARGES.CONTRACTS).toHaveLength(2);
  const asked = { ...codes, JSON_DATA: JSON.stringify(data), JSON_TO_HASH_MAP_SUPPORT_FLAG: 'JSON_DATA' };
  expect(await maker.ask('GET_TXN_CHRG_DTLS', asked)).toMatchObject({ TXN_CHARGES });
});

test('the approver of a copied payment reads its own rate', async () => {
  // This text belongs to the payment that was copied. The bank must replace it with the rate it
  // works out for 1000.00.
  const { TXN_HEADER_DATA } = await send({ EXCHNG_RATE_DTLS: '500.00 EUR at 1.1000 (45017)' });
  const { DETAIL } = await approvers[0].ask('GET_TXN', { INPUT_REFERENCE_NO: TXN_HEADER_DATA.TXN_HEADER_DATA.OD_REF_NO });
  expect(DETAIL.EXCHNG_RATE_DTLS).toBe('1,000.00 EUR at 1.0850 (the bank’s own rate)');
});

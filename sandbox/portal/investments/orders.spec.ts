// One order for a deposit, and what becomes of another that waits.
import { afterEach, beforeEach, expect, test } from 'vitest';
import { portal } from '..';
import { faultsIn } from '../audit';
import { daysFromNow } from '../dates';
import { openLedger } from '../ledger';
import { Phone } from '../test-client';

/**
 * Tests hold the same ledger that the portal works on, so they can move a date or change a setting
 * in it and look at balances directly.
 */
let ledger = openLedger();
let [maker, karim, layla] = [] as Phone[];
beforeEach(async () => {
  // Each test starts from a new ledger; without it, orders and payouts of one test would change
  // the balances that the next one counts on.
  ledger = openLedger();
  maker = new Phone(portal({ ledger }));
  [karim, layla] = [maker.another(), maker.another()];
  await Promise.all([maker.login('AMIRA'), karim.login('KARIM'), layla.login('LAYLA')]);
});
// Runs after every test, so what a test changes by hand in the ledger must also leave it without
// faults.
afterEach(() => expect(faultsIn(ledger)).toEqual([]));

const codes = (INPUT_SUB_PRODUCT: string, INPUT_FUNCTION_CODE: string, PAGE_CODE_TYPE: string) => ({
  PRODUCT_NAME: 'invst',
  INPUT_PRODUCT: 'INVST',
  INPUT_SUB_PRODUCT,
  INPUT_FUNCTION_CODE,
  PAGE_CODE_TYPE,
});
const call = codes('CALLDE', 'DECALL', 'INVST_WIDR');
const terms = codes('TIMEDE', 'AMSTIR', 'INVST_AMSI');

/** The reference, or why not. */
async function send(kind: ReturnType<typeof codes>, deposit: string, typed: object): Promise<string> {
  // Opens the form first, as a user would, and sends back what it was filled with. The typed
  // fields come last and replace those values.
  const { INVST_DETAILS } = await maker.ask('INIT_ACTION', { ...kind, BOOKING_REFERENCE_NO: deposit });
  return save(kind, { ...INVST_DETAILS, INPUT_TXN_STATUS: 'RA', ...typed });
}
async function save(kind: ReturnType<typeof codes>, data: Record<string, string>): Promise<string> {
  // The codes are spread after the data, so they win over any of the same name that the form has
  // returned.
  const { TXN_HEADER_DATA, TRANSACTION_REF_NO, ERR_MESS } = await maker.ask('SAVE_TXN', { ...data, ...kind });
  // The reference can stand in either of two places. A refusal has neither, so the message comes
  // back instead, and tests can match the result against T and digits or against the text.
  return TRANSACTION_REF_NO ?? TXN_HEADER_DATA?.TXN_HEADER_DATA.OD_REF_NO ?? String(ERR_MESS);
}
const read = async (phone: Phone, reference: string) => (await phone.ask('GET_TXN', { INPUT_REFERENCE_NO: reference })).DETAIL;
/**
 * Sends the reference and version of a reading made earlier. A test can pass an old reading on
 * purpose to see that it is refused.
 */
async function approve(phone: Phone, { TXN_REF_NUM, INPUT_VER_NO }: Record<string, string>): Promise<string> {
  const SELECTED_RECORDS = JSON.stringify({ SELECTED_RECORDS: [{ TXN_REF_NUM, INPUT_VER_NO }] });
  const [{ ERR_CODE, TXN_HEADER_DATA }] = (await phone.ask('AUTH_TXN', { SELECTED_RECORDS })).RECORDS;
  // An error code if the approval fails, otherwise the new status: IO when another approval is
  // still needed, AH when this was the last one.
  return ERR_CODE ?? TXN_HEADER_DATA.TXN_HEADER_DATA.OD_STATUS;
}

test('money that an order takes on a later day can’t be ordered twice', async () => {
  const withdraw = (INPUT_DEBIT_AMOUNT: string) =>
    send(call, 'D50055', { INPUT_DEBIT_AMOUNT, INPUT_DEBIT_CURRENCY: 'EUR', CALLNOTICE_PERIOD: '2' });
  // All three are saved before the first approval, so at that moment each still fits by itself.
  // The two of 19,000 take 38,000 and leave 7,000, which is too little for the 8,000.
  const [first, second, third] = [await withdraw('19000'), await withdraw('19000'), await withdraw('8000')];
  expect(await approve(karim, await read(karim, first))).toBe('AH');
  expect(await approve(karim, await read(karim, second))).toBe('AH');
  expect(await approve(karim, await read(karim, third))).toBe('DEPOSIT_LESS');
  // Now the limit already holds when an order is made: one cent above 7,000 is refused, and
  // exactly 7,000 passes. The third order was not approved and takes nothing from the rest.
  expect(await withdraw('7000.01')).toBe('Of this deposit 7,000.00 EUR can still be taken out.');
  expect(await withdraw('7000')).toMatch(/^T\d+$/);
});

test('the approver of a deposit in dinars can’t take the amount for a thousand times as much', async () => {
  const { number } = ledger.accounts.find(({ gcif, currency }) => gcif === 'CEDAR' && currency === 'KWD')!;
  const amount = { INPUT_DEBIT_ACC_NO: number, INPUT_DEBIT_AMOUNT: '300', INPUT_DEBIT_CURRENCY: 'KWD' };
  const reference = await send(codes('CALLDE', 'CDTPUP', 'INVST_TOPUP'), 'D50055', amount);
  expect((await read(karim, reference)).TXN_MORE).toContain('300.000 KWD = ');
  // With this setting a comma begins the decimals. Dinars have three of them, so 300 dinars now
  // read 300,000, and the currency next to the figure tells the approver what it means.
  ledger.users.find(({ id }) => id === 'KARIM')!.settings = { AMOUNT: 'EURO' };
  expect((await read(karim, reference)).TXN_MORE).toContain('300,000 KWD = ');
  const trail = await karim.ask('INIT_DATA_ACTION', { WIDGET_ID: 'AUDIT_LIST_VIEW', COMBO_SELECT_VALUE: 'AUDIT_DATA_7D' });
  expect(trail.response.value.ALL_RECORDS[0].AUDIT_DETAILS).toContain('Amount: 300,000 KWD');
});

const places = { PPL_ACC_NUM: 'Tax reserve •••• 9077', INT_ACC_NUM: 'Tax reserve •••• 9077', TI_DISC: 'DISC' };
/** Forms send their data together, signed. */
const sign = (kind: ReturnType<typeof codes>, data: object): Promise<string> =>
  save(kind, { JSON_DATA: JSON.stringify({ PARAM2: '123456', ...data }), JSON_TO_HASH_MAP_SUPPORT_FLAG: 'JSON_DATA' });
/**
 * The data of a test comes last, so it can name another deposit or currency than D50042 and USD.
 */
const redeem = (data: object): Promise<string> =>
  sign(codes('INVSTRED', 'DPREDEM', 'PGTIDE'), {
    INPUT_DEBIT_ACC_NO: 'D50042',
    INPUT_DEBIT_CURRENCY: 'USD',
    ADD_FLD1: 'CHECK_SFA',
    ...data,
  });

test('the approver of money for a whole deposit reads its present amount', async () => {
  const all = await redeem({ ...places, SELECT_AMT_RADIO: 'FULL_AMOUNT', REDEEM_AMT_FULL: '80000.00', INPUT_DEBIT_AMOUNT: '80000.00' });
  // While one order for the whole deposit waits, a second one is refused, but the order for a part
  // that follows is accepted.
  const again = await redeem({ ...places, SELECT_AMT_RADIO: 'FULL_AMOUNT', REDEEM_AMT_FULL: '80000.00', INPUT_DEBIT_AMOUNT: '80000.00' });
  expect(again).toContain('Someone has asked for all of this deposit already.');
  const part = await redeem({ ...places, SELECT_AMT_PARTIAL: 'PARTIAL_AMOUNT', REDEEM_AMT_FULL: '10000', INPUT_DEBIT_AMOUNT: '10000' });
  const before = await read(karim, all);
  expect(await approve(karim, before)).toBe('IO');
  expect(await approve(layla, await read(layla, part))).toBe('AH');
  // Paying out the part leaves 70,000, so the waiting order gets a new amount and version and
  // loses its first approval. The earlier reading names the old version.
  expect(await approve(layla, before)).toBe('ERR_CONCR_ACCESS');
  const now = await read(layla, all);
  // 70,000 USD at 1.085 to the euro make 64,516.13.
  expect(now).toMatchObject({ TXN_AMOUNT: '70000.00', TXN_CREDIT_AMOUNT: '64516.13' });
  // Both approvers have to decide again, and both can use the same reading, since a first approval
  // does not raise the version.
  expect([await approve(layla, now), await approve(karim, now)]).toEqual(['IO', 'AH']);
  expect(ledger.deposits.find(({ number }) => number === 'D50042')).toMatchObject({ balance: 0 });
});

test('new instructions for a deposit undo no earlier ones', async () => {
  // Kept from before the first order, so that the same old form can be sent twice below: once
  // while other instructions wait, once after they have been approved.
  const { INVST_DETAILS } = await maker.ask('INIT_ACTION', { ...terms, BOOKING_REFERENCE_NO: 'D50017' });
  const first = await send(terms, 'D50017', { AUTO_RENEW: 'RENEW_ALL' });
  const waits = 'Someone has given other instructions for this deposit already.';
  expect(String((await maker.ask('INIT_ACTION', { ...terms, BOOKING_REFERENCE_NO: 'D50017' })).ERR_MESS)).toContain(waits);
  expect(await save(terms, { ...INVST_DETAILS, INPUT_TXN_STATUS: 'RA' })).toContain(waits);
  // By the time of the approval, the deposit may have begun a whole new term.
  ledger.deposits.find(({ number }) => number === 'D50017')!.ends = '03/04/2028';
  // The waiting order is brought up to date before it is read, so it shows the new last day. Dates
  // here begin with the day: 03/04 is 3 April.
  expect((await read(karim, first)).TXN_MORE).toContain('Last day: 3 April 2028');
  expect(await approve(karim, await read(karim, first))).toBe('AH');
  expect(await save(terms, { ...INVST_DETAILS, INPUT_TXN_STATUS: 'RA' })).toContain('have changed since this was begun');
  expect(await send(terms, 'D50017', { INT_ACC_NUM: 'Payroll •••• 7730' })).toMatch(/^T\d+$/);
});

test('after a deposit was paid out, approvers of waiting orders read that it is empty, and can’t renew it', async () => {
  const part = { SELECT_AMT_PARTIAL: 'PARTIAL_AMOUNT', REDEEM_AMT_FULL: '1000', INPUT_DEBIT_AMOUNT: '1000' };
  const order = await redeem({ ...places, ...part, INPUT_DEBIT_ACC_NO: 'D50017', INPUT_DEBIT_CURRENCY: 'EUR' });
  const others = await send(terms, 'D50017', { AUTO_RENEW: 'RENEW_ALL' });
  // The deposit ends today while both orders still wait. The renewal has not been approved, so it
  // doesn't stop the payout.
  ledger.deposits.find(({ number }) => number === 'D50017')!.ends = daysFromNow(0);
  // The part in brackets makes the test fail if the text goes on to speak of a time before the
  // last day, which has come by now.
  expect((await read(karim, order)).TXN_MORE).toMatch(/In it: 0\.00 EUR(?!.*before the last day)/);
  expect(await approve(karim, await read(karim, others))).toBe('DEPOSIT_OVER');
});

test('money from a deposit goes to the account that its approver has read, also after new instructions', async () => {
  const INPUT_DEBIT_ACC_NO = 'D50017';
  const part = { SELECT_AMT_PARTIAL: 'PARTIAL_AMOUNT', REDEEM_AMT_FULL: '1000', INPUT_DEBIT_AMOUNT: '1000' };
  const order = await redeem({ ...places, ...part, INPUT_DEBIT_ACC_NO, INPUT_DEBIT_CURRENCY: 'EUR' });
  const others = await send(terms, INPUT_DEBIT_ACC_NO, { PPL_ACC_NUM: 'Suppliers Gulf •••• 3318' });
  // The new instructions are approved first and name another account for the money. The order must
  // still pay into the one ending in 9077, which it named when it was read.
  expect([await approve(karim, await read(karim, others)), await approve(karim, await read(karim, order))]).toEqual(['AH', 'AH']);
  expect(ledger.transactions.find(({ reference }) => reference === order)?.booking?.credit?.number).toBe('001204829077');
});

test('an order that is corrected to another account forgets the amount for the first one', async () => {
  const order = await send(call, 'D50055', {
    INPUT_DEBIT_AMOUNT: '1000',
    CALLNOTICE_PERIOD: '2',
    PPL_ACC_NUM: 'Investment reserve •••• 0466',
  });
  const { TXN_REF_NUM, INPUT_VER_NO, TXN_CREDIT_AMOUNT } = await read(karim, order);
  // 1,000 EUR at 1.085 dollars each. After the correction the money goes elsewhere, so this figure
  // must be gone.
  expect(TXN_CREDIT_AMOUNT).toBe('1085.00');
  const SELECTED_RECORDS = JSON.stringify({ SELECTED_RECORDS: [{ TXN_REF_NUM, INPUT_VER_NO }] });
  await karim.ask('REJECT_TXN', { SELECTED_RECORDS, OD_REJECT_REASON: 'Not there' });
  const { INVST_DETAILS } = await maker.ask('INIT_TXN_EDIT', { ...call, INPUT_REFERENCE_NO: order });
  // Sends back all that the form was given and changes just the account, so an amount left over
  // from the first one would come along if it were kept.
  await maker.ask('UPDATE_TXN', { ...INVST_DETAILS, ...call, INPUT_TXN_STATUS: 'RA', PPL_ACC_NUM: 'Tax reserve •••• 9077' });
  expect(await read(karim, order)).toMatchObject({ TXN_TO: 'Tax reserve •••• 9077', TXN_CREDIT_AMOUNT: '' });
});

test('a large order needs two approvers, whatever amount its request names', async () => {
  const INPUT_DEBIT_CURRENCY = 'JPY';
  const payer = {
    INPUT_DEBIT_ACC_NO: '001204829077',
    INPUT_DEBIT_ORG_ACC_NO: 'Tax reserve •••• 9077',
    SETTL_PORTAL_ACC_ID: '001204829077',
  };
  // The request names 1 yen as its amount next to the 150,000 wanted for the fund. The order has
  // to show 150,000 EUR, or it would pass as a small one.
  const wanted = { FOLIO_ID: 'F70012', INVST_AMOUNT_TXT: '150000', TRMSCONDITIONS_CHECKBOX: 'Y' };
  // Here the small figure stands in REDEEM_AMT_FULL, and the 70,000 count, in the dollars of the
  // deposit.
  const part = { SELECT_AMT_PARTIAL: 'PARTIAL_AMOUNT', REDEEM_AMT_FULL: '1', INPUT_DEBIT_AMOUNT: '70000' };
  const orders = [
    await sign(codes('MMF', 'SUBSCR', 'MMFSUB'), { ...payer, ...wanted, INPUT_DEBIT_AMOUNT: '1', INPUT_DEBIT_CURRENCY }),
    await redeem({ ...places, ...part, INPUT_DEBIT_CURRENCY }),
  ];
  const seen = await Promise.all(orders.map((order) => read(karim, order)));
  expect(seen.map(({ TXN_AMOUNT, TXN_CCY }) => `${TXN_AMOUNT} ${TXN_CCY}`)).toEqual(['150000.00 EUR', '70000.00 USD']);
  // IO after one approval shows that a second is still needed for each of the two.
  for (const order of seen) expect(await approve(karim, order)).toBe('IO');
});

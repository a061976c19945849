/*
 * Tests the loans through the portal as phones use it, with a ledger that each test opens for
 * itself. The tests put an agreement into the ledger or take a waiting one from it, send requests
 * as a user, and then look at the answers or at the forecasts. Approval goes past the phone,
 * straight to `moveTransaction`.
 */
import { expect, test } from 'vitest';
import { portal } from '..';
import { openLedger } from '../ledger';
import { daysFromNow } from '../dates';
import { Phone } from '../test-client';
import { moveTransaction } from '../transactions';
import { balanceExpected } from './ahead';

/**
 * The codes of an agreement's amendment. The loan test overrides the function and the page.
 */
const codes = { PRODUCT_NAME: 'LQDY', INPUT_SUB_PRODUCT: 'ETLOAN', INPUT_FUNCTION_CODE: 'AMLOAN', PAGE_CODE_TYPE: 'AMD_AGR' };

test('no change of a loan agreement undoes another', async () => {
  const ledger = openLedger();
  const parties = { AGRMNT_PORTAL_HDR_ACC_ID: '001204829077', AGRMNT_PORTAL_PPT_ACC_ID: '001204821901' };
  const terms = { AGRMNT_START_DATE: '01/01/2027', AGRMNT_END_DATE: '31/12/2027', AGRMNT_LIMIT_AMOUNT: '100' };
  // CHANGES_READ has to be there from the start: the amendments compare it with the copy that each
  // user has read.
  ledger.liquidity.agreements.push({ gcif: 'CEDAR', AGRMNT_ID: 'A1', CHANGES_READ: '0', ...parties, ...terms });
  const amira = new Phone(portal({ ledger }));
  const layla = amira.another();
  await Promise.all([amira.login('AMIRA'), layla.login('LAYLA')]);

  const read = async (of: Phone) => (await of.ask('INIT_ACTION', { ...codes, AGREEMENT_ID: 'A1' })).AGRMNT_DTLS;
  const send = async (of: Phone, change: object) => {
    const JSON_DATA = JSON.stringify({ ...change, PARAM2: '123456' });
    const { ERR_MESS } = await of.ask('SAVE_TXN', {
      ...codes,
      INPUT_TXN_STATUS: 'RA',
      JSON_DATA,
      JSON_TO_HASH_MAP_SUPPORT_FLAG: 'JSON_DATA',
    });
    // Undefined means that the bank took the change. Otherwise this is the first refusal.
    return ERR_MESS?.[0];
  };
  // A function, because the reference and version must be those of the moment when it is called.
  const waiting = () => ledger.transactions.at(-1)!;
  const karim = ledger.users.find(({ id }) => id === 'KARIM')!;
  const decide = (action: string) =>
    moveTransaction(ledger, karim, action, { TXN_REF_NUM: waiting().reference, INPUT_VER_NO: waiting().version }, 'Wrong');

  // Both copies are read before any change, so both carry CHANGES_READ 0.
  const [hers, other] = [await read(amira), await read(layla)];
  expect(await send(amira, { ...hers, AGRMNT_LIMIT_AMOUNT: '200' })).toBeUndefined();
  // Refused because Amira's change still waits, although Layla's copy isn't outdated yet.
  expect(await send(layla, { ...other, AGRMNT_END_DATE: '31/12/2028' })).toBeDefined();
  decide('REJECT_TXN');
  const mended = { INPUT_REFERENCE_NO: waiting().reference, INPUT_VER_NO: String(waiting().version) };
  expect(await send(amira, { ...hers, ...mended, AGRMNT_LIMIT_AMOUNT: '300' })).toBeUndefined();
  decide('AUTH_TXN');
  expect(await read(layla)).toMatchObject({ AGRMNT_LIMIT_AMOUNT: '300' });
  // Amira's approval has raised the count to 1, so Layla's copy with 0 is refused. Otherwise it
  // would put the limit back to 100.
  expect(await send(layla, { ...other, AGRMNT_END_DATE: '31/12/2028' })).toBeDefined();
  // The copy that she reads anew has the limit of 300 and the count 1, and passes.
  expect(await send(layla, { ...(await read(layla)), AGRMNT_END_DATE: '31/12/2028' })).toBeUndefined();
});

test('forecasts count a loan that waits for approval', async () => {
  const ledger = openLedger();
  const [lender, borrower] = ['001204820466', '001204827730'].map((number) => ledger.accounts.find((each) => each.number === number)!);
  // Works out both forecasts anew at each call, so that the same function serves before and after
  // the loan.
  const ahead = () => [lender, borrower].map((account) => balanceExpected(ledger, account, daysFromNow(30)));
  const [left, missing] = ahead();
  const parties = { AGRMNT_PORTAL_HDR_ACC_ID: lender.number, AGRMNT_PORTAL_PPT_ACC_ID: borrower.number };
  const terms = { AGRMNT_START_DATE: daysFromNow(0), AGRMNT_END_DATE: daysFromNow(90), AGRMNT_LIMIT_AMOUNT: '60000' };
  ledger.liquidity.agreements.push({ gcif: 'CEDAR', AGRMNT_ID: 'A1', ...parties, ...terms });
  const amira = new Phone(portal({ ledger }));
  await amira.login('AMIRA');
  const loan = { LOAN_TR_AGRMNT_ID: 'A1', LOAN_TR_PORTAL_FROM_ACC_ID: lender.number, LOAN_TR_PORTAL_TO_ACC_ID: borrower.number };
  await amira.ask('SAVE_TXN', {
    ...codes,
    INPUT_FUNCTION_CODE: 'INLOAN',
    PAGE_CODE_TYPE: 'LOAN_TR',
    INPUT_TXN_STATUS: 'RA',
    JSON_DATA: JSON.stringify({ ...loan, LOAN_TR_AMOUNT: '20000.50', LOAN_TR_MONTHS: '3', PARAM2: '123456' }),
    JSON_TO_HASH_MAP_SUPPORT_FLAG: 'JSON_DATA',
  });
  // Balances are in the smallest unit: 20000.50 is 2000050. Nobody has approved the loan, yet it
  // already counts on both sides.
  expect(ahead()).toEqual([left - 20_000_50, missing + 20_000_50]);
});

test('the agreement that is printed to be signed says which account lends to which, and at most how much', async () => {
  const ledger = openLedger();
  const karim = new Phone(portal({ ledger }));
  await karim.login('KARIM');
  // The opening ledger has to contain a new agreement that hasn't been printed by this test
  // beforehand.
  const { reference } = ledger.transactions.find(({ functionCode }) => functionCode === 'BILOAN')!;
  const { LA_DATA } = await karim.ask('LEGAL_AGREEMENT_DATA', { INPUT_REFERENCE_NO: reference });
  expect(LA_DATA.LA_PARTIES).toBe('Cedar Trading: Investment reserve •••• 0466 lends to Payroll •••• 7730');
  expect(LA_DATA.LA_TEXT).toContain('Lent at most: 60,000.00 USD');
});

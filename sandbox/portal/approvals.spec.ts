/*
 * Tests approvals when several users act on the same transactions, and the audit trail of a
 * payment that was rejected and changed. A maker saves payments through a test phone, and
 * approvers from a crowd of ten act on them through phones of their own. Versions are the thread
 * through all three tests: each request names the version that the approver has read, and the bank
 * decides whether that is still good enough.
 */
import { beforeAll, expect, test } from 'vitest';
import { people, type Person } from './data/companies';
import { amountText, unitsOf } from './money';
import { businessDay } from './payments/days';
import { received } from './payments/rates';
import { Phone } from './test-client';
import { words } from './words';

/**
 * They share one gcif and have only the right to approve, so they differ in nothing that matters
 * to the tests but their IDs.
 */
const crowd = Array.from({ length: 10 }, (_, index): Person => ({
  id: `APPROVER${index}`,
  gcif: 'CEDAR',
  name: words(`Approver ${index}`, `معتمد ${index}`),
  rights: ['approve'],
  language: 'en_US',
}));
// These users must exist before the bank starts.
beforeAll(() => void (people as Person[]).push(...crowd));

type Row = Record<string, string> & { MENUS_AVAILABLE: string[] };
const codes = { PRODUCT_NAME: 'PAYMNT', INPUT_PRODUCT: 'PAYMNT', INPUT_SUB_PRODUCT: 'BKSIFT', INPUT_FUNCTION_CODE: 'CRIFT' };
const payment = {
  INPUT_DEBIT_ORG_ACC_NO: 'Investment reserve •••• 0466',
  BENE_ACC_NO: 'Operating account •••• 1901',
  INPUT_DEBIT_CURRENCY: 'USD',
  AMOUNT_TYPE: 'D',
  INPUT_VALUE_DATE: businessDay(),
  PARAM2: '123456',
};

/**
 * Saves a payment and returns its reference. The extra values can replace the defaults but not the
 * amounts, which are set last; with a reference and a version among them, an existing payment is
 * changed. The credit amount is computed with the bank's own rate so that both amounts agree.
 */
async function make(maker: Phone, amount: string, more = {}): Promise<string> {
  const JSON_DATA = JSON.stringify({
    ...payment,
    ...more,
    INPUT_DEBIT_AMOUNT: amount,
    INPUT_CREDIT_AMOUNT: amountText(received(unitsOf(amount, 'USD'), 'USD', 'EUR'), 'EUR'),
  });
  const { TXN_HEADER_DATA } = await maker.ask('SAVE_TXN', { ...codes, JSON_DATA, JSON_TO_HASH_MAP_SUPPORT_FLAG: 'JSON_DATA' });
  return TXN_HEADER_DATA.TXN_HEADER_DATA.OD_REF_NO;
}

/** Takes all that the list offers, as "select all" and "Approve" do, until it offers nothing. */
async function approveAll(phone: Phone, given: Map<string, string[]>): Promise<void> {
  // Holds the version at which this approver was last refused, by reference. Being offered the
  // same version again would mean that the list promises what the bank refuses, and the loop might
  // never end.
  const refused = new Map<string, string>();
  for (;;) {
    const { response } = await phone.ask('INIT_DATA_ACTION', { WIDGET_ID: 'WGT_ACTSUM_PENDAUTH', limit: '100' });
    // Keeps to the transactions of this test, as the list may hold others.
    const offered = (response.value.ALL_RECORDS as Row[]).filter(
      ({ TXN_REF_NUM, MENUS_AVAILABLE }) => given.has(TXN_REF_NUM) && MENUS_AVAILABLE.includes('AUTHORIZE_PENDAUTH_VIEW'),
    );
    // A transaction on which somebody else was faster comes back with a new version, or not at all.
    expect(offered.filter(({ TXN_REF_NUM, INPUT_VER_NO }) => refused.get(TXN_REF_NUM) === INPUT_VER_NO)).toEqual([]);
    if (!offered.length) return;
    const { RECORDS } = await phone.ask('AUTH_TXN', { SELECTED_RECORDS: JSON.stringify({ SELECTED_RECORDS: offered }) });
    for (const [index, { ERR_CODE }] of RECORDS.entries()) {
      // The answer has one record for each chosen row, in the same order, so the index leads back
      // to the row that was sent.
      const { TXN_REF_NUM, INPUT_VER_NO } = offered[index];
      if (ERR_CODE) refused.set(TXN_REF_NUM, INPUT_VER_NO);
      else given.get(TXN_REF_NUM)!.push(INPUT_VER_NO);
    }
  }
}

test('ten approvers at once give each of fifty transactions exactly the approvals that it needs', async () => {
  const maker = new Phone();
  const approvers = crowd.map(() => maker.another());
  await Promise.all([maker.login('AMIRA'), ...approvers.map((phone, index) => phone.login(crowd[index].id))]);
  const large = [await make(maker, '24000.00'), await make(maker, '24000.00')];
  const small: string[] = [];
  while (small.length < 48) small.push(await make(maker, '10.00'));

  // All ten loops write to this one map, so the length of an entry is the number of approvals that
  // the bank accepted for that transaction, whoever gave them.
  const given = new Map([...large, ...small].map((reference): [string, string[]] => [reference, []]));
  await Promise.all(approvers.map((phone) => approveAll(phone, given)));

  // A lost approval would show as 1 here, and one too many as 3.
  expect(large.map((reference) => given.get(reference)?.length)).toEqual([2, 2]);
  // The set folds 48 lengths into their distinct values, so a single 1 proves that every small
  // payment was approved exactly once.
  expect([...new Set(small.map((reference) => given.get(reference)?.length))]).toEqual([1]);
});

test('the second approver may have read the list before the first approval', async () => {
  const maker = new Phone();
  const [first, second, third] = crowd.map(() => maker.another());
  await Promise.all([maker.login('AMIRA'), ...[first, second, third].map((phone, index) => phone.login(crowd[index].id))]);
  const TXN_REF_NUM = await make(maker, '24000.00');
  // All four requests send version 1, as if each approver had read the list before anybody acted.
  const SELECTED_RECORDS = JSON.stringify({ SELECTED_RECORDS: [{ TXN_REF_NUM, INPUT_VER_NO: '1' }] });
  const outcomes = [];
  // One after the other, because the order is the point. The first approval counts, the same
  // user's second try is refused, another user's completes the payment despite the old version,
  // and the third comes too late.
  for (const phone of [first, first, second, third]) outcomes.push((await phone.ask('AUTH_TXN', { SELECTED_RECORDS })).RECORDS[0].ERR_CODE);
  expect(outcomes).toEqual([undefined, 'APPROVED_BEFORE', undefined, 'ERR_CONCR_ACCESS']);
});

test('the audit trail shows what a payment said at each step, also after a rejected one was changed', async () => {
  const maker = new Phone();
  const approver = maker.another();
  await Promise.all([maker.login('AMIRA'), approver.login(crowd[0].id)]);
  const INPUT_REFERENCE_NO = await make(maker, '10.00');
  const SELECTED_RECORDS = JSON.stringify({ SELECTED_RECORDS: [{ TXN_REF_NUM: INPUT_REFERENCE_NO, INPUT_VER_NO: '1' }] });
  await approver.ask('REJECT_TXN', { SELECTED_RECORDS, OD_REJECT_REASON: 'Too little' });
  // The rejection has raised the version, so the change must name version 2.
  await make(maker, '90.00', { INPUT_REFERENCE_NO, INPUT_VER_NO: '2' });
  const { response } = await approver.ask('INIT_DATA_ACTION', { WIDGET_ID: 'AUDIT_LIST_VIEW', COMBO_SELECT_VALUE: 'AUDIT_DATA_7D' });
  const steps = response.value.ALL_RECORDS.filter((row: Row) => row.TXN_REF_NUM === INPUT_REFERENCE_NO);
  // The newest step comes first: the change to 90.00, then the rejection and the first saving,
  // both still with 10.00. If the trail read the amount from the present payment, all three would
  // say 90.00.
  expect(steps.map(({ AUDIT_DETAILS }: { AUDIT_DETAILS: string[] }) => AUDIT_DETAILS.at(-1))).toEqual([
    'Amount: 90.00 USD',
    'Amount: 10.00 USD',
    'Amount: 10.00 USD',
  ]);
});

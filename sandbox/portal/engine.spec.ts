/*
 * Checks the portal's answers from outside, by sending requests as a phone or a watch would. Every
 * test starts with a newly logged-in maker, and further users log in on phones derived from that
 * one, so that they meet the maker's transactions. The cases cover approval, refusals, repeated
 * requests, signatures and the watch. Several rely on seeded transactions by reference, so the
 * order of the seeds matters here.
 */
import { beforeEach, expect, test } from 'vitest';
import { demoSecrets } from './data/companies';
import { Phone } from './test-client';

let maker: Phone;
beforeEach(async () => {
  maker = new Phone();
  await maker.login('AMIRA');
});

/**
 * Takes a phone from `maker.another()` and not a new one of its own, because an approver has to
 * find what the maker has submitted.
 */
const loggedIn = async (userNo: string) => {
  const phone = maker.another();
  await phone.login(userNo);
  return phone;
};
/**
 * JSON_TO_HASH_MAP_SUPPORT_FLAG holds the name of the parameter to parse, not a yes or no: the
 * engine looks up JSON_DATA through it.
 */
const payments = {
  PRODUCT_NAME: 'PAYMNT',
  INPUT_SUB_PRODUCT: 'ONLBLK',
  INPUT_FUNCTION_CODE: 'BLKTXN',
  JSON_DATA: '{"PARAM2":"123456","PAYMENTS":[{"TXN_TYPE":"CBFT"}]}',
  JSON_TO_HASH_MAP_SUPPORT_FLAG: 'JSON_DATA',
};
const headerOf = ({ TXN_HEADER_DATA }: { TXN_HEADER_DATA: { TXN_HEADER_DATA: object } }) => TXN_HEADER_DATA.TXN_HEADER_DATA;
/**
 * The selection travels as JSON text inside one parameter. Version 1 is what every seeded
 * transaction has.
 */
const chosen = (TXN_REF_NUM: string, INPUT_VER_NO = '1') => ({
  SELECTED_RECORDS: JSON.stringify({ SELECTED_RECORDS: [{ TXN_REF_NUM, INPUT_VER_NO }] }),
});

test('one user submits a transaction, and another approves it, once', async () => {
  const approver = await loggedIn('KARIM');
  const { OD_REF_NO, OD_STATUS } = headerOf(await maker.submit('PLAIN', { GAL_NAME: 'Rent' })) as Record<string, string>;
  expect(OD_STATUS).toBe('RA');

  const [approved] = (await approver.ask('AUTH_TXN', chosen(OD_REF_NO))).RECORDS;
  expect(headerOf(approved)).toMatchObject({ OD_REF_NO, OD_STATUS: 'AO' });
  // The same selection a second time: the refusal stands in the record, not in the answer as a
  // whole.
  const [tooLate] = (await approver.ask('AUTH_TXN', chosen(OD_REF_NO))).RECORDS;
  expect(tooLate.ERR_CODE).toBe('ERR_CONCR_ACCESS');
});

// T000003 was made by LAYLA, and T000001 belongs to AMIRA's company, CEDAR. `more` is spread after
// the selection, so the last row replaces it with one for version 0. The blank reason shows that
// spaces alone do not count as one.
test.each([
  ['nobody approves what they made', 'LAYLA', 'AUTH_TXN', 'T000003', {}, 'OWN_TRANSACTION'],
  ["another company's transactions do not exist", 'DANA', 'AUTH_TXN', 'T000001', {}, 'UNKNOWN_TXN'],
  ['who only approves pays nobody, not even several at once', 'KARIM', 'SUBMIT_BULK', '', payments, 'NOT_ENTITLED'],
  ['a rejection needs a reason', 'KARIM', 'REJECT_TXN', 'T000001', { OD_REJECT_REASON: ' ' }, 'REASON_MISSING'],
  ['an older version is not approved', 'KARIM', 'AUTH_TXN', 'T000001', chosen('T000001', '0'), 'ERR_CONCR_ACCESS'],
])('%s', async (_, user, action, reference, more, code) => {
  const phone = await loggedIn(user);
  const { RECORDS } = await phone.ask(action, { ...chosen(reference), ...more });
  expect(RECORDS[0].ERR_CODE).toBe(code);
});

// These refusals are the whole answer, without records. Each request is wrapped in a function
// because the table is built when the file loads, before `beforeEach` has set `maker`.
test.each([
  [
    'a form that lacks something',
    () => maker.submit('PLAIN', { GAL_DATE: '31/02/2027' }),
    'INVALID_DATA',
    ['Name is missing.', 'Date is no date.'],
  ],
  ['a function that is not offered', () => maker.ask('INIT_DATA_ACTION', { INPUT_FUNCTION_CODE: 'OTHER' }), 'NOT_ENTITLED'],
  ['a maker who approves', () => maker.ask('AUTH_TXN', chosen('T000003')), 'NOT_ENTITLED'],
  ['a program as an attachment', () => maker.upload('run.exe', 'text'), 'FILE'],
  ['a file of more than 5 MB', () => maker.upload('scan.pdf', new Uint8Array(6e6)), 'FILE'],
  ['data that is no JSON', () => maker.submit('PLAIN', {}, { JSON_DATA: '{' }), 'FORMAT'],
])('the bank refuses %s', async (_, ask, code, messages?: string[]) => {
  const refusal = await ask();
  expect(refusal).toMatchObject({ success: 'false', ERR_CODE: code });
  if (messages) expect(refusal.ERR_MESS).toEqual(messages);
});

// The rejection in between shows that the repeat is not a mere copy of the first answer: it has
// the same reference, but the status RO instead of RA. The last submission leaves out the shared
// REQUEST_ID, so equal content alone does not make it a repeat.
test('a request that comes again after a lost answer makes no second transaction, and gets the first one’s status', async () => {
  const once = { REQUEST_ID: 'a' };
  const first = await maker.submit('PLAIN', { GAL_NAME: 'Rent' }, once);
  const { OD_REF_NO } = headerOf(first) as Record<string, string>;
  await (await loggedIn('KARIM')).ask('REJECT_TXN', { OD_REJECT_REASON: 'No', ...chosen(OD_REF_NO) });
  expect(headerOf(await maker.submit('PLAIN', { GAL_NAME: 'Rent' }, once))).toMatchObject({
    OD_REF_NO,
    OD_STATUS: 'RO',
    RECEIVED_ON: expect.any(String),
  });
  expect(headerOf(await maker.submit('PLAIN', { GAL_NAME: 'Rent' }))).not.toEqual(headerOf(first));
});

test('a signature ends after three wrong passwords, and can then begin anew', async () => {
  const sign = (PARAM2: string) => maker.submit('SIGNED', { GAL_NAME: 'Rent', PARAM2 });
  const left = async () => (await sign('000000')).RECORDS[0].REAUTH_TXN_DETAILS.SIGN_ATTEMPTS_LEFT;
  // The awaits in the array run one after the other, so the count falls 2, 1, 0. `Promise.all`
  // would not promise that order.
  expect([await left(), await left(), await left()]).toEqual([2, 1, 0]);
  expect(await sign(demoSecrets.oneTimePassword)).toMatchObject({ SUBMIT_SUCCESS: 'Y' });
});

test('the watch pays from a template, with an amount of its own, and once', async () => {
  const codes = { LOGINID: 'AMIRA', GCIF: 'CEDAR' };
  const [{ TXN_REF_NUM: TEMPLATE_REF_NO }] = (await maker.watch({ ...codes, VIEW_ID: 'TEMPLATE_VIEW' })).ALL_RECORDS;
  // Both calls send the same REQUEST_ID, so the second must return the first one's reference. The
  // amount of 12.50 differs from those of the maker's seeded templates, 3400.00 and 5000.00, which
  // proves that it came from the request.
  const pay = () => maker.watch({ ...codes, REQUEST_TYPE: 'INITIATE', TEMPLATE_REF_NO, AMOUNT: '12.50', REQUEST_ID: 'watch' });
  const { OD_REF_NO } = headerOf(await pay()) as Record<string, string>;
  expect(headerOf(await pay())).toMatchObject({ OD_REF_NO, OD_AMOUNT: '12.50', RECEIVED_ON: expect.any(String) });
});

test('the watch approves only for its own user, and only the version that it has shown', async () => {
  const phone = maker.another();
  const watch = { customerID: 'CEDAR', userNo: 'KARIM', rsapin: demoSecrets.password, transactionCode: 'logn' };
  const karim = { LOGINID: 'KARIM', GCIF: 'CEDAR' };
  const approve = { ...karim, REQUEST_TYPE: 'VALIDATE', REFERENCE: 'T000001', INPUT_ACTION: 'AUTH_TXN', STATUS: 'IO' };
  // The order of the steps matters: the refusals come first, since T000001 can be approved only
  // once, and they must leave it as it was for the approval at the end.
  expect(await phone.watch(approve)).toMatchObject({ ERR_CODE: 'SESSION_ENDED' });
  expect(await phone.post('PortalLoginServlet', watch)).toMatchObject({ success: 'true' });
  expect(await phone.watch({ ...approve, LOGINID: 'LAYLA' })).toMatchObject({ ERR_CODE: 'NOT_ENTITLED' });
  expect(await phone.watch({ ...approve, INPUT_VER_NO: '0' })).toMatchObject({ ERR_CODE: 'ERR_CONCR_ACCESS' });
  const { PendAuthMetaData } = await phone.watch({ ...karim, VIEW_ID: 'PENDAUTH_VIEW' });
  const { INPUT_VER_NO } = PendAuthMetaData.find((row: Record<string, string>) => row.TXN_REF_NUM === approve.REFERENCE);
  expect(await phone.watch({ ...approve, INPUT_VER_NO })).toMatchObject({ success: 'true' });
  // The watch's login does not count for ordinary requests, even from the same phone.
  expect(await phone.ask('LOAD_NOTE')).toMatchObject({ ERR_CODE: 'SESSION_ENDED' });
});

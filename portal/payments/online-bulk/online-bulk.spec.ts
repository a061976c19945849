/*
 * Drives the bulk payment form against a simulated bank, the way a user would, and checks what it
 * adds, refuses, converts and sends. The usual path is to log in, open the form, choose a kind,
 * pick an account and a payee from rows the bank lists, type the rest and click `ADD_BLK_TXN`; the
 * result is then read from the model, a dialog or a field's message. The helpers work on whichever
 * form `screen` shows, so the form has to be open and the kind chosen before that kind's fields
 * are filled. Much of the form's work waits for the bank, so tests either wait for the answers or
 * leave the wait out on purpose to bring about a race. Replies are replaced, delayed or made to
 * fail through `bankAnswers`, set up before the request they concern.
 */
import { expect, test, vi } from 'vitest';
import { updateComboRawStore } from '../../../framework/forms/choices';
import { screen } from '../../../framework/forms/test-binding';
import { businessDay } from '../../../sandbox/portal/payments/days';
import type { Phone } from '../../../sandbox/portal/test-client';
import { answers } from '../../shell/answers';
import { codeParams } from '../../shell/ask';
import { openForm } from '../../shell/open';
import { openingSaved, type TransactionForm } from '../../shell/transactions';
import { cardPayment } from '../../cards';
import { ownAccount } from '../forms';
import { codes } from '.';
import { answers as bankAnswers, connection, holds, logIn, says, shows } from '../../test-bank';
import '../..';

/**
 * Unlike the `rowsOf` in `added.ts`, which returns the name of a model field, this asks the bank
 * for the rows of a listing. `more` is spread last, so it can add filters or replace the limit of
 * 50.
 */
const rowsOf = async (phone: Phone, WIDGET_ID: string, more = {}) =>
  (await phone.ask('INIT_DATA_ACTION', { WIDGET_ID, REFRESH_DATA: 'Y', limit: '50', ...more })).response.value.ALL_RECORDS;
/**
 * Resolves once the container is shown, so that callers can type into the form straight away.
 */
const openList = async (): Promise<void> => {
  await openForm({ form: 'ONLINE_BULK_PAYMENT_FORM', container: 'CONTAINER_BLKPYMT', extra: { MODE: 'INIT' } });
  await shows('CONTAINER_BLKPYMT');
};
/**
 * Further arguments go along with the event: to remove an added payment, they are the index of its
 * row and the field that holds the rows.
 */
const click = (field: string, ...at: unknown[]) => screen.form.handlerEvent('vyrclick', field, ...at);
/**
 * A function rather than a constant, because `screen.form` changes as a test goes on to the
 * confirmation or the outcomes and comes back.
 */
const data = () => screen.form.getModelData();

/** By kind: the prefix of its fields, and where its payees are listed. */
const kinds = {
  CBFT: ['', 'WGT_PAYEES', { INPUT_SUB_PRODUCT: 'UKCBFT', INPUT_FUNCTION_CODE: 'UKTTT' }],
  BKSIBT: ['INTRA_', 'WGT_PAYEES', { INPUT_SUB_PRODUCT: 'BKSIBT', INPUT_FUNCTION_CODE: 'CRIBT' }],
  BKSIFT: ['BOOK_', 'WGT_OWN_ACCOUNTS', { INPUT_SUB_PRODUCT: 'BKSIFT', INPUT_FUNCTION_CODE: 'CRIFT' }],
  MESRNT: ['UAEFTS_', 'WGT_PAYEES', { INPUT_SUB_PRODUCT: 'MESRNT', INPUT_FUNCTION_CODE: 'CMERNT' }],
  INDPAY: ['NRI_', 'WGT_PAYEES', { INPUT_SUB_PRODUCT: 'INDPAY', INPUT_FUNCTION_CODE: 'INDTXN' }],
  CARDPAY: ['CRDPY_', 'WGT_BULK_CARDS', { INPUT_SUB_PRODUCT: 'CARDPAY', INPUT_FUNCTION_CODE: 'CRDPI' }],
} as const;

/**
 * A choice from a list takes two steps: its name is typed into the field, then the selection event
 * hands over the whole row, with what the name doesn't tell, such as currency and branch.
 */
function choose(field: string, row: Record<string, string>, name: string): void {
  screen.type({ [field]: name });
  screen.form.handlerEvent('vyrafterselect', field, row);
}

/** Begins a payment between the company's own accounts, all of which it returns. The first one pays. */
async function payFromFirstAccount(): Promise<Record<string, string>[]> {
  const phone = await logIn();
  await openList();
  // The kind comes before the account, since `chooseType` calls `emptyAll`, and only the fields of
  // the open kind are shown.
  screen.type({ ONLINE_BULK_TXN_TYPE: 'BKSIFT' });
  const accounts: Record<string, string>[] = await rowsOf(phone, 'WGT_OWN_ACCOUNTS');
  choose('BOOK_INPUT_DEBIT_ORG_ACC_NO', accounts[0], accounts[0].INPUT_ORG_ACC_NO);
  return accounts;
}

/**
 * Adds one payment from the first own account to the payee at index `payee` of the kind's list,
 * and resolves once its row is in the model. The kind must not be finished. A payment that the
 * form refuses makes the last wait fail, so this suits only payments that are to be accepted.
 */
async function add(phone: Phone, type: keyof typeof kinds, amount: string, payee = 0): Promise<void> {
  // Within this function `codes` hides the imported codes of the bulk form: here it holds the
  // sub-product and function by which the bank picks the payees for the kind.
  const [prefix, widget, codes] = kinds[type];
  // Until a kind gets its first payment the model has no list for it, which counts as 0.
  const before = data()[`BLK_TXN_${type}_ADDED_MULTIFORM`]?.CURRENT_FORM_DATA?.length ?? 0;
  // A kind that is chosen already isn't typed again, as `chooseType` would empty what the caller
  // has filled in. The test about the approver relies on this: it types `PURPOSE_CODE` before it
  // calls `add`.
  if (data().ONLINE_BULK_TXN_TYPE !== type) screen.type({ ONLINE_BULK_TXN_TYPE: type });
  const [account] = await rowsOf(phone, 'WGT_OWN_ACCOUNTS');
  choose(`${prefix}INPUT_DEBIT_ORG_ACC_NO`, account, account.INPUT_ORG_ACC_NO);
  const found = (await rowsOf(phone, widget, { PRODUCT_NAME: 'PAYMNT', INPUT_PRODUCT: 'PAYMNT', ...codes }))[payee];
  choose(`${prefix}BENE_ACC_NAME`, found, found.ACCO_NAME);
  // Nothing here types the day. The form fills it in some time after the account is chosen, so
  // currency and amount wait until it is there.
  await vi.waitFor(() => expect(data()[`${prefix}INPUT_VALUE_DATE`]).toBeTruthy());
  // The currency is typed only where the form hasn't filled it in. Between own accounts it is that
  // of the paying account, for other kinds that of the payee.
  if (!data()[`${prefix}PAYMENT_CURRENCY`])
    screen.type({ [`${prefix}PAYMENT_CURRENCY`]: (type === 'BKSIFT' ? account : found).INPUT_DEBIT_CURRENCY });
  // With IMPS the form disables `NRI_PURPOSE_CODE`, so this helper needn't give a purpose.
  if (type === 'INDPAY') screen.type({ NRI_PAYMENT_TYPE: 'IMPS' });
  screen.type({ [`${prefix}PAYMENT_AMOUNT`]: amount });
  // `INPUT_DEBIT_AMOUNT` has no prefix, whatever the kind. It isn't typed here, so a value shows
  // that the amount has been worked out for the paying account.
  await vi.waitFor(() => expect(data().INPUT_DEBIT_AMOUNT).toBeTruthy());
  click('ADD_BLK_TXN');
  // The click returns before the payment is in the list, because the rule first awaits
  // `isComplete` and then `lateness`. Counting from `before` lets the helper add several payments
  // of one kind in a row.
  await vi.waitFor(() => expect(data()[`BLK_TXN_${type}_ADDED_MULTIFORM`]?.CURRENT_FORM_DATA).toHaveLength(before + 1));
}

test('payments of all six kinds are sent together, and the bank answers for each', async () => {
  const phone = await logIn();
  await openList();
  for (const type of Object.keys(kinds) as (keyof typeof kinds)[]) {
    // The 95000 is what the bank refuses below with DAILY_LIMIT; the other kinds get 25. For
    // BKSIFT, payer and payee come from the same listing and an account can't pay itself, hence a
    // later row than the first.
    await add(phone, type, type === 'MESRNT' ? '95000' : '25', type === 'BKSIFT' ? 3 : 0);
    // The type field is disabled while the open kind has payments. Finishing the kind frees it, so
    // that the next turn of the loop can choose another.
    click('FINISH');
  }
  // A kind that is finished can't be chosen again.
  screen.type({ ONLINE_BULK_TXN_TYPE: 'CBFT' });
  // This refusal is a mark on the field, not a dialog. Typing an empty type next takes it off
  // again, since `chooseType` unmarks the field before it looks for the kind.
  expect(screen.field('ONLINE_BULK_TXN_TYPE')?.message).toContain('finished this kind');
  screen.type({ ONLINE_BULK_TXN_TYPE: '', TERMS_COND_CHK: 'ACCEPTED' });
  screen.press('SUBMIT');
  await shows('CONTAINER_BLKPYMT_PRECONFIRM');
  screen.type({ PARAM2: '123456' });
  screen.press('CONFIRM');
  await vi.waitFor(() => expect(screen.container?.itemId).toBe('wrapper-owner_ACTIVITY_OUTCOMES'));
  // An outcome without `ERR_CODE` becomes an empty string. The outcomes follow the order in which
  // the form lists its kinds, so the refused MESRNT is the fourth of six.
  const outcomes = screen.form.additionalConfig.RECORDS.map(({ ERR_CODE = '' }) => ERR_CODE);
  expect(outcomes).toEqual(['', '', '', 'DAILY_LIMIT', '', '']);
  // The refused payment is still in the form.
  screen.container!.close();
  expect(data().BLK_TXN_MESRNT_ADDED_MULTIFORM.CURRENT_FORM_DATA).toHaveLength(1);
  // A list whose payments have gone remains as an empty array, whereas a kind that never had a
  // payment has no list at all.
  expect(data().BLK_TXN_CBFT_ADDED_MULTIFORM.CURRENT_FORM_DATA).toHaveLength(0);
});

test('the approver sees a payment’s purpose, who bears its charges, and from which other account', async () => {
  const phone = await logIn();
  await openList();
  screen.type({ ONLINE_BULK_TXN_TYPE: 'CBFT', PURPOSE_CODE: 'SALA' });
  await add(phone, 'CBFT', '25');
  const [payment] = data().BLK_TXN_CBFT_ADDED_MULTIFORM.CURRENT_FORM_DATA;
  // The payment goes straight to the bank instead of through SUBMIT, so that it can name an
  // account for charges that wasn't chosen on the form.
  const { RECORDS } = await phone.ask('SUBMIT_BULK', {
    ...(codeParams(codes) as Record<string, string>),
    JSON_DATA: JSON.stringify({ PAYMENTS: [{ ...payment, CHARGE_ACC_NO: 'Tax reserve •••• 9077' }], PARAM2: '123456' }),
    JSON_TO_HASH_MAP_SUPPORT_FLAG: 'JSON_DATA',
  });
  // The pending payments are searched by the reference the bank has just given, so the check meets
  // this payment whatever else is waiting there.
  const sent = RECORDS[0].TXN_HEADER_DATA.TXN_HEADER_DATA.OD_REF_NO;
  const listed = (await rowsOf(phone, 'WGT_ACTSUM_PENDAUTH')).find(({ TXN_REF_NUM }: { TXN_REF_NUM: string }) => TXN_REF_NUM === sent);
  // Two cells are compared at once, joined by a space: the purpose, typed as SALA and listed as
  // Salaries, and the text about the charges.
  expect(`${listed.TXN_PURPOSE} ${listed.TXN_MORE}`).toBe('Salaries Charges: We pay · Account for charges: Tax reserve •••• 9077');
});

// Each case gives the kind, the form for a single payment on which it is corrected, what is
// changed before sending, the payee's index and what the reopened form must hold. In the first,
// `CONTRACTS` 45021 has to come back as `DEAL_FLAG` Y with `DEAL_REF_NO` 45021. In the second, the
// paying account is in USD, and the card's EUR must still be the `CREDIT_CCY`.
test.each<[keyof typeof kinds, TransactionForm, Record<string, string>, payee: number, held: Record<string, string>]>([
  ['BKSIFT', ownAccount, { CONTRACTS: '45021' }, 1, { DEAL_FLAG: 'Y', DEAL_REF_NO: '45021' }],
  [
    'CARDPAY',
    cardPayment,
    { INPUT_DEBIT_CURRENCY: 'USD', INPUT_DEBIT_ACC_NO: '001204827730', INPUT_DEBIT_AMOUNT: '' },
    0,
    { CREDIT_CCY: 'EUR' },
  ],
])('a payment that is corrected keeps its booked rate, and the currency of its card: %s', async (type, form, more, payee, held) => {
  const phone = await logIn();
  await openList();
  screen.type({ ONLINE_BULK_TXN_TYPE: type });
  await add(phone, type, '100', payee);
  const [payment] = data()[`BLK_TXN_${type}_ADDED_MULTIFORM`].CURRENT_FORM_DATA;
  // `more` is spread over the payment as the form made it, so these values reach the bank without
  // passing the form's own rules.
  const { RECORDS } = await phone.ask('SUBMIT_BULK', {
    ...(codeParams(codes) as Record<string, string>),
    JSON_DATA: JSON.stringify({ PAYMENTS: [{ ...payment, ...more }], PARAM2: '123456' }),
    JSON_TO_HASH_MAP_SUPPORT_FLAG: 'JSON_DATA',
  });
  // Sent in bulk but corrected singly: the record is opened with the codes of the single form, not
  // with those of the bulk form it was sent with.
  const { product, subProduct = '', function: functionCode = '' } = form.codes;
  const TXN_REF_NUM = RECORDS[0].TXN_HEADER_DATA.TXN_HEADER_DATA.OD_REF_NO;
  const rejected = { TXN_REF_NUM, INPUT_VER_NO: '1', PRODUCT: product, SUB_PRODUCT: subProduct, ACTION: functionCode };
  await openForm(openingSaved(form, 'edit'), rejected);
  await shows(form.container);
  await holds(held);
});

test('each payment is converted at its own rate: not at the one before its deal was chosen, nor at the deal of the payment before', async () => {
  const phone = await logIn();
  await openList();
  screen.type({ ONLINE_BULK_TXN_TYPE: 'BKSIFT' });
  const [operating, payroll] = await rowsOf(phone, 'WGT_OWN_ACCOUNTS');
  // Only the answer at the booked rate, which makes 500.00 of 550, is held back by 100 ms. The
  // answer at the ordinary rate is then there first, and must not be what the payment is added
  // with.
  bankAnswers('GET_EXCHANGE_RATE', async (reply) => {
    if (reply.INPUT_DEBIT_AMOUNT === '500.00') await new Promise((later) => setTimeout(later, 100));
    return reply;
  });
  // `leaves` lists the debit amounts of the payments added so far. Deal 45017 turns 550 dollars
  // into 500.00, a rate of 1.1. The second payment has no deal: at 1.085, 100 dollars make 92.17,
  // while a deal left over from the first would make 90.91.
  for (const [BOOK_PAYMENT_AMOUNT, BOOK_CONTRACTS, leaves] of [
    ['550', '45017', ['500.00']],
    ['100', '', ['500.00', '92.17']],
  ]) {
    choose('BOOK_INPUT_DEBIT_ORG_ACC_NO', operating, operating.INPUT_ORG_ACC_NO);
    choose('BOOK_BENE_ACC_NAME', payroll, payroll.ACCO_NAME);
    await answers(screen.form);
    screen.type({ BOOK_PAYMENT_CURRENCY: 'USD' });
    await answers(screen.form);
    screen.type({ BOOK_PAYMENT_AMOUNT });
    // Nothing is awaited between amount, deal and click, so the click comes while the rate for the
    // deal is still being asked.
    if (BOOK_CONTRACTS) screen.type({ BOOK_CONTRACTS });
    click('ADD_BLK_TXN');
    await vi.waitFor(() => {
      const added: Record<string, string>[] = data().BLK_TXN_BKSIFT_ADDED_MULTIFORM?.CURRENT_FORM_DATA;
      expect(added?.map(({ INPUT_DEBIT_AMOUNT }) => INPUT_DEBIT_AMOUNT)).toEqual(leaves);
    });
  }
});

test('an own account is paid under whichever name its row has the number, with all that is known of both accounts, but never by itself', async () => {
  const accounts = await payFromFirstAccount();
  // The row is cut down to four fields, in which the number appears only as `INPUT_ORG_ACC_NO`.
  // The form has to take `BENE_ACC_NO` from there, and `BENE_BRANCH` from `INPUT_DEBIT_BRANCH`.
  const pay = async ({ ACCO_NAME, INPUT_ORG_ACC_NO, INPUT_DEBIT_CURRENCY, INPUT_DEBIT_BRANCH }: Record<string, string>) => {
    choose('BOOK_BENE_ACC_NAME', { ACCO_NAME, INPUT_ORG_ACC_NO, INPUT_DEBIT_CURRENCY, INPUT_DEBIT_BRANCH }, ACCO_NAME);
    screen.type({ BOOK_PAYMENT_AMOUNT: '5' });
    await answers(screen.form);
    click('ADD_BLK_TXN');
  };
  // This account pays already, so `add` finds the payee's number among the payment's two debit
  // numbers and refuses.
  await pay(accounts[0]);
  await says('The money can’t go to the account it comes from');
  const { INPUT_DEBIT_BRANCH, INPUT_DEBIT_CURRENCY } = accounts[0];
  // The first account is left out, as it would match its own currency. The payee shares that
  // currency because `pay` types none.
  const other = accounts.slice(1).find((row) => row.INPUT_DEBIT_CURRENCY === INPUT_DEBIT_CURRENCY)!;
  await pay(other);
  // Matching against an array also checks its length, so this shows that the refused payment left
  // no row behind.
  await vi.waitFor(() =>
    expect(data().BLK_TXN_BKSIFT_ADDED_MULTIFORM?.CURRENT_FORM_DATA).toMatchObject([
      { BENE_ACC_NO: other.INPUT_ORG_ACC_NO, BENE_BRANCH: other.INPUT_DEBIT_BRANCH, INPUT_DEBIT_BRANCH },
    ]),
  );
});

test('a booked rate that is chosen while the bank lists them again is still the payment’s', async () => {
  const [, payroll] = await payFromFirstAccount();
  choose('BOOK_BENE_ACC_NAME', payroll, payroll.ACCO_NAME);
  screen.type({ BOOK_PAYMENT_CURRENCY: 'USD' });
  await answers(screen.form);
  // The list is there already, and choosing the payee anew asks for it once more.
  choose('BOOK_BENE_ACC_NAME', payroll, payroll.ACCO_NAME);
  // From here to the click nothing is awaited, so 45017 is chosen while the second list is still
  // on its way. When that list arrives it must leave the choice alone, which 500.00 proves.
  screen.type({ BOOK_PAYMENT_CURRENCY: 'USD' });
  screen.type({ BOOK_PAYMENT_AMOUNT: '550' });
  screen.type({ BOOK_CONTRACTS: '45017' });
  click('ADD_BLK_TXN');
  await vi.waitFor(() =>
    expect(data().BLK_TXN_BKSIFT_ADDED_MULTIFORM?.CURRENT_FORM_DATA).toMatchObject([{ CONTRACTS: '45017', INPUT_DEBIT_AMOUNT: '500.00' }]),
  );
});

test('a card gets the typed amount, whichever account pays', async () => {
  const phone = await logIn();
  await openList();
  await add(phone, 'CARDPAY', '10');
  const accounts: Record<string, string>[] = await rowsOf(phone, 'WGT_OWN_ACCOUNTS');
  const [card] = await rowsOf(phone, 'WGT_BULK_CARDS');
  choose('CRDPY_BENE_ACC_NAME', card, card.ACCO_NAME);
  screen.type({ CRDPY_PAYMENT_AMOUNT: '25' });
  const inYen = accounts.find(({ INPUT_DEBIT_CURRENCY }) => INPUT_DEBIT_CURRENCY === 'JPY')!;
  // The spy starts after the card and the amount are in place, so it records what the choice of
  // the yen account offers.
  const offered = vi.spyOn(screen.form, 'updateComboRawStore');
  choose('CRDPY_INPUT_DEBIT_ORG_ACC_NO', inYen, inYen.INPUT_ORG_ACC_NO);
  // The 25 stays in the card's currency, and only what leaves the account follows the payer: 25 at
  // 161.4 makes 4035, written without decimals as yen has none.
  await holds({ CRDPY_PAYMENT_AMOUNT: '25', INPUT_CREDIT_AMOUNT: '25.00', INPUT_DEBIT_AMOUNT: '4035' });
  // Its least amount is in its own currency, so no other may be chosen.
  expect(offered.mock.calls.filter(([field, keys]) => field === 'CRDPY_PAYMENT_CURRENCY' && keys.includes('JPY'))).toEqual([]);
});

test('a payment is converted in its own currency, whatever the kind before offers', async () => {
  const phone = await logIn();
  await openList();
  // As after payments abroad that were made in dollars.
  Object.assign(screen.field('PAYMENT_CURRENCY')!.config, { addData: updateComboRawStore(['USD'], ['USD']) });
  // CBFT has an empty prefix, so plain `PAYMENT_CURRENCY` is its field. BKSIFT has
  // `BOOK_PAYMENT_CURRENCY`, and the dollars offered in the other field must not count for it.
  screen.type({ ONLINE_BULK_TXN_TYPE: 'BKSIFT' });
  const [operating, payroll] = await rowsOf(phone, 'WGT_OWN_ACCOUNTS');
  choose('BOOK_INPUT_DEBIT_ORG_ACC_NO', payroll, payroll.INPUT_ORG_ACC_NO);
  choose('BOOK_BENE_ACC_NAME', operating, operating.ACCO_NAME);
  // The currency is changed from dollars to euros before the amount is typed, and the last choice
  // counts: 100.00 euros arrive, and at 1.085 the dollar account pays 108.50.
  for (const BOOK_PAYMENT_CURRENCY of ['USD', 'EUR']) screen.type({ BOOK_PAYMENT_CURRENCY });
  screen.type({ BOOK_PAYMENT_AMOUNT: '100' });
  await holds({ BENE_CURRENCY: 'EUR', INPUT_CREDIT_AMOUNT: '100.00', INPUT_DEBIT_AMOUNT: '108.50' });
});

test('after a lost answer, a payment can still be added, with the amount that was typed', async () => {
  const phone = await logIn();
  await openList();
  // The replaced answers read this flag at each reply, so setting it to false brings the bank back
  // without replacing them again.
  let isLost = true;
  for (const action of ['GET_CCY_CUT_OFF', 'GET_EXCHANGE_RATE'])
    bankAnswers(action, (reply) => {
      if (isLost) throw new Error('The connection is gone.');
      return reply;
    });
  screen.type({ ONLINE_BULK_TXN_TYPE: 'CARDPAY' });
  const [, payroll] = await rowsOf(phone, 'WGT_OWN_ACCOUNTS');
  const [card] = await rowsOf(phone, 'WGT_BULK_CARDS');
  choose('CRDPY_INPUT_DEBIT_ORG_ACC_NO', payroll, payroll.INPUT_ORG_ACC_NO);
  choose('CRDPY_BENE_ACC_NAME', card, card.ACCO_NAME);
  screen.type({ CRDPY_PAYMENT_AMOUNT: '500' });
  click('ADD_BLK_TXN');
  await says('has not answered a question');
  isLost = false;
  // Yes puts the lost questions again but doesn't add the payment: `add` ended when `isComplete`
  // failed, so it takes another click.
  screen.answer('yesHandler');
  await holds({ INPUT_CREDIT_AMOUNT: '500.00' });
  click('ADD_BLK_TXN');
  await vi.waitFor(() => expect(data().BLK_TXN_CARDPAY_ADDED_MULTIFORM?.CURRENT_FORM_DATA).toMatchObject([{ PAYMENT_AMOUNT: '500' }]));
});

test('the account of an unfinished kind doesn’t pay for the next kind, even if the bank never answered about it', async () => {
  const phone = await logIn();
  await openList();
  let isLost = true;
  bankAnswers('GET_PAYMENT_DATE', (reply) => {
    if (isLost) throw new Error('The connection is gone.');
    return reply;
  });
  const [operating, payroll] = await rowsOf(phone, 'WGT_OWN_ACCOUNTS');
  screen.type({ ONLINE_BULK_TXN_TYPE: 'BKSIFT' });
  choose('BOOK_INPUT_DEBIT_ORG_ACC_NO', payroll, payroll.INPUT_ORG_ACC_NO);
  await answers(screen.form);
  // The bank is back before the kind changes, so the question about the first account is the one
  // that stays unanswered.
  isLost = false;
  // No payment of the first kind was added, so the type field is still enabled and can be changed
  // without FINISH.
  screen.type({ ONLINE_BULK_TXN_TYPE: 'CARDPAY' });
  const [card] = await rowsOf(phone, 'WGT_BULK_CARDS');
  choose('CRDPY_INPUT_DEBIT_ORG_ACC_NO', operating, operating.INPUT_ORG_ACC_NO);
  choose('CRDPY_BENE_ACC_NAME', card, card.ACCO_NAME);
  // No amount is typed in this test. It has to come with the chosen card, as `add` takes no
  // payment of zero.
  click('ADD_BLK_TXN');
  await vi.waitFor(() =>
    expect(data().BLK_TXN_CARDPAY_ADDED_MULTIFORM?.CURRENT_FORM_DATA).toMatchObject([{ INPUT_DEBIT_ACC_NO: operating.INPUT_DEBIT_ACC_NO }]),
  );
});

test('a payment isn’t added when another account is chosen while the bank is asked', async () => {
  const phone = await logIn();
  await openList();
  screen.type({ ONLINE_BULK_TXN_TYPE: 'CARDPAY' });
  const [operating, payroll] = await rowsOf(phone, 'WGT_OWN_ACCOUNTS');
  const [card] = await rowsOf(phone, 'WGT_BULK_CARDS');
  choose('CRDPY_INPUT_DEBIT_ORG_ACC_NO', operating, operating.INPUT_ORG_ACC_NO);
  choose('CRDPY_BENE_ACC_NAME', card, card.ACCO_NAME);
  click('ADD_BLK_TXN');
  // Before it waits, `add` notes the type and `whatIsMeant`. The other account changes that, so
  // `add` stops without a message, although the form may well be complete.
  choose('CRDPY_INPUT_DEBIT_ORG_ACC_NO', payroll, payroll.INPUT_ORG_ACC_NO);
  await answers(screen.form);
  expect(data().BLK_TXN_CARDPAY_ADDED_MULTIFORM?.CURRENT_FORM_DATA ?? []).toEqual([]);
});

test('a booked rate for other currencies is neither offered nor used while the bank lists the new ones', async () => {
  const phone = await logIn();
  await openList();
  screen.type({ ONLINE_BULK_TXN_TYPE: 'BKSIFT' });
  const accounts: Record<string, string>[] = await rowsOf(phone, 'WGT_OWN_ACCOUNTS');
  const [operating, payroll] = accounts;
  choose('BOOK_INPUT_DEBIT_ORG_ACC_NO', operating, operating.INPUT_ORG_ACC_NO);
  choose('BOOK_BENE_ACC_NAME', payroll, payroll.ACCO_NAME);
  screen.type({ BOOK_PAYMENT_CURRENCY: 'USD' });
  await answers(screen.form);
  const offered = vi.spyOn(screen.form, 'updateComboRawStore');
  const inDinars = accounts.find(({ INPUT_DEBIT_CURRENCY }) => INPUT_DEBIT_CURRENCY === 'KWD')!;
  choose('BOOK_INPUT_DEBIT_ORG_ACC_NO', inDinars, inDinars.INPUT_ORG_ACC_NO);
  // `find` takes the first call for this field after the spy began: the list has to be emptied at
  // once, not when the bank's new list comes.
  expect(offered.mock.calls.find(([field]) => field === 'BOOK_CONTRACTS')?.[1]).toEqual([]);
  // The old deal is typed although it is no longer offered. The form must clear it, and then the
  // payment is no longer what was meant at the click, so it isn't added.
  screen.type({ BOOK_PAYMENT_CURRENCY: 'USD', BOOK_PAYMENT_AMOUNT: '100', BOOK_CONTRACTS: '45017' });
  click('ADD_BLK_TXN');
  await answers(screen.form);
  await holds({ BOOK_CONTRACTS: '' });
  expect(data().BLK_TXN_BKSIFT_ADDED_MULTIFORM?.CURRENT_FORM_DATA ?? []).toEqual([]);
});

test('a late answer about a removed account doesn’t change the account that was chosen after it', async () => {
  const phone = await logIn();
  await openList();
  screen.type({ ONLINE_BULK_TXN_TYPE: 'MESRNT' });
  const [first, second] = await rowsOf(phone, 'WGT_OWN_ACCOUNTS');
  choose('UAEFTS_INPUT_DEBIT_ORG_ACC_NO', first, first.INPUT_ORG_ACC_NO);
  await answers(screen.form);
  // Removal and new choice follow each other without a wait, so an answer to what the removal
  // asked can come when the second account is already in place.
  screen.form.handlerEvent('vyrclearlookup', 'UAEFTS_INPUT_DEBIT_ORG_ACC_NO');
  choose('UAEFTS_INPUT_DEBIT_ORG_ACC_NO', second, second.INPUT_ORG_ACC_NO);
  await answers(screen.form);
  // The account for charges follows the paying one. Of the day only a slash is checked, which
  // tells a filled field from an empty one without fixing the date.
  expect(data()).toMatchObject({
    UAEFTS_INPUT_DEBIT_ORG_ACC_NO: second.INPUT_ORG_ACC_NO,
    UAEFTS_CHARGE_ACC_NO: second.INPUT_ORG_ACC_NO,
    UAEFTS_INPUT_VALUE_DATE: expect.stringContaining('/'),
  });
});

test('an amount that the chosen system in India doesn’t take is refused, even if the answer about the amount before comes later', async () => {
  const phone = await logIn();
  await openList();
  screen.type({ ONLINE_BULK_TXN_TYPE: 'INDPAY' });
  const [account] = await rowsOf(phone, 'WGT_OWN_ACCOUNTS');
  choose('NRI_INPUT_DEBIT_ORG_ACC_NO', account, account.INPUT_ORG_ACC_NO);
  const payees = { PRODUCT_NAME: 'PAYMNT', INPUT_PRODUCT: 'PAYMNT', ...kinds.INDPAY[2] };
  const [payee] = await rowsOf(phone, 'WGT_PAYEES', payees);
  choose('NRI_BENE_ACC_NAME', payee, payee.ACCO_NAME);
  screen.type({ NRI_PAYMENT_CURRENCY: 'INR' });
  // Only an answer without `ERR_MSG` is held back, by 50 ms. The approval of 250000 thus comes
  // after the refusal of 100, and would wipe out its message if the form still heeded it.
  bankAnswers('VALIDATE_PAY_LIMIT', async (reply) => {
    if (!reply.ERR_MSG) await new Promise((later) => setTimeout(later, 50));
    return reply;
  });
  screen.type({ NRI_PAYMENT_AMOUNT: '250000' });
  screen.type({ NRI_PAYMENT_TYPE: 'RTGS' });
  screen.type({ NRI_PAYMENT_AMOUNT: '100' });
  // Twice the 50 ms by which an approval is delayed, so the late one has had time to do its harm.
  await new Promise((later) => setTimeout(later, 100));
  expect(screen.field('NRI_PAYMENT_AMOUNT')?.message).toContain('RTGS takes amounts from');
  // In euros it is enough.
  screen.type({ NRI_PAYMENT_CURRENCY: 'EUR', NRI_PAYMENT_AMOUNT: '3000' });
  await answers(screen.form);
  expect(screen.field('NRI_PAYMENT_AMOUNT')?.message).toBeFalsy();
});

test('a payment leaves on the account’s first day, also where the bank names no day when the form opens', async () => {
  const phone = await logIn();
  // This has to be set before the form opens, as INIT_ACTION is asked while it loads. `takeLimits`
  // then stores no business date, and the day must come from the account.
  bankAnswers('INIT_ACTION', ({ RESPONSE }) => ({ RESPONSE: { ...(RESPONSE as object), CURRENT_BUSINESS_DATE: undefined } }));
  await openList();
  await add(phone, 'BKSIFT', '10', 5);
  expect(data().BLK_TXN_BKSIFT_ADDED_MULTIFORM.CURRENT_FORM_DATA).toMatchObject([{ INPUT_VALUE_DATE: businessDay() }]);
});

test('a chosen day stays the payment’s when the bank answers late, and when another account pays', async () => {
  const [, payroll] = await payFromFirstAccount();
  // `payFromFirstAccount` doesn't wait for what the choice of the account asks, so this day is
  // typed before the bank's own arrives.
  screen.type({ BOOK_INPUT_VALUE_DATE: '15/02/2028' });
  await answers(screen.form);
  choose('BOOK_INPUT_DEBIT_ORG_ACC_NO', payroll, payroll.INPUT_ORG_ACC_NO);
  await answers(screen.form);
  expect(data().BOOK_INPUT_VALUE_DATE).toBe('15/02/2028');
});

test('a booked rate that has ended by the payment’s day is neither offered nor used', async () => {
  const [, payroll] = await payFromFirstAccount();
  choose('BOOK_BENE_ACC_NAME', payroll, payroll.ACCO_NAME);
  screen.type({ BOOK_PAYMENT_CURRENCY: 'USD' });
  await answers(screen.form);
  screen.type({ BOOK_PAYMENT_AMOUNT: '550', BOOK_CONTRACTS: '45017' });
  await holds({ INPUT_DEBIT_AMOUNT: '500.00' });
  // Deal 45017 has ended by this day. The field is emptied, and 550 is converted at 1.085 instead
  // of 1.1, which makes 506.91 in place of 500.00.
  screen.type({ BOOK_INPUT_VALUE_DATE: '15/02/2028' });
  await holds({ BOOK_CONTRACTS: '', INPUT_DEBIT_AMOUNT: '506.91' });
});

test.each(['true', 'false'])('who adds a payment that comes too late for its day is told when it leaves (success: %s)', async (success) => {
  const phone = await logIn();
  let isLost = true;
  bankAnswers('VALIDATE_TRANS_TIME', (reply) => {
    if (isLost) throw new Error('The connection is gone.');
    // The user must be told whichever `success` the reply bears, so the test runs with both and
    // leaves the rest of the reply as it is.
    return { ...reply, success };
  });
  await openList();
  screen.type({ ONLINE_BULK_TXN_TYPE: 'CBFT' });
  const accounts: Record<string, string>[] = await rowsOf(phone, 'WGT_OWN_ACCOUNTS');
  const inYen = accounts.find(({ INPUT_DEBIT_CURRENCY }) => INPUT_DEBIT_CURRENCY === 'JPY')!;
  choose('INPUT_DEBIT_ORG_ACC_NO', inYen, inYen.INPUT_ORG_ACC_NO);
  const [payee] = await rowsOf(phone, 'WGT_PAYEES', { PRODUCT_NAME: 'PAYMNT', INPUT_PRODUCT: 'PAYMNT', ...kinds.CBFT[2] });
  choose('BENE_ACC_NAME', payee, payee.ACCO_NAME);
  screen.type({ PAYMENT_CURRENCY: 'JPY' });
  screen.type({ PAYMENT_AMOUNT: '20000' });
  click('ADD_BLK_TXN');
  // When `lateness` fails, the failure is shown and `late` stays undefined, so `add` ends: an
  // unanswered question isn't taken to mean that the payment is in time.
  await says('did not answer');
  isLost = false;
  screen.answer('okHandler');
  expect(data().BLK_TXN_CBFT_ADDED_MULTIFORM).toBeUndefined();
  // Pressed twice while the bank is asked, it is still one payment.
  click('ADD_BLK_TXN');
  click('ADD_BLK_TXN');
  await says('too late for payments in JPY today');
  // Both clicks may have raised a dialog, so the loop answers until none is left. Once the first
  // payment is added the fields are emptied, `isUnchanged` fails for the second click, and one row
  // remains.
  while (screen.dialogs.length) {
    screen.answer('okHandler');
    await answers(screen.form);
  }
  expect(data().BLK_TXN_CBFT_ADDED_MULTIFORM?.CURRENT_FORM_DATA).toMatchObject([{ PAYMENT_AMOUNT: '20000' }]);
});

test('after the bank’s answer about an account’s days was lost, asking again keeps the payment as it was typed', async () => {
  const phone = await logIn();
  await openList();
  let isLost = true;
  bankAnswers('GET_PAYMENT_DATE', (reply) => {
    if (isLost) throw new Error('The connection is gone.');
    return reply;
  });
  screen.type({ ONLINE_BULK_TXN_TYPE: 'BKSIFT' });
  const [operating, payroll] = await rowsOf(phone, 'WGT_OWN_ACCOUNTS');
  choose('BOOK_INPUT_DEBIT_ORG_ACC_NO', operating, operating.INPUT_ORG_ACC_NO);
  choose('BOOK_BENE_ACC_NAME', payroll, payroll.ACCO_NAME);
  screen.type({ BOOK_PAYMENT_CURRENCY: 'USD' });
  screen.type({ BOOK_PAYMENT_AMOUNT: '100' });
  click('ADD_BLK_TXN');
  await says('has not answered a question');
  isLost = false;
  // Yes repeats the questions about the account. Their answers now come after currency and amount
  // were typed, and must leave both as they are.
  screen.answer('yesHandler');
  await answers(screen.form);
  click('ADD_BLK_TXN');
  await vi.waitFor(() =>
    expect(data().BLK_TXN_BKSIFT_ADDED_MULTIFORM?.CURRENT_FORM_DATA).toMatchObject([{ PAYMENT_AMOUNT: '100', PAYMENT_CURRENCY: 'USD' }]),
  );
});

test('after choosing another account, only its currency and the payee’s are offered', async () => {
  const phone = await logIn();
  await openList();
  screen.type({ ONLINE_BULK_TXN_TYPE: 'BKSIFT' });
  const accounts: Record<string, string>[] = await rowsOf(phone, 'WGT_OWN_ACCOUNTS');
  const inCurrency = (currency: string) => accounts.find(({ INPUT_DEBIT_CURRENCY }) => INPUT_DEBIT_CURRENCY === currency)!;
  const payFrom = (currency: string) => choose('BOOK_INPUT_DEBIT_ORG_ACC_NO', inCurrency(currency), inCurrency(currency).INPUT_ORG_ACC_NO);
  payFrom('EUR');
  choose('BOOK_BENE_ACC_NAME', inCurrency('KWD'), inCurrency('KWD').ACCO_NAME);
  screen.type({ BOOK_PAYMENT_CURRENCY: 'EUR' });
  await answers(screen.form);
  // Spied on only after the answers for the euro account are in, so that its lists aren't among
  // the recorded ones.
  const offered = vi.spyOn(screen.form, 'updateComboRawStore');
  payFrom('USD');
  await answers(screen.form);
  // The list may be set more than once, so the last one counts, and the keys are sorted because
  // their order doesn't matter. EUR, chosen before, must be gone from it.
  const lists = offered.mock.calls.filter(([field]) => field === 'BOOK_PAYMENT_CURRENCY').map(([, keys]) => keys.toSorted());
  expect(lists.at(-1)).toEqual(['KWD', 'USD']);
});

test('a payment that was typed but not added isn’t lost: it stops the others, and the next kind; an empty list can’t be sent', async () => {
  const phone = await logIn();
  await openList();
  screen.press('SUBMIT');
  await says('Add a payment first');
  await add(phone, 'BKSIFT', '10', 5);
  // An amount alone is enough to count as a payment being typed, for SUBMIT as well as for FINISH.
  screen.type({ BOOK_PAYMENT_AMOUNT: '11' });
  screen.press('SUBMIT');
  await says('not added yet');
  screen.answer('okHandler');
  click('FINISH');
  await says('not added yet');
  // `finishKind` returns before it freezes or closes the kind, so both the type and the typed
  // amount are still there.
  expect(data()).toMatchObject({ ONLINE_BULK_TXN_TYPE: 'BKSIFT', BOOK_PAYMENT_AMOUNT: '11' });
});

/**
 * Goes as far as pressing CONFIRM and leaves it to the caller to wait for the outcome or for a
 * dialog.
 */
async function send(lostAnswers = 0): Promise<void> {
  screen.type({ TERMS_COND_CHK: 'Y' });
  screen.press('SUBMIT');
  await shows('CONTAINER_BLKPYMT_PRECONFIRM');
  screen.type({ PARAM2: '123456' });
  // Set only when the confirmation is shown, so that the loss meets what CONFIRM sends and not an
  // earlier request. The default of 0 also undoes what a call before has set.
  Object.assign(connection, { lostAnswers });
  screen.press('CONFIRM');
}
/** For each payment, whether the bank had it already. */
const outcomes = (): boolean[] =>
  screen.form.additionalConfig.RECORDS.map((outcome: object) => JSON.stringify(outcome).includes('The bank has had this since'));

test('after a lost answer, a payment that is typed again among others is paid once', async () => {
  const phone = await logIn();
  // The bank gets the payments, but its answer is lost. The user then says no to the dialog and
  // goes back from the confirmation to the form, where the payments still are.
  const lose = async () => {
    await send(1);
    await says('No answer from the bank');
    screen.answer('noHandler');
    screen.container!.close();
  };
  await openList();
  await add(phone, 'BKSIFT', '71.01', 5);
  await add(phone, 'BKSIFT', '72.02', 5);
  await lose();
  // The payment can be removed, but the user isn't told that this stops it.
  click('REMOVE_BKSIFT', 0, 'BLK_TXN_BKSIFT_ADDED_MULTIFORM');
  // `remove` asks this question in place of the usual one when the payment has a `REQUEST_ID`.
  await says('taking it out here doesn’t stop it');
  screen.answer('yesHandler');
  await vi.waitFor(() => expect(data().BLK_TXN_BKSIFT_ADDED_MULTIFORM.CURRENT_FORM_DATA).toHaveLength(1));
  await add(phone, 'BKSIFT', '73.03', 5);
  await lose();
  // `lose` has closed the confirmation; this closes the form itself, so the payments have to be
  // typed anew.
  screen.container!.close();

  await openList();
  // The bank has had 71.01, 72.02 and 73.03 by now. So 74.04 is new, 73.03 and the first 72.02 are
  // known, and the second 72.02 is one more than was sent: the form asks about it, and the answer
  // no makes it a new payment.
  for (const amount of ['74.04', '73.03', '72.02', '72.02']) await add(phone, 'BKSIFT', amount, 5);
  await send();
  await says('Is this the same one');
  screen.answer('noHandler');
  await shows('ACTIVITY_OUTCOMES');
  expect(outcomes()).toEqual([false, true, true, false]);
});

test('a further payment like one that the bank has accepted is paid, even if the bank said nothing of another one in that list', async () => {
  const phone = await logIn();
  await openList();
  let isFirst = true;
  bankAnswers('SUBMIT_BULK', ({ RECORDS, ...reply }) => {
    const [accepted, other] = RECORDS as unknown[];
    // In the first reply the second payment has null for its outcome, so the bank has said nothing
    // of it; later replies pass unchanged.
    const known = { ...reply, RECORDS: [accepted, isFirst ? null : other] };
    isFirst = false;
    return known;
  });
  for (const amount of ['81.01', '82.02']) await add(phone, 'BKSIFT', amount, 5);
  await send();
  await shows('ACTIVITY_OUTCOMES');
  screen.container!.close();
  await add(phone, 'BKSIFT', '81.01', 5);
  await send();
  await shows('ACTIVITY_OUTCOMES');
  // The unanswered 82.02 stayed in the form and comes first, and the bank had it already. The
  // accepted 81.01 had left the form, so the one typed again is a payment of its own.
  expect(outcomes()).toEqual([true, false]);
});

// The rules that no payment may break, for every form that makes one. After each test the bank's books are audited.
import { beforeEach, describe, expect, test, vi } from 'vitest';
import { getLinkedCurrency } from '../../framework/forms/amount-rules';
import { screen } from '../../framework/forms/test-binding';
import type { Phone } from '../../sandbox/portal/test-client';
import { answers } from '../shell/answers';
import { openForm } from '../shell/open';
import { EARH, findForm, type TransactionForm } from '../shell/transactions';
import { connection, holds, logIn, pressTwice, says, shows, withoutForms } from '../test-bank';
import { draft, managersCheque } from '../cheques';
import './core/services';
import '.';
import {
  branchPayment,
  byBic,
  directDebit,
  domestic,
  inBank,
  ownAccount,
  toCustomer,
  ukDomestic,
  wireAbroad,
  wireAtHome,
  withinIndia,
} from './forms';
import { crossBorder, crossPayment, declared, sepa, telegraphic } from './international';
import { findWindow, own, toAbroad, toBank, toCustomer as toAccount, type OwnWindow } from './windows';

type Row = Record<string, string>;
/**
 * Asks the bank directly, past the screen, so that the tests compare the form with what the bank
 * has in its books.
 */
let phone: Phone;
let approvers: Phone[];
// The two approvers log in at the same time, but their order in the array is fixed, and `decide`
// goes by it.
beforeEach(async () => {
  phone = await logIn();
  approvers = [phone.another(), phone.another()];
  await Promise.all([approvers[0].login('KARIM'), approvers[1].login('LAYLA')]);
});

/**
 * `params` comes last, so what a lookup asks for replaces the product codes given here.
 */
const rowsOf = async (widget: string, params: object = {}): Promise<Row[]> =>
  (
    await phone.ask('INIT_DATA_ACTION', {
      PRODUCT_NAME: 'PAYMNT',
      INPUT_SUB_PRODUCT: 'BKSIFT',
      INPUT_FUNCTION_CODE: 'CRIFT',
      WIDGET_ID: widget,
      limit: '100',
      ...params,
    })
  ).response.value.ALL_RECORDS;

/** Takes a row from the list of a lookup, as a tap on it does. */
async function choose(field: string, name: string): Promise<void> {
  // Widget and parameters come from the form itself, the latter from its `vyrbeforeload` handler.
  // A form that asks for the wrong list therefore fails here, as it would for a user.
  const { widgetId } = screen.field(field)!.config as unknown as Row;
  const row = (await rowsOf(widgetId, screen.form.handlerEvent('vyrbeforeload', field, {}) as object)).find(
    ({ ACCO_NAME, BANK_DESCRIPTION }) => [ACCO_NAME, BANK_DESCRIPTION].includes(name),
  )!;
  // The field shows the row's value of the same name if there is one, then the account's name
  // under either of two keys. The event comes after it and gets the whole row, from which the
  // form's rules fill the other fields.
  screen.type({ [field]: row[field] ?? row.INPUT_ORG_ACC_NO ?? row.ACCO_NAME });
  screen.form.handlerEvent('vyrafterselect', field, row);
}

/** For forms without registered payees. */
async function typePayeeAt(bank: string): Promise<void> {
  await choose('BENE_IDN_CODE_ADH', bank);
  screen.type({ BENE_ACC_NAME_ADH: 'Rosa Blum', BENE_ACC_NO_ADH: 'GB29NWBK60161331926819', PAYMENT_CURRENCY: 'GBP' });
}

/**
 * From the amount that is fixed to the one that the form has to work out.
 */
const otherSide = { INPUT_DEBIT_AMOUNT: 'INPUT_CREDIT_AMOUNT', INPUT_CREDIT_AMOUNT: 'INPUT_DEBIT_AMOUNT' } as const;
type Side = keyof typeof otherSide;
/**
 * The first key of each entry is also the name of the radio field: `fillIn` looks it up to see
 * whether the form has that radio.
 */
const radio: Record<Side, object> = { INPUT_DEBIT_AMOUNT: { DEB_AMT_RADIO: 'DEBAMT' }, INPUT_CREDIT_AMOUNT: { PYMNT_AMT_RADIO: 'PYTAMT' } };

/** Some forms only have one amount, in the account's currency. */
const hasTwoAmounts = (): boolean => screen.field('INPUT_CREDIT_AMOUNT') !== undefined;
/** Drafts and cheques need a currency, and who collects them. */
const writtenOut = { INPUT_CREDIT_AMOUNT_CURR: 'EUR', COLL_BRANCH: 'B001', AUTH_NAME: 'Rosa Blum', AUTH_ID: 'L01X00T47' };
/**
 * Drafts and cheques have the same radio fields, but with other values.
 */
const radioWrittenOut: Record<Side, Row> = {
  INPUT_DEBIT_AMOUNT: { DEB_AMT_RADIO: 'IFT_DEBIT_AMOUNT' },
  INPUT_CREDIT_AMOUNT: { PYMNT_AMT_RADIO: 'IFT_CREDIT_AMOUNT' },
};

/**
 * Fills in a payment up to its amount and leaves it unsent. The kind of form is told by the fields
 * it has, not by a list of forms, so a new form with known fields needs no change here.
 */
async function fillIn(
  form: TransactionForm,
  payee: string,
  account = 'Operating account',
  side: Side = 'INPUT_DEBIT_AMOUNT',
  amount = '10',
): Promise<void> {
  await openForm(form);
  await shows(form.container);
  // The account goes first: it brings the debit currency, on which the conversion below depends.
  await choose('INPUT_DEBIT_ORG_ACC_NO', account);
  const isWrittenOut = Boolean(screen.field('REG_BENE_NAME'));
  if (isWrittenOut) await choose('REG_BENE_NAME', payee);
  else if (screen.field('BENE_ACC_NO')) await choose('BENE_ACC_NO', payee);
  else if (screen.field('BENE_IDN_CODE_ADH')) await typePayeeAt(payee);
  else screen.type({ BENE_ACC_NAME: payee });
  // Forms with one amount, and our own windows, end here: there is no second amount to wait for.
  // `payRef` is typed only where the form has it.
  if (isWrittenOut) screen.type(writtenOut);
  else if (!hasTwoAmounts() || findWindow(screen.form.formId))
    return screen.type({ [side]: amount, ...(screen.field('payRef') && { payRef: 'M-2041' }) });
  // The payee's currency may come with a later answer. An amount typed before it would have
  // nothing to be converted to.
  await holds({ INPUT_CREDIT_AMOUNT_CURR: expect.stringMatching(/^[A-Z]{3}$/) });
  // Otherwise the charges would be added.
  if (form.codes.function === 'CRTTT') screen.type({ CHARGES_TO: 'BEN' });
  // The radio has to come before the amount, as it decides which side can be typed in. The check
  // that follows makes sure of that.
  if (screen.field(Object.keys(radio[side])[0])) screen.type(isWrittenOut ? radioWrittenOut[side] : (radio[side] as Row));
  expect(screen.field(side)?.enabled).toBe(true);
  screen.type({ [side]: amount });
  // A digit other than zero shows that the conversion has come back. Without this wait a test
  // could send the payment with one amount still missing.
  await holds({ [otherSide[side]]: expect.stringMatching(/[1-9]/) });
}

/** What some forms ask once they know the amount. */
const reported: Row = { TRANS_PURPOSE: 'Goods', IS_SENDER_BENE: 'Y', SENDER_NATIONALITY: 'Indonesian' };
async function report(): Promise<void> {
  // Looks at the fields the form has at this moment, which is why `send` calls this only when the
  // amount is in.
  const asked = Object.entries(reported).filter(([field]) => screen.field(field));
  if (!asked.length) return;
  await answers(screen.form);
  screen.type(Object.fromEntries(asked));
}

/** The user is told of a missed cut-off, or of another system for large amounts, and agrees. */
async function send(isDone: () => void): Promise<void> {
  await report();
  screen.press('SUBMIT');
  // `isDone` throws until its state is reached, and each try first agrees to a notice that is
  // open. A dialog with another text gets no answer here, so an unexpected refusal ends in a
  // timeout instead of being clicked away.
  await vi.waitFor(() => {
    if (/too late|routed/.test(JSON.stringify(screen.dialogs))) screen.answer('okHandler');
    isDone();
  }, 10_000);
}
/**
 * Returns as soon as the button is pressed. The caller waits for the outcome, with `done` if the
 * payment should go through or `says` if the bank should refuse it.
 */
async function sign(): Promise<void> {
  await send(() => expect(screen.container?.itemId).toBe('wrapper-owner_PRE_CONFIRM_WIN'));
  await shows('PRE_CONFIRM_WIN');
  screen.type({ PARAM2: '123456' });
  screen.press('CONFIRM_PRECONFIRM');
}
async function done(): Promise<string> {
  await shows('CONTAINER_VYR_CONFIRM');
  // The reference has to be read before the window closes, as the form that holds it goes with it.
  const { OD_REF_NO } = screen.form.getModelData();
  screen.press('CONF_CLOSE');
  return OD_REF_NO as string;
}

/**
 * Approvers decide in turn until the status is something other than `IO`. So a rejection ends with
 * the first of them, while a payment that needs two signatures goes on to the second. An error
 * code takes the place of the status, so a failed decision shows up in the caller's comparison.
 */
async function decide(action: string, reference: string, more = {}): Promise<string> {
  let status = '';
  for (const approver of approvers) {
    // Each approver reads the version anew, since the decision before may have raised it and an
    // old one would be refused.
    const { DETAIL } = await approver.ask('GET_TXN', { INPUT_REFERENCE_NO: reference });
    const chosen = [{ TXN_REF_NUM: reference, INPUT_VER_NO: DETAIL.INPUT_VER_NO }];
    const [record] = (await approver.ask(action, { SELECTED_RECORDS: JSON.stringify({ SELECTED_RECORDS: chosen }), ...more })).RECORDS;
    status = record.ERR_CODE ?? record.TXN_HEADER_DATA.TXN_HEADER_DATA.OD_STATUS;
    if (status !== 'IO') break;
  }
  return status;
}
/**
 * A window stands in for the first of its forms: it keeps that form's codes, but is opened and
 * found by its own id.
 */
const inWindow = ({ id, forms: [form] }: OwnWindow): TransactionForm => ({ ...form, form: id, container: id, sets: [] });
const currencies: Row = { 'Operating account': 'EUR', 'Machinery imports': 'JPY', 'Suppliers Kuwait': 'KWD' };
/**
 * Read from the bank's list on each call, so two calls around a payment show what it took. The
 * account must be in the list.
 */
const available = async (account: string): Promise<number> =>
  Number((await rowsOf('WGT_OWN_ACCOUNTS')).find(({ ACCO_NAME }) => ACCO_NAME === account)!.CURR_AVAIL_BAL_AMT);
/**
 * Payments that wait for approval. The tests compare its length before and after, so they don't
 * depend on what was there already.
 */
const made = async (): Promise<Row[]> => rowsOf('WGT_ACTSUM_PENDAUTH', { REFRESH_DATA: 'Y' });

// Each row gives a title, a form and a payee that this form can pay. The tests below run for each
// row, except where they skip a form or leave out amounts it doesn't have.
describe.each<[string, TransactionForm, string]>([
  // The windows come first: once the page has a form from the bank, it opens no window in its place.
  ['between own accounts, in our own window', inWindow(own), 'Payroll'],
  ['to another bank, in our own window', inWindow(toBank), 'City Power'],
  ['within the bank, in our own window', inWindow(toAccount), 'Harbour Foods'],
  ['abroad, in our own window', inWindow(toAbroad), 'Blue Harbour Hotels'],
  ['between own accounts', ownAccount, 'Payroll'],
  ['to another bank', domestic, 'City Power'],
  ['within the bank', inBank, 'Harbour Foods'],
  ['by sort code', ukDomestic, 'Blue Harbour Hotels'],
  ['by BIC', byBic, 'City Power'],
  ['within India', withinIndia, 'Malabar Spices'],
  ['by wire at home', wireAtHome, 'Hudson Packaging'],
  ['by wire abroad', wireAbroad, 'Blue Harbour Hotels'],
  ['by telegraphic transfer', telegraphic, 'Blue Harbour Hotels'],
  ['in the euro area', sepa, 'City Power'],
  ['across a border', crossPayment, 'Blue Harbour Hotels'],
  ['abroad with a declaration', crossBorder, 'Blue Harbour Hotels'],
  ['abroad to somebody new', declared, 'Tyne Union'],
  ['by direct debit', directDebit, 'City Power'],
  ['by the short form', { ...inBank, form: 'FORM_PAYMNT_CRIBT', container: 'CONTAINER_PAYMNT_CRIBT', sets: [] }, 'Harbour Foods'],
  ['to a customer of the bank', toCustomer, 'Harbour Foods'],
  ['at a branch', branchPayment, 'Rosa Blum'],
  ['by draft', draft, 'City Power'],
  ['by manager’s cheque', managersCheque, 'City Power'],
])('a payment %s', (_, form, payee) => {
  const isOwn = findWindow(form.form) !== undefined;
  // Runs after the login at the top of the file, because outer hooks come first.
  if (isOwn) beforeEach(withoutForms);
  // In these forms only the debit amount can be fixed, so two of the five cases below fall away,
  // and so do the tests on the credit side.
  const isSingle = isOwn || [directDebit, branchPayment].includes(form as never);
  // The debit amounts use the decimals of their currencies: two for euros, none for yen, three for
  // dinars. With 33.33 fixed on the credit side, the debit has to be converted and rounded, and
  // the bank must take precisely that rounded figure.
  test.each<[string, Side, string]>(
    (
      [
        ['Operating account', 'INPUT_DEBIT_AMOUNT', '12.34'],
        ['Machinery imports', 'INPUT_DEBIT_AMOUNT', '5001'],
        ['Suppliers Kuwait', 'INPUT_DEBIT_AMOUNT', '7.125'],
        ['Machinery imports', 'INPUT_CREDIT_AMOUNT', '33.33'],
        ['Suppliers Kuwait', 'INPUT_CREDIT_AMOUNT', '33.33'],
      ] as [string, Side, string][]
    ).filter(([, side]) => !isSingle || side === 'INPUT_DEBIT_AMOUNT'),
  )('debits "%s" with the amount in the form, with %s fixed at %s', async (account, side, amount) => {
    const before = await available(account);
    await fillIn(form, payee, account, side, amount);
    const { config } = screen.field('INPUT_DEBIT_AMOUNT')!;
    expect(getLinkedCurrency(config, screen.form.model)).toBe(currencies[account]);
    // Taken from the form before it is signed, since the confirmation then stands in its place.
    // The commas have to go: `Number('5,001')` is NaN.
    const taken = Number(String(screen.form.getModelData().INPUT_DEBIT_AMOUNT).replaceAll(',', ''));
    await sign();
    expect(await decide('AUTH_TXN', await done())).toBe('AO');
    // Six digits leave room for floating-point noise only. A difference of 0.001 dinar, the
    // smallest unit there, would still fail.
    expect(before - (await available(account))).toBeCloseTo(taken, 6);
  });

  test('is made once, though pressed twice and sent again after a lost answer', async () => {
    const before = (await made()).length;
    await fillIn(form, payee);
    await sign();
    screen.pressAgain('CONFIRM_PRECONFIRM');
    await done();
    // Another amount makes this a second payment in its own right, not a repetition of the first.
    await fillIn(form, payee, undefined, undefined, '11');
    await report();
    // Goes through the steps of `sign` by hand, because `sign` would press the confirming button
    // itself, and just once.
    screen.press('SUBMIT');
    await shows('PRE_CONFIRM_WIN');
    screen.type({ PARAM2: '123456' });
    await pressTwice('CONFIRM_PRECONFIRM');
    await done();
    // Two payments were meant and each was confirmed more than once: a higher count means that one
    // was made twice, a lower one that one was lost.
    expect((await made()).length).toBe(before + 2);
  });

  test('beyond the limit stays open, and says so', async () => {
    const before = (await made()).length;
    await fillIn(form, payee);
    // Typed over the 10 from `fillIn`, in euros, as the default account is in that currency.
    screen.type({ INPUT_DEBIT_AMOUNT: '200000' });
    if (isSingle) {
      // These forms don't know the limit: the bank refuses the payment after the signature.
      await sign();
      await says('beyond what your company may still pay');
    } else await send(() => expect(String(screen.field('INPUT_DEBIT_AMOUNT')?.message)).toMatch(/^Today only .* EUR can still be paid/));
    // Whether the form or the bank refused, nothing may have been added to the bank's list.
    expect((await made()).length).toBe(before);
  });

  test.skipIf([branchPayment, directDebit, draft, managersCheque].includes(form as never))(
    'that is repeated keeps its days after "Change", and can be changed there',
    async () => {
      await fillIn(form, payee);
      // The second of the field's values is the one for a repeated payment, however the form
      // spells it.
      const [, repeated] = screen.field('SI_OPTION')!.config.rawValues as string[];
      screen.type({ SI_OPTION: repeated });
      // Typed one by one, with the answers awaited in between, since the last day is worked out
      // from the three together.
      for (const [field, value] of Object.entries({ SI_FIRST_PAY_DATE: '15/02/2028', EXEC_FREQ: 'M', SI_NO_PAY: '3' })) {
        screen.type({ [field]: value });
        await answers(screen.form);
      }
      // Where the form gives no last day, it is typed: three monthly payments from 15/02 end on
      // 15/04.
      if (!screen.form.getModelData().SI_LAST_PAY_DATE) screen.type({ SI_LAST_PAY_DATE: '15/04/2028' });
      await report();
      screen.press('SUBMIT');
      await shows('PRE_CONFIRM_WIN');
      screen.press('BACK_PRECONFIRM');
      await shows(form.container);
      await answers(screen.form);
      // The field's name is part of both sides, so that a failure tells which field was hidden or
      // locked.
      for (const field of ['SI_FIRST_PAY_DATE', 'EXEC_FREQ', 'SI_NO_PAY', 'SI_LAST_PAY_DATE'])
        expect([field, screen.field(field)?.hidden, screen.field(field)?.enabled]).toEqual([field, false, true]);
      screen.type({ SI_NO_PAY: '4' });
      await answers(screen.form);
      await sign();
      const { DETAIL } = await phone.ask('GET_TXN', { INPUT_REFERENCE_NO: await done() });
      // Four payments now: 15/02, 15/03, 15/04, 15/05. A last day still at 15/04 would mean that
      // the change after the summary was not taken over.
      expect(DETAIL).toMatchObject({ SI_FIRST_PAY_DATE: '15/02/2028', EXEC_FREQ: 'M', SI_NO_PAY: '4', SI_LAST_PAY_DATE: '15/05/2028' });
    },
  );

  test.skipIf(isSingle)('that is emptied begins with the amount that leaves the account', async () => {
    await fillIn(form, payee, undefined, 'INPUT_CREDIT_AMOUNT');
    // A form without this button has nothing to empty, and the test ends here.
    if (!screen.container!.config.items.some(({ buttonId }) => buttonId === 'CLEAR')) return;
    screen.press('CLEAR');
    await vi.waitFor(() => screen.answer('yesHandler'));
    await holds({ INPUT_CREDIT_AMOUNT: '' });
    // The credit side was fixed before, so this holds only if emptying also sets the choice of
    // side back.
    await vi.waitFor(() => expect(screen.field('INPUT_DEBIT_AMOUNT')?.enabled).toBe(true));
  });

  test.skipIf(isSingle)('that was rejected still pays the amount that was fixed', async () => {
    await fillIn(form, payee, 'Machinery imports', 'INPUT_CREDIT_AMOUNT', '33.33');
    await sign();
    const reference = await done();
    await decide('REJECT_TXN', reference, { OD_REJECT_REASON: 'Wrong day' });
    const row = (await rowsOf('WGT_ACTSUM_REJTRAN', { REFRESH_DATA: 'Y' })).find(({ TXN_REF_NUM }) => TXN_REF_NUM === reference)!;
    // Opens the payment with the values of its row in the list of rejected ones, as that list
    // would.
    EARH.executeHandler(row.PRODUCT, row.SUB_PRODUCT, row.ACTION, row);
    // The order matters: first the right payment must be on the screen, as another form or none
    // may still be there, then it must be initialized, and then its late answers must be in.
    await vi.waitFor(() => expect(screen.form?.getModelData().INPUT_REFERENCE_NO).toBe(reference), 10_000);
    await vi.waitFor(() => expect(screen.form.initialized).toBe(true), 10_000);
    await answers(screen.form);
    // `AMOUNT_TYPE` tells which side was fixed. Were it lost, the yen amount would count as fixed
    // and 33.33 could move with the rate.
    expect(screen.form.getModelData()).toMatchObject({ INPUT_CREDIT_AMOUNT: expect.stringMatching(/^33.33/), AMOUNT_TYPE: 'C' });
  });

  test('that was rejected can be corrected under its reference, but only in its latest version', async () => {
    await fillIn(form, payee);
    await sign();
    const reference = await done();
    expect(await decide('REJECT_TXN', reference, { OD_REJECT_REASON: 'Too little' })).toBe('RO');
    const row = (await rowsOf('WGT_ACTSUM_REJTRAN', { REFRESH_DATA: 'Y' })).find(({ TXN_REF_NUM }) => TXN_REF_NUM === reference)!;
    EARH.executeHandler(row.PRODUCT, row.SUB_PRODUCT, row.ACTION, row);
    // Payments from the short form are corrected in the long one.
    await shows(isOwn ? form.container : (findForm(form.form)?.container ?? inBank.container));
    await holds({ INPUT_REFERENCE_NO: reference, INPUT_DEBIT_AMOUNT: expect.stringMatching(/^10/) });
    screen.type({ INPUT_DEBIT_AMOUNT: '20' });
    if (hasTwoAmounts() && !isOwn) await holds({ INPUT_CREDIT_AMOUNT: expect.stringMatching(/[1-9]/) });

    // Keeps the true version, puts an old one in its place to provoke the refusal, and restores it
    // below. The second try then starts from the same summary, where only the code has to be typed
    // again.
    const latest = screen.form.model.md.INPUT_VER_NO;
    screen.form.model.md.INPUT_VER_NO = '1';
    await sign();
    await says('Someone else has changed');
    screen.answer('okHandler');
    screen.form.model.md.INPUT_VER_NO = latest;
    screen.type({ PARAM2: '123456' });
    screen.press('CONFIRM_PRECONFIRM');
    // The same reference shows that the rejected payment was corrected and no new one was made
    // beside it.
    expect(await done()).toBe(reference);
    expect(await decide('AUTH_TXN', reference)).toBe('AO');
  });
});

test.each([
  ['OUR', '22.50', 'Operating account'],
  ['SHA', '12.50', 'Tax reserve'],
])('the summary of a transfer abroad shows its charges, and no more is debited (%s)', async (CHARGES_TO, costs, bearer) => {
  // Both accounts are read, as the charges may fall on another account than the one that pays.
  const before = [await available('Operating account'), await available('Tax reserve')];
  await fillIn(telegraphic, 'Blue Harbour Hotels');
  screen.type({ CHARGES_TO });
  await choose('CHARGE_ACC_NUMBER', bearer);
  await answers(screen.form);
  // The first summary is lost on its way. The charges must not be added up when it is asked for
  // again.
  connection.lostAnswers = 1;
  screen.press('SUBMIT');
  await says('did not answer');
  screen.answer('okHandler');
  // Asks for the summary twice more, by both buttons, and returns to the form each time. For OUR
  // each has to show 22.50 in all, not 45.00 the second time. `CHARGE2` counts as 0 where there is
  // none.
  for (const button of ['READY_BATCH', 'SUBMIT']) {
    screen.press(button);
    await shows('PRE_CONFIRM_WIN');
    const { CHARGE1, CHARGE2 = 0 } = screen.form.getModelData();
    expect(Number(CHARGE1) + Number(CHARGE2)).toBe(Number(costs));
    screen.press('BACK_PRECONFIRM');
    await shows(telegraphic.container);
  }
  await sign();
  expect(await decide('AUTH_TXN', await done())).toBe('AO');
  // With OUR the paying account bears all: 32.50 and 0. With SHA the costs fall on the other one:
  // 10 and 12.50.
  const taken = [10, 0].map((amount, index) => amount + (bearer === ['Operating account', 'Tax reserve'][index] ? Number(costs) : 0));
  const after = [await available('Operating account'), await available('Tax reserve')];
  // Compared as texts with two decimals, so that floating-point remainders of the subtraction
  // don't count.
  expect(before.map((amount, index) => (amount - after[index]).toFixed(2))).toEqual(taken.map((amount) => amount.toFixed(2)));
});

test('the summary shows the cut-off time of the payment’s currency, not the one for the account that showed before', async () => {
  await openForm(domestic);
  await shows(domestic.container);
  await choose('INPUT_DEBIT_ORG_ACC_NO', 'Machinery imports');
  // This wait is needed: without it, the last check could pass merely because no time had arrived
  // yet.
  await holds({ CUT_OFF_TIME: expect.stringContaining('JPY') });
  await choose('BENE_ACC_NO', 'City Power');
  await holds({ CUT_OFF_TIME: '' });
});

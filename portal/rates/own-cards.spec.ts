/*
 * Tests the rate cards that customers make themselves, from the checks of a single rate or name to
 * changes that one user sends and another approves. AMIRA proposes and LAYLA approves. Some tests
 * send requests to the bank directly; others drive the window through the screen, and wait with
 * holds or says until an answer has arrived before they go on.
 */
import { expect, test, vi } from 'vitest';
import { preferences } from '../../framework/core/preferences';
import { screen } from '../../framework/forms/test-binding';
import { answers } from '../shell/answers';
import { openForm } from '../shell/open';
import { answers as answerWith, connection, holds, logIn, says } from '../test-bank';
import type { Row } from '../shell/form';
import type { RowTable } from '../shell/rows';

/** These tests have no page: they read and tick the rows of the last table themselves. */
const drawn = vi.hoisted((): { table?: RowTable } => ({}));
// Vitest moves this call above the imports, and vi.hoisted moves drawn there as well, so it exists
// whenever the replaced drawRows runs.
vi.mock('../shell/rows', () => ({ drawRows: (table: RowTable) => ({ element: (drawn.table = table), redraw() {} }) }));

/**
 * The login has to come before the module is loaded. A static import would run before it, hence
 * the import() below.
 */
const layla = await logIn('LAYLA');
const { besideBefore, chosenCard, problemWithName, readRate } = await import('./own-cards');

// A rate stays text, and undefined means that it can't be used. Five decimals pass and six don't;
// zero, negative numbers and 19 digits are refused as well.
test.each([
  ['1.23456', '1.23456'],
  ['1.234567', undefined],
  ['0', undefined],
  ['-5', undefined],
  ['abc', undefined],
  ['1.2.3', undefined],
  ['1'.repeat(19), undefined],
])('the rate %s reads as %s', (typed, rate) => expect(readRate(typed)).toBe(rate));

// A card may keep its own name: "Plan" is fine for the card Plan, but taken for Budget or for a
// new card, whose earlier name is empty.
test.each([
  ['Plan', '', 'ERR_CREATE_MSG_RATECARD_NM'],
  ['Plan', 'Budget', 'ERR_CREATE_MSG_RATECARD_NM'],
  ['Plan', 'Plan', undefined],
  ['A & B', '', 'ERR_CARD_CHARACTERS'],
  [' ', '', 'ERR_RATE_CARD_NAME'],
  ['Plan-3 [b]', '', undefined],
])('the name "%s" for card "%s": %s', (name, before, problem) => expect(problemWithName(name, before, ['Budget', 'Plan'])).toBe(problem));

/**
 * The result is either a message or the card itself: "several" is for more than one ticked row,
 * "refused" for a status that rules the action out. D isn't listed there, so that card is
 * returned.
 */
const approval = { several: 'ONE', refused: { AO: 'DONE' } };
test.each([
  [[], 'LBL_PLEASE_SELECT'],
  [[{}, {}], 'ONE'],
  [[{ STATUS: 'AO' }], 'DONE'],
  [[{ STATUS: 'D' }], { STATUS: 'D' }],
])('of %o to be approved: %o', (chosen, card) => expect(chosenCard(chosen, approval)).toEqual(card));

test('the approver of a changed card sees the old rates, and which ones are removed', () => {
  const rates = (all: Record<string, string>) => Object.entries(all).map(([QUOTE_CCY, QUOTE_RATE]) => ({ QUOTE_CCY, QUOTE_RATE }));
  // The proposed rates come first and the old ones second. A dash marks the missing side: JPY is
  // new, and KWD, found only in the old card, follows at the end as removed.
  const read = besideBefore(rates({ USD: '1.2', JPY: '160' }), rates({ USD: '1.1', KWD: '0.33' }));
  expect(read.map((row) => Object.values(row).join(' '))).toEqual(['USD 1.2 1.1', 'JPY 160 –', 'KWD – 0.33']);
});

const codes = { INPUT_PRODUCT: 'CUSER', INPUT_SUB_PRODUCT: 'CUSER', INPUT_FUNCTION_CODE: 'FXRTMT' };
test('an approval is for the rates that the approver has seen, and only what is approved is published', async () => {
  const amira = layla.another();
  await amira.login('AMIRA');
  // The data travels as JSON text in one field, and the flag names that field.
  const send = (phone: typeof layla, action: string, data: object) =>
    phone.ask(action, { ...codes, JSONVALUES: JSON.stringify(data), JSON_TO_HASH_MAP_SUPPORT_FLAG: 'JSONVALUES' });
  // Each proposal carries the card as it is at that moment, since the bank refuses one that is
  // based on an older state.
  const propose = async (QUOTE_RATE: string) => {
    const QUOTE_RATES = [{ QUOTE_CCY: 'USD', QUOTE_RATE }];
    return send(amira, 'LIB_MODIFY', { RATE_CARD: 'Budget 2027', BASE_CCY: 'EUR', QUOTE_RATES, CARD_READ: await seen() });
  };
  const seen = async () => (await layla.ask('LIB_VIEW', { ...codes, RATECARD_NAME: 'Budget 2027' })).LIB_RECORDS_LIST[0];
  // Reads what all customers see. The function code has to follow the spread to replace the one in
  // codes.
  const published = async () => {
    const { FX_RATES } = await layla.ask('FX_RATES_ACTION', { ...codes, INPUT_FUNCTION_CODE: 'FXRATE' });
    return FX_RATES.filter(({ RATECARD_NAME }: Row) => RATECARD_NAME === 'Budget 2027').map(({ RATE }: Row) => RATE);
  };
  expect(await published()).toEqual(['1.1', '0.33']);
  await propose('3.25');
  // This state has the rate 3.25. Once 999 is proposed it is out of date, so an approval that
  // carries it must fail.
  const before = await seen();
  await propose('999');
  expect(await send(layla, 'LIB_AUTH', before)).toMatchObject({ success: 'false', ERR_CODE: 'ERR_CONCR_ACCESS' });
  expect(await send(layla, 'LIB_AUTH', await seen())).toMatchObject({ success: 'true' });
  // The proposal had USD alone, so the approved card has lost its second rate, 0.33.
  expect(await published()).toEqual(['999']);
  // Nor does a rejected deletion publish anything.
  await propose('5');
  // The rate 5 is still waiting for approval when the deletion is proposed, so rejecting the
  // deletion must not let it through.
  await send(amira, 'LIB_DELETE', await seen());
  await send(layla, 'LIB_REJECT', await seen());
  expect(await published()).toEqual(['999']);
});

test('the bank’s rate shows in the user’s format, and is sent as a plain number', async () => {
  const amira = await logIn('AMIRA');
  preferences.setPreferences({ AMOUNT: 'EURO' });
  await openForm({ form: 'newbaseCCYId', container: 'newbaseCCYId' });
  await holds({ ROWS: '1' });
  screen.press('ADD');
  await holds({ ROWS: '0' });
  screen.type({ RATE_CARD: 'Summer', BASE_CCY: 'EUR' });
  screen.type({ QUOTE_CCY: 'JPY' });
  // The rate comes from the bank after the currency is typed, so the test waits for it before it
  // submits.
  await holds({ CCY_RATE: '161,4000' });
  // ADD_CCYRATE wasn't clicked: a rate that is still in the input fields is sent along with the
  // card.
  screen.press('SUBMIT');
  await says('Sent for approval');
  const { LIB_RECORDS_LIST } = await amira.ask('LIB_VIEW', { ...codes, RATECARD_NAME: 'Summer' });
  expect(LIB_RECORDS_LIST[0].QUOTE_RATES).toEqual([{ QUOTE_CCY: 'JPY', QUOTE_RATE: '161.4000' }]);
});

test('a rate that was typed in thousands by mistake shows that at once', async () => {
  await logIn('AMIRA');
  preferences.setPreferences({ AMOUNT: 'EURO' });
  await openForm({ form: 'addEditFxRateWindow', container: 'addEditFxRateWindow' });
  // In this format the point separates thousands, so 1.085 means 1085, and the added decimals make
  // that visible. With a comma it is the intended rate and stays as typed.
  screen.type({ CCY_RATE: '1.085' });
  await holds({ CCY_RATE: '1.085,00' });
  screen.type({ CCY_RATE: '1,085' });
  await holds({ CCY_RATE: '1,085' });
});

test('the bank’s rate doesn’t replace one that was typed before it came', async () => {
  await logIn('AMIRA');
  await openForm({ form: 'addEditFxRateWindow', container: 'addEditFxRateWindow' });
  screen.type({ BASE_CCY: 'EUR' });
  screen.type({ QUOTE_CCY: 'GBP' });
  // Typed without waiting for the answer about GBP, which then arrives and must leave 0.9 in
  // place.
  screen.type({ CCY_RATE: '0.9' });
  await answers(screen.form);
  await holds({ CCY_RATE: '0.90' });
  // The rate doesn't hold for another currency, whether the bank answers or not.
  connection.lostAnswers = 1;
  // The answer about KWD is lost, so the field must be emptied by the change of currency itself.
  screen.type({ QUOTE_CCY: 'KWD' });
  await answers(screen.form);
  await holds({ CCY_RATE: '' });
  // The user may also type the rate first.
  screen.type({ QUOTE_CCY: '' });
  // No currency is chosen at this point, so the rate belongs to no other one and stays when KWD is
  // chosen.
  screen.type({ CCY_RATE: '0.3' });
  screen.type({ QUOTE_CCY: 'KWD' });
  await answers(screen.form);
  await holds({ CCY_RATE: '0.30' });
});

test('a rate that comes late isn’t offered for another base currency', async () => {
  await logIn('AMIRA');
  await openForm({ form: 'addEditFxRateWindow', container: 'addEditFxRateWindow' });
  const late: (() => void)[] = [];
  // Holds back each answer until the test calls its function in late.
  answerWith('QUOTE_CCY_RATE', (reply) => new Promise((come) => late.push(() => come(reply))));
  for (const BASE_CCY of ['EUR', 'JPY']) {
    screen.type({ BASE_CCY });
    screen.type({ QUOTE_CCY: 'USD' });
    // Waiting for each request before the next base currency is typed makes sure that the first
    // answer is for EUR and the second for JPY.
    await expect.poll(() => late).toHaveLength(BASE_CCY === 'EUR' ? 1 : 2);
  }
  // Both answers arrive while JPY is chosen, and the field must end with the rate for JPY.
  for (const come of late) come();
  await holds({ CCY_RATE: '0.00672' });
});

test('a new card that is corrected after a lost answer is at the bank once, with the corrections', async () => {
  const amira = await logIn('AMIRA');
  await openForm({ form: 'newbaseCCYId', container: 'newbaseCCYId' });
  await holds({ ROWS: '1' });
  screen.press('ADD');
  await holds({ ROWS: '0' });
  const rate = async (QUOTE_CCY: string) => {
    screen.type({ QUOTE_CCY });
    // Any digit will do, as only the arrival of the rate matters before it is added.
    await holds({ CCY_RATE: expect.stringMatching(/\d/) });
    screen.form.handlerEvent('vyrclick', 'ADD_CCYRATE');
  };
  screen.type({ RATE_CARD: 'Spring', BASE_CCY: 'EUR' });
  await rate('USD');
  connection.lostAnswers = 1;
  screen.press('SUBMIT');
  await says('counts only once');
  screen.answer('okHandler');
  await rate('JPY');
  // The name changes too, so the bank can't recognise the second attempt by it. The list must end
  // with "Early spring" and its two rates, and no "Spring".
  screen.type({ RATE_CARD: 'Early spring' });
  screen.press('SUBMIT');
  await says('Sent for approval');
  const { CCY_STATUS } = await amira.ask('INIT_ACTION', codes);
  expect(CCY_STATUS.map(({ RATECARD_NAME, QUOTE_RATES }: Row) => `${RATECARD_NAME} ${QUOTE_RATES.length}`)).toEqual([
    'Budget 2027 2',
    'Early spring 2',
  ]);
});

test('a change that began before a colleague’s can’t undo that', async () => {
  const amira = await logIn('AMIRA');
  const colleague = amira.another();
  await colleague.login('LAYLA');
  // Read once, before either change, and sent with both: the colleague's change makes it out of
  // date, so the second is refused.
  const [CARD_READ] = (await amira.ask('LIB_VIEW', { ...codes, RATECARD_NAME: 'Budget 2027' })).LIB_RECORDS_LIST;
  const change = (phone: typeof amira, QUOTE_RATE: string) => {
    const card = { RATE_CARD: 'Budget 2027', BASE_CCY: 'EUR', QUOTE_RATES: [{ QUOTE_CCY: 'USD', QUOTE_RATE }], CARD_READ };
    return phone.ask('LIB_MODIFY', { ...codes, JSONVALUES: JSON.stringify(card), JSON_TO_HASH_MAP_SUPPORT_FLAG: 'JSONVALUES' });
  };
  expect(await change(colleague, '1.2')).toMatchObject({ success: 'true' });
  expect(await change(amira, '1.3')).toMatchObject({ success: 'false', ERR_CODE: 'ERR_CONCR_ACCESS' });
});

test('where the bank knows its cards by their names alone, the chosen one is changed, unless the bank says why not', async () => {
  await logIn('AMIRA');
  // These cards have nothing but their names to tell them apart.
  const cards = ['Budget', 'Plan'].map((RATECARD_NAME) => ({
    RATECARD_NAME,
    BASE_CCY: 'EUR',
    STATUS: 'AO',
    QUOTE_RATES: [{ QUOTE_CCY: 'USD' }],
  }));
  answerWith('INIT_ACTION', (reply) => ({ ...reply, CCY_STATUS: cards }));
  answerWith('LIB_VIEW', () => ({ LIB_RECORDS_LIST: [cards[1]] }));
  // The first call gives a reason for refusal without any "success", and later calls succeed.
  const changed = vi.fn<() => object>(() => ({ success: 'true' })).mockReturnValueOnce({ ERR_MSG_KEY: 'LBL_PERFORM_DELETE_D' });
  answerWith('LIB_MODIFY', changed);
  await openForm({ form: 'newbaseCCYId', container: 'newbaseCCYId' });
  await holds({ ROWS: '2' });
  // Without a page nothing draws the table, so the test triggers it; the mock then keeps the table
  // whose second row, Plan, is ticked.
  screen.form.handlerEvent('vyrexternalplugin', 'CARDS');
  drawn.table?.ticks?.chosen.add(drawn.table.rows[1]);
  screen.press('EDIT');
  await holds({ RATE_CARD: 'Plan', ROWS: '1' });
  screen.press('SUBMIT');
  await says('deleted');
  // The refusal leaves the window usable, so the same change can be submitted again.
  screen.press('SUBMIT');
  await says('Sent for approval');
});

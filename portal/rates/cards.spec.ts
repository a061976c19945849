/*
 * Checks which cards are offered, and which rates each shows, against one small answer that has
 * both ordinary and internal cards.
 */
import { expect, test } from 'vitest';
import { cardsIn, ratesOf, type RatesReply } from './cards';

const ordinary = (RATE_CARD_ID: string, DEFALUTCCY: string, QUOTE_CCY: string) => ({
  RATE_CARD_ID,
  RATECARD_NAME: `Card ${RATE_CARD_ID}`,
  DEFALUTCCY,
  QUOTE_CCY,
  RATE: '1.1',
});
const internal = (MIDQUOTE: string, BASE_CURR: string, QUOTE_CURR: string) => ({
  EXRATECARD: 'IN',
  RATE_CARD_DESC: 'Internal',
  DEFALUTCCY: 'EUR',
  MIDQUOTE,
  BASE_CURR,
  QUOTE_CURR,
  RATE: '2.2',
});
/**
 * The last internal row is dropped for card IN: it is quoted for GBP, but the card's base is EUR.
 * The "D" row stays, as one GBP in EUR.
 */
const reply: RatesReply = {
  // The key of one card begins with that of the other.
  FX_RATES: [ordinary('R10', 'GBP', 'USD'), ordinary('R1', 'EUR', 'USD'), ordinary('R1', 'EUR', 'CHF')],
  FX_INTERNALRATES: [internal('I', 'EUR', 'USD'), internal('D', 'GBP', 'EUR'), internal('I', 'GBP', 'USD')],
};

test('internal cards come first, each once', () => expect(cardsIn(reply).map(([key]) => key)).toEqual(['IN', 'R10', 'R1']));
// Rates are sorted by currency, so CHF precedes USD although the answer has them the other way
// round.
test.each([
  ['R1', ['CHF 1.1 EUR', 'USD 1.1 EUR']],
  ['R10', ['USD 1.1 GBP']],
  ['IN', ['GBP 2.2 GBP', 'USD 2.2 EUR']],
  ['', []],
])('card %s shows %o', (card, rates) =>
  expect(ratesOf(reply, card).map(({ currency, rate, unit }) => `${currency} ${rate} ${unit}`)).toEqual(rates),
);

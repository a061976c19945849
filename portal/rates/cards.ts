// The cards of rates in the bank's answer. Internal and ordinary ones have different fields.
import type { Row } from '../shell/form';

export interface RatesReply {
  FX_RATES?: Row[];
  FX_INTERNALRATES?: Row[];
  LAST_UPDATE?: string;
}

/** Each card once, the internal ones first. */
export function cardsIn({ FX_RATES = [], FX_INTERNALRATES = [] }: RatesReply): [key: string, name: string][] {
  const all = [
    ...FX_INTERNALRATES.map(({ EXRATECARD, RATE_CARD_DESC }) => [EXRATECARD, RATE_CARD_DESC] as const),
    ...FX_RATES.map(({ RATE_CARD_ID, RATECARD_NAME }) => [RATE_CARD_ID, RATECARD_NAME] as const),
  ];
  const names = new Map<string, string>();
  for (const [key, name] of all) if (!names.has(key)) names.set(key, name);
  return [...names];
}

/** The currency that the card's rates are for. */
export const baseOf = ({ FX_RATES = [], FX_INTERNALRATES = [] }: RatesReply, card: string): string =>
  (FX_INTERNALRATES.find(({ EXRATECARD }) => EXRATECARD === card) ?? FX_RATES.find(({ RATE_CARD_ID }) => RATE_CARD_ID === card))
    ?.DEFALUTCCY ?? '';

/**
 * The rate for this base currency, if the row has one. An internal rate is for one
 * unit of the base currency ("I") or of the other one ("D"), and is shown like that.
 */
function quotedIn({ MIDQUOTE, BASE_CURR, QUOTE_CURR, RATE }: Row, base: string): Row[] {
  if (MIDQUOTE === 'I' && BASE_CURR === base) return [{ currency: QUOTE_CURR, rate: RATE, unit: base }];
  return MIDQUOTE === 'D' && QUOTE_CURR === base ? [{ currency: BASE_CURR, rate: RATE, unit: BASE_CURR }] : [];
}

export function ratesOf(reply: RatesReply, card: string): Row[] {
  const base = baseOf(reply, card);
  const { FX_RATES = [], FX_INTERNALRATES = [] } = reply;
  return [
    ...FX_RATES.filter(({ RATE_CARD_ID, DEFALUTCCY }) => RATE_CARD_ID === card && DEFALUTCCY === base).map(({ QUOTE_CCY, RATE }) => ({
      currency: QUOTE_CCY,
      rate: RATE,
      unit: base,
    })),
    ...FX_INTERNALRATES.filter(({ EXRATECARD }) => EXRATECARD === card).flatMap((row) => quotedIn(row, base)),
  ].sort((one, other) => (one.currency < other.currency ? -1 : 1));
}

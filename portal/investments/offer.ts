// The deposits that the bank offers a company: by country, branch, product, currency, legal entity, and the day on which the money starts.
import { formatNumberIn } from '../../framework/forms/formats';
import { cascade, type Level } from '../shell/choices';
import { get, valuesOf } from '../shell/fields';
import { change, pick, same } from '../shell/form';
import { drawRows } from '../shell/rows';
import { say } from './windows';
import type { States } from '../shell/shown';
import type { Row, Rules } from '../shell/form';
import type { FormManager } from '../../framework/forms/manager';

const types = [
  ['TOD_FLAG', 'TOD'],
  ['TOM_FLAG', 'TOM'],
  ['SPOT_FLAG', 'SPOT'],
] as const;

/** When the money can start. A deposit on call starts on the day of its booking: there is nothing to choose. */
const startsOf = (offer: Row): string[] =>
  offer.DEPOSIT_TYPE === '8' ? [''] : types.filter(([flag]) => offer[flag] === 'Y').map(([, type]) => type);

/** One row for each combination of legal entity and booking type that the bank really offers. */
const offersIn = (countries: readonly Row[] = []): Row[] =>
  countries.flatMap(({ OFFERS = [], ...country }) =>
    (OFFERS as Row[]).flatMap(({ LEGAL_ENTITY_NAMES = [], ...offer }) =>
      (LEGAL_ENTITY_NAMES as Row[]).flatMap((entity) =>
        startsOf(offer).map((BOOKING_TYPE) => ({
          ...country,
          ...offer,
          ...entity,
          BOOKING_TYPE,
          ENTITY_KEY: [entity.LEGAL_ENTITY_CODE, entity.CRL_CODE].filter(Boolean).join('~'),
        })),
      ),
    ),
  );

/** The column for the currency has another name in each window. */
export const levelsWith = (currency: 'CCY_DESC' | 'CCY_CD'): Level[] => [
  ['COUNTRY_ID', 'COUNTRY_CODE', 'COUNTRY_NAME'],
  ['BRN_ID', 'OD_BRANCH_CODE', 'BRANCH_NAME'],
  ['PROD_ID', 'PRODUCT', 'PRODUCT'],
  ['PROD_CCY', 'PROD_CD', 'PROD_DESC'],
  ['CCY_CODE', currency, 'CCY_DESC'],
  ['LEGAL_ENTITY', 'ENTITY_KEY', 'LEGAL_ENTITY_NAME'],
  ['BOOKING_TYPE', 'BOOKING_TYPE', 'BOOKING_TYPE'],
];

interface Selection {
  on: Rules;
  begin(fm: FormManager, countries?: readonly Row[]): void;
  /** The chosen offer, once all choices are made. */
  chosen(fm: FormManager): Row | undefined;
  /** Which choices there are for this offer. */
  shown: States;
}

export function selection(levels: readonly Level[]): Selection {
  const known = new WeakMap<FormManager, Row[]>();
  const { start, on } = cascade(levels, (fm) => known.get(fm) ?? []);
  const chosen = (fm: FormManager): Row | undefined =>
    known.get(fm)?.find((offer) => levels.every(([field, key]) => offer[key] === get(fm, field)));
  return {
    on,
    chosen,
    shown: { BOOKING_TYPE: (fm) => chosen(fm)?.BOOKING_TYPE !== '' },
    begin(fm, countries) {
      known.set(fm, offersIn(countries));
      start(fm);
    },
  };
}

export const chosenValues = (fm: FormManager, levels: readonly Level[]): Row =>
  valuesOf(
    fm,
    levels.map(([field]) => field),
  );

const places = new WeakMap<FormManager, HTMLElement>();
/** The element with the table of rates. */
export function rateCard(fm: FormManager): HTMLElement {
  if (!places.has(fm)) places.set(fm, document.createElement('div'));
  showRates(fm);
  return places.get(fm)!;
}

/** Shows the table of rates, with a row for each term and a column for each amount. */
export function showRates(fm: FormManager, data?: Row): void {
  const { RowHeader = {}, ColHeader = {}, RateCardDetails = {} } = data ?? {};
  const numbers = (count: unknown): number[] => Array.from({ length: Number(count) || 0 }, (_, index) => index + 1);
  const columns = [
    { id: 'C0', label: say('LBL_TENOR') },
    ...numbers(ColHeader.count).map((column) => ({
      id: `C${column}`,
      label: formatNumberIn(ColHeader[`C${column}`] ?? '') || say('LBL_RATE_RER_DEPOSIT_AMT'),
      isNumeric: true,
    })),
  ];
  const rows = numbers(RowHeader.count).map((row) => ({
    C0: RowHeader[`R${row}`],
    ...Object.fromEntries(numbers(ColHeader.count).map((column) => [`C${column}`, RateCardDetails[`R${row}C${column}`]])),
  }));
  places.get(fm)?.replaceChildren(drawRows({ columns, rows, none: say('NO_DATA_MSG') }).element);
}

/** The values that the bank works out from the amount, the term and the day. */
export const PRICED = ['RATE', 'MATURITY_DATE', 'INSURANCE_AMOUNT'];
export function showOffer(fm: FormManager, offer: Row): void {
  showRates(fm, offer.RATE_DATA);
  const BOOKING_DATE = offer.BOOKING_DATE || offer.VALUE_DATE || get(fm, 'BOOKING_DATE');
  change(fm, { set: { ...pick(offer, same(...PRICED)), BOOKING_DATE }, unmark: ['INPUT_DEBIT_AMOUNT'] });
}

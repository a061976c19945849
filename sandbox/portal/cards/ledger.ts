/*
 * Holds the fixed data of the companies' cards and works out their current state from the ledger's
 * transactions. Nothing is written back to a card: what is spent or loaded is the opening figure
 * plus or minus the matching transactions, summed afresh on each call. A transaction belongs to a
 * card when the company matches and the card's number leads the relevant field. Payments count
 * once they have a booking; bills paid by card count by their status and have none.
 */
import { movedAt } from '../booking';
import { dateText, daysFromNow } from '../dates';
import type { Ledger } from '../ledger';
import { unitsOf } from '../money';
import { paid } from '../payments/rates';
import { productName } from '../product-names';
import type { RefusalCode } from '../refusals';
import type { Fields, Transaction } from '../transactions';
import { words, type Words } from '../words';

// The companies' cards, and what payments do to them.

interface Card {
  gcif: string;
  /**
   * Statements find a card by this, while transactions refer to it by number.
   */
  id: string;
  /**
   * Holds no dash, because the text before the first dash in a transaction's field is compared
   * with it.
   */
  number: string;
  name: Words;
  holder: string;
  currency: string;
}
/**
 * Both amounts are whole numbers in the smallest unit of the card's own currency, so 5_000_00 on a
 * euro card is 5,000.00 euros.
 */
interface CreditCard extends Card {
  limit: number;
  /** When the bank opened, in smallest units. */
  spent: number;
}
export const cards: readonly CreditCard[] = [
  {
    gcif: 'CEDAR',
    id: 'C1234',
    number: '5412750000001234',
    name: productName('Travel card', 'بطاقة السفر'),
    holder: 'Amira Haddad',
    currency: 'EUR',
    limit: 5_000_00,
    spent: 450_00,
  },
  {
    gcif: 'CEDAR',
    id: 'C5678',
    number: '4000120000005678',
    name: productName('Marketing card', 'بطاقة التسويق'),
    holder: 'Layla Mansour',
    currency: 'USD',
    limit: 10_000_00,
    spent: 1_200_00,
  },
  {
    gcif: 'HARBOUR',
    id: 'C9012',
    number: '5412750000009012',
    name: productName('Fleet card', 'بطاقة الأسطول'),
    holder: 'Ben Carter',
    currency: 'GBP',
    limit: 4_000_00,
    spent: 310_00,
  },
];

/** Prepaid cards are all held in dirhams. */
export const prepaidCards: readonly (Card & { loaded: number })[] = [
  {
    gcif: 'CEDAR',
    id: 'P2201',
    number: '6011300000002201',
    name: productName('Site team', 'فريق الموقع'),
    holder: 'Omar Aziz',
    currency: 'AED',
    loaded: 850_00,
  },
  {
    gcif: 'CEDAR',
    id: 'P2202',
    number: '6011300000002202',
    name: productName('Drivers', 'السائقون'),
    holder: 'Huda Salem',
    currency: 'AED',
    loaded: 120_50,
  },
  {
    gcif: 'HARBOUR',
    id: 'P2203',
    number: '6011300000002203',
    name: productName('Crew', 'الطاقم'),
    holder: 'Dana Reid',
    currency: 'AED',
    loaded: 300_00,
  },
];

/** Debit cards, and the accounts that they pay from. */
export const debitCards: readonly (Card & { account: string })[] = [
  {
    gcif: 'CEDAR',
    id: 'D3301',
    number: '4520880000003301',
    name: productName('Office card', 'بطاقة المكتب'),
    holder: 'Amira Haddad',
    currency: 'EUR',
    account: '001204821901',
  },
  {
    gcif: 'HARBOUR',
    id: 'D3302',
    number: '4520880000003302',
    name: productName('Quay card', 'بطاقة الرصيف'),
    holder: 'Ben Carter',
    currency: 'GBP',
    account: '002310450017',
  },
];

/**
 * Lists give a card as its number, a dash and its name, so only the part before the first dash is
 * compared. A bare number passes unchanged, and an absent field becomes an empty text that matches
 * no card.
 */
const isOf = ({ gcif, number }: Card, transaction: Transaction, field: string): boolean =>
  transaction.gcif === gcif && String(transaction.data[field] ?? '').split('-')[0] === number;
/** What has reached a card: only payments that have moved their money. */
const arrived = ({ transactions }: Ledger, card: Card, functionCode: string): number =>
  transactions
    .filter((each) => each.functionCode === functionCode && each.booking && isOf(card, each, 'CARDACCTNO'))
    .reduce((sum, { booking }) => sum + booking!.given, 0);

/**
 * A bill names its card in CARD_NO_MASK, or in CARDACCTNO when PAYMNT_TYPE says CreditCard.
 * Without that second test, a CARDACCTNO in a bill paid in another way would count as a charge.
 */
const isCharged = (card: Card, each: Transaction): boolean =>
  each.functionCode === 'CRUTIL' &&
  !each.booking &&
  (isOf(card, each, 'CARD_NO_MASK') || (each.data.PAYMNT_TYPE === 'CreditCard' && isOf(card, each, 'CARDACCTNO')));
/**
 * Sums the debit side, which is in the card's currency. The caller picks the statuses, since the
 * balance and the limit check count different ones.
 */
const charged = ({ transactions }: Ledger, card: Card, statuses: string[]): number =>
  transactions
    .filter((each) => statuses.includes(each.status) && isCharged(card, each))
    .reduce((sum, { data }) => sum + unitsOf(String(data.INPUT_DEBIT_AMOUNT), card.currency), 0);

/**
 * Falls below zero when more has been paid in than was spent: 450_00 spent and 500_00 arrived
 * gives -50_00, which adds to what is available.
 */
export const spentOn = (ledger: Ledger, card: CreditCard): number =>
  card.spent + charged(ledger, card, ['AO', 'AH']) - arrived(ledger, card, 'CRDPI');
export const loadedOn = (ledger: Ledger, card: (typeof prepaidCards)[number]): number => card.loaded + arrived(ledger, card, 'ECRDPI');

/** A bill that a credit card pays must fit into what is left of its limit, at the bank's own rate. */
export function refuseCharge(ledger: Ledger, gcif: string, data: Fields): RefusalCode | undefined {
  // The && yields false for other payment types, and || then falls through to the empty text. A
  // bill that names no card is no concern of this check and passes.
  const number = String(data.CARD_NO_MASK || (data.PAYMNT_TYPE === 'CreditCard' && data.CARDACCTNO) || '').split('-')[0];
  if (!number) return undefined;
  const card = cards.find((each) => each.gcif === gcif && each.number === number);
  if (!card) return 'INVALID_DATA';
  const currency = String(data.INPUT_CREDIT_AMOUNT_CURR);
  const amount = paid(unitsOf(String(data.INPUT_CREDIT_AMOUNT), currency), card.currency, currency);
  // The amount sent along must equal the one worked out here, to the unit. Otherwise the limit
  // would be tested on one figure and the charge counted with another.
  if (unitsOf(String(data.INPUT_DEBIT_AMOUNT), card.currency) !== amount) return 'RATE';
  // RA and IO count here although spentOn leaves them out, so that several bills can't each claim
  // the same remaining limit. The limit itself may be reached: with 450_00 spent of 5_000_00, a
  // bill of 4_550_00 fits and one unit more gives CARD_LIMIT.
  return card.spent + charged(ledger, card, ['RA', 'IO', 'AO', 'AH']) - arrived(ledger, card, 'CRDPI') + amount > card.limit
    ? 'CARD_LIMIT'
    : undefined;
}

/**
 * Charges are positive and payments negative, so the units of all of a card's lines add up to what
 * spentOn returns. A change to which transactions count has to be made in both places.
 */
interface CardLine {
  on: string;
  text: Words;
  units: number;
}
/** What has happened on a credit card: what was bought before the bank opened, payments to it, and bills that it has paid. */
export const linesOf = ({ transactions }: Ledger, card: CreditCard): CardLine[] => [
  { on: daysFromNow(-3), text: words('Purchases', 'مشتريات'), units: card.spent },
  ...transactions.flatMap((each): CardLine[] => {
    if (each.functionCode === 'CRDPI' && each.booking && isOf(card, each, 'CARDACCTNO'))
      return [{ on: dateText(movedAt(each)), text: words('Payment', 'سداد'), units: -each.booking.given }];
    // The same statuses as in spentOn, so a bill shows up as a line exactly when it adds to the
    // balance.
    const isPaid = ['AO', 'AH'].includes(each.status) && isCharged(card, each);
    return isPaid
      ? [{ on: dateText(movedAt(each)), text: each.name, units: unitsOf(String(each.data.INPUT_DEBIT_AMOUNT), card.currency) }]
      : [];
  }),
];

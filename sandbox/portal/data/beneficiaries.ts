/*
 * Supplies the beneficiaries that a ledger can start with, and the bank details that belong to a
 * form. Short seeds are expanded into the same kind of data that a sent form leaves, and
 * bankFields fills in the bank's part from the shared directory.
 */
import type { Fields } from '../transactions';
import { bankRow, banks } from './banks';

/** Someone whom a company has registered to pay. */
export interface Beneficiary {
  gcif: string;
  reference: string;
  /** The data that its form has sent. */
  data: Fields;
  /** How often it was changed. */
  changes?: number;
}

/**
 * The bank is a position in banks, not a code. Without a type, seededBeneficiaries takes BKSRNT.
 */
type Seed = [gcif: string, name: string, account: string, currency: string, bank: number, type?: string];

/**
 * References follow the position: the first is B00001, 'Harbour Foods, reserve' is B00012. A seed
 * put in between would renumber those after it.
 */
const seeds: readonly Seed[] = [
  ['CEDAR', 'Anatolia Packaging', 'DE44500105175407324931', 'EUR', 0],
  ['CEDAR', 'City Power', 'DE89370400440532013000', 'EUR', 1],
  ['CEDAR', 'Blue Harbour Hotels', 'GB33BUKB20201555555555', 'GBP', 2],
  ['CEDAR', 'Warehouse rent', 'DE02120300000000202051', 'EUR', 0],
  ['HARBOUR', 'North Sea Fisheries', 'GB94BARC10201530093459', 'GBP', 2],
  ['HARBOUR', 'Ice delivery', 'GB29NWBK60161331926819', 'GBP', 2],
  ['CEDAR', 'Harbour Foods', '002310450280', 'EUR', 10, 'BKSIBT'],
  ['HARBOUR', 'Cedar Trading', '001204827730', 'USD', 10, 'BKSIBT'],
  ['CEDAR', 'Malabar Spices', '50100234567891', 'INR', 6, 'INDPAY'],
  ['CEDAR', 'Hudson Packaging', '000123456789', 'USD', 8, 'WISIBT'],
  ['CEDAR', 'Fuel card', '4532015112830366', 'EUR', 1, 'TCRDPAY'],
  ['CEDAR', 'Harbour Foods, reserve', '002310450731', 'GBP', 10, 'BKSIBT'],
  ['CEDAR', 'Charminar Tea', '917010055512', 'INR', 7, 'INDPAY'],
  ['CEDAR', 'Erie Tools', '440098120077', 'USD', 9, 'WISIBT'],
  ['CEDAR', 'Pier Laundry', 'GB29NWBK60161331926819', 'GBP', 4],
];

/**
 * Builds new objects at each call, so changing one caller's beneficiaries leaves the next caller's
 * as seeded.
 */
export const seededBeneficiaries = (): Beneficiary[] =>
  seeds.map(([gcif, name, ACCOUNT_NO, currency, bank, type = 'BKSRNT'], index) => ({
    gcif,
    reference: `B${String(index + 1).padStart(5, '0')}`,
    data: {
      PAYMENT_VALUE: type,
      BENE_ID: name.toUpperCase().replaceAll(' ', ''),
      ALIAS_NAME: name,
      ACCOUNT_NAME: name,
      ACCOUNT_NO,
      LOOKUPCUR1: currency,
      ...bankFields(banks[bank].bic),
      ADD_LINE_1: banks[bank].city,
    },
  }));

/** What a beneficiary's form says of the bank with this BIC, or with the code that its country gives it. */
export function bankFields(bic: unknown): Fields {
  // The whole text has to match, so a BIC without its final XXX finds nothing here.
  const bank = banks.find((each) => [each.bic, each.code].includes(String(bic)));
  if (!bank) return {};
  const { BANK_NAME, BRANCH_NAME, CITY, COUNTRY_CODE } = bankRow(bank);
  // The answer carries the BIC even if the national code was given: '10010050' yields SPWSDEBBXXX.
  return { BENE_IDEN_CODE: bank.bic, BANK_NAME, BRANCH_NAME, CITY_NAME: CITY, COUNTRY_CODE };
}

/*
 * Keeps a small directory of banks with the facts of their countries, and answers lookups from it.
 * Country codes tie the tables together: bankRow adds the country's name, currency and routing
 * type to a bank, and citiesIn filters the same list. isAccount works from the country and the
 * typed text alone, and uses the IBAN check where a country has no pattern of plain digits.
 */
import type { Fields } from '../transactions';
import { choicesOf } from '../build/texts';
import { productName } from '../product-names';

/**
 * A new country here doesn't compile until localCurrencies has it too. routingTypes, plainNumbers
 * and isEuroZone give no such warning: a country missing there has no routing type, needs an IBAN
 * and counts as outside the euro.
 */
export const countries = {
  DE: productName('Germany', 'ألمانيا'),
  GB: productName('United Kingdom', 'المملكة المتحدة'),
  AE: productName('United Arab Emirates', 'الإمارات العربية المتحدة'),
  FR: productName('France', 'فرنسا'),
  IN: productName('India', 'الهند'),
  US: productName('United States', 'الولايات المتحدة'),
};
export type Country = keyof typeof countries;
export const countryNames = choicesOf(countries);

export interface Bank {
  name: string;
  bic: string;
  branch: string;
  city: string;
  country: Country;
  /** The state, in countries that have them. */
  state?: string;
  /** The bank's number in its country, beside the BIC. */
  code: string;
}

/**
 * New banks belong at the end: the seeds in beneficiaries.ts name a bank by its position, so 10
 * means Corvexa.
 */
export const banks: readonly Bank[] = [
  { name: 'Elbmark Bank', bic: 'ELMKDEHHXXX', branch: 'Harbour', city: 'Hamburg', country: 'DE', code: '20050100' },
  { name: 'Spreewald Sparbank', bic: 'SPWSDEBBXXX', branch: 'Centre', city: 'Berlin', country: 'DE', code: '10010050' },
  { name: 'Tyne Union', bic: 'TYUNGB2LXXX', branch: 'Quayside', city: 'Newcastle', country: 'GB', code: '201530' },
  { name: 'Creek Commercial', bic: 'CRCMAEADXXX', branch: 'Deira', city: 'Dubai', country: 'AE', code: '033' },
  { name: 'Mersey Mutual', bic: 'MRSYGB21XXX', branch: 'Pier Head', city: 'Liverpool', country: 'GB', code: '401276' },
  { name: 'Banque du Rivage', bic: 'RIVGFRPPXXX', branch: 'Vieux-Port', city: 'Marseille', country: 'FR', code: '30004' },
  { name: 'Monsoon Bank', bic: 'MNSNINBBXXX', branch: 'Fort', city: 'Mumbai', country: 'IN', code: 'MNSN0000123' },
  { name: 'Deccan Cooperative', bic: 'DCCNINBHXXX', branch: 'Abids', city: 'Hyderabad', country: 'IN', code: 'DCCN0004017' },
  { name: 'Hudson Trust', bic: 'HUDTUS33XXX', branch: 'Broadway', city: 'New York', country: 'US', state: 'New York', code: '021004567' },
  {
    name: 'Lakeside Federal',
    bic: 'LKSFUS44XXX',
    branch: 'Main Street',
    city: 'Buffalo',
    country: 'US',
    state: 'New York',
    code: '022003456',
  },
  { name: 'Corvexa', bic: 'CRVXDEFFXXX', branch: 'Main branch', city: 'Hamburg', country: 'DE', code: '50060400' },
  {
    name: 'Bay Bridge Bank',
    bic: 'BYBRUS66XXX',
    branch: 'Embarcadero',
    city: 'San Francisco',
    country: 'US',
    state: 'California',
    code: '121001234',
  },
];

export const stateCodes: Record<string, string> = { California: 'CA', 'New York': 'NY' };
/** The cities with banks in a country and a state, as far as these are known. Some forms have the state's name, others its code. */
export function citiesIn({ CNTY, STATE }: { CNTY?: string; STATE?: string }): { CITY: string }[] {
  // A missing or empty condition lets all banks pass. A bank without a state has '' here, which no
  // given STATE matches: 'NY' finds New York and Buffalo only.
  const found = banks.filter(
    ({ country, state = '' }) => (!CNTY || country === CNTY) && (!STATE || [state, stateCodes[state]].includes(STATE)),
  );
  // The set drops repeats: DE has two banks in Hamburg, and gives Berlin and Hamburg.
  return [...new Set(found.map(({ city }) => city))].sort().map((CITY) => ({ CITY }));
}

/**
 * Corvexa's BIC from the list above, written a second time: change both together.
 */
export const thisBank = 'CRVXDEFFXXX';

export const localCurrencies: Record<Country, string> = { DE: 'EUR', FR: 'EUR', GB: 'GBP', AE: 'AED', IN: 'INR', US: 'USD' };

/**
 * A country left out gets an empty ROUTING_TYPE in bankRow and no entry in routingKinds.
 */
const routingTypes: Partial<Record<Country, string>> = { GB: 'SORT_CODE', IN: 'IFSC_CODE', US: 'ROUTING_NUM' };

/** How the countries call the numbers of their banks. */
export const routingKinds = Object.entries(routingTypes).map(([COUNTRY_CODE, DISPLAY_NM_CODE]) => ({ COUNTRY_CODE, DISPLAY_NM_CODE }));

/** A bank under all names that lists of banks use. */
export const bankRow = ({ name, bic, branch, city, country, state = '', code }: Bank): Fields => ({
  BANK_NAME: name,
  BENE_BANK_NAME: name,
  BANK_DESCRIPTION: name,
  BRANCH_NAME: branch,
  SWIFT_CODE: bic,
  CITY: city,
  BENE_BANK_CITY: city,
  STATE: state,
  COUNTRY: countries[country],
  BENE_COUNTRY: countries[country],
  COUNTRY_CODE: country,
  LOCAL_CCY: localCurrencies[country],
  BANK_ADDRESS: `${branch}, ${city}`,
  BANK_ADDR1: branch,
  BANK_ADDR2: city,
  BANK_IDENT_TYPE: 'SWIFT',
  BANK_CODE: code,
  SORT_CODE: code,
  IFSC_CODE: code,
  ROUTING_TYPE: routingTypes[country] ?? '',
  DEBIT_BANK_NAME: name,
  DEBIT_BANK_REF_CODE: code,
  DEBIT_BANK_CITY: city,
});

export const isEuroZone = (country: string): boolean => ['DE', 'FR'].includes(country);

/** Letters count as 10 to 35. The remainder of a right number is 1. */
function isIban(account: string): boolean {
  // The country and check digits go to the end: GB29NWBK… becomes NWBK…GB29, and its last four
  // signs then read 161129.
  const turned = account.slice(4) + account.slice(0, 4);
  // Up to 34 signs give more digits than a number holds exactly, hence BigInt. It throws on signs
  // other than digits and letters, so isAccount has to test the pattern first.
  return BigInt([...turned].map((sign) => parseInt(sign, 36)).join('')) % 97n === 1n;
}
const plainNumbers: Record<string, RegExp> = { US: /^\d{6,17}$/, IN: /^\d{9,18}$/ };

/** Whether such an account can exist in the country. */
export function isAccount(country: string, typed: string): boolean {
  // Only spaces are forgiven, and small letters: 'gb29 nwbk…' passes like 'GB29NWBK…', but hyphens
  // fail the patterns below.
  const account = typed.replaceAll(' ', '').toUpperCase();
  const plain = plainNumbers[country];
  if (plain) return plain.test(account);
  return /^[A-Z]{2}\d{2}[A-Z0-9]{11,30}$/.test(account) && account.startsWith(country) && isIban(account);
}

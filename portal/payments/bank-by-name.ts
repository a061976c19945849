// Finds a bank by country, state (in the United States), city and name. Each choice empties those after it, and loads the list of the next.
import { asList } from '../../framework/core/lists';
import { text } from '../shell/ask';
import { fillList } from '../shell/choices';
import { get, isViewMode } from '../shell/fields';
import { change, join, pick, type Fill, type Ids, type Row, type Rules } from '../shell/form';
import type { Ownership } from '../shell/owned';
import { whileSo, type States } from '../shell/shown';
import { showDialog } from './core/checks';
import { mandatoryLabel } from './core/codes';
import { askLibrary } from './core/payee/library';
import type { FormManager } from '../../framework/forms/manager';

/** The latest request for each list. Answers to earlier ones don't count. */
const questions = new WeakMap<FormManager, Map<string, symbol>>();
function latest(fm: FormManager, field: string): () => boolean {
  if (!questions.has(fm)) questions.set(fm, new Map());
  const question = Symbol(field);
  questions.get(fm)!.set(field, question);
  return () => questions.get(fm)!.get(field) === question;
}

/** A single one may come without a list around it. */
interface Place {
  KEY: string;
}
/** Fills the list of states. `valueField` holds the one that was chosen before. */
export async function loadStateName(fm: FormManager, field: string, valueField: string, country: string): Promise<void> {
  const isWanted = latest(fm, field);
  const chosen = get(fm, valueField);
  const { STATE_DETAILS } = await askLibrary<{ STATE_DETAILS?: Place | Place[] }>('FETCH_STATE_DETAILS', { COUNTRY_NAME: country });
  if (!isWanted()) return;
  const states = asList(STATE_DETAILS).map(({ KEY }) => KEY);
  fillList(fm, field, states);
  if (states.includes(chosen)) fm.model.setValue(field, chosen);
}

/** Fills the list of cities, then calls back, usually with `regioncategorycheck`. */
export async function loadCityName(
  fm: FormManager,
  field: string,
  valueField: string,
  country: string,
  state = '',
  more = '',
  callback?: (fm: FormManager, country: string, more: string) => unknown,
  scope?: unknown,
): Promise<void> {
  const isWanted = latest(fm, field);
  const { CITY_DETAILS } = await askLibrary<{ CITY_DETAILS?: Place | Place[] }>('FETCH_CITY_DETAILS', {
    COUNTRY_NAME: country,
    STATE_NAME: state,
  });
  if (!isWanted()) return;
  const cities = asList(CITY_DETAILS).map(({ KEY }) => KEY);
  fillList(fm, field, cities);
  if (cities.includes(get(fm, valueField))) fm.model.setValue(field, get(fm, valueField));
  await callback?.call(scope, fm, country, more);
}

interface Region {
  REGION?: string;
}
/** Shows the field for further information, which banks in the euro zone don't need. */
export async function regioncategorycheck(fm: FormManager, country: string, field: string): Promise<void> {
  const isWanted = latest(fm, field);
  const { CHILD_VALUES } = await askLibrary<{ CHILD_VALUES?: Region | Region[] }>('BENE_VALIDATE_REGION_CHECK', { COUNTRY_CODE: country });
  const [first] = asList(CHILD_VALUES);
  if (isWanted()) change(fm, first?.REGION === 'EUROZN' ? { hide: [field] } : { show: [field] });
}

export interface Places {
  /** Each of these fields is a list of choices or a lookup, as the bank describes the form. */
  country: string;
  state: string;
  city: string;
  /** The cities of a state. */
  stateCity: string;
  bank: string;
  /** Further information about banks outside the euro zone. */
  more: string;
  /** Further fields that get the code of the country, the state and the city. The first of each is also read. */
  copies: { country: Ids; state: Ids; city: Ids };
  /** Field <- column of the bank's row. */
  fill: Fill;
  /** Further fields that another country empties, such as the account. */
  clears?: Ids;
  /** The field whose label asks for a state or a city. */
  label?: string;
  /** Whether the user gives the bank in this way now. */
  isSo: (fm: FormManager) => boolean;
}

const hasStates = (country: string): boolean => country === 'US';
/** For the form's `shown`. Only banks in the United States are found by their state. */
export const placesShown = ({ country, state, city, stateCity, bank, copies, isSo }: Places): States => {
  const isIn = (states: boolean) => (fm: FormManager) => isSo(fm) && hasStates(get(fm, copies.country[0])) === states;
  return { ...whileSo(isSo, country, bank), ...whileSo(isIn(true), state, stateCity), [city]: isIn(false) };
};

const copy = (fields: Ids, value: string): Row => Object.fromEntries(fields.map((field) => [field, value]));

export function bankByName({ country, state, city, stateCity, bank, more, copies, fill, clears = [], label }: Omit<Places, 'isSo'>): Rules {
  const ofBank = [bank, ...Object.keys(fill)];
  const inState = [state, stateCity];
  const isLookup = (fm: FormManager, field: string) => fm.findField(field)?.xtype === 'vyr-editablelookup';
  const cities = (fm: FormManager, field: string, ofState = ''): Promise<void> | undefined =>
    isLookup(fm, field) ? undefined : loadCityName(fm, field, copies.city[0], get(fm, copies.country[0]), ofState);
  const states = (fm: FormManager): Promise<void> | undefined =>
    isLookup(fm, state) ? undefined : loadStateName(fm, state, copies.state[0], get(fm, copies.country[0]));

  /** Asks for what banks of this country are found by. */
  async function askPlaces(fm: FormManager): Promise<void> {
    const code = get(fm, copies.country[0]);
    if (!code) return;
    const byState = hasStates(code);
    const chosen = get(fm, copies.state[0]);
    if (label) fm.setLabel(label, mandatoryLabel(text(byState ? 'LBL_BENE_STATE' : 'LBL_BENE_CITY')));
    // A summary shows the further information, if there is any.
    if (isViewMode(fm)) return get(fm, more) ? change(fm, { show: [more] }) : undefined;
    await Promise.all([
      regioncategorycheck(fm, code, more),
      byState ? states(fm) : cities(fm, city),
      byState && chosen && cities(fm, stateCity, chosen),
    ]);
  }

  function takeCountry(fm: FormManager, code: string): Promise<void> {
    for (const field of [city, stateCity, more]) latest(fm, field);
    change(fm, {
      reset: [...inState, city, ...copies.state, ...copies.city, more, ...ofBank, ...clears],
      hide: [more],
      set: copy(copies.country, code),
    });
    return askPlaces(fm);
  }

  async function takeState(fm: FormManager, name: string): Promise<void> {
    change(fm, { reset: [stateCity, ...copies.city, ...ofBank], set: copy(copies.state, name) });
    if (name) await cities(fm, stateCity, name);
  }

  const takeCity = (fm: FormManager, name: string): void =>
    change(fm, { reset: ofBank, set: copy(copies.city, name), [name ? 'enable' : 'disable']: [bank] });

  function takeBank(fm: FormManager, row: Row): void {
    const other = get(fm, 'INTER_SWIFT_CODE');
    if (!other || other !== row.SWIFT_CODE) return change(fm, { set: pick(row, fill), unmark: ofBank });
    change(fm, { reset: ofBank });
    showDialog(text('SWIFT_CODE_MATCH_ERRMSG'));
  }

  const inCountry = (fm: FormManager): Row => ({ CNTY: get(fm, copies.country[0]) });
  /** Lookups give a row, lists of choices a value. People read the row's `name`. */
  const level = (field: string, column: string, take: (fm: FormManager, value: string) => unknown, name = column): Rules => ({
    vyrchange: { [field]: (fm, value = '') => (isLookup(fm, field) ? undefined : take(fm, String(value).trim())) },
    vyrafterselect: {
      [field](fm, row) {
        change(fm, { set: { [field]: row[name] ?? row[column] } });
        return take(fm, row[column]);
      },
    },
    vyrclearlookup: { [field]: (fm) => take(fm, '') },
  });
  const brings: Ownership = {
    fills: {
      [country]: copies.country,
      ...Object.fromEntries([
        [state, copies.state],
        [city, copies.city],
        [stateCity, copies.city],
        [bank, Object.keys(fill)],
      ]),
    },
  };
  return join(
    brings,
    level(country, 'COUNTRY_CODE', takeCountry, 'COUNTRY_NAME'),
    level(state, 'STATE', takeState, 'STATE_DESCRIPTION'),
    level(city, 'CITY', takeCity),
    level(stateCity, 'CITY', takeCity),
    {
      // A payment that was sent before, or comes back from its summary, has a country already.
      vyrafterinitialized: { form: askPlaces },
      vyrbeforeload: {
        [state]: inCountry,
        [city]: inCountry,
        [stateCity]: (fm) => ({ ...inCountry(fm), STATE: get(fm, copies.state[0]) }),
        [bank]: (fm) => ({ CITY: get(fm, copies.city[0]) }),
      },
      vyrafterselect: { [bank]: takeBank },
      vyrclearlookup: { [bank]: { reset: Object.keys(fill) } },
    },
  );
}

// The company's own cards of exchange rates. One user creates, changes or deletes them, and another approves.
import { TRB } from '../../framework/core/bundles';
import { asList } from '../../framework/core/lists';
import { formatAmount, readAmount } from '../../framework/forms/formats';
import { VYRFORMCONTAINER } from '../../framework/forms/containers';
import { confirmed, ask, Refused, request, save, showFailure, told, Unanswered, type Codes } from '../shell/ask';
import { answerTo } from '../shell/answers';
import { fillList } from '../shell/choices';
import { get, valuesOf } from '../shell/fields';
import { change, type Row, type Rule, type Step } from '../shell/form';
import { openForm } from '../shell/open';
import { drawRows, type DrawnRows, type RowColumn } from '../shell/rows';
import { opened } from '../shell/saved';
import { close } from '../shell/steps';
import { defineWindow } from '../shell/window';
import { say } from './table';
import { hidden } from '../shell/items';
import type { FormManager } from '../../framework/forms/manager';

const codes: Codes = { product: 'CUSER', subProduct: 'CUSER', function: 'FXRTMT', page: 'FXRATE_MAINTENANCE_VIEW', isUnlisted: true };
const [SUMMARY, EDITOR, DETAIL, READ] = ['newbaseCCYId', 'addEditFxRateWindow', 'FXRATE_DETAIL', 'FXRATE_READ'];
const json = (data: Row): Row => ({ JSONVALUES: JSON.stringify(data), JSON_TO_HASH_MAP_SUPPORT_FLAG: 'JSONVALUES' });

const refuse = (key: string): false => {
  void told({ dialogType: 'ERROR', title: say('LBL_ERRORS'), message: say(key) });
  return false;
};
const asks =
  (key: string): Step =>
  () =>
    confirmed(key, 'LBL_CONFIRMATION', TRB.CUSER);

// ---- rows that the user ticks

interface Table {
  rows: Row[];
  chosen: Set<Row>;
  drawn?: DrawnRows;
}
const tables = new WeakMap<FormManager, Table>();
const tableOf = (fm: FormManager): Table => {
  if (!tables.has(fm)) tables.set(fm, { rows: [], chosen: new Set() });
  return tables.get(fm)!;
};
function put(fm: FormManager, rows: readonly Row[]): void {
  const table = tableOf(fm);
  table.rows.splice(0, Infinity, ...rows);
  table.chosen.clear();
  table.drawn?.redraw();
  // Sets a value, because only a change of values updates what shows or hides.
  change(fm, { set: { ROWS: String(rows.length) } });
}
const draw =
  (columns: (fm: FormManager) => RowColumn[], none: string): Rule =>
  (fm) => {
    const table = tableOf(fm);
    // An approver decides on the whole card, so its rows have no boxes.
    const ticks = opened(fm).isRead ? undefined : { chosen: table.chosen };
    table.drawn ??= drawRows({ columns: columns(fm), rows: table.rows, none: say(none), ticks });
    return table.drawn.element;
  };
/**
 * A rate always shows with decimals. If 1.085 was typed in a format where that means a thousand and more, the maker and the approver can see it.
 */
export const rateText = (rate: string): string =>
  /\d/.test(rate) ? formatAmount(rate, Math.max(2, rate.split('.')[1]?.length ?? 0)) : rate;
const rateColumn = (id: string, label: string): RowColumn => ({ id, label: say(label), isNumeric: true, text: (row) => rateText(row[id]) });
const rateColumns = (fm: FormManager): RowColumn[] => [
  { id: 'QUOTE_CCY', label: say('LBL_QUOTE_CCY') },
  rateColumn('QUOTE_RATE', 'LBL_CCY_RATE'),
  ...(opened(fm).isRead && opened(fm).card.RATES_BEFORE ? [rateColumn('RATE_BEFORE', 'LBL_RATE_BEFORE')] : []),
];
/** The rows of a changed card for the approver: each rate beside the old one, and the rates that are removed. */
export function besideBefore(rates: readonly Row[], before: readonly Row[] = []): Row[] {
  const known = (among: readonly Row[], { QUOTE_CCY }: Row) => among.find((rate) => rate.QUOTE_CCY === QUOTE_CCY);
  return [
    ...rates.map((rate) => ({ ...rate, RATE_BEFORE: known(before, rate)?.QUOTE_RATE ?? '–' })),
    ...before
      .filter((rate) => !known(rates, rate))
      .map(({ QUOTE_CCY, QUOTE_RATE }) => ({ QUOTE_CCY, QUOTE_RATE: '–', RATE_BEFORE: QUOTE_RATE })),
  ];
}
const hasRows = (fm: FormManager): boolean => Number(get(fm, 'ROWS')) > 0;

/** Sends a card. The bank may name its reason against that by a key, as it does for one that can't be opened. */
async function sendCard(action: string, kind: string, card: Row): Promise<void> {
  const { ERR_MSG_KEY } = await save<Row>(codes, action, { TYPE: kind, ...json(card) });
  if (ERR_MSG_KEY) throw new Refused({ success: 'false', ERR_MESS: [say(ERR_MSG_KEY)] });
}

// ---- all cards

interface Choice {
  several: string;
  /** By status: the message why such a card can't be used for this. */
  refused?: Record<string, string>;
}
const edit: Choice = { several: 'LBL_CANT_DELETE_DELETE', refused: { RO: 'LBL_PERFORM_DELETE_RO', D: 'LBL_PERFORM_DELETE_D' } };
const remove: Choice = { several: 'LBL_CANT_DELETE_AUTH' };
const authorise: Choice = {
  several: 'LBL_CANT_MULIT_AUTH',
  refused: { RO: 'LBL_PERFORM_DELETE_RO', AO: 'LBL_PLEASE_SELECT_ONLY_AUTH_RECORD' },
};

/** The chosen card if the action is possible for it, or the key of the message why not. */
export function chosenCard(chosen: readonly Row[], { several, refused = {} }: Choice): Row | string {
  if (chosen.length !== 1) return chosen.length ? several : 'LBL_PLEASE_SELECT';
  return refused[chosen[0].STATUS] ?? chosen[0];
}
const withCard =
  (choice: Choice, act: (fm: FormManager, card: Row) => unknown): Step =>
  async (fm) => {
    const chosen = [...tableOf(fm).chosen];
    const listed = chosenCard(chosen, choice);
    // If the list says no, the card's current status is loaded: somebody may have changed it since.
    const isOld = typeof listed === 'string' && chosen.length === 1;
    const card = isOld ? chosenCard([await asItIsNow(chosen[0])], choice) : listed;
    return typeof card === 'string' ? refuse(card) : act(fm, card);
  };

async function asItIsNow(card: Row): Promise<Row> {
  const { CCY_STATUS } = await ask<Row>(codes, 'INIT_ACTION');
  return asList<Row>(CCY_STATUS).find(({ RATECARD_NAME }) => RATECARD_NAME === card.RATECARD_NAME) ?? card;
}

const reload = (fm: FormManager): void => fm.initiateModel();
/** Opens a card as the bank has it: somebody else may have changed it. */
async function openCard(fm: FormManager, { RATECARD_NAME, BASE_CCY, STATUS }: Row, window: string, more: Row = {}): Promise<unknown> {
  const { LIB_RECORDS_LIST, ERR_MSG_KEY } = await ask<Row>(codes, 'LIB_VIEW', { RATECARD_NAME, BASE_CCY, STATUS, ...more });
  const [card] = asList<Row>(LIB_RECORDS_LIST);
  if (!card) return refuse(ERR_MSG_KEY || 'MSG_REC_FND');
  const isRead = window !== EDITOR;
  const withBefore = (now: string, before = now): string =>
    isRead && now !== before ? `${now} (${say('LBL_RATE_BEFORE')}: ${before})` : now;
  return openForm({
    form: window,
    container: window,
    extra: { ...opened(fm), card, summary: fm, isRead },
    set: {
      RATE_CARD: withBefore(card.RATECARD_NAME, card.NAME_BEFORE),
      BASE_CCY: withBefore(card.BASE_CCY, card.BASE_BEFORE),
      CARD_STATUS: say(`CARD_${card.STATUS}`),
    },
  });
}

defineWindow({
  formId: SUMMARY,
  title: say('LBL_OWN_RATES'),
  bundleKey: TRB.CUSER,
  width: 640,
  bar: {
    ADD: say('LBL_NEW_CARD'),
    EDIT: say('LBL_CHANGE_CARD'),
    DELETE: say('LBL_DELETE_CARD'),
    AUTH: say('LBL_APPROVE_CARD'),
    CLOSE: say('LBL_CLOSE'),
  },
  items: [{ itemId: 'CARDS', itemType: 'EXTERNAL_PLUGIN', displayNmKey: '' }, ...hidden('ROWS')],
  on: {
    vyrpremodelload: { form: () => request(codes, 'INIT_ACTION') },
    vyrpostmodelload: {
      form: (fm, reply: Row = {}) => {
        const cards = asList<Row>(reply.CCY_STATUS);
        fm.additionalConfig = { currencies: reply.BASE_CCY_LIST ?? [], names: cards.map((card) => card.RATECARD_NAME) };
        put(fm, cards);
      },
    },
    vyrexternalplugin: {
      CARDS: draw(
        (fm) => [
          {
            id: 'RATECARD_NAME',
            label: say('LBL_RATE_CARD'),
            open: (card) => void openCard(fm, card, READ, { ACTION: 'AUTH', DETAIL_ACTION: 'DETAIL_VIWE' }).catch(showFailure),
          },
          { id: 'BASE_CCY', label: say('LBL_BASE_CCY') },
          { id: 'STATUS', label: say('LBL_CARD_STATUS'), text: ({ STATUS }) => say(`CARD_${STATUS}`) },
        ],
        'LBL_NO_QUOTE_RATES',
      ),
    },
  },
  buttons: {
    [SUMMARY]: {
      ADD: [(fm) => openForm({ form: EDITOR, container: EDITOR, extra: { ...opened(fm), summary: fm } })],
      EDIT: [withCard(edit, (fm, card) => openCard(fm, card, EDITOR))],
      DELETE: [
        withCard(remove, () => undefined),
        asks('LBL_CONFIRMATION_SELECT'),
        withCard(remove, async (fm, card) => {
          await sendCard('LIB_DELETE', 'Delete', card);
          reload(fm);
        }),
      ],
      AUTH: [withCard(authorise, (fm, card) => openCard(fm, card, DETAIL, { ACTION: 'AUTH', DETAIL_ACTION: 'LIB_AUTH' }))],
      CLOSE: [close],
    },
  },
});

// ---- one card, to be changed

const allowed = /^[A-Za-z0-9 @`#$%^*+,\-./:?[\]_]+$/;
/** What is wrong with a card's name. It must differ from those of all other cards; `before` is the card's own. */
export function problemWithName(name: string, before: string, names: readonly string[]): string | undefined {
  if (!name.trim()) return 'ERR_RATE_CARD_NAME';
  if (!allowed.test(name.trim())) return 'ERR_CARD_CHARACTERS';
  return name.trim() !== before && names.includes(name.trim()) ? 'ERR_CREATE_MSG_RATECARD_NM' : undefined;
}
const checkName: Step = (fm) => {
  const problem = problemWithName(get(fm, 'RATE_CARD'), opened(fm).card?.RATECARD_NAME, opened(fm).names ?? []);
  change(fm, problem ? { mark: { RATE_CARD: say(problem) } } : { unmark: ['RATE_CARD'] });
  return problem ? false : undefined;
};

/** The plain text of a rate above zero, with at most 18 digits before the point and five behind it. */
export function readRate(typed: string): string | undefined {
  const rate = readAmount(typed);
  return rate && /^\d{1,18}(\.\d{1,5})?$/.test(rate) && Number(rate) > 0 ? rate : undefined;
}
/** The currency for which the rate was typed or offered; empty if the rate was typed first. */
const ratedFor = new WeakMap<FormManager, string>();
const defaultRate: Rule = async (fm, currency) => {
  // The rate was for another currency. It goes even if the bank doesn't answer.
  if (ratedFor.get(fm)) change(fm, { empty: ['CCY_RATE'], unmark: ['CCY_RATE'] });
  ratedFor.set(fm, currency);
  if (!currency) return;
  if (!get(fm, 'BASE_CCY')) {
    change(fm, { empty: ['QUOTE_CCY'] });
    return void refuse('LBL_SELECT_BASE_CCY');
  }
  const pair = ['QUOTE_CCY', 'BASE_CCY'];
  const reply = await answerTo<Row>(fm, pair, () => ask(codes, 'QUOTE_CCY_RATE', valuesOf(fm, pair)));
  const [first] = asList<Row>(reply?.QUOTE_RATE_MAP);
  if (first && !get(fm, 'CCY_RATE')) change(fm, { set: { CCY_RATE: rateText(first.QUOTE_RATE) }, unmark: ['CCY_RATE'] });
};
const addRate: Step = (fm) => {
  const [QUOTE_CCY, QUOTE_RATE] = [get(fm, 'QUOTE_CCY'), readRate(get(fm, 'CCY_RATE'))];
  if (!QUOTE_CCY || !QUOTE_RATE) {
    const field = QUOTE_CCY ? 'CCY_RATE' : 'QUOTE_CCY';
    change(fm, { mark: { [field]: say(`ERR_${field}`) } });
    return false;
  }
  put(fm, [...tableOf(fm).rows.filter((row) => row.QUOTE_CCY !== QUOTE_CCY), { QUOTE_CCY, QUOTE_RATE }]);
  change(fm, { empty: ['QUOTE_CCY', 'CCY_RATE'], unmark: ['QUOTE_CCY', 'CCY_RATE'] });
};
/** Adds a rate that was typed but not yet added to the table. */
const addTyped: Step = (fm, button) => (get(fm, 'QUOTE_CCY') || get(fm, 'CCY_RATE') ? addRate(fm, button) : undefined);
const removeRates = (fm: FormManager): void => {
  const { rows, chosen } = tableOf(fm);
  if (!chosen.size) return void refuse('LBL_PLEASE_SELECT_QUOTE_RATE');
  put(
    fm,
    rows.filter((row) => !chosen.has(row)),
  );
};

/** The names of new cards for which no answer came: the bank may have them. */
const unanswered = new WeakMap<FormManager, string>();
/**
 * The card to change. A new card that has arrived despite the lost answer is changed then: its name is taken, and its rates may differ.
 */
async function cardToChange(fm: FormManager): Promise<Row | undefined> {
  const name = unanswered.get(fm);
  if (!name) return opened(fm).card;
  const { CCY_STATUS } = await ask<Row>(codes, 'INIT_ACTION');
  return asList<Row>(CCY_STATUS).find(({ RATECARD_NAME, STATUS }) => RATECARD_NAME === name && ['RA', 'AO'].includes(STATUS));
}

const send: Step = async (fm) => {
  const { rows } = tableOf(fm);
  if (!rows.length) return refuse('LBL_NO_QUOTE_RATES');
  const [RATE_CARD, BASE_CCY] = [get(fm, 'RATE_CARD').trim(), get(fm, 'BASE_CCY')];
  const CARD_READ = await cardToChange(fm);
  await sendCard(CARD_READ ? 'LIB_MODIFY' : 'LIB_CREATE', 'Submit', { RATE_CARD, BASE_CCY, QUOTE_RATES: rows, CARD_READ }).catch(
    (error) => {
      if (error instanceof Unanswered && !CARD_READ) unanswered.set(fm, RATE_CARD);
      throw error;
    },
  );
  VYRFORMCONTAINER.closeForm(fm);
  reload(opened(fm).summary);
  await told({ title: say('LBL_OWN_RATES'), message: say('MSG_CARD_SENT') });
};

/** Offers all currencies but the card's own. */
const offerQuoted = (fm: FormManager): void => {
  const others = (opened(fm).currencies ?? []).filter((currency: string) => currency !== get(fm, 'BASE_CCY'));
  fillList(fm, 'QUOTE_CCY', others);
};
const begin: Rule = (fm) => {
  const { currencies = [], card } = opened(fm);
  fillList(fm, 'BASE_CCY', currencies);
  offerQuoted(fm);
  put(fm, card?.QUOTE_RATES ?? []);
};
const rates = { itemId: 'quoteCCYRateId', itemType: 'EXTERNAL_PLUGIN', displayNmKey: '' };

defineWindow({
  formId: EDITOR,
  title: say('LBL_OWN_RATES'),
  bundleKey: TRB.CUSER,
  width: 560,
  bar: { SUBMIT: say('LBL_SEND_CARD'), CANCEL: say('LBL_CANCEL') },
  items: [
    { itemId: 'RATE_CARD', itemType: 'TEXT', maxLength: 35, allowSpaces: true, requiredInd: 'Y' },
    { itemId: 'BASE_CCY', itemType: 'COMBO', includeSelectInd: 'Y', requiredInd: 'Y' },
    { itemId: 'QUOTE_CCY', itemType: 'COMBO', includeSelectInd: 'Y' },
    { itemId: 'CCY_RATE', itemType: 'TEXT' },
    { itemId: 'ADD_CCYRATE', itemType: 'BUTTON' },
    rates,
    { itemId: 'REMOVE_CCYRATE', itemType: 'BUTTON' },
    ...hidden('ROWS'),
  ],
  shown: { REMOVE_CCYRATE: hasRows },
  on: {
    vyrafterinitialized: { form: begin },
    vyrexternalplugin: { quoteCCYRateId: draw(rateColumns, 'LBL_NO_QUOTE_RATES') },
    vyrchange: {
      RATE_CARD: (fm) => void checkName(fm, {} as never),
      QUOTE_CCY: defaultRate,
      CCY_RATE: (fm, typed) => {
        ratedFor.set(fm, get(fm, 'QUOTE_CCY'));
        const rate = readRate(typed);
        if (typed && !rate) return change(fm, { mark: { CCY_RATE: say('ERR_CCY_RATE') } });
        change(fm, { set: rate ? { CCY_RATE: rateText(rate) } : {}, unmark: ['QUOTE_CCY', 'CCY_RATE'] });
      },
      // The rates were for another base currency.
      BASE_CCY: (fm) => {
        offerQuoted(fm);
        put(fm, []);
        change(fm, { empty: ['QUOTE_CCY', 'CCY_RATE'] });
      },
    },
    vyrclick: { ADD_CCYRATE: (fm) => void addRate(fm, {} as never), REMOVE_CCYRATE: (fm) => removeRates(fm) },
  },
  buttons: { [EDITOR]: { SUBMIT: [checkName, addTyped, send], CANCEL: [asks('LBL_CONFIRMATION_CANCEL'), close] } },
});

// ---- one card, to be decided on

const decide =
  (action: 'LIB_AUTH' | 'LIB_REJECT'): Step =>
  async (fm) => {
    await sendCard(action, 'Authorize', opened(fm).card);
    VYRFORMCONTAINER.closeForm(fm);
    reload(opened(fm).summary);
    await told({ title: say('LBL_OWN_RATES'), message: say('MSG_CARD_DONE') });
  };
const shownCard = {
  title: say('LBL_OWN_RATES'),
  bundleKey: TRB.CUSER,
  width: 560,
  items: [
    ...['RATE_CARD', 'BASE_CCY', 'CARD_STATUS'].map((itemId) => ({ itemId, itemType: 'TEXT', mode: 'view' as const })),
    rates,
    ...hidden('ROWS'),
  ],
  on: {
    vyrafterinitialized: { form: (fm: FormManager) => put(fm, besideBefore(opened(fm).card.QUOTE_RATES, opened(fm).card.RATES_BEFORE)) },
    vyrexternalplugin: { quoteCCYRateId: draw(rateColumns, 'LBL_NO_QUOTE_RATES') },
  },
};
defineWindow({ ...shownCard, formId: READ, bar: { CLOSE: say('LBL_CLOSE') }, buttons: { [READ]: { CLOSE: [close] } } });
defineWindow({
  ...shownCard,
  formId: DETAIL,
  bar: { AUTH: say('LBL_CARD_APPROVE'), REJECT: say('LBL_CARD_REJECT'), CLOSE: say('LBL_CLOSE') },
  buttons: { [DETAIL]: { AUTH: [decide('LIB_AUTH')], REJECT: [asks('LBL_REJECT_CONFIRM'), decide('LIB_REJECT')], CLOSE: [close] } },
});

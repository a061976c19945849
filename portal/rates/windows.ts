/*
 * Defines two windows that only show data: the exchange rates of a chosen card, and the cut-off
 * times by currency. Both read what the bank answered through `opened` and pass rows to `fill`,
 * which redraws the one table kept for each form. The same function shows the data when a window
 * starts and after a refresh, which first puts a new answer into the form's additionalConfig.
 * `fill` reaches only a table that `tableIn` has already built, and does nothing before that.
 */
import { binding } from '../../framework/core/binding';
import { TRB } from '../../framework/core/bundles';
import { workspaceMetadata } from '../../framework/core/workspaces';
import { showFailure, text } from '../shell/ask';
import { fillList } from '../shell/choices';
import { get } from '../shell/fields';
import { change, type Row } from '../shell/form';
import { drawRows, type DrawnRows, type RowColumn } from '../shell/rows';
import { opened } from '../shell/saved';
import { close } from '../shell/steps';
import { defineWindow } from '../shell/window';
import { baseOf, cardsIn, ratesOf } from './cards';
import { askReference, type ReferenceWindow } from '.';
import type { FormManager } from '../../framework/forms/manager';

const say = (key: string): string => text(key, TRB.CUSER);

interface Table extends DrawnRows {
  rows: Row[];
}
const tables = new WeakMap<FormManager, Table>();

/** The one table of a window. It has the window's own name for it, by which the bank's page finds what to print. */
function tableIn(fm: FormManager, id: string, columns: RowColumn[]): HTMLElement {
  // A later call for the same form returns the element built first, and its id and columns are
  // then ignored.
  if (!tables.has(fm)) {
    // drawRows and the map hold this same array. That is why `fill` changes its contents and never
    // puts another array in its place, which redraw wouldn't see.
    const rows: Row[] = [];
    const drawn = drawRows({ columns, rows, none: say('LBL_NO_RATES') });
    drawn.element.id = id;
    tables.set(fm, { ...drawn, rows });
  }
  return tables.get(fm)!.element;
}
function fill(fm: FormManager, rows: Row[]): void {
  const table = tables.get(fm);
  table?.rows.splice(0, Infinity, ...rows);
  table?.redraw();
}

const refresh = (window: ReferenceWindow, show: (fm: FormManager) => void) => async (fm: FormManager): Promise<void> => {
  try {
    // The old answer is replaced only once the new one has arrived. If the request fails, the
    // window keeps its data and the user sees the failure.
    fm.additionalConfig = await askReference(window);
    show(fm);
  } catch (error) {
    showFailure(error);
  }
};
const print = (element: string): void => binding().openNewWindow?.(
  `${workspaceMetadata.getContextRoot()}/telvori/jsps/PrintConfirm.jsp?elementIdForConfirmationMsg=${element}`, '', '');

// ---- exchange rates

const CARD = 'selectRateCardId';
const RATES = 'fxRatesGridId';

function showCard(fm: FormManager): void {
  const [reply, card] = [opened(fm), get(fm, CARD)];
  // While no card is chosen, the time is blank too, since it would belong to no rates on show.
  change(fm, { set: { selectRateCurrencyId: baseOf(reply, card), LAST_UPDATED: card ? reply.LAST_UPDATE : '' } });
  fill(fm, ratesOf(reply, card));
}
function offerCards(fm: FormManager): void {
  const cards = cardsIn(opened(fm));
  // Keys and names go in as two lists that match by position: [['a', 'Alpha'], ['b', 'Beta']]
  // gives the values a, b and the texts Alpha, Beta. Filter or sort the pairs before they are
  // split, not one list alone.
  fillList(fm, CARD, cards.map(([key]) => key), cards.map(([, name]) => name));
  // Called directly, because a refresh can bring other rates for a card that stays chosen.
  showCard(fm);
}

defineWindow({
  formId: 'fxRatesWin', title: say('LBL_FXRATE'), bundleKey: TRB.CUSER, bar: { CLOSE: say('LBL_CLOSE') },
  items: [
    { itemId: CARD, itemType: 'COMBO', includeSelectInd: 'Y' },
    { itemId: 'selectRateCurrencyId', itemType: 'TEXT', mode: 'view' },
    { itemId: RATES, itemType: 'EXTERNAL_PLUGIN', displayNmKey: '' },
    { itemId: 'LAST_UPDATED', itemType: 'TEXT', mode: 'view' },
  ],
  tools: { refresh: refresh('fxRatesWin', offerCards), print: () => print(RATES) },
  on: {
    vyrafterinitialized: { form: offerCards },
    vyrexternalplugin: {
      [RATES]: (fm) => tableIn(fm, RATES, [
        { id: 'currency', label: say('LBL_CURRENCY') }, { id: 'unit', label: say('LBL_FOR_ONE') }, { id: 'rate', label: say('LBL_RATE'), isNumeric: true },
      ]),
    },
    vyrchange: { [CARD]: showCard },
  },
  buttons: { fxRatesWin: { CLOSE: [close] } },
});

// ---- until when a payment in a currency leaves the same day

const TIMES = 'CUTOFF_TIMES';
/**
 * An answer without CUTOFF_RATES empties the table instead of leaving old times in it.
 */
const showTimes = (fm: FormManager): void => fill(fm, opened(fm).CUTOFF_RATES ?? []);

defineWindow({
  formId: 'cutoffStoreId', title: say('LBL_CUT-OFF_TIME'), bundleKey: TRB.CUSER, bar: { CLOSE: say('LBL_CLOSE') },
  items: [{ itemId: TIMES, itemType: 'EXTERNAL_PLUGIN', displayNmKey: '' }],
  tools: { refresh: refresh('cutoffStoreId', showTimes) },
  on: {
    vyrafterinitialized: { form: showTimes },
    vyrexternalplugin: {
      [TIMES]: (fm) => tableIn(fm, TIMES, [
        { id: 'COD_CCY', label: say('LBL_CURRENCY') }, { id: 'COD_CLRGCTRY', label: say('LBL_COUNTRY') },
        { id: 'TIM_VALCUTOFF', label: say('LBL_CUT-OFF_TIME') }, { id: 'COD_TIMEZONE', label: say('LBL_TIME_ZONE') },
      ]),
    },
  },
  buttons: { cutoffStoreId: { CLOSE: [close] } },
});

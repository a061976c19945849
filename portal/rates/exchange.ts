/*
 * Shows the exchange rates of one card at a time, chosen from a list. The data that the window was
 * opened with has the rates of all cards, so showCard asks the bank for nothing when another is
 * chosen. The first display and the refresh go through offerCards, which fills the list and then
 * calls showCard.
 */
import { TRB } from '../../framework/core/bundles';
import { fillList } from '../shell/choices';
import { get } from '../shell/fields';
import { change } from '../shell/form';
import { opened } from '../shell/saved';
import { close } from '../shell/steps';
import { defineWindow } from '../shell/window';
import { baseOf, cardsIn, ratesOf } from './cards';
import { fill, print, refresh, say, tableIn } from './table';
import type { FormManager } from '../../framework/forms/manager';

const formId = 'fxRatesWin';
const CARD = 'selectRateCardId';
const RATES = 'fxRatesGridId';

function showCard(fm: FormManager): void {
  const [reply, card] = [opened(fm), get(fm, CARD)];
  change(fm, { set: { selectRateCurrencyId: baseOf(reply, card), LAST_UPDATED: card ? reply.LAST_UPDATE : '' } });
  fill(fm, ratesOf(reply, card));
}
function offerCards(fm: FormManager): void {
  const cards = cardsIn(opened(fm));
  // Keys and names are matched by position, so both come from the same array.
  fillList(
    fm,
    CARD,
    cards.map(([key]) => key),
    cards.map(([, name]) => name),
  );
  // Without this, the base currency, date and table would still be those of the earlier data after
  // a refresh.
  showCard(fm);
}

defineWindow({
  formId,
  title: say('LBL_FXRATE'),
  bundleKey: TRB.CUSER,
  bar: { CLOSE: say('LBL_CLOSE') },
  items: [
    { itemId: CARD, itemType: 'COMBO', includeSelectInd: 'Y' },
    { itemId: 'selectRateCurrencyId', itemType: 'TEXT', mode: 'view' },
    { itemId: RATES, itemType: 'EXTERNAL_PLUGIN', displayNmKey: '' },
    { itemId: 'LAST_UPDATED', itemType: 'STATIC_DATE' },
  ],
  tools: { refresh: refresh(formId, offerCards), print: print(RATES) },
  on: {
    vyrafterinitialized: { form: offerCards },
    vyrexternalplugin: {
      // These ids are the fields of the rows that ratesOf makes, whichever kind of card they come
      // from.
      [RATES]: (fm) =>
        tableIn(fm, RATES, [
          { id: 'currency', label: say('LBL_CURRENCY') },
          { id: 'unit', label: say('LBL_FOR_ONE') },
          { id: 'rate', label: say('LBL_RATE'), isNumeric: true },
        ]),
    },
    vyrchange: { [CARD]: showCard },
  },
  buttons: { [formId]: { CLOSE: [close] } },
});

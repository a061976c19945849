// Standard rates of a currency on a day: a row for each term, a column for each base rate.
import { TRB } from '../../framework/core/bundles';
import { asList } from '../../framework/core/lists';
import { toUsersDate } from '../../framework/forms/formats';
import { answerTo } from '../shell/answers';
import { ask } from '../shell/ask';
import { fillList } from '../shell/choices';
import { get } from '../shell/fields';
import { change, type Row } from '../shell/form';
import { opened } from '../shell/saved';
import { close } from '../shell/steps';
import { defineWindow } from '../shell/window';
import { fill, print, refresh, say, tableIn } from './table';
import { published } from '.';
import type { FormManager } from '../../framework/forms/manager';

const formId = 'standardRate';
const [codes] = published[formId];
/**
 * The third id serves as the item, as the DOM id that tableIn puts on the table, and as the
 * element that the page for printing is given, so these uses must stay the same.
 */
const [CURRENCY, DATE, RATES] = ['selectCcyId', 'selectCurrencyDateId', 'standardRatesGrid'];

async function showRates(fm: FormManager): Promise<void> {
  const [currency, date] = [get(fm, CURRENCY), get(fm, DATE)];
  // With no currency or no date the bank isn't asked. The empty object takes the place of its
  // answer, so the lines below pass no rows to the table and blank LAST_UPDATED.
  const reply = await answerTo<Row>(fm, [CURRENCY, DATE], async () =>
    currency && date ? ask(codes, 'FETCH_STANDARD_RATE_GRID', { INPUT_CCY: currency, INPUT_DATE: date }) : {},
  );
  // No reply differs from an empty one: here the table and the time stay as they are.
  if (!reply) return;
  fill(fm, reply.STANDARD_RATE);
  change(fm, { set: { LAST_UPDATED: reply.LAST_UPDATE ?? '' } });
}

function offerDates(fm: FormManager): Promise<void> {
  const dates = Object.values<string>(opened(fm).CCY_DATE_MAP?.[get(fm, CURRENCY)] ?? {});
  fillList(fm, DATE, dates, toUsersDate);
  // A date that this currency lacks must go before showRates reads the field, or the bank would be
  // asked for a pair that isn't offered. A date that is still in the list survives a refresh.
  if (!dates.includes(get(fm, DATE))) change(fm, { empty: [DATE] });
  return showRates(fm);
}
function offerCurrencies(fm: FormManager): Promise<void> {
  const currencies = Object.keys(opened(fm).CCY_DATE_MAP ?? {});
  fillList(fm, CURRENCY, currencies);
  return offerDates(fm);
}

/**
 * Each entry of BASE_RATE_CARD is both the key of its value in a row and the end of its label's
 * key: X reads row.X under ST_X. tableIn uses the columns only when it first builds the form's
 * table.
 */
const columnsFor = (fm: FormManager) => [
  { id: 'TENOR', label: say('ST_TENOR') },
  ...asList<string>(opened(fm).BASE_RATE_CARD).map((id) => ({ id, label: say(`ST_${id}`), isNumeric: true })),
];

defineWindow({
  formId,
  title: say('LBL_STNRD_RATES'),
  bundleKey: TRB.CUSER,
  bar: { CLOSE: say('LBL_CLOSE') },
  items: [
    { itemId: CURRENCY, itemType: 'COMBO', includeSelectInd: 'Y' },
    { itemId: DATE, itemType: 'COMBO', includeSelectInd: 'Y' },
    { itemId: RATES, itemType: 'EXTERNAL_PLUGIN', displayNmKey: '' },
    { itemId: 'LAST_UPDATED', itemType: 'STATIC_DATE' },
  ],
  tools: { refresh: refresh(formId, offerCurrencies), print: print(RATES) },
  on: {
    vyrafterinitialized: { form: offerCurrencies },
    vyrexternalplugin: { [RATES]: (fm) => tableIn(fm, RATES, columnsFor(fm)) },
    vyrchange: { [CURRENCY]: [{ empty: [DATE] }, offerDates], [DATE]: showRates },
  },
  buttons: { [formId]: { CLOSE: [close] } },
});
